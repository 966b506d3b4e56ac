#pragma once
// The roots of all screens, and what is lifted out of them, in the order in which they are drawn; touches go backwards.
#include "engine/ui/ui.h"

namespace engine {

struct Canvases {
  struct Part {
    Ref<Node> node;
    int order;
  };
  std::vector<Part> parts;  // by order
  void add(Node& node, int order);
  void remove(Node& node);
};
Canvases& canvases();

// The loop calls these.
void deliverTouches();  // to buttons and other targets of the screens
void layoutScreens();
void drawScreens(Painter& painter);                 // above the world; its matrix leads from pixels of the screen
void drawScreenPart(Node& node, Painter& painter);  // one below an object of the world; the painter stands at that object

// From the parent of a canvas or a lifted node to the screen. Parts in the world pass through the camera.
Mat matrixAbove(const Node& node);
// Does a button above, while it is drawn, look unusable? Faces and labels are paler then.
bool isDrawnOff();

}  // namespace engine
