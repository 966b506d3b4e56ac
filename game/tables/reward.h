#pragma once
// A reward or a price: so much of a currency, or heroes, fragments, gear, cards, tickets.
//   RewardLine line = row.Reward;                    shared, never changed
//   auto twice = line->DeepCopy(); twice->Amount *= 2;
//   if (line->CurrencyTag == EnumCurrency::Hero) if (auto* hero = line->ToHero()) ... hero->Name
#include "game/tables/keys/enum_currency.h"
#include "game/tables/rarity_type.h"
#include "game/tables/sheet.h"

namespace Game {

struct DB_Reward_Hero_Model;
struct DB_Reward_Fragment_Model;
struct DB_Reward_Equipment_Model;
struct DB_Reward_Special_Ticket_Model;
struct DB_Reward_Prophecy_Card_Model;

struct DB_Reward_Model_Base {
  EnumCurrency CurrencyTag = EnumCurrency::Gold;
  int Amount = 0;

  DB_Reward_Model_Base() = default;
  DB_Reward_Model_Base(EnumCurrency tag, int amount) : CurrencyTag(tag), Amount(amount) {}
  virtual ~DB_Reward_Model_Base() = default;
  virtual std::shared_ptr<DB_Reward_Model_Base> DeepCopy() const { return std::make_shared<DB_Reward_Model_Base>(*this); }
  virtual std::string details() const { return {}; }  // what the text form says after the amount

  // The line as one of its kinds; null, and a line in the log, when it is of another: not every reader knows every kind.
  const DB_Reward_Hero_Model* ToHero() const;
  const DB_Reward_Fragment_Model* ToFragment() const;
  const DB_Reward_Equipment_Model* ToEquipment() const;
  const DB_Reward_Special_Ticket_Model* ToSpecialTicket() const;
  const DB_Reward_Prophecy_Card_Model* ToProphecyCard() const;
};

template <class Self> struct RewardKind : DB_Reward_Model_Base {
  using DB_Reward_Model_Base::DB_Reward_Model_Base;
  std::shared_ptr<DB_Reward_Model_Base> DeepCopy() const override {
    return std::make_shared<Self>(static_cast<const Self&>(*this));
  }
};
struct DB_Reward_Hero_Model : RewardKind<DB_Reward_Hero_Model> {
  std::string Icon, Name;
  Game::RarityType RarityType = Game::RarityType::Normal;
  std::string details() const override { return ";" + Name + ";" + std::string(wordOf(RarityType)); }
};
struct DB_Reward_Fragment_Model : RewardKind<DB_Reward_Fragment_Model> {
  std::string Name;  // of the hero
  Game::RarityType RarityType = Game::RarityType::Normal;
  std::string details() const override { return ";" + Name + ";" + std::string(wordOf(RarityType)); }
};
struct DB_Reward_Equipment_Model : RewardKind<DB_Reward_Equipment_Model> {
  std::string ItemId;
  std::string details() const override { return ";" + ItemId; }
};
struct DB_Reward_Prophecy_Card_Model : RewardKind<DB_Reward_Prophecy_Card_Model> {
  int ProphecyId = 0;
  std::string details() const override { return ";" + std::to_string(ProphecyId); }
};
struct DB_Reward_Special_Ticket_Model : RewardKind<DB_Reward_Special_Ticket_Model> {  // never in a table
  std::string TicketName;                                                             // the week of the event summon
  std::string details() const override { return ";" + TicketName; }
};

// Shared and read-only; empty where a cell holds no reward.
struct RewardLine : std::shared_ptr<const DB_Reward_Model_Base> {
  using std::shared_ptr<const DB_Reward_Model_Base>::shared_ptr;
  static bool read(std::string_view text, RewardLine& out);  // [Gem;50]
  std::string write() const;
};

inline RewardLine reward(EnumCurrency tag, int amount) { return std::make_shared<DB_Reward_Model_Base>(tag, amount); }
RewardLine heroReward(std::string_view name, RarityType rarity, int amount = 1);
RewardLine fragmentReward(std::string_view hero, RarityType rarity, int amount);
RewardLine gearReward(std::string_view itemId, int amount = 1);
RewardLine cardReward(int prophecyId, int amount);
RewardLine ticketReward(std::string_view eventHero, int amount);

// What the readers of the tables differ in.
enum Forms : std::uint8_t {
  Plain = 0,
  EquipmentForm = 1,
  FragmentForm = 2,
  HeroForm = 4,
  CardForm = 8,
  ItemForms = 7,
  AllForms = 15
};
enum class Empty : std::uint8_t { Skip, Keep };  // Keep: an empty piece is an error

RewardLine readReward(const Cell& cell, char fields = ';', Forms forms = ItemForms);        // the cell must hold one
RewardLine readRewardOrNone(const Cell& cell, char fields = ';', Forms forms = ItemForms);  // empty cell: no line
std::vector<RewardLine> readRewards(const Cell& cell, char items, char fields = ';', Forms forms = ItemForms,
                                    Empty empty = Empty::Skip);

// A price of plain currencies.
struct DB_Material_Model {
  EnumCurrency Tag = EnumCurrency::Gold;
  int Amount = 0;
};
// Skips empty pieces, and those that say that there is no price.
std::vector<DB_Material_Model> readCosts(const Cell& cell, char items = '|', char fields = ';',
                                         std::string_view none = "Null");

}  // namespace Game
