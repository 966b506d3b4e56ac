// A new player's way through the first hour: by doing what he is shown, with the program ending after each step, and by
// touching everything else.
#include "engine/drawing/painter.h"
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/text/translate.h"
#include "engine/tree/camera.h"
#include "engine/tree/runtime.h"
#include "engine/window/window.h"
#include "game/battle/game_mode_controller.h"
#include "game/combat/field/battlefield.h"
#include "game/home/level_map_controller.h"
#include "game/progression/tutorial_controller.h"
#include "game/progression/tutorial_panel.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/castle_prefs.h"
#include "game/save/records/hero_prefs.h"
#include "game/save/records/tutorial_prefs.h"
#include <filesystem>
#include <gtest/gtest.h>
#include <random>
#include <set>
#include <unistd.h>

namespace {
using namespace Game;
namespace fs = std::filesystem;
using Tag = ScriptTutorial::Tag;

// Plays the real program frame by frame in a temporary profile of its own. play() asks act() for
// the next thing to do, which follows the tutorial or fights, and calls wander() when nothing was
// offered for a while. Tests step in between through crash(), the touch methods and the saved
// data.
class Newcomer {
 public:
  explicit Newcomer(const char* language = "English", int width = 1280, unsigned seed = 1)
      : language_(language), width_(width), dice_(seed) {
    // The process id keeps parallel test programs apart, and the counter keeps apart the players
    // within one program.
    static int number = 0;
    folder_ = fs::temp_directory_path() / ("korvanth_newcomer_" + std::to_string(getpid()) + "_" + std::to_string(number++));
    fs::remove_all(folder_);
    begin();
  }
  // The program is ended before its folder is removed. The screen size is shared by the whole
  // process, so it is put back for the tests that follow.
  ~Newcomer() {
    run_.reset();
    fs::remove_all(folder_);
    setScreenSize(1280, 720);
  }
  GameData& data() { return player(); }
  bool hasHeard(std::string_view tag) { return heard_.contains(tag); }
  TutorialController& tutorial() { return TutorialController::Instance(); }
  int done() {
    int count = 0;
    for (auto& step : data().TutorialPrefs->StepPrefs) count += step.Status;
    return count;
  }
  std::string window() {
    auto* open = ScreenFrame::current() ? ScreenFrame::current()->currentWindow() : nullptr;
    return open ? open->screenId() : "";
  }
  std::string place() { return run_->sceneName() + "/" + window() + " after " + std::to_string(done()) + " steps"; }
  // Game time, not real time: at 1/30 a step, one second is about 30 frames.
  void wait(float seconds) {
    for (float t = 0; t < seconds; t += run_->options.step) run_->frame();
  }

  // The power fails: what was not saved by now is lost.
  void crash() {
    // The copy is taken while the program still runs, so anything written as it shuts down is
    // thrown away with the folder, and the next start sees only what was on disk at the moment of
    // the crash.
    fs::path kept = folder_.string() + "_kept";
    fs::remove_all(kept);
    fs::copy(folder_, kept, fs::copy_options::recursive);
    run_.reset();
    fs::remove_all(folder_);
    fs::rename(kept, folder_);
    begin();
  }

  void click(const char* name) {
    ScreenFrame::current()->currentWindow()->node().need(name).getInChildren<Button>()->click();
  }

  // Does what is shown; where nothing is, goes on as players do. False: there was nothing to do in that moment.
  bool act() {
    // A quit, such as one brought about by the Back key, is not the end for this player: he starts
    // the program again. The order below matters too, as the tutorial comes before anything the
    // scene offers.
    if (run_->isQuitting()) return begin(), true;
    if (tutorial().IsVisible()) return follow(), true;
    if (run_->sceneName() == "menu") return tap({640 * width_ / 1280.f, 500}), true;
    // Whatever fight() answers is passed on, so a moment it declines counts as idle.
    if (auto* mode = GameModeController::Instance(); mode && run_->sceneName() != "levelmap") return fight(*mode);
    return false;
  }
  // Nothing was shown for a while.
  void wander() {
    std::string open = window();
    // Without this refill a player who keeps losing would run out of energy, and play() would time
    // out with nothing left to do.
    if (data().GetCurrencyValue(EnumCurrency::Energy) < 2) data().SetCurrency(EnumCurrency::Energy, 20);  // hours later
    if (open == "Level_Select_Window") return click("startButton");
    if (open == "Summon_Reward_Popup") return tap({float(width_) / 2, 690});  // "tap to close"
    if (!open.empty()) return ScreenFrame::current()->closeCurrentWindow();
    auto* map = run_->scene().getInChildren<LevelMapController>();
    if (!map) return;
    // Only the first open stage is chosen. Its window is then handled by the next call, which
    // presses start.
    for (auto& marker : map->ListStageObjects())
      if (marker->StagePrefs().Status == StageOpen) return marker->m_Open->node().need<Button>().click();
  }
  // The time limit counts rounds of 0.3 seconds. Frames run inside act() come on top, so the game
  // may run longer than the limit. After more than 3 idle seconds wander() gets a turn, and the
  // condition is checked once more at the end.
  bool play(const std::function<bool()>& isOver, float seconds) {
    float idle = 0;
    for (float t = 0; t < seconds; t += 0.3f) {
      if (isOver()) return true;
      idle = act() ? 0 : idle + 0.3f;
      if (idle > 3) wander(), idle = 0;
      wait(0.3f);
    }
    return isOver();
  }
  bool learnAll() {
    // The scene is part of the condition, so the player is back in a battle and not merely done
    // with the last step.
    return play([this] { return tutorial().IsCompleteAll() && run_->sceneName() == "game"; }, 3000);
  }

  // Taps, holds and drags with two fingers, anywhere and on what is shown. Some stay down.
  void touchAnything() {
    // The numbers come from the seeded generator alone, so the same seed rolls the same touches
    // again.
    auto roll = [&](int sides) { return int(dice_() % unsigned(sides)); };
    auto somewhere = [&] { return Vec2{float(roll(width_)), float(roll(720))}; };
    if (roll(6) == 0) {
      input().key(Key::Back, true);
      run_->frame();
      input().key(Key::Back, false);
      run_->frame();
      return;
    }
    // There may be no target, if nothing is shown or the step points at nothing; then the touch
    // lands anywhere. With one, half of the touches go to it.
    Node* target = shownTarget();
    Vec2 at = target && roll(2) == 0 ? screenPlace(*target) : somewhere();
    int finger = roll(2);
    input().press(finger, at);
    // Two times in three the finger stays for two frames, otherwise for 1 to 30, up to a second,
    // which also covers buttons that react to holding.
    for (int frames = roll(3) ? 1 : roll(30); frames >= 0; frames--) run_->frame();
    // Half of the touches become drags, which release at their end. Of the others one in eight is
    // never released, so about one touch in sixteen leaves its finger down for what comes next.
    if (roll(2) == 0) drag(finger, at, somewhere());
    else if (roll(8) != 0) input().release(finger, at);
    run_->frame();
  }
  Node* shownTarget() {
    if (!tutorial().IsVisible()) return nullptr;
    return dynamic_cast<TutorialPanelController&>(*ScreenFrame::current()->screen("Tutorial_Panel")).properties().target;
  }
  void press(int finger, Vec2 at) {
    input().press(finger, at);
    run_->frame();
  }
  // The finger must already be down at the start. It moves in ten steps, one a frame, so the game
  // sees a path and not a jump, and it is lifted at the end.
  void drag(int finger, Vec2 from, Vec2 to) {
    for (int i = 1; i <= 10; i++) {
      input().move(finger, lerp(from, to, float(i) / 10));
      run_->frame();
    }
    release(finger, to);
  }
  void release(int finger, Vec2 at) {
    input().release(finger, at);
    run_->frame();
    run_->frame();
  }

 private:
  void begin() {
    // The old program must be gone before the new one is built: the assignment alone would
    // construct the second while the first still lives.
    run_.reset();
    // The seed is drawn from the player's own dice, so each restart differs but can be repeated;
    // the lowest bit is set, so it is never zero.
    run_ = std::make_unique<Runtime>(
        RuntimeOptions{.step = 1 / 30.f, .width = width_, .profile = folder_.string(), .seed = dice_() | 1u});
    setScreenSize(width_, 720);
    setLanguage(language_);
    run_->loadScene("menu");
    wait(0.3f);
  }
  void tap(Vec2 at) {
    input().press(0, at);
    run_->frame();
    input().release(0, at);
    run_->frame();
    run_->frame();
  }

  // Does the shown step as a player would, and checks on the way that its target lies on the
  // screen with nothing over it. It returns nothing because ASSERT_TRUE needs a void function.
  void follow() {
    // These hints are noted as they appear, for the test that asks hasHeard() at the end.
    for (auto* tag : {Tag::NoticeHp, Tag::NoticeNewHero, Tag::GoSkillFara, Tag::GoSkillKai, Tag::NoticeBowUpgrade})
      if (tutorial().IsVisible({tag})) heard_.insert(tag);
    auto& panel = dynamic_cast<TutorialPanelController&>(*ScreenFrame::current()->screen("Tutorial_Panel"));
    auto& shown = panel.properties();
    if (shown.type == "Talking") return tap({float(width_) / 2, 620});  // on the words themselves
    if (shown.type == "Bubble") return tap({250, 120});
    ASSERT_TRUE(shown.target) << place();
    wait(0.1f);
    // The properties are a reference to the live panel, so they may have changed during the wait.
    // The target is checked again before it is used.
    if (!shown.target || !tutorial().IsVisible()) return;  // something came between
    Vec2 at = screenPlace(*shown.target);
    EXPECT_GE(at.x, 0) << place();
    EXPECT_LE(at.x, float(width_)) << place();
    EXPECT_TRUE(at.y >= 0 && at.y <= 720) << place();
    auto touched = touchedAt(at);
    EXPECT_TRUE(!touched.empty() && touched[0]->isInside(*shown.target))
        << place() << (touched.empty() ? "" : ": " + touched[0]->name);
    if (shown.type != "PointerDrag") return tap(at);
    press(0, at);
    drag(0, at, {float(width_) * 0.6f, 380});
    wait(0.1f);
  }
  // Shoots at the nearest monster, or leaves the battle once it is over. True keeps play() from
  // calling wander(); false is given only while an end window is up and time stands still.
  bool fight(GameModeController& mode) {
    if (window() == "Victory_Window" || window() == "Lose_Window") {
      if (timeScale().isStopped()) return false;
      idle_ += 1;
      // Thirty rounds of 0.3 seconds, about 9 seconds, go by before the window is left, so a
      // tutorial step that belongs to it can show up first.
      if (idle_ < 30) return true;  // what the window shows comes first
      idle_ = 0;
      if (window() == "Lose_Window") click("_tapToContinue");
      else click("_homeButton");
      return true;
    }
    if (!mode.GameState) return true;  // between two scenes
    if (!window().empty()) return ScreenFrame::current()->closeCurrentWindow(), true;
    if (mode.GameState->CurrentState() != GameStateEnum::Start) return true;
    // The nearest is the visible monster with the smallest x.
    Combat::Actor* nearest = nullptr;
    Combat::battlefield().monsters.allies.each([&](Combat::Actor& monster) {
      if (monster.isVisible() && (!nearest || monster.position().x < nearest->position().x)) nearest = &monster;
    });
    if (!nearest) return true;
    Vec2 at = worldToScreen(nearest->centerPoint());
    // The second finger aims, which leaves finger 0 to the taps and drags of the tutorial.
    input().press(1, at);
    for (int i = 0; i < 15 && !tutorial().IsVisible(); i++) {
      // Asked anew before each frame, because the last one may have ended the battle or its scene,
      // and the reference passed in could then be dead.
      auto* still = GameModeController::Instance();
      if (!still || !still->GameState || still->GameState->CurrentState() != GameStateEnum::Start) break;
      run_->frame();
    }
    // Reached after a break as well, so the finger does not stay down when the battle ends or a
    // hint appears.
    input().release(1, at);
    run_->frame();
    return true;
  }

  std::string language_;
  int width_;
  std::mt19937 dice_;
  fs::path folder_;
  std::unique_ptr<Runtime> run_;
  int idle_ = 0;
  // The transparent comparison lets hasHeard() look up a string_view without building a string.
  std::set<std::string, std::less<>> heard_;
};

// Twelve players, one for each pair of language and width, since longer words and other
// proportions move the targets that follow() checks. At the end the gifts have brought Kai, bow
// and wall to level 4.
TEST(Tutorial, LeadsThroughTheFirstHourInEachLanguageAndWidth) {
  for (auto* language : {"English", "Spanish", "German", "Arabic"})
    for (int width : {960, 1280, 1600}) {
      SCOPED_TRACE(std::string(language) + " " + std::to_string(width));
      Newcomer player(language, width);
      ASSERT_TRUE(player.learnAll()) << player.place();
      for (auto* tag : {Tag::NoticeHp, Tag::NoticeNewHero, Tag::GoSkillFara, Tag::GoSkillKai, Tag::NoticeBowUpgrade})
        EXPECT_TRUE(player.hasHeard(tag)) << tag;
      auto* kai = player.data().HeroBagPrefs->HeroPrefs.at(0).get();
      EXPECT_EQ(kai->Name, "Kai");
      EXPECT_EQ(kai->Level, 4);
      EXPECT_EQ(player.data().BowPrefs->Level, 4);
      EXPECT_EQ(player.data().WallPrefs->Level, 4);
      EXPECT_GE(player.data().GetCurrencyValue(EnumCurrency::Gold), 1170);
    }
}

TEST(Tutorial, GoesOnWhereverTheProgramEnds) {
  for (float later : {0.f, 1.2f}) {  // before and after the step was saved
    Newcomer player;
    // The count of steps is not lowered after a crash. If the last step was lost, the player must
    // get past it again and further, so the loop cannot circle around one step.
    for (int steps = 0; !player.tutorial().IsCompleteAll();) {
      ASSERT_TRUE(player.play([&] { return player.done() > steps; }, 900)) << player.place();
      steps = player.done();
      player.wait(later);
      player.crash();
      // Only the pass that waits may demand that nothing is lost; with no wait the crash comes
      // before the save.
      if (later > 0) ASSERT_GE(player.done(), steps) << player.place();
    }
    EXPECT_GE(player.data().GetCurrencyValue(EnumCurrency::Gold), 1170);
    EXPECT_EQ(player.data().HeroBagPrefs->Count(), 1);
  }
}

TEST(Tutorial, GoesOnForWhoSendsTheOnlyHeroAway) {
  Newcomer player;
  ASSERT_TRUE(player.play([&] { return player.tutorial().IsComplete(Tag::GoStart); }, 900)) << player.place();
  int done = player.done();
  player.data().HeroBagPrefs->HeroPrefs.clear();
  // Saved by hand, because crash() drops whatever has not reached the disk. The next start must
  // give a hero back without undoing any step.
  player.data().Save();
  player.crash();
  EXPECT_EQ(player.data().HeroBagPrefs->Count(), 1);
  EXPECT_EQ(player.done(), done);
  EXPECT_TRUE(player.learnAll()) << player.place();
  EXPECT_EQ(player.data().BowPrefs->Level, 4);
}

// The gifts would lift the bow from 9 past 10 and the wall above its 10. Both must stop at 10, and
// the tutorial must still complete.
TEST(Tutorial, GivesTheCastleNoMoreLevelsThanItHasBeforeItAwakens) {
  Newcomer player;
  ASSERT_TRUE(player.play([&] { return player.tutorial().IsComplete(Tag::GoStart); }, 900)) << player.place();
  player.data().BowPrefs->Level = 9;
  player.data().WallPrefs->Level = 10;
  EXPECT_TRUE(player.learnAll()) << player.place();
  EXPECT_EQ(player.data().BowPrefs->Level, 10);
  EXPECT_EQ(player.data().WallPrefs->Level, 10);
}

TEST(Tutorial, TakesNothingFromWhoTapsOnAfterTheGifts) {
  Newcomer player;
  std::pair<const char*, const char*> gifts[] = {{Tag::GoUpgradeHero3, "_upgradeHeroButton"},
                                                 {Tag::GoUpgradeBow3, "_upgradeButton"},
                                                 {Tag::GoUpgradeWall3, "_upgradeButton"}};
  for (auto [last, button] : gifts) {
    ASSERT_TRUE(player.play([&] { return player.tutorial().IsComplete(last); }, 900)) << player.place();
    // Read once the last gift is done, so the further click on the same button is measured alone:
    // it may neither cost gold nor, by the checks at the end, add a level.
    int gold = player.data().GetCurrencyValue(EnumCurrency::Gold);
    player.click(button);
    EXPECT_EQ(player.data().GetCurrencyValue(EnumCurrency::Gold), gold) << last;
  }
  EXPECT_EQ(player.data().HeroBagPrefs->HeroPrefs.at(0)->Level, 4);
  EXPECT_EQ(player.data().BowPrefs->Level, 4);
  EXPECT_EQ(player.data().WallPrefs->Level, 4);
}

// Sliding 300 upwards off the button before letting go must cancel the gift, even after the hold
// has begun to click: Kai stays at level 1.
TEST(Tutorial, GivesNothingToWhoHoldsAGiftAndSlidesAway) {
  Newcomer player;
  ASSERT_TRUE(player.play([&] { return player.tutorial().IsVisible({Tag::GoUpgradeHero}); }, 900)) << player.place();
  Vec2 at = screenPlace(*player.shownTarget());
  player.press(0, at);
  player.wait(1);  // by now the button clicks by itself
  player.drag(0, at, at + Vec2{0, -300});
  EXPECT_EQ(player.data().HeroBagPrefs->HeroPrefs.at(0)->Level, 1);
}

// KORVANTH_TRIES=200 tries as many players.
TEST(Tutorial, IsPassedBySomebodyWhoTouchesEverythingElse) {
  const char* wanted = std::getenv("KORVANTH_TRIES");
  for (int i = 1, tries = wanted ? std::atoi(wanted) : 3; i <= tries; i++) {
    SCOPED_TRACE(i);
    // The number of the try is the seed, so the one named in a failure can be played again alone.
    Newcomer player("English", 1280, unsigned(i));
    bool learned = player.play(
        [&] {
          // play() asks this before each round, so the touches come between the player's own
          // moves. Their number follows the seed: player 3 makes three a round, player 7 none.
          for (int touches = i % 7; touches > 0; touches--) player.touchAnything();
          return player.tutorial().IsCompleteAll();
        },
        3000);
    ASSERT_TRUE(learned) << player.place();
  }
}

// The ways are: 0 a plain drag, 1 with another finger already down, 2 after holding for two
// seconds, 3 after letting go once. Fara's skill is cast by a tap alone, Kai's needs a drag onto
// the field.
TEST(Tutorial, ASkillIsLearnedByCastingItHoweverThatIsDone) {
  constexpr Vec2 field{760, 380};
  for (auto* step : {Tag::GoSkillFara, Tag::GoSkillKai}) {
    bool isTap = step == Tag::GoSkillFara;
    for (int way = 0; way < 4; way++) {
      SCOPED_TRACE(std::string(step) + " " + std::to_string(way));
      Newcomer player;
      ASSERT_TRUE(player.play([&] { return player.tutorial().IsVisible({step}); }, 900)) << player.place();
      Vec2 at = screenPlace(*player.shownTarget());
      // A step still being taught shows its hint and holds time still; both must last until the
      // cast.
      auto isTaught = [&] { return player.tutorial().IsVisible({step}) && timeScale().isStopped(); };
      if (way == 1) player.press(1, at);  // another finger came first, and is taken away again
      player.press(0, at);
      if (way == 2) player.wait(2);
      if (way == 1) player.release(1, at);
      if (way == 3) {
        player.release(0, at);
        if (!isTap) {  // a tap is no aim
          EXPECT_TRUE(isTaught());
          player.press(0, at);
        }
      }
      if (way != 3 || !isTap) player.drag(0, at, field);
      // With a second finger involved the first drag may or may not have cast. If it did not, the
      // hint must still stand and a clean second try must work.
      if (way == 1 && !player.tutorial().IsComplete(step)) {
        EXPECT_TRUE(isTaught());
        player.press(0, at);
        player.drag(0, at, field);
      }
      EXPECT_TRUE(player.tutorial().IsComplete(step));
      EXPECT_FALSE(timeScale().isStopped());
    }
  }
}

TEST(Tutorial, GoesOnHoweverTheFirstBattleEnds) {
  for (auto result : {GameStateEnum::Lose, GameStateEnum::Win}) {  // before any skill was ready
    Newcomer player;
    auto isFighting = [&] {
      auto* mode = GameModeController::Instance();
      return mode && mode->GameState && mode->GameState->CurrentState() == GameStateEnum::Start;
    };
    ASSERT_TRUE(player.play(isFighting, 60)) << player.place();
    // The result is forced while the battle runs. Winning and losing must both lead to the summon
    // step with the same 1170 gold.
    GameModeController::Instance()->GameState->Finish(result);
    ASSERT_TRUE(player.play([&] { return player.tutorial().IsVisible({Tag::GoSummon}); }, 60)) << player.place();
    EXPECT_EQ(player.data().GetCurrencyValue(EnumCurrency::Gold), 1170);
    ASSERT_TRUE(player.learnAll()) << player.place();
  }
}

TEST(Tutorial, CanBeSkippedAtOnce) {
  Newcomer player;
  ASSERT_TRUE(player.play([&] { return player.tutorial().IsVisible(); }, 10));
  // The skip button sits on the main panel and not in the current window, so click() would not
  // find it.
  ScreenFrame::current()->screen("Main_Panel")->node().need("_skipTutorial").getInChildren<Button>()->click();
  player.wait(3);
  // Skipping counts six steps as done and leaves the same 1170 gold as playing the battle, so the
  // summon step comes next.
  EXPECT_EQ(player.done(), 7 - 1);
  EXPECT_EQ(player.data().GetCurrencyValue(EnumCurrency::Gold), 1170);
  EXPECT_TRUE(player.tutorial().IsVisible({Tag::GoSummon}));
}

}  // namespace
