/*
 * Loads the base values of monsters, along with three growth factors from a sheet of their own,
 * then serves the rows by id and lists the ids for a key file.
 */
#include "game/tables/db_monsters.h"

namespace Game {
TABLE(DB_Monsters)

void DB_Monsters::PullDatabase(Books& books) {
  // One row holds the factors for all monsters, so they are members of the table and not of each
  // model.
  books.sheet("DB_iMonsters").row("x")("HP", iHp)("Damage", iDamage)("Armor", iArmor);
  books.sheet("DB_Monsters").each([&](const Row& row) {
    DB_Monster_Model m;
    row("Id", m.MonsterId)("Skeleton_Id", m.SkeletonId)("Monster", m.MonsterName)("Prefab Name", m.PrefabName);
    row("Damage", m.BaseDamage)("HP", m.BaseHealth)("Armor", m.BaseArmor);
    row("Movement speed", m.BaseMoveSpeed)("Attack Speed", m.BaseAttackSpeed)("Attack Range", m.BaseAttackRange);
    m.BaseCritChance = row["Critical Rate(%)"].percent();
    m.BaseCritMultiplier = row["Critical Damage(%)"].percent();
    m.BaseEvasionChance = row["Evasion(%)"].percent();
    m.AtkDamageMul = row["Attack Damage Multiplier"].percent();
    row.key().defines("monster").names("picture", "monster_head/" + m.MonsterId);
    row["Skeleton_Id"].names("figure");
    row["Prefab Name"].names("template", "enemies/" + m.PrefabName);
    row.add(_db_monsters, m.MonsterId, m);
  });
}

// The message is built on every call, even when the monster is found.
const DB_Monster_Model* DB_Monsters::Get(std::string_view id) const {
  return logging(_db_monsters, id, "db not contains monster " + std::string(id));
}
KeyFile DB_Monsters::GenerateId() const {
  KeyFile file{"MonsterKey"};
  // Each id serves as both halves of its entry, in table order.
  for (auto& [id, row] : _db_monsters) file.keys.push_back({id, id});
  return file;
}

}  // namespace Game
