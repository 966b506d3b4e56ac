/*
 * Ties world objects to the camera's view: one component puts a node at an edge or corner of it,
 * the other scales a sprite to fill it. Both look the camera up anew at each run, because it may
 * change or appear late, and both take its size as half the height of the view in world units.
 */
#include "game/ui/screen_anchors.h"
#include "engine/tree/runtime.h"

namespace Game {

REGISTER(AnchorMultiResolution)
REGISTER(AutoStretchSprite)
REGISTER(SetGrid)

// While a scene is put together its camera may be there, but not switched on yet.
static Camera* findCamera() { return Camera::main() ? Camera::main() : Runtime::current().scene().getInChildren<Camera>(); }
// Halves go to the even digit.
static float toOneDecimal(float value) { return float(std::nearbyint(double(value) * 10) / 10); }

void AnchorMultiResolution::setAnchor() {
  screenX = screen().width;
  screenY = engine::Screen::height;
  mainCamera = findCamera();
  if (mainCamera) {
    orthoSize = mainCamera->size;
  } else {
    logInfo("The main camera was not found.");
    logInfo("It must carry the main-camera tag, unless the orthographic size is set by hand or the default 1 is wanted.");
  }
  // World units per pixel: size 5 on a height of 720 gives 5 / 360, so an inset of 72 pixels
  // becomes 1 unit. getAnchor() reads this factor and both insets, so they must be set before it
  // is called.
  pixelFactor = orthoSize / (screenY / 2);
  privInsetX = pixelInsetX * pixelFactor;
  privInsetY = pixelInsetY * pixelFactor;
  Vec2 point = getAnchor(anchor), camera = mainCamera ? mainCamera->node().worldPosition() : Vec2{};
  // With no usable number the node stays where it is.
  if (std::isnan(camera.x + point.x + xTransform) || std::isnan(camera.y + point.y + yTransform)) return;
  node().setWorldPosition({camera.x + toOneDecimal(point.x) + xTransform, camera.y + toOneDecimal(point.y) + yTransform});
}
Vec2 AnchorMultiResolution::getAnchor(ScreenAnchor wanted) const {
  if (wanted > BottomRight) return {};
  float wide = screenX / 2 * pixelFactor, high = screenY / 2 * pixelFactor;
  // The enum runs row by row, so its order matters here: CenterRight is 5, which gives column 5 %
  // 3 = 2 and row 5 / 3 = 1.
  float x[] = {privInsetX - wide, privInsetX, wide - privInsetX}, y[] = {high - privInsetY, privInsetY, privInsetY - high};
  return {x[wanted % 3], y[wanted / 3]};
}

void AutoStretchSprite::Resize(bool keepAspect) {
  auto* image = get<Image>();
  Camera* camera = findCamera();
  if (!image || !image->sprite || !camera) return;
  Vec2 size = image->sprite.size() * (1 / Node::unit);
  float high = 2 * camera->size, wide = high / engine::Screen::height * screen().width;
  Vec2 factor{wide / size.x, high / size.y};
  if (keepAspect) factor.x = factor.y = std::max(factor.x, factor.y);  // nothing of the view stays bare
  node().scale = factor;
}

}  // namespace Game
