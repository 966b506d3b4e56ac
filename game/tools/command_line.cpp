/*
 * Starts the program from its arguments. A first word that is a registered command goes to that
 * command; anything else is taken as options for playing. choose() puts these into the shared
 * `chosen`, which playGame() reads and partly rewrites, so it has to run first. playGame() locks
 * the profile, builds the runtime, applies the options and runs frames until the game quits, a
 * signal comes or a script ends it.
 */
#include "game/tools/command_line.h"
#include "engine/basics/files.h"
#include "engine/drawing/painter.h"
#include "engine/globals/time.h"
#include "engine/platform/http.h"
#include "engine/platform/platform.h"
#include "engine/platform/preferences.h"
#include "engine/text/translate.h"
#include "engine/tree/runtime.h"
#include "engine/window/window.h"
#include "game/core/script.h"
#include "game/services/app.h"
#include "game/services/deep_link.h"
#include "game/start/begin_game.h"
#include "game/ui/notice_popup.h"
#include "game/ui/tester.h"
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <glib.h>
#include <iostream>
#include <optional>

namespace Game {

static struct {  // ./play without a command
  std::string profile, language, scene, clock, script, shots, link, size;
  std::uint64_t seed = 0;
  int width = 0, height = 0;
  bool headless = false, tester = false;
} chosen;

static const char* const playUsage =
    R"(./play [--profile DIR] [--lang NAME] [--scene NAME] [--seed N] [--clock "2030-01-02 10:00:00"]
       [--headless] [--size 1280x720] [--script FILE] [--shots DIR] [--tester]
       [--link ADDRESS]
)";

static void tellUsage(std::ostream& out) {
  out << playUsage;
  for (auto* command : Command::all())
    out << "./play " << command->name << " " << command->usage << "\n       " << command->purpose << "\n";
}

static void choose(const std::vector<std::string>& arguments) {
  readOptions(arguments, {{"--profile", &chosen.profile},
                          {"--lang", &chosen.language},
                          {"--scene", &chosen.scene},
                          {"--seed", &chosen.seed},
                          {"--clock", &chosen.clock},
                          {"--headless", &chosen.headless},
                          {"--size", &chosen.size},
                          {"--script", &chosen.script},
                          {"--shots", &chosen.shots},
                          {"--tester", &chosen.tester},
                          {"--link", &chosen.link}});
  // "1280x720" gives two sides. Less than 320 by 200 is refused like a misspelling. Without --size
  // both stay 0, and playGame() puts 1280 and 720 in their place.
  auto sides = split(chosen.size, 'x');
  if (!chosen.size.empty() && (sides.size() != 2 || !readNumber(sides[0], chosen.width) ||
                               !readNumber(sides[1], chosen.height) || chosen.width < 320 || chosen.height < 200))
    fail("--size is written 1280x720");
  // Read here only to refuse a bad one early; playGame() sets the clock once the runtime is there.
  DateTime time;
  if (!chosen.clock.empty() && !DateTime::read(chosen.clock, time)) fail("--clock is written \"2030-01-02 10:00:00\"");
}

// Where the player's progress lies when nothing else is said.
static std::string usualProfile() {
  const char* data = std::getenv("XDG_DATA_HOME");
  if (data && *data == '/') return std::string(data) + "/korvanth";  // a relative one is no fixed place
  return std::string(g_get_home_dir()) + "/.local/share/korvanth";
}

// Logging out, `kill`, Ctrl+C and a closed terminal end the game as its own way out does. A second time it ends at once, but
// a terminal that closes always says it twice: once by its shell, once by the system.
static volatile std::sig_atomic_t wantsEnd = 0;
static void listenForTheEnd() {
  for (int which : {SIGTERM, SIGINT, SIGHUP}) {
    struct sigaction before{}, end{};
    // Little is allowed inside a signal handler, so it only sets a flag, which the loop of
    // playGame() looks at before each frame.
    end.sa_handler = [](int) { wantsEnd = 1; };
    // SA_RESETHAND puts the default action back after the first signal, which is how a second one
    // ends the process. SIGHUP keeps its handler.
    end.sa_flags = which == SIGHUP ? 0 : int(SA_RESETHAND);
    // A signal that was already ignored at the start stays ignored, as nohup wants it for SIGHUP.
    if (sigaction(which, nullptr, &before) == 0 && before.sa_handler != SIG_IGN) sigaction(which, &end, nullptr);
  }
  std::signal(SIGPIPE, SIG_IGN);  // nobody reads what we say: no reason to lose anything
}

static int playGame() {
  // A headless run without --profile gets no folder at all, so a script does not play on the
  // player's own progress.
  if (chosen.profile.empty() && !chosen.headless) chosen.profile = usualProfile();
  if (!chosen.profile.empty()) chosen.profile = std::filesystem::absolute(chosen.profile).string();  // players read it
  // The lock comes before the runtime, which gets the folder only if the lock is held. With no
  // folder there is nothing to lock, and that counts as held.
  auto lock = chosen.profile.empty() ? FolderLock::Held : lockFolder(chosen.profile);
  listenForTheEnd();
  Runtime run({.headless = chosen.headless,
               .width = chosen.width ? chosen.width : 1280,
               .height = chosen.height ? chosen.height : 720,
               .profile = lock == FolderLock::Held ? chosen.profile : "",
               .seed = chosen.seed});
  App::introduce();
  if (DateTime start; DateTime::read(chosen.clock, start)) setUtcNow(start);
  if (!chosen.headless && !openWindow()) {
    std::cerr << "No window can be opened. These work without one:\n"
                 "  ./play --headless --script FILE --shots DIR    plays a script and takes pictures\n"
                 "  ./play simulate ..., ./play data ...           see ./play --help\n";
    return 1;
  }
  if (chosen.width) setScreenSize(chosen.width, chosen.height);
  if (!chosen.language.empty() && !setLanguage(chosen.language)) {
    std::string known;
    for (auto& name : languages()) known += " " + name;
    fail("--lang is one of" + known);
  }
  // Empty as long as the progress can be used. A message here changes the rest of the start:
  // headless gives up, a window shows the scene "closed", and the exit code becomes 1.
  auto& whyClosed = run.state<WhyClosed>().message;
  if (lock == FolderLock::Taken) whyClosed = translate("Notification/runs_already");
  else if (lock == FolderLock::Closed || preferences().found() == Preferences::Found::Closed)
    whyClosed = translate("Notification/progress_closed", {{"0", chosen.profile}});
  if (!whyClosed.empty()) {
    logError(whyClosed);
    if (chosen.headless) return 1;
    // Replaces all options at once, so script, link and tester no longer have any effect below.
    chosen = {.scene = "closed"};
  }
  // std::_Exit runs no destructors and no exit handlers, so nothing is written on the way out from
  // data known to be damaged.
  setDamageHandler([](const std::string& what) {  // what is paid or won was saved within a second
    logError(what);
    platform().alert(platform().name, translate("Notification/data_damaged", {{"0", what}}));
    std::_Exit(1);
  });
  run.loadScene(chosen.scene.empty() ? "splash" : chosen.scene);
  if (whyClosed.empty() && (!chosen.scene.empty() || !chosen.link.empty() || chosen.tester))
    beginGame();  // else the menu does it, behind the first picture
  if (!chosen.link.empty()) DeepLinkMgr::Instance()->OnDeepLinkActivated(chosen.link);
  if (chosen.tester) Tester::Instantiate();

  std::optional<Script> script;
  if (!chosen.script.empty()) script.emplace(chosen.script, chosen.shots, chosen.tester);
  else if (chosen.headless) fail("--headless needs a --script to play");
  while (!run.isQuitting() && !wantsEnd) {
    // advance() returns false when the script is over. A failed script stays in place while the
    // loop ends, because the exit code below still asks it.
    if (script && !script->advance()) {
      if (script->failed() || chosen.headless) break;
      script.reset();  // with a window the player goes on from here
    }
    if (!chosen.headless) pumpEvents();
    run.frame();
    // A script may want several frames for one picture. With framesAtOnce() at 4, one frame has
    // run above and three of the fixed step follow; only the last is drawn. Without a script none
    // is added.
    for (int i = script ? script->framesAtOnce() : 1; i > 1; i--) run.frame(run.options.step);
    if (!chosen.headless) {
      run.draw();
      present();
    }
  }
  finishHttp(3);  // a gift code may just have been used up
  return !whyClosed.empty() || (script && script->failed()) ? 1 : 0;
}

int runCommandLine(const std::vector<std::string>& arguments) {
  try {
    if (!arguments.empty()) {
      if (arguments[0] == "--help" || arguments[0] == "help") {
        tellUsage(std::cout);
        return 0;
      }
      // The command gets the arguments without its own name. A word that matches none falls
      // through to choose(), which refuses it as an unknown option.
      for (auto* command : Command::all())
        if (arguments[0] == command->name) return command->run({arguments.begin() + 1, arguments.end()});
    }
    // Caught apart from the rest: only options that make no sense show the usage and return 2.
    // What fails later, during play or in a command, returns 1 with its message alone.
    try {
      choose(arguments);
    } catch (const Error& wrong) {
      std::cerr << wrong.what() << "\n";
      tellUsage(std::cerr);
      return 2;
    }
    return playGame();
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}

}  // namespace Game
