#pragma once
// A list with few entries, whose cells stay: as many as there are entries, each filled anew.
//   showCells(*parent, template, quests, [](UIQuestItem& cell, auto& quest) { cell.SetData(quest); });
#include "engine/templates/template.h"
#include "game/prelude.h"

namespace Game {

template <class Cell, class Entries, class Fill>
void showCells(Node& parent, const PrefabOf<Cell>& prefab, Entries&& entries, Fill&& fill) {
  std::size_t place = 0;
  for (auto&& entry : entries) {
    Node* kept = parent.child(place++);
    fill(kept ? kept->need<Cell>() : prefab.make(parent), entry);
  }
  while (Node* extra = parent.child(place)) extra->destroy();
}

}  // namespace Game
