/*
 * Turns the sheets of battle stages into models and serves them by number. readStage does the
 * shared work: it reads the plain columns, then passes the row to readDrops and readWaves. The
 * PullDatabase methods of the maps differ in where the sheet lies, how rows are numbered and which
 * markers may stand in for monster ids. DB_MonsterLevel goes its own way and reads a small grid of
 * floors and levels.
 */
#include "game/tables/db_map.h"
#include <set>

namespace Game {
ASSETS(DB_Map, "DB_Map=DB_Map_Tutorial", "DB_Map_Normal", "DB_Map_Hard", "DB_Map_Expert", "DB_Map_Master", "DB_Map_Hell",
       "DB_Map_Gold", "DB_Map_Tutorial")

ASSETS(DB_Map_ValanRealm, "DB_Map_ValanRealm_01", "DB_Map_ValanRealm_02", "DB_Map_ValanRealm_03", "DB_Map_Boss_ValanRealm",
       "DB_Map_SpecialEvent_ValanRealm")
ASSETS(DB_Map_Tournament, "DB_Map_BattleField_01", "DB_Map_BattleField_02", "DB_Map_BattleField_03", "DB_Map_BattleField_04",
       "DB_Map_BattleField_05", "DB_Map_DarkSide_01", "DB_Map_DarkSide_02", "DB_Map_DarkSide_03", "DB_Map_DarkSide_04",
       "DB_Map_DarkSide_05", "DB_Map_Boss")
TABLE(DB_MonsterLevel)

// ---- Rows.
namespace {
// A marker is one character out of markers; any other text must name a monster. The test of the
// size is needed because find also accepts "ME" within "MEB", and an empty text anywhere.
std::string monsterId(const Cell& cell, std::string_view markers) {
  if (cell.text.size() != 1 || markers.find(cell.text) == markers.npos) cell.names("monster");
  return cell.as<std::string>();
}

void readDrops(const Row& row, DB_Map_Model& m) {
  auto sum = [](auto& loot) {
    int total = 0;
    for (auto& item : loot) total += item.Weight;
    return total;
  };
  // The assignment stores the list and hands it on to be summed: weights 50, 30 and 20 give 100,
  // an empty list 0.
  m.SumWeightLootMonster = sum(m.MonsterLootItems = readLoot(row["MonsterDrop"]));
  m.SumWeightLootElite = sum(m.EliteLootItems = readLoot(row["EliteDrop"]));
  m.SumWeightLootBoss = sum(m.BossLootItems = readLoot(row["BossDrop"]));
  m.SumWeightLootEquipment = sum(m.LootEquipments = readEquipmentLoot(row["EquipmentDrop"]));
  // Must hold all tags of the plain monsters before the loop below looks up those of elites and
  // bosses.
  std::set<EnumCurrency> known;
  for (auto& item : m.MonsterLootItems)
    if (!known.insert(item.ItemTag).second) row["MonsterDrop"].warn("a list that names something twice");
  for (auto* loot : {&m.EliteLootItems, &m.BossLootItems})
    for (auto& item : *loot)
      if (!known.contains(item.ItemTag)) row["MonsterDrop"].warn("a list without something that elites or bosses drop");
}

// A wave for each cell that holds "(" from the fourth column on: (monster;3),(monster;formation;12).
void readWaves(const Row& row, DB_Map_Model& m, std::string_view markers) {
  auto headers = row.headers();
  for (std::size_t i = 3; i < headers.size(); i++) {
    auto cell = row[headers[i].text];
    // Skips other columns before their header is read as a number, since only the header of a wave
    // is a time.
    if (cell.text.find('(') == cell.text.npos) continue;
    DB_Wave_Map_Model wave;
    int time = headers[i].as<int>();
    wave.Time = float(time);
    // Times must rise from left to right, so that the last wave is also the latest: after one at
    // 10, another at 10 fails.
    if (!m.Waves.empty() && wave.Time <= m.Waves.back().Time) headers[i].fail("not later than the wave before");
    for (auto& piece : cell.split(',')) {
      auto parts = piece.bare("()").split(';');
      DB_Monster_Map_Model monster;
      monster.Id = monsterId(parts[0].trimmed(), markers);
      // The second part is an amount if it reads as a number, else the name of a formation. Under
      // the header 10, (monster;3) puts 3 at second 10, and (monster;formation;12) puts a
      // formation at second 12.
      if (auto many = parts[1].trimmed(); !readNumber(many.text, monster.Amount))
        monster.GroupId = many.names("formation").text;
      else if (monster.Amount < 1 || monster.Amount > 6) parts[1].warn("not 1 to 6 of a kind at once: there are six lanes");
      monster.TimeSpawn = float(parts.size() == 3 ? parts[2].as<int>() : time);
      wave.Monsters.push_back(std::move(monster));
    }
    m.Waves.push_back(std::move(wave));
  }
  if (m.Waves.empty()) row.key().warn("a stage without monsters");
}
}  // namespace

DB_Map_Model readStage(const Sheet& sheet, const Row& row, std::string_view markers) {
  DB_Map_Model m;
  row("Stage", m.Id)("Elemental", m.Elemental)("MonsterLevel", m.MonsterLevel);
  if (m.Elemental != "None") row["Elemental"].names("element");  // None: the battle decides
  // Falls back to MonsterLevel, which must therefore be read first. The test is whether the sheet
  // has the column, not whether the cell is filled.
  auto level = [&](std::string_view header, float& out) {
    if (sheet.has(header)) row(header, out);
    else out = float(m.MonsterLevel);
  };
  level("HpLevel", m.HpLevel);
  level("DmgLevel", m.DmgLevel);
  level("ArmorLevel", m.ArmorLevel);
  readDrops(row, m);
  if (!row["MonsterIds"].empty())
    for (auto& id : row["MonsterIds"].split(';')) m.MonsterIds.push_back(monsterId(id, markers));
  readWaves(row, m, markers);
  return m;
}

// ---- Maps.
void DB_Map::PullDatabase(Books& books) {
  auto& sheet = books.sheet(sheetName());
  sheet.each([&](const Row& row) { row.add(_db_map, row.key().as<int>(), readStage(sheet, row)); });
}
const DB_Map_Model* DB_Map::Get(int mapId) const { return logging(_db_map, mapId, "db not contains " + name()); }

void DB_Map_ValanRealm::PullDatabase(Books& books) {
  auto& sheet = books.sheet(sheetName());
  sheet.each([&](const Row& row) { row.add(_db_map, row.key().as<int>(), readStage(sheet, row, "M")); });
  expectRows(sheet, _db_map, 1, Count());
}

void DB_Map_Tournament::PullDatabase(Books& books) {
  auto& sheet = books.sheet("tournament/" + sheetName());
  // The number is the row's place in the sheet, not its key: Count() is 0 for the first row, which
  // becomes 1.
  sheet.each([&](const Row& row) { row.add(lstDB_Map, Count() + 1, readStage(sheet, row, "MEB")); });
  expectRows(sheet, lstDB_Map, 1, 70);
}
// Row 1 must exist, as it stands in for any number not found; callers get a reference and need no
// check for null.
const DB_Map_Model& DB_Map_Tournament::Get(int level) const {
  auto* row = lstDB_Map.find(level);
  return row ? *row : required(lstDB_Map, 1);
}

void DB_MonsterLevel::PullDatabase(Books& books) {
  auto& sheet = books.sheet("tournament/" + sheetName(), "A1:K6");
  for (auto floor : {"1", "2", "3", "4", "5"}) {
    auto row = sheet.row(floor);
    DB_MonsterLevel_Model m;
    // Header 0 belongs to the floor, so level 1 lands at index 0. A1:K6 leaves room for ten levels
    // on five floors.
    for (std::size_t level = 1; level < row.headers().size(); level++)
      row(row.headers()[level].text, m.lstFloorMonsterLevel.emplace_back());
    row.add(_dbMonsterLevel, row.key().as<int>(), m);
  }
}

}  // namespace Game
