#pragma once
// Signals: one object a type, for the whole run. Dispatching calls every listener at once, in order of subscription.
//
//   struct CurrencySignal : Signal<EnumCurrency> {};                       declared where the sender stands
//   signal<CurrencySignal>().add(this, [this](EnumCurrency c) { redraw(c); });    ends with its owner
//   signal<CurrencySignal>().dispatch(EnumCurrency::Gold);
//
// Inside a dispatch listeners may come, go and dispatch again: removed ones are not called any more, new ones not yet.
#include "engine/types/ref.h"
#include <typeindex>

namespace engine {

class SignalBase {
 public:
  virtual ~SignalBase() = default;
  void remove(std::uint64_t id);
  bool hasListeners() const;

 protected:
  struct Entry {
    virtual ~Entry() = default;
    bool isAlive() const { return id && (!owned || owner); }
    std::uint64_t id = 0;
    Ref<Object> owner;
    bool owned = false;
  };
  std::uint64_t add(Object* owner, std::unique_ptr<Entry> listener);
  void tidy();
  std::vector<std::unique_ptr<Entry>> listeners_;
  int depth_ = 0;

 private:
  std::uint64_t lastId_ = 0;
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
    return {*this, SignalBase::add(owner, std::make_unique<Call>(std::move(listener)))};
  }
  template <class T> Connection add(T* owner, void (T::*method)(Args...)) {
    return add(owner, [owner, method](Args... args) { (owner->*method)(args...); });
  }
  void dispatch(Args... args) {
    ++depth_;
    for (std::size_t i = 0, n = listeners_.size(); i < n; i++) {
      if (!listeners_[i]->isAlive()) continue;
      try {
        static_cast<Call&>(*listeners_[i]).listener(args...);
      } catch (...) { reportFailure("a listener"); }
    }
    --depth_;
    tidy();
  }

 private:
  struct Call : Entry {
    explicit Call(Listener l) : listener(std::move(l)) {}
    Listener listener;
  };
};

SignalBase& signalOf(std::type_index type, std::unique_ptr<SignalBase> (*make)());
template <class T> T& signal() {
  return static_cast<T&>(signalOf(typeid(T), [] { return std::unique_ptr<SignalBase>(new T); }));
}

}  // namespace engine
