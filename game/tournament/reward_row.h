#pragma once
// What a fight pays, on the screens that tell it: a cell for each kind of money, hidden where there is none.
#include "game/tables/db_tournament.h"
#include "game/ui/currency_item.h"

namespace Game {

inline void showReward(const TournamentReward* pay, UICurrencyItem& gold, UICurrencyItem& coins, UICurrencyItem& gems) {
  auto show = [](UICurrencyItem& cell, EnumCurrency tag, int amount) {
    cell.node().setActive(amount > 0);
    if (amount > 0) cell.SetData({tag, amount});
  };
  show(gold, EnumCurrency::Gold, pay ? pay->gold : 0);
  show(coins, EnumCurrency::Ancient_Coin, pay ? pay->ancientCoin : 0);
  show(gems, EnumCurrency::Gem, pay ? pay->gem : 0);
}

}  // namespace Game
