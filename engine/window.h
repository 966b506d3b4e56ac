#pragma once
// The window: made once, resizable, its size and full screen remembered (F11). Without a display it exists off screen,
// and everything is drawn all the same.
//   openWindow();  while (!runtime.isQuitting()) { pumpEvents(); runtime.frame(); runtime.draw(); present(); }
#include "engine/batch.h"

namespace engine {

bool openWindow();                         // false, and logged, when the machine cannot draw at all
void pumpEvents();                         // touches, keys, size and focus go where they belong
void present();                            // shows what Runtime::draw has painted, and waits for the screen
void showFrame();                          // the same without waiting
void setFullScreen(bool on);

// Pixels of the window that the screen fills: in its middle, black bars beyond.
Painter::Batch::Viewport viewport();
float pixelScale();                        // pixels of the window for one of the 720-line screen

}  // namespace engine
