/*
 * Fills the two texts of the popup from its reward: the amount as "x5", and the icon found through
 * the currency's tag.
 */
#include "game/ui/spare/popups.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/ui/colours.h"

namespace Game {

REGISTER(WatchVideoAdPopupController)
void WatchVideoAdPopupController::propertiesSet() {
  auto& reward = properties().DB_Model.Reward_Model;
  quantity->set("x" + std::to_string(reward->Amount));
  auto* row = tables().DB_Currency->Get(reward->CurrencyTag);
  icon->set(row ? inlineIcon(row->Icon) : "");
}

}  // namespace Game
