#pragma once
// How quests of the battle pass and of the summon event advance: up to their goal, and then they can be claimed.
#include "game/save/record.h"

namespace Game {

template <class Quest> bool isDone(const Quest& quest, int goal) { return quest.Value >= goal; }
template <class Quest> float progressOf(const Quest& quest, int goal) {
  return quest.Value >= goal ? 1 : float(quest.Value) / float(goal);
}

// Counts the quest of that row. True when it has just become claimable.
template <class Quest, class Row> bool advance(std::vector<Quest>& quests, const Row* row, int value) {
  auto* quest = row ? findBy(quests, &Quest::Id, row->Id) : nullptr;
  if (!quest) return false;
  quest->Value = std::min(quest->Value + value, row->GoalValue);
  if (quest->Value < row->GoalValue || quest->Status != InProgress) return false;
  quest->Status = Claimable;
  return true;
}

}  // namespace Game
