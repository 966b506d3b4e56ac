#include "game/tables/db_tournament_shop.h"

namespace Game {
TABLE(DB_ItemTournamentShop)
TABLE(DB_RankReward)

// Random-Epic-FragmentA-10, Currency-Gold-5000, Fragment-Epic-10, Equipment-101-Sword-1
static void readShopItem(const Cell& cell, DB_ItemTournamentShop_Model& m) {
  auto parts = cell.split('-');
  m.itemTournamentShopType = parts[0].orElse(ItemTournamentShopType::Random);
  switch (m.itemTournamentShopType) {
    case ItemTournamentShopType::Random:
      m.rarityType = parts[1].orElse(RarityType::Normal);
      m.fragmentGroup = parts[2].orElse(FragmentGroup::FragmentA);
      m.number = parts[3].as<int>();
      break;
    case ItemTournamentShopType::Currency:
      m.itemCurrency = parts[1].orElse(EnumCurrency::Gold);
      m.number = parts[2].as<int>();
      break;
    case ItemTournamentShopType::Fragment:
      m.rarityType = parts[1].orElse(RarityType::Normal);
      m.number = parts[2].as<int>();
      m.itemName = "Empty";
      break;
    case ItemTournamentShopType::Equipment:
      m.id = parts[1].names("item").as<int>();
      m.itemName = parts[2].text;
      m.number = parts[3].as<int>();
      break;
  }
}

void DB_ItemTournamentShop::PullDatabase(Books& books) {
  std::size_t drawn[3] = {};  // places of the shop that draw from each group
  auto& sheet = books.sheet("tournament/DB_ItemTournamentShop");
  sheet.each([&](const Row& row) {
    auto addName = [&](std::string_view column, Names& names) {
      if (auto cell = row[column].trimmed(); !cell.empty()) names.push_back(cell.names("hero").as<std::string>());
    };
    addName("FragmentA", lstFragmentA);
    addName("FragmentB", lstFragmentB);
    addName("FragmentC", lstFragmentC);
    if (row.isFirst()) {
      row("TimeRefresh", timeRefresh)("PriceRefresh", priceRefresh);
      timeRefresh *= 86400;
    }
    if (row["Slot"].empty()) return;
    DB_ItemTournamentShop_Model m;
    row("Slot", m.slotID)("AncientCoin", m.priceAncientCoin);
    readShopItem(row["Item"], m);
    if (m.itemTournamentShopType == ItemTournamentShopType::Random) ++drawn[int(m.fragmentGroup)];
    if (m.slotID != int(lstItemTournamentShop_Model.size())) row["Slot"].warn("not the next place of the shop");
    lstItemTournamentShop_Model.push_back(std::move(m));
  });
  for (auto group : {FragmentGroup::FragmentA, FragmentGroup::FragmentB, FragmentGroup::FragmentC})
    if (drawn[int(group)] > namesOf(group).size())
      sheet.warn("fewer heroes in " + std::string(wordOf(group)) + " than places that draw one");
}

void DB_RankReward::PullDatabase(Books& books) {
  books.sheet("tournament/DB_RankReward").each([&](const Row& row) {
    UserReward_Model m;
    int gems = 0, coins = 0;
    row("id", m.id)("rankName", m.rankName)("maxRank", m.maxRank)("gem", gems)("ancient", coins);
    row["rankName"].names("text");
    if (!lstDB_RankReward_Model.empty() && m.maxRank <= lstDB_RankReward_Model.back().maxRank)
      row["maxRank"].warn("not above the one before");
    m.rankRewards = {{EnumCurrency::Gem, gems}, {EnumCurrency::Ancient_Coin, coins}};
    lstDB_RankReward_Model.push_back(std::move(m));
  });
}
bool DB_RankReward::CheckDatabase() const {
  for (auto& group : lstDB_RankReward_Model)
    if (group.rankRewards.size() < 2) return false;
  return !lstDB_RankReward_Model.empty();
}
const UserReward_Model& DB_RankReward::GetModel(int id) const {
  if (id < 0 || id >= int(lstDB_RankReward_Model.size())) fail(name() + " has no group " + std::to_string(id));
  return lstDB_RankReward_Model[std::size_t(id)];
}
const UserReward_Model& DB_RankReward::groupOfRank(int rank) const {
  int id = 0, last = int(lstDB_RankReward_Model.size()) - 1;
  while (id < last && GetModel(id).maxRank < rank) ++id;
  return GetModel(id);
}

}  // namespace Game
