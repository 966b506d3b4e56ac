#pragma once
// Rewarded breaks: a few quiet seconds at the fire, and what was promised. Who leaves early gets nothing.
//   IronSourceController::Instance().ShowRewardedAd("win_reward", [self](bool earned) { ... });      answers once, on a later frame
// The preference "RewardedBreaks" 0 switches them off: then none is ever ready.
#include "game/ui/scene_screens.h"

namespace Game {

struct AdBreakPopupProperties : WindowProperties {
  AdBreakPopupProperties(std::function<void(bool earned)> done) : Done(std::move(done)) {}
  std::function<void(bool earned)> Done;
};
struct AdBreakPopupSignal : Signal<AdBreakPopupProperties> {};

class IronSourceController {
 public:
  static IronSourceController& Instance();
  int TimesLevelCompleteToShowInterstitialAd = 0;
<<<<<<< HEAD
  // Whoever can show a break puts itself in; without one none is ever ready.
  std::function<void(std::string_view placementId, std::function<void(bool earned)> done)> showBreak;
  bool IsRewardedAdReady() const { return bool(showBreak); }
  void ShowRewardedAd(std::string_view placementId, std::function<void(bool earned)> onCompleteShowAd);  // answers once
  void ShowInterstitialAd(std::string_view /*placementId*/) {}                                           // there are none
=======
  bool IsRewardedAdReady() const;
  // While a break runs another request only takes its place as the one that is answered.
  void ShowRewardedAd(std::string_view placementId, std::function<void(bool earned)> onCompleteShowAd);
  void ShowInterstitialAd(std::string_view /*placementId*/) {}  // there are none

 private:
  void InvokeEventAd(bool isComplete);
  std::function<void(bool)> m_OnCompleteShowAd;
  bool isRunning_ = false;
>>>>>>> b653388 (Rewarded breaks, a local profile with a kept copy, the question for a review; the home scene is tested)
};

}  // namespace Game
