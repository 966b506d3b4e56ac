/*
 * Reads the resonance bonuses, one model for an id, and unpacks the modifier that a single cell
 * packs into separated parts.
 */
#include "game/tables/db_resonance.h"

namespace Game {
TABLE(DB_Resonance)

void DB_Resonance::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Resonance");
  sheet.each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Resonance_Model m;
    row("Id", m.Id)("StatTag", m.StatTag)("Bonus", m.Bonus)("I2_Key", m.I2Key);
    // A piece holds tag, prefix, type, value and sign in that order. The pieces share one model,
    // so a later one writes over the same fields.
    for (auto& piece : row["StatModifier"].split('|')) {
      auto parts = piece.trimmed().split(';');
      parts[0].unlessNull(m.statModifierModel.Tag);
      parts[1].unlessNull(m.statModifierModel.Prefix);
      parts[2].among({"mul", "flat", "null"}).unlessNull(m.statModifierModel.Type);
      parts[3].unlessNull(m.statModifierModel.Value);
      parts[4].unlessNull(m.statModifierModel.Sign);
    }
    row["StatTag"].names("stat").names("picture", "resonance_icon/" + m.StatTag);
    // Uses the tag read above, so it has to follow the loop.
    row["I2_Key"].names("text with " + m.statModifierModel.Tag, "Resonance_Window/" + m.I2Key);
    row.add(db_resonance, m.Id, m);
  });
  expectRows(sheet, db_resonance, 0, 7);
}

}  // namespace Game
