#pragma once
// The home scene: a map to pick stages from, and every window of the game one tap away.
#include "game/home/map_drag_zoom.h"
#include "game/home/stage_markers.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct DifficultySignal : Signal<> {};  // another map was chosen

class LevelMapController : public Component {
 public:
  PROPS(LevelMapController, Component)
  using Ids = std::vector<std::string>;
  PROP(Ids, defaultUISettings);  // made at once; the others when they are first asked for
  PROP(PrefabOf<UIStageItem>, _selectStagePrefab);
  PROP(PrefabOf<UIStageItem>, _bossStagePrefab);
  PROP(Ref<MapDragZoom>, _mapDragZoom);
  const std::vector<Ref<UIStageItem>>& ListStageObjects() const { return _listStageObjects; }

  void created() override;
  void enabled() override;
  void firstFrame() override;
  void frame() override;
  void destroyed() override;
  void OnDifficulty();
  void OnTutorial();

 private:
  void open(ScreenFrame& screens, std::string_view id, ScreenRecord record);
  Routine RegisterScreen(std::string id);
  void InitLevelMap();
  void askForSteps();
  void lookAtDate();
  Ref<ScreenFrame> _uiFrame;
  std::int64_t today_ = 0;
  bool isCovered_ = false;                                    // by a window
  std::vector<Ref<UIStageItem>> _listStageObjects;            // by stage
  std::map<std::string, ScreenRecord, std::less<>> loading_;  // what screens will open with that are being made
};

}  // namespace Game
