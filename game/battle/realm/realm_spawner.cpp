/*
 * Brings the realm's monsters onto the lanes and drops what they leave. One random stage each is
 * drawn for waves, boss and rift, with the bonuses of the player's level added. The waves begin
 * with StartSpawn; boss and rift wait for ValanSpawn, which the game mode sends when the field is
 * empty. Both add their number to the monster total, on which the mode's next step depends. After
 * StopSpawn, later spawn signals and drops are ignored.
 */
#include "game/battle/realm/realm_spawner.h"
#include "engine/tree/routine.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/realm/realm_mode.h"
#include "game/battle/realm/realm_panel.h"
#include "game/castle/prophecy_cards.h"
#include "game/combat/field/map_controller.h"
#include "game/combat/stats/stat_component.h"
#include "game/core/random_utils.h"
#include "game/save/game_data.h"
#include "game/save/records/valan_realm_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_monster_group.h"
#include "game/tables/keys/strs.h"

namespace Game {
REGISTER(ValanRealmMode_Spawner)

using Combat::Actor;
using Combat::StatKey;

void ValanRealmMode_Spawner::created() {
  WaveSpawner::created();
  // Kept for the whole battle: a win raises the saved level, while coins and bonuses here stay
  // with the one being fought.
  level_ = player().ValanRealmPrefs->level;
  // A copy: cards raise its rate.
  condition_ = loadTable<DB_SpecialEvent_Condition_ValanRealm>("DB_SpecialEvent_Condition_ValanRealm").CloneDB();
}
void ValanRealmMode_Spawner::firstFrame() {
  WaveSpawner::firstFrame();
  // The limits are inclusive, so a level equal to maxLevelMap_1 still draws from the first table.
  waves_ = stageOf(level_ <= Data::maxLevelMap_1   ? "DB_Map_ValanRealm_01"
                   : level_ <= Data::maxLevelMap_2 ? "DB_Map_ValanRealm_02"
                                                   : "DB_Map_ValanRealm_03");
  boss_ = stageOf("DB_Map_Boss_ValanRealm");
  rift_ = stageOf("DB_Map_SpecialEvent_ValanRealm");
  setStage(waves_);
  souls_ = PoolController::CreatePool("drops/Soul");
  souls_->Recycle(souls_->Get());
  signal<ValanSpawn>().add(this, [this](ValanGameState phase) {
    if (isOver_) return;
    // Any phase but the boss opens the rift, which is a routine because it waits for its smoke.
    if (phase == ValanGameState::boss) spawnBoss();
    else start(openRift());
  });
  signal<OnGameStateChanged>().add(this, [this](GameStateEnum state) {
    if (state == GameStateEnum::Lose) StopSpawn();
  });
}
void ValanRealmMode_Spawner::StopSpawn() {
  isOver_ = true;
  stopRoutines();
}
DB_Map_Model ValanRealmMode_Spawner::stageOf(std::string_view table) const {
  auto& map = loadTable<DB_Map_ValanRealm>(table);
  // A copy, since the bonuses below would otherwise pile up in the loaded table from battle to
  // battle.
  DB_Map_Model stage = map._db_map.at(RandomUtils::AnyPlace(map._db_map.size())).second;
  auto& steps = *tables().DB_Stats_ValanRealm;
  stage.HpLevel += float(steps.GetHPLevelBonus(level_));
  stage.DmgLevel += float(steps.GetDmgLevelBonus(level_));
  stage.ArmorLevel += float(steps.GetArmorLevelBonus(level_));
  return stage;
}

// ---- The waves.
void ValanRealmMode_Spawner::StartSpawn() {
  // The cards' chance must be in condition_ before the draw on the next line, and the draw is made
  // before any wave starts. The mode reads its outcome once the boss is dead.
  ChaneToSpawnRiftEvent(cardRiftChance());
  dynamic_cast<GameValanRealmMode&>(*GameComponent().GameMode).isSpecialEvent = condition_.IsSpecialEvent(level_);
  WaveSpawner::StartSpawn();
}
Actor* ValanRealmMode_Spawner::bring(const DB_Monster_Map_Model&, float x, float y, int lane) {
  // The monster named by the map is ignored: only place and lane are kept, and a random one from
  // the realm's table takes them, with the levels of waves_.
  auto& drawn = loadTable<DB_Monster_ValanRealm>("DB_Monster_ValanRealm").GetRandomMonster();
  auto* monster = Spawn(drawn.id, Combat::elementOf(wordOf(drawn.elemental)), waves_, x, y, lane);
  if (!monster) return nullptr;
  giveCoins(*monster);
  // Only wave monsters carry a soul; boss and ghosts do not, so they add nothing to the gauge.
  monster->stats->setStat(StatKey::SOUL, 1);
  return monster;
}

// ---- The great ones.
void ValanRealmMode_Spawner::spawnBoss() {
  auto& entry = boss_.Waves.at(0).Monsters.at(0);
  auto& lanes = GameComponent().Map->GetAllSpawnPoint();
  int most = int(lanes.size());
  // Distinct lanes, so no two bosses share one. The amount is kept between 1 and the number of
  // lanes: 5 on 3 lanes gives 3, and 0 gives 1.
  auto drawn = RandomUtils::RandomNotRepeat(0, most, std::clamp(entry.Amount, 1, most));
  int come = 0;
  for (int lane : *drawn) {
    float y = lanes[std::size_t(lane)]->worldPosition().y;
    auto* boss = Spawn(entry.Id, Combat::elementOf(boss_.Elemental), boss_, 1, y, lane);
    if (!boss) continue;
    giveCoins(*boss);
    ++come;
  }
  // Counts only those that really came; otherwise the mode would wait for the death of a monster
  // that was never there.
  SetTotalMonsterSpawn(TotalMonsterSpawn() + come);
}
Routine ValanRealmMode_Spawner::openRift() {
  _smoke->setActive(true);
  co_await Seconds(1);
  auto* group = tables().DB_Monster_Group->Get(rift_.Waves.at(0).Monsters.at(0).GroupId);
  if (!group) fail("the rift has no formation");
  auto& rifters = loadTable<DB_Monsters_SpecialEvent_ValanRealm>("DB_Monsters_SpecialEvent_ValanRealm");
  int come = 0;
  for (int column = 0; column < group->size; column++)
    for (int lane = 0; lane < group->size; lane++) {
      // The matrix is read by column, then lane. A 0 is an empty place; a higher number is the
      // type from which a ghost is drawn.
      int kind = group->Matrix[std::size_t(column)][std::size_t(lane)];
      Node* point = GameComponent().Map->GetSpawnPoint(lane);
      auto* drawn = kind > 0 && point ? rifters.GetMonsterByTypeGroup(kind) : nullptr;
      if (!drawn) continue;
      // Column 0 stands at -8 and each further one columnWidth to the right: with a width of 1,
      // column 3 stands at -5.
      float x = -8 + columnWidth * float(column);
      auto* ghost = Spawn(drawn->id, Combat::elementOf(wordOf(drawn->elemental)), rift_, x, point->worldPosition().y, lane);
      if (!ghost) continue;
      giveCoins(*ghost);
      ++come;
    }
  SetTotalMonsterSpawn(TotalMonsterSpawn() + come);
}

// ---- What they leave.
void ValanRealmMode_Spawner::giveCoins(Actor& monster) const {
  // One drawn row decides between coins and gold. Both stats are written, the other one as 0, so a
  // monster is never given both.
  auto& row = loadTable<DB_Valan_Coin_Rate>("DB_Valan_Coin_Rate").GetValanCoinOrGold(level_);
  bool isCoin = row.currencyTag == EnumCurrency::Valan_Coin;
  monster.stats->setStat(StatKey::VALAN_COIN_DROP, isCoin ? float(row.GetValanCoin()) : 0, -Combat::Stat::largest);
  monster.stats->setStat(StatKey::GOLD_DROP, isCoin ? 0 : float(row.maxNumber), -Combat::Stat::largest);
}
void ValanRealmMode_Spawner::DropItem(Actor& actor) {
  if (isOver_) return;
  // Rounded to the nearest whole number, so 2.6 gives 3, while 0.4 gives 0 and nothing drops.
  auto amount = [&](StatKey key) { return int(std::nearbyint(actor.stat(key))); };
  auto& panel = dynamic_cast<ValanRealmMode_MainPanelController&>(*GameComponent().GameMode->MainPanel());
  if (int coins = amount(StatKey::VALAN_COIN_DROP); coins >= 1) {
    if (auto* drop = place(dropPool(EnumCurrency::Valan_Coin), actor.position()))
      drop->SetData(coins, panel.valanCoinPlace());
  } else if (int gold = amount(StatKey::GOLD_DROP); gold >= 1) {
    DropGold(actor, gold);
  }
  if (actor.stat(StatKey::SOUL) < 1) return;
  // place may return null; dynamic_cast passes that on, so one check covers both a missing drop
  // and one of another type.
  if (auto* soul = dynamic_cast<SoulDrop*>(place(souls_, actor.position()))) soul->SetData(1, panel.soulGoal());
}

}  // namespace Game
