/*
 * Rolls the stock of the tournament's shop and remembers what was bought. Both lists run parallel
 * to the rows of the table, so one id serves for the row, its stock and its bought flag.
 */
#include "game/save/records/tournament_shop_data.h"
#include "engine/globals/random.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_tournament_shop.h"

namespace Game::PrefsV1 {

bool TournamentShopData::InitListItem(bool force) {
  auto& table = *tables().DB_ItemTournamentShop;
  auto& rows = table.lstItemTournamentShop_Model;
  // Only the sizes are compared: a table with a row more or less brings a new roll.
  if (!force && lstHeroFragment.size() == rows.size() && lstHeroFragmentHasBought.size() == rows.size()) return true;
  RefreshTime();
  lstHeroFragment.clear();
  std::map<FragmentGroup, std::vector<std::string>> names;  // nobody is offered twice
  for (auto& row : rows) {
    // Added before the type is checked, so that skipped rows keep their index.
    auto& stock = lstHeroFragment.emplace_back();
    if (row.itemTournamentShopType != ItemTournamentShopType::Random) continue;
    auto& group = names[row.fragmentGroup];
    // Filled again once used up: with 2 names for 3 rows, the third row repeats one.
    if (group.empty()) group = table.namesOf(row.fragmentGroup);
    if (group.empty()) fail("the tournament's shop has no heroes to offer");
    auto place = group.begin() + random().range(0, int(group.size()));
    stock = {*place, row.rarityType, row.number};
    group.erase(place);
  }
  lstHeroFragmentHasBought.assign(rows.size(), false);
  return true;
}
void TournamentShopData::SetBoughtItem(int id) {
  if (id >= 0 && id < int(lstHeroFragmentHasBought.size())) lstHeroFragmentHasBought[std::size_t(id)] = true;
}
bool TournamentShopData::IsBought(int id) const {
  // An id outside the list or a flag without a value counts as not bought.
  return id >= 0 && id < int(lstHeroFragmentHasBought.size()) && lstHeroFragmentHasBought[std::size_t(id)].value_or(false);
}

}  // namespace Game::PrefsV1
