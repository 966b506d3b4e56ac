#pragma once
// Windows, popups and panels. A screen is a template (its id is the file's name) whose root carries a controller:
//
//   struct ConfirmPopupProperties : WindowProperties { std::string message; std::function<void()> onConfirm; };
//   class ConfirmPopupController : public Popup<ConfirmPopupProperties> {
//     PROPS(ConfirmPopupController, ScreenController)
//     PROP(Ref<Text>, message);
//     void propertiesSet() override { message->set(properties().message); }
//     ACTION(confirm) { auto then = properties().onConfirm; close(); if (then) then(); }
//   };
//
// Hooks of a screen: created -> [opened: record stored -> enabled -> propertiesSet -> shown] -> firstFrame (the first time)
// -> transitionFinished -> ... -> hiding -> disabled. propertiesSet runs again, with the kept record, when a window comes
// back because the one above it closed: it must be repeatable, so clear before you build.
#include "engine/tree/routine.h"
#include "engine/ui/ui.h"

namespace engine {

struct ScreenProperties {
  virtual ~ScreenProperties() = default;
};
struct WindowProperties : ScreenProperties {
  bool hideOnForegroundLost = true;
  bool waits = false;      // opens when no popup is in front any more; the same id may wait several times
  bool isPopup = false;    // lies over the window below, which stays visible
  bool isOverlay = false;  // outside history, queue and back key
};
enum class PanelPriority : std::uint8_t { None, Prioritary, Tutorial, Blocker, Toast, TouchFx };
struct PanelProperties : ScreenProperties {
  PanelPriority priority = PanelPriority::None;
};

// What a screen shows is a plain struct; this holds one of any kind.
template <class P> struct Held : ScreenProperties {
  explicit Held(P p) : value(std::move(p)) {}
  P value;
};
template <class P> std::shared_ptr<ScreenProperties> hold(P record) {
  if constexpr (std::is_base_of_v<ScreenProperties, P>) return std::make_shared<P>(std::move(record));
  else return std::make_shared<Held<P>>(std::move(record));
}

class ScreenFrame;
class ScreenController : public Component {
 public:
  PROPS(ScreenController, Component)
  // What a template says of its own screen, for openings without a record.
  PROP(bool, popup) = false;  // a screen with "Popup" in its id always is one
  PROP(bool, waits) = false;
  PROP(bool, hideOnForegroundLost) = true;
  PROP(bool, overlay) = false;
  PROP(PanelPriority, priority) = PanelPriority::None;
  PROP(bool, ofWindow) = false;  // a panel that tells more of the window in front: goes with it, and first at the back key
  PROP(float, dimAfter) = 0;     // seconds in which what lies below can still be seen
  PROP(float, deafFor) = 0;      // seconds after it came in which a finger still means what was there before

  virtual void propertiesSet() {}  // each opening, and each return to the front
  virtual void shown() {}          // each time it becomes visible
  virtual void transitionFinished() {}
  virtual void hiding() {}  // release what propertiesSet built
  virtual bool isWindow() const { return true; }

  ACTION(close) { requestClose(); }        // templates: onClick="close"
  virtual void back() { requestClose(); }  // the back key
  void requestClose();                     // a window: through the frame; a panel or an inner one: hide()
  // For controllers inside other screens, which no frame knows. Without a record the last one is kept.
  void show(std::shared_ptr<ScreenProperties> record = nullptr);
  void hide(bool animated = true);
  void hasNews();  // it shows other buttons or asks another price now. Openings tell it by themselves
  bool isVisible() const { return visible_; }
  bool isInTransition() const { return inTransition_; }
  // What lay over it has gone: it shows what was chosen before. False when it was asked for anew.
  bool isReturn() const { return isReturn_; }
  const std::string& screenId() const { return id_; }
  ScreenFrame* screenFrame() const { return frame_; }

 protected:
  std::shared_ptr<ScreenProperties> record_;

 private:
  friend class ScreenFrame;
  void appear();  // enabled, propertiesSet, shown, then the transition
  void finishLater(bool in);
  void finish(bool in, std::uint32_t step);
  void setInTransition(bool on);
  static Routine finishNextFrame(Ref<ScreenController> screen, bool in, std::uint32_t step);
  std::string id_;
  ScreenFrame* frame_ = nullptr;
  std::uint64_t opening_ = 0;  // of the frame's history: whose record it shows
  std::uint64_t over_ = 0;     // the opening that was in front when it was shown
  std::uint32_t step_ = 0;     // counts showing and hiding: what belongs to an earlier one is void
  bool visible_ = false, inTransition_ = false, isReturn_ = false;
  double heardFrom_ = 0;  // by deafFor
};
extern template const Type& typeOf<ScreenController>();  // described once, in screens.cpp, not again for each screen

template <class P = WindowProperties> class Window : public ScreenController {
 public:
  using Properties = P;
  P& properties() const {
    if (P* p = held()) return *p;
    fail(screenId() + " was opened without its record");
  }
  bool hasProperties() const { return held() != nullptr; }

 private:
  P* held() const {
    if constexpr (std::is_base_of_v<ScreenProperties, P>) return dynamic_cast<P*>(record_.get());
    else if (auto* it = dynamic_cast<Held<P>*>(record_.get())) return &it->value;
    else return nullptr;
  }
};
template <class P = WindowProperties> class Popup : public Window<P> {  // lies over the window below
 public:
  Popup() { this->popup = true; }
};
template <class P = PanelProperties> class Panel : public Window<P> {
 public:
  bool isWindow() const override { return false; }
};

// How a screen comes and goes; on its root. Without one: at once.
class ScreenTransition : public Component {
 public:
  PROPS(ScreenTransition, Component)
  virtual void play(bool in, std::function<void()> done) = 0;  // a running one is replaced without its `done`
  virtual void stop() {}                                       // the screen stands as at rest; no `done`
};

class ScreenFrame : public Component {  // one a scene
 public:
  PROPS(ScreenFrame, Component)
  static ScreenFrame* current();  // of the running scene

  // ---- Layers, from back to front; the numbers are those of liftAbove.
  enum Order : int {
    BehindPanels = -10,
    Panels = 0,
    Windows = 10,
    Prioritary = 20,
    Tutorial = 100,
    Blocker = 200,
    Toast = 300,
    TouchFx = 400
  };
  static Order orderOf(PanelPriority priority);  // overlays without a priority lie behind the panels

  // ---- Registering. Templates are looked for in the folder that the scene's template names (screens="home"), then in
  // "battle", then in "common".
  void setFolders(std::vector<std::string> folders) { folders_ = std::move(folders); }
  std::string templatePath(std::string_view id) const;  // "" when there is none
  ScreenController* load(std::string_view id);          // makes it, switched off; null and logged when it cannot
  void registerScreen(std::string_view id, ScreenController& controller);
  bool isRegistered(std::string_view id) const;
  ScreenController* screen(std::string_view id) const;

  // ---- Windows. All changes of state happen inside the call; only the animation takes time.
  void openWindow(std::string_view id, std::shared_ptr<ScreenProperties> record = nullptr);
  template <class P>
    requires std::is_class_v<P> && (!std::is_convertible_v<P, std::shared_ptr<ScreenProperties>>)
  void openWindow(std::string_view id, P record) {
    openWindow(id, hold(std::move(record)));
  }
  void closeWindow(std::string_view id, bool animated = true);
  void closeCurrentWindow(bool animated = true);
  void closeAllWindows(bool animated = true);
  ScreenController* currentWindow() const;  // null when there is none; never an overlay
  ScreenController* inFront() const;        // whom the back key is for: that window, or a panel of it
  bool isPopupInFront() const;

  // ---- Panels.
  void showPanel(std::string_view id, std::shared_ptr<ScreenProperties> record = nullptr);
  template <class P>
    requires std::is_class_v<P> && (!std::is_convertible_v<P, std::shared_ptr<ScreenProperties>>)
  void showPanel(std::string_view id, P record) {
    showPanel(id, hold(std::move(record)));
  }
  void hidePanel(std::string_view id, bool animated = true);
  bool isPanelOpen(std::string_view id) const;
  void showScreen(std::string_view id, std::shared_ptr<ScreenProperties> record = nullptr);  // whichever it is

  std::string dump() const;  // the stack, the queue and the panels, for scripts
  void clearDimmer();        // what lies below the current window is seen well, for as long as that is the current one

  void created() override;
  void destroyed() override;

 private:
  friend class ScreenController;
  struct State;
  void close(ScreenController& controller);
  std::shared_ptr<State> state_;
  std::vector<std::string> folders_{"common"};
};

}  // namespace engine
