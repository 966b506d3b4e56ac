#pragma once
// Where things lie on a screen, as templates write it (docs/templates.md); ui/layout.h works it out.
#include "engine/basics/base.h"
#include <optional>

namespace engine {

enum class Align : std::uint8_t { Center, Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight };

struct Anchor {  // "center", "top-left" ...
  Align value = Align::Center;
  Anchor(Align align = Align::Center) : value(align) {}
  operator Align() const { return value; }
  Vec2 point() const;  // 0, 0.5 or 1 of the width and height
  static bool read(std::string_view text, Anchor& out);
  std::string write() const;
};
struct Extent {  // "96x100", "8,12", or "8" for both
  float x = 0, y = 0;
  static bool read(std::string_view text, Extent& out);
  std::string write() const;
};
struct Edges {  // "8" all, "8,4" sides and top and bottom, "8,4,8,10" left, top, right, bottom
  float left = 0, top = 0, right = 0, bottom = 0;
  static bool read(std::string_view text, Edges& out);
  std::string write() const;
};

class Arrangement;
class ScrollView;

// Place and size in the parent, from a template's `rect` (docs/templates.md).
struct Box {
  struct Axis {
    enum Mode : std::uint8_t { Fixed, Fill, Share, Content } mode = Fill;
    float anchor = 0.5f;          // 0, 0.5 or 1: that point of the object lies on that point of the parent
    float size = 0;               // Fixed: pixels; Share: 0 to 1 of the parent
    float before = 0, after = 0;  // Fill: distances from the parent's edges
    float offset = 0;             // else: from the anchor, positive to the right and down
  } x, y;
  std::optional<Edges> shrink;  // scaled down evenly when it does not fit the parent with these distances
  bool safe = false;            // keeps out of notches
  int order = 0;                // of a panel among those of its layer

  bool canvas = false;   // the root of screens: pixels of the screen itself
  bool blocked = false;  // takes all touches that hit something below it, and does nothing with them
  double news = -1;      // of a screen: when it last came, went, or showed something else

  // What layout made of it: the upper left corner in the parent, the size, and the factor of `shrink`.
  Vec2 at, size;
  float fit = 1;
  static bool read(std::string_view text, Box& out);
  Rect rect() const { return {0, 0, size.x, size.y}; }  // in own pixels

 private:
  friend class Layout;
  std::size_t known_ = 0;  // how many components the node had when these were looked for
  Arrangement* arrangement_ = nullptr;
  ScrollView* scroll_ = nullptr;
  class CanvasGroup* group_ = nullptr;
  class Button* button_ = nullptr;
  bool clips_ = false, lifted_ = false;
  std::uint32_t pass_ = 0;  // `content_` counts for this pass, and in that room
  Vec2 room_, content_;
  float length_ = 0;  // along the stack that it lies in
  float shown_ = 1;   // how large its pixels are on the screen, however it comes and goes
  bool comes_ = false;
};

// A part of a screen that has a size of its own: what "~" in a rect means.
class Sized {
 public:
  virtual ~Sized() = default;
  virtual std::optional<Vec2> naturalSize(Vec2 room) = 0;
};

}  // namespace engine
