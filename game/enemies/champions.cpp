/*
 * Strengthens two ranks of monsters with affixes and registers the elite kinds. Each InitStat()
 * lets Enemy fill the stats, lays the table's affixes over them and then fills health again, since
 * Enemy had set it before the affixes counted.
 */
#include "game/enemies/champions.h"
#include "game/enemies/thrower.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_monster_affix.h"

namespace Game::Combat {
REGISTER(Elite)
REGISTER(Boss)

void Elite::InitStat() {
  Enemy::InitStat();
  addAffixes(tables().DB_Monster_Affix->RareAffix());
  // Elites get whole health: 1250.7 becomes 1250.
  health->setMax(std::trunc(stat(StatKey::HP)));
  health->setCurrent(health->max());
}
void Boss::InitStat() {
  Enemy::InitStat();
  addAffixes(tables().DB_Monster_Affix->UniqueAffix());
  health->setMax(stat(StatKey::HP));
  health->setCurrent(health->max());
}

void Boss::onActorDied() {
  Enemy::onActorDied();
  // A boss that names no achievement dies without this signal.
  if (auto counted = achievement()) signal<BossKilledSignal>().dispatch(*counted);
}

class CloseElite : public Elite {  // roams near the castle
 public:
  PROPS(CloseElite, Elite)
  std::pair<int, int> boundRandomMoveX() const override { return {8, 12}; }
};
MONSTER(Elite_Tr_IV, CloseElite)
MONSTER(Elite_Fish_Guardian, CloseElite)
MONSTER(Elite_Skeleton_Soldier, Elite)
MONSTER(Elite_Lava_Giant, Elite)
MONSTER(Elite_Labyrinth_Warrior, Thrower<Elite>, {}, {1, "atk2", Strike::Throw, 4})

}  // namespace Game::Combat
