/*
 * Holds the rules of the three daily dungeons: levels, turns, prizes and the booking of a run.
 * kindOf, withTable and withRecord lead from a Dungeon to its fixed data, its table and its saved
 * record, so the rest is written once for all three. beginRun notes time and level and names the
 * scene; DungeonRun::end then uses up the turn, credits and saves. bonus() comes after end(), as
 * it builds on the prizes set there.
 */
#include "game/battle/dungeon/dungeon.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/dungeon_prefs.h"
#include "game/save/rewards.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_dungeon.h"
#include "game/tables/db_feature_unlock.h"
#include "game/tables/db_map.h"
#include "game/tables/formula.h"

namespace Game {

// Indexed by the Dungeon value, so the rows must keep the order of that enum. The last entry
// points to the member of GameData that holds the chosen level.
static constexpr DungeonKind kinds[] = {
    {GameModeType::Gold_Dungeon, "gold", "dungeon_gold_mode", "ribbon_red", &GameData::DungeonGoldIndex},
    {GameModeType::Material_Dungeon, "material", "dungeon_material_mode", "ribbon_green", &GameData::DungeonMaterialIndex},
    {GameModeType::Fragment_Dungeon, "fragment", "dungeon_fragment_mode", "ribbon_violet", &GameData::DungeonFragmentIndex}};
const DungeonKind& kindOf(Dungeon dungeon) { return kinds[int(dungeon)]; }

// ---- Levels.
template <class F> static auto withTable(Dungeon dungeon, F&& f) {
  // The three tables are different types: f must accept each of them and return the same type for
  // all, or the deduced return type does not compile.
  switch (dungeon) {
    case Dungeon::Gold: return f(*tables().DB_Gold_Mode);
    case Dungeon::Material: return f(*tables().DB_Material_Mode);
    case Dungeon::Fragment: return f(*tables().DB_Fragment_Mode);
  }
}
Dungeon dungeonOf(GameModeType mode) {  // the adventure comes first, the others in the same order
  return Dungeon(int(mode) - int(GameModeType::Gold_Dungeon));
}
DungeonLevel levelOf(Dungeon dungeon, int id) {
  return withTable(dungeon, [id](auto& table) {
    auto* row = table.Get(id);
    if (!row) fail("the dungeon has no level " + std::to_string(id));
    DungeonLevel level{row->Name, row->FeatureId};
    // Decided at compile time by the type of the row: one with Reward_Models has a list of prizes
    // and a monster for the local weekday, the other a single prize and the monsters of its map.
    if constexpr (requires { row->Reward_Models; }) {
      level.prizes = row->Reward_Models;
      level.monsters = {row->monsterOf(localNow().weekday())};
    } else {
      level.prizes = {row->Reward_Model};
      // Without a map row the list holds just the "DG2" added below.
      if (auto* vault = loadTable<DB_Map>("DB_Map_Gold").Get(id)) level.monsters = vault->MonsterIds;
      level.monsters.push_back("DG2");
    }
    // If the feature is not in the table, opensAt keeps its default.
    if (auto* feature = tables().DB_Feature_Unlock->Get(level.feature)) level.opensAt = feature->StageLevelUnlock;
    return level;
  });
}
std::vector<int> levelsOf(Dungeon dungeon) {
  return withTable(dungeon, [](auto& table) { return table.DB_Keys(); });
}
int chosenLevel(Dungeon dungeon) { return player().*kindOf(dungeon).chosen; }
bool isStageWon(int number) {
  // A stage without a record counts as not won.
  auto* stage = player().AdventurePrefs->FindStage(number);
  return stage && stage->Status == StageWon;
}

// ---- Turns.
template <class F> static auto withRecord(Dungeon dungeon, F&& f) {
  switch (dungeon) {
    case Dungeon::Gold: return f(*player().DungeonGoldPrefs, Global::MaxGoldDungeonCounter());
    case Dungeon::Material: return f(*player().DungeonMaterialPrefs, Global::MaxMaterialDungeonCounter());
    case Dungeon::Fragment: return f(*player().DungeonFragmentPrefs, Global::MaxFragmentDungeonCounter());
  }
}
DungeonTurns turnsOf(Dungeon dungeon) {
  // Held between 0 and the most: with 3 turns a counter of 2 leaves 1, a counter of 5 leaves 0,
  // and a counter of -1 leaves 3.
  return withRecord(
      dungeon, [](auto& record, int most) { return DungeonTurns{std::max(0, most - std::max(0, record.Counter)), most}; });
}

// ---- A run.
std::string_view beginRun(Dungeon dungeon, int level) {
  // Only the time is noted here; the turn is used up in end(), not at the start.
  withRecord(dungeon, [](auto& record, int) { record.SetLastPlayTime(); });
  player().*kindOf(dungeon).chosen = level;
  return kindOf(dungeon).scene;
}
void DungeonRun::credit(int turn) const {
  CreditRewards(prizes);
  for (auto& line : prizes)
    FirebaseHandler::Instance()->ChallengeComplete(wordOf(kindOf(dungeon).mode), std::to_string(level),
                                                   wordOf(line->CurrencyTag), line->Amount, turn);
}
void DungeonRun::end(bool won, int gold) {
  isWon = won;
  // Used up by a defeat as well. The value from before the increment is kept: the first run gets 0
  // and leaves the counter at 1.
  int turn = withRecord(dungeon, [](auto& record, int) { return record.Counter++; });
  auto chosen = levelOf(dungeon, level);
  if (dungeon == Dungeon::Gold) {
    int most = chosen.prizes[0]->Amount;
    FirebaseHandler::Instance()->GoldSource(LocationKey::Gold_Dungeon, chosen.name, most);
    // Gold is paid for what was gathered, even after a defeat, up to the level's prize: 700
    // gathered with a prize of 500 pays 500.
    prizes = {reward(EnumCurrency::Gold, std::min(gold, most))};
    ++turn;  // this event tells the turns used with this one, the others those before it
  } else if (isWon) {
    prizes = chosen.prizes;
  }
  credit(turn);
  // A gold run counts as won however it ended, the others only after a victory.
  if (isWon || dungeon == Dungeon::Gold) countDungeonWon(dungeon);
  player().Save();
}
std::vector<RewardLine> DungeonRun::bonus() const {
  // Works on a copy, so this run keeps the prizes of end() and the caller gets those of the bonus.
  DungeonRun more = *this;
  if (dungeon == Dungeon::Gold) {
    int gold = prizes[0]->Amount;
    // Pays only the half on top: 300 gold gives 450 - 300 = 150 more. prizes[0] is there because
    // end() has set it.
    more.prizes = {reward(EnumCurrency::Gold, Formula::nearest(1.5f * float(gold)) - gold)};
    CreditRewards(more.prizes);
  } else {
    // The same prizes once more. end() has already raised the counter, so the event tells the
    // turns with this run included.
    credit(withRecord(dungeon, [](auto& record, int) { return record.Counter; }));
  }
  player().Save();
  return more.prizes;
}

}  // namespace Game
