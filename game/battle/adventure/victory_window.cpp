/*
 * Books a won stage and then shows it. settle() records the win, opens what it unlocks, takes the
 * map prize and sends the reports, all before the banner. result() then starts the stars and the
 * loot and leads to goOn(), from where the window continues by itself, guides through the tutorial
 * or waits for its buttons. stageId_ counts from 1 while the saved stages count from 0, hence
 * stageId_ - 1 in the calls; stage 0 is the first battle and has no saved record.
 */
#include "game/battle/adventure/victory_window.h"
#include "engine/platform/sound.h"
#include "game/battle/adventure/stage_energy.h"
#include "game/battle/celebration.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/level_select_window.h"
#include "game/castle/wall.h"
#include "game/core/string_extensions.h"
#include "game/progression/counters.h"
#include "game/progression/feature_unlock.h"
#include "game/progression/map_reward.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/castle_prefs.h"
#include "game/save/records/valan_realm_prefs.h"
#include "game/save/vip_controller.h"
#include "game/services/ads.h"
#include "game/services/firebase_handler.h"
#include "game/services/rate.h"
#include "game/ui/equipment_item.h"
#include "game/ui/scene_loader.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(Adventure_VictoryWindowController)

static bool isOnItsOwn() { return player().IsAutoRepeatEnable || player().IsAutoNextEnable; }

void Adventure_VictoryWindowController::created() {
  _btnGroup->setActive(false);
  _btnAdReward->setActive(false);
  for (auto& star : {_star1, _star2, _star3}) star->node().setActive(false);
  Loot->setActive(false);
}
void Adventure_VictoryWindowController::firstFrame() { begin("ui_battle_win", "Victory", isOnItsOwn()); }

void Adventure_VictoryWindowController::settle() {
  // If a map has 40 stages, stage 7 of map 2 becomes 7 + 2 * 40 = 87.
  stageNumber_ = stageId_ + mapId_ * player().AdventurePrefs->StageOnModeCount();
  // A wall at 0.55 is below 0.7 but not below 0.4 and gives 2 stars; a win gives at least 1.
  stars_ = starsFor(GameComponent().Wall->healthPercentage());
  // Asked before recordStage(), after which the stage would already count as won.
  bool opensRift =
      stageNumber_ == PrefsV1::ValanRealmPrefs::OpensAt && !player().AdventurePrefs->IsWon(mapId_, stageId_ - 1);
  recordStage();
  features_ = featuresOpenedBy(stageNumber_);
  for (auto& id : features_) openFeature(id);
  // Added after the loop, so it is announced with the others but not passed to openFeature().
  if (opensRift) features_.emplace_back(darkRift);
  for (auto& place : player().SelectHeroPrefs->SlotHeroPrefs) {
    // Only a change from closed to open is news; a slot that was open before is not announced
    // again.
    bool wasOpen = place.IsUnlock;
    SlotUnlock(place);
    if (place.IsUnlock && !wasOpen) features_.emplace_back(teamPlace);
  }
  prize_ = takeMapReward(stageNumber_);
  report();
  reportMilestone();
}
void Adventure_VictoryWindowController::result() {
  reportGold(LocationKey::Adventure_Victory);
  // Stage 10 may ask, as 10 % 5 is 0. Unless auto play is on, goOn() then waits until stars and
  // loot have been shown.
  bool mayAskForRating = stageId_ % 5 == 0;
  bool isInterrupted = prize_ || !features_.empty() || mayAskForRating || !TutorialController::Instance().IsCompleteAll();
  bool waits = isInterrupted && !isOnItsOwn();  // whoever plays on may do so at once
  start(show(waits));
  if (!waits) goOn();
}
Routine Adventure_VictoryWindowController::show(bool goesOnThen) {
  Ref<Figure> stars[] = {_star1, _star2, _star3};
  for (int i = 0; i < stars_; i++) {
    if (i > 0) co_await pause(0.5f);
    landStar(*stars[i], i + 1, _starParticle);
  }
  co_await pause(0.3f);
  Loot->setActive(true);
  co_await countLoot(0.1f);
  // Here result() has already called goOn(); a second call would count another ad chance and
  // repeat the popups.
  if (!goesOnThen) co_return;
  co_await pause(0.5f);
  goOn();
}
void Adventure_VictoryWindowController::goOn() {
  CheckAuto();
  // Auto play skips the feature popups, but the prize below is still announced.
  if (!isOnItsOwn())
    for (auto& id : features_) signal<FeatureUnlockPopupSignal>().dispatch({id});
  if (prize_) signal<MapRewardPopupSignal>().dispatch({*prize_});
}

// ---- What comes next.
void Adventure_VictoryWindowController::CheckAuto() {
  // Called once and kept, because it can complete tags and start a lesson besides giving the
  // answer.
  bool isLed = CheckTutorial();
  if (!isLed && isOnItsOwn())
    return continueLater([this] {
      // Repeat wins over next if both are on. The stage advances only after the payment, so too
      // little energy leaves it where it was.
      bool repeats = player().IsAutoRepeatEnable;
      if (!payAndFight(difficulty_)) return false;
      if (!repeats) advanceStage();
      return true;
    });
  if (!isLed) ShowAds();
  // Has to run before the lock is set below, since it takes the lock away itself.
  DisplayButtons();
  // The way to the castle: the hand lifts its button above this, and a hasty tap on another one would miss the lesson.
  _lockClickArea->setActive(isLed && TutorialController::Instance().IsComplete(ScriptTutorial::Tag::GoStart));
}
bool Adventure_VictoryWindowController::CheckTutorial() {
  auto& tutorial = TutorialController::Instance();
  using Tag = ScriptTutorial::Tag;
  if (mapId_ != 0 || (stageId_ != 0 && stageId_ != 3)) return false;
  bool isFirst = stageId_ == 0;
  if (!isFirst) tutorial.Complete({Tag::GoSkillKai});  // won without it
  // A lesson already learnt leaves the window to its usual course.
  if (tutorial.IsComplete(isFirst ? Tag::GoSummon : Tag::GoHomeCastle)) return false;
  if (isFirst) tutorial.asks(*this, {{Tag::GoHomeSummon, _homeButton, Tag::GoSummon}});
  else tutorial.asks(*this, {{Tag::NoticeBowUpgrade}, {Tag::GoHomeCastle, _homeButton}});
  return true;
}
void Adventure_VictoryWindowController::DisplayButtons() {
  isClosable_ = true;
  hasNews();
  _btnGroup->setActive(true);
  _btnAdReward->setActive(adGold() > 0 && App::IronSource->IsRewardedAdReady(Placement::ADVENTURE_VICTORY));
  _tmpAdGold->set("+" + ToCurrencyString(adGold()));
  _lockClickArea->setActive(false);
}
void Adventure_VictoryWindowController::ShowAds() {
  auto& ads = *App::IronSource;
  // Counted before the early return, so the first stages of Easy also move the count.
  int times = ++ads.TimesLevelCompleteToShowInterstitialAd;
  if (difficulty_ == DifficultyType::Easy && stageId_ < 3) return;
  // Every fifth stage is kept free of interstitial ads, even when the count is even or the player
  // has already rated.
  if (stageId_ % 5 == 0) {
    auto& rate = *player().RatePrefs;
    auto ask = [] { signal<RateGamePopupSignal>().dispatch(); };
    if (!rate.IsRated && !rate.IsSkipped) after(0.1f, ask, this);  // after all that the stage gives
  } else if (times % 2 == 0) {
    ads.ShowInterstitialAd(Placement::GAMEPLAY_FULL);
  }
}

// ---- What the victory earns.
void Adventure_VictoryWindowController::recordStage() {
  auto& data = player();
  auto& adventure = *data.AdventurePrefs;
  auto& gameplay = *GameComponent().Gameplay;
  // Stage 0 has to stop here: stageId_ - 1 would be -1 below.
  if (stageId_ <= 0) return gameplay.Earn(EnumCurrency::Gold, TutorialController::Instance().endFirstBattle());
  auto& stage = adventure.GetStage(mapId_, stageId_ - 1);
  // Read before Win() records the stage, so that the gems go to a first clear.
  if (stage.Status == StageOpen) {
    gameplay.Earn(EnumCurrency::Gem, 10);
    FirebaseHandler::Instance()->GemSource(LocationKey::Adventure_Victory, "Gem", 10);
    data.IsStageCompleted = true;
  }
  // Subtracting first keeps stage 10 in chapter 0, as 9 / 10 is 0, and puts stage 11 in chapter 1.
  signal<StageWonSignal>().dispatch((stageId_ - 1) / 10);  // before it opens a map's last stage, which raises the goals
  adventure.Win(mapId_, stageId_ - 1, stars_);
  if (stageNumber_ >= adventure.MaxStageNumber()) _btnNext->setActive(false);
}
void Adventure_VictoryWindowController::showLoot() {
  AdventureResultWindow::showLoot();
  for (auto& piece : GameComponent().Gameplay->EquipmentInGames().Equipments) {
    auto& cell = _uiEquipmentItemDefault.make(*_materialGroupParent).need<UIEquipmentItem>();
    cell.node().setActive(true);
    cell.SetData(piece);
  }
  fitLoot();
}
void Adventure_VictoryWindowController::fitLoot() {  // a short row fills the room
  // Five cells at 1.25 take the room of 6.25, six at normal size that of 6. Called again when the
  // ad adds a cell, so a sixth one shrinks the row.
  float size = _materialGroupParent->childCount() <= 5 ? 1.25f : 1;
  _materialGroupParent->scale = {size, size};
}

void Adventure_VictoryWindowController::report() {
  auto& data = player();
  FirebaseHandler::Instance()->Win(stageName(), GameComponent().Gameplay->BattleSeconds(), data.IsAutoEnable, stars_,
                                   data.SelectHeroPrefs->Names(), GameComponent().Wall->healthPercentage(),
                                   data.BowPrefs->Level, data.WallPrefs->Level);
}

// ---- Buttons.
void Adventure_VictoryWindowController::ButtonRestart() {
  if (!canTouch()) return;
  sound().play("button_click");
  payAndFight(difficulty_);
}
void Adventure_VictoryWindowController::ButtonNext() {
  if (!canTouch()) return;
  sound().play("button_click");
  // Advancing only after the payment keeps the current stage when the energy is short.
  if (payAndFight(difficulty_)) advanceStage();
}
void Adventure_VictoryWindowController::ButtonHome() {
  if (!canTouch()) return;
  FirebaseHandler::Instance()->HomeClick();
  sound().play("button_click");
  signal<ScreenLoader_WindowSignal>().dispatch({"levelmap"});
}
int Adventure_VictoryWindowController::adGold() {
  return advertGold(GameComponent().Gameplay->GetCurrencyInGame(EnumCurrency::Gold));
}
void Adventure_VictoryWindowController::ButtonAds() {
  // Fixed before the ad starts, so the callback pays this amount without asking the battle again.
  int more = adGold();
  App::IronSource->ShowRewardedAd(
      Placement::ADVENTURE_VICTORY, [=, self = Ref<Adventure_VictoryWindowController>(this)](bool earned) {
        if (earned && more > 0) player().SetCurrency(EnumCurrency::Gold, more);  // also when the window is gone
        toast(earned ? "Notification/show_reward_ad_successful" : "Notification/show_reward_ad_failed");
        // From here on only the window is changed, so it must still exist; the gold above does not
        // need it.
        if (!earned || !self) return;
        leaveRow(*self->_btnAdReward);
        if (more <= 0) return;
        self->addCell(EnumCurrency::Gold, more);
        self->fitLoot();
        Node& list = *self->_materialGroupParent;
        // The index of the cell just added: with 4 cells it is 3, so the count leaves the earlier
        // ones alone.
        if (list.active()) Game::countLoot(list, list.childCount() - 1);  // else it comes with the others
      });
}

}  // namespace Game
