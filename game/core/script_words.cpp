// What scripts can say in any game: taps, keys, waiting, expecting. README.md lists them all.
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/tree/runtime.h"
#include "engine/ui/screens.h"
#include "engine/window/window.h"
#include "game/core/script.h"
#include "game/core/string_extensions.h"
#include <chrono>
#include <cstdlib>
#include <ctime>
#include <iostream>
#include <map>
#include <thread>

namespace Game {

// ---- What features add to `expect value` and `dump`.
static std::map<std::string, std::function<double()>, std::less<>>& knownValues() {
  // Filled by static objects of other files, perhaps before those of this one are built; a static
  // inside the function is ready at the first call.
  static std::map<std::string, std::function<double()>, std::less<>> all;
  return all;
}
static std::vector<std::function<std::string()>>& knownDumps() {
  static std::vector<std::function<std::string()>> all;
  return all;
}
ScriptValue::ScriptValue(std::string_view name, std::function<double()> read) {
  // A second value of the same name replaces the first.
  knownValues()[std::string(name)] = std::move(read);
}
ScriptDump::ScriptDump(std::function<std::string()> text) { knownDumps().push_back(std::move(text)); }
double scriptValue(std::string_view name) {
  auto it = knownValues().find(name);
  if (it == knownValues().end()) fail("no value is called " + std::string(name));
  // Read anew each time, so `until value` sees it change.
  return it->second();
}

// ---- Finding what a step means.
static Node* visibleNode(Node& from, std::string_view name) {
  // Goes down level by level, so of several nodes with the name the one nearest to the start is
  // found. Inactive children are left out with all that lies below them.
  std::vector<Node*> level{&from}, next;
  while (!level.empty()) {
    for (Node* n : level) {
      // The start itself does not count, so that "a/a" means an "a" below the first one.
      if (n->name == name && n != &from) return n;
      n->eachChild([&](Node& child) {
        if (child.activeSelf()) next.push_back(&child);
      });
    }
    level.swap(next);
    next.clear();
  }
  return nullptr;
}
static Node* findScriptNode(std::string_view path) {
  Node* found = nullptr;
  for (Node* root : {&Runtime::current().scene(), &Runtime::current().lasting()}) {
    found = root;
    // Each part is looked for at any depth below the node of the part before. One part that is
    // missing ends the search under this root, and the next root begins again with the whole path.
    for (auto part : split(path, '/'))
      if (found) {
        std::size_t number = 0;  // "cell#3": the third of that name among its brothers
        if (auto hash = part.find('#'); hash != part.npos) {
          int n = 0;
          readNumber(part.substr(hash + 1), n);
          // Counted from 0 from here on: "cell#3" gives 2, and "cell#0" is the same as "cell#1".
          number = std::size_t(std::max(n, 1) - 1);
          part = part.substr(0, hash);
        }
        found = visibleNode(*found, part);
        if (found && number > 0) {
          Node* parent = found->parent();
          found = nullptr;
          parent->eachChild([&](Node& child) {
            // For "cell#3" the first two of that name take number from 2 to 0, and the third is
            // kept. Once it is found, the check before it stops the counting.
            if (!found && child.activeSelf() && child.name == part && number-- == 0) found = &child;
          });
        }
      }
    if (found) return found;
  }
  return nullptr;
}
Node& scriptNode(std::string_view path) {
  if (Node* node = findScriptNode(path)) return *node;
  fail("nothing visible is called \"" + std::string(path) + "\"");
}

// Where to touch a node, and that nothing else would take it.
static Vec2 touchPlace(std::string_view path) {
  Node& node = scriptNode(path);
  Vec2 at = node.onScreen() ? screenPlace(node) : worldToScreen(node.worldPosition());
  auto touched = touchedAt(at);
  // The topmost thing touched may be a part of the node, such as a button's label, or something
  // that holds it. Anything else would take the tap, so the step fails. Nodes that are not on the
  // screen are not checked.
  if (node.onScreen() && !touched.empty() && !touched[0]->isInside(node) && !node.isInside(*touched[0]))
    fail("\"" + touched[0]->name + "\" lies above it");
  return at;
}
static std::string textOf(Node& node) {
  std::string all;
  // Texts come first and input fields after them, with a space between: "12" and "/ 20" read "12 /
  // 20".
  auto add = [&](const std::string& text) { all += (all.empty() ? "" : " ") + text; };
  node.eachInChildren<Text>([&](Text& t) { add(t.shown()); });
  node.eachInChildren<Input>([&](Input& input) { add(input.text); });
  return all;
}

// ---- The steps that every game has.
static bool comparesTo(double value, const std::string& how, double wanted) {
  // Compared exactly, which suits whole numbers; fractions are better asked for with >= or <=.
  if (how == "=" || how == "==") return value == wanted;
  if (how == "!=") return value != wanted;
  if (how == ">") return value > wanted;
  if (how == ">=") return value >= wanted;
  if (how == "<") return value < wanted;
  if (how == "<=") return value <= wanted;
  fail("\"" + how + "\" compares nothing");
}
static bool holds(const ScriptLine& line, std::size_t at, std::string& seen) {
  // `at` is the place of the kind of question, and the name follows it. `seen` gets what was there
  // instead, for the message; it stays empty where there is nothing to tell.
  const std::string &what = line.word(at), &name = line.word(at + 1);
  auto* frame = ScreenFrame::current();
  if (what == "window") {
    auto* window = frame ? frame->currentWindow() : nullptr;
    seen = window ? window->screenId() : "none";
    return seen == name;
  }
  if (what == "panel") return frame && frame->isPanelOpen(name);
  if (what == "scene") {
    seen = Runtime::current().sceneName();
    return seen == name;
  }
  if (what == "visible") return findScriptNode(name) != nullptr;
  // True as well for a name that does not exist at all, so a misspelt one passes.
  if (what == "hidden") return findScriptNode(name) == nullptr;
  if (what == "text") {
    // Breaking and no-break spaces look alike, so scripts may write plain ones. The node must be
    // visible already: scriptNode fails otherwise, under `until` too.
    seen = replaceAll(textOf(scriptNode(name)), noBreakSpace, " ");
    return seen.find(line.word(at + 2)) != seen.npos;
  }
  if (what == "value") {
    double value = scriptValue(name);
    seen = numberText(value);
    // In `expect value Gold >= 100` the sign is word 3 and the number word 4.
    return comparesTo(value, line.word(at + 2), line.number(at + 3));
  }
  fail("\"" + what + "\" is nothing that can be asked for");
}

static double milliseconds(clockid_t clock) {
  timespec now{};
  clock_gettime(clock, &now);
  return double(now.tv_sec) * 1e3 + double(now.tv_nsec) * 1e-6;
}
// cost 3 map: what frames take of all cores, and how long the longest was, drawn as for a window, also without one.
static bool tellCost(ScriptLine& l) {
  // Kept between the frames of one step and set anew at its first pass.
  static struct {
    double began, last, longest;
    int painted;
  } seen;
  if (l.passes == 0) {
    if (!openWindow()) fail("nothing can be drawn");
    seen.began = milliseconds(CLOCK_PROCESS_CPUTIME_ID);
    seen.last = milliseconds(CLOCK_MONOTONIC);
    seen.longest = 0;
    seen.painted = framesPainted();
    return false;
  }
  if (Runtime::current().options.headless) {
    Runtime::current().draw();
    showChanges();
  }
  double now = milliseconds(CLOCK_MONOTONIC);
  // The time since the last pass; the exchange also makes this moment the start of the next one.
  seen.longest = std::max(seen.longest, now - std::exchange(seen.last, now));
  if (l.gameSeconds < l.number(1)) return false;
  // Processor time counts all threads, so it can exceed the time that passed: 480 ms over 60
  // passes are 8.0 a frame. The first pass has returned above, so passes is at least 1 here.
  std::printf("%-24s %5.1f ms a frame, the longest lasted %3.0f; %3d of %d had something new\n",
              l.words.size() > 2 ? l.words[2].c_str() : "", (milliseconds(CLOCK_PROCESS_CPUTIME_ID) - seen.began) / l.passes,
              seen.longest, framesPainted() - seen.painted, l.passes);
  std::fflush(stdout);
  return true;
}

// Building this array registers the steps. Each function is called once a frame until it returns
// true, with passes at 0 the first time, which is where a step begins its work. Static variables
// inside are enough because only one step runs at a time.
static const ScriptStep baseSteps[] = {
    {"wait", [](ScriptLine& l) { return l.gameSeconds >= l.number(1); }},
    {"real",
     [](ScriptLine& l) {  // without a window, too, it takes that long: a server may have to answer meanwhile
       using namespace std::chrono;
       static steady_clock::time_point began;
       if (l.passes == 0) began = steady_clock::now();
       // Sleeps until the steady clock has caught up with the seconds that the step has counted.
       if (Runtime::current().options.headless) std::this_thread::sleep_until(began + duration<double>(l.realSeconds));
       return l.realSeconds >= l.number(1);
     }},
    {"tap",
     [](ScriptLine& l) {
       if (l.passes == 0) input().press(0, touchPlace(l.word(1)));
       else if (l.passes == 2) input().release(0, input().pointer());
       // Pressed at pass 0 and let go at pass 2, so the game sees the finger down for some frames;
       // the rest gives it time to react before the next step.
       return l.passes >= 4;
     }},
    {"hold",
     [](ScriptLine& l) {
       if (l.passes == 0) input().press(0, touchPlace(l.word(1)));
       // Real seconds, unlike `touch`, which counts those of the game.
       if (l.realSeconds < l.number(2)) return false;
       input().release(0, input().pointer());
       return true;
     }},
    {"drag",
     [](ScriptLine& l) {
       static Vec2 from;
       constexpr int steps = 15;
       // The finger moves in 15 equal parts: 300 to the side is 20 a frame, and pass 15 reaches
       // the goal. Pass 16 lets go there, unless a word follows the two distances; then the finger
       // stays down for a later `release`.
       if (l.passes == 0) input().press(0, from = touchPlace(l.word(1)));
       else if (l.passes <= steps)
         input().move(0, from + Vec2{float(l.number(2)), float(l.number(3))} * (float(l.passes) / steps));
       else if (l.words.size() <= 4) input().release(0, from + Vec2{float(l.number(2)), float(l.number(3))});
       return l.passes > steps;
     }},
    {"release",
     [](ScriptLine& l) {
       if (l.passes == 0) input().release(0, input().pointer());
       // One more frame, so that the game has seen the release before the next step.
       return l.passes >= 1;
     }},
    {"touch",
     [](ScriptLine& l) {
       Vec2 at{float(l.number(1)), float(l.number(2))};
       if (l.passes == 0) input().press(0, at);
       if (l.words.size() > 3) {  // held for that many seconds
         if (l.gameSeconds < l.number(3)) return false;
         input().release(0, at);
         return true;
       }
       if (l.passes == 2) input().release(0, at);
       return l.passes >= 3;
     }},
    {"key",
     [](ScriptLine& l) {
       static const std::map<std::string, Key> keys{
           {"back", Key::Back}, {"space", Key::Space}, {"enter", Key::Enter}, {"f10", Key::F10}};
       auto key = keys.find(l.word(1));
       if (key == keys.end()) fail("no such key");
       // Down at the first pass, up at the second.
       input().key(key->second, l.passes == 0);
       return l.passes == 1;
     }},
    {"type",
     [](ScriptLine& l) {
       if (l.passes == 0) input().type(l.word(1));
       return l.passes == 1;
     }},
    {"until",
     [](ScriptLine& l) {
       std::string seen;
       if (holds(l, 1, seen)) return true;
       double most = 180;
       if (l.words.size() > 3) readNumber(l.words.back(), most);
       // `until visible shop 30` gives up after 30 game seconds, or after 30 * 4 + 60 = 180 real
       // ones, which also ends the wait when game time hardly moves.
       if (l.gameSeconds > most || l.realSeconds > most * 4 + 60)
         fail("it did not come" + (seen.empty() ? "" : ", there is " + seen));
       return false;
     }},
    {"expect",
     [](ScriptLine& l) {
       std::string seen;
       // Asked once, in this very frame; `until` is the one that waits.
       if (!holds(l, 1, seen)) fail("it is not so" + (seen.empty() ? "" : ", there is " + seen));
       return true;
     }},
    {"shot",
     [](ScriptLine& l) {
       auto& folder = Script::current()->shots();
       if (folder.empty()) fail("--shots names no folder");
       std::filesystem::create_directories(folder);
       if (!savePicture((folder / (l.word(1) + ".png")).string())) fail("the picture could not be written");
       return true;
     }},
    {"cost", tellCost},
    {"dump",
     [](ScriptLine&) {
       std::cout << "scene " << Runtime::current().sceneName() << "\n";
       if (auto* frame = ScreenFrame::current()) std::cout << frame->dump() << "\n";
       // Each feature's text follows in the order in which they were registered.
       for (auto& more : knownDumps()) std::cout << more() << "\n";
       std::cout.flush();
       return true;
     }},
    {"clock",
     [](ScriptLine& l) {
       std::string_view by = l.word(1);
       double amount = 0;
       // The shortest has a sign, a digit and a unit. The number is read without the last letter:
       // +95m is 95 * 60 = 5700 seconds, and -2h goes back 7200.
       if (by.size() < 3 || (by[0] != '+' && by[0] != '-') || !readNumber(by.substr(0, by.size() - 1), amount))
         fail("a time is written +1d, +2h, +95m or +30s");
       static const std::map<char, double> units{{'d', 86400}, {'h', 3600}, {'m', 60}, {'s', 1}};
       auto unit = units.find(by.back());
       if (unit == units.end()) fail("a time is written +1d, +2h, +95m or +30s");
       setUtcNow(utcNow().plusSeconds(amount * unit->second));
       return true;
     },
     true},
    {"speed",
     [](ScriptLine& l) {
       // Zero and less become 1, since with no frame at all the script could not go on.
       Script::current()->setFramesAtOnce(std::max(1, l.whole(1)));
       return true;
     },
     true},
    {"crash", [](ScriptLine&) -> bool { std::_Exit(0); }, true},  // as when the power fails: nothing more is saved
    {"quit",
     [](ScriptLine&) {
       // advance() looks for this before each step, so nothing after `quit` is run.
       Runtime::current().quit();
       return true;
     }},
};

}  // namespace Game
