// Pause and results in the daily dungeons. What a run has brought stands before they open: they only show it.
#include "engine/globals/random.h"
#include "engine/motion/tween.h"
#include "engine/platform/sound.h"
#include "game/battle/celebration.h"
#include "game/battle/dungeon/dungeon_mode.h"
#include "game/battle/dungeon/prize_list.h"
#include "game/battle/pause_window.h"
#include "game/services/ads.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_monsters.h"
#include "game/ui/scene_loader.h"
#include "game/ui/toast_panel.h"

namespace Game {

// A monster without a row in the table leaves the figure as it is.
static void showMonster(Figure& figure) {
  if (auto* monster = tables().DB_Monsters->Get(currentRun().monster)) figure.setFigure(monster->SkeletonId);
}

class GoldMode_PauseWindowController : public BattlePauseWindow {
 public:
  PROPS(GoldMode_PauseWindowController, BattlePauseWindow)
  ACTION(quit) { leave(); }  // and keeps the turn
};
class MaterialMode_PauseWindowController : public GoldMode_PauseWindowController {
 public:
  PROPS(MaterialMode_PauseWindowController, GoldMode_PauseWindowController)
  PROP(Ref<Figure>, Foe2);
  // Shows the monster kept in the run, the same one that is being fought.
  void firstFrame() override { showMonster(*Foe2); }
};
REGISTER(GoldMode_PauseWindowController)
REGISTER(MaterialMode_PauseWindowController)

// ---- Results.
class DungeonResultWindow : public Window<> {
 public:
  PROPS(DungeonResultWindow, ScreenController)
  DungeonResultWindow() { deafFor = 1; }
  ACTION(ButtonClose) {
    sound().play("button_click");
    signal<ScreenLoader_WindowSignal>().dispatch({"levelmap"});
  }
  void back() override { ButtonClose(); }
};

static constexpr float afterTheTitle = 0.5f;  // the prizes come

class DungeonPrizeWindow : public DungeonResultWindow {
 public:
  PROPS(DungeonPrizeWindow, DungeonResultWindow)
  PROP(Ref<Node>, _btnAdReward);
  PROP(Ref<Node>, _btnTapToClose);
  ACTION(ButtonAds) {
    // The advert may outlast the window and the battle. So the callback holds a copy of the run,
    // not the reference from currentRun(), and a Ref that it can test.
    App::IronSource->ShowRewardedAd(
        Placement::CHALLENGE_REWARD, [run = currentRun(), self = Ref<DungeonPrizeWindow>(this)](bool earned) {
          toast(earned ? "Notification/show_reward_ad_successful" : "Notification/show_reward_ad_failed");
          if (!earned) return;
          // Credits the bonus before asking for the window: a player who has seen the advert gets
          // it even if the window is gone.
          auto more = run.bonus();
          if (!self) return;
          leaveRow(*self->_btnAdReward);
          self->showPrizes(more);
        });
  }
  // Does nothing until offerWayHome() has switched the closing button on.
  void back() override {  // who meant to pause still sees what was won, and may double it
    if (_btnTapToClose->active()) ButtonClose();
  }
  void firstFrame() override {
    sound().play(currentRun().isWon ? "ui_battle_win" : "ui_battle_lose");
    // Must come before showPrizes(), which switches the button off again when no gold was won.
    _btnAdReward->setActive(App::IronSource->IsRewardedAdReady(Placement::CHALLENGE_REWARD));
    showPrizes(currentRun().prizes);
    start(offerWayHome());
  }

 protected:
  // Called once for the run and once more for the bonus, so an override must add to what it shows
  // and not replace it.
  virtual void showPrizes(const std::vector<RewardLine>& prizes) = 0;  // in addition to those that are there

 private:
  // Keeps the way out hidden for one to two seconds, so that a stray tap does not skip the prizes.
  Routine offerWayHome() {
    _btnTapToClose->setActive(false);
    co_await Seconds(random().range(1.f, 2.f));
    hasNews();
    _btnTapToClose->setActive(true);
  }
};

class GoldMode_VictoryWindowController : public DungeonPrizeWindow {
 public:
  PROPS(GoldMode_VictoryWindowController, DungeonPrizeWindow)
  PROP(Ref<UIRewardItem>, _uiRewardItem);
  PROP(Ref<NineSlice>, Ribbon);
  PROP(Ref<LocalizedText>, Title);
  PROP(Ref<Figure>, Chest);
  // The scene is dressed for a victory; only a defeat changes ribbon, title and chest.
  void firstFrame() override {
    DungeonPrizeWindow::firstFrame();
    if (currentRun().isWon) return;
    Ribbon->piece = "ribbon_grey";
    Title->setTerm("Common/defeat");
    Chest->play("idleA2", true);  // closed
  }

 protected:
  // Shows the sum and counts up from the part already known. 1000 gold count from 0; a bonus of
  // 500 makes 1500 and counts on from 1000 / 1500, about 0.67. The list must hold at least one
  // line.
  void showPrizes(const std::vector<RewardLine>& prizes) override {
    int before = std::exchange(gold_, gold_ + prizes[0]->Amount);
    _uiRewardItem->SetData({EnumCurrency::Gold, gold_});
    // Leaving here also keeps the share below from dividing by zero.
    if (gold_ == 0) return _btnAdReward->setActive(false);  // half of nothing
    auto count = [cell = _uiRewardItem.get(), known = float(before) / float(gold_)](float t) {
      cell->showShare(lerp(known, 1, t));
    };
    // Sets the first share at once, or the full sum would be seen while the tween waits for the
    // title.
    count(0);
    // The bonus comes long after the title, so it does not wait.
    tween(*this, {.seconds = 0.6f, .delay = before ? 0 : afterTheTitle, .step = count});
  }

 private:
  // What the cell shows so far, bonus included.
  int gold_ = 0;
};
REGISTER(GoldMode_VictoryWindowController)

class MaterialMode_VictoryWindowController : public DungeonPrizeWindow {
 public:
  PROPS(MaterialMode_VictoryWindowController, DungeonPrizeWindow)
  PROP(Ref<Node>, _parent);
  PROP(PrefabOf<UICurrencyItem>, _currencyTemplate);

 protected:
  // The number of cells before adding is the index of the first new one, from which countLoot()
  // starts. It also tells the first call from the bonus, so _parent must be empty in the scene.
  void showPrizes(const std::vector<RewardLine>& prizes) override {
    std::size_t before = _parent->childCount();
    add(prizes);
    countLoot(*_parent, before, before ? 0 : afterTheTitle);
  }
  // Without a template for fragments, addPrizes() shows every prize as a currency cell; the
  // fragment window overrides this to pass one.
  virtual void add(const std::vector<RewardLine>& prizes) { addPrizes(*_parent, prizes, _currencyTemplate); }
};
class FragmentMode_VictoryWindowController : public MaterialMode_VictoryWindowController {
 public:
  PROPS(FragmentMode_VictoryWindowController, MaterialMode_VictoryWindowController)
  PROP(PrefabOf<UIFragmentItem>, _fragmentTemplate);

 protected:
  void add(const std::vector<RewardLine>& prizes) override {
    addPrizes(*_parent, prizes, _currencyTemplate, _fragmentTemplate);
  }
};
REGISTER(MaterialMode_VictoryWindowController)
REGISTER(FragmentMode_VictoryWindowController)

class MaterialMode_LoseWindowController : public DungeonResultWindow {
 public:
  PROPS(MaterialMode_LoseWindowController, DungeonResultWindow)
  PROP(Ref<Figure>, Boss);
  void firstFrame() override {
    sound().play("ui_battle_lose");
    // The defeat shows who was not beaten; there are no prizes and no advert here.
    showMonster(*Boss);
  }
};
class FragmentMode_LoseWindowController : public MaterialMode_LoseWindowController {
 public:
  // Adds nothing of its own; it exists so that the fragment dungeon has a class under its name.
  PROPS(FragmentMode_LoseWindowController, MaterialMode_LoseWindowController)
};
REGISTER(MaterialMode_LoseWindowController)
REGISTER(FragmentMode_LoseWindowController)

}  // namespace Game
