/*
 * Loads the bow and the wall, which share their conversion through templates. The V0 functions
 * take level and tier from the old form or take the current record; the V1 functions complete the
 * orbs, convert records of version 0 and limit levels and tiers.
 */
#include "game/save/records/castle_prefs.h"
#include "game/core/global.h"
#include "game/save/prefs_v0.h"

namespace Game {

namespace {

// Records from before version 1 follow older rules of awakening.
template <class Part> void convertTier(Part& part, const auto& awakenLevels) {
  // Counts the awaken levels strictly below the part's level: if they were 20 and 40, level 40
  // would give 1 and level 41 would give 2.
  int awakened = int(std::count_if(awakenLevels.begin(), awakenLevels.end(), [&](int level) { return level < part.Level; }));
  if (part.Tier == 4 && part.Level <= 140) {
    part.Tier = 6;
    part.Level = 141;
  } else if (part.Tier == 5 && part.Level <= 200) {
    part.Tier = 7;
    part.Level = 221;
  } else if (part.Tier != 5) {
    // Tier 5 above level 200 stays as it is. A count of 0 gives tier 0 here, which completeCastle
    // raises to 1.
    part.Tier = awakened;
  }
}
template <class Part> void completeCastle(Part& part, const auto& awakenLevels, int maxLevel, int maxTier) {
  completeList(part.ElementalPrefs, GameDataDefault::of<Part>().ElementalPrefs,
               [](auto& a, auto& b) { return a.Name == b.Name; });
  for (auto& orb : part.ElementalPrefs) orb.Level = std::clamp(orb.Level, 0, Global::MaxLevelElementalOrb);
  if (part.Version < 1) convertTier(part, awakenLevels);
  part.Version = 1;
  // The limits come after the conversion, because that sets tiers and levels of its own.
  part.Tier = std::clamp(part.Tier, 1, maxTier);
  part.Level = std::clamp(part.Level, 1, maxLevel);
}

}  // namespace

void BowPrefsLoaderV0(const Loading& load) {
  // Version stays 0 in the new record, so BowPrefsLoaderV1 will convert its tier.
  bool isOld = PrefsV0::importRecord<PrefsV0::BowPrefs>(
      load, "BowPrefs", [&](const auto& old) { load.gameData.BowPrefs = PrefsV1::BowPrefs{old.Level, old.Tier}; });
  if (!isOld) TAKE_RECORD(BowPrefs, load);
}
void BowPrefsLoaderV1(const Loading& load) {
  completeCastle(*load.gameData.BowPrefs, Global::LevelAwakeOfBow, Global::LevelMaxOfBow, Global::LevelAwakeMaxOfBow);
}
void WallPrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importRecord<PrefsV0::WallPrefs>(
      load, "WallPrefs", [&](const auto& old) { load.gameData.WallPrefs = PrefsV1::WallPrefs{old.Level, old.Tier}; });
  if (!isOld) TAKE_RECORD(WallPrefs, load);
}
void WallPrefsLoaderV1(const Loading& load) {
  completeCastle(*load.gameData.WallPrefs, Global::LevelAwakeOfWall, Global::LevelMaxOfWall, Global::LevelAwakeMaxOfWall);
}

}  // namespace Game
