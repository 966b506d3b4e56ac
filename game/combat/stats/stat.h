#pragma once
// Stats: numbers of an entity (health, damage, armour...) that modifiers change. A modifier remembers who added it, so that
// a status, a passive or a piece of gear takes back exactly its own:
//   stats.addModifier(StatKey::ARMOR, {-0.3f, StatModType::PercentMul}, this);   ...   stats.removeFrom(this);
// Values are computed when something changes, never when they are read.
#include "engine/tree/node.h"
#include "game/prelude.h"
#include <array>
#include <limits>

namespace Game::Combat {

enum class StatKey : std::uint8_t {
  HP,
  HP_REGEN,
  MP,
  MP_REGEN,
  DMG,
  DMG_RECEIVE_MORE_MUL,
  DMG_2_ELITE,
  DMG_2_BOSS,
  DMG_TAKEN_INCREASE_MUL,
  DMG_TAKEN_DECREASE_MUL,
  DMG_MUL,
  ARMOR,
  ARMOR_MUL,
  ATK_SP,
  ATK_SP_MUL,
  ATK_RANGE,
  ATK_RANGE_MUL,
  MOVE_SP,
  MOVE_SP_MUL,
  ANIM_SP,
  CRIT_CHANCE,
  CRIT_MUL,
  EVASION_CHANCE,
  GOLD_DROP,
  ITEM_DROP,
  SOUL,
  VALAN_COIN_DROP,
  GOLD_DROP_MUL,
  PIERCE_CRIT,
  BLEEDING_CHANCE,
  BLEEDING_MUL,
  BLEEDING_DURATION,
  KNOCKBACK_CHANCE,
  ARMOR_PENETRATION_CHANCE,
  TARGET_MOVE_SP_REDUCTION_CHANCE,
  CD_SKILL,
  MP_SKILL,
  ID_ELEMENTAL_FIRE,
  ID_ELEMENTAL_METAL,
  ID_ELEMENTAL_WOOD,
  ID_ELEMENTAL_EARTH,
  ID_ELEMENTAL_WATER,
  DD_ELEMENTAL_FIRE,
  DD_ELEMENTAL_METAL,
  DD_ELEMENTAL_WOOD,
  DD_ELEMENTAL_EARTH,
  DD_ELEMENTAL_WATER,
  Enemy_Below_HP,
  Decrease_Enemy_Damage,
  DMG_3_BOSS,
  Count
};
std::string_view statName(StatKey key);  // "Health": how tables and templates call it
std::optional<StatKey> statOf(std::string_view name);

struct StatId {  // a field of a template: duration of..., "Move_Speed"; "-" = none
  StatKey key = StatKey::Count;
  static bool read(std::string_view text, StatId& out);
  std::string write() const;
  bool operator==(const StatId&) const = default;
};

enum class StatModType : std::int32_t { Flat, PercentAdd, PercentMul };

struct StatModifier {  // by value: each user has its own
  float value = 0;     // percentages as fractions: 0.1 is +10 %
  StatModType type = StatModType::Flat;
  const void* source = nullptr;
};

// What a template says of a passive or a status: "Armor -0.3 PercentMul".
struct ModifierData {
  StatId stat;
  StatModifier modifier;
  static bool read(std::string_view text, ModifierData& out);
};

class Stat {
 public:
  static constexpr float largest = std::numeric_limits<float>::max();
  Stat() = default;
  Stat(float base, float min, float max);  // the base is clamped to 0..largest before the bounds count

  float value() const { return value_; }
  float base() const { return base_; }
  float lastValue() const { return last_; }  // before the latest change
  float min() const { return min_; }
  float max() const { return max_; }
  void setBase(float base);  // clamped; a change of 0.0001 or less is none
  void setMin(float min);    // counts from the next change on
  void setMax(float max);

  void add(const StatModifier& modifier);
  bool remove(const StatModifier& modifier);  // the first one that is equal
  bool removeFrom(const void* source);
  int countFrom(const void* source) const;
  void clear();
  const std::vector<StatModifier>& modifiers() const { return modifiers_; }
  float valueFor(float base) const;  // with the present modifiers and bounds; changes nothing
  void recalculate();

  // Told after each recalculation, and once at once.
  void listen(std::function<void(float)> listener);

 private:
  float base_ = 0, value_ = 0, min_ = 0, max_ = largest, last_ = 0;
  std::vector<StatModifier> modifiers_;
  std::vector<std::function<void(float)>> listeners_;
};

}  // namespace Game::Combat
