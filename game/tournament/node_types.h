#pragma once
#include "game/tables/node_types.h"  // where it lies now
