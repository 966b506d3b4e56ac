#pragma once
// Resonance: whether the elements of the player's team meet the condition of a row of DB_Resonance.
#include "engine/ui/ui.h"
#include "game/core/singleton.h"

namespace Game {

class ElementController : public SceneSingleton<ElementController> {
 public:
  PROPS(ElementController, Component)
  bool areAllPlacesOpen = false;  // in the maze, also those that the adventure has not opened yet
  bool CheckResonanceElement(int id) const;
  bool CheckSameElement(int same) const;                            // does any element occur exactly so often?
  bool CheckSameElement(std::string_view element, int same) const;  // does this one occur at least so often?
};

// The sign of an element over an entity. It is kept up to date, and hidden.
class SpriteElemental : public Component {
 public:
  PROPS(SpriteElemental, Component)
  PROP(Ref<Image>, _imgIconElement);
  void SetIconElemental(std::string_view element);  // what is none of the five changes nothing
};

}  // namespace Game
