#pragma once
// What comes with the days: the login calendar, the newcomer's gifts, the lucky wheel, rewards for videos and visits.
#include "game/save/record.h"

namespace Game::PrefsV1 {

// ---- The calendar: each day on which the player comes opens the next of its 28; after the last it begins again.
struct DayLoginPrefs {
  int DayNumber = 0;  // its place in the list, and its row in DB_Daily_Login
  bool IsUnlock = false, IsRewarded = false;
};
struct DailyLoginPrefs {
  bool FirstDayReceived = false, FirstMonthCompleted = false;
  int LastDayReceiveNumber = 0;  // the next day to claim
  std::string LastReceiveDateTime, LastReceiveTimeBinary;
  std::vector<PrefsV1::DayLoginPrefs> DayLoginPrefs;

  PrefsV1::DayLoginPrefs& GetLastDay() { return DayLoginPrefs.at(std::size_t(LastDayReceiveNumber)); }
  DateTime GetLastLoginDateTime() { return stampedTime(LastReceiveDateTime, LastReceiveTimeBinary); }
  void SetReceiveTime() { stampTime(LastReceiveDateTime, LastReceiveTimeBinary); }
  bool HasReward() const;
  int Count() const { return int(DayLoginPrefs.size()); }
  void Reset();
  void UnlockNewDay();                        // when the last claim was on an earlier date; the first day at once
  void Receive(PrefsV1::DayLoginPrefs& day);  // claimed: the calendar goes on to the next
};

// ---- The newcomer's gifts: one each 24 hours.
struct NoviceDayPrefs {
  int Id = 0;               // the row of DB_Novice_Gift
  int Status = InProgress;  // until its day has come
};
struct NoviceGiftPrefs {
  std::vector<NoviceDayPrefs> NoviceDayPrefses;
  std::string StartTimeBinary, LastReceiveTimeBinary;
  bool Hidden = false;  // for all who began after this feature
  std::string StartDateTime, LastReceiveDateTime;

  NoviceDayPrefs& GetDay(int day);  // past the end: the last one
  bool RefreshNewDay();             // opens the next gift, unless one is waiting
  DateTime GetStartTime() { return realMoment(StartDateTime, StartTimeBinary); }
  DateTime GetLastReceiveTime();  // before the first claim: yesterday
  void SetReceiveTime() { stampTime(LastReceiveDateTime, LastReceiveTimeBinary); }
  void tellTimes();
};

// ---- Once or a few times a day.
struct LuckyWheelPrefs {
  int Counter = 0;  // free turns of today
  std::string LastSpinDateTime, LastSpineTimeBinary;

  void SetLastSpineTime() { stampTime(LastSpinDateTime, LastSpineTimeBinary); }
  DateTime GetLastSummonDateTime() { return stampedTime(LastSpinDateTime, LastSpineTimeBinary); }
};
struct AdsGiftPrefs {
  int Counter = 0;  // videos of today; the next gift's place in its list
  std::string LastWatchDateTime, LastWatchTimeBinary;
  OrderedMap<std::string, int> Breaks;  // rewarded today, by the place that asked for them

  DateTime GetLastWatchDateTime() { return stampedTime(LastWatchDateTime, LastWatchTimeBinary); }
  void SetLastWatchTime() {
    ++Counter;
    stampTime(LastWatchDateTime, LastWatchTimeBinary);
  }
  void CountBreak(const std::string& place) {
    ++Breaks[place];
    stampTime(LastWatchDateTime, LastWatchTimeBinary);
  }
};
struct CommunityPrefs {
  bool FanpageJoined = false, GroupJoined = false;  // and their rewards taken
};

}  // namespace Game::PrefsV1

namespace Game {
class GameData;
void renewDailyGifts(GameData& data);  // free turns of the wheel and videos, when their day is over
void DailyLoginPrefsLoaderV0(const Loading& load);
void NoviceGiftPrefsLoaderV0(const Loading& load);
void NoviceGiftPrefsLoaderV1(const Loading& load);
void AdsGiftPrefsLoaderV0(const Loading& load);
}  // namespace Game
