// What all heroes have in common: their numbers, their attack, and the way of a skill whatever comes between.
#include "engine/figures/effect.h"
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "game/collection/equipping.h"
#include "game/combat/field/game_state_controller.h"
#include "game/combat/projectiles/bullet.h"
#include "game/save/game_data.h"
#include "game/save/records/hero_talent_prefs.h"
#include "tests/heroes/wall_watch.h"
#include <filesystem>

namespace {
using namespace Game;
using namespace Game::Combat;

// Sends the heroes of the table through simulated battles and checks their numbers, their attacks,
// and their skills under interruption. Most tests skip the button: aim->OnTouchDown begins a cast,
// OnTouchUpSuccess lets it go, and frames are run until its effects are over. What was struck is
// learned from OnHitSignal, where source._isSkill tells a skill from a plain attack. Those
// listeners capture locals of the test and have to be removed before these go. Heroes, monsters
// and the wall's state are shared by the rounds of a loop, so each round has to clean up for the
// next. Aiming and Interrupted add helpers for hitting a chosen monster and for breaking into a
// cast.
const auto& everybody() { return tables().DB_Heroes->db_heroes; }

// Adds up the counts of each kind below Status::Count, so it is above 0 as soon as anything at all
// holds or strengthens the actor. It serves monsters and the wall alike.
int statuses(const Actor& a) {
  int many = 0;
  for (int kind = 0; kind < int(Status::Count); kind++) many += a.status->count(Status(kind));
  return many;
}

TEST_F(WallWatch, NumbersComeFromTheRowAndTheRecord) {
  auto* row = tables().DB_Heroes->Get("Helena");
  Hero& helena = hero("Helena", 20);
  // Damage grows by a fixed amount per level, chosen by rarity, while the other three grow by a
  // share of their base: an UpAttackSpeed of 0.01 would make a factor of 1.2 at level 20.
  EXPECT_FLOAT_EQ(helena.stat(StatKey::DMG), row->BaseDamage + 20 * *row->UpDamage.find(RarityType::Normal));
  EXPECT_FLOAT_EQ(helena.stat(StatKey::ATK_SP), row->BaseAttackSpeed * (1 + 20 * row->UpAttackSpeed));
  EXPECT_FLOAT_EQ(helena.stat(StatKey::CRIT_CHANCE), row->BaseCritChance * (1 + 20 * row->UpCritChance));
  EXPECT_FLOAT_EQ(helena.stat(StatKey::CRIT_MUL), row->BaseCritMultiplier * (1 + 20 * row->UpCritMultiplier));
  EXPECT_GT(helena.stat(StatKey::ID_ELEMENTAL_WATER), 0);
  // LevelSkillAct counts from 0: level 1 is still in the first tier and level 20 in the second.
  EXPECT_EQ(helena.LevelSkillAct(), 1);
  EXPECT_EQ(hero("Kai", 1, {-4.5f, 1}).LevelSkillAct(), 0);
}

// What the heroes' window says is what monsters feel. But there the shares of gear, its set and a talent count one on top of
// the other, and in a battle they add up.
TEST_F(WallWatch, DamageAddsUpWhatTheWindowMultiplies) {
  auto prefs = std::make_shared<PrefsV1::HeroPrefs>(7, "Fara", "Fire", 37, RarityType::Rare);
  // bare has to be read before the talent is raised and the gear put on, or their shares would be
  // counted twice. Level 12 gives a talent of 0.01 + 0.132 = 0.142, and both ways of counting
  // start from 1.142.
  float bare = heroNumbers(*prefs).damage, talent = 0.01f + 0.011f * 12, sum = 1 + talent, product = sum;
  player().HeroTalentPrefs->GetElementalSkillPrefs("Fire", 0)->Level = 12;
  for (auto [type, item] : {std::pair{EquipmentType::Weapon, "Weapon_1_3"}, {EquipmentType::Armor, "Armor_1_3"}})
    prefs->Equipments.push_back(std::make_shared<PrefsV1::EquipmentSlotPrefs>(int(type), false, type, item));
  // With one gear change of 0.1, sum would become 1.242 and product 1.142 * 1.1 = 1.2562. The gap
  // between the two is what this test pins down.
  for (auto* change : gearChanges(*prefs))
    if (change->Tag == "DMG") sum += change->Value, product *= 1 + change->Value;
  EXPECT_FLOAT_EQ(hero(prefs).stat(StatKey::DMG), bare * sum);
  EXPECT_FLOAT_EQ(heroNumbers(*prefs).damage, bare * product);

  player().HeroTalentPrefs->GetElementalSkillPrefs("Earth", 6)->Level = 50;  // a passive
  auto oro = prefsOf("Oro", 20);
  // The window's own number is the base of the comparison, so what it does count cancels out and
  // 1.12 is only what the battle adds.
  EXPECT_FLOAT_EQ(hero(oro).stat(StatKey::DMG), 1.12f * heroNumbers(*oro).damage)
      << "the window knows the first talent alone";
  auto kai = prefsOf("Kai", 20);
  EXPECT_FLOAT_EQ(hero(kai).stat(StatKey::DMG), 1.15f * heroNumbers(*kai).damage) << "without an element, and stronger";
}

// Each hero attacks, casts, and attacks again; its skill reaches somebody.
TEST_F(WallWatch, EveryHeroAttacksAndCasts) {
  for (auto& [name, row] : everybody()) {
    SCOPED_TRACE(name);
    Hero& h = hero(name, 1);
    std::vector<Enemy*> crowd;
    // Nine monsters in a grid, x at 1, 3 and 5 and y at -1.5, 0 and 1.5, so that skills of
    // different shape and reach find somebody: number 5 stands at {5, 0}.
    for (int i = 0; i < 9; i++) crowd.push_back(&target({1.f + float(i % 3) * 2, -1.5f + float(i / 3) * 1.5f}));
    int attacks = 0, skillHits = 0;
    auto heard = signal<OnHitSignal>().add(nullptr, [&](const HitEvent& hit) {
      if (&hit.attacker == &h) (hit.source._isSkill ? skillHits : attacks)++;
    });
    EXPECT_TRUE(until([&] { return attacks > 0; }, 8)) << "it does not attack";
    // Kept from before the cast, because some skills may move the hero or change its layer or
    // collider on the way; below, all of it must be as before.
    Vec2 home = h.position();
    float before = wall->health->current();
    ASSERT_TRUE(aim->OnTouchDown(h, worldToScreen(h.position())));
    EXPECT_FLOAT_EQ(timeScale().value(), 0.25f);
    pass(0.2f);
    aim->OnTouching(worldToScreen({3, 0}));
    pass(0.2f);
    aim->OnTouchUpSuccess(worldToScreen({3, 0}));
    EXPECT_FLOAT_EQ(timeScale().value(), 1);
    EXPECT_TRUE(h.isCasting());
    EXPECT_TRUE(until([&] { return !h.isCasting(); }, 20)) << "its skill never ends";
    // The cast may be over while its effects are still on their way; they get this time before
    // anything is judged.
    pass(2.5f);
    std::string clip = name == "Rova" ? "RovaSkill_1" : name;
    bool isSilent =
        name == "Gluto" || name == "Manas" || name == "Tina" || name == "Fara";  // Fara's fire is heard by chance
    auto played = sound().played();
    EXPECT_TRUE(isSilent || std::count(played.begin(), played.end(), clip) > 0);
    EXPECT_TRUE(std::filesystem::exists("data/sounds/" + clip + ".ogg"));
    // Not every skill strikes. A status on the wall or on any monster counts as an effect as well.
    bool isFelt =
        skillHits > 0 || statuses(*wall) > 0 || std::ranges::any_of(crowd, [](Enemy* m) { return statuses(*m) > 0; });
    bool isWaiting = name == "Tifani" || name == "Ahelaza";  // kegs and a barrier, for who comes close
    EXPECT_TRUE(isFelt || isWaiting) << "its skill reaches nobody";
    if (name == "Helena") EXPECT_GT(statuses(*wall), 0);
    if (name == "Buro")
      for (Enemy* m : crowd) EXPECT_GT(statuses(*m), 0);
    EXPECT_EQ(h.position(), home);
    EXPECT_EQ(h.node().layer, Layer::Player);
    EXPECT_TRUE(h.collider->isOn());
    // Starts again from 0, so that only an attack made after the skill can satisfy the next wait.
    attacks = 0;
    EXPECT_TRUE(until([&] { return attacks > 0; }, 8)) << "it does not attack any more";
    EXPECT_GE(wall->health->current(), before);
    heard.remove();
    h.node().destroy();
    for (Enemy* m : crowd) m->onDespawn();
    run.frame();
    // A status left on the wall would make the next hero's skill look felt even if it did nothing.
    wall->status->clear(true);
  }
}

// In each tier as strong as the books say, and nothing of it stays on the field.
TEST_F(WallWatch, SkillsAreWhatTheirTextSays) {
  for (auto& [name, row] : everybody())
    for (int level : {1, 20, 50}) {
      SCOPED_TRACE(name + " " + std::to_string(level));
      Hero& h = hero(name, level);
      for (float x : {0.f, 2.f, 4.f}) target({x, -1});
      bool isThing = name == "Chin" || name == "Tifani" || name == "Ahelaza";  // that stands so long
      float power = 0, lasts = 0;
      auto heard = signal<OnHitSignal>().add(nullptr, [&](const HitEvent& hit) {
        // Keeps the first hit of the skill only, as a multiple of the hero's damage: 60 dealt with
        // a DMG of 40 gives 1.5, which is then held against SKILL_DMG.
        if (&hit.attacker == &h && hit.source._isSkill && power == 0) power = hit.source.value() / h.stat(StatKey::DMG);
      });
      ASSERT_TRUE(aim->OnTouchDown(h, {}));
      aim->OnTouchUpSuccess(worldToScreen({2, -1}));
      // Found by its exact x, which works only because no frame has run since it was placed; after
      // a step it may have moved.
      Actor& middle = *battlefield().castle.enemies.first([](Actor& monster) { return monster.position().x == 2; });
      for (float t = 0; t < 12; t += run.options.step) {
        run.frame();
        // Adds up the frames in which the middle monster or the wall bears a status, so gaps don't
        // count. The sum may miss DURATION by 0.1 because it grows in whole steps.
        if (statuses(middle) + statuses(*wall) > 0) lasts += run.options.step;
      }
      heard.remove();
      for (auto& stat : tables().DB_Heroes_Skills->Get(name, 0).Skill_Level_Models.at(h.LevelSkillAct()).DB_Stats) {
        if (stat.Tag == "SKILL_DMG") EXPECT_NEAR(power, stat.Value, 0.001f);
        if (stat.Tag == "DURATION" && !isThing) EXPECT_NEAR(lasts, stat.Value, 0.1f);
      }
      if (name == "Katti" || name == "Rova") EXPECT_GT(lasts, 1) << "she slows them, or fells them";
      int left = 0;
      // Bullets that are switched off are ignored; only an active one that belongs to a skill
      // counts as left behind.
      run.scene().eachInChildren<Bullet>(
          [&](Bullet& made) { left += made.node().active() && made._damageDealer._source._isSkill; });
      EXPECT_EQ(left, 0);
      h.node().destroy();
      battlefield().castle.enemies.each([](Actor& monster) { monster.onDespawn(); });
      run.frame();
    }
}

TEST_F(WallWatch, ShotsAndRingsJumpOn) {
  // Runs one attack and returns how many hits it made, plain or skill as asked. Hits are kept in
  // their order, so that two in a row on the same monster can be told.
  auto jumps = [&](Hero& h, const std::function<void()>& attack, bool isSkill) {
    std::vector<const Actor*> struck;
    auto heard = signal<OnHitSignal>().add(nullptr, [&](const HitEvent& hit) {
      if (&hit.attacker == &h && hit.source._isSkill == isSkill) struck.push_back(&hit.defender);
    });
    attack();
    pass(3);
    heard.remove();
    for (std::size_t i = 1; i < struck.size(); i++) EXPECT_NE(struck[i], struck[i - 1]) << "never the same one again";
    return int(struck.size());
  };
  auto shoot = [&](Hero& h) {
    // Looks for a target at once, since the attack comes before any frame in which the finder
    // could do so.
    h.targetFinder->update();
    h.skill->lock(true);  // only this shot
    return jumps(h, [&] { h.attacker->attack(1); }, false);
  };
  auto cast = [&](Hero& h) {
    return jumps(
        h,
        [&] {
          ASSERT_TRUE(aim->OnTouchDown(h, {}));
          aim->OnTouchUpSuccess({});
        },
        true);
  };
  target({1, 0});
  Hero &fara = hero("Fara"), &felinn = hero("Felinn", 1, {-4.5f, 1});
  EXPECT_EQ(shoot(fara), 1) << "nobody else is there";
  EXPECT_EQ(cast(felinn), 1);
  target({4, 1});
  EXPECT_EQ(shoot(fara), 2);
  EXPECT_EQ(cast(felinn), 4) << "a ring and three jumps, back and forth";
  EXPECT_EQ(cast(felinn), 4) << "a used one begins anew";
  Enemy& fallen = target({2, 1});
  // The finder is held on this monster and then the monster is taken away, so the cast starts with
  // a target that is no longer there. It must still find the other two.
  felinn.targetFinder->setTarget(&fallen);
  felinn.targetFinder->_isUpdatingTargetEnemy = false;
  fallen.onDespawn();
  EXPECT_EQ(cast(felinn), 4) << "whom she aimed at has fallen";
  // A third monster at the edge joins the two, and the ring must not lose a hit to it. It leaves
  // again before the last shot.
  Enemy& coming = target({9.6f, 1});
  for (int i = 0; i < 5; i++) EXPECT_EQ(cast(felinn), 4) << "one of them is only coming into view";
  coming.onDespawn();
  // At level 80 the shot makes five hits with only two monsters about. Since no two in a row are
  // the same, it has to go to and fro between them.
  EXPECT_EQ(shoot(hero("Fara", 80, {-4.5f, 2})), 5);
}

TEST_F(WallWatch, SomeSkillsDoMoreThanStrike) {
  // Clears the field and sets 16 fresh monsters, four columns by four rows, so that earlier deaths
  // don't thin out the next cast.
  auto refill = [&] {
    battlefield().castle.enemies.each([](Actor& monster) { monster.onDespawn(); });
    for (float x : {-1.f, 1.f, 3.f, 5.f})
      for (float y : {-2.f, -1.f, 0.f, 1.f}) target({x, y});
  };
  auto cast = [&](Hero& h, Vec2 at = {2, 0}) {
    ASSERT_TRUE(aim->OnTouchDown(h, {}));
    aim->OnTouchUpSuccess(worldToScreen(at));
  };
  // Lowered so that there is room to heal: 500 goes to 550 and then to 600, which is 50 a cast
  // however many monsters the bats meet.
  wall->health->setCurrent(500);
  Hero& luci = hero("Luci");
  for (float healed : {550.f, 600.f}) {
    refill();
    cast(luci);
    pass(8);
    EXPECT_EQ(wall->health->current(), healed) << "Luci's bats heal the wall, once in each cast";
  }
  cast(luci);
  pass(1.5f);
  // Breaks off the first cast after its bats have left; the second begins 1.6 seconds later. At
  // the end the pool must count none in use, so neither cast may forget its own.
  luci.status->add(nullptr, PrefabOf<BaseStatus>::load("statuses/Stun"));
  pass(1.6f);
  cast(luci);  // again, while the first ones are still out
  pass(8);
  EXPECT_EQ(poolCount(Prefab::load("skills/Luci_Bats_1")).inUse, 0u) << "and all of them come back";

  cast(hero("Kana"));
  pass(3.5f);  // all her arrows lie on the ground
  // New monsters are set among the arrows, so a hit heard in the next second could only come from
  // one that is already lying.
  refill();
  int struck = 0;
  auto heard = signal<OnHitSignal>().add(nullptr, [&](const HitEvent& hit) { struck += hit.source._isSkill; });
  pass(1);
  heard.remove();
  EXPECT_EQ(struck, 0) << "nobody is hurt by an arrow that lies there";

  for (int level : {1, 80}) {
    cast(hero("Chin", level, {-4.5f, 1}), {2, -0.5f});
    int kutas = 0;
    // Counted right after the cast, before a frame runs: one at level 1 and two at level 80.
    run.scene().eachInChildren<Bullet>(
        [&](Bullet& made) { kutas += made.node().active() && made.node().name.starts_with("Chin_Kuta"); });
    EXPECT_EQ(kutas, level == 80 ? 2 : 1);
    // Lets the first hero's kutas go, or they would be counted with the second's.
    pass(12);
  }
}

// Gear for attack speed is worth what it says: the blow itself is quicker, too.
TEST_F(WallWatch, TwiceTheAttackSpeedGivesTwiceTheShots) {
  target({2, 0});
  // Uses a new hero for each speed and removes it again. That matters, for C++ doesn't say which
  // of the two calls in the division runs first.
  auto shots = [&](float speed) {
    Hero& h = hero("Kai");
    h.stats->setBase(StatKey::ATK_SP, speed);
    int many = 0;
    auto heard = signal<OnHitSignal>().add(nullptr, [&](const HitEvent& hit) { many += &hit.attacker == &h; });
    // Over 40 seconds one shot more or less weighs little, and the ratio can be held to 0.15.
    pass(40);
    heard.remove();
    h.node().destroy();
    run.frame();
    return float(many);
  };
  EXPECT_NEAR(shots(2) / shots(1), 2, 0.15f);
}

TEST_F(WallWatch, KadoStrikesTwentyTimesAllOverTheField) {
  Hero& kado = hero("Kado");
  std::map<const Actor*, int> struck;
  // The living monsters are entered beforehand with 0. A hit on the dead one would add a fourth
  // key, which the check of the size below would notice.
  for (float x : {0.f, 2.f, 4.f}) struck[&target({x, 0})] = 0;
  Enemy& dead = target({6, 0});
  dead.isDie = true;
  auto heard = signal<OnHitSignal>().add(nullptr, [&](const HitEvent& hit) {
    if (&hit.attacker == &kado && hit.source._isSkill) struck[&hit.defender]++;
  });
  for (bool isHeld : {false, true}) {  // his blade strikes on while a boss holds him
    // Sets the counts back but keeps the keys, so the round with the hold is judged by itself.
    for (auto& [monster, times] : struck) times = 0;
    ASSERT_TRUE(aim->OnTouchDown(kado, {}));
    aim->OnTouchUpSuccess({});
    pass(2);
    if (isHeld) kado.status->add(nullptr, PrefabOf<BaseStatus>::load("statuses/Stun"));
    pass(10);
    EXPECT_FALSE(kado.isCasting());
    int all = 0;
    for (auto [monster, times] : struck) {
      // The 20 strikes may fall unevenly, but each of the three monsters has to get at least two.
      EXPECT_GT(times, 1);
      all += times;
    }
    EXPECT_EQ(all, 20);
    EXPECT_EQ(struck.size(), 3u);
  }
  heard.remove();
}

TEST_F(WallWatch, BlowsDoNotPassAhelazasBarrier) {
  Hero& ahelaza = hero("Ahelaza", 1);
  Enemy& brute = target({-3, 1});
  // Deals 10 straight to the wall, without waiting for the monster to attack, and tells whether it
  // got through. Only the method differs from call to call.
  auto blow = [&](MethodType method) {
    DamageDealer dealer;
    dealer._source.setValue(10);
    dealer._source._method = method;
    return dealer.deal(brute, *wall).success;
  };
  auto words = [] { return poolCount(Prefab::load("common/block_text")).inUse; };
  EXPECT_TRUE(blow(MethodType::MELEE));
  ASSERT_TRUE(aim->OnTouchDown(ahelaza, {}));
  aim->OnTouchUpSuccess({});
  // Gives the barrier time to rise. The checks up to the next pass rely on its still standing, and
  // those 5 seconds then outlast it.
  pass(2);
  Bullet& shot = take(PrefabOf<Bullet>::load("shots/M6_Shot"), {-4.3f, -4});
  shot.setFilter(*wall);  // whose front is behind the barrier
  shot.fire(brute, wall);
  pass(0.2f);
  EXPECT_EQ(words(), 0u) << "shots go through, and nothing says that they don't";
  EXPECT_FALSE(blow(MethodType::MELEE));
  // The word must appear with the blocked blow only; it was still 0 after the shot.
  EXPECT_EQ(words(), 1u) << "and it says so";
  EXPECT_TRUE(blow(MethodType::RANGE));
  pass(5);
  EXPECT_TRUE(blow(MethodType::MELEE)) << "it does not stand for ever";
}

TEST_F(WallWatch, HeroesStrikeWhomThePlayerTapped) {
  Enemy &near = target({0, 0}), &far = target({5, 1});
  Hero& kai = hero("Kai");
  pass(1);
  EXPECT_EQ(kai.targetFinder->current(), &near);
  signal<SelectActorTargetSignal>().dispatch(far);
  pass(1);
  EXPECT_EQ(kai.targetFinder->current(), &far);

  Enemy& boss = target({12, 0});
  signal<SelectActorTargetSignal>().dispatch(boss);
  pass(1);
  EXPECT_EQ(kai.targetFinder->current(), &far) << "out of reach, he would only wait for it";
  // There is no second tap here. The choice made while the boss was out of reach is remembered and
  // takes effect as soon as it comes near.
  boss.node().setWorldPosition({8, 0});
  pass(0.1f);
  EXPECT_EQ(kai.targetFinder->current(), &boss);
}

// The pictures of a skill reach as far as its box, but for half a monster: nobody is hurt by what did not touch him.
TEST_F(WallWatch, SkillsAreSeenWhereTheyStrike) {
  for (auto& file : std::filesystem::directory_iterator("data/templates/skills")) {
    auto name = file.path().stem().string();
    SCOPED_TRACE(name);
    Node& skill = Prefab::load("skills/" + name).make(run.scene());
    skill.eachInChildren<Effect>([](Effect& effect) { effect.restart(); });
    auto* box = skill.get<BoxCollider>();
    if (box && !name.starts_with("Kazumi_Blade")) {  // behind her blade she stands herself
      // Both corners start at the box's centre and are pushed outwards by each visible part, so a
      // skill without any picture fails on a box of some size.
      Rect struck = box->box();
      Vec2 low = struck.center(), high = low;
      skill.eachInChildren<Component>([&](Component& part) {
        auto bounds = part.bounds();
        if (!bounds) return;
        Rect seen = part.node().matrix().bounds(*bounds);  // y down
        // Turns pixels with y down into field units with y up. With 100 pixels to a unit, a part
        // with y -100 and height 50 reaches from 0.5 to 1: its lower edge comes from y + h and its
        // upper one from y.
        low = {std::min(low.x, seen.x / Node::unit), std::min(low.y, -(seen.y + seen.h) / Node::unit)};
        high = {std::max(high.x, (seen.x + seen.w) / Node::unit), std::max(high.y, -seen.y / Node::unit)};
      });
      // Only a picture that falls short of the box counts: a box from 1 with pictures from 1.3
      // passes with 0.3, and pictures that reach further pass as well.
      EXPECT_LT(low.x - struck.x, 0.4f);
      EXPECT_LT(low.y - struck.y, 0.4f);
      EXPECT_LT(struck.x + struck.w - high.x, 0.4f);
      EXPECT_LT(struck.y + struck.h - high.y, 0.4f);
    }
    skill.destroy();
  }
}

struct Aiming : WallWatch {
  // Runs f for the heroes whose skill is cast at a place (Aoe). Each hero is removed before the
  // next comes, and the frame after it lets the removal take effect.
  template <class F> void eachWhoAims(F&& f) {
    for (auto& [name, row] : everybody()) {
      SCOPED_TRACE(name);
      Hero& h = hero(name, 1);
      if (h._skillCastType == ESkillCastType::Aoe) f(h);
      h.node().destroy();
      run.frame();
    }
  }
  // Casts at a fixed place and tells whether the skill strikes who within 2 seconds. It first
  // waits up to 10 seconds until the hero can cast, so that it may be called several times for one
  // hero.
  bool hits(Hero& h, Vec2 at, Enemy& who, Vec2 speed = {}) {
    until([&] { return h.canCast(); }, 10);
    bool isHit = false;
    auto heard = signal<OnHitSignal>().add(
        nullptr, [&](const HitEvent& hit) { isHit |= hit.source._isSkill && &hit.defender == &who; });
    EXPECT_TRUE(aim->OnTouchDown(h, worldToScreen(h.position())));
    aim->OnTouchUpSuccess(worldToScreen(at));
    for (float t = 0; t < 2; t += run.options.step) {
      // Pushes the monster on by hand in each frame: at 1.7 it covers about 3.4 units in the 2
      // seconds, while the aim stays where it was set.
      who.node().setWorldPosition(who.position() + speed * run.options.step);
      run.frame();
    }
    heard.remove();
    return isHit;
  }
};

TEST_F(Aiming, MeetsWhoRunsOn) {  // the player points at him, and not ahead of him
  eachWhoAims([&](Hero& h) {
    for (Vec2 speed : {Vec2{-1.7f, 0}, Vec2{1.7f, 0}, Vec2{0, -1.7f}}) {
      Enemy& runner = target({2, 0.5f});
      EXPECT_TRUE(hits(h, runner.centerPoint(), runner, speed)) << speed.x << " " << speed.y;
      runner.onDespawn();
    }
  });
}

TEST_F(Aiming, ItsMarkTellsWhetherAnybodyWouldBeHit) {
  eachWhoAims([&](Hero& h) {
    for (float aside : {2.f, 1.f}) {
      Enemy& monster = target({5.5f, 0});  // far from where a forgotten aim would be
      Vec2 at = monster.centerPoint() + Vec2{aside, 0};
      // Asked before the cast, while the monster stands where it will be struck. Neither distance
      // has a fixed answer; forecast and cast only have to agree.
      bool says = SkillInputCtrl::wouldHit(h, at);
      EXPECT_EQ(hits(h, at, monster), says) << aside;
      monster.onDespawn();
    }
  });
}

TEST_F(Aiming, RovaStrikesAllLanesAndTheTree) {
  Hero& rova = hero("Rova");
  EXPECT_TRUE(hits(rova, {}, spawn("B5", {})));  // it takes its own place
  for (float castle : {-5.f, -7.3f}) {           // at 16:9, and further left at 20:9
    wall->node().setWorldPosition({castle, -4});
    for (float lane : {1.08f, -1.97f}) {
      // The monster is placed relative to the wall, at x 0 and then at -2.3, so that the skill has
      // to follow the castle and not fixed places on the field.
      Enemy& monster = target({castle + 5, lane});
      EXPECT_TRUE(hits(rova, {}, monster)) << castle << " " << lane;
      monster.onDespawn();
    }
  }
}

// A battle that only knows how it stands.
class TestBattle : public Component, public IGameComponent {};

// Adds a battle whose GameState a test can set, which allows it to end the battle in the middle of
// a cast. The helpers begin a cast up to a chosen moment and check that a hero has come through
// unharmed.
struct Interrupted : WallWatch {
  GameStateController* state = nullptr;
  void SetUp() override {
    WallWatch::SetUp();
    auto& battle = run.scene().addChild("Battle").add<TestBattle>();
    state = &run.scene().addChild("State").add<GameStateController>();
    battle.GameState = state;
  }
  void cast(Hero& h, float after) {  // and lets `after` seconds pass from the touch on
    ASSERT_TRUE(aim->OnTouchDown(h, worldToScreen({0, 0})));
    aim->OnTouching(worldToScreen({2, 0}));
    // With 0 the finger stays down and the aim open; the caller then has to end it.
    if (after <= 0) return;
    aim->OnTouchUpSuccess(worldToScreen({2, 0}));
    pass(after);
  }
  void expectReady(Hero& h, Vec2 home) {
    EXPECT_FALSE(h.isCasting());
    EXPECT_EQ(h.position(), home);
    EXPECT_EQ(h.node().layer, Layer::Player);
    EXPECT_TRUE(h.collider->isOn());
    EXPECT_FLOAT_EQ(timeScale().value(), 1);
    EXPECT_FALSE(aim->isAiming(h));
    int attacks = 0;
    auto heard = signal<OnHitSignal>().add(nullptr, [&](const HitEvent& hit) {
      // Leaves out skill hits and damage over time, which could go on without the hero doing
      // anything. Two hits are asked for, so a single late shot is not enough.
      attacks += &hit.attacker == &h && !hit.source._isSkill && hit.source._method != MethodType::OVERTIME;
    });
    EXPECT_TRUE(until([&] { return attacks > 1; }, 10)) << "it does not attack any more";
    heard.remove();
  }
};

// Whatever holds a hero in whatever moment of its skill: afterwards it stands on the wall and fights.
TEST_F(Interrupted, HeroesFightOnAfterEveryHold) {
  target({2, 0});
  target({4, 1});
  for (auto& [name, row] : everybody()) {
    Hero& h = hero(name);
    Vec2 home = h.position();
    for (auto status : {"Stun", "Lock", "Freeze", "Knockback", "Trance", "LockAttack"})
      for (float moment : {0.f, 0.1f, 0.7f, 1.3f, 2.6f}) {
        SCOPED_TRACE(name + ", " + status + " after " + std::to_string(moment));
        // One hero goes through all 30 pairs of hold and moment, so a trace left by one of them
        // would harm the next.
        cast(h, moment);
        ASSERT_TRUE(h.status->add(nullptr, PrefabOf<BaseStatus>::load("statuses/" + std::string(status)), true));
        if (moment == 0) {
          pass(0.1f);
          aim->OnTouchUpSuccess(worldToScreen({2, 0}));  // the finger did not know of it
        }
        pass(13);
        expectReady(h, home);
      }
    h.node().destroy();
    run.frame();
  }
}

TEST_F(Interrupted, TheDeathOfAllTargetsEndsNoHero) {
  for (auto& [name, row] : everybody())
    for (float moment : {0.f, 0.3f, 1.f}) {
      SCOPED_TRACE(name + " " + std::to_string(moment));
      Hero& h = hero(name);
      Vec2 home = h.position();
      Enemy *one = &target({2, 0}), *two = &target({4, 0});
      // Time to find the targets, so that they die after the hero has taken notice of them.
      pass(0.5f);
      cast(h, moment);
      one->onDespawn();
      two->onDespawn();
      // With moment 0 the aim outlasts both monsters, and the finger lifts over an empty field.
      if (moment == 0) aim->OnTouchUpSuccess(worldToScreen({2, 0}));
      pass(12);
      one = &target({2, 0});
      expectReady(h, home);
      one->onDespawn();
      h.node().destroy();
      run.frame();
    }
}

TEST_F(Interrupted, TheBattlesEndBringsEverybodyHome) {
  for (auto& [name, row] : everybody())
    for (float moment : {0.f, 0.2f, 0.9f, 2.f}) {
      SCOPED_TRACE(name + " " + std::to_string(moment));
      Hero& h = hero(name);
      Vec2 home = h.position();
      Enemy& m = target({2, 0});
      cast(h, moment);
      state->SetGameState(GameStateEnum::Win);
      // Comes for each moment, even where the finger was lifted long ago: a release after the end
      // must start nothing and leave time at full speed.
      aim->OnTouchUpSuccess(worldToScreen({2, 0}));
      EXPECT_FLOAT_EQ(timeScale().value(), 1);
      pass(8);
      EXPECT_EQ(h.position(), home);
      EXPECT_EQ(h.node().layer, Layer::Player);
      // After the end a hero rests in its default state with its skill locked, which is also why a
      // new touch is refused.
      EXPECT_TRUE(h.state->is(State::StateDefault) && h.skill->isLocked());
      EXPECT_FALSE(aim->OnTouchDown(h, {}));
      m.onDespawn();
      h.node().destroy();
      run.frame();
    }
}

TEST_F(Interrupted, WhoWasAimingWhenTheBattleEndedFightsNoMore) {
  for (auto& [name, row] : everybody()) {
    SCOPED_TRACE(name);
    Hero& h = hero(name);
    target({2, 0});
    cast(h, 0);
    state->SetGameState(GameStateEnum::Lose);
    // Here the finger gives up instead of letting go, and that must not unlock the skill which the
    // end has locked.
    aim->OnTouchUpFailure();
    pass(1);
    EXPECT_TRUE(h.state->is(State::StateDefault) && h.skill->isLocked());
    h.node().destroy();
    run.frame();
  }
}

TEST_F(Interrupted, OneAimAtATimeAndNoneOutlivesItsHero) {
  Hero &kai = hero("Kai"), &fara = hero("Fara", 1, {-4.5f, 1});
  timeScale().setSpeed(2);
  EXPECT_TRUE(aim->OnTouchDown(kai, {600, 300}));
  EXPECT_TRUE(aim->aoeTarget->active());
  EXPECT_FALSE(aim->OnTouchDown(fara, {600, 300}));
  // The aim slows whatever speed is set: 2 * 0.25 = 0.5. Fara's refused touch must not slow it
  // once more.
  EXPECT_FLOAT_EQ(timeScale().value(), 0.5f);
  timeScale().stop(TimeScale::Pause, true);
  EXPECT_EQ(timeScale().value(), 0);
  // Ends the aim under the pause. When the pause is lifted, the speed is 2 again and not 0.5, so
  // both causes are kept apart.
  aim->OnTouchUpFailure();
  EXPECT_EQ(timeScale().value(), 0) << "the pause goes on";
  timeScale().stop(TimeScale::Pause, false);
  EXPECT_FLOAT_EQ(timeScale().value(), 2);
  EXPECT_FALSE(aim->aoeTarget->active());
  EXPECT_FALSE(kai.skill->isLocked());

  EXPECT_TRUE(aim->OnTouchDown(kai, {600, 300}));
  // The hero goes without any release. Its aim has to end by itself, giving back the speed and
  // leaving room for Fara, who was refused before.
  kai.node().destroy();
  run.frame();
  run.frame();
  EXPECT_FLOAT_EQ(timeScale().value(), 2);
  EXPECT_TRUE(aim->OnTouchDown(fara, {600, 300}));
}

}  // namespace
