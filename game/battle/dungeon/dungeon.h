#pragma once
// The three daily dungeons as one: their levels, the turns of a day, and how a run ends.
//   if (turnsOf(Dungeon::Gold).left > 0) ...
#include "engine/text/translate.h"
#include "game/progression/counters.h"
#include "game/tables/reward.h"
#include "game/ui/routes.h"

namespace Game {

struct BetweenScenes;

struct DungeonKind {  // what tells one from the others, beside its table, its record and its screens
  GameModeType mode;
  std::string_view name, scene, ribbon;  // name: of its title and its field
  int BetweenScenes::* chosen;           // the level of the run
};
const DungeonKind& kindOf(Dungeon dungeon);

struct DungeonLevel {
  std::string_view name, feature;  // the feature that opens it
  std::string title() const { return translate("Dungeon/" + std::string(feature)); }
  std::vector<RewardLine> prizes;     // of the gold dungeon: what it brings at most
  std::vector<std::string> monsters;  // that are to come today
  int opensAt = 0;                    // the stage, over all difficulties, that must be won
};
Dungeon dungeonOf(GameModeType mode);
DungeonLevel levelOf(Dungeon dungeon, int id);  // fails when there is none
std::vector<int> levelsOf(Dungeon dungeon);
int chosenLevel(Dungeon dungeon);                       // that of the run
std::string_view beginRun(Dungeon dungeon, int level);  // answers its scene
bool isStageWon(int number);                            // over all difficulties

struct DungeonTurns {
  int left = 0, most = 0;
};
DungeonTurns turnsOf(Dungeon dungeon);

// A run that has ended. Everything that follows from it happens here at once, and is saved; the windows only show it.
struct DungeonRun {
  Dungeon dungeon = Dungeon::Gold;
  int level = 0;
  std::string monster;  // the first that was to come when the run began; midnight brings others
  bool isWon = false;
  std::vector<RewardLine> prizes;  // credited already

  void end(bool won, int gold);           // counts the turn; `gold`: what was collected in the gold dungeon
  std::vector<RewardLine> bonus() const;  // for the advert: half as much gold again, or all once more. Credits it, too.

 private:
  void credit(int turn) const;
};

}  // namespace Game
