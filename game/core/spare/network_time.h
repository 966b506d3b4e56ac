#pragma once
// The time of day from a time server. The game trusts its own clock (utcNow) and never asks.
#include "engine/globals/time.h"
#include "game/prelude.h"

namespace Game::DateTimeUtils {

// Waits for the answer, at most `timeout` seconds; without one: utcNow().
DateTime GetNetworkTime(const std::string& server, int port = 123, float timeout = 2);

}  // namespace Game::DateTimeUtils
