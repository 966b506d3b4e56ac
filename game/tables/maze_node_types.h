#pragma once
// What the nodes of the maze are. The numbers are stored; -2, which is no member, is a place without a node.
#include "game/tables/elemental_type.h"
#include <string>

namespace Game {

enum class TournamentNodeType : std::int32_t {
  none = -1,
  main,
  battlefield,
  darkside,
  boss,
  hero_temple,
  immortal_foutain,
  portal
};
enum class NodeEnemyState : std::int32_t { none, isPassed, dismiss };

struct RankRewardInfo {
  bool isRecieveReward = false;
};

namespace ScriptableDefault {
struct Monster {
  std::string id;
  ElementalType elemental = ElementalType::Metal;
};
}  // namespace ScriptableDefault

}  // namespace Game
