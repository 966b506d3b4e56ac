#pragma once
// A wall that monsters of any kind walk up to.
#include "engine/pool.h"
#include "engine/runtime.h"
#include "game/combat/behaviour/attacker.h"
#include "game/combat/behaviour/brain.h"
#include "game/combat/behaviour/skill_component.h"
#include "game/combat/behaviour/state_component.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/entity/battlefield.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/status/status_component.h"
#include "game/enemies/champions.h"
#include <gtest/gtest.h>

namespace Game::Combat {

struct Siege : testing::Test {
  Runtime run{{.step = 1 / 30.f, .seed = 7}};
  DB_Map_Model stage{.MonsterLevel = 1};
  Actor* wall = nullptr;
  int dying = 0, gone = 0;

  void SetUp() override {
    defineTemplate("castle/SiegeWall",
                   R"xml(<Object name="SiegeWall" layer="Player" tag="Wall"><Actor actorType="Wall" width="1" height="7"/>
      <StatComponent/><DamageCalculator/><HealthComponent/><BoxCollider/></Object>)xml");
    wall = &Prefab::load("castle/SiegeWall").make(run.scene(), {-5, -4}).need<Actor>();
    wall->stats->addStat(StatKey::DMG, 10);
    setHealth(*wall, 1e7f);
    battlefield().enter(*wall, battlefield().castle);
    signal<ActorDiedSignal>().add(wall, [this](Actor&) { ++gone; });
  }
  template <class T = Enemy> T& spawn(const std::string& id, Vec2 at) {
    auto& monster = take(Prefab::load("enemies/" + id), at).need<T>();
    monster.mapModel = &stage;
    monster.OnEnemyDieing = [this](Actor&) { ++dying; };
    battlefield().enter(monster, battlefield().monsters);
    return monster;
  }
  HitResult hit(Actor& who, float damage, MethodType method = MethodType::RANGE) {
    DamageDealer dealer;
    dealer._source.setValue(damage);
    dealer._source._method = method;
    dealer._source._cannotEvade = true;
    return dealer.deal(*wall, who);
  }
  void pass(float seconds) {
    for (float t = 0; t < seconds; t += run.options.step) run.frame();
  }
  template <class Test> bool until(Test&& holds, float seconds = 60) {
    for (float t = 0; t < seconds; t += run.options.step) {
      if (holds()) return true;
      run.frame();
    }
    return false;
  }
  static void setHealth(Actor& a, float value) {
    a.health->setMax(value);
    a.health->setCurrent(value);
  }
};

}  // namespace Game::Combat
