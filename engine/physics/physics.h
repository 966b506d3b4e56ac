#pragma once
// Contacts and queries; nothing is ever pushed. Colliders are triggers: all components of both nodes get contactBegan,
// contactStays (each frame) and contactEnded. Places are in world units.
//
// Contacts are found first and told then, in the order in which the colliders were switched on. What was switched off or
// destroyed meanwhile is left out: a shot that ends at its first hit has no second one. A collider that was switched on
// meets at the next step all that is inside; with setOn also when it is off again by then. Switching off ends contacts at
// once. Small ones (shots) also meet what they flew over since the last step, but never each other on the same layer.
#include "engine/tree/node.h"

namespace engine {

class Collider : public Component {
 public:
  PROPS(Collider, Component)
  PROP(Vec2, at);       // its middle, in units from its node
  void setOn(bool on);  // templates: enabled="false"
  bool isOn() const { return isEnabled(); }
  Rect box() const;  // upright bounds in the world
  Vec2 closestPoint(Vec2 worldPoint) const;
  void enabled() override;
  void disabled() override;

  struct Shape {  // a turned box grown by a radius; a circle is a box without size
    Vec2 at, half;
    float radius = 0, cos = 1, sin = 0;
    Rect bounds;
  };
  virtual Shape shape() const = 0;

 private:
  friend class Physics;
  std::int32_t place_ = -1;   // in the world's list; -1: off
  std::uint32_t serial_ = 0;  // of the last switching on
  bool notesInside_ = false;
};
class BoxCollider : public Collider {
 public:
  PROPS(BoxCollider, Collider)
  PROP(Vec2, size);  // 0,0: the width and height of the entity on the same node, standing on its feet
  Shape shape() const override;

 private:
  mutable const struct HasExtent* entity_ = nullptr;
};
class CircleCollider : public Collider {
 public:
  PROPS(CircleCollider, Collider)
  PROP(float, radius) = 0.5f;
  Shape shape() const override;
};

// An entity that knows its size: for a BoxCollider that has none, and for templates that say `at="head ..."`.
struct HasExtent {
  virtual ~HasExtent() = default;
  virtual Vec2 extent() const = 0;
};

struct Hit {
  Collider* collider = nullptr;
  Vec2 point;
  float distance = 0;
};

class Physics {
 public:
  Physics();
  // Which layers meet. At first all do, but enemies, players and items not their own kind.
  void setMeets(Layer a, Layer b, bool on);
  void step();  // the loop calls it

  // Queries see the places of this moment. They find up to `most`, in no order; casts the nearest, in the order of the
  // way, and at distance 0 what they start in. A list is valid until fifteen more were asked for: copy what is kept.
  using Found = std::vector<Collider*>;
  const Found& overlapCircle(Vec2 center, float radius, std::uint32_t layers, std::size_t most = 64);
  const Found& overlapBox(Vec2 center, Vec2 size, std::uint32_t layers, std::size_t most = 64);
  const Found& at(Vec2 point, std::uint32_t layers, std::size_t most = 8);
  const std::vector<Hit>& circleCast(Vec2 from, float radius, Vec2 direction, float distance, std::uint32_t layers,
                                     std::size_t most = 2);

 private:
  friend class Collider;
  void add(Collider& collider, bool noteInside);
  void remove(Collider& collider);
  struct World;
  std::shared_ptr<World> world_;
};
Physics& physics();

}  // namespace engine
