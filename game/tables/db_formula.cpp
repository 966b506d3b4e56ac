/*
 * Reads two rows of the balance sheet, found by their titles, into maps from rarity to ratio.
 */
#include "game/tables/db_formula.h"

namespace Game {
TABLE(DB_Formula)

void DB_Formula::PullDatabase(Books& books) {
  auto& sheet = books.sheet("balance/Formula", "A1:B3");
  auto read = [&](std::string_view title, Ratios& ratios) {
    auto row = sheet.row(title);
    // An empty cell leaves its map empty, which CheckDatabase accepts.
    if (row["Ratio"].empty()) return;
    for (auto& piece : row["Ratio"].split(';')) {  // (Normal,1);(Magic,2)
      // "(Magic,2)" becomes the pair Magic and 2.
      auto pair = piece.bare("()").split(',');
      row.add(ratios, pair[0].as<RarityType>(), pair[1].as<int>());
    }
  };
  read("Base exp use to level up heroes", _db_ratio_exp_up_lv_hero);
  read("Gold use to level up heroes", _db_ratio_gold_up_lv_hero);
}

}  // namespace Game
