#pragma once
// What every countable thing looks like and is called. Its rows also make EnumCurrency (keys/enum_currency.h).
#include "game/tables/db_base.h"
#include "game/tables/keys/enum_currency.h"

namespace Game {

struct DB_Currency_Model {
  int Id = 0;
  std::string Tag;     // the name in EnumCurrency
  std::string Rarity;  // chooses the frame behind the icon
  std::string Icon;    // also inside texts: <sprite name=ico_gem>
  std::string Name;    // as it stands, untranslated
  std::string Desc;    // the text "Currency/" + Desc
  std::string I2Name;  // the whole key of the localised name
};

class DB_Currency : public DB_Base {
 public:
  const DB_Currency_Model* Get(std::string_view tag) const { return _db_currency.find(tag); }
  const DB_Currency_Model* Get(EnumCurrency tag) const { return Get(wordOf(tag)); }
  const DB_Currency_Model* Get(int id) const;  // exactly one row must have it
  bool Contains(std::string_view tag) const { return _db_currency.contains(tag); }
  bool Contains(EnumCurrency tag) const { return Contains(wordOf(tag)); }
  bool CheckDatabase() const override { return !_db_currency.empty(); }
  void PullDatabase(Books& books) override;
  KeyFile GenerateId() const override;

  using Currencies = OrderedMap<std::string, DB_Currency_Model>;
  PROPS(DB_Currency, DB_Base)
  PROP(Currencies, _db_currency);
};

}  // namespace Game
