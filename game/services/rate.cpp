/*
 * Asks the player to rate the game and remembers the answer in the save, where either answer keeps
 * ShowPrompt from asking.
 */
#include "game/services/rate.h"
#include "game/save/game_data.h"
#include "game/save/records/service_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/services/web_server.h"

namespace Game {

OPENS(RateGamePopupSignal, ScreenIds::RATE_GAME_POPUP, inAdventure | inRealm | inTournament)

void RateController::ShowPrompt() {
  auto& data = player();
  if (data.FirstPurchasePrefs->IsReceived || data.RatePrefs->IsRated || data.RatePrefs->IsSkipped) return;
  // The exchange returns the old flag: false at the first call, which opens the popup, and true
  // from then on. The returns above leave the flag alone.
  if (!std::exchange(isAsked_, true)) signal<RateGamePopupSignal>().dispatch();
}
void RateController::OpenStore() { openPage(serverSettings().storePage); }
void RateController::RateNow() {
  // Noted before the store opens, since the player may not come back.
  player().RatePrefs->IsRated = true;
  player().SaveSoon();
  OpenStore();
}

class RateGamePopupController : public Popup<> {
 public:
  PROPS(RateGamePopupController, ScreenController)
  ACTION(rateNow) {
    close();
    App::Rate->RateNow();
  }
  ACTION(notNow) {
    close();
    auto& rate = *player().RatePrefs;
    rate.IsSkipped = true;
    rate.SetLastSkipTime();
    player().SaveSoon();
  }
  void back() override { notNow(); }  // else it asks again after every fifth stage
};
REGISTER(RateGamePopupController)

}  // namespace Game
