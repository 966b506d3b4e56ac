/*
 * Asks figures what they play, starts animations on them and hides them when out of view. The free
 * functions build on each other: EnsureSetAnimation on ChangeAnimation, and that on IsPlaying. The
 * components act from the hooks of their node's life.
 */
#include "game/core/spare/skeleton_components.h"
#include "engine/tree/camera.h"
#include "game/core/spare/spine_helper.h"

namespace Game {
REGISTER(SpineInstance)
REGISTER(SpineInstanceUI)
REGISTER(PlaySpineOnEnable)
REGISTER(UIPlaySpineOnEnable)
REGISTER(SkeletonAnimationCuller)

std::string ExtensionSkeletonAnimation::GetCurrentAnimationName(const Figure& s) {
  return s.current() ? s.current()->name : "";
}
bool ExtensionSkeletonAnimation::IsPlaying(const Figure& s, std::string_view animationName) {
  return s.current() && s.current()->name == animationName;
}
bool ExtensionSkeletonAnimation::ChangeAnimation(Figure& s, std::string_view name, bool loop) {
  // A running animation is not started over, and `loop` is then ignored.
  if (IsPlaying(s, name)) return false;
  s.play(name, loop);
  return true;
}
bool ExtensionSkeletonAnimation::EnsureSetAnimation(Figure& s, std::string_view name, bool loop) {
  // Same action, opposite answer: true means that nothing had to change.
  return !ChangeAnimation(s, name, loop);
}
std::vector<std::string> ExtensionSkeletonAnimation::GetAnimationNamesContainString(const Figure& s,
                                                                                    std::string_view subStr) {
  auto names = s.animations();
  std::erase_if(names, [subStr](auto& name) { return name.find(subStr) == name.npos; });
  return names;
}
std::string ExtensionSkeletonAnimation::GetAnimationNameContainString(const Figure& s, std::string_view subStr) {
  auto names = GetAnimationNamesContainString(s, subStr);
  return names.empty() ? "" : names.front();
}

void SpineInstance::build() {
  // Data is looked up first, so an unknown id leaves the graphic as it was.
  if (!_graphic || !SpineHelper::LoadData("Spines/" + _spineId)) return;
  _graphic->setFigure(_spineId);
  // A _scale of 0.01 gives 1, and 0.02 gives 2.
  _graphic->scale = _scale / 0.01f;
  if (!_animtion.empty()) _graphic->restart(_animtion, _loop);
}

void UIPlaySpineOnEnable::firstFrame() {
  // Added on the first frame rather than in enabled(), so switching the object on again does not
  // add a second handler.
  _skeletonAnimation->onComplete.add(this, [this](Figure&, const Figure::Entry&) { node().setActive(false); });
}

// Switches the figure, not this component, so the check goes on and can bring the figure back.
void SkeletonAnimationCuller::lateFrame() { skeletonAnimation->setEnabled(isInView(*skeletonAnimation)); }

}  // namespace Game
