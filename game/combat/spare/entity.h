#pragma once
// A thing of the world with stats by name. The fighters of the battle are Combat::Actor.
#include "game/combat/field/base_behaviour.h"
#include "game/core/spare/named_stat.h"

namespace Game {

class AnimationController;

enum class EntityType : std::int32_t { Entity = 0, Player = 1, Hero = 2, Monster = 4, Castle = 8 };  // flags

class Entity : public BaseBehaviour {
 public:
  PROPS(Entity, BaseBehaviour)
  PROP(std::int32_t, type) = 0;  // a set of EntityType
  PROP(std::string, _elemental);
  PROP(int, _line) = 0;

  void AddType(EntityType t) { type |= std::int32_t(t); }
  void RemoveType(EntityType t) { type &= ~std::int32_t(t); }
  const std::string& Elemental() const { return _elemental; }
  void SetElemental(std::string_view elemental) { _elemental = elemental; }
  AnimationController* Animation() const { return animation_; }  // the first on it or below
  virtual Vec2 Pivot() const { return node().worldPosition(); }
  bool IsDead = false, StopAllAction = false;
  NamedStats stats;

  void created() override;

 private:
  Ref<AnimationController> animation_;
};

}  // namespace Game
