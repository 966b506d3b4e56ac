#pragma once
// The analytics and the remote settings. What happens in the game is told through FirebaseHandler.
//   if (FirebaseController::Instance()->RemoteSettings.ab_super_sale_pack != 0) ...
#include "engine/globals/signal.h"
#include "game/core/analytics.h"
#include "game/save/remote_settings.h"
#include "game/services/firebase_keys.h"
#include "game/services/service.h"

namespace Game {

class FirebaseController : public Service<FirebaseController, &App::Firebase> {
 public:
  using Text = std::string_view;

  Game::RemoteSettings& RemoteSettings = remoteSettings();  // testers may change them
  Signal<> OnInitialize;                                    // once, when events are taken
  Signal<> OnRemoteFetched;                                 // the settings do not change during a run: nobody raises it
  bool IsInitialized() const { return isInitialized_; }
  void SetUserId(Text userId) { analyticsLog().userId = userId; }

  // ---- Each sends one event, or nothing before OnInitialize.
  void Logger(Text logEvent, const EventValues& values = {}) {
    if (isInitialized_) analyticsLog().add(logEvent, values);
  }
  void StringLogger(Text logEvent, Text paramName, Text paramValue) { Logger(logEvent, {{paramName, paramValue}}); }
  void IntLogger(Text logEvent, Text paramName, int paramValue) { Logger(logEvent, {{paramName, paramValue}}); }
  void FloatLogger(Text logEvent, Text paramName, double paramValue) { Logger(logEvent, {{paramName, paramValue}}); }
  void ArrayLogger(Text logEvent, std::initializer_list<Text> paramNames, std::initializer_list<Text> paramValues);
  void WinAdventureLogger(Text stage_id, int stage_duration, bool auto_click, int star, Text hero_used, double hp_finished,
                          int bow_level, int wall_level);
  void LoseAdventureLogger(Text stage_id, int stage_duration, bool auto_click, int monster_count, int bow_level,
                           int wall_level);
  void ChallengeCompleteLogger(Text mode_id, Text stage_id, Text reward_id, int quantity, int turn_number);
  void PlayerSnapshot();  // how far the player is and what there is to spend
  void PopupExit(Text popup_id, int seen_time);
  void AdImpression(Text ad_platform, Text ad_source, Text ad_unit_name, Text ad_format, double ad_revenue);  // US dollars

  void firstFrame() override;
  void appPaused(bool paused) override;

 private:
  bool isInitialized_ = false;
};

}  // namespace Game
