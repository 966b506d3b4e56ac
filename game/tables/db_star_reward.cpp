#include "game/tables/db_star_reward.h"

namespace Game {
TABLE(DB_Star_Reward)

void DB_Star_Reward::PullDatabase(Books& books) {
  books.sheet("DB_Star_Reward").each([&](const Row& row) {
    auto reward = row["Reward"].bare().split(';');
    DB_Star_Reward_Model m{row.key().as<int>(), reward[0].as<EnumCurrency>(), reward[1].as<int>()};
    row.add(db_map_reward, m.StarRequire, m);
  });
}

}  // namespace Game
