#include "game/combat/vitals/hit_texts.h"
#include "engine/pool.h"
#include "engine/runtime.h"
#include "engine/time.h"
#include "game/core/string_extensions.h"
#include "game/ui/colours.h"
#include <cmath>

namespace Game::Combat {
REGISTER(FloatingText)
REGISTER(CriticalText)
REGISTER(MissText)
REGISTER(BlockText)
REGISTER(ImmuneText)

static constexpr float textDepth = -15;  // before all figures

// What was shown in the last moments: texts at one place step aside, and many texts are smaller.
struct LatestTexts {
  struct {
    Vec2 at;
    double when = -1;
  } texts[24];
  std::size_t next = 0;
  float crowd = 0;  // how many, the older ones counting less
  double when = 0;
};
static int placeAmongOthers(Node& text) {  // 0: nobody is in the way
  auto& latest = Runtime::current().state<LatestTexts>();
  double now = clock().now;
  latest.crowd = latest.crowd * float(std::exp((latest.when - now) / 0.25)) + 1;
  latest.when = now;
  float size = std::clamp(1.2f - 0.05f * latest.crowd, 0.7f, 1.0f);
  text.scale = {size, size};
  int many = 0;
  for (auto& other : latest.texts) many += now - other.when < 0.2 && distance(other.at, text.position) < 0.4f;
  latest.texts[latest.next++ % std::size(latest.texts)] = {text.position, now};
  return many % 3;
}
void FloatingText::enabled() {
  static constexpr Vec2 aside[] = {{0, 0}, {0.7f, 0.45f}, {-0.7f, -0.45f}};  // in one line they would read as one number
  int place = placeAmongOthers(node());
  node().position += aside[place] * node().scale.x;
  node().depth = textDepth;
  Node& number = _tmp->node();
  number.scale = {1.4f, 1.4f};
  scaleTo(number, {1, 1}, {.seconds = 0.15f});
  moveTo(node(), node().position + Vec2{0, 1}, {.seconds = 0.5f, .ease = Ease::Linear, .done = [this] { release(node()); }});
}
void FloatingText::SetData(const Actor& actor, int hp) {
  _tmp->set("-" + ToCurrencyString(hp));
  if (_tmp->style == _dark) _tmp->style = _red;
  if (actor.actorType == EActorType::Enemy) _tmp->style = _red;
  if (actor.actorType == EActorType::Wall) _tmp->style = _grey;
}
void FloatingText::SetData(const Actor&, int hp, Element element) {
  static constexpr ColorName colours[] = {ColorName::Red, ColorName::Silver, ColorName::Green, ColorName::Amber,
                                          ColorName::Aqua};
  if (!isOneOfFive(element)) return;
  _tmp->style = element == Element::Fire || element == Element::Wood ? _dark : _red;
  _tmp->set(coloured(Colours::HEX(colours[int(element) - int(Element::Fire)]), "-" + ToCurrencyString(hp)));
}

void HitWord::enabled() {
  int place = placeAmongOthers(node());
  node().scale = node().scale * node().scale.x;  // words are long: they give way more than numbers
  node().position.y += 0.55f * float(place) * node().scale.y;
  node().depth = textDepth;
  Node& picture = _renderer->node();
  picture.alpha = 1;
  picture.scale = {1, 1};
  scaleTo(picture, {largest(), largest()}, {.seconds = 0.2f});
  scaleTo(picture, {1, 1}, {.seconds = 0.2f, .delay = 0.25f});
  moveTo(node(), node().position + Vec2{0, 0.5f}, {.seconds = 0.3f, .delay = 0.1f});
  fadeTo(picture, 0.25f, {.seconds = 0.1f, .delay = 0.3f});
  tween(*this, {.seconds = 0.45f, .done = [this] { release(node()); }});
}

}  // namespace Game::Combat
