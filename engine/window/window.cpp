#include "engine/window/window.h"
#include "engine/drawing/batch.h"
#include "engine/platform/input.h"
#include "engine/platform/preferences.h"
#include "engine/tree/runtime.h"
#include <GLES3/gl3.h>
#include <GLES2/gl2ext.h>
#include <SDL.h>
#include <algorithm>
#include <chrono>
#include <cstring>
#include <filesystem>
#include <gio/gio.h>
#include <malloc.h>
#include <png.h>

namespace engine {

static void listenForLock();

namespace {
struct GameWindow {
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  bool hasFailed = false, waits = false, isFull = false;
  std::vector<SDL_FingerID> fingers;  // by touch; 0 = none
  bool isMouseDown = false, isCtrlDown = false;
  double shownAt = 0;
  GLenum (*resetStatus)() = nullptr;     // of drivers that can tell
  double slept = 0;                      // seconds of the machine, when the context was made
  int toPaint = 0;                       // frames that are painted whole, whatever has changed
  GLuint picture = 0, pictureFrame = 0;  // where the processor paints: what is shown, so that only changes are painted
  int pictureWide = 0, pictureHigh = 0;
  int painted = 0;  // frames
};
GameWindow& gameWindow() {
  static GameWindow window;
  return window;
}
double secondsNow() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

constexpr const char* title = "Korvanth";

bool startVideo(bool wantsDisplay) {
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // else a finger counts twice
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
  SDL_SetHint(SDL_HINT_APP_NAME, title);  // desktops tell who keeps the screen on
  if (wantsDisplay) {
    bool wasAsked = SDL_getenv("SDL_VIDEODRIVER") != nullptr;
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    if (wasAsked || std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen") return true;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);  // its last resort shows nothing to anybody
    SDL_SetError("there is no display");
    return false;
  }
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
  return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
}

void setIcon(SDL_Window* window) {
  Sprite icon = Sprite::find("bow_icon/icon_bow_lv5");
  if (!icon) return;
  std::string pixels(bytesOf(*icon.cell(), true), '\0');
  readPixels(*icon.cell(), true, pixels.data());
  Block block = blockOf(*icon.cell(), true);
  int wide = icon.cell()->baked.boxWidth, high = icon.cell()->baked.boxHeight;
  for (std::size_t i = 0; i + 3 < pixels.size(); i += 4) {  // the desktop wants colours that are not premultiplied
    int a = std::uint8_t(pixels[i + 3]);
    for (std::size_t c = 0; c < 3 && a; c++) pixels[i + c] = char(std::min(255, std::uint8_t(pixels[i + c]) * 255 / a));
  }
  if (auto* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data() + (block.width + 1) * block.border * 4, wide, high,
                                                         32, block.width * 4, SDL_PIXELFORMAT_BGRA32)) {
    SDL_SetWindowIcon(window, surface);
    SDL_FreeSurface(surface);
  }
}

double secondsAsleep() {  // of the machine, since it was started
  timespec all{}, awake{};
  clock_gettime(CLOCK_BOOTTIME, &all);
  clock_gettime(CLOCK_MONOTONIC, &awake);
  return double(all.tv_sec - awake.tv_sec) + double(all.tv_nsec - awake.tv_nsec) * 1e-9;
}
bool makeContext() {
  auto& w = gameWindow();
  for (auto onReset : {SDL_GL_CONTEXT_RESET_LOSE_CONTEXT, SDL_GL_CONTEXT_RESET_NO_NOTIFICATION}) {  // some refuse the first
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, onReset);
    if ((w.context = SDL_GL_CreateContext(w.window))) break;
  }
  if (!w.context) return false;
  auto* renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  screenBatch().isSoftware = renderer && std::strstr(renderer, "llvmpipe");
  // Some windows would take our colours for linear ones, and brighten them.
  if (SDL_GL_ExtensionSupported("GL_EXT_sRGB_write_control")) glDisable(GL_FRAMEBUFFER_SRGB_EXT);
  w.resetStatus = nullptr;
  for (std::string maker : {"EXT", "KHR"})
    if (SDL_GL_ExtensionSupported(("GL_" + maker + "_robustness").c_str()))
      w.resetStatus = reinterpret_cast<GLenum (*)()>(SDL_GL_GetProcAddress(("glGetGraphicsResetStatus" + maker).c_str()));
  w.slept = secondsAsleep();
  bool isSeen =
      !(SDL_GetWindowFlags(w.window) & SDL_WINDOW_HIDDEN) && std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen";
  w.waits = isSeen && SDL_GL_SetSwapInterval(1) == 0;
  return true;
}
bool hasSlept() { return secondsAsleep() > gameWindow().slept + 1; }
// A reset empties the graphics card's memory. So may a sleep of the machine, and few drivers tell of that.
bool isContextLost() {
  auto& w = gameWindow();
  return !w.context || (w.resetStatus && w.resetStatus() != GL_NO_ERROR) || hasSlept();
}

bool openGraphics() {
  auto& w = gameWindow();
  if (w.context) return true;
  if (w.hasFailed || w.window) return false;
  bool isHeadless = !Runtime::exists() || Runtime::current().options.headless;
  int wide = screen().pixelsWide, high = screen().pixelsHigh;
  int lastWide = isHeadless ? 0 : preferences().integer("window_width");
  if (lastWide) wide = lastWide, high = preferences().integer("window_height", high);
  auto refuse = [&] {
    w.hasFailed = true;
    logError(std::string("nothing can be drawn: ") + SDL_GetError());
    return false;
  };
  mallopt(M_MMAP_THRESHOLD, 2 << 20);  // whole textures go back to the system when a driver without a card frees them
  if (!startVideo(!isHeadless)) return refuse();
  SDL_Rect desktop;  // may be smaller than the last one
  if (!isHeadless && SDL_GetDisplayUsableBounds(0, &desktop) == 0) {
    float room = std::min(float(desktop.w) / float(wide), float(desktop.h) / float(high));
    // Its frame needs room, too, and 4K screens show few pixels small. The last size stays where there is room for it.
    float fit = lastWide && room >= 1 ? 1 : std::min(0.9f * room, std::max(1.f, room * 2 / 3));
    wide = int(float(wide) * fit), high = int(float(high) * fit);
  }
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // nothing uses it, and it would cost
  w.window = SDL_CreateWindow(
      title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, std::max(wide, 320), std::max(high, 240),
      SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (isHeadless ? SDL_WINDOW_HIDDEN : 0u));
  if (!w.window || !makeContext()) {
    if (SDL_getenv("LIBGL_ALWAYS_SOFTWARE")) return refuse();
    // Old cards know OpenGL ES 2 at the most: there the processor paints.
    SDL_setenv("LIBGL_ALWAYS_SOFTWARE", "1", 1);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    w.window = nullptr;
    return openGraphics();
  }
  if (isHeadless) return true;
  SDL_SetWindowMinimumSize(w.window, 480, 360);
  setIcon(w.window);
  if (preferences().integer("window_full")) setFullScreen(true);
  int pixelsWide = wide, pixelsHigh = high;
  SDL_GL_GetDrawableSize(w.window, &pixelsWide, &pixelsHigh);
  fitScreen(pixelsWide, pixelsHigh);
  listenForLock();
  return true;
}

Viewport fit(int wide, int high) {
  float scale = std::min(float(wide) / screen().width, float(high) / Screen::height);
  int w = int(std::lround(screen().width * scale)), h = int(std::lround(Screen::height * scale));
  return {(wide - w) / 2, (high - h) / 2, w, h};
}
void clearAll() {
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}
}  // namespace

void setScreenSize(int pixelsWide, int pixelsHigh) {
  auto& w = gameWindow();
  if (w.window && !(SDL_GetWindowFlags(w.window) & SDL_WINDOW_HIDDEN)) {
    SDL_SetWindowSize(w.window, pixelsWide, pixelsHigh);
    SDL_GL_GetDrawableSize(w.window, &pixelsWide, &pixelsHigh);  // the desktop may see it otherwise
  }
  fitScreen(pixelsWide, pixelsHigh);
}
Viewport viewport() { return fit(screen().pixelsWide, screen().pixelsHigh); }
float pixelScale() { return float(viewport().height) / Screen::height; }

bool openWindow() { return openGraphics(); }

void renewGraphics() {
  auto& w = gameWindow();
  screenBatch().forgetGraphics();
  w.picture = w.pictureFrame = 0;
  w.pictureWide = w.pictureHigh = 0;
  w.toPaint = 3;
  if (w.context) SDL_GL_DeleteContext(w.context);
  makeContext();  // may take several tries while the card starts anew
}

void setFullScreen(bool on) {
  auto& w = gameWindow();
  if (!w.window || SDL_SetWindowFullscreen(w.window, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0) return;
  w.isFull = on;
  preferences().set("window_full", int(on));
}

// ---- What the player does.
static Vec2 onScreen(float x, float y) {  // from shares of the window
  auto to = viewport();
  auto& size = screen();
  return {(x * float(size.pixelsWide) - float(to.x)) * screen().width / float(to.width),
          (y * float(size.pixelsHigh) - float(size.pixelsHigh - to.height - to.y)) * Screen::height / float(to.height)};
}
static Vec2 mousePlace(int x, int y) {
  int wide = 1, high = 1;
  SDL_GetWindowSize(gameWindow().window, &wide, &high);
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
  auto& w = gameWindow();
  for (std::size_t i = 0; i < w.fingers.size(); i++)
    if (w.fingers[i] == finger + 1) return int(i);
  if (!isNew) return -1;
  std::size_t place = w.isMouseDown ? 1 : 0;
  while (place < w.fingers.size() && w.fingers[place]) ++place;
  if (place >= w.fingers.size()) w.fingers.resize(place + 1);
  w.fingers[place] = finger + 1;
  return int(place);
}
static void paste() {
  char* copied = SDL_GetClipboardText();
  std::string_view text = trim(copied ? copied : "");
  input().type(text.substr(0, text.find_first_of("\r\n")));  // fields have one line
  SDL_free(copied);
}
static void pressedWithCtrl(const SDL_Keysym& key) {
  int letter = key.sym < 128 ? key.sym : 'a' + key.scancode - SDL_SCANCODE_A;  // of an Arabic keyboard, say
  if (letter == 'v') paste();
  if (letter != 'a') return;
  input().key(Key::All, true);
  input().key(Key::All, false);
}
static void letGo() {  // nobody tells us of releases while the window is not in front
  auto& w = gameWindow();
  if (std::exchange(w.isMouseDown, false)) input().lose(0);
  for (std::size_t i = 0; i < w.fingers.size(); i++)
    if (std::exchange(w.fingers[i], 0)) input().lose(int(i));
}
static void windowChanged(const SDL_WindowEvent& event) {
  auto& w = gameWindow();
  w.toPaint = 3;  // some drivers follow a new size a frame late
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: {
      int wide = event.data1, high = event.data2;
      SDL_GL_GetDrawableSize(w.window, &wide, &high);
      fitScreen(wide, high);
      SDL_DisplayMode desktop{};
      SDL_GetDesktopDisplayMode(std::max(SDL_GetWindowDisplayIndex(w.window), 0), &desktop);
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
  if (!g_str_has_suffix(from, ".ScreenSaver") || !g_variant_is_of_type(what, G_VARIANT_TYPE("(b)"))) return;
  gboolean isLocked = false;
  g_variant_get(what, "(b)", &isLocked);
  if (isLocked) letGo();
  if (isLocked || SDL_GetKeyboardFocus() == gameWindow().window) Runtime::current().setPaused(isLocked);
}
static void listenForLock() {
  auto found = [](GObject*, GAsyncResult* result, void*) {
    GDBusConnection* session = g_bus_get_finish(result, nullptr);
    if (!session) return;
    g_dbus_connection_set_exit_on_close(session, false);
    g_dbus_connection_signal_subscribe(session, nullptr, nullptr, "ActiveChanged", nullptr, nullptr,
                                       G_DBUS_SIGNAL_FLAGS_NONE, lockChanged, nullptr, nullptr);
  };
  g_bus_get(G_BUS_TYPE_SESSION, nullptr, found, nullptr);
}

static bool isOfPlayer(const SDL_Event& e) {
  return e.type == SDL_KEYDOWN || e.type == SDL_MOUSEMOTION || e.type == SDL_MOUSEBUTTONDOWN || e.type == SDL_FINGERDOWN;
}
void pumpEvents() {
  auto& w = gameWindow();
  if (!w.window) return;
  if (hasSlept())
    Runtime::current().setPaused(true);  // until the player moves: the desktop may be locked, and tells no window
  if (Runtime::current().isPaused()) {   // nothing moves: let the machine rest, and the desktop lock itself
    SDL_EnableScreenSaver();
    SDL_WaitEventTimeout(nullptr, 100);
  } else {
    SDL_DisableScreenSaver();
  }
  for (SDL_Event e; SDL_PollEvent(&e);) {
    if (isOfPlayer(e) && SDL_GetKeyboardFocus() == w.window) Runtime::current().setPaused(false);
    switch (e.type) {
      case SDL_QUIT: Runtime::current().quit(); break;
      case SDL_WINDOWEVENT: windowChanged(e.window); break;
      case SDL_MOUSEBUTTONDOWN:
        if (e.button.button != SDL_BUTTON_LEFT || e.button.which == SDL_TOUCH_MOUSEID) break;
        w.isMouseDown = true;
        SDL_CaptureMouse(SDL_TRUE);  // a drag may leave the window
        input().press(0, mousePlace(e.button.x, e.button.y));
        break;
      case SDL_MOUSEBUTTONUP:
        if (e.button.button != SDL_BUTTON_LEFT || !std::exchange(w.isMouseDown, false)) break;
        SDL_CaptureMouse(SDL_FALSE);
        input().release(0, mousePlace(e.button.x, e.button.y));
        break;
      case SDL_MOUSEMOTION:
        if (e.motion.which != SDL_TOUCH_MOUSEID) input().move(0, mousePlace(e.motion.x, e.motion.y));
        break;
      case SDL_MOUSEWHEEL:
        if (!Runtime::current().isPaused()) input().turnWheel(Vec2{e.wheel.preciseX, -e.wheel.preciseY} * 60);
        break;
      case SDL_FINGERDOWN: input().press(touchOf(e.tfinger.fingerId, true), onScreen(e.tfinger.x, e.tfinger.y)); break;
      case SDL_FINGERMOTION:
        if (int touch = touchOf(e.tfinger.fingerId, false); touch >= 0)
          input().move(touch, onScreen(e.tfinger.x, e.tfinger.y));
        break;
      case SDL_FINGERUP:
        if (int touch = touchOf(e.tfinger.fingerId, false); touch >= 0) {
          w.fingers[std::size_t(touch)] = 0;
          input().release(touch, onScreen(e.tfinger.x, e.tfinger.y));
        }
        break;
      case SDL_KEYDOWN:
      case SDL_KEYUP:
        w.isCtrlDown = e.key.keysym.mod & KMOD_CTRL;
        if (e.type == SDL_KEYDOWN && !e.key.repeat && e.key.keysym.sym == SDLK_F11) setFullScreen(!w.isFull);
        if (e.type == SDL_KEYDOWN && w.isCtrlDown) pressedWithCtrl(e.key.keysym);
        if (Key key = keyOf(e.key.keysym.sym); key != Key::Other) input().key(key, e.type == SDL_KEYDOWN);
        break;
      case SDL_TEXTINPUT:
        if (!w.isCtrlDown) input().type(e.text.text);  // Arabic keyboards write even then
        break;
      default: break;
    }
  }
  while (g_main_context_iteration(nullptr, false)) {}  // the lock
}

// ---- Showing.
static void flushTo(const Viewport& to, const Changes* changes = nullptr) {
  if (!changes) clearAll();
  screenBatch().flush(to, changes);
  if (screenBatch().isSoftware) glFinish();  // it draws on our own cores
  ++gameWindow().painted;
}
int framesPainted() { return gameWindow().painted; }

// Binds the picture that holds what is shown. False when it is a new one.
static bool openPicture() {
  auto& w = gameWindow();
  auto& size = screen();
  if (!w.pictureFrame) glGenFramebuffers(1, &w.pictureFrame);
  glBindFramebuffer(GL_FRAMEBUFFER, w.pictureFrame);
  if (std::exchange(w.pictureWide, size.pixelsWide) == size.pixelsWide &&
      std::exchange(w.pictureHigh, size.pixelsHigh) == size.pixelsHigh)
    return true;
  w.pictureHigh = size.pixelsHigh;
  if (!w.picture) glGenTextures(1, &w.picture);
  glBindTexture(GL_TEXTURE_2D, w.picture);
  // As windows have it: llvmpipe paints that faster, and copies it as it is.
  glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, size.pixelsWide, size.pixelsHigh, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, w.picture, 0);
  return false;
}

void showFrame() {
  auto& w = gameWindow();
  if (!w.context) return;
  flushTo(viewport());
  SDL_GL_SwapWindow(w.window);
}
bool showChanges() {
  auto& w = gameWindow();
  if (!w.window || w.hasFailed) return false;
  if (isContextLost()) {
    renewGraphics();
    return false;  // the next frame brings all pictures again
  }
  auto& changes = screenBatch().changes();
  bool isWhole = w.toPaint > 0;
  if (changes.places.empty() && !isWhole) return false;
  if (isWhole) --w.toPaint;
  screenBatch().remember();
  if (!screenBatch().isSoftware) {
    showFrame();
    return true;
  }
  isWhole = !openPicture() || isWhole;
  auto& size = screen();
  auto to = viewport();
  to.y = size.pixelsHigh - to.height - to.y;
  to.isTurned = true;  // the copy is plain then
  flushTo(to, isWhole ? nullptr : &changes);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, size.pixelsWide, size.pixelsHigh, 0, size.pixelsHigh, size.pixelsWide, 0, GL_COLOR_BUFFER_BIT,
                    GL_NEAREST);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  SDL_GL_SwapWindow(w.window);
  return true;
}
void present() {
  auto& w = gameWindow();
  bool isStill = !showChanges();
  double pace = w.waits && !isStill ? 1 / 250. : 1 / 60.;  // the screen has its own, but some drivers don't wait for it
  double rest = w.shownAt + pace - secondsNow();
  if (rest > 0.001) SDL_Delay(Uint32(rest * 1000));
  w.shownAt = secondsNow();
}

static bool writePng(const std::string& file, int wide, int high, std::vector<std::uint8_t>& pixels) {
  std::error_code failed;
  if (auto folder = std::filesystem::path(file).parent_path(); !folder.empty())
    std::filesystem::create_directories(folder, failed);
  std::FILE* out = std::fopen(file.c_str(), "wb");
  if (!out) return false;
  png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
  png_infop info = png ? png_create_info_struct(png) : nullptr;
  std::vector<png_bytep> rows;
  for (int y = high - 1; y >= 0; y--)
    rows.push_back(pixels.data() + std::size_t(y) * std::size_t(wide) * 4);  // they come bottom up
  bool good = info && !setjmp(png_jmpbuf(png));
  if (good) {
    png_init_io(png, out);
    png_set_IHDR(png, info, png_uint_32(wide), png_uint_32(high), 8, PNG_COLOR_TYPE_RGB, PNG_INTERLACE_NONE,
                 PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_set_compression_level(png, 1);
    png_set_filter(png, 0, PNG_FILTER_SUB);
    png_write_info(png, info);
    png_set_filler(png, 0, PNG_FILLER_AFTER);  // the fourth byte says nothing here
    png_write_image(png, rows.data());
    png_write_end(png, nullptr);
  }
  png_destroy_write_struct(&png, &info);
  return std::fclose(out) == 0 && good;
}

bool savePicture(const std::string& file) {
  if (!openGraphics()) return false;
  Runtime::current().draw();
  auto& size = screen();
  // Into a picture of its own, so that size and content do not depend on the window.
  GLuint target = 0, colour = 0;
  glGenFramebuffers(1, &target);
  glGenRenderbuffers(1, &colour);
  glBindRenderbuffer(GL_RENDERBUFFER, colour);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, size.pixelsWide, size.pixelsHigh);
  glBindFramebuffer(GL_FRAMEBUFFER, target);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colour);
  flushTo(viewport());
  std::vector<std::uint8_t> pixels(std::size_t(size.pixelsWide) * std::size_t(size.pixelsHigh) * 4);
  glReadPixels(0, 0, size.pixelsWide, size.pixelsHigh, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glDeleteFramebuffers(1, &target);
  glDeleteRenderbuffers(1, &colour);
  bool good = writePng(file, size.pixelsWide, size.pixelsHigh, pixels);
  if (!good) logError("the picture " + file + " cannot be written");
  return good;
}

}  // namespace engine
