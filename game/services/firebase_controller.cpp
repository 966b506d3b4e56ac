/*
 * Adds events to the analytics log, each a name with its values. The sending methods all end in
 * Logger, which drops events until firstFrame has set the initialized flag; OnInitialize then lets
 * others send what came too early. The methods with many parameters only pair each value with its
 * key. When the program is paused, a snapshot of the player is added and the log is flushed.
 */
#include "game/services/firebase_controller.h"
#include "engine/platform/preferences.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/castle_prefs.h"
#include "game/save/records/hero_prefs.h"
#include "game/save/records/save_version_prefs.h"
#include "game/save/records/vip_prefs.h"
#include "game/services/firebase_handler.h"

namespace Game {

using Event = FirebaseKey::Event;
using Parameter = FirebaseKey::Parameter;

void FirebaseController::firstFrame() {
  // The user id is set first, so it is there for the events that OnInitialize sets off. Without a
  // stored id the log keeps what it has.
  if (preferences().has("UserId")) SetUserId(preferences().text("UserId"));
  // Must come before the dispatch: listeners such as DeepLinkMgr log from inside it, and Logger
  // would still drop their events.
  isInitialized_ = true;
  OnInitialize.dispatch();
  // Exactly at a count of 3, so later sessions do not send it again. It stands after the flag is
  // set, or Logger would drop it.
  if (player().FirebasePrefs->SessionCount == 3) FirebaseHandler::Instance()->Open3Times();
  OnRemoteFetched.add(this, [] { player().OnFirebaseRemoteFetched(); });
}
void FirebaseController::appPaused(bool paused) {
  if (!paused) return;
  // Snapshot before flush, so that it is among what is flushed. Coming back from a pause does
  // nothing.
  PlayerSnapshot();
  analyticsLog().flush();
}

void FirebaseController::ArrayLogger(Text logEvent, std::initializer_list<Text> paramNames,
                                     std::initializer_list<Text> paramValues) {
  // Names and values belong together by position. There must be at least as many values as names,
  // since the loop counts by the names; values beyond them are left out.
  EventValues values;
  for (auto value = paramValues.begin(); auto name : paramNames) values.emplace_back(name, *value++);
  Logger(logEvent, values);
}
void FirebaseController::WinAdventureLogger(Text stage_id, int stage_duration, bool auto_click, int star, Text hero_used,
                                            double hp_finished, int bow_level, int wall_level) {
  Logger(Event::Win, {{Parameter::Stage_Id, stage_id},
                      {Parameter::Stage_Duration, stage_duration},
                      {Parameter::Auto_Click, int(auto_click)},
                      {Parameter::Star_Number, star},
                      {Parameter::Hero_Used, hero_used},
                      {Parameter::Hp_Finished, hp_finished},
                      {"bow_level", bow_level},
                      {"wall_level", wall_level}});
}
void FirebaseController::LoseAdventureLogger(Text stage_id, int stage_duration, bool auto_click, int monster_count,
                                             int bow_level, int wall_level) {
  // A lost battle tells the monster count where a win tells stars, heroes and hp.
  Logger(Event::Lose, {{Parameter::Stage_Id, stage_id},
                       {Parameter::Stage_Duration, stage_duration},
                       {Parameter::Auto_Click, int(auto_click)},
                       {Parameter::Monster_Count, monster_count},
                       {"bow_level", bow_level},
                       {"wall_level", wall_level}});
}
void FirebaseController::ChallengeCompleteLogger(Text mode_id, Text stage_id, Text reward_id, int quantity,
                                                 int turn_number) {
  Logger(Event::Challenge_Complete, {{Parameter::Mode_Id, mode_id},
                                     {Parameter::Stage_Id, stage_id},
                                     {Parameter::Reward_Id, reward_id},
                                     {Parameter::Quantity, quantity},
                                     {Parameter::Turn_Number, turn_number}});
}
void FirebaseController::PlayerSnapshot() {
  // The values are those of the moment of the call; nothing is kept here between snapshots.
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
void FirebaseController::PopupExit(Text popup_id, int seen_time) {
  Logger(Event::Popup_Exit, {{"pop_up_id", popup_id}, {"seen_time", seen_time}});
}
void FirebaseController::AdImpression(Text ad_platform, Text ad_source, Text ad_unit_name, Text ad_format,
                                      double ad_revenue) {
  // The currency is fixed and nothing is converted, so the caller must bring the revenue in that
  // currency.
  Logger("ad_impression", {{"ad_platform", ad_platform},
                           {"ad_source", ad_source},
                           {"ad_unit_name", ad_unit_name},
                           {"ad_format", ad_format},
                           {"currency", "USD"},
                           {"value", ad_revenue}});
}

}  // namespace Game
