/*
 * Names string keys as compile-time constants whose text repeats the identifier exactly,
 * underscores included. Changing one text makes it a different key for whatever compares it, while
 * the code still compiles.
 */
#pragma once
// Written by `./play data keys` from DB_Battle_Pass_Weekly_Quest.

namespace Game {
struct WeeklyBattlePassKey {
  static constexpr char Summon_Hero[] = "Summon_Hero";
  static constexpr char Fusion_Hero[] = "Fusion_Hero";
  static constexpr char Complete_Gold_Dungeon[] = "Complete_Gold_Dungeon";
  static constexpr char Complete_Material_Dungeon[] = "Complete_Material_Dungeon";
  static constexpr char Complete_Fragment_Dungeon[] = "Complete_Fragment_Dungeon";
  static constexpr char Sell_Prophecy_Card[] = "Sell_Prophecy_Card";
  static constexpr char Upgrade_Prophecy_Card[] = "Upgrade_Prophecy_Card";
  static constexpr char Buy_Night_Vendor[] = "Buy_Night_Vendor";
};
}
