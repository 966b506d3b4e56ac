/*
 * Sets Status to 1 for the steps before an index, within the list.
 */
#include "game/progression/tutorial_prefs.h"

namespace Game::PrefsV1 {

void TutorialPrefs::SetTutorialTo(int index) {
  for (int i = 0; i < index && i < int(StepPrefs.size()); i++) StepPrefs[std::size_t(i)].Status = 1;
}

}  // namespace Game::PrefsV1
