#pragma once
// Gold, gems and energy, which comes back by one in ten minutes while the player is here.
#include "game/tables/keys/enum_currency.h"
#include "game/ui/scene_screens.h"
#include <map>

namespace Game {

class CommonPanelController : public Panel<> {
 public:
  PROPS(CommonPanelController, ScreenController)
  PROP(Ref<Text>, _goldText);
  PROP(Ref<Text>, _diamondText);
  PROP(Ref<Text>, _energyText);
  PROP(Ref<Text>, _energyTimeText);
  PROP(Ref<Node>, _btnAddGold);
  PROP(Ref<Node>, _btnAddGem);
  PROP(Ref<Node>, _btnAddEnergy);
  PROP(Prefab, energyAdded);
  PROP(Ref<Node>, energyAnchor);
  PROP(Ref<Node>, goldAnchor);
  PROP(Ref<Node>, gemAnchor);
  PROP(PrefabOf<Image>, flying);
  CommonPanelController() { priority = PanelPriority::Prioritary; }
  ACTION(ButtonAddGold);
  ACTION(ButtonAddDiamond);
  ACTION(ButtonAddEnergy);
  void created() override;
  void propertiesSet() override;
  void frame() override;

 private:
  void OnUpdateCurrency(EnumCurrency tag);
  void OnUpdateRecoverTimer();
  void fly(EnumCurrency tag, int amount);
  void count(EnumCurrency tag, int amount);
  void release(EnumCurrency tag, int amount);
  std::map<EnumCurrency, int> awaited_;  // owned, and not yet counted
  bool isRecovering_ = false;
};

}  // namespace Game
