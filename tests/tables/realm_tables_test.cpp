/*
 * Checks weighted drawing, the Valan realm tables and the tournament maze. Most tables are filled
 * by hand, so that each limit of a band, floor or rank can be tried with small numbers, and stored
 * tables are used to check that lists belonging together have matching lengths. Draws are checked
 * by counting many of them or by setting a rate that leaves one outcome. Lookups past the end
 * differ by table: some throw, some return null and some fall back to a row.
 */
#include "engine/globals/random.h"
#include "engine/tree/runtime.h"
#include "game/core/random_utils.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_artifact.h"
#include "game/tables/db_map.h"
#include "game/tables/db_tournament.h"
#include "game/tables/db_tournament_shop.h"
#include "game/tables/db_valan_realm.h"
#include <gtest/gtest.h>

using namespace Game;

namespace {

TEST(RandomUtils, PicksByWeight) {
  Runtime run;
  engine::random().seed(7);
  int seen[3] = {};
  // The caller passes the sum of the weights, here 10 + 0 + 30 = 40. Index 0 should get a quarter
  // of 40000 draws, and the margin of 400 is over four standard deviations.
  for (int i = 0; i < 40000; i++) ++seen[RandomUtils::RandomWithProbability(std::vector<int>{10, 0, 30}, 40)];
  EXPECT_EQ(seen[1], 0);
  EXPECT_NEAR(seen[0], 10000, 400);
  // With nothing to choose from the answer is -1, which a caller must check before using it as an
  // index.
  EXPECT_EQ(RandomUtils::RandomWithProbability(std::vector<float>{}, 0), -1);
  for (int i = 0; i < 100; i++)
    EXPECT_EQ(RandomUtils::RandomWithProbability(std::vector<float>{0, 0}, 5), 1);  // what is left over is the last one's
}

TEST(Realm, StepsOfTheEnemies) {
  struct Case {
    int first, width, level, steps;
  };
  // Each width of levels from the first one on adds a step, and the first counts at once: level 11
  // gives (11 - 1) / 10 + 1 = 2. Past the switch at 100 the second pair adds to the 10 steps
  // already reached, so 110 gives 10 + 9 / 5 + 1 = 12. A width of 0 gives a single step, and a
  // negative one divides toward zero: 5 / -2 + 1 = -1.
  for (auto [first, width, level, steps] : {Case{1, 10, 1, 1},
                                            {1, 10, 10, 1},
                                            {1, 10, 11, 2},
                                            {1, 10, 100, 10},
                                            {1, 10, 101, 11},
                                            {1, 10, 110, 12},
                                            {5, 0, 4, 0},
                                            {5, 0, 5, 1},
                                            {5, 0, 90, 1},
                                            {1, -2, 6, -1}}) {
    DB_Stats_ValanRealm table;
    table.levelSwich = 100;
    table.DB_Stats_Model_1.armor = {first, width};
    table.DB_Stats_Model_2.armor = {101, 5};
    EXPECT_EQ(table.GetArmorLevelBonus(level), steps) << first << " " << width << " " << level;
  }
}

TEST(Realm, DropsByBand) {
  Runtime run;
  DB_Valan_Coin_Rate table;
  for (int stage : {10, 20, 30, 40}) table.db_Gold_Rate.push_back({"", stage, 0, 7, 0, EnumCurrency::Gold});
  // A band includes its last stage, so 10 is in band 0 and 11 in band 1. Levels past the last row
  // stay in the last band.
  for (auto [level, band] : {std::pair{1, 0}, {10, 0}, {11, 1}, {30, 2}, {31, 3}, {10000, 3}})
    EXPECT_EQ(table.GetValanLevelID(level), band) << level;
  EXPECT_EQ(table.GetValanCoinOrGold(35).currencyTag, EnumCurrency::Gold);  // no row of coins
  table.db_Valan_Coin_Rate.assign(4, {"", 0, 3, 5, 1, EnumCurrency::Valan_Coin});
  bool seen[9] = {};
  for (int i = 0; i < 200; i++) seen[table.GetValanCoinOrGold(5).GetValanCoin()] = true;
  // The amount is drawn with both ends included: 3, 4 and 5 must all turn up within 200 draws, and
  // their neighbours 2 and 6 must not.
  EXPECT_TRUE(!seen[2] && seen[3] && seen[4] && seen[5] && !seen[6]);
  EXPECT_EQ(table.GetGold(9).GetGoldCoin(), 7);
  EXPECT_THROW(DB_Valan_Coin_Rate().GetValanCoinOrGold(5), engine::Error);
}

TEST(Realm, RiftAndMonsters) {
  Runtime run;
  // The rate is changed on a clone, so the loaded table that others share keeps its own.
  auto rift = loadTable<DB_SpecialEvent_Condition_ValanRealm>("DB_SpecialEvent_Condition_ValanRealm").CloneDB();
  rift.SetSpecialEventRate(0);
  // Level 10 is special even at rate 0, so it does not depend on the draw, while level 11 does.
  EXPECT_TRUE(rift.IsSpecialEvent(10));
  for (int i = 0; i < 50; i++) EXPECT_FALSE(rift.IsSpecialEvent(11));

  DB_Monsters_SpecialEvent_ValanRealm event;
  EXPECT_EQ(event.GetMonsterByTypeGroup(1), nullptr);
  event.db_Monster = {};
  for (int id : {0, 1, 2}) event.db_Monster.add(id, {std::to_string(id), ElementalType::Fire, id == 0 ? 5 : 1});
  // Numbers 1 and 2 both have type group 1, and the later one is returned. A group that nobody has
  // falls back to number 0.
  EXPECT_EQ(event.GetMonsterByTypeGroup(1)->id, "2");
  EXPECT_EQ(event.GetMonsterByTypeGroup(9)->id, "0");

  DB_Monster_ValanRealm pool;
  EXPECT_THROW(pool.GetRandomMonster(), engine::Error);
  pool.db_Monster.add(1, {"a", ElementalType::Fire});  // no number 0: still a monster
  EXPECT_EQ(pool.GetRandomMonster().id, "a");
  EXPECT_GT(tables().DB_Valan_RollReward->GetRandomReward().rate, 0);
}

TEST(Maze, StoredTables) {
  auto& data = tables();
  auto& maze = *data.DB_NodeDefault;
  std::size_t floors = std::size_t(maze.tournamentMaxFloor);
  // Nodes of type -1 are counted over the whole matrix, so moving one between levels keeps the
  // total.
  int drawn = 0;
  for (auto& level : maze.tournamentMatrix)
    for (auto& node : level.nodeEnemies) drawn += node.nodeType == -1;
  EXPECT_EQ(maze.tournamentMatrix.size(), 12u);
  EXPECT_EQ(drawn, 22);
  // Bosses and rewards need one entry for each floor up to the maximum. Floors count from 0, which
  // is why asking the temple for the maximum itself throws below.
  EXPECT_EQ(data.DB_TournamentBoss->lstBoss.size(), floors);
  EXPECT_EQ(data.DB_Reward_Boss->lstTournamentFloorReward.size(), floors);
  auto& won = data.DB_Reward_Boss->lstTournamentFloorReward[0].lstTournamentReward[1];
  EXPECT_EQ((std::array{won.id, won.gold, won.ancientCoin, won.gem, won.box}), (std::array{1, 2000, 30, 10, 0}));
  EXPECT_EQ(data.DB_TournamentHeroTemple->GetLevelHero(0), 40);
  EXPECT_THROW(data.DB_TournamentHeroTemple->GetLevelHero(int(floors)), engine::Error);
  EXPECT_EQ(*data.DB_NodeDataAssets->figureOf(TournamentNodeType::portal), data.DB_NodeDataAssets->nodeMain);
  EXPECT_EQ(data.DB_Artifact->GetArtifactModel(0), nullptr);
}

TEST(Maze, MapsByPlace) {
  Books books;
  std::string head = "Stage\tElemental\tMonsterLevel\tMonsterDrop\tEliteDrop\tBossDrop\tEquipmentDrop\tMonsterIds\t2\n";
  // The rows for 7 and 9 stop after the level, and their missing cells are read as empty.
  books.put("tournament/", head + "5\tFire\t1\t\t\t\t\t\t(M;2)\n7\tFire\t1\n9\tFire\t1\n");
  DB_Map_Tournament map;
  EXPECT_THROW(map.Get(1), engine::Error);
  map.PullDatabase(books);
  // Maps are found by their place, counted from 1, and not by the Stage column: place 2 is stage
  // 7. Places 0 and 4 fall back to the first map, which is why an empty table has to throw.
  for (auto [level, stage] : {std::pair{1, 5}, {2, 7}, {3, 9}, {0, 5}, {4, 5}}) EXPECT_EQ(map.Get(level).Id, stage) << level;
  EXPECT_EQ(map.Get(1).Waves[0].Monsters[0].Id, "M");
  EXPECT_EQ(loadTable<DB_Map_Tournament>("DB_Map_Boss").Count(), 70);
  EXPECT_EQ(loadTable<DB_Map_ValanRealm>("DB_Map_ValanRealm_01").Get(99), nullptr);
  EXPECT_EQ(loadTable<DB_MonsterLevel>("DB_MonsterLevel").Get(1)->lstFloorMonsterLevel.size(), 10u);
  EXPECT_EQ(loadTable<DB_MonsterLevel>("DB_MonsterLevel").Get(6), nullptr);
}

TEST(Maze, ArtifactTexts) {
  DB_Artifact_Model artifact;
  artifact.info_I2 = "Artifact/leafsong_info";
  // Halves go to the even neighbour: 12.5 becomes 12 and 37.5 becomes 38. For -1 the placeholder
  // stays in the text.
  for (auto [value, text] : {std::pair{0.08f, "+8%"}, {0.125f, "+12%"}, {0.375f, "+38%"}, {-1.f, "+{0}%"}}) {
    artifact.value = value;
    EXPECT_NE(artifact.infoText().find(text), std::string::npos) << artifact.infoText();
  }
}

TEST(Maze, ShopCellsAndRanks) {
  Books books;
  // The last row has no slot, so it only adds Fara to the A list and the slots stay at four. An
  // item's parts are split at the dash, and FragmentB in slot 3 points to the column its names
  // come from.
  books.put("tournament/DB_ItemTournamentShop",
            "Slot\tItem\tAncientCoin\tFragmentA\tFragmentB\tFragmentC\tTimeRefresh\tPriceRefresh\n"
            "0\tCurrency-Gold-5000\t9\t Kai "
            "\tOro\t\t3\t50\n1\tEquipment-101-Sword-1\t9\n2\tFragment-Legendary-10\t9\n3\tRandom-Epic-FragmentB-"
            "5\t9\n\t\t\tFara\n");
  DB_ItemTournamentShop shop;
  shop.PullDatabase(books);
  auto& slots = shop.lstItemTournamentShop_Model;
  ASSERT_EQ(slots.size(), 4u);
  EXPECT_EQ(slots[0].number, 5000);
  EXPECT_EQ(slots[1].itemName, "Sword");
  // This fragment cell gives a rarity but no hero, and the name is then set to "Empty".
  EXPECT_EQ(slots[2].itemName, "Empty");
  EXPECT_EQ(slots[2].rarityType, RarityType::Legendary);
  EXPECT_EQ(shop.namesOf(slots[3].fragmentGroup), std::vector<std::string>{"Oro"});
  EXPECT_EQ(shop.lstFragmentA, (std::vector<std::string>{"Kai", "Fara"}));
  // The sheet gives the refresh time in days, and the table keeps it in seconds.
  EXPECT_EQ(shop.timeRefresh, 3 * 86400);
  EXPECT_TRUE(shop.CheckDatabase());

  DB_RankReward ranks;
  for (int worst : {1, 3, 10, 100}) ranks.lstDB_RankReward_Model.push_back({worst, worst, "", {}});
  // Each group holds its worst rank, and the first group whose worst rank is not better than the
  // given one wins: 2 goes to 3, and 11 to 100. Ranks beyond the last group still belong to it.
  for (auto [rank, group] : {std::pair{1, 1}, {2, 3}, {10, 10}, {11, 100}, {5000, 100}})
    EXPECT_EQ(ranks.groupOfRank(rank).id, group) << rank;
  EXPECT_THROW(ranks.GetModel(4), engine::Error);
}

}  // namespace
