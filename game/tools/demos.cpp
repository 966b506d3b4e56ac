/*
 * Drives two scenes for trying things out: walkers that go round towers built on a grid, and a
 * window that plays effects by name. Towers and walkers know nothing of one another and meet in
 * the grid of Combat::pathfinder(): a tower blocks its cell there, and a walker asks for a new way
 * at each cell it reaches. In the effect scene a component hands its list of names to the window,
 * which fills itself from them or shows a menu when there are none.
 */
#include "game/tools/demos.h"
#include "engine/drawing/painter.h"
#include "engine/globals/time.h"
#include "engine/physics/physics.h"
#include "engine/platform/input.h"
#include "engine/tree/camera.h"
#include "engine/tree/runtime.h"
#include "engine/tree/schedule.h"
#include "engine/ui/ui.h"
#include "game/combat/motion/path_finder.h"

namespace Game {
REGISTER(RouteWalker)
REGISTER(TDManager)
REGISTER(DrawCircle)
REGISTER(EffectDemo)
REGISTER(UIController)

// ---- Towers on a grid.
static std::vector<Vec2> wayBetween(Vec2 from, Vec2 to) {
  // Stays empty when there is no pathfinder, which callers cannot tell from a closed way.
  std::vector<Vec2> way;
  if (auto* grid = Combat::pathfinder()) grid->findPath(from, to, way);
  return way;
}
void RouteWalker::walk(Vec2 from, Vec2 to) {
  node().setWorldPosition(from);
  Component::start(follow(to));
}
Routine RouteWalker::follow(Vec2 to) {
  for (Vec2 at = node().worldPosition(); distance(at, to) > 0.01f;) {
    auto way = wayBetween(at, to);  // anew in each cell: a tower may stand there by now
    if (way.size() == 1) break;     // it gets no nearer
    // The second point is the next to walk to. An empty way makes the walker's own place the
    // target: the loop below then waits one frame, moves nothing and ends, so a walker that is
    // shut in asks again in the next frame.
    Vec2 next = way.empty() ? at : way[1];
    do {
      co_await NextFrame();
      Vec2 by = next - at;
      float step = speed * dt();
      // A step that would overshoot lands exactly on the target. That makes the distance exactly
      // 0, which the loop's condition waits for.
      at = by.length() <= step ? next : at + by.normalized() * step;
      node().setWorldPosition(at);
    } while (distance(at, next) > 0);
  }
  node().destroy();
}

void TDManager::firstFrame() {
  schedule(
      {.period = 1.5f}, [this] { enemy.make(*node().parent()).walk(start->worldPosition(), end->worldPosition()); }, this);
}
void TDManager::frame() {
  Vec2 pointer = screenToWorld(input().pointer());
  Node* hit = nullptr;
  // Looks on all layers. Whatever is not ground replaces the hit, and ground counts only as the
  // first, so ground and a tower give the tower in either order.
  for (auto* collider : physics().at(pointer, ~0u))
    if (!hit || collider->node().tag != "Ground") hit = &collider->node();  // what stands on the ground lies above it
  bool isGround = hit && hit->tag == "Ground";
  // Snaps to the middle of a cell, at halves: a pointer at (3.2, 1.7) gives (2.5, 2.5).
  Vec2 cell{std::nearbyint(pointer.x) - 0.5f, std::nearbyint(pointer.y) + 0.5f};
  if (hit) ghostTower->node().setWorldPosition(cell);
  ghostTower->colour = isGround ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1};
  if (isGround && input().wentDown()) place(cell);
}
void TDManager::place(Vec2 at) {
  auto* grid = Combat::pathfinder();
  if (!grid || !grid->inBounds(at)) return;
  Node& made = tower.make(*node().parent());
  made.setWorldPosition(at);
  towers.push_back(&made);
  // The cell must be blocked before the way is asked for, as the search sees the tower only
  // through the grid. If no way is left, the cell, the list and the node are all put back.
  grid->setWalkable(at, false);
  if (!wayBetween(start->worldPosition(), end->worldPosition()).empty()) return;
  grid->setWalkable(at, true);
  towers.pop_back();
  made.destroy();
}

void DrawCircle::draw(Painter& painter) {
  // A ring 0.03 units wide, of 48 four-cornered pieces with two triangles each. A piece spans 7.5
  // degrees; the last one ends at corner 48, a full turn, and so closes the ring.
  constexpr int pieces = 48;
  auto corner = [&](int i, float r) {
    float turn = 6.2831853f * float(i) / pieces;
    return Vec2{std::cos(turn), std::sin(turn)} * (r * Node::unit);
  };
  const Color red[] = {{1, 0, 0, 1}, {1, 0, 0, 1}, {1, 0, 0, 1}};
  float inner = radius - 0.03f;
  for (int i = 0; i < pieces; i++) {
    const Vec2 a[] = {corner(i, radius), corner(i + 1, radius), corner(i, inner)};
    const Vec2 b[] = {corner(i + 1, radius), corner(i + 1, inner), corner(i, inner)};
    painter.triangle(a, red);
    painter.triangle(b, red);
  }
}

// ---- Effects.
void EffectDemo::created() { node().add<ScreenFrame>().openWindow("Effect_Demo", EffectDemoProperties{effects}); }
void EffectDemo::check(const Report& report) const {
  for (auto& name : effects)
    if (!Effect::exists(name)) report("effects", "there is no effect \"" + name + "\"");
}

void UIController::back() { Runtime::current().loadScene("effect_demo"); }
void UIController::frame() {
  if (input().keyDown(Key::Back)) back();
}
void UIController::show(std::string kind) { Runtime::current().loadScene("effect_demo_" + kind); }
void UIController::propertiesSet() {
  auto& names = properties().effects;
  menu->setActive(names.empty());
  stage->setActive(!names.empty());
  title->set(Runtime::current().sceneName());
  for (auto& name : names) {
    Node& cell = shownEffect.make(*shown);
    cell.need("Name").need<Text>().set(name);
    auto& effect = cell.need("Picture").need<Effect>();
    effect.effect = name;
    effect.restart();
    effect.onComplete.add(this, [](Effect& ended) { ended.restart(); });
    if (auto box = effect.bounds()) {  // in the middle of its cell, however large it is
      constexpr float room = 190;
      // Large effects shrink, small ones keep their size: a box of 380 by 95 gets 190 / 380 = 0.5,
      // one of 100 by 50 stays at 1. The box's middle must be scaled as well before it is taken
      // away: a middle at 90 then moves the node to -45.
      effect.scale = std::min(1.f, room / std::max(box->w, box->h));
      Vec2 middle{box->x + box->w / 2, box->y + box->h / 2};
      effect.node().position = middle * -effect.scale;
    }
  }
}

}  // namespace Game
