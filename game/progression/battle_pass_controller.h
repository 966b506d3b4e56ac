/*
 * Gives each kind of player action a named method that forwards its amount, with the matching
 * quest tag, to the daily or the weekly counter. Callers thus need to know neither the tag nor the
 * period: KillBoss(1) becomes AddValueDaily(DailyBattlePassKey::Kill_Boss, 1). Everything goes
 * through the one object that Instance returns.
 */
#pragma once
// Counts for the quests of the battle pass, and tells its current level.
#include "game/prelude.h"
#include "game/tables/keys/daily_battle_pass_key.h"
#include "game/tables/keys/weekly_battle_pass_key.h"

namespace Game {

// Declared only by name, which is enough for returning a pointer. Code that reads the level's
// fields must include the full definition.
struct DB_Battle_Pass_Model;

void lightPassBadges();

class BattlePassController {
 public:
  static BattlePassController& Instance();
  // The tag has to come from DailyBattlePassKey, as weekly tags belong to the method below. It is
  // a view, so its text must stay alive during the call.
  void AddValueDaily(std::string_view questTag, int value);
  void AddValueWeekly(std::string_view questTag, int value);
  const DB_Battle_Pass_Model* GetBattlePassModel() const;  // the level that the player is at

  void ClearStage(int value) { AddValueDaily(DailyBattlePassKey::Clear_Stage, value); }
  void CompleteDarkRift(int value) { AddValueDaily(DailyBattlePassKey::Complete_Dark_Rift, value); }
  void KillMonster(int value) { AddValueDaily(DailyBattlePassKey::Kill_Monster, value); }
  void KillBoss(int value) { AddValueDaily(DailyBattlePassKey::Kill_Boss, value); }
  void CompletePrimitiveMaze(int value) { AddValueDaily(DailyBattlePassKey::Complete_Primitive_Maze, value); }
  void LuckyWheel(int value) { AddValueDaily(DailyBattlePassKey::Lucky_Wheel, value); }
  void DailyLogin(int value) { AddValueDaily(DailyBattlePassKey::Daily_Login, value); }
  void UpgradeHero(int value) { AddValueDaily(DailyBattlePassKey::Upgrade_Hero, value); }
  // From here on the quests are weekly; a new wrapper must pair its key with the matching method.
  void SummonHero(int value) { AddValueWeekly(WeeklyBattlePassKey::Summon_Hero, value); }
  void FusionHero(int value) { AddValueWeekly(WeeklyBattlePassKey::Fusion_Hero, value); }
  void CompleteDungeonGold(int value) { AddValueWeekly(WeeklyBattlePassKey::Complete_Gold_Dungeon, value); }
  void CompleteDungeonMaterial(int value) { AddValueWeekly(WeeklyBattlePassKey::Complete_Material_Dungeon, value); }
  void CompleteDungeonFragment(int value) { AddValueWeekly(WeeklyBattlePassKey::Complete_Fragment_Dungeon, value); }
  void SellProphecyCard(int value) { AddValueWeekly(WeeklyBattlePassKey::Sell_Prophecy_Card, value); }
  void UpgradeProphecyCard(int value) { AddValueWeekly(WeeklyBattlePassKey::Upgrade_Prophecy_Card, value); }
  void BuyNightVendor(int value) { AddValueWeekly(WeeklyBattlePassKey::Buy_Night_Vendor, value); }
};

}  // namespace Game
