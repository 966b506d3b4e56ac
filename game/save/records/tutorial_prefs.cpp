#include "game/save/records/tutorial_prefs.h"
#include "game/save/prefs_v0.h"

namespace Game::PrefsV1 {

bool TutorialPrefs::IsCompleteAll() const {
  return std::all_of(StepPrefs.begin(), StepPrefs.end(), [](auto& step) { return step.Status == 1; });
}
void TutorialPrefs::SetTutorialTo(int index) {
  for (int i = 0; i < index && i < int(StepPrefs.size()); i++) StepPrefs[std::size_t(i)].Status = 1;
}

}  // namespace Game::PrefsV1

namespace Game {

void TutorialPrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(TutorialPrefs, load);
  if (!load.importsOldest) return;
  contained("Tutorials", [&] { load.gameData.TutorialPrefs->Steps = Prefs::IntArray().Get("Tutorials"); });
  preferences().remove("Tutorials");
}
void TutorialPrefsLoaderV1(const Loading& load) {
  auto& live = *load.gameData.TutorialPrefs;
  auto& defaults = GameDataDefault::of<PrefsV1::TutorialPrefs>().StepPrefs;
  completeList(live.StepPrefs, defaults, [](auto& a, auto& b) { return a.Id == b.Id; });
  if (!defaults.empty())  // else their file is missing, and no reason to forget what the player has learned
    std::erase_if(live.StepPrefs, [&](auto& step) { return !findBy(defaults, &PrefsV1::TutorialStepPrefs::Id, step.Id); });
  if (!live.Steps.empty()) live.SetCompleteAll();  // progress in the older form: the player knows the game
  live.Steps.clear();
  live.Version = 1;
}

}  // namespace Game
