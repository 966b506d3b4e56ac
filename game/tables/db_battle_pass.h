#pragma once
// The battle pass: its levels with their rewards, the heroes of its weeks, and its daily and weekly quests.
#include "game/tables/db_base.h"
#include "game/tables/reward.h"

namespace Game {

// ---- Levels and weeks.
struct DB_Battle_Pass_Model {
  int Id = 0;
  int Level = 0;       // as shown
  int ExpRequire = 0;  // in all, from the start of the pass
  bool IsLevelSpecial = false;
  std::vector<RewardLine> NormalRewards;
  std::vector<RewardLine> PremiumRewards;
};
struct DB_Battle_Pass_Weekly_Model {
  int Id = 0;
  int Week = 0;
  std::string Hero;  // whose art the window shows
};
class DB_Battle_Pass : public DB_Base {
 public:
  const DB_Battle_Pass_Model* GetModel(int id) const { return db_battle_pass.find(id); }
  const DB_Battle_Pass_Weekly_Model* GetFragmentModel(int id) const { return db_battle_pass_weekly.find(id); }
  auto Keys() const { return keys(db_battle_pass); }
  auto Models() const { return rows(db_battle_pass); }
  auto Weekly() const { return rows(db_battle_pass_weekly); }
  static std::vector<RewardLine> RewardReader(const Cell& cell);
  bool CheckDatabase() const override { return !db_battle_pass.empty() && !db_battle_pass_weekly.empty(); }
  void PullDatabase(Books& books) override;

  using Levels = OrderedMap<int, DB_Battle_Pass_Model>;
  using Weeks = OrderedMap<int, DB_Battle_Pass_Weekly_Model>;
  PROPS(DB_Battle_Pass, DB_Base)
  PROP(Levels, db_battle_pass);
  PROP(Weeks, db_battle_pass_weekly);
};

// ---- Quests.
struct DB_Battle_Pass_Quest_Model {
  int Id = 0;
  std::string Tag;
  int ExpReward = 0;
  int GoalValue = 0;
  bool IsLocked = false;  // only for owners of the premium pass
  std::string I2Key;      // "Battle_Pass_Window/" + I2Key
};
class BattlePassQuests : public DB_Base {
 public:
  const DB_Battle_Pass_Quest_Model* GetModel(int id) const { return quests.find(id); }
  const DB_Battle_Pass_Quest_Model* GetModel(std::string_view tag) const;  // the first of that tag
  auto Keys() const { return keys(quests); }
  auto Models() const { return rows(quests); }
  bool CheckDatabase() const override { return !quests.empty(); }
  void PullDatabase(Books& books) override;

  using Quests = OrderedMap<int, DB_Battle_Pass_Quest_Model>;
  PROPS(BattlePassQuests, DB_Base)
  PROP(Quests, quests);

 protected:
  KeyFile tagsAs(const char* type) const;
};
class DB_Battle_Pass_Daily_Quest : public BattlePassQuests {
 public:
  KeyFile GenerateId() const override { return tagsAs("DailyBattlePassKey"); }
};
class DB_Battle_Pass_Weekly_Quest : public BattlePassQuests {
 public:
  KeyFile GenerateId() const override { return tagsAs("WeeklyBattlePassKey"); }
};

}  // namespace Game
