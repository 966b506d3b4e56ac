/*
 * Makes a button shrink under the finger and turns touches into clicks. A press shrinks it and may
 * start a job that clicks again and again; leaving or releasing brings it back to rest. The
 * release goes on to Button only if that job has not clicked yet. MyButton's tweens run in
 * unscaled time, so they move even while game time stands still.
 */
#include "game/ui/my_button.h"
#include "engine/platform/sound.h"
#include "game/save/game_data.h"

namespace Game {

REGISTER(MyButton)
REGISTER(ButtonScale)

void MyButton::created() {
  vec3Default = node().scale;
  if (Node* found = node().find("hover")) hover = found->get<Picture>();
}
// Shares of its own scale, so that a button that is shown smaller stays so.
void MyButton::scaleBy(float share, float seconds) {
  if (!isScale || (!interactable && share < 1)) return;  // but it always comes back to rest
  isSmall_ = share < 1;
  // Two tweens would pull at the same scale, so the old one ends first. A button laid out at 0.8
  // and pressed to 0.95 goes to 0.76.
  scaling_.kill();
  scaling_ = scaleTo(node(), vec3Default * share, {.seconds = seconds, .ease = Ease::OutQuad, .unscaled = true});
}
void MyButton::entered() {
  if (!hover) return scaleBy(0.9f, 0.1f);
  if (!isScale || !interactable) return;
  hover->node().setActive(true);
  scaleTo(hover->node(), {1, 1}, {.seconds = 0.2f, .ease = Ease::OutBack, .unscaled = true});
}
void MyButton::left() {
  // A finger that slides off ends the repeating, too.
  repeating_.cancel();
  scaleBy(1, 0.1f);
  if (!hover || !isScale || !interactable) return;
  Node& marker = hover->node();
  scaleTo(marker, vec3Default, {.seconds = 0.05f, .unscaled = true, .done = [&marker] { marker.setActive(false); }});
}
void MyButton::pressed(const TouchEvent& e) {
  Button::pressed(e);
  scaleBy(0.95f, 0.1f);
  hasRepeated_ = false;
  // Held for 0.7 seconds, it clicks at about 0.45, 0.55 and 0.65.
  if (repeats && interactable)
    repeating_ =
        schedule({.seconds = 0.45f, .period = 0.1f, .realTime = true, .whileActive = true}, [this] { clickAgain(); }, this);
}
void MyButton::clickAgain() {
  hasRepeated_ = true;
  auto gold = [this] { return whilePaid ? player().GetCurrencyValue(EnumCurrency::Gold) : 0; };
  int before = gold();
  // The click may destroy the button. The reference is then empty, and the test below stops before
  // it touches a member or asks for the gold again.
  Ref<MyButton> self = this;
  click();
  // With whilePaid, gold going from 100 to 90 keeps the job running; 100 to 100 ends it.
  if (self && (!interactable || (whilePaid && gold() >= before))) repeating_.cancel();
}
void MyButton::released(const TouchEvent& e, bool inside) {
  scaleBy(1, 0.1f);
  // The repeats were the clicks, so the release adds none. As Button::released is skipped, down_
  // is cleared here.
  if (hasRepeated_) {
    repeating_.cancel();
    down_ = false;
    return;
  }
  engine::sound().play("button_click");
  Button::released(e, inside);  // last: a click may do anything, also destroy the button
}
void MyButton::disabled() {
  Button::disabled();
  // A button hidden while small is put back at once, or it would still be small when shown again.
  if (!std::exchange(isSmall_, false)) return;
  scaling_.kill();
  node().scale = vec3Default;
}
void MyButton::OnSetButtonColor(bool isInteractable) {
  if (auto* image = piece.empty() ? node().getInChildren<Picture>() : nullptr) image->alpha = isInteractable ? 1 : 0.5f;
  interactable = isInteractable;
}

void ButtonScale::Down() {
  isDown = true;
  zoom(_tweenUp, _originalScale * zoomScale, Ease::Linear);
}
void ButtonScale::Up() {
  isDown = false;
  zoom(_tweenBack, _originalScale, Ease::OutBack);
}
void ButtonScale::zoom(TweenHandle& running, float to, Ease ease) {
  running.kill();
  running = scaleTo(node(), {to, to}, {.seconds = 0.1f, .ease = ease, .overshoot = 5});  // `duration` is not asked
}

}  // namespace Game
