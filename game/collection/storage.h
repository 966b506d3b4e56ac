#pragma once
// What can be done with the things in storage. Each call takes what it uses up and gives what comes of it in one go, and
// answers what to show; nothing where the things do not suffice.
//   if (auto gold = sellGear(id, 3)) signal<RewardX1PopupSignal>().dispatch(*gold);
#include "game/save/records/hero_prefs.h"
#include "game/wallet/reward_popups.h"

namespace Game {

using Prize = std::optional<RewardX1PopupProperties>;
Prize sellGear(std::string_view itemId, int amount);
Prize sellCards(int prophecyId, int amount);  // one memory fragment for each copy

inline constexpr int ShardsOfCrystal = 100;
std::optional<EnumCurrency> crystalOf(EnumCurrency shard);  // none when it is no shard
Prize combineShards(EnumCurrency shard);

bool isBox(EnumCurrency tag);
std::optional<RewardPopupProperties> openBoxes(EnumCurrency box, int amount);

// The new hero is in the bag; null when there are too few fragments, no bed, or nobody who could come.
std::shared_ptr<PrefsV1::HeroPrefs> summonFromFragments(const PrefsV1::HeroFragmentPrefs& stack);

}  // namespace Game
