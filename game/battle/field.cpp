/*
 * Draws the land of a battle and, if the region has one, a front layer above the fighters. Field
 * picks the sprites by region in created(), and each layer is a FieldPicture that draws itself at
 * its own size.
 */
#include "game/battle/field.h"

namespace Game {
REGISTER(Field)

static constexpr float margin = 5;        // a little larger than the screen, for when the camera shakes
static constexpr float frontDepth = -10;  // before everything that stands on the field, behind flying coins

void FieldPicture::draw(Painter& painter) {
  Mat& m = painter.matrix;
  // The lengths of both axes; zero means something is scaled to nothing, and the division below
  // would fail.
  float x = std::hypot(m.a, m.b), y = std::hypot(m.c, m.d);
  if (!sprite || x <= 0 || y <= 0) return;
  Vec2 scale = node().scale;
  if (node().parent()) scale = {scale.x * node().parent()->scale.x, scale.y * node().parent()->scale.y};
  // Undoes the scale of node and parent, but no higher: 2 under a parent of 0.5 gives 1.
  m = m * Mat::scale(1 / scale.x, 1 / scale.y);
  Vec2 size = sprite.size();
  // Starts at the left edge, centred in height: 100 by 50 is drawn from (-5, -30) as 110 by 60.
  painter.sprite(sprite, {-margin, -size.y / 2 - margin, size.x + 2 * margin, size.y + 2 * margin});
}
// Without the margin, which is only spare picture.
std::optional<Rect> FieldPicture::bounds() const {
  if (!sprite) return {};
  return Rect{0, -sprite.size().y / 2, sprite.size().x, sprite.size().y};
}

void Field::created() {
  std::string picture = "fields/battle/" + region;
  sprite = Sprite::find(picture);
  if (!Sprite::exists(picture + "_front")) return;
  Node& front = node().addChild("front");
  front.depth = frontDepth;
  front.add<FieldPicture>().sprite = Sprite::find(picture + "_front");
}
void Field::check(const Report& report) const {
  if (!Sprite::exists("fields/battle/" + region)) report("region", "there is no field \"" + region + "\"");
}

}  // namespace Game
