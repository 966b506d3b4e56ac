#pragma once
// A battle for trying things out: chosen heroes against an endless stream of chosen monsters, on an ordinary field.
// data/templates/scenes/sandbox.xml sets it up; ./play sandbox changes that for once:
//   ./play sandbox --heroes Fara,Kai:3 --enemies M1,M6 --element Fire --every 0.5 --seed 7
#include "game/battle/game_mode_controller.h"
#include "game/battle/main_panel_controller.h"
#include "game/battle/spawn_controller.h"
#include "game/save/records/hero_prefs.h"

namespace Game {

struct HeroTest {
  std::string Name;
  int Level = 1, Tier = 1;
  RarityType Rarity = RarityType::Normal;
  std::string Element;  // that of the books counts
  PrefsV1::EquipmentSlots Equipments;
};

class TestScene : public GameModeController {
 public:
  PROPS(TestScene, GameModeController)
  PROP(Ref<Node>, world);
  PROP(Ref<Node>, spawnArea);
  PROP(Ref<Node>, pathFinder);
  PROP(std::vector<HeroTest>, heroes);
  bool isTrial() const override { return true; }
  void created() override;
  void firstFrame() override;

 private:
  void createHero(const HeroTest& wanted);
};

class TestSceneSpawner : public Game_SpawnController {
 public:
  PROPS(TestSceneSpawner, Game_SpawnController)
  PROP(bool, loop) = true;
  PROP(float, timeLoop) = 2;
  PROP(std::string, enemyID);  // one of these each time: "M1 M6"
  PROP(Combat::Element, enemyElement) = Combat::Element::None;
  PROP(DB_Map_Model, mapModel);
  void created() override;
  void firstFrame() override;
  void StartSpawn() override;
  void StopSpawn() override { job_.cancel(); }

 protected:
  void DropItem(Combat::Actor& actor) override;

 private:
  void spawn();
  JobHandle job_;
};

class TestScene_MainPanelController : public Game_MainPanelController {
 public:
  PROPS(TestScene_MainPanelController, Game_MainPanelController)
  PROP(Ref<Node>, autoButton);
  ACTION(speed, int times);
  void SetSpriteAutoButton() override;
  void pause() override;  // and on again
};

}  // namespace Game
