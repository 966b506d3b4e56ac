/*
 * Carries the windows of victory and defeat from the end of the fight to the loot. begin() has to
 * come first: it reads the stage, lets settle() book the earnings, saves, fills the loot row and
 * starts the banner; result() follows once the banner has come to rest. A tap sets a hurry flag
 * that cuts the pauses short and finishes the count. The flag is not cleared again, so it holds
 * for the rest of the window.
 */
#include "game/battle/adventure/result_window.h"
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "engine/tree/schedule.h"
#include "game/battle/celebration.h"
#include "game/battle/gameplay_controller.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/ui/currency_item.h"

namespace Game {

void AdventureResultWindow::begin(std::string_view clip, std::string_view banner, bool locked) {
  _lockClickArea->setActive(locked);
  GameComponent().GameState->SetGameState(GameStateEnum::Null);
  timeScale().setSpeed(1);
  sound().play(clip);
  auto& adventure = *player().AdventurePrefs;
  mapId_ = adventure.CurrentMapId();
  stageId_ = adventure.CurrentStageId;
  difficulty_ = adventure.CurrentDifficulty;
  settle();
  // Follows settle(), which can earn gold, and precedes the save and the cells, so that both have
  // the sum.
  GameComponent().Gameplay->PayVipGold();
  player().Save();  // whatever happens while the player looks at it
  showLoot();
  _materialGroupParent->setActive(false);
  signal<CurrencyInGameSignal>().add(this, [this](EnumCurrency tag) {
    if (tag != EnumCurrency::Gold) return;
    GameComponent().Gameplay->PayVipGold();  // the last coins may still have been on their way
    if (gold_) gold_->SetData({tag, GameComponent().Gameplay->GetCurrencyInGame(tag)});
  });
  start(play(std::string(banner)));
}
void AdventureResultWindow::ButtonSkipTween() {
  // Only the first tap acts; later ones find the flag already set.
  if (std::exchange(isHurried_, true)) return;
  node().eachInChildren<Animated>([](Animated& one) {
    if (one.isEnabled()) one.advance(2);  // what has not begun would end before it begins, unseen
  });
  finishLoot(*_materialGroupParent);
}
Routine AdventureResultWindow::play(std::string banner) {
  _animator->restart("born_" + banner, false);
  co_await NextFrame();
  co_await Until([figure = _animator.get()] { return figure->isComplete(); });
  _animator->play(banner, true);
  result();
}
Routine AdventureResultWindow::pause(float seconds) {
  // The end is fixed once, when the wait starts. A tap midway ends the wait, and any later pause()
  // passes at once.
  co_await Until([this, end = clock().now + double(seconds)] { return isHurried_ || clock().now >= end; });
}
void AdventureResultWindow::continueLater(std::function<bool()> next) {
  after(
      2,
      [this, next = std::move(next)] {
        // The energy is spent here, when the two seconds are over, not when the wait begins.
        if (next()) return;
        ShowAds();
        DisplayButtons();
      },
      this);
}

// ---- Loot.
UICurrencyItem& AdventureResultWindow::addCell(EnumCurrency tag, int amount) {
  auto& cell = _uiRewardItemDefault.make(*_materialGroupParent).need<UICurrencyItem>();
  cell.node().setActive(true);
  cell.SetData({tag, amount});
  return cell;
}
Routine AdventureResultWindow::countLoot(float seconds) {
  co_await pause(seconds);
  _materialGroupParent->setActive(true);
  // Without the qualifier the name would find this member routine instead of the free function.
  float all = Game::countLoot(*_materialGroupParent);
  // A tap before this point came too early for the count that has just started, so it is finished
  // here.
  if (isHurried_) finishLoot(*_materialGroupParent);
  co_await pause(all);
  after(0.5f, [this] { skipArea->setActive(false); }, this);  // a hasty second tap is not for the loot
}
void AdventureResultWindow::showLoot() {
  for (auto& entry : GameComponent().Gameplay->CurrencyInGames()) {
    if (entry.Value <= 0) continue;
    auto& cell = addCell(entry.Tag, entry.Value);
    // Kept so that gold arriving later can raise the number in this cell.
    if (entry.Tag == EnumCurrency::Gold) gold_ = &cell;
  }
}
void AdventureResultWindow::reportGold(std::string_view place) {
  if (int gold = GameComponent().Gameplay->GetCurrencyInGame(EnumCurrency::Gold); gold > 0)
    FirebaseHandler::Instance()->GoldSource(place, "Gold", gold);
}

// ---- What is told.
std::string AdventureResultWindow::stageName() const { return PrefsV1::stageText(difficulty_, stageId_); }
void AdventureResultWindow::reportMilestone() {
  using Handler = FirebaseHandler;
  // Only an exact match reports: stage 16 calls FinishStage16, stage 17 finds no row.
  static constexpr std::pair<int, void (Handler::*)()> milestones[] = {
      {5, &Handler::FinishStage5},   {10, &Handler::FinishStage10}, {15, &Handler::FinishStage15},
      {16, &Handler::FinishStage16}, {20, &Handler::FinishStage20}, {25, &Handler::FinishStage25},
      {30, &Handler::FinishStage30}, {40, &Handler::FinishStage40}};
  if (difficulty_ != DifficultyType::Easy) return;
  for (auto [stage, finish] : milestones)
    if (stage == stageId_) (*Handler::Instance().*finish)();
}

}  // namespace Game
