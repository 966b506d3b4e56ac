#pragma once
// What makes elites and bosses stronger than plain monsters: bonus fractions by stat tag (DB_Stats).
#include "game/tables/db_base.h"

namespace Game {

class DB_Monster_Affix : public DB_Base {
 public:
  using Bonuses = OrderedMap<std::string, float>;
  const Bonuses& NormalAffix() const { return _db_normal_affix; }
  const Bonuses& RareAffix() const { return _db_rare_affix; }      // of elites
  const Bonuses& UniqueAffix() const { return _db_unique_affix; }  // of bosses
  bool CheckDatabase() const override { return !_db_rare_affix.empty() || !_db_unique_affix.empty(); }
  void PullDatabase(Books& books) override;

  PROPS(DB_Monster_Affix, DB_Base)
  PROP(Bonuses, _db_normal_affix);
  PROP(Bonuses, _db_rare_affix);
  PROP(Bonuses, _db_unique_affix);
};

}  // namespace Game
