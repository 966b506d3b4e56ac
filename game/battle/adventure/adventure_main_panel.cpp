#include "game/battle/adventure/adventure_main_panel.h"
#include "engine/services.h"
#include "engine/time.h"
#include "game/battle/adventure/game_adventure.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/spawn_controller.h"
#include "game/heroes/button_skill_hero.h"
#include "game/heroes/hero.h"
#include "game/progression/adventure_prefs.h"
#include "game/progression/feature_unlock_prefs.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/shop/vip_controller.h"
#include "game/shop/vip_prefs.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(Adventure_MainPanelController)

static const VipBenefitModel& benefits() { return VipController::Instance().vipBenefitModel; }
static bool isVip() { return player().VipPrefs->Level > 0; }

float chosenGameSpeed() { return player().IsAutoSpeedX2 ? benefits().BonusGameTimeScale : 1; }
bool isAutoFeatureShown() {
  return FirebaseController::Instance()->RemoteSettings.ab_auto_feature == 0 ||
         player().FeatureUnlockPrefs->IsUnlocked("auto");
}

int Adventure_MainPanelController::stageNumber() const {
  auto& adventure = *player().AdventurePrefs;
  return adventure.CurrentStageId + adventure.CurrentMapId() * adventure.StageOnModeCount();
}
void Adventure_MainPanelController::propertiesSet() {
  _levelProgress->value = 0;
  _stageStart->setActive(false);
  _skillPanel->setActive(false);
  _tmpStage->setParam("STAGE", std::to_string(stageNumber()));
}
void Adventure_MainPanelController::firstFrame() {
  Game_MainPanelController::firstFrame();
  StageStartAnimation();
  ButtonSpeedX2();
  ButtonAutoRepeat();
  ButtonAutoNext();
  signal<TotalMonsterValueChanged>().add(this, [this](int total) {
    _totalMonster = total;
    showMonstersLeft();
  });
  signal<Combat::ActorDiedSignal>().add(this, [this](Combat::Actor& actor) {
    if (!isMonster(actor.actorType)) return;
    ++_monsterDied;
    showMonstersLeft();
  });
}
void Adventure_MainPanelController::showMonstersLeft() {
  _tmpMonster->set(std::to_string(std::max(0, _totalMonster - _monsterDied)));
}
void Adventure_MainPanelController::pause() {
  signal<GameAdventureSignal>().dispatch(std::string(ScreenIds::ADVENTURE_PAUSE_WINDOW));
}

void Adventure_MainPanelController::SetSpriteAutoButton() {
  // The picture lies in the button that is shown or not.
  _imgAutoButton->node().parent()->setActive(isAutoFeatureShown());
  _imgAutoButton->sprite = player().IsAutoEnable ? _onAutoSprite : _offAutoSprite;
}

// ---- Speed.
void Adventure_MainPanelController::SetTimeScale(float speed) {
  _imgSpeedX2->sprite = std::abs(speed - 1) < 1 ? _offAutoSprite : _onAutoSprite;
  player().GameTimeScale = speed;
  timeScale().setSpeed(speed);
}
void Adventure_MainPanelController::ButtonSpeedX2() {
  _btnSpeedX2->setActive(isAutoFeatureShown());
  bool allowed = (isVip() || player().AdventurePrefs->SpeedX2Unlocked()) && benefits().BonusGameTimeScale > 1;
  SetTimeScale(allowed ? chosenGameSpeed() : 1);
}
void Adventure_MainPanelController::OnButtonSpeedX2() {
  sound().play("button_click");
  auto data = GameData::Instance();
  if (benefits().BonusGameTimeScale <= 1 && !data->AdventurePrefs->SpeedX2Unlocked()) {
    toast("Notification/unlock_speed_x2");
    return;
  }
  data->IsAutoSpeedX2 = !data->IsAutoSpeedX2;
  SetTimeScale(chosenGameSpeed());
  FirebaseHandler::Instance()->X2Click(data->IsAutoSpeedX2 ? 1 : -1);
}

// ---- Playing on by itself.
void Adventure_MainPanelController::ButtonAutoRepeat() {
  bool shown = isVip() && benefits().BonusAutoRepeatStage;
  _btnAutoRepeat->setActive(shown);
  if (shown) SetAutoRepeat(player().IsAutoRepeatEnable);
}
void Adventure_MainPanelController::ButtonAutoNext() {
  bool shown = isVip() && benefits().BonusAutoNextStage;
  _btnAutoNext->setActive(shown);
  if (shown) SetAutoNext(player().IsAutoNextEnable);
}
void Adventure_MainPanelController::SetAutoRepeat(bool isEnable) {
  if (isEnable) SetAutoNext(false);
  _imgAutoRepeat->sprite = isEnable ? _onAutoSprite : _offAutoSprite;
  player().IsAutoRepeatEnable = isEnable;
}
void Adventure_MainPanelController::SetAutoNext(bool isEnable) {
  if (isEnable) SetAutoRepeat(false);
  _imgAutoNext->sprite = isEnable ? _onAutoSprite : _offAutoSprite;
  player().IsAutoNextEnable = isEnable;
}
void Adventure_MainPanelController::OnButtonAutoRepeat() {
  sound().play("button_click");
  SetAutoRepeat(!player().IsAutoRepeatEnable);
}
void Adventure_MainPanelController::OnButtonAutoNext() {
  sound().play("button_click");
  SetAutoNext(!player().IsAutoNextEnable);
}

// Kai's first skill is shown to a new player when it is ready.
ButtonSkillHero* Adventure_MainPanelController::CreateButton(Combat::Actor& actor) {
  auto* button = Game_MainPanelController::CreateButton(actor);
  auto* hero = dynamic_cast<Combat::Hero*>(&actor);
  if (player().AdventurePrefs->CurrentStageId != 1 || !hero || hero->_id != "Kai") return button;
  button->OnCooldownCompleted.add(this, [this, button] {
    auto& tutorial = TutorialController::Instance();
    if (GameComponent().GameState->CurrentState() == GameStateEnum::Start && tutorial.IsComplete("GoStart") &&
        !tutorial.IsComplete("GoSkillKai"))
      tutorial.Show("GoSkillKai", &button->node());
  });
  return button;
}

}  // namespace Game
