/*
 * Sells scrolls for gems at a price that depends on how many are taken. The chooser calls back
 * with the chosen amount, and each call rewrites price, total and button. Buying reads the amount
 * and the unit price again, and credits nothing unless the gems could be spent.
 */
#include "game/collection/quick_buy_summon_ticket_popup.h"
#include "game/core/global.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/ui/colours.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(QuickBuySummonTicketPopupController)
OPENS(QuickBuySummonTicketPopupSignal, ScreenIds::QUICK_BUY_SUMMON_TICKET_POPUP, inHome)

int QuickBuySummonTicketPopupController::unitPrice() const {
  int base = properties().Currency == EnumCurrency::Premium_Summon_Scroll ? _baseCostPremium : _baseCostNormal;
  // From ten on a tenth is off each scroll, in whole gems: at a base of 100, nine cost 900 and ten
  // cost 900 too.
  return Amount->chosen() < 10 ? base : base - base / 10;
}
void QuickBuySummonTicketPopupController::propertiesSet() {
  bool isPremium = properties().Currency == EnumCurrency::Premium_Summon_Scroll;
  gemIcon->set(inlineIcon("ico_gem"));
  scrollIcon->set(inlineIcon(isPremium ? "ico_premium_summon_scroll" : "ico_normal_summon_scroll"));
  Amount->ask(Constants::SUMMON_TICKET_MAX_QUICK_BUY, 0, [this](int scrolls) {
    amountText->set(Amount->text());
    int shown = std::max(scrolls, 1), gems = shown * unitPrice();  // the price of one, until something is chosen
    std::string total = ToCurrencyString(gems);
    gemTotal->set(player().GetCurrencyValue(EnumCurrency::Gem) < gems ? coloured("lacking", total) : total);
    scrollCount->set(ToCurrencyString(shown));
    Buy->interactable = scrolls > 0;
  });
}
void QuickBuySummonTicketPopupController::ButtonBuy() {
  if (!isVisible()) return;  // a second tap while it goes
  int scrolls = Amount->chosen();
  if (!player().TrySpend(EnumCurrency::Gem, scrolls * unitPrice())) return toast("Notification/gem_not_enough");
  if (scrolls > 0) player().SetCurrency(properties().Currency, scrolls);
  toast("Notification/exchange_summon_ticket_number", {{"0", ToCurrencyString(scrolls)}});
  close();
}

}  // namespace Game
