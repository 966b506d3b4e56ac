// Brings what Runtime::draw has painted into the window: all of it, or only where it has changed.
#include "engine/drawing/batch.h"
#include "engine/window/game_window.h"
#include <GLES3/gl3.h>
#include <GLES2/gl2ext.h>
#include <algorithm>
#include <chrono>

namespace engine {

static int painted = 0;     // frames
static double shownAt = 0;  // the last one

static double secondsNow() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}
static void clearAll() {
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}
void flushTo(const Viewport& to, const Changes* changes) {
  if (!changes) clearAll();
  screenBatch().flush(to, changes);
  if (screenBatch().isSoftware) glFinish();  // it draws on our own cores
  ++painted;
}
int framesPainted() { return painted; }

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
// Screens have a pace of their own, but some drivers that say so don't wait for them: no more than two pictures for each
// that a fast one shows.
static double leastPace() {
  SDL_DisplayMode mode{};
  SDL_GetCurrentDisplayMode(std::max(SDL_GetWindowDisplayIndex(gameWindow().window), 0), &mode);
  return 1. / std::max(2 * mode.refresh_rate, 250);
}
void present() {
  bool isStill = !showChanges();
  double rest = shownAt + (gameWindow().waits && !isStill ? leastPace() : 1 / 60.) - secondsNow();
  if (rest > 0.001) SDL_Delay(Uint32(rest * 1000));
  shownAt = secondsNow();
}

}  // namespace engine
