#pragma once
// The packs of the pre-order event, one opening the next.
#include "game/tables/db_base.h"
#include "game/tables/reward.h"

namespace Game {

struct DB_Rova_Preorder_Model {
  int Id = 0;
  float Price = 0;   // dollars; 0 is free
  std::string Name;  // of the product
  std::string Package;
  std::vector<RewardLine> DB_Rewards;
};
class DB_Rova_Preorder : public DB_Base {
 public:
  const DB_Rova_Preorder_Model* GetModel(int id) const { return db_rova_preorder.find(id); }
  const DB_Rova_Preorder_Model& GetModel(std::string_view productName) const;
  static std::vector<RewardLine> RewardReader(const Cell& cell) { return readRewards(cell, ';', ','); }
  bool CheckDatabase() const override { return !db_rova_preorder.empty(); }
  void PullDatabase(Books& books) override;

  using Tiers = OrderedMap<int, DB_Rova_Preorder_Model>;
  PROPS(DB_Rova_Preorder, DB_Base)
  PROP(Tiers, db_rova_preorder);
};

}  // namespace Game
