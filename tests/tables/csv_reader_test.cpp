/*
 * Checks comma-separated parsing and the level, experience and boss tables built from stored data.
 */
#include "game/tables/spare/csv_reader.h"
#include "game/tables/spare/spare_tables.h"
#include <gtest/gtest.h>

using namespace Game;

TEST(CsvReader, QuotesAndEnds) {
  // Doubled quotes inside a quoted cell become one, and its comma does not split. The grid is
  // padded: four written cells give five columns, and one line gives three rows.
  auto grid = CSVReader::SplitCsvGrid("a,\"b,\"\"c\"\"\",,d\n", false);
  ASSERT_EQ(grid.size(), 3u);
  EXPECT_EQ(grid[0], (std::vector<std::string>{"a", "b,\"c\"", "", "d", ""}));
  EXPECT_EQ(grid[1], std::vector<std::string>(5));
}

TEST(CsvReader, LevelsAndExperience) {
  LevelDataReader levels;
  levels.ParseData();
  EXPECT_EQ(levels.GetLevel(2).size(), 3u);
  EXPECT_THROW(levels.GetLevel(0), engine::Error);
  EXPECT_THROW(levels.GetLevel(3), engine::Error);
  EXPECT_EQ(PlayerExpDataReader().GetExp(1)->Exp, 150);
  // An experience level beyond the table is null, whereas GetLevel throws.
  EXPECT_EQ(MonsterExpDataReader().GetExp(1000), nullptr);
}

TEST(SpareTables, LastBossRowAndMergedGroups) {
  EXPECT_FLOAT_EQ(loadTable<DB_B1_Extend>("DB_B1_Extend").Skill1DamageMul, 0.6f);
  EXPECT_EQ(loadTable<DB_Atlas>("DB_Atlas").Atlas().find("prophecy")->size(), 1u);
  EXPECT_GE(loadTable<DB_Tips>("DB_Tips")._db_tips.size(), 10u);
  EXPECT_EQ(loadTable<DB_Monster_Exp>("DB_Monster_Exp").Get(21), 24150);
}
