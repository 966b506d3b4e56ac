/*
 * Animates screens and list entries by tweens on their nodes. A screen grows from a quarter of its
 * size, or swells to 1.25 as it leaves; a list entry slides in from y 180. Either may fade through
 * a CanvasGroup, and each run first ends the tweens still on the node, so that two don't pull at
 * the same values.
 */
#include "game/ui/transitions.h"

namespace Game {

REGISTER(ScaleTransition)
REGISTER(ListItemTransition)

static CanvasGroup& groupOf(Node& node) {
  auto* group = node.get<CanvasGroup>();
  return group ? *group : node.add<CanvasGroup>();
}
static void fadeGroup(Node& node, float from, float to, float seconds, Ease ease) {
  auto& group = groupOf(node);
  group.alpha = from;
  // The step holds a reference to the group, which must stay on the node while the tween runs.
  tween(node, {.seconds = seconds, .ease = ease, .unscaled = true, .step = [&group, from, to](float t) {
                 group.alpha = lerp(from, to, t);
               }});
}

void ScaleTransition::Animate(Node& target, std::function<void()> callWhenFinished) {
  killTweens(target);
  // Leaving starts from the present alpha: a fade-in cut short at 0.5 goes on from there without a
  // jump.
  if (doFade) fadeGroup(target, isOutAnimation ? groupOf(target).alpha : 0, isOutAnimation ? 0 : 1, duration, ease);
  if (!isOutAnimation) target.scale = {0.25f, 0.25f};
  float to = isOutAnimation ? 1.25f : 1;
  auto done = [this, &target, then = std::move(callWhenFinished)] {
    // then() may destroy this component, hence the Ref taken before it and asked after it. Scale
    // and alpha are restored last, ready for the next showing.
    Ref<ScaleTransition> self = this;
    if (then) then();
    if (!self) return;
    target.scale = {1, 1};
    if (auto* group = target.get<CanvasGroup>()) group->alpha = 1;
  };
  scaleTo(target, {to, to}, {.seconds = duration, .ease = ease, .unscaled = true, .done = std::move(done)});
}
void ScaleTransition::play(bool in, std::function<void()> done) {
  isOutAnimation = !in;
  Animate(node(), std::move(done));
}
void ScaleTransition::stop() {
  killTweens(node());
  node().scale = {1, 1};
  if (auto* group = get<CanvasGroup>()) group->alpha = 1;
}

void ListItemTransition::Animate(float delay, std::function<void()> callWhenFinished) {
  Node& item = node();
  killTweens(item, true);
  if (doFade) fadeGroup(item, 0, 1, duration, ease);
  // Must be read before y is overwritten. With rest 20 and linear ease the entry is at 100
  // halfway.
  float rest = item.position.y;
  item.position.y = 180;
  tween(item, {.seconds = duration,
               .ease = ease,
               .delay = delay,
               .unscaled = true,
               .step = [&item, rest](float t) { item.position.y = lerp(180, rest, t); },
               .done =
                   [&item, then = std::move(callWhenFinished)] {
                     if (auto* group = item.get<CanvasGroup>()) group->alpha = 1;
                     if (then) then();
                   }});
}

}  // namespace Game
