#pragma once
// Written by `./play data keys` from DB_Currency. Saves hold these numbers: they never change, and new ones come last.
#include <cstdint>

namespace Game {
enum class EnumCurrency : std::int32_t {
  Gold = 0,
  Gem = 1,
  Energy = 2,
  Platinum_Crystal = 3,
  Titanium_Crystal = 4,
  Platinum_Crystal_Shard = 5,
  Titanium_Crystal_Shard = 6,
  Spirit_Dust = 7,
  Normal_Summon_Scroll = 8,
  Premium_Summon_Scroll = 9,
  Hero = 10,
  Lucky_Wheel_Ticket = 11,
  Normal_Elemental_Box = 12,
  Rare_Elemental_Box = 13,
  Legendary_Elemental_Box = 14,
  Fire_Orb = 15,
  Metal_Orb = 16,
  Wood_Orb = 17,
  Earth_Orb = 18,
  Water_Orb = 19,
  Vip_Point = 20,
  Fragment = 21,
  Equipment = 22,
  Special_Ticket = 23,
  Ancient_Coin = 24,
  Valan_Coin = 25,
  Chaos_Orb = 26,
  Memory_Fragment = 27,
  Blessing_Tear = 28,
  Prophecy_Box = 29,
  Prophecy_Card = 30,
  Artifact_Card = 31,
};
}
