#pragma once
// The element orbs of the bow and of the wall: what each does and what its levels cost. Twins with tables of their own.
#include "game/tables/db_base.h"
#include "game/tables/keys/enum_currency.h"

namespace Game {

struct DB_Castle_Elemental_Model {
  std::string Elemental;
  float BaseDamage = 0;  // the bonus of each level, a fraction
  EnumCurrency TagGold = EnumCurrency::Gold;
  int BaseGold = 0;
  EnumCurrency TagOrb = EnumCurrency::Gold;
  std::vector<int> PriceOrbs;  // element k is the k-th number; element 0 is 0
  std::string I2_Key;          // the whole key of what it does
};
struct DB_Castle_Element_Cost_Model {  // of raising an orb to that level
  int Level = 0, GoldValue = 0, OrbValue = 0;
};
using DB_Bow_Elemental_Model = DB_Castle_Elemental_Model;
using DB_Wall_Elemental_Model = DB_Castle_Elemental_Model;
using DB_Bow_Element_Cost_Model = DB_Castle_Element_Cost_Model;
using DB_Wall_Element_Cost_Model = DB_Castle_Element_Cost_Model;

class DB_Castle_Elemental : public DB_Base {
 public:
  const DB_Castle_Elemental_Model* Get(std::string_view elemental) const { return db_elemental.find(elemental); }
  const DB_Castle_Element_Cost_Model* GetCost(int level) const { return db_element_cost.find(level); }
  void PullDatabase(Books& books) override;

  using Elements = OrderedMap<std::string, DB_Castle_Elemental_Model>;
  using Costs = OrderedMap<int, DB_Castle_Element_Cost_Model>;
  PROPS(DB_Castle_Elemental, DB_Base)
  PROP(Elements, db_elemental);
  PROP(Costs, db_element_cost);
};
class DB_Bow_Elemental : public DB_Castle_Elemental {
 public:
  bool CheckDatabase() const override { return !db_elemental.empty() && !db_element_cost.empty(); }
};
class DB_Wall_Elemental : public DB_Castle_Elemental {
 public:
  bool CheckDatabase() const override { return !db_elemental.empty(); }
};

}  // namespace Game
