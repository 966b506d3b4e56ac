#pragma once
// The prophecy cards of the castle.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct ProphecyCardPrefs {
  int Id = 0;
  int Number = 0;  // copies that are left to spend
  bool Unlocked = false;
  int Level = 0, BonusLevel = 0;
  Unsaved<bool> IsSelected{};

  std::shared_ptr<ProphecyCardPrefs> DeepCopy() const;
};
struct ProphecyPrefs {
  int Version = 0;  // 1: the castle's orbs have become cards
  std::vector<std::shared_ptr<ProphecyCardPrefs>> CardsPrefs;

  std::shared_ptr<ProphecyCardPrefs> GetCard(int id) const { return findBy(CardsPrefs, &ProphecyCardPrefs::Id, id); }
};

}  // namespace Game::PrefsV1

namespace Game {
void ProphecyPrefsLoaderV1(const Loading& load);
}  // namespace Game
