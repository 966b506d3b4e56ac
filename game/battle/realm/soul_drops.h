#pragma once
// Drops of the Valan realm: souls that curve to the gauge of the next great foe, and its coins.
#include "engine/figures/effect.h"
#include "engine/ui/ui.h"
#include "game/battle/drops.h"
#include "game/combat/field/game_state_controller.h"
#include "game/combat/motion/move_curve.h"

namespace Game {

enum class ValanGameState : std::int32_t { none, boss, specialEvent };
struct ValanSpawn : Signal<ValanGameState> {};         // the realm's next great foe has come
struct OnGameStateChanged : Signal<GameStateEnum> {};  // what the realm's pause means for souls and spawner

class ValanCoinDrop : public CoinDrop {
 public:
  PROPS(ValanCoinDrop, CoinDrop)
 protected:
  void arrive(int value) override;
};

class SoulDrop : public ItemDrop {
 public:
  PROPS(SoulDrop, ItemDrop)
  PROP(Ref<Effect>, particleSystem);
  PROP(float, scaleDefault) = 1.5f;
  PROP(Ref<Combat::MoveCurve2>, moveCurve);
  using ItemDrop::SetData;
  void SetData(int value, Node& target);
  void firstFrame() override;

 private:
  void OnGameState(GameStateEnum state);
};

class MonsterPower : public Component {  // the gauge
 public:
  PROPS(MonsterPower, Component)
  PROP(Ref<ProgressBar>, monsterPowerBar);
  PROP(Ref<Node>, soulPos);   // runs along it
  PROP(Ref<Node>, soulPos2);  // where souls arrive
  PROP(float, duration) = 0.25f;
  void SetMonsterPower(float share);  // nothing more once the great foe is there
  void created() override;

 private:
  void glideTo(float share);
  bool isSpawnBoss = false;
};

}  // namespace Game
