/*
 * Loads the labels by Id and skips rows without a key; each key both refers to a language and
 * defines its label.
 */
#include "game/tables/db_language.h"

namespace Game {
TABLE(DB_Language)

void DB_Language::PullDatabase(Books& books) {
  books.sheet("DB_Language").each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Language_Model m;
    row("Id", m.Id)("Language", m.Language);
    row.key().names("language").defines("language label");
    row.add(db_languages, m.Id, m);
  });
}

}  // namespace Game
