#include "game/battle/adventure/result_window.h"
#include "engine/schedule.h"
#include "engine/services.h"
#include "engine/time.h"
#include "game/battle/gameplay_controller.h"
#include "game/save/game_data.h"
#include "game/services/analytics.h"
#include "game/services/service_prefs.h"
#include "game/shop/vip_controller.h"
#include "game/ui/currency_item.h"

namespace Game {

int roundedShare(float share, int of) { return int(std::nearbyint(share * float(of))); }

void AdventureResultWindow::begin(std::string_view clip, std::string_view banner, bool locked) {
  _lockClickArea->setActive(locked);
  GameComponent().GameState->SetGameState(GameStateEnum::Null);
  timeScale().setSpeed(1);
  sound().play(clip);
  auto& adventure = *GameData::Instance()->AdventurePrefs;
  mapId_ = adventure.CurrentMapId();
  stageId_ = adventure.CurrentStageId;
  difficulty_ = adventure.CurrentDifficulty;
  start(play(std::string(banner)));
}
Routine AdventureResultWindow::play(std::string banner) {
  _animator->restart("born_" + banner, false);
  co_await NextFrame();
  co_await Until([figure = _animator.get()] { return figure->isComplete(); });
  _animator->play(banner, true);
  result();
}
void AdventureResultWindow::continueLater(std::function<bool()> next) {
  after(
      2,
      [this, next = std::move(next)] {
        if (next()) return;
        ShowAds();
        DisplayButtons();
      },
      this);
}

// ---- Loot.
void AdventureResultWindow::addCell(EnumCurrency tag, int amount) {
  auto& cell = _uiRewardItemDefault.make(*_materialGroupParent).need<UICurrencyItem>();
  cell.node().setActive(true);
  cell.SetData({tag, amount});
}
void AdventureResultWindow::popCells() {
  float delay = 0;
  _materialGroupParent->eachChild([&](Node& cell) {
    Vec2 full = cell.scale;
    cell.scale = {0, 0};
    scaleTo(cell, full, {.seconds = 0.25f, .ease = Ease::OutBack, .delay = delay, .unscaled = true});
    delay += 0.08f;
  });
}
void AdventureResultWindow::showLoot(std::string_view place) {
  for (auto& entry : GameComponent().Gameplay->CurrencyInGames()) {
    if (entry.Value <= 0) continue;
    if (entry.Tag == EnumCurrency::Gold) {
      int bonus = roundedShare(VipController::Instance().vipBenefitModel.BonusAdventureGoldMultiplier, entry.Value);
      entry.Value += bonus;
      GameData::Instance()->SetCurrency(EnumCurrency::Gold, bonus);
      reportAmount("gold_source", place, "Gold", entry.Value);
    }
    addCell(entry.Tag, entry.Value);
  }
}

// ---- What is told.
std::string AdventureResultWindow::stageName() const { return PrefsV1::stageText(difficulty_, stageId_); }
void AdventureResultWindow::reportMilestone() {
  using Prefs = PrefsV1::FirebasePrefs;
  static constexpr std::pair<int, bool Prefs::*> stages[] = {{5, &Prefs::FinishedStage5},   {10, &Prefs::FinishedStage10},
                                                             {15, &Prefs::FinishedStage15}, {16, &Prefs::FinishedStage16},
                                                             {20, &Prefs::FinishedStage20}, {25, &Prefs::FinishedStage25},
                                                             {30, &Prefs::FinishedStage30}, {40, &Prefs::FinishedStage40}};
  if (difficulty_ != DifficultyType::Easy) return;
  for (auto [stage, told] : stages) {
    bool& isTold = (*GameData::Instance()->FirebasePrefs).*told;
    if (stage != stageId_ || isTold) continue;
    isTold = true;
    reportEvent("finish_stage_" + std::to_string(stage));
  }
}

}  // namespace Game
