/*
 * Builds a battle around a wall with health and mana, and gives tests heroes to put on it and
 * enemies to strike. SetUp has to run first, because it makes the wall and the aim that the tests
 * reach through their pointers. Both forms of hero end in bring, which places a hero on the
 * castle's side, and then run one frame so that he has started. Enemies come from target and hold
 * still while the test acts on them.
 */
#pragma once
// Heroes on a wall with mana, before monsters that the test places. Buttons are pressed through a finger on their screen.
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/tree/camera.h"
#include "game/combat/field/game_state_controller.h"
#include "game/heroes/hero.h"
#include "game/heroes/skill_input_ctrl.h"
#include "game/tables/dataconnector.h"
#include "tests/enemies/siege.h"

namespace Game::Combat {

struct WallWatch : Siege {
  SkillInputCtrl* aim = nullptr;

  void SetUp() override {
    Siege::SetUp();
    defineTemplate("castle/WatchWall",
                   R"xml(<Object name="WatchWall" layer="Player" tag="Wall"><Actor actorType="Wall" width="1" height="7"/>
      <StatComponent/><DamageCalculator/><HealthComponent/><ManaComponent _maxMana="100"/><StatusComponent/><BoxCollider/></Object>)xml");
    defineTemplate("castle/WatchAim",
                   R"xml(<Object name="WatchAim"><SkillInputCtrl aoeTarget="Mark"/><Object name="Mark"/></Object>)xml");
    battlefield().begin();
    // The wall from Siege gives way to one that has a ManaComponent, and the pointer is renewed
    // before any stat is added.
    wall->node().destroy();
    wall = &Prefab::load("castle/WatchWall").make(run.scene(), {-5, -4}).need<Actor>();
    for (auto [key, base] :
         {std::pair{StatKey::DMG, 10.f}, {StatKey::HP, 1000.f}, {StatKey::MP, 100.f}, {StatKey::ARMOR, 5.f}})
      wall->stats->addStat(key, base);
    setHealth(*wall, 1000);
    wall->mana->setCurrent(100);
    battlefield().enter(*wall, battlefield().castle);
    aim = &Prefab::load("castle/WatchAim").make(run.scene()).need<SkillInputCtrl>();
  }
  static std::shared_ptr<PrefsV1::HeroPrefs> prefsOf(const std::string& name, int level) {
    auto prefs = std::make_shared<PrefsV1::HeroPrefs>();
    prefs->Name = name;
    prefs->Level = level;
    prefs->RarityType = RarityType::Normal;
    // A name without a row in the table still gets prefs, only without an element taken from it.
    if (auto* row = tables().DB_Heroes->Get(name)) prefs->Elemental = row->HeroElemental;
    return prefs;
  }
  Hero& hero(const std::string& name, int level = 1, Vec2 at = {-4.5f, 0}) { return hero(prefsOf(name, level), at); }
  Hero& hero(std::shared_ptr<PrefsV1::HeroPrefs> prefs, Vec2 at = {-4.5f, 0}) {
    Hero& made = bring(std::move(prefs), at);
    run.frame();
    return made;
  }
  Hero& bring(std::shared_ptr<PrefsV1::HeroPrefs> prefs, Vec2 at = {-4.5f, 0}) {  // starts with the next frame
    // Made inactive, so that Prefs, place and side are set before he can start.
    Node& made = Prefab::load("heroes/" + prefs->Name).makeInactive(run.scene());
    made.createNow();
    made.setWorldPosition(at);
    auto& hero = made.need<Hero>();
    hero.Prefs = std::move(prefs);
    battlefield().enter(hero, battlefield().castle);
    made.setActive(true);
    return hero;
  }
  // A monster that stays where it is.
  Enemy& target(Vec2 at, float health = 1e6f) {
    Enemy& m = spawn("M1", at);
    m.lock(true);
    // Tests count effects on this enemy, so its status is unlocked after the enemy itself is
    // locked.
    m.status->lock(false);
    setHealth(m, health);
    return m;
  }
};

}  // namespace Game::Combat
