/*
 * Loads the stats by tag, and turns tags into battle names for other code.
 */
#include "game/tables/db_stats.h"
#include "game/tables/dataconnector.h"

namespace Game {
TABLE(DB_Stats)

void DB_Stats::PullDatabase(Books& books) {
  books.sheet("DB_Stats").each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Stat_Model m;
    row("Tag", m.Tag)("Name", m.Name)("I2Key", m.I2Key);
    row.key().defines("stat");
    row["I2Key"].names("text", "Stats/" + m.I2Key);
    row.add(db_stats, m.Tag, m);
  });
}

// Pairs the tags with their battle names, in table order, for the key file StatKey.
KeyFile DB_Stats::GenerateId() const {
  KeyFile file{"StatKey"};
  for (auto& [tag, row] : db_stats) file.keys.push_back({tag, row.Name});
  return file;
}

std::string Global::GetStatKey(std::string_view tag) {
  // An unknown tag gives null here, hence the check before the name is read.
  auto* row = tables().DB_Stats->Get(tag);
  return row ? row->Name : std::string();
}

}  // namespace Game
