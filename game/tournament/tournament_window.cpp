/*
 * Draws the maze of the player's floor from the saved record and turns taps into popups, fights
 * and moves. A tap goes through OnClickNode() to the popup of its place; the popup's callback
 * settles the choice in the record, and then the widgets play it and the maze is drawn again. The
 * place being dealt with lives in chosen(), outside the window, so it is still known on the return
 * from a fight. While something moves, objPanelActive keeps further taps away. isUpdateNode
 * separates an opening after hiding(), which draws everything, from a mere refresh.
 */
#include "game/tournament/tournament_window.h"
#include "engine/globals/random.h"
#include "engine/text/translate.h"
#include "game/save/game_data.h"
#include "game/save/new_day.h"
#include "game/save/records/castle_prefs.h"
#include "game/save/records/tournament_every_day.h"
#include "game/save/vip_controller.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_tournament.h"
#include "game/tournament/popups.h"
#include "game/ui/confirm_popup.h"
#include "game/ui/routes.h"
#include "game/ui/tester.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(TournamentWindowController)

static PrefsV1::TournamentPrefs& floors() { return *player().tournamentPrefs; }
static TournamentInfo& standing() { return floors().tournamentInfo; }
static NodeSelected& chosen() { return maze().tournamentNodeSelected; }
static int drawSeconds(int from, int to) { return random().range(from, to); }

// A negative type marks a gap in the level, so a record alone isn't enough to count as a place.
int TournamentWindowController::placesOf(int levelID) const {
  int many = 0;
  for (int place = 0; place < 3; place++)
    if (auto* node = floors().FindNode(floor(), levelID, place)) many += node->nodeType >= 0;
  return many;
}
// Both lookups throw when out of range: levelID must lie in 0 to 11, and nodeID within that
// level's list.
UITournamentNode& TournamentWindowController::widget(int levelID, int nodeID) {
  return *levels().at(std::size_t(levelID))->at(std::size_t(nodeID));
}

// ---- Opening.
void TournamentWindowController::created() {
  // A hidden window can wait: hiding() has set isUpdateNode, so its next opening draws the places
  // anew.
  signal<NewDaySignal>().add(this, [this] {
    if (isVisible()) OnResetDay();
  });
}
void TournamentWindowController::propertiesSet() {
  objPanelActive->setActive(false);
  objBuffHP->setActive(false);
  objTest->setActive(Tester::HasInstance());
  bool isReturning = chosen().isFirstOpenAftifact;
  if (!standing().isInitNode) floors().DrawMaze();
  else if (isUpdateNode) sendRank();  // not whenever something above it has closed
  if (!isUpdateNode) return UpdateUIMain();
  UpdateUIMain();
  // After a won fight the record already stands a level further. The maze is first drawn one level
  // back, so that the flag has somewhere to jump from.
  UpdateUINode(isReturning);
  if (isReturning) backFromWonFight();
}
void TournamentWindowController::shown() {
  // From here until hiding(), another propertiesSet() refreshes the floor's name and ground, the
  // resets and the castle's health, but not the places.
  isUpdateNode = false;
  tournamentCoolDownTimeMain->Init();
  signal<CommonPanelControllerClose_Signal>().dispatch();
}
void TournamentWindowController::backFromWonFight() {
  objPanelActive->setActive(true);
  jumpToSelected([this] {
    // Cleared here, so that the next opening doesn't play the jump and offer the artifact again.
    chosen().SetOpenAftifact(false);
    OpenPopupAftifact(chosen().floorID, chosen().levelID, chosen().nodeID);
  });
}
void TournamentWindowController::UI_Close() {
  close();
  signal<CommonPanelController_Signal>().dispatch();
}

// ---- A new day, or a new maze.
void TournamentWindowController::OnResetDay() {
  // Hiding comes before opening: a window that went through hiding() has isUpdateNode set and
  // draws its places, not just its header.
  signal<PopupHideAllWindow_Signal>().dispatch();
  signal<TournamentWindowSignal>().dispatch();
}
static bool mayDrawAnother() { return VipController::Instance().vipBenefitModel.BonusUnlockDailyRefreshPrimitiveMaze; }
void TournamentWindowController::ButtonDailyReset() {
  if (!mayDrawAnother()) return toast("Tournament/dailyreset_vip2");
  if (floors().numberDailyReset <= 0) return toast("Tournament/dailyreset_outof");
  signal<ConfirmPopupSignal>().dispatch(
      {translate("Tournament/dailyreset_question"), [self = Ref<TournamentWindowController>(this)] {
         // Asked again, because the window may be gone or the last reset used up while the
         // question stood open.
         if (!self || floors().numberDailyReset <= 0) return;
         --floors().numberDailyReset;
         beginMaze();
         self->OnResetDay();
         toast("Tournament/dailyreset_outof");
       }});
}
void TournamentWindowController::sendRank() {
  // 0 stands for no time yet. The number drawn is kept in the record, so later calls send the same
  // one until something replaces it, as skipFight() does.
  if (floors().timeCompleteLevel == 0) floors().timeCompleteLevel = drawSeconds(180, 220);
  requestServer->SendRankToServer(floors().timeCompleteLevel);
}

// ---- What is seen.
void TournamentWindowController::UpdateUIMain() {
  txtFloorName->set(translate("Tournament/floor_" + std::to_string(floor() + 1)));
  // The pictures repeat when there are more floors than pictures: with 4 of them, floor 5 shows
  // number 1. The check for an empty list also keeps the remainder from dividing by zero.
  if (!floorFields.empty())
    for (auto& ground : grounds) ground->sprite = floorFields[std::size_t(floor()) % floorFields.size()];
  txtDailyReset->set(translate("Button/btn_daily_reset", {{"0", std::to_string(floors().numberDailyReset)}, {"1", "1"}}));
  txtDailyReset->node().getInParents<Button>()->isSpent = !mayDrawAnother() || floors().numberDailyReset <= 0;
  auto& wall = player().tournamentTournamentEveryDay->tournamentGameInfo;
  // Before the first fight of the day there is no health to show, so the castle counts as whole.
  float share = wall.isInit && wall.maxHP > 0 ? std::clamp(wall.curHP / wall.maxHP, 0.f, 1.f) : 1;
  castleHealth->value = share;
  // Rounds up, so that a castle with 0.4% left shows 1% and not 0%. The small deduction keeps a 50
  // that rounding has made a hair larger from showing as 51.
  castleHealthText->set(std::to_string(int(std::ceil(share * 100 - 0.01f))) + "%");
}
void TournamentWindowController::UpdateUINode(bool backToDarkMaze) {
  // The flag counts as 1: at level 5, a return from a won fight draws the maze as it was at level
  // 4.
  int level = standing().level - backToDarkMaze;
  for (int place = 0; place < 3; place++)
    if (auto* below = floors().FindNode(floor(), level - 1, place);
        below && below->nodeEnemyState == NodeEnemyState::isPassed)
      backNodeIDSelected = place;
  auto all = levels();
  for (int id = 0; id < int(all.size()); id++)
    for (int place = 0; place < int(all[std::size_t(id)]->size()); place++) {
      // The widgets are laid out for the fullest maze. Those without a place in this one are
      // hidden and don't get Init().
      auto* node = floors().FindNode(floor(), id, place);
      bool isThere = node && node->nodeType >= 0;
      auto& shown = widget(id, place);
      shown.node().setActive(isThere);
      if (isThere) shown.Init(*this, floor(), id, place, backToDarkMaze);
    }
  showPaths(level);
  scrollTo(level, isUpdateNode ? 0 : 0.75f);
}
void TournamentWindowController::showPaths(int level) {
  // A place is walked when it lies below the player's level and was passed; on level 0 it is
  // enough that it exists.
  auto isOn = [&](int id, int place) {
    auto* node = floors().FindNode(floor(), id, place);
    return node && id < level && (id == 0 || node->nodeEnemyState == NodeEnemyState::isPassed);
  };
  for (auto& path : paths) {
    auto& name = path->node().name;  // Path10_00
    // atoi() stops at the underscore, so Path10_00 gives level 10, and the last two characters
    // give places 0 and 0. The names of the nodes must keep this form.
    int from = std::atoi(name.c_str() + 4), a = name[name.size() - 2] - '0', b = name.back() - '0';
    auto* next = floors().FindNode(floor(), from + 1, b);
    // Open paths leave the place where the player stands. At level 3, Path2_01 is white if place 0
    // of level 2 was passed and place 1 of level 3 isn't dismissed; it turns gold once both ends
    // are walked.
    bool isOpen = from == level - 1 && isOn(from, a) && next && next->nodeEnemyState != NodeEnemyState::dismiss;
    path->colour = Color::hex(isOn(from, a) && isOn(from + 1, b) ? 0xffc93c : isOpen ? 0xffffff : 0xa08fcb);
  }
}
void TournamentWindowController::scrollTo(int level, float seconds) {  // it stands in the middle
  auto* view = tfContent->getInParents<ScrollView>();
  // The level is held to 0 to 11, since widget() throws beyond that. The layout has to run before
  // the box is read, or its position could be out of date.
  auto& first = widget(std::clamp(level, 0, 11), 0).node();
  layoutNow(first);
  float middle = first.box()->at.x + first.box()->size.x / 2;
  // A place at 900 with a width of 100 has its middle at 950; in a view 600 wide that scrolls to
  // 650. The limits keep the ends of the maze at the edges of the view.
  view->scrollTo({std::clamp(middle - view->node().box()->size.x / 2, 0.f, view->farthest().x), 0}, seconds);
}
// Only shows the percentage, over the chosen place; the stored health isn't touched here.
void TournamentWindowController::healWall(int percent) {
  txtBuffHP->set(std::to_string(percent) + "%");
  Node& label = *objBuffHP;
  label.setActive(true);
  label.position = widget(chosen().levelID, chosen().nodeID).node().box()->at;
  moveTo(label, label.position + Vec2{0, -2 * Node::unit}, {.seconds = 2, .done = [&label] { label.setActive(false); }});
}

// ---- Moving. Everything has been decided; only the player watches.
void TournamentWindowController::HideNodeInLevel(std::function<void()> done) {
  // The other places are closed in the record first, so that showPaths() already colours by the
  // new state while their widgets still vanish.
  closeOtherPlaces();
  showPaths(standing().level);
  dismissOthers(std::move(done));
}
// The first other place still shown takes done along, and the rest get an empty function, so it
// runs just once. If 1 was chosen of 0, 1 and 2, place 0 carries it. With nobody to dismiss, it
// runs at once. All three widgets are asked for, so the level's list must hold three, even if some
// are hidden.
void TournamentWindowController::dismissOthers(std::function<void()> done) {
  for (int place = 0; place < 3; place++)
    if (auto& other = widget(chosen().levelID, place); place != chosen().nodeID && other.isIconShown())
      other.Dismiss(std::exchange(done, {}));
  if (done) done();
}
void TournamentWindowController::jumpToSelected(std::function<void()> done) {
  objPanelActive->setActive(true);
  // A copy, because the animations run on after this returns and chosen() may change meanwhile.
  NodeSelected at = chosen();
  auto& target = widget(at.levelID, at.nodeID);
  // The icon goes first, then the flag jumps and reports its stages: the next level's places react
  // to atk, the level's own to end. Only animComplete draws the maze anew, frees the touches and
  // calls done.
  target.HideNodeIcon([this, at, &target, done = std::move(done)] {
    target.FlagJump([this, at, done](FlagIconState state) {
      auto each = [&](int level, auto&& act) {
        // Going by the record keeps widget() in range: beyond the last level FindNode() gives
        // nothing.
        for (int place = 0; place < 3; place++)
          if (auto* node = floors().FindNode(at.floorID, level, place); node && node->nodeType >= 0)
            act(widget(level, place));
      };
      if (state == FlagIconState::atk) each(at.levelID + 1, [&](auto& next) { next.SetBaseAnim_BornChoose(at.nodeID); });
      if (state == FlagIconState::end) each(at.levelID, [](auto& own) { own.SetBaseAnim_End(); });
      if (state != FlagIconState::animComplete) return;
      UpdateUIMain();
      UpdateUINode(false);
      objPanelActive->setActive(false);
      if (done) done();
    });
  });
}

// ---- Taps on the maze.
void TournamentWindowController::OnClickNode(TournamentNodeType type, NodeState state, int levelID, int nodeID,
                                             bool isSeen) {
  // Taps on places in other states do nothing.
  if (state == NodeState::current) ClickToCurrentNode(type, levelID, nodeID);
  if (state == NodeState::next) ClickToNextNode(type, levelID, nodeID, isSeen);
}
void TournamentWindowController::select(int levelID, int nodeID) {
  // The place must exist in the record, as its type is read without a check.
  auto* node = floors().FindNode(floor(), levelID, nodeID);
  chosen() = {floor(), levelID, nodeID, TournamentNodeType(node->nodeType)};
}
void TournamentWindowController::ClickToCurrentNode(TournamentNodeType type, int levelID, int nodeID) {
  if (levelID > standing().level) return toast("Tournament/ahead");  // the last portal is lit from afar
  // The artifact of the level below has to be taken before anything on this one opens.
  if (!floors().CheckReceivedBox(floor(), levelID - 1)) return toast("Tournament/receive_artifact");
  switch (type) {
    case TournamentNodeType::battlefield:
    case TournamentNodeType::darkside:
    case TournamentNodeType::boss: return openFight(levelID, nodeID, true);
    case TournamentNodeType::hero_temple: return openTemple(levelID, nodeID, true);
    case TournamentNodeType::immortal_foutain: return openFountain(levelID, nodeID, true);
    case TournamentNodeType::portal: return openPortal();
    default: return;
  }
}
// Looks ahead: the popups open with isCurrent false. An unseen battlefield or darkside gives no
// more than a toast, while a boss can be looked at even in the dark.
void TournamentWindowController::ClickToNextNode(TournamentNodeType type, int levelID, int nodeID, bool isSeen) {
  switch (type) {
    case TournamentNodeType::battlefield:
    case TournamentNodeType::darkside: return isSeen ? openFight(levelID, nodeID, false) : toast("Tournament/nodeDark");
    case TournamentNodeType::boss: return openFight(levelID, nodeID, false);
    case TournamentNodeType::hero_temple: return openTemple(levelID, nodeID, false);
    case TournamentNodeType::immortal_foutain: return openFountain(levelID, nodeID, false);
    default: return;
  }
}

// Looking at a fight selects nothing. The place is chosen when the popup calls back, before
// fight() or skipFight(), since both rely on chosen().
void TournamentWindowController::openFight(int levelID, int nodeID, bool isCurrent) {
  signal<PopupTournamentFighting_Signal>().dispatch(
      {{floor(), levelID, nodeID}, isCurrent, [this, levelID, nodeID](bool skips) {
         select(levelID, nodeID);
         skips ? skipFight() : fight();
       }});
}
void TournamentWindowController::fight() {
  objPanelActive->setActive(true);
  // The heroes are picked only after the other places have vanished; touches are blocked until
  // then.
  HideNodeInLevel([this] {
    objPanelActive->setActive(false);
    signal<PopupTournamentSelectHero_Signal>().dispatch({chosen().nodeSelected, chosen().floorID, chosen().levelID});
  });
}
void TournamentWindowController::skipFight() {
  closeOtherPlaces();
  maze().SetTournamentNodeHasPassed();
  // Set before sendRank(), which would otherwise send the time already stored. A skipped fight has
  // no jump: the maze is simply drawn at its new state.
  floors().timeCompleteLevel = drawSeconds(120, 200);
  sendRank();
  UpdateUIMain();
  UpdateUINode(false);
  OpenPopupAftifact(chosen().floorID, chosen().levelID, chosen().nodeID);
}
void TournamentWindowController::openTemple(int levelID, int nodeID, bool isCurrent) {
  if (isCurrent) select(levelID, nodeID);
  // Unlike the fountain, this doesn't wait for the other places: they vanish while the flag is
  // already on its way.
  signal<PopupTournamentHeroTemp_Signal>().dispatch({tfBagHeroTemple, {floor(), levelID, nodeID}, isCurrent, [this] {
                                                       sendRank();
                                                       dismissOthers({});
                                                       jumpToSelected({});
                                                     }});
}
void TournamentWindowController::openFountain(int levelID, int nodeID, bool isCurrent) {
  // Read once and handed on, so that both popups and the label over the place name the same
  // percentage.
  int percent = player().tournamentTournamentEveryDay->GetPercent_ImmortalFountain();
  if (!isCurrent) return signal<PopupTournamentImmortal_Signal>().dispatch({false, percent, [] {}});
  select(levelID, nodeID);
  // Two steps: agreeing closes the other places, and once they are gone a second popup asks
  // whether to drink. useFountain() learns of either answer and the flag jumps in both cases; only
  // the label depends on drinking.
  signal<PopupTournamentImmortal_Signal>().dispatch({true, percent, [this, percent] {
                                                       objPanelActive->setActive(true);
                                                       HideNodeInLevel([this, percent] {
                                                         objPanelActive->setActive(false);
                                                         signal<PopupTournamentReceiveImmortal_Signal>().dispatch(
                                                             {[this, percent](bool drinks) {
                                                               useFountain(drinks);
                                                               if (drinks) healWall(percent);
                                                               sendRank();
                                                               jumpToSelected({});
                                                             }});
                                                       });
                                                     }});
}
void TournamentWindowController::openPortal() {
  // Floors count from 0: of 3, floor 2 is the last and its portal leads nowhere.
  if (floor() + 1 >= int(floors().lstTournamentFloor.size())) return toast("Tournament/maxFloor");
  signal<PopupTournamentPortal_Signal>().dispatch({[this] { ButtonNextFloor(); }});
}
void TournamentWindowController::ButtonNextFloor() {
  // The new floor is settled before the light appears, so nothing is lost if the passage is cut
  // short.
  maze().SetTournamentNextFloor();
  passage->setActive(true);
  passing_.stop();
  passing_ = start(pass());
}
Routine TournamentWindowController::pass() {
  co_await Seconds(0.55f);  // the light hides the change
  UpdateUIMain();
  UpdateUINode(false);
  co_await Seconds(0.55f);
  passage->setActive(false);
}
// Does at once what pass() may not have reached yet. The routine is stopped first, or it would
// draw the maze a second time.
void TournamentWindowController::arrive() {
  passing_.stop();
  passage->setActive(false);
  UpdateUIMain();
  UpdateUINode(false);
}
// Ends the passage without drawing, because isUpdateNode makes the next opening draw everything.
void TournamentWindowController::hiding() {
  isUpdateNode = true;
  passing_.stop();
  passage->setActive(false);
}
void TournamentWindowController::OpenPopupAftifact(int floorID, int levelID, int nodeID) {
  signal<PopupTournamentReceiveArtifact_Signal>().dispatch(
      {tfBagAftifact, {floorID, levelID, nodeID}, [this, levelID, nodeID] { widget(levelID, nodeID).Refresh(); }});
}

// ---- Buttons.
void TournamentWindowController::ButtonRanking() { signal<PopupTournamentRanking_Signal>().dispatch(); }
void TournamentWindowController::ButtonReward() { signal<PopupTournamentReward_Signal>().dispatch(); }
void TournamentWindowController::ButtonShop() { signal<PopupTournamentShop_Signal>().dispatch(); }
void TournamentWindowController::ButtonAftifact() { signal<PopupTournamentArtifact_Signal>().dispatch(); }
void TournamentWindowController::ButtonHeros() { signal<PopupTournamentHeroes_Signal>().dispatch(); }
void TournamentWindowController::ButtonTheLaw() { signal<PopupTournamentTheLaw_Signal>().dispatch(); }

// ---- Of testers.
void TournamentWindowController::ButtonRefreshNode() {
  floors().DrawMaze();
  UpdateUIMain();
  UpdateUINode(false);
}
void TournamentWindowController::ButtonResetFloor() {
  // floors() looks the record up at each call, so the drawing that follows works on the new one.
  // Don't keep a reference to the old one across this line.
  player().tournamentPrefs = PrefsV1::TournamentPrefs::fresh();
  ButtonRefreshNode();
}
void TournamentWindowController::AddGoldGem() {
  auto& data = player();
  data.SetCurrency(EnumCurrency::Gold, 1'000'000);
  data.SetCurrency(EnumCurrency::Gem, 1'000'000);
  data.SetCurrency(EnumCurrency::Ancient_Coin, 100'000);
  for (auto tag : {EnumCurrency::Spirit_Dust, EnumCurrency::Titanium_Crystal, EnumCurrency::Titanium_Crystal_Shard,
                   EnumCurrency::Platinum_Crystal_Shard, EnumCurrency::Platinum_Crystal})
    data.SetCurrency(tag, 10'000);
}
void TournamentWindowController::MaxBowMaxWall() {
  auto& data = player();
  data.BowPrefs->Level = data.WallPrefs->Level = 200;
  data.BowPrefs->Tier = data.WallPrefs->Tier = 5;
}
// Like the daily reset, but it asks for no VIP benefit, uses up no reset and keeps the window
// open.
void TournamentWindowController::ResetT() {
  beginMaze();
  UpdateUIMain();
  UpdateUINode(false);
}

}  // namespace Game
