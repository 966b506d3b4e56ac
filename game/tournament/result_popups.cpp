// After and between the fights of the maze. What a fight has brought is the player's already when these show it.
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "game/battle/celebration.h"
#include "game/battle/pause_window.h"
#include "game/save/game_data.h"
#include "game/tables/db_tournament.h"
#include "game/tournament/controller.h"
#include "game/tournament/game_tournament.h"
#include "game/tournament/request_server.h"
#include "game/tournament/reward_row.h"
#include "game/ui/scene_loader.h"

namespace Game {

class PopupTournamentPause : public BattlePauseWindow {
 public:
  PROPS(PopupTournamentPause, BattlePauseWindow)
  ACTION(resume) { ButtonResume(); }
  // Leaving is left to the base window.
  ACTION(home) { leave(); }
};
REGISTER(PopupTournamentPause)
OPENS(PopupTournamentPause_Signal, ScreenIds::PopupTournamentPause, inTournament)

class TournamentResult : public Window<> {
 public:
  PROPS(TournamentResult, ScreenController)
  TournamentResult() { deafFor = 1; }
  PROP(Ref<Figure>, banner);
  ACTION(backToMaze) {
    // Set before the scene change is asked for, so that it is already in place when the level map
    // loads.
    player().LoseNavigation = LoseNavigation::Tournament;
    signal<ScreenLoader_WindowSignal>().dispatch({"levelmap"});
  }
  void back() override { backToMaze(); }

 protected:
  void begin(const std::string& result, std::string_view clip) {
    // The fight may have run faster or slower. Both the player's stored speed and the engine's
    // current one go back to 1, so the result screen plays at normal pace.
    player().GameTimeScale = 1;
    timeScale().setSpeed(1);
    // The entry animation comes first and the lasting one is queued behind it: "born_Victory",
    // then "Victory". Both names are built from result, so the figure needs the pair.
    banner->restart("born_" + result, false);
    banner->queue(result, true);
    sound().play(clip);
  }
};

class PopupTournamentWin : public TournamentResult {
 public:
  PROPS(PopupTournamentWin, TournamentResult)
  PROP(std::vector<Ref<Figure>>, stars);
  PROP(Prefab, spark);
  PROP(Ref<Node>, Panel);
  PROP(Ref<Node>, Rewards);
  PROP(Ref<UICurrencyItem>, rewardGold);
  PROP(Ref<UICurrencyItem>, rewardAncientCoin);
  PROP(Ref<UICurrencyItem>, rewardGem);
  PROP(Ref<RequestServer>, requestServer);
  void propertiesSet() override {
    auto& won = maze().tournamentNodeSelected;
    // rewardOf gives a pointer that may be null; showReward then hides all three cells.
    showReward(rewardOf(won.nodeSelected, won.floorID, won.levelID), *rewardGold, *rewardAncientCoin, *rewardGem);
    for (auto& star : stars) star->node().setActive(false);
    Panel->setActive(false);
  }
  void shown() override {
    begin("Victory", "ui_battle_win");
    // Reports the time of the fight just won, together with the saved maze progress.
    requestServer->SendRankToServer(player().tournamentPrefs->timeCompleteLevel);
    start(show());
  }

 private:
  Routine show() {  // the banner, always three stars, then what it pays
    // Waits until the queued animation has taken over from the entry one. The name must match the
    // result given to begin, or the stars would not come.
    co_await Until([figure = banner] { return figure->isPlaying("Victory"); });
    for (std::size_t i = 0; i < stars.size(); i++) {
      // Stars are numbered from 1 here and land 0.4 seconds apart. With three, they start at 0,
      // 0.4 and 0.8 seconds, and the panel opens at 1.2.
      landStar(*stars[i], int(i) + 1, spark);
      co_await Seconds(0.4f);
    }
    Panel->setActive(true);
    countLoot(*Rewards, 0, 0.1f);
  }
};
REGISTER(PopupTournamentWin)

class PopupTournamentLose : public TournamentResult {
 public:
  PROPS(PopupTournamentLose, TournamentResult)
  void shown() override { begin("Lose", "ui_battle_lose"); }
};
REGISTER(PopupTournamentLose)

}  // namespace Game
