/*
 * Reads the old VariablePrefs without removing its key; without one, the defaults hold.
 */
#include "game/save/prefs_v0.h"

namespace Game::PrefsV0 {

VariablePrefs VariablePrefs::Load() {
  return preferences().has("VariablePrefs") ? fromJson<VariablePrefs>(preferences().text("VariablePrefs")) : VariablePrefs{};
}

}  // namespace Game::PrefsV0
