#pragma once
// Drawing. Everything is a quad that shows a part of a few large textures, in the order in which it is painted, so that
// sprites, figures and text of a whole frame take few draw calls. Places are pixels of a 720-line screen, y down.
#include "engine/art/sprite.h"
#include "engine/globals/screen.h"

namespace engine {

void loadAtlas(std::string_view atlas);  // also "figures/Kai/set 1", "effects/slash", "fields/forest"
void unloadAtlases();                    // a scene ends: makes room when there is little

// How colours come out. All of it rides on the vertices and costs nothing.
struct Paint {
  Color color;                          // multiplied
  float grey = 0, white = 0, glow = 0;  // 0 to 1: without colour, all white (a hit), added to what lies below
};

class TextBlock;  // text/text.h

class Painter {
 public:
  Mat matrix;       // from the current node to the screen
  float alpha = 1;  // of the nodes above
  float grows = 1;  // to so many times its size, when it comes or goes: pictures are read as large as they will rest

  void sprite(const Sprite& sprite, const Rect& to, const Paint& paint = {});
  void sprite(const Sprite& sprite, const Rect& to, const Rect& part, const Paint& paint);  // part: 0 to 1 of the picture
  void spriteAt(const Sprite& sprite, Vec2 point, const Paint& paint = {});                 // its anchor on the point
  void radial(const Sprite& sprite, const Rect& to, float fill, const Paint& paint = {});   // clockwise from the top
  void nineSlice(const Sprite& sprite, const Rect& to, const float margin[4], const Paint& paint = {});
  void plain(const Rect& to, const Paint& paint);
  void ellipse(const Rect& to, const Paint& paint);
  void triangle(const Vec2 points[3], const Color colors[3], float glow = 0);
  void text(const TextBlock& text, Vec2 upperLeft, const Paint& paint = {});

  // Everything painted until the matching pop is cut to the rectangle (of the current matrix, upright).
  void pushClip(const Rect& to);
  void popClip();

  // Everything painted until the matching pop fades as one picture, so that nothing of its inside shows through.
  // The rectangle holds all of it.
  void pushGroup(const Rect& around, float groupAlpha);
  void popGroup();

  struct Batch;  // batch.h
  explicit Painter(Batch& batch) : batch_(batch) {}
  Batch& batch() { return batch_; }

 private:
  float enlarged() const;
  Batch& batch_;
  std::vector<Rect> clips_;
  struct Group {
    Mat matrix;
    float alpha, own;
    Rect clip, place;
    Vec2 to;
    bool isAside;
  };
  std::vector<Group> groups_;
};

}  // namespace engine
