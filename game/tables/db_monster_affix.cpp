/*
 * Spreads one sheet over three maps that share their stat tags, one map for each column of
 * bonuses.
 */
#include "game/tables/db_monster_affix.h"

namespace Game {
ASSETS(DB_Monster_Affix, "monster/affix/DB_Monster_Affix")

void DB_Monster_Affix::PullDatabase(Books& books) {
  books.sheet("DB_Monster_Affix").each([&](const Row& row) {
    auto tag = row.key().names("stat").as<std::string>();
    auto read = [&](std::string_view header, Bonuses& bonuses) {
      // An empty cell adds no entry, so a stat may be missing from one map and present in another.
      if (auto cell = row[header]; !cell.empty()) row.add(bonuses, tag, cell.as<float>());
    };
    read("Normal", _db_normal_affix);
    read("Rare", _db_rare_affix);
    read("Unique", _db_unique_affix);
  });
}

}  // namespace Game
