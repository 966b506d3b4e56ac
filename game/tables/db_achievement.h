/*
 * Declares the tier record and the table that maps each category to its tiers. The rows it hands
 * out stay in the table's own storage, so a pointer or reference to one must not be kept across a
 * new import.
 */
#pragma once
// Achievements: categories, each a ladder of tiers.
#include "game/tables/db_base.h"
#include "game/tables/keys/enum_currency.h"

namespace Game {

struct DB_Achievement_Model {
  std::string Id;
  std::string Name;  // a text
  std::string Desc;
  float InitValue = 0;    // the bar runs from here
  float ActiveValue = 0;  // to here
  EnumCurrency RewardTag = EnumCurrency::Gold;
  int RewardAmount = 0;
};
class DB_Achievement : public DB_Base {
 public:
  using Tiers = std::vector<DB_Achievement_Model>;

  // An unknown tag fails with the table's name and the tag in the message.
  const Tiers& Get(std::string_view tag) const { return required(db_achievements, std::string(tag)); }
  const DB_Achievement_Model& Get(std::string_view tag, std::string_view id) const;
  // Null for an unknown category as well as for an unknown Id in a known one.
  const DB_Achievement_Model* Find(std::string_view tag, std::string_view id) const;  // quietly
  std::vector<std::string> GetCategories() const { return keys(db_achievements); }
  bool CheckDatabase() const override { return !db_achievements.empty(); }
  void PullDatabase(Books& books) override;
  KeyFile GenerateId() const override;

  using Categories = OrderedMap<std::string, Tiers>;
  PROPS(DB_Achievement, DB_Base)
  PROP(Categories, db_achievements);
};

}  // namespace Game
