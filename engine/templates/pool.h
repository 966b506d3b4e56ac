#pragma once
// Objects that come and go in a battle are used again. A released node is switched off, all references to it read as
// empty, its jobs and tweens end, and it is handed out again from the next frame on. Its created and firstFrame hooks run
// only once, enabled and disabled each time. Turn, scale and alpha of the object itself start anew; all else keeps its
// value, so `enabled` sets what must be fresh. What was taken as a child of it goes back to its own pool, too.
#include "engine/templates/template.h"

namespace engine {

// A copy, switched on. Without a parent: in the scene.
Node& take(const Prefab& prefab, Vec2 worldPosition, Node* parent = nullptr);
template <class T> T& take(const PrefabOf<T>& prefab, Vec2 worldPosition, Node* parent = nullptr) {
  return take(static_cast<const Prefab&>(prefab), worldPosition, parent).template need<T>();
}
// The same at its parent's place and switched off: whoever takes it sets it up and switches it on.
Node& takeInactive(const Prefab& prefab, Node* parent = nullptr);
// Back to its pool. Twice: harmless. A node that no pool made is destroyed.
void release(Node& node);
void releaseLater(Node& node, float seconds);  // in game time

struct PoolCount {
  std::size_t made = 0, inUse = 0;
};
PoolCount poolCount(const Prefab& prefab);

void forgetPools();  // of the scene that ends

}  // namespace engine
