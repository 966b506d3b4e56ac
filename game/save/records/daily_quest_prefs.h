#pragma once
// The daily quests and their bonus chests. Both start anew with the first load of a day; its moment is kept with the quests.
// The goals of a quest stand in five columns: Global::GetTypeDailyQuest() is the one for the player.
#include "game/save/record.h"

namespace Game {
struct DB_Daily_Quest_Model;
}

namespace Game::PrefsV1 {

struct QuestPrefs {
  std::string Id;  // the row of DB_Daily_Quest
  int Status = InProgress;
  int Value = 0;  // goes on past the goal

  const DB_Daily_Quest_Model* row() const;  // none: the quest is not in the game any more
  int goal(int column) const;
  bool IsActive(int column) const { return row() && Value >= goal(column); }
  int GetValue(int column) const { return std::min(Value, goal(column)); }
  float Progress(int column) const;
};
struct DailyQuestPrefs {
  std::string SaveDateTime, SaveTimeBinary;  // of the last reset
  std::vector<PrefsV1::QuestPrefs> QuestPrefs;

  void SetSaveTime() { stampTime(SaveDateTime, SaveTimeBinary); }
  DateTime GetSaveDateTime() { return stampedTime(SaveDateTime, SaveTimeBinary); }
  void Reset();
  int SumPoints() const;  // of the claimed ones
};

struct QuestBonusPrefs {
  bool IsUnlock = false, IsRewarded = false;
};
struct DailyQuestBonusPrefs {
  std::vector<PrefsV1::QuestBonusPrefs> QuestBonusPrefs;  // by the id of the chest

  void Reset() { QuestBonusPrefs.assign(QuestBonusPrefs.size(), {}); }
};

}  // namespace Game::PrefsV1

namespace Game {
class GameData;
bool renewDailyQuests(GameData& data);  // when their day is over
void DailyQuestPrefsLoaderV0(const Loading& load);
void DailyQuestPrefsLoaderV1(const Loading& load);
void DailyQuestBonusPrefsLoaderV0(const Loading& load);
}  // namespace Game
