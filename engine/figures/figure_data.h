#pragma once
// What all figures of a kind share: data/art/figures/<Id>/figure.json with its names looked up and its curves read.
// Figures keep only what they play; a pose is made when one is painted or asked for the place of a bone.
#include "engine/drawing/painter.h"
#include "engine/motion/curve.h"
#include "engine/motion/track.h"

namespace engine {

struct FigureBone {
  std::string name;
  int parent = -1;
  float x = 0, y = 0, rotation = 0, scale = 1;
};

struct FigureChannel {  // one curve of an animation
  enum Kind : std::uint8_t { X, Y, Turn, ScaleX, ScaleY, Alpha, Switch };
  Kind kind;
  int target;  // a bone, or a switch
  Curve curve;
};

struct FigurePart {  // a part that a skin has, in drawing order
  std::string name;
  int bone = 0;
  int switchAt = -1, switchValue = 0;  // drawn only while that switch has the value
  bool under = false;                  // a glow below all ink
  Rect ink, paint;                     // in the space of the bone; without width: nothing of that kind
  mutable Sprite inkSprite, paintSprite;
};

struct FigureSkin {
  std::string name;
  std::string atlas;              // "figures/Kai/set 1"
  std::vector<FigureBone> bones;  // parents first
  std::vector<FigurePart> parts;
  std::vector<std::shared_ptr<const std::vector<FigureChannel>>> channels;  // for each animation
  mutable bool hasSprites = false;                                          // they are looked up when first painted
  mutable std::vector<std::optional<Rect>> bounds;  // for each animation; the last is that of the resting figure
};

struct FigureAnimation {
  std::string name;
  float length = 0;
  std::vector<TrackEvent> events;
};

struct FigurePose {
  std::vector<Mat> bones;
  std::vector<int> switches;
  float alpha = 1, shadowX = 0;
  bool shows(const FigurePart& part) const {
    return part.switchAt < 0 || switches[std::size_t(part.switchAt)] == part.switchValue;
  }
};

struct FigureData {
  std::string id;
  float scale = 1, shadow = 0;
  bool facesLeft = false;
  std::vector<std::string> switches;
  std::vector<FigureAnimation> animations;  // in the data's order, as the skins
  std::vector<FigureSkin> skins;

  // Lives as long as the run; null, and logged once, when it cannot be read.
  static const FigureData* load(std::string_view id);
  static bool exists(std::string_view id);
  static std::vector<std::string> ids();

  int animation(std::string_view name) const;  // -1: none
  int skin(std::string_view name) const;
  // Good until the next call. Animation -1: at rest.
  const FigurePose& pose(const FigureSkin& skin, int animation, float time) const;
  // What it can cover while it plays that animation, shadow included.
  const Rect& bounds(const FigureSkin& skin, int animation) const;
};

}  // namespace engine
