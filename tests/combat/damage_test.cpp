// Stats, sides and the damage formula, by their own examples.
#include "game/combat/damage/damage.h"
#include "engine/tree/runtime.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/stats/stat_component.h"
#include <gtest/gtest.h>

namespace {
using namespace Game;
using namespace Game::Combat;

// Flat values are added to the base, PercentAdd values are summed into one factor, and each
// PercentMul is a factor of its own: (10 + 5) x 1.5 x 1.5 x 0.8 = 27. Without the status
// modifiers, 15 x 1.2 = 18 remains.
TEST(Stat, ModifiersGroupAndBoundsHold) {
  Stat s(10, 0, Stat::largest);
  // Only the addresses of these two are used, as marks of where a modifier came from.
  int gear, status;
  s.add({5, StatModType::Flat, &gear});
  s.add({0.2f, StatModType::PercentAdd, &gear});
  s.add({0.3f, StatModType::PercentAdd, &status});
  s.add({0.5f, StatModType::PercentMul, &status});
  s.add({-0.2f, StatModType::PercentMul, &status});
  EXPECT_FLOAT_EQ(s.value(), 27);
  EXPECT_TRUE(s.removeFrom(&status));
  EXPECT_FLOAT_EQ(s.value(), 18);
  EXPECT_FLOAT_EQ(s.lastValue(), 27);
  int heard = 0;
  // The one call counted is made on listening; moving the base by 0.00005 is too little to be
  // told.
  s.listen([&](float) { ++heard; });
  s.setBase(10.00005f);
  EXPECT_EQ(heard, 1) << "no change";
  // A factor of 1 - 1 makes the whole product 0.
  s.add({-1, StatModType::PercentMul, nullptr});
  EXPECT_EQ(s.value(), 0);
  // The lower bound of -10 does not help at construction, but setBase then goes below 0. The
  // formula test relies on this for its negative armour.
  Stat low(-5, -10, 10);
  EXPECT_EQ(low.base(), 0) << "the first base is kept above 0";
  low.setBase(-5);
  EXPECT_EQ(low.value(), -5);
}

struct Battle : testing::Test {
  // Members are initialised in order, so the runtime is up before the references below are taken
  // from battlefield(), and it is destroyed after the dealer.
  Runtime run{{.seed = 3}};
  Team &castle = battlefield().castle, &monsters = battlefield().monsters;
  TeamManager& teams = battlefield().teams;
  DamageDealer dealer;
  Actor& make(EActorType type, Element element, Team& side) {
    auto node = std::make_unique<Node>("entity");
    // The node sleeps until all its components are there and the actor type is set, so that
    // activation finds it complete. Health is reached through the actor only after that.
    node->setActive(false);
    Node& n = run.scene().addChild(std::move(node));
    n.add<StatComponent>();
    n.add<HealthComponent>();
    n.add<DamageCalculator>();
    Actor& a = n.add<Actor>();
    a.actorType = type;
    n.setActive(true);
    a.health->setMax(1000);
    a.health->setCurrent(1000);
    a.joinSide(side, element);
    teams.add(a);
    return a;
  }
  // The spread is drawn anew for each hit: the smallest of many is the formula itself.
  float least(Actor& attacker, Actor& defender, float value) {
    // If no hit succeeds, this huge value is returned and the comparison fails clearly.
    float least = 1e9f;
    for (int i = 0; i < 3000; i++) {
      dealer._source.setValue(value);
      // Without reviving and healing, a defender with 1000 health would be dead after some ten
      // hits of 100, and later deals would not succeed.
      defender.isDie = false;
      defender.health->setCurrent(defender.health->max());
      HitResult hit = dealer.deal(attacker, defender);
      if (hit.success) least = std::min(least, hit.damage);
    }
    return least;
  }
};

// In "armour and element" water defeats fire, so 100 x 1.5 = 150, and 250 armour leaves four
// fifths of it: 120. The boss and elite rows also carry a bonus of 3 for the other kind, which
// would give 400 if it were wrongly applied. The bow has no element itself, yet gains from fire,
// which defeats metal: 100 x 2 = 200.
TEST_F(Battle, TheFormula) {
  struct Case {
    const char* name;
    EActorType attacker;
    Element attackerElement;
    EActorType defender;
    Element defenderElement;
    std::vector<std::pair<StatKey, float>> attackerStats, defenderStats;
    float expected;
  } cases[] = {
      {"plain", EActorType::Hero, Element::Water, EActorType::Enemy, Element::Earth, {}, {}, 100},
      {"armour and element",
       EActorType::Hero,
       Element::Water,
       EActorType::Enemy,
       Element::Fire,
       {{StatKey::ID_ELEMENTAL_WATER, 0.5f}},
       {{StatKey::ARMOR, 250}},
       120},
      {"penetrated armour",
       EActorType::Hero,
       Element::Water,
       EActorType::Enemy,
       Element::Earth,
       {{StatKey::ARMOR_PENETRATION_CHANCE, 1}},
       {{StatKey::ARMOR, 250}},
       100},
      {"armour below zero",
       EActorType::Hero,
       Element::None,
       EActorType::Enemy,
       Element::None,
       {},
       {{StatKey::ARMOR, -50}},
       100},
      {"boss",
       EActorType::Hero,
       Element::None,
       EActorType::Boss,
       Element::None,
       {{StatKey::DMG_2_BOSS, 0.5f}, {StatKey::DMG_2_ELITE, 3}},
       {},
       150},
      {"elite",
       EActorType::Hero,
       Element::None,
       EActorType::Elite,
       Element::None,
       {{StatKey::DMG_2_ELITE, 0.5f}, {StatKey::DMG_2_BOSS, 3}},
       {},
       150},
      {"an element that it does not defeat",
       EActorType::Hero,
       Element::Water,
       EActorType::Enemy,
       Element::Earth,
       {{StatKey::ID_ELEMENTAL_WATER, 0.5f}},
       {},
       100},
      {"critical",
       EActorType::Hero,
       Element::None,
       EActorType::Enemy,
       Element::None,
       {{StatKey::CRIT_CHANCE, 1}, {StatKey::CRIT_MUL, 2}},
       {},
       200},
      {"bow uses the defeater",
       EActorType::Bow,
       Element::None,
       EActorType::Enemy,
       Element::Metal,
       {{StatKey::ID_ELEMENTAL_FIRE, 1}},
       {},
       200},
      {"taken more",
       EActorType::Hero,
       Element::None,
       EActorType::Enemy,
       Element::None,
       {},
       {{StatKey::DMG_TAKEN_INCREASE_MUL, 0.2f}},
       120},
      {"wall that takes less",
       EActorType::Enemy,
       Element::None,
       EActorType::Wall,
       Element::None,
       {},
       {{StatKey::DMG_TAKEN_DECREASE_MUL, 0.3f}},
       70},
      {"wall against an element",
       EActorType::Enemy,
       Element::Fire,
       EActorType::Wall,
       Element::None,
       {},
       {{StatKey::DD_ELEMENTAL_FIRE, 0.25f}},
       75},
  };
  for (auto& c : cases) {
    // Each row gets a new pair, so no stats carry over. Bosses and elites appear only as
    // defenders, which puts them on the monsters' side.
    Actor& a = make(c.attacker, c.attackerElement, c.attacker == EActorType::Enemy ? monsters : castle);
    Actor& d = make(c.defender, c.defenderElement, c.defender == EActorType::Wall ? castle : monsters);
    for (auto& [key, value] : c.attackerStats) a.stats->addStat(key, value);
    for (auto& [key, value] : c.defenderStats) {
      // The base given to a new stat is kept at 0 or more, so -50 armour needs both the bound of
      // -1000 here and the setBase after it.
      d.stats->addStat(key, value, -1000);
      d.stats->setBase(key, value);
    }
    EXPECT_NEAR(least(a, d, 100), c.expected, c.expected * 0.002f) << c.name;
  }
}

// Both chances are 1, so the outcome depends on the method alone. A blow is evaded, and then
// cannot be critical, unless it is sure; damage over time and reflected damage land in both cases
// and are never critical.
TEST_F(Battle, OnlyBlowsAreEvadedOrCritical) {
  Actor& hero = make(EActorType::Hero, Element::None, castle);
  Actor& monster = make(EActorType::Enemy, Element::None, monsters);
  hero.stats->addStat(StatKey::CRIT_CHANCE, 1);
  monster.stats->addStat(StatKey::EVASION_CHANCE, 1);
  for (auto method : {MethodType::MELEE, MethodType::RANGE, MethodType::AOE, MethodType::OVERTIME, MethodType::REFLECT})
    for (bool isSure : {false, true}) {
      bool isBlow = method != MethodType::OVERTIME && method != MethodType::REFLECT;
      dealer._source._method = method;
      dealer._source._cannotEvade = isSure;
      dealer._source.setValue(10);
      HitResult hit = dealer.deal(hero, monster);
      EXPECT_EQ(hit.evade, isBlow && !isSure) << int(method);
      EXPECT_EQ(hit.success, !hit.evade) << int(method);
      EXPECT_EQ(hit.critical, isBlow && isSure) << int(method);
    }
}

TEST_F(Battle, TheDyingTakeMoreAndRawDamageIsAsItIs) {
  Actor& bow = make(EActorType::Bow, Element::None, castle);
  Actor& monster = make(EActorType::Enemy, Element::None, monsters);
  bow.stats->addStat(StatKey::Enemy_Below_HP, 1);
  monster.stats->addStat(StatKey::ARMOR, 1000);
  // Health is set before each strike, so the strikes do not add up. Armour of 1000 leaves about
  // half, near 50, at 0.21 of the health. At 0.2 the bonus of 1 doubles that to 100 or more, so
  // the threshold itself counts as below. Raw damage ignores armour, bonus and spread.
  auto strike = [&](float health, DamageType type) {
    monster.health->setCurrent(monster.health->max() * health);
    dealer._source._type = type;
    dealer._source.setValue(100);
    return dealer.deal(bow, monster).damage;
  };
  EXPECT_LT(strike(0.21f, DamageType::PHYSICAL), 60);
  EXPECT_GE(strike(0.2f, DamageType::PHYSICAL), 100);
  EXPECT_EQ(strike(0.2f, DamageType::RAW), 100);
}

TEST_F(Battle, AHitTellsItsStoryAndTheDeadAreLeftAlone) {
  Actor& hero = make(EActorType::Hero, Element::None, castle);
  Actor& monster = make(EActorType::Enemy, Element::None, monsters);
  std::string story;
  // The dealer is given no value in this test. The 5000 that kills a monster of 1000 health is
  // written here, which shows that a listener can still change the hit.
  signal<OnBeforeHitSignal>().add(nullptr, [&](const HitEvent& e) {
    story += "before ";
    e.source.setValue(5000);
  });
  signal<OnHitSignal>().add(nullptr, [&](const HitEvent& e) { story += e.result->lastHit ? "killed " : "hit "; });
  signal<OnImmuneHitSignal>().add(nullptr, [&](Actor&, Actor&) { story += "immune "; });
  // An immune target ends the deal before the "before" signal, so that word appears only once in
  // the story. The last deal, against a dead monster, adds nothing.
  monster.damage->setImmune(MethodType::MELEE, true);
  EXPECT_FALSE(dealer.deal(hero, monster).success);
  monster.damage->setImmune(MethodType::MELEE, false);
  EXPECT_TRUE(dealer.deal(hero, monster).lastHit);
  EXPECT_TRUE(monster.isDie);
  EXPECT_FALSE(dealer.deal(hero, monster).success);
  EXPECT_EQ(story, "immune before killed ");
}

TEST_F(Battle, SidesHoldEverybodyOnce) {
  Actor& a = make(EActorType::Enemy, Element::None, monsters);
  Actor& b = make(EActorType::Enemy, Element::None, monsters);
  // make() has already added this actor, so the second call must change nothing. A single add
  // serves both views: the castle's enemies and the monsters' allies.
  teams.add(a);
  EXPECT_EQ(castle.enemies.size(), 2u);
  EXPECT_EQ(monsters.allies.size(), 2u);
  int seen = 0;
  castle.enemies.each([&](Actor&) {
    ++seen;
    teams.remove(a);
    teams.remove(b);
  });
  EXPECT_EQ(seen, 1) << "those who leave while the list is walked are passed over";
  EXPECT_EQ(castle.enemies.size(), 0u);
  // An unknown id gives a team marked -1.
  EXPECT_EQ(teams.get(5).id, -1);
}
}  // namespace
