#include "game/home/level_map_controller.h"
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/platform/sound.h"
#include "engine/tree/schedule.h"
#include "game/progression/energy_timer.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/save/new_day.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/offer_prefs.h"
#include "game/save/vip_controller.h"
#include "game/services/firebase_handler.h"
#include "game/start/begin_game.h"
#include "game/tables/keys/script_tutorial.h"
#include "game/ui/loading_window.h"
#include "game/ui/notification_badge.h"
#include "game/ui/quit_game_popup.h"
#include "game/ui/routes.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(LevelMapController)

void LevelMapController::created() {
  beginGame();
  VipController::Instance().Initialize();
  _uiFrame = startScreens(*this, defaultUISettings, [this](ScreenFrame& screens, std::string_view id, ScreenRecord record) {
    open(screens, id, std::move(record));
  });
  signal<DifficultySignal>().add(this, &LevelMapController::OnDifficulty);
  signal<TutorialSignal>().add(this, &LevelMapController::OnTutorial);
}
void LevelMapController::enabled() {
  player().GameTimeScale = 1;
  timeScale().reset();
}
void LevelMapController::destroyed() { sound().stopMusic(); }

// ---- Screens are made when they are first asked for, behind the spinner.
void LevelMapController::open(ScreenFrame& screens, std::string_view id, ScreenRecord record) {
  if (auto waiting = loading_.find(id); waiting != loading_.end()) {
    waiting->second = std::move(record);
  } else if (screens.isRegistered(id)) {
    screens.showScreen(id, std::move(record));
  } else {
    loading_.emplace(id, std::move(record));
    signal<LoadingWindowSignal>().dispatch({0});
    start(RegisterScreen(std::string(id)));
  }
}
Routine LevelMapController::RegisterScreen(std::string id) {
  bool isMade = _uiFrame->load(id) != nullptr;
  co_await NextFrame();  // not at once: who asks again meanwhile is heard
  ScreenRecord record = std::move(loading_.find(id)->second);
  loading_.erase(id);
  if (isMade) _uiFrame->showScreen(id, std::move(record));
  if (loading_.empty()) signal<LoadingWindowSignal>().dispatch({1});
  if (!isMade) toast("Notification/error");
}

// ---- The scene comes up.
static void refreshDots() {
  for (auto* key :
       {"badge_daily_login", "badge_star_reward", "badge_battle_pass", "badge_lucky_wheel", "badge_smithy",
        "badge_challenge", "badge_novice_gift", "badge_shop", "badge_summon", "badge_daily_quest", "badge_achievement",
        "badge_rova_preorder", "gift_pack", "castle_gift_pack", "heroes_gift_pack", "elemental_gift_pack"})
    signal<NotificationBadgeSignal>().dispatch(key);
}
static void welcome() {
  // A treasure of the map may have brought points. Now, so that it is told above the window that a battle has led to.
  VipController::Instance().CheckVip();
  refreshDots();
  auto& data = player();
  if (data.LoseNavigation == LoseNavigation::Tournament) return;
  if (daysSince(data.FirstOpenPrefs->GetOpenGameDateTime()) < 3) return;
  FirebaseHandler::Instance()->StartGameD3();
  if (ScreenFrame::current()->templatePath(ScreenIds::SUPER_SALE_POPUP).empty()) return;  // nobody asked for it
  if (!data.SuperSalePrefs->CheckEnded() && data.SuperSalePrefs->CheckCanShow()) signal<SuperSalePopupSignal>().dispatch({});
}
void LevelMapController::firstFrame() {
  auto& data = player();
  TutorialController::Instance().arriveHome();
  for (auto panel : {ScreenIds::TOP_PANEL, ScreenIds::BOT_PANEL, ScreenIds::COMMON_PANEL}) _uiFrame->showPanel(panel);
  InitLevelMap();
  askForSteps();
  EnergyTimer::Instance()->Initialize();
  sound().music("bgm_map");
  today_ = utcNow().dayNumber();
  renewDay(data);  // who plays on past midnight gets it, too
  after(0.5f, welcome, this);
}
void LevelMapController::lookAtDate() {
  auto today = utcNow().dayNumber();
  if (std::exchange(today_, today) == today) return;
  renewDay(player());
  signal<NewDaySignal>().dispatch();
  refreshDots();
}

void LevelMapController::InitLevelMap() {
  auto& map = *_mapDragZoom->_scrollMap;
  for (auto& stage : player().AdventurePrefs->GetStages()) {
    Node* point = map.Point(stage.Id);
    if (!point) continue;
    auto& marker = (map.isBoss(stage.Id) ? _bossStagePrefab : _selectStagePrefab).make(*point);
    _listStageObjects.push_back(&marker);
    marker.SetData(*this, stage);
  }
}
void LevelMapController::OnDifficulty() {
  auto& adventure = *player().AdventurePrefs;
  _mapDragZoom->_scrollMap->Show(adventure.CurrentDifficulty);
  for (auto& marker : _listStageObjects)
    if (auto* stage = adventure.FindStage(adventure.CurrentMapId(), marker->StagePrefs().Id)) marker->SetData(*this, *stage);
  auto& stages = adventure.GetStages();  // the player goes on where he is on that map, as after a battle
  auto next = std::ranges::find_if(stages, [](auto& stage) { return stage.Status != StageWon; });
  if (next != stages.end()) _mapDragZoom->SetDragAtBegin(next->Id);
}

void LevelMapController::frame() {
  lookAtDate();  // at once: what is used a moment after midnight belongs to the new day
  bool isCovered = _uiFrame->currentWindow();
  if (std::exchange(isCovered_, isCovered) && !isCovered)
    refreshDots();  // a window may have brought or taken what they tell
  if (!input().keyDown(Key::Back) || TutorialController::Instance().IsVisible()) return;
  // What is on its way would open over the question whether to quit, and who goes to a fight stays as chosen.
  for (auto wait : {ScreenIds::LOADING_WINDOW, ScreenIds::PopupAcceptClick, ScreenIds::SCREEN_LOADER_PANEL})
    if (_uiFrame->isPanelOpen(wait)) return;
  auto* window = _uiFrame->inFront();
  if (!window) return askToQuit();
  if (window->screenId() == ScreenIds::TOURNAMENT_WINDOW) signal<CommonPanelController_Signal>().dispatch();
  window->back();
}

// Stages 1 and 4 are shown to a new player; the map goes there first.
void LevelMapController::OnTutorial() {
  using Tag = ScriptTutorial::Tag;
  auto& tutorial = TutorialController::Instance();
  bool isNext = (tutorial.IsComplete(Tag::GoBackHero) && !tutorial.IsComplete(Tag::GoStart)) ||
                (tutorial.IsComplete(Tag::GoBackCastle) && !tutorial.IsComplete(Tag::GoStart4));
  if (isNext) _mapDragZoom->SetDragAtBegin(0);
}
void LevelMapController::askForSteps() {
  using Tag = ScriptTutorial::Tag;
  auto stage = [this](std::size_t place) -> Node* {
    if (place >= _listStageObjects.size()) return nullptr;
    Node& part = _listStageObjects[place]->shownPart();
    float x = screenPlace(part).x;
    if (x < 40 || x > screen().width - 40) _mapDragZoom->SetDragAtBegin(int(place));  // the player has slid the map away
    return &part;
  };
  TutorialController::Instance().asks(
      *this, {{Tag::GoStage1, [=] { return stage(0); }, Tag::GoStart},
              {Tag::GoStage4, [=] { return stage(player().AdventurePrefs->GetStage(0, 3).Status == StageLocked ? 2 : 3); },
               Tag::GoStart4}});
  OnTutorial();
}

}  // namespace Game
