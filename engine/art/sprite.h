#pragma once
// A picture of the baked art: "atlas/name", or any name that only one atlas has. Sizes are known without a window;
// pixels are loaded with the atlas (loadAtlas), or when it is first painted.
#include "engine/basics/base.h"

namespace engine {

class Sprite {
 public:
  struct Cell;  // atlas.h
  Sprite() = default;
  explicit Sprite(const Cell* cell) : cell_(cell) {}
  static Sprite find(std::string_view name);  // empty, and logged once, when there is none
  static bool exists(std::string_view name);
  static bool read(std::string_view text, Sprite& out);
  std::string write() const;
  explicit operator bool() const { return cell_ != nullptr; }
  bool operator==(const Sprite&) const = default;
  Vec2 size() const;    // as drawn by default
  Vec2 anchor() const;  // the pixel that lies on an object's point; the middle unless the art says otherwise
  const Cell* cell() const { return cell_; }

 private:
  const Cell* cell_ = nullptr;
};

}  // namespace engine
