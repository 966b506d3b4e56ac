#pragma once
// The Valan realm by its level: monsters, the rift that may open after the boss, what enemies drop, the roll after a
// win, and how much tougher all of them get. Its battles are in db_map.h.
#include "game/tables/db_base.h"
#include "game/tables/keys/enum_currency.h"
#include "game/tables/maze_node_types.h"

namespace Game {

// ---- Who marches in ordinary waves, whatever the map says.
class DB_Monster_ValanRealm : public DB_Base {
 public:
  const ScriptableDefault::Monster& GetRandomMonster() const;
  bool CheckDatabase() const override { return !db_Monster.empty(); }
  void PullDatabase(Books& books) override;

  using Monsters = OrderedMap<int, ScriptableDefault::Monster>;
  PROPS(DB_Monster_ValanRealm, DB_Base)
  PROP(Monsters, db_Monster);  // keys from 0 on, without gaps
};

struct DB_Boss_ValanRealm_Model {
  std::string bossID;
  std::string bossName;
  ElementalType elementalType = ElementalType::Metal;
};
class DB_Boss_ValanRealm : public DB_Base {
 public:
  const DB_Boss_ValanRealm_Model* Get(std::string_view bossID) const { return lstBoss.find(bossID); }
  bool CheckDatabase() const override { return !lstBoss.empty(); }
  void PullDatabase(Books& books) override;

  using Bosses = OrderedMap<std::string, DB_Boss_ValanRealm_Model>;
  PROPS(DB_Boss_ValanRealm, DB_Base)
  PROP(Bosses, lstBoss);
};

// ---- The rift: when it opens, and who comes out.
class DB_SpecialEvent_Condition_ValanRealm : public DB_Base {
 public:
  bool IsSpecialEvent(int levelGame) const;
  DB_SpecialEvent_Condition_ValanRealm CloneDB() const { return *this; }  // a battle may raise the rate of its own
  float SpecialEventRate() const { return specialEventRate; }
  void SetSpecialEventRate(float rate) { specialEventRate = rate; }
  bool CheckDatabase() const override { return !db_SpecialEventConditionValan.empty() && specialEventRate > 0; }
  void PullDatabase(Books& books) override;

  PROPS(DB_SpecialEvent_Condition_ValanRealm, DB_Base)
  PROP(std::vector<int>, db_SpecialEventConditionValan);  // levels at which it always opens
  PROP(float, specialEventRate) = 0;
};

struct Monster_Valan {
  std::string id;
  ElementalType elemental = ElementalType::Metal;
  int typeGroup = 0;  // the number by which formations ask for it
};
class DB_Monsters_SpecialEvent_ValanRealm : public DB_Base {
 public:
  const Monster_Valan* GetMonsterByTypeGroup(int typeGroup) const;  // of several the last; of none the first in the table
  bool CheckDatabase() const override { return !db_Monster.empty(); }
  void PullDatabase(Books& books) override;

  using Monsters = OrderedMap<int, Monster_Valan>;
  PROPS(DB_Monsters_SpecialEvent_ValanRealm, DB_Base)
  PROP(Monsters, db_Monster);
};

// ---- What an enemy drops: Valan coins or gold, by bands of levels. The bands are those of the gold rows.
struct DB_Valan_Coin_Rate_Model {
  std::string stageName;
  int stage = 0;      // the last level of the band; the last band has no end
  int minNumber = 0;  // coins
  int maxNumber = 0;  // coins, or the gold
  float rate = 0;     // chance of coins
  EnumCurrency currencyTag = EnumCurrency::Valan_Coin;

  int GetValanCoin() const;
  int GetGoldCoin() const { return maxNumber; }
};
class DB_Valan_Coin_Rate : public DB_Base {
 public:
  int GetValanLevelID(int levelGame) const;  // the band
  const DB_Valan_Coin_Rate_Model& GetValanCoin(int valanLevelID) const;
  const DB_Valan_Coin_Rate_Model& GetGold(int valanLevelID) const;
  const DB_Valan_Coin_Rate_Model& GetValanCoinOrGold(int levelGame) const;
  bool CheckDatabase() const override { return !db_Valan_Coin_Rate.empty() && !db_Gold_Rate.empty(); }
  void PullDatabase(Books& books) override;

  using Bands = std::vector<DB_Valan_Coin_Rate_Model>;
  PROPS(DB_Valan_Coin_Rate, DB_Base)
  PROP(Bands, db_Valan_Coin_Rate);
  PROP(Bands, db_Gold_Rate);
};

// ---- The roll after a win.
struct DB_Valan_RollReward_Model {
  std::string rewardName;
  int rate = 0;         // a weight
  float value = 0;      // times the coins that were won, on top
  float rollValue = 0;  // where the wheel stops
};
class DB_Valan_RollReward : public DB_Base {
 public:
  const DB_Valan_RollReward_Model& GetRandomReward() const;
  const DB_Valan_RollReward_Model& Get(int i) const;
  bool CheckDatabase() const override { return !db_Valan_RollReward.empty(); }
  void PullDatabase(Books& books) override;

  using Slots = std::vector<DB_Valan_RollReward_Model>;
  PROPS(DB_Valan_RollReward, DB_Base)
  PROP(Slots, db_Valan_RollReward);
};

// ---- Steps by which the levels of the enemies rise, in two bands of realm levels.
struct Stats_ValanRealm_Model {
  int firstLevel = 0;   // the realm level of the first step
  int secondLevel = 0;  // levels from one step to the next; 0: there is only the first
};
struct DB_Stats_ValanRealm_Model {
  Stats_ValanRealm_Model hp, damage, armor;
};
class DB_Stats_ValanRealm : public DB_Base {
 public:
  int GetHPLevelBonus(int levelGame) const { return bonus(&DB_Stats_ValanRealm_Model::hp, levelGame); }
  int GetDmgLevelBonus(int levelGame) const { return bonus(&DB_Stats_ValanRealm_Model::damage, levelGame); }
  int GetArmorLevelBonus(int levelGame) const { return bonus(&DB_Stats_ValanRealm_Model::armor, levelGame); }
  bool CheckDatabase() const override { return true; }
  void PullDatabase(Books& books) override;

  PROPS(DB_Stats_ValanRealm, DB_Base)
  PROP(DB_Stats_ValanRealm_Model, DB_Stats_Model_1);
  PROP(DB_Stats_ValanRealm_Model, DB_Stats_Model_2);
  PROP(int, levelSwich) = 1000;  // the last level of the first band

 private:
  int bonus(Stats_ValanRealm_Model DB_Stats_ValanRealm_Model::* stat, int levelGame) const;
};

}  // namespace Game
