/*
 * Declares the popup that sells scrolls, the signal that opens it and the properties that tell it
 * which kind.
 */
#pragma once
// Summon scrolls for gems, without a visit to the shop:
//   signal<QuickBuySummonTicketPopupSignal>().dispatch({EnumCurrency::Normal_Summon_Scroll});
#include "game/tables/keys/enum_currency.h"
#include "game/ui/amount_chooser.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct QuickBuySummonTicketPopupProperties {
  // The kind that is bought; it also picks the base price and the icon.
  EnumCurrency Currency;
};
struct QuickBuySummonTicketPopupSignal : Signal<QuickBuySummonTicketPopupProperties> {};

class QuickBuySummonTicketPopupController : public Popup<QuickBuySummonTicketPopupProperties> {
 public:
  PROPS(QuickBuySummonTicketPopupController, ScreenController)
  PROP(int, _baseCostNormal) = 100;
  PROP(int, _baseCostPremium) = 200;
  // Its choice drives the price, the texts and Buy.
  PROP(Ref<AmountChooser>, Amount);
  PROP(Ref<Text>, gemIcon);
  PROP(Ref<Text>, scrollIcon);
  PROP(Ref<Text>, amountText);
  PROP(Ref<Text>, gemTotal);
  PROP(Ref<Text>, scrollCount);
  PROP(Ref<Button>, Buy);  // rests until something is chosen
  ACTION(ButtonBuy);
  void propertiesSet() override;

 private:
  // Follows the amount chosen at that moment, so ask again after a change.
  int unitPrice() const;
};

}  // namespace Game
