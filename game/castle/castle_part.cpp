/*
 * Works out the numbers, texts, prices and tier steps of the bow and the wall. A number starts
 * from row 0 of its table and grows by the row of the tier, through grown(). CastlePart holds
 * references into a player's record, so jumpTo() changes that record itself, while its other
 * methods only read. Bow rows come as references, but wall rows as pointers that can be null and
 * are tested before use.
 */
#include "game/castle/castle_part.h"
#include "engine/text/translate.h"
#include "game/castle/prophecy_cards.h"
#include "game/core/global.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_bow.h"
#include "game/tables/db_wall.h"
#include "game/tables/keys/stat_key.h"

namespace Game {

// One class serves both parts, so its limits must match those of each in Global.
static_assert(CastlePart::MaxLevel == Global::LevelMaxOfBow && CastlePart::MaxLevel == Global::LevelMaxOfWall);
static_assert(CastlePart::MaxTier == Global::LevelAwakeMaxOfBow && CastlePart::MaxTier == Global::LevelAwakeMaxOfWall);

static float grown(float base, float perLevel, int level, float awakened = 0) {
  return (awakened + 1) * (base + perLevel * float(level));
}
// The upgrade popup compares two such lists place by place, so the order must not depend on the
// tier.
std::vector<CastleNumber> bowNumbers(int tier, int level) {
  auto& table = *tables().DB_Bow;
  auto &base = table.Get(0), &own = table.Get(tier);
  return {
      {StatKey::DMG, "DAMAGE", "bow_stat_dmg", grown(base.Damage, own.Damage, level, own.AwakenDamage)},
      {StatKey::ATK_SP, "ATK_SPEED", "bow_stat_atk_speed", grown(base.AtkSpeed, own.AtkSpeed, level, own.AwakenAtkSpeed)},
      {StatKey::CRIT_CHANCE, "CRIT_CHANCE", "bow_stat_crit_chance",
       grown(base.CritChance, own.CritChance, level, own.AwakenCritChance), true},
      {StatKey::CRIT_MUL, "CRIT_DAMAGE_MUL", "bow_stat_crit_dmg_mul",
       grown(base.CritDamage, own.CritDamage, level, own.AwakenCritDamage), true}};
}
// The two regeneration numbers pass no awakened share and grow by level alone.
std::vector<CastleNumber> wallNumbers(int tier, int level) {
  auto& table = *tables().DB_Wall;
  auto *base = table.Get(0), *own = table.Get(tier);
  if (!base || !own) fail("the wall has no tier " + std::to_string(tier));
  return {{StatKey::ARMOR, "ARMOR", "wall_stat_armor", grown(base->Armor, own->Armor, level, own->AwakenArmor)},
          {StatKey::HP, "HP", "wall_stat_life", grown(base->Life, own->Life, level, own->AwakenLife)},
          {StatKey::HP_REGEN, "HP_REGEN", "wall_stat_life_regen", grown(base->LifeRegen, own->LifeRegen, level)},
          {StatKey::MP, "MP", "wall_stat_mana", grown(base->Mana, own->Mana, level, own->AwakenMana)},
          {StatKey::MP_REGEN, "MP_REGEN", "wall_stat_mana_regen", grown(base->ManaRegen, own->ManaRegen, level)}};
}

// To what can be felt: 1.13, 13.5, 151; shares to a tenth.
std::string castleNumberText(float shown, bool isShare) {
  // 150 loses its decimals even as a share, while 7.25 is given one as a share and two otherwise.
  return ShownNumber(double(shown), std::abs(shown) >= 100 ? 0 : std::abs(shown) >= 10 || isShare ? 1 : 2);
}

float prophecyBonus(std::string_view statKey, float shown) {
  float sum = 0;
  for (CardHalf half : {CardHalf::Level, CardHalf::Stars})
    for (bool ofBow : {true, false})
      for (auto& change : cardChanges(half, ofBow, false))
        if (change.stat == statKey) sum += change.isShare ? change.value * shown : change.value;
  return float(std::nearbyint(double(sum) * 100) / 100);
}

// ---- Levels and tiers. Both parts awaken at the same ones.
static_assert(Global::LevelAwakeOfBow == Global::LevelAwakeOfWall);
static int lastLevelOf(int tier) { return Global::LevelAwakeOfBow[std::size_t(std::clamp(tier, 0, CastlePart::MaxTier))]; }

// If a tier ends at level 40, it is at 40 that the next step is an awakening. The top tier has
// none.
bool CastlePart::awakensNext() const { return Tier > 0 && Tier < MaxTier && Level % lastLevelOf(Tier) == 0; }
void CastlePart::jumpTo(int level) {
  Level = std::clamp(level, 1, MaxLevel);
  // A level equal to the tier's last stays in that tier, with its awakening still to come.
  for (Tier = 1; Tier < MaxTier && Level > lastLevelOf(Tier);) Tier++;
}
int CastlePart::levelInTier(int tier, int level) const {
  int last = lastLevelOf(tier), before = tier > 0 ? lastLevelOf(tier - 1) : 0;
  if (last == 0) return level;
  // With tiers that end at 40 and 80, level 41 reads as 1 in the second and level 80 as 40.
  return level % last != 0 ? (level - before) % last : last - before;
}
std::string CastlePart::nameOf(int tier) const {
  return translate((isBow ? "Castle_Window/bow_name_" : "Castle_Window/wall_name_") + std::to_string(tier));
}
std::vector<DB_Material_Model> CastlePart::awakenCost(int tier) const {
  std::vector<DB_Material_Model> cost;
  if (isBow) cost = tables().DB_Bow->Get(tier).DB_Materials;
  else if (auto* row = tables().DB_Wall->Get(tier)) cost = row->DB_Materials;
  // Otherwise the popup would list materials at a price of 0.
  std::erase_if(cost, [](auto& material) { return material.Amount <= 0; });
  return cost;
}
int CastlePart::levelCost(int level) const {
  if (isBow) return tables().DB_Bow->GetCost(level).Cost;
  if (auto* row = tables().DB_Wall->GetCost(level)) return row->Cost;
  fail("level " + std::to_string(level) + " of the wall has no price");
}

}  // namespace Game
