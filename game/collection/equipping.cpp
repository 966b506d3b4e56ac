/*
 * Moves pieces of gear between the player's storage and the slots of a hero, and works out what
 * worn gear does to his numbers. A slot holds the id of its piece while the storage holds stacks,
 * so equip takes one off a stack and store puts one back. equipBest and takeOffAll run equip and
 * unequip over all slots, so the checks and the saving lie in those two. On the reading side
 * eachWorn picks the table rows that count, gearChanges turns them into a list of stat changes,
 * and heroNumbers applies that list to the hero's base values.
 */
#include "game/collection/equipping.h"
#include "engine/text/translate.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/hero_talent_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/tables/db_stats.h"
#include "game/ui/colours.h"

namespace Game {

bool openSlot(PrefsV1::EquipmentSlotPrefs& slot) {
  if (!slot.IsLocked) return true;
  // A slot without a rule in the table, or whose stage cannot be found, stays locked.
  auto* rule = tables().DB_Equipment->Get(slot.SlotType);
  auto* stage = rule ? player().AdventurePrefs->FindStage(rule->DifficultyRequire, rule->StageRequire) : nullptr;
  if (!stage || stage->Status != StageWon) return false;
  slot.IsLocked = false;
  player().SaveSoon();
  return true;
}

// ---- Putting on and off.
static void store(const PrefsV1::EquipmentSlotPrefs& slot) {
  auto piece = std::make_shared<PrefsV1::EquipmentPrefs>(slot.ItemId, slot.SlotType);
  player().EquipmentsPrefs->AddItem(piece, 1);
}
bool equip(const PrefsV1::HeroPrefs& hero, PrefsV1::EquipmentSlotPrefs& slot, std::string_view itemId) {
  // The checks come before any change, and taking the piece from storage is the last step that can
  // fail, so a refusal leaves slot and storage as they were.
  auto* row = tables().DB_Items->Get(itemId);
  if (!row || row->EquipmentType != slot.SlotType || slot.IsLocked || hero.Level < row->LevelRequire) return false;
  if (!player().EquipmentsPrefs->Remove(row->Id, 1)) return false;
  // The old piece goes back only once the new one is out; the other way round, a failed Remove
  // would leave it both stored and worn.
  if (!slot.IsEmpty()) store(slot);
  slot.ItemId = row->Id;
  player().SaveSoon();
  return true;
}
bool unequip(PrefsV1::EquipmentSlotPrefs& slot) {
  if (slot.IsEmpty()) return false;
  // store reads the id from the slot, so it has to run before the id is cleared.
  store(slot);
  slot.ItemId.clear();
  player().SaveSoon();
  return true;
}
PrefsV1::EquipmentSlots equipBest(const PrefsV1::HeroPrefs& hero) {
  PrefsV1::EquipmentSlots changed;
  for (auto& slot : hero.Equipments) {
    // The storage is asked afresh for each slot, because the equip before it may have changed what
    // lies there.
    auto best = player().EquipmentsPrefs->GetStrongest(*slot, hero);
    if (best && equip(hero, *slot, best->Id)) changed.push_back(slot);
  }
  return changed;
}
void takeOffAll(const PrefsV1::HeroPrefs& hero) {
  for (auto& slot : hero.Equipments) unequip(*slot);
}

std::vector<std::shared_ptr<PrefsV1::EquipmentPrefs>> storedGear(EquipmentType type) {
  // A copy of the list, so filtering and sorting leave the order in the save alone; the stacks in
  // it are shared with the save.
  auto stacks = player().EquipmentsPrefs->Equipments;
  if (type != EquipmentType::None) std::erase_if(stacks, [&](auto& stack) { return stack->Type != type; });
  auto rank = [](auto& stack) {  // what has no row comes last
    auto* row = tables().DB_Items->Get(stack->Id);
    return row ? std::pair(int(row->EquipmentRarity), row->Star) : std::pair(-1, 0);
  };
  // Rarity decides first, then stars; the stable sort keeps equals in their stored order.
  std::stable_sort(stacks.begin(), stacks.end(), [&](auto& a, auto& b) { return rank(a) > rank(b); });
  return stacks;
}

// ---- What it does.
template <class F> static void eachWorn(const PrefsV1::HeroPrefs& hero, F&& visit) {
  for (auto& slot : hero.Equipments)
    if (slot && !slot->IsLocked && !slot->IsEmpty())
      if (auto* row = tables().DB_Items->Get(slot->ItemId)) visit(*row);
}
int wornOfSet(const PrefsV1::HeroPrefs& hero, std::string_view setId) {
  int count = 0;
  eachWorn(hero, [&](auto& row) { count += row.SetId == setId; });
  return count;
}
GearChanges gearChanges(const PrefsV1::HeroPrefs& hero) {
  // The pointers lead into the table rows themselves, so the result must not outlive the tables.
  GearChanges changes;
  OrderedMap<std::string, int> sets;
  eachWorn(hero, [&](auto& row) {
    for (auto& change : row.StatModifierModels)
      if (change.Value > 0) changes.push_back(&change);
    if (!row.SetId.empty()) ++sets[row.SetId];
  });
  // Four worn pieces of a set with two entries give both: min(4 - 1, 2) = 2. A single piece gives
  // min(0, 2) = 0, so nothing.
  for (auto& [id, worn] : sets)
    if (auto* set = tables().DB_Set_Item->Get(id))  // two pieces give the first entry, three the first two
      for (int i = 0; i < std::min(worn - 1, int(set->statModifierModels.size())); i++)
        changes.push_back(&set->statModifierModels[std::size_t(i)]);
  return changes;
}

HeroNumbers heroNumbers(const PrefsV1::HeroPrefs& hero, bool withTalents) {
  auto* row = tables().DB_Heroes->Get(hero.Name);
  if (!row) return {};
  auto* element = withTalents ? tables().DB_Heroes_Elemental->Get(hero.Elemental) : nullptr;
  auto changes = gearChanges(hero);
  // The talent comes first, then the gear in list order, which matters when shares and flat
  // numbers mix: 100 with a talent of 0.1 is 110, a "mul" of 0.2 makes it 132, a "flat" 5 then
  // 137; with the flat one first it would be 138.
  auto changed = [&](std::string_view tag, float number) {  // each share counts on top of those before it
    auto* talent = element ? findBy(element->Talent_Models, &DB_Hero_Talent_Model::StatTag, tag) : nullptr;
    auto* learned = talent ? player().HeroTalentPrefs->GetElementalSkillPrefs(hero.Elemental, talent->Id) : nullptr;
    if (learned && learned->Level > 0) number *= 1 + talent->BaseStat + talent->StatPerLevel * float(learned->Level);
    for (auto* change : changes) {
      if (change->Tag != tag) continue;
      float by = InverseFloat(change->Value, change->Prefix);
      if (change->Type == "mul") number *= 1 + by;
      if (change->Type == "flat") number += by;
    }
    return number;
  };
  float level = float(hero.Level);
  // Damage grows by the entry for the hero's rarity; without one it stays at its base at any
  // level.
  auto* growth = row->UpDamage.find(hero.RarityType);
  // A rule of the screens' own, off what Hero::InitStat makes of the same row: battles add the shares up, and let attack
  // speed and critical damage grow otherwise.
  return {changed("DMG", row->BaseDamage + (growth ? *growth * level : 0)),
          changed("ATK_SP", row->BaseAttackSpeed + row->UpAttackSpeed * level),
          changed("CRIT_CHANCE", row->BaseCritChance * (row->UpCritChance * level + 1)) * 100,
          changed("CRIT_MUL", row->BaseCritMultiplier + row->UpCritMultiplier * level) * 100};
}

std::vector<std::string> gearWords(std::string_view itemId, bool isPutOn) {
  std::vector<std::string> lines;
  if (auto* row = tables().DB_Items->Get(itemId))
    for (auto& change : row->StatModifierModels) {
      auto* stat = tables().DB_Stats->Get(change.Tag);
      auto number = changeNumber(change.Value, change.Type);
      if (change.Value <= 0 || !stat || number.empty()) continue;
      // The sign flips when the piece comes off: a "-" change reads "-" when put on and "+" when
      // taken off, and the others go the opposite way.
      std::string sign = (change.Prefix == "-") == isPutOn ? "-" : "+";  // what lowers a stat rises when it is taken off
      lines.push_back(coloured(Colours::HEX(isPutOn ? ColorName::Lime : ColorName::Red),
                               sign + number + (change.Type == "mul" ? "% " : " ") + translate("Stats/" + stat->I2Key)));
    }
  return lines;
}

}  // namespace Game
