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
void layoutNow(Node&) {}
void deliverTouches() {}
Vec2 worldToScreen(Vec2 w) { return {w.x * 72 + 640, 360 - w.y * 72}; }
Vec2 screenToWorld(Vec2 s) { return {(s.x - 640) / 72, (360 - s.y) / 72}; }
}  // namespace engine
