#pragma once
// What the panels of all battles share beyond the bars: the banner at the start, automatic play, and double speed.
#include "game/battle/main_panel_controller.h"

namespace Game {

class BattlePanelController : public Game_MainPanelController {
 public:
  PROPS(BattlePanelController, Game_MainPanelController)
  PROP(Ref<Image>, _imgAutoButton);
  PROP(Sprite, _onAutoSprite);
  PROP(Sprite, _offAutoSprite);
  PROP(Ref<Node>, _btnSpeedX2);
  PROP(Ref<Image>, _imgSpeedX2);
  ACTION(OnButtonSpeedX2);

  void propertiesSet() override;
  void firstFrame() override;
  void SetSpriteAutoButton() override;
  ButtonSkillHero* CreateButton(Combat::Actor& actor) override;
  void OnGameStateChanged(GameStateEnum state) override;  // the first battle with double speed says so

 protected:
  virtual bool isSpeedShown() const;
  virtual void ButtonSpeedX2();  // sets button and speed as the player has chosen
  void SetTimeScale(float timeScale);
  void showSwitch(Image& image, bool isOn) const { image.sprite = isOn ? _onAutoSprite : _offAutoSprite; }
};

// The speed that the player has chosen and may use: 1, or that of his VIP level.
float chosenGameSpeed();
bool isAutoFeatureShown();  // automatic play and double speed
// What the VIP level allows.
bool mayDoubleSpeed();
bool mayRepeat();  // the same stage, by itself
bool mayGoOn();    // to the next stage, by itself

}  // namespace Game
