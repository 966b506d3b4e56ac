/*
 * Turns the table rows of a stage into monsters on the field. The stage is looked up and handed to
 * setStage() on the first frame, which must come before StartSpawn(). That adds up how many
 * monsters are due, then starts one routine for each entry of each wave. The routines run side by
 * side, wait for their own time, and take off the total whatever fails to appear.
 */
#include "game/battle/adventure/adventure_spawner.h"
#include "engine/tree/routine.h"
#include "game/combat/field/map_controller.h"
#include "game/core/random_utils.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_monster_group.h"

namespace Game {
REGISTER(AdventureSpawner)

const DB_Map& mapOf(DifficultyType difficulty) {
  // Indexed by the number of the difficulty, clamped to 0 to 4: a value of 7 reads the last table
  // instead of running past the end.
  static constexpr std::string_view names[] = {"DB_Map_Normal", "DB_Map_Hard", "DB_Map_Expert", "DB_Map_Master",
                                               "DB_Map_Hell"};
  return loadTable<DB_Map>(names[std::size_t(std::clamp(int(difficulty), 0, 4))]);
}

// ---- Waves.
void WaveSpawner::setStage(const DB_Map_Model& stage) {
  _database = &stage;
  if (stage.Waves.empty()) fail("stage " + std::to_string(stage.Id) + " has no waves");
  // Relies on the last wave in the table being the latest; nothing here sorts them.
  TotalTimeSpawn = stage.Waves.back().Time;
  prepareDrops(stage);
}

// Counting and spawning both go through here, so they agree on the cells. An empty or unknown
// group id visits none.
template <class F> static void eachCell(const DB_Monster_Map_Model& entry, F&& visit) {
  auto* group = entry.GroupId.empty() ? nullptr : tables().DB_Monster_Group->Get(entry.GroupId);
  if (!group) return;
  for (int column = 0; column < group->size; column++)
    for (int lane = 0; lane < group->size; lane++)
      if (group->Matrix[std::size_t(column)][std::size_t(lane)] == 1) visit(column, lane);
}
int WaveSpawner::monstersOf(const DB_Monster_Map_Model& entry) const {
  // The same cap as in SpawnMonsterRoutine(): an Amount of 8 on 5 spawn points counts 5, and a
  // formation with 3 filled cells makes it 8.
  int count = std::min(entry.Amount, int(GameComponent().Map->GetAllSpawnPoint().size()));
  eachCell(entry, [&](int, int) { ++count; });
  return count;
}
void WaveSpawner::StartSpawn() {
  if (!_database) fail("the stage has no monsters");
  int total = TotalMonsterSpawn();
  for (auto& wave : _database->Waves)
    for (auto& entry : wave.Monsters) total += monstersOf(entry);
  // The full sum must stand before the routines start, because spawnOne() subtracts from it.
  SetTotalMonsterSpawn(total);
  for (auto& wave : _database->Waves)
    for (auto& entry : wave.Monsters) start(SpawnMonsterRoutine(entry));
}
Routine WaveSpawner::SpawnMonsterRoutine(const DB_Monster_Map_Model& entry) {  // a row of the table: it stays
  co_await Seconds(entry.TimeSpawn);
  int lanes = int(GameComponent().Map->GetAllSpawnPoint().size());
  if (auto drawn = RandomUtils::RandomNotRepeat(0, lanes, std::min(entry.Amount, lanes)))
    for (std::size_t i = 0; i < drawn->size(); i++) spawnOne(entry, 1, laneOf(entry, (*drawn)[i], int(i)));
  // Column 0 stands at x = 1 and column 2 at 1 + 1.64 * 2 = 4.28; the lane is the cell's own, not
  // a drawn one.
  eachCell(entry, [&](int column, int lane) { spawnOne(entry, 1 + columnWidth * float(column), lane); });
}
int WaveSpawner::laneOf(const DB_Monster_Map_Model&, int drawn, int) const { return drawn; }
Combat::Actor* WaveSpawner::bring(const DB_Monster_Map_Model& entry, float x, float y, int lane) {
  return Spawn(entry.Id, Combat::elementOf(_database->Elemental), *_database, x, y, lane);
}
void WaveSpawner::spawnOne(const DB_Monster_Map_Model& entry, float x, int lane) {
  Node* point = GameComponent().Map->GetSpawnPoint(lane);
  if (point && bring(entry, x, point->worldPosition().y, lane)) return;
  SetTotalMonsterSpawn(TotalMonsterSpawn() - 1);  // what never comes need not die
}

// ---- The stage that the player has chosen.
void AdventureSpawner::firstFrame() {
  WaveSpawner::firstFrame();
  auto& adventure = *player().AdventurePrefs;
  auto* stage = mapOf(adventure.CurrentDifficulty).Get(adventure.CurrentStageId);
  if (!stage) fail("there is no stage " + std::to_string(adventure.CurrentStageId));
  setStage(*stage);
}
void AdventureSpawner::DropItem(Combat::Actor& actor) {
  rollCurrency(actor, stage());
  auto* gear = GetEquipmentDrop(stage().LootEquipments, stage().SumWeightLootEquipment);
  if (gear && gear->ItemId != "-1") CreateItemDrop(actor, *gear);
}

}  // namespace Game
