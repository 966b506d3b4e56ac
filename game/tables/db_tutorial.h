#pragma once
// The steps of the tutorial, in their order.
#include "game/tables/db_base.h"

namespace Game {

struct DB_Tutorial_Model {
  int Id = 0;
  std::string Tag;   // one of ScriptTutorial::Tag
  std::string Type;  // how it is shown, one of ScriptTutorial::Type
  std::string I2;    // the message; empty: none
};
class DB_Tutorial : public DB_Base {
 public:
  const DB_Tutorial_Model* Get(int id) const { return _db_tutorials.find(id); }
  auto DB_Keys() const { return keys(_db_tutorials); }
  auto DB_Tutorials() const { return rows(_db_tutorials); }
  bool CheckDatabase() const override { return !_db_tutorials.empty(); }
  void PullDatabase(Books& books) override;
  KeyFile GenerateId() const override;

  using Steps = OrderedMap<int, DB_Tutorial_Model>;
  PROPS(DB_Tutorial, DB_Base)
  PROP(Steps, _db_tutorials);
};

}  // namespace Game
