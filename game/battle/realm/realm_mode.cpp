/*
 * Leads a realm battle from the waves to the result window. Deaths and changes of the monster
 * total call goOn, which steps phase_ forward or wins; announce shows a warning whose callback
 * sends ValanSpawn, and the spawner answers that with new monsters. When the result comes, settle
 * books rewards, counters and the new level and saves them, and only then does a window open. The
 * free functions pay for entry, leave for the home scene and format times.
 */
#include "game/battle/realm/realm_mode.h"
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "game/battle/adventure/stage_energy.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/main_panel_controller.h"
#include "game/battle/realm/realm_ranking.h"
#include "game/battle/spawn_controller.h"
#include "game/castle/wall.h"
#include "game/progression/counters.h"
#include "game/save/game_data.h"
#include "game/save/records/castle_prefs.h"
#include "game/save/records/valan_realm_prefs.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_valan_realm.h"
#include "game/tables/formula.h"
#include "game/tables/keys/strs.h"
#include "game/ui/scene_loader.h"

namespace Game {
REGISTER(GameValanRealmMode)
OPENS(PopupValanWarning_Signal, ScreenIds::PopupValanWarning, inRealm)
OPENS(PopupPause_ValanRealm_Signal, ScreenIds::PopupPause_ValanRealm, inRealm)
OPENS(PopupValanRollReward_Signal, ScreenIds::PopupValanRollReward, inRealm)

void GameValanRealmMode::created() {
  GameModeController::created();
  Gameplay->CreateMap_Valan();
  sound().music("bgm_gameplay", 0.5f);
}
void GameValanRealmMode::firstFrame() {
  GameModeController::firstFrame();
  heroesComeTo(_pathfinder2D);
  startTimePlayGame = float(clock().now);
  signal<Combat::ActorDiedSignal>().add(this, [this](Combat::Actor&) { goOn(); });
  signal<TotalMonsterValueChanged>().add(this, [this](int) { goOn(); });  // one of them never came
}

// ---- Waves, boss, rift.
void GameValanRealmMode::goOn() {
  if (!allMonstersDied()) return;
  // The order is none, boss, win, or with a rift none, boss, specialEvent, win. In the last phase
  // both tests fail and win is reached.
  if (phase_ == ValanGameState::none) return announce(ValanGameState::boss);
  if (phase_ == ValanGameState::boss && isSpecialEvent) return announce(ValanGameState::specialEvent);
  win();
}
void GameValanRealmMode::announce(ValanGameState phase) {
  phase_ = phase;
  PopupValanWarning_Properties warning;
  warning.valanGameState = phase;
  // phase_ has already moved on here, while the monsters come only when the banner runs this
  // callback. It captures the phase by value and needs nothing of this object.
  warning.actCallBack = [phase] { signal<ValanSpawn>().dispatch(phase); };
  signal<PopupValanWarning_Signal>().dispatch(warning);
}

// ---- The end.
void GameValanRealmMode::OnGameStateChanged(GameStateEnum state) {
  if (state == GameStateEnum::Start) beginFight();
  if (!isResult(state)) return;
  bool isWon = state == GameStateEnum::Win;
  endTimePlayGame = float(clock().now);
  timeScale().setSpeed(1);
  // Must come before settle, which reads the battle's currencies once and saves; whatever reached
  // them later would be missing from the result.
  landCoins();
  settle(isWon);
  if (!isWon) {
    // The spawner listens for this signal and stops its routines and drops.
    signal<Game::OnGameStateChanged>().dispatch(GameStateEnum::Lose);
    UIFrame().showScreen(ScreenIds::PopupLose_ValanRealm);
  } else if (modelRewardSpecialEvent) {
    // The wheel only shows what settle has already booked. Its callback runs later, so it holds a
    // Ref and checks it in case the mode is gone by then.
    signal<PopupValanRollReward_Signal>().dispatch({modelRewardSpecialEvent, [self = Ref<GameValanRealmMode>(this)] {
                                                      if (self) self->UIFrame().showScreen(ScreenIds::PopupWin_ValanRealm);
                                                    }});
  } else {
    UIFrame().showScreen(ScreenIds::PopupWin_ValanRealm);
  }
}
void GameValanRealmMode::settle(bool isWon) {
  auto& data = player();
  auto& realm = *data.ValanRealmPrefs;
  auto& tell = *FirebaseHandler::Instance();
  // Kept before the increment below: a win on level 7 leaves 7 in the result and 8 in the save.
  result.level = realm.level;
  result.seconds = TotalTimeGamePlay();
  if (isWon) {
    ++realm.level;
    realm.SetTime(result.seconds);
    if (phase_ == ValanGameState::specialEvent) modelRewardSpecialEvent = &tables().DB_Valan_RollReward->GetRandomReward();
  }
  // Before the loop, so that the loot and the reports include the bonus.
  Gameplay->PayVipGold();
  auto place = isWon ? LocationKey::Valan_Realm_Win : LocationKey::Valan_Realm_Lose;
  for (auto entry : Gameplay->CurrencyInGames()) {
    if (entry.Value <= 0) continue;
    if (isWon) tell.ValanCoinEarn(place, entry.Value);
    if (entry.Tag == EnumCurrency::Gold) {
      tell.GoldSource(place, "Gold", entry.Value);
    } else if (entry.Tag == EnumCurrency::Valan_Coin) {
      if (!isWon) tell.GoldSource(place, "Valan_Coin", entry.Value);
      // The wheel multiplies the coins of this battle: a value of 0.5 on 30 coins adds 15. Without
      // any Valan coins there is no entry here and wheelCoins stays 0.
      if (modelRewardSpecialEvent) result.wheelCoins = Formula::nearest(modelRewardSpecialEvent->value * float(entry.Value));
    }
    result.loot.push_back(entry);
  }
  if (result.wheelCoins > 0) {
    data.SetCurrency(EnumCurrency::Valan_Coin, result.wheelCoins);
    tell.ValanCoinEarn(place, result.wheelCoins);
  }
  countRealmBattle(isWon);
  int bow = data.BowPrefs->Level, wall = data.WallPrefs->Level, seconds = int(result.seconds);
  if (isWon) tell.ValanWin(result.level, bow, wall, Wall->healthPercentage(), seconds);
  else tell.ValanLose(result.level, bow, wall, seconds);
  data.Save();
  // The request carries the saved level and time, so it has to follow the changes made for the win
  // above.
  if (isWon) ValanRealmRequestServer::SendRankToServer();
}

// ---- From battle to battle.
bool payAndEnterRealm() { return payAndEnter("valan_realm", Data::energyValanRealm); }
void leaveRealm() {
  player().LoseNavigation = LoseNavigation::ValanRealm;
  sound().play("button_click");
  signal<ScreenLoader_WindowSignal>().dispatch({"levelmap"});
}
std::string realmTime(float seconds) {
  // Rounded to whole milliseconds before it is split, so that the carry reaches the minutes:
  // 59.9996 becomes 60000 and prints "01m00.000s", not sixty seconds. Negative input counts as 0.
  long long whole = std::llround(double(std::max(0.f, seconds)) * 1000);
  char text[40];
  std::snprintf(text, sizeof text, "%02lldm%02lld.%03llds", whole / 60000, whole / 1000 % 60, whole % 1000);
  return text;
}

}  // namespace Game
