// What all heroes have in common: their numbers, their attack, and the way of a skill whatever comes between.
#include "tests/heroes/wall_watch.h"
#include "game/tables/dataconnector.h"

namespace {
using namespace Game;
using namespace Game::Combat;

TEST_F(WallWatch, NumbersComeFromTheRowAndTheRecord) {
  defineTemplate("heroes/Fara", R"xml(<Object name="Fara" extends="base/hero" figure="Fara"><Hero _id="Fara"/><RangeAttacker _bulletPrefab="shots/Helena_Shot"/></Object>)xml");
  auto* row = Dataconnector::Instance().DB_Heroes->Get("Fara");
  Hero& fara = hero("Fara", 20);
  EXPECT_FLOAT_EQ(fara.stat(StatKey::DMG), row->BaseDamage + 20 * *row->UpDamage.find(RarityType::Normal));
  EXPECT_FLOAT_EQ(fara.stat(StatKey::ATK_SP), row->BaseAttackSpeed * (1 + 20 * row->UpAttackSpeed));
  EXPECT_EQ(fara.LevelSkillAct(), 1);
  Enemy& m = target({2, 0});
  float before = m.health->current();
  EXPECT_TRUE(until([&] { return m.health->current() < before; }, 5));
}
}  // namespace
