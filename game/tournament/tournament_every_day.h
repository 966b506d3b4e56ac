#pragma once
// What the player has gathered in today's maze. It ends with the day.
#include "game/tournament/tournament_prefs.h"

namespace Game {

struct TournamentGameInfo {  // the castle's health goes from fight to fight
  bool isInit = false;
  float curHP = 0, maxHP = 0;
  void SetCurHealth(float hp) { curHP = hp; }
};
struct FloorElementHeroBlock {
  std::vector<ElementalType> lstElementHeroBlocked;  // may not fight this floor's boss
};
struct Artifact {
  int id = 0;
};

namespace PrefsV1 {
struct TournamentEveryDay {
  TournamentGameInfo tournamentGameInfo;
  std::vector<HeroTemple> lstHeroTempleInBagHeroTemple;
  std::vector<FloorElementHeroBlock> floorElementHeroBlock;  // by floor
  std::vector<Artifact> lstArtifact, lstCurRandomArtifact;   // taken, and on offer
  std::int64_t time = 0;                                     // when the day was made
};
}  // namespace PrefsV1

}  // namespace Game
