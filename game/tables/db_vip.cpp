/*
 * Reads the DB_VIP sheet into db_vip, one model for each row, and lists the stat keys that the
 * levels use. PullDatabase passes a bonus cell to ParseSheetValue unless it says "0", reads the
 * gift lists, then adds the row under its Id. GenerateId walks the filled levels, so it needs
 * PullDatabase to have run first.
 */
#include "game/tables/db_vip.h"

namespace Game {
TABLE(DB_Vip)

void DB_Vip::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_VIP");
  sheet.each([&](const Row& row) {
    DB_Vip_Model m;
    row("Id", m.Id)("VipLevel", m.Level)("VipPoint", m.Point);
    for (auto key : {"BonusEnergy", "BonusHeroInventorySlot", "BonusAdventureGoldMultiplier", "BonusTurnGoldDungeon",
                     "BonusTurnMaterialDungeon", "BonusTurnFragmentDungeon", "BonusGameTimeScale", "BonusAutoRepeatStage",
                     "BonusAutoNextStage", "BonusBattlePass", "BonusUnlockDailyRefreshPrimitiveMaze"})
      if (row[key].text != "0") m.Stats.add(key, ParseSheetValue(row[key]));
    // An exact "0" means no gifts and gives an empty list; other text goes to readRewards.
    auto read = [&](std::string_view column, Forms forms) {
      return row[column].text == "0" ? std::vector<RewardLine>() : readRewards(row[column], '|', ';', forms);
    };
    m.InstantRewards = read("InstantRewards", Forms(EquipmentForm | FragmentForm));
    m.DailyRewards = read("DailyRewards", Plain);
    m.CompensateRewards = read("Compensate", Forms(EquipmentForm | FragmentForm));
    // Stands before the add, while the last entry is still the level before. Equal points warn
    // too, and the row is added all the same.
    if (!db_vip.empty() && m.Point <= std::prev(db_vip.end())->second.Point)
      row["VipPoint"].warn("not above that of the level before");
    row.add(db_vip, m.Id, m);
  });
  expectRows(sheet, db_vip, 0, 9);
}

// Position alone gives a part its meaning: the type is parts[3] and comes before the value, the
// sign after it.
DB_Vip_Stat_Model DB_Vip::ParseSheetValue(const Cell& cell) {
  DB_Vip_Stat_Model m;
  auto parts = cell.trimmed().split(';');
  parts[0].unlessNull(m.I2Key);
  parts[1].unlessNull(m.Tag);
  parts[2].unlessNull(m.Prefix);
  parts[3].unlessNull(m.Type);
  parts[4].unlessNull(m.Value);
  parts[5].unlessNull(m.Sign);
  parts[6].unlessNull(m.IsNew);
  if (!m.I2Key.empty()) parts[0].names("text", "Vip/" + m.I2Key);
  if (!m.Tag.empty()) parts[1].names("text with " + m.Tag, "Vip/" + m.I2Key);
  return m;
}

KeyFile DB_Vip::GenerateId() const {
  KeyFile file{"VipStatKey", {}};
  for (auto* level : rows(db_vip))
    for (auto& [key, stat] : level->Stats) file.add(key);
  return file;
}

}  // namespace Game
