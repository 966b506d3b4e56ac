/*
 * Puts automatic play and double speed on top of the base battle panel. The VIP benefits say what
 * is allowed, the player's saved choice says what is wanted, and chosenGameSpeed joins both into
 * one factor. SetTimeScale carries that factor to the switch picture, the player's data and the
 * engine's clock. firstFrame decides whether the speed button is active, and the hint at the start
 * of a battle goes by that.
 */
#include "game/battle/battle_panel.h"
#include "engine/globals/time.h"
#include "engine/platform/preferences.h"
#include "engine/platform/sound.h"
#include "game/core/string_extensions.h"
#include "game/heroes/button_skill_hero.h"
#include "game/heroes/hero.h"
#include "game/heroes/skill_input_ctrl.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/feature_unlock_prefs.h"
#include "game/save/records/vip_prefs.h"
#include "game/save/vip_controller.h"
#include "game/services/firebase_handler.h"
#include "game/ui/toast_panel.h"
#include "game/ui/ui_button.h"

namespace Game {

static const VipBenefitModel& benefits() { return VipController::Instance().vipBenefitModel; }
static bool isVip() { return player().VipPrefs->Level > 0; }
static float vipSpeed() { return benefits().BonusGameTimeScale; }
bool mayDoubleSpeed() { return vipSpeed() > 1; }
bool mayRepeat() { return isVip() && benefits().BonusAutoRepeatStage; }
bool mayGoOn() { return isVip() && benefits().BonusAutoNextStage; }
// The wish alone gives nothing: with IsAutoSpeedX2 on and a VIP factor of 1 the result is still 1.
float chosenGameSpeed() { return player().IsAutoSpeedX2 ? vipSpeed() : 1; }

// At least 2 is put into the text: a factor of 1 still reads as 2, a factor of 3 as 3.
class SpeedLabel : public Component {  // what the switch for the speed promises: the VIP level may give more than twice
 public:
  PROPS(SpeedLabel, Component)
  void enabled() override { node().need<LocalizedText>().setParam("SPEED", ShownNumber(double(std::max(2.f, vipSpeed())))); }
};
REGISTER(SpeedLabel)

bool isAutoFeatureShown() {
  // A remote value of 0 opens the feature to everybody; with another value the player must have
  // unlocked "auto".
  return FirebaseController::Instance()->RemoteSettings.ab_auto_feature == 0 ||
         player().FeatureUnlockPrefs->IsUnlocked("auto");
}

void BattlePanelController::propertiesSet() {
  _levelProgress->value = 0;
  _stageStart->setActive(false);
  _skillPanel->setActive(false);
}
void BattlePanelController::firstFrame() {
  Game_MainPanelController::firstFrame();
  StageStartAnimation();
  // Also applies the saved speed, so a battle opens as the player left the switch, without a tap.
  ButtonSpeedX2();
}
void BattlePanelController::SetSpriteAutoButton() {
  // The picture lies in the button that is shown or not.
  _imgAutoButton->node().parent()->setActive(isAutoFeatureShown());
  showSwitch(*_imgAutoButton, player().IsAutoEnable);
}

// A new player is shown the first skills as soon as they are of use, until he has cast them.
ButtonSkillHero* BattlePanelController::CreateButton(Combat::Actor& actor) {
  auto* button = Game_MainPanelController::CreateButton(actor);
  auto* hero = dynamic_cast<Combat::Hero*>(&actor);
  using Tag = ScriptTutorial::Tag;
  auto* aim = SkillInputCtrl::Instance();
  // The two ids differ, so a button gets one step at most; other heroes pass through with the
  // plain button.
  for (auto [id, step] : {std::pair{"Fara", Tag::GoSkillFara}, {"Kai", Tag::GoSkillKai}}) {
    if (!aim || !hero || hero->_id != id) continue;
    // The button is held by a Ref and tested at each call. Until the skill is of use the answer is
    // null, and there is nothing to point at.
    TutorialController::Instance().asks(*this, {{step, [button = Ref<ButtonSkillHero>(button)] {
                                                   return button && button->isOfUse() ? &button->node() : nullptr;
                                                 }}});
    // Ends the step only for a cast by this very hero while this very step is visible, so another
    // hero's cast leaves it alone. The hero pointer is only compared, never followed.
    aim->OnCastSuccess.add(this, [hero, step](Combat::Hero& caster, Vec2) {
      auto& tutorial = TutorialController::Instance();
      if (&caster == hero && tutorial.IsVisible({step})) tutorial.finish();
    });
  }
  return button;
}

// ---- Speed.
// A VIP has it from the first stage on.
bool BattlePanelController::isSpeedShown() const { return isAutoFeatureShown() || mayDoubleSpeed(); }
void BattlePanelController::SetTimeScale(float speed) {
  // At a speed of 1 the switch shows off, at 2 it shows on.
  showSwitch(*_imgSpeedX2, std::abs(speed - 1) >= 1);
  player().GameTimeScale = speed;
  timeScale().setSpeed(speed);
}
void BattlePanelController::ButtonSpeedX2() {
  _btnSpeedX2->setActive(isSpeedShown());
  // A button may be shown by the automatic feature while the VIP level does not allow the speed;
  // then it stands there locked.
  showLocked(*_imgSpeedX2, !mayDoubleSpeed());
  SetTimeScale(chosenGameSpeed());
}
void BattlePanelController::OnGameStateChanged(GameStateEnum state) {
  Game_MainPanelController::OnGameStateChanged(state);
  if (state != GameStateEnum::Start || !_btnSpeedX2->active() || !mayDoubleSpeed()) return;
  constexpr std::string_view told = "DoubleSpeedTold";
  if (preferences().has(told)) return;
  // Marked before the choice is looked at, so one who already plays at double speed is not told in
  // a later battle either.
  preferences().set(told, 1);
  if (player().IsAutoSpeedX2) return;  // he has found it, and another tap would end it
  toast("Notification/speed_x2_free");
  scaleTo(*_btnSpeedX2, _btnSpeedX2->scale * 1.2f, {.seconds = 0.3f, .loops = 8, .yoyo = true});
}
void BattlePanelController::OnButtonSpeedX2() {
  sound().play("button_click");
  if (!mayDoubleSpeed()) return toast("Notification/unlock_speed_x2");
  // A reference into the player's data: the flip is stored there, and chosenGameSpeed reads it on
  // the way to SetTimeScale. The order of these lines matters.
  bool& isDouble = player().IsAutoSpeedX2;
  isDouble = !isDouble;
  SetTimeScale(chosenGameSpeed());
  FirebaseHandler::Instance()->X2Click(isDouble ? 1 : -1);
}

}  // namespace Game
