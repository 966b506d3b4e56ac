#pragma once
// Small movements and flickers for templates. New ones use Motion, Effect and Spin of the engine. The world is flat: a turn
// about an upright or a lying axis shows as a narrower or lower picture.
#include "engine/tree/node.h"
#include "engine/tree/routine.h"
#include "game/prelude.h"

namespace Game {

class Translate : public Component {  // comes nearer and starts again every `time` seconds
 public:
  PROPS(Translate, Component)
  PROP(int, MoveSpeed) = 10;
  PROP(float, time) = 1;
  void MoveBack() { node().depth = start_; }
  void firstFrame() override;
  void frame() override;

 private:
  Routine repeat();
  float start_ = 0;
};
class EffectRotate : public Component {  // also while the game stands still
 public:
  PROPS(EffectRotate, Component)
  PROP(float, SpeedX) = 0;  // degrees a second
  PROP(float, SpeedY) = 0;
  PROP(float, SpeedZ) = 0;
  void created() override { scale_ = node().scale; }
  void frame() override;

 protected:
  void turn(float seconds);

 private:
  Vec2 scale_, turned_;
};
class Rotate : public EffectRotate {  // about its upright axis
 public:
  PROPS(Rotate, EffectRotate)
  Rotate() { SpeedY = 100; }
  void frame() override;
};
class DoRotateAround : public Component {
 public:
  PROPS(DoRotateAround, Component)
  PROP(float, speed) = 0;  // degrees a frame of 1/50 second
  PROP(Ref<Node>, target);
  void frame() override;
};
class FixRotation : public Component {  // stays upright while its parent turns
 public:
  PROPS(FixRotation, Component)
  void created() override;
  void lateFrame() override;

 private:
  float rotation_ = 0;
};
class PlayParticle : public Component {  // all effects below, every `time` seconds
 public:
  PROPS(PlayParticle, Component)
  PROP(float, time) = 1;
  void PlayOnce();
  void firstFrame() override;

 private:
  Routine repeat();
};
class RedLightFlicker : public Component {
 public:
  PROPS(RedLightFlicker, Component)
  ACTION(ChangeIntensity);  // named by animations and templates
};

// A streak behind what moves, and the part that makes a reused object draw none from its old place.
class TrailRenderer : public Component {
 public:
  PROPS(TrailRenderer, Component)
  PROP(float, time) = 0.3f;   // how long a place stays
  PROP(float, width) = 0.2f;  // units
  PROP(Color, colour);
  void Clear() { points_.clear(); }
  void lateFrame() override;
  void draw(Painter& painter) override;
  std::optional<Rect> bounds() const override;

 private:
  struct Point {
    Vec2 at;
    double since;
  };
  std::vector<Point> points_;
};
class FixTrailRender : public Component {
 public:
  PROPS(FixTrailRender, Component)
  PROP(Ref<TrailRenderer>, _trail);
  void enabled() override { _trail->setEnabled(true); }
  void disabled() override;
};

}  // namespace Game
