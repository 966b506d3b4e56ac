/*
 * Keeps an entity's stats packed in one vector, in the order they were added, beside a table that
 * leads from a key to its place. Modifiers reach their stat by key, while removal by source and
 * clearing walk the whole vector.
 */
#include "game/combat/stats/stat_component.h"

namespace Game::Combat {
REGISTER(StatComponent)

void StatComponent::addStat(StatKey key, float base, float min, float max) {
  if (key >= StatKey::Count || has(key)) return;
  stats_.emplace_back(base, min, max);
  // The size after appending is the index plus one: the first stat gets 1, and 0 stays free for a
  // lacking one.
  places_[std::size_t(key)] = std::uint8_t(stats_.size());
}
void StatComponent::setStat(StatKey key, float base, float min, float max) {
  addStat(key, base, min, max);
  setBase(key, base);
}
void StatComponent::addModifier(StatKey key, StatModifier modifier, const void* source) {
  modifier.source = source;
  if (Stat* stat = find(key)) stat->add(modifier);
}
void StatComponent::removeFrom(const void* source) {
  for (auto& stat : stats_)
    if (!stat.modifiers().empty()) stat.removeFrom(source);
}
int StatComponent::countFrom(StatKey key, const void* source) const {
  return has(key) ? stats_[places_[std::size_t(key)] - 1].countFrom(source) : 0;
}
void StatComponent::clearModifiers() {
  for (auto& stat : stats_)
    if (!stat.modifiers().empty()) stat.clear();
}

}  // namespace Game::Combat
