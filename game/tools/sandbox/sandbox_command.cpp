// ./play sandbox: the battle for trying things out, with a window, by a script, or as a line of numbers.
#include "engine/globals/time.h"
#include "engine/tree/runtime.h"
#include "game/battle/gameplay_controller.h"
#include "game/castle/wall.h"
#include "game/combat/field/battlefield.h"
#include "game/tools/command_line.h"
#include "game/tools/sandbox/sandbox_wishes.h"
#include <cstdio>

namespace Game {

// One set of wishes for the whole program, built at the first call. sandbox() fills it and the
// created() steps of the scene and its spawner read it, so it has to be filled before the scene is
// loaded.
SandboxWishes& sandboxWishes() {
  static SandboxWishes wishes;
  return wishes;
}

// A bare "Kai" keeps tier 2; "Kai:3" replaces it with 3. Level 30 and Rare are fixed here,
// whatever defaults HeroTest has.
static HeroTest heroFrom(std::string_view text) {  // "Kai", "Kai:3"
  auto parts = split(text, ':');
  HeroTest hero{.Name = std::string(parts[0]), .Level = 30, .Tier = 2, .Rarity = RarityType::Rare};
  if (parts.size() > 1 && !readNumber(parts[1], hero.Tier)) fail("a hero is written Kai or Kai:3");
  return hero;
}

// Plays without a window in fixed steps of 1/30 s and prints one line of results. The time is that
// of the game clock, and the frame run before begin is taken doesn't count towards it.
static void fightFor(float seconds, std::uint64_t seed) {
  Runtime run({.step = 1 / 30.f, .seed = seed});
  run.loadScene("sandbox");
  run.frame();
  double begin = clock().now;
  std::size_t most = 0;
  while (clock().now - begin < seconds) {
    run.frame();
    // Looked at after each frame, so the peak is that of whole frames.
    most = std::max(most, Combat::battlefield().castle.enemies.size());
  }
  auto& battle = *GameModeController::Instance();
  std::printf("%.0f s: %d killed, %zu there, %zu at most, wall %.0f%%\n", double(seconds), battle.Gameplay->CountMonsterDied,
              Combat::battlefield().castle.enemies.size(), most,
              battle.Wall ? double(battle.Wall->healthPercentage() * 100) : 0);
}

static int sandbox(const std::vector<std::string>& arguments) {
  auto& wishes = sandboxWishes();
  std::vector<std::string> others{"--scene", "sandbox"};
  float seconds = 0;
  int seed = 1;
  for (std::size_t i = 0; i < arguments.size(); i++) {
    const std::string& option = arguments[i];
    // These two options stand alone. The last argument is passed on as well, since no value can
    // follow it; everything else is read in pairs, with the second i++ stepping over the value.
    if (option == "--headless" || option == "--tester" || i + 1 == arguments.size()) {
      others.push_back(option);
      continue;
    }
    const std::string& value = arguments[++i];
    // Zero is refused because every and level use it for "not asked for", and seconds at 0 means a
    // window.
    auto number = [&](auto& out) {
      if (!readNumber(value, out) || out <= 0) fail(option + " needs a number above 0");
    };
    if (option == "--heroes") {
      for (auto name : split(value, ',')) wishes.heroes.push_back(heroFrom(name));
    } else if (option == "--enemies") wishes.enemies = replaceAll(value, ",", " ");
    else if (option == "--element") {
      wishes.element = enumOf<Combat::Element>(value);
      if (!wishes.element) fail("there is no element " + value);
    } else if (option == "--every") number(wishes.every);
    else if (option == "--level") number(wishes.level);
    else if (option == "--seconds") number(seconds);
    else {
      // The seed is kept for fightFor and also passed on with its value, as are options unknown
      // here, so that a run with a window gets them too.
      if (option == "--seed") number(seed);
      others.insert(others.end(), {option, value});
    }
  }
  // Without --seconds the ordinary command line takes over, with the sandbox as its scene and the
  // wishes already in place.
  if (seconds <= 0) return runCommandLine(others);
  fightFor(seconds, std::uint64_t(seed));
  return 0;
}
static Command sandboxCommand{
    "sandbox", "[--heroes Fara,Kai:3] [--enemies M1,M6] [--element Fire] [--level 20] [--every 2] [--seconds 60] ...",
    "a battle for trying things out; takes the options of ./play, too. --seconds: without a window, tells how it went",
    sandbox};

}  // namespace Game
