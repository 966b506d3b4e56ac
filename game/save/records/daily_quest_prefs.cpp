/*
 * Measures daily quests against their table, renews them each day and loads them with their bonus
 * chests. One stamp, kept with the quests, decides for both records, so the quests must be loaded
 * before DailyQuestBonusPrefsLoaderV0 triggers the renewal. DailyQuestPrefsLoaderV1 touches both
 * records and needs them both in place.
 */
#include "game/save/records/daily_quest_prefs.h"
#include "game/save/prefs_v0.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_daily_quest.h"
#include <set>

namespace Game::PrefsV1 {

const DB_Daily_Quest_Model* QuestPrefs::row() const { return tables().DB_Daily_Quest->Get(Id); }
int QuestPrefs::goal(int column) const {
  auto* quest = row();
  // A quest without a row has goal 0; a column outside the row's goals makes at() throw.
  return quest ? quest->GoalValue.at(std::size_t(column)) : 0;
}
float QuestPrefs::Progress(int column) const {
  int most = goal(column);
  // A goal of 0 does not reach the division unless Value is negative. Goal 4 with Value 3 gives
  // 0.75.
  return Value >= most ? 1 : float(Value) / float(most);
}

void DailyQuestPrefs::Reset() {
  for (auto& quest : QuestPrefs) quest = {quest.Id};
}
int DailyQuestPrefs::SumPoints() const {
  int sum = 0;
  // A claimed quest whose row is gone adds no points.
  for (auto& quest : QuestPrefs)
    if (auto* row = quest.row(); row && quest.Status == Claimed) sum += row->Point;
  return sum;
}

}  // namespace Game::PrefsV1

namespace Game {

bool renewDailyQuests(GameData& data) {
  auto& quests = *data.DailyQuestPrefs;
  if (daysSince(quests.SaveDateTime, quests.SaveTimeBinary) < 1) return false;
  quests.Reset();
  data.DailyQuestBonusPrefs->Reset();
  // Without the new stamp each further call would clear the day's progress again.
  quests.SetSaveTime();
  return true;
}

void DailyQuestPrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importList<PrefsV0::DailyQuestPrefs>(load, "DailyQuestPrefs", [&](auto& old) {
    constexpr int fusion = 7;  // there is no such quest any more
    PrefsV1::DailyQuestPrefs record;
    // The set starts with the dropped tag, so one test skips that quest as well as repeated tags,
    // of which the first stays.
    std::set<int> tags{fusion};
    for (auto& quest : old)
      if (tags.insert(quest.Tag).second)
        record.QuestPrefs.push_back({std::to_string(quest.Index), quest.Status, quest.Value});
    load.gameData.DailyQuestPrefs = record;
  });
  if (!isOld) TAKE_RECORD(DailyQuestPrefs, load);
  // A first load stamps the present, so the renewal in the bonus loader finds the day still
  // running.
  if (load.firstLoad) load.gameData.DailyQuestPrefs->SetSaveTime();
}
void DailyQuestBonusPrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importList<PrefsV0::DailyQuestBonusPrefs>(load, "DailyQuestBonusPrefs", [&](auto& old) {
    PrefsV1::DailyQuestBonusPrefs record;
    for (auto& chest : old) record.QuestBonusPrefs.push_back({false, chest.IsRewarded});
    load.gameData.DailyQuestBonusPrefs = record;
  });
  if (!isOld) TAKE_RECORD(DailyQuestBonusPrefs, load);
  renewDailyQuests(load.gameData);  // the quests came before
}
void DailyQuestPrefsLoaderV1(const Loading& load) {
  auto& quests = load.gameData.DailyQuestPrefs->QuestPrefs;
  auto& defaults = GameDataDefault::of<PrefsV1::DailyQuestPrefs>().QuestPrefs;
  int number;
  // Ids imported from the old form are plain digits such as "3"; the first one is enough to tell
  // such a list.
  if (!quests.empty() && readNumber(quests[0].Id, number))
    quests = defaults;  // the oldest quests had numbers: they start anew
  completeList(quests, defaults, [](auto& a, auto& b) { return a.Id == b.Id; });
  auto& chests = load.gameData.DailyQuestBonusPrefs->QuestBonusPrefs;
  // The list can only grow: 3 saved chests with 5 defaults become 5, while 6 stay 6. Added chests
  // are locked and not rewarded.
  chests.resize(std::max(chests.size(), GameDataDefault::of<PrefsV1::DailyQuestBonusPrefs>().QuestBonusPrefs.size()));
}

}  // namespace Game
