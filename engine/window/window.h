#pragma once
// The window: made once, resizable, its size and full screen remembered (F11). Headless runs have one, too, as soon
// as they save a picture: nobody sees it, and everything is drawn all the same. SDL_VIDEODRIVER=offscreen does that for
// others.
//   openWindow();  while (!runtime.isQuitting()) { pumpEvents(); runtime.frame(); runtime.draw(); present(); }
#include "engine/drawing/frame.h"

namespace engine {

bool openWindow();     // false, and logged, when there is no display, or it cannot draw
void pumpEvents();     // touches, keys, size and focus go where they belong
void present();        // shows what Runtime::draw has painted, and waits for the screen
bool showChanges();    // the same without waiting; false: the window shows it already
void showFrame();      // paints all of it in any case
int framesPainted();   // so far
void renewGraphics();  // when the driver lost all that it held: the next frame begins anew
void setFullScreen(bool on);

// Pixels of the window that the screen fills: in its middle, black bars beyond.
Viewport viewport();
float pixelScale();  // pixels of the window for one of the 720-line screen

void setScreenSize(int pixelsWide, int pixelsHigh);
bool savePicture(const std::string& file);  // draws the current frame anew and writes a PNG

}  // namespace engine
