#pragma once
// The bow and the wall: level, awaken tier, and the orbs of the five elements.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct ElementalPrefs {
  std::string Name;  // "Fire", "Metal", "Wood", "Earth", "Water"
  int Level = 0;     // up to Global::MaxLevelElementalOrb
};

struct BowPrefs {
  int Level = 1, Tier = 1;
  std::vector<PrefsV1::ElementalPrefs> ElementalPrefs;
  int Version = 0;  // 1: the tiers of today

  PrefsV1::ElementalPrefs* GetElemental(std::string_view name) {
    return findBy(ElementalPrefs, &PrefsV1::ElementalPrefs::Name, name);
  }
};
struct WallPrefs {
  int Level = 1, Tier = 1;
  std::vector<PrefsV1::ElementalPrefs> ElementalPrefs;
  int Version = 0;

  PrefsV1::ElementalPrefs* GetElemental(std::string_view name) {
    return findBy(ElementalPrefs, &PrefsV1::ElementalPrefs::Name, name);
  }
};

}  // namespace Game::PrefsV1

namespace Game {
void BowPrefsLoaderV0(const Loading& load);
void BowPrefsLoaderV1(const Loading& load);
void WallPrefsLoaderV0(const Loading& load);
void WallPrefsLoaderV1(const Loading& load);
}  // namespace Game
