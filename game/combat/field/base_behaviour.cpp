/*
 * Finds the running battle and remembers it for later calls.
 */
#include "game/combat/field/base_behaviour.h"

namespace Game {

IGameComponent* runningBattle() {
  struct Found {
    Ref<Component> locator;
    IGameComponent* battle = nullptr;
  };
  auto& found = Runtime::current().state<Found>();
  // The Ref tells when the battle's component is gone, which the bare interface pointer cannot.
  // While it is empty, each call searches again.
  if (!found.locator) {
    found.battle = InterfaceHelper::FindObject<IGameComponent>();
    found.locator = Ref<Component>::lasting(dynamic_cast<Component*>(found.battle));
  }
  return found.locator ? found.battle : nullptr;
}

IGameComponent& BaseBehaviour::GameComponent() const {
  if (auto* found = runningBattle()) return *found;
  fail(node().name + " stands in no battle");
}

}  // namespace Game
