/*
 * Lists the hero keys as string constants whose texts equal their names, so that code can name a
 * hero without spelling out a literal.
 */
#pragma once
// Written by `korvanth data keys` from DB_Heroes.

namespace Game {
struct HeroKey {
  // This is the five-letter text "Empty", not a string of length zero: a test for an empty string
  // does not catch it, so compare with the constant.
  static constexpr char Empty[] = "Empty";
  static constexpr char Special[] = "Special";
  static constexpr char Fara[] = "Fara";
  static constexpr char Frank[] = "Frank";
  static constexpr char Rova[] = "Rova";
  static constexpr char Tifani[] = "Tifani";
  static constexpr char Kado[] = "Kado";
  static constexpr char Kazumi[] = "Kazumi";
  static constexpr char Buro[] = "Buro";
  static constexpr char Ahelaza[] = "Ahelaza";
  static constexpr char Kana[] = "Kana";
  static constexpr char Felinn[] = "Felinn";
  static constexpr char Tina[] = "Tina";
  static constexpr char Chin[] = "Chin";
  static constexpr char Oro[] = "Oro";
  static constexpr char Taz[] = "Taz";
  static constexpr char Tunka[] = "Tunka";
  static constexpr char Helena[] = "Helena";
  static constexpr char Semu[] = "Semu";
  static constexpr char Manas[] = "Manas";
  static constexpr char Katti[] = "Katti";
  static constexpr char Kai[] = "Kai";
  static constexpr char Luci[] = "Luci";
  static constexpr char Gluto[] = "Gluto";
};
}
