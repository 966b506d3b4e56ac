#include "game/services/ads.h"
#include "engine/runtime.h"
#include "engine/schedule.h"

namespace Game {

IronSourceController& IronSourceController::Instance() { return Runtime::current().state<IronSourceController>(); }
void IronSourceController::ShowRewardedAd(std::string_view placementId, std::function<void(bool)> onCompleteShowAd) {
  if (showBreak) return showBreak(placementId, std::move(onCompleteShowAd));
  schedule({.realTime = true}, [done = std::move(onCompleteShowAd)] { done(false); });
}

}  // namespace Game
