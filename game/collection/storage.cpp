/*
 * Turns things that the player owns into others: gear and cards into currency, shards into
 * crystals, boxes into orbs or cards, fragments into heroes. The trades run one way: check, take
 * the payment, then hand the gain to credited, whose result goes back to the caller. A refused
 * trade returns an empty result. Summoning differs, as the hero goes into the bag before the
 * fragments are taken.
 */
#include "game/collection/storage.h"
#include "engine/globals/random.h"
#include "game/collection/hero_bag.h"
#include "game/core/global.h"
#include "game/core/random_utils.h"
#include "game/progression/battle_pass_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/prophecy_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/tables/db_items.h"
#include "game/tables/db_prophecy.h"
#include "game/tables/db_summon.h"
#include <numeric>

namespace Game {

// ---- Selling.
Prize sellGear(std::string_view itemId, int amount) {
  auto* row = tables().DB_Items->Get(itemId);
  if (!row || amount <= 0 || !player().EquipmentsPrefs->Remove(itemId, amount)) return {};
  return credited(RewardX1PopupProperties(reward(EnumCurrency::Gold, row->SellPrice * amount)));
}
Prize sellCards(int prophecyId, int amount) {
  auto card = player().ProphecyPrefs->GetCard(prophecyId);
  // The number is lowered directly below, so a stack that is too small must be refused here.
  if (!card || amount <= 0 || card->Number < amount) return {};
  card->Number -= amount;
  BattlePassController::Instance().SellProphecyCard(amount);
  return credited(RewardX1PopupProperties(reward(EnumCurrency::Memory_Fragment, amount)));
}

// ---- Crystals.
std::optional<EnumCurrency> crystalOf(EnumCurrency shard) {
  if (shard == EnumCurrency::Platinum_Crystal_Shard) return EnumCurrency::Platinum_Crystal;
  if (shard == EnumCurrency::Titanium_Crystal_Shard) return EnumCurrency::Titanium_Crystal;
  return {};
}
Prize combineShards(EnumCurrency shard) {
  auto crystal = crystalOf(shard);
  // A currency that has no crystal is refused before anything is spent.
  if (!crystal || !player().TrySpend(shard, ShardsOfCrystal)) return {};
  return credited(RewardX1PopupProperties(reward(*crystal, 1)));
}

// ---- Boxes. What is found is told in the order in which it came up first.
static std::vector<RewardLine> orbs(int count) {
  static constexpr EnumCurrency kinds[] = {EnumCurrency::Fire_Orb, EnumCurrency::Metal_Orb, EnumCurrency::Wood_Orb,
                                           EnumCurrency::Earth_Orb, EnumCurrency::Water_Orb};
  OrderedMap<EnumCurrency, int> found;
  for (; count > 0; count--) ++found[RandomUtils::AnyOf(kinds)];
  std::vector<RewardLine> lines;
  for (auto& [tag, amount] : found) lines.push_back(reward(tag, amount));
  return lines;
}
static std::vector<RewardLine> cards(int boxes) {
  // Weights of the index drawn: 0, 1 or 2. The loop below counts down to 0 inclusive, so index 1
  // makes two draws. Out of 100 boxes about 30 draw once, 50 twice and 20 three times.
  static constexpr int oneTwoOrThree[] = {30, 50, 20}, BlessingTear = 1000;
  auto& table = *tables().DB_Roll_Prophecy_Box;
  OrderedMap<int, int> found;
  for (; boxes > 0; boxes--)
    for (int more = RandomUtils::RandomWithProbability(oneTwoOrThree, 100); more >= 0; more--)
      if (auto* row = table.GetByIndex(RandomUtils::RandomWithProbability(table.RateList(), table.TotalRate())))
        ++found[row->Id];
  std::vector<RewardLine> lines;
  // Id 1000 does not become a card: it is paid out as Blessing_Tear.
  for (auto& [id, amount] : found)
    lines.push_back(id == BlessingTear ? reward(EnumCurrency::Blessing_Tear, amount) : cardReward(id, amount));
  return lines;
}
static std::vector<RewardLine> contentOf(EnumCurrency box, int amount) {
  switch (box) {  // one draw decides how much is in all of them
    // Three boxes and a draw of 4 make 12 orbs, each then of a random kind.
    case EnumCurrency::Normal_Elemental_Box: return orbs(amount * random().range(1, 6));
    case EnumCurrency::Rare_Elemental_Box: return orbs(amount * random().range(10, 21));
    case EnumCurrency::Legendary_Elemental_Box: return orbs(amount * random().range(50, 101));
    case EnumCurrency::Prophecy_Box: return cards(amount);
    default: return {};
  }
}
// Has to name the same tags as contentOf: one that stands only here would be spent for nothing.
bool isBox(EnumCurrency tag) {
  return tag == EnumCurrency::Normal_Elemental_Box || tag == EnumCurrency::Rare_Elemental_Box ||
         tag == EnumCurrency::Legendary_Elemental_Box || tag == EnumCurrency::Prophecy_Box;
}
std::optional<RewardPopupProperties> openBoxes(EnumCurrency box, int amount) {
  if (!isBox(box) || amount <= 0 || !player().TrySpend(box, amount)) return {};
  return credited(RewardPopupProperties(contentOf(box, amount)));
}

// ---- Fragments.
template <class Rows, class Weight> static std::string pickName(const Rows& rows, Weight&& weightOf) {
  // Weights stand in the order of the rows, so the drawn index fits both. No rows, or only weights
  // of zero, give an empty name instead of a draw.
  std::vector<float> weights;
  for (auto* row : rows) weights.push_back(float(weightOf(*row)));
  float total = std::accumulate(weights.begin(), weights.end(), 0.f);
  return total > 0 ? rows[std::size_t(RandomUtils::RandomWithProbability(weights, total))]->Name : std::string();
}
std::shared_ptr<PrefsV1::HeroPrefs> summonFromFragments(const PrefsV1::HeroFragmentPrefs& stack) {
  if (!hasBeds(1) || stack.Quantity < Global::MaxFragmentSummon) return nullptr;
  // Epic is the highest rarity whose chances are asked for. An "Empty" stack above it draws by
  // Epic's chances, yet its hero keeps the stack's rarity; a "Special" one gives at most Epic.
  auto capped = std::min(stack.RarityType, RarityType::Epic), rarity = stack.RarityType;
  std::string name = stack.Name;
  if (name == "Empty") {
    name = pickName(player().GetPremiumHeroes(capped), [&](auto& row) { return row.RarityChance[std::size_t(capped)]; });
  } else if (name == "Special") {
    name = pickName(tables().DB_Heroes_Fragment->DB_Special_Chances(), [](auto& row) { return row.Chance; });
    rarity = capped;
  }
  // A name that the table does not know ends it here, while the fragments are still untouched.
  if (!tables().DB_Heroes->Get(name)) return nullptr;
  auto hero = player().GenerateHeroPrefs(name, 1, rarity);
  player().HeroBagPrefs->Add(hero);
  // Under the stack's own name, since name may by now be that of the drawn hero.
  player().SetFragment(stack.Name, stack.RarityType, -Global::MaxFragmentSummon);
  return hero;
}

}  // namespace Game
