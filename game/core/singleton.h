#pragma once
// Components of which there is one. Three lives to choose from:
//   Singleton<T>         the whole run; made at the first call, gone for good when destroyed      player().Save();
//   SceneSingleton<T>    one a scene; ends with it, the next scene has its own
//   NewSingleton<T>      the first one that a scene brings stays; later copies destroy themselves
#include "engine/tree/runtime.h"
#include "game/prelude.h"

namespace Game {

template <class T> class Singleton : public Component {
 public:
  PROPS(Singleton, Component)
  // Found in the running scene or made. It can be asked for while its own created hook runs.
  static Ref<T> Instance() {
    auto& s = slot();
    if (s.isGone) {
      logOnce(LogLevel::Warning,
              std::string(fields::typeName<T>()) +
                  " [Singleton] is already destroyed. Returning null. Please check HasInstance first before "
                  "accessing instance in destructor.");
      return {};
    }
    if (!s.instance) {
      auto& run = Runtime::current();
      T* found = run.lasting().getInChildren<T>();
      if (!found) found = run.scene().getInChildren<T>();
      s.instance = Ref<T>::lasting(found);
    }
    if (!s.instance) Instantiate();
    return s.instance;
  }
  static T& Instantiate() {  // a new one, also when there is one already
    T& made = Runtime::current().lasting().addChild(std::string(fields::typeName<T>())).template add<T>();
    slot().instance = Ref<T>::lasting(&made);
    return made;
  }
  static bool HasInstance() { return bool(slot().instance); }
  static bool IsDestroyed() { return !HasInstance(); }

  // Whoever overrides one of these runs it, too.
  void created() override { Runtime::current().keepThroughScenes(node()); }
  void destroyed() override { end(); }
  void appQuit() override { end(); }

 private:
  struct Slot {
    Ref<T> instance;
    bool isGone = false;
  };
  static Slot& slot() { return Runtime::current().state<Slot>(); }
  void end() {
    auto& s = slot();
    if (s.instance && s.instance != static_cast<T*>(this)) return;  // a superfluous copy
    s.instance = {};
    s.isGone = true;
  }
};

template <class T> class SceneSingleton : public Component {
 public:
  PROPS(SceneSingleton, Component)
  static Ref<T> Instance() {
    auto& instance = Runtime::current().state<Slot>().instance;
    if (instance && !instance->isDying()) return instance;
    std::vector<T*> found;
    Node& scene = Runtime::current().scene();
    scene.eachInChildren<T>([&](T& one) { found.push_back(&one); });
    std::string name(fields::typeName<T>());
    if (found.size() > 1) {
      logError("Class " + name + " exists multiple times in violation of singleton pattern. Destroying all copies");
      for (T* one : found) one->node().destroy();
    }
    T* only = found.size() == 1 ? found[0] : &scene.addChild(name).template add<T>();
    only->node().name = name;
    return instance = Ref<T>::lasting(only);
  }

 private:
  struct Slot {
    Ref<T> instance;
  };
};

template <class T> class NewSingleton : public Component {
 public:
  PROPS(NewSingleton, Component)
  static Ref<T> Instance() { return Runtime::current().state<Slot>().instance; }  // empty before the first one came
  virtual void Init() {}                                                          // of the one that stays
  virtual void Destroy() {}                                                       // of one that came too late
  void created() final {
    auto& instance = Runtime::current().state<Slot>().instance;
    if (instance) {
      node().destroy();
      Destroy();
      return;
    }
    instance = Ref<T>::lasting(static_cast<T*>(this));
    Runtime::current().keepThroughScenes(node());
    Init();
  }

 private:
  struct Slot {
    Ref<T> instance;
  };
};

}  // namespace Game
