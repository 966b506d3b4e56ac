/*
 * Declares the views of a gift calendar: an icon, a tabbed window and the day cells in it. A day
 * cell takes a table row and the saved state of that day through SetData, and has one prefab for
 * each of four kinds of gift to put under its rewardParent. The gift cells share one mixin,
 * NoviceReward, which adds an overlay and a tap to whichever base cell it is given.
 */
#pragma once
// Four weeks of gifts for newcomers. The icon on the home scene runs them: a day after each claim the next one opens.
#include "engine/tree/schedule.h"
#include "game/save/records/login_prefs.h"
#include "game/tables/db_gifts.h"
#include "game/ui/scene_screens.h"
#include "game/ui/ui_tab_view.h"
#include "game/wallet/reward_cells.h"

namespace Game {

struct NoviceGiftClaimSignal : Signal<> {};

bool claimNoviceDay(int id);

// ---- What is in a gift. While the gift waits, a tap anywhere takes it.
template <class Base> class NoviceReward : public Base {
 public:
  PROPS(NoviceReward, Base)
  PROP(Ref<Node>, claimOverlay);
  void SetStatus(bool isClaim) { claimOverlay->setActive(isClaim); }
  // Overrides the tap of Base, so Base must have a virtual OnClick or the template does not
  // compile.
  void OnClick() override;
};
// The empty OnClick is the hook that NoviceReward overrides for hero gifts.
class NoviceHeroCard : public UIHeroItem {  // hears taps
 public:
  PROPS(NoviceHeroCard, UIHeroItem)
  virtual void OnClick() {}
  void firstFrame() override;
};
class UINoviceCurrencyItem : public NoviceReward<UICurrencyItem> {
 public:
  PROPS(UINoviceCurrencyItem, NoviceReward<UICurrencyItem>)
};
class UINoviceEquipmentItem : public NoviceReward<UIEquipmentItem> {
 public:
  PROPS(UINoviceEquipmentItem, NoviceReward<UIEquipmentItem>)
};
class UINoviceFragmentItem : public NoviceReward<UIFragmentItem> {
 public:
  PROPS(UINoviceFragmentItem, NoviceReward<UIFragmentItem>)
};
class UINoviceHeroItem : public NoviceReward<NoviceHeroCard> {
 public:
  PROPS(UINoviceHeroItem, NoviceReward<NoviceHeroCard>)
};

class UINoviceRewardItem : public Component {  // a day
 public:
  PROPS(UINoviceRewardItem, Component)
  PROP(Ref<Image>, icon);
  PROP(Ref<Text>, dayText);
  PROP(Ref<Text>, nameText);
  PROP(Ref<Text>, quantityText);
  PROP(Ref<Node>, rewardParent);
  PROP(PrefabOf<UINoviceCurrencyItem>, currencyTemplate);
  PROP(PrefabOf<UINoviceEquipmentItem>, equipmentTemplate);
  PROP(PrefabOf<UINoviceFragmentItem>, fragmentTemplate);
  PROP(PrefabOf<UINoviceHeroItem>, heroTemplate);
  PROP(Ref<Node>, receivedMark);
  ACTION(OnBtnClaim);
  void SetData(const DB_Novice_Gift_Model& row, const PrefsV1::NoviceDayPrefs& day);

 private:
  // Minus one until a day has been put in, so that an unfilled cell does not stand for a real one.
  int day_ = -1;
};

class NoviceGiftWindowController : public Window<> {
 public:
  PROPS(NoviceGiftWindowController, ScreenController)
  PROP(Ref<UITabView>, tabView);
  PROP(std::vector<Ref<UINoviceRewardItem>>, dayCells);
  PROP(Ref<Text>, countdown);
  void created() override;
  void propertiesSet() override;
  // Goes to the tab of weekIndex on each showing, so weekIndex has to be right before then.
  void shown() override { tabView->SetIndex(weekIndex); }
  void SetUI();

 private:
  void OnUpdateTimer();
  int weekIndex = 0;
  JobHandle tick_;
};

class UINoviceGiftIcon : public Component {
 public:
  PROPS(UINoviceGiftIcon, Component)
  PROP(Ref<Text>, label);
  void firstFrame() override;

 private:
  void tick();
};

}  // namespace Game
