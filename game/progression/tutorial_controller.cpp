/*
 * Leads the player through the tutorial steps in table order. Screens register with asks() which
 * steps they can show and where; frame() takes the first step not done, picks the best ask in
 * front, waits a moment and shows the panel. Show() lets other code start the step directly when
 * it is next. finish() ends what is shown, records the step and runs its follow-up, while hide()
 * only takes the panel away and leaves the step open. Progress is kept in the player's records;
 * the registered asks and the panel's state live here.
 */
#include "game/progression/tutorial_controller.h"
#include "engine/globals/time.h"
#include "engine/ui/screens.h"
#include "game/core/global.h"
#include "game/progression/tutorial_panel.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/tutorial_prefs.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/ui/screen_ids.h"

namespace Game {

REGISTER(TutorialController)

using Tag = ScriptTutorial::Tag;
using Type = ScriptTutorial::Type;

// ---- What is done.
static auto steps() { return tables().DB_Tutorial->DB_Tutorials(); }
static const DB_Tutorial_Model* stepOf(std::string_view tag) {
  for (auto* step : steps())
    if (step->Tag == tag) return step;
  return nullptr;
}
static bool isDone(const DB_Tutorial_Model& step) {
  auto* record = player().TutorialPrefs->GetTutorialStepPrefs(step.Id);
  // A step without a record counts as done, so it can't hold up the steps after it.
  return !record || record->Status == 1;
}
// These only end something. Who is already back needs none of them.
static bool leadsBack(std::string_view tag) {
  for (auto* back :
       {Tag::NoticeNewHero, Tag::GoBackSummon, Tag::GoBackHero, Tag::GoCloseTabBow, Tag::GoCloseTabWall, Tag::GoBackCastle})
    if (tag == back) return true;
  return false;
}
static bool standsStill(std::string_view tag) {  // a battle waits while it is explained
  for (auto* still : {Tag::NoticeHp, Tag::NoticeMp, Tag::NoticeControl, Tag::NoticeStart, Tag::GoSkillFara, Tag::GoSkillKai,
                      Tag::NoticeBowUpgrade})
    if (tag == still) return true;
  return false;
}
bool TutorialController::IsComplete(std::string_view tag) const {
  auto* step = stepOf(tag);
  // An unknown tag counts as complete, so code waiting on a step that is not in the table goes on.
  return !step || isDone(*step);
}
bool TutorialController::IsCompleteAll() const { return player().TutorialPrefs->IsCompleteAll(); }
void TutorialController::CompleteAll() {
  player().TutorialPrefs->SetCompleteAll();
  player().SaveSoon();
}
// Does nothing for an unknown tag or a step without a record. It does not check whether the step
// was done before; Complete() does, so that nothing is reported twice.
void TutorialController::SetComplete(std::string_view tag) {
  auto* step = stepOf(tag);
  auto& prefs = *player().TutorialPrefs;
  auto* record = step ? prefs.GetTutorialStepPrefs(step->Id) : nullptr;
  if (!record) return;
  FirebaseHandler::Instance()->TutorialComplete(step->Id);
  record->Status = 1;
  // Ids count from 0, so with 20 records the step with id 19 is the last. Reaching it completes
  // everything, even if an earlier step is still open.
  if (step->Id + 1 == int(prefs.StepPrefs.size())) CompleteAll();
  player().SaveSoon();
  // Sent last, so that listeners already see the new status.
  signal<TutorialSignal>().dispatch();
}
void TutorialController::Complete(std::initializer_list<std::string_view> tags) {
  for (auto tag : tags)
    if (!IsComplete(tag)) SetComplete(tag);
}

// Returns the gold for the caller to credit, and 0 once the first battle is on record. It credits
// nothing itself.
int TutorialController::endFirstBattle() {
  if (player().TutorialPrefs->HasFought()) return 0;
  Complete({Tag::NoticeHp, Tag::NoticeMp, Tag::NoticeControl, Tag::NoticeStart, Tag::GoSkillFara, Tag::GoHomeSummon});
  return Global::GoldTutorial;
}
void TutorialController::arriveHome() {
  if (int gold = endFirstBattle()) player().SetCurrency(EnumCurrency::Gold, gold);  // the program ended within the battle
  // Arguments count from 0 here, so 2 is the third stage. Once it is won, the steps around it have
  // lost their occasion and would block the later ones, so they are closed.
  auto* third = player().AdventurePrefs->FindStage(0, 2);
  if (third && third->Status == StageWon && IsComplete(Tag::GoStart))
    Complete({Tag::GoSkillKai, Tag::NoticeBowUpgrade, Tag::GoHomeCastle});
}

// ---- Whose turn it is.
const DB_Tutorial_Model* TutorialController::next() const {
  for (auto* step : steps())
    if (!isDone(*step)) return step;
  return nullptr;
}
bool TutorialController::IsNext(std::string_view tag) const {
  auto* step = next();
  return step && step->Tag == tag;
}
void TutorialController::asks(Component& owner, std::vector<TutorialAsk> wanted) {
  // Clears out asks whose owner is gone, as the list otherwise only grows while steps are open.
  std::erase_if(asked_, [&](auto& ask) { return !ask.owner; });
  if (IsCompleteAll()) return;
  for (auto& ask : wanted) asked_.push_back({std::move(ask), Ref<Component>::lasting(&owner)});
}

// A window is in front only when it is the current one and has finished moving. Anything else,
// such as a part of the scene, needs no window to be open. While the loader covers the screen
// nobody is in front.
static bool isInFront(const Component& owner) {
  auto* frame = ScreenFrame::current();
  if (!frame || frame->isPanelOpen(ScreenIds::SCREEN_LOADER_PANEL)) return false;
  auto* screen = dynamic_cast<const ScreenController*>(&owner);
  auto* window = frame->currentWindow();
  if (screen && screen->isWindow()) return window == screen && !screen->isInTransition();
  return !window;
}
// Searched anew at each call, since the node may have been replaced or switched off in the
// meantime.
static Node* targetOf(const TutorialTarget& wanted) {
  Node* target = wanted.find ? wanted.find() : nullptr;
  return target && target->active() ? target : nullptr;
}
// The step's own place, else the way to it that is nearest.
const TutorialController::Asked* TutorialController::askFor(const DB_Tutorial_Model& step) const {
  const Asked* found = nullptr;
  int from = -1;
  for (auto& ask : asked_) {
    auto *first = stepOf(ask.step), *last = ask.last.empty() ? first : stepOf(ask.last);
    // An ask covers the steps from its own to its last. The one that starts latest wins, and of
    // equals the first registered: for step 7, an ask for 7 beats one for 5 to 8, which beats one
    // for 2 to 9.
    if (!first || !last || step.Id < first->Id || step.Id > last->Id || first->Id <= from) continue;
    // An ask that names a target is passed over while that target is missing or inactive, so a
    // wider ask can take its place. One without a target needs only its owner in front.
    if (!ask.owner || !isInFront(*ask.owner) || (ask.target.find && !targetOf(ask.target))) continue;
    found = &ask;
    from = first->Id;
  }
  return found;
}

void TutorialController::frame() {
  // While something is shown, it is only checked: the panel must be open, the owner in front and
  // the target still the same active node.
  if (isVisible_) {
    auto* frame = ScreenFrame::current();
    bool isMeant = frame && frame->isPanelOpen(ScreenIds::TUTORIAL_PANEL) &&
                   (!hasOwner_ || (owner_ && isInFront(*owner_))) &&
                   (!wanted_.find || (target_ && target_ == targetOf(wanted_)));
    if (!isMeant) hide();  // something has come between; the step is still open
    return;
  }
  if (asked_.empty()) return;
  auto* step = next();
  if (!step) return asked_.clear();
  auto* ask = askFor(*step);
  Node* target = ask ? targetOf(ask->target) : nullptr;
  // The wait starts again whenever the step or its target changes, so nothing is shown until both
  // have held still. This frame only notes them, so even a pause of 0 takes one more frame.
  if (!ask || waiting_ != step->Id || waitingFor_.get() != target) {
    waiting_ = ask ? step->Id : -1;
    waitingFor_ = target;
    // Unscaled time, so the wait goes on while the game's time is stopped.
    since_ = clock().unscaledNow;
    return;
  }
  bool isOwn = ask->step == step->Tag;
  // What was tapped may still be on its way, so the way there is not shown again at once. Taps on one button may follow
  // fast.
  double pause = !isOwn ? 0.6 : target && target_ == target ? 0 : 0.2;
  // Pointing the way waits 0.6 seconds. The step's own place waits 0.2, or nothing when it is the
  // target shown last.
  if (clock().unscaledNow < since_ + pause) return;
  waiting_ = -1;
  // Only a way to the step was found, not its place, so a step that leads back is closed without
  // being shown.
  if (!isOwn && leadsBack(step->Tag)) return SetComplete(step->Tag);
  // A null step marks a mere pointer on the way: finishing it records nothing and runs no
  // follow-up.
  show(isOwn ? step : nullptr, *ask, ask->owner);
}

// ---- Showing it.
bool TutorialController::Show(std::string_view tag, Node* target, std::function<void()> then) {
  auto* step = next();
  if (!step || step->Tag != tag || isVisible_) return false;
  TutorialAsk ask{.step = tag, .then = std::move(then)};
  if (target) ask.target = Ref<Node>(target);
  show(step, ask, nullptr);
  return isVisible_;
}
void TutorialController::show(const DB_Tutorial_Model* step, const TutorialAsk& ask, Component* owner) {
  Node* target = targetOf(ask.target);
  step_ = step ? step->Tag : "";
  then_ = step ? ask.then : nullptr;
  owner_ = Ref<Component>::lasting(owner);
  // Kept apart from owner_, which also becomes empty when the owner is destroyed: frame() must
  // hide in that case, but not when there was none.
  hasOwner_ = owner;
  target_ = target;
  wanted_ = ask.target;
  isVisible_ = true;
  signal<TutorialPanelSignal>().dispatch(
      {step ? step->Type : Type::PointerClick, ask.place ? ask.place : target_, target_, step ? step->I2 : std::string()});
  auto* frame = ScreenFrame::current();
  // The panel may not have opened. Hiding at once keeps isVisible_ true to the screen and never
  // stops the time for a panel nobody sees.
  if (!frame || !frame->isPanelOpen(ScreenIds::TUTORIAL_PANEL)) return hide();
  timeScale().stop(TimeScale::Tutorial, standsStill(step_));
}
void TutorialController::hide() {
  // step_ and then_ are left as they are, because finish() reads them after this call.
  isVisible_ = false;
  timeScale().stop(TimeScale::Tutorial, false);
  if (auto* frame = ScreenFrame::current()) frame->hidePanel(ScreenIds::TUTORIAL_PANEL);
}
bool TutorialController::IsVisible(std::initializer_list<std::string_view> tags) const {
  return isVisible_ && std::find(tags.begin(), tags.end(), step_) != tags.end();
}
void TutorialController::finish() {
  if (!isVisible_) return;
  // Hidden before the step is recorded, so that time runs again and listeners or the follow-up can
  // show the next step; Show() refuses while one is visible.
  hide();
  if (!step_.empty()) Complete({std::exchange(step_, {})});
  // Taken out before it runs, so a Show() inside it can store a new follow-up.
  if (auto then = std::exchange(then_, nullptr)) then();
}

}  // namespace Game
