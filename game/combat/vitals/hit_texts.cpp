#include "game/combat/vitals/hit_texts.h"
#include "engine/pool.h"
#include "engine/runtime.h"
#include "engine/time.h"
#include "game/ui/colours.h"

namespace Game::Combat {
REGISTER(FloatingText)
REGISTER(CriticalText)
REGISTER(MissText)
REGISTER(BlockText)
REGISTER(ImmuneText)

static constexpr float textDepth = -15;  // before all figures

// Numbers of the same moment stand side by side: the first in the middle, the next to its right, then to its left.
static float besideOthers(Vec2 at) {
  struct Latest {
    struct {
      Vec2 at;
      double when = -1;
    } numbers[12];
    std::size_t next = 0;
  };
  auto& latest = Runtime::current().state<Latest>();
  int many = 0;
  for (auto& other : latest.numbers) many += clock().now - other.when < 0.2 && distance(other.at, at) < 0.4f;
  latest.numbers[latest.next++ % std::size(latest.numbers)] = {at, clock().now};
  return many % 3 == 0 ? 0 : many % 3 == 1 ? 0.7f : -0.7f;
}
void FloatingText::enabled() {
  node().position.x += besideOthers(node().position);
  node().depth = textDepth;
  Node& number = _tmp->node();
  number.scale = {1.4f, 1.4f};
  scaleTo(number, {1, 1}, {.seconds = 0.15f});
  moveTo(node(), node().position + Vec2{0, 1}, {.seconds = 0.5f, .ease = Ease::Linear, .done = [this] { release(node()); }});
}
void FloatingText::SetData(const Actor& actor, int hp) {
  _tmp->set("-" + std::to_string(hp));
  if (_tmp->style == _dark) _tmp->style = _red;
  if (actor.actorType == EActorType::Enemy) _tmp->style = _red;
  if (actor.actorType == EActorType::Wall) _tmp->style = _grey;
}
void FloatingText::SetData(const Actor&, int hp, Element element) {
  static constexpr ColorName colours[] = {ColorName::Red, ColorName::Silver, ColorName::Green, ColorName::Amber,
                                          ColorName::Aqua};
  if (!isOneOfFive(element)) return;
  _tmp->style = element == Element::Fire || element == Element::Wood ? _dark : _red;
  _tmp->set(coloured(Colours::HEX(colours[int(element) - int(Element::Fire)]), "-" + std::to_string(hp)));
}

void HitWord::enabled() {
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
