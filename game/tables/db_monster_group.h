#pragma once
// Formations: small grids that place several monsters of one wave entry at once.
#include "game/tables/db_base.h"

namespace Game {

struct DB_Monster_Group_Model {
  static constexpr int size = 5;
  std::string Id;
  // Matrix[column][row]: the column is the distance from the edge where they enter, the row their lane. Waves place a
  // monster where it holds 1; the rift takes every number above 0 for a group of its own.
  std::array<std::array<int, size>, size> Matrix{};
};
using MonsterGroupModel = DB_Monster_Group_Model;  // the tournament takes its formations from the same table

class DB_Monster_Group : public DB_Base {
 public:
  const DB_Monster_Group_Model* Get(std::string_view id) const { return db_monster_group.find(id); }
  bool CheckDatabase() const override { return !db_monster_group.empty(); }
  void PullDatabase(Books& books) override;

  using Groups = OrderedMap<std::string, DB_Monster_Group_Model>;
  PROPS(DB_Monster_Group, DB_Base)
  PROP(Groups, db_monster_group);
};

}  // namespace Game
