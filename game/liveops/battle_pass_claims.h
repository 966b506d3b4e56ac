#pragma once
// What the player takes from the battle pass. Each is settled whole, counted and told to the badges, before anything is
// shown.
#include "game/save/records/battle_pass_prefs.h"
#include "game/tables/db_battle_pass.h"

namespace Game {

// ---- Quests give experience.
enum class PassQuests : std::uint8_t { Daily, Weekly };
struct PassQuest {
  const DB_Battle_Pass_Quest_Model* row;
  int value, status;
  bool isLocked;  // it comes with the pass with levels
};
std::vector<PassQuest> passQuests(PassQuests which);  // those that can be claimed first
bool claimPassQuest(PassQuests which, int id);

// ---- Levels give rewards. A tap takes all that a level has on its track.
enum class PassTrack : std::uint8_t { Normal, Premium };
struct PassRewardState {
  bool isLocked = false;
  int status = -1;
};
std::optional<PassRewardState> passRewardState(PassTrack track, int level);  // by the id of its row
bool claimPassReward(PassTrack track, int level);

bool buyPassLevels(int levels, int price);  // false when there are not enough gems, or no such levels

}  // namespace Game
