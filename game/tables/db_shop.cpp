/*
 * Loads what is on sale: the shop's packs, ad items, materials and chests, the ad sets, the
 * first-purchase gift, the black market and the night vendor. The pulls read reward cells into
 * reward lines, with separators and permitted forms that differ by table, and warn about rows that
 * break an order or lack a reward. Packs can be found by id or by product name, and callers choose
 * between a null answer and a failure.
 */
#include "game/tables/db_shop.h"

namespace Game {
TABLE(DB_Shop)
TABLE(DB_Shop_Admob)
TABLE(DB_First_Purchase)
TABLE(DB_Black_Market)
TABLE(DB_Night_Vendor)

void DB_Shop::PullDatabase(Books& books) {
  // Four tables stand side by side in this sheet, so they are read by fixed cell ranges. A table
  // that outgrows its range needs a new one here.
  books.sheet("DB_Shop", "A1:H68").each([&](const Row& row) {
    DB_Shop_Purchase_Model m;
    row("Id", m.Id)("Name", m.Name)("Package", m.Package)("Price", m.Price)("Bonus", m.BonusValue)("Limit", m.LimitValue)(
        "VipPoint", m.VipPoint);
    // A lone "0" means no items. The list then stays empty, and TotalValue fails for such a pack.
    if (row["Items"].text != "0") m.DB_Reward_Models = readRewards(row["Items"], '|');
    // The pack isn't added yet, so it is compared with the earlier rows and not with itself. The
    // lookup by product name needs names without duplicates.
    for (auto* pack : Purchasese())
      if (pack->Name == m.Name) row["Name"].warn("there already");
    if (!m.Price.starts_with('$')) row["Price"].warn("no price in dollars");
    row["Name"].defines("product");
    row.add(db_purchase, m.Id, m);
  });
  auto& ads = books.sheet("DB_Shop", "L1:Q6");
  ads.each([&](const Row& row) {
    DB_Shop_Ads_Model m;
    auto read = [&](std::string_view column) { return readReward(row[column], ';', Plain); };
    // The values fill the model by position, so they have to keep the order of its fields, from
    // Normal to Hell.
    m = {row.key().as<int>(), read("Normal"), read("Hard"), read("Expert"), read("Master"), read("Hell")};
    row.add(db_ads, m.Id, m);
  });
  expectRows(ads, db_ads, 1, 5);
  books.sheet("DB_Shop", "S1:U11").each([&](const Row& row) {
    int id = row.key().as<int>();
    row.add(db_material, id,
            DB_Shop_Material_Model{id, readReward(row["Items"], ';', Plain), readReward(row["Price"], ';', Plain)});
  });
  books.sheet("DB_Shop", "W1:Y5").each([&](const Row& row) {
    int id = row.key().as<int>();
    row.add(db_gacha, id, DB_Shop_Gacha_Model{id, row["Item"].as<std::string>(), readReward(row["Price"], ';', Plain)});
  });
}
const DB_Shop_Purchase_Model& DB_Shop::GetPurchaseItem(std::string_view productName) const {
  return single(db_purchase, [&](auto& pack) { return pack.Name == productName; });
}
// Turns the null of the lookup by id into a failure that names the id, so callers need no check.
const DB_Shop_Purchase_Model& DB_Shop::Pack(int id) const {
  if (auto* pack = GetPurchaseItem(id)) return *pack;
  fail("the shop has no pack " + std::to_string(id));
}
// The bonus counts toward the first reward: 500 with a bonus of 50 gives 550.
int DB_Shop_Purchase_Model::TotalValue() const {
  if (DB_Reward_Models.empty()) fail("the pack " + Name + " holds nothing");
  return DB_Reward_Models[0]->Amount + BonusValue;
}

void DB_Shop_Admob::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Shop_Admob");
  sheet.each([&](const Row& row) {
    DB_Shop_Admob_Model m;
    row("Id", m.Id)("StageUnlocked", m.StageUnlocked);
    m.Cooldowns = CooldownReader(row["Cooldown"]);
    m.Rewards = RewardReader(row["Reward"]);
    // Cooldowns and rewards are matched by slot, so the two lists need the same length.
    if (m.Cooldowns.size() != m.Rewards.size()) row["Cooldown"].warn("not one number for each reward");
    // Compares with the last set in the map, so it has to run before this row is added. Stages 1,
    // 20, 20 bring a warning at the third row.
    if (db_shop_ads.empty() ? m.StageUnlocked != 1 : m.StageUnlocked <= std::prev(db_shop_ads.end())->second.StageUnlocked)
      row["StageUnlocked"].warn("not above the one before; the first opens at stage 1");
    row.add(db_shop_ads, m.Id, m);
  });
  expectRows(sheet, db_shop_ads, 0, int(db_shop_ads.size()) - 1);
}
std::vector<int> DB_Shop_Admob::CooldownReader(const Cell& cell) {
  std::vector<int> minutes;
  // Empty pieces are skipped: "5,,10" gives 5 and 10.
  for (auto& piece : cell.split(','))
    if (!piece.empty()) minutes.push_back(piece.as<int>());
  return minutes;
}

void DB_First_Purchase::PullDatabase(Books& books) {
  books.sheet("DB_First_Purchasse").each([&](const Row& row) {
    // Permits the fragment and hero forms here.
    auto line = readReward(row["Reward"], ';', Forms(FragmentForm | HeroForm));
    DB_First_Purchase_Model m{row.key().as<int>(), line->CurrencyTag, line->Amount};
    // The comma keeps both assignments under the condition. A gift that is neither hero nor
    // fragment keeps an empty name and Normal rarity.
    if (m.CurrencyTag == EnumCurrency::Hero) m.Name = line->ToHero()->Name, m.RarityType = line->ToHero()->RarityType;
    if (m.CurrencyTag == EnumCurrency::Fragment)
      m.Name = line->ToFragment()->Name, m.RarityType = line->ToFragment()->RarityType;
    row.add(db_first_purchase, m.Id, m);
  });
}

void DB_Black_Market::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Black_Market");
  sheet.each([&](const Row& row) {
    int id = row.key().as<int>();
    row.add(db_material, id, DB_Black_Market_Material_Model{id, RewardReader(row["Items"]), RewardReader(row["Price"])});
    // The reader accepts a cell without a reward, so the gap is reported here, after the offer has
    // been added.
    for (auto column : {"Items", "Price"})
      if (row[column].empty()) row[column].warn("no reward");
  });
  expectRows(sheet, db_material, 0, 11);
}

void DB_Night_Vendor::PullDatabase(Books& books) {
  books.sheet("DB_Night_Vendor").each([&](const Row& row) {
    int id = row.key().as<int>();
    // Parts of a reward are separated by a comma here, while the black market uses a semicolon.
    row.add(db_night_vendor, id,
            DB_Night_Vendor_Model{id, RewardReader(row["Items"]), RewardReader(row["Price"]), row["MaxTimes"].as<int>()});
    for (auto column : {"Items", "Price"})
      if (row[column].empty()) row[column].warn("no reward");
  });
}

}  // namespace Game
