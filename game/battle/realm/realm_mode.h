#pragma once
// A battle in the realm of Valan: waves, then the boss, and sometimes the dark rift, whose ghosts leave the wheel a turn.
// Each won battle leads one level deeper.
#include "game/battle/game_mode_controller.h"
#include "game/battle/realm/soul_drops.h"
#include "game/save/records/currencies_prefs.h"
#include "game/save/records/hero_prefs.h"

namespace Game {

struct DB_Valan_RollReward_Model;

// What a battle has brought. It is the player's, and saved, before anything of it is shown.
struct RealmResult {
  int level = 0;                             // that was fought
  float seconds = 0;                         // in game time
  std::vector<PrefsV1::CurrencyPrefs> loot;  // with the bonus gold of the VIP level
  int wheelCoins = 0;                        // on top, from the wheel
};

struct PopupValanWarning_Properties : PanelProperties {
  ValanGameState valanGameState = ValanGameState::boss;
  std::function<void()> actCallBack;  // when the banner has passed
};
struct PopupValanWarning_Signal : Signal<PopupValanWarning_Properties> {};
struct PopupPause_ValanRealm_Signal : Signal<> {};
struct PopupValanRollReward_Properties {
  const DB_Valan_RollReward_Model* model = nullptr;  // where it stops
  std::function<void()> actCallBack;
};
struct PopupValanRollReward_Signal : Signal<PopupValanRollReward_Properties> {};

class GameValanRealmMode : public GameModeController {
 public:
  PROPS(GameValanRealmMode, GameModeController)
  PROP(Ref<Node>, _pathfinder2D);
  bool isSpecialEvent = false;                                         // the rift opens after the boss
  const DB_Valan_RollReward_Model* modelRewardSpecialEvent = nullptr;  // null without the rift
  RealmResult result;
  void created() override;
  void firstFrame() override;

 protected:
  void OnGameStateChanged(GameStateEnum state) override;

 private:
  void goOn();  // to what comes next, once all monsters are dead
  void announce(ValanGameState phase);
  void settle(bool isWon);
  ValanGameState phase_ = ValanGameState::none;
};

// Its first place is for primitive heroes only.
inline bool fitsInRealm(const PrefsV1::SlotHeroPrefs& place, std::string_view elemental) {
  return place.Id != 0 || elemental == "Primitive";
}
// Pays for the next battle and starts it; false, and a toast, when the energy is not enough.
bool payAndEnterRealm();
void leaveRealm();                     // for the home scene, which shows the realm's panel again
std::string realmTime(float seconds);  // "01m23.250s"

}  // namespace Game
