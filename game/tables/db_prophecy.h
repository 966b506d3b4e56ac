#pragma once
// Prophecy cards: a base bonus that grows with the level, a second one that grows with the stars, what both cost,
// and what the boxes hold.
#include "game/tables/db_base.h"
#include "game/tables/reward.h"
#include "game/tables/stat_modifier.h"

namespace Game {

// ---- Cards. Their ids say what a card does in battle.
struct DB_Prophecy_Model {
  int Id = 0;
  int GroupId = 0;  // of its prices
  std::string Name;
  int NumberUnlock = 0;  // copies that unlocking it takes
  DB_StatModifier_Model BaseStatModifier;
  float BaseStatPerLevel = 0;
  int MaxLevel = 0;
  std::string I2Key;  // {0} the value
  std::string I2Name;

  float valueAt(int level) const { return BaseStatModifier.Value + BaseStatPerLevel * float(level); }
};
class DB_Prophecy : public DB_Base {
 public:
  const DB_Prophecy_Model* Get(int id) const { return db_prophecy.find(id); }
  auto DB_Keys() const { return keys(db_prophecy); }
  auto DB_Values() const { return rows(db_prophecy); }
  bool CheckDatabase() const override { return !db_prophecy.empty(); }
  void PullDatabase(Books& books) override;

  using Cards = OrderedMap<int, DB_Prophecy_Model>;
  PROPS(DB_Prophecy, DB_Base)
  PROP(Cards, db_prophecy);
};

// ---- Stars.
struct DB_Prophecy_Bonus_Model {
  int ProphecyId = 0;
  DB_StatModifier_Model BonusStatModifier;  // its Value is not used
  std::vector<float> BonusStatValue;        // at 0 to 10 stars
  std::string I2Key;                        // {0} the value

  float GetValue(int stars) const;
};
class DB_Prophecy_Bonus : public DB_Base {
 public:
  const DB_Prophecy_Bonus_Model* Get(int id) const { return db_prophecy_bonus.find(id); }
  auto DB_Keys() const { return keys(db_prophecy_bonus); }
  auto DB_Values() const { return rows(db_prophecy_bonus); }
  bool CheckDatabase() const override { return !db_prophecy_bonus.empty(); }
  void PullDatabase(Books& books) override;

  using Bonuses = OrderedMap<int, DB_Prophecy_Bonus_Model>;
  PROPS(DB_Prophecy_Bonus, DB_Base)
  PROP(Bonuses, db_prophecy_bonus);
};

// ---- Prices by group: of a try for the next level, and of the next star.
struct DB_Prophecy_Upgrade_Item {
  int FromLevel = 0, ToLevel = 0;  // the levels that the tries reach, both included
  std::vector<RewardLine> Costs;
  int CostMultiplier = 0;  // gold added to a line of gold for each level that the card has
  float Rate = 0;          // chance in per cent
};
struct DB_Prophecy_Upgrade_Model {
  int GroupId = 0;
  std::vector<DB_Prophecy_Upgrade_Item> Items;

  const DB_Prophecy_Upgrade_Item* itemTo(int level) const;  // what reaching that level costs; null when nothing does
};
class DB_Prophecy_Upgrade : public DB_Base {
 public:
  const DB_Prophecy_Upgrade_Model* Get(int groupId) const { return db_prophecy_upgrade.find(groupId); }
  bool CheckDatabase() const override { return !db_prophecy_upgrade.empty(); }
  void PullDatabase(Books& books) override;

  using Groups = OrderedMap<int, DB_Prophecy_Upgrade_Model>;
  PROPS(DB_Prophecy_Upgrade, DB_Base)
  PROP(Groups, db_prophecy_upgrade);
};

struct DB_Prophecy_Enhancement_Item {
  int Star = 0;                   // that the step reaches
  std::vector<RewardLine> Costs;  // Prophecy_Card: copies of the card itself
};
struct DB_Prophecy_Enhancement_Model {
  int GroupId = 0;
  std::vector<DB_Prophecy_Enhancement_Item> Items;

  const DB_Prophecy_Enhancement_Item* itemTo(int star) const;
};
class DB_Prophecy_Enhancement : public DB_Base {
 public:
  const DB_Prophecy_Enhancement_Model* Get(int groupId) const { return db_prophecy_enhancement.find(groupId); }
  bool CheckDatabase() const override { return !db_prophecy_enhancement.empty(); }
  void PullDatabase(Books& books) override;

  using Groups = OrderedMap<int, DB_Prophecy_Enhancement_Model>;
  PROPS(DB_Prophecy_Enhancement, DB_Base)
  PROP(Groups, db_prophecy_enhancement);
};

// ---- One draw from a box: a copy of the card of that id, or for 1000 a Blessing_Tear.
struct DB_Roll_Prophecy_Box_Model {
  int Id = 0;
  int Rate = 0;
};
class DB_Roll_Prophecy_Box : public DB_Base {
 public:
  const DB_Roll_Prophecy_Box_Model* Get(int id) const { return db_roll_prophecy_box.find(id); }
  const DB_Roll_Prophecy_Box_Model* GetByIndex(int index) const;
  int TotalRate() const { return totalRate; }
  const std::vector<int>& RateList() const { return rateList; }
  bool CheckDatabase() const override { return !db_roll_prophecy_box.empty(); }
  void PullDatabase(Books& books) override;

  using Results = OrderedMap<int, DB_Roll_Prophecy_Box_Model>;
  PROPS(DB_Roll_Prophecy_Box, DB_Base)
  PROP(int, totalRate) = 0;
  PROP(Results, db_roll_prophecy_box);
  PROP(std::vector<int>, rateList);
};

}  // namespace Game
