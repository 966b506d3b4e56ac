/*
 * Moves the realm's drops to the panel and shows how near the next great foe is. A soul follows
 * its curve to a target node, reports itself to the panel and returns to its pool; a lost battle
 * sends it back early. The gauge glides to each new share until a great foe is announced, then
 * fills up and ignores later shares.
 */
#include "game/battle/realm/soul_drops.h"
#include "game/battle/game_mode_controller.h"
#include "game/battle/main_panel_controller.h"
#include "game/core/layers.h"

namespace Game {
REGISTER(ValanCoinDrop)
REGISTER(SoulDrop)
REGISTER(MonsterPower)

void ValanCoinDrop::arrive(int value) {
  PoolRecycle();
  if (auto* panel = GameModeController::Instance()->MainPanel()) panel->CollectValanCoin(value);
}

void SoulDrop::firstFrame() { signal<OnGameStateChanged>().add(this, &SoulDrop::OnGameState); }
void SoulDrop::OnGameState(GameStateEnum state) {
  if (state == GameStateEnum::Null) setLayer(node(), Layer::Hero);
  if (state == GameStateEnum::Start) setLayer(node(), Layer::Default);  // below the pause window
  if (state != GameStateEnum::Lose) return;
  // The curve is stopped before recycling, so that it does not go on to deliver a soul already
  // given back.
  particleSystem->stop();
  moveCurve->stop();
  PoolRecycle();
}
void SoulDrop::SetData(int, Node& target) {
  particleSystem->node().scale = {scaleDefault, scaleDefault};
  moveCurve->initialize(13, target, [this] {
    if (auto* panel = GameModeController::Instance()->MainPanel()) panel->CollectSoul();
    PoolRecycle();
  });
  moveCurve->move();
}

void MonsterPower::created() {
  signal<ValanSpawn>().add(this, [this](ValanGameState state) {
    if (state == ValanGameState::none) return;
    isSpawnBoss = true;
    glideTo(1);
  });
}
void MonsterPower::SetMonsterPower(float share) {
  if (!isSpawnBoss) glideTo(share);
}
// Starts from what is shown now, so a glide cut short goes on without a jump. On a gauge 200 wide,
// a share of 0.5 takes the marker to 100.
void MonsterPower::glideTo(float share) {
  killTweens(*this);
  float width = node().box()->size.x, from = monsterPowerBar->value, place = soulPos->position.x;
  tween(*this, {.seconds = duration, .step = [=, this](float t) {
                  monsterPowerBar->value = lerp(from, share, t);
                  soulPos->position.x = lerp(place, width * share, t);  // it starts at the left end
                }});
}

}  // namespace Game
