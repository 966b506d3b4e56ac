#pragma once
// The summon event: what the player did in it, and what the server says about it.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct EventSummonTicketPrefs {
  std::string Tag;
  int Value = 0;
};
struct EventSummonBonusPrefs {
  int Id = 0;
  bool IsUnlock = false, IsRewarded = false;
};
struct EventSummonQuestPrefs {
  int Id = 0, Value = 0;
  int Status = -1;
};
struct EventSummonPrefs {
  std::string Week;  // the event's hero
  int SummonCount = 0;
  EventSummonTicketPrefs TicketPrefs;
  std::vector<EventSummonBonusPrefs> BonusPrefses;
  std::vector<EventSummonQuestPrefs> QuestPrefses;
  int Version = 0;
};

struct SummonSpecialPackPrefs {
  int Counter = 0;
};

}  // namespace Game::PrefsV1

namespace Game {

struct EventSummonOnline {  // the server's answer
  std::string id, heroName, startTime, closeTime, isOpen, reason, versionAndroid, versionIOS;
  int haveUpdate = 0;
  std::string timeNow;
  Unsaved<DateTime> TimeNow{};
};

}  // namespace Game
