#pragma once
// Signals: one object a type, for the whole run. Dispatching calls every listener at once, in order of subscription.
//
//   struct CurrencySignal : Signal<EnumCurrency> {};                       declared where the sender stands
//   signal<CurrencySignal>().add(this, [this](EnumCurrency c) { redraw(c); });    ends with its owner
//   signal<CurrencySignal>().dispatch(EnumCurrency::Gold);
//
// Inside a dispatch listeners may come, go and dispatch again: removed ones are not called any more, new ones not yet.
#include "engine/ref.h"
#include <deque>
#include <typeindex>

namespace engine {

class SignalBase {
 public:
  virtual ~SignalBase() = default;
  virtual void remove(std::uint64_t id) = 0;
};

class Connection {  // keep it only to end the subscription before its owner does
 public:
  Connection() = default;
  Connection(SignalBase& signal, std::uint64_t id) : signal_(&signal), id_(id) {}
  void remove() {
    if (signal_) std::exchange(signal_, nullptr)->remove(id_);
  }

 private:
  SignalBase* signal_ = nullptr;
  std::uint64_t id_ = 0;
};

template <class... Args> class Signal : public SignalBase {
 public:
  using Listener = std::function<void(Args...)>;
  Connection add(Object* owner, Listener listener) {  // without an owner: until it is removed
    listeners_.push_back({++lastId_, Ref<Object>::lasting(owner), owner != nullptr, std::move(listener)});
    return {*this, lastId_};
  }
  template <class T> Connection add(T* owner, void (T::*method)(Args...)) {
    return add(owner, [owner, method](Args... args) { (owner->*method)(args...); });
  }
  void remove(std::uint64_t id) override {
    for (auto& l : listeners_)
      if (l.id == id) l.id = 0;
    tidy();
  }
  void dispatch(Args... args) {
    ++depth_;
    for (std::size_t i = 0, n = listeners_.size(); i < n; i++) {
      if (!listeners_[i].isAlive()) continue;
      try {
        listeners_[i].call(args...);
      } catch (...) { reportFailure("a listener"); }
    }
    --depth_;
    tidy();
  }
  bool hasListeners() const {
    for (auto& l : listeners_)
      if (l.isAlive()) return true;
    return false;
  }

 private:
  struct Entry {
    std::uint64_t id;
    Ref<Object> owner;
    bool owned;
    Listener call;
    bool isAlive() const { return id && (!owned || owner); }
  };
  void tidy() {
    if (depth_ == 0) std::erase_if(listeners_, [](const Entry& l) { return !l.isAlive(); });
  }
  std::deque<Entry> listeners_;  // entries stay where they are while it grows
  std::uint64_t lastId_ = 0;
  int depth_ = 0;
};

SignalBase& signalOf(std::type_index type, std::unique_ptr<SignalBase> (*make)());
template <class T> T& signal() {
  return static_cast<T&>(signalOf(typeid(T), [] { return std::unique_ptr<SignalBase>(new T); }));
}

}  // namespace engine
