#pragma once
// The map of a difficulty: five pictures side by side from its left edge on, as high as the screen, with a point for each
// stage. Clouds lie over regions where no stage is open yet, and over the strips beyond both ends, into which the view can
// be drawn to free a stage from the buttons at the edges of the screen.
#include "engine/drawing/painter.h"
#include "engine/globals/signal.h"
#include "engine/ui/ui.h"
#include "game/save/records/adventure_prefs.h"
#include "game/ui/scenery.h"

namespace Game {

struct MapArt {  // data/art/fields/maps/easy.json
  struct Region {
    std::string name;
    float x = 0;
  };
  struct Stage {
    int stage = 0;
    float x = 0, y = 0;
    bool boss = false;
  };
  std::vector<std::string> tiles;
  std::array<float, 2> tile_size{};
  std::vector<Region> regions;
  std::array<float, 2> castle{};
  std::vector<Stage> stages;  // from 1
  std::vector<Wind::Tree> trees;
  std::vector<std::vector<Spot>> rivers;  // as far as they can be seen
  Spot smoke{};                           // the volcano's crater
};

struct RegionSignal : Signal<std::size_t> {};  // another part of the map is in view

class RegionName : public Component {  // its ribbon over the map
 public:
  PROPS(RegionName, Component)
  PROP(Ref<LocalizedText>, regionName);
  void created() override;
};

class StageMap : public Component {
 public:
  PROPS(StageMap, Component)
  void Show(DifficultyType difficulty);  // moves the points, and what stands on them
  Node* Point(int stageId) const;        // from 0; null when the map has none
  bool isBoss(int stageId) const;
  void nameRegionOf(std::optional<int> stageId) { named_ = stageId; }  // none: of what is in the middle of the view
  float width() const;                                                 // in units
  static constexpr float beyond = 300 / Node::unit;                    // what can be seen past either end
  float height() const { return Screen::height / Node::unit; }
  void lateFrame() override;
  void draw(Painter& painter) override;
  std::optional<Rect> bounds() const override;

 private:
  void drawEnds(Painter& painter);
  MapArt art_;
  std::vector<Sprite> tiles_;
  std::vector<Wind> winds_;  // of each
  Sprite cloud_;
  std::vector<Ref<Node>> points_;
  std::size_t region_ = std::size_t(-1);  // whose name is shown
  std::size_t share_ = 0;                 // stages of a region
  std::optional<int> named_;
  float cloudsFrom_ = 0;  // pixels
  LandTime time_;         // of the land: it stands still below windows
};

}  // namespace Game
