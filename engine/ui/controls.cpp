/*
 * Turns touches and keys into changes of the controls, and draws them from named pieces. Slider,
 * Toggle and PointerTrigger first dispatch their signal and then call their own hook; a listener
 * may destroy the control, so a Ref is asked in between. Input works differently: a touch only
 * places its cursor, and frame() does the editing while its node is the selected one.
 */
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "engine/ui/pieces.h"
#include <algorithm>

namespace engine {

REGISTER(Button)
REGISTER(Slider)
REGISTER(Toggle)
REGISTER(Input)
REGISTER(PointerTrigger)

// ---- Button.
void Button::pressed(const TouchEvent&) { down_ = interactable; }
// The pressed look ends wherever the finger is lifted; a click also needs it inside, and a button
// that was usable both at the press and now.
void Button::released(const TouchEvent&, bool inside) {
  if (std::exchange(down_, false) && inside && interactable) click();
}
void Button::click() {
  if (!sound.empty()) engine::sound().play(sound);
  Ref<Button> self = this;  // its own listeners may destroy it
  clicked.dispatch();
  if (self && !isDying()) onClick(*this);
}
void Button::draw(Painter& painter) {
  if (piece.empty()) return;
  drawPiece(painter, findPiece(piece, looksOff() ? "_off" : down_ ? "_down" : "_up"), node().box()->rect());
}
std::optional<Vec2> Button::naturalSize(Vec2) {
  if (piece.empty()) return {};
  return findPiece(piece, "_up").plainSize();
}

// ---- Slider. The knob can be taken as a whole at the ends, too: the track keeps half of it away from them.
static constexpr float halfKnob = 17;
void Slider::pressed(const TouchEvent& e) { dragged(e); }
void Slider::dragged(const TouchEvent& e) {
  if (!interactable) return;
  // The knob's middle follows the finger. At a width of 234 the way is 200 long, so a touch at 67
  // gives (67 - 17) / 200 = 0.25. The lower limit of 1 keeps the division sound when the slider is
  // no wider than its knob.
  float wanted = std::clamp((e.local.x - halfKnob) / std::max(1.f, node().box()->size.x - 2 * halfKnob), 0.f, 1.f);
  // Dragging on beyond an end changes nothing, so listeners hear nothing.
  if (wanted == value) return;
  value = wanted;
  Ref<Slider> self = this;
  changed.dispatch(value);
  if (self) onChange(*this, value);
}
void Slider::draw(Painter& painter) {
  Vec2 size = node().box()->size;
  float length = size.x - 2 * halfKnob, way = length * std::clamp(value, 0.f, 1.f), middle = size.y / 2;
  drawPiece(painter, findPiece("slider_track"), {halfKnob, middle - 7, length, 14});
  drawPiece(painter, findPiece("slider_fill"), {halfKnob, middle - 7, std::max(16.f, way), 14});
  // The knob's left edge lies at `way`, which puts its middle at halfKnob + way, where the fill
  // ends.
  drawPiece(painter, findPiece("slider_knob"), {way, middle - halfKnob, 2 * halfKnob, 2 * halfKnob});
}

// ---- Toggle.
void Toggle::released(const TouchEvent&, bool inside) {
  if (!inside || !interactable) return;
  value = !value;
  sound().play("button_click");
  Ref<Toggle> self = this;
  changed.dispatch(value);
  if (self) onChange(*this, value);
}
void Toggle::draw(Painter& painter) { drawPiece(painter, findPiece(value ? on : off), node().box()->rect()); }

// ---- Input. The control that was touched last has the keyboard.
static constexpr float margin = 14;
// Counts the bytes of UTF-8 that begin a letter; those of the form 10xxxxxx only continue one.
// Accents that are code points of their own count separately.
static int countLetters(std::string_view text) {
  return int(std::count_if(text.begin(), text.end(), [](char c) { return (c & 0xC0) != 0x80; }));
}
// Steps back from the end, counting at first bytes, so the result never splits a letter. With "aé"
// and 1 it passes both bytes of the é and returns 1. Zero or less gives the end, too many give the
// beginning.
static std::size_t placeBefore(std::string_view text, int letters) {  // so many of them stand behind it
  std::size_t at = text.size();
  while (letters > 0 && at > 0)
    if ((text[--at] & 0xC0) != 0x80) letters--;
  return at;
}
bool Input::hasFocus() const { return interactable && selectedNode() == &node(); }
void Input::pressed(const TouchEvent& e) {  // the cursor goes where the finger points
  int letters = countLetters(text);
  // The cursor is kept as the number of letters behind it, so text inserted in front of it leaves
  // that number as it is.
  auto distance = [&](int behind) { return std::abs(margin + block_.cursor(letters - behind) - e.local.x); };
  behind_ = 0;
  for (int behind = 1; behind <= letters; behind++)
    if (distance(behind) < distance(behind_)) behind_ = behind;
  isChosen_ = false;
}
void Input::frame() {
  if (!hasFocus()) {
    behind_ = 0;
    isChosen_ = false;
    return;
  }
  auto isDown = [](Key key) { return input().keyDown(key); };
  std::string before = text;
  std::string_view typed = input().typed();
  bool edits = !typed.empty() || isDown(Key::Backspace) || isDown(Key::Delete);
  bool moves = isDown(Key::Left) || isDown(Key::Right) || isDown(Key::Home) || isDown(Key::End);
  // With the whole text chosen, any edit empties it first. Backspace then finds nothing more to
  // erase, and typed letters replace what was there.
  if (isChosen_ && edits) text.clear();
  isChosen_ = isDown(Key::All) || (isChosen_ && !edits && !moves);

  // Counted after the clearing, since the clamp of the cursor and the limit below depend on what
  // is left.
  int letters = countLetters(text);
  int back = isDown(Key::Left) - isDown(Key::Right);
  // If the end of the text lies left of its beginning, the arrow keys change their meaning.
  if (block_.cursor(letters) < block_.cursor(0)) back = -back;  // Arabic
  behind_ = std::clamp(behind_ + back, 0, letters);
  if (isDown(Key::Home)) behind_ = letters;
  if (isDown(Key::End)) behind_ = 0;
  // Only as many letters are taken as still fit. With a limit of 10, 8 present and 5 typed, 5 - 2
  // = 3 are cut off at the end.
  if (limit > 0) typed = typed.substr(0, placeBefore(typed, countLetters(typed) - std::max(0, limit - letters)));
  text.insert(placeBefore(text, behind_), typed);
  bool erasesNext = isDown(Key::Delete) && behind_ > 0;
  // Delete steps over the next letter and then erases like Backspace. Both keys in one frame erase
  // one letter.
  if (erasesNext) behind_--;
  if (erasesNext || isDown(Key::Backspace)) {
    // At the beginning of the text both places are 0, and nothing is erased.
    std::size_t from = placeBefore(text, behind_ + 1);
    text.erase(from, placeBefore(text, behind_) - from);
  }
  if (text != before) onChange(*this, text);
  if (isDown(Key::Enter)) onSubmit(*this, text);
}
void Input::draw(Painter& painter) {
  Rect all = node().box()->rect();
  drawPiece(painter, findPiece("field"), all);
  TextSpec spec{.style = &textStyle(text.empty() && !hasFocus() ? "quiet" : style),
                .align = Align::Left,
                .width = all.w - 2 * margin,
                .height = all.h};
  if (!text.empty()) spec.text = escapeRichText(text);
  else if (!hint.empty() && !hasFocus()) spec.text = translate(hint);
  block_.set(spec);
  Color color = textStyle(style).color;
  if (isChosen_) painter.plain({margin, all.h / 2 - 12, block_.size().x, 24}, {color.withAlpha(0.3f)});
  painter.text(block_, {margin, 0});
  // The cursor shows in the first half of each second of unscaled time.
  if (!hasFocus() || isChosen_ || std::fmod(clock().unscaledNow, 1) > 0.5) return;
  painter.plain({margin - 1 + block_.cursor(countLetters(text) - behind_), all.h / 2 - 12, 2, 24}, {color});
}

// ---- PointerTrigger.
#define TELL(hook, signalName, action) \
  void PointerTrigger::hook {          \
    Ref<PointerTrigger> self = this;   \
    signalName.dispatch(e);            \
    if (self) action(*this, e);        \
  }
// The macro's body uses the event by the name `e`, so each hook must call its parameter that.
TELL(pressed(const TouchEvent& e), down, onDown)
TELL(released(const TouchEvent& e, bool), up, onUp)
TELL(dragBegan(const TouchEvent& e), beginDrag, onBeginDrag)
TELL(dragged(const TouchEvent& e), drag, onDrag)
TELL(dragEnded(const TouchEvent& e), endDrag, onEndDrag)
#undef TELL

}  // namespace engine
