/*
 * Decides which features a stage number opens, and marks a feature as unlocked when its popup is
 * filled. featuresOpenedBy only reads, so an id is returned again on later calls until openFeature
 * has run for it. The popup calls openFeature itself, then takes icon and name from the table or
 * from the two fixed ids that stand for no table row.
 */
#include "game/progression/feature_unlock.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/save/game_data.h"
#include "game/save/records/feature_unlock_prefs.h"
#include "game/services/firebase_controller.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_feature_unlock.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/scene_screens.h"

namespace Game {

std::vector<std::string> featuresOpenedBy(int stageNumber) {
  std::vector<std::string> opened;
  for (auto* row : tables().DB_Feature_Unlock->DB_Values()) {
    auto* feature = player().FeatureUnlockPrefs->GetFeature(row->FeatureId);
    // A row without a record is skipped like one already unlocked, so it is never announced.
    if (!feature || feature->Unlocked) continue;
    // Only "auto" is scaled by the remote setting: a table stage of 5 with a setting of 2 opens at
    // stage 10.
    int stage = row->StageLevelUnlock *
                (row->FeatureId == "auto" ? FirebaseController::Instance()->RemoteSettings.ab_auto_feature : 1);
    if (stageNumber >= stage) opened.push_back(row->FeatureId);
  }
  return opened;
}
void openFeature(std::string_view id) {
  if (auto* feature = player().FeatureUnlockPrefs->GetFeature(id)) feature->Unlocked = true;
}

class FeatureUnlockPopupController : public Window<FeatureUnlockPopupProperties> {
 public:
  PROPS(FeatureUnlockPopupController, ScreenController)
  PROP(Ref<Image>, featureIcon);
  PROP(Ref<Text>, featureName);
  FeatureUnlockPopupController() { popup = waits = true; }
  void propertiesSet() override {
    auto& id = properties().FeatureId;
    // Done before anything is drawn, so the feature is open even when no icon or name is found for
    // it.
    openFeature(id);
    if (auto* row = tables().DB_Feature_Unlock->Get(id)) {
      featureIcon->sprite = AtlasManager::Instance().GetFeatureIcon(row->IconName);
      featureName->set(translate(row->I2Key));
    } else if (id == teamPlace) {
      featureIcon->sprite = Sprite::find("fields/castle/stand_empty");
      featureName->set(translate("Common/team_place"));
    } else if (id == darkRift) {
      featureIcon->sprite = Sprite::find("shop/valan_realm");
      featureName->set(translate("Common/dark_rift"));
    }
    sound().play("ui_unlock");
  }
};
REGISTER(FeatureUnlockPopupController)
OPENS(FeatureUnlockPopupSignal, ScreenIds::FEATURE_UNLOCK_POPUP, inAdventure | inRealm)

}  // namespace Game
