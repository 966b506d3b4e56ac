/*
 * Fixes the spelling of string keys at compile time: each constant's text equals its own
 * identifier, so a misspelt name stops the build where a misspelt literal would not. The struct is
 * a scope for the names, with no state to construct.
 */
#pragma once
// Written by `./play data keys` from DB_Vip.

namespace Game {
struct VipStatKey {
  static constexpr char BonusEnergy[] = "BonusEnergy";
  static constexpr char BonusHeroInventorySlot[] = "BonusHeroInventorySlot";
  static constexpr char BonusAdventureGoldMultiplier[] = "BonusAdventureGoldMultiplier";
  static constexpr char BonusAutoRepeatStage[] = "BonusAutoRepeatStage";
  static constexpr char BonusGameTimeScale[] = "BonusGameTimeScale";
  static constexpr char BonusAutoNextStage[] = "BonusAutoNextStage";
  static constexpr char BonusUnlockDailyRefreshPrimitiveMaze[] = "BonusUnlockDailyRefreshPrimitiveMaze";
  static constexpr char BonusTurnGoldDungeon[] = "BonusTurnGoldDungeon";
  static constexpr char BonusTurnMaterialDungeon[] = "BonusTurnMaterialDungeon";
  static constexpr char BonusTurnFragmentDungeon[] = "BonusTurnFragmentDungeon";
};
}
