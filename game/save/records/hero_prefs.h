#pragma once
// The owned heroes, the battle team and the stacks of hero fragments. Heroes and stacks are shared with the screens that
// show them; a hero is known by its Id.
#include "game/save/records/equipment_prefs.h"
#include "game/tables/rarity_type.h"

namespace Game::PrefsV1 {

struct HeroPrefs {
  int Id = 0;
  std::string Name, Elemental;
  int Level = 1;
  Game::RarityType RarityType = Game::RarityType::None;
  EquipmentSlots Equipments;
  Unsaved<bool> IsSelected{}, IsFocus{}, IsLocked{};  // marks of the screens

  std::shared_ptr<HeroPrefs> DeepCopy() const;  // for previews: without marks, with the very same slots
  void Reset();
  std::shared_ptr<EquipmentSlotPrefs> Get(int id) const { return findBy(Equipments, &EquipmentSlotPrefs::Id, id); }
  std::shared_ptr<EquipmentSlotPrefs> Get(EquipmentType type) const {
    return findBy(Equipments, &EquipmentSlotPrefs::SlotType, type);
  }
};

struct HeroBagPrefs {
  int TotalSlots = 0;  // Global::MaxHeroInventorySlot() adds the bonus
  std::vector<std::shared_ptr<PrefsV1::HeroPrefs>> HeroPrefs;

  void Add(const std::shared_ptr<PrefsV1::HeroPrefs>& hero);
  void Remove(const std::shared_ptr<PrefsV1::HeroPrefs>& hero) { std::erase(HeroPrefs, hero); }
  std::shared_ptr<PrefsV1::HeroPrefs> GetHeroPrefs(int id) const { return findBy(HeroPrefs, &PrefsV1::HeroPrefs::Id, id); }
  bool Contains(std::string_view name) const { return findBy(HeroPrefs, &PrefsV1::HeroPrefs::Name, name) != nullptr; }
  int Count() const { return int(HeroPrefs.size()); }
  std::string OwnedHero() const;  // "Kai: 2,Fara: 1,"
};

struct SlotHeroPrefs {
  int Id = 0;
  bool IsUnlock = false;
  int HeroId = 0;
  std::string HeroName;  // empty: nobody stands there
  Unsaved<std::string> HeroElemental{};

  bool IsEmpty() const { return HeroName.empty(); }
  bool HasFighter() const { return IsUnlock && !IsEmpty(); }  // who stands in a closed place fights in the maze only
  void Take(const HeroPrefs& hero) {
    HeroId = hero.Id;
    HeroName = hero.Name;
    HeroElemental = hero.Elemental;
  }
  void Clear() { Take({}); }
  void ChangePlaces(SlotHeroPrefs& with) {
    std::swap(HeroId, with.HeroId);
    std::swap(HeroName, with.HeroName);
    std::swap(HeroElemental, with.HeroElemental);
  }
};
struct SelectHeroPrefs {
  std::vector<PrefsV1::SlotHeroPrefs> SlotHeroPrefs;

  bool Contains(int heroId) const;
  bool Contains(std::string_view heroName) const;
  std::string Names() const;  // "Kai,Fara"

  // Of those who are equal to `hero`: who is in the team, or else wears the most.
  std::shared_ptr<PrefsV1::HeroPrefs> bestTwin(const std::vector<std::shared_ptr<PrefsV1::HeroPrefs>>& heroes,
                                               const PrefsV1::HeroPrefs& hero) const;
};

struct HeroFragmentPrefs {
  std::string Name;  // a hero, "Empty" or "Special"
  Game::RarityType RarityType = Game::RarityType::Normal;
  int Quantity = 0;
  Unsaved<bool> IsSelected{};

  std::string GroupTitle() const { return Name + " - " + std::string(wordOf(RarityType)); }
};
struct HeroFragmentsPrefs {
  std::vector<std::shared_ptr<HeroFragmentPrefs>> HeroFragmentPrefses;

  std::shared_ptr<HeroFragmentPrefs> Get(std::string_view name, Game::RarityType rarity) const;
  void Add(const std::shared_ptr<HeroFragmentPrefs>& stack);
  void Remove(const std::shared_ptr<HeroFragmentPrefs>& stack) { std::erase(HeroFragmentPrefses, stack); }
  int Count() const { return int(HeroFragmentPrefses.size()); }
};

}  // namespace Game::PrefsV1

namespace Game {
void HeroBagPrefsLoaderV0(const Loading& load);
void HeroBagPrefsLoaderV1(const Loading& load);
void SelectHeroPrefsLoaderV0(const Loading& load);
void SelectHeroPrefsLoaderV1(const Loading& load);
void HeroFragmentsPrefsLeaderV1(const Loading& load);
}  // namespace Game
