/*
 * Turns currencies and amounts into text for the player and puts a question before anything is
 * paid. The text helpers read one table and fall back when it has no row. A paid action goes
 * through askToPay, which hands askPrice a callback that checks and spends once the player has
 * agreed. forBreak follows the same pattern with a rewarded ad in place of a price.
 */
#include "game/wallet/price.h"
#include "engine/text/translate.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/services/ads.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/ui/colours.h"
#include "game/ui/confirm_popup.h"
#include "game/ui/item_detail_panel.h"
#include "game/ui/toast_panel.h"

namespace Game {

std::string nameOf(EnumCurrency tag) {
  auto* row = tables().DB_Currency->Get(tag);
  return row ? translate(row->I2Name) : std::string(wordOf(tag));
}
std::string iconOf(EnumCurrency tag) {
  auto* row = tables().DB_Currency->Get(tag);
  return row ? row->Icon : "";
}
std::string priceText(const DB_Reward_Model_Base& price, int iconSize) {
  std::string icon = inlineIcon(iconOf(price.CurrencyTag));
  if (iconSize > 0) icon = "<size=" + std::to_string(iconSize) + ">" + icon + "</size>";
  return icon + " " + ToCurrencyString(price.Amount);
}
// A refusal also shows a toast naming the currency, so call this when the player tries to pay, not
// to decide how a button looks.
bool canPay(EnumCurrency tag, int amount) {
  if (player().GetCurrencyValue(tag) >= amount) return true;
  toast("Notification/currency_not_enough", {{"0", nameOf(tag)}});
  return false;
}
void askPrice(std::string_view question, EnumCurrency tag, int amount, std::function<void()> then) {
  // The question shows number before icon, the button icon before number.
  std::string number = ToCurrencyString(amount), icon = inlineIcon(iconOf(tag));
  std::string shown = coloured(Colours::HEX(ColorName::Lime), number + " " + icon);
  ConfirmPopupProperties asked(translate(question, {{"0", shown}}), icon + " " + number, "", std::move(then));
  asked.Spends = true;
  signal<ConfirmPopupSignal>().dispatch(std::move(asked));
}
void askToPay(std::string_view question, EnumCurrency tag, int amount, std::function<void()> then) {
  // The balance is checked after the answer, since it may change while the popup is open. TrySpend
  // has the last word: `then` runs only if it succeeds.
  askPrice(question, tag, amount, [=] {
    if (canPay(tag, amount) && player().TrySpend(tag, amount)) then();
  });
}
void showDetail(EnumCurrency tag, int amount) {
  signal<ItemDetailPanelSignal>().dispatch(PrefsV1::CurrencyPrefs{tag, amount});
}

void forBreak(std::string_view placement, std::function<void()> then) {
  if (!App::IronSource->IsRewardedAdReady(placement)) return toast("Notification/no_ads_available");
  App::IronSource->ShowRewardedAd(placement, [then = std::move(then)](bool earned) {
    if (earned) then();
    else toast("Notification/error");
  });
}

}  // namespace Game
