#pragma once
// Who taps or holds on through the levels has not seen that the next one costs other things, too. Its price counts as seen
// once the thumb has rested for a moment.
//   if (newPrice_.isUnseen()) return;      at each tap
//   if (awakensNext) newPrice_.comes();
#include "engine/globals/time.h"
#include "engine/ui/ui.h"
#include "game/prelude.h"

namespace Game {

class NewPrice {
 public:
  void comes() { last_ = clock().unscaledNow; }
  bool isUnseen() {
    if (clock().shown - last_ >= hasteSeconds) return false;  // a picture that hangs is no rest
    last_ = clock().unscaledNow;
    return true;
  }

 private:
  double last_ = -1;  // when it came, or was tapped in haste
};

}  // namespace Game
