#pragma once
// What the files of this folder share: the one window of the process, and what the driver holds for it.
//   window       makes both, and the driver's part anew when it is lost
//   events       what the player does there, and what the desktop tells
//   showing      frames on their way into the window
//   screenshot   one into a file
#include "engine/window/window.h"
#include <GLES3/gl3.h>
#include <SDL.h>

namespace engine {

struct GameWindow {
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  bool hasFailed = false, waits = false, isFull = false;
  GLenum (*resetStatus)() = nullptr;     // of drivers that can tell
  double slept = 0;                      // seconds of the machine, when the context was made
  int toPaint = 0;                       // frames that are painted whole, whatever has changed
  GLuint picture = 0, pictureFrame = 0;  // where the processor paints: what is shown, so that only changes are painted
  int pictureWide = 0, pictureHigh = 0;
};
GameWindow& gameWindow();

bool hasSlept();  // the machine, since the context was made
bool isContextLost();
void listenForLock();
void flushTo(const Viewport& to, const Changes* changes = nullptr);  // paints the frame, or only its changes

}  // namespace engine
