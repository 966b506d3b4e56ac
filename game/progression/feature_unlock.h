#pragma once
// Features that open with the stages: which ones a victory opens, and the popup that tells.
#include "engine/globals/signal.h"
#include "engine/ui/screens.h"
#include "game/prelude.h"

namespace Game {

struct FeatureUnlockPopupProperties {
  std::string FeatureId;
};
struct FeatureUnlockPopupSignal : Signal<FeatureUnlockPopupProperties> {};

constexpr std::string_view teamPlace = "team_place";         // ids for the popup only: room for one more hero,
constexpr std::string_view darkRift = "dark_rift";           // and the way to the other side of the map
std::vector<std::string> featuresOpenedBy(int stageNumber);  // still closed, in the table's order
void openFeature(std::string_view id);

}  // namespace Game
