/*
 * Works out from the save what the player could do right now, and shows one piece of it. adviceNow
 * tests a free place, the bow, the wall, the heroes of the team and summoning, and appends in that
 * fixed order. DefeatAdvice relies on the order, since it looks for the free place at the front.
 * Nothing is paid or changed here.
 */
#include "game/battle/defeat_advice.h"
#include "engine/globals/time.h"
#include "engine/ui/ui.h"
#include "game/battle/realm/realm_mode.h"
#include "game/castle/castle_part.h"
#include "game/collection/hero_bag.h"
#include "game/collection/hero_upgrade.h"
#include "game/collection/summon.h"
#include "game/tables/formula.h"

namespace Game {

static bool canRaise(const CastlePart& part) {
  // When an awakening is next, its cost alone decides; levels are not looked at.
  if (part.awakensNext()) return player().CanPay(part.awakenCost(part.Tier + 1));
  return part.Level < CastlePart::MaxLevel && player().GetCurrencyValue(EnumCurrency::Gold) >= part.levelCost(part.Level);
}
static bool canRaise(const PrefsV1::HeroPrefs& hero) {
  auto cost = heroLevelCost(hero.Level + 1);
  // An empty cost means there is no level to buy, not that it is free.
  return hero.Level < Formula::LevelMaximum(hero.RarityType) && !cost.empty() && player().CanPay(cost);
}
static bool canSummon(const HeroSummons& pool) {
  return pool.isFree() || player().GetCurrencyValue(pool.scroll) > 0 ||
         player().GetCurrencyValue(EnumCurrency::Gem) >= pool.gemsForOne;
}

std::vector<Advice> adviceNow(bool isRealm) {
  std::vector<Advice> all;
  auto& data = player();
  // A copy, because the next line erases places that must stay in the save.
  auto team = *data.SelectHeroPrefs;
  std::erase_if(team.SlotHeroPrefs, [](auto& place) { return !place.IsUnlock; });  // those are for the maze
  bool couldJoin = false;
  // One empty place and one owned hero outside the team are enough; in the realm the hero's
  // element must also fit that place.
  for (auto& place : team.SlotHeroPrefs)
    for (auto& hero : data.HeroBagPrefs->HeroPrefs)
      couldJoin |= place.IsEmpty() && !team.Contains(hero->Name) && (!isRealm || fitsInRealm(place, hero->Elemental));
  if (couldJoin) all.push_back({LoseNavigation::Hero, "defeat_place", {}});
  if (canRaise(CastlePart(*data.BowPrefs))) all.push_back({LoseNavigation::Castle, "defeat_bow", {}});
  if (canRaise(CastlePart(*data.WallPrefs))) all.push_back({LoseNavigation::Castle, "defeat_wall", {}});
  for (auto& hero : data.HeroBagPrefs->HeroPrefs) {
    if (!team.Contains(hero->Id) || !canRaise(*hero)) continue;
    all.push_back({LoseNavigation::Hero, "defeat_hero", hero->Name});
    // One hero is named at most: the first in the bag who is in the team and can be paid for.
    break;
  }
  if (hasBeds(1) && (canSummon(normalSummons) || canSummon(premiumSummons)))
    all.push_back({LoseNavigation::Summon, "defeat_summon", {}});
  return all;
}

class DefeatAdvice : public Component {  // on the text that tells it: now this, now that
 public:
  PROPS(DefeatAdvice, Component)
  void enabled() override {
    auto all = adviceNow();
    auto& text = node().need<LocalizedText>();
    if (all.empty()) return text.setTerm("Common/defeat_gold");
    // A free place is told whenever there is one. Otherwise the clock picks: with three pieces and
    // a clock at 7.4, 7 % 3 gives index 1.
    auto& one = all.front().term == "defeat_place" ? all.front() : all[std::size_t(clock().now) % all.size()];
    text.setTerm("Common/" + std::string(one.term));
    text.setParam("HERO", one.hero);
  }
};
REGISTER(DefeatAdvice)

}  // namespace Game
