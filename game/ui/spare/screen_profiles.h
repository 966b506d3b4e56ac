/*
 * Fits a node to the shape of the screen by choosing, from a list of profiles, the one with the
 * nearest aspect ratio. The base template chooses at the first frame and hands the result to
 * OnApplyProfile(), where each subclass sets its own part: the canvas scaler, the position or the
 * scale. Nothing here watches the screen afterwards, so a later change of shape counts only when
 * Fix() is called again.
 */
#pragma once
// Settings for several shapes of the screen: the profile of the nearest aspect ratio counts.
#include "engine/drawing/painter.h"
#include "engine/tree/node.h"
#include "game/prelude.h"
#include <algorithm>
#include <array>

namespace Game {

struct CanvasProfile {
  PROPS(CanvasProfile)
  PROP(std::string, name);
  PROP(Vec2, screenSize);
  // A profile left at 0 still takes part in the choice; on a 16:9 screen its distance is 1.78.
  PROP(float, aspectRatio) = 0;  // width over height; the only one that is asked
};

namespace Framework::UI {

// T needs an aspectRatio, which the types derived from CanvasProfile inherit.
template <class T> class BaseCanvasProfile : public Component {
 public:
  PROPS(BaseCanvasProfile, Component)
  PROP(std::vector<T>, profiles);
  void firstFrame() override {
    // An empty list leaves the node as the scene has it; Fix() would end in fail().
    if (!profiles.empty()) Fix();
  }
  virtual void Fix() { OnApplyProfile(FindClosestScreenSize(CurrentScreenAspect())); }
  virtual void OnApplyProfile(const T& profile) = 0;
  virtual const T& FindClosestScreenSize(float aspect) const {  // the earlier one when two are equally near
    if (profiles.empty()) fail("there are no profiles");
    // On 1280 x 720 the aspect is 1.78: of the profiles 1.5 and 2.0 the second wins, 0.22 away
    // against 0.28. The result refers into the list, so it must not be kept across a change of
    // profiles.
    return *std::min_element(profiles.begin(), profiles.end(), [aspect](const T& a, const T& b) {
      return std::abs(a.aspectRatio - aspect) < std::abs(b.aspectRatio - aspect);
    });
  }
  static float CurrentScreenAspect() { return screen().width / engine::Screen::height; }
  // Unlike firstFrame() this doesn't check for an empty list, so ask only when there are profiles.
  const T& CurrentProfile() const { return FindClosestScreenSize(CurrentScreenAspect()); }
};

// How a canvas fits its screen. Ours are always 720 lines high: match 1.
class CanvasScaler : public Component {
 public:
  PROPS(CanvasScaler, Component)
  enum ScreenMatchMode : std::uint8_t { MatchWidthOrHeight, Expand, Shrink };
  PROP(ScreenMatchMode, screenMatchMode) = MatchWidthOrHeight;
  PROP(float, matchWidthOrHeight) = 1;
};

struct ScalerAspectProfile : CanvasProfile {
  PROPS(ScalerAspectProfile, CanvasProfile)
  PROP(CanvasScaler::ScreenMatchMode, screenMatchMode) = CanvasScaler::MatchWidthOrHeight;
  PROP(float, match) = 1;
};
class CanvasScalerProfile : public BaseCanvasProfile<ScalerAspectProfile> {
 public:
  using AspectProfile = ScalerAspectProfile;
  void OnApplyProfile(const AspectProfile& profile) override;

 private:
  Ref<CanvasScaler> canvasScaler;
};

struct PlaceProfile : CanvasProfile {
  PROPS(PlaceProfile, CanvasProfile)
  PROP(Vec2, localPos);
};
class RectTransformProfile : public BaseCanvasProfile<PlaceProfile> {
 public:
  using Profile = PlaceProfile;
  // Replaces the position instead of adding to it, so applying the same profile twice does no
  // harm.
  void OnApplyProfile(const Profile& profile) override { node().position = profile.localPos; }
};

struct ScaleProfile : CanvasProfile {
  PROPS(ScaleProfile, CanvasProfile)
  PROP(Vec2, localScale) = { 1, 1 };
};
class TransformScaleProfile : public BaseCanvasProfile<ScaleProfile> {
 public:
  using TransformProfile = ScaleProfile;
  // A profile that names no scale sets the node back to 1, whatever scale it had before.
  void OnApplyProfile(const TransformProfile& profile) override { node().scale = profile.localScale; }
};

// Width comes first. 1024 x 600 and 1280 x 800 stand here twice, so an entry can't serve as a
// unique key.
struct SupportScreenSize {  // common screens, in pixels
  static constexpr std::array<std::pair<int, int>, 15> ScreenSizes{{{1280, 720},
                                                                    {1920, 1080},
                                                                    {800, 480},
                                                                    {854, 480},
                                                                    {960, 540},
                                                                    {1024, 600},
                                                                    {1280, 800},
                                                                    {2560, 1440},
                                                                    {480, 320},
                                                                    {1920, 1200},
                                                                    {1024, 768},
                                                                    {2960, 1440},
                                                                    {2160, 1080},
                                                                    {1024, 600},
                                                                    {1280, 800}}};
};

}  // namespace Framework::UI
}  // namespace Game
