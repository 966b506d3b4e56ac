#pragma once
// The VIP levels: what they take, what they allow, and their gifts.
#include "game/tables/db_base.h"
#include "game/tables/reward.h"

namespace Game {

struct DB_Vip_Stat_Model {
  std::string I2Key;  // "Vip/" + I2Key
  std::string Tag;    // what the text holds in place of the value
  std::string Prefix;
  std::string Sign;
  float Value = 0;
  std::string Type;  // "mul": shown in hundredths; "flat"; else no number
  int IsNew = 0;     // 1: new at this level
};
struct DB_Vip_Model {
  int Id = 0;  // row k is level k + 1
  int Level = 0;
  int Point = 0;                                     // that reach it
  OrderedMap<std::string, DB_Vip_Stat_Model> Stats;  // by VipStatKey; what a level lacks is not there
  std::vector<RewardLine> InstantRewards;
  std::vector<RewardLine> DailyRewards;
  std::vector<RewardLine> CompensateRewards;  // for levels that old saves had reached
};
class DB_Vip : public DB_Base {
 public:
  const DB_Vip_Model* GetVip(int id) const { return db_vip.find(id); }
  static DB_Vip_Stat_Model ParseSheetValue(const Cell& cell);
  bool CheckDatabase() const override { return !db_vip.empty(); }
  void PullDatabase(Books& books) override;
  KeyFile GenerateId() const override;

  using Levels = OrderedMap<int, DB_Vip_Model>;
  PROPS(DB_Vip, DB_Base)
  PROP(Levels, db_vip);
};

}  // namespace Game
