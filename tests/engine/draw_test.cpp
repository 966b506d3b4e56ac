// Pictures, the painter, cameras and what is in view. Pixels are looked at in the pictures that the game saves.
#include "engine/batch.h"
#include "engine/camera.h"
#include "engine/figure.h"
#include "engine/runtime.h"
#include <gtest/gtest.h>
#include <png.h>
#include <cstring>
#include <filesystem>

namespace {
using namespace engine;

class Drawing : public Component {
 public:
  std::function<void(Painter&)> how;
  Rect covers;
  void draw(Painter& painter) override { if (how) how(painter); }
  std::optional<Rect> bounds() const override { return covers; }
};

struct Picture {
  int wide = 0, high = 0;
  std::vector<std::uint32_t> pixels;
  std::string at(int x, int y) const {
    std::uint32_t p = pixels[std::size_t(y * wide + x)];
    return Color::hex((p & 255) << 16 | (p & 0xff00) | (p >> 16 & 255)).write().substr(0, 7);
  }
};

struct DrawTest : testing::Test {
  Runtime run{{.seed = 1}};
  std::string folder = testing::TempDir() + "korvanth_draw/";
  void SetUp() override { clearRecentLog(); }
  void TearDown() override { std::filesystem::remove_all(folder); }

  Drawing& add(Node& parent, std::function<void(Painter&)> how) {
    auto& drawing = parent.addChild().add<Drawing>();
    drawing.how = std::move(how);
    return drawing;
  }
  Drawing& area(Vec2 place, const char* colour, float side = 72) {
    Color paint;
    Color::read(colour, paint);
    auto& drawing = add(run.scene(), [=](Painter& p) { p.plain({-side / 2, -side / 2, side, side}, {.color = paint}); });
    drawing.covers = {-side / 2, -side / 2, side, side};
    drawing.node().position = place;
    return drawing;
  }
  Picture shot() {
    Picture picture;
    if (!savePicture(folder + "shot.png")) return picture;
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    EXPECT_TRUE(png_image_begin_read_from_file(&image, (folder + "shot.png").c_str()));
    image.format = PNG_FORMAT_RGBA;
    picture.wide = int(image.width), picture.high = int(image.height);
    picture.pixels.resize(image.width * image.height);
    png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr);
    return picture;
  }
};

TEST_F(DrawTest, Look) {
  const char* out = std::getenv("LOOK");
  if (!out) GTEST_SKIP();
  add(run.scene(), [](Painter& p) {
    p.spriteAt(Sprite::find("fields/battle/forest"), {-640, -360});
    p.spriteAt(Sprite::find("fields/castle/wall_2_0"), {-640, -360});
  });
  int i = 0;
  for (const char* id : {"Kai", "Fara", "Oro", "Helena", "M1", "M5", "M8", "B1", "B2"}) {
    auto& node = run.scene().addChild(id);
    node.position = {-7.f + float(i) * 1.7f, -1.f + float(i % 3)};
    node.sortsByY = true;
    node.add<Figure>().setFigure(id);
    i++;
  }
  auto& top = add(run.scene(), [](Painter& p) {
    p.spriteAt(Sprite::find("fields/battle/forest_front"), {-640, -360});
    float margin[4] = {50, 50, 50, 50};
    p.nineSlice(Sprite::find("ui/window"), {200, -300, 400, 260}, margin);
    p.radial(Sprite::find("card/bg_small_card_epic"), {250, -260, 156, 212}, 0.7f);
    p.sprite(Sprite::find("hero_icon_skill/icon_skill_act_kai"), {420, -240, 80, 80}, {.grey = 1});
    p.sprite(Sprite::find("hero_icon_skill/icon_skill_act_kai"), {500, -240, 80, 80}, {.white = 0.5f});
    p.sprite(Sprite::find("hero_icon_skill/icon_skill_act_kai"), {420, -140, 80, 80}, {.glow = 1});
    p.sprite(Sprite::find("hero_icon_skill/icon_skill_act_kai"), {500, -140, 30, 30});
    for (int f = 0; f < 7; f++) p.spriteAt(Sprite::find("effects/hit/" + std::to_string(f)), {-560.f + float(f) * 110, 300});
  });
  top.node().depth = -100;
  run.frame();
  EXPECT_TRUE(savePicture(out));
  auto cost = lastFrameCost();
  std::printf("%d quads, %d calls, %.1f ms, %d layers\n", cost.quads, cost.calls, cost.milliseconds, screenBatch().layers());
  savePicture(out);
  cost = lastFrameCost();
  std::printf("%d quads, %d calls, %.1f ms, %d layers\n", cost.quads, cost.calls, cost.milliseconds, screenBatch().layers());
}
}  // namespace
