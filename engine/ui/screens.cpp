/*
 * Keeps the windows, popups, overlays and panels of a scene: it loads them by id, stacks them in
 * layers and decides which are seen. Opening or closing a window edits the history or the queue;
 * settle() then repeats step(), one change at a time, until the screens agree with the history,
 * and arrangeLayer() sorts the layer and places the dimmer. Overlays and panels bypass the history
 * and appear at once. A controller is tied to the history by opening_, the number of the entry it
 * shows, or 0 for one outside it.
 */
#include "engine/ui/screens.h"
#include "engine/motion/tween.h"
#include "engine/tree/runtime.h"
#include "engine/ui/pieces.h"
#include <algorithm>
#include <deque>
#include <map>

namespace engine {

template const Type& typeOf<ScreenController>();

REGISTER(ScreenFrame)

namespace {
struct CurrentFrame {
  Ref<ScreenFrame> frame;
};
// Darkens what lies below the current window, and keeps touches from it. It comes and goes softly: one that goes and one
// that comes are together as dark as one.
class Dimmer : public Image {
 public:
  PROPS(Dimmer, Image)
  void fade(float to, float delay = 0) {
    // Blends the light let through, not the alpha, because two layers multiply. With one dimmer
    // going from 0.75 to 0 and another coming from 0 to 0.75, halfway each lets half the light
    // through, together a quarter, just as one at 0.75 does. A straight blend of alpha would let
    // 0.39 through at that moment.
    auto step = [this, from = colour.a, to](float t) { colour.a = 1 - std::pow(1 - from, 1 - t) * std::pow(1 - to, t); };
    // touch tells the two kinds of fade to 0 apart: arrangeLayer() clears it on a dimmer that is
    // let go, which is then destroyed, while clearDimmer() leaves it set and the node stays.
    auto done = [this] {
      if (!touch) node().destroy();
    };
    fading_.kill();
    fading_ = tween(
        *this, {.seconds = 1 / 6.f, .ease = Ease::Linear, .delay = delay, .unscaled = true, .step = step, .done = done});
  }

 private:
  TweenHandle fading_;
};
struct Opening {
  std::string id;
  std::shared_ptr<ScreenProperties> record;
  bool popup = false, hidesInBackground = true;
  // Counts up from 1, so that 0 can stand for "no window" in front() and in a controller's
  // opening_.
  std::uint64_t number = 0;
  bool cameBack = false;  // its propertiesSet is due
};
}  // namespace

// There is one controller for each id, though the same id may stand in the history several times.
// The entries hold the records, and the controller is given the record of whichever entry it
// shows.
struct ScreenFrame::State {
  ScreenFrame& frame;
  std::map<std::string, Ref<ScreenController>, std::less<>> screens;
  std::vector<Opening> history;  // the current window is the last one
  std::deque<Opening> queue;
  std::map<int, Ref<Node>> layers;
  Ref<Dimmer> dimmer;
  std::uint64_t lastNumber = 0;

  // Layers stand in the scene itself, not below the frame: a screen that opens while its scene is still being made is
  // switched on at once.
  Node& layer(int order) {
    Ref<Node>& node = layers[order];
    if (!node) {
      auto made = std::make_unique<Node>("Layer " + std::to_string(order));
      made->setBox(std::make_unique<Box>());
      node = Ref<Node>::lasting(&Runtime::current().scene().addChild(std::move(made)));
      addCanvas(*node, order);
    }
    return *node;
  }
  // A dying screen counts as none, so need() loads a fresh one, and registering that replaces the
  // old entry.
  ScreenController* find(std::string_view id) const {
    auto it = screens.find(id);
    return it == screens.end() || !it->second || it->second->isDying() ? nullptr : it->second.get();
  }
  ScreenController* need(std::string_view id) {
    if (auto* found = find(id)) return found;
    return frame.load(id);
  }
  // Template, record or id is each enough to make a popup. Hiding in the background takes the
  // consent of both template and record, so either of them can keep the window visible.
  Opening describe(std::string_view id, const ScreenController& screen, std::shared_ptr<ScreenProperties> record) {
    auto* flags = dynamic_cast<WindowProperties*>(record.get());
    bool isPopup = screen.popup || (flags && flags->isPopup) || id.find("Popup") != id.npos;
    return {.id = std::string(id),
            .record = record,
            .popup = isPopup,
            .hidesInBackground = screen.hideOnForegroundLost && (!flags || flags->hideOnForegroundLost),
            .number = ++lastNumber};
  }

  // A waiting popup lies over windows, but not over another popup.
  bool mustWait(const Opening& next) const { return !history.empty() && (history.back().popup || !next.popup); }

  // The place in the history whose record that screen should show now; -1 when it should not be seen.
  int wanted(std::string_view id) const {
    // Walks from the front to the back; the first window that is no popup covers what is below it.
    // With Home, Shop and a popup opened in that order, the popup gives 2 and Shop gives 1, but
    // Home gives -1 unless it stays visible in the background.
    bool covered = false;
    for (std::size_t i = history.size(); i-- > 0;) {
      const Opening& o = history[i];
      if (!(covered && o.hidesInBackground) && o.id == id) return int(i);
      covered |= !o.popup;
    }
    return -1;
  }
  // The hooks of a screen may open and close others: one change at a time, then look anew.
  void settle(bool animated) {
    // Each change may set off hooks that call settle() again from inside. The limit turns two
    // screens that keep opening each other into an error instead of a hang.
    for (int changes = 0; step(animated); changes++)
      if (changes > 1000) fail("screens open each other without end");
    arrangeLayer();
  }
  std::uint64_t front() const { return history.empty() ? 0 : history.back().number; }
  // Makes the first change it finds and returns true; false means that nothing is left to do.
  // Hiding comes before showing because one controller serves all entries of its id: it must leave
  // the old entry before it can take on another.
  bool step(bool animated) {
    for (auto& [id, screen] : screens)
      if (screen && screen->visible_ && screen->ofWindow && screen->over_ != front()) {
        screen->hide(animated);
        return true;
      }
    for (auto& [id, screen] : screens) {
      if (!screen || !screen->visible_ || !screen->opening_) continue;
      if (int place = wanted(id); place < 0 || history[std::size_t(place)].number != screen->opening_) {
        // When place is not negative, the same controller is about to show another entry, so it
        // leaves without animation.
        screen->hide(animated && place < 0);
        return true;
      }
    }
    // One waiting opening enters per step, since it changes what the next must wait for: of two
    // waiting popups, the second stays until the first has closed. One that is no popup waits
    // until the history is empty.
    if (!queue.empty() && !mustWait(queue.front())) {
      push(std::move(queue.front()));
      queue.pop_front();
      return true;
    }
    // From the lowest up, so that later ones come to lie above. appear() runs hooks that may
    // change the history, so everything is read from o and stored before that call, and the loop
    // ends with it.
    for (std::size_t i = 0; i < history.size(); i++) {
      Opening& o = history[i];
      ScreenController* screen = find(o.id);
      if (!screen || wanted(o.id) != int(i)) continue;
      // Only the entry in front uses up its mark. It lets a window that stayed visible below a
      // popup appear again, so that its propertiesSet runs once the popup has gone.
      bool isBack = i + 1 == history.size() && std::exchange(o.cameBack, false);
      if (screen->visible_ && !isBack) continue;
      if (!screen->visible_) screen->node().setSiblingIndex(screen->node().parent()->childCount());
      // Must be compared before the next two lines overwrite both fields. A window opened again on
      // top of itself keeps its number, and a new record is what shows that this is no return.
      screen->isReturn_ = screen->opening_ == o.number && screen->record_ == o.record;
      screen->opening_ = o.number;
      screen->record_ = o.record;
      screen->appear();
      return true;
    }
    return false;
  }
  void push(Opening opening) {
    // The old front is covered now, so a propertiesSet still due there lapses; remove() marks it
    // again when it returns to the front.
    if (!history.empty()) history.back().cameBack = false;
    history.push_back(std::move(opening));
  }
  void remove(std::size_t place, bool animated) {
    // The entry leaves the history before the screen is hidden, so hooks that open or close others
    // already find it gone.
    Opening gone = std::move(history[place]);
    history.erase(history.begin() + std::ptrdiff_t(place));
    // After the erase, place equals the size only if the last entry went: of three, removing index
    // 2 leaves two. Closing one further back brings nothing to the front.
    if (place == history.size() && !history.empty()) history.back().cameBack = true;
    if (auto* screen = find(gone.id); screen && screen->opening_ == gone.number) screen->hide(animated);
    settle(animated);
  }

  // Visible windows lie as they were opened, the dimmer right below the current one.
  void arrangeLayer() {
    Node& all = layer(Windows);
    std::size_t last = 0;
    Node* top = nullptr;
    for (std::size_t i = 0; i < history.size(); i++) {
      ScreenController* screen = find(history[i].id);
      // Passes over screens that are hidden, show another entry or stand in another layer. Once
      // one has been moved to the end, the later ones have a lower index than last and follow it,
      // which restores the order.
      if (!screen || !screen->visible_ || screen->opening_ != history[i].number || screen->node().parent() != &all) continue;
      if (top && screen->node().siblingIndex() < last) screen->node().setSiblingIndex(all.childCount());
      top = &screen->node();
      last = top->siblingIndex();
    }
    if (dimmer && (!top || dimmer->node().siblingIndex() + 1 != top->siblingIndex())) {
      dimmer->touch = false;  // it goes, where it is
      dimmer->fade(0);
      dimmer = nullptr;
    }
    if (!top || dimmer) return;
    auto made = std::make_unique<Node>("Dimmer");
    made->setBox(std::make_unique<Box>());
    made->box()->size = all.box()->size;  // at once: another finger may leave in this very frame
    Node& below = all.addChild(std::move(made));
    // Taking the window's own index pushes the window up by one: with the window at 2, the dimmer
    // gets 2 and the window 3.
    below.setSiblingIndex(top->siblingIndex());
    dimmer = below.add<Dimmer>();
    dimmer->touch = true;
    dimmer->colour = dimmerColor().withAlpha(0);
    dimmer->fade(dimmerColor().a, top->need<ScreenController>().dimAfter);
  }
};

ScreenFrame* ScreenFrame::current() { return Runtime::current().state<CurrentFrame>().frame; }
void ScreenFrame::created() {
  state_ = std::make_shared<State>(*this);
  std::string scene = "scenes/" + Runtime::current().sceneName();  // its template names the folder of its screens
  if (Prefab::exists(scene))
    if (auto folder = Prefab::load(scene).attribute("screens"); !folder.empty())
      folders_ = {std::string(folder), "battle", "common"};
  Runtime::current().state<CurrentFrame>().frame = Ref<ScreenFrame>::lasting(this);
}
void ScreenFrame::destroyed() {
  for (auto& [order, layer] : state_->layers)
    if (layer) layer->destroy();
  auto& now = Runtime::current().state<CurrentFrame>().frame;
  // Cleared only if it is still this one, since another frame may have registered itself in the
  // meantime.
  if (now == this) now = nullptr;
}
// The dimmer stays in place and goes on taking touches. arrangeLayer() leaves it alone while it
// lies right below the top window, and makes a new, dark one when that changes.
void ScreenFrame::clearDimmer() {
  if (state_->dimmer) state_->dimmer->fade(0);
}

// ---- Registering.
std::string ScreenFrame::templatePath(std::string_view id) const {
  // The first folder that has the template wins, so one in the scene's own folder hides one of the
  // same id in a later folder.
  for (auto& folder : folders_) {
    std::string path = folder + "/" + std::string(id);
    if (Prefab::exists(path)) return path;
  }
  return {};
}
ScreenController* ScreenFrame::load(std::string_view id) {
  if (auto* known = state_->find(id)) return known;
  std::string path = templatePath(id);
  if (path.empty()) {
    logError("there is no screen \"" + std::string(id) + "\"");
    return nullptr;
  }
  // Stays null when the template cannot be made or its root has no controller; in the second case
  // the node is destroyed before the failure is raised.
  ScreenController* made = nullptr;
  contained(path, [&] {
    Node& node = Prefab::load(path).makeInactive(state_->layer(Windows));
    node.createNow();
    made = node.get<ScreenController>();
    if (made) return registerScreen(id, *made);
    node.destroy();
    fail("the screen \"" + std::string(id) + "\" has no controller");
  });
  return made;
}
void ScreenFrame::registerScreen(std::string_view id, ScreenController& controller) {
  Node& node = controller.node();
  node.setActive(false);
  if (!node.box()) node.setBox(std::make_unique<Box>());
  if (node.parent() != &state_->layer(Windows)) node.setParent(state_->layer(Windows));
  controller.id_ = id;
  controller.frame_ = this;
  state_->screens.insert_or_assign(std::string(id), Ref<ScreenController>::lasting(&controller));
}
bool ScreenFrame::isRegistered(std::string_view id) const { return state_->find(id) != nullptr; }
ScreenController* ScreenFrame::screen(std::string_view id) const { return state_->find(id); }

ScreenFrame::Order ScreenFrame::orderOf(PanelPriority priority) {
  // Indexed by the value of PanelPriority, so it must follow the order of that enum: Toast is 4
  // there and gives the layer at 300.
  static constexpr Order orders[] = {Panels, Prioritary, Tutorial, Blocker, Toast, TouchFx};
  return orders[std::size_t(priority)];
}

// ---- Windows.
static void putOver(Node& node, Node& layer) {
  if (node.parent() != &layer) node.setParent(layer);
  int order = node.box()->order;
  // Finds the place behind the last sibling whose box order is not higher, counting without the
  // node itself. Among siblings of order 0, 0 and 5, a node of order 0 gets place 2. Siblings
  // without a box count as lower.
  std::size_t place = 0, count = 0;
  layer.eachChild([&](Node& other) {
    if (&other == &node) return;
    ++count;
    if (!other.box() || other.box()->order <= order) place = count;
  });
  node.setSiblingIndex(place);
}
void ScreenFrame::openWindow(std::string_view id, std::shared_ptr<ScreenProperties> record) {
  State& s = *state_;
  ScreenController* screen = s.need(id);
  if (!screen) return;
  auto* flags = dynamic_cast<WindowProperties*>(record.get());
  if (screen->overlay || (flags && flags->isOverlay)) {
    int order = screen->priority == PanelPriority::None ? int(BehindPanels) : orderOf(screen->priority);
    putOver(screen->node(), s.layer(order));
    // 0 keeps it out of the history: step() does not hide it for want of an entry, and
    // closeWindow() hides it directly.
    screen->opening_ = 0;
    screen->record_ = std::move(record);
    screen->hasNews();
    screen->appear();
    return layoutNow(screen->node());  // it keeps other fingers from what lies below in this very frame
  }
  Opening opening = s.describe(id, *screen, record);
  bool waits = screen->waits || (flags && flags->waits);
  // A queue that is not empty makes it wait too, or it would overtake those that came earlier.
  // Openings that do not wait go past the queue.
  if (waits && (!s.queue.empty() || s.mustWait(opening))) {
    s.queue.push_back(std::move(opening));
    return;
  }
  if (!s.history.empty() && s.history.back().id == id) {  // the same one again: only the record changes
    // With the old number kept, step() sees no change of entry and does not hide the window;
    // cameBack then makes it appear again with the new record.
    opening.number = s.history.back().number;
    opening.cameBack = true;
    s.history.back() = std::move(opening);
    screen->hasNews();
  } else {
    s.push(std::move(opening));
  }
  s.settle(true);
}
void ScreenFrame::close(ScreenController& controller) {
  // A copy, because the hooks that run while it closes may do away with the controller that owns
  // the string.
  std::string id = controller.screenId();
  if (controller.opening_) closeWindow(id);
  else controller.hide();
}
void ScreenFrame::closeWindow(std::string_view id, bool animated) {
  State& s = *state_;
  // Closes the entry nearest the front if the id stands there several times. Openings still in the
  // queue are left alone.
  for (std::size_t i = s.history.size(); i-- > 0;)
    if (s.history[i].id == id) return s.remove(i, animated);
  if (auto* screen = s.find(id); screen && !screen->opening_) screen->hide(animated);
}
void ScreenFrame::closeCurrentWindow(bool animated) {
  if (!state_->history.empty()) state_->remove(state_->history.size() - 1, animated);
}
void ScreenFrame::closeAllWindows(bool animated) {
  state_->history.clear();
  state_->queue.clear();
  state_->settle(animated);
  // settle() hid the visible ones. Those whose leaving animation still runs are no longer visible_
  // and are cut short below, over a copy of the map because hooks may change the original.
  if (animated) return;
  for (auto& [id, screen] : std::map(state_->screens))  // also those that were just leaving
    if (screen && screen->opening_ && !screen->visible_) screen->hide(false);
}
ScreenController* ScreenFrame::currentWindow() const {
  return state_->history.empty() ? nullptr : state_->find(state_->history.back().id);
}
ScreenController* ScreenFrame::inFront() const {
  for (auto& [id, screen] : state_->screens)
    if (screen && screen->visible_ && screen->ofWindow) return screen;
  return currentWindow();
}
bool ScreenFrame::isPopupInFront() const { return !state_->history.empty() && state_->history.back().popup; }

// ---- Panels.
void ScreenFrame::showPanel(std::string_view id, std::shared_ptr<ScreenProperties> record) {
  ScreenController* screen = state_->need(id);
  if (!screen) return;
  auto* flags = dynamic_cast<PanelProperties*>(record.get());
  putOver(screen->node(),
          state_->layer(orderOf(flags && flags->priority != PanelPriority::None ? flags->priority : screen->priority)));
  screen->opening_ = 0;
  // Remembers the window in front. If the panel is ofWindow, step() hides it as soon as another
  // number is in front: shown over 7, it goes when a popup opens as 8.
  screen->over_ = state_->front();
  screen->record_ = std::move(record);
  screen->hasNews();
  screen->appear();
  layoutNow(screen->node());  // it keeps other fingers from what lies below in this very frame
}
void ScreenFrame::hidePanel(std::string_view id, bool animated) {
  if (auto* screen = state_->find(id)) screen->hide(animated);
}
bool ScreenFrame::isPanelOpen(std::string_view id) const {
  auto* screen = state_->find(id);
  return screen && screen->isVisible();
}
void ScreenFrame::showScreen(std::string_view id, std::shared_ptr<ScreenProperties> record) {
  ScreenController* screen = state_->need(id);
  if (!screen) return;
  if (screen->isWindow()) openWindow(id, std::move(record));
  else showPanel(id, std::move(record));
}

std::string ScreenFrame::dump() const {
  std::string text = "windows:";
  for (auto& o : state_->history) text += " " + o.id + (state_->find(o.id)->isVisible() ? "" : "(hidden)");
  text += "\nwaiting:";
  for (auto& o : state_->queue) text += " " + o.id;
  // Overlays are listed here too, since their opening_ is 0 like that of a panel.
  text += "\npanels:";
  for (auto& [id, screen] : state_->screens)
    if (screen && screen->visible_ && !screen->opening_) text += " " + id;
  return text;
}

}  // namespace engine
