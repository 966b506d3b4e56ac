#pragma once
// The stats of one entity. One that it lacks reads 0, and writes to it do nothing.
#include "game/combat/entity/actor.h"
#include "game/combat/stats/stat.h"

namespace Game::Combat {

class StatComponent : public ActorComponent {
 public:
  PROPS(StatComponent, ActorComponent)
  Part part() const override { return Part::Stat; }
  void init(Actor& owner) override {
    ActorComponent::init(owner);
    owner.stats = this;
  }
  void addStat(StatKey key, float base, float min = 0, float max = Stat::largest);  // an existing one stays as it is
  void setStat(StatKey key, float base, float min = 0, float max = Stat::largest);  // added, or given this base
  bool has(StatKey key) const { return places_[std::size_t(key)] != 0; }
  float value(StatKey key) const { return has(key) ? stats_[places_[std::size_t(key)] - 1].value() : 0; }
  float base(StatKey key) const { return has(key) ? stats_[places_[std::size_t(key)] - 1].base() : 0; }
  void setBase(StatKey key, float base) {
    if (has(key)) at(key).setBase(base);
  }
  Stat* find(StatKey key) { return key < StatKey::Count && has(key) ? &at(key) : nullptr; }

  void addModifier(StatKey key, StatModifier modifier, const void* source);
  void addModifier(const ModifierData& data, const void* source) { addModifier(data.stat.key, data.modifier, source); }
  void removeFrom(const void* source);  // everything that it added, from all stats
  int countFrom(StatKey key, const void* source) const;
  void clearModifiers();  // of all: a used monster starts clean

 private:
  Stat& at(StatKey key) { return stats_[places_[std::size_t(key)] - 1]; }
  std::array<std::uint8_t, std::size_t(StatKey::Count) + 1> places_{};  // 0 = lacking
  std::vector<Stat> stats_;
};

}  // namespace Game::Combat
