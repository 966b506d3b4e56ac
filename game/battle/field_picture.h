#pragma once
// The picture of a battlefield: always in its own size, from the left edge of the screen on, whatever the scale of its
// object. Its front (grass, stones) lies before the figures.
#include "engine/drawing/painter.h"
#include "engine/tree/node.h"
#include "game/ui/scenery.h"

namespace Game {

class FieldPicture : public Component {
 public:
  PROPS(FieldPicture, Component)
  Sprite sprite;
  void draw(Painter& painter) override;
  std::optional<Rect> bounds() const override;

 protected:
  std::optional<Rect> stand(Painter& painter) const;  // where it is painted, by the painter's matrix from now on
};

class Field : public FieldPicture {
 public:
  PROPS(Field, FieldPicture)
  PROP(std::string, region);  // "forest": fields/battle/forest and fields/battle/forest_front
  void created() override;
  void frame() override;
  void draw(Painter& painter) override;
  void check(const Report& report) const override;
  float time() const { return time_; }

 private:
  Wind wind_;
  std::vector<Spot> glints_;
  LandTime time_;  // of the land: it stops in pauses, and does not hurry when the battle does
};

class FieldHedge : public FieldPicture {  // its front
 public:
  PROPS(FieldHedge, FieldPicture)
  Ref<Field> field;
  void draw(Painter& painter) override;
};

}  // namespace Game
