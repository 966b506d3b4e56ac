/*
 * Gives features that can be unlocked their string keys. The gold, material and fragment dungeons
 * have five keys each, numbered i to v, and the other features have one.
 */
#pragma once
// Written by `korvanth data keys` from DB_Feature_Unlock.

namespace Game {
struct FeatureUnlockKey {
  // Compare whole keys: gold_dungeon_i is also how gold_dungeon_ii, gold_dungeon_iii and
  // gold_dungeon_iv begin, so a test of the beginning alone would take four of the five.
  static constexpr char gold_dungeon_i[] = "gold_dungeon_i";
  static constexpr char material_dungeon_i[] = "material_dungeon_i";
  static constexpr char bow_elemental[] = "bow_elemental";
  static constexpr char wall_elemental[] = "wall_elemental";
  static constexpr char talent[] = "talent";
  static constexpr char gold_dungeon_ii[] = "gold_dungeon_ii";
  static constexpr char material_dungeon_ii[] = "material_dungeon_ii";
  static constexpr char smithy[] = "smithy";
  static constexpr char gold_dungeon_iii[] = "gold_dungeon_iii";
  static constexpr char material_dungeon_iii[] = "material_dungeon_iii";
  static constexpr char blackmarket[] = "blackmarket";
  static constexpr char gold_dungeon_iv[] = "gold_dungeon_iv";
  static constexpr char material_dungeon_iv[] = "material_dungeon_iv";
  static constexpr char gold_dungeon_v[] = "gold_dungeon_v";
  static constexpr char material_dungeon_v[] = "material_dungeon_v";
  static constexpr char fragment_dungeon_i[] = "fragment_dungeon_i";
  static constexpr char fragment_dungeon_ii[] = "fragment_dungeon_ii";
  static constexpr char fragment_dungeon_iii[] = "fragment_dungeon_iii";
  static constexpr char fragment_dungeon_iv[] = "fragment_dungeon_iv";
  static constexpr char fragment_dungeon_v[] = "fragment_dungeon_v";
  static constexpr char tournament[] = "tournament";
  // auto is a C++ keyword, so the constant carries an underscore that its text lacks.
  static constexpr char auto_[] = "auto";
};
}
