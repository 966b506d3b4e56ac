#pragma once
// Who comes in the realm: waves of monsters drawn by lot, a boss, the ghosts of the rift. All of them grow with its level.
#include "game/battle/adventure/adventure_spawner.h"
#include "game/battle/realm/soul_drops.h"
#include "game/tables/db_valan_realm.h"

namespace Game {

class ValanRealmMode_Spawner : public WaveSpawner {
 public:
  PROPS(ValanRealmMode_Spawner, WaveSpawner)
  PROP(Ref<Node>, _smoke);  // where the rift opens
  void ChaneToSpawnRiftEvent(float value) { condition_.SetSpecialEventRate(condition_.SpecialEventRate() + value); }
  void created() override;
  void firstFrame() override;
  void StartSpawn() override;  // also decides whether the rift will open
  void StopSpawn() override;

 protected:
  Combat::Actor* bring(const DB_Monster_Map_Model& entry, float x, float y, int lane) override;
  void DropItem(Combat::Actor& actor) override;

 private:
  DB_Map_Model stageOf(std::string_view table) const;  // a row by lot, raised by the level
  void giveCoins(Combat::Actor& monster) const;
  void spawnBoss();
  Routine openRift();
  int level_ = 1;
  bool isOver_ = false;
  Ref<PoolController> souls_;
  DB_Map_Model waves_, boss_, rift_;
  DB_SpecialEvent_Condition_ValanRealm condition_;
};

}  // namespace Game
