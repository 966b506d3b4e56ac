#pragma once
// Raises the chosen hero by a level: for gold, and from each tenth level on for materials, too.
#include "game/core/global.h"
#include "game/save/records/hero_prefs.h"
#include "game/tables/reward.h"
#include "game/ui/currency_item.h"
#include "game/ui/scene_screens.h"

namespace Game {

// What the step to that level costs. Empty where the tables know of none.
std::vector<DB_Material_Model> heroLevelCost(int level);
// the step to 11, 21 ...
inline bool isAwakening(int level) { return level > 1 && (level - 1) % Global::LevelAwakenOfHero == 0; }

class HeroesUpgradePanelController : public Panel<> {
 public:
  PROPS(HeroesUpgradePanelController, ScreenController)
  PROP(Ref<Node>, _materialGroup);
  PROP(Ref<Node>, maximumNote);
  PROP(PrefabOf<UICurrencyItem>, _materialTemplate);
  PROP(Prefab, _plusTemplate);
  PROP(Ref<Text>, _tmpUpgrade);
  PROP(Ref<Image>, _imgUpgrade);
  ACTION(ButtonUpgrade);
  void propertiesSet() override { SetData(); }
  void giveLevel();  // as a gift

 private:
  void SetData();
  void raise();
  void tellShortage(const std::vector<DB_Material_Model>& cost) const;
};

}  // namespace Game
