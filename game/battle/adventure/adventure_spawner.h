#pragma once
// The waves of a stage: each entry comes at its own time, on lanes drawn by lot or in a formation.
#include "game/battle/spawn_controller.h"
#include "game/save/records/adventure_prefs.h"

namespace Game {

// The stages of a difficulty.
const DB_Map& mapOf(DifficultyType difficulty);

class WaveSpawner : public Game_SpawnController {
 public:
  PROPS(WaveSpawner, Game_SpawnController)
  void StartSpawn() override;

 protected:
  static constexpr float columnWidth = 1.64f;  // of formations
  void setStage(const DB_Map_Model& stage);
  const DB_Map_Model& stage() const { return *_database; }
  // One monster of an entry; null when it never comes.
  virtual Combat::Actor* bring(const DB_Monster_Map_Model& entry, float x, float y, int lane);
  virtual int laneOf(const DB_Monster_Map_Model& entry, int drawn, int place) const;  // the lane of the n-th monster
  Routine SpawnMonsterRoutine(const DB_Monster_Map_Model& entry);

 private:
  void spawnOne(const DB_Monster_Map_Model& entry, float x, int lane);
  int monstersOf(const DB_Monster_Map_Model& entry) const;
  const DB_Map_Model* _database = nullptr;
};

class AdventureSpawner : public WaveSpawner {
 public:
  PROPS(AdventureSpawner, WaveSpawner)
  void firstFrame() override;

 protected:
  void DropItem(Combat::Actor& actor) override;
};

}  // namespace Game
