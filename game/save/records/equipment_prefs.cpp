/*
 * Copies gear slots, keeps the stacks in storage and picks the best piece for a hero's place.
 * AddItem and Remove both find a stack by id, so a stack comes with its first piece and goes with
 * its last. The loader drops null stacks, since GetStrongest reads each one without a check.
 */
#include "game/save/records/hero_prefs.h"
#include "game/save/steps.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_items.h"

namespace Game::PrefsV1 {

// Gives new records, so a change to one does not reach the original. Null slots are left out, and
// the result may be shorter.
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
std::shared_ptr<EquipmentPrefs> EquipmentsPrefs::GetStrongest(const EquipmentSlotPrefs& slot,
                                                              const PrefsV1::HeroPrefs& hero) const {
  auto& items = tables().DB_Items;
  // Lets a piece of level 0 win an empty place. A worn piece of level 10 yields only to 11 or
  // more; of two at 20, the first in storage wins.
  int best = -1;
  if (!slot.IsEmpty()) {
    auto* worn = items->Get(slot.ItemId);
    if (!worn) return nullptr;  // nothing is known about it: it stays
    best = worn->LevelRequire;
  }
  std::shared_ptr<EquipmentPrefs> strongest;
  for (auto& stack : Equipments) {
    auto* row = stack->Type == slot.SlotType ? items->Get(stack->Id) : nullptr;
    if (!row || hero.Level < row->LevelRequire || row->LevelRequire <= best) continue;
    strongest = stack;
    best = row->LevelRequire;
  }
  return strongest;
}

}  // namespace Game::PrefsV1

namespace Game {

void ItemsPrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(EquipmentsPrefs, load);
  std::erase(load.gameData.EquipmentsPrefs->Equipments, nullptr);
}

}  // namespace Game
