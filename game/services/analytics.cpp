/*
 * Collects reported events in memory, where reportedEvents lets others read them. reportAmount and
 * reportPlayerSnapshot only put values together as text and pass them to reportEvent, the one
 * place that adds to the list. The list belongs to the current Runtime, so another Runtime has its
 * own.
 */
#include "game/services/analytics.h"
#include "engine/runtime.h"
#include "game/castle/castle_prefs.h"
#include "game/collection/hero_prefs.h"
#include "game/progression/adventure_prefs.h"
#include "game/save/game_data.h"
#include "game/save/save_version_prefs.h"
#include "game/shop/vip_prefs.h"

namespace Game {

namespace {
struct Reported {
  std::vector<ReportedEvent> events;
};
}  // namespace

void reportEvent(std::string_view name, const EventValues& values) {
  auto& events = Runtime::current().state<Reported>().events;
  // Makes room before adding: with 100 events the oldest goes, so the list never holds more than
  // 100.
  if (events.size() == 100) events.erase(events.begin());
  events.push_back({std::string(name), {}});
  for (auto& [key, value] : values) events.back().values.emplace_back(key, value);
}
void reportAmount(std::string_view name, std::string_view place, std::string_view product, int quantity) {
  reportEvent(
      name,
      {{"location_id", std::string(place)}, {"product_id", std::string(product)}, {"quantity", std::to_string(quantity)}});
}
void reportPlayerSnapshot() {
  // Reads straight through the records named below, so they must all be loaded before this is
  // called.
  auto data = GameData::Instance();
  reportEvent("player_snapshot", {{"vip_level", std::to_string(data->VipPrefs->Level)},
                                  {"stage_max", data->AdventurePrefs->MaxStage()},
                                  {"last_played_stage", data->AdventurePrefs->LastPlayedStage()},
                                  {"gem_current", std::to_string(data->GetCurrencyValue(EnumCurrency::Gem))},
                                  {"gold_current", std::to_string(data->GetCurrencyValue(EnumCurrency::Gold))},
                                  {"iap_amount", numberText(data->VersionPrefs->IapAmount)},
                                  {"owned_hero", data->HeroBagPrefs->OwnedHero()},
                                  {"bow_level", std::to_string(data->BowPrefs->Level)},
                                  {"wall_level", std::to_string(data->WallPrefs->Level)}});
}
// This is the live list and not a copy. The next reportEvent may move or drop its entries, so copy
// what has to be kept.
const std::vector<ReportedEvent>& reportedEvents() { return Runtime::current().state<Reported>().events; }

}  // namespace Game
