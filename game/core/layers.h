#pragma once
// An object and all its parts on another layer: drawn, and touched, with what is there.
#include "engine/tree/node.h"
#include "game/prelude.h"

namespace Game {

inline void setLayer(Node& node, Layer layer) {
  node.layer = layer;
  node.eachChild([layer](Node& child) { setLayer(child, layer); });
}

}  // namespace Game
