// Who may come from each pool, and how likely that is: the rarest first.
#include "engine/templates/template.h"
#include "game/collection/hero_cards.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/tables/db_summon.h"
#include "game/tables/formula.h"
#include "game/ui/scene_screens.h"
#include "game/ui/ui_tab_view.h"
#include <algorithm>

namespace Game {

// Builds one row for each hero and rarity that can come from the pool. The derived panels only say
// which pool that is, and only they are registered, as this class is abstract.
class SummonChancePanel : public Panel<> {
 public:
  PROPS(SummonChancePanel, ScreenController)
  PROP(PrefabOf<UIHeroSummonChance>, rowTemplate);
  PROP(Ref<Node>, rowParent);
  void propertiesSet() override;
  void hiding() override { rowParent->destroyChildren(); }

 protected:
  virtual bool isPremium() const = 0;
};
class SummonNormalChancePanelController : public SummonChancePanel {
 public:
  PROPS(SummonNormalChancePanelController, SummonChancePanel)
  bool isPremium() const override { return false; }
};
class SummonPremiumChancePanelController : public SummonChancePanel {
 public:
  PROPS(SummonPremiumChancePanelController, SummonChancePanel)
  bool isPremium() const override { return true; }
};
REGISTER(SummonNormalChancePanelController)
REGISTER(SummonPremiumChancePanelController)

void SummonChancePanel::propertiesSet() {
  // Old rows go first, since the properties may be set again without hiding() in between.
  rowParent->destroyChildren();
  struct Row {
    int chance;
    std::shared_ptr<PrefsV1::HeroPrefs> hero;
  };
  std::vector<Row> rows;
  auto& pools = *player().HeroSummonsPrefs;
  for (auto* entry : pools.summonable(isPremium()))
    for (int rarity = 0; rarity < int(entry->RarityChance.size()); rarity++) {
      // The position in RarityChance is the RarityType value itself.
      int chance = entry->RarityChance[std::size_t(rarity)];
      if (chance <= 0) continue;
      auto hero = std::make_shared<PrefsV1::HeroPrefs>();  // only shown
      hero->Name = entry->Name;
      hero->RarityType = RarityType(rarity);
      // Needs RarityType to be set already, because the highest level depends on it.
      hero->Level = Formula::LevelMaximum(hero->RarityType);
      if (auto* row = tables().DB_Heroes->Get(entry->Name)) hero->Elemental = row->HeroElemental;
      rows.push_back({chance, hero});
    }
  // The smallest chance comes first; stable, so equal chances keep the order of the pool.
  std::stable_sort(rows.begin(), rows.end(), [](auto& a, auto& b) { return a.chance < b.chance; });
  // The share is of the whole pool, not of the hero: a chance of 5 in a total of 200 shows 2.5.
  // The floats keep the division from giving 0.
  for (auto& row : rows)
    rowTemplate.make(*rowParent).SetData(row.hero, float(row.chance) / float(pools.totalChance(isPremium())) * 100);
}

class SummonChancePopupController : public Popup<> {
 public:
  PROPS(SummonChancePopupController, ScreenController)
  PROP(Ref<UITabView>, tabView);
  PROP(Ref<SummonNormalChancePanelController>, _normalChancePanel);
  PROP(Ref<SummonPremiumChancePanelController>, _premiumChancePanel);
  void created() override {
    tabView->RegisterClickEvent([this](int index) {
      // Index 1 swaps the two; any other index shows the normal panel.
      ScreenController *page = _normalChancePanel, *other = _premiumChancePanel;
      if (index == 1) std::swap(page, other);
      other->hide();
      page->show();
    });
  }
  // Starts on the normal pool at each opening, through the event registered in created().
  void shown() override { tabView->SetIndex(0); }
  // Hiding the panels also destroys their rows.
  void disabled() override {
    _normalChancePanel->hide();
    _premiumChancePanel->hide();
  }
};
REGISTER(SummonChancePopupController)

}  // namespace Game
