#pragma once
// Which steps of the tutorial are done.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct TutorialStepPrefs {
  int Id = 0;
  int Status = 0;  // 1: complete
};
struct TutorialPrefs {
  std::vector<TutorialStepPrefs> StepPrefs;
  std::vector<int> Steps;  // the older form; only read
  int Version = 0;

  TutorialStepPrefs* GetTutorialStepPrefs(int id) { return findBy(StepPrefs, &TutorialStepPrefs::Id, id); }
  bool HasFought() const { return StepPrefs.size() < 6 || StepPrefs[5].Status == 1; }  // the first battle is over
  bool HasSummoned() const { return StepPrefs.size() < 8 || StepPrefs[7].Status == 1; }
  bool IsCompleteAll() const;
  void SetCompleteAll() { SetTutorialTo(int(StepPrefs.size())); }
  void SetTutorialComplete() { SetCompleteAll(); }
  void SetTutorialTo(int index);                    // the first `index` steps are complete
  void RemoveTutorialScene() { SetTutorialTo(6); }  // the first battle and the way back
};

}  // namespace Game::PrefsV1

namespace Game {
void TutorialPrefsLoaderV0(const Loading& load);
void TutorialPrefsLoaderV1(const Loading& load);
}  // namespace Game
