#include "game/save/records/event_summon_prefs.h"
#include "game/save/records/quest_progress.h"
#include "game/save/steps.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_event_summon.h"

namespace Game::PrefsV1 {

static int eventGoal(int id) {
  auto* row = tables().DB_Event_Summon_Quest->GetModel(id);
  return row ? row->GoalValue : std::numeric_limits<int>::max();
}
bool EventSummonQuestPrefs::IsActive() const { return isDone(*this, eventGoal(Id)); }
float EventSummonQuestPrefs::Progress() const { return progressOf(*this, eventGoal(Id)); }

void EventSummonPrefs::RefreshProgress() {
  Week.clear();
  SummonCount = 0;
  for (auto& bonus : BonusPrefses) bonus.Reset();
  for (auto& quest : QuestPrefses) quest.Reset();
}
void EventSummonPrefs::Refresh() {
  RefreshProgress();
  TicketPrefs.Reset();
}

}  // namespace Game::PrefsV1

namespace Game {

DateTime EventSummonOnline::closes() const {
  DateTime end;
  return DateTime::read(closeTime, end) ? end : DateTime();
}

// ---- The event begins and ends.
void leaveSummonEvent(std::string_view next) {
  auto& data = player();
  auto& event = *data.EventSummonPrefs;
  if (event.LastGuest == next) return;
  data.HeroSummonsPrefs->UnlockHeroSummonFromEvent(std::exchange(event.LastGuest, next));
  if (event.Week.empty()) return;
  event.RefreshProgress();
  data.SummonSpecialPackPrefs->Refresh();
}
void beginSummonEvent(std::string_view hero) {
  leaveSummonEvent(hero);
  player().EventSummonPrefs->Week = hero;
}
void endSummonEvent(std::string_view hero) {
  auto& data = player();
  auto& event = *data.EventSummonPrefs;
  for (std::string_view guest : {hero, std::string_view(event.LastGuest)})
    data.HeroSummonsPrefs->UnlockHeroSummonFromEvent(guest);  // the player may have missed the end of an earlier event
  data.SummonSpecialPackPrefs->Refresh();
  if (event.LastGuest.empty()) return;              // over already: what is done since then is for the next one
  if (event.Week.empty()) event.RefreshProgress();  // never entered: tickets are for the next one, too
  else event.Refresh();
  event.LastGuest.clear();
  signal<CurrencySignal>().dispatch(EnumCurrency::Special_Ticket);
}

// ---- Loading.
void EventSummonPrefsLoaderV1(const Loading& load) {
  auto& live = *load.gameData.EventSummonPrefs;
  auto& defaults = GameDataDefault::of<PrefsV1::EventSummonPrefs>();
  auto isSame = [](auto& a, auto& b) { return a.Id == b.Id; };
  completeList(live.BonusPrefses, defaults.BonusPrefses, isSame);
  completeList(live.QuestPrefses, defaults.QuestPrefses, isSame);
  if (live.Version == 0) {  // the events of before were counted otherwise
    live.Refresh();
    load.gameData.SummonSpecialPackPrefs->Refresh();
  }
  if (live.Version >= 0) live.Version = 1;
  if (live.LastGuest.empty()) live.LastGuest = live.Week;  // older saves know only whom the player has visited
}

}  // namespace Game
