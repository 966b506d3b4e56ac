#pragma once
// What the maze and its fights tell each other: which place is played, by whom, against whom. The first scene that needs it
// brings it, and it stays for the run; none of it is saved.
//   auto& maze = *Controller::Instance();   maze.tournamentNodeSelected = {floor, level, place, type};
// What a fight changes is settled here, at the moment of its end.
#include "game/combat/status/status.h"
#include "game/core/singleton.h"
#include "game/tournament/tournament_prefs.h"

namespace Game {

struct TournamentReward;
namespace PrefsV1 {
struct HeroPrefs;
}

class Controller : public NewSingleton<Controller> {
 public:
  PROPS(Controller, NewSingleton<Controller>)
  using Status = PrefabOf<Combat::BaseStatus>;
  PROP(std::vector<Sprite>, sprRankTournaments);  // cups of the first three
  PROP(Status, objEffectSlow);                    // what artifacts do to monsters
  PROP(Status, objEffectBleeding);
  PROP(Status, objEffectBleedingBloodGem);
  PROP(Status, objEffectDebuffArmor);

  NodeSelected tournamentNodeSelected;
  std::vector<ScriptableDefault::Monster> lstTournamentEnemySelected;  // the leader last
  std::vector<std::shared_ptr<PrefsV1::HeroPrefs>> copyHeroPrefs;      // who may fight there
  bool isBuffHP = false;                                               // testers: the wall starts whole

  void SetTournamentNodeHasPassed();  // and the player stands one level higher
  void SetTournamentNextFloor();
};

// The player's own heroes and today's guests: of each name the best, the highest level first.
std::vector<std::shared_ptr<PrefsV1::HeroPrefs>> heroesOfToday();
// What winning there pays; null where nothing is fought.
const TournamentReward* rewardOf(TournamentNodeType type, int floorID, int levelID);

void settleVictory(int seconds);  // the place is passed, paid and counted; its artifact waits in the maze
void settleDefeat();              // the wall is down until tomorrow

// A new maze, and a day without gains. A new date also brings back the one that can be asked for.
void beginMazeDay(bool isNewDate);
bool isMazeOfToday();

}  // namespace Game
