#pragma once
// Text that is laid out once and painted often. Rich text: <color=#RRGGBB> <color=red> <size=N> <sprite name=…> \n;
// closing tags that match nothing are swallowed, and what is no tag is shown as it stands.
#include "engine/drawing/painter.h"
#include "engine/tree/box.h"
#include <optional>

namespace engine {

struct TextStyle {  // of data/art/ui/ui.json, by name
  std::string font;
  float size = 20, outline = 0;  // the outline as a share of the size
  float rim = 0;                 // a second one around it
  Color color, outlineColor, rimColor;
  std::optional<std::pair<Color, Color>> gradient;  // from top to bottom
};
const TextStyle& textStyle(std::string_view name);  // "text" when there is none of that name; lives on for ever
bool textStyleExists(std::string_view name);
std::optional<Color> readColor(std::string_view text);  // "#rrggbb", or one of "colours" in ui.json: gold, red
std::string escapeRichText(std::string_view foreign);   // for names that players and servers give

struct TextSpec {
  std::string text;
  const TextStyle* style = nullptr;
  float size = 0;  // 0: that of the style
  std::optional<Color> color;
  Align align = Align::Center;
  float width = 0, height = 0;  // room; 0 = as much as it needs
  bool wrap = false;
  float smallest = 16;  // too long a text shrinks down to this
  int reveal = -1;      // only the first letters; -1 = all
  bool operator==(const TextSpec&) const = default;
};

class TextBlock {
 public:
  void set(const TextSpec& spec);  // nothing happens when it is the same as before
  Vec2 size() const;               // the room it asks for, after shrinking
  int letters() const;             // blanks and icons count too
  float cursor(int before) const;  // where it stands behind so many letters; Arabic grows to the left
  int revealed() const { return spec_.reveal; }
  struct Layout;
  const Layout* layout() const { return layout_.get(); }

 private:
  TextSpec spec_;
  std::shared_ptr<const Layout> layout_;
};

// Letters are made for the pixels of the window: its height / 720. The window sets this when its size changes.
void setTextScale(float pixelsPerUnit);

}  // namespace engine
