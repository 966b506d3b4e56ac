/*
 * Draws one place of the maze and plays its changes. A layout compares the place's level with the
 * player's and shows it as passed, current or ahead; the animations then alter the look without
 * writing to the saved maze. Clicks go on to the window, which also lends the flag figure that all
 * places share. A jump hooks itself onto that flag, so each new layout, each new jump and
 * disabling take the hooks off first.
 */
#include "game/tournament/maze_node.h"
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "game/core/random_utils.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_tournament.h"
#include "game/tournament/popups.h"
#include "game/tournament/tournament_window.h"

namespace Game {
REGISTER(UITournamentNode)

NodeEnemy& UITournamentNode::place() const { return *player().tournamentPrefs->FindNode(floor_, level_, node_); }

// The coordinates must be set before UpdateUI, because type() and place() find the saved record by
// them.
void UITournamentNode::Init(TournamentWindowController& screen, int floor, int levelID, int nodeID, bool back) {
  screen_ = screen;
  floor_ = floor;
  level_ = levelID;
  node_ = nodeID;
  UpdateUI(back);
}
void UITournamentNode::ButtonClick() { screen_->OnClickNode(type(), state_, level_, node_, isIconShown()); }
void UITournamentNode::ButtonClickBox() { screen_->OpenPopupAftifact(floor_, level_, node_); }

// ---- Which ways there are.
bool UITournamentNode::CheckShowNodeTarget(int numCurNode, int numBackNode, int from, int nodeID) {
  // From three places to two, place 1 leads to 0 and 1, while 0 leads only to 0 and 2 only to 1.
  // From two to three, place 0 leads to 0 and 1, and place 1 to 1 and 2. With other counts every
  // place is open.
  if (numBackNode == 3 && numCurNode == 2) return nodeID == from || nodeID == from - 1;
  if (numBackNode == 2 && numCurNode == 3) return nodeID == from || nodeID == from + 1;
  return true;
}
bool UITournamentNode::isReachableFrom(int from) const {
  return CheckShowNodeTarget(screen_->placesOf(level_), screen_->placesOf(level_ - 1), from, node_);
}

// ---- Its look.
void UITournamentNode::showIcon(bool on, std::string_view animation) {
  iconAnim->node().setActive(on);
  if (!on) return;
  // A kind without a figure in the table keeps the one it has, and the same figure is not set
  // twice.
  if (auto* figure = tables().DB_NodeDataAssets->figureOf(type()); figure && iconAnim->figure != *figure)
    iconAnim->setFigure(*figure);
  iconAnim->play(animation, true);
}
void UITournamentNode::showBase(std::string_view animation) {
  baseAnim->node().setActive(!animation.empty());
  if (!animation.empty()) baseAnim->play(animation, true);
}
void UITournamentNode::setButtons(bool on) {
  for (auto& button : btnSelects) button->setEnabled(on);
}
void UITournamentNode::UpdateUI(bool back) {
  forgetFlag();
  node().setActive(true);
  // back counts as 1: a player on level 5 is laid out as if still on level 4.
  int at = player().tournamentPrefs->tournamentInfo.level - back;
  // Everything is shut first, so the branches below need only switch on what they show.
  objArrow->setActive(false);
  anim->setActive(false);
  setButtons(false);
  showBase("idle_close");
  // This holds whatever the player's level is. With three floors it is the portal of floor 2.
  if (type() == TournamentNodeType::portal && floor_ + 1 == int(player().tournamentPrefs->lstTournamentFloor.size())) {
    state_ = NodeState::current;  // the end of it all
    showIcon(true);
    showBase("idle_choose");
    setButtons(true);
  } else if (level_ < at) showPassed(at);
  else if (level_ == at) showCurrent();
  else showAhead(at);
}
void UITournamentNode::showPassed(int at) {
  state_ = NodeState::previour;
  auto& own = place();
  bool isStart = type() == TournamentNodeType::main;
  // The start counts as passed even while its state is none; other places need isPassed.
  bool isPassed = own.nodeEnemyState == NodeEnemyState::isPassed || (isStart && own.nodeEnemyState == NodeEnemyState::none);
  showIcon(false);
  showBase(isPassed ? "idle_open" : "");
  // The flag stands on the passed place just below the player's level.
  if (isPassed && level_ == at - 1) standFlag();
  // The box stays until its artifact has been received; the start has none.
  anim->setActive(isPassed && !isStart && !own.isReceiveArtifact);
}
void UITournamentNode::showCurrent() {
  state_ = NodeState::current;
  // Relies on the window's backNodeIDSelected, the place the player came from. A closed place
  // keeps the shut plate and takes no clicks.
  bool isOpen = isReachableFrom(screen_->backNodeIDSelected) && place().nodeEnemyState != NodeEnemyState::dismiss;
  showIcon(isOpen, "idle_open");
  if (!isOpen) return;
  showBase("idle_choose");
  objArrow->setActive(true);
  kindName->setTerm(kindTerm(type()) + "_name");
  setButtons(true);
}
void UITournamentNode::showAhead(int at) {
  state_ = NodeState::next;
  bool isPortal = type() == TournamentNodeType::portal;
  showIcon(!place().isFight() || level_ == at + 1, isPortal ? "idle" : "idle_close");  // fights farther off lie in the dark
  // Even a place whose icon is hidden takes clicks; ButtonClick tells the window whether the icon
  // was shown.
  setButtons(!isPortal);
}

// ---- Places that close.
Routine UITournamentNode::vanish(float before, float afterwards, std::function<void()> done) {
  // Arrow and buttons go before the first wait, so the place cannot be clicked while it closes.
  // done runs only after the last wait.
  objArrow->setActive(false);
  setButtons(false);
  if (before > 0) co_await Seconds(before);
  iconAnim->restart("die", false);
  sound().play("maze_close");
  co_await Seconds(iconAnim->length("die"));
  iconAnim->node().setActive(false);
  co_await Seconds(afterwards);
  if (done) done();
}
void UITournamentNode::HideNodeIcon(std::function<void()> done) { start(vanish(0, 0.4f, std::move(done))); }
void UITournamentNode::Dismiss(std::function<void()> done) {
  showBase("idle_close");
  start(vanish(0.4f, 0.5f, std::move(done)));
}
// Start and portal keep their icon as it is, reachable or not; the other places open it or let it
// vanish.
void UITournamentNode::SetBaseAnim_BornChoose(int from) {
  bool hasStates = type() != TournamentNodeType::main && type() != TournamentNodeType::portal;
  if (isReachableFrom(from)) {
    if (hasStates) showIcon(true, "idle_open");
    baseAnim->restart("born_choose", false);
    baseAnim->queue("idle_choose", true);
  } else if (hasStates && isIconShown()) start(vanish(0.5f, 0, {}));
}
void UITournamentNode::SetBaseAnim_End() {
  if (place().nodeEnemyState == NodeEnemyState::dismiss) baseAnim->restart("idle_end", false);
}

// ---- The player's flag.
Vec2 UITournamentNode::flagPlace() const {  // on the plate
  Node& flag = screen_->playerFlagAnim->node();
  // The flag's box must be up to date before it is read. The result is the shift that brings its
  // centre to the plate's: in x, a plate at 100 of width 80 and a flag at 10 of width 40 give 140
  // - 10 - 20 = 110.
  layoutNow(flag);
  Vec2 middle = node().box()->at + node().box()->size * 0.5f + Vec2{0, 42};
  return middle - flag.box()->at - flag.box()->size * 0.5f;
}
void UITournamentNode::standFlag() {
  Node& flag = screen_->playerFlagAnim->node();
  // A move still running would pull the flag away again.
  killTweens(flag);
  flag.position = flagPlace();
  screen_->playerFlagAnim->play("idle", true);
}
void UITournamentNode::forgetFlag() {
  event_.remove();
  complete_.remove();
  isStill_ = false;
}
void UITournamentNode::FlagJump(FlagTold told) {
  forgetFlag();
  // Set after forgetFlag, which clears it. While it is on, frame() leaves the plate alone and the
  // tweens below can move it.
  isStill_ = true;
  Figure& flag = *screen_->playerFlagAnim;
  killTweens(flag.node());
  moveTo(flag.node(), flagPlace(), {.seconds = 0.7f, .ease = Ease::InOutQuad});
  flag.restart("atk", false);
  sound().play("maze_step");
  event_ = flag.onEvent.add(this, [this, told](Figure&, const Figure::Entry&, const std::string& event) {
    if (event == "attack") told(FlagIconState::atk);
    if (event != "end") return;
    // The landing is played once per jump. The plate starts from zero, since the sway may have
    // left it elsewhere, and goes out and back in 0.2 seconds.
    event_.remove();
    Node& plate = *mainAnim;
    plate.position = {};
    moveTo(plate, {0, 25}, {.seconds = 0.1f, .done = [&plate] { moveTo(plate, {}, {.seconds = 0.1f}); }});
    told(FlagIconState::end);
    shakeRotation(*screen_->tfContent, 15, {.seconds = 0.4f});
    shakePosition(*screen_->tfContent, {.strength = {40, 40}}, {.seconds = 0.4f});
  });
  complete_ = flag.onComplete.add(this, [this, told](Figure& figure, const Figure::Entry&) {
    // Unhooked before the idle loop starts, so that loop cannot report the jump as complete again;
    // the plate may sway from here on.
    forgetFlag();
    figure.play("idle", true);
    told(FlagIconState::animComplete);
  });
}

// ---- All places sway a little, each in its own time.
void UITournamentNode::enabled() { speed_ = 1.1f + 0.15f * float(generalRandom().range(0, 6)); }
void UITournamentNode::frame() {
  if (isStill_) return;
  bob_ += dt() * speed_;
  // Moves between -3 and 3. At a speed of 1.1 a full sway takes 2π / 1.1, about 5.7 seconds.
  mainAnim->position.y = 3 * std::sin(bob_);
}
void UITournamentNode::disabled() { forgetFlag(); }

}  // namespace Game
