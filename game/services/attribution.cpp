/*
 * Writes ad and purchase revenue to the event log in the form an attribution service would be told
 * it. Each tracking method first asks tokenOf for the token it needs and does nothing without it.
 * Tokens are read from the preferences on every call, so a change there counts from the next
 * event.
 */
#include "game/services/attribution.h"
#include "engine/platform/preferences.h"
#include "game/core/analytics.h"

namespace Game {

// "" while it, or the whole service, is off.
static std::string tokenOf(std::string_view key) {
  // The app token is the main switch: while it is empty, a purchase token that is set still comes
  // back as "".
  return preferences().text("adjust_app_token").empty() ? "" : preferences().text(key);
}

void AdjustMgr::firstFrame() {
  if (!tokenOf("adjust_app_token").empty()) logInfo("The attribution starts: production");
}
void AdjustMgr::TrackingAdRevenue(Text adSource, Text adUnitName, Text adPlacement, double adRevenue) {
  if (tokenOf("adjust_app_token").empty()) return;
  analyticsLog().add("adjust_ad_revenue", {{"source", "ironsource_sdk"},
                                           {"revenue", adRevenue},
                                           {"currency", "USD"},
                                           {"ad_revenue_network", adSource},
                                           {"ad_revenue_unit", adUnitName},
                                           {"ad_revenue_placement", adPlacement}});
}
void AdjustMgr::TrackingAdImpression(Text adPlatform, Text adSource, Text adUnitName, Text adFormat, double adRevenue) {
  auto token = tokenOf("adjust_ad_impression_token");
  if (token.empty()) return;
  // The revenue goes out as text here, while TrackingAdRevenue passes it as a number.
  analyticsLog().add("adjust_event", {{"event_token", token},
                                      {"ad_platform", adPlatform},
                                      {"ad_source", adSource},
                                      {"ad_unit_name", adUnitName},
                                      {"ad_format", adFormat},
                                      {"currency", "USD"},
                                      {"value", numberText(adRevenue)}});
}
void AdjustMgr::TrackingPurchaseRevenue(double revenue, Text currencyCode, Text transactionId) {
  auto token = tokenOf("adjust_purchase_token");
  if (token.empty()) return;
  // What is logged is the price less the store's share: 10.00 comes out as about 8.50.
  constexpr double share = 0.85f;
  analyticsLog().add(
      "adjust_event",
      {{"event_token", token}, {"revenue", revenue * share}, {"currency", currencyCode}, {"transaction_id", transactionId}});
}

}  // namespace Game
