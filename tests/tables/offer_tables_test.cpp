/*
 * Checks the tables behind quests, passes, shops, gifts, VIP levels and the lucky wheel. Stored
 * rows are read from the shared tables, while the reward readers are called directly on single
 * cells, because each table has its own separators and its own answer to an empty cell. Parsed
 * rewards are written back as text for comparison. The wheel is filled by hand and spun with a
 * fixed seed.
 */
#include "engine/globals/random.h"
#include "engine/tree/runtime.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_achievement.h"
#include "game/tables/db_battle_pass.h"
#include "game/tables/db_daily_quest.h"
#include "game/tables/db_event_summon.h"
#include "game/tables/db_feature_unlock.h"
#include "game/tables/db_gifts.h"
#include "game/tables/db_rova_preorder.h"
#include "game/tables/db_shop.h"
#include "game/tables/db_tutorial.h"
#include "game/tables/db_vip.h"
#include <gtest/gtest.h>

using namespace Game;

namespace {

// The lines are joined without a separator, so one comparison covers their number, order and
// content.
std::string written(const std::vector<RewardLine>& lines) {
  std::string text;
  for (auto& line : lines) text += line.write();
  return text;
}

TEST(OfferTables, StoredRows) {
  auto& data = tables();
  EXPECT_GE(data.DB_Achievement->GetCategories().size(), 21u);
  // The list counts from 0 and the names from 1, so shiva_3 is found at index 2.
  EXPECT_EQ(data.DB_Achievement->Get("Shiva", "shiva_3").Id, data.DB_Achievement->Get("Shiva")[2].Id);
  EXPECT_THROW(data.DB_Achievement->Get("Shiva", "shiva_9"), engine::Error);
  EXPECT_THROW(data.DB_Achievement->Get("Nothing"), engine::Error);
  EXPECT_EQ(data.DB_Daily_Quest->GetBonus(99), nullptr);
  // Together the quests must give enough points to reach bonus 4.
  EXPECT_GE(data.DB_Daily_Quest->SumPoints(), data.DB_Daily_Quest->GetBonus(4)->Point);
  EXPECT_EQ(data.DB_Battle_Pass->Weekly()[1]->Hero, "Frank");
  EXPECT_EQ(data.DB_Battle_Pass_Daily_Quest->GetModel("Kill_Boss"), data.DB_Battle_Pass_Daily_Quest->GetModel(3));
  EXPECT_EQ(data.DB_Battle_Pass_Weekly_Quest->GetModel("Kill_Boss"), nullptr);
  EXPECT_EQ(data.DB_Event_Summon_Cost->Get(1).Amount, 10);
  EXPECT_GE(data.DB_Feature_Unlock->DB_Values().size(), 22u);
  EXPECT_EQ(data.DB_Tutorial->DB_Tutorials().at(35)->Tag, "GoStart4");
  EXPECT_EQ(data.DB_Rova_Preorder->GetModel("Rova Pack Tier 2").Id, 1);
  // Packs are found by their full name, and the shared beginning of several names matches none.
  EXPECT_THROW(data.DB_Rova_Preorder->GetModel("Rova Pack"), engine::Error);
  EXPECT_EQ(data.DB_Vip->GetVip(99), nullptr);
  EXPECT_FALSE(data.DB_Vip->GetVip(0)->Stats.contains("BonusTurnGoldDungeon"));
  EXPECT_EQ(data.DB_Daily_Login_2->Get(27).Title, "28");
  EXPECT_THROW(data.DB_Daily_Login->Get(28), engine::Error);

  auto& shop = *data.DB_Shop;
  EXPECT_GE(shop.Purchasese().size(), 67u);
  EXPECT_EQ(shop.GetPurchaseItem("Gold Pack 2").TotalValue(), 85000);
  EXPECT_THROW(shop.GetPurchaseItem("Gold Pack"), engine::Error);
  auto daily = [&](const char* pack) { return shop.GetPurchaseItem(pack).DB_Reward_Models.at(1)->Amount; };
  EXPECT_EQ(daily("Gem Gift Package"), daily("Gem Gift Pack 11"));  // both are paid out as the same month
}

TEST(OfferTables, WhatIsPaidForLasts) {  // energy above the cap is cut
  auto& data = tables();
  for (auto* row : data.DB_Shop->Purchasese())
    for (auto& line : row->DB_Reward_Models) EXPECT_NE(line->CurrencyTag, EnumCurrency::Energy) << row->Name;
  // The loop ends at the first id without a level, so VIP ids have to run from 0 without a gap for
  // every level to be checked.
  for (int id = 0; auto* level = data.DB_Vip->GetVip(id); id++)
    for (auto& line : level->InstantRewards) EXPECT_NE(line->CurrencyTag, EnumCurrency::Energy) << id;
}

TEST(OfferTables, RewardCells) {
  // A lone "0" means no reward here, and rewards are split at the bar. The novice gift splits at
  // commas instead and refuses the bar.
  EXPECT_EQ(written(DB_Battle_Pass::RewardReader(Cell("0"))), "");
  EXPECT_EQ(written(DB_Battle_Pass::RewardReader(Cell("[Gem;1]|[Hero;1;Kai;Rare]|"))), "[Gem;1][Hero;1;Kai;Rare]");
  EXPECT_EQ(written(DB_Novice_Gift::RewardReader(Cell("[Gem;1],[Equipment;1;a]"))), "[Gem;1][Equipment;1;a]");
  EXPECT_THROW(DB_Novice_Gift::RewardReader(Cell("[Gem;1]|[Gem;2]")), engine::Error);
  EXPECT_EQ(written(DB_Rova_Preorder::RewardReader(Cell("[Gem,300];[Gold,500];"))), "[Gem;300][Gold;500]");
  // The bonus reader gives null for Gem and accepts a hero fragment, while the quest reader below
  // takes the same Gem cell.
  EXPECT_EQ(DB_Event_Summon_Bonus::RewardReader(Cell("[Gem;5]")), nullptr);
  EXPECT_EQ(DB_Event_Summon_Bonus::RewardReader(Cell("[Fragment;5;Kai;Epic]"))->ToFragment()->Name, "Kai");
  EXPECT_EQ(DB_Event_Summon_Quest::RewardReader(Cell("[Gem;5]")).write(), "[Gem;5]");
  EXPECT_EQ(DB_Event_Summon_Quest::RewardReader(Cell("")), nullptr);
  EXPECT_EQ(DB_Black_Market::RewardReader(Cell("[Prophecy_Card;1;7]"))->ToProphecyCard()->ProphecyId, 7);
  // The night vendor wants commas inside the brackets, so the usual semicolon form throws.
  EXPECT_EQ(DB_Night_Vendor::RewardReader(Cell("[Gem,5]")).write(), "[Gem;5]");
  EXPECT_THROW(DB_Night_Vendor::RewardReader(Cell("[Gem;5]")), engine::Error);
  EXPECT_EQ(DB_Shop_Admob::CooldownReader(Cell("30,,60")), (std::vector<int>{30, 60}));
  // A VIP stat needs seven parts, and six are refused. The order is key, tag, prefix, type, value,
  // sign and new mark.
  EXPECT_THROW(DB_Vip::ParseSheetValue(Cell("a;b;c;mul;1;%")), engine::Error);
  EXPECT_EQ(toJson(DB_Vip::ParseSheetValue(Cell("null;T;null;mul;0.25;%;1"))),
            R"({"I2Key":"","Tag":"T","Prefix":"","Sign":"%","Value":0.25,"Type":"mul","IsNew":1})");
}

TEST(OfferTables, WheelStopsByWeight) {
  Runtime run;
  DB_Lucky_Wheel wheel;
  EXPECT_EQ(wheel.RandomSlotIndexByRate(), -1);
  // The division is between integers, so the weights come out as 10, 0 and 30. RateSum has to be
  // set by hand to their total, as no sheet is pulled.
  for (int slot : {0, 1, 2}) wheel.db_lucky_wheel.add(slot, {slot, slot == 1 ? 0.f : 10.f + 20 * float(slot / 2), {}});
  wheel.RateSum = 40;
  engine::random().seed(3);
  int seen[3] = {};
  for (int i = 0; i < 8000; i++) ++seen[wheel.RandomSlotIndexByRate()];
  EXPECT_EQ(seen[1], 0);
  // Slot 0 holds 10 of 40, a quarter of 8000 spins. The margin of 200 is about five standard
  // deviations.
  EXPECT_NEAR(seen[0], 2000, 200);
}

}  // namespace
