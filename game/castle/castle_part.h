#pragma once
// The bow and the wall look alike to those who show and raise them: a level, a tier, numbers that grow, and prices.
//   CastlePart bow{*player().BowPrefs};   bow.numbers(tier, level)[0].value   its damage there
#include "engine/drawing/painter.h"
#include "game/core/string_extensions.h"
#include "game/save/records/castle_prefs.h"
#include "game/tables/reward.h"

namespace Game {

struct CastleNumber {
  const char* key;    // one of StatKey
  const char* param;  // its place in the text "Castle_Window/" + term
  const char* term;
  float value;
  bool isShare = false;  // shown in hundredths
  float shown() const { return isShare ? value * 100 : value; }
};
std::vector<CastleNumber> bowNumbers(int tier, int level);   // damage, attack speed, critical chance and damage
std::vector<CastleNumber> wallNumbers(int tier, int level);  // armour, health, repair, mana, its return

std::string castleNumberText(float shown, bool isShare = false);  // as short as it can be told
// What the unlocked prophecy cards add to a number that is shown as `shown`.
float prophecyBonus(std::string_view statKey, float shown);

class CastlePart {
 public:
  CastlePart(PrefsV1::BowPrefs& bow) : Level(bow.Level), Tier(bow.Tier), isBow(true) {}
  CastlePart(PrefsV1::WallPrefs& wall) : Level(wall.Level), Tier(wall.Tier), isBow(false) {}
  int &Level, &Tier;
  const bool isBow;

  static constexpr int MaxLevel = 640, MaxTier = 9;
  bool awakensNext() const;                    // the tier has no level left
  void jumpTo(int level);                      // with the tier that players reach it in
  int levelInTier(int tier, int level) const;  // what players read: from 1 on after each awakening
  std::string levelText() const { return LevelText(levelInTier(Tier, Level)); }
  std::string nameOf(int tier) const;
  std::vector<CastleNumber> numbers(int tier, int level) const {
    return isBow ? bowNumbers(tier, level) : wallNumbers(tier, level);
  }
  std::vector<DB_Material_Model> awakenCost(int tier) const;  // to reach it
  int levelCost(int level) const;                             // from it to the next
};

}  // namespace Game
