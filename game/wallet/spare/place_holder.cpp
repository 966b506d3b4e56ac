/*
 * Finds the counter registered for a currency without adding an entry; a missing or empty one
 * gives null.
 */
#include "game/wallet/spare/place_holder.h"
#include "game/save/game_data.h"
#include "game/wallet/wallet_counters.h"

namespace Game {

Node* GetPlaceHolder(EnumCurrency tag) {
  auto& counters = player().UiCurrencyComms;
  auto found = counters.find(tag);
  return found != counters.end() && found->second ? found->second->PlaceHolder() : nullptr;
}

}  // namespace Game
