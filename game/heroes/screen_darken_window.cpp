/*
 * Dims the battle behind a great skill and clears it again on a signal. firstFrame sets the clear
 * state and subscribes; from then on OnScreenDarken moves the fade, the touch flag of the image
 * and the Rova picture together. A battle state that counts as a result clears all three at once,
 * whatever fade was running.
 */
#include "game/heroes/screen_darken_window.h"
#include "engine/platform/input.h"

namespace Game {
REGISTER(UIRovaSkillEffect)
REGISTER(Screen_Darken_Window)

void Screen_Darken_Window::firstFrame() {
  fade(_fromColor.a, _fromColor.a, 0);
  _imgDark->touch = false;
  signal<ScreenDarkenSignal>().add(this, &Screen_Darken_Window::OnScreenDarken);
  runningBattle()->GameState->OnStateChange.add(this, [this](GameStateEnum state) {
    if (!isResult(state)) return;
    fade(_fromColor.a, _fromColor.a, 0);
    _imgDark->touch = false;
    uIRovaSkillEffect->Hide(true);
  });
}
void Screen_Darken_Window::fade(float from, float to, float seconds) {
  // The old tween must go first, or it would keep writing alpha against the new one. With seconds
  // at 0 none replaces it and the image stays at from.
  _tweener.kill();
  _imgDark->alpha = from;
  if (seconds > 0)
    _tweener = tween(*this, {.seconds = seconds,
                             .step = [image = _imgDark.get(), from, to](float t) { image->alpha = lerp(from, to, t); }});
}
bool Screen_Darken_Window::isOver(Vec2 at) {
  auto touched = touchedAt(at);
  return !touched.empty() && touched.front()->getInParents<Screen_Darken_Window>();
}
void Screen_Darken_Window::OnScreenDarken(ScreenDarkenProperties p) {
  if (!p.isShow)  // whoever put a finger down in the dark aims with it from now on
    for (auto& touch : input().touches())
      if (isOver(touch.start)) input().markOverUi(touch.id, false);
  _imgDark->touch = p.isShow != 0;
  if (p.isShow) {
    fade(_fromColor.a, _toColor.a, 0.3f);
    uIRovaSkillEffect->Show(p.isRova);
  } else {
    fade(_toColor.a, _fromColor.a, 0.25f);
    uIRovaSkillEffect->Hide(p.isRova);
  }
}

}  // namespace Game
