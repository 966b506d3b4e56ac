/*
 * Puts one step of the tutorial on the screen. A TutorialPanelSignal loads the panel if need be
 * and shows it; its propertiesSet lifts the target and opens the parts that suit the step's type,
 * each with the translated words. Hand and bubble are placed anew in lateFrame, so they follow a
 * target that moves. A tap on the target or OnClick leads to the controller's finish(), and hiding
 * takes the lifts back.
 */
#include "game/progression/tutorial_panel.h"
#include "engine/drawing/painter.h"
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/progression/tutorial_controller.h"
#include "game/ui/scene_screens.h"
#include <algorithm>

namespace Game {

REGISTER(TutorialTouch)
REGISTER(TutorialClickerPanelController)
REGISTER(TutorialHandPanelController)
REGISTER(TutorialPointerDownPanelController)
REGISTER(TutorialPointerUpPanelController)
REGISTER(TutorialPointerDragPanelController)
REGISTER(TutorialBubblePanelController)
REGISTER(TutorialNoticePanelController)
REGISTER(TutorialPanelController)
HANDLES(TutorialPanelSignal, inHome | inBattles, [](ScreenFrame& screens, const TutorialPanelProperties& step) {
  if (!screens.isRegistered(ScreenIds::TUTORIAL_PANEL)) screens.load(ScreenIds::TUTORIAL_PANEL);  // few scenes need it
  screens.showPanel(ScreenIds::TUTORIAL_PANEL, step);
})

static Vec2 fromMiddle(const Node& target) { return screenPlace(target) - Vec2{screen().width / 2, screen().height / 2}; }

// ---- The hand.
void TutorialPointerPanel::propertiesSet() {
  // One above the target, which light() lifts to Tutorial + 1, so that the target does not cover
  // the hand.
  liftAbove(*_hand, ScreenFrame::Tutorial + 2);
  lateFrame();  // the first picture shows it in its place, too
}
void TutorialPointerPanel::hiding() { restoreLift(*_hand); }
void TutorialHandPanelController::propertiesSet() {
  TutorialPointerPanel::propertiesSet();
  Node& target = *properties().target;
  auto* button = target.getInChildren<Button>();
  Node& control = button ? button->node() : target;
  auto* touch = control.get<TutorialTouch>();
  // The listener stays on the control after the step and is used again the next time. That is why
  // hiding() empties `tapped`: a later tap would otherwise finish some other step.
  touch_ = touch ? touch : &control.add<TutorialTouch>();
  touch_->tapped = [] { TutorialController::Instance().finish(); };
}
void TutorialHandPanelController::hiding() {
  TutorialPointerPanel::hiding();
  if (touch_) touch_->tapped = nullptr;
}
void TutorialPointerPanel::lateFrame() {
  if (!properties().target) return;
  Vec2 at = fromMiddle(*properties().target);
  bool isFromAbove = at.y > 120;                 // low on the screen
  if (auto* box = properties().target->box()) {  // beside the words of a button, and at its edge
    // A box 200 wide and 80 high moves the hand 40 to the right, and 24 up when it comes from
    // above, else 24 down. A box 100 wide moves it not at all.
    at.x += std::max(0.f, box->size.x / 2 - 60);
    if (box->size.x > 120) at.y += (isFromAbove ? -0.3f : 0.3f) * std::min(box->size.y, 100.f);
  }
  _hand->position = at + lead();
  _hand->rotation = isFromAbove ? 180 : 0;
}

void TutorialPointerDragPanelController::propertiesSet() {
  TutorialPointerPanel::propertiesSet();
  _tmp->set(properties().message);
  _tmp->node().parent()->setActive(!properties().message.empty());
}
void TutorialPointerDragPanelController::lateFrame() {
  TutorialPointerPanel::lateFrame();
  _hand->setActive(input().touches().empty());  // who drags has understood
}
Vec2 TutorialPointerDragPanelController::lead() const {  // shows the way onto the field, again and again
  // A round takes 1.6 seconds: 1.1 on the way, then 0.5 at rest at its end, where min() holds t at
  // 1. After 0.55 seconds t is 0.5 and the hand is halfway, at {115, -125}.
  float t = float(std::fmod(clock().unscaledNow, 1.6)) / 1.1f;
  return Vec2{230, -250} * ease(Ease::InOutQuad, std::min(t, 1.f));
}

// ---- Words.
void TutorialBubblePanelController::propertiesSet() {
  _tmp->set(properties().message);
  lateFrame();
}
void TutorialBubblePanelController::lateFrame() {
  if (properties().target) _bubble->position = fromMiddle(*properties().target);
}
void TutorialNoticePanelController::propertiesSet() {
  // The tween of the last message counts with that message's letters, so it has to stop before the
  // new text is set.
  Kill(false);
  _tmp->set(properties().message);
  _tmp->reveal = 0;
  constexpr float coming = 0.3f, pause = 0.2f, speaking = 0.5f, all = coming + pause + speaking;
  // Bytes of the form 10xxxxxx continue a UTF-8 character and are left out: "é" has two bytes and
  // counts once.
  auto step = [this,
               letters = float(std::ranges::count_if(_tmp->text, [](char c) { return (c & 0xc0) != 0x80; }))](float t) {
    float now = t * all;
    _kana->position.x = -800 * (1 - ease(Ease::OutQuad, std::min(now / coming, 1.f)));
    // Nothing is revealed during the first 0.5 seconds. Of 40 letters, 20 stand at 0.75 seconds;
    // at the end the count gives way to -1.
    _tmp->reveal = t == 1 ? -1 : int(letters * std::max(0.f, now - coming - pause) / speaking);
  };
  step(0);
  speech_ = tween(*this, {.seconds = all, .ease = Ease::Linear, .unscaled = true, .step = step});
}

// ---- The panel.
void TutorialPanelController::propertiesSet() {
  using Type = ScriptTutorial::Type;
  auto& step = properties();
  light(step.target);
  bool isSpoken = step.type == Type::Talking, isBubble = step.type == Type::Bubble;
  if (!isSpoken) sound().play("tutorial_hand");
  auto show = [&](ScreenController& part, bool on, const Ref<Node>& at) {
    // Hidden first even when it is shown again, so a part left over from the step before does not
    // stay beside the new one.
    part.hide(false);
    if (on) part.show(hold(TutorialPart{at, step.message.empty() ? "" : translate(step.message)}));
  };
  show(*_clickPanel, isSpoken || isBubble, {});
  show(*_panelNotice, isSpoken, {});
  show(*_panelBubble, isBubble, step.position);
  show(*_panelHand, step.type == Type::PointerClick, step.target);
  show(*_panelPointerDown, false, {});
  show(*_panelPointerUp, step.type == Type::PointerUp, step.target);
  show(*_panelPointerDrag, step.type == Type::PointerDrag, step.target);
}
void TutorialPanelController::hiding() {
  light({});
  for (ScreenController* part :
       {(ScreenController*)_clickPanel, (ScreenController*)_panelNotice, (ScreenController*)_panelBubble,
        (ScreenController*)_panelHand, (ScreenController*)_panelPointerUp, (ScreenController*)_panelPointerDrag})
    part->hide(false);
}
void TutorialPanelController::light(const Ref<Node>& target) {
  // The old target goes back before `lit_` forgets it; otherwise it would stay above the panel.
  if (lit_) restoreLift(*lit_);
  lit_ = target;
  if (lit_) liftAbove(*lit_, ScreenFrame::Tutorial + 1);
}
void TutorialPanelController::OnClick() {
  // The first tap during a speech completes the tween, and the next one finishes the step.
  if (_panelNotice->IsPlaying()) {
    hasNews();  // all of it is there to read
    return _panelNotice->Kill(true);
  }
  TutorialController::Instance().finish();
}

}  // namespace Game
