/*
 * Searches and compares the owned heroes, the team and the fragments, and brings their saves up to
 * date. A V0 loader rebuilds an old list as current records or, without one, takes the current
 * record. The V1 loader must come after it, as it repairs what lies there: values go back into
 * range and missing defaults are added. Team slots know a hero by id and name only, so ids in the
 * bag have to be unique.
 */
#include "game/save/records/hero_prefs.h"
#include "game/core/global.h"
#include "game/save/prefs_v0.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include <algorithm>
#include <set>
#include <tuple>

namespace Game::PrefsV1 {

// Slots are copied as pointers, so a piece changed through the copy changes on the owned hero too.
// copyOf gives separate slots.
std::shared_ptr<HeroPrefs> HeroPrefs::DeepCopy() const {
  auto copy = std::make_shared<HeroPrefs>(*this);
  copy->IsSelected = copy->IsFocus = copy->IsLocked = false;
  return copy;
}
void HeroPrefs::Reset() {
  Id = 0;
  Level = 1;
  RarityType = Game::RarityType::None;
  Name.clear();
  Equipments.clear();
}

static void addOnce(auto& list, const auto& item) {  // the very same item, not an equal one
  if (item && std::find(list.begin(), list.end(), item) == list.end()) list.push_back(item);
}
void HeroBagPrefs::Add(const std::shared_ptr<PrefsV1::HeroPrefs>& hero) { addOnce(HeroPrefs, hero); }
void HeroFragmentsPrefs::Add(const std::shared_ptr<HeroFragmentPrefs>& stack) { addOnce(HeroFragmentPrefses, stack); }
// The comma also follows the last entry, unlike in Names.
std::string HeroBagPrefs::OwnedHero() const {
  OrderedMap<std::string, int> counts;
  for (auto& hero : HeroPrefs) counts[hero->Name]++;
  std::string text;
  for (auto& [name, count] : counts) text += name + ": " + std::to_string(count) + ",";
  return text;
}

// A cleared place has HeroId 0, so without the IsEmpty test a search for 0 would find it. Closed
// places count as well.
bool SelectHeroPrefs::Contains(int heroId) const {
  return std::any_of(SlotHeroPrefs.begin(), SlotHeroPrefs.end(),
                     [&](auto& slot) { return !slot.IsEmpty() && slot.HeroId == heroId; });
}
bool SelectHeroPrefs::Contains(std::string_view heroName) const {
  return std::any_of(SlotHeroPrefs.begin(), SlotHeroPrefs.end(),
                     [&](auto& slot) { return !slot.IsEmpty() && slot.HeroName == heroName; });
}
std::string SelectHeroPrefs::Names() const {
  std::string names;
  for (auto& slot : SlotHeroPrefs)
    if (!slot.IsEmpty()) names += (names.empty() ? "" : ",") + slot.HeroName;
  return names;
}
// Tuples compare from the left: equality, then a place in the team, then the number of worn
// pieces. A twin in the team with one piece beats one outside with four, and on a full tie the
// first wins. The list must not be empty. If nobody in it is equal, one of the others comes back.
std::shared_ptr<HeroPrefs> SelectHeroPrefs::bestTwin(const std::vector<std::shared_ptr<PrefsV1::HeroPrefs>>& heroes,
                                                     const PrefsV1::HeroPrefs& hero) const {
  return *std::ranges::max_element(heroes, {}, [&](auto& other) {
    bool isEqual = other->Name == hero.Name && other->RarityType == hero.RarityType && other->Level == hero.Level;
    auto worn = std::ranges::count_if(other->Equipments, [](auto& slot) { return !slot->IsEmpty(); });
    return std::tuple(isEqual, Contains(other->Id), worn);
  });
}

std::shared_ptr<HeroFragmentPrefs> HeroFragmentsPrefs::Get(std::string_view name, Game::RarityType rarity) const {
  for (auto& stack : HeroFragmentPrefses)
    if (stack && stack->Name == name && stack->RarityType == rarity) return stack;
  return nullptr;
}

}  // namespace Game::PrefsV1

namespace Game {

static std::string elementOf(std::string_view hero) {
  auto* row = tables().DB_Heroes->Get(hero);
  return row ? row->HeroElemental : std::string();
}

// ---- The bag.
void HeroBagPrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importList<PrefsV0::HeroPrefs>(load, "HeroPrefs", [&](auto& old) {
    PrefsV1::HeroBagPrefs bag{PrefsV0::VariablePrefs::Load().MaxHeroInventorySlots, {}};
    // Old heroes bring no element and no gear here; HeroBagPrefsLoaderV1 looks up the one and adds
    // the slots for the other.
    for (auto& hero : old)
      bag.HeroPrefs.push_back(std::make_shared<PrefsV1::HeroPrefs>(hero.Id, hero.Name, "", hero.Level, hero.RarityType));
    load.gameData.HeroBagPrefs = bag;
  });
  if (!isOld) TAKE_RECORD(HeroBagPrefs, load);
}
void HeroBagPrefsLoaderV1(const Loading& load) {
  auto& bag = *load.gameData.HeroBagPrefs;
  auto& slots = GameDataDefault::of<PrefsV1::EquipmentSlotsPrefs>().EquipmentPrefses;
  std::erase(bag.HeroPrefs, nullptr);
  std::set<int> ids;
  for (auto& hero : bag.HeroPrefs) {
    if (hero->Elemental.empty()) hero->Elemental = elementOf(hero->Name);
    hero->Level = std::clamp(hero->Level, 1, Global::LevelMaxOfHero);
    hero->RarityType = std::clamp(hero->RarityType, RarityType::Normal, RarityType::Legendary);
    std::erase(hero->Equipments, nullptr);
    completeList(hero->Equipments, slots,
                 [](auto& a, auto& b) { return a->SlotType == b->SlotType; });             // what is worn stays
    // Of two heroes with id 4 the first keeps it, so a team slot with HeroId 4 still finds one,
    // and the second gets a fresh id. That id is noted too, so a later hero who has the same one
    // is caught.
    if (!ids.insert(hero->Id).second) ids.insert(hero->Id = load.gameData.freshHeroId());  // the oldest ids could repeat
  }
}

// ---- The team.
void SelectHeroPrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importList<PrefsV0::SlotHeroPrefs>(load, "SlotHeroPrefs", [&](auto& old) {
    PrefsV1::SelectHeroPrefs team;
    for (auto& slot : old) team.SlotHeroPrefs.push_back({slot.Index, slot.Status == 1, slot.Model.Id, slot.Model.Name});
    load.gameData.SelectHeroPrefs = team;
  });
  if (!isOld) TAKE_RECORD(SelectHeroPrefs, load);
}
void SelectHeroPrefsLoaderV1(const Loading& load) {
  auto& slots = load.gameData.SelectHeroPrefs->SlotHeroPrefs;
  for (std::size_t i = 0; i < slots.size(); i++) {
    // The place is the id. It is set before completeList, which matches by Id: three saved slots
    // become 0, 1 and 2, and only defaults with other ids are added.
    slots[i].Id = int(i);
    // HeroElemental is not saved, so each load looks it up again.
    if (slots[i].HasFighter()) slots[i].HeroElemental = elementOf(slots[i].HeroName);
  }
  completeList(slots, GameDataDefault::of<PrefsV1::SelectHeroPrefs>().SlotHeroPrefs,
               [](auto& a, auto& b) { return a.Id == b.Id; });
}

// ---- The fragments.
void HeroFragmentsPrefsLeaderV1(const Loading& load) {
  auto& stacks = load.gameData.HeroFragmentsPrefs->HeroFragmentPrefses;
  std::erase(stacks, nullptr);
  for (auto& stack : stacks) {
    stack->RarityType = std::clamp(stack->RarityType, RarityType::Normal, RarityType::Legendary);
    stack->Quantity = std::max(stack->Quantity, 0);
  }
  // Comes last because it matches by rarity: a stack clamped above must count under its new one,
  // or a default twin would be added beside it.
  completeList(stacks, GameDataDefault::of<PrefsV1::HeroFragmentsPrefs>().HeroFragmentPrefses,
               [](auto& a, auto& b) { return a->Name == b->Name && a->RarityType == b->RarityType; });
}

}  // namespace Game
