#include "game/battle/adventure/victory_window.h"
#include "engine/services.h"
#include "game/battle/adventure/stage_energy.h"
#include "game/battle/battle_counters.h"
#include "game/battle/gameplay_controller.h"
#include "game/castle/castle_prefs.h"
#include "game/castle/wall.h"
#include "game/collection/equipment_item.h"
#include "game/core/global.h"
#include "game/progression/feature_unlock.h"
#include "game/progression/map_reward.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/services/ads.h"
#include "game/services/firebase_handler.h"
#include "game/services/rate.h"
#include "game/shop/vip_controller.h"
#include "game/ui/scene_loader.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(Adventure_VictoryWindowController)

static bool isOnItsOwn() { return player().IsAutoRepeatEnable || player().IsAutoNextEnable; }

void Adventure_VictoryWindowController::created() {
  _btnGroup->setActive(false);
  _btnAdReward->setActive(false);
  for (auto& star : {_star1, _star2, _star3}) star->node().setActive(false);
}
void Adventure_VictoryWindowController::firstFrame() { begin("ui_battle_win", "Victory", isOnItsOwn()); }

void Adventure_VictoryWindowController::result() {
  stageNumber_ = stageId_ + mapId_ * GameData::Instance()->AdventurePrefs->StageOnModeCount();
  int stars = CalculateStar();
  CheckAuto();
  ApplyVictory(stars);
  CreateBattleReward();
  CheckUnlockFeature();
  CheckRewardOfStage();
  report(stars);
  reportMilestone();
  player().Save();  // whatever happens while the player looks at it
}

// ---- Stars.
int Adventure_VictoryWindowController::CalculateStar() {
  int stars = starsFor(GameComponent().Wall->healthPercentage());
  for (int i = 1; i <= stars; i++) start(showStar(i));
  return stars;
}
Routine Adventure_VictoryWindowController::showStar(int number) {
  Figure& star = number == 1 ? *_star1 : number == 2 ? *_star2 : *_star3;
  if (number > 1) co_await Seconds(0.5f * float(number - 1));
  star.node().setActive(true);
  _starParticle.make(star.node()).setActive(true);
  star.restart("attack", false);
  star.queue("idle", true);
  sound().play("ui_battle_win_star" + std::to_string(number));
}

// ---- What comes next.
void Adventure_VictoryWindowController::CheckAuto() {
  bool isLed = CheckTutorial();
  if (!isLed && isOnItsOwn())
    return continueLater([this] {
      bool repeats = player().IsAutoRepeatEnable;
      if (!payAndFight(difficulty_)) return false;
      if (!repeats) advanceStage();
      return true;
    });
  if (!isLed) ShowAds();
  DisplayButtons();
}
bool Adventure_VictoryWindowController::CheckTutorial() {
  auto& tutorial = TutorialController::Instance();
  if (mapId_ != 0) return false;
  if (stageId_ == 0 && !tutorial.IsComplete("GoHomeSummon")) return tutorial.Show("GoHomeSummon", _homeButton), true;
  if (stageId_ != 3 || tutorial.IsComplete("NoticeBowUpgrade")) return false;
  tutorial.Show("NoticeBowUpgrade", nullptr, [this] { TutorialController::Instance().Show("GoHomeCastle", _homeButton); });
  return true;
}
void Adventure_VictoryWindowController::DisplayButtons() {
  isClosable_ = true;
  _btnGroup->setActive(true);
  _btnAdReward->setActive(true);
  _lockClickArea->setActive(false);
}
void Adventure_VictoryWindowController::ShowAds() {
  auto& ads = *App::IronSource;
  int times = ++ads.TimesLevelCompleteToShowInterstitialAd;
  if (difficulty_ == DifficultyType::Easy && stageId_ < 3) return;
  if (stageId_ % 5 == 0) {
    auto& rate = *player().RatePrefs;
    if (!rate.IsRated && !rate.IsSkipped)  // after all that the stage gives
      after(0.1f, [] { signal<RateGamePopupSignal>().dispatch(); }, this);
  } else if (times % 2 == 0) {
    ads.ShowInterstitialAd(Placement::GAMEPLAY_FULL);
  }
}

// ---- What the victory earns.
void Adventure_VictoryWindowController::ApplyVictory(int stars) {
  if (stageId_ <= 0) return;
  auto data = GameData::Instance();
  auto& adventure = *data->AdventurePrefs;
  auto& gameplay = *GameComponent().Gameplay;
  auto& stage = adventure.GetStage(mapId_, stageId_ - 1);
  if (stage.Status == StageOpen) {
    gameplay.SetCurrencyInGame(EnumCurrency::Gem, 10, false);
    FirebaseHandler::Instance()->GemSource(LocationKey::Adventure_Victory, "Gem", 10);
    data->IsStageCompleted = true;
    data->SetCurrency(EnumCurrency::Gem, 10);
  }
  stage.Status = StageWon;
  stage.StarNumber = std::max(stage.StarNumber, stars);
  signal<StageWonSignal>().dispatch((stageId_ - 1) / 10);
  bool isLast = stageId_ >= adventure.StageOnModeCount();
  if (auto* next = isLast ? adventure.FindStage(mapId_ + 1, 0) : adventure.FindStage(mapId_, stageId_);
      next && next->Status == StageLocked)
    next->Status = StageOpen;
  if (stageNumber_ >= adventure.MaxStageNumber()) _btnNext->setActive(false);
}
void Adventure_VictoryWindowController::CreateBattleReward() {
  auto& gameplay = *GameComponent().Gameplay;
  if (stageId_ == 0) gameplay.Earn(EnumCurrency::Gold, Global::GoldTutorial);
  showLoot(LocationKey::Adventure_Victory);
  for (auto& piece : gameplay.EquipmentInGames().Equipments) {
    auto& cell = _uiEquipmentItemDefault.make(*_materialGroupParent).need<UIEquipmentItem>();
    cell.node().setActive(true);
    cell.SetData(piece);
  }
  if (_materialGroupParent->childCount() <= 5) _materialGroupParent->scale = {1.35f, 1.35f};  // a short row fills the room
  popCells();
}
void Adventure_VictoryWindowController::CheckUnlockFeature() {
  for (auto& id : featuresOpenedBy(stageNumber_)) {
    if (isOnItsOwn()) openFeature(id);
    else signal<FeatureUnlockPopupSignal>().dispatch({id});
  }
}
void Adventure_VictoryWindowController::CheckRewardOfStage() { handOutMapReward(stageNumber_); }

void Adventure_VictoryWindowController::report(int stars) {
  auto data = GameData::Instance();
  std::string heroes;
  for (auto& slot : data->SelectHeroPrefs->SlotHeroPrefs)
    if (!slot.IsEmpty()) heroes += (heroes.empty() ? "" : ",") + slot.HeroName;
  FirebaseHandler::Instance()->Win(stageName(), GameComponent().Gameplay->BattleSeconds(), data->IsAutoEnable, stars, heroes,
                                   GameComponent().Wall->healthPercentage(), data->BowPrefs->Level, data->WallPrefs->Level);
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
  if (payAndFight(difficulty_)) advanceStage();
}
void Adventure_VictoryWindowController::ButtonHome() {
  if (!canTouch()) return;
  FirebaseHandler::Instance()->HomeClick();
  sound().play("button_click");
  signal<ScreenLoader_WindowSignal>().dispatch({"levelmap"});
}
void Adventure_VictoryWindowController::ButtonAds() {
  Ref<Adventure_VictoryWindowController> self = this;
  App::IronSource->ShowRewardedAd(Placement::ADVENTURE_VICTORY, [self](bool earned) {
    if (!self) return;
    toast(earned ? "Notification/show_reward_ad_successful" : "Notification/show_reward_ad_failed");
    if (!earned) return;
    self->_btnAdReward->setActive(false);
    int gold = self->GameComponent().Gameplay->GetCurrencyInGame(EnumCurrency::Gold);
    if (gold <= 0) return;
    int bonus = roundedShare(VipController::Instance().vipBenefitModel.BonusAdventureGoldMultiplier, gold);
    int more = roundedShare(0.5f, bonus + gold);
    self->addCell(EnumCurrency::Gold, more);
    player().SetCurrency(EnumCurrency::Gold, more);
  });
}

}  // namespace Game
