/*
 * Reads named text styles and colours from ui.json and keeps a text's layout between changes.
 * TextStyles is filled once, at the first lookup, and textStyle, textStyleExists and readColor
 * search it. TextBlock::set calls layOut for the first text and when something besides the reveal
 * differs; size(), letters() and cursor() read that layout and give zeros before there is one.
 */
#include "engine/text/text.h"
#include "engine/text/text_layout.h"
#include "engine/types/fields.h"
#include <algorithm>

namespace engine {
namespace {

struct StyleRecord {  // as ui.json writes it
  std::string font = "Dosis ExtraBold";
  float size = 20, outline = 0, rim = 0;
  Color colour, outline_colour, rim_colour;
  std::vector<Color> gradient;
};
struct UiTexts {
  std::map<std::string, StyleRecord> text;
  std::map<std::string, Color> colours;
};

struct TextStyles {
  std::map<std::string, TextStyle, std::less<>> styles;
  std::map<std::string, Color, std::less<>> colors;

  TextStyles() {
    // Entered before the file is read, because textStyle falls back on it without checking that it
    // is there.
    styles["text"];
    contained("text styles", [this] {
      std::string text;
      if (!readFile(dataPath("art/ui/ui.json"), text)) fail("ui.json is missing");
      auto ui = fromJson<UiTexts>(text);
      for (auto& [name, r] : ui.text) {
        TextStyle style{r.font, r.size, r.outline, r.rim, r.colour, r.outline_colour, r.rim_colour, {}};
        if (r.gradient.size() == 2) style.gradient = {r.gradient[0], r.gradient[1]};
        styles[name] = style;
      }
      for (auto& [name, color] : ui.colours) colors[name] = color;
    });
  }
  static const TextStyles& all() {
    static const TextStyles styles;
    return styles;
  }
};

}  // namespace

const TextStyle& textStyle(std::string_view name) {
  const auto& styles = TextStyles::all().styles;
  auto found = styles.find(name);
  if (found != styles.end()) return found->second;
  logOnce(LogLevel::Warning, "no text style \"" + std::string(name) + '"');
  return styles.find("text")->second;
}

bool textStyleExists(std::string_view name) { return TextStyles::all().styles.contains(name); }

std::optional<Color> readColor(std::string_view text) {
  if (Color color; Color::read(text, color)) return color;
  const auto& colors = TextStyles::all().colors;
  auto found = colors.find(text);
  return found == colors.end() ? std::nullopt : std::optional(found->second);
}

void TextBlock::set(const TextSpec& spec) {
  spec_.reveal = spec.reveal;  // letters coming in one by one need no new layout
  if (layout_ && spec_ == spec) return;
  spec_ = spec;
  if (!spec_.style) spec_.style = &textStyle("text");
  layout_ = layOut(spec_);
  // The layout was made with the default style, but the spec gets its null back: otherwise the
  // same spec would differ at the next call and be laid out again.
  spec_.style = spec.style;
}

Vec2 TextBlock::size() const { return layout_ ? layout_->size : Vec2{}; }
int TextBlock::letters() const { return layout_ ? layout_->letters : 0; }
float TextBlock::cursor(int before) const {
  if (!layout_) return 0;
  float x = layout_->size.x;
  // For a right-to-left line that opens with "12", the digits at x 30 and 38, cursor(1) gives 38,
  // the edge between them; the minimum alone would give 30.
  std::optional<float> last, next;
  for (auto& letter : layout_->glyphs) {
    // From left to right this finds the left edge of the letters still to come, from right to left
    // that of those already passed; without such letters it stays at the layout's width.
    if ((letter.number < before) == layout_->rightToLeft) x = std::min(x, letter.x);
    if (letter.number == before - 1) last = letter.x;
    if (letter.number == before) next = letter.x;
  }
  // Latin words and numbers among Arabic ones, and the other way round, run against the line.
  return last && next && (*next > *last) == layout_->rightToLeft ? std::max(*last, *next) : x;
}

}  // namespace engine
