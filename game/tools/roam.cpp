// ./play roam: a player who taps, drags and presses the back key anywhere, for hours of game time. The log must stay silent,
// no balance may fall below nothing, words must be whole and have room, the back key must lead out of every window, and the
// game must go on. What breaks one of these is told with the last steps that led to it; the same seed does it again.
#include "engine/drawing/painter.h"
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/text/text_layout.h"
#include "engine/text/translate.h"
#include "engine/tree/runtime.h"
#include "engine/ui/screens.h"
#include "engine/window/window.h"
#include "game/battle/game_mode_controller.h"
#include "game/core/script.h"
#include "game/save/game_data.h"
#include "game/save/records/currencies_prefs.h"
#include "game/start/begin_game.h"
#include "game/tools/command.h"
#include "game/ui/tester.h"
#include <algorithm>
#include <ctime>
#include <deque>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <optional>
#include <set>

namespace Game {

namespace {

double processorTime() {  // of this thread alone, so that busy machines tell the same
  timespec now{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}
// `what` must include the colon, as in "VmRSS:", because the number is read right behind it. The
// system gives kilobytes. Where the file or the line is missing, the answer is 0.
int megabytes(std::string_view what) {
  std::ifstream status("/proc/self/status");
  for (std::string line; std::getline(status, line);)
    if (int kilobytes; line.starts_with(what) && std::sscanf(line.c_str() + what.size(), "%d", &kilobytes) == 1)
      return kilobytes / 1024;
  return 0;
}

// The player and the judge in one. In each frame act() decides on input, the game runs, measure()
// notes the time it took and look() tests what must hold. One Roamer outlives the single runs of
// the game, so the counts of touches, the troubles told and the played time go on when the game is
// quit and begun again.
class Roamer {
 public:
  explicit Roamer(std::uint64_t seed) : chance_(seed) {}
  bool isTrouble() const { return !told_.empty(); }
  double played() const { return played_; }

  void play(Runtime& run) {
    clearRecentLog();
    // All clocks start together, so that what passed before this run does not count as standing
    // still or as staying in one window.
    windowSince_ = stillSince_ = lastLeft_ = realNow();
    double before = processorTime();
    std::string opened;
    while (played_ < seconds && !run.isQuitting()) {
      act();
      run.frame();
      if (everyWindow) run.draw();  // what a frame costs without the graphics card's part
      // Game time, not time on the wall: 600 seconds at 1/30 a step are 18000 frames, however fast
      // they run.
      played_ += run.options.step;
      double now = processorTime();
      measure(now - before, opened);
      look();
      // Taken again after look(), so that the tests themselves are not counted into the next
      // frame's cost.
      before = processorTime();
    }
    // Quitting may cut a touch short. The next run must not go on with a finger that it never saw
    // pressed.
    touching_ = 0;
  }
  void report() {
    std::cout << "played " << int(played_) << " s: " << steps_ << " steps, " << windows_.size() << " screens, "
              << megabytes("VmRSS:") << " MB, at most " << megabytes("VmHWM:") << " MB\n";
    std::vector<std::pair<double, std::string>> slowest;
    // A window enters this map together with its first time, so no list is empty and the largest
    // can be taken without a test.
    for (auto& [id, times] : windows_) {
      slowest.emplace_back(*std::max_element(times.begin(), times.end()), id + " (" + std::to_string(times.size()) + ")");
    }
    std::sort(slowest.rbegin(), slowest.rend());
    std::cout << "slowest to open:";
    for (std::size_t i = 0; i < std::min<std::size_t>(slowest.size(), everyWindow ? 1000 : 6); i++)
      std::cout << (everyWindow ? "\n  " : "  ") << slowest[i].second << " " << int(slowest[i].first * 1000) << " ms";
    std::cout << std::endl;
  }
  double seconds = 600;
  bool everyWindow = false;
  std::filesystem::path shots;

 private:
  static std::string front() {
    auto* frame = ScreenFrame::current();
    auto* window = frame ? frame->currentWindow() : nullptr;
    return window ? window->screenId() : "";
  }
  static float width() { return float(Runtime::current().options.width); }
  // The quit popup counts as being out, since leave() closes it with one more back key.
  static bool isHome(const std::string& window) { return window.empty() || window == "Quit_Game_Popup"; }
  // Without digits "Bag/Row12/Cell" and "Bag/Row7/Cell" are one kind and share one count.
  // Otherwise a long list would look like hundreds of untried things.
  static std::string kind(const Node& node) {  // the same for all rows of a list and all stones of a map
    auto* screen = node.getInParents<ScreenController>();
    std::string path =
        (screen ? screen->screenId() : "") + "/" + (node.parent() ? node.parent()->name : "") + "/" + node.name;
    std::erase_if(path, [](char c) { return c >= '0' && c <= '9'; });
    return path;
  }
  // Up to five names, from the outer node to the inner one. The root, which has no parent, is left
  // out.
  static std::string place(const Node* node) {
    std::string path;
    for (int i = 0; node && node->parent() && i < 5; node = node->parent(), i++)
      path = node->name + (path.empty() ? "" : "/") + path;
    return path;
  }
  void note(std::string step) {
    steps_++;
    last_.push_back(std::to_string(int(played_)) + " s " + Runtime::current().sceneName() + "/" + front() + ": " +
                    std::move(step));
    if (last_.size() > 12) last_.pop_front();
  }
  void tell(const std::string& trouble) {
    // "Gem fell to -5" and "Gem fell to -9" are the same trouble here and are told once. What
    // lands in told_ also decides the exit status.
    std::string kind;  // without its numbers
    for (char c : trouble)
      if (c < '0' || c > '9') kind += c;
    if (!told_.insert(kind).second) return;
    std::cout << "TROUBLE " << trouble << "\n";
    for (auto& step : last_) std::cout << "    " << step << "\n";
    std::cout.flush();
  }

  // ---- What the player does.
  void act() {
    // A touch that has begun is carried through before anything else, and the pause does not run
    // down meanwhile. Pauses are counted in frames.
    if (touching_ > 0) return goOn();
    if (pause_-- > 0) return;
    pause_ = chance_.range(1, chance_.range(0, 6) == 0 ? 60 : 12);
    if (leaving_ || realNow() - lastLeft_ > 120) return leave();
    // Below 5 is the back key, 5 lets time pass, 6 and 7 type. From 8 to 11 a drag begins at a
    // target, from 12 to 79 a target is tapped, from 80 to 91 any place is tapped, and from 92 on
    // a drag begins anywhere. If there is no target, a random place serves.
    int dice = chance_.range(0, 100);
    if (Tester::HasInstance() && dice == 99) return input().key(Key::F10, true), input().key(Key::F10, false);
    bool fights = front().empty() && GameModeController::Instance();
    if (fights) pause_ = chance_.range(5, 240);  // a battle wants its time
    if (selectedNode() && selectedNode()->get<Input>() && dice % 2 == 0) return input().type("Wren");
    // In a battle only a 0 presses the key and 1 to 4 do nothing, so that battles are not left too
    // often.
    if (dice < 5) return fights && dice > 0 ? void() : back();
    if (dice < 6) return passTime();
    if (dice < 8) return input().type(dice == 6 ? "Wren" : "\xd8\xb3 <b>7");
    auto at = dice < 80 ? target() : std::nullopt;
    from_ = at ? *at : Vec2{chance_.range(0.f, width()), chance_.range(0.f, 720.f)};
    isDrag_ = dice >= 92 || dice < 12;
    to_ = isDrag_ ? from_ + Vec2{chance_.range(-500.f, 500.f), chance_.range(-300.f, 300.f)} : from_;
    // Noted before the press, so that the step is already on the list if the touch breaks
    // something.
    auto touched = touchedAt(from_);
    note((isDrag_ ? "drag " : "tap ") + std::to_string(int(from_.x)) + "," + std::to_string(int(from_.y)) + " " +
         (touched.empty() ? "" : place(touched[0])));
    if (front() == "Quit_Game_Popup" && chance_.range(0, 4) != 0)
      return back();  // rarely: the next one starts from the save
    input().press(0, from_);
    touching_ = isDrag_ ? 12 : 2;
  }
  void goOn() {
    // A drag counts 12 down to 0: at 11 the finger is a twelfth of the way, at 6 half way, and at
    // 0 it is released at the end. A tap starts at 2, so it is held for one frame and released in
    // the next.
    if (--touching_ == 0) input().release(0, to_);
    else if (isDrag_) input().move(0, lerp(to_, from_, float(touching_) / 12));
  }
  void back() {
    note("back key");
    input().key(Key::Back, true);
    input().key(Key::Back, false);
  }
  void passTime() {
    double hours = chance_.range(0.1f, 12.f);
    note("comes back " + numberText(hours) + " hours later");
    // Moves the calendar clock alone. The played time and the waiting times in look() do not jump
    // with it.
    setUtcNow(utcNow().plusSeconds(hours * 3600));
  }
  // Of all that can be touched, what was least so far.
  std::optional<Vec2> target() {
    std::vector<Node*> all;
    for (Node* root : {&Runtime::current().scene(), &Runtime::current().lasting()})
      root->eachInChildren<TouchTarget>([&](TouchTarget& t) {
        if (!t.node().active() || !t.node().onScreen() || dynamic_cast<ScrollView*>(&t)) return;
        if (Vec2 at = screenPlace(t.node()); at.x >= 0 && at.x < width() && at.y >= 0 && at.y < 720)
          all.push_back(&t.node());
      });
    // The pointers lead into touched_. A std::map leaves its entries in place when others are
    // added, so they stay good while this loop adds new kinds.
    std::vector<std::pair<int*, Node*>> ranked;
    for (Node* node : all) ranked.emplace_back(&touched_[kind(*node)], node);
    // Shuffled first and then sorted stably, so that chance decides among those touched equally
    // often. The shuffle draws on the same seeded source, which lets a run be repeated.
    for (std::size_t i = ranked.size(); i > 1; i--) std::swap(ranked[i - 1], ranked[std::size_t(chance_.range(0, int(i)))]);
    std::stable_sort(ranked.begin(), ranked.end(), [](auto& a, auto& b) { return *a.first < *b.first; });
    for (auto& [times, node] : ranked) {
      // Counted even if it turns out to be covered. Otherwise a node under something else would
      // stay the least touched and be tried first each time.
      ++*times;
      Vec2 at = screenPlace(*node);
      auto touched = touchedAt(at);
      // The uppermost node at that place must belong to the wanted one, or hold it; otherwise the
      // tap would reach something else.
      if (!touched.empty() && (touched[0]->isInside(*node) || node->isInside(*touched[0]))) return at;
    }
    return {};
  }

  // ---- From time to time: out of everything by the back key alone.
  void leave() {
    auto& scene = Runtime::current().sceneName();
    // Not zero while leaving, which brings act() back here after each pause. Each round out of
    // reach of home takes one off; when the 100 are used up, the window in front is told as a
    // trap.
    if (!leaving_) leaving_ = 100;  // windows pile up when a popup leads to the next
    bool isOut = isHome(front()) || scene == "menu" || scene == "splash";
    if (isOut || --leaving_ == 0) {
      if (!isOut) tell("the back key does not lead out of " + front() + " in " + scene);
      if (front() == "Quit_Game_Popup") back();
      leaving_ = 0;
      lastLeft_ = realNow();
      return;
    }
    back();
    // Replaces the short pause that act() drew: about 2.3 seconds at 30 frames a second, for the
    // window to close before the next key.
    pause_ = 70;
  }

  // ---- What must hold.
  void look() {
    for (auto& line : recentLog(LogLevel::Warning)) tell(line);
    clearRecentLog();
    // The tests below need the player's data, which may not be there yet, and make no sense once
    // the game is quitting.
    if (Runtime::current().isQuitting() || !GameData::HasInstance()) return;
    for (auto& entry : player().CurrenciesPrefs->CurrencyPrefs)
      if (entry.Value < 0) tell(std::string(wordOf(entry.Tag)) + " fell to " + std::to_string(entry.Value));
    if (frames_ % 60 == 0) read();
    auto* frame = ScreenFrame::current();
    // Time that is stopped with no window open to explain it. Any frame that is not so, or that
    // shows the loading panel, sets the clock back, so only 30 unbroken seconds count.
    bool isStill = timeScale().isStopped() && (!frame || !frame->currentWindow());
    if (!isStill && !(frame && frame->isPanelOpen("SceneLoader_Panel"))) stillSince_ = realNow();
    if (realNow() - stillSince_ > 30) tell("the game stands still in " + Runtime::current().sceneName());
    std::string now = Runtime::current().sceneName() + front();
    if (now != window_) {
      window_ = now;
      windowSince_ = realNow();
    }
    // The wait lets the window finish coming. It is marked as seen last, after the other
    // conditions, so one that closes early can still have its picture another time.
    if (!shots.empty() && realNow() - windowSince_ > 0.8 && seen_.insert(now).second)
      savePicture((shots / (now + ".png")).string());
    bool isBattle = frame && !frame->currentWindow() && Runtime::current().sceneName() != "levelmap";
    if (realNow() - windowSince_ > (isBattle ? 1800 : 600)) {
      tell("nothing leads on from " + now);
      // Begins the wait anew; without it the test would hold in each frame from here on.
      windowSince_ = realNow();
    }
  }
  // Takes the smallest glyph and multiplies it by the scale of each node on the way up, as far as
  // the screen: size 24 in a node scaled to 0.5 comes out as 12. A text without glyphs gives 0,
  // which the caller passes over.
  static float lettersOf(Text& text) {  // how high the smallest of them are on the screen, of 720
    auto* layout = text.block().layout();
    if (!layout || layout->glyphs.empty()) return 0;
    float size = 1000;
    for (auto& letter : layout->glyphs) size = std::min(size, letter.size);
    for (const Node* node = &text.node(); node && node->box() && !node->get<ScreenController>(); node = node->parent())
      size *= node->scale.y * node->box()->fit;
    return size;
  }
  void read() {  // what nobody should see
    // What is too small in this reading. It replaces small_ at the end, so trouble must turn up in
    // two readings in a row to be told. Letters that are still growing have another size the next
    // time and so another text.
    std::set<std::string> small;
    float least = language() == "Arabic" ? 13.5f : 15.5f;  // its font has larger letters. Below 8: what comes or goes
    Runtime::current().scene().eachInChildren<Text>([&](Text& text) {
      if (!text.node().active() || !text.node().onScreen()) return;
      std::string words = text.shown();
      if (auto gap = words.find('{'); gap != words.npos && words.find('}', gap) != words.npos)
        tell("a gap in \"" + words + "\" at " + place(&text.node()));
      if (float letters = lettersOf(text); letters > 8 && letters < least) {
        std::string trouble =
            "letters of " + std::to_string(int(letters)) + " px in \"" + words + "\" at " + place(&text.node());
        // While time is stopped, a text caught in the middle of growing would read the same twice,
        // so nothing is told then.
        if (small_.contains(trouble) && clock().delta > 0) tell(trouble);
        small.insert(std::move(trouble));
      }
      float room = text.node().box()->size.x;
      if (room > 20 && text.block().size().x > room + 4) tell("no room for \"" + words + "\" at " + place(&text.node()));
    });
    small_ = std::move(small);
  }
  // Of the frames around a window's coming, the longest: that is what is felt.
  void measure(double took, std::string& before) {
    // A ring of the last four frames, overwritten in turn.
    lastFrames_[std::size_t(frames_++) % 4] = took;
    std::string now = front();
    if (now != before && !now.empty()) {
      opening_ = now;
      openedAt_ = frames_;
    }
    before = std::move(now);
    // Waits two frames more, so that the ring holds the frame before the window came, the one in
    // which it came and the two after it. A window that is followed by another before that gets no
    // time.
    if (opening_.empty() || frames_ < openedAt_ + 2) return;
    windows_[opening_].push_back(*std::max_element(std::begin(lastFrames_), std::end(lastFrames_)));
    opening_.clear();
  }

  Random chance_;
  double played_ = 0, windowSince_ = 0, stillSince_ = 0, lastLeft_ = 0;
  // Counted in frames, except steps_, which counts what was noted, and leaving_, which counts
  // tries.
  int steps_ = 0, pause_ = 30, touching_ = 0, leaving_ = 0;
  bool isDrag_ = false;
  Vec2 from_, to_;
  std::string window_, opening_;
  std::int64_t frames_ = 0, openedAt_ = 0;
  double lastFrames_[4] = {};
  std::deque<std::string> last_;
  std::set<std::string> told_, seen_, small_;  // small: letters, when they were last read. Some only grow
  // How often each kind was tried, kept over all runs, so that a new start goes on with what is
  // still untouched.
  std::map<std::string, int> touched_;
  std::map<std::string, std::vector<double>> windows_;
};

int roam(const std::vector<std::string>& arguments) {
  std::string profile, script, shots, language;
  int seed = 1, width = 1280;
  bool isTester = false, everyWindow = false;
  double seconds = 600;
  readOptions(arguments, {{"--seconds", &seconds},
                          {"--seed", &seed},
                          {"--profile", &profile},
                          {"--script", &script},
                          {"--lang", &language},
                          {"--width", &width},
                          {"--tester", &isTester},
                          {"--windows", &everyWindow},
                          {"--shots", &shots}});
  Roamer roamer{std::uint64_t(seed)};
  roamer.seconds = seconds;
  roamer.everyWindow = everyWindow;
  roamer.shots = shots;
  if (!shots.empty()) std::filesystem::create_directories(shots);
  DateTime now = DateTime::of(2027, 1, 1, 10);
  // Each round is a new Runtime that ends with the round, while the Roamer stays. The seed goes up
  // by one with each start, so the runs differ and can still be repeated as a whole.
  for (int start = 0; roamer.played() < seconds; start++) {  // who quits comes back
    Runtime run({.step = 1 / 30.f, .width = width, .profile = profile, .seed = std::uint64_t(seed + start)});
    // The calendar goes on where the last run left it, with the hours that passTime() added, so a
    // new start does not fall back in time.
    setUtcNow(now);
    setScreenSize(width, 720);
    if (!language.empty()) setLanguage(language);
    beginGame();
    if (isTester) Tester::Instantiate();
    // Later starts go through the splash scene, as for a player who opens the game again.
    run.loadScene(start == 0 ? "levelmap" : "splash");
    // The script prepares the first run only and goes to its end before the roaming begins. If it
    // fails there is nothing sensible to roam, so the command ends with 1.
    if (start == 0 && !script.empty()) {
      Script before(script, {}, true);
      while (before.advance()) run.frame();
      if (before.failed()) return 1;
    }
    roamer.play(run);
    now = utcNow();
  }
  roamer.report();
  return roamer.isTrouble() ? 1 : 0;
}
Command roamCommand{
    "roam",
    "[--seconds 3600] [--seed N] [--profile DIR] [--script FILE] [--lang NAME] [--width 1280] [--tester] [--windows] "
    "[--shots DIR]",
    "a player who taps anywhere, without a window; tells what went wrong. The script comes first; --windows: how long "
    "each took to open; --shots: a picture of each",
    roam};

}  // namespace

}  // namespace Game
