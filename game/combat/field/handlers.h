#pragma once
// A list of operations of objects that are called one after the other. The same operation of the same object is in it once;
// it goes with its object.
//   Handlers<Vec2> touched;   touched.add(this, &Bow::aim);   touched.remove(this, &Bow::aim);   touched.call(at);
#include "engine/globals/signal.h"
#include "game/prelude.h"
#include <array>
#include <cstring>

namespace Game {

template <class... Args> class Handlers {
 public:
  Handlers() = default;
  Handlers(const Handlers&) = delete;
  template <class T> void add(T* owner, void (T::*operation)(Args...)) {
    std::erase_if(entries_, [](const Entry& e) { return !e.owner; });
    if (find(owner, operation) == entries_.end())
      entries_.push_back({Ref<Object>::lasting(owner), keyOf(operation), signal_.add(owner, operation)});
  }
  template <class T> void remove(T* owner, void (T::*operation)(Args...)) {
    auto found = find(owner, operation);
    if (found == entries_.end()) return;
    found->connection.remove();
    entries_.erase(found);
  }
  void call(Args... args) { signal_.dispatch(args...); }

 private:
  using Key = std::array<std::byte, 2 * sizeof(void*)>;
  struct Entry {
    Ref<Object> owner;
    Key key;
    Connection connection;
  };
  template <class Operation> static Key keyOf(Operation operation) {
    static_assert(sizeof operation <= sizeof(Key));
    Key key{};
    std::memcpy(key.data(), &operation, sizeof operation);
    return key;
  }
  template <class T> auto find(T* owner, void (T::*operation)(Args...)) {
    return std::find_if(entries_.begin(), entries_.end(),
                        [owner = static_cast<Object*>(owner), key = keyOf(operation)](const Entry& e) {
                          return e.owner == owner && e.key == key;
                        });
  }
  std::vector<Entry> entries_;
  Signal<Args...> signal_;
};

}  // namespace Game
