#pragma once
// The button of everything that is done step by step and then claimed (common/claim, with common/done in its place
// afterwards).
#include "engine/ui/ui.h"
#include "game/save/record.h"

namespace Game {

struct ClaimButton {
  Node& claim;
  Node& done;
  Image& face;
  Text& label;
  void show(int status) const;
  void showLocked() const;
};

// What can be claimed comes first, then what is on its way, then what is done.
inline int claimOrder(int status) { return status == Claimable ? 0 : status == InProgress ? 1 : 2; }

}  // namespace Game
