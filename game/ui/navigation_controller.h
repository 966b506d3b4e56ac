#pragma once
// Where the player finds what is missing. Each way closes all windows and opens the shop or the gift packs at the right
// page.
//   signal<NotEnoughPopupSignal>().dispatch({LocationKey::Shop_Gold, [] { NavigationController::ShowShopGold(); }});
#include "game/prelude.h"

namespace Game::NavigationController {

void ShowShopGold();
void ShowShopGem();
void ShowShopMaterial();
void ShowHeroesGiftPack();
void ShowCastleGiftPack();
void ShowElementGiftPack();

}  // namespace Game::NavigationController
