#pragma once
// What the windows after an adventure stage share: the banner, the loot of the battle, and going on by itself.
#include "engine/ui/screens.h"
#include "game/battle/game_mode_controller.h"
#include "game/save/records/adventure_prefs.h"
#include "game/ui/currency_item.h"

namespace Game {

class AdventureResultWindow : public Window<> {
 public:
  PROPS(AdventureResultWindow, ScreenController)
  AdventureResultWindow() { deafFor = 1; }  // for those who still shoot or cast
  PROP(Ref<Figure>, _animator);             // the banner: "born_...", then it sways
  PROP(Ref<Node>, _materialGroupParent);
  PROP(Prefab, _uiRewardItemDefault);
  ACTION(ButtonSkipTween);          // a tap: all of it stands at once
  PROP(Ref<Node>, skipArea);        // which hears it, until the loot is there and can be tapped
  PROP(Ref<Node>, _lockClickArea);  // takes all touches while the next battle is about to begin

 protected:
  // Settles and saves what the battle has earned, then shows the banner; result() once that stands.
  void begin(std::string_view sound, std::string_view banner, bool locked);
  virtual void settle() = 0;
  virtual void result() = 0;
  virtual void DisplayButtons() = 0;
  virtual void ShowAds() = 0;
  void continueLater(std::function<bool()> next);  // after a moment; what cannot go on shows its buttons
  virtual void showLoot();
  void reportGold(std::string_view place);
  UICurrencyItem& addCell(EnumCurrency tag, int amount);
  Routine pause(float seconds);      // unless the player is in a hurry
  Routine countLoot(float seconds);  // after that time
  void reportMilestone();            // some stages of Easy are told once

  IGameComponent& GameComponent() const { return *GameModeController::Instance(); }
  std::string stageName() const;  // "107": Hard, stage 7
  bool isClosable_ = false;
  int mapId_ = 0, stageId_ = 0;
  DifficultyType difficulty_ = DifficultyType::Easy;

 private:
  Routine play(std::string banner);
  bool isHurried_ = false;
  Ref<UICurrencyItem> gold_;  // its cell
};

}  // namespace Game
