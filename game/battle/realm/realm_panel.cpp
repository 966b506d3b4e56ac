/*
 * Adds the realm's level, Valan coins and soul gauge to the common battle panel. Two signals keep
 * the monster total and the number of dead up to date, and CollectSoul sets its own count against
 * them to fill the gauge. The spawner asks valanCoinPlace and soulGoal where its drops should fly;
 * both turn a place on the screen into one in the world.
 */
#include "game/battle/realm/realm_panel.h"
#include "engine/platform/sound.h"
#include "engine/tree/camera.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/realm/realm_mode.h"
#include "game/battle/spawn_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/valan_realm_prefs.h"

namespace Game {
REGISTER(ValanRealmMode_MainPanelController)

void ValanRealmMode_MainPanelController::propertiesSet() {
  BattlePanelController::propertiesSet();
  _tmpStage->setParam("0", std::to_string(player().ValanRealmPrefs->level));
}
void ValanRealmMode_MainPanelController::firstFrame() {
  auto& data = player();  // down here nothing goes by itself at first
  // Cleared before the base class runs its first frame, so whatever it reads from these flags is
  // already off.
  data.IsAutoEnable = data.IsAutoNextEnable = data.IsAutoRepeatEnable = data.IsAutoSpeedX2 = false;
  BattlePanelController::firstFrame();
  _btnAutoNext->setActive(isAutoFeatureShown() && mayGoOn());
  SetAutoNext(false);
  signal<TotalMonsterValueChanged>().add(this, [this](int total) { totalMonster_ = total; });
  // The bool adds 1 for a monster and 0 for any other actor.
  signal<Combat::ActorDiedSignal>().add(this, [this](Combat::Actor& actor) { monsterDied_ += isMonster(actor.actorType); });
  fxCollectSoul->stop();
}
void ValanRealmMode_MainPanelController::OnGameStateChanged(GameStateEnum state) {
  BattlePanelController::OnGameStateChanged(state);
  if (isResult(state)) txtValanCoin->node().parent()->setActive(false);  // the wheel is to tell what it brings
}
void ValanRealmMode_MainPanelController::pause() { signal<PopupPause_ValanRealm_Signal>().dispatch(); }

void ValanRealmMode_MainPanelController::SetAutoNext(bool on) {
  showSwitch(*_imgAutoNext, on);
  player().IsAutoNextEnable = on;
}
void ValanRealmMode_MainPanelController::OnButtonAutoNext() {
  sound().play("button_click");
  SetAutoNext(!player().IsAutoNextEnable);
}

// ---- What is collected.
void ValanRealmMode_MainPanelController::CollectValanCoin(int coinValue) {
  auto& gameplay = *GameComponent().Gameplay;
  gameplay.Earn(EnumCurrency::Valan_Coin, coinValue);
  sound().play("coin");
  valanCoin->SetText(gameplay.GetCurrencyInGame(EnumCurrency::Valan_Coin));
}
void ValanRealmMode_MainPanelController::CollectSoul() {
  fxCollectSoul->restart();
  sound().play("soul");
  ++numberSoul_;
  // With 6 souls of 24 monsters the gauge stands at 0.25. If more have died than the total says,
  // it is simply full; this also avoids dividing by a total that is still 0 after a first death.
  monsterPower->SetMonsterPower(totalMonster_ < monsterDied_ ? 1 : float(numberSoul_) / float(totalMonster_));
}
Vec2 ValanRealmMode_MainPanelController::valanCoinPlace() const { return screenToWorld(screenPlace(*valanCoin->_imgIcon)); }
Node& ValanRealmMode_MainPanelController::soulGoal() {
  // One node is made on first use and shared by the souls. Its place is worked out anew on each
  // call, because the gauge is fixed to the screen and not to the world.
  if (!soulGoal_) soulGoal_ = GameComponent().Gameplay->node().addChild("SoulGoal");
  soulGoal_->setWorldPosition(screenToWorld(screenPlace(*monsterPower->soulPos2)));
  return *soulGoal_;
}

}  // namespace Game
