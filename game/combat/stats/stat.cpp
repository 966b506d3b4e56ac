/*
 * Turns stat names into keys and back, reads modifiers from text, and computes the values of
 * stats. Changes to the base or the modifiers end in recalculate(), which stores the value from
 * valueFor() and tells the listeners. New bounds alone do not lead there.
 */
#include "game/combat/stats/stat.h"
#include <algorithm>

namespace Game::Combat {

// Indexed by StatKey, so both must keep the same order; the assertion below notices a different
// count, but not two names swapped.
static constexpr std::string_view statNames[] = {
    "Health",
    "Health_Regen",
    "Mana",
    "Mana_Regen",
    "Damage",
    "Damage_Receive_More_Multiplier",
    "Damage_To_Elite",
    "Damage_To_Boss",
    "Damage_Taken_Increase_Multiplier",
    "Damage_Taken_Decrease_Multiplier",
    "Damage_Multiplier",
    "Armor",
    "Armor_Multiplier",
    "Attack_Speed",
    "Attack_Speed_Multiplier",
    "Attack_Range",
    "Attack_Range_Multiplier",
    "Move_Speed",
    "Move_Speed_Multiplier",
    "Animation_Speed",
    "Critical_Chance",
    "Critical_Multiplier",
    "Evasion_Chance",
    "Gold_Drop",
    "Item_Drop",
    "Soul",
    "valan_coin_drop",
    "Gold_Drop_Multiplier",
    "Pierce_Crit",
    "Bleeding_Chance",
    "Bleeding_Multiplier",
    "Bleeding_Duration",
    "Knockback_Chance",
    "Armor_Penetration_Chance",
    "Target_Move_Speed_Reduction_Chance",
    "Cooldown_Skill",
    "Mana_Skill",
    "Increase_Damage_Elemental_Fire",
    "Increase_Damage_Elemental_Metal",
    "Increase_Damage_Elemental_Wood",
    "Increase_Damage_Elemental_Earth",
    "Increase_Damage_Elemental_Water",
    "Decrease_Damage_Elemental_Fire",
    "Decrease_Damage_Elemental_Metal",
    "Decrease_Damage_Elemental_Wood",
    "Decrease_Damage_Elemental_Earth",
    "Decrease_Damage_Elemental_Water",
    "Enemy_Below_HP",
    "Decrease_Enemy_Damage",
    "Damage_To_Rift_Boss",
};
static_assert(std::size(statNames) == std::size_t(StatKey::Count));

std::string_view statName(StatKey key) { return key < StatKey::Count ? statNames[std::size_t(key)] : "-"; }
std::optional<StatKey> statOf(std::string_view name) {
  for (std::size_t i = 0; i < std::size(statNames); i++)
    if (statNames[i] == name) return StatKey(i);
  return {};
}
bool StatId::read(std::string_view text, StatId& out) {
  auto found = statOf(text);
  if (!found && text != "-") return false;
  // "-" is no name in the table and gives Count, which statName() writes as "-" again. An unknown
  // name leaves `out` as it was.
  out.key = found.value_or(StatKey::Count);
  return true;
}
std::string StatId::write() const { return std::string(statName(key)); }

bool ModifierData::read(std::string_view text, ModifierData& out) {
  auto parts = words(text);
  // Filled apart and copied at the end, so that a text which fails halfway leaves `out` untouched.
  // The source stays null; whoever adds the modifier must set it to take it back by source.
  ModifierData data;
  if (parts.size() != 3 || !StatId::read(parts[0], data.stat) || !readNumber(parts[1], data.modifier.value)) return false;
  auto type = enumOf<StatModType>(parts[2]);
  if (!type) return false;
  data.modifier.type = *type;
  out = data;
  return true;
}

// ---- One stat.
Stat::Stat(float base, float min, float max) {
  setBase(base);
  setMin(min);
  setMax(max);
}
void Stat::setBase(float base) {
  base = std::clamp(base, min_, max_);
  // Also spares the listeners a call when nothing has really changed.
  if (std::abs(double(base) - base_) <= 0.0001) return;
  base_ = base;
  recalculate();
}
void Stat::setMin(float min) {
  // Refused, so that min_ never exceeds max_; std::clamp requires that.
  if (min > max_) return logError("Min value " + numberText(min) + " cannot be greater than Max value  " + numberText(max_));
  min_ = min;
}
void Stat::setMax(float max) {
  if (max < min_) return logError("Max value " + numberText(max) + " cannot be smaller than Min value  " + numberText(min_));
  max_ = max;
}
float Stat::valueFor(float base) const {
  float add = 0, up = 0, down = 0;
  for (auto& m : modifiers_) switch (m.type) {
      case StatModType::Flat: base += m.value; break;
      case StatModType::PercentAdd: add += m.value; break;
      // Gains and losses are summed apart: two of +0.5 make a factor of 2, not 2.25.
      case StatModType::PercentMul: (m.value >= 0 ? up : down) += m.value; break;
    }
  // Base 100 with Flat 10, PercentAdd 0.2 and PercentMul 0.5 and -0.3 gives 110 * 1.2 * 1.5 * 0.7
  // = 138.6. The order in which modifiers were added does not matter, apart from float rounding.
  return std::clamp((1 + down) * ((1 + up) * (base * (1 + add))), min_, max_);
}
void Stat::recalculate() {
  // Kept before the listeners run, so that they can compare the new value with lastValue(). It is
  // overwritten even when the value comes out the same.
  last_ = value_;
  value_ = valueFor(base_);
  for (std::size_t i = 0; i < listeners_.size(); i++) listeners_[i](value_);
}
void Stat::add(const StatModifier& modifier) {
  modifiers_.push_back(modifier);
  recalculate();
}
bool Stat::remove(const StatModifier& modifier) {
  auto found = std::find_if(modifiers_.begin(), modifiers_.end(), [&](const StatModifier& m) {
    // The values are compared exactly, so the caller must pass the very number it added. Of two
    // equal modifiers one stays.
    return m.source == modifier.source && m.type == modifier.type && m.value == modifier.value;
  });
  if (found == modifiers_.end()) return false;
  modifiers_.erase(found);
  recalculate();
  return true;
}
bool Stat::removeFrom(const void* source) {
  bool any = std::erase_if(modifiers_, [source](const StatModifier& m) { return m.source == source; }) > 0;
  // One recalculation for all that went, and none when the source had nothing here.
  if (any) recalculate();
  return any;
}
int Stat::countFrom(const void* source) const {
  return int(
      std::count_if(modifiers_.begin(), modifiers_.end(), [source](const StatModifier& m) { return m.source == source; }));
}
void Stat::clear() {
  modifiers_.clear();
  // Done even when there were no modifiers, so the listeners are told in any case.
  recalculate();
}
void Stat::listen(std::function<void(float)> listener) {
  listeners_.push_back(std::move(listener));
  // Only the new listener is called, so it starts from the present value without waiting for a
  // change.
  listeners_.back()(value_);
}

}  // namespace Game::Combat
