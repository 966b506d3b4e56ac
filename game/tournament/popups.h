#pragma once
// What the maze opens over itself, and the answers that it hears.
#include "engine/tree/node.h"
#include "game/tables/maze_node_types.h"
#include "game/ui/scene_screens.h"

namespace Game {

void flyInto(Node& card, Node& bag, float seconds, std::function<void()> done);
std::string kindTerm(TournamentNodeType type);  // "Tournament/boss": what all texts about it begin with

struct TourInfo_Struct {  // a place of the maze
  int floorID = 0, levelID = 0, nodeID = 0;
};
using Answer = std::function<void()>;

struct PopupTournamentFighting_Param {
  TourInfo_Struct place;
  bool isCurrentLevel = false;                 // else it only tells
  std::function<void(bool skips)> actAdvance;  // to the fight, or past it
};
struct PopupTournamentFighting_Signal : Signal<PopupTournamentFighting_Param> {};

struct PopupTournamentSelectHero_Param {
  TournamentNodeType tournamentNodeType = TournamentNodeType::battlefield;
  int floorID = 0, levelID = 0;
};
struct PopupTournamentSelectHero_Signal : Signal<PopupTournamentSelectHero_Param> {};

struct PopupTournamentSelectHeroInfo_Param {
  TournamentNodeType tournamentNodeType = TournamentNodeType::battlefield;
};
struct PopupTournamentSelectHeroInfo_Signal : Signal<PopupTournamentSelectHeroInfo_Param> {};

struct PopupTournamentReceiveArtifact_Param {
  Ref<Node> tfBagAftifact;  // where the chosen one flies
  TourInfo_Struct place;
  Answer actCallBack;
};
struct PopupTournamentReceiveArtifact_Signal : Signal<PopupTournamentReceiveArtifact_Param> {};

struct PopupTournamentHeroTemp_Param {
  Ref<Node> tfBagHeroTemple;
  TourInfo_Struct place;
  bool isCurrentLevel = false;
  Answer actCallBack;  // somebody comes along
};
struct PopupTournamentHeroTemp_Signal : Signal<PopupTournamentHeroTemp_Param> {};

struct PopupTournamentImmortal_Param {
  bool isCurrentLevel = false;
  int rate = 0;  // per cent
  Answer actCallBack;
};
struct PopupTournamentImmortal_Signal : Signal<PopupTournamentImmortal_Param> {};
struct PopupTournamentReceiveImmortal_Param {
  std::function<void(bool drinks)> actUse;
};
struct PopupTournamentReceiveImmortal_Signal : Signal<PopupTournamentReceiveImmortal_Param> {};

struct PopupTournamentPortal_Param {
  Answer callBack;
};
struct PopupTournamentPortal_Signal : Signal<PopupTournamentPortal_Param> {};

struct PopupTournamentQuestion_Param {
  Answer actYes;
};
struct PopupTournamentQuestion_Signal : Signal<PopupTournamentQuestion_Param> {};

}  // namespace Game
