// Records that change by themselves: with the days, with older versions, and with what the player does.
#include "engine/platform/preferences.h"
#include "game/castle/castle_upgrade_popup.h"
#include "game/progression/battle_pass_controller.h"
#include "game/progression/counters.h"
#include "game/progression/daily_quest_controller.h"
#include "game/save/game_data_default.h"
#include "game/save/new_day.h"
#include "game/save/player_limits.h"
#include "game/save/save_root.h"
#include "game/save/vip_controller.h"
#include "game/services/firebase_controller.h"
#include "game/start/begin_game.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_battle_pass.h"
#include "game/tables/db_vip.h"
#include "game/ui/notification_badge.h"
#include "tests/save/save_fixture.h"
#include <fstream>

namespace {
using namespace Game;
// Base of the tests here. They set `today`, call `start()` or `restart()` to load the records on
// that date, and move the clock inside a running game with `setUtcNow()`. `restart()` can also
// take a document to load in place of the stored one.
struct LiveRecords : Save {
  // Counts the categories in a freshly made default record, so the tests that complete old lists
  // need no fixed number when a category is added.
  static auto achievements() { return GameDataDefault::of<PrefsV1::AchievementPrefs>().AchievementElementPrefs.size(); }
};

// ---- Days. Each record is used, and then looked at on other days.
struct Renewal {
  // Appears in the message of a failed check, next to the date of the visit.
  const char* name;
  char with;  // what it comes back with: a day, a week, a month, a season, or nothing
  // Leaves a mark in the record, with a time stamp where its renewal depends on one. `isUsed` must
  // be true right after it and false once the record has been renewed.
  void (*use)(GameData&);
  bool (*isUsed)(GameData&);
};
// The stamp is a parameter because the records name that method differently. The counter alone
// would not do: the stamp tells on a later day that the turn belongs to an earlier one.
#define DAILY_TURNS(record, stamp) \
  {#record, 'd',                   \
   [](GameData& d) {               \
     d.record->Counter = 1;        \
     d.record->stamp();            \
   },                              \
   [](GameData& d) { return d.record->Counter > 0; }}
// Marks the first pack of the list. `at(0)` throws if the defaults left the list empty, so a
// missing list shows up as a failure instead of undefined behaviour.
#define WEEKLY_PACK(record, list, counter)                              \
  {#record, 'w', [](GameData& d) { d.record->list.at(0).counter = 1; }, \
   [](GameData& d) { return d.record->list.at(0).counter == 1; }}
// `DayRewarded = Days` makes this a pack with nothing left to collect, so its renewal takes
// nothing from the player. `Days` is read before the assignment replaces the whole record, and the
// stamp comes after it, or it would be overwritten.
#define GEM_PACK(record, with)                                         \
  {#record, with,                                                      \
   [](GameData& d) {                                                   \
     *d.record = {.IsPurchased = true, .DayRewarded = d.record->Days}; \
     d.record->SetLastRefreshTime();                                   \
   },                                                                  \
   [](GameData& d) { return d.record->IsPurchased; }}
// One row for each record under test. A new row needs a `use` and an `isUsed` that agree, and the
// letter of its rhythm. The letter '-' occurs in no calendar below, so those rows must stay used
// on each visit.
const Renewal renewals[] = {
    {"daily quests", 'd', [](GameData& d) { d.DailyQuestPrefs->QuestPrefs[0].Value = 1; },
     [](GameData& d) { return d.DailyQuestPrefs->QuestPrefs[0].Value == 1; }},
    {"their chests", 'd', [](GameData& d) { d.DailyQuestBonusPrefs->QuestBonusPrefs[0].IsRewarded = true; },
     [](GameData& d) { return d.DailyQuestBonusPrefs->QuestBonusPrefs[0].IsRewarded; }},
    {"the calendar", 'd', [](GameData& d) { d.DailyLoginPrefs->Receive(d.DailyLoginPrefs->GetLastDay()); },
     [](GameData& d) { return !d.DailyLoginPrefs->HasReward(); }},
    {"the pass's daily quests", 'd', [](GameData& d) { d.BattlePassPrefs->DailyQuestPrefses[0].Status = 1; },
     [](GameData& d) { return d.BattlePassPrefs->DailyQuestPrefses[0].Status == 1; }},
    {"the paid pass", 's',
     [](GameData& d) {
       // Both fields are marked and both are tested, so the row counts as renewed as soon as
       // either one is reset. The second start that a season may wait for is covered by the letter
       // 's'.
       d.BattlePassPrefs->Exp = 9;
       d.BattlePassPrefs->Locked = 0;
     },
     [](GameData& d) { return d.BattlePassPrefs->Exp == 9 && d.BattlePassPrefs->Locked == 0; }},
    {"its weekly quests", 's', [](GameData& d) { d.BattlePassPrefs->WeeklyQuestPrefses[0].Value = 1; },
     [](GameData& d) { return d.BattlePassPrefs->WeeklyQuestPrefses[0].Value == 1; }},
    {"the maze", 'd', [](GameData& d) { d.tournamentTournamentEveryDay->lstArtifact = {{1}}; },
     [](GameData& d) { return !d.tournamentTournamentEveryDay->lstArtifact.empty(); }},
    {"not now", 'd',
     [](GameData& d) {
       // The flag and its stamp belong together: the flag is what the row looks at, the stamp is
       // what dates it.
       d.RatePrefs->IsSkipped = true;
       d.RatePrefs->SetLastSkipTime();
     },
     [](GameData& d) { return d.RatePrefs->IsSkipped; }},
    DAILY_TURNS(DungeonGoldPrefs, SetLastPlayTime),
    DAILY_TURNS(DungeonMaterialPrefs, SetLastPlayTime),
    DAILY_TURNS(DungeonFragmentPrefs, SetLastPlayTime),
    DAILY_TURNS(SummonFreePrefs, SetLastSummonTime),
    DAILY_TURNS(LuckyWheelPrefs, SetLastSpineTime),
    DAILY_TURNS(AdsGiftPrefs, SetLastWatchTime),
    DAILY_TURNS(AdsShopPrefs, SetLastWatchTime),
    {"the black market", 'd', [](GameData& d) { d.BlackMarketPrefs->GetElement(3)->Buyed = 1; },
     [](GameData& d) { return d.BlackMarketPrefs->GetElement(3)->Buyed == 1; }},
    {"the night vendor", 'w', [](GameData& d) { d.NightVendorPrefs->GetItem(3)->Count = 1; },
     [](GameData& d) { return d.NightVendorPrefs->GetItem(3)->Count == 1; }},
    WEEKLY_PACK(BowGiftPackPrefs, BowGiftPackElementPrefses, Counter),
    WEEKLY_PACK(WallGiftPackPrefs, WallGiftPackElementPrefses, Counter),
    WEEKLY_PACK(GoldGiftPackPrefs, GoldGiftPackElementPrefses, Counter),
    WEEKLY_PACK(ElementGiftPackPrefs, ElementGiftPackElementPrefses, Counter),
    WEEKLY_PACK(CastleGiftPackPrefs, CastleGiftPackItemPrefses, Count),
    WEEKLY_PACK(HeroesGiftPackPrefs, HeroesGiftPackItemPrefses, Count),
    GEM_PACK(GemGiftWeeklyPackPrefs, 'w'),
    GEM_PACK(GemGiftPackPrefs, 'm'),
    {"the pack of a hero", '-', [](GameData& d) { d.PrimitiveGiftPackPrefs->GetItemPrefs(0)->Count = 1; },
     [](GameData& d) { return d.PrimitiveGiftPackPrefs->GetItemPrefs(0)->Count == 1; }},
    {"the summon event", '-', [](GameData& d) { d.EventSummonPrefs->QuestPrefses[0].Value = 1; },
     [](GameData& d) { return d.EventSummonPrefs->QuestPrefses[0].Value == 1; }},
    {"achievements", '-', [](GameData& d) { d.AchievementPrefs->Get("Elite")->AchievementNodePrefs[0].Value = 1; },
     [](GameData& d) { return d.AchievementPrefs->Get("Elite")->AchievementNodePrefs[0].Value == 1; }},
};
#undef DAILY_TURNS
#undef WEEKLY_PACK
#undef GEM_PACK

// One start of the game at the given time, with the renewals that it must bring.
struct Visit {
  const char* clock;
  // Letters from `Renewal::with`, in any order, since they are searched one by one. A letter that
  // is absent demands that the records of that rhythm are still used, so a renewal that comes too
  // early fails as well.
  std::string_view brings;
};
// A sequence of visits by one player. The order matters, because each visit inherits the stamps
// and the days of play left by those before it.
struct Calendar {
  const char* name;
  std::vector<Visit> visits;
  // The moment of the first start, when the records are used for the first time. Only a calendar
  // whose very first date is wrong needs to replace it.
  const char* begins = "2030-01-16 12:00";
};
// Runs the one test below once for each calendar, each time with a fixture of its own.
struct Days : LiveRecords, testing::WithParamInterface<Calendar> {};
// Uses every record on the first day, then replays the visits: save, move the clock, load, renew,
// compare. Periods are counted in dates, not hours: what is used on the 16th at 12:00 is a week
// old on the 23rd at 00:01, after six and a half days.
TEST_P(Days, BringWhatIsDueAndEndNothingByMistake) {
  DateTime::read(GetParam().begins, today);
  start();
  renewDay(*data);
  for (auto& renewal : renewals) renewal.use(*data);
  for (auto& visit : GetParam().visits) {
    // Saved before the clock moves, so that the next start finds the marks and stamps made under
    // the old date.
    data->Save();
    DateTime::read(visit.clock, today);
    restart();
    renewDay(*data);
    for (auto& renewal : renewals) {
      // Two booleans that must differ: a record is either still used or due today. On a visit with
      // "d", daily quests must read as unused while a weekly pack must still be used.
      EXPECT_NE(renewal.isUsed(*data), visit.brings.find(renewal.with) != visit.brings.npos)
          << renewal.name << " on " << visit.clock;
      // Only renewed records are used again, and they take the present date. The others keep their
      // old stamp, so their period runs on from the earlier visit; marking them too would push
      // their end forward each time.
      if (!renewal.isUsed(*data)) renewal.use(*data);
    }
  }
}
// The names become parts of the test names, so they must be unique and free of spaces. In
// "BackOverFiveDays" the 17th to the 21st are played twice and bring something the first time
// only; the 22nd is the first new date after that.
INSTANTIATE_TEST_SUITE_P(
    Clocks, Days,
    testing::Values(
        Calendar{"Right",
                 {{"2030-01-16 23:59", ""},
                  {"2030-01-17 00:01", "d"},
                  {"2030-01-17 23:59", ""},
                  {"2030-01-18 12:00", "d"},
                  {"2030-01-20 12:00", "d"},
                  {"2030-01-21 12:00", "d"},
                  {"2030-01-22 23:50", "d"},
                  {"2030-01-23 00:01", "dws"},
                  {"2030-01-30 12:00", "dw"},  // what was begun or paid for waits for a second start
                  {"2030-01-31 12:00", "ds"}}},
        Calendar{"YearsBehindOnce", {{"2000-01-01 00:01", ""}, {"2030-01-16 13:00", ""}, {"2030-01-17 12:00", "d"}}},
        Calendar{"YearsBehindForDays",
                 {{"2000-01-01 00:01", ""},
                  {"2000-01-02 12:00", "d"},
                  {"2000-01-03 12:00", "d"},
                  {"2030-01-19 12:00", "d"},
                  {"2030-01-20 12:00", "d"}}},
        Calendar{"YearsAheadOnce", {{"2047-05-05 12:00", "dwm"}, {"2030-01-16 13:00", ""}, {"2030-01-17 12:00", "d"}}},
        Calendar{"TwoMonthsAheadOnce",
                 {{"2030-03-16 23:59", "dwm"},
                  {"2030-01-17 12:00", "d"},
                  {"2030-01-18 12:00", "d"},
                  {"2030-01-22 12:00", "d"},
                  {"2030-01-23 12:00", "dws"}}},
        Calendar{"TwoMonthsAway", {{"2030-03-16 12:00", "dwm"}, {"2030-03-16 23:59", ""}, {"2030-03-17 00:01", "ds"}}},
        Calendar{"FiveDaysBehindAfterAPause",
                 {{"2030-03-16 12:00", "dwm"},
                  {"2030-03-17 12:00", "ds"},
                  {"2030-03-12 12:00", "dwm"},
                  {"2030-03-18 12:00", "d"}}},
        Calendar{"BegunInTheYear2000",
                 {{"2030-01-16 12:00", "dwm"},
                  {"2030-01-17 12:00", "d"},  // it began yesterday
                  {"2030-01-23 12:00", "dw"},
                  {"2030-01-24 12:00", "ds"}},
                 "2000-01-01 00:05"},
        Calendar{"BackOverFiveDays",
                 {{"2030-01-17 12:00", "d"},
                  {"2030-01-18 12:00", "d"},
                  {"2030-01-19 12:00", "d"},
                  {"2030-01-20 12:00", "d"},
                  {"2030-01-21 12:00", "d"},
                  {"2030-01-16 12:00", ""},
                  {"2030-01-17 12:00", ""},
                  {"2030-01-18 12:00", ""},
                  {"2030-01-19 12:00", ""},
                  {"2030-01-20 12:00", ""},
                  {"2030-01-21 12:00", ""},
                  {"2030-01-22 12:00", "d"}}},
        Calendar{
            "BackAndForthAtMidnight",
            {{"2030-01-17 00:01", "d"}, {"2030-01-16 23:59", ""}, {"2030-01-17 00:02", ""}, {"2030-01-18 00:01", "d"}}}),
    [](auto& info) { return info.param.name; });

// One start on a wrong date, days or years off, anywhere around a purchase on a right one.
TEST_F(LiveRecords, WhatIsPaidForLastsItsDays) {
  // Days that the purchase lasts, counted from its date. The loops below try 4 pauses, 4 days of
  // purchase, 12 places for the wrong date and 10 errors, which makes 1760 timelines without those
  // skipped.
  constexpr int week = 7;
  for (int pause : {0, 2, 9, 60})  // before the third start; all else is daily
    for (int bought : {0, 1, 2, 3})
      for (int wrong = 0; wrong < 12; wrong++)
        for (int error : {-11000, -40, -9, -7, -2, 2, 7, 9, 40, 6000}) {
          // The purchase itself is made on a right date here, so the start that makes it cannot be
          // the wrong one.
          if (wrong == bought) continue;
          SCOPED_TRACE(testing::Message() << "away " << pause << ", bought " << bought << ", wrong " << wrong << " by "
                                          << error);
          // The only things that pass from one start to the next: the history of days as stored
          // text, and the purchase stamp in its two written forms. They begin empty for each
          // timeline.
          std::string daysOfPlay, readable, binary;
          // The true date of a start, whatever the clock shows. With a pause of 9, starts 0 and 1
          // fall on days 0 and 1, start 2 on day 11 and start 3 on day 12.
          auto dateOf = [&](int start) { return noon.plusDays(start + (start < 2 ? 0 : pause)); };
          bool isOver = false;
          // Runs until the purchase is reported as over, or until two right starts in a row have
          // come after its end. True dates grow with each start, so the loop comes to an end even
          // if `hasEnded` never answers yes.
          for (int start = 0, late = 0; !isOver && late < 2; start++) {
            // Each start is a new game, so the clock and the history have to be put in place
            // before `noteDay()` adds the present day to them.
            run.emplace(RuntimeOptions{.seed = 1});
            setUtcNow(dateOf(start).plusDays(start == wrong ? error : 0));
            preferences().set("DaysOfPlay", daysOfPlay);
            noteDay();
            // Stamped after `noteDay()`, so the day of the purchase is already part of the history
            // when the stamp is made.
            if (start == bought) stampTime(readable, binary);
            // Applies when the clock shows less than the right date of the previous start. With no
            // pause and start 3 wrong by -2, it shows day 1 after day 2 was played, and the
            // present moment must not count as past.
            if (start > 0 && utcNow() < dateOf(start - 1)) EXPECT_FALSE(isPast(utcNow())) << "a clock that went back";
            isOver = start > bought && hasEnded(readable, binary, week);
            // Judged by the true dates, not by the clock. Bought at start 1 without a pause, the
            // week is due at start 8.
            bool isDue = dateOf(start) >= dateOf(bought).plusDays(week);
            // A wrong start sets the count back to 0. If the week is due at start 8 and start 9 is
            // the wrong one, the end may wait for starts 10 and 11.
            late = isDue && start != wrong ? late + 1 : 0;  // two starts in a row are believed
            // The end may come at the first right start or at the second, but never before the
            // true date, however far ahead the clock was.
            if (isOver) EXPECT_TRUE(isDue);
            daysOfPlay = preferences().text("DaysOfPlay");
          }
          // Reached with `late` at 2 and no end, this fails: a wrong date may delay the end by one
          // right start, not cancel it.
          EXPECT_TRUE(isOver);
        }
}
// Compares the countdown that the player sees with the end that is really applied. Both must agree
// at midnight in a game that is not started again.
TEST_F(LiveRecords, WhatEndsAtMidnightEndsThenThoughTheGameStaysOpen) {
  constexpr int week = 7;
  std::string readable, binary, daysOfPlay;
  for (int away : {6, 5, 3, 2}) {  // days between the last start and the evening before the end
    SCOPED_TRACE(away);
    // One start with the stored history. The caller reads the history back afterwards, so that the
    // next start knows this day as well.
    auto startOn = [&](DateTime now) {
      run.emplace(RuntimeOptions{.seed = 1});
      setUtcNow(now);
      preferences().set("DaysOfPlay", daysOfPlay);
      noteDay();
    };
    // Without this, the days noted in the previous round would count as history in this one.
    daysOfPlay.clear();
    startOn(noon);
    stampTime(readable, binary);
    daysOfPlay = preferences().text("DaysOfPlay");
    // `date()` drops the time of day, so what was bought at noon ends at midnight after six and a
    // half days.
    DateTime end = noon.date().plusDays(week);
    // With `away` at 2 the starts fall on day 0, on day 5 at noon and on day 6 at 23:50. The last
    // of them leaves the game open for what follows.
    for (DateTime now : {noon.plusDays(week - away), end.plusSeconds(-600)}) {
      startOn(now);
      daysOfPlay = preferences().text("DaysOfPlay");
    }
    EXPECT_EQ(secondsToEnd(noon, week), 600);
    // The clock moves on without `startOn`, as in a game left open; `noteDay()` has to notice the
    // new day by itself.
    setUtcNow(end.plusSeconds(60));
    noteDay();
    EXPECT_LE(secondsToEnd(noon, week), 0) << "or the next start takes back a day that was told";
    EXPECT_TRUE(hasEnded(readable, binary, week));
  }
}
// Starts the game on a wrong date far ahead, lets a midnight pass there, and then returns to the
// right date. Two days in a row on the wrong calendar must not be enough to end a pack that still
// owes gems.
TEST_F(LiveRecords, AWrongDateTakesNoGemsThatArePaidForThoughMidnightPasses) {
  start();
  *data->GemGiftPackPrefs = {.IsPurchased = true, .DayRewarded = 1};
  // Stamped after the record was replaced as a whole. With one day collected the pack is not used
  // up, unlike the one in `GEM_PACK`, which may be renewed.
  data->GemGiftPackPrefs->SetLastRefreshTime();
  for (DateTime evening : {noon.plusDays(40), DateTime::of(2047, 5, 5, 12)}) {
    today = evening;
    restart();
    // Midnight passes while the game is open, so `renewDay()` sees a second wrong date in the same
    // run.
    setUtcNow(evening.plusDays(1));
    renewDay(*data);
    today = noon.plusDays(1);
    restart();
    EXPECT_TRUE(data->GemGiftPackPrefs->IsPurchased) << evening.write();
  }
}
// After 40 days away the season is long over, yet the first start keeps it until midnight. The
// countdown shown then has to be the true one.
TEST_F(LiveRecords, ASeasonThatEndedWhileThePlayerWasAwayEndsAtTheMidnightThatIsTold) {
  start();
  data->BattlePassPrefs->Exp = 9;
  today = noon.plusDays(40);
  restart();
  // Reads the refresh date anew at each call, because `renewDay()` moves it when the next season
  // begins.
  auto left = [&] { return secondsToEnd(data->BattlePassPrefs->GetLastRefreshDateTime(), 7); };
  // From noon to the coming midnight, not a negative number for the weeks that were missed.
  EXPECT_EQ(left(), 12 * 3600);
  // Jumps exactly to the moment that was announced, to the second, so an end that came even
  // slightly later would fail.
  setUtcNow(today.plusSeconds(left()));
  renewDay(*data);
  EXPECT_EQ(data->BattlePassPrefs->Exp, 0);
  // The new season is dated from this midnight and has its seven full days.
  EXPECT_EQ(left(), 7 * 86400);
}
// Stamps are made with the clock 1 or 30 days ahead, and then the clock goes back. Taken
// literally, such a stamp would make the player wait until that far date; it has to be read as the
// present instead.
TEST_F(LiveRecords, AWaitEndsAlsoWhenTheClockIsSetBack) {
  start();
  auto& video = *data->ShopAdPrefs->GetItem(0);
  auto& gems = *data->AdsShopPrefs;
  auto& gifts = *data->NoviceGiftPrefs;
  auto& energy = *data->EnergyPrefs;
  for (int days : {1, 30}) {
    setUtcNow(today.plusDays(days));
    video.SetReceiveTime();
    gems.SetLastWatchTime();
    gifts.SetReceiveTime();
    energy.SetLastRecoverCountdown();
    setUtcNow(today);
    EXPECT_EQ(video.GetLastReceiveTime(), today) << "nothing is due at once";
    // This record holds the moment when the next video is due, not the last one watched, so its
    // value lies one `Pause` after the present.
    EXPECT_EQ(gems.GetLastWatchDateTime(), today.plusSeconds(gems.Pause));
    EXPECT_EQ(gifts.GetLastReceiveTime(), today);
    EXPECT_EQ(energy.GetLastRecoverCountdown(), today);
    // The corrected stamp must stay where it was put. If it followed the clock at each reading,
    // the wait would begin anew each time and never end.
    setUtcNow(today.plusSeconds(60));
    EXPECT_EQ(video.GetLastReceiveTime(), today) << "and the wait goes on";
  }
}
// The calls build on each other: the clock goes to today, yesterday, today again and tomorrow.
// Going back does not shorten the hour, and returning costs the rest of the day instead of
// finishing the wait at once.
TEST_F(LiveRecords, WhoTurnsTheClockBackAndForthGetsNothingTwice) {
  start();
  auto& video = *data->ShopAdPrefs->GetItem(0);
  video.SetReceiveTime();
  auto secondsLeft = [&](int days) {
    setUtcNow(today.plusDays(days));
    noteDay();
    return secondsToReturn(video.GetLastReceiveTime().plusSeconds(3600));
  };
  EXPECT_EQ(secondsLeft(0), 3600);
  EXPECT_EQ(secondsLeft(-1), 3600);
  EXPECT_EQ(secondsLeft(0), utcNow().secondsUntil(today.date().plusDays(1)));
  EXPECT_LE(secondsLeft(1), 0);
}
// Looks at the dates of five offers after starts on right and wrong days. A date far behind must
// leave them as they were, and one far ahead must not carry them into the future.
TEST_F(LiveRecords, AnOfferLastsNoLongerBecauseItBeganOnAWrongDay) {
  auto look = [&](DateTime now) {
    today = now;
    restart();
    auto& sale = *data->SuperSalePrefs;
    // Begins the sale by hand if it has not begun, so it has an end to compare from the first look
    // on.
    if (sale.ShowTime.empty()) sale.ShowTime = utcNow().binaryText();
    // The order matters: index 1, the start of the gifts for newcomers, is looked at by itself
    // below. The sale tells only the seconds left, so its end is worked out from the clock and
    // rounded, or fractions would spoil the comparison for equality.
    std::vector<DateTime> moments{data->StarterPackPrefs->GetLastTime(), data->NoviceGiftPrefs->GetStartTime(),
                                  data->PrimitiveGiftPackPrefs->GetCloseDateTime(), data->RovaPreorderPrefs->GetStartTime(),
                                  utcNow().plusSeconds(std::round(sale.SecondsLeft()))};
    data->Save();
    return moments;
  };
  auto right = look(noon);
  look(DateTime::of(2000, 1, 1));
  EXPECT_EQ(look(noon.plusSeconds(60)), right) << "a clock that was behind once ends nothing";

  // The game is closed before its folder goes, so that nothing of it is written afterwards. What
  // follows is a new player whose first start is far ahead.
  run.reset();
  std::filesystem::remove_all(folder);
  look(noon.plusDays(6000));
  // Once the date is right again, the offers must be pulled back to that first right day, and
  // still belong to it on the day after.
  for (int day : {0, 1}) {
    auto moments = look(noon.plusDays(day));
    for (std::size_t i = 0; i < moments.size(); i++) EXPECT_LE(moments[i], noon.date().plusDays(1)) << i;
    EXPECT_EQ(moments[1].date(), noon.date()) << "and is not begun anew each day";
  }
}
// Two minutes around midnight are enough for a new day: 23:59 plus 120 seconds is 00:01.
TEST_F(LiveRecords, ADayEndsAtMidnight) {
  today = DateTime::of(2030, 1, 16, 23, 59);
  start();
  data->DailyQuestPrefs->QuestPrefs[0] = {"Monster_Killed", 1, 37};
  EXPECT_EQ(data->DailyQuestPrefs->SumPoints(), 10);
  data->AdsShopPrefs->SetLastWatchTime();  // the next one is due tomorrow
  data->Save();
  today = today.plusSeconds(120);
  restart();
  EXPECT_EQ(data->DailyQuestPrefs->QuestPrefs[0].Status, -1);
  EXPECT_EQ(data->DailyQuestPrefs->QuestPrefs[0].Value, 0);
  // The stamp made at 23:59 points to a moment after midnight, so this turn belongs to the new day
  // and stays counted while the quests are cleared.
  EXPECT_EQ(data->AdsShopPrefs->Counter, 1);
  data->DailyQuestPrefs->QuestPrefs[0].Value = 5;
  // A second renewal on the same date must leave the progress alone, since `renewDailyQuests()`
  // may run many times a day.
  renewDailyQuests(*data);
  EXPECT_EQ(data->DailyQuestPrefs->QuestPrefs[0].Value, 5);
  setUtcNow(today.plusDays(1));
  renewDailyQuests(*data);
  EXPECT_EQ(data->DailyQuestPrefs->QuestPrefs[0].Value, 0) << "also while the game runs";
}
// The first start is day 0, so day 3 is the fourth. On days 4 and 5 the sale must not be offered
// again.
TEST_F(LiveRecords, TheSuperSaleComesOnTheFourthDay) {
  start();
  data->Save();
  for (int day = 1; day <= 5; day++) {
    today = noon.plusDays(day);
    restart();
    EXPECT_EQ(data->SuperSalePrefs->CheckCanShow(), day == 3) << day;
    data->Save();
  }
  EXPECT_FALSE(data->SuperSalePrefs->ShowTime.empty());
}

// ---- The calendar of logins.
TEST_F(LiveRecords, EachDayOfPlayOpensTheNextOfTheCalendar) {
  start();
  for (int visit = 0; visit < 60; visit++) {
    auto& calendar = *data->DailyLoginPrefs;
    ASSERT_TRUE(calendar.HasReward()) << visit;
    EXPECT_EQ(calendar.GetLastDay().DayNumber, visit % 28);
    calendar.Receive(calendar.GetLastDay());
    // Asks for the next place on the same date right after a claim, which must open nothing.
    calendar.UnlockNewDay();
    EXPECT_FALSE(calendar.HasReward()) << "one a day";
    EXPECT_EQ(calendar.FirstMonthCompleted, visit >= 27);
    data->Save();
    // Steps of one, two and three days in turn. The next place is expected after each of them, so
    // missed days skip no reward.
    today = today.plusDays(1 + visit % 3);  // days off cost nothing
    restart();
  }
}
// Loads calendars that are full, empty or contradictory. Each must come out with 28 places and a
// valid next one.
TEST_F(LiveRecords, OlderCalendarsGoOn) {
  struct Case {
    const char *stored, *what;
    // The place expected after loading. A full month stored as 28 wraps to 0, a place 0 that was
    // claimed moves on to 1, and -5 becomes 0.
    int next;
    // Whether a reward may be taken at once. It is closed where the stored calendar shows that
    // something was claimed already.
    bool isOpen;
  };
  std::string all;
  for (int i = 0; i < 28; i++)
    all += std::string(i ? "," : "") + "{\"DayNumber\":" + std::to_string(i) + ",\"IsUnlock\":true,\"IsRewarded\":true}";
  std::string full = "\"LastDayReceiveNumber\":28,\"DayLoginPrefs\":[" + all + "]";
  for (auto& c : {Case{full.c_str(), "a full month", 0, false},
                  {"\"DayLoginPrefs\":[]", "none", 0, true},
                  {R"("LastDayReceiveNumber":0,"DayLoginPrefs":[{"DayNumber":0,"IsUnlock":true,"IsRewarded":true}])",
                   "a claimed place", 1, false},
                  {R"("FirstDayReceived":true,"LastDayReceiveNumber":-5)", "a wrong place", 0, false}}) {
    restart("{\"DailyLoginPrefs\":{" + std::string(c.stored) + "}}");
    EXPECT_EQ(data->DailyLoginPrefs->Count(), 28) << c.what;
    EXPECT_EQ(data->DailyLoginPrefs->LastDayReceiveNumber, c.next) << c.what;
    EXPECT_EQ(data->DailyLoginPrefs->HasReward(), c.isOpen) << c.what;
  }
}
// A gift opens only when none is waiting. Setting the first to 1 stands for taking it, after which
// the second opens with status 0.
TEST_F(LiveRecords, NewcomersGetTheNextGiftADayAfterTheLast) {
  start();
  auto& gifts = *data->NoviceGiftPrefs;
  EXPECT_TRUE(gifts.Hidden);
  EXPECT_EQ(gifts.GetLastReceiveTime(), utcNow().plusDays(-1)) << "the first is due at once";
  EXPECT_TRUE(gifts.RefreshNewDay());
  EXPECT_FALSE(gifts.RefreshNewDay()) << "one waits already";
  gifts.GetDay(0).Status = 1;
  EXPECT_TRUE(gifts.RefreshNewDay());
  EXPECT_EQ(gifts.GetDay(1).Status, 0);
  // A number past the end gives the last gift instead of reading outside the list.
  EXPECT_EQ(gifts.GetDay(99).Id, 27);
}

// ---- Older documents.
TEST_F(LiveRecords, AchievementsOfOlderVersions) {
  // Writes each step as status and value, so one line of text compares a whole category. Status -1
  // is a step not yet reached and 0 one that is.
  auto steps = [&](const char* category) {
    std::string text;
    for (auto& node : data->AchievementPrefs->Get(category)->AchievementNodePrefs)
      text += std::to_string(node.Status) + ":" + std::to_string(int(node.Value)) + " ";
    return text;
  };
  // An old document with "Bow_Up" listed twice, the second time without steps, and most categories
  // absent. Version and tier vary, so the same content can be loaded with and without the
  // conversion.
  auto bow = [](int version, int tier) {
    return R"({"AchievementPrefs":{"Version":)" + std::to_string(version) +
           R"(,"AchievementElementPrefs":[{"Tag":"Bow_Up","AchievementNodePrefs":[
      {"Tag":"Bow_Up","Id":"bow_level_up_1","Status":0,"Value":1},{"Tag":"Bow_Up","Id":"bow_level_up_2","Status":-1},
      {"Tag":"Bow_Up","Id":"bow_level_up_3","Status":-1},{"Tag":"Bow_Up","Id":"bow_level_up_4","Status":-1}]},{"Tag":"Bow_Up"},
      {"Tag":"Be_Stronger","AchievementNodePrefs":[{"Tag":"Be_Stronger","Id":"be_stronger_1","Status":1,"Value":3},{"Tag":"Be_Stronger","Id":"be_stronger_2"}]}]},
      "BowPrefs":{"Level":250,"Version":1,"Tier":)" +
           std::to_string(tier) + R"(},"ValanRealmPrefs":{"level":12}})";
  };
  restart(bow(2, 3));
  EXPECT_EQ(steps("Bow_Up"), "1:1 -1:0 -1:0 -1:0 ");
  // The second step had no value in the document; its 12 is the level stored under
  // `ValanRealmPrefs`.
  EXPECT_EQ(steps("Be_Stronger"), "1:3 -1:12 ");
  EXPECT_EQ(data->AchievementPrefs->AchievementElementPrefs.size(), achievements()) << "completed, and none twice";
  restart(bow(0, 6));
  // At tier 6 the three later steps come out as reached, while at tier 3 they stay closed.
  EXPECT_EQ(steps("Bow_Up"), "1:1 0:1 0:1 0:1 ");
  EXPECT_EQ(data->AchievementPrefs->Version, 3);
  // Version 3 is the present one, so the steps are kept as stored, even though the tier would have
  // reached more.
  restart(bow(3, 6));
  EXPECT_EQ(steps("Bow_Up"), "0:1 -1:0 -1:0 -1:0 ");
}
// The versions are climbed one per start: the fragments come with the first step, the gems with
// the second. Rounds 3 and 4 show that neither is given again.
TEST_F(LiveRecords, GiftsForOldVipLevelsComeOnce) {
  start(R"({"VipPrefs":{"Level":3,"Version":0}})");
  int gems = 0;
  // Adds up the first reward of the three levels that the player has, from the table, so a change
  // of prices does not break the test.
  for (int id = 0; id < 3; id++) gems += tables().DB_Vip->GetVip(id)->CompensateRewards.at(0)->Amount;
  for (int round = 1; round <= 4; round++) {
    EXPECT_EQ(data->GetFragmentValue("Kado", RarityType::Epic), 15) << round;
    EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gem), round < 2 ? 0 : gems) << round;
    EXPECT_EQ(data->VipPrefs->Version, std::min(round, 2));
    data->Save();
    restart();
  }
  // Without a level there is nothing to make up for, and the record goes straight to version 2.
  restart(R"({"VipPrefs":{"Level":0}})");
  EXPECT_EQ(data->VipPrefs->Version, 2);
}
// The gems are given while the save is being loaded, so the counters must already be listening by
// then. The save is written before `beginGame()`, which reads it.
TEST_F(LiveRecords, GiftsOfALoadCount) {
  run.emplace(RuntimeOptions{.profile = folder.string()});
  preferences().set("Save-1", R"({"VipPrefs":{"Level":3,"Version":1}})");
  beginGame();
  int gems = player().GetCurrencyValue(EnumCurrency::Gem);
  EXPECT_GT(gems, 0);
  EXPECT_EQ(player().AchievementPrefs->Get("Deep_Pocket")->Get()->Value, gems);
}
// Short lists are filled up to their present length while the stored entries keep their values,
// and records that are absent get their defaults. The pass is the exception and starts anew.
TEST_F(LiveRecords, OlderListsAreCompleted) {
  start(R"({"BattlePassPrefs":{"Exp":500,"Locked":0,"RewardPrefses":[{"Id":0,"NormalStatus":1}]},
    "EventSummonPrefs":{"SummonCount":9,"Version":1,"QuestPrefses":[{"Id":5,"Value":2,"Status":-1}],"BonusPrefses":[]},
    "SummonSpecialPackPrefs":{"Counter":2},"RovaPreorderPrefs":{"TierPrefses":[{"Id":0,"Purchased":1}]},
    "CastleGiftPackPrefs":{"CastleGiftPackItemPrefses":[{"Id":2,"Count":4}]},"ShopPrefs":{"ShopItemPrefses":[{"Id":56,"Amount":1}]}})");
  EXPECT_EQ(data->BattlePassPrefs->Exp, 0) << "a pass of before starts anew";
  EXPECT_EQ(data->BattlePassPrefs->Locked, 1);
  EXPECT_EQ(data->BattlePassPrefs->RewardPrefses.size(), 50u);
  EXPECT_EQ(data->EventSummonPrefs->SummonCount, 9);
  // Asserted, not just expected, because the next line reads from the list.
  ASSERT_EQ(data->EventSummonPrefs->QuestPrefses.size(), 7u);
  EXPECT_EQ(data->EventSummonPrefs->QuestPrefses[0].Value, 2);
  EXPECT_EQ(data->SummonSpecialPackPrefs->Counter, 2);
  EXPECT_EQ(data->RovaPreorderPrefs->TierPrefses.size(), 5u);
  EXPECT_EQ(data->RovaPreorderPrefs->GetTier(0)->Purchased, 1);
  EXPECT_EQ(data->CastleGiftPackPrefs->CastleGiftPackItemPrefses.size(), 4u);
  EXPECT_EQ(data->ShopPrefs->Get(56)->Amount, 1);
  EXPECT_EQ(data->ShopPrefs->Get(0)->Amount, 0);
  EXPECT_FALSE(data->DailyQuestPrefs->QuestPrefs.empty());
  EXPECT_EQ(data->BowGiftPackPrefs->BowGiftPackElementPrefses.size(), 3u);
  // Without a version the whole event is dropped, whereas version 1 above kept its count of 9.
  restart(R"({"EventSummonPrefs":{"SummonCount":9}})");
  EXPECT_EQ(data->EventSummonPrefs->SummonCount, 0) << "events of before were counted otherwise";
}
// The oldest saves had one key for each record, with the entries of a list closed by '|'. They
// must be in place before `start()`, which moves them into the save.
TEST_F(LiveRecords, TheOldestKeysAreImportedOnce) {
  run.emplace(RuntimeOptions{.profile = folder.string()});
  preferences().set("DailyQuestPrefs", R"({"Index":1,"Tag":1,"Status":1,"Value":9}|{"Index":2,"Tag":7}|)");
  preferences().set("DailyQuestBonusPrefs", R"({"RequirePoint":20,"IsRewarded":true}|)");
  preferences().set("AchievementPrefs",
                    R"({"Tag":"Monster","Value":120,"Nodes":[{"Tag":"Monster","Id":"slayer_1","Status":1}]}|)");
  preferences().set("DailyLoginPrefs", R"({"DayNumber":0,"IsUnlock":true,"IsRewarded":true}|{"DayNumber":1}|)");
  preferences().set("FirstPurchasePrefs", R"({"HasFirstPurchase":true,"IsReceived":true})");
  preferences().set("StarterPackPrefs", R"({"IsBuyed":true})");
  start();
  EXPECT_EQ(data->DailyQuestPrefs->QuestPrefs[0].Id, "Monster_Killed") << "numbered quests start anew";
  EXPECT_EQ(data->DailyQuestPrefs->QuestPrefs[0].Value, 0);
  EXPECT_TRUE(data->DailyQuestBonusPrefs->QuestBonusPrefs[0].IsRewarded);
  EXPECT_FALSE(data->DailyQuestBonusPrefs->QuestBonusPrefs[0].IsUnlock);
  EXPECT_EQ(data->AchievementPrefs->Get("Monster")->AchievementNodePrefs[0].Status, 1);
  EXPECT_EQ(data->AchievementPrefs->AchievementElementPrefs.size(), achievements());
  EXPECT_EQ(data->DailyLoginPrefs->LastDayReceiveNumber, 1);
  EXPECT_TRUE(data->DailyLoginPrefs->FirstDayReceived);
  EXPECT_TRUE(data->FirstPurchasePrefs->IsReceived);
  EXPECT_TRUE(data->StarterPackPrefs->IsBuyed);
  // The old keys must be gone afterwards, or another start could import them over newer progress.
  for (auto key : {"DailyQuestPrefs", "DailyQuestBonusPrefs", "AchievementPrefs", "DailyLoginPrefs", "FirstPurchasePrefs",
                   "StarterPackPrefs"})
    EXPECT_FALSE(preferences().has(key)) << key;
}

// ---- What the player does is counted.
TEST_F(LiveRecords, WhatHappensInBattlesIsCounted) {
  start();
  listenForCounters(*data);
  std::map<std::string, int> lit;
  signal<NotificationBadgeSignal>().add(nullptr, [&](std::string_view key) { lit[std::string(key)]++; });
  auto& quest = data->DailyQuestPrefs->QuestPrefs[0];
  auto& slayer = data->AchievementPrefs->Get("Monster")->AchievementNodePrefs;
  auto& passKills = data->BattlePassPrefs->DailyQuestPrefses[2];
  for (int i = 0; i < 149; i++) signal<MonsterKilledSignal>().dispatch(Combat::EActorType::Enemy);
  EXPECT_EQ(quest.Status, -1);
  EXPECT_TRUE(lit.empty());
  for (int i = 0; i < 451; i++) signal<MonsterKilledSignal>().dispatch(Combat::EActorType::Enemy);
  EXPECT_EQ(quest.Status, 0);
  EXPECT_EQ(quest.Value, 600);
  // The stored count runs on to 600, but what is shown stops at the goal of 350.
  EXPECT_EQ(quest.GetValue(0), 350);
  EXPECT_EQ(slayer[0].Status, 0);
  // A step stops at its own goal of 500, while the next one goes on to 600.
  EXPECT_EQ(slayer[0].Value, 500);
  EXPECT_EQ(slayer[1].Value, 600) << "all steps count at once";
  EXPECT_EQ(passKills.Value, 400);
  EXPECT_EQ(passKills.Status, 0);
  EXPECT_EQ(data->EventSummonPrefs->QuestPrefses[0].Value > 0, true);
  EXPECT_EQ(
      lit,
      (std::map<std::string, int>{
          {"badge_daily_quest", 1}, {"badge_achievement", 1}, {"badge_battle_pass", 1}, {"badge_battle_pass_daily", 1}}));

  // Set before the signals, because the difficulty decides which step of a category counts the
  // victory: the third here, and not the first.
  data->AdventurePrefs->CurrentDifficulty = DifficultyType::Expert;
  signal<StageWonSignal>().dispatch(2);
  signal<BossKilledSignal>().dispatch(BossAchievement::Shiva);
  EXPECT_EQ(data->AchievementPrefs->Get("Fear_Of_The_Sea")->Get("fear_of_the_sea_3")->Value, 1);
  EXPECT_EQ(data->AchievementPrefs->Get("Fear_Of_The_Sea")->Get("fear_of_the_sea_1")->Value, 0);
  EXPECT_EQ(data->AchievementPrefs->Get("Shiva")->AchievementNodePrefs[2].Value, 1);
  signal<BowAwakenedSignal>().dispatch(3);
  signal<BowAwakenedSignal>().dispatch(7);  // later ones count for whatever is open
  EXPECT_EQ(data->AchievementPrefs->Get("Bow_Up")->AchievementNodePrefs[1].Value, 1);
  EXPECT_EQ(data->AchievementPrefs->Get("Bow_Up")->AchievementNodePrefs[0].Value, 1);
}
// Only what is earned counts: the coin that is spent changes nothing, and the gems go to a
// category of their own.
TEST_F(LiveRecords, EarnedMoneyIsCountedToTheLastCoin) {
  start();
  listenForCounters(*data);
  auto& bag = data->AchievementPrefs->Get("Big_Bag")->AchievementNodePrefs.back();
  // 16'777'216 is 2 to the power of 24, where a `float` can no longer add 1. The value has to be
  // kept as a `double` for the next coin to show.
  double before = bag.Value = 16'777'216;
  data->SetCurrency(EnumCurrency::Gold, 1);
  data->SetCurrency(EnumCurrency::Gold, -1);
  data->SetCurrency(EnumCurrency::Gem, 7);
  // If this step is open and its goal already reached, the value stays; otherwise the one coin is
  // added.
  EXPECT_EQ(bag.Value, bag.IsActive() && before >= bag.GetActiveValue() ? before : before + 1);
  EXPECT_EQ(data->AchievementPrefs->Get("Deep_Pocket")->Get()->Value, 7);
  data->GenerateHeroPrefs("Fara", 1, RarityType::Rare);
  data->GenerateHeroPrefs("Fara", 1, RarityType::Epic);
  // The same hero in two rarities is one hero in the collection.
  EXPECT_EQ(data->AchievementPrefs->Get("Hero_Collection")->Get()->Value, 1);
  countHeroRevealed();
  countHeroesFused();
  countDungeonWon(Dungeon::Fragment);
  for (int quest : {0, 1, 4}) EXPECT_EQ(data->BattlePassPrefs->WeeklyQuestPrefses[std::size_t(quest)].Value, 1) << quest;
}
// Does everything that a daily quest may ask for, far more often than needed. A quest that no
// signal feeds would stay at -1 and be named in the failure.
TEST_F(LiveRecords, EveryDailyQuestCanBeDone) {
  start();
  listenForCounters(*data);
  for (int i = 0; i < 1000; i++)
    for (auto kind : {Combat::EActorType::Enemy, Combat::EActorType::Elite, Combat::EActorType::Boss})
      signal<MonsterKilledSignal>().dispatch(kind);
  for (int i = 0; i < 20; i++) {
    signal<StageWonSignal>().dispatch(0);
    countHeroRevealed();
    countHeroImproved();
    countDungeonWon(Dungeon::Gold);
    countDungeonWon(Dungeon::Material);
    DailyQuestController::Instance().TournamentJoined();
    BattlePassController::Instance().CompletePrimitiveMaze(1);
    DailyQuestController::Instance().ShopBuyed();
    DailyQuestController::Instance().WatchAds();
  }
  for (auto& quest : data->DailyQuestPrefs->QuestPrefs) EXPECT_EQ(quest.Status, 0) << quest.Id;
  auto& pass = *data->BattlePassPrefs;  // those of the pass and of the guest count the same
  for (std::size_t quest : {0, 2, 3, 4, 7}) EXPECT_GT(pass.DailyQuestPrefses[quest].Value, 0) << quest;
  for (std::size_t quest : {0, 2, 3}) EXPECT_GT(pass.WeeklyQuestPrefses[quest].Value, 0) << quest;
  for (std::size_t quest : {0, 1, 2, 3}) EXPECT_GT(data->EventSummonPrefs->QuestPrefses[quest].Value, 0) << quest;
}
// The level is worked out from the experience when the model is asked for. The requirement in row
// 3 is the border to level 5, one point less is still level 4, and a huge amount stops at 50.
TEST_F(LiveRecords, TheLevelOfThePassFollowsItsExperience) {
  start();
  auto& levels = tables().DB_Battle_Pass;
  auto level = [&](int exp) {
    data->BattlePassPrefs->Exp = exp;
    return BattlePassController::Instance().GetBattlePassModel()->Level;
  };
  EXPECT_EQ(level(0), 1);
  EXPECT_EQ(level(levels->GetModel(3)->ExpRequire), 5);
  EXPECT_EQ(level(levels->GetModel(3)->ExpRequire - 1), 4);
  EXPECT_EQ(level(100'000'000), 50);
}
// 350 points lift the player over three levels in one call. The gifts of these levels arrive
// together in a single popup, and a second check gives nothing more.
TEST_F(LiveRecords, VipLevelsAndTheirGiftsComeTogether) {
  start();
  auto& vip = VipController::Instance();
  EXPECT_FALSE(vip.CheckVip());
  EXPECT_EQ(vip.vipBenefitModel.BonusGameTimeScale, 1);
  data->SetCurrency(EnumCurrency::Vip_Point, 350);
  int told = 0, scrolls = data->GetCurrencyValue(EnumCurrency::Normal_Summon_Scroll);
  signal<GiftVipRewardPopupSignal>().add(nullptr, [&](const GiftVipRewardPopupProperties& p) {
    told++;
    EXPECT_EQ(p.VipLevelStart, 0);
    EXPECT_EQ(p.Rewards.at(0)->Amount, 50 + 80 + 120) << "gems in one line";
  });
  EXPECT_TRUE(vip.CheckVip());
  EXPECT_FALSE(vip.CheckVip());
  EXPECT_EQ(data->VipPrefs->Level, 3);
  // Also proves that the handler ran; otherwise its own checks would pass unnoticed.
  EXPECT_EQ(told, 1);
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gem), 250);
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Normal_Summon_Scroll), scrolls + 6);
  EXPECT_EQ(vip.vipBenefitModel.BonusEnergy, 15);
  data->VipPrefs->Level = 10;
  // Setting the level by hand does not change the benefits, so they are worked out again before
  // the dungeon limits are read.
  vip.Initialize();
  EXPECT_EQ(Global::MaxGoldDungeonCounter(), 4);
  EXPECT_EQ(Global::MaxMaterialDungeonCounter(), 3);
  EXPECT_EQ(Global::MaxFragmentDungeonCounter(), 3);
}

// ---- Events, and switches.
TEST_F(LiveRecords, AnEventEndsOnce) {
  start();
  auto& event = *data->EventSummonPrefs;
  beginSummonEvent("Luci");
  event.SummonCount = 9;
  event.TicketPrefs.Value = 5;
  beginSummonEvent("Luci");
  EXPECT_EQ(event.SummonCount, 9);
  beginSummonEvent("Tina");
  EXPECT_EQ(event.SummonCount, 0);
  EXPECT_EQ(event.TicketPrefs.Value, 5) << "paid tickets stay";
  // Status 0 stands for a guest still present. The end told for another name has to close this one
  // too.
  data->HeroSummonsPrefs->GetHeroSummonPrefs("Tina")->Status = 0;
  endSummonEvent("Rova");
  EXPECT_EQ(event.TicketPrefs.Value, 0);
  EXPECT_EQ(data->HeroSummonsPrefs->GetHeroSummonPrefs("Tina")->Status, 1) << "whose end the player has missed";
  leaveSummonEvent("Rova");
  // Tickets received after the end must survive when the same end is told again.
  event.TicketPrefs.Value = 3;
  event.QuestPrefses[0].Value = 7;  // counted during an event that the player never entered
  endSummonEvent("Rova");
  EXPECT_EQ(event.TicketPrefs.Value, 3);
  EXPECT_EQ(event.QuestPrefses[0].Value, 0);
  event.QuestPrefses[0].Value = 7;
  endSummonEvent("Rova");  // each arrival on the map says so until the next guest comes
  leaveSummonEvent("Luci");
  EXPECT_EQ(event.QuestPrefses[0].Value, 7) << "done between two guests, for the next one";
  data->HeroSummonsPrefs->GetHeroSummonPrefs("Tina")->Status = 0;
  leaveSummonEvent("Tina");  // is there, and is never visited
  leaveSummonEvent("Luci");
  EXPECT_EQ(data->HeroSummonsPrefs->GetHeroSummonPrefs("Tina")->Status, 1);
}
// The first run finds no file and uses the defaults; the second reads one with fractions, an
// unknown key and a huge number.
TEST_F(LiveRecords, RemoteSettingsStartWithTheirDefaults) {
  run.emplace(RuntimeOptions{.profile = folder.string()});
  EXPECT_EQ(FirebaseController::Instance()->RemoteSettings.ab_auto_feature, 1);
  // The game is closed before the file is written, since the settings are read by a new run. The
  // folder may not exist yet and is made first.
  run.reset();
  std::filesystem::create_directories(folder);
  std::ofstream(folder / "remote_settings.json")
      << R"({"ab_super_sale_pack":2.9,"ab_full_button_click_0706":-0.5,"later":1,"user_type":1e99})";
  run.emplace(RuntimeOptions{.profile = folder.string()});
  // The fraction is cut off, not rounded: 2.9 becomes 2.
  EXPECT_EQ(FirebaseController::Instance()->RemoteSettings.ab_super_sale_pack, 2);
  EXPECT_EQ(FirebaseController::Instance()->RemoteSettings.ab_button_click_0706, 0);
  // Absent from the file, so the default of 1 remains.
  EXPECT_EQ(FirebaseController::Instance()->RemoteSettings.ab_auto_feature, 1);
  EXPECT_EQ(Global::SuperSalecCountdownTimer(), 6);
  // 1e99 does not fit into an integer and is held at a million.
  EXPECT_EQ(FirebaseController::Instance()->RemoteSettings.user_type, 1'000'000)
      << "stages are multiplied with such numbers";
}

}  // namespace
