#include "engine/drawing/batch.h"
#include "engine/platform/platform.h"
#include "engine/platform/preferences.h"
#include "engine/tree/runtime.h"
#include "engine/window/game_window.h"
#include <GLES3/gl3.h>
#include <GLES2/gl2ext.h>
#include <algorithm>
#include <cstring>
#include <malloc.h>

namespace engine {

GameWindow& gameWindow() {
  static GameWindow window;
  return window;
}

namespace {
bool startVideo(bool wantsDisplay) {
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // else a finger counts twice
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
  if (wantsDisplay) {
    SDL_SetHint(SDL_HINT_APP_NAME, platform().name.c_str());  // desktops tell who keeps the screen on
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
  w.waits = isSeen && SDL_GL_SetSwapInterval(1) == 0 && !screenBatch().isSoftware;  // llvmpipe only says so
  return true;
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
  if (isHeadless) SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 8);  // like the picture: Mesa 25 copies it as it is only then
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // nothing uses it, and it would cost
  const char* title = isHeadless ? "" : platform().name.c_str();
  w.window = SDL_CreateWindow(
      title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, std::max(wide, 320), std::max(high, 240),
      SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (isHeadless ? SDL_WINDOW_HIDDEN : 0u));
  if (!w.window || !makeContext()) {
    bool isSoftware = SDL_getenv("LIBGL_ALWAYS_SOFTWARE");
    if (isSoftware && SDL_GetHintBoolean(SDL_HINT_VIDEO_X11_FORCE_EGL, SDL_FALSE)) return refuse();
    // Old cards know OpenGL ES 2 at the most, and drivers may be broken: there the processor paints, which only Mesa can do.
    // It is faster by GLX, but some displays have none.
    logOnce(LogLevel::Warning, std::string("the processor has to paint: ") + SDL_GetError());
    if (isSoftware) SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    SDL_setenv("LIBGL_ALWAYS_SOFTWARE", "1", 1);
    SDL_setenv("__GLX_VENDOR_LIBRARY_NAME", "mesa", 1);
    SDL_setenv("__EGL_VENDOR_LIBRARY_FILENAMES", "/usr/share/glvnd/egl_vendor.d/50_mesa.json", 1);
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

bool hasSlept() { return secondsAsleep() > gameWindow().slept + 1; }
// A reset empties the graphics card's memory. So may a sleep of the machine, and few drivers tell of that.
bool isContextLost() {
  auto& w = gameWindow();
  return !w.context || (w.resetStatus && w.resetStatus() != GL_NO_ERROR) || hasSlept();
}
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

}  // namespace engine
