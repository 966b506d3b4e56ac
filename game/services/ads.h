#pragma once
// Rewarded breaks: a few quiet seconds at the fire, and what was promised. Who leaves early gets nothing.
//   App::IronSource->ShowRewardedAd(Placement::ADVENTURE_VICTORY, [self](bool earned) { ... });
// Each request is answered once, on a later frame. Each place gives a few a day (the table in ads.cpp); then none is ready.
// The preference "RewardedBreaks" 0 switches them off: then none is ever ready.
#include "game/services/service.h"
#include "game/ui/scene_screens.h"

namespace Game {

// What is promised, or where the player is going.
namespace Placement {
inline constexpr std::string_view ADVENTURE_VICTORY = "win_reward", DAILY_REWARD = "daily_reward", SPIN_FREE = "spin_free",
                                  SHOP_GOLD = "shop_gold", SHOP_GEM = "shop_gem", SHOP_SCROLL = "shop_scroll",
                                  SHOP_TICKET = "shop_ticket", SHOP_BOX = "shop_box", SHOP_EQUIP = "shop_equip",
                                  LOGIN_REWARD = "login_reward", FANPAGE_REWARD = "fanpage_reward",
                                  GROUP_REWARD = "group_reward", VALAN_REALM_VICTORY = "endless_gold",
                                  CHALLENGE_REWARD = "challenge_reward", SHOP_SILVER_CHEST_1 = "shop_silver_chest_1";
inline constexpr std::string_view START_FULL = "start", GAMEPLAY_FULL = "gameplay", FULL_CASTLE = "castle",
                                  FULL_HERO = "hero", FULL_SUMMON = "summon", FULL_SHOP = "shop", FULL_MISSION = "mission";
inline constexpr std::string_view OFFER_SHOP_GOLD = SHOP_GOLD, OFFER_SHOP_GEM = SHOP_GEM, OFFER_MAIN_GEM = "main_gem";
}  // namespace Placement

// Who shows the pictures between the scenes. There is nobody on a desktop; whoever can puts itself in.
struct AdImpression {
  std::string adNetwork, adUnit, instanceName, placement;
  double revenue = 0;  // US dollars
};
struct AdMediation {
  std::function<bool()> IsInterstitialReady = [] { return false; };
  std::function<void()> LoadInterstitial = [] {}, ShowInterstitial = [] {};
  Signal<> OnInterstitialLoadFailed, OnInterstitialClosed;
  Signal<AdImpression> OnImpression;  // somebody has paid for it
};

struct AdBreakPopupProperties {
  std::function<void(bool earned)> Done;
};
struct AdBreakPopupSignal : Signal<AdBreakPopupProperties> {};

class IronSourceController : public Service<IronSourceController, &App::IronSource> {
 public:
  using Answer = std::function<void(bool earned)>;
  int TimesLevelCompleteToShowInterstitialAd = 0;
  AdMediation Mediation;
  bool IsRewardedAdReady(std::string_view placementId = {}) const;
  void ShowRewardedAd(std::string_view placementId, Answer onCompleteShowAd);        // one at a time
  void ShowInterstitialAd(std::string_view /*placementId*/) {}                       // on the way through the game: none
  void ShowInterstitialAd();                                                         // never to who has paid already
  void ShowOfferWallAd(std::string_view placementId, Answer onCompleteShowAd = {});  // nor offers

  void created() override;
  void firstFrame() override { Mediation.LoadInterstitial(); }

 private:
  static void InvokeEventAd(Answer answer, bool isComplete);
  void retryInterstitial();
  int m_LoadInterstitialCount = 0;  // failures in a row
  struct Break;
  std::weak_ptr<Break> running_;
};

}  // namespace Game
