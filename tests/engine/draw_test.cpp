// Pictures, the painter, cameras and what is in view. Pixels are looked at in the pictures that the game saves.
#include "engine/drawing/batch.h"
#include "engine/globals/random.h"
#include "engine/tree/camera.h"
#include "engine/tree/runtime.h"
#include "engine/window/window.h"
#include <GLES3/gl3.h>
#include <filesystem>
#include <gtest/gtest.h>
#include <png.h>
#include <unistd.h>

namespace {
using namespace engine;

// Draws with whatever function a test gives it. The bounds are set apart from the drawing, so a
// test that asks what is in view has to fill in covers itself.
class Drawing : public Component {
 public:
  std::function<void(Painter&)> how;
  Rect covers;
  void draw(Painter& painter) override {
    // Without a function it draws nothing, so a test can silence a drawing by setting how to
    // nullptr.
    if (how) how(painter);
  }
  std::optional<Rect> bounds() const override { return covers; }
};

struct Picture {
  int wide = 0, high = 0;
  std::vector<std::uint32_t> pixels;
  // Red is the lowest byte of a pixel here and the highest in the number that hex takes, so red
  // and blue change places. Solid red is 0xff0000ff in memory and becomes 0xff0000, thus
  // "#FF0000". The cut to seven characters drops the opacity. The place must lie within the
  // picture.
  std::string at(int x, int y) const {
    std::uint32_t p = pixels[std::size_t(y * wide + x)];
    return Color::hex((p & 255) << 16 | (p & 0xff00) | (p >> 16 & 255)).write().substr(0, 7);
  }
};

// Parts of colours that anybody could see: other places in the textures round otherwise.
int differing(const Picture& a, const Picture& b) {
  // Pictures of different sizes begin with a count of one, so they can never pass as equal, even
  // when one of them is empty.
  int count = a.pixels.size() == b.pixels.size() ? 0 : 1;
  for (std::size_t i = 0; i < std::min(a.pixels.size(), b.pixels.size()) * 4; i++) {
    auto part = [&](const Picture& p) { return int(p.pixels[i / 4] >> (i % 4 * 8) & 255); };
    // Each pixel has four parts of one byte, picked by i / 4 and i % 4. A part counts when it is
    // off by 7 or more of 255; smaller differences come from rounding.
    count += std::abs(part(a) - part(b)) > 6;
  }
  return count;
}

struct DrawTest : testing::Test {
  Runtime run{{.seed = 1}};
  std::string folder = testing::TempDir() + "korvanth_draw_" + std::to_string(getpid()) + "/";
  // The log outlives a test, and several tests count its messages, so each one begins with an
  // empty log.
  void SetUp() override { clearRecentLog(); }
  void TearDown() override { std::filesystem::remove_all(folder); }

  // Every drawing gets an object of its own, so tests can place, hide or layer it by
  // drawing.node() without touching the others.
  Drawing& add(Node& parent, std::function<void(Painter&)> how) {
    auto& drawing = parent.addChild().add<Drawing>();
    drawing.how = std::move(how);
    return drawing;
  }
  // A square around its object's place. A unit of the world is 72 pixels at 1280 x 720, so the
  // usual side covers one unit: at {2, 1} its middle is 640 + 144 = 784 across and 360 - 72 = 288
  // down, as y grows upwards in the world and downwards in the picture.
  Drawing& area(Vec2 place, const char* colour, float side = 72) {
    Color paint;
    Color::read(colour, paint);
    // Side and colour are captured by value, because the function is called long after this one
    // has returned.
    auto& drawing = add(run.scene(), [=](Painter& p) { p.plain({-side / 2, -side / 2, side, side}, {.color = paint}); });
    drawing.covers = {-side / 2, -side / 2, side, side};
    drawing.node().position = place;
    return drawing;
  }
  // Takes the way the game takes to save a picture and reads the file back. If saving fails the
  // picture stays empty, with a width of 0, so look at its size before its pixels where that may
  // happen.
  Picture shot() {
    Picture picture;
    if (!savePicture(folder + "shot.png")) return picture;
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    EXPECT_TRUE(png_image_begin_read_from_file(&image, (folder + "shot.png").c_str()));
    // The format is set between the two steps of reading: the first fills in what the file has,
    // the second converts to what is asked for. Four bytes for a pixel is what the 32-bit numbers
    // of Picture need.
    image.format = PNG_FORMAT_RGBA;
    picture.wide = int(image.width), picture.high = int(image.height);
    picture.pixels.resize(image.width * image.height);
    // A row stride of 0 tells libpng that the rows follow each other without gaps, which at()
    // relies on when it computes y * wide + x.
    png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr);
    return picture;
  }
};

TEST_F(DrawTest, PicturesAreKnownWithoutAWindow) {
  struct Case {
    const char *name, *found;
    Vec2 size, anchor;
  };
  const Case cases[] = {
      {"fields/battle/forest", "fields/battle/forest", {1600, 720}, {0, 0}},
      {"projectile/arrow_lv_3", "projectile/arrow_lv_3", {184, 64}, {114, 32}},
      {"arrow_lv_3", "projectile/arrow_lv_3", {184, 64}, {114, 32}},                  // only one atlas has it
      {"base_item/base_item_Epic", "base_item/base_item_epic", {96, 100}, {48, 50}},  // another name
      {"ui/hand", "ui/hand", {92, 112}, {43, 6}},
      {"effects/hit/6", "effects/hit/6", {120, 110}, {60, 53}},
      {"figures/Kai/set 1/torso.paint", "figures/Kai/set 1/torso.paint", {56, 60}, {28, 44}},
  };
  for (auto& c : cases) {
    // A name may be full, may lack its atlas if only one atlas has it, or may be an alias.
    // Whichever was asked for, write() gives the full name of the picture that was found.
    Sprite sprite = Sprite::find(c.name);
    EXPECT_EQ(sprite.write(), c.found);
    EXPECT_EQ(sprite.size(), c.size) << c.name;
    EXPECT_EQ(sprite.anchor(), c.anchor) << c.name;
  }
  // This has to come before the misses below, one of which is meant to be logged.
  EXPECT_TRUE(recentLog().empty());
  Sprite sprite = Sprite::find("ui/hand");
  for (const char* name : {"", "ui/", "ui/hands", "icon_0", "torso.paint"})
    EXPECT_FALSE(Sprite::exists(name)) << name;  // icon_0: two atlases
  // A failed read leaves the sprite as it was. The empty name is no failure: it reads as no
  // picture at all and replaces what was there.
  EXPECT_FALSE(Sprite::read("ui/hands", sprite));
  EXPECT_EQ(sprite.write(), "ui/hand");
  EXPECT_TRUE(Sprite::read("", sprite));
  EXPECT_FALSE(sprite);
  // Asking with exists or read is silent, while find reports a miss. So the log holds exactly one
  // error, although the same wrong name was tried three times.
  EXPECT_FALSE(Sprite::find("ui/hands"));
  EXPECT_EQ(recentLog(LogLevel::Error).size(), 1u);
}

TEST_F(DrawTest, DeeperThingsLieBehindAndCamerasAddTheirLayers) {
  // Red covers 604 to 676 across, green about 633 to 705 and blue about 575 to 647. At 660 red
  // must hide the deeper green, at 690 green stands alone, and at 620 blue hides red because it
  // comes later at the same depth.
  area({0, 0}, "#ff0000").node().depth = 1;
  area({0.4f, 0}, "#00ff00").node().depth = 2;   // further back, though later in the tree
  area({-0.4f, 0}, "#0000ff").node().depth = 1;  // as deep as red: the later one is in front
  auto& low = area({2, 1}, "#ff0000");
  auto& high = area({2, 1.4f}, "#00ff00");
  // Of two things sorted by y, the lower one is in front. Low covers 252 to 324 down the picture
  // and high about 223 to 295, so 270 lies in both and shows red, while 240 lies in high alone and
  // shows green.
  low.node().sortsByY = high.node().sortsByY = true;
  area({4, 0}, "#ff0000").node().setActive(false);
  // White at half opacity over black gives 128 of 255, which is the #808080 expected at 1000.
  area({5, 0}, "#ffffff").node().alpha = 0.5f;
  // No camera asks for this layer yet, so the place at 1072 stays black.
  area({6, 0}, "#ffffff").node().layer = Layer::UI;
  // A drawing that fails must not take the rest of the frame with it: the white square added after
  // it is still expected at 1144.
  add(run.scene(), [](Painter&) { fail("cannot be drawn"); });
  area({7, 0}, "#ffffff");
  Picture picture = shot();
  ASSERT_EQ(picture.wide, 1280);
  struct Case {
    int x, y;
    const char* colour;
  } cases[] = {{640 + 20, 360, "#FF0000"}, {640 + 50, 360, "#00FF00"}, {640 - 20, 360, "#0000FF"},
               {784, 270, "#FF0000"},      {784, 240, "#00FF00"},      {928, 360, "#000000"},
               {1000, 360, "#808080"},     {1072, 360, "#000000"},     {1144, 360, "#FFFFFF"}};
  for (auto& c : cases) EXPECT_EQ(picture.at(c.x, c.y), c.colour) << c.x << "," << c.y;

  // A second camera lies above the first, whatever its depth, and looks from elsewhere.
  auto& first = run.scene().addChild().add<Camera>();
  auto& second = run.scene().addChild();
  // The object sleeps while its camera is set up, so order, layers and size are all in place when
  // it wakes.
  second.setActive(false);
  second.add<Camera>().order = -1;
  second.get<Camera>()->layers = {Layer::Hero};
  // With this size a unit takes 36 pixels instead of 72.
  second.get<Camera>()->size = 10;
  // The camera looks at {1, 0}, where the yellow square stands, so that square comes to lie in the
  // middle of the picture, at 640.
  second.position = {1, 0};
  second.setActive(true);
  EXPECT_EQ(Camera::main(), second.get<Camera>());
  area({1, 0}, "#ffff00").node().layer = Layer::Hero;
  // From here on each camera draws one layer only, so a colour tells which of them painted it.
  first.layers = {Layer::Default};
  picture = shot();
  // With order -1 the second camera is painted below the first, whose blue square reaches to 647
  // and so covers the middle, although the second is the main camera.
  EXPECT_EQ(picture.at(640, 360), "#0000FF");
  second.get<Camera>()->order = 1;
  // The object goes to sleep and wakes again so that the new order counts from its waking. The
  // test does not ask whether a change is noticed while the camera is awake.
  second.setActive(false);
  second.setActive(true);
  picture = shot();
  EXPECT_EQ(picture.at(640, 360), "#FFFF00");
  EXPECT_EQ(picture.at(640 + 17, 360), "#FFFF00");
  // The yellow square reaches 18 pixels from the middle, so 657 is still yellow and 660 is not.
  // There the first camera's red shows through: the second paints over the picture without
  // clearing it.
  EXPECT_EQ(picture.at(640 + 20, 360), "#FF0000");  // half the size
}

TEST_F(DrawTest, ClipsAndEffects) {
  add(run.scene(), [](Painter& p) {
    // Without the matrix of the object the numbers below are pixels of the screen, counted from
    // its top left corner.
    p.matrix = {};
    p.pushClip({100, 100, 100, 100});
    p.plain({0, 0, 1280, 150}, {.color = {1, 0, 0, 1}});
    // A clip inside another can only narrow it. This one would allow 150 to 650 across, but with
    // the first only 150 to 200 across and 100 to 200 down remain, so green must be missing at
    // 210, 120 and at 160, 210.
    p.pushClip({150, 0, 500, 500});
    p.plain({0, 0, 1280, 720}, {.color = {0, 1, 0, 1}});
    p.popClip();
    p.popClip();
    p.plain({300, 100, 100, 100}, {.color = {0.2f, 0.2f, 0.2f, 1}});
    // Glow adds to what is there instead of covering it: red 0.2 + 0.4 = 0.6 gives 0x99, and the
    // other parts stay at 0.2, which is 0x33.
    p.plain({300, 100, 50, 100}, {.color = {0.4f, 0, 0, 1}, .glow = 1});  // added
    // Painted after the glow and solid, so the upper half shows plain red whatever lies below.
    p.plain({300, 100, 100, 50}, {.color = {1, 0, 0, 1}});
    // A quarter of a turn, clockwise from the top around the middle at 500, 200, fills only the
    // upper right part. Full white takes the colours out of the picture, so the test does not
    // depend on how the art looks.
    p.radial(Sprite::find("fields/battle/forest"), {400, 100, 200, 200}, 0.25f, {.white = 1});
  });
  Picture picture = shot();
  struct Case {
    int x, y;
    const char* colour;
  } cases[] = {{120, 120, "#FF0000"}, {120, 170, "#000000"}, {160, 120, "#00FF00"}, {160, 190, "#00FF00"},
               {160, 210, "#000000"}, {210, 120, "#000000"}, {320, 170, "#993333"}, {380, 170, "#333333"},
               {380, 120, "#FF0000"}, {510, 110, "#FFFFFF"}, {590, 190, "#FFFFFF"}, {590, 210, "#000000"},
               {490, 110, "#000000"}};
  for (auto& c : cases) EXPECT_EQ(picture.at(c.x, c.y), c.colour) << c.x << "," << c.y;
}

// Where only changes are painted over the picture before, the whole looks as if it were painted anew.
TEST_F(DrawTest, ChangesAreFoundAndNothingElse) {
  ASSERT_TRUE(openWindow());
  // The batch that run.draw() fills is the one that is flushed by hand below, into pictures of the
  // test's own.
  auto& batch = screenBatch();
  Viewport all{0, 0, 1280, 720};
  // The first picture only ever gets the changes and keeps the rest from the turns before. The
  // second is painted whole each turn and is the measure for the first.
  GLuint frames[2], pictures[2];
  glGenFramebuffers(2, frames);
  glGenTextures(2, pictures);
  for (int i = 0; i < 2; i++) {
    glBindTexture(GL_TEXTURE_2D, pictures[i]);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 1280, 720, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glBindFramebuffer(GL_FRAMEBUFFER, frames[i]);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, pictures[i], 0);
  }
  // Reads from the framebuffer that is bound at the moment, so it has to be called right after the
  // flush into it.
  auto pixels = [&] {
    std::vector<std::uint8_t> read(1280 * 720 * 4);
    glReadPixels(0, 0, 1280, 720, GL_RGBA, GL_UNSIGNED_BYTE, read.data());
    return read;
  };

  // A fixed seed gives the same moves in every run, so a turn that fails can be looked at again.
  Random chance(7);
  std::vector<Drawing*> things;
  // Solid and larger than the screen in both directions, so no pixel depends on what a picture
  // held before the first turn.
  area({0, 0}, "#304050", 1300).node().depth = 9;
  Drawing* below[3];  // they rest, and are painted once
  for (int i = 0; i < 3; i++) {
    below[i] = &area({0, 0}, "#a0602020", 1200.f - float(i) * 50);
    below[i]->node().depth = 8.f - float(i);
  }
  for (int i = 0; i < 40; i++) {
    auto& thing = add(run.scene(), [i](Painter& p) {
      // Groups and clips are spread by 5 and by 7, so things 0 and 35 have both. They are closed
      // in the reverse order of their opening.
      if (i % 5 == 0) p.pushGroup({-60, -60, 120, 120}, 0.5f);
      if (i % 7 == 0) p.pushClip({-30, -30, 50, 200});
      p.spriteAt(Sprite::find("novice_icon/icon_novice_" + std::to_string(i % 20)), {}, {.white = i % 3 == 0 ? 0.5f : 0});
      p.plain({-20, 10, 50, 30}, {.color = {1, float(i) / 40, 0, 0.5f}});
      if (i % 7 == 0) p.popClip();
      if (i % 5 == 0) p.popGroup();
    });
    thing.node().position = {chance.range(-8.f, 8.f), chance.range(-4.f, 4.f)};
    things.push_back(&thing);
  }
  for (int turn = 0; turn < 60; turn++) {
    // Every fourth turn moves nothing, which tries the case of no changes at all.
    int moved = turn % 4;
    for (int i = 0; i < moved; i++) {
      // The upper end of a whole-number range is not drawn: 0 to 40 gives an index that fits the
      // 40 things, and 0 to 5 gives five cases, the last of which is the default.
      auto& node = things[std::size_t(chance.range(0, 40))]->node();
      switch (chance.range(0, 5)) {
        case 0: node.setActive(!node.activeSelf()); break;
        case 1: node.depth = chance.range(-3.f, 3.f); break;
        case 2: node.alpha = chance.range(0.f, 1.f); break;
        case 3: node.rotation = chance.range(0.f, 90.f); break;
        default: node.position += {chance.range(-1.f, 1.f), chance.range(-0.5f, 0.5f)};
      }
    }
    // Halfway through, the pictures are dropped, so what is painted must stay right although their
    // places in the textures are given out anew.
    if (turn == 30) batch.dropPictures();
    // In the turns 13, 33 and 53 one of the large resting areas moves by a unit, the first, then
    // the second, then the third. So what was painted once has to be painted again.
    if (turn % 20 == 13) below[turn / 20]->node().position.x += 1;
    run.draw();
    // The changes are measured against the last frame that was remembered. That is why remember()
    // comes at the end of the turn, after both flushes: earlier, there would be nothing left to
    // find.
    auto& changes = batch.changes();
    glBindFramebuffer(GL_FRAMEBUFFER, frames[0]);
    batch.flush(all, &changes);
    auto painted = pixels();
    glBindFramebuffer(GL_FRAMEBUFFER, frames[1]);
    batch.flush(all);
    auto wanted = pixels();
    int wrong = 0;
    // The same tolerance as in differing(): up to 6 of 255 is rounding.
    for (std::size_t i = 0; i < wanted.size(); i++) wrong += std::abs(painted[i] - wanted[i]) > 6;
    EXPECT_EQ(wrong, 0) << turn;
    batch.remember();
  }
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glDeleteFramebuffers(2, frames);
  glDeleteTextures(2, pictures);

  for (int i = 0; i < 40; i += 5) things[std::size_t(i)]->node().setActive(false);  // groups may have changed inside
  run.draw();
  // The same scene is drawn twice with a remember between, so the second frame must find nothing
  // to paint.
  batch.remember();
  run.draw();
  EXPECT_TRUE(batch.changes().places.empty());
  auto& small = area({3, 2}, "#ffffff", 20);
  run.draw();
  ASSERT_EQ(batch.changes().places.size(), 1u);
  // The change is about as wide as the square of 20 and not as wide as the screen, which is what
  // makes painting only changes worth it.
  EXPECT_LT(batch.changes().places[0].w, 30);
  small.node().setActive(false);
  // What is remembered here is the frame drawn before the square went to sleep, since nothing has
  // been drawn since. Only so does the next frame have something that is gone.
  batch.remember();
  run.draw();
  EXPECT_EQ(batch.changes().places.size(), 1u) << "what is gone leaves its place to others";
  // Dropping the pictures must lead to one change as wide as the screen, whether the frame before
  // was remembered or not.
  for (bool isRemembered : {false, true}) {
    if (isRemembered) batch.remember();
    batch.dropPictures();
    run.draw();
    ASSERT_EQ(batch.changes().places.size(), 1u);
    EXPECT_FLOAT_EQ(batch.changes().places[0].w, 1280) << "its places may show something else now";
  }
}

TEST_F(DrawTest, TheScreenFitsEveryWindow) {
  // The screen is always 720 high, and its width follows the window between 960 and 1600. A window
  // of 3440 x 1440 would give 1720, so it stays at 1600: twice that is 3200, and 120 pixels remain
  // on each side. One of 600 x 900 would give 480, so it gets 960, shown 450 high with 225 above
  // and below.
  struct Case {
    int wide, high;
    float width;
    Viewport shown;
  } cases[] = {{1280, 720, 1280, {0, 0, 1280, 720}}, {2560, 1440, 1280, {0, 0, 2560, 1440}},
               {1024, 768, 960, {0, 0, 1024, 768}},  {3440, 1440, 1600, {120, 0, 3200, 1440}},
               {600, 900, 960, {0, 225, 600, 450}},  {1600, 720, 1600, {0, 0, 1600, 720}}};
  area({0, 0}, "#ffffff");
  // Large enough to reach past the edges of the widest screen although it is off the middle, so
  // the first red pixel marks where the screen begins.
  area({-8, 4.5f}, "#ff0000", 4000).node().depth = 9;
  for (auto& c : cases) {
    setScreenSize(c.wide, c.high);
    EXPECT_FLOAT_EQ(screen().width, c.width);
    auto at = viewport();
    EXPECT_EQ(std::tie(at.x, at.y, at.width, at.height), std::tie(c.shown.x, c.shown.y, c.shown.width, c.shown.height))
        << c.wide;
    Vec2 world{3, -2}, back = screenToWorld(worldToScreen(world));
    EXPECT_NEAR(distance(world, back), 0, 1e-4);
    // The world's origin lies in the middle of the screen, measured in units of the screen and not
    // in pixels of the window.
    EXPECT_EQ(worldToScreen({0, 0}), (Vec2{c.width / 2, 360}));
    Picture picture = shot();
    EXPECT_EQ(picture.at(c.wide / 2, c.high / 2), "#FFFFFF");
    // Only the very wide window has bars at its sides: column 119 must be black and column 120
    // already red.
    if (c.shown.x) EXPECT_EQ(picture.at(c.shown.x - 1, c.high / 2), "#000000");
    if (c.shown.x) EXPECT_EQ(picture.at(c.shown.x, c.high / 2), "#FF0000");
  }
}

TEST_F(DrawTest, InViewIsDecidedFromBounds) {
  auto& box = area({0, 0}, "#ffffff");
  Node& parent = run.scene().addChild();
  // The parent draws nothing itself, so whether it is in view can only follow from the bounds of
  // its child.
  box.node().setParent(parent);
  // Half the screen is 640 / 72, about 8.89 units across, and 5 units down. With half a unit of
  // the box added the limits are about 9.39 and 5.5, which is why 9.3 is seen and 9.5 is not.
  struct Case {
    Vec2 place;
    bool isSeen;
  } cases[] = {{{0, 0}, true}, {{9.3f, 0}, true}, {{9.5f, 0}, false}, {{0, 5.4f}, true}, {{0, -5.6f}, false}};
  for (auto& c : cases) {
    parent.position = c.place;
    EXPECT_EQ(isInView(parent), c.isSeen) << c.place.write();
    EXPECT_EQ(isInView(box.node()), c.isSeen) << c.place.write();
  }
  parent.position = {0, 0};
  // What sleeps does not count, so a parent whose only drawing sleeps is out of view.
  box.node().setActive(false);
  EXPECT_FALSE(isInView(parent));
  Node& camera = run.scene().addChild();
  camera.add<Camera>();
  box.node().setActive(true);
  // Around 20 the camera sees from about 11.1 to 28.9, so the box at the origin is left behind
  // although nothing about it has changed.
  camera.position = {20, 0};
  EXPECT_FALSE(isInView(parent));
  EXPECT_FLOAT_EQ(viewedWorld().center().x, 20);
}

// A corner on the far edge would wrap around to texel 0, and the whole page would show.
TEST_F(DrawTest, KeptPicturesStayClearOfTheFarEdges) {
  Painter::Batch batch;
  batch.begin(1280);
  // Every key is new, so each add has to find a fresh place instead of giving back an earlier one.
  for (std::uint64_t key = 0; key < 300; key++) {
    auto* kept = batch.kept.add(key, {0, 0, 126, 126});
    ASSERT_TRUE(kept);
    // A place that ends exactly at the edge of the texture is already too far, so the comparison
    // must stay strict.
    EXPECT_LT(kept->patch.x + kept->patch.width, textureSide);
    EXPECT_LT(kept->patch.y + kept->patch.height, textureSide);
  }
}

TEST_F(DrawTest, KeptPicturesShowNothingOfWhatLayBesideThem) {
  ASSERT_TRUE(openWindow());
  float side = 100;
  add(run.scene(), [&](Painter& p) {
    // The matrix handed in leads to the place in the texture where the picture is kept. Painted
    // with the painter's own matrix, it would land elsewhere.
    auto* kept = p.batch().keep(std::uint64_t(side), {0, 0, side, side}, [&](const Mat& matrix) {
      p.matrix = matrix;
      // The first picture paints far beyond the 100 units it asked for, so its place is red up to
      // the rim. The second has a key of its own, its side, and fills only a small part of its
      // place.
      if (side == 100) p.plain({-10, -10, 200, 200}, {.color = {1, 0, 0, 1}});
      else p.plain({5, 5, 5, 5}, {.color = {0, 0, 1, 1}});
    });
    ASSERT_TRUE(kept);
    // At a broken position such as 50.7 the texels are blended with their neighbours, so foreign
    // colour beside the picture would show at its edges.
    p.batch().quad(Mat::translate(50.7f, 50.7f), {0, 0, float(kept->patch.width), float(kept->patch.height)}, kept->patch,
                   {});
  });
  EXPECT_EQ(shot().at(100, 100), "#FF0000");
  // The places are free again, so the small picture may come to lie where red was painted before.
  screenBatch().kept.clear();
  side = 20;
  Picture picture = shot();
  EXPECT_EQ(picture.at(59, 59), "#0000FF");
  // The picture's 20 units end at 70.7. Row and column 72 lie just beyond, where a remnant of red
  // would show first. Both are checked at once by joining their colours.
  for (int i = 50; i < 80; i++) EXPECT_EQ(picture.at(72, i) + picture.at(i, 72), "#000000#000000") << i;
}

TEST_F(DrawTest, PicturesMoveIntoALargerTextureAndComeBackAfterTheScene) {
  auto& drawing = add(run.scene(), [](Painter& p) { p.spriteAt(Sprite::find("fields/battle/forest"), {-640, -360}); });
  Picture first = shot();
  int layers = screenBatch().pictures.layers();
  loadAtlas("fields/menu");
  // Another atlas needs more room than there was. The pictures already loaded have to survive the
  // move, which the comparison of every pixel proves.
  EXPECT_GT(screenBatch().pictures.layers(), layers);
  EXPECT_EQ(shot().pixels, first.pixels);
  screenBatch().dropPictures();
  EXPECT_EQ(shot().pixels, first.pixels);
  // After the drop only what the scene draws is loaded again. The menu is not drawn, so one layer
  // is enough.
  EXPECT_EQ(screenBatch().pictures.layers(), 1);
  drawing.how = nullptr;
  EXPECT_TRUE(recentLog().empty());
}

TEST_F(DrawTest, WhatIsLeftOutBelowSolidPicturesIsNeverMissed) {
  Sprite wall = Sprite::find("fields/battle/forest"), window = Sprite::find("ui/window");
  float margin[] = {40, 40, 40, 40};
  add(run.scene(), [&](Painter& p) {
    // Solid and translucent things alternate, many of them with broken edges and one cut by a
    // clip. If too much below a solid part were left out, a translucent part or a half-covered
    // edge would show the gap.
    p.spriteAt(wall, {-640, -360});
    p.plain({-500, -300, 1000, 600}, {.color = {1, 0, 0, 0.5f}});
    p.nineSlice(window, {-400.3f, -200.6f, 801, 402.2f}, margin);
    p.pushClip({-201.5f, -99.5f, 500, 180.7f});
    p.sprite(wall, {-250.4f, -120, 480, 216.5f});
    p.popClip();
    p.sprite(window, {200, 100, 300, 300});
    p.plain({-450, -10, 900, 20}, {.color = {0, 0, 1, 0.5f}});
  });
  shot();  // from now on it is known what is solid
  bool& isSoftware = screenBatch().isSoftware;
  // At 1080 everything is one and a half times as large, so the broken edges fall on other parts
  // of the pixels than at 720.
  for (int high : {720, 1080}) {
    setScreenSize(high * 16 / 9, high);
    Picture picture = shot();
    // The same scene is painted with the switch as it was and then with it off, and both must look
    // alike. The batch is shared by all tests, so the switch is put back afterwards.
    bool before = std::exchange(isSoftware, false);
    EXPECT_EQ(differing(picture, shot()), 0) << high;
    isSoftware = before;
  }
}

TEST_F(DrawTest, WhatAPictureHidesComesLittleByLittleAndIsThereWhenItIsSeen) {
  bool isHidden = true;
  add(run.scene(), [&](Painter& p) {
    for (int i = 0; i < 4; i++) p.spriteAt(Sprite::find("fields/maps/easy_" + std::to_string(i)), {300.f * float(i), 0});
    // The forest is 1600 x 720 and starts at the top left corner of the screen, so it hides
    // everything painted before it.
    if (isHidden) p.spriteAt(Sprite::find("fields/battle/forest"), {-640, -360});
  });
  shot();
  // A picture that nobody can see may wait, so after the first frame some are still to be loaded.
  EXPECT_TRUE(screenBatch().pictures.hasNew());
  isHidden = false;
  Picture uncovered = shot();
  // Once they are uncovered, the very next frame must have them all, without one that shows gaps.
  EXPECT_FALSE(screenBatch().pictures.hasNew());
  screenBatch().dropPictures();
  // Loading everything afresh gives the same pixels, so the frame before was already complete.
  EXPECT_EQ(shot().pixels, uncovered.pixels);
}

TEST_F(DrawTest, PicturesComeBackWhenTheDriverLostThem) {
  add(run.scene(), [](Painter& p) { p.spriteAt(Sprite::find("fields/battle/forest"), {-640, -360}); });
  // A group at half opacity has to be painted aside before it is merged, so this also tries what
  // the batch needs for that after the graphics are renewed.
  auto& group = add(run.scene(), [](Painter& p) {
    p.pushGroup({-60, -60, 120, 120}, 0.5f);
    p.spriteAt(Sprite::find("novice_icon/icon_novice_1"), {});
    p.plain({-20, 10, 50, 30}, {.color = {1, 0, 0, 1}});
    p.popGroup();
  });
  Picture first = shot();
  renewGraphics();
  Picture again = shot();
  EXPECT_EQ(differing(again, first), 0);

  // A group may count as changed in every frame, which would spoil the question whether nothing
  // has changed.
  group.node().setActive(false);
  // One frame: draws the scene and tells whether anything had to be shown.
  auto shows = [&] {
    run.draw();
    return showChanges();
  };
  for (int i = 0; i < 5; i++) shows();  // a new window is painted a few times
  EXPECT_FALSE(shows());
  renewGraphics();
  EXPECT_TRUE(shows()) << "nothing has changed, but the window is empty";
}

TEST_F(DrawTest, KeptPicturesCanBeShownToTheirLastTexel) {
  Painter::Batch batch;
  batch.begin(1280);
  for (std::uint64_t i = 0; i < 1500; i++) {  // more than a page
    auto* kept = batch.kept.add(i, {0, 0, 62, 62});
    ASSERT_TRUE(kept);
    const Patch& patch = kept->patch;
    // Corners 0 and 2 lie opposite each other. A coordinate that ran over the end would start
    // again at 0 and be smaller than the one it began with, so both have to grow.
    auto* corners = batch.quad({}, {0, 0, 64, 64}, patch, {});
    ASSERT_TRUE(corners[2].u > corners[0].u && corners[2].v > corners[0].v) << patch.x << " " << patch.y;
  }
}
}  // namespace
