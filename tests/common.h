#pragma once
// The same for tests, as engine/common.h for the game.
#include "engine/common.h"
#include <cstdlib>
#include <gtest/gtest.h>

inline const int noServer = unsetenv("KORVANTH_SERVER");  // tests bring their own
