/*
 * Holds the monster keys as texts equal to the names of the constants. A key is made of letters
 * and a number, and three of them carry a suffix after an underscore.
 */
#pragma once
// Written by `korvanth data keys` from DB_Monsters.

namespace Game {
struct MonsterKey {
  // Keys sort as text, not by number: M10 comes before M2. M1 also begins M10 to M19, so compare
  // whole keys.
  static constexpr char M1[] = "M1";
  static constexpr char M2[] = "M2";
  static constexpr char M3[] = "M3";
  static constexpr char M4[] = "M4";
  static constexpr char M5[] = "M5";
  static constexpr char M6[] = "M6";
  static constexpr char M7[] = "M7";
  static constexpr char M8[] = "M8";
  static constexpr char M9[] = "M9";
  static constexpr char M10[] = "M10";
  static constexpr char M11[] = "M11";
  static constexpr char M12[] = "M12";
  static constexpr char M13[] = "M13";
  static constexpr char M14[] = "M14";
  static constexpr char M15[] = "M15";
  static constexpr char M16[] = "M16";
  static constexpr char M17[] = "M17";
  static constexpr char M18[] = "M18";
  static constexpr char M19[] = "M19";
  static constexpr char M20[] = "M20";
  // DG1 contains G1, and DM1 contains M1, so a search inside the text would mix these groups with
  // the shorter ones.
  static constexpr char DG1[] = "DG1";
  static constexpr char DG2[] = "DG2";
  static constexpr char DG3[] = "DG3";
  static constexpr char DM1[] = "DM1";
  static constexpr char DM2[] = "DM2";
  static constexpr char DM3[] = "DM3";
  static constexpr char DM4[] = "DM4";
  static constexpr char DM5[] = "DM5";
  static constexpr char E1[] = "E1";
  static constexpr char E2[] = "E2";
  static constexpr char E3[] = "E3";
  static constexpr char E4[] = "E4";
  static constexpr char E5[] = "E5";
  static constexpr char B1[] = "B1";
  static constexpr char B2[] = "B2";
  static constexpr char B3[] = "B3";
  static constexpr char B4[] = "B4";
  // A key of its own, like B4_2 and B5_mini. Strs::bossEnemies holds just B1 to B5, so a check
  // against that list misses these three.
  static constexpr char B4_1[] = "B4_1";
  static constexpr char B4_2[] = "B4_2";
  static constexpr char B5[] = "B5";
  static constexpr char B5_mini[] = "B5_mini";
  static constexpr char G1[] = "G1";
  static constexpr char G2[] = "G2";
  static constexpr char G3[] = "G3";
  static constexpr char G4[] = "G4";
  static constexpr char G5[] = "G5";
};
}
