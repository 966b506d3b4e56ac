#pragma once
// How far the player has climbed in the Valan realm.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct ValanRealmPrefs {
  static constexpr int OpensAt = 50;  // the last stage on Easy
  int level = 0;                      // of the next battle
  float time = 0;                     // seconds that the last won battle took

  void SetTime(float seconds) { time = seconds; }
};

}  // namespace Game::PrefsV1

namespace Game {
void ValanRealmPrefsLoaderV1(const Loading& load);
}  // namespace Game
