#pragma once
// The one way to give the player a reward. Popups, battles and shops all call it; it asks for a save.
#include "game/tables/reward.h"

namespace Game {

namespace PrefsV1 {
struct HeroPrefs;
}

// Answers the new hero when the line brings one, so that it can be shown. What does not exist is told in the log and
// skipped.
std::shared_ptr<PrefsV1::HeroPrefs> CreditReward(const DB_Reward_Model_Base& reward);
void CreditRewards(const std::vector<RewardLine>& rewards);

}  // namespace Game
