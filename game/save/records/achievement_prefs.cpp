/*
 * Reads the goals of achievement steps from the table and loads the saved record in two passes.
 * The first takes over the old form or the current record, and drops repeated categories from the
 * latter. The second completes the list from the defaults and converts older steps; it reads the
 * bow, wall and realm records, so these must be in GameData by then.
 */
#include "game/save/records/achievement_prefs.h"
#include "game/save/prefs_v0.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_achievement.h"
#include <set>

namespace Game::PrefsV1 {

const DB_Achievement_Model* AchievementNodePrefs::row() const { return tables().DB_Achievement->Find(Tag, Id); }
// Without a row the goal is 0, so a step with Value 0 already counts as active and AddValue adds
// nothing to it.
float AchievementNodePrefs::GetActiveValue() const {
  auto* step = row();
  return step ? step->ActiveValue : 0;
}
float AchievementNodePrefs::GetInitValue() const {
  auto* step = row();
  return step ? step->InitValue : 0;
}
double AchievementNodePrefs::GetCurrentValue() const { return std::min(Value, double(GetActiveValue())); }
float AchievementNodePrefs::Progress() const {
  double span = GetActiveValue() - GetInitValue();
  // Comparing first also covers a span of 0, which must not reach the division. With a span of 40
  // a Value of 10 gives 0.25.
  return Value >= span ? 1 : float(Value / span);
}

AchievementNodePrefs* AchievementElementPrefs::Get() {
  for (auto& node : AchievementNodePrefs)
    if (node.Status != Claimed) return &node;
  return GetLastNode();
}
bool AchievementElementPrefs::Completed() const {
  return std::all_of(AchievementNodePrefs.begin(), AchievementNodePrefs.end(),
                     [](auto& node) { return node.Status == Claimed; });
}

}  // namespace Game::PrefsV1

namespace Game {

void AchievementPrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importList<PrefsV0::AchievementPrefs>(load, "AchievementPrefs", [&](auto& old) {
    PrefsV1::AchievementPrefs record;
    for (auto& category : old) {
      auto& element = record.AchievementElementPrefs.emplace_back(category.Tag);
      for (auto& node : category.Nodes) element.AchievementNodePrefs.push_back({node.Tag, node.Id, node.Status});
    }
    load.gameData.AchievementPrefs = record;
  });
  if (isOld) return;
  TAKE_RECORD(AchievementPrefs, load);
  // Of several categories with the same Tag the first one stays: insert reports false for the
  // later ones.
  std::set<std::string> tags;
  std::erase_if(load.gameData.AchievementPrefs->AchievementElementPrefs,
                [&](auto& element) { return !tags.insert(element.Tag).second; });
}

// An awakening is a step of its own since version 3: done is done, and what older awakenings have earned can be claimed.
static void convertAwakenings(PrefsV1::AchievementElementPrefs* element, int tier) {
  if (!element) return;
  for (auto& node : element->AchievementNodePrefs) {
    // This must come before the next test: a step made Claimable there gets Value 1 and would turn
    // Claimed here at once.
    if (node.Value == 1 || node.Status == Claimed) node.Status = Claimed, node.Value = 1;
    if (node.Status == InProgress && tier >= 5) node.Status = Claimable, node.Value = 1;
  }
}
void AchievementPrefsLoaderV1(const Loading& load) {
  constexpr int current = 3;
  auto& live = *load.gameData.AchievementPrefs;
  completeList(live.AchievementElementPrefs, GameDataDefault::of<PrefsV1::AchievementPrefs>().AchievementElementPrefs,
               [](auto& a, auto& b) { return a.Tag == b.Tag; });
  // The version is stamped before the return, so later loads do not convert again; that would turn
  // Claimable steps with Value 1 into Claimed ones.
  int version = std::exchange(live.Version, current);
  if (!load.firstLoad && version >= current) return;
  convertAwakenings(live.Get("Bow_Up"), load.gameData.BowPrefs->Tier);
  convertAwakenings(live.Get("Wall_Up"), load.gameData.WallPrefs->Tier);
  if (auto* realm = live.Get("Be_Stronger"))
    for (auto& node : realm->AchievementNodePrefs)
      if (node.Status == InProgress) node.Value = load.gameData.ValanRealmPrefs->level;
}

}  // namespace Game
