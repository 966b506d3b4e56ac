#pragma once
// The player's progress on the server.
#include "game/services/service.h"

namespace Game {

class ApiMgr : public Service<ApiMgr, &App::Api> {};

}  // namespace Game
