/*
 * Declares the mission window and the daily half of its contents. The window owns no quest data:
 * it switches between two panels and asks them to refresh. The daily panel makes a cell for each
 * quest from a template, while its chests are fixed cells placed in the scene. Cells remember
 * which record they show, and the records themselves stay in the player's save.
 */
#pragma once
// The quests of the day with their chests, and the achievements on a second page.
#include "engine/tree/schedule.h"
#include "game/liveops/achievement_window.h"
#include "game/save/records/daily_quest_prefs.h"
#include "game/tables/db_daily_quest.h"
#include "game/ui/ui_tab_view.h"

namespace Game {

class DailyQuestPanelController;

class UIDailyQuestObject : public Component {
 public:
  PROPS(UIDailyQuestObject, Component)
  PROP(Ref<LocalizedText>, _tmpDesc);
  PROP(Ref<Text>, _tmpPoint);
  PROP(Ref<Image>, _imgIcon);
  PROP(Ref<ProgressBar>, _sliderProgress);
  PROP(Ref<Text>, _tmpProgress);
  PROP(Ref<UICurrencyItem>, _uiCurrencyItem);
  PROP(Ref<Text>, _tmpStatus);
  PROP(Ref<Image>, _imgClaim);
  PROP(Ref<Node>, _claim);
  PROP(Ref<Node>, _completed);
  ACTION(ButtonClaim);
  // May change the status of the quest it is given. The column picks both the goal and the reward,
  // and the quest must have a table row.
  void SetData(PrefsV1::QuestPrefs& quest, int column);

 private:
  std::string quest_;
  int column_ = 0;
};

class UIDailyQuestBonusRewardItem : public UICurrencyItem {  // a chest, which shows what is in it
 public:
  PROPS(UIDailyQuestBonusRewardItem, UICurrencyItem)
  PROP(Ref<Node>, _claim);
  PROP(Ref<Node>, _completed);
  using UICurrencyItem::SetData;
  // The using line above keeps the one-argument SetData of the base callable, which this overload
  // would otherwise hide.
  void SetData(int chest, const PrefsV1::CurrencyPrefs& prefs);
  void OnClick() override;
  void OnClaim();

 private:
  // Until SetData gives an index no saved chest is found, and a tap does what it does on a plain
  // currency cell.
  int chest_ = -1;
};

class DailyQuestPanelController : public Panel<> {
 public:
  PROPS(DailyQuestPanelController, ScreenController)
  using Chests = std::vector<Ref<UIDailyQuestBonusRewardItem>>;
  PROP(Ref<ScrollView>, _scroll);
  PROP(Ref<Text>, _tmpTimer);
  PROP(Ref<Text>, pointsText);
  PROP(Ref<Node>, _parentContent);
  PROP(PrefabOf<UIDailyQuestObject>, _dailyQuestItemTemplate);
  PROP(Ref<ProgressBar>, _progressBar);
  // Ordered by chest id: position 0 shows bonus 0.
  PROP(Chests, _bonusRewards);
  void propertiesSet() override;
  void RefreshUI();         // in the order of what can be claimed
  void UpdateQuestBonus();  // opens the chests that the claimed points have reached

 private:
  void OnUpdateTimer();
  // Kept so that the old timer can be cancelled before a new one is started.
  JobHandle tick_;
};

class MissionWindowController : public Window<> {
 public:
  PROPS(MissionWindowController, ScreenController)
  PROP(Ref<Node>, _btnBack);
  PROP(Ref<UITabView>, _tabview);
  PROP(Ref<DailyQuestPanelController>, _panelDailyQuest);
  PROP(Ref<AchievementPanelController>, _panelAchievement);
  void created() override;
  void propertiesSet() override;
  // A fresh opening begins at the daily quests; coming back from another screen keeps the page
  // that was open.
  void shown() override {
    if (!isReturn()) _tabview->SetIndex(0);
  }
  void transitionFinished() override { _btnBack->setActive(true); }
  void hiding() override { _btnBack->setActive(false); }
  void OnTabviewChanged(int index);
};

}  // namespace Game
