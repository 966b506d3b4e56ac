/*
 * Loads the picture data of a difficulty, places a node for each stage and paints the land around
 * them. Show must come first, for it fills the tiles, the points and the border of the closed
 * regions that the rest reads. After that lateFrame moves the land's time on and signals which
 * region is in view, and draw paints from the ground up to the clouds. Painting counts in pixels
 * with y downwards from the middle, while nodes stand in units with y upwards, hence the factors
 * of Node::unit.
 */
#include "game/home/stage_map.h"
#include "engine/figures/figure.h"
#include "engine/globals/time.h"
#include "engine/tree/camera.h"
#include "engine/ui/screens.h"
#include "game/save/game_data.h"

namespace Game {
REGISTER(StageMap)
REGISTER(RegionName)

static constexpr float halfHeight = Screen::height / 2;

void StageMap::Show(DifficultyType difficulty) {
  art_ = readArt<MapArt>("fields/maps/" + lower(wordOf(difficulty)) + ".json");
  tiles_.clear();
  winds_.clear();
  for (auto& tile : art_.tiles) {
    // tiles_ grows by one in each round, so its size is the number of this tile: with tiles 1000
    // wide, the third covers 2000 to 3000. A tree belongs to the tile in which its x lies, and is
    // kept relative to that tile's left edge.
    float left = art_.tile_size[0] * float(tiles_.size()), right = left + art_.tile_size[0];
    tiles_.push_back(Sprite::find("fields/maps/" + tile));
    std::vector<Wind::Tree> trees;
    for (auto [x, foot, half] : art_.trees)
      if (x >= left && x < right) trees.push_back({x - left, foot, half});
    winds_.emplace_back().plant(trees, {}, {art_.tile_size[0], art_.tile_size[1]});
  }
  cloud_ = Sprite::find("fields/maps/cloud");

  // Points are added but not taken away or made anew, so that markers standing on them survive a
  // change of difficulty and move along.
  for (std::size_t i = points_.size(); i < art_.stages.size(); i++)
    points_.push_back(&node().addChild("stage_point_" + std::to_string(i)));
  for (auto& stage : art_.stages)
    if (Node* point = Point(stage.stage - 1)) point->position = Vec2{stage.x, halfHeight - stage.y} * (1 / Node::unit);

  // The regions share the stages evenly.
  auto& stages = player().AdventurePrefs->GetStages(int(difficulty));
  std::size_t regions = art_.regions.size(), open = 1;
  share_ = regions ? stages.size() / regions : 0;
  named_.reset();
  // The last stage that is not locked decides. With 20 stages in 4 regions share_ is 5; if that
  // stage has index 7, open is 7 / 5 + 1 = 2, and clouds begin at regions[2]. When all are open
  // they begin at the map's end, so none is drawn.
  for (std::size_t i = 0; i < stages.size() && share_; i++)
    if (stages[i].Status != StageLocked) open = i / share_ + 1;
  cloudsFrom_ = open < regions ? art_.regions[open].x : width() * Node::unit;
}
Node* StageMap::Point(int stageId) const {
  return stageId >= 0 && std::size_t(stageId) < points_.size() ? points_[std::size_t(stageId)].get() : nullptr;
}
bool StageMap::isBoss(int stageId) const {
  for (auto& stage : art_.stages)
    if (stage.stage == stageId + 1) return stage.boss;
  return false;
}
float StageMap::width() const { return art_.tile_size[0] * float(tiles_.size()) / Node::unit; }

void RegionName::created() {
  signal<RegionSignal>().add(
      this, [this](std::size_t region) { regionName->setTerm("Common/name_map_" + std::to_string(region)); });
}
// The warden on the map and in his picture: below an open window nothing moves, and then nothing is painted.
class RestsBelowWindows : public Component {
 public:
  PROPS(RestsBelowWindows, Component)
  void frame() override { node().need<Figure>().speed = ScreenFrame::current()->currentWindow() ? 0 : 1; }
};
REGISTER(RestsBelowWindows)

void StageMap::lateFrame() {
  if (!ScreenFrame::current()->currentWindow()) time_ += clock().unscaledDelta;
  float middle = (viewedWorld().center().x - node().worldPosition().x) * Node::unit;
  std::size_t now = 0;
  // Stages left over from the division count to the last region: with 22 stages in 4 regions,
  // stage 21 would give 4 and is held at 3. share_ is above 0 only when there are regions, so
  // size() - 1 cannot wrap around.
  if (named_ && share_) now = std::min(std::size_t(*named_) / share_, art_.regions.size() - 1);
  else
    while (now + 1 < art_.regions.size() && art_.regions[now + 1].x <= middle) ++now;
  // region_ starts with a value that no region has, so the first frame signals, too; later only a
  // change does.
  if (std::exchange(region_, now) != now) signal<RegionSignal>().dispatch(now);
}

void StageMap::draw(Painter& painter) {
  // Only the horizontal extent is compared, which is why river and smoke below can pass a height
  // of 1.
  auto isSeen = [&](const Rect& r) {
    Rect shown = painter.matrix.bounds(r);
    return shown.x < screen().width && shown.x + shown.w > 0;
  };
  for (std::size_t i = 0; i < tiles_.size(); i++) {
    Rect place{art_.tile_size[0] * float(i), -halfHeight, art_.tile_size[0], art_.tile_size[1]};
    if (!isSeen(place)) continue;
    winds_[i].paint(painter, tiles_[i], place, time_, true);
    if (i < art_.regions.size()) paintAir(painter, art_.regions[i].name, place, 0.75f, time_);
  }
  for (auto& river : art_.rivers)
    if (isSeen({river.front()[0] - 100, 0, 200, 1})) paintStream(painter, river, {0, -halfHeight}, time_);
  if (Vec2 crater{art_.smoke[0], art_.smoke[1] - halfHeight}; isSeen({crater.x - 60, 0, 120, 1}))
    paintSmoke(painter, crater, time_);
  paintCloudShadows(painter, {0, -halfHeight, width() * Node::unit, Screen::height}, time_);
  drawEnds(painter);
  // They keep clear of the road's middle, so that one sees where it leads.
  constexpr float gap = 190;
  Vec2 size = cloud_.size();
  for (int i = 0; cloudsFrom_ + gap * float(i) < width() * Node::unit; i++) {
    float drift = 14 * std::sin(time_ * 0.4f + float(i) * 1.7f), x = cloudsFrom_ + gap * float(i) + drift;
    // Size and height hang on i alone, so each cloud keeps its shape, from 0.9 to 1.6 times the
    // sprite; only drift changes with time.
    float grown = 1.25f + 0.35f * std::sin(float(i) * 2.3f);
    for (float y : {-halfHeight + 40 + 50 * std::sin(float(i) * 1.3f), halfHeight - 60 + 50 * std::sin(float(i) * 0.9f)}) {
      Rect place{x, y - size.y * grown / 2, size.x * grown, size.y * grown};
      if (isSeen(place)) painter.sprite(cloud_, place, {.color = {1, 1, 1, 0.94f}});
    }
  }
}
void StageMap::drawEnds(Painter& painter) {
  if (tiles_.empty()) return;
  constexpr float strip = beyond * Node::unit;
  float end = width() * Node::unit, wide = art_.tile_size[0];
  Mat before = painter.matrix;
  for (bool isLeft : {true, false}) {  // the country goes on as in a mirror
    float edge = isLeft ? 0 : end;
    // Flips x around the edge: what is painted at 100 on the left lands at -100. So the left strip
    // shows the first 300 pixels of the first tile, and the right one the last 300 of the last
    // tile.
    painter.matrix = before * Mat::translate(edge, 0) * Mat::scale(-1, 1);
    Rect part = isLeft ? Rect{0, 0, strip / wide, 1} : Rect{1 - strip / wide, 0, strip / wide, 1};
    painter.sprite(isLeft ? tiles_.front() : tiles_.back(), {isLeft ? 0 : -strip, -halfHeight, strip, art_.tile_size[1]},
                   part, {});
    painter.matrix = before;
    // Without a gap, for the castle's image must stay hidden; the castle itself begins 50 pixels from the edge.
    for (int i : {1, 3, 5, 0, 2, 4, 6}) {  // every other one lies whole before its neighbours
      Vec2 size = cloud_.size() * (1.65f + 0.25f * std::sin(float(i) * 2.3f));
      // Even clouds reach further into the map than odd ones, 30 pixels against 8, and each sways
      // by 12. So rim is 42 at most and stays short of the castle.
      float rim = (i % 2 ? 8.f : 30.f) + 12 * std::sin(float(i) * 2.1f + time_ * 0.3f), middle = rim - size.x * 0.43f;
      float x = edge + (isLeft ? middle : -middle), y = -halfHeight + Screen::height * float(i) / 6;
      painter.sprite(cloud_, {x - size.x / 2, y - size.y / 2, size.x, size.y}, {});
    }
  }
}
std::optional<Rect> StageMap::bounds() const {
  constexpr float strip = beyond * Node::unit;
  return Rect{-strip, -halfHeight, width() * Node::unit + 2 * strip, Screen::height};
}

}  // namespace Game
