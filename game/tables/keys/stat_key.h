/*
 * Maps short constant names to the full texts that identify stats. Code uses the constant, while
 * the text is what has to match, and the two mostly differ: HP is "Health" and ATK_SP is
 * "Attack_Speed". Looking up a stat by the name of its constant would therefore fail for nearly
 * all of them.
 */
#pragma once
// Written by `./play data keys` from DB_Stats.

namespace Game {
// Comparing two of these arrays with == compares addresses, not letters; put one side in a
// std::string_view to compare the texts.
struct StatKey {
  static constexpr char HP[] = "Health";
  static constexpr char HP_REGEN[] = "Health_Regen";
  static constexpr char MP[] = "Mana";
  static constexpr char MP_REGEN[] = "Mana_Regen";
  // "Damage" also begins longer keys such as "Damage_To_Elite" and "Damage_Multiplier", so match
  // the whole text.
  static constexpr char DMG[] = "Damage";
  static constexpr char DMG_RECEIVE_MORE_MUL[] = "Damage_Receive_More_Multiplier";
  // The 2 reads as "To" in the text, here and in DMG_2_BOSS.
  static constexpr char DMG_2_ELITE[] = "Damage_To_Elite";
  static constexpr char DMG_2_BOSS[] = "Damage_To_Boss";
  static constexpr char DMG_TAKEN_INCREASE_MUL[] = "Damage_Taken_Increase_Multiplier";
  static constexpr char DMG_TAKEN_DECREASE_MUL[] = "Damage_Taken_Decrease_Multiplier";
  static constexpr char DMG_MUL[] = "Damage_Multiplier";
  static constexpr char ARMOR[] = "Armor";
  static constexpr char ARMOR_MUL[] = "Armor_Multiplier";
  static constexpr char ATK_SP[] = "Attack_Speed";
  static constexpr char ATK_SP_MUL[] = "Attack_Speed_Multiplier";
  static constexpr char ATK_RANGE[] = "Attack_Range";
  static constexpr char ATK_RANGE_MUL[] = "Attack_Range_Multiplier";
  static constexpr char MOVE_SP[] = "Move_Speed";
  static constexpr char MOVE_SP_MUL[] = "Move_Speed_Multiplier";
  static constexpr char ANIM_SP[] = "Animation_Speed";
  static constexpr char CRIT_CHANCE[] = "Critical_Chance";
  static constexpr char CRIT_MUL[] = "Critical_Multiplier";
  static constexpr char EVASION_CHANCE[] = "Evasion_Chance";
  static constexpr char GOLD_DROP[] = "Gold_Drop";
  static constexpr char ITEM_DROP[] = "Item_Drop";
  static constexpr char SOUL[] = "Soul";
  // The one text that starts with a small letter. A comparison that heeds case needs it exactly
  // so, not "Valan_Coin_Drop".
  static constexpr char VALAN_COIN_DROP[] = "valan_coin_drop";
  static constexpr char GOLD_DROP_MUL[] = "Gold_Drop_Multiplier";
  static constexpr char PIERCE_CRIT[] = "Pierce_Crit";
  static constexpr char BLEEDING_CHANCE[] = "Bleeding_Chance";
  static constexpr char BLEEDING_MUL[] = "Bleeding_Multiplier";
  static constexpr char BLEEDING_DURATION[] = "Bleeding_Duration";
  static constexpr char KNOCKBACK_CHANCE[] = "Knockback_Chance";
  static constexpr char ARMOR_PENETRATION_CHANCE[] = "Armor_Penetration_Chance";
  static constexpr char TARGET_MOVE_SP_REDUCTION_CHANCE[] = "Target_Move_Speed_Reduction_Chance";
  static constexpr char CD_SKILL[] = "Cooldown_Skill";
  static constexpr char MP_SKILL[] = "Mana_Skill";
  // ID is short for "Increase_Damage", not for an identifier, and DD below for "Decrease_Damage".
  // Both groups run Fire, Metal, Wood, Earth, Water, while ElementalType runs Metal, Earth, Water,
  // Fire, Wood, so the number of an element is no index into them. Primitive has no key in either.
  static constexpr char ID_ELEMENTAL_FIRE[] = "Increase_Damage_Elemental_Fire";
  static constexpr char ID_ELEMENTAL_METAL[] = "Increase_Damage_Elemental_Metal";
  static constexpr char ID_ELEMENTAL_WOOD[] = "Increase_Damage_Elemental_Wood";
  static constexpr char ID_ELEMENTAL_EARTH[] = "Increase_Damage_Elemental_Earth";
  static constexpr char ID_ELEMENTAL_WATER[] = "Increase_Damage_Elemental_Water";
  static constexpr char DD_ELEMENTAL_FIRE[] = "Decrease_Damage_Elemental_Fire";
  static constexpr char DD_ELEMENTAL_METAL[] = "Decrease_Damage_Elemental_Metal";
  static constexpr char DD_ELEMENTAL_WOOD[] = "Decrease_Damage_Elemental_Wood";
  static constexpr char DD_ELEMENTAL_EARTH[] = "Decrease_Damage_Elemental_Earth";
  static constexpr char DD_ELEMENTAL_WATER[] = "Decrease_Damage_Elemental_Water";
  // Here and in the next line the constant is spelled just like its text, unlike the capitals
  // above.
  static constexpr char Enemy_Below_HP[] = "Enemy_Below_HP";
  static constexpr char Decrease_Enemy_Damage[] = "Decrease_Enemy_Damage";
  // The 3 is no word of the text: this is "Damage_To_Rift_Boss", a stat apart from DMG_2_BOSS,
  // which is "Damage_To_Boss".
  static constexpr char DMG_3_BOSS[] = "Damage_To_Rift_Boss";
};
}
