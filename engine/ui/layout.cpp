/*
 * Gives each box its size and place, going down from a root. placeChildren asks rectOf what a
 * child wants, and place stores it and goes on below; a box with an enabled arrangement, such as a
 * Stack or Grid, leaves its children to that. Sizes that depend on content come from measure,
 * which looks downwards and remembers its answer for the pass. Stack and Grid can also reckon with
 * entries that have no node, by `total` and `skipped`.
 */
#include "engine/ui/layout.h"
#include "engine/ui/screens.h"
#include <algorithm>

namespace engine {

// Each run raises it, which makes all sizes measured earlier stale without visiting their boxes.
static std::uint32_t layoutPass = 0;

// Searching the components of every object in every frame would cost more than the layout itself.
Box& Layout::look(Node& node) {
  Box& box = *node.box();
  // The pointers are fetched anew only when the number of components has changed.
  if (box.known_ != node.components().size()) {
    box.known_ = node.components().size();
    box.arrangement_ = node.get<Arrangement>();
    box.scroll_ = node.get<ScrollView>();
    box.group_ = node.get<CanvasGroup>();
    box.button_ = node.get<Button>();
    box.clips_ = box.scroll_ || node.get<Clip>();
    box.comes_ = node.get<ScreenTransition>();
  }
  const Box* above = node.parent() ? node.parent()->box() : nullptr;
  // The scale multiplied down the tree: a parent at 0.5 and an own scale of 0.8 give 0.4. It reads
  // what the parent has stored, so the parent must be looked at first, as placeChildren does on
  // its way down. A node with a transition starts again at 1, so its growing does not count.
  box.shown_ = above && !box.comes_ ? above->shown_ * box.fit * node.scale.y : 1;
  return box;
}

void Layout::run(Node& root) {
  ++layoutPass;
  Box& box = *root.box();
  Vec2 screenSize{screen().width, Screen::height};
  if (box.canvas) {
    box.size = screenSize;
  } else {  // in the world only the size matters
    // The screen serves as the room here, too, for sizes that are shares of it or fill it.
    Rect r = rectOf(root, screenSize);
    box.size = {r.w, r.h};
    box.at = {};
  }
  placeChildren(root);
}

Rect Layout::rectOf(Node& child, Vec2 room) {
  const Box& box = *child.box();
  Edges edge;
  if (box.safe) {
    const Screen& s = screen();
    edge = {s.safe.x, s.safe.y, s.width - s.safe.x - s.safe.w, s.height - s.safe.y - s.safe.h};
  }
  // The axis is solved in the room without the unsafe edges and then moved in by them. In a room
  // of 1000 with 40 unsafe at the left, a box that fills it gets 960 at 40.
  Span x = span(box.x, room.x - edge.left - edge.right, [&] { return measure(child, room).x; });
  float width = box.x.mode == Box::Axis::Content ? room.x : x.length;  // words wrap, and rows end, where it does
  Span y = span(box.y, room.y - edge.top - edge.bottom, [&] { return measure(child, {width, room.y}).y; });
  return {x.at + edge.left, y.at + edge.top, x.length, y.length};
}

void Layout::place(Node& child, Rect where) {
  Box& box = *child.box();
  box.size = {std::max(0.f, where.w), std::max(0.f, where.h)};
  box.at = {where.x, where.y};
  box.fit = 1;
  if (box.shrink && child.parent() && child.parent()->box()) {
    Vec2 room = child.parent()->box()->size;
    const Edges& free = *box.shrink;
    if (box.y.mode == Box::Axis::Fill) {  // as high as there is room when its width fits
      float high = room.y - free.top - free.bottom;
      // The width decides the scale, and the height is made larger to make up for it. A width of
      // 1200 in a room of 600 gives 0.5; a free height of 800 then becomes 1600, which is 800
      // again once shrunk. The lower limit of 0.01 keeps that division finite.
      box.fit = std::clamp((room.x - free.left - free.right) / std::max(box.size.x, 1.f), 0.01f, 1.f);
      // Keeps the anchored side in place: at anchor 0 the box of 1200 moves by -300, so that,
      // shrunk to 600 about its middle, it still begins where it did.
      box.at.x += (box.x.anchor - 0.5f) * box.size.x * (1 - box.fit);
      box.size.y = std::max(0.f, high / box.fit);
      box.at.y = free.top + (high - box.size.y) / 2;
      return placeChildren(child);
    }
    // The tighter direction decides, and the upper limit of 1 means that a box with room to spare
    // is not enlarged.
    box.fit = std::clamp(std::min((room.x - free.left - free.right) / std::max(box.size.x, 1.f),
                                  (room.y - free.top - free.bottom) / std::max(box.size.y, 1.f)),
                         0.f, 1.f);
    // It shrinks about its anchor, but objects are scaled about their middle.
    box.at += Vec2{(box.x.anchor - 0.5f) * box.size.x, (box.y.anchor - 0.5f) * box.size.y} * (1 - box.fit);
  }
  placeChildren(child);
}

void Layout::placeChildren(Node& node) {
  Box& box = look(node);
  // An enabled arrangement does all the placing, so nothing below, scrolling included, happens for
  // this box.
  if (box.arrangement_ && box.arrangement_->isEnabled()) return box.arrangement_->arrange(box.size);
  Vec2 reach;
  eachChild(node, [&](Node& child) {
    Rect r = rectOf(child, box.size);
    if (box.scroll_) {  // what is too long lies from its beginning
      // A centred child of 300 in a box of 100 would begin at -100, before the place where
      // scrolling starts. It is moved to 0, and the reach becomes 200.
      if (r.w > box.size.x) r.x = std::max(r.x, 0.f);
      if (r.h > box.size.y) r.y = std::max(r.y, 0.f);
      reach = {std::max(reach.x, r.x + r.w - box.size.x), std::max(reach.y, r.y + r.h - box.size.y)};
    }
    place(child, r);
  });
  if (!box.scroll_) return;
  box.scroll_->settle(reach);
  // The shift comes last because settle needs the reach of all children first. Moving the children
  // is enough, since what lies in them is placed relative to them.
  eachChild(node, [&](Node& child) { child.box()->at = child.box()->at - box.scroll_->position; });
}

Vec2 Layout::measure(Node& node, Vec2 room) {
  Box& box = look(node);
  // The room belongs to the key, since text wraps differently in another width. Only the latest
  // room is remembered.
  if (box.pass_ == layoutPass && box.room_ == room) return box.content_;
  Vec2 size;
  if (box.arrangement_) {
    size = box.arrangement_->contentSize(room);
  } else {
    // Text is asked first, then the other sized components in their order; one that answers with
    // nothing passes the question on. Children count only if nobody answers.
    std::optional<Vec2> own;
    if (auto* text = node.get<Text>()) own = text->naturalSize(room);
    for (std::size_t i = 0; i < node.components().size() && !own; i++)
      if (auto* sized = dynamic_cast<Sized*>(node.components()[i].get())) own = sized->naturalSize(room);
    if (own) size = *own;
    else
      eachChild(node, [&](Node& child) {  // as far as those reach that have a size of their own
        // A child that fills its parent is left out, as its size would depend on the one sought
        // here. An offset counts in either direction: 100 wide and moved by -20 asks for 120.
        const Box& c = *child.box();
        if (c.x.mode != Box::Axis::Fill)
          size.x = std::max(size.x, span(c.x, room.x, [&] { return measure(child, room).x; }).length + std::abs(c.x.offset));
        if (c.y.mode != Box::Axis::Fill)
          size.y = std::max(size.y, span(c.y, room.y, [&] { return measure(child, room).y; }).length + std::abs(c.y.offset));
      });
  }
  box.pass_ = layoutPass;
  box.room_ = room;
  return box.content_ = size;
}

void layoutNow(Node& node) {
  // Climbs as long as the parents have boxes, since a box in the middle of a tree depends on those
  // above it. A node without a box is left alone.
  Node* root = node.box() ? &node : nullptr;
  while (root && root->parent() && root->parent()->box()) root = root->parent();
  if (root) Layout::run(*root);
}

// ---- Rows and columns.
template <class F> float Stack::eachPlace(Vec2 room, bool free, F&& visit) {
  // Walks the children twice: first to find their lengths, then to visit them with their places,
  // as those that fill can only share what the others leave. With `free` the alignment is ignored,
  // for measuring. The result is the end of the last entry, whether it has a node or not.
  bool down = isVertical();
  Vec2 inner{room.x - pad.left - pad.right, room.y - pad.top - pad.bottom};
  float along = down ? inner.y : inner.x, across = down ? inner.x : inner.y;
  // The main axis is y in a column and x in a row, the other one the reverse.
  auto axis = [down](Node& child, bool main) -> const Box::Axis& { return main == down ? child.box()->y : child.box()->x; };

  std::size_t count = 0, sharing = 0;
  float taken = 0;
  Layout::eachChild(node(), [&](Node& child) {
    const Box::Axis& a = axis(child, true);
    // The length is kept in the child's box until the second walk, which spares a list.
    float& length = Layout::length(child);
    if (a.mode == Box::Axis::Fill) length = 0, ++sharing;
    else {
      Vec2 content = a.mode == Box::Axis::Content ? Layout::measure(child, inner) : Vec2{};
      length = a.mode == Box::Axis::Fixed   ? a.size
               : a.mode == Box::Axis::Share ? a.size * along
               : down                       ? content.y
                                            : content.x;
    }
    taken += length;
    ++count;
  });
  if (!count) return 0;
  std::size_t all = std::max(total, count + skipped);
  float average = taken / float(count);
  // Entries without a node count with the average length. With 5 nodes of 50, a total of 100, 10
  // skipped and a gap of 10, the first lies 10 * 60 = 600 behind the start, and the end is 100 *
  // 50 + 99 * 10 = 5990.
  taken += average * float(all - count);
  float rest = along - taken - gap.x * float(all - 1), shared = 0;
  // Those that fill take all that is left, so nothing remains for the alignment. If the others
  // need too much, they get 0.
  if (sharing) shared = std::max(0.f, rest / float(sharing)), rest = 0;
  Vec2 anchor = align.point();
  float at = (down ? pad.top : pad.left) + (free ? 0 : (down ? anchor.y : anchor.x) * std::max(0.f, rest));
  at += float(skipped) * (average + gap.x);
  Layout::eachChild(node(), [&](Node& child) {
    const Box::Axis& main = axis(child, true);
    float length = main.mode == Box::Axis::Fill ? shared : Layout::length(child);
    auto side = Layout::span(axis(child, false), across, [&] {
      Vec2 content = Layout::measure(child, inner);
      return down ? content.x : content.y;
    });
    // An offset moves only the child itself; the next one is placed as if there were none.
    float offset = main.mode == Box::Axis::Fill ? 0 : main.offset;
    visit(child, down ? Rect{pad.left + side.at, at + offset, side.length, length}
                      : Rect{at + offset, pad.top + side.at, length, side.length});
    at += length + gap.x;
  });
  return at + float(all - skipped - count) * (average + gap.x) - gap.x;
}
void Stack::arrange(Vec2 room) { eachPlace(room, false, Layout::place); }
Vec2 Stack::contentSize(Vec2 room) {
  Vec2 far;
  float end = eachPlace(room, true, [&](Node&, Rect r) { far = {std::max(far.x, r.x + r.w), std::max(far.y, r.y + r.h)}; });
  // Only the returned end includes entries that have no node.
  if (total) (isVertical() ? far.y : far.x) = end;
  return {far.x + pad.right, far.y + pad.bottom};
}
Rect Stack::entry(std::size_t place, Vec2 room) {
  std::optional<Rect> first;
  eachPlace(room, true, [&](Node&, Rect r) {
    if (!first) first = r;
  });
  // The first node stands for entry number `skipped`, and the others are counted from it in equal
  // steps. If that is number 10 at 600, with a height of 50 and a gap of 10, number 12 lies at
  // 720.
  Rect found = first.value_or(Rect{});
  float step = (isVertical() ? found.h : found.w) + gap.x;
  (isVertical() ? found.y : found.x) += (float(place) - float(skipped)) * step;
  return found;
}

std::size_t Grid::columnsIn(float width) const {
  if (columns > 0) return std::size_t(columns);
  // The gap is added once because the last column has none behind it: a width of 340 with cells of
  // 100 and gaps of 10 gives 350 / 110, so 3 columns. There is always at least one, however narrow
  // the room.
  return std::size_t(std::max(1.f, std::floor((width - pad.left - pad.right + gap.x) / std::max(1.f, cell.x + gap.x))));
}
static std::size_t countPlaced(const Node& parent) {
  std::size_t count = 0;
  Layout::eachChild(parent, [&](Node&) { ++count; });
  return count;
}
void Grid::arrange(Vec2 room) {
  std::size_t shown = countPlaced(node()), all = std::max(total, skipped + shown);
  if (!shown) return;
  // Rows are rounded up, so 10 entries in 4 columns make 3. A single row that is not full counts
  // only its own entries, which lets the alignment place it as it is.
  std::size_t wide = columnsIn(room.x), rows = (all + wide - 1) / wide, inRow = std::min(wide, all), place = skipped;
  Vec2 free{room.x - pad.left - pad.right - float(inRow) * cell.x - float(inRow - 1) * gap.x,
            room.y - pad.top - pad.bottom - float(rows) * cell.y - float(rows - 1) * gap.y};
  Vec2 anchor = align.point(), start{pad.left + anchor.x * free.x, pad.top + anchor.y * std::max(0.f, free.y)};
  Layout::eachChild(node(), [&](Node& child) {
    Rect r = Layout::rectOf(child, {cell.x, cell.y});
    // Half of the lacking cells go in front of the last row: with 10 entries in rows of 4 two are
    // lacking, and it moves by one column. The outer remainder makes this 0 for a full row.
    std::size_t lacking = centred && place / wide == rows - 1 ? (inRow - all % inRow) % inRow : 0;
    r.x += start.x + (float(place % wide) + float(lacking) / 2) * (cell.x + gap.x);
    r.y += start.y + float(place / wide) * (cell.y + gap.y);
    Layout::place(child, r);
    ++place;
  });
}
Vec2 Grid::contentSize(Vec2 room) {
  std::size_t all = std::max(total, skipped + countPlaced(node()));
  if (!all) return {pad.right, pad.bottom};
  std::size_t wide = columnsIn(room.x), rows = (all + wide - 1) / wide, inRow = std::min(wide, all);
  return {pad.left + pad.right + float(inRow) * cell.x + float(inRow - 1) * gap.x,
          pad.top + pad.bottom + float(rows) * cell.y + float(rows - 1) * gap.y};
}
Rect Grid::entry(std::size_t place, Vec2 room) {
  // Found by arithmetic alone, so the entry needs no node. It counts from the upper padding,
  // whatever the vertical alignment.
  std::size_t wide = columnsIn(room.x), inRow = std::min(wide, std::max(total, std::size_t(1)));
  float free = room.x - pad.left - pad.right - float(inRow) * cell.x - float(inRow - 1) * gap.x;
  return {pad.left + align.point().x * free + float(place % wide) * (cell.x + gap.x),
          pad.top + float(place / wide) * (cell.y + gap.y), cell.x, cell.y};
}

}  // namespace engine
