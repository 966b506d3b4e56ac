#pragma once
// Reset: a hero begins again at level 1. Most of the gold, all spirit dust and the gear come back. A page of the heroes'
// window.
#include "game/collection/hero_cards.h"
#include "game/tables/reward.h"
#include "game/ui/currency_item.h"
#include "game/ui/equipment_item.h"
#include "game/ui/scene_screens.h"

namespace Game {

int goldRefund(int level);
int spiritDustRefund(int level);
std::vector<RewardLine> resetRewards(const PrefsV1::HeroPrefs& hero);  // the new hero first

class UIHeroCardReset : public UIInventoryCardTemplate {
 public:
  PROPS(UIHeroCardReset, UIInventoryCardTemplate)
};
class UIResetResultHero : public UIHeroItem {
 public:
  PROPS(UIResetResultHero, UIHeroItem)
};
class UIResetResultItem : public UICurrencyItem {
 public:
  PROPS(UIResetResultItem, UICurrencyItem)
};
class UIResetResultEquipment : public UIEquipmentItem {
 public:
  PROPS(UIResetResultEquipment, UIEquipmentItem)
};

class HeroesResetPanelController : public Panel<> {
 public:
  PROPS(HeroesResetPanelController, ScreenController)
  PROP(Ref<UIHeroCardReset>, _uiHeroCardSource);
  PROP(Ref<UIResetResultHero>, _uiHeroCardResult);
  PROP(Ref<UIResetResultItem>, _uiItemCardResult1);
  PROP(Ref<UIResetResultItem>, _uiItemCardResult2);
  PROP(Ref<UIResetResultEquipment>, _uiEquipmentCardResult1);
  PROP(Ref<UIResetResultEquipment>, _uiEquipmentCardResult2);
  PROP(Ref<UIResetResultEquipment>, _uiEquipmentCardResult3);
  PROP(Ref<UIResetResultEquipment>, _uiEquipmentCardResult4);
  PROP(Ref<Text>, _tmpPrice);
  ACTION(ButtonReset);
  void propertiesSet() override;
  void hiding() override { prefs = nullptr; }

 private:
  std::shared_ptr<PrefsV1::HeroPrefs> prefs;
};

}  // namespace Game
