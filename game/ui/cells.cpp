/*
 * Fills the cells from save records: SetData looks up a table row or atlas pictures and writes
 * sprites and rich text into the cell's parts. Currency and fragment cells keep their record so
 * that a tap can dispatch it through ItemDetailPanelSignal, while UIProphecyCardItem fetches its
 * card from the save at the moment of the tap. Reward and card cells run the currency SetData
 * first and then add to or overwrite what it wrote, so that order matters. The texts are copies,
 * so a record that changes later needs a new call.
 */
#include "game/ui/cells.h"
#include "game/core/atlas_manager.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/tables/db_items.h"
#include "game/tables/db_prophecy.h"
#include "game/ui/colours.h"
#include "game/ui/item_detail_panel.h"

namespace Game {

REGISTER(UICurrencyItem)
REGISTER(UIRewardItem)
REGISTER(UIRewardHero)
REGISTER(UISpecialTicketItem)
REGISTER(UIMaterialObject)
REGISTER(UIProphecyCardItem)
REGISTER(UIProphecyCardRewardItem)
REGISTER(UIHeroItem)
REGISTER(UIFragmentItem)
REGISTER(UIEquipmentItem)

static const AtlasManager& pictures() { return AtlasManager::Instance(); }
// Lower case is what the frame and background lookups of heroes and fragments are given; ArtKey
// keeps the case of the word instead.
static std::string rarityKey(RarityType rarity) { return lower(wordOf(rarity)); }
static std::string inlineIcon(std::string_view name) { return "<sprite name=" + std::string(name) + ">"; }
static std::string coloured(std::string_view hexColor, int value) {
  return "<color=" + std::string(hexColor) + ">" + std::to_string(value) + "</color>";
}

void ItemCell::firstFrame() {
  // Read just once, at the first frame: a cell that is not viewable by then never subscribes, and
  // a later SetViewable(true) does not make up for it.
  if (!_viewable) return;
  if (auto* button = get<Button>()) button->clicked.add(this, [this] { OnClick(); });
}

// ---- Money and materials.
void UICurrencyItem::SetViewable(bool isViewable) {
  // Set together with the background's touch flag, which the version in ItemCell would leave as it
  // was.
  _viewable = isViewable;
  _imgBg->touch = isViewable;
}
void UICurrencyItem::SetData(const PrefsV1::CurrencyPrefs& prefs) {
  // Stored before the lookup, so Prefs() and a tap have the new record even when the table lacks
  // the tag; the pictures and the number then stay as they were.
  _prefs = prefs;
  auto* row = Dataconnector::Instance().DB_Currency->Get(wordOf(prefs.Tag));
  if (!row) return;
  _imgBg->sprite = pictures().GetBaseItemIcon(lower(row->Rarity));
  _tmpIcon->set(inlineIcon(row->Icon));
  _tmpQuantity->set(std::to_string(prefs.Value));
}
void UICurrencyItem::SetData(const PrefsV1::CurrencyPrefs& prefs, std::string_view hexColor) {
  // A virtual call: on a UIRewardItem it also starts the light. The coloured number must come
  // after it, since it writes the plain one.
  SetData(prefs);
  _tmpQuantity->set(coloured(hexColor, prefs.Value));
}
void UICurrencyItem::SetData(const PrefsV1::CurrencyPrefs& owned, const PrefsV1::CurrencyPrefs* required) {
  SetData(owned);
  // Without a requirement the plain amount from the call above stays. Prefs() holds the owned
  // amount in both cases, never the required one.
  if (required) _tmpQuantity->set(std::to_string(owned.Value) + "/" + std::to_string(required->Value));
}
void UICurrencyItem::OnClick() {
  if (_viewable) signal<ItemDetailPanelSignal>().dispatch(_prefs);
}
void UIRewardItem::SetData(const PrefsV1::CurrencyPrefs& prefs) {
  UICurrencyItem::SetData(prefs);
  auto* row = Dataconnector::Instance().DB_Currency->Get(wordOf(prefs.Tag));
  if (!row || !_lightGraphic) return;
  // Other rarities leave the figure as it is.
  if (row->Rarity == "Normal") _lightGraphic->play("drawing d", true);
  else if (row->Rarity == "Magic") _lightGraphic->play("drawing c", true);
}
void UISpecialTicketItem::SetData(const PrefsV1::EventSummonTicketPrefs& prefs) {
  // The tag itself names the sprite, so no table row is needed here.
  _tmpIcon->set(inlineIcon(prefs.Tag));
  _tmpQuantity->set(std::to_string(prefs.Value));
}
void UISpecialTicketItem::SetData(const PrefsV1::EventSummonTicketPrefs& prefs, std::string_view hexColor) {
  SetData(prefs);
  _tmpQuantity->set(coloured(hexColor, prefs.Value));
}
void UIMaterialObject::SetData(EnumCurrency tag, int curValue, int requireValue) {
  auto* row = Dataconnector::Instance().DB_Currency->Get(wordOf(tag));
  if (row) _tmpIcon->set("<size=64>" + inlineIcon(row->Icon) + "</size>");
  // Only the required amount is coloured, and having exactly enough counts as payable: 10 of 10 is
  // lime, 9 of 10 is red.
  std::string price = coloured(Colours::HEX(curValue < requireValue ? ColorName::Red : ColorName::Lime), requireValue);
  bool isMoney = tag == EnumCurrency::Gold || tag == EnumCurrency::Gem;
  // With 5 owned and 20 required, gold shows a red "20" alone, while another material shows "5/"
  // and then the red "20".
  _tmpLabel->set(isMoney ? price : std::to_string(curValue) + "/" + price);
}

// ---- Prophecy cards.
static void showCard(UICurrencyItem& cell, int prophecyId) {
  // An unknown id keeps the currency icon that SetData wrote. Id 12 gives the sprite "icon_12".
  if (Dataconnector::Instance().DB_Prophecy->Get(prophecyId)) cell._tmpIcon->set(inlineIcon("icon_" + std::to_string(prophecyId)));
}
void UIProphecyCardItem::SetData(int prophecyId, const PrefsV1::CurrencyPrefs& prefs) {
  UICurrencyItem::SetData(prefs);
  // Must follow the currency SetData, which would otherwise put its own icon over the card's. The
  // assignment also keeps the id for OnClick.
  showCard(*this, ProphecyId = prophecyId);
}
void UIProphecyCardItem::SetData(int prophecyId, const PrefsV1::CurrencyPrefs& owned, const PrefsV1::CurrencyPrefs* required) {
  UICurrencyItem::SetData(owned, required);
  showCard(*this, ProphecyId = prophecyId);
}
void UIProphecyCardItem::OnClick() {
  if (!_viewable) return;
  // Looked up by id at the tap, so the panel gets the card as the save holds it now; without such
  // a card nothing opens.
  if (auto card = GameData::Instance()->ProphecyPrefs->GetCard(ProphecyId)) signal<ItemDetailPanelSignal>().dispatch(card);
}
void UIProphecyCardRewardItem::SetData(int prophecyId, const PrefsV1::CurrencyPrefs& prefs) {
  UIRewardItem::SetData(prefs);
  showCard(*this, ProphecyId = prophecyId);
}

// ---- Heroes, their fragments and their gear.
void UIHeroItem::SetData(const std::shared_ptr<PrefsV1::HeroPrefs>& hero) {
  // The hero must not be null, as its fields are read right below.
  hero_ = hero;
  std::string rarity = rarityKey(hero->RarityType);
  element->sprite = pictures().GetElementIconCircle(lower(hero->Elemental));
  frame->sprite = pictures().GetCardFrameIconSmall(rarity);
  background->sprite = pictures().GetCardBgIconSmall(rarity);
  portrait->sprite = pictures().GetHeroIconSmall(hero->Name);
  level->set(std::to_string(hero->Level));
}

std::string UIFragmentItem::ArtKey(const PrefsV1::HeroFragmentPrefs& prefs) {
  std::string rarity(wordOf(prefs.RarityType));
  return prefs.Name == "Empty" ? rarity : prefs.Name == "Special" ? rarity + "_Special" : prefs.Name;
}
void UIFragmentItem::SetData(const std::shared_ptr<PrefsV1::HeroFragmentPrefs>& prefs) {
  _prefs = prefs;
  std::string rarity = rarityKey(prefs->RarityType);
  _tmpQuantity->set(std::to_string(prefs->Quantity));
  _imgFrame->sprite = pictures().GetCardFrameIconSmall(rarity);
  _imgBg->sprite = pictures().GetCardBgIconSmall(rarity);
  _imgArt->sprite = pictures().GetHeroIconSmall(ArtKey(*prefs));
}
void UIFragmentItem::OnClick() {
  // The record is still null if SetData has not run before the tap.
  if (_viewable && _prefs) signal<ItemDetailPanelSignal>().dispatch(_prefs);
}

void UIEquipmentItem::SetData(const std::shared_ptr<PrefsV1::EquipmentPrefs>& prefs) {
  _equipmentPrefs = prefs;
  // Null prefs are allowed and end in the same empty look as an id that the table lacks.
  _database = prefs ? Dataconnector::Instance().DB_Items->Get(prefs->Id) : nullptr;
  UpdateUI();
}
void UIEquipmentItem::showFace() {
  // Without a row the cell shows the frame "equipment_frame_0", the icon "armor_0" and no stars.
  _imgFrame->sprite = pictures().GetHeroEquipmentIcon("equipment_frame_" + (_database ? std::string(wordOf(_database->EquipmentRarity)) : "0"));
  _imgIcon->sprite = pictures().GetHeroEquipmentIcon(_database ? _database->Icon : "armor_0");
  SetStar(_database ? _database->Star : 0);
}
void UIEquipmentItem::UpdateUI() {
  // A found row implies that prefs were given, so testing _database first also guards the read of
  // StackCount. A count of 0 empties the text.
  bool isCounted = _database && _equipmentPrefs->StackCount > 0;
  _tmpStack->set(isCounted ? std::to_string(_equipmentPrefs->StackCount) : "");
  showFace();
}
void UIEquipmentItem::SetStar(int star) {
  // With 5 marks, 3 stars light the indexes 0 to 2 and switch off 3 and 4, which clears what an
  // earlier piece left. The comparison is signed, so a negative count lights none.
  for (std::size_t i = 0; i < _stars.size(); i++) _stars[i]->setActive(int(i) < star);
}

}  // namespace Game
