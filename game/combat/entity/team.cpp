/*
 * Sorts actors into friends and foes, separately for each registered team. An actor's team id
 * decides which list of a team takes it, so one actor can stand in the lists of several teams.
 * Whenever a team's allies change, its wall and bow are looked up again.
 */
#include "game/combat/entity/team.h"

namespace Game::Combat {

Team::Team(int teamId, Layer teamLayer) : id(teamId), layer(teamLayer) { addAlly(*this); }
void Team::addAlly(const Team& other) {
  if (isAlly(other.id)) return;
  allyTeams.push_back(other.id);
  allyLayers |= mask(other.layer);
}
void Team::addEnemy(const Team& other) {
  if (isEnemy(other.id)) return;
  enemyTeams.push_back(other.id);
  enemyLayers |= mask(other.layer);
}
bool Team::isEnemy(int teamId) const { return std::find(enemyTeams.begin(), enemyTeams.end(), teamId) != enemyTeams.end(); }
bool Team::isAlly(int teamId) const { return std::find(allyTeams.begin(), allyTeams.end(), teamId) != allyTeams.end(); }

// Shared by all who find no team; callers recognise it by its address.
Team& noTeam() {
  static Team none(-1, Layer::Default);
  return none;
}
Team& TeamManager::get(int teamId) {
  for (auto* team : teams_)
    if (team->id == teamId) return *team;
  return noTeam();
}

// Starts from null and walks all allies, so a wall or bow that left is replaced by the last one
// remaining, or by nothing.
static void findCastle(Team& team) {
  team.wall = team.bow = nullptr;
  team.allies.each([&](Actor& ally) {
    if (ally.body().tag == "Wall") team.wall = &ally;
    if (ally.body().tag == "Player") team.bow = &ally;
  });
}
void TeamManager::add(Actor& actor) {
  int id = actor.teamId();
  if (&get(id) == &noTeam()) return logError("Team does not exist " + std::to_string(id));
  for (auto* team : teams_) {
    // A monster of id 1 goes into the enemies of team 0 and the allies of team 1. A neutral id
    // lands on allies here too, which is why the next line has to skip it.
    auto& list = team->isEnemy(id) ? team->enemies : team->allies;
    if (team->isNeutral(id) || list.contains(actor)) continue;
    list.add(actor);
    if (team->isAlly(id)) findCastle(*team);
  }
}
void TeamManager::remove(Actor& actor) {
  int id = actor.teamId();
  if (&get(id) == &noTeam()) return logError("Team does not exist " + std::to_string(id));
  for (auto* team : teams_) {
    // Both lists are tried without asking for the relation; removing somebody who is not in a list
    // changes nothing.
    team->enemies.remove(actor);
    if (team->allies.remove(actor)) findCastle(*team);
  }
}
void TeamManager::clear() {
  for (auto* team : teams_) {
    team->allies.clear();
    team->enemies.clear();
    team->wall = team->bow = nullptr;
  }
}

}  // namespace Game::Combat
