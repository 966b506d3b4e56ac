#include "game/battle/field_picture.h"
#include "engine/globals/time.h"

namespace Game {
REGISTER(Field)

static constexpr float margin = 5;        // a little larger than the screen, for when the camera shakes
static constexpr float frontDepth = -10;  // before everything that stands on the field, behind flying coins

std::optional<Rect> FieldPicture::stand(Painter& painter) const {
  Mat& m = painter.matrix;
  float x = std::hypot(m.a, m.b), y = std::hypot(m.c, m.d);
  if (!sprite || x <= 0 || y <= 0) return {};
  Vec2 scale = node().scale;
  if (node().parent()) scale = {scale.x * node().parent()->scale.x, scale.y * node().parent()->scale.y};
  m = m * Mat::scale(1 / scale.x, 1 / scale.y);
  m.tx = std::round(m.tx), m.ty = std::round(m.ty);  // whole pixels are copied, others would be mixed
  Vec2 size = sprite.size();
  return Rect{-margin, -size.y / 2 - margin, size.x + 2 * margin, size.y + 2 * margin};
}
void FieldPicture::draw(Painter& painter) {
  if (auto place = stand(painter)) painter.sprite(sprite, *place);
}
std::optional<Rect> FieldPicture::bounds() const {
  if (!sprite) return {};
  return Rect{0, -sprite.size().y / 2, sprite.size().x, sprite.size().y};
}

namespace {
struct BattleArt {  // data/art/fields/battle/battle.json
  struct Land {
    std::vector<Wind::Tree> trees;
    std::vector<Spot> grass, glints;
    std::string like;  // another region, in which everything stands in the same places
  };
  std::map<std::string, Land> land;  // by region
};
}  // namespace

void Field::created() {
  std::string picture = "fields/battle/" + region;
  sprite = Sprite::find(picture);
  static const BattleArt art = readArt<BattleArt>("fields/battle/battle.json");
  auto found = art.land.find(region);
  if (found != art.land.end() && !found->second.like.empty()) found = art.land.find(found->second.like);
  auto land = found != art.land.end() ? found->second : BattleArt::Land{};
  wind_.plant(land.trees, land.grass, sprite.size());
  glints_ = land.glints;
  if (!Sprite::exists(picture + "_front")) return;
  Node& front = node().addChild("front");
  front.depth = frontDepth;
  auto& hedge = front.add<FieldHedge>();
  hedge.sprite = Sprite::find(picture + "_front");
  hedge.field = this;
}
void Field::frame() { time_ += dt() / timeScale().speed(); }

// Its mirror images lie on all sides of the land: seen when the camera shakes.
static void paintAround(Painter& painter, const Sprite& land, const Rect& at) {
  for (auto [x, wide] : {std::pair{at.x, -at.w}, {at.x, at.w}, {at.x + 2 * at.w, -at.w}})
    for (auto [y, high] : {std::pair{at.y, -at.h}, {at.y, at.h}, {at.y + 2 * at.h, -at.h}})
      if (wide < 0 || high < 0) painter.sprite(land, {x, y, wide, high});
}
void Field::draw(Painter& painter) {
  if (auto place = stand(painter)) {
    Rect land = *bounds();
    paintAround(painter, sprite, land);
    wind_.paint(painter, sprite, land, time_, false);
    paintGlints(painter, glints_, land, time_);
    paintAir(painter, region, *place, 1, time_);
  }
}
void FieldHedge::draw(Painter& painter) {
  if (auto place = stand(painter)) paintHedge(painter, sprite, *place, field->time());
}
void Field::check(const Report& report) const {
  if (!Sprite::exists("fields/battle/" + region)) report("region", "there is no field \"" + region + "\"");
}

}  // namespace Game
