#pragma once
// Brings the monsters, counts those that must die, and turns deaths into loot. Each mode decides when who comes (StartSpawn)
// and what a death drops (DropItem).
#include "game/combat/element.h"
#include "game/combat/field/game_state_controller.h"
#include "game/combat/field/pool_controller.h"
#include "game/tables/db_map.h"

namespace Game {

namespace Combat {
class Actor;
}  // namespace Combat
class ItemDrop;

struct TotalMonsterValueChanged : Signal<int> {};  // how many there will be

class Game_SpawnController : public BaseBehaviour {
 public:
  PROPS(Game_SpawnController, BaseBehaviour)
  virtual void StartSpawn() {}
  virtual void StopSpawn() {}

  // A monster by its id, null when there is none of that id: on a lane, x from the right edge of the screen; or anywhere,
  // and then it can count towards the victory. The stage gives it its level, and must last as long as the battle.
  Combat::Actor* Spawn(std::string_view id, Combat::Element element, const DB_Map_Model& stage, float x, float y, int line);
  Combat::Actor* Spawn(std::string_view id, Combat::Element element, const DB_Map_Model& stage, Vec2 position,
                       bool increaseSpawnCounter);
  virtual Combat::Actor* Spawn(const Prefab& prefab, Combat::Element element, const DB_Map_Model& stage, Vec2 position,
                               bool increaseSpawnCounter);

  int TotalMonsterSpawn() const { return _totalMonsterSpawn; }
  void SetTotalMonsterSpawn(int total);
  float TotalTimeSpawn = 0;
  bool IsStopped() const { return _isStopSpawner; }

  // ---- Loot. Draws are weighted; what the total holds beyond the weights means nothing.
  static const LootItem* GetDrop(const std::vector<LootItem>& loots, int sumWeights);
  static const LootEquipment* GetEquipmentDrop(const std::vector<LootEquipment>& loots, int sumWeights);
  void DropGold(Combat::Actor& actor, int goldValue);

  void created() override;
  void firstFrame() override;

 protected:
  virtual void OnEnemyDieing(Combat::Actor& actor);
  virtual void DropItem(Combat::Actor&) {}
  virtual void CreateItemDrop(Combat::Actor& actor, const LootItem& item);  // nothing from monsters that carry no gold
  void CreateItemDrop(Combat::Actor& actor, const LootEquipment& item);
  static const LootItem* drawFor(const Combat::Actor& actor, const DB_Map_Model& stage);
  void rollCurrency(Combat::Actor& actor, const DB_Map_Model& stage);
  // One object of each kind is made before the battle, so that the first kill does not.
  void prepareDrops(const DB_Map_Model& stage);
  PoolController* dropPool(EnumCurrency tag);
  static ItemDrop* place(PoolController* pool, Vec2 at);  // one of its objects, switched on there
  PoolController* equipmentPool(const LootEquipment& item);

 private:
  PoolController* makePool(EnumCurrency tag);
  std::map<EnumCurrency, Ref<PoolController>> _dropPools;
  std::map<std::string, Ref<PoolController>, std::less<>> _equipmentDropPools;
  int _totalMonsterSpawn = 0;
  bool _isStopSpawner = false;
};

}  // namespace Game
