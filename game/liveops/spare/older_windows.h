/*
 * Declares a daily quest window, a chest for quest points and two login popups. The chest and the
 * day cells are filled through SetData and keep what a later click needs. The calendar popup makes
 * its cells from a prefab and makes them anew after a claim.
 */
#pragma once
// The windows that the daily quests and the login calendar had before. Nothing opens them.
#include "engine/tree/schedule.h"
#include "game/save/records/daily_quest_prefs.h"
#include "game/save/records/login_prefs.h"
#include "game/tables/db_daily_quest.h"
#include "game/tables/db_gifts.h"
#include "game/ui/scene_screens.h"

namespace Game {

class DailyQuestWindowController : public Window<> {
 public:
  PROPS(DailyQuestWindowController, ScreenController)
  PROP(Ref<Node>, _btnBack);
  void created() override;
  // The back button is there from the end of the opening transition until hiding starts, so it
  // cannot be pressed during either.
  void transitionFinished() override { _btnBack->setActive(true); }
  void hiding() override { _btnBack->setActive(false); }
};

class UIDailyQuestBonus : public Component {  // a chest that opens; all that is in it is the player's
 public:
  PROPS(UIDailyQuestBonus, Component)
  PROP(Ref<Figure>, skeleton);
  PROP(Ref<Text>, points);
  PROP(std::string, _done) = "idle_Open";
  PROP(std::string, _open) = "attack";
  PROP(std::string, _stand_a) = "idle_Close";  // not yet
  PROP(std::string, _stand_b) = "idle_Close";  // it waits
  ACTION(ButtonClick);
  void SetData(const DB_Daily_Quest_Bonus_Model& model);

 private:
  PrefsV1::QuestBonusPrefs* chest() const;
  bool isReached() const;
  // Not owned: it points at the row given to SetData, which has to outlive the chest. Null until
  // then.
  const DB_Daily_Quest_Bonus_Model* model_ = nullptr;
};

class UIDailyLoginBase : public Component {  // a day
 public:
  PROPS(UIDailyLoginBase, Component)
  PROP(Ref<LocalizedText>, title);
  PROP(Ref<Image>, background);
  PROP(Sprite, spriteOn);
  PROP(Sprite, spriteOff);
  PROP(Ref<Node>, received);
  void SetData(const DB_Daily_Login_Model& row, const PrefsV1::DayLoginPrefs& day);
  void OnClicked();

 private:
  // Compared on a click with the day next in line.
  int day_ = 0;
};
class DailyLoginPopupController : public Popup<> {
 public:
  PROPS(DailyLoginPopupController, ScreenController)
  PROP(Ref<Node>, dayParent);
  PROP(PrefabOf<UIDailyLoginBase>, dayCell);
  // One node for the whole calendar, moved under the cell of the day that can be claimed.
  PROP(Ref<Node>, highlight);
  PROP(Ref<Image>, claimImage);
  PROP(Sprite, claimOn);
  PROP(Sprite, claimOff);
  PROP(Ref<Text>, countdown);
  ACTION(ButtonClaim);
  void propertiesSet() override;

 private:
  void showDays();
  void OnUpdateTimer();
  JobHandle tick_;
};
class DailyLoginX2PopupController : public Popup<> {
 public:
  PROPS(DailyLoginX2PopupController, ScreenController)
  PROP(Ref<Node>, x2Button);
  ACTION(watchVideo) {}
};

}  // namespace Game
