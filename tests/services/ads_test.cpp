// Pictures between the scenes, for whoever can show some.
#include "game/services/ads.h"
#include "engine/tree/runtime.h"
#include "game/core/analytics.h"
#include "game/save/game_data.h"
#include "game/save/records/shop_prefs.h"
#include "game/start/begin_game.h"
#include <algorithm>
#include <gtest/gtest.h>

namespace Game {

// Puts its own functions in place of the mediation's loading and showing and counts the calls. One
// running game goes through failed loads, a picture that is ready, a player who has paid, and the
// report of an impression.
TEST(Ads, PicturesBetweenTheScenesAreLoadedAgainButNotForever) {
  Runtime run;
  beginGame();
  for (int i = 0; i < 3; i++) run.frame();
  auto& ads = *App::IronSource;
  int loads = 0, shows = 0;
  // The failure is told from within the load, so the repeated attempts all happen inside one
  // ShowInterstitialAd: one load and three more make 4. The bound of 20 only keeps a loop without
  // end from hanging the test.
  ads.Mediation.LoadInterstitial = [&] {
    if (++loads < 20) ads.Mediation.OnInterstitialLoadFailed.dispatch();
  };
  ads.Mediation.ShowInterstitial = [&] { ++shows; };
  ads.ShowInterstitialAd();
  EXPECT_EQ(loads, 4);
  ads.Mediation.IsInterstitialReady = [] { return true; };
  ads.ShowInterstitialAd();
  EXPECT_EQ(shows, 1);
  // Whoever has bought something sees no more pictures: one is still ready, yet the count stays at
  // 1.
  player().FirstPurchasePrefs->HasFirstPurchase = true;
  ads.ShowInterstitialAd();
  EXPECT_EQ(shows, 1);

  // The impression names no currency; the logged event must add USD to the revenue.
  ads.Mediation.OnImpression.dispatch({"Net", "interstitial", "Default", "start", 0.0015});
  EXPECT_TRUE(std::ranges::any_of(analyticsLog().recent(), [](const std::string& line) {
    return line.starts_with("ad_impression") && line.find("0.0015") != line.npos && line.find("USD") != line.npos;
  }));
}

}  // namespace Game
