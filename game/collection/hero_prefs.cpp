/*
 * Small operations on the saved records of heroes, the bag, the team and the fragments: copying,
 * clearing, adding and looking up.
 */
#include "game/collection/hero_prefs.h"

namespace Game::PrefsV1 {

std::shared_ptr<HeroPrefs> HeroPrefs::DeepCopy() const {
  auto copy = std::make_shared<HeroPrefs>(*this);
  // The copy must not appear as selected, focused or locked just because its source is.
  copy->IsSelected = copy->IsFocus = copy->IsLocked = false;
  return copy;
}
// Clears these five fields only; the marks for selection, focus and lock stay as they are.
void HeroPrefs::Reset() {
  Id = 0;
  Level = 1;
  RarityType = Game::RarityType::None;
  Name.clear();
  Equipments.clear();
}

void HeroBagPrefs::Add(const std::shared_ptr<PrefsV1::HeroPrefs>& hero) {
  // Compares pointers, not contents: two equal heroes both go in, while null or the same object a
  // second time is ignored.
  if (hero && std::find(HeroPrefs.begin(), HeroPrefs.end(), hero) == HeroPrefs.end()) HeroPrefs.push_back(hero);
}
std::string HeroBagPrefs::OwnedHero() const {
  OrderedMap<std::string, int> counts;
  for (auto& hero : HeroPrefs) counts[hero->Name]++;
  std::string text;
  // Two of A and one of B give "A: 2,B: 1," with the comma at the end.
  for (auto& [name, count] : counts) text += name + ": " + std::to_string(count) + ",";
  return text;
}

bool SelectHeroPrefs::Contains(int heroId) const {
  // An empty slot does not count, even if its old id still matches.
  return std::any_of(SlotHeroPrefs.begin(), SlotHeroPrefs.end(), [&](auto& slot) { return !slot.IsEmpty() && slot.HeroId == heroId; });
}
bool SelectHeroPrefs::Contains(std::string_view heroName) const {
  return std::any_of(SlotHeroPrefs.begin(), SlotHeroPrefs.end(), [&](auto& slot) { return !slot.IsEmpty() && slot.HeroName == heroName; });
}

std::shared_ptr<HeroFragmentPrefs> HeroFragmentsPrefs::Get(std::string_view name, Game::RarityType rarity) const {
  for (auto& stack : HeroFragmentPrefses)
    if (stack && stack->Name == name && stack->RarityType == rarity) return stack;
  return nullptr;
}

}  // namespace Game::PrefsV1
