/*
 * Explains one currency, fragment stack or prophecy card. The signal brings the item in as
 * properties; propertiesSet clears the panel and hands each value that is set to its show method,
 * which writes the texts, fills the matching cell and turns it on.
 */
#include "game/ui/item_detail_panel.h"
#include "engine/text/translate.h"
#include "game/core/global.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/tables/db_heroes.h"
#include "game/tables/db_prophecy.h"

namespace Game {

REGISTER(ItemDetailPanelController)
OPENS(ItemDetailPanelSignal, ScreenIds::ITEM_DETAIL_PANEL, inHome | inBattles)

void ItemDetailPanelController::propertiesSet() {
  // Cleared first, so that nothing of an earlier item stays: a show method that finds no table row
  // leaves the texts alone, and they must be blank by then.
  itemName->set("");
  itemDescription->set("");
  currencyCell->node().setActive(false);
  fragmentCell->node().setActive(false);
  prophecyCell->node().setActive(false);
  auto& wanted = properties();
  if (wanted.CurrencyPrefs) showCurrency(*wanted.CurrencyPrefs);
  if (wanted.HeroFragmentPrefs) showFragments(wanted.HeroFragmentPrefs);
  if (wanted.ProphecyCardPrefs) showCard(*wanted.ProphecyCardPrefs);
}

// Used for the Fragment currency and for hero fragments, so that both tell the same number.
static std::string fragmentNote() {
  return translate("Currency/i2_fragment", {{"0", std::to_string(Global::MaxFragmentSummon)}});
}

void ItemDetailPanelController::showCurrency(const PrefsV1::CurrencyPrefs& currency) {
  // An unknown tag leaves name and description blank, but the cell is still filled and shown.
  if (auto* row = tables().DB_Currency->Get(currency.Tag)) {
    itemName->set(translate(row->I2Name));
    itemDescription->set(currency.Tag == EnumCurrency::Fragment ? fragmentNote() : translate("Currency/" + row->Desc));
  }
  currencyCell->SetData(currency);
  if (currency.Value == 0) currencyCell->_tmpQuantity->set("");  // loot: nobody knows how much
  currencyCell->node().setActive(true);
}
void ItemDetailPanelController::showFragments(const std::shared_ptr<PrefsV1::HeroFragmentPrefs>& fragments) {
  itemName->set(fragmentName(*fragments));
  std::string text = fragmentNote();
  if (fragments->Name == "Special") {
    // The separator changes after the first row: rows A and B add ": A, B", and no rows add
    // nothing.
    std::string_view between = ": ";
    for (auto* row : tables().DB_Heroes_Fragment->DB_Special_Chances()) {
      text.append(between).append(row->Name);
      between = ", ";
    }
  }
  itemDescription->set(text);
  fragmentCell->SetData(fragments);
  fragmentCell->node().setActive(true);
}
void ItemDetailPanelController::showCard(const PrefsV1::ProphecyCardPrefs& card) {
  auto* row = tables().DB_Prophecy->Get(card.Id);
  auto* currency = tables().DB_Currency->Get(EnumCurrency::Prophecy_Card);
  // The card's row gives the name, the currency's row the description, which takes that name for
  // both of its parameters. If either is missing, both texts stay blank.
  if (row && currency) {
    const std::string& name = translate(row->I2Name);
    itemName->set(name);
    itemDescription->set(translate("Currency/" + currency->Desc, {{"0", name}, {"1", name}}));
  }
  prophecyCell->SetData(card.Id, {EnumCurrency::Prophecy_Card, card.Number});
  prophecyCell->node().setActive(true);
}

}  // namespace Game
