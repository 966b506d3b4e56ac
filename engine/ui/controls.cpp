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
  float wanted = std::clamp((e.local.x - halfKnob) / std::max(1.f, node().box()->size.x - 2 * halfKnob), 0.f, 1.f);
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
static std::size_t countLetters(std::string_view text) {
  return std::size_t(std::count_if(text.begin(), text.end(), [](char c) { return (c & 0xC0) != 0x80; }));
}
static void dropLastLetter(std::string& text) {
  while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
  if (!text.empty()) text.pop_back();
}
bool Input::hasFocus() const { return interactable && selectedNode() == &node(); }
void Input::frame() {
  if (!hasFocus()) return;
  std::string before = text;
  text += input().typed();
  if (input().keyDown(Key::Backspace)) dropLastLetter(text);
  while (limit > 0 && countLetters(text) > std::size_t(limit)) dropLastLetter(text);
  if (text != before) onChange(*this, text);
  if (input().keyDown(Key::Enter)) onSubmit(*this, text);
}
void Input::draw(Painter& painter) {
  Rect all = node().box()->rect();
  drawPiece(painter, findPiece("field"), all);
  TextSpec spec{.style = &textStyle(text.empty() && !hasFocus() ? "quiet" : style),
                .align = Align::Left,
                .width = all.w - 28,
                .height = all.h};
  if (!text.empty()) spec.text = escapeRichText(text);
  else if (!hint.empty() && !hasFocus()) spec.text = translate(hint);
  block_.set(spec);
  painter.text(block_, {14, 0});
  if (!hasFocus() || std::fmod(clock().unscaledNow, 1) > 0.5) return;
  float end = text.empty() ? 0 : block_.size().x;  // the cursor
  painter.plain({16 + end, all.h / 2 - 12, 2, 24}, {textStyle(style).color});
}

// ---- PointerTrigger.
#define TELL(hook, signalName, action) \
  void PointerTrigger::hook {          \
    Ref<PointerTrigger> self = this;   \
    signalName.dispatch(e);            \
    if (self) action(*this, e);        \
  }
TELL(pressed(const TouchEvent& e), down, onDown)
TELL(released(const TouchEvent& e, bool), up, onUp)
TELL(dragBegan(const TouchEvent& e), beginDrag, onBeginDrag)
TELL(dragged(const TouchEvent& e), drag, onDrag)
TELL(dragEnded(const TouchEvent& e), endDrag, onEndDrag)
#undef TELL

}  // namespace engine
