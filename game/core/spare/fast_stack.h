/*
 * Keeps a last-in, first-out stack in a vector whose back is the top, and hands out pooled nodes
 * through takeInactive and release.
 */
#pragma once
// A stack, and an older face of the object pools (engine/templates/pool.h).
#include "engine/templates/pool.h"
#include "game/prelude.h"
#include <algorithm>

namespace Game {

template <class T> class FastStack {
 public:
  static constexpr std::size_t InitCapacity = 8;
  // Smaller requests are raised to 8: 3 reserves 8, 20 reserves 20.
  explicit FastStack(std::size_t capacity = InitCapacity) { items_.reserve(std::max(capacity, InitCapacity)); }
  std::size_t Count() const { return items_.size(); }
  void Push(T item) {
    if (items_.size() == items_.capacity()) items_.reserve(items_.size() * 2);
    items_.push_back(std::move(item));
  }
  // The reference points into the vector, so a later Push, Pop or Clear can leave it dangling.
  const T& Peek() const {
    if (items_.empty()) fail("the stack is empty");
    return items_.back();
  }
  T Pop() {
    // Copied before pop_back destroys the element; Peek also makes an empty stack fail here.
    T top = Peek();
    items_.pop_back();
    return top;
  }
  void Clear() { items_.clear(); }
  bool Contains(const T& item) const { return std::find(items_.rbegin(), items_.rend(), item) != items_.rend(); }
  const std::vector<T>& ToArray() const { return items_; }  // the lowest first

 private:
  std::vector<T> items_;
};

class ObjectPool {
 public:
  static ObjectPool GetPool(const Prefab& prefab) { return ObjectPool(prefab); }
  Node& GetObject() const {
    Node& node = takeInactive(prefab_);
    node.setActive(true);
    return node;
  }
  // Gives the node back for a later GetObject, which switches it on again.
  void AddObject(Node& node) const { release(node); }

 private:
  explicit ObjectPool(Prefab prefab) : prefab_(std::move(prefab)) {}
  Prefab prefab_;
};

}  // namespace Game
