/*
 * Gives the daily quests their string keys, each constant spelled like its text. The wording
 * differs from DailyBattlePassKey: Monster_Killed here is Kill_Monster there, and no key of one
 * set equals a key of the other.
 */
#pragma once
// Written by `./play data keys` from DB_Daily_Quest.

namespace Game {
struct DailyQuestKey {
  static constexpr char Monster_Killed[] = "Monster_Killed";
  static constexpr char Boss_Killed[] = "Boss_Killed";
  static constexpr char Elite_Killed[] = "Elite_Killed";
  static constexpr char Shop_Buyed[] = "Shop_Buyed";
  static constexpr char Stage_Completed[] = "Stage_Completed";
  static constexpr char Hero_Level_Up[] = "Hero_Level_Up";
  static constexpr char Hero_Summon[] = "Hero_Summon";
  static constexpr char Video_Watched[] = "Video_Watched";
  static constexpr char Dungeon_Gold_Completed[] = "Dungeon_Gold_Completed";
  static constexpr char Dungeon_Material_Completed[] = "Dungeon_Material_Completed";
  static constexpr char Tournament_Joined[] = "Tournament_Joined";
};
}
