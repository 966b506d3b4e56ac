#pragma once
// The features that stages open.
#include "game/tables/db_base.h"

namespace Game {

struct DB_Feature_Unlock_Model {
  std::string FeatureId;
  int StageLevelUnlock = 0;  // from 1, over all difficulties: 51 is the first stage of the second map
  std::string IconName;
  std::string I2Key;
};
class DB_Feature_Unlock : public DB_Base {
 public:
  const DB_Feature_Unlock_Model* Get(std::string_view featureId) const { return db_feature_unlock.find(featureId); }
  auto DB_Keys() const { return keys(db_feature_unlock); }
  auto DB_Values() const { return rows(db_feature_unlock); }
  bool CheckDatabase() const override { return !db_feature_unlock.empty(); }
  void PullDatabase(Books& books) override;
  KeyFile GenerateId() const override;

  using Features = OrderedMap<std::string, DB_Feature_Unlock_Model>;
  PROPS(DB_Feature_Unlock, DB_Base)
  PROP(Features, db_feature_unlock);
};

}  // namespace Game
