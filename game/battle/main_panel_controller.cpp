/*
 * Runs the battle panel: the first frame fetches the game component and hooks the state listener,
 * and after that state changes, input and pickups move the banner, the progress bar, the gold
 * counter and the warnings. The fight waits for the banner, because showBanner sets the Start
 * state as its last step. Most methods reach through gameComponent_, which is null until
 * firstFrame has run. Gold is booked in Gameplay first and the counter is then read back from
 * there, so the panel keeps no sum of its own.
 */
#include "game/battle/main_panel_controller.h"
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/platform/sound.h"
#include "engine/tree/camera.h"
#include "game/battle/game_mode_controller.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/spawn_controller.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/field/pool_controller.h"
#include "game/combat/field/touch_controller.h"
#include "game/core/string_extensions.h"
#include "game/heroes/button_skill_hero.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(Game_MainPanelController)

void Game_MainPanelController::firstFrame() {
  gameComponent_ = GameModeController::Instance();
  GameComponent().GameState->OnStateChange.add(this, &Game_MainPanelController::OnGameStateChanged);
  Combat::battlefield().castleIcon = &IconCastleTransform();
  SetSpriteAutoButton();
  _tmpGold->set(ToCurrencyString(GameComponent().Gameplay->GetCurrencyInGame(EnumCurrency::Gold)));
  _warningPool = PoolController::CreatePool("battle/Screen_Warning", &node());
  // Taken and given straight back: the pool has gone through one round before the first real
  // warning, and nothing stays taken.
  _warningPool->Recycle(_warningPool->Get());
}
void Game_MainPanelController::frame() {
  // Not behind the picture of a load: a fight that the player leaves would go on there.
  if (input().keyDown(Key::Back) && !screenFrame()->isPanelOpen(ScreenIds::SCREEN_LOADER_PANEL)) {
    // With no window in front, Back pauses the battle. A window that is still in transition
    // swallows the key, so a second press cannot act on it halfway.
    auto* window = screenFrame()->inFront();
    if (!window) ButtonPause();
    else if (!window->isInTransition()) window->back();
  }
  // Latched with |= so that a short tap is not lost between two checks. It counts only while game
  // time moves and only off the interface; showBanner clears it.
  isHurried_ |= input().wentDown() && clock().delta > 0 && !PointerUtils::IsPointerOverGameObject();
}
Vec2 Game_MainPanelController::coinPlace() const { return screenToWorld(screenPlace(*_coinGroup->_imgIcon)); }

// ---- The banner.
void Game_MainPanelController::scaleBanner(float from, float to) {
  tween(*_stageStart,
        {.seconds = 0.5f, .step = [banner = _stageStart.get(), from, to](float t) { banner->scale.y = lerp(from, to, t); }});
}
Routine Game_MainPanelController::showBanner() {
  _stageStart->scale.y = 0;
  _stageStart->setActive(true);
  isHurried_ = false;  // a tap on the field: the monsters may come
  auto pause = [this](float seconds) {
    // The millisecond taken off lets a frame that lands a hair short of the end count, instead of
    // costing one more.
    return Until([this, end = clock().now + seconds - 0.001] { return isHurried_ || clock().now >= end; });
  };
  // Untapped, the banner opens at 0.5 s, closes from 1.5 s and the battle starts at 2.5 s. After a
  // tap each remaining pause ends at once and no further tween is begun.
  co_await pause(0.5f);
  if (!isHurried_) scaleBanner(0, 1);
  co_await pause(1);
  if (!isHurried_) scaleBanner(1, 0);
  co_await pause(1);
  _stageStart->setActive(false);
  GameComponent().GameState->SetGameState(GameStateEnum::Start);
}
void Game_MainPanelController::StageStartAnimation() { start(showBanner()); }

void Game_MainPanelController::StartLevelProgress() {
  _tweenProgress = tween(*_levelProgress, {.seconds = GameComponent().Spawner->TotalTimeSpawn,
                                           .ease = Ease::Linear,
                                           .step = [bar = _levelProgress.get()](float t) { bar->value = t; }});
}
void Game_MainPanelController::OnGameStateChanged(GameStateEnum state) {
  if (isResult(state)) _skillPanel->setActive(false);
  if (state != GameStateEnum::Lose) return;
  // Stops a banner that is still running, which would otherwise set Start after the loss. The
  // progress tween is no routine, so it is killed by its own handle.
  stopRoutines();
  _tweenProgress.kill();
}

void Game_MainPanelController::CollectCoin(int coinValue) {
  auto& gameplay = *GameComponent().Gameplay;
  gameplay.Earn(EnumCurrency::Gold, coinValue);
  sound().play("coin");
  _coinGroup->SetText(gameplay.GetCurrencyInGame(EnumCurrency::Gold));
}

void Game_MainPanelController::ShowBloodWarning() {
  if (!_warningPool) return;
  // The previous one goes back first, so the panel holds at most one warning however fast the
  // blows fall.
  if (_warningObject) _warningPool->Recycle(_warningObject);
  _warningObject = _warningPool->Get();
  if (_warningObject) _warningObject->node().setActive(true);
}

// ---- Buttons.
void Game_MainPanelController::ButtonPause() {
  sound().play("button_click");
  pause();
}
void Game_MainPanelController::ButtonAuto() {
  sound().play("button_click");
  auto& data = player();
  auto* first = data.AdventurePrefs->FindStage(0, 0);
  if (!first || first->Status == StageLocked) {
    toast("Notification/auto_button", {{"0", "5"}});
    return;
  }
  // The flag turns before the sprite is set, since SetSpriteAutoButton takes no argument and must
  // look the state up.
  data.IsAutoEnable = !data.IsAutoEnable;
  SetSpriteAutoButton();
}
ButtonSkillHero* Game_MainPanelController::CreateButton(Combat::Actor& actor) {
  _skillPanel->setActive(true);
  auto& button = _skillButtonTemplate.make(*_skillPanel).need<ButtonSkillHero>();
  button.node().setActive(true);
  button.OnInit(actor);
  return &button;
}

}  // namespace Game
