#pragma once
// Summoning heroes. A pull takes its price, puts the heroes into the bag and counts them in one go: what the screens show
// afterwards is the player's already.
//   auto heroes = normalSummons.pull(10, SummonPay::Scrolls);       none: the player cannot pay
#include "game/collection/hero_bag.h"
#include "game/tables/keys/enum_currency.h"

namespace Game {

enum class SummonPay : std::uint8_t { Free, Scrolls, Gems };

struct HeroSummons {  // what the two of them differ in
  bool isPremium;
  EnumCurrency scroll;
  int gemsForOne, gemsForTen;
  int daysToFree;    // from one free pull to the next, by the calendar
  RarityType tenth;  // of the tenth hero that the pool ever gives
  std::string_view scrollIcon, sound, location, name;

  int price(int count, SummonPay pay) const;
  HeroList pull(int count, SummonPay pay) const;
  bool isFree() const;
  double secondsToFree() const;
  void useFree() const;
};
extern const HeroSummons normalSummons, premiumSummons;

}  // namespace Game
