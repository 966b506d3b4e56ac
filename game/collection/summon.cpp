/*
 * Defines the normal and the premium pool and carries out pulls against the player's save. Both
 * share their methods, and withRecord() picks the save record that belongs to the pool. A pull
 * first makes sure that somebody can come, then takes the price or counts the free pull, and only
 * then draws heroes into the bag.
 */
#include "game/collection/summon.h"
#include "game/core/global.h"
#include "game/save/game_data.h"
#include "game/save/records/summon_prefs.h"
#include "game/services/firebase_keys.h"
#include "game/tables/db_summon.h"

namespace Game {

const HeroSummons normalSummons{false,
                                EnumCurrency::Normal_Summon_Scroll,
                                100,
                                900,
                                1,
                                RarityType::Magic,
                                "ico_normal_summon_scroll",
                                "ui_summon_hero_normal",
                                LocationKey::Summon_Normal,
                                "normal_summon"};
// The values follow the field order of HeroSummons.
const HeroSummons premiumSummons{true,
                                 EnumCurrency::Premium_Summon_Scroll,
                                 200,
                                 1800,
                                 2,
                                 RarityType::Epic,
                                 "ico_premium_summon_scroll",
                                 "ui_summon_hero_premium",
                                 LocationKey::Summon_Premium,
                                 "premium_summon"};

// ---- Free pulls. The two records have the same fields.
static auto withRecord(const HeroSummons& pool, auto&& use) {
  // The records differ in type, so the callable must take either and return the same type for
  // both.
  return pool.isPremium ? use(*player().SummonPremiumPrefs) : use(*player().SummonFreePrefs);
}
bool HeroSummons::isFree() const {
  int most = isPremium ? Global::MaxSummonPremiumCounter : Global::MaxSummonFreeCounter;
  return withRecord(*this, [&](auto& record) { return record.Counter < most; });
}
double HeroSummons::secondsToFree() const {
  return withRecord(*this, [&](auto& record) { return secondsToMidnightAfter(record.GetLastSummonDateTime(), daysToFree); });
}
void HeroSummons::useFree() const {
  withRecord(*this, [](auto& record) {
    record.Counter++;
    record.SetLastSummonTime();
  });
  player().SaveSoon();
}

// ---- The pull.
int HeroSummons::price(int count, SummonPay pay) const {
  // Scrolls cost one a hero. Only a count of exactly 10 gets the bundle price: in the normal pool
  // 3 cost 300 gems, 9 cost 900, and 10 also cost 900.
  return pay == SummonPay::Free ? 0 : pay == SummonPay::Scrolls ? count : count == 10 ? gemsForTen : count * gemsForOne;
}
HeroList HeroSummons::pull(int count, SummonPay pay) const {
  auto& data = player();
  auto& pools = *data.HeroSummonsPrefs;
  if (pools.summonable(isPremium).empty()) fail("nobody can be summoned");  // and nothing is paid
  // useFree() does not look at the limit, so callers ask isFree() first.
  if (pay == SummonPay::Free) useFree();
  else if (!data.TrySpend(pay == SummonPay::Gems ? EnumCurrency::Gem : scroll, price(count, pay))) return {};
  HeroList heroes;
  while (int(heroes.size()) < count) {
    // The counter lives in the save and runs on across pulls: after 7 single heroes, the third of
    // the next pull is the tenth.
    bool isTenth = withRecord(*this, [](auto& record) { return ++record.CountSummon == 10; });
    auto drawn = isTenth ? pools.certain(isPremium, tenth) : pools.GetHeroIDSummon(isPremium);
    data.HeroBagPrefs->Add(heroes.emplace_back(data.GenerateHeroPrefs(drawn.row->Name, 1, drawn.rarity)));
  }
  if (isPremium) data.SummonRewardPrefs->TotalCardSummonPremium += count;
  data.SaveSoon();
  return heroes;
}

}  // namespace Game
