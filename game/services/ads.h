#pragma once
// Rewarded breaks.
//   IronSourceController::Instance().ShowRewardedAd("win_reward", [this](bool earned) { ... });
#include "game/prelude.h"

namespace Game {

class IronSourceController {
 public:
  static IronSourceController& Instance();
  int TimesLevelCompleteToShowInterstitialAd = 0;
  // Whoever can show a break puts itself in; without one none is ever ready.
  std::function<void(std::string_view placementId, std::function<void(bool earned)> done)> showBreak;
  bool IsRewardedAdReady() const { return bool(showBreak); }
  void ShowRewardedAd(std::string_view placementId, std::function<void(bool earned)> onCompleteShowAd);  // answers once
  void ShowInterstitialAd(std::string_view /*placementId*/) {}                                           // there are none
};

}  // namespace Game
