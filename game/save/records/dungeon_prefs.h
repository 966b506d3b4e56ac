#pragma once
// How often each daily dungeon was played today. The turns come back on a later day.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct DungeonGoldPrefs {
  int Counter = 0;
  std::string LastPlayDateTime, LastPlayTimeBinary;  // when the last run began

  void SetLastPlayTime() { stampTime(LastPlayDateTime, LastPlayTimeBinary); }
  DateTime GetLastTime() { return stampedTime(LastPlayDateTime, LastPlayTimeBinary); }
};
struct DungeonMaterialPrefs {
  int Counter = 0;
  std::string LastPlayDateTime, LastPlayTimeBinary;

  void SetLastPlayTime() { stampTime(LastPlayDateTime, LastPlayTimeBinary); }
  DateTime GetLastTime() { return stampedTime(LastPlayDateTime, LastPlayTimeBinary); }
};
struct DungeonFragmentPrefs {
  int Counter = 0;
  std::string LastPlayDateTime, LastPlayTimeBinary;

  void SetLastPlayTime() { stampTime(LastPlayDateTime, LastPlayTimeBinary); }
  DateTime GetLastTime() { return stampedTime(LastPlayDateTime, LastPlayTimeBinary); }
};

}  // namespace Game::PrefsV1

namespace Game {
class GameData;
void renewDungeonTurns(GameData& data);
void DungeonGoldPrefsLoaderV0(const Loading& load);
void DungeonMaterialPrefsLoaderV0(const Loading& load);
void DungeonFragmentPrefsLoaderV0(const Loading& load);
}  // namespace Game
