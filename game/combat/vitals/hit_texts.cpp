/*
 * Shows damage numbers and words such as a miss over the fighters, so that they cover each other
 * little. When a text is enabled it first gets a size and a free place from placeAmongOthers(),
 * which remembers the last 32 in state shared by both kinds; then its tweens start from that
 * place, and the last of them releases the node to the pool. The colour and number come separately
 * through SetData().
 */
#include "game/combat/vitals/hit_texts.h"
#include "engine/globals/time.h"
#include "engine/templates/pool.h"
#include "engine/tree/camera.h"
#include "engine/tree/runtime.h"
#include "game/core/string_extensions.h"
#include "game/ui/colours.h"
#include <cmath>
#include <span>

namespace Game::Combat {
REGISTER(FloatingText)
REGISTER(CriticalText)
REGISTER(MissText)
REGISTER(BlockText)
REGISTER(ImmuneText)

static constexpr float textDepth = -15;  // before all figures

// What was shown in the last moments: a new text looks for a place beside them, and many texts are smaller.
struct LatestTexts {
  struct Shown {
    Vec2 half;  // of its size
    float speed = 0, smallest = 1;
    Vec2 at;  // its middle when it came
    // An unused slot looks long gone and so covers nothing.
    double when = -1;
    Vec2 middle(double now) const { return at + Vec2{0, speed * float(now - when)}; }
  } texts[32];
  std::size_t next = 0;
  float crowd = 0;  // how many, the older ones counting less
  double when = 0;
};
static constexpr double textLasts = 0.45;
static float covered(const LatestTexts::Shown& text, const LatestTexts::Shown& other, double when) {
  if (when - other.when > textLasts) return 0;
  Vec2 apart = text.middle(when) - other.middle(when), reach = text.half + other.half;
  // The area of the overlap, zero once they are apart on either axis. Two numbers of half size
  // 0.65 by 0.22, 1 apart across and 0.2 in height, share 0.3 * 0.24 = 0.072.
  return std::max(reach.x - std::abs(apart.x), 0.f) * std::max(reach.y - std::abs(apart.y), 0.f);
}
static void placeAmongOthers(Node& text, LatestTexts::Shown shown, std::span<const Vec2> places) {
  auto& latest = Runtime::current().state<LatestTexts>();
  double now = clock().now;
  // Two texts at the same moment count 2; a quarter of a second after a single one, the next
  // counts about 1.37.
  latest.crowd = latest.crowd * float(std::exp((latest.when - now) / 0.25)) + 1;
  latest.when = now;
  // Up to a crowd of 4 the size stays full; at 10 it is 0.7, and from 14 on 0.5, if the kind
  // allows it.
  float size = std::clamp(1.2f - 0.05f * latest.crowd, shown.smallest, 1.0f), least = 1e9f;
  text.scale = {size, size};
  shown.half = shown.half * size;
  shown.when = now;
  Rect view = viewedWorld();  // who is struck at the edge would keep half of a number to himself
  // Moved in just far enough to fit; what reaches 1.5 or more beyond the edge stays where it is.
  if (float beyond = text.position.x + shown.half.x - (view.x + view.w); beyond > 0 && beyond < 1.5f)
    text.position.x -= beyond;
  LatestTexts::Shown best = shown;
  for (Vec2 place : places) {  // the nearest ones first
    shown.at = text.position + place * size;
    float hidden = 0;
    for (auto& other : latest.texts)
      for (double later : {0.0, 0.12, 0.25}) hidden += covered(shown, other, now + later);  // they rise at their own speeds
    // On a tie the earlier, nearer place wins. The first is taken in practice whatever it covers,
    // as least starts so high.
    if (hidden >= least) continue;
    least = hidden;
    best = shown;
    if (hidden == 0) break;
  }
  text.position = best.at;
  // The 33rd text overwrites the first.
  latest.texts[latest.next++ % std::size(latest.texts)] = best;
}
void FloatingText::enabled() {
  static constexpr Vec2 places[] = {{0, 0},     {0, 0.45f},     {0, -0.45f},     {0.8f, 0.2f},  {-0.8f, 0.2f},
                                    {0, 0.9f},  {0.8f, -0.25f}, {-0.8f, -0.25f}, {0.8f, 0.65f}, {-0.8f, 0.65f},
                                    {0, -0.9f}, {0.8f, -0.7f},  {-0.8f, -0.7f}};
  placeAmongOthers(node(), {.half = {0.65f, 0.22f}, .speed = 2, .smallest = 0.7f}, places);
  node().depth = textDepth;
  Node& number = _tmp->node();
  number.scale = {1.4f, 1.4f};
  scaleTo(number, {1, 1}, {.seconds = 0.15f});
  // The goal is reckoned from the place just found, so placing has to come before. One unit in
  // half a second is the speed of 2 given above.
  moveTo(node(), node().position + Vec2{0, 1}, {.seconds = 0.5f, .ease = Ease::Linear, .done = [this] { release(node()); }});
}
void FloatingText::SetData(const Actor& actor, int hp) {
  _tmp->set("-" + ToCurrencyString(hp));
  // A pooled text may still wear the dark style of an elemental hit.
  if (_tmp->style == _dark) _tmp->style = _red;
  if (actor.actorType == EActorType::Enemy) _tmp->style = _red;
  if (actor.actorType == EActorType::Wall) _tmp->style = _grey;
}
void FloatingText::SetData(const Actor&, int hp, Element element) {
  static constexpr ColorName colours[] = {ColorName::Red, ColorName::Silver, ColorName::Green, ColorName::Amber,
                                          ColorName::Aqua};
  if (!isOneOfFive(element)) return;
  _tmp->style = element == Element::Fire || element == Element::Wood ? _dark : _red;
  // Fire takes the first colour, and the other four follow in the order of the enum.
  _tmp->set(coloured(Colours::HEX(colours[int(element) - int(Element::Fire)]), "-" + ToCurrencyString(hp)));
}

void HitWord::enabled() {
  static constexpr Vec2 places[] = {{0, 0},    {0, 0.5f},  {0, -0.5f}, {0, 1},     {0, -1},
                                    {1, 0.3f}, {-1, 0.3f}, {1, -0.3f}, {-1, -0.3f}};
  placeAmongOthers(node(), {.half = {0.95f, 0.25f}, .speed = 1, .smallest = 0.5f}, places);
  node().depth = textDepth;
  Node& picture = _renderer->node();
  // The last use left it faded to 0.25.
  picture.alpha = 1;
  picture.scale = {1, 1};
  scaleTo(picture, {largest(), largest()}, {.seconds = 0.2f});
  scaleTo(picture, {1, 1}, {.seconds = 0.2f, .delay = 0.25f});
  moveTo(node(), node().position + Vec2{0, 0.5f}, {.seconds = 0.3f, .delay = 0.1f});
  fadeTo(picture, 0.25f, {.seconds = 0.1f, .delay = 0.3f});
  // Ends together with the shrinking, which starts at 0.25 and takes 0.2; the rise and the fade
  // are over at 0.4.
  tween(*this, {.seconds = 0.45f, .done = [this] { release(node()); }});
}

}  // namespace Game::Combat
