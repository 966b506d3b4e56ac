#pragma once
// All stars together open treasures, three at a time.
#include "game/save/records/treasure_reward_prefs.h"
#include "game/tables/db_star_reward.h"
#include "game/ui/currency_item.h"
#include "game/ui/scene_screens.h"

namespace Game {

class UIStarRewardItem : public Component {  // one of the three
 public:
  PROPS(UIStarRewardItem, Component)
  PROP(Ref<Text>, starRequire);
  PROP(Ref<Image>, starMark);
  PROP(std::vector<Sprite>, starSprites);  // on, off
  PROP(Ref<Text>, rewardIcon);
  PROP(Ref<Text>, rewardAmount);
  PROP(Ref<NineSlice>, background);
  PROP(std::vector<std::string>, backPieces);  // on, off
  PROP(Ref<Node>, tick);
  PROP(Ref<Figure>, chest);
  PROP(Ref<Node>, glow);
  ACTION(ButtonReward);
  void SetData(PrefsV1::TreasureBonusPrefs& tier, int stars);
  bool IsReceive() const { return isReceive_; }  // could be claimed when it was shown
  void GetReward();

 private:
  PrefsV1::TreasureBonusPrefs* tier_ = nullptr;
  const DB_Star_Reward_Model* row_ = nullptr;
  bool isReceive_ = false;
};

class UIListViewStarRewardItem : public Component {
 public:
  PROPS(UIListViewStarRewardItem, Component)
  PROP(Ref<Text>, starRequire);
  PROP(Ref<UICurrencyItem>, currencyItem);
  PROP(Ref<Node>, checkMark);
  void SetData(const DB_Star_Reward_Model& row);
};
class UIListViewStarReward : public TileList {  // all of them
 public:
  PROPS(UIListViewStarReward, TileList)
};

class StarRewardPopupController : public Popup<> {
 public:
  PROPS(StarRewardPopupController, ScreenController)
  PROP(Ref<UIListViewStarReward>, listView);
  PROP(Ref<LocalizedText>, starsOwned);
  PROP(Ref<ProgressBar>, progress);
  PROP(std::vector<Ref<UIStarRewardItem>>, tiers);
  PROP(Ref<NineSlice>, claimImage);
  PROP(std::vector<std::string>, claimPieces);  // on, off
  ACTION(ButtonClaim);
  void propertiesSet() override;
  void UpdateProgress();
};

// The part of the way to the last tier of the current three, from 0 to 1. `required`: the stars of all tiers.
float starProgress(int stars, const std::vector<int>& required, int claimed);

}  // namespace Game
