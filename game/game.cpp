#include "game/prelude.h"
