#pragma once
// Loot on the field. What falls counts at once, in the battle and in the wallet; coins when they reach their counter.
#include "engine/ui/ui.h"
#include "game/combat/field/pool_controller.h"
#include "game/tables/keys/enum_currency.h"

namespace Game {

class ItemDrop : public PoolObject {
 public:
  PROPS(ItemDrop, PoolObject)
  PROP(float, bounceSpeed) = 1;
  PROP(float, bounceAmount) = 0.5f;
  virtual void SetData(int /*value*/, Vec2 /*target*/) {}
  virtual void SetData(std::string_view /*id*/, int /*value*/, Vec2 /*target*/) {}

 protected:
  // Six hops of falling height, one unit away; it stops where the field ends.
  virtual Routine BounceRoutine(std::function<void()> onComplete);
};

class CoinDrop : public ItemDrop {
 public:
  PROPS(CoinDrop, ItemDrop)
  void SetData(int value, Vec2 target) override;
  void land();  // at once, when it is on its way

 protected:
  virtual void arrive(int value);

 private:
  TweenHandle flight_;
  int value_ = 0;
};

// Bounces, then rises and shrinks away.
class CurrencyDrop : public ItemDrop {
 public:
  PROPS(CurrencyDrop, ItemDrop)
  PROP(Ref<Image>, _render);
  PROP(Ref<Image>, _shadow);
  void SetData(int value, Vec2 target) override;
  void created() override;

 protected:
  virtual EnumCurrency currency() const = 0;
  virtual float riseSeconds() const { return 0.5f; }
  virtual float lastScale() const { return 0.2f; }

 private:
  void fade();
  Vec2 place_, scale_;  // of the picture, at rest
};

#define CURRENCY_DROPS(X)    \
  X(FireOrbDrop, Fire_Orb)   \
  X(MetalOrbDrop, Metal_Orb) \
  X(WoodOrbDrop, Wood_Orb)   \
  X(EarthOrbDrop, Earth_Orb) \
  X(WaterOrbDrop, Water_Orb) \
  X(GemDrop, Gem)            \
  X(PlatinumShardDrop, Platinum_Crystal_Shard)
#define X(Class, tag)                                                    \
  class Class : public CurrencyDrop {                                    \
   public:                                                               \
    PROPS(Class, CurrencyDrop)                                           \
    EnumCurrency currency() const override { return EnumCurrency::tag; } \
  };
CURRENCY_DROPS(X)
#undef X
class TitaniumShardDrop : public CurrencyDrop {
 public:
  PROPS(TitaniumShardDrop, CurrencyDrop)
  EnumCurrency currency() const override { return EnumCurrency::Titanium_Crystal_Shard; }
  float riseSeconds() const override { return 0.35f; }
  float lastScale() const override { return 0.5f; }
};

// A piece of gear: bounces, hovers, fades.
class EquipmentItemDrop : public ItemDrop {
 public:
  PROPS(EquipmentItemDrop, ItemDrop)
  PROP(Ref<Image>, _render);
  PROP(Ref<Image>, _shadow);
  void SetData(std::string_view id, int value, Vec2 target) override;

 private:
  void hover();
};

}  // namespace Game
