#pragma once
// What the game gives away: the daily login, the novice's calendar, free rewards, the gift for a video, the lucky wheel.
#include "game/tables/db_base.h"
#include "game/tables/reward.h"

namespace Game {

// ---- Days count from 0.
struct DB_Daily_Login_Model {
  std::string Title;  // the number of the day
  int Vip = 0;        // from this VIP level on the reward is doubled; 0: never
  RewardLine Reward;
};
class DB_Daily_Login : public DB_Base {
 public:
  const DB_Daily_Login_Model& Get(int index) const { return required(_db_daily_login, index); }
  bool CheckDatabase() const override { return !_db_daily_login.empty(); }
  void PullDatabase(Books& books) override;

  using Days = OrderedMap<int, DB_Daily_Login_Model>;
  PROPS(DB_Daily_Login, DB_Base)
  PROP(Days, _db_daily_login);
};

struct DB_Novice_Gift_Model {
  int Id = 0;
  std::string Icon;
  std::vector<RewardLine> Rewards;
};
class DB_Novice_Gift : public DB_Base {
 public:
  const DB_Novice_Gift_Model* Get(int id) const { return db_novice.find(id); }
  auto DB_Keys() const { return keys(db_novice); }
  auto DB_Values() const { return rows(db_novice); }
  static std::vector<RewardLine> RewardReader(const Cell& cell) { return readRewards(cell, ','); }
  bool CheckDatabase() const override { return !db_novice.empty(); }
  void PullDatabase(Books& books) override;

  using Days = OrderedMap<int, DB_Novice_Gift_Model>;
  PROPS(DB_Novice_Gift, DB_Base)
  PROP(Days, db_novice);
};

// ---- 0: signing in; 1: the videos of a day, one after the other; 2: the fan page; 3: the group.
struct DB_Free_Reward_Model {
  int Id = 0;
  std::string Tag;
  std::vector<RewardLine> RewardModels;
};
class DB_Free_Rewards : public DB_Base {
 public:
  const DB_Free_Reward_Model* Get(int id) const { return db_free_rewards.find(id); }
  bool CheckDatabase() const override { return !db_free_rewards.empty(); }
  void PullDatabase(Books& books) override;

  using Gifts = OrderedMap<int, DB_Free_Reward_Model>;
  PROPS(DB_Free_Rewards, DB_Base)
  PROP(Gifts, db_free_rewards);
};

// ---- The top bar's gift for a video: 5 is the first of the day, 1 the last.
struct DB_Ads_Free_Gift_Model {
  int Id = 0;
  RewardLine Reward_Model;
};
class DB_Ads_Free_Gift : public DB_Base {
 public:
  const DB_Ads_Free_Gift_Model* Get(int id) const { return db_reward.find(id); }
  bool CheckDatabase() const override { return !db_reward.empty(); }
  void PullDatabase(Books& books) override;

  using Gifts = OrderedMap<int, DB_Ads_Free_Gift_Model>;
  PROPS(DB_Ads_Free_Gift, DB_Base)
  PROP(Gifts, db_reward);
};

// ---- The wheel.
struct DB_Lucky_Wheel_Model {
  int Slot = 0;
  float Rate = 0;  // a weight
  RewardLine Reward_Model;
};
class DB_Lucky_Wheel : public DB_Base {
 public:
  const DB_Lucky_Wheel_Model* Get(int slot) const { return db_lucky_wheel.find(slot); }
  int RandomSlotIndexByRate() const;  // -1 when the wheel is empty
  bool CheckDatabase() const override { return !db_lucky_wheel.empty(); }
  void PullDatabase(Books& books) override;

  using Slots = OrderedMap<int, DB_Lucky_Wheel_Model>;
  PROPS(DB_Lucky_Wheel, DB_Base)
  PROP(float, RateSum) = 0;
  PROP(Slots, db_lucky_wheel);
};

}  // namespace Game
