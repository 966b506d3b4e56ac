#pragma once
// The 18 switches of the remote configuration:   remoteSettings().ab_super_sale_pack
// They start with data/defaults/RemoteSettingsDefault.json; a file remote_settings.json in the profile's folder changes some
// of them, by their remote names: {"ab_super_sale_pack": 1}.

namespace Game {

struct RemoteSettings {
  int battle_pass_type = 0, auto_lock_type = 0, hero_slot_unlock = 0, event_summon_pack = 0, user_type = 0;
  int rova_preorder_tier2 = 0, ab_rova_preorder_free_reward = 0, ab_rova_preorder_watch_video = 0,
      ab_rova_preorder_buy_tier2 = 0;
  int ab_primitive_gift_pack = 0, ab_super_sale_pack = 0, ab_auto_feature = 0, adjust_sanbox = 0, adjust_start = 0;
  int ab_interstitial_ad = 0, ab_lucky_wheel_ad = 0, ab_select_stage_ad = 0, ab_button_click_0706 = 0;
};

RemoteSettings& remoteSettings();

}  // namespace Game
