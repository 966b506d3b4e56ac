#pragma once
// Contacts and queries; nothing is ever pushed. Colliders are triggers: the two components' nodes get contactBegan,
// contactStays (each frame) and contactEnded. Switching a collider on reports everything already inside at once, switching it
// off ends its contacts. Places are in world units.
#include "engine/node.h"

namespace engine {

class Collider : public Component {
 public:
  PROPS(Collider, Component)
  PROP(Vec2, at);                          // its middle, in units from its node
  PROP(bool, isOn) = true;                 // templates write enabled="false"
  void setOn(bool on);
  bool isOnNow() const { return isOn && isEnabled(); }
  Rect box() const;                        // upright bounds in the world
  Vec2 closestPoint(Vec2 worldPoint) const;
  void enabled() override;
  void disabled() override;

  struct Shape {                           // a turned box grown by a radius; a circle is a box without size
    Vec2 at, half;
    float radius = 0, cos = 1, sin = 0;
    Rect bounds;
  };
  virtual Shape shape() const = 0;
 private:
  friend class Physics;
  std::int32_t place_ = -1;
  std::uint32_t serial_ = 0;
};
class BoxCollider : public Collider {
 public:
  PROPS(BoxCollider, Collider)
  PROP(Vec2, size);                        // 0,0: the width and height of the entity on the same node, standing on its feet
  Shape shape() const override;
};
class CircleCollider : public Collider {
 public:
  PROPS(CircleCollider, Collider)
  PROP(float, radius) = 0.5f;
  Shape shape() const override;
};

// An entity that knows its size gives it to a BoxCollider that has none.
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
  // Which layers meet. Default meets all but itself: two shots on Default do not stop each other.
  void setMeets(Layer a, Layer b, bool on);
  void step();                             // the loop calls it

  // Queries see the places of this moment. They fill the list up to `most`, in no order, casts by distance.
  using Found = std::vector<Collider*>;
  const Found& overlapCircle(Vec2 center, float radius, std::uint32_t layers, std::size_t most = 64);
  const Found& overlapBox(Vec2 center, Vec2 size, std::uint32_t layers, std::size_t most = 64);
  const Found& at(Vec2 point, std::uint32_t layers, std::size_t most = 8);
  const std::vector<Hit>& circleCast(Vec2 from, float radius, Vec2 direction, float distance, std::uint32_t layers, std::size_t most = 2);

 private:
  friend class Collider;
  struct World;
  std::shared_ptr<World> world_;
};
Physics& physics();

}  // namespace engine
