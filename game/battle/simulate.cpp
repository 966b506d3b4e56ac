// Battles without a window: ./play simulate.
#include "game/battle/simulate.h"
#include "engine/camera.h"
#include "engine/input.h"
#include "engine/runtime.h"
#include "engine/services.h"
#include "engine/time.h"
#include "game/battle/adventure/adventure_spawner.h"
#include "game/battle/game_mode_controller.h"
#include "game/battle/gameplay_controller.h"
#include "game/castle/wall.h"
#include "game/combat/entity/battlefield.h"
#include "game/heroes/button_skill_hero.h"
#include "game/heroes/hero.h"
#include "game/save/game_data.h"
#include "game/tools/command_line.h"
#include <cstdio>
#include <iostream>

namespace Game {

// Splits a number that runs through all difficulties. With 50 stages to a map, 51 gives difficulty
// 50 / 50 = 1 and stage 50 % 50 + 1 = 1; taking one off first keeps stage 50 in difficulty 0.
void chooseStage(int number) {
  auto& adventure = *GameData::Instance()->AdventurePrefs;
  if (!adventure.FindStage(number)) fail("there is no stage " + std::to_string(number));
  adventure.CurrentDifficulty = DifficultyType((number - 1) / adventure.StagesOfMap);
  adventure.CurrentStageId = (number - 1) % adventure.StagesOfMap + 1;
}

namespace {
struct Wish {
  std::string map = "DB_Map_Normal", save;
  int first = 1, last = 1, runs = 1, seed = 1;
};
struct Outcome {
  std::string result = "none";  // neither won nor lost in the time
  double seconds = 0;
  float wall = 0;
  int kills = 0, gold = 0;
  std::size_t stuck = 0;  // monsters that were still there then
};

// The player's finger: it casts every skill that is ready where most monsters stand, as soon as it is worth it.
class Finger {
 public:
  // Makes one step of the gesture in each frame: press, move, release. A cast therefore takes
  // three frames, and no other begins before it ends.
  void frame() {
    switch (step_) {
      case Free: press(); break;
      case Pressed:  // away from the button
        input().move(0, to_);
        step_ = Moved;
        break;
      case Moved:
        input().release(0, to_);
        step_ = Free;
        break;
    }
  }

 private:
  void press() {
    // Also sets to_, the place where the skill will be dropped.
    if (!findCrowd()) return;
    Combat::battlefield().castle.allies.each([this](Combat::Actor& ally) {
      auto* hero = dynamic_cast<Combat::Hero*>(&ally);
      auto* button = hero ? hero->ButtonSkill() : nullptr;
      // The walk over the allies cannot be broken off, so step_ does it: after the first press the
      // others return here, and one button at most is pressed.
      if (step_ != Free || !button || !button->isReady()) return;
      Vec2 from = screenPlace(button->node());
      // An instant skill has no target, so the finger moves and lets go on the button itself.
      if (hero->_skillCastType == Combat::ESkillCastType::Instant) to_ = from;
      input().press(0, from);
      step_ = Pressed;
    });
  }
  bool findCrowd() {  // four monsters, or a great one
    std::vector<Vec2> places;
    bool isGreat = false;
    Combat::eachEnemyInView(*Combat::battlefield().castle.wall, [&](Combat::Actor& monster) {
      places.push_back(monster.position());
      isGreat |= monster.actorType != Combat::EActorType::Enemy;
    });
    // Each monster counts those within 2.5 of it, itself included, and the one with most
    // neighbours becomes the target. On a tie the earlier one stays. With none in view to_ keeps
    // its old value and the result is false.
    std::ptrdiff_t most = 0;
    for (Vec2 at : places) {
      auto near = std::count_if(places.begin(), places.end(), [at](Vec2 other) { return distance(at, other) < 2.5f; });
      if (near <= most) continue;
      most = near;
      to_ = worldToScreen(at);
    }
    return isGreat || places.size() >= 4;
  }
  Vec2 to_;
  enum { Free, Pressed, Moved } step_ = Free;
};
}  // namespace

// Plays one battle in a runtime of its own, with a fixed step and seed.
static Outcome fight(const Wish& wish, int number, int seed) {
  static constexpr double longest = 900;
  Runtime run({.step = 1 / 30.f, .seed = std::uint64_t(seed)});
  // The save is put in place before GameData is asked for, and the stage is chosen before the
  // scene loads.
  if (!wish.save.empty()) preferences().set("Save-1", std::string_view(wish.save));
  auto data = GameData::Instance();
  chooseStage(number);
  data->IsAutoEnable = true;
  run.loadScene("game");
  run.frame();
  auto& battle = *GameModeController::Instance();
  Outcome end;
  // The handler writes to a local of this function, so the battle must not change state after the
  // return.
  battle.GameState->OnStateChange.add(nullptr, [&](GameStateEnum state) {
    if (isResult(state)) end.result = state == GameStateEnum::Win ? "win" : "lose";
  });
  double begin = clock().now;
  Finger finger;
  while (end.result == "none" && clock().now - begin < longest) {
    run.frame();
    if (battle.GameState->CurrentState() == GameStateEnum::Start) finger.frame();
  }
  // Time, wall and kills are taken at once. Gold is read only after 60 more frames, two seconds at
  // this step, which must not count as fighting time.
  end.seconds = clock().now - begin;
  end.wall = battle.Wall->healthPercentage();
  end.kills = battle.Gameplay->CountMonsterDied;
  for (int i = 0; i < 60; i++) run.frame();  // the last coins arrive
  end.gold = battle.Gameplay->GetCurrencyInGame(EnumCurrency::Gold);
  if (end.result == "none") end.stuck = Combat::battlefield().monsters.allies.size();
  return end;
}

static int simulate(const std::vector<std::string>& arguments) {
  Wish wish;
  // Arguments are read in pairs of name and value. An odd one at the end is not reached here and
  // is reported after the loop.
  for (std::size_t i = 0; i + 1 < arguments.size(); i += 2) {
    auto& value = arguments[i + 1];
    auto number = [&](std::string_view text, int& out) {
      if (!readNumber(text, out) || out < 1) fail(arguments[i] + " needs a number");
    };
    if (arguments[i] == "--map") wish.map = value;
    else if (arguments[i] == "--stage") {
      // A single number is both ends: 7 plays stage 7 alone, 3-10 plays eight stages. A range that
      // runs backwards plays nothing.
      auto ends = split(value, '-');
      number(ends.front(), wish.first);
      number(ends.back(), wish.last);
    } else if (arguments[i] == "--runs") number(value, wish.runs);
    else if (arguments[i] == "--seed") number(value, wish.seed);
    else if (arguments[i] == "--save") {
      if (!readFile(value, wish.save)) fail(value + " cannot be read");
    } else fail(arguments[i] + " is not known");
  }
  if (arguments.size() % 2) fail(arguments.back() + " lacks its value");
  // Finds the difficulty by comparing addresses, not contents: both calls must hand out the same
  // table object.
  int map = 0;
  while (map < 5 && &mapOf(DifficultyType(map)) != &loadTable<DB_Map>(wish.map)) ++map;
  if (map == 5) fail(wish.map + " is no map of the adventure");

  setLogEnabled(false);
  std::cout << "stage  result  seconds  wall  kills   gold  stuck\n";
  for (int stage = wish.first; stage <= wish.last; stage++)
    for (int n = 0; n < wish.runs; n++) {
      // Turns the stage of a map into the running number that chooseStage() splits again: map 1
      // and stage 3 give 53 with 50 stages to a map. Seeds 1, 2, 3 serve the first three runs of
      // each stage alike, so stages can be compared.
      Outcome end = fight(wish, stage + map * PrefsV1::AdventurePrefs::StagesOfMap, wish.seed + n);
      char line[120];
      std::snprintf(line, sizeof line, "%5d  %-6s  %7.1f  %3.0f%%  %5d  %5d  %5zu\n", stage, end.result.c_str(), end.seconds,
                    double(end.wall * 100), end.kills, end.gold, end.stuck);
      // Flushed each time, so that a long series shows its results as they come.
      std::cout << line << std::flush;
    }
  return 0;
}
static Command simulateCommand{
    "simulate", "--map DB_Map_Normal --stage 1-50 [--runs 3] [--seed 1] [--save FILE]",
    "plays stages of the adventure by itself, with the heroes' skills, and prints a line for each battle", simulate};

}  // namespace Game
