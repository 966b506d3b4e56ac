#pragma once
// Gives the boxes of a tree their places, from top to bottom in one pass. "~" sizes are measured from below, once a pass.
#include "engine/ui/ui.h"

namespace engine {

class Layout {
 public:
  static void run(Node& root);                  // the root of screens, or a part of one in the world
  static void place(Node& child, Rect where);   // and what lies in it; `where` in pixels of the parent
  static Rect rectOf(Node& child, Vec2 room);   // what its own box asks for in that room
  static Vec2 measure(Node& child, Vec2 room);  // "~"
  static float& length(Node& child) { return child.box()->length_; }
  // What a box knows about the components of its node.
  static bool clips(Node& node) { return look(node).clips_; }
  static float shown(Node& node) { return node.box() ? look(node).shown_ : 1; }
  static bool comes(Node& node) { return look(node).comes_; }  // or goes, growing: it rests at its own size
  static bool& lifted(Node& node) { return node.box()->lifted_; }
  static CanvasGroup* group(Node& node) { return look(node).group_; }
  static Button* button(Node& node) { return look(node).button_; }
  template <class F> static void eachChild(const Node& parent, F&& visit) {
    parent.eachChild([&](Node& child) {
      if (child.box() && child.activeSelf()) visit(child);
    });
  }
  struct Span {
    float at, length;
  };
  template <class F> static Span span(const Box::Axis& axis, float room, F&& content) {
    if (axis.mode == Box::Axis::Fill) return {axis.before, room - axis.before - axis.after};
    float length = axis.mode == Box::Axis::Fixed ? axis.size : axis.mode == Box::Axis::Share ? axis.size * room : content();
    return {axis.anchor * (room - length) + axis.offset, length};
  }

 private:
  static Box& look(Node& node);
  static void placeChildren(Node& node);
};

}  // namespace engine
