/*
 * Passes game events on as progress for the summon event's quests. Unlike the daily quests,
 * callers give the amount, so several kills or summons can be counted in one call. Each method
 * only picks the key; AddValue looks up the quest's row and advances the player's record.
 */
#pragma once
// Counts for the quests of the summon event, whether one is open or not.
#include "game/prelude.h"
#include "game/tables/keys/event_summon_quest_key.h"

namespace Game {

class EventSummonController {
 public:
  static EventSummonController& Instance();
  // Lights no badge, whatever the count reaches.
  void AddValue(std::string_view questTag, int value);

  void MonsterKilled(int value) { AddValue(EventSummonQuestKey::Kill_Monster, value); }
  void GoldDungeonCompleted(int value) { AddValue(EventSummonQuestKey::Complete_Gold_Dungeon, value); }
  void MaterialDungeonCompleted(int value) { AddValue(EventSummonQuestKey::Complete_Material_Dungeon, value); }
  void SummonHero(int value) { AddValue(EventSummonQuestKey::Summon_Hero, value); }
  void DailyQuestCompleted(int value) { AddValue(EventSummonQuestKey::Complete_Daily_Quest, value); }
  void BlackMarketBuyed(int value) { AddValue(EventSummonQuestKey::Buy_Item_BlackMarket, value); }
  void AllQuestCompleted(int value) { AddValue(EventSummonQuestKey::Complete_All_Quest, value); }
};

}  // namespace Game
