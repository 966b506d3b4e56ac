#pragma once
// Small things about lists, pictures and places.
#include "game/prelude.h"
#include <algorithm>

namespace Game {

// The first item of each key, in the order of their first appearance.
template <class Items, class KeyOf> auto DistinctBy(const Items& items, KeyOf keyOf) {
  std::vector<typename Items::value_type> found;
  for (auto& item : items) {
    auto hasKey = [&](auto& other) { return keyOf(other) == keyOf(item); };
    if (std::none_of(found.begin(), found.end(), hasKey)) found.push_back(item);
  }
  return found;
}

template <class A, class B> bool IsNull(const std::pair<A, B>& pair) { return pair == std::pair<A, B>{}; }

// Are the places as good as the same? epsilon bounds the squared distance.
inline bool Compare(Vec2 first, Vec2 second, float epsilon) {
  Vec2 way = first - second;
  return dot(way, way) <= epsilon;
}

}  // namespace Game
