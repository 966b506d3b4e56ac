/*
 * Shows the heroes of the gallery table in tabs and opens the one that is tapped. A tab change
 * filters or sorts the table rows, builds a fresh HeroPrefs at maximum level for each, and hands
 * these to the list, whose cards draw them. The records are made for display and are not the
 * player's own heroes.
 */
#include "game/collection/hero_gallery.h"
#include "game/collection/heroes_window.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/tables/formula.h"
#include "game/ui/tester.h"
#include "game/ui/toast_panel.h"
#include <algorithm>

namespace Game {
REGISTER(UIHeroCardGallery)
REGISTER(UIListViewHeroesGallery)
REGISTER(HeroesGalleryPanelController)

void UIHeroCardGallery::SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) {
  UIHeroCardTemplate::SetData(std::move(hero));
  bool isOwned = player().HeroBagPrefs->Contains(HeroPrefs()->Name);
  // The effect is set both ways, so a card that gets another hero also loses its grey.
  for (auto& image : {_uiBackground, _uiBorder, _uiAvatar, _uiElement})
    image->effect = isOwned ? ImageEffect::none : ImageEffect::grey;
}
void UIHeroCardGallery::OnClick() {
  auto* window = node().getInParents<HeroesWindowController>();
  // An own shared pointer keeps the hero alive to the end, even if the card is given another one
  // meanwhile.
  auto hero = HeroPrefs();
  if (!window || !hero) return;
  window->_inventoryPanel->galleryPanel->galleryHint->setActive(false);
  window->ShowGalleryUI(hero);
  FirebaseHandler::Instance()->HeroGalleryClick(hero->Name);
  // With a Tester present, a tap also puts a new hero of this name, level and rarity into the bag.
  if (!Tester::HasInstance()) return;
  player().HeroBagPrefs->Add(player().GenerateHeroPrefs(hero->Name, hero->Level, hero->RarityType));
  player().SaveSoon();
  signal<ToastPanelSignal>().dispatch({"Cheat " + hero->Name});
}

void HeroesGalleryPanelController::created() {
  _tabView->RegisterClickEvent([this](int index) { OnTabChanged(index); });
}
void HeroesGalleryPanelController::shown() {
  galleryHint->setActive(true);
  _tabView->SetIndex(0);
}
void HeroesGalleryPanelController::OnTabChanged(int index) {
  auto all = tables().DB_Heroes_Gallery->HeroesGallery();
  std::vector rows(all.begin(), all.end());
  // Tab 0 puts the highest Priority first and keeps the table's order among equals. The others
  // keep one Priority each: tab 3 keeps 2.
  if (index == 0) std::stable_sort(rows.begin(), rows.end(), [](auto* a, auto* b) { return a->Priority > b->Priority; });
  else std::erase_if(rows, [&](auto* row) { return row->Priority != index - 1; });
  _heroes.clear();
  for (auto* row : rows) {
    auto* hero = tables().DB_Heroes->Get(row->Name);
    _heroes.push_back(std::make_shared<PrefsV1::HeroPrefs>(0, row->Name, hero ? hero->HeroElemental : "",
                                                           Formula::LevelMaximum(row->Rarity), row->Rarity));
  }
  // The callback reads _heroes by index, so the vector must be complete before the count is set.
  _listView->setCount(_heroes.size(),
                      [this](Node& card, std::size_t i) { card.need<UIHeroCardGallery>().SetData(_heroes.at(i)); });
}

}  // namespace Game
