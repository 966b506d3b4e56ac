#include "game/tables/db_tutorial.h"

namespace Game {
TABLE(DB_Tutorial)

void DB_Tutorial::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Tutorial");
  sheet.each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Tutorial_Model m;
    row("Id", m.Id)("Tag", m.Tag)("Type", m.Type);
    if (auto message = row["I2"]; message.text != "0") m.I2 = message.names("text").text;
    for (auto* step : DB_Tutorials())
      if (step->Tag == m.Tag) row["Tag"].warn("there already");
    row.add(_db_tutorials, m.Id, m);
  });
  expectRows(sheet, _db_tutorials, 0, int(_db_tutorials.size()) - 1);
}

KeyFile DB_Tutorial::GenerateId() const {
  KeyFile file{"ScriptTutorial", {}};
  for (auto* step : DB_Tutorials()) file.add(step->Tag, "Tag");
  for (auto* step : DB_Tutorials()) file.add(step->Type, "Type");
  return file;
}

}  // namespace Game
