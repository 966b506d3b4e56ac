// What the machine offers: input as frames see it, preferences that survive, chance that can be replayed.
#include "engine/basics/files.h"
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/platform/preferences.h"
#include "engine/platform/sound.h"
#include "engine/tree/runtime.h"
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {
using namespace engine;

// ---- Input.
std::string seen(const InputHub& in) {  // of one frame
  std::string text;
  // The phase is an index into the four letters, so their order has to follow the enum: begun,
  // moved, still, ended.
  for (auto& t : in.touches()) text += "BMSE"[t.phase] + std::to_string(t.id) + "@" + numberText(t.at.x) + " ";
  return text;
}
TEST(Input, EveryPhaseIsSeenForAFrame) {
  InputHub in;
  in.press(0, {10, 0});
  in.move(0, {20, 0});
  in.move(0, {30, 0});
  in.release(0, {40, 0});
  in.press(0, {50, 0});  // a double tap within one frame
  in.press(1, {70, 0});
  std::vector<std::string> frames;
  for (int i = 0; i < 5; i++) {
    in.beginFrame();
    frames.push_back(seen(in));
  }
  // Finger 0 is told step by step: the press at its own place 10, then the release at 40, which
  // swallows the moves to 20 and 30, then the second press at 50. Finger 1 does not wait for it
  // and begins in the first frame.
  EXPECT_EQ(frames,
            (std::vector<std::string>{"B0@10 B1@70 ", "E0@40 S1@70 ", "S1@70 B0@50 ", "S1@70 S0@50 ", "S1@70 S0@50 "}));
  in.press(0, {5, 0});  // its release was lost
  in.beginFrame();
  EXPECT_EQ(seen(in), "S1@70 E0@50 ");
  in.beginFrame();
  EXPECT_EQ(seen(in), "S1@70 B0@5 ");
}
TEST(Input, BetweenTwoPicturesIsSharedByTheirFrames) {
  InputHub in;
  // A picture is made of three frames. beginFrame() is told how many are left, this one included,
  // and spreads the waiting events over them.
  auto picture = [&in] {
    std::string all;
    for (int left = 3; left > 0; left--) {
      in.beginFrame(left);
      all += seen(in) + "| ";
    }
    return all;
  };
  for (int x = 10; x <= 90; x += 10) in.move(0, {float(x), 0});
  in.press(0, {90, 0});
  in.release(0, {90, 0});
  EXPECT_EQ(picture(), "| B0@90 | E0@90 | ") << "a quick click counts for the next picture, however the mouse came";
  in.press(0, {0, 0});
  EXPECT_EQ(picture(), "B0@0 | S0@0 | S0@0 | ");
  // Six moves over three frames make two for each, of which the last place shows: 20, 40, 60.
  for (int x = 10; x <= 60; x += 10) in.move(0, {float(x), 0});
  EXPECT_EQ(picture(), "M0@20 | M0@40 | M0@60 | ") << "a flick is as fast as it was";
}
TEST(Input, AKeyTappedWithinAFrameIsNotLost) {
  InputHub in;
  in.key(Key::Back, true);
  in.key(Key::Space, true);
  // The release is held back by one frame, so the first shows Back as down and held, and the
  // second as up. Space stays held throughout, and its repeated press is no new keyDown.
  in.key(Key::Back, false);
  in.type("a");
  in.beginFrame();
  EXPECT_TRUE(in.keyDown(Key::Back) && in.keyHeld(Key::Back) && !in.keyUp(Key::Back));
  EXPECT_EQ(in.typed(), "a");
  in.key(Key::Space, true);  // repeated by the system
  in.beginFrame();
  EXPECT_TRUE(!in.keyDown(Key::Back) && !in.keyHeld(Key::Back) && in.keyUp(Key::Back));
  EXPECT_TRUE(!in.keyDown(Key::Space) && in.keyHeld(Key::Space));
  EXPECT_EQ(in.typed(), "");
}
TEST(Input, ATextIsEditedInTheOrderOfTheKeys) {
  InputHub in;
  in.type("a");
  in.key(Key::Backspace, true);
  in.key(Key::Backspace, false);
  in.type("b");
  in.type("c");
  in.key(Key::Enter, true);
  // Each letter and key gets a frame of its own, in the order of arrival. Given all in one frame,
  // nobody could tell whether the backspace takes the a or the c.
  std::string seen;
  for (int i = 0; i < 5; i++) {
    in.beginFrame();
    seen += in.typed() + (in.keyDown(Key::Backspace) ? "<" : "") + (in.keyDown(Key::Enter) ? "!" : "") + "|";
  }
  EXPECT_EQ(seen, "a|<|b|c|!|");
}

// ---- Preferences.
struct Stored : testing::Test {
  // The process id keeps test programs that run side by side apart. file is built from folder, so
  // it has to be declared after it.
  std::filesystem::path folder = std::filesystem::temp_directory_path() / ("prefs-" + std::to_string(::getpid()));
  std::string file = folder / "preferences";
  void SetUp() override { std::filesystem::remove_all(folder); }
  void TearDown() override { std::filesystem::remove_all(folder); }
  RuntimeOptions options() { return {.profile = folder}; }
  std::string content() {
    std::ifstream in(file);
    return {std::istreambuf_iterator<char>(in), {}};
  }
};
TEST_F(Stored, ValuesOfEachTypeComeBackInTheNextRun) {
  std::string odd = "{\"Name\":\"Nghĩa \\ ز\"}\n\t";
  {
    // The block ends the first run before the second begins. Nothing is flushed here, so the end
    // of the run has to write.
    Runtime run(options());
    preferences().set("text", odd);
    preferences().set("empty", "");
    preferences().set("whole", -7);
    preferences().set("part", 0.1f);
    preferences().set("gone", 1);
    preferences().remove("gone");
  }
  Runtime run(options());
  auto& p = preferences();
  EXPECT_EQ(p.text("text"), odd);
  EXPECT_TRUE(p.has("empty") && !p.has("gone"));
  EXPECT_EQ(p.text("empty", "x"), "");
  EXPECT_EQ(p.integer("whole"), -7);
  EXPECT_EQ(p.number("part"), 0.1f);
  EXPECT_EQ(p.integer("part", 5), 5) << "another type is another value";
  EXPECT_EQ(p.text("whole", "x"), "x");
  p.set("whole", "now a text");
  EXPECT_EQ(p.integer("whole", 3), 3);
}
TEST_F(Stored, ABrokenFileIsKeptAsideAndTheOneBeforeServes) {
  for (int level : {1, 2}) {
    Runtime run(options());
    preferences().set("level", level);
    ASSERT_TRUE(preferences().flush());
  }
  std::string whole = content();
  std::ofstream(file, std::ios::trunc) << whole.substr(0, whole.size() / 2);
  clearRecentLog();
  Runtime run(options());
  EXPECT_EQ(preferences().integer("level"), 1);
  EXPECT_EQ(recentLog(LogLevel::Error).size(), 1u);
  EXPECT_EQ(preferences().found(), Preferences::Found::Older);
  EXPECT_EQ(preferences().kept(), file + ".broken-1");
  EXPECT_TRUE(std::filesystem::exists(preferences().kept()));
  for (bool isGone : {false, true}) {  // a crash now, and another start
    if (isGone) std::filesystem::remove(file);
    Runtime next(options());
    EXPECT_EQ(preferences().integer("level"), 1);
  }
  preferences().set("level", 3);
  EXPECT_TRUE(preferences().flush());
}
TEST_F(Stored, DamageAnywhereIsNoticed) {
  for (std::string level : {"1", "2"}) {
    Runtime run(options());
    preferences().set("a", 7);
    preferences().set("level", level);
  }
  std::string whole = content(), before;
  ASSERT_TRUE(readFile(file + ".old", before));
  // Overwrites four bytes at a time, from the first to the last. The character 1 can leave a file
  // that still reads well, with just another value in it, so noticing this takes more than
  // parsing.
  for (char damage : {'\0', '\xff', '1'})
    for (std::size_t at = 0; at < whole.size(); at += 4) {
      std::string broken = whole;
      for (auto i = at; i < std::min(at + 4, whole.size()); i++) broken[i] = damage;
      // Both files are written anew for each damage, as the run before may have changed them while
      // it recovered. The streams are temporaries and close at the end of their line, before the
      // next run reads.
      std::ofstream(file) << broken;
      std::ofstream(file + ".old") << before;
      Runtime run(options());
      EXPECT_EQ(preferences().found(), Preferences::Found::Older) << broken;
      EXPECT_EQ(preferences().text("level"), "1");
    }
  std::ofstream(file) << whole.substr(0, whole.size() - 1);
  std::ofstream(file + ".old") << "?";
  Runtime run(options());
  EXPECT_EQ(preferences().found(), Preferences::Found::Lost);
  EXPECT_EQ(preferences().text("level"), "2") << "what is left of the newer one";
}
TEST_F(Stored, ABadPlaceOnTheDiskCostsOneWrite) {
  std::filesystem::create_directory(folder);
  std::filesystem::create_symlink("/proc/self/mem", file);  // opens, and cannot be read
  std::ofstream(file + ".old") << "integer 1 level\nend\n";
  Runtime run(options());
  EXPECT_EQ(preferences().found(), Preferences::Found::Older);
  EXPECT_EQ(preferences().integer("level"), 1);
}
TEST_F(Stored, FilesOfGamesThatKnewNoSumAreRead) {
  std::filesystem::create_directory(folder);
  for (std::string first : {"", "integer 5 \n"}) {  // a sum that such a game found, kept and wrote again
    std::ofstream(file) << first << "integer 1 level\nend\n";
    Runtime run(options());
    EXPECT_EQ(preferences().found(), Preferences::Found::Whole);
    EXPECT_EQ(preferences().integer("level"), 1);
  }
}
TEST_F(Stored, AFolderBelongsToOneProgram) {
  std::string folder = std::filesystem::path(file).parent_path();
  EXPECT_EQ(lockFolder(folder), FolderLock::Held);
  EXPECT_EQ(lockFolder(folder), FolderLock::Taken);
}
TEST_F(Stored, WhatCannotBeOpenedStaysAsItIs) {
  std::filesystem::create_directories(file);  // opens for nobody, not even for root
  clearRecentLog();
  {
    Runtime run(options());
    EXPECT_EQ(preferences().found(), Preferences::Found::Closed);
    preferences().set("level", 1);
    EXPECT_FALSE(preferences().flush());
  }
  EXPECT_TRUE(std::filesystem::is_directory(file));
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1);
  // Success is the system's text for error number 0; here it would mean that the message was made
  // from a number that did not belong to the failure.
  for (auto& line : recentLog(LogLevel::Error)) EXPECT_EQ(line.find("Success"), line.npos) << line;
}
TEST_F(Stored, RootLeavesTheFileToItsOwner) {
  if (geteuid() != 0) GTEST_SKIP() << "only for root";
  ASSERT_TRUE(replaceFile(file, "his"));
  ASSERT_EQ(chown(file.c_str(), 1234, 1234), 0);
  // A new file made by root belongs to root, so replaceFile() has to pass on the owner of the one
  // it replaces.
  ASSERT_TRUE(replaceFile(file, "still his"));
  struct stat found{};
  ASSERT_EQ(stat(file.c_str(), &found), 0);
  EXPECT_EQ(found.st_uid, 1234u);
}
TEST_F(Stored, AFullDiskLeavesTheOldFileWhole) {
  Runtime run(options());
  preferences().set("level", 1);
  ASSERT_TRUE(preferences().flush());
  std::string before = content();
  preferences().set("long", std::string(100'000, 'x'));
  rlimit old{}, small{};
  getrlimit(RLIMIT_FSIZE, &old);
  small = old;
  // Only the soft limit goes down, to 20,000 bytes, so it can be raised again without special
  // rights. The long value needs 100,000 and must fail.
  small.rlim_cur = 20'000;
  // Crossing the limit raises SIGXFSZ, which ends the process by default; ignored, it lets the
  // write fail with an error. Limit and handler are put back before the first EXPECT, as the limit
  // holds for the whole process, its reports included.
  auto handler = std::signal(SIGXFSZ, SIG_IGN);
  setrlimit(RLIMIT_FSIZE, &small);
  bool written = preferences().flush();
  setrlimit(RLIMIT_FSIZE, &old);
  std::signal(SIGXFSZ, handler);
  EXPECT_FALSE(written);
  EXPECT_EQ(content(), before);
  EXPECT_TRUE(preferences().flush()) << "it is tried again";
  EXPECT_GT(content().size(), 100'000u);
}
TEST_F(Stored, WhoDoesNotWaitIsWrittenInOrderAndHearsOfFailuresLater) {
  Runtime run(options());
  auto& p = preferences();
  for (std::string level : {"1", "2", "3", "4", "5"}) {
    p.set("level", level);
    // Returns without waiting for the disk. The flush() below waits for the last of them, and 4 as
    // the value before it shows that the write of 4 was not skipped.
    EXPECT_TRUE(p.flush(false));
  }
  EXPECT_TRUE(p.flush());
  EXPECT_TRUE(content().starts_with("text 1 level\n5\n"));
  EXPECT_EQ(p.textBefore("level"), "4");
  std::filesystem::create_directory(file + ".new");  // in the way, also of root
  p.set("level", "6");
  // True only says that the write was taken on; its failure comes to light in lastWrite() and in
  // the next flush(false).
  EXPECT_TRUE(p.flush(false));
  while (p.lastWrite() == Preferences::LastWrite::GoesOn) {}
  EXPECT_FALSE(p.flush(false));
  EXPECT_FALSE(p.flush());
  EXPECT_EQ(p.lastWrite(), Preferences::LastWrite::Failed);
  std::filesystem::remove(file + ".new");
  EXPECT_TRUE(p.flush());
  EXPECT_TRUE(content().starts_with("text 1 level\n6\n"));
}

// ---- Chance.
TEST(Chance, TheSameStateGivesTheSameDrawsAndEachTakesOneStep) {
  Random r(7);
  auto before = r.state;
  float value = r.value();
  int whole = r.range(0, 1000);
  float part = r.range(-1.f, 1.f);
  // An empty range draws as well. The second pass puts a plain next() in its place and has to
  // arrive at the same state.
  r.range(5, 5);
  auto after = r.state;
  r.state = before;
  EXPECT_EQ(r.value(), value);
  EXPECT_EQ(r.range(0, 1000), whole);
  EXPECT_EQ(r.range(-1.f, 1.f), part);
  r.next();
  EXPECT_EQ(r.state, after);
  r.state = {};
  r.next();
  EXPECT_NE(r.next(), r.next()) << "an emptied state does not stand still";
}
TEST(Chance, RangesAreEvenAndKeepTheirBounds) {
  Random r(1);
  int count[6] = {};
  // The upper bound is left out: -2 to 3 are six values, moved up to the places 0 to 5, each
  // expected 60,000 / 6 = 10,000 times.
  for (int i = 0; i < 60'000; i++) ++count[r.range(-2, 4) + 2];
  for (int c : count) EXPECT_NEAR(c, 10'000, 500);
  for (int i = 0; i < 10'000; i++) {
    // The span of 4,000,000,000 is more than a 32-bit int can hold, so a width computed as an int
    // would overflow.
    int wide = r.range(-2'000'000'000, 2'000'000'000);
    EXPECT_TRUE(wide >= -2'000'000'000 && wide < 2'000'000'000);
  }
  EXPECT_EQ(r.range(9, 3), 9);
}

// ---- Sound. The disk driver writes down what would be heard.
struct Heard : testing::Test {
  std::string file = std::filesystem::temp_directory_path() / ("heard-" + std::to_string(::getpid()) + ".raw");
  std::string before = std::getenv("SDL_AUDIODRIVER") ? std::getenv("SDL_AUDIODRIVER") : "";
  void SetUp() override {
    ::setenv("SDL_AUDIODRIVER", "disk", 1);
    ::setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    ::setenv("SDL_DISKAUDIODELAY", "2", 1);  // much sound in little time, also on a busy machine
    clearRecentLog();
  }
  void TearDown() override {
    ::setenv("SDL_AUDIODRIVER", before.c_str(), 1);
    std::filesystem::remove(file);
  }
  void wait(double seconds) {
    for (double end = realNow() + seconds; realNow() < end; ::usleep(10'000)) sound().update();
  }
  double loudest() {  // 0 to 1
    // A missing file gives 0, like silence. The sample becomes an int before abs(), so the lowest
    // value, -32768, gives 32768 and thus exactly 1.
    std::ifstream in(file, std::ios::binary);
    std::int16_t sample;
    int most = 0;
    while (in.read(reinterpret_cast<char*>(&sample), sizeof sample)) most = std::max(most, std::abs(int(sample)));
    return most / 32768.0;
  }
};
TEST_F(Heard, ClipsAndMusicSoundUnlessMuted) {
  auto listen = [&](const std::function<void()>& play) {
    // What an earlier call recorded must not count, so the file goes first. The run then ends with
    // its block, before loudest() reads what it wrote.
    std::filesystem::remove(file);
    {
      Runtime run({.headless = false, .seed = 1});
      play();
      wait(0.3);
    }
    return loudest();
  };
  EXPECT_GT(listen([] { sound().play("ui_lvup"); }), 0.01);
  EXPECT_GT(listen([] { sound().music("bgm_gameplay"); }), 0.01);
  EXPECT_EQ(listen([] {
              sound().setSoundMuted(true);
              sound().play("ui_lvup");
            }),
            0);
  EXPECT_EQ(listen([] {
              sound().setMusicVolume(0);
              sound().music("bgm_gameplay");
            }),
            0);
  // Six voices at once could add up beyond full scale; staying under 0.99 means the mix was not
  // cut off at the top.
  double crowd = listen([] {
    for (auto* clip : {"Kai", "Frank", "Chin", "Fara", "Taz", "Oro"}) sound().play(clip);
  });
  EXPECT_LT(crowd, 0.99);
  EXPECT_TRUE(recentLog(LogLevel::Warning).empty());
}
TEST_F(Heard, TheNewestOfManySoundsToo) {  // ten heroes come one after the other, each with a chime
  {
    Runtime run({.headless = false, .seed = 1});
    // Three starts of the same clip at volume 0 go first. If they kept the fourth out, the file
    // would hold nothing but silence.
    for (int i = 0; i < 3; i++) sound().play("ui_awaken", 0), wait(0.05);
    sound().play("ui_awaken");
    wait(0.2);
  }
  EXPECT_GT(loudest(), 0.001);  // the others are silent
}
TEST_F(Heard, WithoutACardTheGameGoesOnSilently) {
  ::setenv("SDL_AUDIODRIVER", "no such driver", 1);
  Runtime run({.headless = false, .seed = 1});
  // The second pass asks for an unknown name. The list of what was played still gets three
  // entries, and the missing card is told once for all the calls.
  for (int i = 0; i < 3; i++) sound().play(i == 1 ? "no such sound" : "ui_lvup"), sound().music("bgm_map"), wait(0.05);
  EXPECT_EQ(recentLog(LogLevel::Warning).size(), 2u) << "one message for the card, one for the name";
  EXPECT_EQ(sound().currentMusic(), "bgm_map");
  EXPECT_EQ(sound().played().size(), 3u);
}
TEST_F(Stored, TheSwitchesOfSoundAreKept) {
  {
    Runtime run(options());
    EXPECT_EQ(sound().musicVolume(), 1);
    sound().setMusicMuted(true);
    sound().setSoundVolume(0.25f);
  }
  Runtime run(options());
  EXPECT_TRUE(sound().musicMuted() && !sound().soundMuted());
  EXPECT_EQ(sound().soundVolume(), 0.25f);
  EXPECT_EQ(preferences().integer("SM_MusicMute"), 1);
}
}  // namespace
