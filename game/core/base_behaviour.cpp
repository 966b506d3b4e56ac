#include "game/core/base_behaviour.h"

namespace Game {

IGameComponent* BaseBehaviour::FindGameComponent() const {
  if (locator_) return gameComponent_;
  gameComponent_ = InterfaceHelper::FindObject<IGameComponent>();
  locator_ = Ref<Component>::lasting(dynamic_cast<Component*>(gameComponent_));
  return gameComponent_;
}
IGameComponent& BaseBehaviour::GameComponent() const {
  if (auto* found = FindGameComponent()) return *found;
  fail(node().name + " stands in no battle");
}

}  // namespace Game
