#pragma once
// The maze: the player's floor, from its start on the left to its portal. A tap on a place opens what waits there; what that
// decides is settled at once, and then the flag jumps.
#include "engine/ui/screens.h"
#include "game/save/game_data.h"
#include "game/tournament/controller.h"
#include "game/tournament/countdown.h"
#include "game/tournament/maze_node.h"
#include "game/tournament/request_server.h"

namespace Game {

class TournamentWindowController : public Window<> {
 public:
  PROPS(TournamentWindowController, ScreenController)
  using Places = std::vector<Ref<UITournamentNode>>;  // of a level
  PROP(Places, node0);
  PROP(Places, node1);
  PROP(Places, node2);
  PROP(Places, node3);
  PROP(Places, node4);
  PROP(Places, node5);
  PROP(Places, node6);
  PROP(Places, node7);
  PROP(Places, node8);
  PROP(Places, node9);
  PROP(Places, node10);
  PROP(Places, node11);
  PROP(std::vector<Ref<NineSlice>>, paths);  // "Path2_01": from level 2, place 0 to level 3, place 1
  PROP(std::vector<Ref<Image>>, grounds);
  PROP(std::vector<Sprite>, floorFields);  // what lies under the maze, for each floor
  PROP(Ref<Node>, tfContent);
  PROP(Ref<Node>, tfBagAftifact);
  PROP(Ref<Node>, tfBagHeroTemple);
  PROP(Ref<Figure>, playerFlagAnim);
  PROP(Ref<Text>, txtFloorName);
  PROP(Ref<Text>, txtDailyReset);
  PROP(Ref<Text>, txtBuffHP);
  PROP(Ref<Node>, objBuffHP);
  PROP(Ref<ProgressBar>, castleHealth);
  PROP(Ref<Text>, castleHealthText);
  PROP(Ref<Node>, objPanelActive);  // takes all touches while something moves
  PROP(Ref<Node>, passage);         // light between two floors; a tap ends it
  PROP(Ref<TournamentCoolDownTimeMain>, tournamentCoolDownTimeMain);
  PROP(Ref<RequestServer>, requestServer);
  PROP(Ref<Node>, objTest);
  ACTION(ButtonRanking);
  ACTION(ButtonReward);
  ACTION(ButtonShop);
  ACTION(ButtonAftifact);
  ACTION(ButtonHeros);
  ACTION(ButtonTheLaw);
  ACTION(ButtonDailyReset);
  ACTION(UI_Close);
  ACTION(arrive);
  ACTION(ButtonNextFloor);
  // Of testers.
  ACTION(ButtonRefreshNode);
  ACTION(ButtonResetFloor);
  ACTION(AddGoldGem);
  ACTION(MaxBowMaxWall);
  ACTION(ResetT);

  int backNodeIDSelected = 0;       // where the player stands, on the level below
  int placesOf(int levelID) const;  // how many there are; 0 outside the floor
  void OnClickNode(TournamentNodeType type, NodeState state, int levelID, int nodeID, bool isSeen);
  void OpenPopupAftifact(int floorID, int levelID, int nodeID);

  void created() override;
  void propertiesSet() override;
  void shown() override;
  void hiding() override;

 private:
  std::vector<Places*> levels() {
    return {&node0, &node1, &node2, &node3, &node4, &node5, &node6, &node7, &node8, &node9, &node10, &node11};
  }
  UITournamentNode& widget(int levelID, int nodeID);
  int floor() const { return player().tournamentPrefs->tournamentInfo.floor; }
  void sendRank();
  void OnResetDay();  // shows the new maze, and nothing else
  void UpdateUIMain();
  void UpdateUINode(bool backToDarkMaze);
  void showPaths(int level);
  void scrollTo(int level, float seconds);
  void backFromWonFight();

  void select(int levelID, int nodeID);
  void ClickToCurrentNode(TournamentNodeType type, int levelID, int nodeID);
  void ClickToNextNode(TournamentNodeType type, int levelID, int nodeID, bool isSeen);
  void openFight(int levelID, int nodeID, bool isCurrent);
  void openTemple(int levelID, int nodeID, bool isCurrent);
  void openFountain(int levelID, int nodeID, bool isCurrent);
  void openPortal();
  Routine pass();
  void fight();
  void skipFight();
  void HideNodeInLevel(std::function<void()> done);
  void dismissOthers(std::function<void()> done);  // they are closed already
  void jumpToSelected(std::function<void()> done);
  void healWall(int percent);

  RoutineHandle passing_;
  bool isUpdateNode = true;  // hidden until now: the next opening draws the maze
};

}  // namespace Game
