/*
 * Gives compile-time names to the fixed texts of the event log: events, their parameters, the
 * places where currency moves, and what gold was spent on. The structs hold constants and nothing
 * else, so there is no state, no set-up at run time and no order of calls. A caller picks a
 * constant from the group that fits its role, for example FirebaseKey::Event::Win, and gets the
 * text "win".
 */
#pragma once
// The words of the event log. Whoever reads it knows them as they are, so their spelling stays.
#include <string_view>

namespace Game {

// No object of this is needed, as both groups have only static members. They all share the one
// type std::string_view, so the compiler accepts a parameter's word where an event's is meant; the
// group written at the call is the only guard.
struct FirebaseKey {
  // Static constexpr members are implicitly inline, so many sources may include this header
  // without a second definition at link time. Each view covers a whole literal, which lives as
  // long as the program, so a view can be kept without copying its text.
  struct Event {
    // A name doesn't always spell its text: Popup_Exit is "pop_up_exit", Facebook_Source is
    // "fb_source", and Rova_Show_Info_Click has no "rova" in its text while Rova_New_Event_Click
    // has. Numbers belong to the words: stages 5, 10, 15, 16, 20, 25, 30 and 40 have one and 35
    // has none, so a text built from a stage number may match nothing here. Counted clicks are
    // words of their own, as "shop_click_5_times" is beside "shop_click".
    static constexpr std::string_view Gem_Consume = "gem_consume", Gold_Consume = "gold_consume",
                                      Gold_Source = "gold_source", Gem_Source = "gem_source",
                                      Purchase_Click = "purchase_click", Lose = "lose", Win = "win", First_Buy = "first_buy",
                                      Summon_Event_Quest_Complete = "summon_event_quest_complete",
                                      Summon_Event_Gem = "summon_event_gem", Summon_Event_Ticket = "summon_event_ticket",
                                      Summon_Event_Reward = "summon_event_reward", Tutorial_Complete = "tutorial_complete",
                                      Hero_Usage = "hero_usage", Finish_Stage_5 = "finish_stage_5",
                                      Ad_Reward_Claim = "ad_reward_claim", Daily_Quest_Complete = "daily_quest_complete",
                                      Achievement_Complete = "achievement_complete",
                                      Daily_Reward_Complete = "daily_reward_complete",
                                      Summon_By_Normal_Scroll = "summon_by_normal_scroll",
                                      Summon_By_Premium_Scroll = "summon_by_premium_scroll", Open_3_Times = "open_3_times",
                                      Watch_Ad_1_Time = "watch_ad_1_time", Finish_Stage_10 = "finish_stage_10",
                                      Save_Data = "save_data", Shop_Click = "shop_click", Tutorial_Skip = "tutorial_skip",
                                      Challenge_Complete = "challenge_complete", Finish_Stage_20 = "finish_stage_20",
                                      Gift_Pack_Click = "gift_pack_click", Fragment_Collect_Tier = "fragment_collect_tier",
                                      Player_Snapshot = "player_snapshot", First_Purchase_Click = "first_purchase_click",
                                      X2_Click = "x2_click", Home_Click = "home_click",
                                      Daily_Quest_Click = "daily_quest_click", Achievement_Click = "achievement_click",
                                      Summon_Click = "summon_click", Vip_Click = "vip_click", Castle_Click = "castle_click",
                                      Star_Reward_Click = "star_reward_click", Summon_Event_Click = "summon_event_click",
                                      Hero_Summon_Collect = "hero_summon_collect", Hero_Gallery_Click = "hero_gallery_click",
                                      Popup_Exit = "pop_up_exit", Load_Data = "load_data",
                                      Starter_Pack_Click = "starter_pack_click", Rova_Show_Info_Click = "show_info_click",
                                      Rova_Watch_Video_Click = "watch_video_click",
                                      Rova_Event_Popup_Art_Click = "event_popup_art_click",
                                      Rova_New_Event_Click = "rova_new_event_click",
                                      Rova_Show_Event_Popup_Art = "pop_up_art_shown", Finish_Stage_15 = "finish_stage_15",
                                      Finish_Stage_16 = "finish_stage_16", Difficulty_Click = "difficulty_click",
                                      Finish_Stage_25 = "finish_stage_25", Finish_Stage_30 = "finish_stage_30",
                                      Finish_Stage_40 = "finish_stage_40", Go_To_Navigation_Click = "go_to_navigation_click",
                                      Shop_Click_5_Times = "shop_click_5_times",
                                      First_Purchase_Click_2_Times = "first_purchase_click_2_times",
                                      Start_Game_After_3_Days = "start_game_after_3_days", Facebook_Source = "fb_source",
                                      Tournament_Win = "tournament_win", Tournament_Lose = "tournament_lose",
                                      Artifact_Clollect = "artifact_clollect", Ancient_Coin_Spend = "ancient_coin_spend",
                                      Bow_Upgrade = "bow_upgrade", Wall_Upgrade = "wall_upgrade";
  };
  // Keys only: the value that goes with a key comes from whoever logs the event, and nothing here
  // fixes its type or range.
  struct Parameter {
    // Star_Number has the shorter text "star"; the other names match their texts but for the
    // capitals. Quest_Tier and Tier_Id are separate keys, and so are Stage_Id, Level_Id and
    // Floor_Id: a mix-up compiles and files the value under another heading.
    static constexpr std::string_view Stage_Id = "stage_id", Stage_Duration = "stage_duration", Quest_Id = "quest_id",
                                      Quest_Tier = "quest_tier", Step_Id = "step_id", Product_Id = "product_id",
                                      Hero_Id = "hero_id", Rarity = "rarity", Location_Id = "location_id",
                                      Quantity = "quantity", Achievement_Id = "achievement_id", Reward_Id = "reward_id",
                                      Level_Id = "level_id", Mode_Id = "mode_id", Turn_Number = "turn_number",
                                      Tier_Id = "tier_id", Auto_Click = "auto_click", Status_Id = "status_id",
                                      Star_Number = "star", Hero_Used = "hero_used", Hero_Level = "hero_level",
                                      Summon_Type = "summon_type", Monster_Count = "monster_count",
                                      Hp_Finished = "hp_finished", Click_Id = "click_id", Watch_Time = "watch_time",
                                      Difficulty_Id = "difficulty_id", Campaign_Id = "campaign_id", Floor_Id = "floor_id",
                                      Row_Id = "row_id", Node_Id = "node_id", Artifact_Id = "artifact_id";
  };
};

// Where money came from or went.
struct LocationKey {
  // Compare these as whole words, since several begin or end like others: "battle_pass" also
  // starts "battle_pass_buy_level", and "primitive_maze" also ends "shop_primitive_maze". Nor can
  // the outcome of a fight be appended by one rule, as the adventure ends in "adventure_victory"
  // or "adventure_lose", but the realm in "valan_realm_win" or "valan_realm_lose".
  static constexpr std::string_view Shop_Payment = "shop_payment", Shop_Material = "shop_material",
                                    Shop_Secret_Chest = "shop_secret_chest", Shop_Gold = "shop_gold", Shop_Gem = "shop_gem",
                                    Shop_Primitive_Maze = "shop_primitive_maze", Battle_Pass = "battle_pass",
                                    Battle_Pass_Buy_Level = "battle_pass_buy_level", Black_Market = "black_market",
                                    Summon_Normal = "summon_normal", Summon_Premium = "summon_premium",
                                    Castle_Bow = "castle_bow", Castle_Bow_Element = "castle_bow_element",
                                    Castle_Wall = "castle_wall", Castle_Wall_Element = "castle_wall_element",
                                    Hero_Upgrade = "hero_upgrade", Hero_Fusion = "hero_fusion",
                                    Hero_Extract = "hero_extract", Hero_Revert = "hero_revert", Hero_Talent = "hero_talent",
                                    Hero_Inventory = "hero_inventory", Smithy = "smithy", Summon_Event = "summon_event",
                                    Shop_Energy = "shop_energy", Shop_Ad = "shop_ad", Novice_Gift = "novice_gift",
                                    First_Purchase = "first_purchase", Gift_Package = "gift_package",
                                    Gold_Dungeon = "gold_dungeon", Daily_Quest = "daily_quest", Achievement = "achievement",
                                    Daily_Login = "daily_login", Lucky_Wheel = "lucky_wheel", Star_Reward = "star_reward",
                                    Community = "community", Daily_Gift_Gem_Pack = "daily_gift_gem_pack",
                                    Daily_Vip_Pack = "daily_vip_pack", Adventure_Victory = "adventure_victory",
                                    Adventure_Lose = "adventure_lose", Rova_Preorder = "rova_preorder",
                                    Gift_Gem_Package = "gift_gem_package", Gift_Heroes_Package = "gift_geroes_package",
                                    Gift_Castle_Package = "gift_castle_package",
                                    Gift_Elemental_Package = "gift_elemental_package", Primitive_Maze = "primitive_maze",
                                    Night_Vendor = "night_vendor", Valan_Realm_Win = "valan_realm_win",
                                    Valan_Realm_Lose = "valan_realm_lose";
};

// What gold was paid for; stands where a product would.
struct ActionKey {
  // These share a place with product ids, so a product with the id "upgrade" could not be told
  // from an upgrade in the log.
  static constexpr std::string_view Upgrade = "upgrade", Awaken = "awaken", Forge = "forge";
};

}  // namespace Game
