#pragma once
// The same for tests, as engine/common.h for the game.
#include "engine/common.h"
#include <gtest/gtest.h>
