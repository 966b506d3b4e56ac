#pragma once
// The labels of the buttons that choose a language; the languages themselves are those of data/texts.
#include "game/tables/db_base.h"

namespace Game {

struct DB_Language_Model {
  std::string Id;        // as engine::languages() names it
  std::string Language;  // in that language
};

class DB_Language : public DB_Base {
 public:
  const DB_Language_Model* Get(std::string_view id) const { return db_languages.find(id); }
  bool CheckDatabase() const override { return !db_languages.empty(); }
  void PullDatabase(Books& books) override;

  using Languages = OrderedMap<std::string, DB_Language_Model>;
  PROPS(DB_Language, DB_Base)
  PROP(Languages, db_languages);
};

}  // namespace Game
