/*
 * Holds an amount between a least and a most; buttons, slider and ask() all go through choose(),
 * which moves the slider and tells the listener.
 */
#include "game/ui/amount_chooser.h"
#include "engine/platform/sound.h"

namespace Game {
REGISTER(AmountChooser)

void AmountChooser::ask(int most, int first, std::function<void(int)> show, int least) {
  least_ = least;
  // std::clamp() needs a most that isn't below the least.
  most_ = std::max(most, least);
  show_ = std::move(show);
  choose(first);
}
void AmountChooser::slide(float share) {
  int before = chosen_;
  // Halves go to the even number: half of 7 is 3.5 and becomes 4.
  choose(int(std::nearbyint(float(most_) * share)));
  if (chosen_ != before) sound().play("ui_slider");
}
void AmountChooser::choose(int amount) {
  chosen_ = std::clamp(amount, least_, most_);
  slider->value = most_ ? float(chosen_) / float(most_) : 0;
  if (show_) show_(chosen_);
}

}  // namespace Game
