#pragma once
// What the tournament pays out: its shop for ancient coins, and the season's rewards by rank.
#include "game/tables/db_base.h"
#include "game/tables/keys/enum_currency.h"
#include "game/tables/rarity_type.h"

namespace Game {

// ---- The shop.
// Random: fragments of a hero drawn anew
enum class ItemTournamentShopType : std::int32_t { Random, Currency, Fragment, Equipment };
enum class FragmentGroup : std::int32_t { FragmentA, FragmentB, FragmentC };

struct DB_ItemTournamentShop_Model {
  int slotID = 0;
  ItemTournamentShopType itemTournamentShopType = ItemTournamentShopType::Random;
  RarityType rarityType = RarityType::Normal;                          // of fragments
  Game::FragmentGroup fragmentGroup = Game::FragmentGroup::FragmentA;  // Random: whom the hero is drawn from
  int number = 0;                                                      // how many are sold
  EnumCurrency itemCurrency = EnumCurrency::Gold;
  std::string itemName;
  int priceAncientCoin = 0;
  int id = 0;  // Equipment: the item
};
class DB_ItemTournamentShop : public DB_Base {
 public:
  const std::vector<std::string>& namesOf(FragmentGroup group) const {
    return group == FragmentGroup::FragmentA   ? lstFragmentA
           : group == FragmentGroup::FragmentB ? lstFragmentB
                                               : lstFragmentC;
  }
  bool CheckDatabase() const override {
    return !lstItemTournamentShop_Model.empty() && !lstFragmentA.empty() && !lstFragmentB.empty() && timeRefresh &&
           priceRefresh;
  }
  void PullDatabase(Books& books) override;

  using Slots = std::vector<DB_ItemTournamentShop_Model>;
  using Names = std::vector<std::string>;
  PROPS(DB_ItemTournamentShop, DB_Base)
  PROP(Slots, lstItemTournamentShop_Model);
  PROP(Names, lstFragmentA);
  PROP(Names, lstFragmentB);
  PROP(Names, lstFragmentC);
  PROP(int, timeRefresh) = 0;   // seconds
  PROP(int, priceRefresh) = 0;  // gems
};

// ---- The ranking, best ranks first.
struct RankReward_Model {
  EnumCurrency rewardID = EnumCurrency::Gem;
  int rewardNumber = 0;
};
struct UserReward_Model {
  int id = 0;
  int maxRank = 0;                            // the worst rank that belongs to it
  std::string rankName;                       // a text
  std::vector<RankReward_Model> rankRewards;  // gems, ancient coins
};
class DB_RankReward : public DB_Base {
 public:
  using Ranks = std::vector<UserReward_Model>;

  const Ranks& GetDB() const { return lstDB_RankReward_Model; }
  const UserReward_Model& GetModel(int id) const;       // by place
  const UserReward_Model& groupOfRank(int rank) const;  // the last one is for all who come after the others
  bool CheckDatabase() const override;
  void PullDatabase(Books& books) override;

  PROPS(DB_RankReward, DB_Base)
  PROP(Ranks, lstDB_RankReward_Model);
};

}  // namespace Game
