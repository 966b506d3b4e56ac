/*
 * Slides and zooms the camera over the stage map. firstFrame sets the map and the zoom before
 * chooseMap picks a difficulty and brings its stage into view. From then on frame reads touches
 * and wheel: it zooms, then either stops the map, lets it glide or drags it. Both the drag and the
 * jump to a stage end in place, which keeps the view within the map and its strips.
 */
#include "game/home/map_drag_zoom.h"
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/ui/screens.h"
#include "game/save/game_data.h"

namespace Game {
REGISTER(MapDragZoom)

void MapDragZoom::firstFrame() {
  _scrollMap->node().setWorldPosition(_anchorLeftCenter->worldPosition());
  cam->size = farthest();
  chooseMap();
}
void MapDragZoom::chooseMap() {
  auto& adventure = *player().AdventurePrefs;
  auto isWon = [&](int map) {
    for (auto& stage : adventure.GetStages(map))
      if (stage.Status != StageWon) return false;
    return true;
  };
  int current = 0;
  // A later map that is won outweighs an earlier one that is not: with only map 1 won, current is
  // 2.
  for (int map = 0; map < PrefsV1::AdventurePrefs::MaxMapId(); map++)
    if (isWon(map)) current = map + 1;
  const PrefsV1::StagePrefs* last = nullptr;
  for (auto& stage : adventure.GetStages(current))
    if (stage.Status == StageOpen) last = &stage;
  if (last) adventure.CurrentDifficulty = DifficultyType(current);

  _scrollMap->Show(adventure.CurrentDifficulty);
  SetDragAtBegin(last ? last->Id : std::max(0, adventure.CurrentStageId - 1));  // all won: where the last fight was
}

void MapDragZoom::SetDragAtBegin(int stageId) {
  Node* point = _scrollMap->Point(stageId);
  constexpr float nextFive = 802;  // pixels from that stage to the right edge: the five behind it, and the buttons
  // How far from the left edge the stage comes to stand. 1280 pixels give min(320, 478) = 320,
  // 1000 give min(250, 198) = 198.
  float pixel = viewedWorld().w / screen().width, left = std::min(screen().width / 4, screen().width - nextFive);
  if (_scrollMap->isBoss(stageId)) left = std::max(left, 184.f);  // there the warden stands on the left of the stone
  place((point ? point->worldPosition().x : 0) + (screen().width / 2 - left) * pixel);
  _scrollMap->nameRegionOf(stageId);  // most of what is seen lies behind it, often in the next region
  inertia_ = 0;
  wasDown = false;
}
void MapDragZoom::place(float x) {  // the window may have changed its shape
  node().position.y = _scrollMap->node().worldPosition().y - viewedWorld().h * bottomBar / Screen::height / 2;
  float half = viewedWorld().w / 2, from = _scrollMap->node().worldPosition().x + half - StageMap::beyond;
  // A view wider than map and strips would put the upper limit below the lower one, which
  // std::clamp does not allow; std::max then pins the view to from.
  node().position.x = std::clamp(x, from, std::max(from, from + _scrollMap->width() + 2 * (StageMap::beyond - half)));
}

float MapDragZoom::farthest() const { return _scrollMap->height() / 2 * Screen::height / (Screen::height - bottomBar); }
void MapDragZoom::zoom(float pixels) {
  if (pixels != 0) cam->size = std::clamp(cam->size + pixels * touchZoomSpeed, minSize, std::min(maxSize, farthest()));
}

void MapDragZoom::frame() {
  auto& touches = input().touches();
  bool isCovered = ScreenFrame::current() && ScreenFrame::current()->currentWindow();
  float apart = touches.size() == 2 && !isCovered ? (touches[0].at - touches[1].at).length() : 0;
  // Needs two fingers in the last frame, too, or the first touch of the second would make the zoom
  // leap.
  if (apart > 0 && apart_ > 0) zoom(apart_ - apart);
  apart_ = apart;
  if (!isCovered) zoom(input().wheel().y);

  const Touch* touch = touches.size() == 1 && touches[0].phase != Touch::Ended ? &touches[0] : nullptr;
  if (touches.empty()) grabbed_ = -1;
  bool isBlocked = isCovered || (touch && touch->overUi && touch->id != grabbed_) || touches.size() > 1;
  if (isBlocked) {
    inertia_ = 0;
    wasDown = false;
    return place(node().position.x);
  }
  float frames = clock().unscaledDelta * 60;
  if (!touch) {
    wasDown = false;
    // The power makes the glide independent of the frame rate: at 30 frames a second, frames is 2
    // and the divisor 1.12 * 1.12.
    inertia_ /= std::pow(inertiaDampingVal, frames);
    if (std::abs(inertia_) < 0.005f) inertia_ = 0;
    return place(node().position.x + inertia_ * frames);
  }
  float under = screenToWorld(touch->at).x;
  if (!std::exchange(wasDown, true)) {
    originalWS = under;
    inertia_ = 0;
    isMoving_ = false;
    return;
  }
  constexpr float tremble = 0.15f;
  // originalWS stays as it was: once the camera has moved by step, the same finger lies over the
  // grabbed point again.
  float step = originalWS - under;
  isMoving_ |= std::abs(step) > tremble;
  if (!isMoving_) return;
  _scrollMap->nameRegionOf({});
  inertia_ = frames > 0 ? step / frames : 0;
  place(node().position.x + step);
}

}  // namespace Game
