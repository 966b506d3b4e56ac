#pragma once
// Would let a server switch the attribution off, or into its test mode. Its answers are kept in the preferences.
#include "engine/platform/preferences.h"
#include "game/services/web_server.h"

namespace Game {

struct AdjustRemoteConfig {
  int m_Start = preferences().integer("adjust_start", 1), m_Sandbox = preferences().integer("adjust_sandbox", 0);
  std::function<void(bool fetched, int start, int sandbox)> OnFetchSuccess;
  bool Start() const { return m_Start == 1; }
  bool Sandbox() const { return m_Sandbox == 1; }
  void Fetch(Component& owner);  // the answer comes while `owner` lives, which has this as its member
};

}  // namespace Game
