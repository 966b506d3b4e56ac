#pragma once
// "How many of them?" A slider with a button on either side: common/amount.
//   amount->ask(owned, 0, [this](int chosen) { price->set(ToCurrencyString(chosen * 5)); });      told at once, too
#include "engine/ui/ui.h"
#include "game/core/string_extensions.h"
#include "game/prelude.h"

namespace Game {

class AmountChooser : public Component {
 public:
  PROPS(AmountChooser, Component)
  PROP(Ref<Slider>, slider);
  ACTION(less) { choose(chosen_ - 1); }
  ACTION(more) { choose(chosen_ + 1); }
  ACTION(slide, float share);
  void ask(int most, int first, std::function<void(int chosen)> show, int least = 0);
  int chosen() const { return chosen_; }
  std::string text() const { return ToCurrencyString(chosen_) + "/" + ToCurrencyString(most_); }

 private:
  void choose(int amount);
  int chosen_ = 0, least_ = 0, most_ = 0;
  std::function<void(int)> show_;
};

}  // namespace Game
