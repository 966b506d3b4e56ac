/*
 * Loads the tables of gifts, each from its own sheet into a map by day, id or slot, and draws a
 * slot of the lucky wheel by weight. The kinds of reward that a sheet may hold are set by the
 * forms passed to the reward readers.
 */
#include "game/tables/db_gifts.h"
#include "game/core/random_utils.h"

namespace Game {
ASSETS(DB_Daily_Login, "DB_Daily_Login", "DB_Daily_Login_2=DB_Daily_Login")
TABLE(DB_Novice_Gift)
TABLE(DB_Free_Rewards)
TABLE(DB_Ads_Free_Gift)
TABLE(DB_Lucky_Wheel)

void DB_Daily_Login::PullDatabase(Books& books) {
  // Two assets share this class, so the sheet is asked for by sheetName() and not by a fixed name.
  auto& sheet = books.sheet(sheetName());
  sheet.each([&](const Row& row) {
    int day = row.key().as<int>();
    // Days are keyed from 0 but shown from 1: the row of day 0 gets the title "1", that of day 27
    // the title "28".
    row.add(_db_daily_login, day,
            DB_Daily_Login_Model{std::to_string(day + 1), row["Vip"].as<int>(),
                                 readReward(row["Reward"], ';', Forms(FragmentForm | HeroForm))});
  });
  expectRows(sheet, _db_daily_login, 0, 27);
}

void DB_Novice_Gift::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Novice_Gift");
  sheet.each([&](const Row& row) {
    DB_Novice_Gift_Model m;
    row("Id", m.Id)("Icon", m.Icon);
    row["Icon"].names("picture", "novice_icon/" + m.Icon);
    m.Rewards = RewardReader(row["Reward"]);
    row.add(db_novice, m.Id, m);
  });
  expectRows(sheet, db_novice, 0, 27);
}

void DB_Free_Rewards::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Free_Rewards");
  sheet.each([&](const Row& row) {
    DB_Free_Reward_Model m;
    row("Id", m.Id)("Tag", m.Tag);
    m.RewardModels = readRewards(row["Reward"], '|', ';', Plain);
    // Row 1 holds the videos of a day, one reward for each of five; with four it warns, while the
    // other rows need just one.
    if (m.RewardModels.size() < (m.Id == 1 ? 5 : 1)) row["Reward"].warn("fewer rewards than are given");
    row.add(db_free_rewards, m.Id, m);
  });
  expectRows(sheet, db_free_rewards, 0, 3);
}

void DB_Ads_Free_Gift::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Ads_Free_Gift");
  sheet.each([&](const Row& row) {
    int id = row.key().as<int>();
    row.add(db_reward, id, DB_Ads_Free_Gift_Model{id, readReward(row["Reward"], ';', Plain)});
  });
  expectRows(sheet, db_reward, 1, 5);
}

void DB_Lucky_Wheel::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Lucky_Wheel");
  sheet.each([&](const Row& row) {
    DB_Lucky_Wheel_Model m;
    row("Slot", m.Slot)("Rate", m.Rate);
    m.Reward_Model = readReward(row["Reward"], ';', Forms(EquipmentForm | FragmentForm));
    // The sum is built along with the rows, so that the draw has the total of the weights at hand:
    // rates of 1, 3 and 4 make 8.
    RateSum += m.Rate;
    row.add(db_lucky_wheel, m.Slot, m);
  });
  expectRows(sheet, db_lucky_wheel, 0, 7);
}
int DB_Lucky_Wheel::RandomSlotIndexByRate() const {
  std::vector<float> rates;
  // The weights are passed on without their slots, in the order of the map. A place in this list
  // is therefore the slot's number only while the slots run from 0 without a gap and in order.
  for (auto& [slot, row] : db_lucky_wheel) rates.push_back(row.Rate);
  return RandomUtils::RandomWithProbability(rates, RateSum);
}

}  // namespace Game
