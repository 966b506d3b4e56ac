#pragma once
// Takes the tags out of a text: what remains are plain letters, and who has which size and colour.
#include "engine/drawing/painter.h"
#include <optional>

namespace engine {

struct RichText {
  struct Part {             // up to the next part
    std::size_t begin = 0;  // byte of `plain`
    float size = 0;         // 0: that of the whole text; below 0: a share of it
    std::optional<Color> color;
    Sprite icon;  // stands for the one character of the part
    bool isIcon = false;
  };
  std::string plain;        // UTF-8, with U+FFFC where an icon stands
  std::vector<Part> parts;  // never empty, the first begins at 0
};
RichText readRichText(std::string_view text);

}  // namespace engine
