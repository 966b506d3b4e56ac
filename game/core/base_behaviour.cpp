/*
 * Finds the running battle and remembers it, once for the whole runtime and once in each behaviour
 * that asks. The plain pointer counts only while the locator beside it holds; after that the
 * search starts again.
 */
#include "game/core/base_behaviour.h"

namespace Game {

IGameComponent* runningBattle() {
  struct Found {
    Ref<Component> locator;
    IGameComponent* battle = nullptr;
  };
  auto& found = Runtime::current().state<Found>();
  if (!found.locator) {
    found.battle = InterfaceHelper::FindObject<IGameComponent>();
    found.locator = Ref<Component>::lasting(dynamic_cast<Component*>(found.battle));
  }
  return found.locator ? found.battle : nullptr;
}

IGameComponent* BaseBehaviour::FindGameComponent() const {
  if (locator_) return gameComponent_;
  gameComponent_ = InterfaceHelper::FindObject<IGameComponent>();
  // When nothing was found the cast gives null too, so the next call searches again.
  locator_ = Ref<Component>::lasting(dynamic_cast<Component*>(gameComponent_));
  return gameComponent_;
}
IGameComponent& BaseBehaviour::GameComponent() const {
  if (auto* found = FindGameComponent()) return *found;
  fail(node().name + " stands in no battle");
}

}  // namespace Game
