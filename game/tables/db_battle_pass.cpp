/*
 * Reads the levels of the pass with their rewards, the heroes of its weeks, and its quests. Daily
 * and weekly quests share one reader: sheetName() tells it which sheet to open, and the two
 * classes differ only in the type name of their key file.
 */
#include "game/tables/db_battle_pass.h"

namespace Game {
TABLE(DB_Battle_Pass)
TABLE(DB_Battle_Pass_Daily_Quest)
TABLE(DB_Battle_Pass_Weekly_Quest)

void DB_Battle_Pass::PullDatabase(Books& books) {
  auto& levels = books.sheet(sheetName());
  levels.each([&](const Row& row) {
    DB_Battle_Pass_Model m;
    row("Id", m.Id)("Level", m.Level)("ExpRequire", m.ExpRequire);
    m.IsLevelSpecial = row["IsLevelSpecial"].as<int>() == 1;
    m.NormalRewards = RewardReader(row["NormalReward"]);
    m.PremiumRewards = RewardReader(row["PremiumReward"]);
    // The last entry of the map is the level before, as this row is added further down. After a
    // level with 100, both 90 and another 100 are reported.
    if (!db_battle_pass.empty() && m.ExpRequire <= db_battle_pass.at(db_battle_pass.size() - 1).second.ExpRequire)
      row["ExpRequire"].warn("not above that of the level before");
    row.add(db_battle_pass, m.Id, m);
  });
  // Fifty levels, with Id 0 in the first place and Id 49 in the last.
  expectRows(levels, db_battle_pass, 0, 49);
  auto& weeks = books.sheet("DB_Battle_Pass_Weekly");
  weeks.each([&](const Row& row) {
    DB_Battle_Pass_Weekly_Model m;
    row("Id", m.Id)("Week", m.Week)("Hero", m.Hero);
    row["Hero"].names("hero").names("picture", "battle_pass_theme_art/" + m.Hero);
    row.add(db_battle_pass_weekly, m.Id, m);
  });
  expectRows(weeks, db_battle_pass_weekly, 0, 1);
}
std::vector<RewardLine> DB_Battle_Pass::RewardReader(const Cell& cell) {
  // A cell that is just 0 means no rewards; otherwise '|' is the separator handed to the reader.
  return cell.text == "0" ? std::vector<RewardLine>() : readRewards(cell, '|');
}

void BattlePassQuests::PullDatabase(Books& books) {
  auto& sheet = books.sheet(sheetName());
  sheet.each([&](const Row& row) {
    DB_Battle_Pass_Quest_Model m;
    row("Id", m.Id)("Tag", m.Tag)("ExpReward", m.ExpReward)("GoalValue", m.GoalValue)("I2Key", m.I2Key);
    m.IsLocked = row["IsLocked"].as<int>() == 1;
    row["I2Key"].names("text with {0}", "Battle_Pass_Window/" + m.I2Key);
    row.add(quests, m.Id, m);
  });
}
// Goes through all quests, because the map is keyed by Id and not by Tag.
const DB_Battle_Pass_Quest_Model* BattlePassQuests::GetModel(std::string_view tag) const {
  for (auto& [id, quest] : quests)
    if (quest.Tag == tag) return &quest;
  return nullptr;
}

KeyFile BattlePassQuests::tagsAs(const char* type) const {
  KeyFile file{type, {}};
  // Several quests may share a Tag; add keeps one key for them.
  for (auto* quest : Models()) file.add(quest->Tag);
  return file;
}

}  // namespace Game
