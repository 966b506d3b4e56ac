#pragma once
// A service of the program: one for the whole run, a child of App, known to it by its reference.
//   class RateController : public Service<RateController, &App::Rate> { ... };
#include "game/services/app.h"

namespace Game {

template <class T, Ref<T>* reference> class Service : public Singleton<T> {
 public:
  void Init(Node& parent) {
    *reference = Ref<T>::lasting(static_cast<T*>(this));
    this->node().setParent(parent);
  }
};

}  // namespace Game
