/*
 * Decides which gift of the days is open, claimed or next, for the login calendar and the
 * newcomer's gifts, and starts the daily counters again. The calendar moves on a single index: a
 * claim sets it to the following day, and a later date unlocks the day it points at. The loaders
 * bring older saves into the same shape and then mend that index, so a loaded calendar can be used
 * at once.
 */
#include "game/save/records/login_prefs.h"
#include "game/core/string_extensions.h"
#include "game/save/prefs_v0.h"

namespace Game::PrefsV1 {

// ---- The calendar.
static bool isRewarded(const DayLoginPrefs& day) { return day.IsRewarded; }
bool DailyLoginPrefs::HasReward() const {
  return std::any_of(DayLoginPrefs.begin(), DayLoginPrefs.end(), [](auto& day) { return day.IsUnlock && !day.IsRewarded; });
}
void DailyLoginPrefs::Reset() {
  // Keeps the number and drops both flags. The time of the last claim and FirstDayReceived stay,
  // so the new round still waits for the next date.
  for (auto& day : DayLoginPrefs) day = {day.DayNumber};
  LastDayReceiveNumber = 0;
}
void DailyLoginPrefs::UnlockNewDay() {
  // Before the first claim no time is compared. GetLastDay() throws when the index is outside the
  // list, so the index has to be valid here.
  if (!FirstDayReceived || daysSince(LastReceiveDateTime, LastReceiveTimeBinary) >= 1) GetLastDay().IsUnlock = true;
}
void DailyLoginPrefs::Receive(PrefsV1::DayLoginPrefs& day) {
  day.IsRewarded = true;
  SetReceiveTime();
  FirstDayReceived = true;
  LastDayReceiveNumber = day.DayNumber + 1;
  // Of 28 days, claiming number 5 makes 6 the next and ends here; claiming 27 gives 28, which is
  // past the end, so the index returns to 0.
  if (LastDayReceiveNumber < Count()) return;
  if (std::all_of(DayLoginPrefs.begin(), DayLoginPrefs.end(), isRewarded)) Reset();
  LastDayReceiveNumber = 0;
  FirstMonthCompleted = true;
}

// ---- The newcomer's gifts.
NoviceDayPrefs& NoviceGiftPrefs::GetDay(int day) {
  // Has to come before the clamp, whose upper bound would be -1 for an empty list. With 7 gifts,
  // day 9 gives the one at index 6.
  if (NoviceDayPrefses.empty()) fail("there are no gifts for newcomers");
  return NoviceDayPrefses[std::size_t(std::clamp(day, 0, int(NoviceDayPrefses.size()) - 1))];
}
bool NoviceGiftPrefs::RefreshNewDay() {
  auto* next = findBy(NoviceDayPrefses, &NoviceDayPrefs::Status, InProgress);
  // A gift that still waits holds back the next one, so calling this again opens nothing more.
  // Only the statuses are looked at, not the clock.
  if (!next || findBy(NoviceDayPrefses, &NoviceDayPrefs::Status, Claimable)) return false;
  next->Status = Claimable;
  return true;
}
DateTime NoviceGiftPrefs::GetLastReceiveTime() {
  // The first call writes to the record: it stamps a moment one day back, so that the wait for the
  // first gift is already over.
  if (LastReceiveTimeBinary.empty()) stampTime(LastReceiveDateTime, LastReceiveTimeBinary, utcNow().plusDays(-1));
  return pastTime(LastReceiveDateTime, LastReceiveTimeBinary);
}
void NoviceGiftPrefs::tellTimes() {
  StartDateTime = readableTime(StartTimeBinary);
  LastReceiveDateTime = readableTime(LastReceiveTimeBinary);
}

}  // namespace Game::PrefsV1

namespace Game {

void DailyLoginPrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importList<PrefsV0::DailyLoginPrefs>(load, "DailyLoginPrefs", [&](auto& old) {
    PrefsV1::DailyLoginPrefs record;
    for (auto& day : old) record.DayLoginPrefs.push_back({day.DayNumber, day.IsUnlock, day.IsRewarded});
    load.gameData.DailyLoginPrefs = record;
  });
  if (!isOld) TAKE_RECORD(DailyLoginPrefs, load);

  auto& calendar = *load.gameData.DailyLoginPrefs;
  auto& days = calendar.DayLoginPrefs;
  // Comes before days[0] is read, as a saved list may be empty.
  completeList(days, GameDataDefault::of<PrefsV1::DailyLoginPrefs>().DayLoginPrefs,
               [](auto& a, auto& b) { return a.DayNumber == b.DayNumber; });
  // The old format brings only the days, so this flag is worked out from the first of them.
  if (days[0].IsUnlock && days[0].IsRewarded) calendar.FirstDayReceived = true;
  auto next = std::find_if_not(days.begin(), days.end(), PrefsV1::isRewarded);
  if (next == days.end()) {  // a whole month: its first day opens with the next date
    calendar.Reset();
    calendar.FirstMonthCompleted = true;
    return;
  }
  int& number = calendar.LastDayReceiveNumber;
  // The range is tested first, because GetLastDay() would throw on a bad index. An import starts
  // at 0: with days 0 to 4 claimed, the index becomes 5.
  if (number < 0 || number >= calendar.Count() || calendar.GetLastDay().IsRewarded) number = int(next - days.begin());
  calendar.UnlockNewDay();
}

void NoviceGiftPrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(NoviceGiftPrefs, load);
  if (load.firstLoad) load.gameData.NoviceGiftPrefs->Hidden = true;
}
void NoviceGiftPrefsLoaderV1(const Loading& load) {
  completeList(load.gameData.NoviceGiftPrefs->NoviceDayPrefses,
               GameDataDefault::of<PrefsV1::NoviceGiftPrefs>().NoviceDayPrefses,
               [](auto& a, auto& b) { return a.Id == b.Id; });
}

void renewDailyGifts(GameData& data) {
  auto& wheel = *data.LuckyWheelPrefs;
  // The stamps are not touched here. Until the next spin or video, another call just sets the same
  // zeros again.
  if (daysSince(wheel.LastSpinDateTime, wheel.LastSpineTimeBinary) >= 1) wheel.Counter = 0;
  auto& gift = *data.AdsGiftPrefs;
  if (daysSince(gift.LastWatchDateTime, gift.LastWatchTimeBinary) >= 1) {
    gift.Counter = 0;
    gift.Breaks.clear();
  }
}
void AdsGiftPrefsLoaderV0(const Loading& load) {  // the wheel came before
  TAKE_RECORD(AdsGiftPrefs, load);
  if (!load.firstLoad) renewDailyGifts(load.gameData);
}

}  // namespace Game
