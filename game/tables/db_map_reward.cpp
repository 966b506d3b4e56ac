#include "game/tables/db_map_reward.h"

namespace Game {
TABLE(DB_Map_Reward)

void DB_Map_Reward::PullDatabase(Books& books) {
  books.sheet("DB_Map_Reward").each([&](const Row& row) {
    DB_Map_Reward_Model m{.Stage = row.key().as<int>(), .Reward_Model = readReward(row["Reward"])};
    row.add(db_map_reward, m.Stage, m);
  });
}

}  // namespace Game
