/*
 * Builds a small battle for each test: a scene with the battle's controllers, a walking grid and a
 * sturdy wall at x = -5 that stands for the castle. Monsters are taken from the pool, wired to the
 * fixture and entered on the field, and blows against them are dealt in the wall's name. Time
 * moves only when a test runs frames, through pass or until, with a fixed step and seed, so runs
 * repeat. Two counters follow each death: one rises when a monster placed here starts dying, the
 * other when any actor's death is announced.
 */
#pragma once
// A wall that monsters of any kind walk up to.
#include "engine/templates/pool.h"
#include "engine/tree/runtime.h"
#include "game/battle/spawn_controller.h"
#include "game/combat/behaviour/attacker.h"
#include "game/combat/behaviour/brain.h"
#include "game/combat/behaviour/skill_component.h"
#include "game/combat/behaviour/state_component.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/status/status_component.h"
#include "game/enemies/champions.h"
#include "game/heroes/hero.h"
#include <gtest/gtest.h>

namespace Game::Combat {

class SiegeBattle : public BaseBehaviour, public IGameComponent {
 public:
  PROPS(SiegeBattle, BaseBehaviour)
  std::function<ButtonSkillHero*(Actor&)> panel;
  // Without a panel heroes simply get no button, so only tests about buttons need to set one.
  ButtonSkillHero* makeButton(Actor& hero) override { return panel ? panel(hero) : nullptr; }
};

struct Siege : testing::Test {
  Runtime run{{.step = 1 / 30.f, .seed = 7}};
  // Handed to monsters by address, so a test must change it before it spawns the monster that
  // should use it.
  DB_Map_Model stage{.MonsterLevel = 1};
  Actor* wall = nullptr;
  int dying = 0, gone = 0;

  IGameComponent* battle = nullptr;
  Pathfinder2D* grid = nullptr;

  void SetUp() override {
    battle = &run.scene().addChild("battle").add<SiegeBattle>();
    run.scene().addChild("state").add<GameStateController>();
    run.scene().addChild("spawner").add<Game_SpawnController>();
    // The width from -3.6 to 8.59 holds 21 tiles of 0.58 and the height from -3.3 to 1.35 holds 8.
    // The highest indices in "blocked", 20 and 7, are therefore the last column and the top row.
    defineTemplate("scenes/SiegeGrid",
                   R"xml(<Object name="SiegeGrid"><Pathfinder2D _startTransform="GridStart" _endTransform="GridEnd"
      Tilesize="0.58" blocked="0-20,0-1 20,0-7"/><Object name="GridStart" at="-3.6,-3.3"/><Object name="GridEnd" at="8.59,1.35"/></Object>)xml");
    grid = &Prefab::load("scenes/SiegeGrid").make(run.scene()).need<Pathfinder2D>();
    defineTemplate("castle/SiegeWall",
                   R"xml(<Object name="SiegeWall" layer="Player" tag="Wall"><Actor actorType="Wall" width="1" height="7"/>
      <StatComponent/><DamageCalculator/><HealthComponent/><BoxCollider/></Object>)xml");
    wall = &Prefab::load("castle/SiegeWall").make(run.scene(), {-5, -4}).need<Actor>();
    wall->stats->addStat(StatKey::DMG, 10);
    // Far more than monsters deal in a test, so the wall shows damage without falling.
    setHealth(*wall, 1e7f);
    battlefield().enter(*wall, battlefield().castle);
    signal<ActorDiedSignal>().add(wall, [this](Actor&) { ++gone; });
  }
  // The type becomes the tag of the hero's component, so it must be a registered class. All heroes
  // stand at (-6, 1), behind the wall.
  Actor& placeHero(const std::string& id, const std::string& type = "Hero") {
    defineTemplate("heroes/Siege" + id, "<Object name=\"Siege" + id + "\" layer=\"Player\"><" + type +
                                            " actorType=\"Hero\" _id=\"" + id +
                                            "\" width=\"0.7\" height=\"1.6\"/><Figure figure=\"" + id +
                                            "\"/><RenderComponent/><StatComponent/><SpineAnimationComponent/>"
                                            "<StateComponent/><SkillComponent/><StatusComponent/><BoxCollider/></Object>");
    auto& hero = Prefab::load("heroes/Siege" + id).make(run.scene(), {-6, 1}).need<Actor>();
    battlefield().enter(hero, battlefield().castle);
    return hero;
  }
  template <class T = Enemy> T& spawn(const std::string& id, Vec2 at) {
    auto& monster = take(Prefab::load("enemies/" + id), at).need<T>();
    // Set on each take, because the pool may hand out a monster that was used before.
    monster.mapModel = &stage;
    monster.OnEnemyDieing = [this](Actor&) { ++dying; };
    // Called monsters go through the spawner, not through this function. They raise its total and
    // the gone counter, but are not given the dying callback above.
    monster.callKin = [this, &monster](const Prefab& kind, Vec2 place) {
      return battle->Spawner->Spawn(kind, monster.actorElement, stage, place, true);
    };
    battlefield().enter(monster, battlefield().monsters);
    return monster;
  }
  HitResult hit(Actor& who, float damage, MethodType method = MethodType::RANGE) {
    DamageDealer dealer;
    dealer._source.setValue(damage);
    dealer._source._method = method;
    // Rules out chance, so that a failed hit means immunity. Ranged is the default because several
    // monsters ward off melee.
    dealer._source._cannotEvade = true;
    return dealer.deal(*wall, who);
  }
  void pass(float seconds) {
    // Rounds up to whole frames: at least the given time passes, and up to about a frame more.
    for (float t = 0; t < seconds; t += run.options.step) run.frame();
  }
  template <class Test> bool until(Test&& holds, float seconds = 60) {
    for (float t = 0; t < seconds; t += run.options.step) {
      // Asked before each frame, so a condition that already holds costs no time.
      if (holds()) return true;
      run.frame();
    }
    return false;
  }
  static void setHealth(Actor& a, float value) {
    // The maximum goes first, so that a raised value is never above the maximum in force when it
    // is set.
    a.health->setMax(value);
    a.health->setCurrent(value);
  }
};

}  // namespace Game::Combat
