/*
 * Loads the star rewards under the number of stars they require, checking that the numbers rise
 * and that chests stand at even distances.
 */
#include "game/tables/db_star_reward.h"

namespace Game {
TABLE(DB_Star_Reward)

void DB_Star_Reward::PullDatabase(Books& books) {
  constexpr int span = 75, most = 750;  // three rewards on the way to each chest; 250 stages have 750 stars
  books.sheet("DB_Star_Reward").each([&](const Row& row) {
    auto reward = row["Reward"].bare().split(';');
    DB_Star_Reward_Model m{row.key().as<int>(), reward[0].as<EnumCurrency>(), reward[1].as<int>()};
    // Before the first row the last number counts as 0, so a requirement has to be at least 1.
    int place = int(db_map_reward.size()), last = place ? db_map_reward.at(std::size_t(place - 1)).first : 0;
    if (m.StarRequire <= last || m.StarRequire > most) row.key().warn("not above the one before, up to 750");
    // Places count from 0: place 5 ends the second group, and (5 / 3 + 1) * 75 gives 150.
    if (place % 3 == 2 && m.StarRequire != (place / 3 + 1) * span)
      row.key().warn("not where the third of a group stands: at 75, 150, ...");
    row.add(db_map_reward, m.StarRequire, m);
  });
}

}  // namespace Game
