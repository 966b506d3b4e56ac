/*
 * Declares the screens of a timed summon event: an icon, a window with three panels behind tabs,
 * and a popup that sells tickets. The window refers to its tab view and panels and hears of a
 * switch as a tab index. The icon and the overview panel each have a timer callback of their own.
 * Quests and bonuses appear as small item components that get their content through SetData: quest
 * items come from a prefab, while bonus items are listed in the machine panel.
 */
#pragma once
// The summon event: the server tells who its guest is and how long it lasts. The icon on the home scene keeps it going, and
// the window is open only meanwhile.
#include "game/save/records/event_summon_prefs.h"
#include "game/tables/db_event_summon.h"
#include "game/tables/db_shop.h"
#include "game/ui/claim_button.h"
#include "game/ui/currency_item.h"
#include "game/ui/hero_item.h"
#include "game/ui/routes.h"
#include "game/ui/ui_tab_view.h"

namespace Game {

class UISummonEventIcon : public Component {
 public:
  PROPS(UISummonEventIcon, Component)
  PROP(Ref<Text>, label);
  ACTION(OnClickEvent);
  void firstFrame() override;

 private:
  void lookForEvent();
  void OnUpdateTimer();
  bool isKnown_ = false;  // the server has told of an event
};

// ---- The three pages.
class EventSummonOverviewPanelController : public Panel<> {  // when it ends, and its pack
 public:
  PROPS(EventSummonOverviewPanelController, ScreenController)
  PROP(Ref<Image>, guest);
  PROP(Ref<Text>, dates);
  PROP(Ref<Text>, countdown);
  PROP(Ref<Node>, rewardGroup);
  PROP(Ref<UISpecialTicketItem>, ticketReward);
  PROP(Ref<UICurrencyItem>, reward1);
  PROP(Ref<UICurrencyItem>, reward2);
  PROP(Ref<Text>, limitText);
  PROP(Ref<Node>, buyButton);
  PROP(Ref<Text>, priceText);
  ACTION(OnBtnBuy);
  void created() override;
  void propertiesSet() override;

 private:
  void showLimit();
  void OnUpdateTimer();
};

class UIEventSummonQuestItem : public Component {
 public:
  PROPS(UIEventSummonQuestItem, Component)
  PROP(Ref<NineSlice>, background);
  PROP(Ref<LocalizedText>, desc);
  PROP(Ref<ProgressBar>, progress);
  PROP(Ref<Text>, progressText);
  PROP(Ref<UISpecialTicketItem>, reward);
  PROP(Ref<Node>, claim);
  PROP(Ref<Image>, claimFace);
  PROP(Ref<Text>, claimLabel);
  PROP(Ref<Node>, done);
  ACTION(OnButtonClaim);
  // Takes the id alone, so the text, progress and reward have to be looked up from it. The bonus
  // item further down is handed its record instead.
  void SetData(int questId);

 private:
  // Starts at -1 rather than 0, so an item without a quest can be told from one that shows quest
  // 0.
  int quest_ = -1;
};
class EventSummonQuestPanelController : public Panel<> {
 public:
  PROPS(EventSummonQuestPanelController, ScreenController)
  PROP(Ref<Image>, banner);
  // The last quest shows its reward as a UIFragmentItem, while UIEventSummonQuestItem has a ticket
  // item for that, so the panel carries a separate set of fields for it.
  PROP(Ref<UIFragmentItem>, lastReward);
  PROP(Ref<Text>, lastDesc);
  PROP(Ref<ProgressBar>, lastProgress);
  PROP(Ref<Text>, lastProgressText);
  PROP(Ref<Node>, lastClaim);
  PROP(Ref<Image>, lastClaimFace);
  PROP(Ref<Text>, lastClaimLabel);
  PROP(Ref<Node>, lastDone);
  PROP(Ref<Node>, questParent);
  PROP(PrefabOf<UIEventSummonQuestItem>, questTemplate);
  ACTION(OnBtnLastQuest);
  void propertiesSet() override;

 private:
  void showLast();
};

class UIEventSummonBonusItem : public Component {  // for many summons
 public:
  PROPS(UIEventSummonBonusItem, Component)
  PROP(bool, _viewable) = true;
  PROP(int, index) = 0;
  PROP(Ref<Image>, _imgBg);
  PROP(Ref<Image>, _imgArt);
  PROP(Ref<Image>, _imgFrame);
  PROP(Ref<Image>, _imgIco);
  PROP(Ref<Text>, _tmpQuantity);
  PROP(Ref<Node>, claim);
  PROP(Ref<Node>, completed);
  virtual void OnClick();
  // The bonus comes by non-const reference, so the item may change the record itself, and a
  // temporary cannot be passed.
  virtual void SetData(PrefsV1::EventSummonBonusPrefs& bonus, std::shared_ptr<PrefsV1::HeroFragmentPrefs> fragments);
  void firstFrame() override;

 private:
  // A raw pointer keeps nothing alive: the record must outlive the item or be set anew, and moving
  // it, as a growing vector does, would leave this dangling. The shared pointer to the fragments
  // does hold its record.
  PrefsV1::EventSummonBonusPrefs* bonus_ = nullptr;
  std::shared_ptr<PrefsV1::HeroFragmentPrefs> fragments_;
};
class EventSummonMachinePanelController : public Panel<> {
 public:
  PROPS(EventSummonMachinePanelController, ScreenController)
  PROP(std::vector<Ref<UIEventSummonBonusItem>>, bonusItems);
  PROP(Ref<Image>, eventArt);
  PROP(Ref<Text>, note);
  PROP(Ref<ProgressBar>, progressBar);
  PROP(Ref<Text>, countText);
  PROP(Ref<Text>, ticketCost1);
  PROP(Ref<Text>, ticketCost10);
  PROP(Ref<Text>, gemCost1);
  PROP(Ref<Text>, gemCost10);
  ACTION(OnBtnTicket1) { summon(0, false); }
  ACTION(OnBtnTicket10) { summon(1, false); }
  ACTION(OnBtnGem1) { summon(0, true); }
  ACTION(OnBtnGem10) { summon(1, true); }
  void propertiesSet() override;

 private:
  // All four buttons end here. costId is a position and not a number of summons: 0 stands for the
  // single summon and 1 for the ten, so OnBtnGem10 calls summon(1, true).
  void summon(int costId, bool forGems);
};

class EventSummonWinowController : public Window<> {
 public:
  PROPS(EventSummonWinowController, ScreenController)
  PROP(Ref<UITabView>, tabView);
  PROP(Ref<EventSummonOverviewPanelController>, overviewPanel);
  PROP(Ref<EventSummonQuestPanelController>, questPanel);
  PROP(Ref<EventSummonMachinePanelController>, machinePanel);
  ACTION(OnBtnBack) { close(); }
  ACTION(OnBtnRule);
  void created() override;
  void propertiesSet() override;
  void OnTabChanged(int index);

 private:
  int tab_ = 0;
  // A string of its own, so it keeps its value when the event's guest changes while the window is
  // open.
  std::string guest_;  // whom it was opened for
};

// ---- Tickets for money, while there is an event that takes them.
class EventSummonPurchasePopupController : public Popup<> {
 public:
  PROPS(EventSummonPurchasePopupController, ScreenController)
  PROP(Ref<Text>, label1);
  PROP(Ref<UISpecialTicketItem>, ticket1);
  PROP(Ref<Text>, price1);
  PROP(Ref<Text>, label10);
  PROP(Ref<UISpecialTicketItem>, ticket10);
  PROP(Ref<Text>, price10);
  ACTION(OnBtnBuy1);
  ACTION(OnBtnBuy10);
  void propertiesSet() override;
};

}  // namespace Game
