/*
 * Loads rewards keyed by stage.
 */
#include "game/tables/db_map_reward.h"

namespace Game {
TABLE(DB_Map_Reward)

void DB_Map_Reward::PullDatabase(Books& books) {
  books.sheet("DB_Map_Reward").each([&](const Row& row) {
    DB_Map_Reward_Model m{.Stage = row.key().as<int>(), .Reward_Model = readReward(row["Reward"])};
    // With two rows in, the third must be stage 15; checked before row.add raises the size.
    if (m.Stage != 5 * (int(db_map_reward.size()) + 1)) row.key().warn("not five stages after the one before");
    row.add(db_map_reward, m.Stage, m);
  });
}

}  // namespace Game
