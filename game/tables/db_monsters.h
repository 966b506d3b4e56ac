#pragma once
// Every monster before the levels of its stage make it grow.
#include "game/tables/db_base.h"

namespace Game {

struct DB_Monster_Model {
  std::string MonsterId;
  std::string SkeletonId;   // "Spines/" + id
  std::string MonsterName;  // for designers
  std::string PrefabName;   // the template is "enemies/" + name
  float BaseDamage = 0, BaseHealth = 0, BaseArmor = 0;
  float BaseCritChance = 0, BaseCritMultiplier = 0, BaseEvasionChance = 0;
  float BaseMoveSpeed = 0, BaseAttackSpeed = 0, BaseAttackRange = 0;
  float AtkDamageMul = 0;  // not read by the game
};

class DB_Monsters : public DB_Base {
 public:
  const DB_Monster_Model* Get(std::string_view id) const;  // logs when there is none
  bool CheckDatabase() const override { return !_db_monsters.empty(); }
  void PullDatabase(Books& books) override;
  KeyFile GenerateId() const override;

  using Monsters = OrderedMap<std::string, DB_Monster_Model>;
  PROPS(DB_Monsters, DB_Base)
  PROP(float, iHp) = 1;  // health = BaseHealth x iHp to the power of the stage's HpLevel; the others alike
  PROP(float, iDamage) = 1;
  PROP(float, iArmor) = 1;
  PROP(Monsters, _db_monsters);
};

}  // namespace Game
