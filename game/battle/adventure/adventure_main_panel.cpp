/*
 * Runs the battle panel of the adventure: stage number, monsters left, a reminder of how to aim,
 * and the switches for repeating a stage or going on to the next. Signals feed the two monster
 * counts, and showMonstersLeft shows their difference. The switches keep their state in player()
 * and exclude each other.
 */
#include "game/battle/adventure/adventure_main_panel.h"
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "game/battle/adventure/game_adventure.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/spawn_controller.h"
#include "game/castle/bow.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(Adventure_MainPanelController)

int Adventure_MainPanelController::stageNumber() const {
  auto& adventure = *player().AdventurePrefs;
  // With 10 stages to a map, map id 2 and stage id 3 give 3 + 2 * 10 = 23.
  return adventure.CurrentStageId + adventure.CurrentMapId() * adventure.StageOnModeCount();
}
void Adventure_MainPanelController::propertiesSet() {
  BattlePanelController::propertiesSet();
  _tmpStage->setParam("STAGE", std::to_string(stageNumber()));
}
void Adventure_MainPanelController::firstFrame() {
  BattlePanelController::firstFrame();
  ButtonAutoRepeat();
  // Runs second, so if both settings were on and both are allowed, going on wins and turns
  // repeating off.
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
  _tmpMonster->node().setActive(true);  // not before the first count
  // Deaths may be counted before a total arrives: 0 - 2 shows 0, while 10 - 3 shows 7.
  _tmpMonster->set(std::to_string(std::max(0, _totalMonster - _monsterDied)));
}
void Adventure_MainPanelController::OnGameStateChanged(GameStateEnum state) {
  BattlePanelController::OnGameStateChanged(state);
  if (state == GameStateEnum::Start && stageNumber() <= 3) start(remindOfBow());
}
// Who has skipped the first battle was never told, and whoever only taps is told again. While the game stands still to
// explain something else, no time passes here.
Routine Adventure_MainPanelController::remindOfBow() {
  float idle = 0, held = 0;
  while (held < 0.5f && !player().IsAutoEnable && GameComponent().GameState->CurrentState() == GameStateEnum::Start) {
    // Aiming must last half a second without a break to end the routine; a short tap resets idle,
    // but its held time is lost.
    if (GameComponent().Bow->aimingFinger()) held += clock().delta, idle = 0;
    else idle += clock().delta, held = 0;
    if (idle >= 7) {
      // The first reminder comes after 7 seconds, later ones after 10.
      idle = -3;  // then less often, and not when the hand for the first skill comes
      toast("Tutorial_Window/notice_control");
    }
    co_await NextFrame();
  }
}
void Adventure_MainPanelController::pause() {
  signal<GameAdventureSignal>().dispatch(std::string(ScreenIds::ADVENTURE_PAUSE_WINDOW));
}

// ---- Playing on by itself.
void Adventure_MainPanelController::ButtonAutoRepeat() {
  _btnAutoRepeat->setActive(mayRepeat());
  // A hidden button leaves the player's setting as it was.
  if (mayRepeat()) SetAutoRepeat(player().IsAutoRepeatEnable);
}
void Adventure_MainPanelController::ButtonAutoNext() {
  _btnAutoNext->setActive(mayGoOn());
  if (mayGoOn()) SetAutoNext(player().IsAutoNextEnable);
}
void Adventure_MainPanelController::SetAutoRepeat(bool isEnable) {
  // The two setters call each other, but just with false, so the calls end after one step.
  if (isEnable) SetAutoNext(false);
  showSwitch(*_imgAutoRepeat, isEnable);
  player().IsAutoRepeatEnable = isEnable;
}
void Adventure_MainPanelController::SetAutoNext(bool isEnable) {
  if (isEnable) SetAutoRepeat(false);
  showSwitch(*_imgAutoNext, isEnable);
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

}  // namespace Game
