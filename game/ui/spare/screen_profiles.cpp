/*
 * Passes the match settings of the chosen profile to the CanvasScaler on the same node, which is
 * looked up at each application.
 */
#include "game/ui/spare/screen_profiles.h"

namespace Game::Framework::UI {

REGISTER(CanvasScaler)
REGISTER(CanvasScalerProfile)
REGISTER(RectTransformProfile)
REGISTER(TransformScaleProfile)

void CanvasScalerProfile::OnApplyProfile(const AspectProfile& profile) {
  canvasScaler = get<CanvasScaler>();
  canvasScaler->screenMatchMode = profile.screenMatchMode;
  canvasScaler->matchWidthOrHeight = profile.match;
}

}  // namespace Game::Framework::UI
