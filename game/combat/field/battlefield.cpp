/*
 * Makes castle and monsters each other's enemies and moves actors in and out of their lists.
 */
#include "game/combat/field/battlefield.h"
#include "engine/tree/runtime.h"

namespace Game::Combat {

Battlefield& battlefield() { return Runtime::current().state<Battlefield>(); }

Battlefield::Battlefield() {
  castle.addEnemy(monsters);
  monsters.addEnemy(castle);
  teams.addTeam(castle);
  teams.addTeam(monsters);
}
void Battlefield::begin() {
  teams.clear();
  entryLine = 8.5f;
}
void Battlefield::enter(Actor& actor, Team& side, Element element) {
  // Joining comes first because teams.add sorts by the team id of the actor.
  actor.joinSide(side, element);
  actor.onActorSpawned();
  teams.add(actor);
}
void Battlefield::leave(Actor& actor) {
  // The empty side has id -1, for which remove would only log an error.
  if (actor.teamId() >= 0) teams.remove(actor);
}

}  // namespace Game::Combat
