/*
 * Works out a stat from its base value and a list of modifiers, and keeps such stats by name. The
 * value is computed anew at each call, so a changed BaseValue or modifier counts at once. Changes
 * to an unknown name are dropped quietly, while reads give the caller's default.
 */
#include "game/core/spare/named_stat.h"
#include <algorithm>

namespace Game {

// Base 100 with Flat 10, PercentAdd 0.1 and 0.2 and PercentMult 0.5: 110, then 143, then 214.5.
float NamedStat::Value() const {
  auto sorted = modifiers_;
  // Sorts a copy; stable, so modifiers of equal order apply in the order they were added.
  std::stable_sort(sorted.begin(), sorted.end(), [](auto& a, auto& b) { return a.order() < b.order(); });
  float value = BaseValue, sum = 0;
  for (std::size_t i = 0; i < sorted.size(); i++) {
    auto& m = sorted[i];
    if (m.Type == Flat) value += m.Value;
    if (m.Type == PercentMult) value *= 1 + m.Value;
    if (m.Type != PercentAdd) continue;
    sum += m.Value;
    // The sum waits until the run of PercentAdd ends; a custom order that puts another type
    // between them splits it into two factors.
    if (i + 1 < sorted.size() && sorted[i + 1].Type == PercentAdd) continue;
    value *= 1 + std::exchange(sum, 0.f);
  }
  return float(std::nearbyint(double(value) * 100) / 100);  // halves to the even neighbour
}
bool NamedStat::RemoveModifier(const Modifier& modifier) {
  // Compares all four fields, Source included, and removes one match even if there are duplicates.
  auto it = std::find(modifiers_.begin(), modifiers_.end(), modifier);
  if (it == modifiers_.end()) return false;
  modifiers_.erase(it);
  return true;
}
bool NamedStat::RemoveAllModifiersFromSource(const void* source) {
  return std::erase_if(modifiers_, [source](auto& m) { return m.Source == source; }) > 0;
}

void NamedStats::AddStat(const std::string& name, float baseValue) {
  // A second call leaves the first stat and its modifiers untouched.
  if (!stats_.emplace(name, baseValue).second) logError("Duplicated attribute " + name);
}
void NamedStats::AddModifier(const std::string& name, const NamedStat::Modifier& modifier) {
  if (auto it = stats_.find(name); it != stats_.end()) it->second.AddModifier(modifier);
}
void NamedStats::RemoveModifier(const std::string& name, const NamedStat::Modifier& modifier) {
  if (auto it = stats_.find(name); it != stats_.end()) it->second.RemoveModifier(modifier);
}
void NamedStats::RemoveModifiersFromSource(const void* source) {
  for (auto& [name, stat] : stats_) stat.RemoveAllModifiersFromSource(source);
}
float NamedStats::GetBaseValue(const std::string& name, float defaultValue) const {
  auto it = stats_.find(name);
  return it == stats_.end() ? defaultValue : it->second.BaseValue;
}
float NamedStats::GetValue(const std::string& name, float defaultValue) const {
  auto it = stats_.find(name);
  return it == stats_.end() ? defaultValue : it->second.Value();
}

}  // namespace Game
