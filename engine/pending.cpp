// Parts of the engine that are not there yet: they let the kernel link and run.
#include "engine/ui.h"
#include "engine/camera.h"
#include "engine/draw.h"
#include "engine/input.h"
#include "engine/loop.h"
#include "engine/physics.h"
#include "engine/pool.h"
#include "engine/services.h"

namespace engine {
void layoutScreens() {}
void drawScreens(Painter&) {}
void layoutNow(Node&) {}
void deliverTouches() {}
bool isPointerOverUi(Vec2) { return false; }
std::vector<Node*> touchedAt(Vec2) { return {}; }
}  // namespace engine
