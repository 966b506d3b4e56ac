#include "game/tables/db_map.h"

namespace Game {
ASSETS(DB_Map, "DB_Map=DB_Map_Tutorial", "DB_Map_Normal", "DB_Map_Hard", "DB_Map_Expert", "DB_Map_Master", "DB_Map_Hell", "DB_Map_Gold",
       "DB_Map_Tutorial")

void DB_Map::PullDatabase(Books& books) {
  auto& sheet = books.sheet(sheetName());
  sheet.each([&](const Row& row) {
    DB_Map_Model m;
    row("Stage", m.Id)("Elemental", m.Elemental)("MonsterLevel", m.MonsterLevel);
    auto level = [&](std::string_view header, float& out) {
      if (sheet.has(header)) row(header, out);
      else out = float(m.MonsterLevel);
    };
    level("HpLevel", m.HpLevel);
    level("DmgLevel", m.DmgLevel);
    level("ArmorLevel", m.ArmorLevel);
    readMapDrops(row, m);
    if (!row["MonsterIds"].empty())
      for (auto& id : row["MonsterIds"].split(';')) m.MonsterIds.push_back(id.names("monster").as<std::string>());
    readMapWaves(row, m);
    row.add(_db_map, m.Id, std::move(m));
  });
}

void readMapDrops(const Row& row, DB_Map_Model& m) {
  auto sum = [](auto& loot) {
    int total = 0;
    for (auto& item : loot) total += item.Weight;
    return total;
  };
  m.SumWeightLootMonster = sum(m.MonsterLootItems = readLoot(row["MonsterDrop"]));
  m.SumWeightLootElite = sum(m.EliteLootItems = readLoot(row["EliteDrop"]));
  m.SumWeightLootBoss = sum(m.BossLootItems = readLoot(row["BossDrop"]));
  m.SumWeightLootEquipment = sum(m.LootEquipments = readEquipmentLoot(row["EquipmentDrop"]));
}

void readMapWaves(const Row& row, DB_Map_Model& m, std::size_t from) {
  auto headers = row.headers();
  for (std::size_t i = from; i < headers.size(); i++) {
    auto cell = row[headers[i].text];
    if (cell.text.find('(') == cell.text.npos) continue;
    DB_Wave_Map_Model wave;
    int time = headers[i].as<int>();
    wave.Time = float(time);
    if (!m.Waves.empty() && wave.Time <= m.Waves.back().Time) headers[i].fail("not later than the wave before");
    for (auto& piece : cell.split(',')) {
      auto parts = piece.bare("()").split(';');
      DB_Monster_Map_Model monster;
      monster.Id = parts[0].trimmed().names("monster").text;
      if (auto many = parts[1].trimmed(); !readNumber(many.text, monster.Amount)) monster.GroupId = many.names("formation").text;
      monster.TimeSpawn = float(parts.size() == 3 ? parts[2].as<int>() : time);
      wave.Monsters.push_back(std::move(monster));
    }
    m.Waves.push_back(std::move(wave));
  }
}

const DB_Map_Model* DB_Map::Get(int mapId) const { return logging(_db_map, mapId, "db not contains " + name()); }

}  // namespace Game
