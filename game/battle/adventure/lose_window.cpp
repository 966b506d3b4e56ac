// After the wall has fallen: what the battle brought all the same, and the ways to become stronger.
#include "game/battle/adventure/adventure_main_panel.h"
#include "game/battle/adventure/result_window.h"
#include "game/battle/adventure/stage_energy.h"
#include "game/battle/defeat_advice.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/spawn_controller.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/castle_prefs.h"
#include "game/services/ads.h"
#include "game/services/firebase_handler.h"
#include "game/ui/scene_loader.h"

namespace Game {

// settle() books the defeat before the banner, and result() decides afterwards: the tutorial gets
// a window without shortcuts, auto repeat tries the stage again, and otherwise an ad may come
// before the buttons. Until display() has run, neither a tap to continue nor the back key closes
// the window.
class Adventure_LoseWindowController : public AdventureResultWindow {
 public:
  PROPS(Adventure_LoseWindowController, AdventureResultWindow)
  PROP(Ref<Node>, _tapToContinue);
  PROP(Ref<Node>, _btnCastle);
  PROP(Ref<Node>, _btnHero);
  PROP(Ref<Node>, _btnSummon);
  PROP(Ref<Node>, _noLoot);
  ACTION(Close) {
    if (isClosable_ && _tapToContinue->active()) leave();
  }
  void back() override { Close(); }
  ACTION(ButtonCastle) { leaveFor(LoseNavigation::Castle); }
  ACTION(ButtonHero) { leaveFor(LoseNavigation::Hero); }
  ACTION(ButtonSummon) { leaveFor(LoseNavigation::Summon); }

  void created() override {
    _tapToContinue->setActive(false);
    showShortcuts(false);
  }
  void firstFrame() override { begin("ui_battle_lose", "Lose", player().IsAutoRepeatEnable); }

 protected:
  void settle() override;
  void showLoot() override {
    AdventureResultWindow::showLoot();
    // Asked after the base has made its cells: no child then means that no currency was above
    // zero.
    _noLoot->setActive(_materialGroupParent->childCount() == 0);
  }
  void result() override;
  void DisplayButtons() override { display(true); }
  void ShowAds() override;

 private:
  void display(bool shortcuts) {
    isClosable_ = true;
    hasNews();
    _tapToContinue->setActive(true);
    showShortcuts(shortcuts);
    // begin() locks the screen for auto repeat; when the repeat cannot be paid, the buttons must
    // take touches again.
    _lockClickArea->setActive(false);
  }
  void leave();
  void showShortcuts(bool on) {
    for (auto& button : {_btnCastle, _btnHero, _btnSummon}) button->setActive(on);
  }
  void markWays() {  // where something can be done now
    auto all = adviceNow();
    for (auto& [button, place] : {std::pair{_btnCastle, LoseNavigation::Castle},
                                  {_btnHero, LoseNavigation::Hero},
                                  {_btnSummon, LoseNavigation::Summon}})
      button->need("Arrow").setActive(findBy(all, &Advice::place, place));
  }
  void leaveFor(LoseNavigation place) {
    player().LoseNavigation = place;
    leave();
  }
  // It only asks and changes nothing. leave() completes the tag of stage 3, so a later defeat
  // there brings the shortcuts.
  bool CheckTutorial() const {  // the player is led home
    auto& tutorial = TutorialController::Instance();
    using Tag = ScriptTutorial::Tag;
    return mapId_ == 0 && ((stageId_ == 0 && !tutorial.IsComplete(Tag::GoSummon)) ||
                           (stageId_ == 3 && !tutorial.IsComplete(Tag::GoHomeCastle)));
  }
};
REGISTER(Adventure_LoseWindowController)

void Adventure_LoseWindowController::settle() {
  auto& data = player();
  auto* panel = dynamic_cast<Adventure_MainPanelController*>(GameComponent().GameMode->MainPanel());
  // With 40 monsters due and 31 dead, 9 are reported; without this panel none counts as dead.
  int left = GameComponent().Spawner->TotalMonsterSpawn() - (panel ? panel->MonsterDied() : 0);
  FirebaseHandler::Instance()->Lose(stageName(), GameComponent().Gameplay->BattleSeconds(), data.IsAutoEnable, left,
                                    data.BowPrefs->Level, data.WallPrefs->Level);
  reportMilestone();
  // Earned here because begin() saves and builds the loot cells only after settle(), so the gold
  // is in both.
  if (mapId_ == 0 && stageId_ == 0)  // even so: the first heroes need it
    GameComponent().Gameplay->Earn(EnumCurrency::Gold, TutorialController::Instance().endFirstBattle());
  showShortcuts(!CheckTutorial());
  markWays();
}
void Adventure_LoseWindowController::result() {
  reportGold(LocationKey::Adventure_Lose);
  start(countLoot(0));
  // The tutorial is asked first, so the player is led home even with auto repeat on.
  if (CheckTutorial()) display(false);
  else if (player().IsAutoRepeatEnable) continueLater([this] { return payAndFight(difficulty_); });
  else {
    ShowAds();
    DisplayButtons();
  }
}
void Adventure_LoseWindowController::ShowAds() {
  auto& ads = *App::IronSource;
  // Counted before the check, so defeats that may not show an ad still move the count, which the
  // victory window shares.
  int times = ++ads.TimesLevelCompleteToShowInterstitialAd;
  // With the remote setting at 0, difficulties above Easy allow ads from the first stage on;
  // otherwise they begin at stage 3. Easy stage 5 at a count of 4 shows one, at a count of 5 it
  // does not.
  bool allowed =
      (FirebaseController::Instance()->RemoteSettings.ab_interstitial_ad == 0 && difficulty_ != DifficultyType::Easy) ||
      stageId_ >= 3;
  if (allowed && times % 2 == 0) ads.ShowInterstitialAd(Placement::GAMEPLAY_FULL);
}
void Adventure_LoseWindowController::leave() {
  using Tag = ScriptTutorial::Tag;
  // The shortcuts and the tap to continue both leave through here, so either way out of stage 3
  // ends these lessons.
  if (mapId_ == 0 && stageId_ == 3)
    TutorialController::Instance().Complete({Tag::GoSkillKai, Tag::NoticeBowUpgrade, Tag::GoHomeCastle});
  signal<ScreenLoader_WindowSignal>().dispatch({"levelmap"});
}

}  // namespace Game
