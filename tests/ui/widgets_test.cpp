// The game's own widgets, driven by touches where these matter.
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/platform/sound.h"
#include "engine/tree/runtime.h"
#include "game/ui/colours.h"
#include "game/ui/fill_bars.h"
#include "game/ui/my_button.h"
#include "game/ui/screen_anchors.h"
#include "game/ui/spare/screen_profiles.h"
#include "game/ui/transitions.h"
#include "game/ui/ui_button.h"
#include "game/ui/ui_tab_view.h"
#include <gtest/gtest.h>
#include <map>

namespace {
using namespace Game;

// The fixed seed makes runs alike. Whatever `part` makes hangs on the one canvas, which SetUp adds
// before each test.
struct Widgets : testing::Test {
  Runtime run{{.seed = 1}};
  Node* canvas = nullptr;
  void SetUp() override {
    canvas = &run.scene().addChild("Canvas");
    addCanvas(*canvas, 0);
  }
  // Without a `rect` of its own a node covers 0 to 100 both ways, so a touch at (50, 50) lands on
  // it. A second pair of numbers moves it: "100x100 100,0" stands right beside the first.
  Node& part(const char* name, const char* rect = "top-left 100x100") {
    auto node = std::make_unique<Node>(name);
    node->setBox(std::make_unique<Box>());
    Box::read(rect, *node->box());
    return canvas->addChild(std::move(node));
  }
  void wait(int frames) {
    while (frames-- > 0) run.frame();
  }
};

TEST_F(Widgets, ButtonsBounceAndClickEvenWhileTheGameStands) {
  Node& node = part("B");
  node.scale = {0.5f, 0.5f};
  auto& button = node.add<MyButton>();
  // Game time stands still from here on, so the bounce and the click have to run on a time that
  // the pause does not stop.
  timeScale().stop(TimeScale::Pause, true);
  wait(1);
  input().press(0, {50, 50});
  wait(20);
  // The bounce is a share of the node's own scale, not a fixed size: 0.5 * 0.95 = 0.475.
  EXPECT_NEAR(node.scale.x, 0.475f, 0.001f);
  button.interactable = false;  // also then it comes back to rest
  input().release(0, {50, 50});
  wait(20);
  EXPECT_NEAR(node.scale.x, 0.5f, 0.001f);
  EXPECT_EQ(sound().played(), std::vector<std::string>{"button_click"});
  button.interactable = true;
  button.isScale = false;
  input().press(0, {50, 50});
  wait(2);
  // Compared exactly, unlike above: without `isScale` the press must not touch the scale at all.
  EXPECT_EQ(node.scale.x, 0.5f);
  input().release(0, {50, 50});
  wait(2);
  EXPECT_EQ(sound().played().size(), 2u);
  button.isScale = true;
  input().press(0, {50, 50});  // it goes while it is held, and comes again
  wait(20);
  // The node is switched off while the finger is down, and the release comes while it is away. The
  // button must forget the press by itself, or it would come back small and still pressed.
  node.setActive(false);
  input().release(0, {50, 50});
  wait(1);
  node.setActive(true);
  wait(20);
  EXPECT_EQ(node.scale.x, 0.5f);
  EXPECT_FALSE(button.isPressed());
}

TEST_F(Widgets, AHeldButtonClicksAgainAndItsReleaseIsNoClick) {
  auto& button = part("B").add<MyButton>();
  button.repeats = true;
  int clicks = 0;
  button.clicked.add(nullptr, [&] { clicks++; });
  wait(1);
  input().press(0, {50, 50});
  // A third of a second is still an ordinary touch; the repeated clicks begin only after that, and
  // within a whole second there are at least four.
  wait(20);
  EXPECT_EQ(clicks, 0);
  wait(40);
  int held = clicks;
  EXPECT_GE(held, 4);
  input().release(0, {50, 50});
  wait(30);
  // The release after repeated clicks adds none, neither at once nor in the next 30 frames.
  EXPECT_EQ(clicks, held);
  input().press(0, {50, 50});  // a short touch is one click, as always
  wait(2);
  input().release(0, {50, 50});
  wait(60);
  EXPECT_EQ(clicks, held + 1);
  // Both orders of leaving are tried, since a button that remembers only its first or its last
  // finger would pass just one of them.
  for (bool firstLeavesFirst : {true, false}) {  // two fingers are one press, and nothing goes on after both
    clicks = 0;
    for (int finger : {0, 1}) input().press(finger, {50, 50}), wait(5);
    wait(40);
    EXPECT_GE(clicks, 2);
    input().release(firstLeavesFirst ? 0 : 1, {50, 50});
    wait(10);
    input().release(firstLeavesFirst ? 1 : 0, {50, 50});
    // One frame lets the last release arrive before the clicks are counted; from then on the
    // number must stand still.
    wait(1);
    held = clicks;
    wait(60);
    EXPECT_EQ(clicks, held);
  }
}

TEST_F(Widgets, AGreyButtonStaysGrey) {
  Node& node = part("B");
  auto& face = node.add<Image>();
  auto& button = node.add<UIButton>();
  // The button colours the picture given here, so without this line `face` would not change.
  button.m_image = Ref<Picture>(&face);
  button.SetGray(true);
  // The press is called directly, without a touch. It would darken the face, but grey goes first;
  // once grey is taken away the same call does darken it.
  button.pressed({});
  EXPECT_EQ(face.effect, ImageEffect::grey);
  button.SetGray(false);
  EXPECT_EQ(face.effect, ImageEffect::none);
  button.pressed({});
  EXPECT_EQ(face.effect, ImageEffect::dark);
}

TEST_F(Widgets, TabsShowTheirPages) {
  auto& view = part("View").add<UITabView>();
  std::vector<Node*> pages;
  std::vector<int> told;
  for (int i = 0; i < 2; i++) {
    pages.push_back(&part("Page"));
    Node& tab = part("Tab", i ? "top-left 100x100 100,0" : "top-left 100x100");
    // Tab and page belong together by their place in this list, which is the index that SetIndex
    // takes and the listener is told.
    view.m_Container.push_back({Ref<Button>(tab.add<MyButton>()), Ref<Node>(*pages.back())});
  }
  view.RegisterClickEvent([&](int index) { told.push_back(index); });
  view.SetIndex(1);
  EXPECT_FALSE(pages[0]->active());
  // Switched off by hand, so that the next SetIndex(1) shows whether it switches the page on
  // again.
  pages[1]->setActive(false);
  view.SetIndex(1);
  EXPECT_FALSE(pages[1]->active()) << "without a marker the chosen page is not switched on";
  Node& marker = part("Focus");
  view.m_focus = Ref<Node>(marker);
  view.SetIndex(1);
  EXPECT_TRUE(pages[1]->active());
  // The marker becomes a child of the chosen tab's button, so it moves along with it.
  EXPECT_EQ(marker.parent(), &view.m_Container[1].UIButton->node());
  // With two tabs both 2 and -1 lie outside; they are passed over and nobody is told. Choosing the
  // same tab again is told, hence three times 1.
  view.SetIndex(2);
  view.SetIndex(-1);
  EXPECT_EQ(told, (std::vector{1, 1, 1}));
  marker.setActive(false);
  wait(1);
  input().press(0, {50, 50});
  input().release(0, {50, 50});
  wait(3);
  EXPECT_EQ(told.back(), 0);
  EXPECT_TRUE(pages[0]->active());
  EXPECT_FALSE(pages[1]->active());
}

TEST_F(Widgets, ScreensGrowAndFade) {
  Node& node = part("Screen");
  auto& transition = node.add<ScaleTransition>();
  transition.doFade = true;
  int done = 0;
  transition.play(true, [&] { ++done; });
  EXPECT_EQ(node.scale.x, 0.25f);
  wait(15);
  // Halfway between 0.25 and 1 lies 0.625, and there the fade has come to 0.5. The tolerances
  // leave room for a frame more or less.
  EXPECT_NEAR(node.scale.x, 0.625f, 0.03f);
  EXPECT_NEAR(node.need<CanvasGroup>().alpha, 0.5f, 0.05f);
  // The second play takes the place of the first while that is still running. The sum tells them
  // apart: had both reported, `done` would be 11.
  transition.play(false, [&] { done += 10; });  // the first one never tells
  wait(40);
  EXPECT_EQ(done, 10);
  // After closing, scale and alpha are full again, so the node is not left small or invisible for
  // its next use.
  EXPECT_EQ(node.scale.x, 1);
  EXPECT_EQ(node.need<CanvasGroup>().alpha, 1);
}

TEST_F(Widgets, BarsAreNeverLessThanEmptyNorMoreThanFull) {
  Node& node = part("Bar");
  auto& bar = node.add<SpriteFillBar>();
  bar.fullFillImage = part("Full");
  bar.fillImage = part("Fill");
  bar.fullFillImage->scale.x = 2;
  auto& image = node.add<Image>();
  auto& imageBar = node.add<ImageFillBar>();
  imageBar._imgFill = Ref<Node>(node);
  wait(1);
  // Before anything is set the two kinds differ: the sprite bar reads empty, the image bar full.
  EXPECT_EQ(bar.Value(), 0);
  EXPECT_EQ(imageBar.Value(), 1);
  // Values beyond the ends are cut, 1.5 to 1 and -1 to 0, while 0.25 stays. The full picture's
  // scale of 2 does not show in the value.
  for (auto [set, value] : {std::pair{1.5f, 1.f}, {-1.f, 0.f}, {0.25f, 0.25f}}) {
    bar.SetFillBar(set);
    imageBar.SetFillBar(set);
    EXPECT_EQ(bar.Value(), value);
    EXPECT_EQ(image.fill, value);
  }
}

TEST_F(Widgets, AnchorsAndProfilesFollowTheShapeOfTheScreen) {
  Node& view = run.scene().addChild("View");
  view.add<Camera>().size = 5;
  view.position = {1, 0};
  auto made = std::make_unique<Node>("Corner");
  Node& corner = run.scene().addChild(std::move(made));
  auto& anchor = corner.add<AnchorMultiResolution>();
  anchor.anchor = AnchorMultiResolution::TopRight;
  anchor.setAnchor();
  // Half the height is 5, so on a 16:9 screen half the width is 5 * 16 / 9 = 8.8889. With the
  // camera at x = 1 that would be 9.8889, but the corner is set to one decimal, 9.9. getAnchor
  // below gives the unrounded number and leaves out the camera's place.
  EXPECT_NEAR(corner.worldPosition().x, 9.9f, 0.001f);
  EXPECT_NEAR(corner.worldPosition().y, 5, 0.001f);
  EXPECT_NEAR(anchor.getAnchor(AnchorMultiResolution::CenterLeft).x, -8.8889f, 0.001f);

  Framework::UI::TransformScaleProfile scales;
  Framework::UI::ScaleProfile narrow, wide;
  narrow.aspectRatio = 1.5f, wide.aspectRatio = 2;
  scales.profiles = {narrow, wide};
  // 1920 / 1080 is 1.778: 0.222 away from 2, but 0.278 from 1.5. At 1.75 both are 0.25 away, and
  // the order in the list decides.
  EXPECT_EQ(scales.FindClosestScreenSize(1920 / 1080.f).aspectRatio, 2);
  EXPECT_EQ(scales.FindClosestScreenSize(1.75f).aspectRatio, 1.5f) << "the earlier one of two equally near";
}

TEST(Gallery, ShowsEverythingWithoutComplaint) {
  Runtime run{{.seed = 1}};
  // What earlier tests logged must not count, since the end of this one asks for a log without
  // warnings.
  clearRecentLog();
  run.loadScene("gallery");
  for (int i = 0; i < 5; i++) run.frame();
  Node& screen = ScreenFrame::current()->currentWindow()->node();
  for (auto* tab : {"TabLists", "TabFigures", "TabEffects", "Say"}) {
    Vec2 at = screenPlace(screen.need(tab));
    // For the last touch the page is changed first, and the frame after it lets the page come up
    // before the finger goes down.
    if (std::string(tab) == "Say") screen.need("TabWidgets").need<Button>().click();
    run.frame();
    input().press(0, at);
    input().release(0, at);
    for (int i = 0; i < 3; i++) run.frame();
  }
  EXPECT_EQ(ScreenFrame::current()->currentWindow()->screenId(), "Gallery_Popup");
  // The text after the check is put together only when it fails, and then the log has a first
  // entry.
  EXPECT_TRUE(recentLog(LogLevel::Warning).empty()) << recentLog(LogLevel::Warning).front();
}

TEST(Lists, MakeRowsOnlyForWhatIsInView) {
  Runtime run{{.seed = 1}};
  run.loadScene("gallery");
  for (int i = 0; i < 3; i++) run.frame();
  Node& screen = ScreenFrame::current()->currentWindow()->node();
  screen.need("PageLists").setActive(true);
  auto& list = *screen.getInChildren<TileList>();
  auto& scroll = list.need<ScrollView>();
  // Remembers for each row node the entry it was last filled with, so its size is the number of
  // different rows ever made.
  std::map<Node*, std::size_t> shown;
  int filled = 0;
  list.setCount(1000, [&](Node& row, std::size_t entry) {
    shown[&row] = entry;
    ++filled;
  });
  // Every row in view must still carry the entry it was last filled with and stand within 600 of
  // the list, and `middle` must be among them.
  auto check = [&](std::size_t middle) {
    bool found = false;
    list.eachVisible([&](Node& row, std::size_t entry) {
      EXPECT_EQ(shown[&row], entry);
      Vec2 at = screenPlace(row);
      EXPECT_NEAR(at.y, screenPlace(list.node()).y, 600) << entry;
      found |= entry == middle;
    });
    EXPECT_TRUE(found) << middle;
  };
  run.frame();
  check(0);
  std::size_t rows = shown.size();
  EXPECT_LT(rows, 100u);
  for (int i = 0; i < 200; i++) {  // about half a row a frame
    scroll.position.y += 50;
    run.frame();
  }
  // 200 steps of 50 make 10000. Rows are 100 high with seven entries each, so entry 100 * 7 = 700
  // begins the row at that place.
  check(std::size_t(scroll.position.y / 100) * 7);
  // Scrolling may add two rows of seven at most; the others must come from those that left the
  // view.
  EXPECT_LE(shown.size(), rows + 14) << "rows are used again";
  EXPECT_LT(filled, 1000);
  list.scrollToEntry(999, 0);
  run.frame();
  check(999);
  // The list was at its end; with three entries it has to return to the top, and the fill function
  // given here replaces the earlier one.
  list.setCount(3, [&](Node& row, std::size_t entry) { shown[&row] = entry; });
  run.frame();
  run.frame();
  check(2);
  EXPECT_EQ(scroll.position.y, 0);
  // An empty list must not ask for any row, and those it had must be gone.
  list.setCount(0, [](Node&, std::size_t) { FAIL(); });
  run.frame();
  EXPECT_EQ(list.itemList->childCount(), 0u);
}

TEST(Colours, HaveNames) {
  EXPECT_EQ(Colours::HEX(ColorName::Amber), "#FFC007FF");
  EXPECT_EQ(Colours::HEX(ColorName::Lime), "#00FF00FF");
  EXPECT_EQ(Colours::RGB32(ColorName::Brown), (Color32{120, 85, 72, 255}));
  // Three colours make two stretches, so 0.75 is the middle of the second, from white back to
  // black: 0.5.
  Color middle = ColorExtensions::Lerp({Colours::BLACK, Colours::WHITE, Colours::BLACK}, 0.75f);
  EXPECT_FLOAT_EQ(middle.r, 0.5f);
}

}  // namespace
