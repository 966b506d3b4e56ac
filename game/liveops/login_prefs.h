#pragma once
// What comes with the days: the login calendar, the newcomer's gifts, the lucky wheel, rewards for videos and visits.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct DayLoginPrefs {
  int DayNumber = 0;
  bool IsUnlock = false, IsRewarded = false;
};
struct DailyLoginPrefs {
  bool FirstDayReceived = false, FirstMonthCompleted = false;
  int LastDayReceiveNumber = 0;  // the next day to claim
  std::string LastReceiveDateTime, LastReceiveTimeBinary;
  std::vector<PrefsV1::DayLoginPrefs> DayLoginPrefs;
};

struct NoviceDayPrefs {
  int Id = 0;
  int Status = -1;  // -1 locked, 0 claimable, 1 claimed
};
struct NoviceGiftPrefs {
  std::vector<NoviceDayPrefs> NoviceDayPrefses;
  std::string StartTimeBinary, LastReceiveTimeBinary;
  bool Hidden = false;
  std::string StartDateTime, LastReceiveDateTime;
};

struct LuckyWheelPrefs {
  int Counter = 0;
  std::string LastSpinDateTime, LastSpineTimeBinary;
};
struct AdsGiftPrefs {
  int Counter = 0;
  std::string LastWatchDateTime, LastWatchTimeBinary;
};
struct CommunityPrefs {
  bool FanpageJoined = false, GroupJoined = false;
};

}  // namespace Game::PrefsV1
