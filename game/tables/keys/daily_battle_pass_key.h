/*
 * Names the quests of the daily battle pass as string constants, each spelled like its text, so
 * that a slip in a name stops the build.
 */
#pragma once
// Written by `./play data keys` from DB_Battle_Pass_Daily_Quest.

namespace Game {
struct DailyBattlePassKey {
  static constexpr char Clear_Stage[] = "Clear_Stage";
  static constexpr char Complete_Dark_Rift[] = "Complete_Dark_Rift";
  static constexpr char Kill_Monster[] = "Kill_Monster";
  static constexpr char Kill_Boss[] = "Kill_Boss";
  static constexpr char Complete_Primitive_Maze[] = "Complete_Primitive_Maze";
  static constexpr char Lucky_Wheel[] = "Lucky_Wheel";
  static constexpr char Daily_Login[] = "Daily_Login";
  static constexpr char Upgrade_Hero[] = "Upgrade_Hero";
};
}
