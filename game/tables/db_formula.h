#pragma once
// Ratios of a hero's level-up by rarity, for balancing; the game itself does not read them.
#include "game/tables/db_base.h"
#include "game/tables/rarity_type.h"

namespace Game {

class DB_Formula : public DB_Base {
 public:
  int GetRatioExpOfHero(RarityType rarity) const { return required(_db_ratio_exp_up_lv_hero, rarity); }
  int GetRatioGoldOfHero(RarityType rarity) const { return required(_db_ratio_gold_up_lv_hero, rarity); }
  bool CheckDatabase() const override { return true; }
  void PullDatabase(Books& books) override;

  using Ratios = OrderedMap<RarityType, int>;
  PROPS(DB_Formula, DB_Base)
  PROP(Ratios, _db_ratio_exp_up_lv_hero);
  PROP(Ratios, _db_ratio_gold_up_lv_hero);
};

}  // namespace Game
