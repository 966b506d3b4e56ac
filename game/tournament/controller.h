#pragma once
// What the maze and its fights tell each other: which place is played, by whom, against whom. The first scene that needs it
// brings it, and it stays for the run; none of it is saved.
//   auto& maze = *Controller::Instance();   maze.tournamentNodeSelected = {floor, level, place, type};
// What a fight changes is settled here, at the moment of its end.
#include "game/combat/status/status.h"
#include "game/core/singleton.h"
#include "game/save/records/tournament_prefs.h"

namespace Game {

struct Artifact;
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
  bool isClaimingReward = false;                                       // the season's: the server has not answered yet
  bool isBuffHP = false;                                               // testers: the wall starts whole

  void Init() override;
  void SetTournamentNodeHasPassed();  // and the player stands one level higher
  void SetTournamentNextFloor();
};

inline Controller& maze() { return *Controller::Instance(); }

std::shared_ptr<PrefsV1::HeroPrefs> guest(const HeroTemple& hired);  // as a hero to show and to fight with
// The player's own heroes and today's guests: of each name the best, the highest level first.
std::vector<std::shared_ptr<PrefsV1::HeroPrefs>> heroesOfToday();
// What winning there pays; null where nothing is fought.
const TournamentReward* rewardOf(TournamentNodeType type, int floorID, int levelID);

// ---- What happens in the maze, all of it at once; screens show it afterwards.
void closeOtherPlaces();          // of the level of the selected one: the player has decided
void settleVictory(int seconds);  // the place is passed, paid and counted; its artifact waits in the maze
void settleDefeat();              // the wall is down until tomorrow
void hireGuest(int pick);         // one of the selected temple, until midnight
void useFountain(bool drinks);    // the selected one
void takeArtifact(const Artifact& artifact, int floorID, int levelID, int nodeID);

}  // namespace Game
