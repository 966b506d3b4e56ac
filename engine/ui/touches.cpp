// What a finger means. It taps while it stays near the place where it came down, and means what lay there. Beyond that it
// drags, and the nearest one above that wants the drag gets it. It never means what it cannot have seen: a screen that comes
// or goes, what flies by in a list, or what the tap before has just brought.
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/tree/runtime.h"
#include "engine/ui/canvases.h"
#include "engine/ui/layout.h"
#include <algorithm>

namespace engine {

namespace {

constexpr float tremble = 18;  // pixels that a finger may move, and still taps
// News is what has come, gone or changed on a screen. For half a second it hears no quick tap. Taps on one place without a
// rest are a row: once that has met news younger than itself, no costly button hears it any more, nor does one that lay
// below what the row has closed. So who drums buys once. But who looks at what he won, closes it and buys the same again is
// heard a moment later; at once he is not, since some tap twice to close: nothing below hears a quick one.
constexpr float rowPixels = 60;
constexpr double quickSeconds = 0.28, againSeconds = 0.38, restSeconds = 0.5, tapSeconds = 0.1;

struct Row {
  Vec2 at;  // of its last tap
  double began, last = -1;
  double news = -1;  // the latest that it met
  Ref<Node> heard;   // who heard it last, and when
  double heardAt = -1;
};
struct Press {
  int id;
  Ref<Node> from;            // the control where it came down: a drag is looked for from there upwards
  Ref<Node> node;            // the same, when it is meant; its targets hear the touch
  Ref<TouchTarget> dragged;  // who has taken the drag
  Vec2 start, at;
  double began;
  bool inside = true, isLost = false;
};
struct Hands {
  std::vector<Press> presses;
  std::vector<Row> rows;  // one for each thumb that goes on
  Ref<Node> selected;
  Ref<Node> paid;  // the costly button that was heard last
};
Hands& hands() { return Runtime::current().state<Hands>(); }

bool takesTouch(Node& node, Vec2 local) {
  for (auto& c : node.components()) {
    if (!c->isEnabled()) continue;
    if (auto* target = dynamic_cast<TouchTarget*>(c.get()); target && target->takes(local)) return true;
    if (auto* picture = dynamic_cast<Picture*>(c.get()); picture && picture->touch) return true;
  }
  return false;
}

void collect(Node& node, Vec2 inParent, bool isRoot, std::vector<Node*>& out) {
  if (!node.activeSelf() || node.isDying()) return;
  Box* box = node.box();
  if (box && !isRoot && Layout::lifted(node)) return;
  if (box)
    if (auto* group = Layout::group(node); group && !group->input) return;
  Vec2 local = node.localMatrix().inverse() * inParent;
  bool inside = box && box->rect().contains(local);
  std::size_t before = out.size();
  if (!box || inside || !Layout::clips(node))
    for (std::size_t i = node.childCount(); i-- > 0;)
      if (Node* child = node.child(i)) collect(*child, local, false, out);
  if (inside && !box->canvas && takesTouch(node, local)) out.push_back(&node);
  if (box && box->blocked && out.size() > before) {  // a screen that comes or goes: it is in the way, but nothing hears it
    out.resize(before);
    out.push_back(&node);
  }
}

// Parts of screens that stand in the world, the nearest first. None is larger than `reach` pixels about its point.
void collectInWorld(Node& node, Vec2 at, std::vector<Node*>& out) {
  constexpr float reach = 300;
  if (!node.activeSelf() || node.isDying()) return;
  if (node.box()) {
    if (node.box()->canvas || distance(matrixAbove(node) * node.localMatrix() * Vec2{}, at) > reach) return;
    Layout::run(node);
    return collect(node, matrixAbove(node).inverse() * at, true, out);
  }
  for (std::size_t i = node.childCount(); i-- > 0;)
    if (Node* child = node.child(i)) collectInWorld(*child, at, out);
}

std::vector<Node*> touchedOnScreens(Vec2 at) {
  std::vector<Node*> hit;
  auto parts = canvases().parts;
  for (std::size_t i = parts.size(); i-- > 0;) {
    Node* node = parts[i].node;
    if (node && !node->isDying() && node->active()) collect(*node, matrixAbove(*node).inverse() * at, true, hit);
  }
  return hit;
}
Node* topmostAt(Vec2 at) {
  auto hit = touchedOnScreens(at);
  if (hit.empty()) collectInWorld(Runtime::current().scene(), at, hit);
  return hit.empty() ? nullptr : hit.front();
}

// The nearest object above that hears touches; none when it lies on a blocked screen.
Node* controlOf(Node* node) {
  for (; node && node->box() && !node->box()->canvas; node = node->parent()) {
    if (node->box()->blocked) return nullptr;
    for (auto& c : node->components())
      if (c->isEnabled() && dynamic_cast<TouchTarget*>(c.get())) return node;
  }
  return nullptr;
}

// Also a little beside it: buttons shrink below the finger, and thumbs roll.
bool isOn(Node& node, Vec2 at) {
  if (controlOf(topmostAt(at)) == &node) return true;
  auto own = matrixAbove(node) * node.localMatrix();
  Vec2 local = own.inverse() * at, size = node.box()->size;
  Vec2 nearest =
      own * Vec2{std::clamp(local.x, 1.f, std::max(1.f, size.x - 1)), std::clamp(local.y, 1.f, std::max(1.f, size.y - 1))};
  return distance(nearest, at) <= tremble && controlOf(topmostAt(nearest)) == &node;
}

const Node& screenOf(const Node* part) {
  while (part->parent() && part->parent()->box() && !part->parent()->box()->canvas) part = part->parent();
  return *part;
}
double newsAt(const Node* part) { return screenOf(part).box()->news; }
bool isCostly(const Node* control) {
  auto* button = control ? control->get<Button>() : nullptr;
  return button && button->isCostly;
}
double restAfter(const Row& row) { return clock().shown - row.last; }  // until the picture that a touch now answers

bool isInHaste(const Press& press, double news) {  // and puts it into its row
  auto& rows = hands().rows;
  std::erase_if(rows, [](const Row& row) { return restAfter(row) >= restSeconds; });
  auto row = std::find_if(rows.begin(), rows.end(), [&](const Row& r) { return distance(press.at, r.at) < rowPixels; });
  if (row == rows.end()) row = rows.insert(row, {press.at, press.began});
  bool isQuick = restAfter(*row) < quickSeconds;
  row->at = press.at;
  row->last = press.began;
  row->news = std::max(row->news, news);
  bool hasClosed = row->heard && !screenOf(row->heard.get()).active();
  bool isHasty = isQuick && press.began < std::max(row->news, hasClosed ? row->heardAt : -1) + restSeconds;
  if (isCostly(press.from.get())) {
    bool buysAgain = !isQuick && press.from == hands().paid && press.began >= row->heardAt + againSeconds;
    isHasty |= row->news >= row->began || (row->heard && row->heard != press.from && !buysAgain);
  }
  if (!isHasty && press.from) row->heard = press.from, row->heardAt = press.began;
  return isHasty;
}
bool fliesBy(Node* control) {
  for (Node* n = control; n && n->box(); n = n->parent())
    if (auto* scroll = n->get<ScrollView>(); scroll && scroll->isFlying()) return true;
  return false;
}

template <class F> void tellAll(const Ref<Node>& node, F&& tell) {
  if (!node || node->isDying()) return;
  for (std::size_t i = 0; node && i < node->components().size(); i++) {
    auto* target = dynamic_cast<TouchTarget*>(node->components()[i].get());
    if (!target || !target->isEnabled()) continue;
    try {
      tell(*target);
    } catch (...) { reportFailure(node->name); }
  }
}
TouchEvent eventFor(const Node& node, const Press& press, Vec2 at) {
  return {at, (matrixAbove(node) * node.localMatrix()).inverse() * at, press.start, press.id, press.isLost};
}

void begin(const Touch& touch) {
  Node* hit = topmostAt(touch.at);
  Hands& all = hands();
  all.selected = nullptr;
  if (!hit) return;
  input().markOverUi(touch.id);
  Press press{.id = touch.id, .from = controlOf(hit), .start = touch.at, .at = touch.at, .began = clock().unscaledNow};
  for (auto& other : all.presses)  // a control belongs to the finger that came first
    if (other.from == press.from) press.from = nullptr;
  if (!isInHaste(press, newsAt(hit)) && !fliesBy(press.from.get())) press.node = press.from;
  if (isCostly(press.node.get())) all.paid = press.node;
  all.presses.push_back(press);
  for (Node* n = press.node ? press.node->parent() : press.from.get(); n && n->box(); n = n->parent())
    if (auto* scroll = n->get<ScrollView>()) scroll->pressed(eventFor(*n, press, touch.at));  // stops what glides below it
  if (!press.node) return;
  if (!press.node->get<ScrollView>()) all.selected = press.node;
  TouchEvent e = eventFor(*press.node, press, touch.at);
  tellAll(press.node, [](TouchTarget& t) { t.entered(); });
  tellAll(press.node, [&](TouchTarget& t) { t.pressed(e); });
}

bool isDragged(const TouchTarget& target) {  // by another finger
  auto& presses = hands().presses;
  return std::any_of(presses.begin(), presses.end(), [&](auto& press) { return press.dragged.get() == &target; });
}
void letGo(Press& press, Vec2 at) {  // what was pressed is no longer meant
  Ref<Node> released = std::exchange(press.node, Ref<Node>());
  bool wasInside = press.inside;
  if (!released) return;
  TouchEvent e = eventFor(*released, press, at);
  tellAll(released, [&](TouchTarget& t) { t.released(e, false); });
  if (wasInside) tellAll(released, [](TouchTarget& t) { t.left(); });
}
void startDrag(Press& press, Vec2 at) {
  Vec2 by = at - press.start;
  for (Node* n = press.from.get(); n && n->box(); n = n->parent())
    for (auto& c : n->components()) {
      auto* target = dynamic_cast<TouchTarget*>(c.get());
      if (!target || !target->isEnabled() || !target->wantsDrag(by)) continue;
      if (!isDragged(*target)) press.dragged = target;
      if (press.node != n) letGo(press, at);  // a list moves
      if (press.dragged) contained(n->name, [&] { target->dragBegan(eventFor(*n, press, at)); });
      return;
    }
}

void proceed(Press press, const Touch& touch) {  // a copy: listeners may do anything
  auto store = [&] {
    for (auto& p : hands().presses)
      if (p.id == press.id) p = press;
  };
  bool ended = touch.phase == Touch::Ended;
  if (press.from && !press.from->active()) press.from = press.node = nullptr;
  press.isLost = touch.isLost;
  if (isCostly(press.node.get()) && newsAt(press.node.get()) >= press.began)  // who holds on has not seen the next price
    letGo(press, touch.at);
  if (press.node)  // a thumb that takes longer than others to tap has not rested
    for (auto& row : hands().rows)
      if (distance(press.start, row.at) < rowPixels)
        row.last = row.heardAt = std::max(row.last, clock().unscaledNow - tapSeconds);
  bool hasMoved = std::exchange(press.at, touch.at) != touch.at;  // the quick ones also in the frame that ends them
  auto* slider = press.node ? press.node->get<Slider>() : nullptr;
  float free = slider && slider->wantsDrag(touch.at - press.start) ? 0 : tremble;  // a knob follows at once
  if (!press.dragged && hasMoved && distance(touch.at, press.start) > free) startDrag(press, touch.at);
  if (press.dragged && hasMoved) {
    Node& n = press.dragged->node();
    contained(n.name, [&] { press.dragged->dragged(eventFor(n, press, touch.at)); });
  }
  if (press.node && (ended || touch.phase == Touch::Moved)) {
    bool isTap = distance(touch.at, press.start) <= tremble;
    bool inside = !touch.isLost && isOn(*press.node, isTap ? press.start : touch.at);
    if (inside != press.inside) {
      press.inside = inside;
      tellAll(press.node, [&](TouchTarget& t) { inside ? t.entered() : t.left(); });
    }
  }
  if (!ended) return store();
  std::erase_if(hands().presses, [&](const Press& p) { return p.id == press.id; });
  if (press.dragged && press.dragged->isEnabled()) {
    Node& n = press.dragged->node();
    contained(n.name, [&] { press.dragged->dragEnded(eventFor(n, press, touch.at)); });
  }
  if (!press.node || press.node->isDying()) return;
  TouchEvent e = eventFor(*press.node, press, touch.at);
  tellAll(press.node, [&](TouchTarget& t) { t.released(e, press.inside); });
  if (press.inside) tellAll(press.node, [](TouchTarget& t) { t.left(); });
}

}  // namespace

std::vector<Node*> touchedAt(Vec2 at) {
  auto hit = touchedOnScreens(at);
  collectInWorld(Runtime::current().scene(), at, hit);
  return hit;
}
bool isPointerOverUi(Vec2 at) { return topmostAt(at) != nullptr; }
Node* selectedNode() {
  Node* node = hands().selected;
  return node && node->active() ? node : nullptr;
}

void selectNode(Node& node) { hands().selected = Ref<Node>(node); }

void deliverTouches() {
  auto touches = input().touches();
  for (auto& touch : touches) {
    if (touch.phase == Touch::Began) begin(touch);
    else
      for (std::size_t i = 0; i < hands().presses.size(); i++)
        if (hands().presses[i].id == touch.id) {
          proceed(hands().presses[i], touch);
          break;
        }
  }
}

}  // namespace engine
