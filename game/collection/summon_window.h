/*
 * Splits summoning into a page base, two thin pages and the window that holds them. The base owns
 * buttons, labels and countdown, and learns from the virtual pool() which heroes and prices it
 * deals with. Purchases run through its private pull(), so subclasses cannot bypass the checks
 * there. The window remembers the chosen tab and passes it to the tab view whenever it is shown.
 */
#pragma once
// Where heroes are summoned: a page for each pool. The lists of chances, the scrolls for gems and the new heroes have popups
// of their own.
#include "engine/tree/schedule.h"
#include "game/collection/hero_cards.h"
#include "game/collection/summon.h"
#include "game/ui/scene_screens.h"
#include "game/ui/ui_tab_view.h"

namespace Game {

class SummonPanelController : public Panel<> {
 public:
  PROPS(SummonPanelController, ScreenController)
  PROP(Ref<Text>, scroll1Label);
  PROP(Ref<Text>, scroll10Label);
  PROP(Ref<Text>, gem1Label);
  PROP(Ref<Text>, gem10Label);
  PROP(Ref<Text>, timerLabel);
  ACTION(OnBtnScroll1);
  // Amount and payment are fixed for these three buttons; the single scroll button has its own
  // body because it may be free or part of the lesson.
  ACTION(OnBtnScroll10) { pull(10, SummonPay::Scrolls); }
  ACTION(OnBtnGem1) { pull(1, SummonPay::Gems); }
  ACTION(OnBtnGem10) { pull(10, SummonPay::Gems); }
  void created() override;
  void propertiesSet() override;
  void shown() override;
  // Counterpart of shown(), which starts the job anew each time.
  void hiding() override { jobTimer.cancel(); }
  void OnUpdateTimer();

 protected:
  virtual const HeroSummons& pool() const = 0;
  bool isInFront() const;  // nothing covers the window: a second finger buys nothing more

 private:
  void pull(int count, SummonPay pay);
  void report(int count, SummonPay pay);
  void showLabels();
  JobHandle jobTimer;
};
class SummonNormalPanelController : public SummonPanelController {
 public:
  PROPS(SummonNormalPanelController, SummonPanelController)
  PROP(Ref<Node>, tenthNote);
  PROP(Ref<LocalizedText>, tenthText);
  void propertiesSet() override;

 private:
  const HeroSummons& pool() const override { return normalSummons; }
};
// Passes itself to the tier views as a SummonBonusPanel, through which ClaimBonus() can be called.
class SummonPremiumPanelController : public SummonPanelController, public SummonBonusPanel {
 public:
  PROPS(SummonPremiumPanelController, SummonPanelController)
  PROP(Ref<Text>, bonusText);
  PROP(Ref<Text>, threshold1);
  PROP(Ref<Text>, threshold2);
  PROP(Ref<Text>, threshold3);
  PROP(Ref<ProgressBar>, bonusBar);
  // The three views pair with threshold1 to threshold3 by position.
  PROP(Ref<UIFragmentPremiumSummon>, _bonus1);
  PROP(Ref<UIFragmentPremiumSummon>, _bonus2);
  PROP(Ref<UIFragmentPremiumSummon>, _bonus3);
  void propertiesSet() override;
  void ClaimBonus(std::shared_ptr<PrefsV1::HeroFragmentPrefs> fragments, int index) override;

 private:
  const HeroSummons& pool() const override { return premiumSummons; }
};

class SummonWindowController : public Window<> {
 public:
  PROPS(SummonWindowController, ScreenController)
  PROP(std::vector<Sprite>, backgrounds);
  PROP(Ref<Image>, background);
  PROP(Ref<Figure>, decoration);
  PROP(Ref<UITabView>, tabView);
  PROP(Ref<SummonNormalPanelController>, _panelNormal);
  PROP(Ref<SummonPremiumPanelController>, _panelPremium);
  PROP(Ref<Node>, backButton);
  PROP(Ref<Node>, _summon1);
  ACTION(ButtonNormalAddMore);
  ACTION(ButtonPremiumAddMore);
  ACTION(ButtonGemAddMore);
  ACTION(ButtonAddMore);
  ACTION(OnButtonChance);
  void created() override;
  void propertiesSet() override;
  void shown() override { tabView->SetIndex(_currentTabIndex); }
  void OnTabChanged(int index);

 private:
  // 0 is the normal page and 1 the premium one; OnTabChanged() is the only writer and refuses
  // other values.
  int _currentTabIndex = 0;
};

}  // namespace Game
