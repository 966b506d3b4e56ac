/*
 * Gathers heroes on a page and turns them into spirit dust. The list chosen_ is the one source of
 * truth: adding and removing change it, and UpdateUI redraws the total and the cards from it. The
 * button empties the list, dismisses the heroes from the bag and shows the dust as a reward.
 */
#include "game/collection/extraction.h"
#include "engine/platform/sound.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(UIHeroCardExtract)
REGISTER(HeroesExtractPanelController)

int spiritDustOf(const HeroList& heroes) {
  int dust = 0;
  for (auto& hero : heroes) dust += tables().DB_Heroes_Extract->Get(hero->RarityType);
  return dust;
}

void UIHeroCardExtract::OnClick() {
  // Kept in a local copy, because removing the hero redraws the cards, and this one may hold
  // another hero or be switched off afterwards.
  auto hero = HeroPrefs();
  if (!node().getInParents<HeroesExtractPanelController>()->RemoveCardMaterial(hero)) return;
  hero->IsSelected = false;
  node().getInParents<HeroesWindowController>()->_inventoryPanel->ownedPanel->redraw();
}

bool HeroesExtractPanelController::AddCardMaterial(std::shared_ptr<PrefsV1::HeroPrefs> hero) {
  // There is one place on the page for each card, so the number of places is the limit; UpdateUI
  // relies on this when it indexes them.
  if (chosen_.size() >= _lstCardTransforms.size()) return false;
  chosen_.push_back(std::move(hero));
  sound().play("ui_card");
  UpdateUI();
  return true;
}
bool HeroesExtractPanelController::RemoveCardMaterial(const std::shared_ptr<PrefsV1::HeroPrefs>& hero) {
  if (!std::erase(chosen_, hero)) return false;
  UpdateUI();
  return true;
}
void HeroesExtractPanelController::UpdateUI() {
  _tmpResult->set(ToCurrencyString(spiritDustOf(chosen_)));
  while (cards_.size() < chosen_.size()) cards_.emplace_back(_prefabExtractItem.make(*_lstCardTransforms[cards_.size()]));
  // Cards are reused by position: with five cards made and three heroes left, the first three are
  // filled again and the last two switched off.
  for (std::size_t i = 0; i < cards_.size(); i++) {
    cards_[i]->node().setActive(i < chosen_.size());
    if (i < chosen_.size()) cards_[i]->SetData(chosen_[i]);
  }
}
void HeroesExtractPanelController::ButtonExtract() {
  // Taking the list out at once means a second tap finds no heroes, gets a total of 0 and stops
  // below.
  auto heroes = std::exchange(chosen_, {});
  int dust = spiritDustOf(heroes);
  if (dust <= 0) return;
  dismiss(heroes);
  sound().play("ui_extract");
  signal<RewardPopupSignal>().dispatch({{reward(EnumCurrency::Spirit_Dust, dust)}});
  node().getInParents<HeroesWindowController>()->SetCurrentTab(Global::TabHeroExtractIndex, true);
}

}  // namespace Game
