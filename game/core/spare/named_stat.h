#pragma once
// Stats by name, for entities that are no fighters. The battle has its own stats.
//   entity.stats.AddStat("Speed", 10);   entity.stats.AddModifier("Speed", {0.1f, NamedStat::PercentAdd, 0, this});
#include "game/core/stat_mod_type.h"
#include "game/prelude.h"
#include <map>

namespace Game {

class NamedStat {
 public:
  using enum StatModType;
  struct Modifier {
    float Value = 0;
    StatModType Type = Flat;
    int Order = 0;  // 0: that of its type
    const void* Source = nullptr;
    int order() const { return Order ? Order : int(Type); }
    bool operator==(const Modifier&) const = default;
  };

  explicit NamedStat(float baseValue = 0) : BaseValue(baseValue) {}
  float BaseValue;
  // Flat ones are added, neighbouring PercentAdd are summed up before they multiply, each PercentMult multiplies.
  float Value() const;
  void AddModifier(const Modifier& modifier) { modifiers_.push_back(modifier); }
  bool RemoveModifier(const Modifier& modifier);
  bool RemoveAllModifiersFromSource(const void* source);

 private:
  std::vector<Modifier> modifiers_;
};

class NamedStats {
 public:
  void AddStat(const std::string& name, float baseValue);
  NamedStat& GetStat(const std::string& name) { return stats_[name]; }  // made with 0 when it is missing
  void AddModifier(const std::string& name, const NamedStat::Modifier& modifier);
  void RemoveModifier(const std::string& name, const NamedStat::Modifier& modifier);
  void RemoveModifiersFromSource(const void* source);
  float GetBaseValue(const std::string& name, float defaultValue) const;
  float GetValue(const std::string& name, float defaultValue) const;

 private:
  std::map<std::string, NamedStat> stats_;
};

}  // namespace Game
