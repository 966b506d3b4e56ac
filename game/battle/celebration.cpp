/*
 * Plays the show on a result screen. countLoot starts tweens on the cells of a list with growing
 * delays, and finishLoot ends those same tweens early. landStar hangs spark and sound on an event
 * of the figure's animation instead of a timer. FighterFigure picks its fighter when it is enabled
 * and from then on cheers by its own countdown.
 */
#include "game/battle/celebration.h"
#include "engine/globals/time.h"
#include "engine/motion/tween.h"
#include "engine/platform/sound.h"
#include "engine/tree/runtime.h"
#include "game/collection/hero_view.h"
#include "game/heroes/hero.h"
#include "game/ui/currency_item.h"

namespace Game {

void landStar(Figure& star, int number, const Prefab& spark) {
  star.node().setActive(true);
  star.restart("attack", false);
  star.queue("idle", true);
  // Number and spark are captured by value, since the event comes after this function has
  // returned. Star 2 plays "ui_battle_win_star2".
  star.onEvent.add(&star, [number, spark](Figure& landed, const Figure::Entry&, const std::string&) {
    spark.make(landed.node()).setActive(true);
    sound().play("ui_battle_win_star" + std::to_string(number));
  });
}

void leaveRow(Node& button) {
  button.alpha = 0;
  // Alpha alone would leave an unseen button that still answers taps.
  button.need<Button>().interactable = false;
}

// ---- Loot.
float countLoot(Node& list, std::size_t from, float delay) {
  constexpr float drop = 0.2f, counting = 0.35f, mostApart = 0.08f, allApart = 0.25f;
  std::vector<Node*> cells;
  for (std::size_t i = from; i < list.childCount(); i++)
    if (list.child(i)->active()) cells.push_back(list.child(i));
  // Three cells start 0.08 seconds apart, ten cells 0.025, so the starts spread over about a
  // quarter second at most. The inner max keeps an empty list from dividing by zero.
  float apart = std::min(mostApart, allApart / float(std::max<std::size_t>(cells.size(), 1)));
  for (Node* cell : cells) {
    // Shrunk right away, so that a cell is not seen while it waits for its turn. The scale found
    // here is taken as the full one, so an earlier drop must have ended first.
    Vec2 full = std::exchange(cell->scale, {0, 0});
    auto fall = [cell, full, isHeard = false](float t) mutable {
      // The flag lives in the lambda: the sound comes with the first step of the drop and not
      // again.
      if (!std::exchange(isHeard, true)) sound().play("ui_item_get", 0.8f);
      cell->scale = full * t;
    };
    tween(*cell, {.seconds = drop, .ease = Ease::OutBack, .delay = delay, .step = fall});
    if (auto* amount = cell->get<UICurrencyItem>())
      tween(*cell, {.seconds = counting, .delay = delay, .step = [amount](float t) { amount->showShare(t); }});
    delay += apart;
  }
  // The delay has already moved one step past the last cell: three cells from 0 give 0.24 + 0.35 =
  // 0.59 seconds. An empty list still gives 0.35.
  return delay + counting;
}
void finishLoot(Node& list) {
  list.eachChild([](Node& cell) { killTweens(cell, true); });
}

// ---- Those who fought stand beside a victory and cheer: the heroes, and the warden, who has held the bow.
class FighterFigure : public Component {
 public:
  PROPS(FighterFigure, Component)
  PROP(int, place) = 0;  // among them; a place too many stays empty
  void enabled() override {
    std::vector<Combat::Hero*> heroes;
    Runtime::current().scene().eachInChildren<Combat::Hero>([&](Combat::Hero& hero) {
      if (hero.Prefs) heroes.push_back(&hero);
    });
    // With three heroes and a clock at 7, places 0, 1 and 2 show heroes 1, 2 and 0. The place
    // after the last hero, here 3, goes to "map_avatar".
    std::size_t at = std::size_t(place), turn = std::size_t(clock().now);  // now these in front, now those
    auto& figure = node().need<Figure>();
    bool hasRoom = std::abs(node().box()->x.offset) < screen().width / 2;  // from the middle; else an arm would look in
    node().alpha = hasRoom && at <= heroes.size() ? 1 : 0;
    if (at < heroes.size()) return showHeroFigure(figure, *heroes[(turn + at) % heroes.size()]->Prefs);
    figure.setFigure("map_avatar");
    figure.restart("idle", true);
  }
  void frame() override {
    if ((rest_ -= dt()) > 0) return;
    rest_ = 1.7f + 0.25f * float(place);  // never all at once
    auto& figure = node().need<Figure>();
    // Not each figure has "idle_touch"; "jump" stands in. The queued idle then loops until the
    // next cheer.
    figure.restart(figure.hasAnimation("idle_touch") ? "idle_touch" : "jump", false);
    figure.queue("idle", true);
  }

 private:
  float rest_ = 1;  // until the next cheer
};
REGISTER(FighterFigure)

}  // namespace Game
