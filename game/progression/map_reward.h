#pragma once
// The prizes of some stages, each handed out once, in a chest.
#include "engine/globals/signal.h"
#include "engine/ui/screens.h"
#include "game/tables/db_map_reward.h"

namespace Game {

struct MapRewardPopupProperties : WindowProperties {
  MapRewardPopupProperties(const DB_Map_Reward_Model& row) : RewardModel(row.Reward_Model) {}
  RewardLine RewardModel;
};
struct MapRewardPopupSignal : Signal<MapRewardPopupProperties> {};

// Credits the prize of that stage, over all difficulties, when it was not taken yet: a MapRewardPopupSignal shows it.
const DB_Map_Reward_Model* takeMapReward(int stageNumber);

}  // namespace Game
