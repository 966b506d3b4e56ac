#pragma once
// What figure.json says of a figure's build, for the game and for whoever bakes its pictures.
#include "engine/types/fields.h"

namespace engine::figure_file {

struct Bone {
  std::string name, parent;
  float x = 0, y = 0, rotation = 0, scale = 1;
};
struct Slot {
  std::string part, bone, switched;
  bool under = false;
  static void describeType(Type& type) {
    fields::addFields<Slot>(type);
    for (auto& field : type.fields)
      if (field.name == "switched") field.name = "switch";  // no name for a member
  }
};

}  // namespace engine::figure_file
