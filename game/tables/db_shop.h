#pragma once
// What can be bought: the shop's packs, offers and ad items, the first-purchase gift, the black market, the night vendor.
#include "game/tables/db_base.h"
#include "game/tables/reward.h"

namespace Game {

// ---- The shop.
struct DB_Shop_Purchase_Model {
  int Id = 0;
  std::vector<RewardLine> DB_Reward_Models;  // the first is the headline
  int BonusValue = 0;                        // on top of the first
  int LimitValue = 0;                        // how often it can be bought
  int VipPoint = 0;
  std::string Price;    // "$4.99"
  std::string Name;     // of the product
  std::string Package;  // its id in the store

  int TotalValue() const;  // of the first, with the bonus
};
struct DB_Shop_Ads_Model {  // by the difficulty that the player has reached
  int Id = 0;
  RewardLine Normal_Reward, Hard_Reward, Expert_Reward, Master_Reward, Hell_Reward;
};
struct DB_Shop_Material_Model {
  int Id = 0;
  RewardLine ItemBuy, ItemPrice;
};
struct DB_Shop_Gacha_Model {
  int Id = 0;
  std::string ItemTag;
  RewardLine ItemPrice;  // an amount of 0: for a video
};
class DB_Shop : public DB_Base {
 public:
  auto Purchasese() const { return rows(db_purchase); }
  auto PurchaseKeys() const { return keys(db_purchase); }
  const DB_Shop_Purchase_Model* GetPurchaseItem(int id) const { return db_purchase.find(id); }
  const DB_Shop_Purchase_Model& GetPurchaseItem(std::string_view productName) const;
  const DB_Shop_Purchase_Model& Pack(int id) const;  // for who cannot do without it
  const DB_Shop_Ads_Model* GetAdsItem(int id) const { return db_ads.find(id); }
  const DB_Shop_Material_Model* GetMaterialItem(int id) const { return db_material.find(id); }
  const DB_Shop_Gacha_Model* GetGachatem(int id) const { return db_gacha.find(id); }
  bool CheckDatabase() const override { return !db_purchase.empty() && !db_ads.empty() && !db_material.empty(); }
  void PullDatabase(Books& books) override;

  using Packs = OrderedMap<int, DB_Shop_Purchase_Model>;
  using Ads = OrderedMap<int, DB_Shop_Ads_Model>;
  using Materials = OrderedMap<int, DB_Shop_Material_Model>;
  using Chests = OrderedMap<int, DB_Shop_Gacha_Model>;
  PROPS(DB_Shop, DB_Base)
  PROP(Packs, db_purchase);
  PROP(Ads, db_ads);
  PROP(Materials, db_material);
  PROP(Chests, db_gacha);
};

// ---- Ad items: the last set counts whose stage is open.
struct DB_Shop_Admob_Model {
  int Id = 0;
  int StageUnlocked = 0;            // from 1, over all difficulties
  std::vector<int> Cooldowns;       // minutes, by slot
  std::vector<RewardLine> Rewards;  // by slot
};
class DB_Shop_Admob : public DB_Base {
 public:
  const DB_Shop_Admob_Model* Get(int id) const { return db_shop_ads.find(id); }
  auto DB_Keys() const { return keys(db_shop_ads); }
  auto DB_Values() const { return rows(db_shop_ads); }
  static std::vector<int> CooldownReader(const Cell& cell);
  static std::vector<RewardLine> RewardReader(const Cell& cell) { return readRewards(cell, '|'); }
  bool CheckDatabase() const override { return !db_shop_ads.empty(); }
  void PullDatabase(Books& books) override;

  using Sets = OrderedMap<int, DB_Shop_Admob_Model>;
  PROPS(DB_Shop_Admob, DB_Base)
  PROP(Sets, db_shop_ads);
};

// ---- The gift for the first purchase.
struct DB_First_Purchase_Model {
  int Id = 0;
  EnumCurrency CurrencyTag = EnumCurrency::Gold;
  int Amount = 0;
  std::string Name;  // of a hero
  Game::RarityType RarityType = Game::RarityType::Normal;
};
class DB_First_Purchase : public DB_Base {
 public:
  const DB_First_Purchase_Model* Get(int id) const { return db_first_purchase.find(id); }
  auto GetAll() const { return rows(db_first_purchase); }
  bool CheckDatabase() const override { return !db_first_purchase.empty(); }
  void PullDatabase(Books& books) override;

  using Gifts = OrderedMap<int, DB_First_Purchase_Model>;
  PROPS(DB_First_Purchase, DB_Base)
  PROP(Gifts, db_first_purchase);
};

// ---- Black market and night vendor.
struct DB_Black_Market_Material_Model {
  int Id = 0;
  RewardLine ItemBuy, ItemPrice;
};
class DB_Black_Market : public DB_Base {
 public:
  using Offers = OrderedMap<int, DB_Black_Market_Material_Model>;

  const Offers& Database() const { return db_material; }
  const DB_Black_Market_Material_Model* GetMaterialItem(int id) const { return db_material.find(id); }
  static RewardLine RewardReader(const Cell& cell) { return readRewardOrNone(cell, ';', AllForms); }
  bool CheckDatabase() const override { return !db_material.empty(); }
  void PullDatabase(Books& books) override;

  PROPS(DB_Black_Market, DB_Base)
  PROP(Offers, db_material);
};

struct DB_Night_Vendor_Model {
  int Id = 0;
  RewardLine ItemBuy, ItemPrice;
  int MaxTimes = 0;  // below 0: no limit
};
class DB_Night_Vendor : public DB_Base {
 public:
  const DB_Night_Vendor_Model* GetItem(int id) const { return db_night_vendor.find(id); }
  auto DB_Keys() const { return keys(db_night_vendor); }
  auto DB_Values() const { return rows(db_night_vendor); }
  static RewardLine RewardReader(const Cell& cell) { return readRewardOrNone(cell, ','); }
  bool CheckDatabase() const override { return !db_night_vendor.empty(); }
  void PullDatabase(Books& books) override;

  using Offers = OrderedMap<int, DB_Night_Vendor_Model>;
  PROPS(DB_Night_Vendor, DB_Base)
  PROP(Offers, db_night_vendor);
};

}  // namespace Game
