/*
 * Fills the five prophecy tables from their sheets. A pull turns a row into a model, adds it to an
 * ordered map under its id or group id, and on the way defines names or refers to names that a
 * sibling table defines. Both sides build those names as plain strings, such as "3 to 20", so a
 * change of wording in one table has to be made in the other too. The lookups at the end of the
 * path work on the filled maps and lists and answer null, or a fallback, when nothing fits.
 */
#include "game/tables/db_prophecy.h"

namespace Game {
TABLE(DB_Prophecy)
TABLE(DB_Prophecy_Bonus)
TABLE(DB_Prophecy_Upgrade)
TABLE(DB_Prophecy_Enhancement)
TABLE(DB_Roll_Prophecy_Box)

void DB_Prophecy::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Prophecy");
  sheet.each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Prophecy_Model m;
    row("Id", m.Id)("GroupId", m.GroupId)("Prophecy", m.Name)("NumberUnlock", m.NumberUnlock);
    row("BaseStatPerLevel", m.BaseStatPerLevel)("MaxLevel", m.MaxLevel)("I2_Key", m.I2Key)("i2Name", m.I2Name);
    m.BaseStatModifier = readStatModifier(row["BaseStat"]);
    row.key()
        .defines("card")
        .names("picture", "prophecy_icon/icon_" + std::to_string(m.Id))
        .names("stars of a card")
        .names("card in a box");
    row["I2_Key"].names("text with {0}");
    row["i2Name"].names("text");
    // DB_Prophecy_Upgrade defines this name for the levels that its ranges cover: a card of group
    // 2 with MaxLevel 20 asks for "2 to 20", which exists when a line of group 2 reaches level 20.
    row["MaxLevel"].names("card level of a group", row["GroupId"].as<std::string>() + " to " + std::to_string(m.MaxLevel));
    // Ten is the last star that DB_Prophecy_Bonus has a column for, so the group's star prices
    // have to reach it.
    row["GroupId"].names("card star of a group", row["GroupId"].as<std::string>() + " to 10");
    row.add(db_prophecy, m.Id, m);
  });
  // The upper bound follows the size of the map: 12 cards ask for 0 to 11, so the sheet can grow
  // without a change here.
  expectRows(sheet, db_prophecy, 0, int(db_prophecy.size()) - 1);
}

void DB_Prophecy_Bonus::PullDatabase(Books& books) {
  books.sheet("DB_Prophecy_Bonus").each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Prophecy_Bonus_Model m;
    row("ProphecyId", m.ProphecyId)("I2_Key", m.I2Key);
    m.BonusStatModifier = readStatModifier(row["BonusStat"]);
    // The columns "0Star" to "10Star" are appended in order, which makes the index in the vector
    // the number of stars, as GetValue expects.
    for (int star = 0; star <= 10; star++) row(std::to_string(star) + "Star", m.BonusStatValue.emplace_back());
    row.key().names("card").defines("stars of a card");
    row["I2_Key"].names("text with {0}");
    row.add(db_prophecy_bonus, m.ProphecyId, m);
  });
}

// Stars outside the vector are logged and get the value at 0 stars: with eleven values, 11 stars
// give BonusStatValue[0], not the tenth star's value. An empty vector gives 0.
float DB_Prophecy_Bonus_Model::GetValue(int stars) const {
  if (stars >= 0 && stars < int(BonusStatValue.size())) return BonusStatValue[std::size_t(stars)];
  logError("Can't find bonus stat");
  return BonusStatValue.empty() ? 0 : BonusStatValue[0];
}

// The levels (or stars) of a group follow one another without a gap.
void DB_Prophecy_Upgrade::PullDatabase(Books& books) {
  books.sheet("DB_Prophecy_Upgrade", wholeSheet, Merged::Yes).each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Prophecy_Upgrade_Model m;
    row("ProphecyGroupId", m.GroupId);
    // One row stands for a whole group; its lines are the price steps.
    for (auto& line : row.lines()) {
      DB_Prophecy_Upgrade_Item item;
      // The cell is read as a whole number and then kept as a float.
      int rate = 0;
      line("FromLevel", item.FromLevel)("ToLevel", item.ToLevel)("Rate", rate)("CostMultiplier", item.CostMultiplier);
      item.Rate = float(rate);
      item.Costs = readRewards(line["Cost"], ';', ',');
      // The first range starts at 2, the first level that a try can reach. After a line from 2 to
      // 5 the next has to start at 6.
      if (item.FromLevel != (m.Items.empty() ? 2 : m.Items.back().ToLevel + 1))
        line["FromLevel"].warn("not the level after the last one");
      // A line of group 3 from 2 to 4 defines "3 to 2", "3 to 3" and "3 to 4", so a card's
      // MaxLevel may lie inside a range.
      for (int level = item.FromLevel; level <= item.ToLevel; level++)
        line["ToLevel"].defines("card level of a group", std::to_string(m.GroupId) + " to " + std::to_string(level));
      // The move comes last because the checks and names above still read the item.
      m.Items.push_back(std::move(item));
    }
    row.add(db_prophecy_upgrade, m.GroupId, m);
  });
}

void DB_Prophecy_Enhancement::PullDatabase(Books& books) {
  books.sheet("DB_Prophecy_Enhancement", wholeSheet, Merged::Yes).each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Prophecy_Enhancement_Model m;
    row("ProphecyGroupId", m.GroupId);
    for (auto& line : row.lines()) {
      DB_Prophecy_Enhancement_Item item;
      line("Star", item.Star);
      item.Costs = readRewards(line["Cost"], ';', ',');
      // Items doesn't hold this line yet, so the first has to be star 1 and the third star 3.
      if (item.Star != int(m.Items.size()) + 1) line["Star"].warn("not the next star");
      line["Star"].defines("card star of a group", std::to_string(m.GroupId) + " to " + std::to_string(item.Star));
      m.Items.push_back(std::move(item));
    }
    row.add(db_prophecy_enhancement, m.GroupId, m);
  });
}

// The first range that includes the level wins. With ranges from 2 on, level 1 gives null. The
// pointer leads into Items and lasts as long as that vector is unchanged.
const DB_Prophecy_Upgrade_Item* DB_Prophecy_Upgrade_Model::itemTo(int level) const {
  for (auto& item : Items)
    if (item.FromLevel <= level && level <= item.ToLevel) return &item;
  return nullptr;
}
const DB_Prophecy_Enhancement_Item* DB_Prophecy_Enhancement_Model::itemTo(int star) const {
  for (auto& item : Items)
    if (item.Star == star) return &item;
  return nullptr;
}

void DB_Roll_Prophecy_Box::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Roll_Prophecy_Box");
  sheet.each([&](const Row& row) {
    DB_Roll_Prophecy_Box_Model m;
    row("Id", m.Id)("Rate", m.Rate);
    // Row 1000 stands for tears, not for a card, so it takes no part in the card names.
    if (m.Id != 1000) row.key().names("card").defines("card in a box");
    row.add(db_roll_prophecy_box, m.Id, m);
    // Rates are appended in row order, so a position in this list leads to its row through
    // GetByIndex.
    rateList.push_back(m.Rate);
    totalRate += m.Rate;
  });
  if (!db_roll_prophecy_box.find(1000)) sheet.warn("no row 1000: the tears that a box can hold");
}

// Takes a position in the table, not a card id; Get is the lookup by id.
const DB_Roll_Prophecy_Box_Model* DB_Roll_Prophecy_Box::GetByIndex(int index) const {
  if (index < 0 || index >= int(db_roll_prophecy_box.size())) return nullptr;
  return &db_roll_prophecy_box.at(std::size_t(index)).second;
}

}  // namespace Game
