#pragma once
// What is left until midnight, until the season ends, until the shop unpacks new goods. They tick in real time while seen.
#include "engine/globals/time.h"
#include "engine/tree/schedule.h"
#include "engine/ui/ui.h"
#include "game/tournament/request_server.h"

namespace Game {

std::string hoursText(int seconds);  // "05h:12m:33s"; in the last minute only the seconds count
std::string daysText(int seconds);   // "01d:02h:05m"; the last minute is one

class TournamentCoolDownTimeMain : public Component {  // to the new maze
 public:
  PROPS(TournamentCoolDownTimeMain, Component)
  PROP(Ref<Text>, txtTimeCoolDown);
  void Init();

 private:
  JobHandle ticking_;
};

// The season's end, and its reward: counting, waiting to be claimed, or not known yet.
class TournamentCoolDownTime : public Component {
 public:
  PROPS(TournamentCoolDownTime, Component)
  PROP(Ref<Text>, txtTimeCoolDown);
  PROP(Ref<Button>, objButtonClaim);
  PROP(Ref<Node>, objButtonReceived);
  PROP(Ref<RequestServer>, requestServer);
  void Init(const SeasonReward& reward);
  void Hide();                              // while the server is asked
  void HideButtonClaimWhenReceiveReward();  // it has been paid

 private:
  void show(bool time, bool canClaim);
  void count(int seconds);
  DateTime end_;
  JobHandle ticking_;
};

class TournamentTimeCoolDownInShop : public Component {
 public:
  PROPS(TournamentTimeCoolDownInShop, Component)
  PROP(Ref<Text>, txtTimeCoolDown);
  void Init(std::function<void()> atEnd);
  void disabled() override;

 private:
  void tick();
  std::function<void()> callBack_;
  JobHandle ticking_;
};

}  // namespace Game
