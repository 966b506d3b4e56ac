#pragma once
// Summoning: free pulls, the bonus bar, and who can be summoned. What the next pulls give is settled beforehand and saved,
// so that starting the game again changes nothing.
#include "engine/globals/random.h"
#include "game/save/record.h"
#include "game/tables/rarity_type.h"

namespace Game {
struct DB_Heroes_Summon_Model;
}

namespace Game::PrefsV1 {

struct SummonFreePrefs {
  int Counter = 0;  // free pulls used
  std::string LastSummonDateTime, LastSummonTimeBinary;
  int CountSummon = 0;  // all pulls ever

  void SetLastSummonTime() { stampTime(LastSummonDateTime, LastSummonTimeBinary); }
  DateTime GetLastSummonDateTime() { return stampedTime(LastSummonDateTime, LastSummonTimeBinary); }
  void Refresh() { Counter = 0; }
};
struct SummonPremiumPrefs {
  int Counter = 0;
  std::string LastSummonDateTime, LastSummonTimeBinary;
  int CountSummon = 0;

  void SetLastSummonTime() { stampTime(LastSummonDateTime, LastSummonTimeBinary); }
  DateTime GetLastSummonDateTime() { return stampedTime(LastSummonDateTime, LastSummonTimeBinary); }
  void Refresh() { Counter = 0; }
};

struct SummonBonusPrefs {
  bool IsUnlock = false, IsRewarded = false;
  void Reset() { *this = {}; }
};
struct SummonRewardPrefs {
  int TotalCardSummonPremium = 0;
  std::vector<PrefsV1::SummonBonusPrefs> SummonBonusPrefs;  // at Global::SummonBonusRequireCards

  void ResetSummonBonus();
};

struct HeroSummonPrefs {
  int Id = 0;
  std::string HeroName;
  int Status = 0;  // 1: can be summoned
};
struct SummonRandomStatePrefs {
  std::vector<Random::State> summonStates;  // the first one decides the next pull
};
struct HeroSummonsPrefs {
  std::vector<HeroSummonPrefs> Summons;
  SummonRandomStatePrefs summonRandomState_Normal, summonRandomState_Premium;

  HeroSummonPrefs* GetHeroSummonPrefs(std::string_view heroName) {
    return findBy(Summons, &HeroSummonPrefs::HeroName, heroName);
  }
  void UnlockHeroSummonFromEvent(std::string_view heroName);

  struct Summoned {
    const DB_Heroes_Summon_Model* row;
    RarityType rarity;
  };
  std::vector<const DB_Heroes_Summon_Model*> summonable(bool isPremium) const;  // the rows of the pool that can come now
  int totalChance(bool isPremium) const;                // of those: what a row's SummonChance is a share of
  void settleNext(bool isPremium);                      // what the next 51 pulls bring, if it is open still
  Summoned GetHeroIDSummon(bool isPremium);             // the next pull
  Summoned certain(bool isPremium, RarityType rarity);  // one of that rarity; settled, too, and takes no pull away

 private:
  std::vector<Random::State>& queue(bool isPremium) {
    return (isPremium ? summonRandomState_Premium : summonRandomState_Normal).summonStates;
  }
};

}  // namespace Game::PrefsV1

namespace Game {
class GameData;
void renewFreeSummons(GameData& data);  // when their days are over
void SummonPremiumPrefsLoaderV0(const Loading& load);
void SummonRewardPrefsLoaderV0(const Loading& load);
void HeroSummonsPrefsLoaderV1(const Loading& load);
}  // namespace Game
