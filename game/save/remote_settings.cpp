/*
 * Builds the switches from a copy of the defaults, then lays the numbers of the profile's JSON
 * file over them. The result is kept in the state of the current runtime.
 */
#include "game/save/remote_settings.h"
#include "engine/tree/runtime.h"
#include "game/save/game_data_default.h"

namespace Game {

static void takeRemote(RemoteSettings& settings, const std::string& text) {
  // The whole text is parsed before a switch is touched, so a broken file leaves the defaults as
  // they were.
  auto values = fromJson<OrderedMap<std::string, double>>(text);
  auto read = [&](std::string_view key, int& setting) {
    // A missing key keeps the default. The clamp comes before the cast, because a double beyond
    // the range of int has no defined result: 5e9 becomes 1000000, and 2.9 becomes 2.
    if (auto* value = values.find(key)) setting = int(std::clamp(*value, -1e6, 1e6));
  };
  // Read by hand, as its remote name differs from the member's.
  read("ab_full_button_click_0706", settings.ab_button_click_0706);
  // clang-format off
#define X(name) read(#name, settings.name);
  X(hero_slot_unlock) X(event_summon_pack) X(user_type) X(rova_preorder_tier2) X(ab_rova_preorder_free_reward)
  X(ab_rova_preorder_watch_video) X(ab_rova_preorder_buy_tier2) X(ab_primitive_gift_pack) X(ab_super_sale_pack)
  X(ab_auto_feature) X(adjust_sanbox) X(adjust_start) X(ab_interstitial_ad) X(ab_lucky_wheel_ad) X(ab_select_stage_ad)
#undef X
  // clang-format on
}

static RemoteSettings fetch() {
  auto settings = GameDataDefault::copy<RemoteSettings>();
  std::string text;
  auto& profile = Runtime::current().options.profile;
  if (!profile.empty() && readFile(profile + "/remote_settings.json", text))
    contained("remote_settings.json", [&] { takeRemote(settings, text); });
  return settings;
}
RemoteSettings& remoteSettings() {
  struct Fetched {
    RemoteSettings settings = fetch();
  };
  return Runtime::current().state<Fetched>().settings;
}

}  // namespace Game
