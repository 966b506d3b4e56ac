/*
 * Finds what a reward line stands for in the tables: a hero to show, or a name to print. Both
 * helpers accept lines whose row is missing, heroOf with null and rewardName with a more general
 * name.
 */
#include "game/wallet/reward_cells.h"
#include "engine/text/translate.h"
#include "game/tables/db_currency.h"
#include "game/tables/db_heroes.h"

namespace Game {

ShownHero heroOf(const DB_Reward_Model_Base& line) {
  auto* reward = line.ToHero();
  auto* row = reward ? tables().DB_Heroes->Get(reward->Name) : nullptr;
  if (!row) return nullptr;
  auto hero = std::make_shared<PrefsV1::HeroPrefs>();
  // Name and element come from the table row, the rarity from the reward line.
  hero->Name = row->HeroName;
  hero->Elemental = row->HeroElemental;
  hero->RarityType = reward->RarityType;
  return hero;
}
std::string rewardName(const DB_Reward_Model_Base& line) {
  if (auto* hero = line.CurrencyTag == EnumCurrency::Hero ? line.ToHero() : nullptr) return hero->Name;
  if (auto* fragment = line.CurrencyTag == EnumCurrency::Fragment ? line.ToFragment() : nullptr)
    return fragmentName({fragment->Name, fragment->RarityType, fragment->Amount});
  // An item without a row falls through to the name of the currency, as does a hero or fragment
  // line that fails its conversion.
  if (auto* piece = line.CurrencyTag == EnumCurrency::Equipment ? line.ToEquipment() : nullptr)
    if (auto* row = tables().DB_Items->Get(piece->ItemId)) return translate(row->I2Name);
  auto* row = tables().DB_Currency->Get(line.CurrencyTag);
  return row ? translate(row->I2Name) : "";
}

}  // namespace Game
