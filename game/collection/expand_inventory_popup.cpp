/*
 * Sells beds in the hero bag for gems. Each change of the chosen amount redraws the price and
 * decides whether the button can be pressed; the button then pays, raises the slot count, tells
 * the opener and closes. The second popup here has no behaviour of its own beyond being
 * registered.
 */
#include "game/collection/expand_inventory_popup.h"
#include "game/core/global.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/save/records/hero_prefs.h"
#include "game/services/firebase_handler.h"
#include "game/ui/colours.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(ExpandInventoryPopupController)
OPENS(ExpandInventoryPopupSignal, ScreenIds::EXPAND_INVENTORY_POPUP, inHome)

static constexpr int gemsForOne = 20;

void ExpandInventoryPopupController::propertiesSet() {
  // Runs with the chosen number, so three beds show a price of 60 gems. Too few gems only colour
  // the price; the refusal itself comes from TrySpend in ButtonExpand.
  Amount->ask(Constants::EXPAND_INVENTORY_NUMBER, 0, [this](int beds) {
    amountText->set(Amount->text());
    std::string gems = ToCurrencyString(beds * gemsForOne);
    bool isLacking = player().GetCurrencyValue(EnumCurrency::Gem) < beds * gemsForOne;
    costText->set("<size=48><sprite name=ico_gem></size>" + (isLacking ? coloured("lacking", gems) : gems));
    Expand->interactable = beds > 0;
  });
}
void ExpandInventoryPopupController::ButtonExpand() {
  if (!isVisible()) return;  // a second tap while it goes
  int beds = Amount->chosen(), gems = beds * gemsForOne;
  // Paying comes before the slots grow, so a failed payment changes nothing and leaves the popup
  // open for a smaller choice.
  if (!player().TrySpend(EnumCurrency::Gem, gems)) return toast("Notification/gem_not_enough");
  player().HeroBagPrefs->TotalSlots += beds;
  FirebaseHandler::Instance()->GemConsume(LocationKey::Hero_Inventory, "Hero_Slot", gems);
  if (auto& then = properties().OnExpandSuccess) then();
  toast("Notification/bag_expand_slot_number", {{"0", std::to_string(beds)}});
  close();
}

// The primitive heroes explain themselves.
class PrimitiveHeroPopupController : public Popup<> {
 public:
  PROPS(PrimitiveHeroPopupController, ScreenController)
};
REGISTER(PrimitiveHeroPopupController)

}  // namespace Game
