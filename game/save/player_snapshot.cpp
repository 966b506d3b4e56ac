// How the player stands, for the event log: told from all records at once.
#include "game/save/records/castle_prefs.h"
#include "game/save/records/hero_prefs.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/game_data.h"
#include "game/save/records/save_version_prefs.h"
#include "game/services/firebase_controller.h"
#include "game/save/records/vip_prefs.h"

namespace Game {

using Event = FirebaseKey::Event;

// Gathers one event from the records of progress, money, heroes and castle and hands it to Logger
// in a single call. The records read here must have been loaded, because reaching into an empty
// Record ends in failUnloaded. Gem and gold are asked through GetCurrencyValue, so a currency that
// the wallet does not list is told as 0.
void FirebaseController::PlayerSnapshot() {
  auto& data = player();
  Logger(Event::Player_Snapshot, {{"vip_level", data.VipPrefs->Level},
                                  {"stage_max", data.AdventurePrefs->MaxStage()},
                                  {"last_played_stage", data.AdventurePrefs->LastPlayedStage()},
                                  {"gem_current", data.GetCurrencyValue(EnumCurrency::Gem)},
                                  {"gold_current", data.GetCurrencyValue(EnumCurrency::Gold)},
                                  {"iap_amount", data.VersionPrefs->IapAmount},
                                  {"owned_hero", data.HeroBagPrefs->OwnedHero()},
                                  {"bow_level", data.BowPrefs->Level},
                                  {"wall_level", data.WallPrefs->Level}});
}

}  // namespace Game
