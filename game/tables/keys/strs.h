/*
 * Collects fixed texts and a few numbers in four structs that need no object: map names, text
 * keys, general strings and the limits of the Valan realm. The arrays hold views of string
 * literals, which live as long as the program, so a view taken from them stays valid. Some strings
 * are whole keys and others only beginnings to which a name is added.
 */
#pragma once
// Texts that the tournament and the Valan realm share: maps, text keys, skins and ids.
#include <array>
#include <string_view>

namespace Game {

struct StrsData {  // The battle maps of the tournament: loadTable<...>(name).
  // Positions count from 0 but names from 01: index 0 is "DB_Map_BattleField_01" and index 4 the
  // last. DB_Map_DarkSide works the same way.
  static constexpr std::array<std::string_view, 5> DB_Map_BattleField{"DB_Map_BattleField_01", "DB_Map_BattleField_02", "DB_Map_BattleField_03", "DB_Map_BattleField_04", "DB_Map_BattleField_05"};
  static constexpr std::array<std::string_view, 5> DB_Map_DarkSide{"DB_Map_DarkSide_01", "DB_Map_DarkSide_02", "DB_Map_DarkSide_03", "DB_Map_DarkSide_04", "DB_Map_DarkSide_05"};
  // A single name, not an array, so it takes no index.
  static constexpr char DB_Map_Boss[] = "DB_Map_Boss";
};

// The part before the slash is the group: mostly Tournament, with one key each in Toast and
// Button. Constant and key do not always agree: ui_battlefield is "battlefield_name", while
// ui_shop_buy_item keeps its "ui_".
struct StrsI2 {  // Keys of texts.
  static constexpr char ui_battlefield[] = "Tournament/battlefield_name";
  static constexpr char battlefield_content[] = "Tournament/battlefield_content";
  static constexpr char ui_darkside[] = "Tournament/darkside_name";
  static constexpr char darkside_content[] = "Tournament/darkside_content";
  static constexpr char ui_boss[] = "Tournament/boss_name";
  static constexpr char boss_content[] = "Tournament/boss_content";
  static constexpr char the_law[] = "Tournament/the_law";
  static constexpr char immortal_fountain_content[] = "Tournament/immortal_fountain_content";
  static constexpr char hero_temple_toast[] = "Tournament/hero_temple_toast";
  // Ends in an underscore and is a different key from floor_name below, which begins with the same
  // letters.
  static constexpr char floor_[] = "Tournament/floor_";
  static constexpr char connect_fail[] = "Toast/connect_fail";
  static constexpr char maxFloor[] = "Tournament/maxFloor";
  static constexpr char buttonDailyReset[] = "Button/btn_daily_reset";
  static constexpr char dailyreset_vip2[] = "Tournament/dailyreset_vip2";
  static constexpr char dailyreset_question[] = "Tournament/dailyreset_question";
  static constexpr char dailyreset_outof[] = "Tournament/dailyreset_outof";
  static constexpr char floor_name[] = "Tournament/floor_name";
  static constexpr char hp_too_low[] = "Tournament/hp_too_low";
  static constexpr char receive_artifact[] = "Tournament/receive_artifact";
  static constexpr char nodeDark[] = "Tournament/nodeDark";
  static constexpr char ui_shop_buy_item[] = "Tournament/ui_shop_buy_item";
  static constexpr char ui_not_enough_ancient[] = "Tournament/ui_not_enough_ancient";
};

struct Strs {  // Skins, ids, paths and signs.
  // The text has a space where the constant has an underscore: "set 1", not "set_1".
  static constexpr char set_1[] = "set 1";
  static constexpr char set_2[] = "set 2";
  static constexpr char set_3[] = "set 3";
  static constexpr char set_Default[] = "default";
  // The same texts as E1 to E5 in MonsterKey, gathered so that code can loop over them or pick by
  // index; index 0 is "E1".
  static constexpr std::array<std::string_view, 5> eliteEnemies{"E1", "E2", "E3", "E4", "E5"};
  static constexpr std::array<std::string_view, 5> bossEnemies{"B1", "B2", "B3", "B4", "B5"};
  static constexpr char artifact[] = "artifact/";
  static constexpr char percent[] = "%";
  static constexpr char UserId[] = "UserId";
  static constexpr char UserName[] = "UserName";
  // Ends with a slash, so a name can be added directly: with "E1" it gives
  // "Prefabs/combat/enemy/E1".
  static constexpr char PathEnemy[] = "Prefabs/combat/enemy/";
  static constexpr char PathEnemyDataAsset[] = "Spines/";
  // Six names counted from 0, so index and number agree here, unlike in the map arrays.
  static constexpr std::array<std::string_view, 6> baseAnimNames{"Base_0", "Base_1", "Base_2", "Base_3", "Base_4", "Base_5"};
  static constexpr char space[] = " ";
  static constexpr char sub[] = " - ";
  static constexpr char Soul[] = "Soul";
  // The four-letter word as text, not a null pointer; it can be compared like other strings.
  static constexpr char null[] = "null";
  // This and flat are the words that the Type of a VIP stat uses.
  static constexpr char mul[] = "mul";
  static constexpr char flat[] = "flat";
};

struct Data {  // Of the Valan realm.
  static constexpr int energyValanRealm = 5;  // the energy that one battle costs
  // The limits belong to the lower map: level 50 is still on the first, 51 and 200 are on the
  // second, and 201 is on the third.
  static constexpr int maxLevelMap_1 = 50;    // the first map up to this level,
  static constexpr int maxLevelMap_2 = 200;   // the third above this one, the second between
};

}  // namespace Game
