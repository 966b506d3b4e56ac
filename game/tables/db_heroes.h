#pragma once
// The playable heroes: their growth, skills, elements with talents, and what it costs or yields to change them.
// A hero's name joins all of these tables, the summon pools (db_summon.h), fragments, rewards and the player's records.
#include "game/tables/db_base.h"
#include "game/tables/reward.h"
#include "game/tables/stat_modifier.h"

namespace Game {

// ---- Heroes and what their levels cost.
struct DB_Hero_Model {
  std::string HeroName;
  RarityType HeroRarity = RarityType::Normal;
  std::string HeroElemental;  // "Fire", "Metal", "Wood", "Earth", "Water", "Primitive"
  float BaseDamage = 0;
  float BaseAttackSpeed = 0;  // attacks a second
  float BaseCritChance = 0;   // 0.25 is 25 %
  float BaseCritMultiplier = 0;
  float BaseAttackRange = 0;               // the same at every level
  OrderedMap<RarityType, float> UpDamage;  // added for each level, by the rarity of the player's hero
  float UpAttackSpeed = 0;                 // each a fraction of its base value, added for each level
  float UpCritChance = 0;
  float UpCritMultiplier = 0;
};
struct DB_Hero_Cost_Model {
  int Level = 0;  // that the step reaches
  int Cost = 0;   // gold
};

class DB_Heroes : public DB_Base {
 public:
  const DB_Hero_Model* Get(std::string_view name) const { return db_heroes.find(name); }
  const DB_Hero_Cost_Model* GetUpCost(int level) const { return db_hero_cost.find(level); }
  // The step to 11, 21 ... 91. A line of gold holds the level whose price is asked; the second line is the Spirit_Dust.
  const std::vector<DB_Material_Model>* GetAwakenCost(int level) const { return db_awaken_cost.find(level); }
  std::string GetRandomHeroName(std::string_view ignoreName = {}) const;
  bool CheckDatabase() const override { return !db_heroes.empty() && !db_awaken_cost.empty() && !db_hero_cost.empty(); }
  void PullDatabase(Books& books) override;
  KeyFile GenerateId() const override;

  using Heroes = OrderedMap<std::string, DB_Hero_Model>;
  using AwakenCosts = OrderedMap<int, std::vector<DB_Material_Model>>;
  using LevelCosts = OrderedMap<int, DB_Hero_Cost_Model>;
  PROPS(DB_Heroes, DB_Base)
  PROP(Heroes, db_heroes);
  PROP(AwakenCosts, db_awaken_cost);
  PROP(LevelCosts, db_hero_cost);
};

// ---- Skills: 0 is the active one, 1 and 2 are passive.
struct DB_Hero_Skill_Stat_Model {
  std::string Tag;  // what the level's text holds in its place
  std::string Prefix;
  float Value = 0;   // a passive skill applies that of the first entry
  std::string Type;  // "mul": a fraction; "flat"
  std::string Sign;
  float StatValue = 0;  // these two only in the older form of the sheet
  Game::StatModType StatType{};
};
struct DB_Hero_Skill_Level_Model {
  std::vector<DB_Hero_Skill_Stat_Model> DB_Stats;  // never empty
};
struct DB_Hero_Skill_Model {
  int SkillId = 0;
  std::string SkillType;  // the designers' label
  std::string IconKey;
  std::string NameKey;  // the text "Hero_Skill/" + NameKey
  int Cooldown = 0;     // seconds
  int ManaCost = 0;
  std::vector<std::string> DescKeys;  // "Hero_Skill/" + key, one for each level
  std::vector<int> LevelUnlocks;      // the hero's levels that open the levels of the skill
  std::vector<DB_Hero_Skill_Level_Model> Skill_Level_Models;

  int levelAt(int heroLevel) const;  // from 0; -1 while none is open
};

class HeroSkillTable : public DB_Base {
 public:
  const DB_Hero_Skill_Model& Get(std::string_view heroName, int skillId) const;
  const std::vector<DB_Hero_Skill_Model>& GetAll(std::string_view heroName) const {
    return required(db_skills, std::string(heroName));
  }
  bool CheckDatabase() const override { return !db_skills.empty(); }

  using Skills = OrderedMap<std::string, std::vector<DB_Hero_Skill_Model>>;
  PROPS(HeroSkillTable, DB_Base)
  PROP(Skills, db_skills);

 protected:
  void pull(Books& books, DB_Hero_Skill_Level_Model (*readLevel)(const Cell&));
};
class DB_Heroes_Skills : public HeroSkillTable {
 public:
  void PullDatabase(Books& books) override;
};

// ---- Elements: what all heroes of one share, and the talents that the player levels.
struct DB_Hero_Talent_Model {
  int Id = 0;  // its place in the list
  std::string Icon;
  std::string I2_Name;
  std::string I2_Key;  // {0} level, {1} value, {2} value of the next level
  int BaseCost = 0;
  float BaseStat = 0;  // at level n from 1 on: BaseStat + StatPerLevel * n
  float StatPerLevel = 0;
  std::string StatTag;
  Stat::StatModType StatModType = Stat::StatModType::Flat;
};
struct DB_Heroes_Elemental_Model {
  std::string Elemental;
  std::string ElementalDefeat;
  float BaseDamage = 0;  // of the hero's own element
  std::string I2_Key;    // {0} BaseDamage in per cent, {1} the element that it defeats
  EnumCurrency TagOrb = EnumCurrency::Gold;
  std::vector<int> PriceOrbs;  // [n]: a step up from level 10 n
  std::vector<DB_Hero_Talent_Model> Talent_Models;
};
class DB_Heroes_Elemental : public DB_Base {
 public:
  const DB_Heroes_Elemental_Model* Get(std::string_view elemental) const { return db_heroes_elemental.find(elemental); }
  const DB_Hero_Talent_Model& Get(std::string_view elemental, int id) const;
  bool CheckDatabase() const override { return !db_heroes_elemental.empty(); }
  void PullDatabase(Books& books) override;

  using Elements = OrderedMap<std::string, DB_Heroes_Elemental_Model>;
  PROPS(DB_Heroes_Elemental, DB_Base)
  PROP(Elements, db_heroes_elemental);
};

// ---- Fragments: their kinds, and the heroes that "Special" ones can become.
struct DB_Heroes_Fragment_Model {
  int Id = 0;
  std::string Name;
};
struct DB_Heroes_Special_Chance {
  int Id = 0;
  std::string Name;
  float Chance = 0;  // a weight
};
class DB_Heroes_Fragment : public DB_Base {
 public:
  const DB_Heroes_Special_Chance* Get(int id) const { return db_hero_special_chance.find(id); }
  auto DB_Special_Chance_Keys() const { return keys(db_hero_special_chance); }
  auto DB_Special_Chances() const { return rows(db_hero_special_chance); }
  bool CheckDatabase() const override { return !db_hero_fragment.empty() && !db_hero_special_chance.empty(); }
  void PullDatabase(Books& books) override;

  using Fragments = OrderedMap<int, DB_Heroes_Fragment_Model>;
  using Chances = OrderedMap<int, DB_Heroes_Special_Chance>;
  PROPS(DB_Heroes_Fragment, DB_Base)
  PROP(Fragments, db_hero_fragment);
  PROP(Chances, db_hero_special_chance);
};

// ---- The gallery's cards.
struct DB_Heroes_Gallery_Model {
  int Id = 0;
  std::string Category;
  int Priority = 0;  // the tab, 0 to 3, the rarest last
  std::string Name;
  RarityType Rarity = RarityType::Normal;
};
class DB_Heroes_Gallery : public DB_Base {
 public:
  auto Keys() const { return keys(db_hero_gallery); }
  auto HeroesGallery() const { return rows(db_hero_gallery); }
  bool CheckDatabase() const override { return !db_hero_gallery.empty(); }
  void PullDatabase(Books& books) override;

  using Cards = OrderedMap<int, DB_Heroes_Gallery_Model>;
  PROPS(DB_Heroes_Gallery, DB_Base)
  PROP(Cards, db_hero_gallery);
};

// ---- What extracting a hero yields (Spirit_Dust), and what resetting one costs.
class DB_Heroes_Extract : public DB_Base {
 public:
  int Get(RarityType rarity) const { return required(db_extract, rarity); }
  bool CheckDatabase() const override { return !db_extract.empty(); }
  void PullDatabase(Books& books) override;

  using Yields = OrderedMap<RarityType, int>;
  PROPS(DB_Heroes_Extract, DB_Base)
  PROP(Yields, db_extract);
};

struct DB_Hero_Reset_Model {
  Game::RarityType RarityType = Game::RarityType::Normal;
  EnumCurrency CurrencyTag = EnumCurrency::Gold;
  int CurrencyValue = 0;
};
class DB_Heroes_Reset : public DB_Base {
 public:
  const DB_Hero_Reset_Model* Get(RarityType rarity) const {
    return logging(db_reset, rarity, "db not contains hero " + name());
  }
  bool CheckDatabase() const override { return !db_reset.empty(); }
  void PullDatabase(Books& books) override;

  using Prices = OrderedMap<RarityType, DB_Hero_Reset_Model>;
  PROPS(DB_Heroes_Reset, DB_Base)
  PROP(Prices, db_reset);
};

}  // namespace Game
