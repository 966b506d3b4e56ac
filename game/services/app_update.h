#pragma once
// Newer versions of the program. On a desktop others see to them, so nobody ever reports one here.
#include "engine/globals/signal.h"
#include "engine/tree/runtime.h"
#include "game/prelude.h"

namespace Game {

struct AndroidUpdateManager {
  static AndroidUpdateManager& Instance() { return Runtime::current().state<AndroidUpdateManager>(); }
  Signal<> OnUpdateAvailable, OnUpdateDownloaded;
  Signal<> OnUpdateLeft;  // declined, or failed: the game goes on as it is
  // Whoever can update puts itself in.
  std::function<void()> StartUpdate = [] {}, CompleteUpdate = [] {};
};

}  // namespace Game
