#pragma once
// Numbers of the game that belong to no table.

namespace Game::Constants {

inline constexpr int EXPAND_INVENTORY_NUMBER = 40;
inline constexpr int SUMMON_TICKET_MAX_QUICK_BUY = 100;

}  // namespace Game::Constants
