#pragma once
// What the player has gathered in today's maze. It ends with the day.
#include "engine/globals/signal.h"
#include "game/save/records/tournament_prefs.h"
#include "game/tables/db_artifact.h"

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
namespace Calculator {
ArtifactRarity GetRarityArtifact(TournamentNodeType tournamentNodeType, int floorID, int numberArtifactRare);
}

namespace PrefsV1 {
struct TournamentEveryDay {
  TournamentGameInfo tournamentGameInfo;
  std::vector<HeroTemple> lstHeroTempleInBagHeroTemple;
  std::vector<FloorElementHeroBlock> floorElementHeroBlock;  // by floor
  std::vector<Artifact> lstArtifact, lstCurRandomArtifact;   // taken, and on offer
  std::int64_t time = 0;                                     // when the day was made

  static TournamentEveryDay fresh();
  bool isOver() const;
  bool CheckGameHPOfWall() const { return !tournamentGameInfo.isInit || tournamentGameInfo.curHP > 0; }
  void AddHeroTempleToBag(const HeroTemple& heroTemple);
  int GetPercent_ImmortalFountain() const;
  void BuffHP_ImmortalFountain();
  const FloorElementHeroBlock& GetElementalBlockedInBoss(int floorID);
  void AddArtifact(const Artifact& artifact);
  void SortArtifact();
  int GetNumberArtifactRare() const;
  bool InitListRandomArtifact(TournamentNodeType tournamentNodeType, int floorID);  // the offer after a won fight
  const std::vector<Artifact>& GetListArtifact() const { return lstArtifact; }
};
}  // namespace PrefsV1

}  // namespace Game

namespace Game {
class GameData;
struct MazeDrawnSignal : Signal<> {};
void beginMaze();                // a new one, and a day without gains
void renewMaze(GameData& data);  // the same, when the day of the old one is over
void TournamentEveryDayLoader(const Loading& load);
void TournamentEveryDayLoader_V1(const Loading& load);
}  // namespace Game
