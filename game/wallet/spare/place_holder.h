#pragma once
// The counter's place to which coins of that currency fly; null when none is on the screen.
#include "engine/tree/node.h"
#include "game/prelude.h"
#include "game/tables/keys/enum_currency.h"

namespace Game {
Node* GetPlaceHolder(EnumCurrency tag);
}
