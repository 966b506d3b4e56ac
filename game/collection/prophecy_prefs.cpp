/*
 * Copies a card record through its copy constructor, with the copy left unselected.
 */
#include "game/collection/prophecy_prefs.h"

namespace Game::PrefsV1 {

std::shared_ptr<ProphecyCardPrefs> ProphecyCardPrefs::DeepCopy() const {
  auto copy = std::make_shared<ProphecyCardPrefs>(*this);
  copy->IsSelected = false;
  return copy;
}

}  // namespace Game::PrefsV1
