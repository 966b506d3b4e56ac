/*
 * Turns single game events into progress on the daily quests. Each named call passes its key and a
 * step of one to AddValue, which finds the matching quest in the player's records and marks it
 * claimable when it is done. Callers need no check of their own whether the quest is part of
 * today's set.
 */
#pragma once
// Counts for the daily quests. For what several features count there is one call: progression/counters.h.
#include "game/prelude.h"
#include "game/tables/keys/daily_quest_key.h"

namespace Game {

class DailyQuestController {
 public:
  static DailyQuestController& Instance();
  void Initialize() {}
  // An id without a record is ignored. The count goes on rising after the quest has become
  // claimable.
  void AddValue(std::string_view questId, int value);

  void MonsterKilled() { AddValue(DailyQuestKey::Monster_Killed, 1); }
  void EliteKilled() { AddValue(DailyQuestKey::Elite_Killed, 1); }
  void BossKilled() { AddValue(DailyQuestKey::Boss_Killed, 1); }
  void ShopBuyed() { AddValue(DailyQuestKey::Shop_Buyed, 1); }
  void StageCompleted() { AddValue(DailyQuestKey::Stage_Completed, 1); }
  void HeroLevelUp() { AddValue(DailyQuestKey::Hero_Level_Up, 1); }
  void HeroSummon() { AddValue(DailyQuestKey::Hero_Summon, 1); }
  void DungeonGoldCompleted() { AddValue(DailyQuestKey::Dungeon_Gold_Completed, 1); }
  void DungeonMaterialCompleted() { AddValue(DailyQuestKey::Dungeon_Material_Completed, 1); }
  void TournamentJoined() { AddValue(DailyQuestKey::Tournament_Joined, 1); }
  void WatchAds() { AddValue(DailyQuestKey::Video_Watched, 1); }
};

}  // namespace Game
