#pragma once
// Where the battle takes place: its two sides, and how far it reaches. One battle follows the other in the same place; the
// battle's controller calls begin() before it puts anybody on the field.
//   battlefield().enter(monster, battlefield().monsters, Element::Fire);     ...     battlefield().leave(monster);
#include "game/combat/entity/team.h"

namespace Game::Combat {

class Battlefield {
 public:
  Team castle{0, Layer::Player};  // bow, wall, heroes, obstacles
  Team monsters{1, Layer::Enemy};
  TeamManager teams;
  float entryLine = 8.5f;  // x where monsters enter; nobody is pushed past it
  Ref<Node> leftEdge;      // of the screen, where maps begin

  Ref<Node> castleIcon;  // on the battle's panel: statuses of the castle show there

  Battlefield();
  Battlefield(const Battlefield&) = delete;
  Battlefield& operator=(const Battlefield&) = delete;
  void begin();                                                           // empty sides
  void enter(Actor& actor, Team& side, Element element = Element::None);  // joins it, is announced, stands in the lists
  void leave(Actor& actor);                                               // at despawn, before its death is told
};
Battlefield& battlefield();

}  // namespace Game::Combat
