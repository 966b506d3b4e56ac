#pragma once
// Caps and small rules that stand in no table. Caps that follow from the player's state: save/player_limits.h.
#include "game/prelude.h"
#include <array>

namespace Game::Global {

inline constexpr std::array<std::string_view, 5> Elements{"Fire", "Metal", "Wood", "Earth", "Water"};
bool ElementalCompare(std::string_view elemental);                // is it one of the five?
std::string_view GetDefeatElemental(std::string_view elemental);  // the one it beats; others answer themselves

inline constexpr int GoldTutorial = 1170;  // for winning the first stage
inline constexpr std::array SummonBonusRequireCards{50, 100, 250};
inline constexpr int MaxSummonFreeCounter = 1, MaxSummonPremiumCounter = 1, MaxLuckyWheelCounter = 1;
inline constexpr int MaxAdsShopCounter = 5, MaxAdsGiftCounter = 5;

inline constexpr int LevelMaxOfBow = 640, LevelAwakeMaxOfBow = 9;  // awakening: by tier
inline constexpr std::array LevelAwakeOfBow{0, 10, 20, 40, 80, 140, 220, 320, 460, 460};
inline constexpr int LevelMaxOfWall = 640, LevelAwakeMaxOfWall = 9;
inline constexpr std::array LevelAwakeOfWall{0, 10, 20, 40, 80, 140, 220, 320, 460, 460};
inline constexpr int MaxLevelElementalOrb = 200;

inline constexpr int LevelMaxOfHero = 100, LevelAwakenOfHero = 10, MaxLevelHeroElementSkill = 100;
inline constexpr int MaxFragmentSummon = 50, MaxProphecyStar = 10;
inline constexpr int TabHeroUpgradeIndex = 0, TabHeroFusionIndex = 1, TabHeroExtractIndex = 2, TabHeroResetIndex = 3;

inline constexpr int MaxVip = 10, MaxLevelBattlePass = 50, MaxSessionBattlePass = 2;

}  // namespace Game::Global

namespace Game::Constants {
inline constexpr int EXPAND_INVENTORY_NUMBER = 40;       // beds at once
inline constexpr int SUMMON_TICKET_MAX_QUICK_BUY = 100;  // scrolls
}  // namespace Game::Constants
