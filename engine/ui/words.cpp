/*
 * Turns the fields of a text into a laid-out block, then paints or measures it. Both start from
 * spec(), which asks the virtual shown() for the words, so a translation goes the same way as
 * plain text. Each has its own block, so measuring leaves the one for painting alone.
 */
#include "engine/text/translate.h"
#include "engine/ui/canvases.h"
#include "engine/ui/layout.h"

namespace engine {

REGISTER(Text)
REGISTER(LocalizedText)

std::string Text::shown() { return text; }
TextSpec Text::spec() {
  TextSpec made{.text = shown()};
  bool off = isDrawnOff() && style.starts_with("button_");
  made.style = &textStyle(off ? "button_off" : style);
  constexpr float readable = 16;  // on the screen: what lies in smaller things is written larger, where there is room
  // At a scale of 0.5 a size of 20 becomes 16 / 0.5 = 32. The floor of 0.3 ends the raise at about
  // 53 and keeps a scale of zero from dividing.
  made.size = std::max(size > 0 ? size : made.style->size, readable / std::max(Layout::shown(node()), 0.3f));
  made.color = readColor(colour);
  made.align = align;
  made.wrap = wrap;
  made.smallest = min;
  made.reveal = reveal;
  return made;
}
const TextBlock& Text::block() {
  TextSpec made = spec();
  if (Box* box = node().box()) made.width = box->size.x, made.height = box->size.y;
  block_.set(made);
  return block_;
}
void Text::draw(Painter& painter) {
  const TextBlock& laid = block();
  Vec2 origin;
  if (!node().box()) origin = laid.size() * -0.5f;  // in the world its middle lies on the object's point
  painter.text(laid, origin);
}
std::optional<Vec2> Text::naturalSize(Vec2 room) {
  TextSpec made = spec();
  made.width = wrap ? room.x : 0;
  free_.set(made);
  Vec2 plain = free_.size();  // and room for the outline
  // Text without width gets no extra; 100 wide at size 50 gives 100 + 11 + 1 = 112.
  return Vec2{plain.x > 0 ? std::ceil(plain.x + 0.22f * made.size + 1) : 0, std::ceil(plain.y + 2)};
}

// ---- LocalizedText. The translation is kept until the term, its parameters or the language change.
std::string LocalizedText::shown() {
  if (term.empty()) return text;
  // The term is not empty here, so a term_ that languageChanged() has cleared differs from it and
  // forces a new lookup.
  if (term_ != term || params_ != params) {
    term_ = term;
    params_ = params;
    TextParams markers;
    for (auto pair : split(params, ';'))
      if (auto equals = pair.find('='); equals != pair.npos)
        markers.emplace_back(trim(pair.substr(0, equals)), pair.substr(equals + 1));
    translation_ = replaceAll(translate(term, markers), "[nl]", "\n");
  }
  return translation_;
}
void LocalizedText::set(std::string_view newText) {
  term.clear();
  text = newText;
}
// Rebuilds the whole list: STAGE set to 8 turns "STAGE=7;DAMAGE=12" into "STAGE=8;DAMAGE=12", and
// a name not yet in it goes to the end.
void LocalizedText::setParam(std::string_view name, std::string_view value) {
  std::string made;
  bool found = false;
  for (auto pair : split(params, ';')) {
    if (pair.empty()) continue;
    bool same = trim(pair.substr(0, pair.find('='))) == name;
    found |= same;
    if (!made.empty()) made += ';';
    made += same ? std::string(name) + "=" + std::string(value) : std::string(pair);
  }
  if (!found) made += (made.empty() ? "" : ";") + std::string(name) + "=" + std::string(value);
  params = made;
}
void LocalizedText::languageChanged() { term_.clear(); }

}  // namespace engine
