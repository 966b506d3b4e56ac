#pragma once
// The odds of draws: heroes from the normal and the premium summon, gear from the silver and the golden chest.
// All numbers are weights. The event's own pool is in db_event_summon.h.
#include "game/tables/db_base.h"
#include "game/tables/rarity_type.h"

namespace Game {

// ---- A hero of a pool, with a weight for each rarity.
struct DB_Heroes_Summon_Model {
  std::string Name;
  int SummonChance = 0;               // the sum of the five
  std::array<int, 5> RarityChance{};  // by RarityType
};
using SummonPool = OrderedMap<std::string, DB_Heroes_Summon_Model>;
int readSummonPool(const Sheet& sheet, SummonPool& pool);  // answers the sum of all weights

class DB_Heroes_Summon : public DB_Base {
 public:
  const DB_Heroes_Summon_Model* GetNormal(std::string_view heroName) const { return db_normal.find(heroName); }
  const DB_Heroes_Summon_Model* GetPremium(std::string_view heroName) const { return db_premium.find(heroName); }
  const DB_Heroes_Summon_Model& Get(std::string_view name, bool isPremium) const {
    return required(pool(isPremium), std::string(name));
  }
  const DB_Heroes_Summon_Model& Get(int index, bool isPremium) const;
  const SummonPool& DB_Normal() const { return db_normal; }
  const SummonPool& DB_Premium() const { return db_premium; }
  static int GetRarityIndex(RarityType rarity) { return std::max(int(rarity), 0); }
  // who can come at that rarity
  std::vector<std::string> NormalHeroes(RarityType rarity) const { return heroesOf(db_normal, rarity); }
  std::vector<std::string> PremiumHeroes(RarityType rarity) const { return heroesOf(db_premium, rarity); }
  bool CheckDatabase() const override { return !db_normal.empty() && !db_premium.empty(); }
  void PullDatabase(Books& books) override;

  PROPS(DB_Heroes_Summon, DB_Base)
  PROP(int, TotalNormalSummonChance) = 0;
  PROP(int, TotalPremiumSummonChance) = 0;
  PROP(SummonPool, db_normal);
  PROP(SummonPool, db_premium);

 private:
  const SummonPool& pool(bool isPremium) const { return isPremium ? db_premium : db_normal; }
  static std::vector<std::string> heroesOf(const SummonPool& pool, RarityType rarity);
};

// ---- Chests: every draw comes from the main pool; ten at once bring one more from the bonus pool.
struct DB_Gacha_Model {
  int Id = 0;  // its place in the pool
  std::string ItemId;
  float Rate = 0;
};
class GachaTable : public DB_Base {
 public:
  const DB_Gacha_Model* Get(int id) const { return db_gacha.find(id); }
  const DB_Gacha_Model* GetBonus(int id) const { return db_gacha_bonus.find(id); }
  const std::vector<float>& Chances() const { return _chances; }
  const std::vector<float>& BonusChances() const { return _bonusChances; }
  float TotalChance() const { return _totalChance; }
  float TotalBonusChancce() const { return _totalBonusChancce; }
  bool CheckDatabase() const override { return !db_gacha.empty() && !db_gacha_bonus.empty(); }

  using Pool = OrderedMap<int, DB_Gacha_Model>;
  using Rates = std::vector<float>;
  PROPS(GachaTable, DB_Base)
  PROP(float, _totalChance) = 0;
  PROP(float, _totalBonusChancce) = 0;
  PROP(Pool, db_gacha);
  PROP(Pool, db_gacha_bonus);
  PROP(Rates, _chances);
  PROP(Rates, _bonusChances);

 protected:
  void pull(const Sheet& main, const Sheet& bonus);
};
class DB_Gacha_Silver : public GachaTable {
 public:
  void PullDatabase(Books& books) override {
    pull(books.sheet("DB_Gacha_Silver", "A1:D41"), books.sheet("DB_Gacha_Silver", "I1:L13"));
  }
};
class DB_Gacha_Golden : public GachaTable {
 public:
  void PullDatabase(Books& books) override {
    pull(books.sheet("DB_Gacha_Golden", "A1:D29"), books.sheet("DB_Gacha_Golden", "I1:L15"));
  }
};

}  // namespace Game
