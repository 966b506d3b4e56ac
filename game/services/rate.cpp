#include "game/services/rate.h"
#include "engine/services.h"
#include "game/save/steps.h"
#include "game/services/service_prefs.h"

namespace Game {

// Battles leave the question to the machine's own dialogue, which is free to ask nothing, as this one does.
HANDLES(RateGamePopupSignal, inAdventure | inRealm, [](ScreenFrame&) {})
OPENS(RateGamePopupSignal, ScreenIds::RATE_GAME_POPUP, inTournament)

void RatePrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(RatePrefs, load);
  auto& rate = *load.gameData.RatePrefs;
  if (rate.IsSkipped && daysSince(rate.GetLastSkipDateTime()) >= 1) rate.IsSkipped = false;
}

void RateController::OpenStore() { platform().openAddress("market://details?id=" + platform().identifier); }

class RateGamePopupController : public Popup<> {
 public:
  PROPS(RateGamePopupController, ScreenController)
  ACTION(rateNow) {
    close();
    GameData::Instance()->RatePrefs->IsRated = true;
    RateController::OpenStore();
  }
  ACTION(notNow) {
    close();
    auto& rate = *GameData::Instance()->RatePrefs;
    rate.IsSkipped = true;
    rate.SetLastSkipTime();
  }
};
REGISTER(RateGamePopupController)

}  // namespace Game
