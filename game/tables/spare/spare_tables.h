#pragma once
// Tables that designers fill and the game itself does not read. loadTable<DB_Tips>("DB_Tips").
#include "game/tables/db_base.h"
#include "game/tables/db_heroes.h"
#include "game/tables/reward.h"
#include "game/tables/stat_modifier.h"

namespace Game {

struct DB_Tip_Model {
  int Id = 0;
  std::string Desc;   // in the designers' words
  std::string I2Key;  // the text "Tips/" + I2Key
};
class DB_Tips : public DB_Base {
 public:
  const DB_Tip_Model& GetRandom() const;
  bool CheckDatabase() const override { return !_db_tips.empty(); }
  void PullDatabase(Books& books) override;
  PROPS(DB_Tips, DB_Base)
  PROP(std::vector<DB_Tip_Model>, _db_tips);
};

class DB_Monster_Exp : public DB_Base {  // experience by level
 public:
  double Get(int level) const { return required(DictExp, level); }
  bool CheckDatabase() const override { return !DictExp.empty(); }
  void PullDatabase(Books& books) override;
  using Levels = OrderedMap<int, double>;
  PROPS(DB_Monster_Exp, DB_Base)
  PROP(Levels, DictExp);
};

struct DB_Monster_Affix_Model {
  Game::StatModType StatModType = Game::StatModType::Flat;
  float Value = 0;
};

class DB_Atlas : public DB_Base {  // names of atlases by group
 public:
  using Groups = OrderedMap<std::string, std::vector<std::string>>;
  const Groups& Atlas() const { return db_atlas; }
  bool CheckDatabase() const override { return !db_atlas.empty(); }
  void PullDatabase(Books& books) override;
  PROPS(DB_Atlas, DB_Base)
  PROP(Groups, db_atlas);
};

class AtlasDatabase : public DB_Base {  // the same by hand, without a sheet
 public:
  using Atlases = OrderedMap<std::string, std::vector<std::string>>;
  const Atlases& DictAtlas() const { return dictAtlas; }
  bool CheckDatabase() const override { return !dictAtlas.empty(); }
  void PullDatabase(Books& books) override;
  PROPS(AtlasDatabase, DB_Base)
  PROP(int, crazy) = 0;
  PROP(Atlases, dictAtlas);
};

// What three bosses do, one row each.
class DB_Boss_Extend : public DB_Base {
 public:
  bool CheckDatabase() const override { return !Id.empty(); }
  PROPS(DB_Boss_Extend, DB_Base)
  PROP(std::string, Id);
  PROP(float, Skill1DamageMul) = 0;  // fractions and seconds
  PROP(float, Skill1Cooldown) = 0;
};
class DB_B1_Extend : public DB_Boss_Extend {
 public:
  void PullDatabase(Books& books) override;
  PROPS(DB_B1_Extend, DB_Boss_Extend)
  PROP(int, Skill1HitNumber) = 0;
};
class DB_B2_Extend : public DB_Boss_Extend {
 public:
  void PullDatabase(Books& books) override;
  PROPS(DB_B2_Extend, DB_Boss_Extend)
  PROP(float, TimeChangeDarkMode) = 0;
  PROP(float, Skill2DamageMul) = 0;
  PROP(float, Skill2Cooldown) = 0;
  PROP(int, Skill2BallNumber) = 0;
};
class DB_B3_Extend : public DB_Boss_Extend {
 public:
  void PullDatabase(Books& books) override;
  PROPS(DB_B3_Extend, DB_Boss_Extend)
  PROP(float, Skill2DamageMul) = 0;
  PROP(float, Skill2Cooldown) = 0;
  PROP(float, Skill2LockSkillDuration) = 0;
};

class DB_Material : public DB_Base {  // a sheet whose rows only have to be there
 public:
  void PullDatabase(Books& books) override;
  bool CheckDatabase() const override { return true; }
  PROPS(DB_Material, DB_Base)
};

// What a watched video brought; filled by hand.
enum class RewardType : std::int32_t { Gold, Gem, Energy, Hero };
struct Watch_Video_Ad_Model {
  Game::RewardType RewardType = Game::RewardType::Gold;
  int Quantity = 0;
};
class DB_Watch_Video_Ad : public DB_Base {
 public:
  const Watch_Video_Ad_Model& Get(int index) const { return required(_db_watch_video_ad, index); }
  bool CheckDatabase() const override { return !_db_watch_video_ad.empty(); }
  void PullDatabase(Books& books) override;
  using Videos = OrderedMap<int, Watch_Video_Ad_Model>;
  PROPS(DB_Watch_Video_Ad, DB_Base)
  PROP(Videos, _db_watch_video_ad);
};

struct TournamentMatrixDefault {  // a maze as a drawing
  std::vector<std::vector<std::string>> matrix;
};

// A reward with the look of a hero in one record: the reward lines of reward.h took its place.
struct DB_Reward_Model {
  EnumCurrency CurrencyTag = EnumCurrency::Gold;
  int Amount = 0;
  std::string Icon, Name;
  Game::RarityType RarityType = Game::RarityType::Normal;
  DB_Reward_Model DeepCopy() const { return *this; }
};

class DB_Heroes_Skill : public HeroSkillTable {  // the skills in an older form: no tags, only amounts
 public:
  void PullDatabase(Books& books) override;
};

}  // namespace Game
