/*
 * Adds claiming to the ordinary reward cells and declares the screens around them. PassReward
 * wraps a cell class and keeps a track and a level; its marks are read from passRewardState, so
 * the cell holds no claim state of its own. Quest rows and quest panels share one base each, and
 * the weekly ones differ by overriding which(). The window refers to its three panels and
 * remembers the open tab and the level shown last. Buying levels starts with a signal that carries
 * the current level and a callback.
 */
#pragma once
// The battle pass: its levels with two tracks of rewards, the quests that lead there, and what can be bought (the two
// popups).
#include "engine/tree/schedule.h"
#include "game/liveops/battle_pass_claims.h"
#include "game/ui/amount_chooser.h"
#include "game/ui/scene_screens.h"
#include "game/ui/ui_tab_view.h"
#include "game/wallet/reward_cells.h"

namespace Game {

// ---- Rewards. A tap on one that waits takes its level's track; on another one it tells what the thing is.
template <class Base> class PassReward : public Base {
 public:
  PROPS(PassReward, Base)
  PROP(Ref<Node>, claim);
  PROP(Ref<Node>, lock);
  PROP(Ref<Node>, complete);
  // Until this is called the level is -1, and a tap goes straight to the base cell.
  void belongTo(PassTrack track, int level) {
    track_ = track;
    level_ = level;
    showMarks();
  }
  // At most one of the three marks is on: a locked reward hides the other two, and without a state
  // all are off. It reads the state afresh, so it can be called after any change.
  void showMarks() {
    auto state = passRewardState(track_, level_);
    auto is = [&](int status) { return state && !state->isLocked && state->status == status; };
    claim->setActive(is(Claimable));
    complete->setActive(is(Claimed));
    lock->setActive(state && state->isLocked);
  }
  // The test for a negative level comes first, so a cell that is only shown never tries to claim.
  // When the claim is refused the tap falls through to the base; when it succeeds the marks are
  // read again.
  void OnClick() override {
    if (level_ < 0 || !claimPassReward(track_, level_)) return Base::OnClick();
    showMarks();
  }

 private:
  PassTrack track_ = PassTrack::Normal;
  int level_ = -1;  // none: it is only shown
};
// Gives a hero's picture the form PassReward needs from its base, a virtual OnClick. As that is
// empty here, a tap on a hero that can't be claimed does nothing.
class PassHeroFace : public Component {
 public:
  PROPS(PassHeroFace, Component)
  PROP(Ref<Image>, background);
  PROP(Ref<Image>, art);
  void SetData(const ShownHero& hero);
  virtual void OnClick() {}
  void firstFrame() override;
};
// Adds no behaviour, like the three classes after it: each gives one form of the template a plain
// class name for REGISTER and for the PrefabOf fields below.
class UICurrencyBattlePassItem : public PassReward<UICurrencyItem> {
 public:
  PROPS(UICurrencyBattlePassItem, PassReward<UICurrencyItem>)
};
class UIFragmentBattlePassItem : public PassReward<UIFragmentItem> {
 public:
  PROPS(UIFragmentBattlePassItem, PassReward<UIFragmentItem>)
};
class UIEquipmentBattlePassItem : public PassReward<UIEquipmentItem> {
 public:
  PROPS(UIEquipmentBattlePassItem, PassReward<UIEquipmentItem>)
};
class UIBattlePassHeroItem : public PassReward<PassHeroFace> {
 public:
  PROPS(UIBattlePassHeroItem, PassReward<PassHeroFace>)
};

class UIBattlePassRewardItem : public Component {  // a level: what it gives on each track
 public:
  PROPS(UIBattlePassRewardItem, Component)
  PROP(bool, special) = false;  // the one that shows what comes later
  // For levels the player has not reached yet; the other colour marks reached levels and the
  // special column.
  PROP(Color, normalColour);
  PROP(Color, specialColour);
  PROP(Ref<Image>, levelBackground);
  PROP(Ref<Text>, levelText);
  PROP(Ref<Node>, normalParent);
  PROP(Ref<Node>, premiumParent);
  // One template for each kind of reward that SetData can place, used for both tracks alike.
  PROP(PrefabOf<UICurrencyBattlePassItem>, currencyTemplate);
  PROP(PrefabOf<UIFragmentBattlePassItem>, fragmentTemplate);
  PROP(PrefabOf<UIEquipmentBattlePassItem>, equipmentTemplate);
  PROP(PrefabOf<UIBattlePassHeroItem>, heroTemplate);
  // Can be called repeatedly: it empties both lists and builds them anew. currentLevel decides the
  // colour alone; the cells look up their own state.
  void SetData(const DB_Battle_Pass_Model& level, int currentLevel);
};

class BattlePassRewardPanelController : public Panel<> {
 public:
  PROPS(BattlePassRewardPanelController, ScreenController)
  PROP(Ref<Node>, premiumKey);
  PROP(Ref<TileList>, scrollView);
  // Filled outside the scrolled list, with a level chosen from the scroll position.
  PROP(Ref<UIBattlePassRewardItem>, previewColumn);
  PROP(Ref<Text>, countdown);
  PROP(Ref<Node>, upgradeButton);
  // Just the horizontal share counts. This may come very often, so UpdateSpecialUI returns early
  // while the band is the same.
  ACTION(OnScrollValueChanged, Vec2 share) { UpdateSpecialUI(share.x); }
  ACTION(OnButtonShop);
  void propertiesSet() override;
  void showWaiting();  // the first level with something to take; else where the player is

 private:
  void UpdateSpecialUI(float share);
  void OnUpdateTimer();
  // The running one-second countdown; it is cancelled before another is started.
  JobHandle tick_;
  // The scroll band the preview shows, 0 to 10; -1 makes the next UpdateSpecialUI draw it whatever
  // the share.
  int previewed_ = -1;
};

// ---- Quests.
class UIRewardBattlePassQuest : public UICurrencyItem {  // experience
 public:
  PROPS(UIRewardBattlePassQuest, UICurrencyItem)
  using UICurrencyItem::SetData;
  // Changes the number and leaves the rest of the cell alone. The using line above keeps the
  // base's SetData overloads callable, which this one would hide.
  void SetData(int value) { _tmpQuantity->set(ToCurrencyString(value)); }
  // Keeps the base cell's reaction to a tap from running, as experience has nothing more to tell.
  void OnClick() override {}
};
// One quest row for both lists. SetData copies the id and the lock, and OnButtonClaim works from
// these copies, so SetData has to come first.
class BattlePassQuestItem : public Component {
 public:
  PROPS(BattlePassQuestItem, Component)
  PROP(Ref<NineSlice>, background);
  PROP(Ref<Text>, desc);
  PROP(Ref<ProgressBar>, progress);
  PROP(Ref<Text>, progressText);
  PROP(Ref<UIRewardBattlePassQuest>, reward);
  PROP(Ref<Node>, claim);
  PROP(Ref<Image>, claimFace);
  PROP(Ref<Text>, claimLabel);
  PROP(Ref<Node>, done);
  ACTION(OnButtonClaim);
  void SetData(const PassQuest& quest);

 protected:
  // Tells claimPassQuest which list the id belongs to, so a row has to be of the same kind as the
  // panel that makes it.
  virtual PassQuests which() const { return PassQuests::Daily; }

 private:
  // The row's id in its quest table; -1 before SetData.
  int quest_ = -1;
  // As of the last SetData; it decides whether a tap claims or explains the lock.
  bool isLocked_ = false;
};
// Needs no override, as the base already stands for the daily list.
class UIBattlePassDailyQuestItem : public BattlePassQuestItem {
 public:
  PROPS(UIBattlePassDailyQuestItem, BattlePassQuestItem)
};
class UIBattlePassWeeklyQuestItem : public BattlePassQuestItem {
 public:
  PROPS(UIBattlePassWeeklyQuestItem, BattlePassQuestItem)
  PassQuests which() const override { return PassQuests::Weekly; }
};
// Also the base of the weekly panel: propertiesSet asks which() for the list, so the same code
// fills both.
class BattlePassDailyQuestPanelController : public Panel<> {
 public:
  PROPS(BattlePassDailyQuestPanelController, ScreenController)
  PROP(Ref<Node>, questParent);
  // Typed by the common base, so that a weekly panel can hold a template of weekly rows.
  PROP(PrefabOf<BattlePassQuestItem>, questTemplate);
  void propertiesSet() override;

 protected:
  virtual PassQuests which() const { return PassQuests::Daily; }
};
class BattlePassWeeklyQuestPanelController : public BattlePassDailyQuestPanelController {
 public:
  PROPS(BattlePassWeeklyQuestPanelController, BattlePassDailyQuestPanelController)
  PassQuests which() const override { return PassQuests::Weekly; }
};

// The panels do not know each other; the window shows one at a time and forwards a refresh to
// those that are visible.
class BattlePassWindowController : public Window<> {
 public:
  PROPS(BattlePassWindowController, ScreenController)
  PROP(Ref<Image>, theme);
  PROP(Ref<Text>, levelText);
  PROP(Ref<ProgressBar>, progressBar);
  PROP(Ref<Text>, progressText);
  PROP(Ref<Node>, levelUpEffect);
  PROP(Ref<UITabView>, tabView);
  PROP(Ref<BattlePassRewardPanelController>, rewardPanel);
  PROP(Ref<BattlePassDailyQuestPanelController>, dailyPanel);
  PROP(Ref<BattlePassWeeklyQuestPanelController>, weeklyPanel);
  ACTION(OnButtonPurchase);
  ACTION(ButtonBack) { close(); }
  void created() override;
  void propertiesSet() override;
  void shown() override;
  void hiding() override;
  void OnTabChanged(int index);
  // Called for more than a redraw: quest rows and the level purchase use it to report progress,
  // and it is the place where a level-up is noticed.
  void UpdateProgressUI();

 private:
  void showLevelUp();
  // Both outlive hiding: tab_ is the tab to open again, and level_ is 0 until a level has been
  // shown, which keeps the first drawing from looking like a rise.
  int tab_ = 0, level_ = 0;  // the level that was shown last
};

// ---- What can be bought.
class BattlePassPurchasePopupController : public Popup<> {
 public:
  PROPS(BattlePassPurchasePopupController, ScreenController)
  PROP(Ref<Node>, buyButton1);
  PROP(Ref<Text>, priceText1);
  PROP(Ref<Node>, Plus);
  PROP(Ref<Node>, buyButton2);
  PROP(Ref<Text>, priceText2);
  PROP(Ref<Node>, Thanks2);  // lies under its button
  ACTION(OnButtonBattlePass1);
  ACTION(OnButtonBattlePass2);
  void created() override;
  void propertiesSet() override;
};

// CurrentLevel is the level at the moment the popup was asked for and does not follow later
// changes. The window hands over a callback that refreshes its own progress.
struct BattlePassPurchaseLevelPopupProperties {
  int CurrentLevel;
  std::function<void()> OnPurchaseSuccess;
};
struct BattlePassPurchaseLevelPopupSignal : Signal<BattlePassPurchaseLevelPopupProperties> {};

// Has templates for currency, fragments and equipment but, unlike the reward column, none for a
// hero.
class BattlePassPurchaseLevelPopupController : public Popup<BattlePassPurchaseLevelPopupProperties> {
 public:
  PROPS(BattlePassPurchaseLevelPopupController, ScreenController)
  PROP(int, pricePerLevel) = 500;
  PROP(Ref<AmountChooser>, amount);
  PROP(Ref<Text>, description);
  PROP(Ref<Text>, levelCount);
  PROP(Ref<Text>, priceText);
  PROP(Ref<Node>, rewardParent);
  PROP(PrefabOf<UICurrencyBattlePassItem>, currencyTemplate);
  PROP(PrefabOf<UIFragmentBattlePassItem>, fragmentTemplate);
  PROP(PrefabOf<UIEquipmentBattlePassItem>, equipmentTemplate);
  ACTION(ButtonBuy);
  void created() override;
  void propertiesSet() override;

 private:
  void UpdateUI(int levels);
};

// The dearer pass. At the last level it would bring no more than the other one.
bool isPassPlusOfUse();

}  // namespace Game
