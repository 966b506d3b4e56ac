#pragma once
// The achievements: each category with the step that the player is at. They have a page beside the daily quests, and a
// window.
#include "game/save/records/achievement_prefs.h"
#include "game/ui/currency_item.h"
#include "game/ui/scene_screens.h"

namespace Game {

class UIAchievementItem : public Component {
 public:
  PROPS(UIAchievementItem, Component)
  PROP(Ref<Text>, _tmpName);
  PROP(Ref<Text>, _tmpDesc);
  PROP(Ref<ProgressBar>, _slider);
  PROP(Ref<Text>, _tmpProgress);
  PROP(Ref<UICurrencyItem>, _uiCurrencyItem);
  PROP(Ref<Text>, _tmpStatus);
  PROP(Ref<Image>, _imgClaim);
  PROP(Ref<Node>, _claim);
  PROP(Ref<Node>, _completed);
  ACTION(ButtonClaim);
  void SetData(PrefsV1::AchievementElementPrefs& category);

 private:
  std::string category_;
};
// One cell a category: what can be claimed first, then what is nearest to its goal.
void showAchievements(Node& list, const PrefabOf<UIAchievementItem>& cell);

class AchievementPanelController : public Panel<> {
 public:
  PROPS(AchievementPanelController, ScreenController)
  PROP(Ref<ScrollView>, _scroll);
  PROP(Ref<Node>, _parentContent);
  PROP(PrefabOf<UIAchievementItem>, _achievementItemTemplate);
  void RefreshUI();
};

class AchievementWindowController : public Window<> {
 public:
  PROPS(AchievementWindowController, ScreenController)
  PROP(Ref<Node>, _parentContent);
  PROP(PrefabOf<UIAchievementItem>, _achievementItemTemplate);
  void propertiesSet() override { showAchievements(*_parentContent, _achievementItemTemplate); }
};

}  // namespace Game
