/*
 * Checks battle data along two routes. Small tab-separated sheets written inside a test go through
 * a table's own parser, which pins how cells turn into waves, weights and prices. Stored tables
 * come from loadTable, which pins values and what a lookup does when its key is missing. A lookup
 * either throws or returns null depending on the table, and the tests hold each to its own way.
 */
#include "game/tables/db_bow.h"
#include "game/tables/db_castle_elemental.h"
#include "game/tables/db_dungeon.h"
#include "game/tables/db_formula.h"
#include "game/tables/db_map.h"
#include "game/tables/db_monster_affix.h"
#include "game/tables/db_monster_group.h"
#include "game/tables/db_monsters.h"
#include "game/tables/db_wall.h"
#include <gtest/gtest.h>

using namespace Game;

namespace {

template <class T> T tableFrom(const std::string& sheet, const std::string& text) {
  Books books;
  books.put(sheet, text);
  T table;
  table.PullDatabase(books);
  return table;
}

// A map as the registry reads it, from a sheet of its own.
DB_Map_Model stageFrom(const std::string& headers, const std::string& cells) {
  // The new asset borrows the type and the make and take functions of a stored map, so import
  // builds the same kind of table without touching the stored one.
  auto* stored = TableAsset::all().find("DB_Map_Normal");
  TableAsset asset = {};
  asset.path = asset.name = asset.sheetName = "T";
  asset.type = stored->type, asset.make = stored->make, asset.take = stored->take;
  Books books;
  // Extra headers are glued on behind MonsterIds, so they must start with a tab. The cells begin
  // at MonsterDrop, because stage, element and level are fixed here.
  books.put("game/T", "Stage\tElemental\tMonsterLevel\tMonsterDrop\tEliteDrop\tBossDrop\tEquipmentDrop\tMonsterIds" +
                          headers + "\n1\tFire\t7\t" + cells + "\n");
  asset.import(books);
  return *static_cast<DB_Map&>(*asset.table).Get(1);
}

TEST(MapTable, WavesAndDrops) {
  // Number headers are spawn times: M1 takes 4 from its column, while the 7 in (M2;wall;7)
  // replaces it. A middle part that is no number names a group and leaves the amount at 0.
  auto stage = stageFrom(
      "\t4\t9\tNote",
      "[Gold;70]|[Gem;30]\tGold;5\t\t[Equipment;a;5],[Equipment;-1;95]\ta; b\t(M1;3),(M2;wall;7)\t(M3;1;5;6)\tno wave");
  EXPECT_EQ(stage.HpLevel, 7);  // without a column of its own: the monsters' level
  EXPECT_EQ(stage.SumWeightLootMonster, 100);
  EXPECT_EQ(stage.EliteLootItems.size(), 1u);
  EXPECT_EQ(stage.SumWeightLootBoss, 0);
  EXPECT_EQ(stage.SumWeightLootEquipment, 100);
  EXPECT_EQ(stage.LootEquipments[1].ItemId, "-1");
  EXPECT_EQ(stage.MonsterIds, (std::vector<std::string>{"a", " b"}));
  ASSERT_EQ(stage.Waves.size(), 2u);
  auto &many = stage.Waves[0].Monsters[0], &group = stage.Waves[0].Monsters[1];
  EXPECT_EQ(std::tuple(many.Amount, many.GroupId, many.TimeSpawn), std::tuple(3, "", 4.f));
  EXPECT_EQ(std::tuple(group.Amount, group.GroupId, group.TimeSpawn), std::tuple(0, "wall", 7.f));
  EXPECT_EQ(stage.Waves[1].Monsters[0].TimeSpawn, 9);  // only a third and last part is a time

  // The bar at the end leaves an empty second drop, which is refused. Below, a wave under a header
  // that is no number is refused too, while plain text there passes.
  EXPECT_THROW(stageFrom("", "[Gold;70]|\t\t\t\t"), SheetError);
  EXPECT_THROW(stageFrom("\tNote", "\t\t\t\t\t(M1;1)"), SheetError);
}

TEST(MonsterTables, GrowthFormationsAndAffixes) {
  auto& monsters = loadTable<DB_Monsters>("DB_Monsters");
  EXPECT_FLOAT_EQ(monsters.iHp, 1.06f);
  EXPECT_FLOAT_EQ(monsters.Get("M1")->BaseCritMultiplier, 1.5f);
  clearRecentLog();
  EXPECT_EQ(monsters.Get("M0"), nullptr);
  EXPECT_EQ(recentLog().back(), "db not contains monster M0");

  // The matrix is indexed column first: the 2 under header 4 in a's second row is matrix[4][1].
  // The blank row does not end the sheet, so b is still read.
  auto groups = tableFrom<DB_Monster_Group>(
      "game/DB_Monster_Group", "Id\t0\t1\t2\t3\t4\na\t0\t1\t0\t0\t0\n^\t1\t0\t0\t0\t2\n\t\t\t\t\t\nb\t1\t0\t0\t0\t0\n");
  auto& matrix = groups.Get("a")->Matrix;
  EXPECT_EQ(std::tuple(matrix[1][0], matrix[0][1], matrix[4][1], matrix[0][2]), std::tuple(1, 1, 2, 0));
  EXPECT_TRUE(groups.Get("b"));
  auto affixes = tableFrom<DB_Monster_Affix>("game/DB_Monster_Affix", "Id\tNormal\tRare\tUnique\nHP\t\t0.3\t0.5\n");
  EXPECT_TRUE(affixes.NormalAffix().empty());
  EXPECT_EQ(*affixes.UniqueAffix().find("HP"), 0.5f);
}

TEST(CastleTables, PricesAndOrbs) {
  auto& bow = loadTable<DB_Bow>("DB_Bow");
  EXPECT_TRUE(bow.Get(1).DB_Materials.empty());  // "Null"
  EXPECT_EQ(bow.Get(2).DB_Materials[0].Tag, EnumCurrency::Platinum_Crystal_Shard);
  EXPECT_THROW(bow.GetCost(0), Error);
  auto& wall = loadTable<DB_Wall>("DB_Wall");
  EXPECT_TRUE(wall.Get(1)->DB_Materials.empty());
  EXPECT_EQ(wall.GetCost(0), nullptr);
  auto* fire = loadTable<DB_Bow_Elemental>("DB_Bow_Elemental").Get("Fire");
  EXPECT_EQ(fire->TagOrb, EnumCurrency::Fire_Orb);
  EXPECT_EQ(std::tuple(fire->PriceOrbs[0], fire->PriceOrbs[1]), std::tuple(0, 2));
}

TEST(DungeonTables, LevelsInOrder) {
  auto& material = loadTable<DB_Dungeon_Material_Mode>("DB_Dungeon_Material_Mode");
  EXPECT_EQ(material.DB_Keys(), (std::vector<int>{0, 1, 2, 3, 4}));
  EXPECT_EQ(material.Get(0)->monsterOf(0), "DM5");
  EXPECT_EQ(loadTable<DB_Dungeon_Fragment_Mode>("DB_Dungeon_Fragment_Mode").Get(0)->Reward_Models[0]->ToFragment()->Name,
            "Helena");
}

TEST(FormulaTable, EmptyRatios) {
  // The gold row has no ratio cell. Pulling accepts that, and only asking for the ratio throws.
  auto table = tableFrom<DB_Formula>(
      "balance/Formula",
      "Formula\tRatio\nBase exp use to level up heroes\t(Normal,1);( Magic , 2)\nGold use to level up heroes\n");
  EXPECT_EQ(table.GetRatioExpOfHero(RarityType::Magic), 2);
  EXPECT_THROW(table.GetRatioGoldOfHero(RarityType::Magic), Error);
}

}  // namespace
