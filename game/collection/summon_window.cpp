/*
 * Sells hero pulls on two pages, one for each pool, and switches between them by tab. The buttons
 * lead to pull(), which checks that the window is in front and the bag has room, lets the pool
 * take payment and make the heroes, and then reports them and dispatches the reward popup. The
 * first lesson is the exception: it grants a fixed hero and goes round the pool's own pull. Labels
 * are set when a page gets its properties and on a new day, while a job that runs as long as the
 * page is shown counts down to the next free pull. The premium page also keeps a bonus bar with
 * tiers to claim.
 */
#include "game/collection/summon_window.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/collection/quick_buy_summon_ticket_popup.h"
#include "game/collection/summon_reward_popup.h"
#include "game/core/global.h"
#include "game/core/string_extensions.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/save/new_day.h"
#include "game/services/firebase_handler.h"
#include "game/tables/keys/script_tutorial.h"
#include "game/ui/colours.h"
#include "game/ui/navigation_controller.h"
#include "game/ui/notification_badge.h"
#include "game/ui/routes.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/not_enough_popup.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(SummonNormalPanelController)
REGISTER(SummonPremiumPanelController)
REGISTER(SummonWindowController)

// ---- The pages.
void SummonPanelController::created() {
  signal<NewDaySignal>().add(this, [this] { showLabels(); });  // the free pull may be back
}
void SummonPanelController::propertiesSet() {
  player().HeroSummonsPrefs->settleNext(pool().isPremium);  // before the first pull: starting the game anew changes nothing
  player().SaveSoon();
  showLabels();
}
void SummonPanelController::shown() {
  jobTimer = schedule({.period = 1, .realTime = true}, [this] { OnUpdateTimer(); }, this);
  // The job's period is a second, so this call fills the countdown at once.
  OnUpdateTimer();
}
void SummonPanelController::showLabels() {
  std::string summon = translate("Summon_Window/summon");
  auto price = [&](std::string_view icon, int amount) {
    return summon + " <size=48><sprite name=" + std::string(icon) + "></size> " + ToCurrencyString(amount);
  };
  bool isFree = pool().isFree();
  scroll1Label->set(isFree ? translate("Summon_Window/summon_free") : price(pool().scrollIcon, 1));
  scroll10Label->set(price(pool().scrollIcon, 10));
  gem1Label->set(price("ico_gem", pool().gemsForOne));
  gem10Label->set(price("ico_gem", pool().gemsForTen));
  // Cleared here because OnUpdateTimer() returns early while a pull is free and would leave the
  // old countdown standing.
  if (isFree) timerLabel->set("");
}
void SummonPanelController::OnUpdateTimer() {
  if (pool().isFree()) return;
  double left = pool().secondsToFree();
  // Below 3600 seconds an hour field of "00:" is put in front of the clock text.
  timerLabel->set(translate("Summon_Window/free_in") + " " +
                  coloured("#80FF00", (left < 3600 ? "00:" : "") + ClockText(left)));
}

// Compares the frame's current window with the one this page sits in; it is also false when there
// is no current window.
bool SummonPanelController::isInFront() const {
  auto* window = ScreenFrame::current()->currentWindow();
  return window && window == node().getInParents<SummonWindowController>();
}
static void showPulled(const HeroSummons& pool, HeroList heroes) {
  signal<SummonRewardPopupSignal>().dispatch({pool.isPremium, std::move(heroes)});
  signal<NotificationBadgeSignal>().dispatch("badge_summon");
}
// The heroes are taken by value because the routine outlives its caller's list. The pool name is
// only a view, so its text must last until the routine ends.
static Routine tellOf(HeroList heroes, std::string_view pool) {
  for (auto& hero : heroes) {
    FirebaseHandler::Instance()->HeroSummonCollect(hero->Name, wordOf(hero->RarityType), pool);
    // No pause follows the last hero: ten heroes make nine pauses, 2.7 seconds in all.
    if (hero != heroes.back()) co_await RealSeconds(0.3f);
  }
}
void SummonPanelController::OnBtnScroll1() {
  auto& tutorial = TutorialController::Instance();
  using Tag = ScriptTutorial::Tag;
  bool isLesson = !pool().isPremium && tutorial.IsComplete(Tag::GoSummon) && !tutorial.IsComplete(Tag::GoSummonX1);
  // A lesson that is blocked by a covered window or a full bag also goes to pull(), which repeats
  // both checks and gives the refusal or the toast.
  if (!isLesson || !isInFront() || !hasBeds(1)) return pull(1, pool().isFree() ? SummonPay::Free : SummonPay::Scrolls);
  auto kai = player().GenerateHeroPrefs("Kai", 1, RarityType::Normal);  // the first one is settled
  player().HeroBagPrefs->Add(kai);
  // The hero was made and put in the bag by hand, so the free pull has to be used up by hand as
  // well.
  pool().useFree();
  showPulled(pool(), {kai});
}
// The order matters: room in the bag is checked before the pool is asked, so a full bag costs
// nothing. An empty result is treated as too little currency and leads to the matching shop, with
// the scroll shop also serving a free pull that yields nothing.
void SummonPanelController::pull(int count, SummonPay pay) {
  if (!isInFront()) return;
  if (!hasBeds(count)) return toast("Notification/bag_full");
  auto heroes = pool().pull(count, pay);
  if (heroes.empty()) {
    if (pay == SummonPay::Gems)
      signal<NotEnoughPopupSignal>().dispatch({LocationKey::Shop_Gem, [] { NavigationController::ShowShopGem(); }});
    else
      signal<NotEnoughPopupSignal>().dispatch(
          {LocationKey::Shop_Material, [] { NavigationController::ShowShopMaterial(); }, pool().scroll});
    return;
  }
  sound().play(pool().sound);
  report(count, pay);
  // Hands over a copy of the list, so this must come before the move in the next statement.
  startRoutine(tellOf(heroes, pool().name));  // goes on when the window is closed
  showPulled(pool(), std::move(heroes));
}
// Gems are logged with their price and scrolls with the number of pulls; a free pull passes both
// tests and logs nothing.
void SummonPanelController::report(int count, SummonPay pay) {
  auto& log = *FirebaseHandler::Instance();
  if (pay == SummonPay::Gems) log.GemConsume(pool().location, "Hero", pool().price(count, pay));
  if (pay != SummonPay::Scrolls) return;
  if (pool().isPremium) log.SummonByPremiumScroll(std::to_string(count));
  else log.SummonByNormalScroll(std::to_string(count));
}

void SummonNormalPanelController::propertiesSet() {
  SummonPanelController::propertiesSet();
  // After three counted pulls the note says 7; from ten on, left is zero or less and the note is
  // hidden.
  int left = 10 - player().SummonFreePrefs->CountSummon;  // the first lesson's hero does not count
  tenthNote->setActive(left > 0);
  tenthText->setParam("0", std::to_string(left));
}

// ---- What royal summons bring on top.
void SummonPremiumPanelController::propertiesSet() {
  SummonPanelController::propertiesSet();
  auto& bar = *player().SummonRewardPrefs;
  auto& steps = bar.SummonBonusPrefs;
  auto& marks = Global::SummonBonusRequireCards;
  steps.resize(marks.size());
  // Runs before the total is read below, so bar and texts show the state after the reset. It needs
  // every tier to be claimed, not merely unlocked.
  if (std::all_of(steps.begin(), steps.end(), [](auto& step) { return step.IsRewarded; })) bar.ResetSummonBonus();
  int cards = bar.TotalCardSummonPremium;
  // Capped at 1, since the total may pass the last mark; the text beside it still shows the real
  // number.
  bonusBar->value = std::min(float(cards) / float(marks.back()), 1.f);
  bonusText->set(ToCurrencyString(cards) + "/" + ToCurrencyString(marks.back()));
  // The loop below indexes both arrays by mark, so there may be at most three marks.
  Text* labels[] = {threshold1, threshold2, threshold3};
  UIFragmentPremiumSummon* bonuses[] = {_bonus1, _bonus2, _bonus3};
  for (std::size_t i = 0; i < marks.size(); i++) {
    // A claimed tier is not unlocked again, though its mark stays passed.
    if (cards >= marks[i] && !steps[i].IsRewarded) steps[i].IsUnlock = true;
    labels[i]->set(ToCurrencyString(marks[i]));
    bonuses[i]->SetData(*this, steps[i],
                        std::make_shared<PrefsV1::HeroFragmentPrefs>(i < 2 ? "Empty" : "Special", RarityType::Epic, 50));
  }
}
void SummonPremiumPanelController::ClaimBonus(std::shared_ptr<PrefsV1::HeroFragmentPrefs> fragments, int index) {
  // at() throws for an index without a mark, a negative one included, before a reward is
  // dispatched.
  FirebaseHandler::Instance()->FragmentCollectTier(Global::SummonBonusRequireCards.at(std::size_t(index)));
  signal<RewardX1PopupSignal>().dispatch(fragmentReward(fragments->Name, fragments->RarityType, fragments->Quantity));
}

// ---- The window.
void SummonWindowController::created() {
  tabView->RegisterClickEvent([this](int index) { OnTabChanged(index); });
  ScreenFrame::current()->load(ScreenIds::SUMMON_REWARD_POPUP);  // no spinner before the new heroes
  using Tag = ScriptTutorial::Tag;
  // Asked anew at each call, as the tab may have changed: null when the normal page is already
  // chosen, else the tab that leads there.
  auto wayToScrolls = [this] { return _currentTabIndex == 0 ? nullptr : &tabView->node().need("TabNormal"); };
  TutorialController::Instance().asks(*this, {{Tag::GoSummon, wayToScrolls, Tag::GoSummonX1},
                                              {Tag::GoSummonX1, _summon1, Tag::NoticeNewHero},
                                              {Tag::GoBackSummon, backButton}});
}
void SummonWindowController::propertiesSet() {
  // The index outlives the closing of the window, so it opens again on the page last chosen.
  OnTabChanged(_currentTabIndex);
  signal<NotificationBadgeSignal>().dispatch("badge_summon");
}
void SummonWindowController::OnTabChanged(int index) {
  // Other indices leave page, background and remembered tab as they are; this also keeps the
  // lookup in backgrounds to its first two entries.
  if (index != 0 && index != 1) return;
  _currentTabIndex = index;
  ScreenController *page = _panelNormal, *other = _panelPremium;
  if (index == 1) std::swap(page, other);
  other->hide();
  page->show();
  background->sprite = backgrounds.at(std::size_t(index));
  decoration->setSkin(index == 1 ? "premium" : "free");
}
void SummonWindowController::ButtonNormalAddMore() {
  signal<QuickBuySummonTicketPopupSignal>().dispatch({EnumCurrency::Normal_Summon_Scroll});
}
void SummonWindowController::ButtonPremiumAddMore() {
  signal<QuickBuySummonTicketPopupSignal>().dispatch({EnumCurrency::Premium_Summon_Scroll});
}
void SummonWindowController::ButtonGemAddMore() { signal<ShopWindowSignal>().dispatch({1}); }
void SummonWindowController::ButtonAddMore() { signal<ShopWindowSignal>().dispatch({2}); }
void SummonWindowController::OnButtonChance() { signal<SummonChancePopupSignal>().dispatch(); }

}  // namespace Game
