/*
 * Holds one replaceable way to show breaks; by default it answers false through afterReal, after
 * the call has returned.
 */
#include "game/services/rewarded_breaks.h"
#include "engine/runtime.h"
#include "engine/schedule.h"

namespace Game {

RewardedBreaks::RewardedBreaks() {
  show = [](std::string_view, Done done) { afterReal(0, [done = std::move(done)] { done(false); }); };
}
RewardedBreaks& rewardedBreaks() { return Runtime::current().state<RewardedBreaks>(); }

}  // namespace Game
