#include "game/save/records/hero_prefs.h"
#include "game/save/steps.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_items.h"
#include <algorithm>

namespace Game::PrefsV1 {

EquipmentSlots copyOf(const EquipmentSlots& slots) {
  EquipmentSlots copies;
  for (auto& slot : slots)
    if (slot) copies.push_back(std::make_shared<EquipmentSlotPrefs>(*slot));
  return copies;
}

void EquipmentsPrefs::AddItem(const std::shared_ptr<EquipmentPrefs>& newEquipment, int amount) {
  if (auto stack = Get(newEquipment->Id)) {
    stack->StackCount = addAmounts(stack->StackCount, amount);
  } else {
    newEquipment->StackCount = amount;
    Equipments.push_back(newEquipment);
  }
}
bool EquipmentsPrefs::Remove(std::string_view id, int amount) {
  auto stack = Get(id);
  if (!stack || amount > stack->StackCount) return false;
  stack->StackCount -= amount;
  if (stack->StackCount <= 0) std::erase(Equipments, stack);
  return true;
}
std::vector<const DB_Item_Model*> EquipmentsPrefs::GetStrongest(const EquipmentSlotPrefs& slot,
                                                                const PrefsV1::HeroPrefs& hero) const {
  auto& items = tables().DB_Items;
  if (slot.IsLocked) return {};
  std::vector<const DB_Item_Model*> best;
  if (!slot.IsEmpty()) {
    auto* worn = items->Get(slot.ItemId);
    if (!worn) return {};  // nothing is known about it: it stays
    best.push_back(worn);
  }
  for (auto& stack : Equipments) {
    auto* row = stack->Type == slot.SlotType ? items->Get(stack->Id) : nullptr;
    if (!row || hero.Level < row->LevelRequire) continue;
    auto mate = std::ranges::find(best, row->SetId, &DB_Item_Model::SetId);
    if (mate == best.end()) best.push_back(row);
    else if (row->LevelRequire > (*mate)->LevelRequire) *mate = row;
  }
  return best;
}

}  // namespace Game::PrefsV1

namespace Game {

void ItemsPrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(EquipmentsPrefs, load);
  std::erase(load.gameData.EquipmentsPrefs->Equipments, nullptr);
}

}  // namespace Game
