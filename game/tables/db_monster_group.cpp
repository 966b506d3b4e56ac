/*
 * Reads formations that span several lines of the sheet: the merged cells under a numbered header
 * become the lanes of that column in Matrix.
 */
#include "game/tables/db_monster_group.h"

namespace Game {
TABLE(DB_Monster_Group)

void DB_Monster_Group::PullDatabase(Books& books) {
  books.sheet("DB_Monster_Group", "A1:Z1000", Merged::Yes).each([&](const Row& row) {
    if (row.key().empty()) return;
    constexpr std::size_t size = DB_Monster_Group_Model::size;
    DB_Monster_Group_Model m;
    m.Id = row.key().defines("formation").text;
    auto headers = row.headers();
    // The key takes headers[0], so six headers fit and headers[6] is the first too many.
    if (headers.size() > size + 1) headers[size + 1].fail("too far out: a formation is at most 5 wide");
    for (std::size_t column = 0; column + 1 < headers.size(); column++) {
      auto cells = row.merged(std::to_string(column));
      if (cells.size() > size) cells[size].fail("too far down: a formation has at most 5 lanes");
      for (std::size_t lane = 0; lane < cells.size(); lane++) {
        int& cell = m.Matrix[column][lane] = cells[lane].as<int>();
        // 0 and 1 name no monster, so only larger numbers are checked as references.
        if (cell > 1) cells[lane].names("monster of the rift");
      }
    }
    row.add(db_monster_group, m.Id, m);
  });
}

}  // namespace Game
