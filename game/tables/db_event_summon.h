#pragma once
// The summon event: whom its machine can bring, what a summon costs, the gifts for many of them, and the event's quests.
#include "game/tables/db_base.h"
#include "game/tables/db_summon.h"
#include "game/tables/reward.h"

namespace Game {

// ---- The machine draws from the normal pool and from the event's own hero of the special one.
class DB_Event_Summon : public DB_Base {
 public:
  const DB_Heroes_Summon_Model* GetSpecial(std::string_view name) const { return db_special.find(name); }
  const DB_Heroes_Summon_Model* GetNormal(std::string_view name) const { return db_normal.find(name); }
  const DB_Heroes_Summon_Model& Get(int index) const;
  const SummonPool& DB_Normal() const { return db_normal; }
  const SummonPool& DB_Special() const { return db_special; }
  bool CheckDatabase() const override { return !db_normal.empty() && !db_special.empty(); }
  void PullDatabase(Books& books) override;

  PROPS(DB_Event_Summon, DB_Base)
  PROP(int, TotalNormalChance) = 0;
  PROP(int, TotalSpecialChance) = 0;
  PROP(SummonPool, db_normal);
  PROP(SummonPool, db_special);
};

struct DB_Event_Summon_Cost_Model {
  int Id = 0;  // 0: one summon, 1: ten
  int Amount = 0;
  int CostGem = 0;
  int CostTicket = 0;
};
class DB_Event_Summon_Cost : public DB_Base {
 public:
  const DB_Event_Summon_Cost_Model& Get(int id) const { return required(db_event_summon_cost, id); }
  bool CheckDatabase() const override { return !db_event_summon_cost.empty(); }
  void PullDatabase(Books& books) override;

  using Costs = OrderedMap<int, DB_Event_Summon_Cost_Model>;
  PROPS(DB_Event_Summon_Cost, DB_Base)
  PROP(Costs, db_event_summon_cost);
};

// ---- Gifts for the number of summons: always fragments.
struct DB_Event_Summon_Bonus_Model {
  int Id = 0;
  int Amount = 0;  // that of the last one is the end of the bar
  RewardLine Reward;
};
class DB_Event_Summon_Bonus : public DB_Base {
 public:
  const DB_Event_Summon_Bonus_Model& Get(int id) const { return required(db_event_summon_bonus, id); }
  static RewardLine RewardReader(const Cell& cell);  // none for anything but fragments
  bool CheckDatabase() const override { return !db_event_summon_bonus.empty(); }
  void PullDatabase(Books& books) override;

  using Bonuses = OrderedMap<int, DB_Event_Summon_Bonus_Model>;
  PROPS(DB_Event_Summon_Bonus, DB_Base)
  PROP(Bonuses, db_event_summon_bonus);
};

// ---- Quests.
struct DB_Event_Summon_Quest_Model {
  int Id = 0;
  std::string Tag;
  int GoalValue = 0;
  RewardLine Reward;
  std::string I2Key;  // "Event_Summon_Window/" + I2Key
};
class DB_Event_Summon_Quest : public DB_Base {
 public:
  const DB_Event_Summon_Quest_Model* GetModel(int id) const { return db_event_summon_quest.find(id); }
  const DB_Event_Summon_Quest_Model* GetModel(std::string_view tag) const;  // the first of that tag
  auto Keys() const { return keys(db_event_summon_quest); }
  auto Models() const { return rows(db_event_summon_quest); }
  static RewardLine RewardReader(const Cell& cell) { return readRewardOrNone(cell, ';', FragmentForm); }
  bool CheckDatabase() const override { return !db_event_summon_quest.empty(); }
  void PullDatabase(Books& books) override;
  KeyFile GenerateId() const override;

  using Quests = OrderedMap<int, DB_Event_Summon_Quest_Model>;
  PROPS(DB_Event_Summon_Quest, DB_Base)
  PROP(Quests, db_event_summon_quest);
};

// ---- The names of the event's weeks.
struct DB_Event_Summon_Weekly_Model {
  int Id = 0;
  std::string Week;
};
class DB_Event_Summon_Weekly : public DB_Base {
 public:
  const DB_Event_Summon_Weekly_Model* GetWeek(int id) const { return db_event_summon_weekly.find(id); }
  auto Keys() const { return keys(db_event_summon_weekly); }
  auto Models() const { return rows(db_event_summon_weekly); }
  bool CheckDatabase() const override { return !db_event_summon_weekly.empty(); }
  void PullDatabase(Books& books) override;

  using Weeks = OrderedMap<int, DB_Event_Summon_Weekly_Model>;
  PROPS(DB_Event_Summon_Weekly, DB_Base)
  PROP(Weeks, db_event_summon_weekly);
};

}  // namespace Game
