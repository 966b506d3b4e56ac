#pragma once
// Rewarded breaks: a few quiet seconds at the fire, and what was promised. Who leaves early gets nothing.
//   IronSourceController::Instance().ShowRewardedAd("win_reward", [self](bool earned) { ... });      answers once, on a
//   later frame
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
  bool IsRewardedAdReady() const;
  // While a break runs another request only takes its place as the one that is answered.
  void ShowRewardedAd(std::string_view placementId, std::function<void(bool earned)> onCompleteShowAd);
  void ShowInterstitialAd(std::string_view /*placementId*/) {}  // there are none

 private:
  void InvokeEventAd(bool isComplete);
  std::function<void(bool)> m_OnCompleteShowAd;
  bool isRunning_ = false;
};

}  // namespace Game
