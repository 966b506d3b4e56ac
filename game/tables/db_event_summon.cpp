/*
 * Loads the summon event: two pools of heroes with their total chances, then the costs, gifts,
 * quests and weeks from sheets of their own. The getters search what PullDatabase has filled, so
 * it has to run before them. Rewards of gifts and quests pass through the RewardReader of their
 * class, and the one for gifts lets nothing but fragments through.
 */
#include "game/tables/db_event_summon.h"

namespace Game {
TABLE(DB_Event_Summon)
TABLE(DB_Event_Summon_Cost)
TABLE(DB_Event_Summon_Bonus)
TABLE(DB_Event_Summon_Quest)
TABLE(DB_Event_Summon_Weekly)

void DB_Event_Summon::PullDatabase(Books& books) {
  // Both pools stand side by side on one sheet, so each is read from a fixed range; a row added
  // below a range is not seen until the range grows.
  TotalNormalChance = readSummonPool(books.sheet("DB_Event_Summon", "A1:F14"), db_normal);
  TotalSpecialChance = readSummonPool(books.sheet("DB_Event_Summon", "I1:N18"), db_special);
}
const DB_Heroes_Summon_Model& DB_Event_Summon::Get(int index) const {
  // The index is a place in the normal pool alone. The size is cast to int so that a negative
  // index is not compared as a huge unsigned number.
  if (index < 0 || index >= int(db_normal.size())) fail(name() + " has no hero " + std::to_string(index));
  return db_normal.at(std::size_t(index)).second;
}

void DB_Event_Summon_Cost::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Event_Summon_Cost");
  sheet.each([&](const Row& row) {
    DB_Event_Summon_Cost_Model m;
    row("Id", m.Id)("Amount", m.Amount)("Cost_Gem", m.CostGem)("Cost_Ticket", m.CostTicket);
    row.add(db_event_summon_cost, m.Id, m);
  });
  expectRows(sheet, db_event_summon_cost, 0, 1);
}

void DB_Event_Summon_Bonus::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Event_Summon_Bonus");
  sheet.each([&](const Row& row) {
    DB_Event_Summon_Bonus_Model m;
    row("Id", m.Id)("Amount", m.Amount);
    m.Reward = RewardReader(row["Reward"]);
    if (!m.Reward) row["Reward"].warn("no reward of fragments");
    // This looks at the last entry of the map, so it must come before row.add, or the row could be
    // compared with itself. Equal amounts warn as well: 50 after 50 is not above.
    if (!db_event_summon_bonus.empty() && m.Amount <= std::prev(db_event_summon_bonus.end())->second.Amount)
      row["Amount"].warn("not above the one before");
    row.add(db_event_summon_bonus, m.Id, m);
  });
  expectRows(sheet, db_event_summon_bonus, 0, 2);
}
RewardLine DB_Event_Summon_Bonus::RewardReader(const Cell& cell) {
  auto line = readRewardOrNone(cell, ';', FragmentForm);
  // The line is tested before its currency is looked at. A reward of another currency becomes an
  // empty line, which PullDatabase then reports like a missing one.
  return line && line->CurrencyTag == EnumCurrency::Fragment ? line : RewardLine();
}

void DB_Event_Summon_Quest::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Event_Summon_Quest");
  sheet.each([&](const Row& row) {
    DB_Event_Summon_Quest_Model m;
    row("Id", m.Id)("Tag", m.Tag)("GoalValue", m.GoalValue)("I2Key", m.I2Key);
    m.Reward = RewardReader(row["Reward"]);
    // Only the check sees the full key; I2Key is stored without the prefix, so whoever shows the
    // text has to add it.
    row["I2Key"].names("text with {0}", "Event_Summon_Window/" + m.I2Key);
    row.add(db_event_summon_quest, m.Id, m);
  });
  expectRows(sheet, db_event_summon_quest, 0, 6);
}
const DB_Event_Summon_Quest_Model* DB_Event_Summon_Quest::GetModel(std::string_view tag) const {
  // The map is keyed by Id, so a tag needs a walk through the quests.
  for (auto& [id, quest] : db_event_summon_quest)
    if (quest.Tag == tag) return &quest;
  return nullptr;
}
KeyFile DB_Event_Summon_Quest::GenerateId() const {
  KeyFile file{"EventSummonQuestKey", {}};
  for (auto* quest : Models()) file.add(quest->Tag);
  return file;
}

void DB_Event_Summon_Weekly::PullDatabase(Books& books) {
  books.sheet("DB_Event_Summon_Weekly").each([&](const Row& row) {
    DB_Event_Summon_Weekly_Model m;
    row("Id", m.Id)("Week", m.Week);
    // Week holds the name of a hero, which is also the end of two picture names.
    row["Week"].names("hero");
    for (auto picture : {"theme_banner_art/img_banner_art_", "theme_circle_art/img_circle_art_"})
      row["Week"].names("picture", picture + m.Week);
    row.add(db_event_summon_weekly, m.Id, m);
  });
}

}  // namespace Game
