#pragma once
// What moves in the painted land of battles and of the map: trees and grass in the wind, water, and what is in the air.
// Everything follows from the time that is given: who stops it has a still picture.
#include "engine/drawing/painter.h"
#include "engine/types/fields.h"
#include "game/prelude.h"

namespace Game {

template <class T> T readArt(const std::string& file) {  // below data/art
  std::string text;
  if (!readFile(dataPath("art/" + file), text)) fail(file + " cannot be read");
  return fromJson<T>(text);
}

using Spot = std::array<float, 2>;

// Seconds of the land, in steps: 30 of them each second are enough for trees. The frames between paint nothing of it anew.
class LandTime {
 public:
  void operator+=(float seconds) { passed_ += seconds; }
  operator float() const { return float(std::floor(passed_ * 30 + 0.01) / 30); }

 private:
  double passed_ = 0;
};

class Wind {  // paints one picture, and sways what stands in it
 public:
  using Tree = std::array<float, 3>;  // the middle of its shadow, and half the shadow's width
  void plant(const std::vector<Tree>& trees, const std::vector<Spot>& grass, Vec2 size);
  void paint(Painter& painter, const Sprite& picture, const Rect& to, float time, bool isGusty) const;

 private:
  struct Joint {
    float x, reach;  // how far it may be moved, in pixels
  };
  struct Row {
    float y;
    std::vector<Joint> joints;
  };
  std::vector<Row> rows_;
  std::vector<Spot> grass_;
  Vec2 size_;
};

// Leaves, fireflies and the like, by the name of the region; nothing where nothing is known to fly.
void paintAir(Painter& painter, std::string_view region, const Rect& over, float scale, float time);
void paintGlints(Painter& painter, const std::vector<Spot>& water, const Rect& to, float time);  // now here, now there
void paintStream(Painter& painter, const std::vector<Spot>& course, Vec2 corner, float time);  // ripples that drift along it
void paintSmoke(Painter& painter, Vec2 crater, float time);
void paintHedge(Painter& painter, const Sprite& picture, const Rect& to, float time);  // as a whole, in the wind
void paintCloudShadows(Painter& painter, const Rect& over, float time);

}  // namespace Game
