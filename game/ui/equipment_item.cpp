/*
 * Fills equipment cells from saved stacks. SetData keeps the stack, looks up its item row and
 * calls UpdateUI, which draws frame, picture, stars and count, with placeholders where there is no
 * stack or its id is unknown. The count comes from the virtual stackText, so the smithy cell
 * replaces that alone and keeps the rest. A tap ends in OnClick, which dispatches the stack that
 * the cell holds at that moment.
 */
#include "game/ui/equipment_item.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/colours.h"

namespace Game {
REGISTER(UIEquipmentItem)
REGISTER(UIVictoryEquipmentItem)
REGISTER(UIHeroEquipmentItem)
REGISTER(UISmithyMaterialItem)
REGISTER(UIEquipmentChestItem)

template <class Item> static void listenToButton(Item& item) {
  // Read once, at the first frame: a cell that is not viewable by then gets no listener, and
  // SetViewable(true) does not add one later.
  if (auto* button = item.template get<Button>(); button && item._viewable)
    button->clicked.add(&item, [&item] { item.OnClick(); });
}

std::shared_ptr<PrefsV1::EquipmentPrefs> pieceOf(std::string_view itemId, int amount) {
  // An unknown id still gives a stack, of type None.
  auto* row = tables().DB_Items->Get(itemId);
  return std::make_shared<PrefsV1::EquipmentPrefs>(std::string(itemId), row ? row->EquipmentType : EquipmentType::None,
                                                   amount);
}

void UIEquipmentItem::firstFrame() { listenToButton(*this); }
void UIEquipmentItem::SetData(std::shared_ptr<PrefsV1::EquipmentPrefs> prefs) {
  _equipmentPrefs = std::move(prefs);
  _database = _equipmentPrefs ? tables().DB_Items->Get(_equipmentPrefs->Id) : nullptr;
  UpdateUI();
}
// UpdateUI asks for this only when a row was found, and a row implies a stack, so the pointer is
// not checked. An override can count on the same.
std::string UIEquipmentItem::stackText() const {
  return _equipmentPrefs->StackCount > 0 ? ToCurrencyString(_equipmentPrefs->StackCount) : std::string();
}
void UIEquipmentItem::UpdateUI() {
  auto& atlas = AtlasManager::Instance();
  _tmpStack->set(_database ? stackText() : std::string());
  _imgFrame->sprite =
      atlas.GetHeroEquipmentIcon("equipment_frame_" + (_database ? std::string(wordOf(_database->EquipmentRarity)) : "0"));
  _imgIcon->sprite = atlas.GetHeroEquipmentIcon(_database ? std::string_view(_database->Icon) : "armor_0");
  SetStar(_database ? _database->Star : 0);
}
// With five nodes and star 3, indices 0 to 2 go on and 3 and 4 off. Zero hides all of them, and a
// star above the number of nodes lights them all.
void UIEquipmentItem::SetStar(int star) {
  for (std::size_t i = 0; i < _stars.size(); i++) _stars[i]->setActive(int(i) < star);
}
void UIEquipmentItem::OnClick() {
  if (_viewable)
    signal<EquipmentItemDetailPopupSignal>().dispatch({ActionEquipmentType::Info, nullptr, nullptr, _equipmentPrefs});
}

void UIHeroEquipmentItem::SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero,
                                  std::shared_ptr<PrefsV1::EquipmentSlotPrefs> slot,
                                  std::shared_ptr<PrefsV1::EquipmentPrefs> prefs) {
  _heroPrefs = std::move(hero);
  _equipmentSlotPrefs = std::move(slot);
  SetData(std::move(prefs));
}
void UIHeroEquipmentItem::OnClick() {
  if (_viewable)
    signal<EquipmentItemDetailPopupSignal>().dispatch(
        {ActionEquipmentType::Equip, _heroPrefs, _equipmentSlotPrefs, EquipmentPrefs()});
}

// The count of the shown stack is the amount needed; what the player owns comes from storage, or
// is 0 when nothing is stored. Owning 3 of 5 is "lacking", 5 of 5 is already "good".
std::string UISmithyMaterialItem::stackText() const {
  auto stored = player().EquipmentsPrefs->Get(EquipmentPrefs()->Id);
  int owned = stored ? stored->StackCount : 0, required = EquipmentPrefs()->StackCount;
  return coloured(owned < required ? "lacking" : "good", ToCurrencyString(owned)) + "/" + ToCurrencyString(required);
}

void UIEquipmentChestItem::firstFrame() { listenToButton(*this); }
void UIEquipmentChestItem::SetData(std::shared_ptr<PrefsV1::EquipmentPrefs> prefs) {
  _equipmentPrefs = std::move(prefs);
  auto* row = tables().DB_Currency->Get("Equipment");
  // Without the row the pictures and texts stay as they were. With it, the stack is read below and
  // must not be null.
  if (!row) return;
  _imgBg->sprite = AtlasManager::Instance().GetBaseItemIcon(row->Rarity);
  _tmpIcon->set(inlineIcon(row->Icon));
  _tmpQuantity->set(ToCurrencyString(_equipmentPrefs->StackCount));
}

}  // namespace Game
