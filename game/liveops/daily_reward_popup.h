#pragma once
// The login calendar: each day on which the player comes opens one of its gifts. A second popup hands it over, or twice as
// much.
#include "engine/tree/schedule.h"
#include "game/save/records/login_prefs.h"
#include "game/tables/db_gifts.h"
#include "game/ui/scene_screens.h"
#include "game/wallet/reward_cells.h"

namespace Game {

// The day that waits is the player's, `copies` times; false when none does.
bool claimLoginDay(int copies);

class UIDailyRewardBase : public Component {  // a day; each kind of reward has its cell
 public:
  PROPS(UIDailyRewardBase, Component)
  PROP(Ref<Node>, availableMark);
  PROP(Ref<Text>, dayText);
  PROP(Ref<Text>, nameText);
  PROP(Ref<Node>, vipBand);
  PROP(Ref<Text>, vipText);
  PROP(Ref<Node>, completedCheck);
  void SetData(const DB_Daily_Login_Model& row, const PrefsV1::DayLoginPrefs& day);

 protected:
  virtual void showReward(const DB_Reward_Model_Base& line) = 0;
};
class UIDailyRewardItem : public UIDailyRewardBase {
 public:
  PROPS(UIDailyRewardItem, UIDailyRewardBase)
  PROP(Ref<UICurrencyItem>, reward);
  void showReward(const DB_Reward_Model_Base& line) override;
};
class UIDailyRewardHero : public UIDailyRewardBase {
 public:
  PROPS(UIDailyRewardHero, UIDailyRewardBase)
  PROP(Ref<UIHeroItem>, reward);
  void showReward(const DB_Reward_Model_Base& line) override;
};
class UIDailyRewardFragment : public UIDailyRewardBase {
 public:
  PROPS(UIDailyRewardFragment, UIDailyRewardBase)
  PROP(Ref<UIFragmentItem>, reward);
  void showReward(const DB_Reward_Model_Base& line) override;
};

class DailyRewardPopupController : public Popup<> {
 public:
  PROPS(DailyRewardPopupController, ScreenController)
  using Cell = PrefabOf<UIDailyRewardBase>;
  PROP(Ref<Node>, dayParent);
  PROP(Cell, currencyCell);
  PROP(Cell, heroCell);
  PROP(Cell, fragmentCell);
  PROP(Cell, currencySpecialCell);  // of each seventh day
  PROP(Cell, heroSpecialCell);
  PROP(Cell, fragmentSpecialCell);
  PROP(Ref<Text>, progressText);
  PROP(Ref<Image>, claimImage);
  PROP(Ref<Text>, countdown);
  ACTION(ButtonClaim);
  void created() override;
  void propertiesSet() override;

 private:
  void UpdateUI();
  void OnUpdateTimer();
  JobHandle tick_;
};

struct DailyRewardConfirmPopupProperties {
  const DB_Daily_Login_Model* Database;
  std::function<void(int copies)> OnClaimSuccess;
};
struct DailyRewardConfirmPopupSignal : Signal<DailyRewardConfirmPopupProperties> {};

class DailyRewardConfirmPopupController : public Popup<DailyRewardConfirmPopupProperties> {
 public:
  PROPS(DailyRewardConfirmPopupController, ScreenController)
  PROP(Ref<UICurrencyItem>, currencyReward);
  PROP(Ref<UIHeroItem>, heroReward);
  PROP(Ref<UIFragmentItem>, fragmentReward);
  PROP(Ref<Node>, claimButton);
  PROP(Ref<Node>, claimX2Button);
  PROP(Ref<Node>, noThanksButton);
  ACTION(ButtonClaim);
  ACTION(ButtonClaimX2);
  void propertiesSet() override;

 private:
  Routine DisplayNoThanks();
};

}  // namespace Game
