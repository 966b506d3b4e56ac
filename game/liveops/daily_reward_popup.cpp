/*
 * Shows the login calendar and hands out the gift of its last day. Opening the calendar unlocks a
 * new day, and UpdateUI then builds one cell per day from the saved entry and its table row. Its
 * claim button gives nothing by itself: it opens the confirm popup with the row and claimLoginDay
 * as the callback. That popup settles the number of copies, one or two, by VIP level or a watched
 * ad, and calls back. claimLoginDay checks again that a day waits, so a second call for the same
 * day returns false once it is marked as received.
 */
#include "game/liveops/daily_reward_popup.h"
#include "engine/globals/random.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/core/random_utils.h"
#include "game/progression/battle_pass_controller.h"
#include "game/progression/daily_quest_controller.h"
#include "game/save/game_data.h"
#include "game/save/new_day.h"
#include "game/save/records/login_prefs.h"
#include "game/save/records/vip_prefs.h"
#include "game/services/ads.h"
#include "game/services/firebase_handler.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/colours.h"
#include "game/ui/countdown.h"
#include "game/ui/notification_badge.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(UIDailyRewardItem)
REGISTER(UIDailyRewardHero)
REGISTER(UIDailyRewardFragment)
REGISTER(DailyRewardPopupController)
REGISTER(DailyRewardConfirmPopupController)
OPENS(DailyRewardConfirmPopupSignal, ScreenIds::DAILY_REWARD_CONFIRM_POPUP, inHome)

static PrefsV1::DailyLoginPrefs& calendar() { return *player().DailyLoginPrefs; }
// DayNumber counts from 0 and is the key of the table; what the player reads is one higher.
static const DB_Daily_Login_Model& rowOf(const PrefsV1::DayLoginPrefs& day) {
  return tables().DB_Daily_Login->Get(day.DayNumber);
}
// Looks at the last day alone; an earlier day left unclaimed does not count as waiting.
static bool isDayWaiting() {
  auto& day = calendar().GetLastDay();
  return day.IsUnlock && !day.IsRewarded;
}

// The day is marked as received before the rewards, the badge and the log are dealt with, so
// whatever these signals set off finds it already claimed.
bool claimLoginDay(int copies) {
  if (!isDayWaiting()) return false;
  auto& day = calendar().GetLastDay();
  auto& line = rowOf(day).Reward;
  // Copied before Receive, so the log below does not depend on what that leaves in the entry.
  int number = day.DayNumber;
  calendar().Receive(day);
  sound().play("login_gift");
  BattlePassController::Instance().DailyLogin(1);
  // Two copies are two equal lines, not one with a doubled amount: 50 of a currency taken twice
  // gives two lines of 50.
  signal<RewardPopupSignal>().dispatch(std::vector<RewardLine>(std::size_t(copies), line));
  signal<NotificationBadgeSignal>().dispatch("badge_daily_login");
  auto& log = *FirebaseHandler::Instance();
  // Each copy is logged by itself, so the amounts add up to what was given. The source counts days
  // from 1 and the completed day from 0: the first day logs "Day 1" here and "0" below.
  for (int i = 0; i < copies; i++)
    log.RewardSource(LocationKey::Daily_Login, "Day " + std::to_string(number + 1), line->CurrencyTag, line->Amount);
  log.DailyRewardComplete(std::to_string(number));
  return true;
}

// ---- A day.
void UIDailyRewardBase::SetData(const DB_Daily_Login_Model& row, const PrefsV1::DayLoginPrefs& day) {
  dayText->set(std::to_string(day.DayNumber + 1));
  vipBand->setActive(row.Vip > 0);
  vipText->set("VIP" + std::to_string(row.Vip) + "\nx2");
  completedCheck->setActive(day.IsRewarded);
  availableMark->setActive(day.IsUnlock && !day.IsRewarded);
  // The name has to be set before showReward, because the hero cell may replace it with a coloured
  // one.
  nameText->set(rewardName(*row.Reward));
  showReward(*row.Reward);
}
void UIDailyRewardItem::showReward(const DB_Reward_Model_Base& line) { reward->SetData({line.CurrencyTag, line.Amount}); }
void UIDailyRewardHero::showReward(const DB_Reward_Model_Base& line) {
  auto hero = heroOf(line);
  // Without a hero the cell keeps the plain name that SetData has just written.
  if (!hero) return;
  reward->SetData(hero);
  // Just these two rarities colour the name; the others keep the text from rewardName.
  bool isMagic = hero->RarityType == RarityType::Magic, isEpic = hero->RarityType == RarityType::Epic;
  if (isMagic || isEpic) nameText->set(coloured(Colours::HEX(isMagic ? ColorName::Lime : ColorName::Aqua), hero->Name));
}
void UIDailyRewardFragment::showReward(const DB_Reward_Model_Base& line) {
  // fillCell normally gets makers of new cells; this one returns the cell that is already in
  // place, so it is filled instead.
  struct {
    UIFragmentItem& cell;
    UIFragmentItem& fragment() { return cell; }
  } cells{*reward};
  fillCell(line, cells);
}

// ---- The calendar.
void DailyRewardPopupController::created() {
  // A hidden calendar needs no redraw, as propertiesSet builds it anew when it is opened.
  signal<NewDaySignal>().add(this, [this] {
    if (isVisible()) UpdateUI();
  });
}
void DailyRewardPopupController::propertiesSet() {
  // Unlocking comes first: the badge and the cells below are to reflect the day that has just
  // opened.
  calendar().UnlockNewDay();
  signal<NotificationBadgeSignal>().dispatch("badge_daily_login");
  UpdateUI();
  // Ends the timer of an earlier opening, so that a single one runs.
  tick_.cancel();
  tick_ = schedule({.period = 1, .whileActive = true}, [this] { OnUpdateTimer(); }, this);
}
void DailyRewardPopupController::UpdateUI() {
  auto& days = calendar().DayLoginPrefs;
  dayParent->destroyChildren();
  for (auto& day : days) {
    auto& row = rowOf(day);
    // Numbers 6, 13, 20 and so on are special, the 7th, 14th and 21st day as shown.
    bool isSpecial = (day.DayNumber + 1) % 7 == 0;
    auto tag = row.Reward->CurrencyTag;
    // Picks a template by kind and then by special day. Whatever is neither hero nor fragment
    // takes a currency cell.
    auto& cell = tag == EnumCurrency::Hero       ? isSpecial ? heroSpecialCell : heroCell
                 : tag == EnumCurrency::Fragment ? isSpecial ? fragmentSpecialCell : fragmentCell
                 : isSpecial                     ? currencySpecialCell
                                                 : currencyCell;
    cell.make(*dayParent).SetData(row, day);
  }
  auto collected = std::count_if(days.begin(), days.end(), [](auto& day) { return day.IsUnlock && day.IsRewarded; });
  progressText->set(translate("Common/daily_checkin_progress") + " " +
                    coloured("#80FF00", std::to_string(collected) + "/" + std::to_string(days.size())));
  // Changes the picture alone; a tap still arrives when it is off, and ButtonClaim then ignores
  // it.
  claimImage->sprite = AtlasManager::Instance().GetBaseButtonIcon(isDayWaiting() ? "on" : "off");
  OnUpdateTimer();
}
void DailyRewardPopupController::OnUpdateTimer() {
  double seconds = secondsToMidnightAfter(calendar().GetLastLoginDateTime());
  // The time to the next gift appears only after today's has been taken, and goes away once it has
  // run out.
  countdown->node().setActive(!isDayWaiting() && seconds > 0);
  countdown->set(translate("Common/daily_next_reward_in") + ": " + Game::countdown(seconds, Hours));
}
void DailyRewardPopupController::ButtonClaim() {
  // The popup gets a pointer to the table's row, and claimLoginDay is passed on without being
  // called, so closing the popup leaves the day waiting.
  if (isDayWaiting()) signal<DailyRewardConfirmPopupSignal>().dispatch({&rowOf(calendar().GetLastDay()), claimLoginDay});
}

// ---- Once or twice?
void DailyRewardConfirmPopupController::propertiesSet() {
  auto& row = *properties().Database;
  // The popup is reused, so the cell of an earlier reward is switched off before fillCell switches
  // on the one it needs.
  for (Component* cell : std::initializer_list<Component*>{currencyReward, heroReward, fragmentReward})
    cell->node().setActive(false);
  struct {
    DailyRewardConfirmPopupController& popup;
    UICurrencyItem& currency() { return switchedOn(popup.currencyReward); }
    UIHeroItem& hero() { return switchedOn(popup.heroReward); }
    UIFragmentItem& fragment() { return switchedOn(popup.fragmentReward); }
  } cells{*this};
  fillCell(*row.Reward, cells);

  // A VIP day has a single claim button, and the level decides the amount. Another day offers the
  // ad first, and the way to decline appears later.
  bool isVipDay = row.Vip > 0;
  claimButton->setActive(isVipDay);
  claimX2Button->setActive(!isVipDay);
  noThanksButton->setActive(false);
  // A wait left over from an earlier opening could otherwise bring up the decline button too soon,
  // or on a VIP day.
  stopRoutines();
  if (!isVipDay) start(DisplayNoThanks());
}
Routine DailyRewardConfirmPopupController::DisplayNoThanks() {
  co_await Seconds(generalRandom().range(1.f, 2.f));
  noThanksButton->setActive(true);
}
void DailyRewardConfirmPopupController::ButtonClaim() {
  // Both values are taken out before close(), so the claim does not rely on the closed popup's
  // properties.
  int vip = properties().Database->Vip;
  auto claim = properties().OnClaimSuccess;
  close();
  // On a day with Vip 3, a player of level 3 gets two copies and one of level 2 gets one. A day
  // with Vip 0 gives one at any level.
  claim(vip > 0 && player().VipPrefs->Level >= vip ? 2 : 1);
}
void DailyRewardConfirmPopupController::ButtonClaimX2() {
  // The ad may outlast the popup, so the callback owns a copy of claim and reaches the popup
  // through a tested Ref. The gift is paid even if the popup has gone.
  App::IronSource->ShowRewardedAd(Placement::DAILY_REWARD, [self = Ref<DailyRewardConfirmPopupController>(this),
                                                            claim = properties().OnClaimSuccess](bool earned) {
    if (self && self->isVisible()) self->close();
    // An ad that was not earned ends here with nothing claimed, so the day can still be taken from
    // the calendar.
    if (!earned) return toast("Notification/show_reward_ad_failed");
    DailyQuestController::Instance().WatchAds();
    claim(2);
    toast("Notification/show_reward_ad_successful");
  });
}

}  // namespace Game
