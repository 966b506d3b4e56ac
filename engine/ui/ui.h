#pragma once
// What screens are made of. Templates set the fields; code may change them at any time, the next layout and drawing follow.
// Layout runs once a frame, and at once when someone needs a size (layoutNow).
//   pictures, words, controls, scrolling   the components, by their kind; pieces has the pictures that they are made of
//   layout, painting, touches              what the loop does with all of them; canvases tells in which order they lie
//   template_checks                        whether the names in templates exist
// Windows, popups and panels, which are made of these, are in screens.h.
#include "engine/figures/effect.h"
#include "engine/figures/figure.h"
#include "engine/motion/tween.h"
#include "engine/templates/action.h"
#include "engine/templates/template.h"
#include "engine/text/text.h"
#include "engine/tree/box.h"
#include "engine/tree/camera.h"

namespace engine {

void layoutNow(Node& node);  // the whole screen that it lies on

// What can show a share from 0 to 1: bars, sliders, and pictures that fill.
class Gauge {
 public:
  virtual ~Gauge() = default;
  virtual float& shownShare() = 0;
};

// ---- Pictures and text.
enum class Fit : std::uint8_t { inside, stretch, cover, native };
enum class ImageEffect : std::uint8_t { none, light, dark, grey };
class Picture : public Component, public Sized {  // what Image and NineSlice share
 public:
  PROPS(Picture, Component)
  PROP(Color, colour);
  PROP(float, alpha) = 1;
  PROP(ImageEffect, effect) = ImageEffect::none;
  PROP(bool, touch) = false;  // takes taps
 protected:
  Paint paint() const;
};
class Image : public Picture, public Gauge {  // without a sprite: a plain area, unless its colour is white
 public:
  PROPS(Image, Picture)
  PROP(Sprite, sprite);
  PROP(Fit, fit) = Fit::inside;
  PROP(float, fill) = 1;
  PROP(bool, radial) = false;
  PROP(bool, flip) = false;
  using AnchorPoint = std::optional<Vec2>;
  PROP(AnchorPoint, anchor);  // in the world: the pixel that lies on the object's point
  Extent tiles{1, 1};         // how often the picture is repeated
  float& shownShare() override { return fill; }
  void draw(Painter& painter) override;
  std::optional<Rect> bounds() const override;
  std::optional<Vec2> naturalSize(Vec2 room) override;
};
class NineSlice : public Picture {
 public:
  PROPS(NineSlice, Picture)
  PROP(std::string, piece);
  NineSlice() { touch = true; }
  void draw(Painter& painter) override;
  std::optional<Vec2> naturalSize(Vec2 room) override;
  void check(const Report& report) const override;
};
class Text : public Component, public Sized {
 public:
  PROPS(Text, Component)
  PROP(std::string, text);
  PROP(std::string, style) = "text";
  PROP(float, size) = 0;
  PROP(std::string, colour);  // "#rrggbb" or a name of the art's colours; "" = the style's
  PROP(Anchor, align);
  PROP(bool, wrap) = false;
  PROP(float, min) = 16;
  PROP(int, reveal) = -1;
  virtual void set(std::string_view newText) { text = newText; }
  const TextBlock& block();  // laid out for the current size
  void check(const Report& report) const override;
  virtual std::string shown();  // what is painted: the text, or its translation
  void draw(Painter& painter) override;
  std::optional<Vec2> naturalSize(Vec2 room) override;

 private:
  TextSpec spec();
  TextBlock block_, free_;  // for the object's size, and for as much as it likes
};
class LocalizedText : public Text {
 public:
  PROPS(LocalizedText, Text)
  PROP(std::string, term);                      // "Table/term"
  PROP(std::string, params);                    // "STAGE=7;DAMAGE=12"
  void set(std::string_view newText) override;  // these very words, instead of the term
  void setTerm(std::string_view newTerm) { term = newTerm; }
  void setParam(std::string_view name, std::string_view value);
  std::string shown() override;
  void check(const Report& report) const override;
  void languageChanged() override;  // looks it up anew; code that changes the texts calls it, too
 private:
  std::string term_, params_, translation_;
};

// ---- What can be touched. Draw order is hit order; a press goes to the topmost that takes touches.
struct TouchEvent {
  Vec2 at, local, start;  // local: in pixels of the node; the others of the screen
  int id = 0;
  bool isLost = false;  // another program is in front: nobody let go
};

class TouchTarget : public Component {  // all of a node hear its touches
 public:
  PROPS(TouchTarget, Component)
  PROP(bool, interactable) = true;  // false: still in the way of what lies below
  virtual bool takes(Vec2 /*local*/) const { return true; }
  virtual void entered() {}  // the finger is over it: before pressed, and when it comes back
  virtual void left() {}     // it moved away, or after released
  virtual void pressed(const TouchEvent&) {}
  virtual void released(const TouchEvent&, bool /*inside*/) {}
  // the nearest one above the finger that says yes gets the drag
  virtual bool wantsDrag(Vec2 /*by*/) const { return false; }
  virtual void dragBegan(const TouchEvent&) {}  // once it has moved a little
  virtual void dragged(const TouchEvent&) {}
  virtual void dragEnded(const TouchEvent&) {}
};
class Button : public TouchTarget, public Sized {
 public:
  PROPS(Button, TouchTarget)
  PROP(Action, onClick);
  PROP(std::string, piece);      // finds _up, _down, _off; without: the children are the face
  PROP(std::string, sound);      // at a click
  PROP(bool, isSpent) = false;   // looks as if it could not be used; a tap says why
  PROP(bool, isCostly) = false;  // spends or takes away: after news, only a rested thumb is heard
  Signal<> clicked;              // in addition to onClick; code adds listeners here
  virtual void click();          // as if tapped
  void pressed(const TouchEvent& e) override;
  void released(const TouchEvent& e, bool inside) override;
  void disabled() override { down_ = false; }  // also under a finger
  void draw(Painter& painter) override;
  std::optional<Vec2> naturalSize(Vec2 room) override;
  void check(const Report& report) const override;
  bool isPressed() const { return down_; }
  bool looksOff() const { return !interactable || isSpent; }

 protected:
  bool down_ = false;
};
class ProgressBar : public Component, public Gauge {
 public:
  PROPS(ProgressBar, Component)
  PROP(float, value) = 0;  // 0 to 1
  PROP(std::string, colour) = "green";
  PROP(float, ghost) = 0;  // a paler bar behind, for what was lost
  float& shownShare() override { return value; }
  void glideTo(float target, float seconds);  // in game time
  void draw(Painter& painter) override;
  void check(const Report& report) const override;
};
class Slider : public TouchTarget, public Gauge {
 public:
  PROPS(Slider, TouchTarget)
  PROP(float, value) = 0;
  PROP(ActionOf<float>, onChange);
  Signal<float> changed;  // by the player's hand only
  float& shownShare() override { return value; }
  void pressed(const TouchEvent& e) override;
  void dragged(const TouchEvent& e) override;
  bool wantsDrag(Vec2 by) const override { return interactable && std::abs(by.x) >= std::abs(by.y); }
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
  void check(const Report& report) const override;
};
class Input : public TouchTarget {
 public:
  PROPS(Input, TouchTarget)
  PROP(std::string, text);
  PROP(std::string, style) = "text";
  PROP(std::string, hint);  // a term
  PROP(int, limit) = 40;    // letters
  PROP(ActionOf<std::string>, onChange);
  PROP(ActionOf<std::string>, onSubmit);  // the Enter key
  void frame() override;
  void pressed(const TouchEvent& e) override;
  void draw(Painter& painter) override;
  bool hasFocus() const;  // the control that was touched last has the keyboard
  void check(const Report& report) const override;

 private:
  TextBlock block_;
  int behind_ = 0;         // letters behind the cursor
  bool isChosen_ = false;  // the whole text: what is typed takes its place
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
  void released(const TouchEvent& e, bool inside) override;
  bool wantsDrag(Vec2) const override { return true; }
  void dragBegan(const TouchEvent& e) override;
  void dragged(const TouchEvent& e) override;
  void dragEnded(const TouchEvent& e) override;
};

// ---- Arrangement of children.
class Arrangement : public Component {
 public:
  PROPS(Arrangement, Component)
  PROP(Extent, gap);
  PROP(Edges, pad);
  PROP(Anchor, align);
  // Entries without an object, for lists that make rows only for what is in view: how many before the first child, and
  // how many there are in all (0 = as many as children).
  std::size_t skipped = 0, total = 0;
  virtual void arrange(Vec2 room) = 0;  // places each child
  virtual Vec2 contentSize(Vec2 room) = 0;
  virtual Rect entry(std::size_t place, Vec2 room) = 0;  // where that one lies; without children unknown, so empty
};
class Stack : public Arrangement {
 public:
  PROPS(Stack, Arrangement)
  void arrange(Vec2 room) override;
  Vec2 contentSize(Vec2 room) override;
  Rect entry(std::size_t place, Vec2 room) override;
  virtual bool isVertical() const = 0;

 private:
  // Answers where the last entry ends, also of those without an object.
  template <class F> float eachPlace(Vec2 room, bool free, F&& visit);
};
class HorizontalStack : public Stack {
 public:
  PROPS(HorizontalStack, Stack)
  bool isVertical() const override { return false; }
};
class VerticalStack : public Stack {
 public:
  PROPS(VerticalStack, Stack)
  bool isVertical() const override { return true; }
};
class Grid : public Arrangement, public Sized {  // that of its cells
 public:
  PROPS(Grid, Arrangement)
  PROP(Extent, cell) = { 100, 100 };
  PROP(int, columns) = 0;       // 0 = as many as fit
  PROP(bool, centred) = false;  // the last row, when it is not full
  void arrange(Vec2 room) override;
  Vec2 contentSize(Vec2 room) override;
  std::optional<Vec2> naturalSize(Vec2 room) override { return contentSize(room); }
  Rect entry(std::size_t place, Vec2 room) override;

 private:
  std::size_t columnsIn(float width) const;
};
enum class Direction : std::uint8_t { vertical, horizontal, both };
class ScrollView : public TouchTarget {
 public:
  PROPS(ScrollView, TouchTarget)
  PROP(Direction, direction) = Direction::vertical;
  PROP(ActionOf<Vec2>, onChange);  // with the share of the way, 0 to 1
  Vec2 position;                   // how far the content has moved, in pixels
  Vec2 farthest() const { return reach_; }
  Vec2 share() const;                            // 0 to 1 of the way
  void scrollTo(Vec2 where, float seconds = 0);  // in real time
  void show(Node& child, float seconds = 0);     // as far as needed
  bool isFlying() const;                         // a finger has flung it, and it is still too fast to tap what lies in it
  Signal<Vec2> moved;                            // with the position
  void pressed(const TouchEvent& e) override;
  bool wantsDrag(Vec2 by) const override;
  void dragBegan(const TouchEvent& e) override;
  void dragged(const TouchEvent& e) override;
  void dragEnded(const TouchEvent& e) override;
  void frame() override;
  void disabled() override;

 private:
  friend class Layout;
  void move(Vec2 to);
  void settle(Vec2 reach);  // the layout tells how far it goes
  Vec2 along(Vec2 by) const;
  Vec2 reach_, speed_, last_, told_;
  double lastTime_ = 0;  // of the finger's last movement; before that, of its coming
  bool held_ = false, isFlung_ = false;
  TweenHandle glide_;
};
class Clip : public Component {
 public:
  PROPS(Clip, Component)
};
class CanvasGroup : public Component {
 public:
  PROPS(CanvasGroup, Component)
  PROP(float, alpha) = 1;
  PROP(bool, input) = true;  // false: nothing below can be touched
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
  PROP(float, speed) = 90;  // degrees a second, in real time
  void frame() override;
};

// ---- A list that makes rows only for what is in view. Stands on the ScrollView; below it `itemList` with a stack or grid.
class TileList : public Component {
 public:
  PROPS(TileList, Component)
  PROP(Ref<Node>, itemList);
  PROP(Prefab, itemTemplate);
  // `show` fills a row for an entry. Rows are used again, so it must set all that differs.
  void setCount(std::size_t entries, std::function<void(Node& row, std::size_t entry)> show);
  std::size_t count() const { return count_; }
  Signal<std::size_t> tapped;  // with the entry whose row was tapped, when rows have a button
  void refresh();              // shows all visible rows anew
  void scrollToStart();
  void scrollToEntry(std::size_t entry, float seconds = 0.25f);
  void eachVisible(const std::function<void(Node& row, std::size_t entry)>& visit);
  void lateFrame() override;

 private:
  void update(bool anew);
  Ref<Node> makeRow();
  std::function<void(Node&, std::size_t)> show_;
  std::vector<Ref<Node>> rows_;  // of the entries from first_ on
  std::size_t count_ = 0, first_ = 0;
};

// ---- Screens lie on canvases. All of them, and what is lifted, share one scale of orders (screens.h tells the layers).
void addCanvas(Node& node, int order);  // makes the node the root of screens
void liftAbove(Node& node, int order);  // draws and touches it above everything of a lower order, wherever it stands
void restoreLift(Node& node);

// ---- For code that asks where things are.
bool isPointerOverUi(Vec2 at);          // does anything on a screen take a touch there?
std::vector<Node*> touchedAt(Vec2 at);  // what takes touches there, from top to bottom
Vec2 screenPlace(const Node& node);     // the middle of a node, in pixels of the screen
Node* selectedNode();                   // the control that was touched last; null after a touch elsewhere
void selectNode(Node& node);            // as if it had been touched: a text field gets the keyboard

}  // namespace engine
