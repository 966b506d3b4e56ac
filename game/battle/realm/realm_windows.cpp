// The realm's screens between and after the fights.
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/battle/celebration.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/pause_window.h"
#include "game/battle/realm/realm_mode.h"
#include "game/save/game_data.h"
#include "game/save/vip_controller.h"
#include "game/services/ads.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_valan_realm.h"
#include "game/ui/colours.h"
#include "game/ui/currency_item.h"
#include "game/ui/equipment_item.h"
#include "game/ui/toast_panel.h"

namespace Game {

// Gives the running battle as the realm's own mode. The pointer is dereferenced unchecked, so call
// this only while a battle runs; a battle of another mode makes the cast throw std::bad_cast.
static GameValanRealmMode& realm() { return dynamic_cast<GameValanRealmMode&>(*runningBattle()); }

// ---- What is coming.
class PopupValanWarning : public Panel<PopupValanWarning_Properties> {
 public:
  PROPS(PopupValanWarning, ScreenController)
  PROP(std::string, bossIsComing);
  PROP(std::string, bossRiftIsComing);
  PROP(Ref<Node>, bossWarning);
  PROP(Ref<Node>, riftWarning);
  PROP(Ref<Figure>, bossGraphic);
  PROP(Ref<Figure>, riftGraphic);
  // Chooses between two warnings that share one window. Whatever is not the boss state counts as
  // the rift, so a new state of ValanGameState would show the rift too.
  void propertiesSet() override {
    bool isBoss = properties().valanGameState == ValanGameState::boss;
    bossWarning->setActive(isBoss);
    riftWarning->setActive(!isBoss);
    sound().play(isBoss ? "boss_coming" : "rift_opens");
    start(play(isBoss ? bossGraphic : riftGraphic, isBoss ? bossIsComing : bossRiftIsComing));
  }

 private:
  // Both arguments come by value, because the routine goes on over many frames after
  // propertiesSet() has returned.
  Routine play(Ref<Figure> figure, std::string animation) {
    figure->restart(animation, false);
    // A frame passes before the first look at isComplete(), so the end is not tested in the very
    // frame of the restart.
    co_await NextFrame();
    co_await Until([figure] { return figure->isComplete(); });
    // The callback leaves the properties before the window hides, so it runs once at most and
    // lives on in a local while hide() does its work.
    auto then = std::exchange(properties().actCallBack, nullptr);
    hide();
    if (then) then();
  }
};
REGISTER(PopupValanWarning)

// ---- Pause.
class PopupPause_ValanRealm : public BattlePauseWindow {
 public:
  PROPS(PopupPause_ValanRealm, BattlePauseWindow)
  ACTION(ButtonHome) {
    // Set before the window goes away, so that hiding() does not also announce Null, as if the
    // fight went on.
    isLeft_ = true;
    signal<OnGameStateChanged>().dispatch(GameStateEnum::Lose);
    leaveRealm();
  }
  ACTION(ButtonReplay) {
    sound().play("button_click");
    // isLeft_ is tested first: a second tap returns before payAndEnterRealm() and cannot pay
    // again. If that call refuses, nothing has changed and the pause stays open.
    if (isLeft_ || !payAndEnterRealm()) return;  // the battle still waits
    isLeft_ = true;
    signal<OnGameStateChanged>().dispatch(GameStateEnum::Lose);
  }
  // Start here means that the pause begins: souls on their way drop to the default layer.
  void propertiesSet() override {
    BattlePauseWindow::propertiesSet();
    signal<OnGameStateChanged>().dispatch(GameStateEnum::Start);
  }
  // Null ends the pause and lifts the souls back to the heroes' layer. After home or replay Lose
  // has already been sent, and it must stay the last word.
  void hiding() override {
    BattlePauseWindow::hiding();
    if (!isLeft_) signal<OnGameStateChanged>().dispatch(GameStateEnum::Null);
  }

 private:
  bool isLeft_ = false;
};
REGISTER(PopupPause_ValanRealm)

// ---- The wheel. What it stops at is won already.
class ValanReward : public Component {
 public:
  PROPS(ValanReward, Component)
  PROP(Ref<Node>, objBgDark);
  PROP(Ref<Image>, objBg);
  PROP(Ref<Text>, txtReward);
  void Init(const Sprite& picture, const DB_Valan_RollReward_Model& row) {
    objBg->sprite = picture;
    txtReward->set(row.rewardName);
  }
  // The highlight is the absence of the dark cover, hence the negation.
  void ShowHighLight(bool on) { objBgDark->setActive(!on); }
};
REGISTER(ValanReward)

class PopupValanRollReward : public Popup<PopupValanRollReward_Properties> {
 public:
  PROPS(PopupValanRollReward, ScreenController)
  PROP(std::vector<Ref<ValanReward>>, valanRewards);
  PROP(std::vector<Sprite>, sprValanGachas);
  PROP(float, duration) = 7;
  PROP(float, endValue) = 100;
  PROP(Ease, ease) = Ease::InOutQuint;
  void back() override {}  // it closes by itself, and then the battle goes on
  // Rewards, pictures and table rows belong together by index. Fewer pictures than rewards makes
  // at() throw.
  void propertiesSet() override {
    auto& table = *tables().DB_Valan_RollReward;
    for (std::size_t i = 0; i < valanRewards.size(); i++) valanRewards[i]->Init(sprValanGachas.at(i), table.Get(int(i)));
    // No place has this index, so the first step of the tween lights one even when it is place 0.
    lit_ = -1;
    // The roll was drawn beforehand and the wheel only travels to it; the property's own default
    // is overwritten each time.
    endValue = properties().model->rollValue;
    killTweens(*this);
    tween(*this, {.seconds = duration,
                  .ease = ease,
                  .step = [this](float t) { turnTo(t * endValue); },
                  .done = [this] { start(stop()); }});
  }

 private:
  // Turns a distance into a place by dropping the fraction and going round. With eight rewards, a
  // roll of 43 makes five full turns and stops at 43 % 8 = 3. The list must not be empty, or the
  // remainder divides by zero.
  void turnTo(float value) {
    int place = int(value) % int(valanRewards.size());
    // Many steps of the tween fall within one place. Leaving early keeps it to one tick for each
    // change.
    if (std::exchange(lit_, place) == place) return;
    sound().play("wheel_tick");
    for (std::size_t i = 0; i < valanRewards.size(); i++) valanRewards[i]->ShowHighLight(int(i) == place);
  }
  Routine stop() {
    sound().play("wheel_stop");
    // lit_ is what the last turnTo() left, so the tween must have made a step before this runs.
    auto& won = *valanRewards[std::size_t(lit_)];
    // Blinks dark, lit, dark and so on; the last pass has i = 5, which leaves the winner lit.
    for (int i = 0; i < 6; i++) {
      won.ShowHighLight(i % 2);
      co_await Seconds(0.12f);
    }
    // The blinking took 6 * 0.12 = 0.72 seconds; the remaining 0.78 fill up a second and a half.
    co_await Seconds(1.5f - 6 * 0.12f);
    auto then = std::exchange(properties().actCallBack, nullptr);
    close();
    if (then) then();
  }
  int lit_ = -1;
};
REGISTER(PopupValanRollReward)

// ---- Results.
class RealmResultWindow : public Window<> {
 public:
  PROPS(RealmResultWindow, ScreenController)
  RealmResultWindow() { deafFor = 1; }
  PROP(Ref<Figure>, _animator);
  PROP(Ref<Node>, _btnGroup);
  PROP(Ref<Node>, _materialGroupParent);
  PROP(Ref<Node>, nothing);         // a word in place of the loot
  PROP(Ref<Node>, _lockClickArea);  // takes all touches while the next battle is about to begin
  PROP(Ref<Node>, _btnAdReward);
  PROP(Ref<Node>, _homeButton);
  PROP(Ref<Node>, _nextButton);
  PROP(PrefabOf<UICurrencyItem>, _uiRewardItemDefault);
  PROP(Prefab, _energySubPrefab);
  PROP(Ref<Text>, txtTimePlayGame);
  ACTION(ButtonHome) { leaveRealm(); }
  ACTION(ButtonAds);
  // Works only once the buttons are shown, so the banner and the wait for the next battle cannot
  // be skipped with it.
  void back() override {
    if (_btnGroup->active()) ButtonHome();
  }
  void created() override {
    _btnGroup->setActive(false);
    txtTimePlayGame->node().setActive(false);
  }

 protected:
  // Called by the derived windows from firstFrame(). The ad button is decided once, here: it needs
  // collected gold and an ad that is ready at this moment.
  void begin(std::string_view clip, std::string banner, bool goesOn) {
    _btnAdReward->setActive(collectedGold() > 0 && App::IronSource->IsRewardedAdReady(Placement::VALAN_REALM_VICTORY));
    _lockClickArea->setActive(goesOn);
    sound().play(clip);
    start(play(std::move(banner), goesOn));
  }
  void next() {
    sound().play("button_click");
    goOn();
  }
  // Derived windows extend this and call it first, so the common loot leads. It must add its cells
  // at once, since play() counts the children right after it.
  virtual void showLoot() {
    for (auto& entry : realm().result.loot) addCell(_uiRewardItemDefault, entry);
  }
  void addCell(const PrefabOf<UICurrencyItem>& prefab, const PrefsV1::CurrencyPrefs& entry) {
    prefab.make(*_materialGroupParent).SetData(entry);
  }

 private:
  Routine play(std::string banner, bool goesOn) {
    _animator->restart("born_" + banner, false);
    co_await NextFrame();
    co_await Until([figure = _animator] { return figure->isComplete(); });
    _animator->play(banner, true);
    showLoot();
    countLoot(*_materialGroupParent);
    nothing->setActive(_materialGroupParent->childCount() == 0);
    txtTimePlayGame->node().setActive(true);
    txtTimePlayGame->set(translate("Valan_Realm/time") + " " + coloured("#6CFE00", realmTime(realm().result.seconds)));
    // With automatic play the next battle starts after two seconds. If it cannot be entered, the
    // routine falls through to the buttons and lifts the lock, so the player is not left with a
    // dead screen.
    if (goesOn) {
      co_await Seconds(2);
      if (goOn()) co_return;
    }
    hasNews();
    _btnGroup->setActive(true);
    _lockClickArea->setActive(false);
  }
  // True means that the window is already on its way to the next battle. The flag is set only
  // after payment succeeds, so a refusal can be tried again and a repeated call does not pay
  // twice.
  bool goOn() {
    if (isLeft_) return true;
    if (!payAndEnterRealm()) return false;
    isLeft_ = true;
    _energySubPrefab.make(*_nextButton);
    return true;
  }
  // Loot without a gold entry counts as 0.
  static int collectedGold() {
    auto* gold = findBy(realm().result.loot, &PrefsV1::CurrencyPrefs::Tag, EnumCurrency::Gold);
    return gold ? gold->Value : 0;
  }
  bool isLeft_ = false;
};
// The amount is fixed when the button is pressed. The window may be gone when the ad ends, so the
// gold is given first and only then is the reference checked; the rest merely updates the screen.
void RealmResultWindow::ButtonAds() {
  int more = advertGold(collectedGold());
  App::IronSource->ShowRewardedAd(Placement::VALAN_REALM_VICTORY, [self = Ref<RealmResultWindow>(this), more](bool earned) {
    toast(earned ? "Notification/show_reward_ad_successful" : "Notification/show_reward_ad_failed");
    if (!earned) return;
    player().SetCurrency(EnumCurrency::Gold, more);
    if (!self) return;
    leaveRow(*self->_btnAdReward);
    if (more <= 0) return;
    self->addCell(self->_uiRewardItemDefault, {EnumCurrency::Gold, more});
    // Passes the index of the cell just added: with three cells before it there are four children,
    // and the index is 3.
    countLoot(*self->_materialGroupParent, self->_materialGroupParent->childCount() - 1);
  });
}

class PopupWin_ValanRealm : public RealmResultWindow {
 public:
  PROPS(PopupWin_ValanRealm, RealmResultWindow)
  PROP(PrefabOf<UICurrencyItem>, _uiRewardItemBonusDefault);
  ACTION(ButtonNext) { next(); }
  void firstFrame() override { begin("ui_battle_win", "Victory", player().IsAutoNextEnable); }

 protected:
  void showLoot() override {
    RealmResultWindow::showLoot();
    if (int coins = realm().result.wheelCoins; coins > 0)
      addCell(_uiRewardItemBonusDefault, {EnumCurrency::Valan_Coin, coins});
  }
};
class PopupLose_ValanRealm : public RealmResultWindow {
 public:
  PROPS(PopupLose_ValanRealm, RealmResultWindow)
  PROP(PrefabOf<UIEquipmentItem>, _uiEquipmentItemDefault);
  ACTION(ButtonReplay) { next(); }
  // A defeat goes on by itself with either setting, a victory only with the automatic next.
  void firstFrame() override { begin("ui_battle_lose", "Lose", player().IsAutoNextEnable || player().IsAutoRepeatEnable); }

 protected:
  void showLoot() override {
    RealmResultWindow::showLoot();
    // These cells join the same parent, so equipment alone is enough to keep the word for empty
    // loot hidden.
    for (auto& piece : realm().Gameplay->EquipmentInGames().Equipments)
      _uiEquipmentItemDefault.make(*_materialGroupParent).SetData(piece);
  }
};
REGISTER(PopupWin_ValanRealm)
REGISTER(PopupLose_ValanRealm)

}  // namespace Game
