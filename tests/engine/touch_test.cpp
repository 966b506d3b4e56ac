// Who gets a touch, and what controls make of it.
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/tree/runtime.h"
#include "engine/ui/ui.h"
#include <gtest/gtest.h>

namespace {
using namespace engine;

// Feeds touches into the global input and runs a frame after each step, so a tap takes two frames:
// one for the press and one for the release. The tests that count frames between taps depend on
// that.
struct Touches : testing::Test {
  Runtime run;
  Node* canvas = nullptr;
  void SetUp() override {
    canvas = &run.scene().addChild("Canvas");
    addCanvas(*canvas, 0);
  }
  // Gives the node its box before the parent takes ownership of it. A rect names place, size and
  // offset: "top-left 100x100 300,0" is hit at x = 350.
  static Node& part(Node& parent, const char* name, const char* rect) {
    auto node = std::make_unique<Node>(name);
    node->setBox(std::make_unique<Box>());
    Box::read(rect, *node->box());
    return parent.addChild(std::move(node));
  }
  // The counter is held by reference and must outlive the button. It is added as the first
  // handler, so handlers that a test adds later find the click already counted.
  static Button& button(Node& parent, const char* name, const char* rect, int& clicks) {
    auto& made = part(parent, name, rect).add<Button>();
    made.clicked.add(&made, [&clicks] { ++clicks; });
    return made;
  }
  // Marks the screen as changed just now. Taps that follow too soon may have been meant for what
  // was there before, and several tests below check that these are ignored.
  static void hasNews(Node& screen) { screen.box()->news = engine::clock().unscaledNow; }
  void press(Vec2 at) {
    input().press(0, at);
    run.frame();
  }
  void move(Vec2 at) {
    input().move(0, at);
    run.frame();
  }
  void release(Vec2 at) {
    input().release(0, at);
    run.frame();
  }
  void tap(Vec2 at) {
    press(at);
    release(at);
  }
};

TEST_F(Touches, GoToTheTopmostThatTakesThem) {
  int below = 0, above = 0, off = 0;
  Node& screen = part(*canvas, "Screen", "fill");
  button(screen, "Below", "top-left 200x100", below);
  // Later children lie on top: at (50, 50) both buttons overlap and this one wins, while (150, 50)
  // is on the lower one alone.
  auto& top = button(screen, "Above", "top-left 100x100", above);
  Node& picture = part(screen, "Picture", "fill");
  picture.add<Image>();  // full-screen, and takes no touches
  run.frame();
  tap({50, 50});
  tap({150, 50});
  EXPECT_EQ(above, 1);
  EXPECT_EQ(below, 1);
  EXPECT_TRUE(isPointerOverUi({50, 50}));
  EXPECT_FALSE(isPointerOverUi({600, 600}));

  top.interactable = false;  // still in the way
  tap({50, 50});
  EXPECT_EQ(above + below, 2);
  top.interactable = true;
  // Now the picture takes touches, and being the last child it covers both buttons.
  picture.need<Image>().touch = true;
  tap({50, 50});
  EXPECT_EQ(above + below, 2);

  // Lifted, the button comes before the picture without changing its place among the children;
  // restoreLift puts it back below.
  liftAbove(top.node(), 101);
  tap({50, 50});
  EXPECT_EQ(above, 2);
  restoreLift(top.node());
  tap({50, 50});
  EXPECT_EQ(above, 2);
  picture.destroy();
  run.frame();
  auto& group = top.node().add<CanvasGroup>();
  // Unlike a button that is not interactable, a group without input lets the touch through: the
  // tap lands on Below, whose count goes from 1 to 2.
  group.input = false;
  tap({50, 50});
  EXPECT_EQ(above, 2);
  EXPECT_EQ(below, 2);
  (void)off;
}

TEST_F(Touches, ClickNeedsThePressAndTheReleaseOnTheButton) {
  int clicks = 0;
  auto& b = button(*canvas, "B", "top-left 100x100", clicks);
  part(b.node(), "Face", "fill").add<NineSlice>();  // a touched face means its button
  run.frame();
  press({50, 50});
  EXPECT_TRUE(b.isPressed());
  // Neither half is enough: first the press is on the button and the release outside, then the
  // other way round.
  move({300, 300});
  release({300, 300});
  press({300, 300});
  release({50, 50});
  EXPECT_EQ(clicks, 0);
  // Leaving the button and coming back within one press still counts.
  press({50, 50});
  move({300, 300});
  move({60, 60});
  release({60, 60});
  EXPECT_EQ(clicks, 1);
  // Released 7 beyond the right edge at 100, which is still close enough.
  press({96, 50});
  release({107, 61});
  EXPECT_EQ(clicks, 2) << "thumbs roll, and buttons shrink below them";
  press({50, 50});
  // A lost touch ends the press without a click, but the button stays selected until a tap goes
  // elsewhere.
  input().lose(0);
  run.frame();
  EXPECT_EQ(clicks, 2) << "another program came: nobody let go";
  EXPECT_EQ(selectedNode(), &b.node());
  tap({600, 600});
  EXPECT_EQ(selectedNode(), nullptr);
}

TEST_F(Touches, AButtonMayDestroyItself) {
  clearRecentLog();
  int clicks = 0;
  auto& b = button(*canvas, "B", "top-left 100x100", clicks);
  // Destroys the node from within its own click signal. The second tap must then find nothing to
  // hit.
  b.clicked.add(nullptr, [&b] { b.node().destroy(); });
  run.frame();
  tap({50, 50});
  tap({50, 50});
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(canvas->childCount(), 0u);

  // Here the button goes while a finger holds it, so the later release must not reach for it. Any
  // error logged since the start of the test fails it.
  Node& gone = part(*canvas, "Gone", "top-left 100x100");  // between press and release
  gone.add<Button>();
  run.frame();
  press({50, 50});
  gone.destroy();
  run.frame();
  release({50, 50});
  EXPECT_TRUE(recentLog(LogLevel::Error).empty());
}

TEST_F(Touches, AListTakesOverTheDragAndGlides) {
  int clicks = 0;
  Node& view = part(*canvas, "View", "top-left 200x200");
  auto& scroll = view.add<ScrollView>();
  Node& list = part(view, "List", "top *x1000");
  button(list, "Row", "top 200x100", clicks);
  run.frame();
  // A list of 1000 in a view of 200 leaves 800 to scroll.
  EXPECT_EQ(scroll.farthest(), (Vec2{0, 800}));
  press({100, 50});
  move({100, 48});
  release({100, 48});
  EXPECT_EQ(clicks, 1) << "a trembling finger is a tap";
  // This press also starts on the row, but the finger travels 70: the list takes the touch over
  // and the row gets no click.
  press({100, 90});
  for (float y = 80; y >= 20; y -= 10) move({100, y});
  release({100, 20});
  EXPECT_EQ(clicks, 1);
  float left = scroll.position.y;
  EXPECT_GT(left, 40);
  // Nobody touches it now, so any further way is the glide.
  for (int i = 0; i < 10; i++) run.frame();
  EXPECT_GT(scroll.position.y, left);
  // The list itself reaches down to 1000, but the view ends at 200.
  EXPECT_FALSE(isPointerOverUi({100, 250})) << "what is cut off cannot be touched";
  // Positions set by code are held within the range: 5000 becomes 800. A finger may pull beyond
  // it, as the next steps show, until it lets go.
  scroll.scrollTo({0, 5000});
  EXPECT_EQ(scroll.position.y, 800);
  press({100, 100});
  move({100, 80});
  move({100, 0});
  EXPECT_GT(scroll.position.y, 800);
  release({100, 0});
  for (int i = 0; i < 120; i++) run.frame();
  EXPECT_EQ(scroll.position.y, 800) << "pulled too far, it comes back";
  // The first turn, over the list, takes it from 800 to 740. The second is made outside the view
  // and must change nothing, so 740 holds for both.
  for (Vec2 place : {Vec2{100, 100}, Vec2{600, 600}}) {
    input().move(0, place);
    input().turnWheel({0, -60});
    for (int i = 0; i < 120; i++) run.frame();
    EXPECT_NEAR(scroll.position.y, 740, 4) << "the wheel turns the list below the pointer";
  }
}

TEST_F(Touches, AListFollowsTheFingerThatCameFirst) {
  int clicks = 0;
  Node& view = part(*canvas, "View", "top-left 200x200");
  auto& scroll = view.add<ScrollView>();
  button(part(view, "List", "top *x1000"), "Row", "top 200x1000", clicks);
  run.frame();
  // The second finger makes the same move while the first is still down. Each travels 100, of
  // which 20 pass before the drag begins, so 80 is the way of one finger; had both counted, it
  // would be more.
  for (int finger : {0, 1}) {
    input().press(finger, {100, 190});
    run.frame();
    for (float y = 180; y >= 90; y -= 10) {
      input().move(finger, {100, y});
      run.frame();
    }
  }
  EXPECT_EQ(scroll.position.y, 80) << "the first 20 are not yet a drag";
  for (int finger : {0, 1}) input().release(finger, {100, 90});
  run.frame();
  EXPECT_EQ(clicks, 0) << "nor does the second one press what it moved with";
}

TEST_F(Touches, AFlickMovesTheListAndTheTouchThatStopsItTapsNothing) {
  int clicks = 0;
  Node& view = part(*canvas, "View", "top-left 200x200");
  auto& scroll = view.add<ScrollView>();
  button(part(view, "List", "top *x3000"), "Row", "top 200x3000", clicks);
  run.frame();
  press({100, 150});
  // Goes straight to the input without a frame, so this move and the release are handled in the
  // same frame.
  input().move(0, {100, 120});  // over within two frames
  release({100, 110});
  for (int i = 0; i < 5; i++) run.frame();
  EXPECT_GT(scroll.position.y, 100);
  // This touch catches the gliding list. It belongs to the list, so its release is no click on the
  // row beneath; the next tap, on a list at rest, is.
  press({100, 100});
  float stopped = scroll.position.y;
  release({100, 100});
  run.frame();
  EXPECT_EQ(scroll.position.y, stopped);
  EXPECT_EQ(clicks, 0);
  tap({100, 100});
  EXPECT_EQ(clicks, 1);
}

TEST_F(Touches, AHastySecondTapIsForTheScreenOfTheFirst) {
  int opened = 0, bought = 0, closed = 0;
  Node &window = part(*canvas, "Window", "fill"), &popup = part(*canvas, "Popup", "fill");
  popup.setActive(false);
  button(window, "Open", "top-left 100x100", opened).clicked.add(nullptr, [&] {
    // The first click leaves the popup closed and the second opens it, so a quick double tap on
    // Open itself has to count twice.
    popup.setActive(opened == 2);
    hasNews(popup);
  });
  auto& list = part(popup, "Goods", "top-left 100x100").add<ScrollView>();
  // Lies at the same place as Open, so whoever goes on tapping there would buy without having
  // looked.
  button(part(list.node(), "List", "top *x900"), "Buy", "top 100x900", bought).isCostly = true;
  button(popup, "Close", "top-left 100x100 200,0", closed).clicked.add(nullptr, [&] { popup.setActive(false); });
  run.frame();
  tap({50, 50});
  tap({40, 60});
  EXPECT_EQ(opened, 2) << "one button may be tapped fast";
  tap({50, 50});
  // With the two frames of the tap itself, one tap every 14 frames. As long as the drumming goes
  // on, none of them buys.
  for (int taps = 0; taps < 20; taps++) {  // and drums on
    for (int i = 0; i < 12; i++) run.frame();
    tap({50, 50});
  }
  EXPECT_EQ(bought, 0);
  press({50, 90});
  move({50, 50});
  release({50, 20});
  EXPECT_GT(list.position.y, 0) << "but a list is moved at once";
  // 200 to the right of the earlier taps, so it is heard without any wait.
  tap({250, 50});
  EXPECT_EQ(closed, 1) << "and who goes elsewhere has looked";
  // After the rest the popup is opened without fresh news, and the same spot buys.
  for (int i = 0; i < 40; i++) run.frame();
  popup.setActive(true);
  tap({50, 50});
  EXPECT_EQ(bought, 1);
}

TEST_F(Touches, WhoTapsTwiceToCloseMeansNothingThatLiesBelow) {
  int below = 0, closed = 0;
  Node &window = part(*canvas, "Window", "fill"), &popup = part(*canvas, "Popup", "fill");
  button(window, "Next", "fill", below);
  button(popup, "Close", "fill", closed).clicked.add(nullptr, [&] { popup.setActive(false); });
  for (int i = 0; i < 60; i++) run.frame();
  // The first tap closes the popup, and the next two land on the button that was hidden below it,
  // too early to be meant for it.
  for (int apart : {4, 10, 10}) {
    tap({50, 50});
    for (int i = 0; i < apart; i++) run.frame();
  }
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(below, 0);
  // Together with the 10 frames after the last tap this makes a pause of 22, long enough for the
  // tap to count.
  for (int i = 0; i < 12; i++) run.frame();
  tap({50, 50});
  EXPECT_EQ(below, 1) << "a calm tap is heard, and so is one elsewhere";
  popup.setActive(true);
  for (int i = 0; i < 60; i++) run.frame();
  tap({50, 50});
  // Follows the closing tap at once, but 200 further right, and is therefore heard.
  tap({250, 50});
  EXPECT_EQ(below, 2);
}

TEST_F(Touches, WhoMeansEachTapIsHeardByOneTalkAfterTheOther) {
  // At 18 frames apart each tap is heard. At 16 one of three is dropped, and at 12 only 4 of 12
  // get through: a drummer is slowed down but not shut out.
  struct {
    int frames;  // from one tap to the next
    int taps, heard;
  } cases[] = {{18, 3, 3}, {16, 3, 2}, {12, 12, 4}};  // the last one drums
  for (auto& c : cases) {
    SCOPED_TRACE(c.frames);
    int heard = 0;
    Node& talk = part(*canvas, "Talk", "fill");
    button(talk, "Next", "fill", heard).clicked.add(nullptr, [&] { hasNews(talk); });
    for (int i = 0; i < 60; i++) run.frame();
    for (int taps = 0; taps < c.taps; taps++) {
      tap({50, 50});
      // Starts at 2 because the tap has already used two frames, so that c.frames is the full
      // distance from tap to tap.
      for (int i = 2; i < c.frames; i++) run.frame();
    }
    EXPECT_EQ(heard, c.heard);
    talk.destroy();
  }
}

TEST_F(Touches, WhoHasLookedAtHisPrizeBuysAgainAtOnceAndADrummerDoesNot) {
  int bought = 0, others = 0, closed = 0;
  Node &shop = part(*canvas, "Shop", "fill"), &prize = part(*canvas, "Prize", "fill");
  prize.setActive(false);
  auto& buy = button(shop, "Buy", "top-left 100x100", bought);
  // Both buttons of the shop become costly.
  buy.isCostly = button(shop, "Other", "top-left 100x100 300,0", others).isCostly = true;
  buy.clicked.add(nullptr, [&] {
    prize.setActive(true);
    hasNews(prize);
  });
  button(prize, "Close", "fill", closed).clicked.add(nullptr, [&] { prize.setActive(false); });
  // Waits the given number of frames and then taps, at x = 50 on Buy or at 350 on Other. While the
  // prize is open, either one closes it.
  auto tapAfter = [&](int frames, float x = 50) {
    for (int i = 0; i < frames; i++) run.frame();
    tap({x, 50});
  };
  // A round is one purchase and one tap that closes the prize after a good look at it. After that,
  // 24 frames are enough to buy again.
  for (int i = 0; i < 3; i++) {
    tapAfter(24);
    tapAfter(60);
  }
  EXPECT_EQ(bought, 3);
  // Only 20 frames after closing, against the 24 that were enough above.
  tapAfter(20);
  EXPECT_EQ(bought, 3) << "two calm taps to close are no purchase";
  tapAfter(60);
  tapAfter(60);
  for (int taps = 0; taps < 3; taps++) tapAfter(15);
  EXPECT_EQ(bought, 4) << "nor are more that come quickly";
  tapAfter(60);
  // The first of these may close the prize, but the rest keep coming too fast to buy: 5 purchases,
  // 5 closings.
  for (int taps = 0; taps < 20; taps++) tapAfter(20);
  EXPECT_EQ(bought, 5);
  EXPECT_EQ(closed, 5);

  tapAfter(60);
  // Closes the prize with a tap at the place where Other lies beneath. The quick ones after it
  // must not reach Other; the one after a rest of 60 does.
  tapAfter(60, 350);
  for (int taps = 0; taps < 3; taps++) tapAfter(20, 350);
  EXPECT_EQ(closed, 6);
  EXPECT_EQ(others, 0) << "it lay below the prize";
  tapAfter(60, 350);
  EXPECT_EQ(others, 1);
}

TEST_F(Touches, WhoTapsCalmlyIsHeardByCostlyButtonsAndADrummerIsNot) {
  // The limit is a time and not a number of frames: 32 at 60 a second and 16 at 30 are both about
  // 0.53 seconds and are heard, while 22 and 11 are both about 0.37 and are not.
  struct {
    float pictures;  // a second
    int apart;       // from one tap to the next
    bool isHeard;
  } cases[] = {{60, 32, true}, {30, 16, true}, {60, 22, false}, {30, 11, false}};
  for (auto& c : cases) {
    SCOPED_TRACE(std::to_string(c.apart) + " of " + std::to_string(int(c.pictures)));
    Runtime game({.step = 1 / c.pictures});
    Node& screen = game.scene().addChild("Canvas");
    addCanvas(screen, 0);
    Node& shop = part(screen, "Shop", "fill");
    int paid = 0;
    auto& buy = button(shop, "Buy", "fill", paid);
    buy.isCostly = true;
    buy.clicked.add(nullptr, [&] { hasNews(shop); });
    game.frame();
    for (int taps = 0; taps < 9; taps++) {
      input().press(0, {50, 50});
      game.frame();
      input().release(0, {50, 50});
      // Starts at 1 for the frame of the press; the first round of this loop handles the release.
      for (int i = 1; i < c.apart; i++) game.frame();
    }
    // Even a drummer's first tap pays. The other 8 do not.
    EXPECT_EQ(paid, c.isHeard ? 9 : 1);
  }
}

TEST_F(Touches, ASlowSecondTapBuysNothingThatTheFirstHasBrought) {
  int opened = 0, bought = 0;
  Node &map = part(*canvas, "Map", "fill"), &shop = part(*canvas, "Shop", "fill");
  shop.setActive(false);
  button(map, "Open", "fill", opened).clicked.add(nullptr, [&] {
    shop.setActive(true);
    hasNews(shop);
  });
  button(shop, "Buy", "fill", bought).isCostly = true;
  // It is the press that counts: held for 36 frames, the tap after a rest of 20 ends long after
  // the shop has opened, yet buys nothing. Only the one that begins after 40 does.
  for (int rest : {1, 20, 40}) {
    for (int i = 0; i < rest; i++) run.frame();
    press({50, 50});
    for (int i = 0; i < 36; i++) run.frame();
    release({50, 50});
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(bought, rest == 40);
  }
}

TEST_F(Touches, WhoHoldsOnOrDrumsWithTwoThumbsPaysNoNewPrice) {
  int paid = 0, other = 0;
  Node& shop = part(*canvas, "Shop", "fill");
  auto& up = button(shop, "Upgrade", "top-left 100x100", paid);
  up.isCostly = true;
  button(shop, "Other", "top-left 100x100 300,0", other);
  auto asksMore = [&] { hasNews(shop); };
  run.frame();
  press({50, 50});
  for (int i = 0; i < 40; i++) run.frame();
  // The price changes under the resting thumb. The press is dropped with the next frame, so
  // neither its release nor a tap right after it pays.
  asksMore();
  run.frame();
  EXPECT_FALSE(up.isPressed());
  release({50, 50});
  tap({50, 50});
  EXPECT_EQ(paid, 0);
  for (int i = 0; i < 30; i++) run.frame();
  tap({50, 50});
  EXPECT_EQ(paid, 1) << "the thumb has rested";
  tap({350, 50});
  asksMore();
  // The two thumbs take turns every 11 frames, so each button is tapped every 22. The costly one
  // stays silent throughout, while the plain one hears nearly all of its taps.
  for (int taps = 1; taps < 30; taps++) {
    tap({350, 50});
    for (int i = 0; i < 9; i++) run.frame();
    tap({50, 50});
    for (int i = 0; i < 9; i++) run.frame();
  }
  EXPECT_EQ(paid, 1);
  EXPECT_GT(other, 25) << "who goes on is heard";
}

TEST_F(Touches, SlidersTogglesAndInputsTellWhatThePlayerDid) {
  auto& slider = part(*canvas, "Slider", "top-left 200x40").add<Slider>();
  auto& toggle = part(*canvas, "Toggle", "top-left 72x44 300,0").add<Toggle>();
  auto& field = part(*canvas, "Input", "top-left 200x44 0,100").add<Input>();
  field.limit = 5;
  std::vector<float> told;
  slider.changed.add(nullptr, [&](float v) { told.push_back(v); });
  run.frame();
  slider.value = 0.9f;  // set by code: nobody is told
  press({5, 20});       // where the left half of the knob lies at 0
  move({100, 20});
  release({100, 20});
  // The press jumps to 0 and the move goes to the middle. The 0.9 set by code is missing, and the
  // release tells nothing new.
  EXPECT_EQ(told, (std::vector{0.f, 0.5f}));
  press({100, 20});
  // A slider has no dead stretch at the start of a drag, unlike a list.
  move({104, 20});  // as little as that
  release({104, 20});
  EXPECT_GT(slider.value, 0.5f);
  tap({320, 20});
  EXPECT_TRUE(toggle.value);
  // No field has the focus yet, so this goes nowhere.
  input().type("lost");
  run.frame();
  tap({100, 120});
  EXPECT_TRUE(field.hasFocus());
  // Six letters for a limit of 5: the "?" is left out. The limit counts letters and not bytes, as
  // "ü" alone takes two, and Backspace below removes it whole.
  input().type("Lüge!?");
  run.frame();
  EXPECT_EQ(field.text, "Lüge!");
  for (int i = 0; i < 4; i++) {
    input().key(Key::Backspace, true);
    run.frame();
    input().key(Key::Backspace, false);
    run.frame();
  }
  EXPECT_EQ(field.text, "L");
}

TEST_F(Touches, ATextIsMendedWhereItsCursorStands) {
  auto& field = part(*canvas, "Input", "top-left 300x44").add<Input>();
  field.limit = 8;
  // Presses and lets go of one key after the other, with a frame for each, so that every stroke is
  // seen singly.
  auto hit = [&](std::initializer_list<Key> keys) {
    for (Key key : keys) {
      input().key(key, true);
      run.frame();
      input().key(key, false);
      run.frame();
    }
  };
  auto type = [&](const char* text) {
    input().type(text);
    run.frame();
  };
  using enum Key;
  run.frame();
  tap({150, 20});
  type("Wrn");
  hit({Left});
  type("é");
  EXPECT_EQ(field.text, "Wrén");
  // The cursor goes from behind "é" to behind "W". Backspace takes the "W" and Delete the "r",
  // which leaves "én", and "K" is put in front of it.
  hit({Left, Left, Backspace, Delete, Home});
  type("K");
  hit({End, Right});
  type("nothing");
  // "Kén" leaves room for 5 of the 8 letters, so "nothing" loses its last two.
  EXPECT_EQ(field.text, "Kénnothi") << "what has no room is left out";
  // At either end there is nothing to delete in that direction, and the text stays as it is.
  hit({Home, Backspace, End, Delete});
  EXPECT_EQ(field.text, "Kénnothi");
  run.draw();
  tap({14, 20});
  hit({Delete});
  EXPECT_EQ(field.text, "énnothi") << "a tap moves it";
  // Left gives up the selection, so Backspace takes one letter and not the whole text.
  hit({All, Left, End, Backspace});
  EXPECT_EQ(field.text, "énnoth");
  hit({All});
  type("Wren");
  EXPECT_EQ(field.text, "Wren") << "what is typed takes the place of all";
  hit({All, Delete});
  type("سلم");
  run.draw();
  // After typing, the cursor is at the end, which in Arabic is the far left, so Left changes
  // nothing. Right goes back over one letter, and the new one lands before the last.
  hit({Left, Right});
  type("ا");
  EXPECT_EQ(field.text, "سلام") << "to the right is back in Arabic";
}

}  // namespace
