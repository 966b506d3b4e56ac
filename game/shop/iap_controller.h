#pragma once
// What is bought with money.
#include "game/services/service.h"

namespace Game {

class IapController : public Service<IapController, &App::Iap> {};

}  // namespace Game
