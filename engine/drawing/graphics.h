#pragma once
// The graphics driver (OpenGL ES): it holds all pixels, and paints frames. All of it needs a context, and is gone with that.
#include "engine/drawing/shaders.h"
#include "engine/drawing/textures.h"

namespace engine {

class Graphics {
 public:
  explicit Graphics(bool isSoftware);
  void bring(const Frame& frame, Pictures& pictures, const KeptPictures& kept);  // what is new, before a frame shows it
  // With changes only their places are painted, over the frame before.
  void paint(const Frame& frame, const Viewport& to, const Changes* changes);
  // What has been the same for some frames, from the first quad on, is painted once into a picture of its own, the base, if
  // that takes long: a map below a window, say. Tell how much is still the same whenever a frame was compared.
  void endBase(std::size_t still) {
    if (still < base_.quads) base_ = {};
  }

 private:
  struct Canvas;
  struct Base {
    Viewport to{};
    std::size_t quads = 0;         // that it shows; 0: there is none
    std::size_t still = SIZE_MAX;  // in all of the last frames
    int frames = 0;
    bool isPainted = false;
  };
  void finish() const;
  void loadCorners(const Frame& frame, bool isTurned);
  void useAll() const;
  bool chooseBase(const Frame& frame, const Viewport& to, std::size_t still);
  void begin(const Canvas& canvas) const;
  void paintKept(const Frame& frame);
  void paintAside(const Canvas& canvas);
  void paintBase(const Canvas& canvas);
  void paintPlace(const Canvas& canvas, const Rect& place, std::size_t from, std::size_t until);
  void paintAroundCover(const Canvas& canvas, const Rect& place, std::size_t from, std::size_t until);
  void paintStretch(const Canvas& canvas, std::size_t stretch, const Rect& clip, std::size_t from = 0,
                    std::size_t until = SIZE_MAX);

  bool isSoftware_, isNew_ = true;
  Shaders shaders_;
  Textures textures_;
  Base base_;
  GLuint array_ = 0, corners_ = 0, order_ = 0;
  std::size_t ordered_ = 0;  // quads
};

}  // namespace engine
