// The event log as its readers find it, and what decides whether something is told.
#include "engine/platform/preferences.h"
#include "game/save/records/adventure_prefs.h"
#include "game/services/app.h"
#include "game/services/attribution.h"
#include "game/services/deep_link.h"
#include "game/services/firebase_handler.h"
#include "tests/save/save_fixture.h"
#include <fstream>
#include <gmock/gmock.h>

namespace {
using namespace Game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Runs a game whose event log can be read in two ways: events() gives the recent lines in memory,
// file() what has reached the disk in the profile folder. Events are taken only after the first
// frame, so most tests call start(), then run->frame(), and only then tell something. restart()
// begins another game on the same folder, which shows what is remembered from one to the next.
struct Analytics : Save {
  void start() {
    Save::start();
    FirebaseController::Instance();
  }
  void restart() {
    // The old game has to end before the next one begins, for both use the same folder.
    run.reset();
    start();
  }
  FirebaseHandler& handler() { return *FirebaseHandler::Instance(); }
  // A reference to the live list, so it follows later events; it holds the last 100 at most, as
  // TheFileStaysSmall checks.
  const std::deque<std::string>& events() { return analyticsLog().recent(); }
  std::string file(const char* name) {
    std::string text;
    readFile(folder / name, text);
    return text;
  }
};

TEST_F(Analytics, NothingIsToldBeforeTheStart) {
  start();
  // Called before the first frame: nothing is logged, but the record already notes that stage 5 is
  // finished. That is why the same call after the frame stays silent too.
  handler().FinishStage5();
  handler().HomeClick();
  EXPECT_TRUE(data->FirebasePrefs->FinishedStage5);
  run->frame();
  handler().FinishStage5();
  EXPECT_THAT(events(), IsEmpty());
  // Told twice, logged once: this event also remembers that it has been sent.
  handler().StartGameD3();
  handler().StartGameD3();
  EXPECT_THAT(events(), ElementsAre("start_game_after_3_days {}"));
}

TEST_F(Analytics, ValuesKeepTheirTypes) {
  start();
  run->frame();
  // Each event has its own types, and readers of the log depend on them: the gem quantity is the
  // text "0", the coin quantity the number 0, and true becomes 1. Quotes inside a product name are
  // escaped.
  handler().GemSource(LocationKey::Gift_Heroes_Package, "a \"pack\"", 0);
  handler().ValanCoinEarn(LocationKey::Valan_Realm_Win, 0);
  handler().Win("107", 61, true, 3, "Kai,Fara", 0.5, 12, 9);
  handler().AchievementComplete("Big_Bang", "2");
  FirebaseController::Instance()->AdImpression("p", "s", "u", "f", 0.002);
  EXPECT_THAT(
      events(),
      ElementsAre(
          R"(gem_source {"location_id":"gift_geroes_package","product_id":"a \"pack\"","quantity":"0"})",
          R"(valan_coin_earn {"location_id":"valan_realm_win","quantity":0})",
          R"(win {"stage_id":"107","stage_duration":61,"auto_click":1,"star":3,"hero_used":"Kai,Fara","hp_finished":0.5,"bow_level":12,"wall_level":9})",
          R"(achievement_complete {"achievement_id":"Big_Bang","level_id":"2"})",
          R"(ad_impression {"ad_platform":"p","ad_source":"s","ad_unit_name":"u","ad_format":"f","currency":"USD","value":0.002})"));
}

TEST_F(Analytics, TheThirdSessionIsToldWithThePlayersId) {
  start();
  // The count is written into the record and saved, so that the next start finds it; the event for
  // the third session must then carry the id set in the preferences.
  data->FirebasePrefs->SessionCount = 3;
  preferences().set("UserId", "abc");
  data->Save();
  restart();
  run->frame();
  run->setPaused(true);  // saves, and with it the log
  EXPECT_THAT(file("events.jsonl"),
              testing::StartsWith(R"({"time":"01/16/2030 12:00:00","user":"abc","event":"open_3_times")"));
  EXPECT_THAT(file("events.jsonl"), HasSubstr(R"("event":"player_snapshot","values":{"vip_level":0,"stage_max":)"));
}

TEST_F(Analytics, TheFileStaysSmall) {
  start();
  run->frame();
  std::string name(1000, 'x');
  // 3000 names of 1000 letters are about 3 MB, more than two files of 1 MiB can hold together, so
  // older lines must have been dropped on the way.
  for (int i = 0; i < 3000; i++) handler().HeroGalleryClick(name);
  EXPECT_EQ(events().size(), 100u);
  // The game ends before the files are read. Each must then end with a line break, so that its
  // last line is whole.
  run.reset();
  for (auto* part : {"events.jsonl", "events.old.jsonl"}) {
    EXPECT_GT(file(part).size(), 0u);
    EXPECT_LE(file(part).size(), 1u << 20);
    EXPECT_EQ(file(part).back(), '\n');
  }
}

TEST_F(Analytics, ALinkTellsItsCampaignOnce) {
  // The campaign is what stands between the first question mark and the next one: "a?b" gives "a".
  // With nothing after the mark, or no mark at all, no event is expected.
  const std::pair<const char*, const char*> links[] = {{"korvanth://home?utm=abc", "utm=abc"},
                                                       {"korvanth://home?a?b", "a"},
                                                       {"korvanth://home?", nullptr},
                                                       {"korvanth://home", nullptr},
                                                       {"", nullptr}};
  for (auto [link, campaign] : links) {
    SCOPED_TRACE(link);
    restart();
    DeepLinkMgr::Instance()->OnDeepLinkActivated(link);
    // Two frames, so that a link told again on the second would show as a second event.
    run->frame();
    run->frame();
    if (campaign) EXPECT_THAT(events(), ElementsAre(R"(fb_source {"campaign_id":")" + std::string(campaign) + "\"}"));
    else EXPECT_THAT(events(), IsEmpty());
  }
}

TEST_F(Analytics, RevenueIsTrackedOnlyWithATokenForIt) {
  start();
  auto& adjust = *AdjustMgr::Instance();
  // Neither of the first two purchases may appear: the first finds no token, the second only the
  // one for purchases, while the app token is still missing.
  adjust.TrackingPurchaseRevenue(0.99, "USD", "1");
  preferences().set("adjust_purchase_token", "purcha");
  adjust.TrackingPurchaseRevenue(0.99, "USD", "2");
  preferences().set("adjust_app_token", "abcdefghijkl");
  adjust.TrackingAdImpression("p", "s", "u", "f", 0.002);
  adjust.TrackingAdRevenue("s", "u", "p", 0.002);
  adjust.TrackingPurchaseRevenue(0.99, "EUR", "3");
  // The three calls made with both tokens leave two events, one for the ads and one for purchase
  // 3. Its revenue is 0.99 times 0.85, which is 0.8415; the digits behind that come from 0.85
  // being held as a float. The currency stays as it was given.
  EXPECT_THAT(
      events(),
      ElementsAre(
          HasSubstr(R"("source":"ironsource_sdk","revenue":0.002,"currency":"USD")"),
          R"(adjust_event {"event_token":"purcha","revenue":0.8415000236034393,"currency":"EUR","transaction_id":"3"})"));
}

}  // namespace
