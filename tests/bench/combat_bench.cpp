// One frame of a crowded battle: 120 monsters, 5 shooters, 200 projectiles in the air, statuses and paths.
#include "engine/globals/random.h"
#include "game/combat/motion/path_finder.h"
#include "tests/combat/fight.cpp"
#include <atomic>
#include <benchmark/benchmark.h>
#include <cstdlib>
#include <new>

// Keeps a battle at a steady size and measures one frame of it, together with the memory requests
// made meanwhile. The replaced operator new counts each request in this shared number. Every
// measured frame first refills monsters and shots and then runs the scene, so the load stays alike
// however many have died or landed.
static std::atomic<std::size_t> allocations;
void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
// The sized form is replaced as well, so that memory from malloc goes back through free whichever
// form is called.
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace Game::Combat {
namespace {
void crowdedBattle(benchmark::State& state) {
  Fight fight;
  defineTemplate("shots/BenchShot",
                 R"xml(<Object name="BenchShot"><Bullet/><BulletCollision/><BulletDestroy/><RenderComponent/>
      <CircleCollider radius="0.15"/><BulletTargetMover _speed="3"/><Image sprite="projectile/arrow_lv_1"/>
      <StatusDamageEffect _chance="0.1" _statusPrefab="statuses/Knockback"/><StatusDamageEffect _chance="0.1" _statusPrefab="statuses/Bleeding"/>
      <StatusDamageEffect _chance="0.1" _statusPrefab="statuses/Slow"/><StatusDamageEffect _chance="0.05" _statusPrefab="statuses/Stun"/></Object>)xml");
  auto shot = PrefabOf<Bullet>::load("shots/BenchShot");
  std::size_t monsters = std::size_t(state.range(0));
  std::vector<Ref<Actor>> shooters;
  for (int i = 0; i < 5; i++) {
    Actor& shooter = Prefab::load("castle/TestWall").make(fight.run.scene(), {-6, float(i) - 2}).need<Actor>();
    shooter.node().tag.clear();
    // The shooters are made from the wall's template. Without tag and collider they fire but take
    // no part in contacts.
    shooter.collider->setOn(false);
    shooter.stats->addStat(StatKey::DMG, 2);
    battlefield().enter(shooter, battlefield().castle);
    shooters.push_back(shooter);
  }
  // The wall has to outlast the whole measurement.
  Fight::setHealth(*fight.wall, 1e9f);
  auto frame = [&] {
    while (battlefield().castle.enemies.size() < monsters) fight.spawn(random().range(0.f, 8.f), random().range(-3.f, 3.f));
    // At most 40 tries a frame, so the loop also ends when no target is found. The shooters take
    // turns.
    for (int i = 0; poolCount(shot).inUse < 200 && i < 40; i++) {
      Actor& shooter = *shooters[std::size_t(i) % shooters.size()];
      Actor* target = nullptr;
      int chosen = random().range(0, int(monsters));
      // Skips as many living monsters as chosen says: with 2 it takes the third. If fewer are
      // alive, there is no target and no shot.
      target = battlefield().castle.enemies.first([&](Actor& a) { return !a.isDie && chosen-- <= 0; });
      if (target) take(shot, shooter.position()).fire(shooter, target);
    }
    fight.run.frame();
  };
  for (int i = 0; i < 1500; i++) frame();
  // Noted after 1500 frames of warming up, so that filling the field and the pools is not counted.
  std::size_t before = allocations, frames = 0;
  for (auto _ : state) {
    frame();
    ++frames;
  }
  state.counters["allocations/frame"] = double(allocations - before) / double(frames);
  state.counters["shots"] = double(poolCount(shot).inUse);
}
BENCHMARK(crowdedBattle)->Arg(30)->Arg(120)->Arg(480)->Unit(benchmark::kMicrosecond);
}  // namespace
}  // namespace Game::Combat
