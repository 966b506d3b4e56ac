/*
 * Runs the bottom bar of the home scene. firstFrame follows up what the last battle asked for,
 * then shows the buttons whose features are unlocked and closes the difficulty list. Taps on the
 * big windows pass through pace, which now and then shows an ad, before they send a screen id by
 * signal; features opened by stages pass through openFeature instead. Difficulty taps go through
 * choose and change, which store the new value in the adventure record before anyone is told.
 */
#include "game/home/bot_panel.h"
#include "engine/text/translate.h"
#include "game/home/level_map_controller.h"
#include "game/home/top_panel.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/feature_unlock_prefs.h"
#include "game/save/records/tournament_prefs.h"
#include "game/save/user_data.h"
#include "game/services/ads.h"
#include "game/services/firebase_handler.h"
#include "game/services/sign_in.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_feature_unlock.h"
#include "game/tables/keys/script_tutorial.h"
#include "game/ui/loading_window.h"
#include "game/ui/routes.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(BotPanelController)

static PrefsV1::AdventurePrefs& adventure() { return *player().AdventurePrefs; }
static bool isUnlocked(std::string_view id) { return player().FeatureUnlockPrefs->IsUnlocked(id); }

void BotPanelController::created() {
  signal<OnValanRealm>().add(this, [this](bool isRealm) { _btnDifficult->setActive(!isRealm); });
}
void BotPanelController::firstFrame() {
  using Tag = ScriptTutorial::Tag;
  TutorialController::Instance().asks(*this, {{Tag::GoSummon, _summonButton, Tag::GoBackSummon},
                                              {Tag::GoHero, _heroButton, Tag::GoBackHero},
                                              {Tag::GoCastle, _castleButton, Tag::GoBackCastle}});
  returnFromBattle();
  _blackmarketButton->setActive(isUnlocked("blackmarket"));
  _smithyButton->setActive(isUnlocked("smithy"));
  _talentButton->setActive(isUnlocked("talent"));
  _tournamentButton->setActive(isUnlocked("tournament"));
  _tournamentHand->setActive(isUnlocked("tournament") && !player().tournamentPrefs->tournamentClicked);
  // Any one of the 15 ids, three kinds with five tiers each, is enough to show the button.
  bool hasDungeon = false;
  for (std::string kind : {"gold", "material", "fragment"})
    for (auto* tier : {"i", "ii", "iii", "iv", "v"}) hasDungeon |= isUnlocked(kind + "_dungeon_" + tier);
  _challengeButton->setActive(hasDungeon);
  expand(false);
}

// ---- Windows.
void BotPanelController::open(std::string_view screenId) { signal<BotPanelSignal>().dispatch(screenId); }
// Gives false for a locked feature in either case, but tells the player the stage only if the
// table has a row for the id.
bool BotPanelController::isOpenFeature(std::string_view id) {
  if (isUnlocked(id)) return true;
  auto* row = tables().DB_Feature_Unlock->Get(id);
  if (row) toast("Notification/unlock_require", {{"0", std::to_string(row->StageLevelUnlock)}});
  return false;
}
void BotPanelController::openFeature(std::string_view id, std::string_view screenId) {
  if (isOpenFeature(id)) open(screenId);
}
// Every few taps asks for a pause, once the player knows the game.
void BotPanelController::pace(int& taps, std::string_view placement) {
  // Settings 1, 2 and 3 give a most of 3, 2 and 1; other values give 0, and then taps are not
  // counted. With setting 2 the taps count 1 and 2, and the third exceeds most, so the count
  // returns to 0 and the ad is shown. A higher setting therefore means more ads.
  int setting = FirebaseController::Instance()->RemoteSettings.ab_button_click_0706,
      most = setting >= 1 && setting <= 3 ? 4 - setting : 0;
  if (TutorialController::Instance().IsCompleteAll() && most > 0) ++taps;
  if (taps <= most) return;
  taps = 0;
  App::IronSource->ShowInterstitialAd(placement);
}
void BotPanelController::ButtonCastle() {
  pace(player().ClickCastleCount, Placement::FULL_CASTLE);
  FirebaseHandler::Instance()->CastleClick();
  open(ScreenIds::CASTLE_WINDOW);
}
void BotPanelController::ButtonHero() {
  pace(player().ClickHeroCount, Placement::FULL_HERO);
  open(ScreenIds::HERO_WINDOW);
}
void BotPanelController::ButtonSummon() {
  pace(player().ClickSummonCount, Placement::FULL_SUMMON);
  FirebaseHandler::Instance()->SummonClick();
  open(ScreenIds::SUMMON_WINDOW);
}
void BotPanelController::ButtonDailyQuest() {
  pace(player().ClickMissionCount, Placement::FULL_MISSION);
  FirebaseHandler::Instance()->DailyQuestClick();
  open(ScreenIds::MISSION_WINDOW);
}
void BotPanelController::ButtonShop() {
  pace(player().ClickShopCount, Placement::FULL_SHOP);
  // This count is not the one handed to pace, which returns to 0. It runs on past 5, so the
  // equality reports the fifth click and no later one.
  if (++player().FirebasePrefs->ClickShopCount == 5) FirebaseHandler::Instance()->ShopClick5Times();
  signal<ShopWindowSignal>().dispatch({0});
  FirebaseHandler::Instance()->ShopClick("home");
}
void BotPanelController::ButtonAchievement() {
  FirebaseHandler::Instance()->AchievementClick();
  open(ScreenIds::ACHIEVEMENT_WINDOW);
}

// ---- The tournament knows its players by name.
void BotPanelController::ButtonTournament() {
  if (!isOpenFeature("tournament")) return;
  if (isSignedIn()) return enterTournament();
  // The answer to the login may come after this panel is gone, so the callback holds a Ref and
  // checks it before use.
  signal<PopupLogin_Signal>().dispatch({LoginCallback([self = Ref<BotPanelController>(this)](LoginStatus status) {
    if (self && status == LoginStatus::SUCCESSFULLY) self->enterTournament();
  })});
}
void BotPanelController::enterTournament() {
  auto& data = player();
  data.tournamentPrefs->tournamentClicked = true;
  _tournamentHand->setActive(false);
  // Id and name are taken anew at each entry, before the window is asked for.
  data.userDataPrefs = UserDataPrefs{userId(), userName()};
  open(ScreenIds::TOURNAMENT_WINDOW);
}

// ---- A battle may have asked to go on elsewhere.
void BotPanelController::returnFromBattle() {
  auto& wanted = player().LoseNavigation;
  switch (wanted) {
    case LoseNavigation::Castle: ButtonCastle(); break;
    case LoseNavigation::Hero: ButtonHero(); break;
    case LoseNavigation::Summon: ButtonSummon(); break;
    // Falls through to the return on purpose, which skips the reset below: the wish stays
    // Tournament until returnToTournament clears it a second later. The other wishes are cleared
    // right here, so they are followed only once.
    case LoseNavigation::Tournament: start(returnToTournament()); [[fallthrough]];
    default: return;
  }
  wanted = LoseNavigation::None;
}
Routine BotPanelController::returnToTournament() {
  signal<PopupAcceptClick_Signal>().dispatch({true});
  co_await Seconds(1);
  signal<PopupAcceptClick_Signal>().dispatch({false});
  player().LoseNavigation = LoseNavigation::None;
  // Goes the way of a normal tap, so the unlock and the sign-in are checked here as well.
  ButtonTournament();
}

// ---- The difficulty. The list grows upwards from the current one.
void BotPanelController::expand(bool on) {
  Node* buttons[] = {_btnDiffEasy, _btnDiffHard, _btnDiffExpert, _btnDiffMaster, _btnDiffHell};
  // The array is indexed by the map id, so its order must stay that of the maps, and the id must
  // lie between 0 and 4.
  Node* current = buttons[adventure().CurrentMapId()];
  _btnDiffExpandUp->setActive(!on);
  _btnDiffExpandDown->setActive(on);
  // Each button moves to the end in turn, from the last to the first, and the current one follows
  // after the loop. With Hard as the current one the order becomes Hell, Master, Expert, Easy,
  // Hard.
  for (std::size_t i = std::size(buttons); i-- > 0;) {
    buttons[i]->setActive(on || buttons[i] == current);
    buttons[i]->setSiblingIndex(current->parent()->childCount() - 1);
  }
  current->setSiblingIndex(current->parent()->childCount() - 1);
}
void BotPanelController::choose(DifficultyType difficulty) {
  // A tap on the current difficulty changes nothing but opens or closes the list; the down arrow
  // is active exactly while the list is open.
  if (difficulty == adventure().CurrentDifficulty) return expand(!_btnDiffExpandDown->activeSelf());
  static constexpr const char* names[] = {"Common/normal", "Common/hard", "Common/expert", "Common/master"};
  // A difficulty opens when the one below it has no locked stage left. The lowest gets -1 and
  // skips the check. Four names are enough, because the highest is below no other.
  int below = int(difficulty) - 1;
  if (below >= 0 && adventure().HasLockedStage(below))
    return toast("Notification/complete_vodiradu_mode", {{"0", translate(names[below])}});
  change(difficulty);
}
void BotPanelController::ButtonDifficultyMode() {
  int now = int(adventure().CurrentDifficulty);
  if (now >= 0 && now <= 4) change(DifficultyType((now + 1) % 5));
}
void BotPanelController::change(DifficultyType difficulty) {
  // Stored first, because expand reads the adventure record again and DifficultySignal carries no
  // value of its own.
  adventure().CurrentDifficulty = difficulty;
  expand(false);
  FirebaseHandler::Instance()->DifficultyClick(wordOf(difficulty));
  signal<DifficultySignal>().dispatch();
}

}  // namespace Game
