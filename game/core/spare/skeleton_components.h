#pragma once
// Further ways to start, ask and hide figures. Templates set `animation` and `loop` of the Figure itself.
#include "engine/figures/figure.h"
#include "game/prelude.h"

namespace Game {

namespace ExtensionSkeletonAnimation {
std::string GetCurrentAnimationName(const Figure& s);  // "" when nothing plays
bool IsPlaying(const Figure& s, std::string_view animationName);
bool ChangeAnimation(Figure& s, std::string_view name, bool loop);     // false when it plays already
bool EnsureSetAnimation(Figure& s, std::string_view name, bool loop);  // true when it plays already
inline bool IsCurrentAnimationComplete(const Figure& s) { return s.isComplete(); }
std::vector<std::string> GetAnimationNamesContainString(const Figure& s, std::string_view subStr);
std::string GetAnimationNameContainString(const Figure& s, std::string_view subStr);  // the first, or ""
}  // namespace ExtensionSkeletonAnimation

// Shows the figure "Spines/" + _spineId on `_graphic`.
class SpineInstance : public Component {
 public:
  PROPS(SpineInstance, Component)
  PROP(bool, _isAwake) = true;  // false: only on the first frame
  PROP(Maybe<Ref<Figure>>, _graphic);
  PROP(std::string, _spineId);
  PROP(float, _scale) = 0.01f;  // this is the size of the art
  PROP(std::string, _animtion);
  PROP(bool, _loop) = false;
  void created() override {
    if (_isAwake) build();
  }
  void firstFrame() override {
    if (!_isAwake) build();
  }

 private:
  void build();
};
class SpineInstanceUI : public SpineInstance {
 public:
  PROPS(SpineInstanceUI, SpineInstance)
};

class PlaySpineOnEnable : public Component {
 public:
  PROPS(PlaySpineOnEnable, Component)
  PROP(std::string, _animation);
  PROP(Ref<Figure>, _skeletonAnimation);
  PROP(bool, _isLoop) = false;
  void enabled() override { _skeletonAnimation->restart(_animation, _isLoop); }
};
// The same, and its object goes off when the animation has ended once.
class UIPlaySpineOnEnable : public PlaySpineOnEnable {
 public:
  PROPS(UIPlaySpineOnEnable, PlaySpineOnEnable)
  void firstFrame() override;
};

// No drawing and no playing while nobody sees it.
class SkeletonAnimationCuller : public Component {
 public:
  PROPS(SkeletonAnimationCuller, Component)
  PROP(Ref<Figure>, skeletonAnimation);
  void lateFrame() override;
};

}  // namespace Game
