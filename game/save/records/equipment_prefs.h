#pragma once
// Gear: what lies in storage, and the four places of each hero. Screens hold on to these records, so the lists share them.
#include "game/save/record.h"
#include "game/tables/equipment_type.h"

namespace Game::PrefsV1 {
struct HeroPrefs;

struct EquipmentSlotPrefs {
  int Id = 0;
  bool IsLocked = false;
  EquipmentType SlotType = EquipmentType::None;
  std::string ItemId;  // the worn piece; empty: none

  bool IsEmpty() const { return ItemId.empty(); }
};
using EquipmentSlots = std::vector<std::shared_ptr<EquipmentSlotPrefs>>;
EquipmentSlots copyOf(const EquipmentSlots& slots);

struct EquipmentSlotsPrefs {  // those of a new hero
  EquipmentSlots EquipmentPrefses;

  std::shared_ptr<EquipmentSlotPrefs> Get(int id) const { return findBy(EquipmentPrefses, &EquipmentSlotPrefs::Id, id); }
  std::shared_ptr<EquipmentSlotPrefs> Get(EquipmentType type) const {
    return findBy(EquipmentPrefses, &EquipmentSlotPrefs::SlotType, type);
  }
};

struct EquipmentPrefs {  // a stack of equal pieces
  std::string Id;        // of DB_Items
  EquipmentType Type = EquipmentType::None;
  int StackCount = 0;
  Unsaved<bool> IsSelected{};
};

struct EquipmentsPrefs {
  std::vector<std::shared_ptr<EquipmentPrefs>> Equipments;  // one stack for each id

  std::shared_ptr<EquipmentPrefs> Get(std::string_view id) const { return findBy(Equipments, &EquipmentPrefs::Id, id); }
  // A new id is kept as the very record given.
  void AddItem(const std::shared_ptr<EquipmentPrefs>& newEquipment, int amount);
  bool Remove(std::string_view id, int amount);  // all or nothing
  bool Remove(const std::shared_ptr<EquipmentPrefs>& equipment, int amount) {
    return equipment && Remove(equipment->Id, amount);
  }
  // The best piece that the hero may wear there and that beats the worn one: the one that asks for the highest level.
  std::shared_ptr<EquipmentPrefs> GetStrongest(const EquipmentSlotPrefs& slot, const PrefsV1::HeroPrefs& hero) const;
  int Count() const { return int(Equipments.size()); }
  bool IsEmpty() const { return Equipments.empty(); }
};

}  // namespace Game::PrefsV1

namespace Game {
void ItemsPrefsLoaderV0(const Loading& load);
}  // namespace Game
