/*
 * Converts the short texts of templates to anchors, extents, edges and boxes, and the first three
 * back to text. Box::read splits its text into words and hands them to the readers of the smaller
 * types; Extent and Edges share readNumbers. A reader that returns false has left its output
 * untouched, since results are stored only once the whole text has proved valid.
 */
#include "engine/tree/box.h"

namespace engine {

// Indexed by the value of Align, and read() turns an index back into one, so a new entry must
// stand at the same position in both.
static constexpr std::pair<std::string_view, Vec2> anchors[] = {  // in the order of Align
    {"center", {0.5f, 0.5f}}, {"top", {0.5f, 0}},    {"bottom", {0.5f, 1}},   {"left", {0, 0.5f}},     {"right", {1, 0.5f}},
    {"top-left", {0, 0}},     {"top-right", {1, 0}}, {"bottom-left", {0, 1}}, {"bottom-right", {1, 1}}};

Vec2 Anchor::point() const { return anchors[std::size_t(value)].second; }
bool Anchor::read(std::string_view text, Anchor& out) {
  for (std::size_t i = 0; i < std::size(anchors); i++)
    if (anchors[i].first == text) {
      out.value = Align(i);
      return true;
    }
  return false;
}
std::string Anchor::write() const { return std::string(anchors[std::size_t(value)].first); }

// One, two or four numbers with commas; how many there were, 0 when one of them is none.
static std::size_t readNumbers(std::string_view text, float (&out)[4]) {
  auto parts = split(text, ',');
  // More parts would run past the end of out. On a later failure some numbers are already written,
  // so callers go by the count alone.
  if (parts.size() > 4) return 0;
  for (std::size_t i = 0; i < parts.size(); i++) {
    auto part = trim(parts[i]);
    if (!part.empty() && part[0] == '+') part.remove_prefix(1);
    if (!readNumber(part, out[i])) return 0;
  }
  return parts.size();
}
bool Extent::read(std::string_view text, Extent& out) {
  std::string plain = replaceAll(std::string(text), "x", ",");
  float n[4];
  auto many = readNumbers(plain, n);
  if (many != 1 && many != 2) return false;
  // With one number the last is also the first: "8" gives 8 and 8.
  out = {n[0], n[many - 1]};
  return true;
}
std::string Extent::write() const { return numberText(x) + "," + numberText(y); }

bool Edges::read(std::string_view text, Edges& out) {
  float n[4];
  switch (readNumbers(text, n)) {
    case 1: out = {n[0], n[0], n[0], n[0]}; return true;
    case 2: out = {n[0], n[1], n[0], n[1]}; return true;
    case 4: out = {n[0], n[1], n[2], n[3]}; return true;
    default: return false;
  }
}
std::string Edges::write() const {
  return numberText(left) + "," + numberText(top) + "," + numberText(right) + "," + numberText(bottom);
}

// "fill 12,8", or "[anchor] [WxH] [x,y]" with "*", "~", "45%" or pixels for W and H.
bool Box::read(std::string_view text, Box& out) {
  auto parts = words(text);
  std::size_t next = 0;
  // An empty text means the same as "fill" without distances: the whole parent.
  if (parts.empty() || parts[0] == "fill") {
    Edges edges;
    if (parts.size() > 2 || (parts.size() == 2 && !Edges::read(parts[1], edges))) return false;
    out.x = {.mode = Axis::Fill, .before = edges.left, .after = edges.right};
    out.y = {.mode = Axis::Fill, .before = edges.top, .after = edges.bottom};
    return true;
  }
  Anchor anchor;
  // The anchor may be left out; the first word is then tried as a size or an offset, and the
  // anchor stays at the centre.
  bool anchored = Anchor::read(parts[0], anchor);
  if (anchored) ++next;
  // Without a size, an anchored box takes that of its content, any other fills the parent.
  std::string_view sizes[2] = {anchored ? "~" : "*", anchored ? "~" : "*"};
  if (next < parts.size() && parts[next].find('x') != std::string_view::npos) {
    auto pair = split(parts[next++], 'x');
    if (pair.size() != 2) return false;
    sizes[0] = pair[0], sizes[1] = pair[1];
  }
  Extent offset;
  if (next < parts.size() && !Extent::read(parts[next++], offset)) return false;
  if (next < parts.size()) return false;

  // Traced for "top-right 45%x40 -8,12": across, anchor 1, Share, size 0.45, offset -8; down,
  // anchor 0, Fixed, size 40, offset 12.
  Axis made[2];
  for (int i = 0; i < 2; i++) {
    float distance = i ? offset.y : offset.x;
    auto size = sizes[i];
    made[i].anchor = i ? anchor.point().y : anchor.point().x;
    // The mode is already Fill by default. Here the distance is a margin on both sides, not a
    // shift: "8,4" alone leaves 8 left and right, 4 above and below.
    if (size == "*") {
      made[i].before = made[i].after = distance;
      continue;
    }
    made[i].offset = distance;
    made[i].mode = size == "~" ? Axis::Content : !size.empty() && size.back() == '%' ? Axis::Share : Axis::Fixed;
    if (made[i].mode == Axis::Content) continue;
    if (made[i].mode == Axis::Share) size.remove_suffix(1);
    if (!readNumber(size, made[i].size) || made[i].size < 0) return false;
    if (made[i].mode == Axis::Share) made[i].size /= 100;
  }
  out.x = made[0], out.y = made[1];
  return true;
}

}  // namespace engine
