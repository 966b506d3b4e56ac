#pragma once
// Prices in words, and the question whether the player has enough.
//   price->set(priceText(*row.ItemPrice));            if (!canPay(*row.ItemPrice)) return;     says what is missing
#include "engine/ui/ui.h"
#include "game/tables/reward.h"

namespace Game {

std::string nameOf(EnumCurrency tag);  // in the player's language
std::string iconOf(EnumCurrency tag);  // for inlineIcon
std::string priceText(const DB_Reward_Model_Base& price, int iconSize = 0);
bool canPay(EnumCurrency tag, int amount);
inline bool canPay(const DB_Reward_Model_Base& price) { return canPay(price.CurrencyTag, price.Amount); }
// Ask first; the question may name the price as {0}, and the button shows it. `then` pays by itself after askPrice, and
// runs once it is paid after askToPay.
void askPrice(std::string_view question, EnumCurrency tag, int amount, std::function<void()> then);
void askToPay(std::string_view question, EnumCurrency tag, int amount, std::function<void()> then);
void showDetail(EnumCurrency tag, int amount);  // a pictured reward was tapped

// Asks for a short break; `then` runs when it was kept to the end, also when whoever asked has gone.
void forBreak(std::string_view placement, std::function<void()> then);

}  // namespace Game
