#pragma once
// What heroes wear, and what it does to them. A piece lies in the storage or on one hero, never on both; each call moves
// it in one step and has it saved.
//   if (equip(hero, *slot, stack->Id)) signal<OnEquipSuccessSignal>().dispatch(slot);
//   takeOffAll(hero);                                       before it leaves the bag
#include "game/save/records/hero_prefs.h"
#include "game/tables/db_items.h"

namespace Game {

// ---- Slots. Each opens once its stage is won, and stays open.
bool openSlot(PrefsV1::EquipmentSlotPrefs& slot);  // false: it is still locked

// ---- Putting on, in place of what is worn, and off. False, and nothing moves, when it cannot be.
bool equip(const PrefsV1::HeroPrefs& hero, PrefsV1::EquipmentSlotPrefs& slot, std::string_view itemId);
bool unequip(PrefsV1::EquipmentSlotPrefs& slot);
// What asks for the highest level, of all in the storage that the hero may wear. Answers the slots that have changed.
PrefsV1::EquipmentSlots equipBest(const PrefsV1::HeroPrefs& hero);
void takeOffAll(const PrefsV1::HeroPrefs& hero);

// What lies in storage, the rarest first; of one kind, or all.
std::vector<std::shared_ptr<PrefsV1::EquipmentPrefs>> storedGear(EquipmentType type = EquipmentType::None);

// ---- What it does.
using GearChanges = std::vector<const DB_StatModifier_Model*>;
int wornOfSet(const PrefsV1::HeroPrefs& hero, std::string_view setId);
GearChanges gearChanges(const PrefsV1::HeroPrefs& hero);  // by the pieces, then by the sets of which two or more are worn

// As screens show them; battles add what their party and the moment bring. Both shares are in per cent.
struct HeroNumbers {
  float damage = 0, attackSpeed = 0, critChance = 0, critDamage = 0;
};
HeroNumbers heroNumbers(const PrefsV1::HeroPrefs& hero, bool withTalents = true);

// What floats up when a piece is put on or taken off: "+8.8% Damage", in the colour of a gain or a loss.
std::vector<std::string> gearWords(std::string_view itemId, bool isPutOn);

}  // namespace Game
