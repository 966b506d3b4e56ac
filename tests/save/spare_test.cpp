// Older faces of the save: those with rules of their own.
#include "engine/platform/preferences.h"
#include "game/liveops/spare/achievement_property.h"
#include "game/save/spare/data_controller.h"
#include "game/save/spare/default_resets.h"
#include "game/save/spare/oldest_defaults.h"
#include "game/tables/spare/spare_tables.h"
#include "game/tables/spare/strs_db.h"
#include "game/wallet/spare/place_holder.h"
#include "tests/save/save_fixture.h"

namespace {
using namespace Game;
// An empty fixture that only gives the test its own suite name; starting the game comes from Save.
// The test runs one game from top to bottom, so what an early step changes in the preferences or
// the clock stays changed for the later ones.
struct SpareSave : Save {};

TEST_F(SpareSave, OlderFacesStillWork) {
  start();
  // The braces build a list of one record whose Version is 3, so one line of JSON comes back.
  EXPECT_EQ(DataController::ObjectsToJsonArray(std::vector<PrefsV1::BasePrefs>{{3}}),
            std::vector<std::string>{"{\"Version\":3}"});
  EXPECT_EQ(GetPlaceHolder(EnumCurrency::Gold), nullptr);

  PrefsV1::EquipmentPrefs sword{"Sword"}, ring{"Ring"};
  PrefsV1::StackEquipmentPrefs stack;
  stack.AddItem(std::make_shared<PrefsV1::EquipmentPrefs>(sword));
  // Remove answers whether something was taken out. The ring was not added; the sword went in as a
  // copy, so it is found by its content and not by its address, and a second time there is none
  // left.
  EXPECT_FALSE(stack.Remove(ring));
  EXPECT_TRUE(stack.Remove(sword));
  EXPECT_FALSE(stack.Remove(sword));

  InitVariablePrefs();
  EXPECT_EQ(preferences().text("VariablePrefs"), R"({"MaxHeroInventorySlots":40,"TotalCardSummonPremium":0})");
  EXPECT_EQ(ToString({DifficultyType::Hard, 12}), R"("Difficulty":Hard, "StageIndex":12)");
  DefaultHeroPrefs heroes;
  heroes.CreateLegendaryFusion();
  ASSERT_EQ(heroes.DefaultValue.size(), 4u);
  EXPECT_EQ(heroes.DefaultValue[3]->RarityType, RarityType::Normal);
  // Two stages: the first with two modes, the second with one. After the tutorial is marked
  // complete, Clear must bring back the beginning, with the first stage open and the second
  // locked.
  DefaultStagePrefs stages{{{{0, {{}, {}}}, {1, {{}}}}}};
  stages.SetTutorialComplete();
  stages.Clear();
  EXPECT_EQ(stages.DefaultValue[0].StageModes[0].Status, int(StageOpen));
  EXPECT_EQ(stages.DefaultValue[1].StageModes[0].Status, int(StageLocked));

  // A new player begins with what the resets give; a wallet has a little more.
  auto clears = [](auto record) {
    std::string before = toJson(record.DefaultValue);
    record.Clear();
    EXPECT_EQ(toJson(record.DefaultValue), before);
  };
// PLAYER_RECORDS expands this once for each of its records, so one added to that list is checked
// without a change here. The name is compared at run time; the wallet is left out because its
// Clear differs from its default, and is checked below.
#define X(Type, name) \
  if (std::string_view(#Type) != "CurrenciesPrefs") clears(PrefsV1::Type##Default());
  PLAYER_RECORDS(X)
#undef X
  PrefsV1::DailyLoginPrefsDefault calendar;
  RewardAllDays(calendar.DefaultValue);
  EXPECT_EQ(calendar.DefaultValue.LastDayReceiveNumber, 28);
  clears(RemoteSettingsDefault());
  PrefsV1::CurrenciesPrefsDefault wallet;
  // Filled first, so that Clear has something to take away: 999,999 gems become 0, while energy
  // goes to the 20 a new player begins with.
  SetCurrencies99999(wallet.DefaultValue);
  EXPECT_EQ(wallet.DefaultValue.GetCurrency(EnumCurrency::Gem)->Value, 999'999);
  wallet.Clear();
  EXPECT_EQ(wallet.DefaultValue.GetCurrency(EnumCurrency::Gem)->Value, 0);
  EXPECT_EQ(wallet.DefaultValue.GetCurrency(EnumCurrency::Energy)->Value, 20);

  EventPopupTimer timer;
  // A new timer is due at once, setting it closes it, and 301 seconds later it is due again. The
  // clock is moved by hand, so the test does not wait.
  EXPECT_TRUE(timer.CheckTimeOpenEvent());
  timer.SetTimeOpenPopupEvent();
  EXPECT_FALSE(timer.CheckTimeOpenEvent());
  setUtcNow(utcNow().plusSeconds(301));
  EXPECT_TRUE(timer.CheckTimeOpenEvent());

  EXPECT_EQ(loadTable<DB_Watch_Video_Ad>("DB_Watch_Video_Ad").Get(1).Quantity, 10);
  EXPECT_STREQ(StrsDB::floor_, "floor_");
  // The limit reads as "value > 3", and 4 fulfils it until Reset.
  AchievementProperty limit{.activation = ">", .activationValue = 3, .value = 4};
  EXPECT_TRUE(limit.IsActive());
  limit.Reset();
  EXPECT_FALSE(limit.IsActive());
}

}  // namespace
