// Who stands beside a victory: two of those who fought for it. With fewer, the template's own figures stay.
#include "engine/figure.h"
#include "engine/runtime.h"
#include "engine/time.h"
#include "game/collection/hero_view.h"
#include "game/heroes/hero.h"
#include "game/prelude.h"

namespace Game {

class FighterFigure : public Component {
 public:
  PROPS(FighterFigure, Component)
  PROP(int, place) = 0;
  void enabled() override {
    std::vector<Combat::Hero*> fighters;
    Runtime::current().scene().eachInChildren<Combat::Hero>([&](Combat::Hero& hero) {
      if (hero.Prefs) fighters.push_back(&hero);
    });
    if (fighters.size() < 2) return;
    std::size_t turn = std::size_t(clock().now);  // now these, now those
    showHeroFigure(node().need<Figure>(), *fighters[(turn + std::size_t(place)) % fighters.size()]->Prefs);
  }
};
REGISTER(FighterFigure)

}  // namespace Game
