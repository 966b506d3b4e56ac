/*
 * Sets up and feeds a battle that watches itself being fought. In their created() steps the scene
 * and the spawner let the wishes of the command line replace their own properties, and an empty or
 * zero wish leaves the property as it was. In their first frames they act on the result: the scene
 * waits for the map's signal, places the heroes and starts the game, while the spawner begins to
 * send monsters. The panel sets speed and pause and shows whether automatic play is on.
 */
#include "game/tools/sandbox/test_scene.h"
#include "engine/tree/schedule.h"
#include "game/battle/drops.h"
#include "game/battle/gameplay_controller.h"
#include "game/combat/field/map_controller.h"
#include "game/core/random_utils.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/tools/sandbox/sandbox_wishes.h"

namespace Game {
REGISTER(TestScene)
REGISTER(TestSceneSpawner)
REGISTER(TestScene_MainPanelController)

// ---- The scene.
void TestScene::created() {
  if (auto& wishes = sandboxWishes(); !wishes.heroes.empty()) heroes = wishes.heroes;
  player().IsAutoEnable = true;  // to be watched
  GameModeController::created();
}
void TestScene::firstFrame() {
  GameModeController::firstFrame();
  // The listener goes in before the world is turned on, so a signal sent while the world wakes
  // still finds it. Heroes are placed before the state changes to Start.
  signal<MapSignal>().add(this, [this] {
    pathFinder->setActive(true);
    spawnArea->setActive(true);
    for (auto& hero : heroes) contained(hero.Name, [&] { createHero(hero); });
    GameState->SetGameState(GameStateEnum::Start);
  });
  world->setActive(true);
}
// The element comes from the hero's table row, not from HeroTest. A name without a row, or a hero
// without a template for the wanted tier, places nothing.
void TestScene::createHero(const HeroTest& wanted) {
  auto* row = tables().DB_Heroes->Get(wanted.Name);
  if (!row) return;
  auto hero = std::make_shared<PrefsV1::HeroPrefs>(PrefsV1::HeroPrefs{.Id = 0,
                                                                      .Name = wanted.Name,
                                                                      .Elemental = row->HeroElemental,
                                                                      .Level = wanted.Level,
                                                                      .RarityType = wanted.Rarity,
                                                                      .Equipments = wanted.Equipments});
  if (auto prefab = Gameplay->heroTemplate(*hero, wanted.Tier)) Gameplay->placeHero(prefab, hero).setActive(true);
}

// ---- Its monsters.
void TestSceneSpawner::created() {
  // The base goes first, so that the wishes have the last word. One level serves for three:
  // --level 20 sets health, damage and armor levels to 20.
  Game_SpawnController::created();
  auto& wishes = sandboxWishes();
  if (!wishes.enemies.empty()) enemyID = wishes.enemies;
  if (wishes.element) enemyElement = *wishes.element;
  if (wishes.every > 0) timeLoop = wishes.every;
  if (wishes.level > 0) mapModel.HpLevel = mapModel.DmgLevel = mapModel.ArmorLevel = float(wishes.level);
}
void TestSceneSpawner::firstFrame() {
  Game_SpawnController::firstFrame();
  dropPool(EnumCurrency::Equipment);
  StartSpawn();
}
void TestSceneSpawner::StartSpawn() {
  // Cancels the job of an earlier start; otherwise two would run side by side and monsters would
  // come twice as often.
  StopSpawn();
  if (loop) job_ = every(timeLoop, [this] { spawn(); }, this);
  else spawn();
}
// Picks a lane and an id anew each time, so "M1 M6" gives a mixed stream. The height comes from
// the lane's point, and its index goes along to Spawn. Without an id or a lane nothing is sent, as
// there would be nothing to pick from.
void TestSceneSpawner::spawn() {
  auto ids = words(enemyID);
  auto& lanes = GameComponent().Map->GetAllSpawnPoint();
  if (ids.empty() || lanes.empty()) return;
  auto line = RandomUtils::AnyPlace(lanes.size());
  auto id = ids.size() == 1 ? ids[0] : RandomUtils::AnyOf(ids);
  Spawn(id, enemyElement, mapModel, 1, lanes[line]->worldPosition().y, int(line));
}
// Shows an item where the monster stood and gives it back to the pool after 1.5 seconds. If the
// pool has none to give, the drop is left out.
void TestSceneSpawner::DropItem(Combat::Actor& actor) {
  auto* drop = dropPool(EnumCurrency::Equipment)->Get<ItemDrop>();
  if (!drop) return;
  drop->node().setWorldPosition(actor.position());
  drop->node().setActive(true);
  after(1.5f, [drop] { drop->PoolRecycle(); }, drop);  // only to be seen: nothing is won here
}

// ---- Its panel.
void TestScene_MainPanelController::speed(int times) {
  // The panel needs nodes named Speed1, Speed2 and Speed4, each with a Button. speed(2) turns
  // Speed2 yellow and the other two blue.
  timeScale().setSpeed(float(times));
  for (int each : {1, 2, 4})
    node().need("Speed" + std::to_string(each)).need<Button>().piece = each == times ? "button_yellow" : "button_blue";
}
// Passes the opposite of the present state, so one action both stops and resumes.
void TestScene_MainPanelController::pause() { timeScale().stop(TimeScale::Pause, !timeScale().isStopped()); }
void TestScene_MainPanelController::SetSpriteAutoButton() {
  // A button without an Icon, or an icon without an Image, is passed over quietly.
  if (Node* icon = autoButton->find("Icon"))
    if (auto* image = icon->get<Image>()) image->effect = player().IsAutoEnable ? ImageEffect::none : ImageEffect::grey;
}

}  // namespace Game
