#pragma once
#include "game/services/app.h"  // where it lies now
