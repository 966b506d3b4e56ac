// Do the pieces, styles, colours and texts exist that a template names? Asked when it is loaded.
#include "engine/text/translate.h"
#include "engine/ui/pieces.h"

namespace engine {

// An empty name passes in silence, so a field that names no piece is no mistake.
static void checkPiece(const Component::Report& report, std::string_view field, const std::string& name) {
  if (!name.empty() && !pieceExists(name)) report(field, "there is no piece \"" + name + "\"");
}
static void checkTerm(const Component::Report& report, std::string_view field, const std::string& key) {
  if (!key.empty() && !findText(key)) report(field, "there is no text \"" + key + "\"");
}

void NineSlice::check(const Report& report) const { checkPiece(report, "piece", piece); }
void Button::check(const Report& report) const { checkPiece(report, "piece", piece); }
// The prefix keeps the name from ever being empty: "green" is looked up as "bar_fill_green", and
// even an empty colour is looked up, as "bar_fill_".
void ProgressBar::check(const Report& report) const { checkPiece(report, "colour", "bar_fill_" + colour); }
void Toggle::check(const Report& report) const {
  checkPiece(report, "on", on);
  checkPiece(report, "off", off);
}
// An empty colour passes, but the style has no such exception and must exist.
void Text::check(const Report& report) const {
  if (!textStyleExists(style)) report("style", "there is no text style \"" + style + "\"");
  if (!colour.empty() && !readColor(colour)) report("colour", "there is no colour \"" + colour + "\"");
}
// It replaces the check of Text, so it has to call that one, or style and colour would go
// unchecked.
void LocalizedText::check(const Report& report) const {
  Text::check(report);
  checkTerm(report, "term", term);
}
void Input::check(const Report& report) const {
  if (!textStyleExists(style)) report("style", "there is no text style \"" + style + "\"");
  checkTerm(report, "hint", hint);
}

}  // namespace engine
