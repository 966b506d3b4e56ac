/*
 * Takes a daily dungeon from its first frame to the result window. The base mode fixes level and
 * monster in `run`, wakes the field, and books the run as soon as a final state is reached. The
 * gold dungeon ends when the purse reaches the target or the waves are beaten; the timed ones end
 * with the death of the monster or with the clock. Spawner, panels and windows get at the same run
 * through currentRun(), so the mode must have filled it before they read it.
 */
#include "game/battle/dungeon/dungeon_mode.h"
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "game/battle/drops.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/spawn_controller.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/field/map_controller.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_dungeon.h"

namespace Game {
REGISTER(GameDungeonGoldMode)
REGISTER(GameDungeonMaterialMode)
REGISTER(GameDungeonFragmentMode)
REGISTER(GoldMode_MainPanelController)
OPENS(PauseWindowSignal, ScreenIds::ADVENTURE_PAUSE_WINDOW, inGold | inMaterial | inFragment)

// ---- What all have in common.
void DungeonMode::created() {
  GameModeController::created();
  sound().music("bgm_gameplay", 0.5f);
}
void DungeonMode::firstFrame() {
  GameModeController::firstFrame();
  // The level comes first, for the next line and the timed spawner look things up by it. levelOf()
  // fails for an unknown level, and its list of monsters must not be empty, in the gold dungeon
  // either.
  run.level = chosenLevel(run.dungeon);
  run.monster = levelOf(run.dungeon, run.level).monsters.front();
  // Listens before the field is switched on, so that no MapSignal sent while the field wakes is
  // missed.
  signal<MapSignal>().add(this, [this] { _spawn->setActive(true); });
  heroesComeTo(_pathFinder);
  _world->setActive(true);
  sound().play("dungeon_intro");
}
// Serves both timed dungeons; the gold dungeon overrides it with one window for either outcome.
std::string_view DungeonMode::resultWindow(bool isWon) const {
  return isWon ? ScreenIds::MATERIALMODE_VICTORY_WINDOW : ScreenIds::MATERIALMODE_LOSE_WINDOW;
}
// On a result the order matters: coins land before the purse is read, and run.end() fills the
// prizes before the window opens and reads them.
void DungeonMode::OnGameStateChanged(GameStateEnum state) {
  if (state == GameStateEnum::Start) beginFight();
  if (!isResult(state)) return;
  timeScale().setSpeed(1);
  landCoins();  // those that are still in the air count
  run.end(state == GameStateEnum::Win, Gameplay->GetCurrencyInGame(EnumCurrency::Gold));
  UIFrame().showScreen(resultWindow(state == GameStateEnum::Win));
}

// ---- Gold.
void GameDungeonGoldMode::firstFrame() {
  DungeonMode::firstFrame();
  target_ = levelOf(run.dungeon, run.level).prizes[0]->Amount;
  // The state is checked because coins may still land after the battle has ended; those must not
  // win it again.
  signal<CurrencySignal>().add(this, [this](EnumCurrency tag) {
    if (tag != EnumCurrency::Gold || GameState->CurrentState() != GameStateEnum::Start) return;
    if (Gameplay->GetCurrencyInGame(EnumCurrency::Gold) < target_) return;
    Spawner->StopSpawn();
    win();
  });
}
void GameDungeonGoldMode::frame() {
  // Beating all the waves wins as well, however little was collected; the purse then tells what
  // the run brings.
  if (allMonstersDied() && MainPanel()->LevelProgress().value == 1) win();
}
// The purse may exceed the target, the label may not. With a target of 500, a purse of 480 and a
// coin of 50, the label shows 500 and the chest sounds; the next coin finds 530 and stays silent.
void GoldMode_MainPanelController::CollectCoin(int coinValue) {
  auto& gameplay = *GameComponent().Gameplay;
  int most = dynamic_cast<GameDungeonGoldMode&>(*runningBattle()).target();
  // Read before the purse changes, or the coin would count twice in `now`.
  int before = gameplay.GetCurrencyInGame(EnumCurrency::Gold), now = before + coinValue;
  gameplay.SetCurrencyInGame(EnumCurrency::Gold, coinValue, false);
  _coinGroup->SetText(std::min(now, most));
  if (before >= most) return;  // the vault is empty
  sound().play("coin");
  // Coins can land faster than a bounce lasts; the old one is ended so that two do not scale the
  // vault at once.
  killTweens(*vault, true);
  scaleTo(*vault, {1.2f, 1.2f}, {.seconds = 0.1f, .loops = 2, .yoyo = true});
  if (now >= most) sound().play("chest_open_gold");
}

// ---- Against the clock.
DungeonRun& currentRun() { return dynamic_cast<DungeonMode&>(*runningBattle()).run; }
// Any dungeon but Material is looked up in the fragment table, so only the timed ones may ask.
static const DB_Dungeon_Level_Model& timedLevel() {
  auto& run = currentRun();
  auto* row = run.dungeon == Dungeon::Material ? tables().DB_Material_Mode->Get(run.level)
                                               : tables().DB_Fragment_Mode->Get(run.level);
  if (!row) fail("the dungeon has no level " + std::to_string(run.level));
  return *row;
}
void TimedDungeonMode::OnGameStateChanged(GameStateEnum state) {
  DungeonMode::OnGameStateChanged(state);
  // Set at Start and not earlier, so the intro costs no time: a start at 12.5 with a GameTime of
  // 60 ends at 72.5. frame() does not read it in any other state.
  if (state == GameStateEnum::Start) end_ = clock().now + timedLevel().GameTime;
}
// True when monsters are on the field and each of them is already dying. The size is asked because
// an empty field has no living monster either.
static bool isLastOneFalling() {
  auto& monsters = Combat::battlefield().monsters.allies;
  return monsters.size() > 0 && !monsters.first([](Combat::Actor& monster) { return !monster.isDie; });
}
void TimedDungeonMode::frame() {
  if (GameState->CurrentState() != GameStateEnum::Start) return;
  // Asked before the clock, so a monster that is gone in the very frame in which the time runs out
  // still counts as a win.
  if (allMonstersDied()) return win();
  float left = float(end_ - clock().now);
  if (auto* panel = dynamic_cast<TimedDungeonPanel*>(MainPanel())) panel->UpdateTimeUI(std::max(0.f, left));
  // With the time over, a dying monster holds the defeat back until allMonstersDied() can answer.
  if (left > 0 || isLastOneFalling()) return;  // who struck in time has won
  sound().stopMusic();
  GameState->Finish(GameStateEnum::Lose);
}
// Called each frame but acts once per whole second: 9.9 and 9.2 both give 9. The -1 in shown_
// makes the first call draw. From 9 down to 0 every new second ticks and bounces.
void TimedDungeonPanel::UpdateTimeUI(float seconds) {
  int whole = int(seconds);
  if (std::exchange(shown_, whole) == whole) return;
  _tmpTime->set(ClockText(whole));
  if (whole >= 10) return;
  _tmpTime->colour = "lacking";
  sound().play("wheel_tick");
  killTweens(_tmpTime->node(), true);
  scaleTo(_tmpTime->node(), {1.25f, 1.25f}, {.seconds = 0.12f, .loops = 2, .yoyo = true});
}

// Both dungeons share one behaviour, yet each needs a registered class of its own name.
#define TIMED_PANEL(Name)                 \
  class Name : public TimedDungeonPanel { \
   public:                                \
    PROPS(Name, TimedDungeonPanel)        \
  };                                      \
  REGISTER(Name)
TIMED_PANEL(MaterialMode_MainPanelController)
TIMED_PANEL(FragmentMode_MainPanelController)

// One monster, another for each day of the week.
class TimedDungeonSpawner : public Game_SpawnController {
 public:
  PROPS(TimedDungeonSpawner, Game_SpawnController)
  void firstFrame() override {
    Game_SpawnController::firstFrame();
    auto& level = timedLevel();
    TotalTimeSpawn = float(level.GameTime);
    stage_.MonsterLevel = level.MonsterLevel;
    // The one level of the table row stands for all four levels of the monster.
    stage_.HpLevel = stage_.DmgLevel = stage_.ArmorLevel = float(level.MonsterLevel);
  }
  // The total grows only when a monster really came, so that none is waited for that does not
  // exist.
  void StartSpawn() override {
    if (Spawn(currentRun().monster, Combat::elementOf("None"), stage_, 1, 0, 0))
      SetTotalMonsterSpawn(TotalMonsterSpawn() + 1);
  }

 private:
  // Not a row of a map table: firstFrame() fills it from the dungeon's level, so that must run
  // before StartSpawn().
  DB_Map_Model stage_;
};
#define TIMED_SPAWNER(Name)                 \
  class Name : public TimedDungeonSpawner { \
   public:                                  \
    PROPS(Name, TimedDungeonSpawner)        \
  };                                        \
  REGISTER(Name)
TIMED_SPAWNER(MaterialMode_Spawner)
TIMED_SPAWNER(FragmentMode_Spawner)

}  // namespace Game
