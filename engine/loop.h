#pragma once
// The steps of a frame that live in their own files; only the frame loop calls them.
#include "engine/node.h"

namespace engine {

void runRoutines();  // those that wait for time or the next frame
void runEndOfFrameRoutines();
void runSchedule();
void runTweens();
void advanceFigures();  // figures, effects and motions
void layoutScreens();
void drawScreens(Painter& painter);                 // above the world; its matrix leads from pixels of the screen
void drawScreenPart(Node& node, Painter& painter);  // one below an object of the world; the painter stands at that object
void deliverTouches();                              // to buttons and other targets of the screens
void pollHttp();
void tellNotices();
void stopRoutinesOf(const Component& owner);
void forgetPools();  // of the scene that ends

}  // namespace engine
