/*
 * Shows three countdowns: to midnight, to the end of the season and to new goods in the shop. Each
 * works out what is left from the clock at every tick instead of counting down, so a late tick
 * does no harm. After scheduling its job each ticks once by hand, so the text need not wait for
 * the first period.
 */
#include "game/tournament/countdown.h"
#include "game/save/game_data.h"
#include "game/save/records/tournament_shop_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_tournament_shop.h"

namespace Game {
REGISTER(TournamentCoolDownTimeMain)
REGISTER(TournamentCoolDownTime)
REGISTER(TournamentTimeCoolDownInShop)

static std::string clockText(const char* form, int a, int b, int c) {
  char text[32];
  std::snprintf(text, sizeof text, form, a, b, c);
  return text;
}
// 18753 gives 5, 12 and 33. Whole days are dropped.
std::string hoursText(int s) { return clockText("%02dh:%02dm:%02ds", s / 3600 % 24, s > 60 ? s / 60 % 60 : 0, s % 60); }
// 93900 gives 1, 2 and 5; 45 shows as one minute, not as none.
std::string daysText(int s) {
  return clockText("%02dd:%02dh:%02dm", s / 86400 % 1000, s / 3600 % 24, s > 60 ? s / 60 % 60 : 1);
}

static JobHandle eachSecond(std::function<void()> tick, Component* owner, float period = 1) {
  return schedule({.seconds = period, .period = period, .realTime = true, .whileActive = true}, std::move(tick), owner);
}

// ---- Midnight.
void TournamentCoolDownTimeMain::Init() {
  // Rounded up, so that 0.4 seconds still show as one.
  auto tick = [this] { txtTimeCoolDown->set(hoursText(int(std::ceil(secondsToMidnightAfter(utcNow()))))); };
  ticking_.cancel();
  ticking_ = eachSecond(tick, this);
  tick();
}

// ---- The season.
void TournamentCoolDownTime::show(bool time, bool canClaim) {
  txtTimeCoolDown->node().setActive(time);
  objButtonClaim->node().setActive(true);
  objButtonClaim->interactable = canClaim;
  objButtonReceived->setActive(false);
}
void TournamentCoolDownTime::Hide() {
  ticking_.cancel();
  show(false, false);
}
void TournamentCoolDownTime::HideButtonClaimWhenReceiveReward() {
  Hide();
  // Comes after Hide, which shows the button, though locked.
  objButtonClaim->node().setActive(false);
}
void TournamentCoolDownTime::Init(const SeasonReward& reward) {
  ticking_.cancel();
  // 1 can be claimed now and 0 starts the count; another id leaves the button locked. Until the
  // server gives a readable answer the time stays hidden.
  show(false, reward.rewardID == 1);
  if (reward.rewardID != 0) return;
  requestServer->GetTimeEndSeasonFromServer([this](bool isAnswered, const std::string& body) {
    if (auto left = isAnswered ? readSeasonEnd(body) : std::nullopt) count(*left);
  });
}
void TournamentCoolDownTime::count(int seconds) {
  end_ = utcNow().plusSeconds(seconds);
  show(true, false);
  auto tick = [this] {
    int left = int(std::ceil(utcNow().secondsUntil(end_)));
    txtTimeCoolDown->set(daysText(left));
    if (left > 0) return;
    ticking_.cancel();
    show(false, true);
  };
  // The job is stored before the first tick: with nothing left, that tick cancels it and opens the
  // claim at once. The other way round, a job would start after the end.
  ticking_ = eachSecond(tick, this);
  tick();
}

// ---- The shop.
void TournamentTimeCoolDownInShop::Init(std::function<void()> atEnd) {
  // Set before the first tick, which may already need it.
  callBack_ = std::move(atEnd);
  ticking_.cancel();
  ticking_ = eachSecond([this] { tick(); }, this, 10);
  tick();
}
void TournamentTimeCoolDownInShop::tick() {
  auto& stock = *player().tournamentShopData;
  DateTime made = DateTime::fromBinary(stock.time);
  double age = made.secondsUntil(utcNow());
  // With a timeRefresh of 86400 and an age of 80000, 6400 seconds are left, shown as 00d:01h:46m.
  double left = age < 0 ? secondsToMidnightAfter(made)  // the clock was set back
                        : tables().DB_ItemTournamentShop->timeRefresh - age;
  if (left > 0) return txtTimeCoolDown->set(daysText(int(left)));
  // The copy is called because the callback may replace or clear callBack_. While the stock stays
  // old, each tick calls it again.
  if (auto then = callBack_) then();
}
void TournamentTimeCoolDownInShop::disabled() {
  ticking_.cancel();
  callBack_ = nullptr;
}

}  // namespace Game
