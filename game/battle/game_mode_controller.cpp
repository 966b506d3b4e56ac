/*
 * Carries a battle scene from its screens to its victory and turns blows into sound and text.
 * created() makes the mode known to the runtime and opens the screens; signals are joined in the
 * first frame. From then on the spawner's total and the count of dead monsters tell whether the
 * field is cleared, while each hit passes through OnHitCombat, which treats the wall and the
 * fighters differently. The main panel may be null, and the methods that use it allow for that.
 */
#include "game/battle/game_mode_controller.h"
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "engine/tree/camera.h"
#include "game/battle/drops.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/main_panel_controller.h"
#include "game/battle/spawn_controller.h"
#include "game/castle/wall.h"
#include "game/combat/field/map_controller.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/motion/path_finder.h"
#include "game/combat/vitals/hit_texts.h"
#include "game/ui/scene_loader.h"

namespace Game {
REGISTER(GameModeController)

namespace {
struct RunningMode {
  Ref<GameModeController> mode;
};
}  // namespace
GameModeController* GameModeController::Instance() { return Runtime::current().state<RunningMode>().mode; }

void GameModeController::created() {
  BaseBehaviour::created();
  Runtime::current().state<RunningMode>().mode = this;
  GameMode = this;
  _uiFrame = startScreens(*this, defaultUISettings);
  _uiFrame->showPanel(ScreenIds::ADVENTURE_MAIN_PANEL);
  _uiFrame->openWindow(ScreenIds::SCREEN_DARKEN_WINDOW);
  // Null if that screen has another class. The battle then goes without bars, hero buttons, coin
  // counter and blood warning, so a new use of _mainPanel needs the same check.
  _mainPanel = dynamic_cast<Game_MainPanelController*>(_uiFrame->screen(ScreenIds::ADVENTURE_MAIN_PANEL));
}
void GameModeController::firstFrame() {
  signal<Combat::OnHitSignal>().add(this, &GameModeController::OnHitCombat);
  GameState->OnStateChange.add(this, &GameModeController::OnGameStateChanged);
  signal<ScreenLoader_WindowSignal>().add(this, [this](auto) { landCoins(); });  // who leaves in a pause has them, too
}

void GameModeController::beginFight() {
  Gameplay->BattleDateTime = utcNow();
  if (_mainPanel) _mainPanel->StartLevelProgress();
  Spawner->StartSpawn();
}
bool GameModeController::allMonstersDied() const {
  // A total of 0 must not count: with no monsters announced, 0 >= 0 would mean victory at once.
  int all = Spawner->TotalMonsterSpawn();
  return GameState->CurrentState() == GameStateEnum::Start && all > 0 && Gameplay->CountMonsterDied >= all;
}

// ---- What fighters ask for.
void GameModeController::showBars(Combat::Actor& wall) {
  if (!_mainPanel) return;
  _mainPanel->HealthBar().OnInitComponent(wall);
  _mainPanel->ManaBar().OnInitComponent(wall);
}
ButtonSkillHero* GameModeController::makeButton(Combat::Actor& hero) {
  return _mainPanel ? _mainPanel->CreateButton(hero) : nullptr;
}
void GameModeController::collectCoin(int value) {
  if (_mainPanel) _mainPanel->CollectCoin(value);
}

void GameModeController::win() {
  // Besides a decided battle this turns away one that has not reached Start, and leaves its music
  // playing.
  if (GameState->CurrentState() != GameStateEnum::Start) return;
  sound().stopMusic();
  GameState->Finish(GameStateEnum::Win);
}
void GameModeController::landCoins() {
  Runtime::current().scene().eachInChildren<CoinDrop>([](CoinDrop& coin) { coin.land(); });
}
// The grid ends at the right edge. On wide screens, where the castle stands further left, so do its cells: whoever takes a
// place there stays in the heroes' reach.
static void fitToScreen(Node& grid, float wall) {
  // A wall at -6 moves the grid by -1.2. One at -4 would give 0.8, which min cuts to 0, so the
  // grid never moves to the right.
  constexpr float wallAt16To9 = -4.8f;
  grid.position.x = std::min(0.f, wall - wallAt16To9);
  auto& cells = grid.need<Combat::Pathfinder2D>();
  Rect view = viewedWorld();
  // The distance from _endTransform to a point 0.2 short of the right edge. With a view from -8 to
  // 8 and _endTransform at 7 it is 0.8.
  cells.MapOffsetPosition.x = view.x + view.w - 0.2f - cells._endTransform->worldPosition().x;
}
void GameModeController::heroesComeTo(Ref<Node> grid) {
  // Map is read when the signal comes, not when this method is called. The grid is fitted before
  // it goes active, and the heroes follow last.
  signal<MapSignal>().add(this, [this, grid] {
    fitToScreen(*grid, Map->Pivot().x);
    grid->setActive(true);
    Gameplay->CreateHeroes();
  });
}

void GameModeController::warnOfFall() {
  // At exactly 40% health it already warns. A warning at 10.0 s sets 12.5: a blow at 12.0 stays
  // silent, one at 12.5 warns again.
  if (!Wall || !_mainPanel || Wall->healthPercentage() > 0.4f || clock().now < warnAgain_) return;
  warnAgain_ = clock().now + 2.5;
  sound().play("wall_danger", 0.7f);
  _mainPanel->ShowBloodWarning();
}
void GameModeController::OnHitCombat(const Combat::HitEvent& hit) {
  Combat::Actor& defender = hit.defender;
  const Combat::HitResult& result = *hit.result;
  bool hurts = result.success && result.damage > 0 && !result.evade;
  if (defender.actorType == Combat::EActorType::Wall) {
    if (!hurts) return;
    bool isHeavy = hit.attacker.actorType == Combat::EActorType::Boss || hit.attacker.actorType == Combat::EActorType::Elite;
    sound().play(isHeavy ? "wall_hit_big" : "wall_hit");
    warnOfFall();
    // Another actor of type Wall gets the sound and the warning, too, but only the castle wall
    // itself is told who struck it.
    if (Wall && &defender == Wall) Wall->struck(hit.attacker);
    return;
  }
  if (hurts) sound().play("hit", result.critical ? 1 : 0.6f);
  Vec2 at = defender.centerPoint();
  // Asked before damage and success: a dodged blow shows its text even with 0 damage, while a
  // failed or harmless one ends at the next check without any.
  if (result.evade) {
    take(_missText, at);
    return;
  }
  if (result.damage <= 0 || !result.success) return;
  if (defender.animation) defender.animation->flash();
  if (result.critical) {
    take(_criticalText, at);
    return;
  }
  // Rounded up, so that a blow of 0.3 shows 1 and not 0.
  int damage = int(std::ceil(result.damage)), element = int(std::ceil(result.elementDamage));
  auto& text = take(_floatingTextHealth, at).need<Combat::FloatingText>();
  if (element > 0) text.SetData(defender, damage, defender.actorElement);
  else text.SetData(defender, damage);
}

}  // namespace Game
