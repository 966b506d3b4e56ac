#pragma once
// The summon event: what the player did in it, and what the server says about it. Quests are counted all the time; an event
// that ends wipes them.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct EventSummonTicketPrefs {  // the wallet of the currency Special_Ticket
  std::string Tag;
  int Value = 0;

  void Reset() { *this = {}; }
};
struct EventSummonBonusPrefs {
  int Id = 0;  // the row of DB_Event_Summon_Bonus
  bool IsUnlock = false, IsRewarded = false;

  void Reset() { *this = {Id}; }
};
struct EventSummonQuestPrefs {
  int Id = 0, Value = 0;
  int Status = InProgress;

  bool IsActive() const;
  float Progress() const;
  void Reset() { *this = {Id}; }
};
struct EventSummonPrefs {
  std::string Week;  // the last guest, once the player has visited her
  int SummonCount = 0;
  EventSummonTicketPrefs TicketPrefs;
  std::vector<EventSummonBonusPrefs> BonusPrefses;
  std::vector<EventSummonQuestPrefs> QuestPrefses;
  int Version = 0;
  std::string LastGuest, LastStart;  // who was there at the last look, visited or not, and since when

  void Refresh();          // with the tickets
  void RefreshProgress();  // without them
};

struct SummonSpecialPackPrefs {
  int Counter = 0;  // bought in this event

  void Refresh() { Counter = 0; }
};

}  // namespace Game::PrefsV1

namespace Game {

struct EventSummonOnline {  // the server's answer
  std::string id, heroName, startTime, closeTime, isOpen, reason, versionAndroid, versionIOS;
  int haveUpdate = 0;
  std::string timeNow;
  Unsaved<DateTime> TimeNow{}, Received{};  // the server's clock, and ours when it told

  DateTime now() const { return DateTime(TimeNow).plusSeconds(DateTime(Received).secondsUntil(utcNow())); }
  DateTime closes() const;
  bool isRunning() const { return isOpen == "1" && now() < closes(); }
};

// Another hero is there: what is left of the last event is over, and what is done from now on counts for hers. Paid tickets
// stay.
void leaveSummonEvent(std::string_view next);
void beginSummonEvent(std::string_view hero);  // the player enters her event
// The event is closed: once, all of it goes, and its hero joins those of the usual summons.
void endSummonEvent(std::string_view hero);

void EventSummonPrefsLoaderV1(const Loading& load);

}  // namespace Game
