#pragma once
// Where players come from, and what they bring.
#include "game/services/service.h"

namespace Game {

class AppsFlyerController : public Service<AppsFlyerController, &App::AppsFlyer> {};
class AdjustMgr : public Service<AdjustMgr, &App::Adjust> {};

}  // namespace Game
