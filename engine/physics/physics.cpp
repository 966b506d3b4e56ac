/*
 * Finds which colliders touch and tells the components of both nodes when a contact begins, stays
 * and ends. Colliders are reduced to one kind of shape, a turned box grown by a radius, so that
 * the same few tests serve contacts and queries. Switching on adds a body to the world's list; a
 * step measures the bodies anew, sweeps them layer against layer for pairs, compares these with
 * the pairs of the step before and only then calls hooks. Hooks may switch colliders off, so
 * places in the lists are emptied at first and erased by a later step. Queries measure for
 * themselves and need no step.
 */
#include "engine/physics/physics.h"
#include "engine/tree/runtime.h"
#include <algorithm>
#include <array>

namespace engine {

// ---- Shapes.
static float distance2(const Collider::Shape& s, Vec2 p) {  // to the box inside the radius
  // Turns the point into the box's own axes; inside the box both parts become 0. With half 1,0.5
  // and no turn, a point 3,0.5 from the middle gives x = 2, y = 0 and so 4. The radius is left to
  // the caller.
  p = p - s.at;
  float x = std::max(std::abs(s.cos * p.x + s.sin * p.y) - s.half.x, 0.f);
  float y = std::max(std::abs(s.cos * p.y - s.sin * p.x) - s.half.y, 0.f);
  return x * x + y * y;
}
static bool isCircle(const Collider::Shape& s) { return s.half == Vec2{}; }
static bool boxesTouch(const Collider::Shape& a, const Collider::Shape& b) {  // no axis lies between them
  // Radii play no part here: boxes made by placed() and by overlapBox() have none. Boxes whose
  // edges just meet count as touching.
  Vec2 way = b.at - a.at;
  for (Vec2 axis : {Vec2{a.cos, a.sin}, Vec2{-a.sin, a.cos}, Vec2{b.cos, b.sin}, Vec2{-b.sin, b.cos}}) {
    float reach = 0;
    for (auto* s : {&a, &b})
      reach += std::abs(dot(axis, {s->cos, s->sin})) * s->half.x + std::abs(dot(axis, {-s->sin, s->cos})) * s->half.y;
    if (std::abs(dot(way, axis)) > reach) return false;
  }
  return true;
}
static bool touch(const Collider::Shape& a, const Collider::Shape& b) {
  if (!isCircle(a) && !isCircle(b)) return boxesTouch(a, b);
  // A circle is only its middle with the radii added to the reach, so one distance to the other
  // shape decides, also between two circles.
  float reach = a.radius + b.radius;
  return (isCircle(b) ? distance2(a, b.at) : distance2(b, a.at)) <= reach * reach;
}
// How far a circle can go before it touches the shape; below 0 when it does not.
static float castAgainst(const Collider::Shape& s, Vec2 from, Vec2 direction, float radius, float farthest) {
  // With both radii 0.5 and the shape's middle 5 ahead, the first step is 5 - 1 = 4 long and the
  // second finds nothing free, so the answer is 4. A start inside gives 0 at once.
  float reach = radius + s.radius, gone = 0;
  for (int i = 0; i < 64 && gone <= farthest; i++) {  // each step is as long as surely nothing is in the way
    float free = std::sqrt(distance2(s, from + direction * gone)) - reach;
    if (free < 1e-3f) return gone;
    gone += free;
  }
  return -1;
}
// World places count y upwards and the node's matrix downwards, hence the changed signs of y and
// of the sine. A circle takes the larger scale and stays a circle, and without any width the turn
// stays at its default, as there is nothing to divide by.
static Collider::Shape placed(const Node& node, Vec2 at, Vec2 half, float radius) {
  Mat m = node.matrix();
  float sx = std::hypot(m.a, m.b), sy = std::hypot(m.c, m.d);
  Vec2 middle = m * Vec2{at.x * Node::unit, -at.y * Node::unit};
  Collider::Shape s;
  s.at = {middle.x / Node::unit, -middle.y / Node::unit};
  s.half = {half.x * sx, half.y * sy};
  s.radius = radius * std::max(sx, sy);
  if (sx > 0) s.cos = m.a / sx, s.sin = -m.b / sx;
  // Half the width and height of the upright box around the turned one: half 2,1 turned by 90
  // degrees gives w = 1 and h = 2.
  float w = std::abs(s.cos) * s.half.x + std::abs(s.sin) * s.half.y + s.radius;
  float h = std::abs(s.sin) * s.half.x + std::abs(s.cos) * s.half.y + s.radius;
  s.bounds = {s.at.x - w, s.at.y - h, 2 * w, 2 * h};
  return s;
}
Collider::Shape BoxCollider::shape() const {
  if (size != Vec2{}) return placed(node(), at, size * 0.5f, 0);
  // Kept once it is found; until then each call looks again.
  if (!entity_) entity_ = get<HasExtent>();
  Vec2 extent = entity_ ? entity_->extent() : Vec2{};
  // Raised by half the height, so that `at` is the middle of the lower edge: an extent of 1,2 puts
  // the middle 1 above it.
  return placed(node(), at + Vec2{0, extent.y / 2}, extent * 0.5f, 0);
}
Collider::Shape CircleCollider::shape() const { return placed(node(), at, {}, radius); }
REGISTER(BoxCollider)
REGISTER(CircleCollider)

// ---- The world.
namespace {
constexpr float smallSize = 0.75f;  // up to this a collider counts as a shot
constexpr float longestWay = 4;     // a shot that is farther than this from its last place did not fly there

struct Body {
  Collider* collider;  // null: switched off since the last step
  Collider::Shape shape;
  Vec2 way;  // since the last step, of a small one
  bool isSmall = false, isNew = true;
  std::uint8_t layer = 0;
};
// Which sides of a contact have been told of it. Only those get contactEnded.
enum Told : std::uint8_t { Nobody = 0, First = 1, Second = 2, Both = 3 };
struct Inside {  // found when a collider was switched on
  Ref<Collider> collider, other;
  // Shows whether the other one is still in the same switching on; a later one has a new serial.
  std::uint32_t otherSerial;
};
// Serials 3 and 7 give 3 << 32 | 7 whichever comes first, so a pair has one key, and sorting by it
// follows the order of switching on.
struct Contact {
  std::uint64_t key;  // of the two serials, the older first
  Collider *first, *second;
  std::uint8_t told = Nobody;
  bool operator<(const Contact& o) const { return key < o.key; }
};

bool meetsOnTheWay(const Body& a, const Body& b) {
  if (touch(a.shape, b.shape)) return true;
  // The movement of a as seen from b, so that only a has to be moved back. If a shot 0.2 wide went
  // 3 towards a resting box 0.8 thick, size is 1 and steps is int(7.5) + 1 = 8: it is tried again
  // every 0.375. Two large ones have no way and end here.
  Vec2 way = a.way - b.way;
  float length = way.length(),
        size = std::min(a.shape.bounds.w, a.shape.bounds.h) + std::min(b.shape.bounds.w, b.shape.bounds.h);
  if (length <= 0 || size <= 0) return false;
  int steps = std::min(int(length / (size * 0.4f)) + 1, 32);
  Collider::Shape earlier = a.shape;
  for (int i = 1; i < steps; i++) {
    earlier.at = a.shape.at - way * (float(i) / float(steps));
    if (touch(earlier, b.shape)) return true;
  }
  return false;
}
void tell(Collider& own, Collider& other, void (Component::*hook)(Collider&, Collider&)) {
  // Goes by index and asks for the size each time, since a hook may add components. A hook that
  // throws does not keep the others from being told.
  auto& parts = own.node().components();
  for (std::size_t i = 0; i < parts.size(); i++) {
    Component& part = *parts[i];
    if (!part.isEnabled()) continue;
    try {
      (part.*hook)(own, other);
    } catch (...) { reportFailure(own.node().name); }
  }
}
}  // namespace

struct Physics::World {
  // Bodies stay in the order of switching on: add() appends, and step() takes out empty places
  // without reordering the rest.
  std::vector<Body> bodies;                     // those of the last step first, sorted from left to right
  std::vector<Contact> contacts, found, ended;  // by key
  std::vector<Inside> inside, told;
  // One row for each layer, with a bit for each layer it meets.
  std::array<std::uint32_t, 16> meets;
  std::uint32_t lastSerial = 0;
  std::array<Found, 16> lists;
  std::array<std::vector<Hit>, 16> hits;
  std::size_t nextList = 0, nextHits = 0;

  // Small ones count as layers of their own, in the upper half.
  std::uint32_t bit(const Body& b) const { return 1u << (b.layer + (b.isSmall ? 16 : 0)); }
  std::uint32_t partners(const Body& b) const {
    // The lower half names large partners, the upper half small ones, where a small body leaves
    // out its own layer. For a small one on layer 2 that meets all, this is 0xfffbffff.
    std::uint32_t row = meets[b.layer] & 0xffff, small = b.isSmall ? row & ~(1u << b.layer) : row;
    return row | small << 16;
  }
  static void update(Body& body) {
    Vec2 before = body.shape.at;
    body.shape = body.collider->shape();
    body.layer = std::uint8_t(body.collider->node().layer);
    auto& bounds = body.shape.bounds;
    body.isSmall = std::max(bounds.w, bounds.h) <= smallSize;
    body.way = {};
    // The exchange stands first so that large bodies lose isNew too. A new one has no earlier
    // place, and its way stays 0.
    if (!std::exchange(body.isNew, false) && body.isSmall) {
      Vec2 way = body.shape.at - before;
      if (way.length() <= longestWay) body.way = way;
    }
  }
  // The part of the world that it was in since the last step.
  static Rect reach(const Body& body) {
    // The bounds are those of now, so they grow back to where the body came from: x = 5, w = 0.5
    // and a way of 2 to the right give x = 3, w = 2.5.
    Rect r = body.shape.bounds;
    if (body.way.x > 0) r.x -= body.way.x;
    if (body.way.y > 0) r.y -= body.way.y;
    return {r.x, r.y, r.w + std::abs(body.way.x), r.h + std::abs(body.way.y)};
  }
  static Contact contactOf(Collider& a, Collider& b, std::uint32_t serialA, std::uint32_t serialB) {
    return serialA < serialB ? Contact{std::uint64_t(serialA) << 32 | serialB, &a, &b}
                             : Contact{std::uint64_t(serialB) << 32 | serialA, &b, &a};
  }
  // The layer is read from the node, so a change since the last step counts. `use` must not switch
  // a collider on, because a new body could move the list under this loop.
  template <class F> void each(std::uint32_t layers, F&& use) const {  // of those that are on, as they are now
    for (auto& body : bodies)
      if (body.collider && (layers >> int(body.collider->node().layer) & 1) && !body.collider->isDying())
        use(*body.collider);
  }
  Found& freshList() {
    // The lists take turns, so a query made while walking another's result does not overwrite it.
    auto& list = lists[nextList++ % lists.size()];
    list.clear();
    return list;
  }
  struct Reach {
    float left, right, low, high;
    std::uint32_t layer, partners, body;
  };
  std::vector<Reach> sorted;
};

Physics::Physics() : world_(std::make_shared<World>()) {
  world_->meets.fill(~0u);
  for (Layer kind : {Layer::Enemy, Layer::Player, Layer::Hero, Layer::Item}) setMeets(kind, kind, false);
}
void Physics::setMeets(Layer a, Layer b, bool on) {
  // Both rows are written, as step() asks only one of two layers whether they meet.
  for (auto [x, y] : {std::pair{a, b}, std::pair{b, a}}) {
    auto& row = world_->meets[std::size_t(x)];
    row = on ? row | mask(y) : row & ~mask(y);
  }
}

void Physics::add(Collider& collider, bool noteInside) {
  if (collider.place_ >= 0) return;
  auto& w = *world_;
  // A new serial each time, so contacts after switching off and on again begin anew.
  collider.serial_ = ++w.lastSerial;
  collider.place_ = std::int32_t(w.bodies.size());
  w.bodies.push_back({&collider});
  if (!noteInside) return;
  // Measured in copies: the listed bodies must keep their shapes of the last step, from which the
  // next one takes their ways.
  Body own{&collider}, other{};
  World::update(own);
  for (auto& body : w.bodies) {
    if (!body.collider || body.collider == &collider || body.collider->isDying()) continue;
    other = {body.collider};
    World::update(other);
    if ((w.partners(own) & w.bit(other)) && own.shape.bounds.overlaps(other.shape.bounds) && touch(own.shape, other.shape))
      w.inside.push_back({collider, other.collider, other.collider->serial_});
  }
}
void Physics::remove(Collider& collider) {
  auto& w = *world_;
  if (collider.place_ < 0) return;
  // The place is given up first, so a hook that switches this collider off again ends at the check
  // above. The slot stays, since other colliders' places are indexes into the list.
  w.bodies[std::size_t(std::exchange(collider.place_, -1))].collider = nullptr;
  for (std::size_t i = 0; i < w.contacts.size(); i++) {
    Contact c = w.contacts[i];
    if (c.first != &collider && c.second != &collider) continue;
    // Emptied before anyone is told, so that no hook can end the same contact twice, and not
    // erased, because step() may be walking this list.
    w.contacts[i].first = w.contacts[i].second = nullptr;
    if (!c.first) continue;
    if (c.told & First) tell(*c.first, *c.second, &Component::contactEnded);
    if (c.told & Second) tell(*c.second, *c.first, &Component::contactEnded);
  }
}

void Physics::step() {
  auto& w = *world_;
  std::erase_if(w.bodies, [](const Body& b) { return !b.collider; });
  w.sorted.clear();
  for (std::uint32_t i = 0; i < w.bodies.size(); i++) {
    Body& body = w.bodies[i];
    // Set for dying ones as well, so that remove() still finds their slot. They get no new
    // contacts, and those they had end below.
    body.collider->place_ = std::int32_t(i);
    if (body.collider->isDying()) continue;
    World::update(body);
    Rect r = World::reach(body);
    w.sorted.push_back({r.x, r.x + r.w, r.y, r.y + r.h, w.bit(body), w.partners(body), i});
  }
  // Makes one run for each layer bit, with its members from left to right. All members of a run
  // have the same partners, so its first one can answer for them.
  std::sort(w.sorted.begin(), w.sorted.end(),
            [](auto& a, auto& b) { return a.layer != b.layer ? a.layer < b.layer : a.left < b.left; });

  w.found.clear();
  // Layer against layer, each from left to right: those that never meet cost nothing however densely they stand.
  using Place = const World::Reach*;
  // Expects that nothing from `from` on begins left of `one`. Then the first that begins beyond
  // its right edge ends the search, and height is compared before the exact test.
  auto meet = [&w](Place one, Place from, Place end) {
    for (Place other = from; other < end && other->left <= one->right; ++other) {
      if (one->low > other->high || other->low > one->high) continue;
      const Body &first = w.bodies[one->body], &second = w.bodies[other->body];
      if (meetsOnTheWay(first, second))
        w.found.push_back(
            World::contactOf(*first.collider, *second.collider, first.collider->serial_, second.collider->serial_));
    }
  };
  Place last = w.sorted.data() + w.sorted.size();
  auto endOf = [last](Place group) {
    return std::find_if(group, last, [group](auto& r) { return r.layer != group->layer; });
  };
  for (Place a = w.sorted.data(), aEnd; a < last; a = aEnd) {
    aEnd = endOf(a);
    if (a->partners & a->layer)
      for (Place one = a; one < aEnd; ++one) meet(one, one + 1, aEnd);
    for (Place b = aEnd, bEnd; b < last; b = bEnd) {
      bEnd = endOf(b);
      if (!(a->partners & b->layer)) continue;
      // Whichever begins further left is tested against the rest of the other run and then
      // dropped, so each pair comes up once. With lefts 0 and 5 against 3, 0 looks from 3 on, then
      // 3 looks from 5 on.
      for (Place i = a, j = b; i < aEnd && j < bEnd;)
        if (i->left <= j->left) meet(i++, j, bEnd);
        else meet(j++, i, aEnd);
    }
  }
  std::sort(w.found.begin(), w.found.end());

  // What was there before goes on or has ended.
  w.ended.clear();
  // Both lists are sorted by key and are walked side by side. Keys 1, 2, 4 before and 2, 3, 4 now:
  // 1 has ended, 2 and 4 keep what was told, and 3 is new.
  auto now = w.found.begin();
  for (auto& before : w.contacts) {
    if (!before.first) continue;
    while (now != w.found.end() && *now < before) ++now;
    if (now != w.found.end() && now->key == before.key) now->told = before.told;
    else w.ended.push_back(before);
  }
  w.contacts.swap(w.found);

  // From here on anything may be switched on and off; memory stays until the end of the frame.
  for (std::size_t i = 0; i < w.ended.size(); i++) {
    // These are no longer in w.contacts, so switching one of them off in a hook does not end the
    // pair a second time.
    Contact c = w.ended[i];
    if (c.told & First) tell(*c.first, *c.second, &Component::contactEnded);
    if (c.told & Second) tell(*c.second, *c.first, &Component::contactEnded);
  }
  w.told.clear();
  // Hooks below may call setOn() and note more in w.inside; that waits for the next step.
  w.told.swap(w.inside);
  for (std::size_t i = 0; i < w.told.size(); i++) {
    Inside& c = w.told[i];
    if (!c.collider || c.collider->place_ >= 0) continue;  // still on: its contacts are found as all others
    for (auto hook : {&Component::contactBegan, &Component::contactEnded})
      for (bool isFirst : {true, false}) {
        // Checked before each of the four calls, as the hook before may have destroyed or switched
        // off one of the two.
        Collider *own = c.collider, *other = c.other;
        if (own && other && own->node().active() && other->place_ >= 0 && other->serial_ == c.otherSerial)
          isFirst ? tell(*own, *other, hook) : tell(*other, *own, hook);
      }
  }
  for (std::size_t i = 0; i < w.contacts.size(); i++) {
    Contact c = w.contacts[i];
    auto hook = c.told == Nobody ? &Component::contactBegan : &Component::contactStays;
    for (auto side : {First, Second}) {
      if (!w.contacts[i].first) break;
      // Noted before the call: if the first switches itself off in contactBegan, remove() sends
      // contactEnded to it alone, and the second never hears of the contact.
      w.contacts[i].told |= side;
      if (side == First) tell(*c.first, *c.second, hook);
      else tell(*c.second, *c.first, hook);
    }
  }
}

// ---- Colliders.
void Collider::setOn(bool on) {
  // Set only during this call, so that add() looks for what is inside when setOn() is the way
  // here, and not at other switchings.
  notesInside_ = on;
  setEnabled(on);
  notesInside_ = false;
}
void Collider::enabled() { physics().add(*this, notesInside_); }
void Collider::disabled() { physics().remove(*this); }
Rect Collider::box() const { return shape().bounds; }
Vec2 Collider::closestPoint(Vec2 p) const {
  // Goes by the upright bounds, also for circles and turned boxes. A point within them comes back
  // unchanged.
  Rect r = box();
  return {std::clamp(p.x, r.x, r.x + r.w), std::clamp(p.y, r.y, r.y + r.h)};
}

// ---- Queries.
const Physics::Found& Physics::overlapCircle(Vec2 center, float radius, std::uint32_t layers, std::size_t most) {
  auto& found = world_->freshList();
  world_->each(layers, [&](Collider& c) {
    auto shape = c.shape();
    float reach = radius + shape.radius;
    if (found.size() < most && distance2(shape, center) <= reach * reach) found.push_back(&c);
  });
  return found;
}
const Physics::Found& Physics::overlapBox(Vec2 center, Vec2 size, std::uint32_t layers, std::size_t most) {
  auto& found = world_->freshList();
  // Without turn or radius; its bounds stay unset, as touch() does not read them.
  Collider::Shape box{.at = center, .half = size * 0.5f};
  world_->each(layers, [&](Collider& c) {
    if (found.size() < most && touch(box, c.shape())) found.push_back(&c);
  });
  return found;
}
const Physics::Found& Physics::at(Vec2 point, std::uint32_t layers, std::size_t most) {
  return overlapCircle(point, 0, layers, most);
}
const std::vector<Hit>& Physics::circleCast(Vec2 from, float radius, Vec2 direction, float distance, std::uint32_t layers,
                                            std::size_t most) {
  auto& hits = world_->hits[world_->nextHits++ % world_->hits.size()];
  hits.clear();
  // The cast adds up lengths in world units, so the direction must have length 1. Without a
  // direction only the start is looked at.
  direction = direction.normalized();
  if (direction == Vec2{}) distance = 0;
  Vec2 to = from + direction * distance;
  // Holds the whole flight: from 0,0 to 3,0 with radius 0.5 it begins at x = -0.5 and is 4 wide.
  // What lies outside needs no cast.
  Rect way{std::min(from.x, to.x) - radius, std::min(from.y, to.y) - radius, std::abs(to.x - from.x) + 2 * radius,
           std::abs(to.y - from.y) + 2 * radius};
  world_->each(layers, [&](Collider& c) {
    auto shape = c.shape();
    if (!shape.bounds.overlaps(way)) return;
    float gone = castAgainst(shape, from, direction, radius, distance);
    if (gone < 0) return;
    auto later = std::find_if(hits.begin(), hits.end(), [gone](const Hit& h) { return h.distance > gone; });
    hits.insert(later, {&c, c.closestPoint(from + direction * gone), gone});
  });
  // Cut only now, because bodies come in no order of distance and the nearest may be the last.
  if (hits.size() > most) hits.resize(most);
  return hits;
}

Physics& physics() { return Runtime::current().state<Physics>(); }

}  // namespace engine
