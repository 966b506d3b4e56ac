/*
 * Turns the reward lines of a run into cells of a list, for the result windows.
 */
#pragma once
// The prizes of a dungeon, one cell for each.
#include "game/tables/reward.h"
#include "game/ui/currency_item.h"
#include "game/ui/hero_item.h"

namespace Game {

// Appends and does not clear the list. A fragment falls back to a currency cell when no template
// was given or ToFragment() answers null.
inline void addPrizes(Node& list, const std::vector<RewardLine>& prizes, const PrefabOf<UICurrencyItem>& currency,
                      const PrefabOf<UIFragmentItem>& fragment = {}) {
  for (auto& line : prizes) {
    auto* of = line->CurrencyTag == EnumCurrency::Fragment && fragment ? line->ToFragment() : nullptr;
    if (of) fragment.make(list).SetData(std::make_shared<PrefsV1::HeroFragmentPrefs>(of->Name, of->RarityType, of->Amount));
    else currency.make(list).SetData({line->CurrencyTag, line->Amount});
  }
}

}  // namespace Game
