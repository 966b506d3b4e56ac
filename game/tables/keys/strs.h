#pragma once
// Texts that the tournament, the Valan realm and their tables share: column headers, maps, text keys, skins and ids.
#include <array>
#include <string_view>

namespace Game {

struct StrsDB {  // Headers of sheet columns; "id" and "ID" are two.
  static constexpr char Floor[] = "Floor";
  static constexpr char Metal[] = "Metal";
  static constexpr char Earth[] = "Earth";
  static constexpr char Water[] = "Water";
  static constexpr char Fire[] = "Fire";
  static constexpr char Wood[] = "Wood";
  static constexpr char floor_[] = "floor_";
  static constexpr char Rarity[] = "Rarity";
  static constexpr char HeroLevel[] = "HeroLevel";
  static constexpr char HeroName[] = "HeroName";
  static constexpr char BossID[] = "BossID";
  static constexpr char BossName[] = "BossName";
  static constexpr char Elemental[] = "Elemental";
  static constexpr char Slot[] = "Slot";
  static constexpr char Item[] = "Item";
  static constexpr char AncientCoin[] = "AncientCoin";
  static constexpr char FragmentA[] = "FragmentA";
  static constexpr char FragmentB[] = "FragmentB";
  static constexpr char FragmentC[] = "FragmentC";
  static constexpr char TimeRefresh[] = "TimeRefresh";
  static constexpr char PriceRefresh[] = "PriceRefresh";
  static constexpr char ID[] = "ID";
  static constexpr char ArtifactName[] = "ArtifactName";
  static constexpr char ArtifactType[] = "ArtifactType";
  static constexpr char Info[] = "Info";
  static constexpr char Blocked[] = "Blocked";
  static constexpr char Value[] = "Value";
  static constexpr char Value2[] = "Value2";
  static constexpr char Level[] = "Level";
  static constexpr char Node_1[] = "Node_1";
  static constexpr char Node_2[] = "Node_2";
  static constexpr char Node_3[] = "Node_3";
  static constexpr char Info_I2[] = "Info_I2";
  static constexpr char Name_I2[] = "Name_I2";
  static constexpr char Rarity_I2[] = "Rarity_I2";
  static constexpr char id[] = "id";
  static constexpr char rankName[] = "rankName";
  static constexpr char maxRank[] = "maxRank";
  static constexpr char gem[] = "gem";
  static constexpr char ancient[] = "ancient";
  static constexpr char monsterID[] = "monsterID";
  static constexpr char elemental[] = "elemental";
  static constexpr char StageName[] = "StageName";
  static constexpr char Stage[] = "Stage";
  static constexpr char Number[] = "Number";
  static constexpr char Rate[] = "Rate";
  static constexpr char typeGroup[] = "typeGroup";
  static constexpr char RewardName[] = "RewardName";
  static constexpr char RollValue[] = "RollValue";
  static constexpr char hp_1[] = "hp_1";
  static constexpr char hp_2[] = "hp_2";
  static constexpr char damage_1[] = "damage_1";
  static constexpr char damage_2[] = "damage_2";
  static constexpr char armor_1[] = "armor_1";
  static constexpr char armor_2[] = "armor_2";
};

struct StrsData {  // The battle maps of the tournament: loadTable<...>(name).
  static constexpr std::array<std::string_view, 5> DB_Map_BattleField{"DB_Map_BattleField_01", "DB_Map_BattleField_02", "DB_Map_BattleField_03", "DB_Map_BattleField_04", "DB_Map_BattleField_05"};
  static constexpr std::array<std::string_view, 5> DB_Map_DarkSide{"DB_Map_DarkSide_01", "DB_Map_DarkSide_02", "DB_Map_DarkSide_03", "DB_Map_DarkSide_04", "DB_Map_DarkSide_05"};
  static constexpr char DB_Map_Boss[] = "DB_Map_Boss";
};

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
  static constexpr char set_1[] = "set 1";
  static constexpr char set_2[] = "set 2";
  static constexpr char set_3[] = "set 3";
  static constexpr char set_Default[] = "default";
  static constexpr std::array<std::string_view, 5> eliteEnemies{"E1", "E2", "E3", "E4", "E5"};
  static constexpr std::array<std::string_view, 5> bossEnemies{"B1", "B2", "B3", "B4", "B5"};
  static constexpr char artifact[] = "artifact/";
  static constexpr char percent[] = "%";
  static constexpr char UserId[] = "UserId";
  static constexpr char UserName[] = "UserName";
  static constexpr char PathEnemy[] = "Prefabs/combat/enemy/";
  static constexpr char PathEnemyDataAsset[] = "Spines/";
  static constexpr std::array<std::string_view, 6> baseAnimNames{"Base_0", "Base_1", "Base_2", "Base_3", "Base_4", "Base_5"};
  static constexpr char space[] = " ";
  static constexpr char sub[] = " - ";
  static constexpr char Soul[] = "Soul";
  static constexpr char null[] = "null";
  static constexpr char mul[] = "mul";
  static constexpr char flat[] = "flat";
};

struct Data {  // Of the Valan realm.
  static constexpr int energyValanRealm = 5;  // the energy that one battle costs
  static constexpr int maxLevelMap_1 = 50;    // the first map up to this level,
  static constexpr int maxLevelMap_2 = 200;   // the third above this one, the second between
};

}  // namespace Game
