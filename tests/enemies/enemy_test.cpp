// What all monsters have in common: they come from their rows, fight, die once, and start clean when they are used again.
#include "game/combat/obstacles/obstacle.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_monster_affix.h"
#include "tests/enemies/siege.h"

namespace Game::Combat {
namespace {

TEST_F(Siege, EveryKindWalksUpStrikesAndDies) {
  for (std::string id : {"M1", "M3", "M4", "M5", "M6", "M7", "M8", "E1", "E2", "B1", "B2"}) {
    // All kinds share one battlefield in turn, so each must be gone before the next comes. The
    // empty enemy list at the end of the round checks that.
    Enemy& m = spawn(id, {6, 0});
    float before = wall->health->current();
    EXPECT_TRUE(until([&] { return wall->health->current() < before; })) << id << " never hurts the wall";
    // Read in the moment of the first damage, so it shows from where the monster struck: no
    // farther from the wall's pivot than its range, with 0.2 to spare.
    EXPECT_GE(m.stat(StatKey::ATK_RANGE) + 0.2f, std::abs(m.position().x - wall->pivot().x)) << id;
    // Both counters run on through the whole loop, so each round compares with its own copies. The
    // first rises when dying begins, the second when the death is announced.
    int fallen = dying, cleared = gone;
    EXPECT_TRUE(hit(m, 1e6f).lastHit) << id;
    EXPECT_TRUE(until([&] { return gone > cleared; }, 5)) << id << " never leaves";
    EXPECT_EQ(dying, fallen + 1) << id;
    EXPECT_FALSE(m.node().active()) << id;
    EXPECT_EQ(battlefield().castle.enemies.size(), 0u) << id;
  }
}

TEST_F(Siege, NumbersComeFromRowStageAndAffixes) {
  auto& table = *tables().DB_Monsters;
  auto* row = table.Get("M1");
  // The levels act as exponents: HpLevel 2 multiplies the row's health by iHp twice, and DmgLevel
  // 0 leaves the row's damage as it is.
  stage = {.MonsterLevel = 52, .HpLevel = 2, .DmgLevel = 0, .ArmorLevel = 1};
  Enemy& m = spawn("M1", {6, 0});
  EXPECT_FLOAT_EQ(m.stat(StatKey::HP), row->BaseHealth * table.iHp * table.iHp);
  EXPECT_FLOAT_EQ(m.stat(StatKey::DMG), row->BaseDamage);
  EXPECT_FLOAT_EQ(m.health->current(), m.stat(StatKey::HP));
  EXPECT_EQ(m.stat(StatKey::GOLD_DROP), 81);
  // Walking speed may differ from the row by up to a tenth either way; the small extra absorbs
  // float rounding.
  EXPECT_NEAR(m.stat(StatKey::MOVE_SP), row->BaseMoveSpeed, row->BaseMoveSpeed * 0.1f + 1e-4f);

  // Monsters hold a pointer to this one object, so the M1 above now points to the new values too.
  // Its numbers have to be checked before this line.
  stage = {.MonsterLevel = 1};
  auto& affixes = *tables().DB_Monster_Affix;
  Enemy &elite = spawn("E1", {6, 0}), &boss = spawn("B1", {6, 1});
  // The elite's health is cut to a whole number after the affix is applied, so the expectation has
  // to be cut as well.
  EXPECT_EQ(elite.health->max(), std::trunc(table.Get("E1")->BaseHealth * (1 + *affixes.RareAffix().find("HP"))));
  EXPECT_FLOAT_EQ(boss.health->max(), table.Get("B1")->BaseHealth * (1 + *affixes.UniqueAffix().find("HP")));
}

TEST_F(Siege, UsedMonstersStartClean) {
  for (std::string id : {"M8", "E1", "B1"}) {
    float health = 0, armour = 0, speed = 0;
    Enemy* first = nullptr;
    for (int life = 0; life < 4; life++) {
      Enemy& m = spawn(id, {6, 0});
      // The first life supplies the reference values, and the three after it must match them
      // exactly.
      if (!first) {
        first = &m;
        health = m.health->max();
        armour = m.stat(StatKey::ARMOR);
        speed = m.stat(StatKey::MOVE_SP);
      }
      ASSERT_EQ(&m, first) << "the pool hands out the same one";
      EXPECT_EQ(m.health->max(), health) << id;
      EXPECT_EQ(m.health->current(), health) << id;
      EXPECT_EQ(m.stat(StatKey::ARMOR), armour) << id;
      EXPECT_EQ(m.stat(StatKey::MOVE_SP), speed) << id;
      EXPECT_EQ(m.stat(StatKey::VALAN_COIN_DROP) + m.stat(StatKey::SOUL), 0) << id;
      EXPECT_FALSE(m.isDie || m.damage->isImmune(MethodType::MELEE) || m.skill->isLocked() || m.move->isLocked()) << id;
      EXPECT_TRUE(m.collider->isOn() && m.state->is(State::StateIdle)) << id;
      pass(1);
      // From here the monster is dirtied on purpose: immunity, an armour modifier, a zeroed gold
      // base and extra loot. Each of these would show in the next life if the reset missed it. The
      // killing hit is a ranged one, so the melee immunity does not stop it.
      m.damage->setImmune(MethodType::MELEE, true);
      m.stats->addModifier(StatKey::ARMOR, {5, StatModType::Flat}, wall);
      m.stats->setBase(StatKey::GOLD_DROP, 0);
      for (StatKey loot : {StatKey::VALAN_COIN_DROP, StatKey::SOUL}) m.stats->setStat(loot, 3);  // as in the realm
      hit(m, 1e6f);
      ASSERT_TRUE(until([&] { return !m.node().active(); }, 5)) << id;
      run.frame();
    }
    // A fifth life shows that the gold base, set to 0 in each earlier one, is back from the row.
    EXPECT_GT(spawn(id, {6, 0}).stat(StatKey::GOLD_DROP), 0) << id;
    run.frame();
  }
}

TEST_F(Siege, WhoDiesLyingStaysDown) {
  for (bool lies : {false, true}) {
    Enemy& m = spawn("M1", {6, 0});
    if (lies) m.status->add(wall, PrefabOf<BaseStatus>::load("statuses/Falldown"));
    pass(1);
    hit(m, 1e6f);
    pass(0.1f);
    auto& figure = *m.animation->figure();
    ASSERT_TRUE(figure.isPlaying("die"));
    // A monster already on the ground must not stand up to fall again, so its death animation
    // starts late. A tenth of a second after the hit it is past the middle if it was lying, and
    // still in the first half if it was standing.
    EXPECT_EQ(figure.current()->time > figure.length("die") / 2, lies);
    pass(3);
  }
}

TEST_F(Siege, ObstaclesAheadInTheLaneAreInTheWay) {
  defineTemplate("skills/SiegeKeg",
                 R"xml(<Object name="SiegeKeg" layer="Player"><Obstacle actorType="Obstacle" width="0.8" height="1"/>
    <StatComponent/><DamageCalculator/><HealthComponent/><BoxCollider/></Object>)xml");
  auto place = [&](Vec2 at, int lane) {
    auto* keg = SpawnObstacle(Prefab::load("skills/SiegeKeg"), at, lane);
    setHealth(*keg, 30);
    return keg;
  };
  Enemy& m = spawn("M1", {3, 0});
  m.line = 2;
  // The wall is at -5, so from x = 3 the monster meets the keg at 0 first. The one at 5 shares its
  // lane but lies behind it, and the one at 1 is nearer but in lane 3. Both must come through
  // alive.
  Actor *ahead = place({0, 0}, 2), *behind = place({5, 0}, 2), *elsewhere = place({1, 1.2f}, 3);
  ASSERT_TRUE(until([&] { return ahead->isDie; }));
  EXPECT_NEAR(m.position().x, 1, 0.5f);
  EXPECT_EQ(wall->health->percentage(), 1);
  // The dead keg is taken off the field and switched off by hand before the same monster is
  // expected to go on.
  battlefield().leave(*ahead);
  ahead->node().setActive(false);
  EXPECT_TRUE(until([&] { return wall->health->percentage() < 1; })) << "and on to the wall";
  EXPECT_FALSE(behind->isDie || elsewhere->isDie);
}

TEST_F(Siege, TheBomberBurstsOnce) {
  Enemy& m = spawn("M2", {-3, 0});
  float before = wall->health->current();
  // Nobody hits the bomber here: its own burst is what ends it.
  EXPECT_TRUE(until([&] { return gone == 1; }, 10));
  EXPECT_EQ(dying, 1);
  float dealt = before - wall->health->current();
  EXPECT_GT(dealt, 0);
  // The limit is 1.65 times its damage. Two plain blows would make 2 times and fail. The monster
  // can still be read after it is gone because the pool keeps the object.
  EXPECT_LE(dealt, m.stat(StatKey::DMG) * 1.1f * 1.5f) << "one blow only";
}

TEST_F(Siege, AShieldKeepsOutBlowsButNoShots) {
  Enemy& m = spawn("M8", {-3.8f, 0});
  Siege::setHealth(m, 1e5f);
  // Immunity to melee is the visible sign of the shield, so the test times the shield by it.
  auto isUp = [&] { return m.damage->isImmune(MethodType::MELEE); };
  ASSERT_TRUE(until(isUp, 10));
  EXPECT_FALSE(hit(m, 50, MethodType::MELEE).success);
  EXPECT_TRUE(hit(m, 50).success);
  EXPECT_TRUE(until([&] { return !isUp(); }, 3.2f)) << "it lasts three seconds";
  EXPECT_TRUE(m.state->is(State::StateIdle));
  // The pause is six seconds. After 5.8 of them the shield must still be down, and the next three
  // must bring it back.
  pass(5.8f);
  EXPECT_FALSE(isUp()) << "it takes six more until the next";
  ASSERT_TRUE(until(isUp, 3));
  hit(m, 1e6f);
  EXPECT_TRUE(until([&] { return gone == 1; }, 5)) << "it dies behind its shield, too";
  EXPECT_EQ(dying, 1);
}

TEST_F(Siege, TheShamanChangesItsForm) {
  Enemy& m = spawn("B1", {-2, 0});
  Siege::setHealth(m, 1e6f);
  run.frame();
  // Read after one frame, while the boss is still in its first form; the loop expects this range
  // again after the second change.
  float light = m.stat(StatKey::ATK_RANGE);
  // It takes no melee damage while it changes. Waiting for the immunity to come and then to go
  // therefore marks one finished change, after which the range must be that of the new form.
  auto changes = [&] { return m.damage->isImmune(MethodType::MELEE); };
  for (float range : {2.5f, light, 2.5f}) {
    ASSERT_TRUE(until(changes, 30));
    ASSERT_TRUE(until([&] { return !changes(); }, 10));
    EXPECT_FLOAT_EQ(m.stat(StatKey::ATK_RANGE), range);
    float before = wall->health->current();
    EXPECT_TRUE(until([&] { return wall->health->current() < before; }, 10)) << "it strikes in this form";
  }
}

TEST_F(Siege, TheBattlesEndStopsThem) {
  std::vector<Enemy*> all;
  for (std::string id : {"M1", "M3", "M8", "M19", "M15", "M16", "DG2", "G1", "B1", "B5"}) all.push_back(&spawn(id, {5, 0}));
  // Three seconds let them get under way, so that the defeat catches them in the middle of
  // walking, hatching and calling.
  pass(3);
  battle->GameState->SetGameState(GameStateEnum::Lose);
  // Places are taken after the defeat is set and with no frame between, so even a single further
  // step would show.
  std::vector<Vec2> places;
  for (auto* m : all) places.push_back(m->position());
  int before = battle->Spawner->TotalMonsterSpawn();
  float health = wall->health->current();
  pass(20);
  for (std::size_t i = 0; i < all.size(); i++) {
    EXPECT_EQ(all[i]->position(), places[i]) << all[i]->_id;
    EXPECT_TRUE(all[i]->state->is(State::StateDefault)) << all[i]->_id;
  }
  EXPECT_EQ(battle->Spawner->TotalMonsterSpawn(), before);
  EXPECT_EQ(wall->health->current(), health);
  // Twenty seconds exceed the fifteen after which DG2 leaves by itself, so its timer has to stop
  // as well.
  EXPECT_EQ(gone, 0);
}
}  // namespace
}  // namespace Game::Combat
