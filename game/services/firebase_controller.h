#pragma once
// The analytics and the remote settings.
#include "game/services/service.h"

namespace Game {

class FirebaseController : public Service<FirebaseController, &App::Firebase> {};

}  // namespace Game
