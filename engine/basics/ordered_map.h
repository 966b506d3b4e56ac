#pragma once
// A map that walks its entries in the order in which they were added, and finds them by hash.
// Tables rely on it: their rows keep the order of their sheet.
#include "engine/basics/base.h"
#include <unordered_map>

namespace engine {

template <class Key, class Value> class OrderedMap {
  static constexpr bool isText = std::is_same_v<Key, std::string>;
  using Asked = std::conditional_t<isText, std::string_view, Key>;
  using Index = std::conditional_t<isText, std::unordered_map<std::string, std::size_t, TextHash, std::equal_to<>>,
                                   std::unordered_map<Key, std::size_t>>;

 public:
  using key_type = Key;
  using mapped_type = Value;
  using value_type = std::pair<Key, Value>;

  Value* find(Asked key) {
    auto it = index_.find(key);
    return it == index_.end() ? nullptr : &entries_[it->second].second;
  }
  const Value* find(Asked key) const { return const_cast<OrderedMap*>(this)->find(key); }
  bool contains(Asked key) const { return index_.find(key) != index_.end(); }
  // False, and nothing changed, when the key is there already.
  bool add(Key key, Value value) {
    if (!index_.try_emplace(key, entries_.size()).second) return false;
    entries_.emplace_back(std::move(key), std::move(value));
    return true;
  }
  Value& operator[](const Key& key) {
    auto [it, isNew] = index_.try_emplace(key, entries_.size());
    if (isNew) entries_.emplace_back(key, Value{});
    return entries_[it->second].second;
  }
  bool remove(Asked key) {
    auto it = index_.find(key);
    if (it == index_.end()) return false;
    std::size_t place = it->second;
    index_.erase(it);
    entries_.erase(entries_.begin() + std::ptrdiff_t(place));
    for (auto& entry : index_)
      if (entry.second > place) --entry.second;
    return true;
  }
  void clear() {
    entries_.clear();
    index_.clear();
  }
  std::size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }
  const value_type& at(std::size_t place) const { return entries_.at(place); }
  auto begin() { return entries_.begin(); }
  auto end() { return entries_.end(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }

 private:
  std::vector<value_type> entries_;
  Index index_;
};

}  // namespace engine
