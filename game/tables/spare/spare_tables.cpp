/*
 * Fills the spare tables from the designers' books. Rows of a sheet go cell by cell into the
 * properties of a table, while tables kept by hand are read as JSON over the whole object. The
 * hero skills only supply a parser for one cell and leave the walk through the sheet to pull().
 * What arrives stays in the fields, where the getters and CheckDatabase() of the header look for
 * it.
 */
#include "game/tables/spare/spare_tables.h"
#include "game/core/random_utils.h"

namespace Game {
TABLE(DB_Tips)
TABLE(DB_Monster_Exp)
TABLE(DB_Atlas)
TABLE(AtlasDatabase)
TABLE(DB_Material)
TABLE(DB_Watch_Video_Ad)
TABLE(DB_B1_Extend)
TABLE(DB_B2_Extend)
TABLE(DB_B3_Extend)

void DB_Tips::PullDatabase(Books& books) {
  books.sheet("DB_Tips").each([&](const Row& row) {
    DB_Tip_Model m;
    row("Id", m.Id)("Desc", m.Desc)("I2_Key", m.I2Key);
    // Marks the cell as naming a text, so that a key without its text can be found when names are
    // checked: "abc" asks for "Tips/abc".
    row["I2_Key"].names("text", "Tips/" + m.I2Key);
    _db_tips.push_back(m);
  });
}
const DB_Tip_Model& DB_Tips::GetRandom() const {
  // Picking needs at least one tip, so an empty table fails here in words.
  if (_db_tips.empty()) fail("there are no tips");
  return RandomUtils::AnyOf(_db_tips);
}

void DB_Monster_Exp::PullDatabase(Books& books) {
  // Five pairs of columns stand side by side in the same rows of one sheet. All of them go into
  // the one DictExp, by level.
  for (auto range : {"H255:I275", "J255:K275", "L255:M275", "N255:O275", "P255:Q275"})
    books.sheet("balance/Heroes status", range).each([&](const Row& row) {
      row.add(DictExp, row.key().as<int>(), double(row["Exp"].as<int>()));
    });
}

void DB_Atlas::PullDatabase(Books& books) {
  books.sheet("DB_Atlas", "A1:Z1000", Merged::Yes).each([&](const Row& row) {
    // A row without a key starts no group. The names of a group are gathered by merged() from the
    // row that has the key.
    if (row.key().empty()) return;
    std::vector<std::string> names;
    for (auto& cell : row.merged("AtlasName")) names.push_back(cell.as<std::string>());
    row.add(db_atlas, row.key().as<std::string>(), std::move(names));
  });
}

void AtlasDatabase::PullDatabase(Books& books) { readJson(typeOf<AtlasDatabase>(), this, books.byHand("AtlasDatabase")); }

void DB_Material::PullDatabase(Books& books) {
  books.sheet("DB_Material").each([](const Row&) {});
}
void DB_Watch_Video_Ad::PullDatabase(Books& books) {
  readJson(typeOf<DB_Watch_Video_Ad>(), this, books.byHand("DB_Watch_Video_Ad"));
}

void DB_B1_Extend::PullDatabase(Books& books) {
  books.sheet("DB_Boss", "A2:D4").each([&](const Row& row) {  // the last of its rows counts
    row("Id", Id)("Skill 1 Cooldown", Skill1Cooldown)("Skill 1 Hit Number", Skill1HitNumber);
    Skill1DamageMul = row["Skill 1 Damage Multiplier"].percent();
  });
}
void DB_B2_Extend::PullDatabase(Books& books) {
  // Each boss has its own block on the sheet DB_Boss, with its own headers, so the range must move
  // along when the block does.
  books.sheet("DB_Boss", "A7:H8").each([&](const Row& row) {
    row("Id", Id)("Time Change Dark Mode", TimeChangeDarkMode);
    row("Skill 1 Cooldown", Skill1Cooldown)("Skill 2 Cooldown", Skill2Cooldown)("Skill 2 Ball Number", Skill2BallNumber);
    Skill1DamageMul = row["Skill 1 Damage Multiplier"].percent();
    Skill2DamageMul = row["Skill 2 Damage Multiplier"].percent();
  });
}
void DB_B3_Extend::PullDatabase(Books& books) {
  books.sheet("DB_Boss", "A11:F12").each([&](const Row& row) {
    row("Id", Id)("Skill 1 Cooldown", Skill1Cooldown)("Skill 2 Cooldown", Skill2Cooldown)("Skill 2 Lock Skill Duration",
                                                                                          Skill2LockSkillDuration);
    Skill1DamageMul = row["Skill 1 Damage Multiplier"].percent();
    Skill2DamageMul = row["Skill 2 Damage Multiplier"].percent();
  });
}

void DB_Heroes_Skill::PullDatabase(Books& books) {
  pull(books, [](const Cell& cell) {
    DB_Hero_Skill_Level_Model level;
    // "0.2;MUL|50;FLAT" gives two stats: 0.2 as PercentMult, then 50 as Flat. Any other second
    // word leaves StatType as emplace_back() made it.
    for (auto& piece : cell.split('|')) {
      auto parts = piece.bare().split(';');
      auto& stat = level.DB_Stats.emplace_back();
      stat.StatValue = parts[0].as<float>();
      if (parts[1].text == "MUL") stat.StatType = StatModType::PercentMult;
      if (parts[1].text == "FLAT") stat.StatType = StatModType::Flat;
    }
    return level;
  });
}

}  // namespace Game
