/*
 * Fills currency, ticket, material and prophecy card cells and answers their taps. SetData stores
 * the record, takes rarity and icon from the currency table and writes the amount through
 * ToCurrencyString. The longer overloads and the derived cells call the simpler SetData first and
 * then overwrite single parts, so their order must stay. SetPrice chooses between these overloads
 * by comparing a price with what the player owns.
 */
#include "game/ui/currency_item.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/tables/db_prophecy.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/colours.h"
#include "game/ui/item_detail_panel.h"

namespace Game {

REGISTER(UICurrencyItem)
REGISTER(UIRewardItem)
REGISTER(UIPrizeItem)
REGISTER(UIRewardHero)
REGISTER(UISpecialTicketItem)
REGISTER(UIMaterialObject)
REGISTER(UIProphecyCardItem)
REGISTER(UIProphecyCardRewardItem)

void ItemCell::firstFrame() {
  // The default is viewable, so a cell that should not hear taps must be switched off before its
  // first frame.
  if (!_viewable) return;
  if (auto* button = get<Button>()) button->clicked.add(this, [this] { OnClick(); });
}

// ---- Money and materials.
static std::string_view enough(int owned, int needed) { return owned < needed ? "lacking" : "good"; }
void UICurrencyItem::SetViewable(bool isViewable) {
  _viewable = isViewable;
  _imgBg->touch = isViewable;
}
void UICurrencyItem::SetData(const PrefsV1::CurrencyPrefs& prefs) {
  // Kept even if the table has no such row; the sprites and the number then stay unchanged.
  _prefs = prefs;
  auto* row = tables().DB_Currency->Get(prefs.Tag);
  if (!row) return;
  _imgBg->sprite = AtlasManager::Instance().GetBaseItemIcon(lower(row->Rarity));
  _tmpIcon->set(inlineIcon(row->Icon));
  _tmpQuantity->set(ToCurrencyString(prefs.Value));
}
void UICurrencyItem::SetData(const PrefsV1::CurrencyPrefs& prefs, std::string_view hexColor) {
  SetData(prefs);
  _tmpQuantity->set(coloured(hexColor, ToCurrencyString(prefs.Value)));
}
void UICurrencyItem::SetData(const PrefsV1::CurrencyPrefs& owned, const PrefsV1::CurrencyPrefs* required) {
  SetData(owned);
  // Only the owned part is coloured: 12 of 30 shows "12" as lacking, 30 of 30 shows the first "30"
  // as good.
  if (required)
    _tmpQuantity->set(coloured(enough(owned.Value, required->Value), ToCurrencyString(owned.Value)) + "/" +
                      ToCurrencyString(required->Value));
}
void UICurrencyItem::SetPrice(const DB_Material_Model& price) {
  // Reads the player's amount at this moment, so the cell must be set again after the wallet
  // changes.
  PrefsV1::CurrencyPrefs needed{price.Tag, price.Amount}, owned{price.Tag, player().GetCurrencyValue(price.Tag)};
  bool isTold = price.Tag == EnumCurrency::Gold || price.Tag == EnumCurrency::Gem;  // above every window
  // Prefs() then holds the price for gold and gems, but the owned amount otherwise; a tap and
  // showShare work with whichever it is. A price of 100 gold with 40 owned shows just "100" as
  // lacking, other materials "40/100".
  if (isTold) SetData(needed, enough(owned.Value, needed.Value));
  else SetData(owned, &needed);
}
void UICurrencyItem::showShare(float share) {
  // Starts from the stored amount, which it never changes, so repeated calls do not add up: 250 at
  // a share of 0.5 shows 125. It replaces any colour or requirement in the text.
  _tmpQuantity->set(ToCurrencyString(std::lround(double(_prefs.Value) * double(share))));
}
void UICurrencyItem::OnClick() {
  if (_viewable) signal<ItemDetailPanelSignal>().dispatch(_prefs);
}
void UIRewardItem::SetData(const PrefsV1::CurrencyPrefs& prefs) {
  UICurrencyItem::SetData(prefs);
  auto* row = tables().DB_Currency->Get(prefs.Tag);
  // The light is optional in the prefab, so its absence is normal.
  if (!row || !_lightGraphic) return;
  if (row->Rarity == "Normal") _lightGraphic->restart("drawing d", true);
  else if (row->Rarity == "Magic") _lightGraphic->restart("drawing c", true);
}
void UIPrizeItem::SetData(const PrefsV1::CurrencyPrefs& prefs) {
  UIRewardItem::SetData(prefs);
  // An unknown tag leaves the name as it was.
  if (auto* row = tables().DB_Currency->Get(prefs.Tag)) prizeName->setTerm(row->I2Name);
}
void UISpecialTicketItem::SetData(const PrefsV1::EventSummonTicketPrefs& prefs) {
  // A ticket without a tag borrows the icon of the common special ticket; if that row is missing
  // too, the empty tag is used.
  auto* row = prefs.Tag.empty() ? tables().DB_Currency->Get(EnumCurrency::Special_Ticket) : nullptr;
  _tmpIcon->set(inlineIcon(row ? row->Icon : prefs.Tag));  // without an event they have no face
  _tmpQuantity->set(ToCurrencyString(prefs.Value));
}
void UISpecialTicketItem::SetData(const PrefsV1::EventSummonTicketPrefs& prefs, std::string_view hexColor) {
  SetData(prefs);
  _tmpQuantity->set(coloured(hexColor, ToCurrencyString(prefs.Value)));
}
void UIMaterialObject::SetData(EnumCurrency tag, int curValue, int requireValue) {
  auto* row = tables().DB_Currency->Get(tag);
  if (row) _tmpIcon->set("<size=64>" + inlineIcon(row->Icon) + "</size>");
  // Reaching the required amount exactly is lime already.
  std::string price =
      coloured(Colours::HEX(curValue < requireValue ? ColorName::Red : ColorName::Lime), ToCurrencyString(requireValue));
  bool isMoney = tag == EnumCurrency::Gold || tag == EnumCurrency::Gem;
  _tmpLabel->set(isMoney ? price : ToCurrencyString(curValue) + "/" + price);
}

// ---- Prophecy cards.
static void showCard(UICurrencyItem& cell, int prophecyId) {
  // Needs a known prophecy; otherwise the currency's icon stays.
  if (tables().DB_Prophecy->Get(prophecyId)) cell._tmpIcon->set(inlineIcon("icon_" + std::to_string(prophecyId)));
}
void UIProphecyCardItem::SetData(int prophecyId, const PrefsV1::CurrencyPrefs& prefs) {
  UICurrencyItem::SetData(prefs);
  showCard(*this, ProphecyId = prophecyId);
}
void UIProphecyCardItem::SetData(int prophecyId, const PrefsV1::CurrencyPrefs& owned,
                                 const PrefsV1::CurrencyPrefs* required) {
  UICurrencyItem::SetData(owned, required);
  // Comes last because the currency SetData writes the same icon text.
  showCard(*this, ProphecyId = prophecyId);
}
void UIProphecyCardItem::OnClick() {
  if (!_viewable) return;
  // Tells of the card that the player owns, and does nothing if there is none.
  if (auto card = player().ProphecyPrefs->GetCard(ProphecyId)) signal<ItemDetailPanelSignal>().dispatch(card);
}
void UIProphecyCardRewardItem::SetData(int prophecyId, const PrefsV1::CurrencyPrefs& prefs) {
  UIRewardItem::SetData(prefs);
  showCard(*this, ProphecyId = prophecyId);
}
void UIProphecyCardRewardItem::OnClick() {
  if (!_viewable) return;
  // Built from the cell's own id and amount, without a look into the save, so a reward can be told
  // of before the player owns the card.
  PrefsV1::ProphecyCardPrefs card{ProphecyId, Prefs().Value};
  signal<ItemDetailPanelSignal>().dispatch(std::make_shared<PrefsV1::ProphecyCardPrefs>(card));
}

}  // namespace Game
