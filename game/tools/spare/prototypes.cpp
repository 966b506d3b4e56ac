/*
 * Small experiments that share little but the file. The largest is a tower field: walkers set out
 * at intervals along a way found on the combat grid, and a tap blocks a cell of that grid with a
 * tower as long as some way remains. The rest load effect scenes, draw a ring and post a player's
 * record.
 */
#include "game/tools/spare/prototypes.h"
#include "engine/camera.h"
#include "engine/draw.h"
#include "engine/input.h"
#include "engine/physics.h"
#include "engine/schedule.h"
#include "engine/services.h"
#include "engine/time.h"
#include "engine/ui.h"
#include "game/combat/motion/path_finder.h"

namespace Game {
REGISTER(RouteWalker)
REGISTER(TDManager)
REGISTER(UIController)
REGISTER(DrawCircle)
REGISTER(NewBehaviourScript)

// ---- Towers on a grid.
static std::vector<Vec2> wayBetween(Vec2 from, Vec2 to) {
  // Stays empty if there is no grid or no way was found; place() takes that as a closed route.
  std::vector<Vec2> way;
  if (auto* grid = Combat::pathfinder()) grid->findPath(from, to, way);
  return way;
}
void RouteWalker::walk(Vec2 from, Vec2 to) {
  node().setWorldPosition(from);
  // The way is found once, at the start. A tower built later changes the route of walkers yet to
  // come, not of this one.
  Component::start(follow(wayBetween(from, to)));
}
// Takes the way by value, because the routine goes on over many frames after the caller's list is
// gone.
Routine RouteWalker::follow(std::vector<Vec2> way) {
  for (Vec2 next : way)
    for (;;) {
      Vec2 at = node().worldPosition(), by = next - at;
      float step = speed * dt();
      // Lands exactly on the point once it is within one step: at speed 1 and a frame of 0.02 s, a
      // rest of 0.015 is closed at once. This prevents overshooting, and a distance of zero is not
      // normalized. The next point is then begun in the same frame.
      node().setWorldPosition(by.length() <= step ? next : at + by.normalized() * step);
      if (by.length() <= step) break;
      co_await NextFrame();
    }
}

void TDManager::firstFrame() {
  schedule(
      {.period = 1.5f}, [this] { enemy.make(*node().parent()).walk(start->worldPosition(), end->worldPosition()); }, this);
}
void TDManager::frame() {
  Vec2 pointer = screenToWorld(input().pointer());
  Node* hit = nullptr;
  // Ground counts only if nothing else lies under the pointer, in whatever order the colliders
  // come: both ground, tower and tower, ground end with the tower.
  for (auto* collider : physics().at(pointer, ~0u))
    if (!hit || collider->node().tag != "Ground") hit = &collider->node();  // what stands on the ground lies above it
  bool isGround = hit && hit->tag == "Ground";
  // Cells have their centres at halves: a pointer at 2.3, 1.7 gives 1.5, 2.5.
  Vec2 cell{std::nearbyint(pointer.x) - 0.5f, std::nearbyint(pointer.y) + 0.5f};
  // Over nothing at all the ghost stays where it was, but turns red.
  if (hit) ghostTower->node().setWorldPosition(cell);
  ghostTower->colour = isGround ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1};
  if (isGround && input().wentDown()) place(cell);
}
// Builds first and asks afterwards: the cell must be blocked before the way is looked for, or the
// new tower would not count. If no way is left, the cell, the list and the node are all put back.
void TDManager::place(Vec2 at) {
  auto* grid = Combat::pathfinder();
  if (!grid || !grid->inBounds(at)) return;
  Node& made = tower.make(*node().parent());
  made.setWorldPosition(at);
  towers.push_back(&made);
  grid->setWalkable(at, false);
  if (!wayBetween(start->worldPosition(), end->worldPosition()).empty()) return;
  grid->setWalkable(at, true);
  towers.pop_back();
  made.destroy();
}

// ---- The others.
void UIController::show(std::string effects) { Runtime::current().loadScene("effect_demo_" + effects); }

// Draws the ring as 48 pieces of 7.5 degrees, each made of two triangles between the outer and the
// inner edge. The last piece ends at a full turn and so closes the ring, which is 0.03 units wide.
void DrawCircle::draw(Painter& painter) {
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

void NewBehaviourScript::send(const Record& r) {
  sendHttp({.url = address + "PVPMode.php",
            .form = {{"InsertNewUserMode1", ""}, {"userID", r.userID}, {"userName", r.userName}, {"country", r.country},
                     {"timeZone", r.timeZone}, {"itemData", r.itemData}, {"runeData", r.runeData},
                     {"skillData", r.skillData}, {"pvpData", r.pvpData}, {"flag", r.flag}}},
           [](const HttpReply& reply) {
             int answer = 0;
             logInfo(reply.ok() ? reply.body : reply.error);
             // Only whether the body reads as a number matters; the number itself is dropped.
             if (reply.ok() && !readNumber(reply.body, answer)) logInfo("It is no number.");
           },
           this);
}

}  // namespace Game
