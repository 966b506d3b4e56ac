/*
 * Checks the layers that tables are built on: sheets cut from tab-separated text, cells turned
 * into values, reward lines, and the import that swaps a table's content. Books holds the text, a
 * sheet hands its rows to a callback, and cells are converted only when asked for. Bad input is
 * expected to raise an error that names the sheet, cell and column.
 */
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/tables/db_stats.h"
#include "game/tables/reward.h"
#include <gtest/gtest.h>

using namespace Game;

namespace {

// An empty result means that nothing was thrown. Only engine errors are caught, so another kind of
// exception still fails the test.
template <class Act> std::string errorOf(Act act) {
  try {
    act();
    return "";
  } catch (const engine::Error& error) { return error.what(); }
}

TEST(Sheet, RowsByHeaderWithPlaces) {
  Books books;
  // A backslash and t in a cell stand for a real tab, and \^ for a plain caret. A bare ^ marks a
  // cell covered by the one above.
  books.put("game/T", "Id\tName\tValue\t\tX\tY\n1\ta\\tb\t 2.5 \t\t7\n2\t\\^\tx\n3\t^\t25%\n\t\t\n");
  std::vector<std::string> names;
  books.sheet("T", "A1:C9").each([&](const Row& row) { names.push_back(row["Name"].as<std::string>()); });
  EXPECT_EQ(names, (std::vector<std::string>{"a\tb", "^", ""}));  // a covered cell is empty, the last row is no row

  std::vector<float> values;
  auto read = [&] { books.sheet("T").each([&](const Row& row) { values.push_back(row["Value"].as<float>()); }); };
  // Rows are handed out as they are read, so 2.5 has already arrived when the second row fails.
  // Row 3 of the place counts the header as row 1.
  EXPECT_EQ(errorOf(read), "game/T!C3 \"Value\": \"x\" is no number");
  EXPECT_EQ(values, std::vector<float>{2.5f});
  EXPECT_EQ(errorOf([&] { books.sheet("T").each([&](const Row& row) { row["value"]; }); }),
            "game/T: there is no column \"value\"");

  int blocks = 0;  // a second table beside the first ends with its own last row
  books.sheet("T", "E1:F9").each([&](const Row& row) { blocks += row.key().as<int>(); });
  EXPECT_EQ(blocks, 7);
}

TEST(Sheet, MergedRows) {
  Books books;
  books.put("game/T", "Id\tV\na\t1\n^\t2\nb\t3\n");
  std::string seen;
  // The callback runs once per merged group, and merged() gives that group's cells: 1 and 2 for a,
  // 3 for b.
  books.sheet("T", "A1:B9", Merged::Yes).each([&](const Row& row) {
    seen += row.key().text;
    for (auto& cell : row.merged("V")) seen += cell.text;
  });
  EXPECT_EQ(seen, "a12b3");
}

TEST(Sheet, CellRules) {
  EXPECT_EQ(Cell("25%").percent(), 0.25f);
  EXPECT_EQ(Cell("25").percent(), 0.25f);
  EXPECT_EQ(Cell(" Gold ").as<EnumCurrency>(), EnumCurrency::Gold);
  // Names must match in case, and a number does not stand in for one.
  for (auto bad : {"gold", "0", ""}) EXPECT_NE(errorOf([&] { Cell(bad).as<EnumCurrency>(); }), "") << bad;
  // 3000000000 does not fit an int, whose largest value is 2147483647.
  for (auto bad : {"3000000000", "1.5", "1 2", ""}) EXPECT_NE(errorOf([&] { Cell(bad).as<int>(); }), "") << bad;
  for (auto bad : {"1,5", "nan", "1e99"}) EXPECT_NE(errorOf([&] { Cell(bad).as<float>(); }), "") << bad;
  EXPECT_EQ(Cell("a|b|").split('|').size(), 3u);
}

TEST(Reward, FormsFollowTheReader) {
  EXPECT_EQ(readReward(Cell("Gem;50")).write(), "[Gem;50]");
  EXPECT_EQ(readReward(Cell(" [Fragment;10; Kai;Epic] "))->ToFragment()->Name, " Kai");
  EXPECT_EQ(readReward(Cell("[Equipment;1;7]"))->ToEquipment()->ItemId, "7");
  // Plain leaves out the extra parts of a reward, so the same cell no longer converts to
  // equipment.
  EXPECT_EQ(readReward(Cell("[Equipment;1;7]"), ';', Plain)->ToEquipment(), nullptr);
  EXPECT_NE(errorOf([] { readReward(Cell("[Hero;1;Kai]")); }), "");
  EXPECT_EQ(readRewards(Cell("[Gem;50]|[Gold;1]|"), '|').size(), 2u);
  // The default drops the empty piece after the last bar. Keep passes it on as a reward, and an
  // empty reward is an error.
  EXPECT_NE(errorOf([] { readRewards(Cell("[Gem;50]|"), '|', ';', Plain, Empty::Keep); }), "");

  auto line = readReward(Cell("[Hero;1;Kai;Rare]"));
  auto copy = line->DeepCopy();
  copy->Amount = 5;
  EXPECT_EQ(line.write(), "[Hero;1;Kai;Rare]");
  EXPECT_EQ(RewardLine(copy).write(), "[Hero;5;Kai;Rare]");
}

TEST(Table, ImportIsWholeOrNotAtAll) {
  TableAsset asset = {};
  asset.path = asset.name = asset.sheetName = "DB_Currency";
  auto* stored = TableAsset::all().find("DB_Currency");
  asset.type = stored->type, asset.make = stored->make, asset.take = stored->take;
  Books good, bad, empty;
  std::string head = "Id\tTag\tRarity\tIcon\tName\tDesc\ti2Name\n";
  // Good repeats an id under two tags, which is allowed. Bad repeats the tag Gold, which is not.
  good.put("game/DB_Currency", head + "5\tGold\n5\tGem\n");
  bad.put("game/DB_Currency", head + "5\tGold\n6\tGold\n");
  empty.put("game/DB_Currency", head);
  asset.import(good);
  // The reference is taken before the failing imports and read after them, so a failed import has
  // to leave this table and its rows in place.
  auto& table = static_cast<DB_Currency&>(*asset.table);
  EXPECT_EQ(errorOf([&] { asset.import(bad); }), "game/DB_Currency!A3 \"Id\": \"6\" is there already");
  EXPECT_NE(errorOf([&] { asset.import(empty); }), "");
  EXPECT_TRUE(table.Contains("Gem"));
  EXPECT_EQ(table.Get("Silver"), nullptr);
  // Id 5 belongs to both Gold and Gem, so a lookup by number cannot choose and throws. Id 6 throws
  // because the refused sheet left nothing behind.
  EXPECT_NE(errorOf([&] { table.Get(5); }), "");  // twice
  EXPECT_NE(errorOf([&] { table.Get(6); }), "");
}

TEST(Registry, HandsOutTables) {
  auto& data = tables();
  EXPECT_EQ(data.DB_Currency->Get("Gem")->Icon, "ico_gem");
  EXPECT_EQ(data.DB_Stats->Get("HP")->Name, "Health");
}

}  // namespace
