/*
 * Checks hero, skill, summon, prophecy, item and stat text rules. Tests that need real content
 * read the shared set returned by tables(), and tests of cell formats pull a table from a sheet
 * written on the spot. Rows that name each other are checked across tables, such as heroes against
 * their skills. Many cases sit on both sides of a limit, because the lookups differ in whether
 * they throw, return null or fall back to another row.
 */
#include "engine/text/translate.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/tables/db_items.h"
#include "game/tables/db_prophecy.h"
#include "game/tables/db_resonance.h"
#include "game/tables/db_summon.h"
#include "game/tables/spare/spare_tables.h"
#include <gtest/gtest.h>

using namespace Game;

namespace {

// The sheet name must be the full one that the table asks for in PullDatabase, folder included,
// since nothing else links the text to the table.
template <class Table> Table pulled(const std::string& sheet, const std::string& text) {
  Books books;
  books.put(sheet, text);
  Table table;
  table.PullDatabase(books);
  return table;
}

TEST(HeroTables, StoredRowsAreWhole) {
  auto& data = tables();
  EXPECT_EQ(data.DB_Heroes->Get("Kai")->UpDamage.size(), 5u);
  EXPECT_EQ(data.DB_Heroes->Get("Nobody"), nullptr);
  EXPECT_EQ(data.DB_Heroes->GetUpCost(2)->Cost + data.DB_Heroes->GetUpCost(3)->Cost + data.DB_Heroes->GetUpCost(4)->Cost,
            1170);
  // Awakening costs are looked up at levels 11, 21 and so on up to 91, and a missing step would
  // give null here.
  for (int level = 11; level <= 91; level += 10) EXPECT_TRUE(data.DB_Heroes->GetAwakenCost(level)) << level;
  EXPECT_EQ(data.DB_Heroes_Elemental->Get("Fire")->PriceOrbs[0], 0);
  EXPECT_EQ(data.DB_Heroes_Elemental->Get("Fire", 3).StatTag, "CRIT_MUL");
  EXPECT_THROW(data.DB_Heroes_Elemental->Get("Fire", 99), engine::Error);
  EXPECT_EQ(data.DB_Heroes_Extract->Get(RarityType::Legendary), 300);
  EXPECT_EQ(data.DB_Heroes_Reset->Get(RarityType::None), nullptr);
  EXPECT_GT(data.DB_Heroes_Summon->TotalNormalSummonChance, 0);
  EXPECT_EQ(data.DB_Gacha_Silver->Chances().size(), data.DB_Gacha_Silver->db_gacha.size());
  EXPECT_EQ(data.DB_Resonance->DB_Keys(), (std::vector<int>{0, 1, 2, 3, 4, 5, 6, 7}));
}

TEST(HeroTables, SkillLevelFollowsTheHero) {
  auto& data = tables();
  // Skills are numbered from 0, so three per hero means that number 3 must throw below.
  for (auto& [name, hero] : data.DB_Heroes->db_heroes) EXPECT_EQ(data.DB_Heroes_Skills->GetAll(name).size(), 3u) << name;
  EXPECT_THROW(data.DB_Heroes_Skills->Get("Kai", 3), engine::Error);
  EXPECT_THROW(data.DB_Heroes_Skills->Get("Nobody", 0), engine::Error);

  DB_Hero_Skill_Model skill;
  skill.LevelUnlocks = {5, 20, 40};
  skill.Skill_Level_Models.resize(3);
  // The result is the index of the last unlock reached, or -1 before the first. With unlocks 5, 20
  // and 40, level 19 still gives 0, 25 gives 1, and 100 stays at the last index, 2.
  for (auto [hero, level] : {std::pair{3, -1}, {5, 0}, {19, 0}, {25, 1}, {40, 2}, {100, 2}})
    EXPECT_EQ(skill.levelAt(hero), level) << hero;
}

TEST(HeroTables, SkillSheetInBothForms) {
  std::string head =
      "Heroes\tSkillId\tType\tIcon\tName\tCooldown\tMana\tDesc\tLevelUnlock\tStatLevel1\tStatLevel2\tStatLevel3\n";
  // Stats in a cell are split at the bar, each as tag, prefix, type, value and sign, with the word
  // null read as empty text. The ^ keeps Kai as the hero of the second row, so he ends up with two
  // skills.
  auto now = pulled<DB_Heroes_Skills>("game/DB_Heroes_Skill",
                                      head +
                                          "Kai\t0\t\t\t\t18\t45\t[a;b]\t[1;20]\tT;null;mul;0.25;%|U;+;flat;2;null\tnull\tT;"
                                          "null;mul;1;%\n^\t1\t\t\t\t0\t0\ta\t1\tnull\tnull\tnull\n");
  auto& levels = now.Get("Kai", 0).Skill_Level_Models;
  EXPECT_EQ(toJson(levels[0].DB_Stats[0]),
            R"({"Tag":"T","Prefix":"","Value":0.25,"Type":"mul","Sign":"%","StatValue":0,"StatType":0})");
  EXPECT_EQ(levels[0].DB_Stats[1].Value, 2);
  EXPECT_EQ(levels[1].DB_Stats.size(), 1u);
  EXPECT_EQ(now.GetAll("Kai").size(), 2u);
  // The other reader takes only a value and a type per stat, and fills StatValue and StatType,
  // which the first form leaves at 0.
  auto old = pulled<DB_Heroes_Skill>("game/DB_Heroes_Skill",
                                     head + "Kai\t0\t\t\t\t18\t45\ta\t1\t[0.5;MUL]|[2;FLAT]\t[1;X]\t[1;MUL]\n");
  auto& stats = old.Get("Kai", 0).Skill_Level_Models[0].DB_Stats;
  EXPECT_EQ(stats[0].StatType, StatModType::PercentMult);
  EXPECT_EQ(stats[1].StatValue, 2);
}

TEST(SummonTables, WeightsByRarity) {
  Books books;
  // Two tables stand side by side, normal on the left and premium on the right. The second line
  // stops after the left one, so premium has one hero while the normal weights add up to 60 + 30 +
  // 10 + 1 = 101.
  books.put("game/DB_Heroes_Summon",
            "Name\tNormal\tMagic\tEpic\tRare\tLegendary\t\t\tName\tNormal\tMagic\tEpic\tRare\tLegendary\n"
            "Kai\t60\t30\t10\t0\t0\t\t\tFara\t0\t0\t0\t0\t5\nOro\t0\t0\t0\t1\t0\n");
  DB_Heroes_Summon table;
  table.PullDatabase(books);
  EXPECT_EQ(table.TotalNormalSummonChance, 101);
  EXPECT_EQ(table.DB_Premium().size(), 1u);
  EXPECT_EQ(table.Get(1, false).Name, "Oro");
  // Epic stands before Rare in the header, so Oro's single 1 is a Rare weight. Kai is left out
  // because his is 0.
  EXPECT_EQ(table.NormalHeroes(RarityType::Rare), std::vector<std::string>{"Oro"});
  EXPECT_EQ(table.NormalHeroes(RarityType::None), std::vector<std::string>{"Kai"});
  EXPECT_THROW(table.Get(2, false), engine::Error);
}

TEST(ProphecyTables, PricesAndStars) {
  // Costs are separated by semicolons with a comma inside the brackets, and the semicolon at the
  // end adds no third cost.
  auto table = pulled<DB_Prophecy_Upgrade>("game/DB_Prophecy_Upgrade",
                                           "ProphecyGroupId\tFromLevel\tToLevel\tCost\tCostMultiplier\tRate\n"
                                           "1\t2\t5\t[Spirit_Dust,30];[Gold,500];\t50\t100\n^\t6\t10\t[Gold,1]\t0\t25\n");
  auto& group = *table.Get(1);
  EXPECT_EQ(group.Items[0].Costs.size(), 2u);
  // Both ends of a band belong to it: 5 is still in the first item, 6 opens the second and 10
  // closes it. Level 11 is past the last band and gives null.
  for (auto [level, item] : {std::pair{5, 0}, {6, 1}, {10, 1}})
    EXPECT_EQ(group.itemTo(level), &group.Items[std::size_t(item)]) << level;
  EXPECT_EQ(group.itemTo(11), nullptr);

  DB_Prophecy_Bonus_Model bonus;
  EXPECT_EQ(bonus.GetValue(0), 0);
  bonus.BonusStatValue = {1, 2, 3};
  // Stars index the list from 0, so 2 gives 3. An index outside the list, such as 3 or -1, falls
  // back to the first value, and an empty list gives 0.
  for (auto [stars, value] : {std::pair{0, 1}, {2, 3}, {3, 1}, {-1, 1}})
    EXPECT_EQ(bonus.GetValue(stars), float(value)) << stars;

  auto& box = *tables().DB_Roll_Prophecy_Box;
  EXPECT_EQ(box.GetByIndex(-1), nullptr);
  EXPECT_EQ(box.GetByIndex(int(box.RateList().size())), nullptr);
  EXPECT_EQ(box.GetByIndex(int(box.RateList().size()) - 1)->Id, 1000);
}

TEST(ItemTables, SetsAndRecipes) {
  // Item b has the same type, rarity and star as a. GetSet leaves it out, while GetAllItemBySetId
  // counts all three. The blank row before c does not end the sheet.
  auto items = pulled<DB_Items>(
      "game/DB_Items",
      "Id\tSetId\tName\ti2Name\tIcon\tType\tRarity\tStar\tLv_Require\tSell_Price\tStatModifiers\n"
      "a\t1\t\t\t\tWeapon\tNormal\t1\t1\t1\t[DMG;null;0.1;mul;%]\nb\t1\t\t\t\tWeapon\tNormal\t1\t1\t1\t[DMG;+;0.1;mul;%]\n"
      "\t\nc\t1\t\t\t\tArmor\tRare\t1\t1\t1\t[DMG;-;0.1;mul;%],[HP;+;5;flat;null]\n");
  std::string ids;
  for (auto* item : items.GetSet("1")) ids += item->Id;
  EXPECT_EQ(ids, "ac");
  EXPECT_EQ(items.GetAllItemBySetId("1").size(), 3u);
  EXPECT_TRUE(items.GetAllItemBySetId("2").empty());

  auto materials = DB_Smithy::MaterialReader(Cell("[Equipment;3;a],[Gold;600],"));
  ASSERT_EQ(materials.size(), 2u);
  EXPECT_EQ(materials[0]->ToEquipment()->ItemId, "a");
  // Gold still converts to equipment here, with an empty item id, so a caller has to look at the
  // id and not at the pointer.
  EXPECT_EQ(materials[1]->ToEquipment()->ItemId, "");
  auto& smithy = *tables().DB_Smithy;
  EXPECT_EQ(smithy.Get("Weapon_1_2")->Id, 0);
  EXPECT_EQ(smithy.Get("Nothing"), nullptr);
}

TEST(StatModifier, AsScreensShowIt) {
  // A "mul" value is shown times 100 without trailing zeros, so 0.0125 becomes 1.25, while "flat"
  // is shown as it is. The prefix is put in front unchanged, which gives "+-12%", and an empty
  // type writes no number.
  for (auto [value, type, text] : {std::tuple{0.07f, "mul", "+7%"},
                                   {0.0125f, "mul", "+1.25%"},
                                   {-0.12f, "mul", "+-12%"},
                                   {2.5f, "flat", "+2.5%"},
                                   {1.f, "", "+%"}})
    EXPECT_EQ(changeText("+", value, type, "%"), text);
  // Given a whole model, a percentage with + or - is shown as a translated word and at most one
  // decimal: 0.08825 becomes 8.8. Other prefixes stay as written, and the type "add" gives no
  // text.
  struct {
    DB_StatModifier_Model m;
    std::string text;
  } cases[] = {{{"DMG", "+", 0.125f, "%", "mul"}, translate("Common/increase") + " 12.5%"},
               {{"DMG", "-", 0.08825f, "%", "mul"}, translate("Common/decrease") + " 8.8%"},
               {{"DMG", "x", 0.5f, "", "mul"}, "x50"},
               {{"HP", "+", 5, "", "flat"}, "+5"},
               {{"HP", "+", 5, "", "add"}, ""}};
  for (auto& [m, text] : cases) EXPECT_EQ(changeText(m), text);
}

}  // namespace
