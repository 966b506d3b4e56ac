/*
 * Loads the features with the stage that opens each, and hands out their ids as a list of keys.
 */
#include "game/tables/db_feature_unlock.h"

namespace Game {
TABLE(DB_Feature_Unlock)

void DB_Feature_Unlock::PullDatabase(Books& books) {
  books.sheet("DB_Feature_Unlock").each([&](const Row& row) {
    DB_Feature_Unlock_Model m;
    row("FeatureId", m.FeatureId)("StageLevelUnlock", m.StageLevelUnlock)("Icon", m.IconName)("i2Key", m.I2Key);
    // Both ends are stages: 1 and 250 pass, 0 and 251 warn.
    if (m.StageLevelUnlock < 1 || m.StageLevelUnlock > 250) row["StageLevelUnlock"].warn("no stage: they run from 1 to 250");
    // The dungeon sheets refer to these ids under the same word, "feature".
    row.key().defines("feature");
    row["i2Key"].names("text");
    row["Icon"].names("picture", "feature_unlock_icon/" + m.IconName);
    row.add(db_feature_unlock, m.FeatureId, m);
  });
}

KeyFile DB_Feature_Unlock::GenerateId() const {
  KeyFile file{"FeatureUnlockKey", {}};
  for (auto& id : DB_Keys()) file.add(id);
  return file;
}

}  // namespace Game
