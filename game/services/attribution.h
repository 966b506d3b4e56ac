#pragma once
// Where players come from, and what they bring: ad and purchase revenue for an attribution service. There is none here, so
// what it would be told stands in the event log. The preferences "adjust_app_token", "adjust_ad_impression_token" and
// "adjust_purchase_token" are its settings; what lacks its token is off.
#include "game/services/service.h"

namespace Game {

class AdjustMgr : public Service<AdjustMgr, &App::Adjust> {
 public:
  using Text = std::string_view;
  void firstFrame() override;

  void TrackingAdRevenue(Text adSource, Text adUnitName, Text adPlacement, double adRevenue);  // US dollars
  void TrackingAdImpression(Text adPlatform, Text adSource, Text adUnitName, Text adFormat, double adRevenue);
  // The price; the store keeps its share.
  void TrackingPurchaseRevenue(double revenue, Text currencyCode, Text transactionId);
  void OnRemoteFetchSuccess(bool /*status*/, int /*start*/, int /*sandbox*/) {}
  void OnVerifySuccessIAP(double /*price*/, Text /*code*/, Text /*transactionId*/) {}
};

// A second service of the kind, which is told nothing.
class AppsFlyerController : public Service<AppsFlyerController, &App::AppsFlyer> {
 public:
  using Text = std::string_view;
  void AdImpression(Text /*adPlatform*/, Text /*adSource*/, Text /*adUnitName*/, Text /*adFormat*/, Text /*adRevenue*/) {}
  void UninstallTracking(Text /*token*/) {}
  void RevenueTracking(Text /*revenue*/, Text /*currency*/) {}
};

}  // namespace Game
