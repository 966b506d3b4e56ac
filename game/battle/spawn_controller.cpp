/*
 * Brings monsters into the battle and turns their deaths into loot. Each way of spawning ends in
 * the one that takes a prefab, which ties an enemy to its stage and to the death handler before it
 * enters the field. When it dies, DropItem() is tried and the kill is then announced. Loot is
 * drawn by weight from the stage's lists and placed from pools kept for each currency or equipment
 * item.
 */
#include "game/battle/spawn_controller.h"
#include "engine/globals/random.h"
#include "game/battle/drops.h"
#include "game/battle/game_mode_controller.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/main_panel_controller.h"
#include "game/combat/field/battlefield.h"
#include "game/enemies/enemy.h"
#include "game/progression/counters.h"

namespace Game {
REGISTER(Game_SpawnController)

using Combat::Actor;
using Combat::StatKey;

void Game_SpawnController::created() {
  BaseBehaviour::created();
  if (auto* battle = runningBattle()) battle->Spawner = this;
}
// Only a defeat stops the spawner here. The flag is set before StopSpawn(), so an override already
// finds it true.
void Game_SpawnController::firstFrame() {
  GameComponent().GameState->OnStateChange.add(this, [this](GameStateEnum state) {
    if (state != GameStateEnum::Lose) return;
    _isStopSpawner = true;
    StopSpawn();
  });
}
void Game_SpawnController::SetTotalMonsterSpawn(int total) {
  _totalMonsterSpawn = total;
  signal<TotalMonsterValueChanged>().dispatch(total);
}

// ---- Monsters.
Actor* Game_SpawnController::Spawn(std::string_view id, Combat::Element element, const DB_Map_Model& stage, float x, float y,
                                   int line) {
  // x is counted from the right edge anchor, so a positive one starts beyond it. These monsters do
  // not raise the total, unlike those called by their kin.
  float edge = GameComponent().Gameplay->_anchorCenterRight->node().worldPosition().x;
  Actor* actor = Spawn(id, element, stage, {edge + x, y}, false);
  if (actor) actor->line = line;
  return actor;
}
Actor* Game_SpawnController::Spawn(std::string_view id, Combat::Element element, const DB_Map_Model& stage, Vec2 position,
                                   bool increaseSpawnCounter) {
  auto prefab = Combat::enemyTemplate(id);
  // An id without a template yields null, which callers must expect.
  return prefab ? Spawn(prefab, element, stage, position, increaseSpawnCounter) : nullptr;
}
Actor* Game_SpawnController::Spawn(const Prefab& prefab, Combat::Element element, const DB_Map_Model& stage, Vec2 position,
                                   bool increaseSpawnCounter) {
  auto& actor = take(prefab, position).need<Actor>();
  if (auto* enemy = dynamic_cast<Combat::Enemy*>(&actor)) {
    // Only the address is kept, so the stage must outlive the enemy; never pass a temporary.
    enemy->mapModel = &stage;
    enemy->OnEnemyDieing = [this](Actor& dead) { OnEnemyDieing(dead); };
    // Kin take over the caller's element and stage as they are at the moment of the call, and each
    // enemy among them raises the total by one.
    enemy->callKin = [spawner = Ref<Game_SpawnController>(this), enemy](const Prefab& kind, Vec2 place) {
      return spawner->Spawn(kind, enemy->actorElement, *enemy->mapModel, place, true);
    };
    if (increaseSpawnCounter) SetTotalMonsterSpawn(_totalMonsterSpawn + 1);
  }
  // Comes last, so that whatever happens on entering finds the stage and the handlers already set.
  Combat::battlefield().enter(actor, Combat::battlefield().monsters, element);
  return &actor;
}
void Game_SpawnController::OnEnemyDieing(Actor& actor) {
  contained("Loot", [&] { DropItem(actor); });  // whatever is wrong with it, the battle goes on
  if (isMonster(actor.actorType)) signal<MonsterKilledSignal>().dispatch(actor.actorType);
}

// ---- Loot.
template <class Loot> static const Loot* drawLoot(const std::vector<Loot>& loots, int sumWeights) {
  // Walks the running sum until it passes the draw. With weights 3, 5, 2 and a draw of 7 the sums
  // are 3 and 8, so the second is taken. If the given sum exceeds the weights in the list, the
  // surplus is the chance of nothing; an empty list gives null.
  int draw = random().range(0, sumWeights), passed = 0;
  for (auto& loot : loots)
    if ((passed += loot.Weight) > draw) return &loot;
  return nullptr;
}
const LootItem* Game_SpawnController::GetDrop(const std::vector<LootItem>& loots, int sumWeights) {
  return drawLoot(loots, sumWeights);
}
const LootEquipment* Game_SpawnController::GetEquipmentDrop(const std::vector<LootEquipment>& loots, int sumWeights) {
  return drawLoot(loots, sumWeights);
}

PoolController* Game_SpawnController::makePool(EnumCurrency tag) {
  auto* pool = PoolController::CreatePool("drops/" + std::string(wordOf(tag)));
  // Takes one object and puts it back at once, so that the first is made now and not at the first
  // drop.
  pool->Recycle(pool->Get());
  return pool;
}
PoolController* Game_SpawnController::dropPool(EnumCurrency tag) {
  // The lookup inserts an empty entry for a new key, which the next line fills.
  auto& pool = _dropPools[tag];
  if (!pool) pool = makePool(tag);
  return pool;
}
// Pools are kept by item id, while the template is chosen by the item's tag.
PoolController* Game_SpawnController::equipmentPool(const LootEquipment& item) {
  auto& pool = _equipmentDropPools[item.ItemId];
  if (!pool) pool = makePool(item.ItemTag);
  return pool;
}
// Opens the pools for everything the stage can drop before the fight needs them. The id -1 gets no
// equipment pool.
void Game_SpawnController::prepareDrops(const DB_Map_Model& stage) {
  for (auto* list : {&stage.MonsterLootItems, &stage.EliteLootItems, &stage.BossLootItems})
    for (auto& item : *list) dropPool(item.ItemTag);
  for (auto& item : stage.LootEquipments)
    if (item.ItemId != "-1") equipmentPool(item);
}

ItemDrop* Game_SpawnController::place(PoolController* pool, Vec2 at) {
  auto* object = pool->Get();
  if (!object) return nullptr;
  // The place is set before activation, so the object does not appear for a moment where it last
  // lay.
  object->node().setWorldPosition(at);
  object->node().setActive(true);
  return dynamic_cast<ItemDrop*>(object);
}
void Game_SpawnController::CreateItemDrop(Actor& actor, const LootItem& item) {
  // A monster whose gold stat is not positive drops nothing from its lists, not even other
  // currencies.
  if (actor.stat(StatKey::GOLD_DROP) <= 0) return;
  // The amount of gold comes from the monster's stat, not from the loot entry, which only decides
  // that it is gold.
  if (item.ItemTag == EnumCurrency::Gold) return DropGold(actor, int(actor.stat(StatKey::GOLD_DROP)));
  if (auto* drop = place(dropPool(item.ItemTag), actor.position()))
    drop->SetData(int(actor.stat(StatKey::ITEM_DROP)), actor.position());
}
void Game_SpawnController::CreateItemDrop(Actor& actor, const LootEquipment& item) {
  if (actor.stat(StatKey::GOLD_DROP) <= 0) return;
  if (auto* drop = place(equipmentPool(item), actor.position())) drop->SetData(item.ItemId, 1, actor.position());
}
void Game_SpawnController::DropGold(Actor& actor, int goldValue) {
  auto* drop = place(dropPool(EnumCurrency::Gold), actor.position());
  if (auto* panel = GameComponent().GameMode->MainPanel(); drop && panel) drop->SetData(goldValue, panel->coinPlace());
}
// Each rank has its own list and sum, and these must be passed as a pair. Other kinds of actor
// leave no loot.
const LootItem* Game_SpawnController::drawFor(const Actor& actor, const DB_Map_Model& stage) {
  switch (actor.actorType) {
    case Combat::EActorType::Enemy: return GetDrop(stage.MonsterLootItems, stage.SumWeightLootMonster);
    case Combat::EActorType::Elite: return GetDrop(stage.EliteLootItems, stage.SumWeightLootElite);
    case Combat::EActorType::Boss: return GetDrop(stage.BossLootItems, stage.SumWeightLootBoss);
    default: return nullptr;
  }
}
void Game_SpawnController::rollCurrency(Actor& actor, const DB_Map_Model& stage) {
  if (auto* item = drawFor(actor, stage)) CreateItemDrop(actor, *item);
}

}  // namespace Game
