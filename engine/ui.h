#pragma once
// What screens are made of. Templates set the fields; code may change them at any time, the next layout and drawing follow.
// Layout runs once a frame, and at once when someone needs a size (layoutNow).
#include "engine/action.h"
#include "engine/camera.h"
#include "engine/effect.h"
#include "engine/figure.h"
#include "engine/template.h"
#include "engine/text.h"

namespace engine {

// Place and size in the parent, from a template's `rect` (docs/templates.md).
struct Box {
  struct Axis {
    enum Mode : std::uint8_t { Fixed, Fill, Share, Content } mode = Fill;
    float anchor = 0.5f;                  // 0, 0.5 or 1: that point of the object lies on that point of the parent
    float size = 0;                       // Fixed: pixels; Share: 0 to 1 of the parent
    float before = 0, after = 0;          // Fill: distances from the parent's edges
    float offset = 0;                     // else: from the anchor, positive to the right and down
  } x, y;
  float shrink[4] = {-1, -1, -1, -1};     // below 0: never scaled down
  bool safe = false;

  bool canvas = false;                    // the root of all screens of a scene: pixels of the screen itself

  // What layout made of it: the upper left corner in the parent, the size, and the factor of `shrink`.
  Vec2 at, size;
  float fit = 1;
  static bool read(std::string_view text, Box& out);
};
void layoutNow(Node& node);               // this one and all below, sizes from its parent

// ---- Pictures and text.
enum class Fit : std::uint8_t { inside, stretch, cover, native };
enum class ImageEffect : std::uint8_t { none, light, dark, grey };
class Image : public Component {
 public:
  PROPS(Image, Component)
  PROP(Sprite, sprite);
  PROP(Fit, fit) = Fit::inside;
  PROP(Color, colour);
  PROP(float, alpha) = 1;
  PROP(ImageEffect, effect) = ImageEffect::none;
  PROP(float, fill) = 1;
  PROP(bool, radial) = false;
  PROP(bool, flip) = false;
  PROP(bool, touch) = false;              // takes taps
  using AnchorPoint = std::optional<Vec2>;
  PROP(AnchorPoint, anchor);              // in the world: the pixel that lies on the object's point
  void draw(Painter& painter) override;
  std::optional<Rect> bounds() const override;
};
class NineSlice : public Component {
 public:
  PROPS(NineSlice, Component)
  PROP(std::string, piece);
  PROP(Color, colour);
  PROP(float, alpha) = 1;
  PROP(ImageEffect, effect) = ImageEffect::none;
  PROP(bool, touch) = true;
  void draw(Painter& painter) override;
};
class Text : public Component {
 public:
  PROPS(Text, Component)
  PROP(std::string, text);
  PROP(std::string, style) = "text";
  PROP(float, size) = 0;
  PROP(std::string, colour);              // "#rrggbb" or a name of the art's colours; "" = the style's
  PROP(Align, align) = Align::Center;
  PROP(bool, wrap) = false;
  PROP(float, min) = 16;
  PROP(int, reveal) = -1;
  void set(std::string_view newText) { text = newText; }
  const TextBlock& block();               // laid out for the current size
  virtual std::string shown();            // what is painted: the text, or its translation
  void draw(Painter& painter) override;
 private:
  TextBlock block_;
};
class LocalizedText : public Text {
 public:
  PROPS(LocalizedText, Text)
  PROP(std::string, term);                // "Table/term"
  PROP(std::string, params);              // "STAGE=7;DAMAGE=12"
  void setTerm(std::string_view newTerm) { term = newTerm; }
  void setParam(std::string_view name, std::string_view value);
  std::string shown() override;
};

// ---- What can be touched. Draw order is hit order; a press goes to the topmost that takes touches.
struct TouchEvent { Vec2 at, local, start; int id = 0; };   // pixels of the screen; of the node
class TouchTarget : public Component {
 public:
  PROPS(TouchTarget, Component)
  PROP(bool, interactable) = true;
  virtual bool takes(Vec2 /*local*/) const { return interactable; }
  virtual void pressed(const TouchEvent&) {}
  virtual void dragged(const TouchEvent&) {}
  virtual void released(const TouchEvent&, bool /*inside*/) {}
  virtual bool wantsDrag() const { return false; }          // else a scroll view around it takes over a drag
};
class Button : public TouchTarget {
 public:
  PROPS(Button, TouchTarget)
  PROP(Action, onClick);                  // the operation of the nearest controller above. Call it: onClick(*this)
  PROP(std::string, piece);               // finds _up, _down, _off
  PROP(std::string, sound) = "button_click";
  Signal<> clicked;                       // in addition to onClick; code adds listeners here
  virtual void click();                   // as if tapped
  void pressed(const TouchEvent& e) override;
  void released(const TouchEvent& e, bool inside) override;
  void draw(Painter& painter) override;
  bool isPressed() const { return down_; }
 protected:
  bool down_ = false;
};
class ProgressBar : public Component {
 public:
  PROPS(ProgressBar, Component)
  PROP(float, value) = 0;                 // 0 to 1
  PROP(std::string, colour) = "green";
  PROP(float, ghost) = 0;                 // a paler bar behind, for what was lost
  void glideTo(float target, float seconds);
  void draw(Painter& painter) override;
};
class Slider : public TouchTarget {
 public:
  PROPS(Slider, TouchTarget)
  PROP(float, value) = 0;
  PROP(ActionOf<float>, onChange);        // onChange(*this, value): the operation takes the value, or nothing
  Signal<float> changed;                  // by the player's hand only
  void pressed(const TouchEvent& e) override;
  void dragged(const TouchEvent& e) override;
  bool wantsDrag() const override { return true; }
  void draw(Painter& painter) override;
};
class Toggle : public TouchTarget {
 public:
  PROPS(Toggle, TouchTarget)
  PROP(bool, value) = false;
  PROP(std::string, on) = "toggle_on";
  PROP(std::string, off) = "toggle_off";
  PROP(ActionOf<bool>, onChange);
  Signal<bool> changed;
  void released(const TouchEvent& e, bool inside) override;
  void draw(Painter& painter) override;
};
class Input : public TouchTarget {
 public:
  PROPS(Input, TouchTarget)
  PROP(std::string, text);
  PROP(std::string, hint);
  PROP(int, limit) = 40;
  PROP(ActionOf<std::string>, onChange);
  PROP(ActionOf<std::string>, onSubmit);
  void released(const TouchEvent& e, bool inside) override;
  void frame() override;
  void draw(Painter& painter) override;
  bool hasFocus() const;
};
class PointerTrigger : public TouchTarget {
 public:
  PROPS(PointerTrigger, TouchTarget)
  PROP(ActionOf<TouchEvent>, onDown);
  PROP(ActionOf<TouchEvent>, onUp);
  PROP(ActionOf<TouchEvent>, onBeginDrag);
  PROP(ActionOf<TouchEvent>, onDrag);
  PROP(ActionOf<TouchEvent>, onEndDrag);
  Signal<const TouchEvent&> down, up, beginDrag, drag, endDrag;
  void pressed(const TouchEvent& e) override;
  void dragged(const TouchEvent& e) override;
  void released(const TouchEvent& e, bool inside) override;
  bool wantsDrag() const override { return true; }
 private:
  bool dragging_ = false;
};

// ---- Arrangement of children.
class Arrangement : public Component {
 public:
  PROPS(Arrangement, Component)
  PROP(std::string, gap) = "0";           // Grid: "8,12"
  PROP(std::string, pad) = "0";
  PROP(Align, align) = Align::Center;
  virtual void arrange() = 0;             // gives each child its place and size
  virtual Vec2 contentSize(float width) = 0;
};
class HorizontalStack : public Arrangement {
 public:
  PROPS(HorizontalStack, Arrangement)
  void arrange() override;
  Vec2 contentSize(float width) override;
};
class VerticalStack : public Arrangement {
 public:
  PROPS(VerticalStack, Arrangement)
  void arrange() override;
  Vec2 contentSize(float width) override;
};
class Grid : public Arrangement {
 public:
  PROPS(Grid, Arrangement)
  PROP(Vec2, cell) = {100, 100};          // "96x100" in templates
  PROP(int, columns) = 0;
  void arrange() override;
  Vec2 contentSize(float width) override;
};
enum class Direction : std::uint8_t { vertical, horizontal, both };
class ScrollView : public TouchTarget {
 public:
  PROPS(ScrollView, TouchTarget)
  PROP(Direction, direction) = Direction::vertical;
  PROP(ActionOf<Vec2>, onChange);
  Vec2 position;                          // how far the content has moved, in pixels
  Vec2 farthest() const;
  void scrollTo(Vec2 where, float seconds = 0);
  void show(Node& child, float seconds = 0);
  Signal<Vec2> moved;
  void pressed(const TouchEvent& e) override;
  void dragged(const TouchEvent& e) override;
  void released(const TouchEvent& e, bool inside) override;
  bool wantsDrag() const override { return true; }
  void frame() override;
 private:
  Vec2 speed_, from_;
  bool held_ = false;
};
class Clip : public Component {
 public:
  PROPS(Clip, Component)
};
class CanvasGroup : public Component {
 public:
  PROPS(CanvasGroup, Component)
  PROP(float, alpha) = 1;
  PROP(bool, input) = true;               // false: nothing below can be touched
};
class Rays : public Component {
 public:
  PROPS(Rays, Component)
  PROP(int, count) = 12;
  PROP(Color, colour);
  PROP(float, alpha) = 0.3f;
  PROP(float, speed) = 20;
  void draw(Painter& painter) override;
};
class Spin : public Component {
 public:
  PROPS(Spin, Component)
  PROP(float, speed) = 90;                // degrees a second, in real time
  void frame() override;
};

// ---- A list that makes rows only for what is in view. Rows are cells of the template with a component that shows one entry.
class TileList : public Component {
 public:
  PROPS(TileList, Component)
  PROP(Prefab, cell);
  void setCount(std::size_t entries, std::function<void(Node& row, std::size_t entry)> show);
  void refresh();                         // shows all visible rows anew
  void scrollToEntry(std::size_t entry, float seconds = 0.25f);
  void eachVisible(const std::function<void(Node& row, std::size_t entry)>& visit);
  void lateFrame() override;
 private:
  struct State;
  std::shared_ptr<State> state_;
};

// ---- For code that asks where things are.
bool isPointerOverUi(Vec2 at);            // does anything on a screen take a touch there?
std::vector<Node*> touchedAt(Vec2 at);    // from top to bottom
Vec2 screenPlace(const Node& node);       // the middle of a node, in pixels of the screen
void liftAbove(Node& node, int order);    // draws and touches it above everything of a lower order, wherever it stands
void restoreLift(Node& node);

}  // namespace engine
