// The thieves of the gold dungeon. A vault has its own waves, and once a run the Golden Runaway dares to come in.
#include "engine/globals/random.h"
#include "engine/tree/routine.h"
#include "game/battle/adventure/adventure_spawner.h"
#include "game/battle/gameplay_controller.h"
#include "game/combat/stats/stat_component.h"
#include "game/save/game_data.h"

namespace Game {

// Sends the waves of the player's vault and, beside them, a single runaway on its own timer.
class DungeonGoldModeSpawner : public WaveSpawner {
 public:
  PROPS(DungeonGoldModeSpawner, WaveSpawner)
  void firstFrame() override {
    WaveSpawner::firstFrame();
    // The row must exist, since waves and drops both read the stage set from it.
    auto* vault = loadTable<DB_Map>("DB_Map_Gold").Get(player().DungeonGoldIndex);
    if (!vault) fail("there is no vault " + std::to_string(player().DungeonGoldIndex));
    setStage(*vault);
  }
  void StartSpawn() override {
    start(bringRunaway());
    WaveSpawner::StartSpawn();
  }
  // Ends the runaway's timer too: if it has not come by then, it stays away.
  void StopSpawn() override { stopRoutines(); }

 protected:
  // A draw may yield nothing. For gold, Weight is the amount that drops.
  void DropItem(Combat::Actor& actor) override {
    auto* item = drawFor(actor, stage());
    if (!item) return;
    if (item->ItemTag == EnumCurrency::Gold) DropGold(actor, item->Weight);
    else CreateItemDrop(actor, *item);
  }

 private:
  // Comes after 1 to 40 seconds, one unit to the right of the right-hand anchor. Its gold is drawn
  // at once and kept as a stat; if the spawn or the draw yields nothing, the stat stays untouched.
  Routine bringRunaway() {
    co_await Seconds(random().range(1.f, 40.f));
    float edge = GameComponent().Gameplay->_anchorCenterRight->node().worldPosition().x;
    auto* runaway = Spawn("DG2", Combat::elementOf("None"), stage(), Vec2{edge + 1, 0}, true);
    auto* purse = runaway ? drawFor(*runaway, stage()) : nullptr;
    if (purse) runaway->stats->setStat(Combat::StatKey::GOLD_DROP, float(purse->Weight));
  }
};
REGISTER(DungeonGoldModeSpawner)

}  // namespace Game
