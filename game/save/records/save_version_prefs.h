#pragma once
// The head of every save document.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct SaveVersionPrefs {
  int Version = 0;               // of the document
  bool IsAdmin = false;          // a tester: events stay open
  std::string SyncGameDateTime;  // of the last upload, on the clock of the wall
  std::string OpenGameDateTime;  // stored moments; sessions are counted from the first
  std::string CloseGameDateTime;
  float IapAmount = 0;  // what was paid in all

  void SetOpenGameDateTime() { OpenGameDateTime = utcNow().binaryText(); }
  void SetCloseGameDateTime() { CloseGameDateTime = utcNow().binaryText(); }
  DateTime GetOpenGameDateTime();
  DateTime GetCloseGameDateTime();
};

}  // namespace Game::PrefsV1

namespace Game {
void VersionPrefsLoaderV0(const Loading& load);
void VersionPrefsSaverV1(const Saving& save);
}  // namespace Game
