// What the player does there, and what the desktop tells: size, focus, lock.
#include "engine/platform/input.h"
#include "engine/platform/preferences.h"
#include "engine/tree/runtime.h"
#include "engine/window/game_window.h"
#include <algorithm>
#include <gio/gio.h>

namespace engine {

// Turns SDL events and the desktop's lock signal into calls on input() and Runtime. pumpEvents
// pauses after a sleep of the machine, waits briefly while paused, empties SDL's queue, then lets
// GLib deliver what has arrived. Mouse and finger places go through onScreen into screen units,
// and touchOf gives fingers small touch numbers. What is pressed lives in held, so that letGo can
// end touches whose release will not come. listenForLock is called beforehand; lockChanged then
// runs from within pumpEvents.
static struct {
  // The index is the touch number, the value the finger's id plus one, since 0 may be a real id.
  std::vector<SDL_FingerID> fingers;  // by touch; 0 = none
  bool isMouseDown = false, isCtrlDown = false;
} held;

static Vec2 onScreen(float x, float y) {  // from shares of the window
  // Viewport y counts from the bottom, SDL's from the top, so the upper bar is what height and y
  // leave over. With 800 pixels, a viewport 720 high and y 40, a share of 0.5 gives (400 - 40) *
  // 720 / 720 = 360, the middle. Places on the black bars fall outside the screen's range.
  auto to = viewport();
  auto& size = screen();
  return {(x * float(size.pixelsWide) - float(to.x)) * screen().width / float(to.width),
          (y * float(size.pixelsHigh) - float(size.pixelsHigh - to.height - to.y)) * Screen::height / float(to.height)};
}
static Vec2 mousePlace(int x, int y) {
  int wide = 1, high = 1;
  SDL_GetWindowSize(gameWindow().window, &wide, &high);
  // Mouse places are in window units, which may differ from pixels on dense displays; as shares
  // they need no scale. The half aims at the middle of the unit.
  return onScreen((float(x) + 0.5f) / float(wide), (float(y) + 0.5f) / float(high));
}
static Key keyOf(SDL_Keycode code) {
  switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return Key::Back;
    case SDLK_SPACE: return Key::Space;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::Enter;
    case SDLK_F10: return Key::F10;
    case SDLK_F11: return Key::F11;
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_HOME: return Key::Home;
    case SDLK_END: return Key::End;
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_DELETE: return Key::Delete;
    default: return Key::Other;
  }
}
// The mouse is touch 0; fingers take the lowest numbers that are free.
static int touchOf(SDL_FingerID finger, bool isNew) {
  for (std::size_t i = 0; i < held.fingers.size(); i++)
    if (held.fingers[i] == finger + 1) return int(i);
  if (!isNew) return -1;
  // A held mouse reserves 0: the first finger then gets 1, and the list grows to two with place 0
  // empty.
  std::size_t place = held.isMouseDown ? 1 : 0;
  while (place < held.fingers.size() && held.fingers[place]) ++place;
  if (place >= held.fingers.size()) held.fingers.resize(place + 1);
  held.fingers[place] = finger + 1;
  return int(place);
}
static void paste() {
  char* copied = SDL_GetClipboardText();
  std::string_view text = trim(copied ? copied : "");
  input().type(text.substr(0, text.find_first_of("\r\n")));  // fields have one line
  // Freed last, because text is a view that may point into this copy.
  SDL_free(copied);
}
static void pressedWithCtrl(const SDL_Keysym& key) {
  // From 128 up the key's position decides: SDL_SCANCODE_V is 21 past SDL_SCANCODE_A, and 'a' + 21
  // is 'v'.
  int letter = key.sym < 128 ? key.sym : 'a' + key.scancode - SDL_SCANCODE_A;  // of an Arabic keyboard, say
  if (letter == 'v') paste();
  if (letter != 'a') return;
  input().key(Key::All, true);
  input().key(Key::All, false);
}
static void letGo() {  // nobody tells us of releases while the window is not in front
  // The exchange clears the entry, so a release that arrives later finds nothing held, and
  // pumpEvents drops it.
  if (std::exchange(held.isMouseDown, false)) input().lose(0);
  for (std::size_t i = 0; i < held.fingers.size(); i++)
    if (std::exchange(held.fingers[i], 0)) input().lose(int(i));
}
static void windowChanged(const SDL_WindowEvent& event) {
  auto& w = gameWindow();
  w.toPaint = 3;  // some drivers follow a new size a frame late
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: {
      int wide = event.data1, high = event.data2;
      // The event counts in window units, but fitScreen needs pixels.
      SDL_GL_GetDrawableSize(w.window, &wide, &high);
      fitScreen(wide, high);
      SDL_DisplayMode desktop{};
      SDL_GetDesktopDisplayMode(std::max(SDL_GetWindowDisplayIndex(w.window), 0), &desktop);
      // Sizes that come from full screen or maximizing are not remembered, nor one that equals the
      // desktop's. What is stored is in window units, as SDL_CreateWindow takes them.
      bool isChosen = !w.isFull && !(SDL_GetWindowFlags(w.window) & (SDL_WINDOW_FULLSCREEN | SDL_WINDOW_MAXIMIZED));
      if (isChosen && (event.data1 != desktop.w || event.data2 != desktop.h)) {
        preferences().set("window_width", event.data1);
        preferences().set("window_height", event.data2);
      }
      break;
    }
    case SDL_WINDOWEVENT_FOCUS_LOST:
    case SDL_WINDOWEVENT_MINIMIZED:
      letGo();
      Runtime::current().setPaused(true, event.event == SDL_WINDOWEVENT_MINIMIZED);
      break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: Runtime::current().setPaused(false); break;
    default: break;
  }
}

// Few windows are told that the screen is locked; the desktop says it to all programs of the session.
static void lockChanged(GDBusConnection*, const char*, const char*, const char* from, const char*, GVariant* what, void*) {
  // The subscription names no interface, so ActiveChanged of other services arrives here too. The
  // type is tested first because g_variant_get demands a value that matches its format.
  if (!g_str_has_suffix(from, ".ScreenSaver") || !g_variant_is_of_type(what, G_VARIANT_TYPE("(b)"))) return;
  gboolean isLocked = false;
  g_variant_get(what, "(b)", &isLocked);
  if (isLocked) letGo();
  // After unlocking, the game resumes at once if the window has the keyboard; else it stays paused
  // until focus or the player comes back.
  if (isLocked || SDL_GetKeyboardFocus() == gameWindow().window) Runtime::current().setPaused(isLocked);
}
void listenForLock() {
  auto found = [](GObject*, GAsyncResult* result, void*) {
    GDBusConnection* session = g_bus_get_finish(result, nullptr);
    if (!session) return;
    // GLib would otherwise end the process when the session bus closes.
    g_dbus_connection_set_exit_on_close(session, false);
    g_dbus_connection_signal_subscribe(session, nullptr, nullptr, "ActiveChanged", nullptr, nullptr,
                                       G_DBUS_SIGNAL_FLAGS_NONE, lockChanged, nullptr, nullptr);
  };
  // Nothing waits here: found runs in a later pumpEvents, and without a session bus no lock is
  // noticed.
  g_bus_get(G_BUS_TYPE_SESSION, nullptr, found, nullptr);
}

static bool isOfPlayer(const SDL_Event& e) {
  return e.type == SDL_KEYDOWN || e.type == SDL_MOUSEMOTION || e.type == SDL_MOUSEBUTTONDOWN || e.type == SDL_FINGERDOWN;
}
void pumpEvents() {
  auto& w = gameWindow();
  if (!w.window) return;
  // This stays true until makeContext notes the sleep anew, which happens once showChanges has
  // found the context lost.
  if (hasSlept())
    Runtime::current().setPaused(true);  // until the player moves: the desktop may be locked, and tells no window
  if (Runtime::current().isPaused()) {   // nothing moves: let the machine rest, and the desktop lock itself
    SDL_EnableScreenSaver();
    // Without a place for the event, SDL leaves it queued for the loop below. An event ends the
    // wait early.
    SDL_WaitEventTimeout(nullptr, 100);
  } else {
    SDL_DisableScreenSaver();
  }
  for (SDL_Event e; SDL_PollEvent(&e);) {
    // Resuming comes before the switch, so the event that wakes the game also takes effect in it.
    if (isOfPlayer(e) && SDL_GetKeyboardFocus() == w.window) Runtime::current().setPaused(false);
    switch (e.type) {
      case SDL_QUIT: Runtime::current().quit(); break;
      case SDL_WINDOWEVENT: windowChanged(e.window); break;
      case SDL_MOUSEBUTTONDOWN:
        if (e.button.button != SDL_BUTTON_LEFT || e.button.which == SDL_TOUCH_MOUSEID) break;
        held.isMouseDown = true;
        SDL_CaptureMouse(SDL_TRUE);  // a drag may leave the window
        input().press(0, mousePlace(e.button.x, e.button.y));
        break;
      case SDL_MOUSEBUTTONUP:
        // A release counts if its press did; one that letGo has already ended is ignored. Other
        // buttons leave isMouseDown alone.
        if (e.button.button != SDL_BUTTON_LEFT || !std::exchange(held.isMouseDown, false)) break;
        SDL_CaptureMouse(SDL_FALSE);
        input().release(0, mousePlace(e.button.x, e.button.y));
        break;
      case SDL_MOUSEMOTION:
        if (e.motion.which != SDL_TOUCH_MOUSEID) input().move(0, mousePlace(e.motion.x, e.motion.y));
        break;
      case SDL_MOUSEWHEEL:
        // SDL's wheel is positive away from the player, hence the sign: a notch towards the
        // player, -1, becomes 60.
        if (!Runtime::current().isPaused()) input().turnWheel(Vec2{e.wheel.preciseX, -e.wheel.preciseY} * 60);
        break;
      case SDL_FINGERDOWN: input().press(touchOf(e.tfinger.fingerId, true), onScreen(e.tfinger.x, e.tfinger.y)); break;
      case SDL_FINGERMOTION:
        if (int touch = touchOf(e.tfinger.fingerId, false); touch >= 0)
          input().move(touch, onScreen(e.tfinger.x, e.tfinger.y));
        break;
      case SDL_FINGERUP:
        if (int touch = touchOf(e.tfinger.fingerId, false); touch >= 0) {
          held.fingers[std::size_t(touch)] = 0;
          input().release(touch, onScreen(e.tfinger.x, e.tfinger.y));
        }
        break;
      case SDL_KEYDOWN:
      case SDL_KEYUP:
        // Remembered because text events carry no modifiers of their own.
        held.isCtrlDown = e.key.keysym.mod & KMOD_CTRL;
        // Without the test for repeats, holding F11 would switch back and forth.
        if (e.type == SDL_KEYDOWN && !e.key.repeat && e.key.keysym.sym == SDLK_F11) setFullScreen(!w.isFull);
        if (e.type == SDL_KEYDOWN && held.isCtrlDown) pressedWithCtrl(e.key.keysym);
        if (Key key = keyOf(e.key.keysym.sym); key != Key::Other) input().key(key, e.type == SDL_KEYDOWN);
        break;
      case SDL_TEXTINPUT:
        if (!held.isCtrlDown) input().type(e.text.text);  // Arabic keyboards write even then
        break;
      default: break;
    }
  }
  // Runs whatever is ready without blocking, including found and lockChanged.
  while (g_main_context_iteration(nullptr, false)) {}  // the lock, and notices on their way
}

}  // namespace engine
