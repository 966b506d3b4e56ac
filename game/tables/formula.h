#pragma once
// The level caps of heroes, what their levels and talents cost, and the gold of monsters: rules that stand in no table.
#include "game/prelude.h"
#include "game/tables/rarity_type.h"

namespace Game::Formula {

inline int nearest(float value) { return int(std::nearbyint(value)); }  // halves to the even one

inline int LevelMaximum(RarityType rarity) {
  int r = int(rarity);
  return r >= 0 && r <= 4 ? 20 * r + 20 : 0;
}
inline int CostOfHeroLevelUp(int level) { return nearest(float(150 * level - 60)); }
inline int GoldRequireHeroElemental(int baseGold, int level) { return nearest(float(baseGold + 200 * level - 200)); }

inline int NumGoldDrop(int levelMonster) {  // it rises in steps on the later maps
  struct Band {
    int from, to, as;
  };
  for (Band band : {Band{51, 62, 51}, {64, 74, 55}, {76, 87, 60}, {89, 99, 65}, {101, 112, 70}, {114, 124, 75}})
    if (levelMonster >= band.from && levelMonster <= band.to) {
      levelMonster = band.as;
      break;
    }
  return nearest(float(levelMonster - 1) * 1.2f + 21);
}

// Not asked today: the castle's prices stand in DB_Bow, DB_Wall and DB_Bow_Elemental.
inline int GoldRequireUpBowElemental(int baseGold, int level) { return nearest(float(baseGold + 120 * level - 120)); }
inline int CostOfTurretLevelUp(int level) { return nearest(float(100 * level)); }
inline int CostOfCastleLevelUp(int level) { return nearest(float(100 * level - 20)); }

}  // namespace Game::Formula
