// What must hold for every maze, and for its day.
#include "engine/globals/random.h"
#include "game/save/game_data.h"
#include "game/save/records/tournament_every_day.h"
#include "game/save/records/tournament_shop_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_artifact.h"
#include <gtest/gtest.h>
#include <set>

namespace {
using namespace Game;

// Members are initialised in the order they stand: the runtime with its fixed seed first, then
// data, then maze out of data. Another order would ask for the player before a game runs.
struct Maze : testing::Test {
  Runtime run{{.seed = 1}};
  GameData& data = player();
  PrefsV1::TournamentPrefs& maze = *data.tournamentPrefs;
  // Walks the levels upwards until place 0 has no node, and counts on three places in each level
  // before that. The result ascends, and a level with two such nodes stands in it twice.
  std::vector<int> levelsWith(int floor, TournamentNodeType type) {
    std::vector<int> levels;
    for (int level = 0; maze.FindNode(floor, level, 0); level++)
      for (int place = 0; place < 3; place++)
        if (maze.FindNode(floor, level, place)->nodeType == int(type)) levels.push_back(level);
    return levels;
  }
};

TEST_F(Maze, EveryDrawnMazeCanBePlayed) {
  for (int seed = 1; seed <= 10000; seed++) {
    engine::random().seed(std::uint64_t(seed));
    // Odd seeds draw with Rova selected, even ones without, so each kind of first floor is drawn
    // 5000 times.
    maze.rovaSelected = seed % 2;
    maze.DrawMaze();
    ASSERT_EQ(maze.lstTournamentFloor.size(), 7u);
    EXPECT_NE(maze.FindNode(0, 1, 0)->nodeType, maze.FindNode(0, 1, 1)->nodeType);
    for (int floor = 0; floor < 7; floor++) {
      SCOPED_TRACE(std::to_string(seed) + " floor " + std::to_string(floor));
      bool isEvent = floor == 0 && !maze.rovaSelected;
      auto fountains = levelsWith(floor, TournamentNodeType::immortal_foutain);
      EXPECT_EQ(fountains.size(), isEvent ? 2u : 3u);
      // Fountains on levels 3 and 5 pass; 3 and 4 are neighbours and fail, as do two on the same
      // level, whose gap is 0.
      for (std::size_t i = 1; i < fountains.size(); i++) EXPECT_GE(fountains[i] - fountains[i - 1], 2);
      if (!isEvent) EXPECT_EQ(levelsWith(floor, TournamentNodeType::hero_temple).size(), 3u);
      EXPECT_TRUE(levelsWith(floor, TournamentNodeType::none).empty());
      for (auto& level : maze.lstTournamentFloor[std::size_t(floor)].lstTournamentNode)
        for (auto& node : level.nodeEnemies) {
          bool isBoss = node.nodeType == int(TournamentNodeType::boss);
          // Comparing the two truths catches both faults: a fight without monsters, and a peaceful
          // node that has some.
          EXPECT_EQ(!node.lstMonster.empty(), node.isFight() || isBoss);
          EXPECT_LE(node.lstMonster.size(), 6u);
        }
    }
  }
}
TEST_F(Maze, TheEventTempleOffersRovaOnce) {
  maze.DrawMaze();
  for (int i = 0; i < 40; i++) {
    NodeEnemy node;
    ASSERT_TRUE(node.InitListHeroTemple(0, false));
    // A set swallows repeats, so a hero offered twice would leave fewer than three names.
    std::set<std::string> names;
    for (auto& hero : node.lstRandomHeroTemple) names.insert(hero.heroName);
    EXPECT_EQ(names.size(), 3u);
    EXPECT_TRUE(names.contains("Rova"));
  }
}
TEST_F(Maze, ADayOfGains) {
  auto& day = *data.tournamentTournamentEveryDay;
  EXPECT_TRUE(day.CheckGameHPOfWall());
  // With 0 left of 100 the check fails; the fountain then brings the wall to 50.
  day.tournamentGameInfo = {true, 0, 100};
  EXPECT_FALSE(day.CheckGameHPOfWall());
  day.BuffHP_ImmortalFountain();
  EXPECT_EQ(day.tournamentGameInfo.curHP, 50);
  auto barred = day.GetElementalBlockedInBoss(2).lstElementHeroBlocked;
  ASSERT_EQ(barred.size(), 2u);
  EXPECT_NE(barred[0], barred[1]);
  // Asking again for the same boss must not draw a new pair.
  EXPECT_EQ(day.GetElementalBlockedInBoss(2).lstElementHeroBlocked, barred);
  auto all = tables().DB_Artifact->CloneListArtifactModel();
  int rare = int(std::ranges::count(all, ArtifactRarity::Rare, &DB_Artifact_Model::artifactRarity));
  // Five wins more than there are rare ones: with 8 rare, wins 8 to 13 all expect 8, while each
  // boss still brings something.
  for (int won = 1; won <= rare + 5; won++) {
    ASSERT_TRUE(day.InitListRandomArtifact(TournamentNodeType::boss, 0)) << "each boss brings one";
    day.AddArtifact(day.lstCurRandomArtifact[0]);
    EXPECT_TRUE(day.lstCurRandomArtifact.empty());
    EXPECT_EQ(day.GetNumberArtifactRare(), std::min(won, rare)) << "the rare ones first, and each once";
  }
}
TEST_F(Maze, TheShopOffersNobodyTwice) {
  auto& shop = *data.tournamentShopData;
  for (int i = 0; i < 20; i++) {
    shop.SetRefreshShop();
    std::set<std::pair<std::string, RarityType>> offers;
    // The pair is what must not repeat: the same hero may be offered again in another rarity.
    // Stocks without a name are passed over.
    for (auto& stock : shop.lstHeroFragment)
      if (!stock.Name.empty()) EXPECT_TRUE(offers.insert({stock.Name, stock.RarityType}).second) << stock.Name;
  }
  shop.SetBoughtItem(0);
  // Filling the list again without a refresh must keep the mark of what was bought.
  shop.InitListItem(false);
  EXPECT_TRUE(shop.IsBought(0));
}

}  // namespace
