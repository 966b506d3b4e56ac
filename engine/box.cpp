/*
 * Reads the text form of a box into its two axes. Box::read splits the text into words, takes
 * anchor, size and offset in that order, each of them optional, and refuses whatever is left over.
 * Both axes are built aside and handed over at the end, so a text that fails leaves the caller's
 * box as it was.
 */
#include "engine/ui.h"

namespace engine {

// rect="fill 12,8" | "[anchor] [WxH] [x,y]", where a length is pixels, 45%, * (as long as the parent) or ~ (as its content).
static bool readLength(std::string_view text, Box::Axis& axis) {
  if (text == "*") axis.mode = Box::Axis::Fill;
  else if (text == "~") axis.mode = Box::Axis::Content;
  else {
    bool isShare = text.ends_with('%');
    if (isShare) text.remove_suffix(1);
    if (!readNumber(text, axis.size) || axis.size < 0) return false;
    axis.mode = isShare ? Box::Axis::Share : Box::Axis::Fixed;
    // 45% is kept as 0.45.
    if (isShare) axis.size /= 100;
  }
  return true;
}
static bool readInsets(std::string_view text, Box::Axis& x, Box::Axis& y) {
  auto parts = split(text, ',');
  float v[4];
  if (parts.size() != 1 && parts.size() != 2 && parts.size() != 4) return false;
  // The numbers repeat until there are four: "12,8" becomes 12, 8, 12, 8, that is 12 left and
  // right, 8 above and below. Three numbers would not come out even and are refused above.
  for (std::size_t i = 0; i < 4; i++)
    if (!readNumber(parts[i % parts.size()], v[i])) return false;
  x.before = v[0], y.before = v[1], x.after = v[2], y.after = v[3];
  return true;
}

bool Box::read(std::string_view text, Box& out) {
  static constexpr struct { std::string_view name; float x, y; } anchors[] = {
      {"center", 0.5f, 0.5f}, {"top", 0.5f, 0}, {"bottom", 0.5f, 1}, {"left", 0, 0.5f}, {"right", 1, 0.5f},
      {"top-left", 0, 0}, {"top-right", 1, 0}, {"bottom-left", 0, 1}, {"bottom-right", 1, 1}};
  auto parts = words(text);
  Axis x, y;
  std::size_t next = 0;
  if (parts.empty() || parts[0] == "fill") {
    if (parts.size() > 2 || (parts.size() == 2 && !readInsets(parts[1], x, y))) return false;
  } else {
    for (auto& anchor : anchors)
      if (parts[0] == anchor.name) {
        x.anchor = anchor.x, y.anchor = anchor.y;
        // An anchor alone means as large as the content; a size that follows replaces this.
        x.mode = y.mode = Axis::Content;
        next = 1;
      }
    if (next < parts.size())
      if (auto cross = parts[next].find('x'); cross != std::string_view::npos) {
        if (!readLength(parts[next].substr(0, cross), x) || !readLength(parts[next].substr(cross + 1), y)) return false;
        ++next;
      }
    Vec2 offset;
    // The index moves on even when nothing else follows, so the next line can tell whether words
    // remain.
    if (next < parts.size() && !Vec2::read(parts[next++], offset)) return false;
    if (next < parts.size()) return false;
    // "*x40 10,20" keeps 10 free on the left and on the right, and moves the 40 high box by 20.
    for (auto [axis, by] : {std::pair{&x, offset.x}, {&y, offset.y}}) {
      if (axis->mode == Axis::Fill) axis->before = axis->after = by;  // a distance kept on both sides
      else axis->offset = by;
    }
  }
  out.x = x;
  out.y = y;
  return true;
}

}  // namespace engine
