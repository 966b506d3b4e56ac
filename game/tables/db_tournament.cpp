#include "game/tables/db_tournament.h"

namespace Game {
TABLE(DB_NodeDefault)
TABLE(DB_NodeDataAssets)
TABLE(DB_TournamentBoss)
TABLE(DB_TournamentHeroTemple)
ASSETS(TournamentMonster_Node, "DB_Monster_Battlefield", "DB_Monster_DarkSide", "DB_Monster_Boss")
ASSETS(TournamentNodeData, "DB_Reward_Battlefield", "DB_Reward_Darkside", "DB_Reward_Boss")

void DB_NodeDefault::PullDatabase(Books& books) {
  books.sheet("tournament/DB_NodeDefault").each([&](const Row& row) {
    if (row.key().empty()) return;
    if (row.key().text != std::to_string(tournamentMatrix.size())) row.key().warn("not the next level of the maze");
    DB_NodeLevelDefault_Model level;
    for (auto place : {"Node_1", "Node_2", "Node_3"}) row(place, level.nodeEnemies.emplace_back().nodeType);
    if (tournamentMatrix.empty()) level.nodeEnemies[0].nodeEnemyState = NodeEnemyState::isPassed;
    tournamentMatrix.push_back(std::move(level));
  });
}

void DB_NodeDataAssets::PullDatabase(Books& books) {
  readJson(typeOf<DB_NodeDataAssets>(), this, books.byHand("DB_NodeDataAssets"));
}
const std::string* DB_NodeDataAssets::figureOf(TournamentNodeType type) const {
  switch (type) {
    case TournamentNodeType::main:
    case TournamentNodeType::portal: return &nodeMain;
    case TournamentNodeType::battlefield: return &nodeBattleField;
    case TournamentNodeType::darkside: return &nodeDarkside;
    case TournamentNodeType::boss: return &nodeBoss;
    case TournamentNodeType::hero_temple: return &nodeHeroTemple;
    case TournamentNodeType::immortal_foutain: return &nodeImmortalFoutain;
    default: return nullptr;
  }
}

void DB_TournamentBoss::PullDatabase(Books& books) {
  auto& sheet = books.sheet("tournament/DB_TournamentBoss");
  sheet.each([&](const Row& row) {
    if (row["BossID"].empty()) return;
    DB_TournamentBoss_Model m;
    row("BossID", m.bossID)("BossName", m.bossName);
    m.elementalType = row["Elemental"].orElse(ElementalType::Metal);
    row["BossID"].names("monster");
    lstBoss.push_back(std::move(m));
  });
  if (lstBoss.size() != mazeFloors) sheet.warn("not one boss for each floor of the maze");
}

void DB_TournamentHeroTemple::PullDatabase(Books& books) {
  auto& sheet = books.sheet("tournament/DB_TournamentHeroTemple");
  sheet.each([&](const Row& row) {
    if (!row["HeroName"].empty()) lstHeroName.push_back(row["HeroName"].names("hero").as<std::string>());
    if (row["Floor"].empty()) return;
    DB_TournamentHeroTemple_Model m;
    row("Floor", m.floor)("HeroLevel", m.heroLevel);
    m.rarityType = row["Rarity"].orElse(RarityType::Normal);
    dbHeroTemple.push_back(m);
  });
  if (dbHeroTemple.size() != mazeFloors) sheet.warn("not one row for each floor of the maze");
}
const DB_TournamentHeroTemple_Model& DB_TournamentHeroTemple::at(int floorID) const {
  if (floorID < 0 || floorID >= int(dbHeroTemple.size())) fail(name() + " has no floor " + std::to_string(floorID));
  return dbHeroTemple[std::size_t(floorID)];
}

void TournamentMonster_Node::PullDatabase(Books& books) {
  books.sheet("tournament/" + sheetName()).each([&](const Row& row) {
    auto read = [&](std::string_view column, ElementalType element, Monsters& monsters) {
      auto cell = row[column].trimmed();
      if (!cell.empty()) monsters.push_back({cell.names("monster").as<std::string>(), element});
    };
    read("Metal", ElementalType::Metal, lstMonster_Metal);
    read("Earth", ElementalType::Earth, lstMonster_Earth);
    read("Water", ElementalType::Water, lstMonster_Water);
    read("Fire", ElementalType::Fire, lstMonster_Fire);
    read("Wood", ElementalType::Wood, lstMonster_Wood);
  });
}
bool TournamentMonster_Node::CheckDatabase() const {
  return !lstMonster_Metal.empty() && !lstMonster_Earth.empty() && !lstMonster_Water.empty() && !lstMonster_Fire.empty() &&
         !lstMonster_Wood.empty();
}
const TournamentMonster_Node::Monsters& TournamentMonster_Node::monstersOf(ElementalType element) const {
  switch (element) {
    case ElementalType::Metal: return lstMonster_Metal;
    case ElementalType::Earth: return lstMonster_Earth;
    case ElementalType::Water: return lstMonster_Water;
    case ElementalType::Fire: return lstMonster_Fire;
    case ElementalType::Wood: return lstMonster_Wood;
    default: fail("no monsters are " + std::string(wordOf(element)));
  }
}

void TournamentNodeData::PullDatabase(Books& books) {
  auto& sheet = books.sheet("tournament/" + sheetName());
  for (std::size_t floor = 1; floor < sheet.headers().size(); floor++) {
    auto& rewards = lstTournamentFloorReward.emplace_back().lstTournamentReward;
    int level = 0;
    sheet.each([&](const Row& row) {
      auto cell = row["floor_" + std::to_string(floor)];  // gold_coins_boxes_gems
      auto parts = cell.split('_');
      rewards.push_back({level++, parts[0].as<int>(), parts[1].as<int>(), parts[3].as<int>(), parts[2].as<int>()});
    });
  }
  if (lstTournamentFloorReward.size() != mazeFloors) sheet.warn("not one column for each floor of the maze");
}

}  // namespace Game
