/*
 * Holds the keys of the event summon quests, with texts equal to their names. Kill_Monster has the
 * same text in DailyBattlePassKey, so the string alone does not tell which set it came from.
 */
#pragma once
// Written by `./play data keys` from DB_Event_Summon_Quest.

namespace Game {
struct EventSummonQuestKey {
  static constexpr char Kill_Monster[] = "Kill_Monster";
  static constexpr char Complete_Gold_Dungeon[] = "Complete_Gold_Dungeon";
  static constexpr char Complete_Material_Dungeon[] = "Complete_Material_Dungeon";
  static constexpr char Summon_Hero[] = "Summon_Hero";
  static constexpr char Complete_Daily_Quest[] = "Complete_Daily_Quest";
  static constexpr char Buy_Item_BlackMarket[] = "Buy_Item_BlackMarket";
  static constexpr char Complete_All_Quest[] = "Complete_All_Quest";
};
}
