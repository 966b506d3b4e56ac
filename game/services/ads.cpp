/*
 * Runs a rewarded break from request to answer, and passes what the mediation tells on to the
 * reporting services. ShowRewardedAd checks readiness, opens the popup by signal and gives it a
 * callback, which the popup calls with true only once its time has run out. The shared Break
 * object makes sure of an answer even when the popup drops that callback, and running_ refuses a
 * second break meanwhile. Answers leave through InvokeEventAd on the schedule, never inside the
 * request itself. The daily counts live in AdsGiftPrefs and rise only for earned breaks.
 */
#include "game/services/ads.h"
#include "engine/globals/time.h"
#include "engine/platform/preferences.h"
#include "engine/tree/runtime.h"
#include "engine/tree/schedule.h"
#include "game/save/game_data.h"
#include "game/save/records/login_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/services/attribution.h"
#include "game/services/firebase_handler.h"

namespace Game {

void IronSourceController::created() {
  Singleton::created();
  Mediation.OnInterstitialLoadFailed.add(this, [this] { retryInterstitial(); });
  // The next picture is loaded as soon as one closes, so that it can be ready by the next request.
  Mediation.OnInterstitialClosed.add(this, [this] {
    m_LoadInterstitialCount = 0;
    Mediation.LoadInterstitial();
  });
  Mediation.OnImpression.add(this, [](const AdImpression& shown) {
    logInfo("Paid impression: " + shown.adNetwork + " " + shown.adUnit + " " + numberText(shown.revenue));
    // This call takes the instance before the ad unit, the next one the unit before the instance.
    // All are strings, so the compiler will not notice a swap.
    App::Firebase->AdImpression("ironSource", shown.adNetwork, shown.instanceName, shown.adUnit, shown.revenue);
    App::AppsFlyer->AdImpression("ironSource", shown.adNetwork, shown.adUnit, shown.instanceName, numberText(shown.revenue));
    App::Adjust->TrackingAdRevenue(shown.adNetwork, shown.adUnit, shown.placement, shown.revenue);
    App::Adjust->TrackingAdImpression("ironSource", shown.adNetwork, shown.adUnit, shown.instanceName, shown.revenue);
  });
}
void IronSourceController::retryInterstitial() {
  // The count is compared before it rises: failures at 0, 1 and 2 load again, the fourth sets it
  // back to 0 and stops. After that a new load waits for ShowInterstitialAd.
  if (m_LoadInterstitialCount++ <= 2) Mediation.LoadInterstitial();
  else m_LoadInterstitialCount = 0;
}
void IronSourceController::ShowInterstitialAd() {
  auto& paid = *player().FirstPurchasePrefs;
  if (paid.HasFirstPurchase || paid.IsReceived) return;
  // When nothing is ready the player sees nothing now; the load is for a later call.
  if (Mediation.IsInterstitialReady()) Mediation.ShowInterstitial();
  else Mediation.LoadInterstitial();
}

// How often a day each place rewards a break. What is asked for without a place counts by itself.
struct BreakLimit {
  std::string_view place;
  int times;
};
static constexpr BreakLimit breaksADay[] = {
    {Placement::SPIN_FREE, 5},        {Placement::ADVENTURE_VICTORY, 10}, {Placement::VALAN_REALM_VICTORY, 5},
    {Placement::CHALLENGE_REWARD, 6}, {Placement::DAILY_REWARD, 5},       {Placement::LOGIN_REWARD, 5},
    {Placement::FANPAGE_REWARD, 5},   {Placement::GROUP_REWARD, 5},       {Placement::SHOP_GOLD, 6},
    {Placement::SHOP_GEM, 5},         {Placement::SHOP_SCROLL, 5},        {Placement::SHOP_TICKET, 5},
    {Placement::SHOP_BOX, 5},         {Placement::SHOP_EQUIP, 5},         {Placement::SHOP_SILVER_CHEST_1, 5},
};
static bool isUsedUp(std::string_view place) {
  auto* limit = findBy(breaksADay, &BreakLimit::place, place);
  // A place without a row in the table has no daily limit, and neither has the empty one.
  if (!limit) return false;
  renewDailyGifts(player());  // a battle may last past midnight
  auto* taken = player().AdsGiftPrefs->Breaks.find(place);
  // No entry means none taken yet. For SPIN_FREE with its 5, counts 0 to 4 leave the place open
  // and 5 closes it.
  return taken && *taken >= limit->times;
}
bool IronSourceController::IsRewardedAdReady(std::string_view placementId) const {
  // Without a listener nobody would open the popup, so a break is not offered at all.
  return preferences().integer("RewardedBreaks", 1) != 0 && signal<AdBreakPopupSignal>().hasListeners() &&
         !isUsedUp(placementId);
}
// One request. A break that ends without a word, or never began, has earned nothing.
struct IronSourceController::Break {
  Answer answer;
  // Runs when the last holder lets go. After an ordinary end the answer is already gone, and this
  // does nothing.
  ~Break() { end(false); }
  void end(bool earned) {
    // The exchange empties the answer, so the first call decides and later ones find nothing to
    // tell. Once the service itself is gone, nothing is scheduled any more.
    if (App::IronSource) InvokeEventAd(std::exchange(answer, {}), earned);
  }
};
void IronSourceController::ShowRewardedAd(std::string_view placementId, Answer onCompleteShowAd) {
  // running_ is alive as long as the popup's callback holds its Break. A request during that time
  // is told false at once, as is one for a place that is not ready.
  if (!running_.expired() || !IsRewardedAdReady(placementId)) return InvokeEventAd(std::move(onCompleteShowAd), false);
  auto now = std::make_shared<Break>(std::move(onCompleteShowAd));
  // A weak pointer, since a strong one would keep the Break alive and its destructor from
  // answering. It must be set before `now` is moved into the callback below.
  running_ = now;
  // The place is copied into a string because the view may point to text that is gone when the
  // break ends.
  signal<AdBreakPopupSignal>().dispatch({[now = std::move(now), place = std::string(placementId)](bool earned) {
    if (earned) {
      renewDailyGifts(player());  // it may have begun yesterday
      if (!place.empty()) player().AdsGiftPrefs->CountBreak(place);
      // The count goes on rising, but only the step from 0 to 1 reports the first break.
      if (++player().FirebasePrefs->WatchAdCount == 1) FirebaseHandler::Instance()->WatchAd1Time();
    }
    now->end(earned);
  }});
}
void IronSourceController::ShowOfferWallAd(std::string_view, Answer onCompleteShowAd) {
  InvokeEventAd(std::move(onCompleteShowAd), false);
}
void IronSourceController::InvokeEventAd(Answer answer, bool isComplete) {
  if (answer) schedule({.realTime = true}, [=] { answer(isComplete); });
}

class AdBreakPopupController : public Popup<AdBreakPopupProperties> {
 public:
  PROPS(AdBreakPopupController, ScreenController)
  PROP(Ref<ProgressBar>, progress);
  PROP(Ref<LocalizedText>, countdown);
  PROP(float, duration) = 5;  // real seconds
  void shown() override { pass(0); }
  void frame() override {
    if (!isVisible()) return;
    // Unscaled time, so that a faster or halted game does not change how long the break lasts.
    pass(passed_ + clock().unscaledDelta);
    if (passed_ >= duration) close();
  }
  // Leaving after 3 of 5 seconds answers false.
  void hiding() override { answer(passed_ >= duration); }
  void destroyed() override { answer(false); }  // the scene ended

 private:
  void answer(bool earned) {
    if (!hasProperties()) return;
    // Done is emptied before it is called, so hiding followed by destroyed gives one answer.
    if (auto done = std::exchange(properties().Done, {})) done(earned);
  }
  void pass(float time) {
    passed_ = time;
    progress->value = std::min(1.f, passed_ / duration);
    // Rounded up, so 4.2 seconds left reads 5 and 0 appears only at the end. The maximum keeps a
    // long last frame from showing a negative number.
    countdown->setParam("0", std::to_string(std::max(0, int(std::ceil(duration - passed_)))));
  }
  float passed_ = 0;
};
REGISTER(AdBreakPopupController)
OPENS(AdBreakPopupSignal, ScreenIds::AD_BREAK_POPUP, inMenu | inHome | inBattles)

}  // namespace Game
