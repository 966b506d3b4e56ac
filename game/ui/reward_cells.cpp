/*
 * Turns a reward line into a hero to show, or null if it holds no hero or the table lacks its
 * name.
 */
#include "game/ui/reward_cells.h"
#include "game/tables/db_heroes.h"

namespace Game {

ShownHero heroOf(const DB_Reward_Model_Base& line) {
  auto* reward = line.ToHero();
  auto* row = reward ? tables().DB_Heroes->Get(reward->Name) : nullptr;
  if (!row) return nullptr;
  auto hero = std::make_shared<PrefsV1::HeroPrefs>();
  hero->Name = row->HeroName;
  hero->Elemental = row->HeroElemental;
  hero->RarityType = reward->RarityType;
  return hero;
}

}  // namespace Game
