// The base of the game's services: single components, the scene's locator, input, pools, delays.
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "game/combat/field/camera_effect.h"
#include "game/combat/field/keyboard_controller.h"
#include "game/combat/field/pool_controller.h"
#include "game/combat/field/touch_controller.h"
#include "game/combat/field/touch_hit_controller.h"
#include "game/combat/spare/animation_controller.h"
#include "game/core/singleton.h"
#include "game/core/spare/coroutine_controller.h"
#include "game/core/spare/spine_helper.h"
#include "game/ui/atlas_manager.h"
#include <gtest/gtest.h>

namespace {
using namespace Game;

struct Core : testing::Test {
  // Twenty frames make one second; the frame counts below are chosen by that.
  Runtime run{{.step = 0.05f, .seed = 1}};
  std::string told;
  void frames(int count) {
    while (count--) run.frame();
  }
};

// ---- Single components.
struct Wallet : Singleton<Wallet> {
  Wallet* seenWhileCreated = nullptr;
  void created() override {
    // The base goes first, because Instance() on the next line must already find this object.
    Singleton::created();
    seenWhileCreated = Instance();
  }
};
struct Icons : SceneSingleton<Icons> {};
struct Tour : NewSingleton<Tour> {
  static inline int destroyed = 0;
  void Destroy() override { ++destroyed; }
};
TEST_F(Core, ASingletonLivesAsLongAsTheRun) {
  Wallet* wallet = Wallet::Instance();
  EXPECT_EQ(wallet->seenWhileCreated, wallet) << "also while it is being created";
  EXPECT_EQ(wallet->node().name, "Wallet");
  EXPECT_EQ(Wallet::Instance(), wallet);
  Wallet& second = Wallet::Instantiate();
  wallet->node().destroy();
  frames(1);
  EXPECT_EQ(Wallet::Instance(), &second) << "a superfluous copy goes without harm";
  second.node().destroy();
  frames(1);
  // Empties the log, so that the count below covers just the calls that follow.
  clearRecentLog();
  EXPECT_FALSE(Wallet::HasInstance());
  // Once the last copy is gone Instance() stays empty, and even a new one placed in the scene does
  // not change that. Both calls together log one warning.
  EXPECT_FALSE(Wallet::Instance());
  run.scene().add<Wallet>();
  EXPECT_FALSE(Wallet::Instance());
  EXPECT_EQ(recentLog(LogLevel::Warning).size(), 1u);
  // Reaching through the empty result throws an Error.
  EXPECT_THROW(Wallet::Instance()->node(), Error);
}
TEST_F(Core, ASingletonOfTheSceneIsFoundMadeOrMadeAnew) {
  auto& placed = run.scene().addChild("any").add<Icons>();
  EXPECT_EQ(Icons::Instance(), &placed);
  placed.node().destroy();
  // No frame has passed since destroy(), yet the dying one is no longer given out; this call
  // already brings its successor.
  EXPECT_NE(Icons::Instance(), &placed);
  frames(1);
  Icons::Instance()->node().destroy();
  Icons *a = &run.scene().addChild().add<Icons>(), *b = &run.scene().addChild().add<Icons>();
  clearRecentLog();
  // With two in the scene neither is preferred: both are destroyed, a third is made, and one error
  // is logged.
  Icons* fresh = Icons::Instance();
  EXPECT_TRUE(fresh != a && fresh != b && a->isDying() && b->isDying());
  EXPECT_EQ(recentLog(LogLevel::Error).size(), 1u);
}
TEST_F(Core, WhatIsKeptGoesOnInTheNextScene) {
  defineTemplate("scenes/core_test", "<Object name=\"core_test\"/>");
  Tour& first = run.scene().addChild("tour").add<Tour>();
  Wallet& wallet = run.scene().addChild("wallet").add<Wallet>();
  // Empties when its object goes. Icons ends with its scene, while the tour and the wallet are
  // carried over into the next.
  auto icons = Ref<Icons>::lasting(Icons::Instance());
  run.loadScene("core_test");
  frames(1);
  EXPECT_EQ(Tour::Instance(), &first);
  EXPECT_EQ(Wallet::Instance(), &wallet);
  EXPECT_FALSE(icons);
  Node& copy = run.scene().addChild("copy");
  // The newcomer gives way to the first Tour: its node is dying at once, before any frame, and
  // Destroy() is called a single time.
  copy.add<Tour>();
  EXPECT_TRUE(copy.isDying());
  EXPECT_EQ(Tour::destroyed, 1);
  EXPECT_EQ(Tour::Instance(), &first);
}

// ---- The battle's hubs.
struct Battle : Component, IGameComponent {};
// Writes a letter for each call, so the string shows both the order and the number of calls.
struct Finger : Component {
  std::string told;
  void held(Vec2) { told += "h"; }
  void down(Vec2 at) { told += "d" + numberText(at.x); }
  void up(Vec2) { told += "u"; }
  void back() { told += "b"; }
};
TEST_F(Core, HubsRegisterThemselvesAndTellInOrder) {
  // The mode comes first, so that it is there for the two hubs to register with.
  run.scene().addChild("mode").add<Battle>();
  auto& touch = run.scene().addChild("touch").add<TouchController>();
  auto& keys = run.scene().addChild("keys").add<KeyboardController>();
  EXPECT_EQ(touch.GameComponent().Touch, &touch);
  EXPECT_EQ(touch.GameComponent().Keyboard, &keys);
  auto& finger = run.scene().addChild("finger").add<Finger>();
  touch.AddTouchListener(TouchController::Touching, &finger, &Finger::held);
  // The same listener a second time counts once, and one removal below is enough.
  touch.AddTouchListener(TouchController::Touching, &finger, &Finger::held);
  touch.AddTouchListener(TouchController::TouchDown, &finger, &Finger::down);
  touch.AddTouchListener(TouchController::TouchUp, &finger, &Finger::up);
  keys.AddInputListener(Key::Back, KeyboardController::KeyOn, &finger, &Finger::back);
  frames(1);
  input().press(0, {7, 0});
  frames(3);
  input().release(0, {7, 0});
  input().key(Key::Back, true);
  frames(2);
  // The first frame gives h and d7, the next two give h each, then come u for the release and b
  // for the key. So holding is told before the touch down, and a released finger is no longer
  // held.
  EXPECT_EQ(finger.told, "hd7hhub");
  touch.RemoveTouchListener(TouchController::Touching, &finger, &Finger::held);
  finger.told.clear();
  input().press(0, {7, 0});
  frames(2);
  EXPECT_EQ(finger.told, "d7");
}
TEST_F(Core, TwoShakesNeverAddUp) {
  Node& camera = run.scene().addChild("camera");
  camera.position = {1, 2};
  auto& effect = camera.add<CameraEffect>();
  effect.Shake(20, 0.25f, 0.5f, 0.5f);
  frames(2);
  EXPECT_NE(camera.position, (Vec2{1, 2}));
  // Starts in the midst of the first shake. The camera has to be put back before its place is
  // taken as the one to return to, or the first offset would stay for good.
  effect.Shake(20, 0.25f, 0.5f, 0.5f);
  EXPECT_NEAR(distance(camera.position, {1, 2}), 0, 1e-5);
  frames(10);
  EXPECT_NEAR(distance(camera.position, {1, 2}), 0, 1e-5);
}

// ---- Pools.
TEST_F(Core, PooledObjectsAreUsedAgain) {
  defineTemplate("drops/core_test", "<Object name=\"core_test\" scale=\"0.5\"><RecycleAfterTime _timeout=\"1\"/></Object>");
  EXPECT_EQ(PoolController::CreatePool(""), nullptr);
  clearRecentLog();
  // An unknown template still gives a pool, but its Get() comes back null with one warning.
  EXPECT_EQ(PoolController::CreatePool("drops/none")->Get(), nullptr);
  EXPECT_EQ(recentLog(LogLevel::Warning).size(), 1u);
  auto* pool = PoolController::CreatePool("drops/core_test");
  bool isNew = false;
  PoolObject* coin = pool->Get(&isNew);
  // Get() hands the object out inactive and with its template's scale; switching it on is left to
  // the caller.
  ASSERT_TRUE(coin && isNew && !coin->node().active() && coin->node().scale.x == 0.5f);
  coin->node().setActive(true);
  timeScale().stop(TimeScale::Pause, true);
  // 30 frames are 1.5 seconds, past the timeout of 1, but the pause holds the countdown.
  frames(30);
  EXPECT_TRUE(coin->node().active()) << "time stands still";
  timeScale().stop(TimeScale::Pause, false);
  frames(22);
  EXPECT_FALSE(coin->node().active());
  // The coin is back already. If it went into the pool twice, the second Get() below would give it
  // out again instead of a new object.
  coin->PoolRecycle();  // harmless
  EXPECT_EQ(pool->Get(&isNew), coin);
  EXPECT_FALSE(isNew);
  PoolObject* second = pool->Get(&isNew);
  EXPECT_NE(second, coin);
  EXPECT_TRUE(isNew);
  coin->PoolRecycle();
  second->PoolRecycle();
  frames(1);
  EXPECT_EQ(pool->Get(), second) << "the last one first";
  EXPECT_EQ(pool->Get(), coin);
}

TEST_F(Core, ATapFlashesWhereItIsAndTheFlashIsUsedAgain) {
  run.scene().addChild("hits").add<TouchHitController>();
  // Counts active flashes only, as those at rest in the pool are still children of the scene.
  auto flashes = [&] {
    int count = 0;
    run.scene().eachInChildren<PoolObject>([&](PoolObject& hit) { count += hit.node().active(); });
    return count;
  };
  frames(1);
  EXPECT_EQ(flashes(), 0);
  for (int tap = 0; tap < 3; tap++) {
    input().press(0, {640, 144});
    frames(2);
    ASSERT_EQ(flashes(), 1);
    Node& hit = run.scene().getInChildren<PoolObject>()->node();
    // 72 pixels make a unit here: 144 lies 216 pixels above the middle row 360, which is 3 units,
    // and 640 is the middle column.
    EXPECT_NEAR(distance(hit.worldPosition(), {0, 3}), 0, 1e-4);
    input().release(0, {640, 144});
    frames(60);
    EXPECT_EQ(flashes(), 0);
  }
  EXPECT_EQ(poolCount(Prefab::load("effects/gui_touch_hit")).made, 1u);
}

// ---- Later.
TEST_F(Core, DelaysEndWithTheirHostAndFollowTheirClock) {
  Finger& host = run.scene().addChild("host").add<Finger>();
  CoroutineController::WaitAndDo(0.2f, [&] { told += "a"; }, &host);
  CoroutineController::WaitAndDo(0.2f, [&] { told += "b"; });
  CoroutineController::WaitAndDo(0.01f, [&] { told += "c"; });
  // Even the shortest delay does not run inside the call that orders it.
  EXPECT_EQ(told, "");
  frames(2);
  EXPECT_EQ(told, "c");
  // The host is switched off after 0.1 seconds, so its delay of 0.2 is dropped, while the one
  // without a host still comes.
  host.node().setActive(false);
  frames(6);
  EXPECT_EQ(told, "cb");
  timeScale().stop(TimeScale::Pause, true);
  CoroutineController::WaitAndDo(0.1f, [&] { told += "g"; });
  // The last argument lets the delay follow a clock that the pause does not stop.
  CoroutineController::WaitAndDo(0.1f, [&] { told += "r"; }, nullptr, true);
  frames(5);
  EXPECT_EQ(told, "cbr");
  timeScale().stop(TimeScale::Pause, false);
  frames(5);
  EXPECT_EQ(told, "cbrg");
  told.clear();
  // One second in turns of 0.25 gives on, off, on, off, and then the end.
  CoroutineController::Blink(1, 0.25f, [&](bool on) { told += on ? "1" : "0"; }, [&] { told += "."; });
  frames(25);
  EXPECT_EQ(told, "1010.");
  std::vector<float> steps;
  // Steps come at 0, 0.05, 0.1 and 0.15 seconds. At 0.2 the end is told in place of a step, so the
  // goal of 20 is not passed on; whoever needs it must set it in the end callback.
  startRoutine(CoroutineUtils::Lerp(0.2f, 10, 20, [&](float value) { steps.push_back(value); }, [&] { told += "end"; }));
  EXPECT_EQ(steps, std::vector<float>{10}) << "the first at once";
  frames(6);
  EXPECT_EQ(steps.size(), 4u);
  EXPECT_LT(steps.back(), 20);
  EXPECT_EQ(told, "1010.end");
}

// ---- Pictures and figures by the names of the tables.
TEST_F(Core, IconsAreFoundByRowAndMissingOnesAreEmpty) {
  auto& icons = AtlasManager::Instance();
  clearRecentLog();
  EXPECT_EQ(icons.GetBowIcon(3), Sprite::find("bow_icon/icon_bow_lv3"));
  EXPECT_EQ(icons.GetHeroIconSmall("Kai"), Sprite::find("hero_art/small_Kai"));
  EXPECT_EQ(icons.GetHeroIconBig("Kai", RarityType::Magic), Sprite::find("hero_art/big_Kai"));
  EXPECT_EQ(icons.GetHeroIconBig("Kai", RarityType::Legendary), Sprite::find("hero_art/big_Kai_3"));
  EXPECT_EQ(icons.GetHeroBgElement("Fire"), Sprite::find("hero_bg_fire/bg_hero_fire"));
  // Upper and lower case count: fire is not Fire, and gets the neutral picture.
  for (const char* none : {"fire", ""}) EXPECT_EQ(icons.GetHeroBgElement(none), Sprite::find("hero_bg_none/bg_hero_none"));
  // The comparisons above would also hold between two empty sprites, so this makes sure that the
  // pictures are there.
  EXPECT_TRUE(icons.GetBowIcon(3) && icons.GetHeroIconSmall("Kai") && icons.GetHeroBgElement(""));
  EXPECT_FALSE(icons.GetQuestIcon("nothing") || icons.GetIcon("a", "no atlas"));
  // A name has to match whole; car is just the beginning of card.
  EXPECT_TRUE(icons.HasAtlasLoader("card") && !icons.HasAtlasLoader("car"));
  EXPECT_TRUE(SpineHelper::LoadData("Spines/Kai") && !SpineHelper::LoadData("Spines/nobody"));
  EXPECT_TRUE(recentLog(LogLevel::Warning).empty());
}
TEST_F(Core, AnAnimationTellsItsEndOnce) {
  Node& node = run.scene().addChild("figure");
  auto& figure = node.add<Figure>();
  figure.setFigure("Kai");
  auto& controller = node.add<AnimationController>();
  // Idle runs already, so neither the speed of 3 nor the callback is taken over, and no x may turn
  // up below.
  controller.Play("idle", true, [&] { told += "x"; }, 3);
  EXPECT_EQ(figure.speed, 1) << "it plays already: nothing changes";
  controller.Play("atk1", false, [&] { told += "a"; }, 2);
  EXPECT_EQ(figure.speed, 2);
  EXPECT_GT(controller.GetAnimationDuration("atk1"), 0);
  EXPECT_EQ(controller.GetAnimationDuration("none"), 0);
  frames(100);
  EXPECT_EQ(told, "a");
}
}  // namespace
