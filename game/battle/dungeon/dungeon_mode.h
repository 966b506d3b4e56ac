#pragma once
// The battles of the daily dungeons. The gold dungeon brings waves of thieves whose coins fly into the purse, up to what the
// vault holds; in the other two the monster of the weekday must fall before the time is over.
#include "game/battle/battle_panel.h"
#include "game/battle/dungeon/dungeon.h"
#include "game/battle/game_mode_controller.h"

namespace Game {

struct PauseWindowSignal : Signal<> {};

class DungeonMode : public GameModeController {
 public:
  PROPS(DungeonMode, GameModeController)
  PROP(Ref<Node>, _world);  // the field: it waits switched off, like the two others
  PROP(Ref<Node>, _spawn);
  PROP(Ref<Node>, _pathFinder);
  explicit DungeonMode(Dungeon dungeon = Dungeon::Gold) : run{.dungeon = dungeon} {}
  DungeonRun run;
  void created() override;
  void firstFrame() override;

 protected:
  void OnGameStateChanged(GameStateEnum state) override;
  virtual std::string_view resultWindow(bool isWon) const;
};

DungeonRun& currentRun();

class GameDungeonGoldMode : public DungeonMode {
 public:
  PROPS(GameDungeonGoldMode, DungeonMode)
  void firstFrame() override;
  void frame() override;
  int target() const { return target_; }

 protected:
  std::string_view resultWindow(bool) const override { return ScreenIds::GOLDMODE_COMPLETE_WINDOW; }

 private:
  int target_ = 0;
};

class TimedDungeonMode : public DungeonMode {
 public:
  PROPS(TimedDungeonMode, DungeonMode)
  using DungeonMode::DungeonMode;
  void frame() override;

 protected:
  void OnGameStateChanged(GameStateEnum state) override;

 private:
  double end_ = 0;  // in game time: pauses do not count
};
class GameDungeonMaterialMode : public TimedDungeonMode {
 public:
  PROPS(GameDungeonMaterialMode, TimedDungeonMode)
  GameDungeonMaterialMode() : TimedDungeonMode(Dungeon::Material) {}
};
class GameDungeonFragmentMode : public TimedDungeonMode {
 public:
  PROPS(GameDungeonFragmentMode, TimedDungeonMode)
  GameDungeonFragmentMode() : TimedDungeonMode(Dungeon::Fragment) {}
};

// ---- Their panels.
class DungeonPanelController : public BattlePanelController {
 public:
  PROPS(DungeonPanelController, BattlePanelController)
  void pause() override { signal<PauseWindowSignal>().dispatch(); }

 protected:
  bool isSpeedShown() const override { return mayDoubleSpeed(); }
};
class GoldMode_MainPanelController : public DungeonPanelController {
 public:
  PROPS(GoldMode_MainPanelController, DungeonPanelController)
  PROP(Ref<Node>, vault);
  void CollectCoin(int coinValue) override;  // into the purse of the battle only; the wallet gets it at the end
};
class TimedDungeonPanel : public DungeonPanelController {
 public:
  PROPS(TimedDungeonPanel, DungeonPanelController)
  PROP(Ref<Text>, _tmpTime);
  void UpdateTimeUI(float seconds);

 private:
  int shown_ = -1;
};

}  // namespace Game
