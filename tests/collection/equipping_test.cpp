// Gear moves between storage and heroes: no piece is ever lost or doubled.
#include "engine/texts.h"
#include "game/collection/equipping.h"
#include "game/collection/hero_talent_prefs.h"
#include "game/progression/adventure_prefs.h"
#include "game/save/rewards.h"
#include "game/tables/dataconnector.h"
#include "tests/save/save_fixture.h"

using namespace Game;
using PrefsV1::HeroPrefs;

// Tests moving gear between the storage and the slots of heroes, and what worn gear adds to a
// hero's numbers. The fixture makes heroes with open slots and brings pieces in as rewards, so
// that they take the same way as in play. Most checks count pieces: what is stored and what is
// worn must add up to what was gained. The last test does this over a long random run, with heroes
// removed and the save loaded again on the way.
struct Gear : Save {
  std::shared_ptr<HeroPrefs> hero(std::string_view name = "Kai", int level = 100) {
    auto made = data->GenerateHeroPrefs(name, level, RarityType::Legendary);
    data->HeroBagPrefs->Add(made);
    // New slots may be locked, and equip refuses those. Opening them here spares each test from
    // winning stages first.
    for (auto& slot : made->Equipments) slot->IsLocked = false;
    return made;
  }
  void gain(const std::string& id, int amount = 1) {
    DB_Reward_Equipment_Model line;
    line.CurrencyTag = EnumCurrency::Equipment;
    line.Amount = amount;
    line.ItemId = id;
    CreditReward(line);
  }
  int stored(std::string_view id) {
    // An item without a stack counts as none stored.
    auto stack = data->EquipmentsPrefs->Get(id);
    return stack ? stack->StackCount : 0;
  }
  static PrefsV1::EquipmentSlotPrefs& slotOf(HeroPrefs& hero, EquipmentType type) { return *hero.Get(type); }
};

TEST_F(Gear, ChangesHandsInOneStep) {
  start();
  auto kai = hero("Kai", 14);
  auto& weapon = slotOf(*kai, EquipmentType::Weapon);
  gain("Weapon_1_1", 2);
  gain("Weapon_1_2");
  gain("Ring_1_1");
  EXPECT_FALSE(equip(*kai, weapon, "Weapon_1_2")) << "for level 15";
  EXPECT_FALSE(equip(*kai, weapon, "Ring_1_1"));
  EXPECT_TRUE(equip(*kai, weapon, "Weapon_1_1"));
  kai->Level = 15;
  // Two of Weapon_1_1 were gained and one is worn, so one is stored. The swap puts the worn one
  // back, which makes 2 again, and takes the only Weapon_1_2 out.
  EXPECT_TRUE(equip(*kai, weapon, "Weapon_1_2"));
  EXPECT_FALSE(equip(*kai, weapon, "Weapon_1_2")) << "a second tap: the last piece is worn";
  EXPECT_EQ(weapon.ItemId, "Weapon_1_2");
  EXPECT_EQ(stored("Weapon_1_1"), 2);
  EXPECT_TRUE(unequip(weapon));
  EXPECT_FALSE(unequip(weapon));
  EXPECT_EQ(stored("Weapon_1_2"), 1);
  // The slot is empty and a fitting weapon is stored, so the lock is the only reason for the
  // refusal.
  weapon.IsLocked = true;
  EXPECT_FALSE(equip(*kai, weapon, "Weapon_1_1"));
  EXPECT_EQ(equipBest(*kai).size(), 1u) << "the ring alone: nothing goes into a closed slot";
}

TEST_F(Gear, SlotsOpenWithTheirStage) {
  start();
  auto kai = hero();
  auto& weapon = slotOf(*kai, EquipmentType::Weapon);
  weapon.IsLocked = true;
  auto& rule = *tables().DB_Equipment->Get(EquipmentType::Weapon);
  // The row of the slot's type names the difficulty and the stage that open it.
  auto& stage = data->AdventurePrefs->GetStage(rule.DifficultyRequire, rule.StageRequire);
  stage.Status = StageOpen;
  EXPECT_FALSE(openSlot(weapon));
  stage.Status = StageWon;
  EXPECT_TRUE(openSlot(weapon));
  // The stage is set back after the slot was opened, and the slot must not close again.
  stage.Status = StageLocked;
  EXPECT_TRUE(openSlot(weapon)) << "for good";
}

TEST_F(Gear, SetsCountFromTwoPiecesOn) {
  start();
  auto kai = hero();
  const char* pieces[] = {"Weapon_1_1", "Armor_1_1", "Gloves_1_3", "Ring_1_1"};
  auto& set = *tables().DB_Set_Item->Get("1");
  std::size_t ofPieces = 0;
  for (int worn = 1; worn <= 4; worn++) {
    auto& row = *tables().DB_Items->Get(pieces[worn - 1]);
    // The piece is written straight into its slot without passing through storage, as only the
    // worn set matters here.
    slotOf(*kai, row.EquipmentType).ItemId = row.Id;
    ofPieces += row.StatModifierModels.size();
    auto changes = gearChanges(*kai);
    EXPECT_EQ(wornOfSet(*kai, "1"), worn);
    // Each worn piece adds its own rows, and each piece of the set after the first adds one bonus.
    // With three worn there are two bonuses, and the last change is the set's row at index 1.
    ASSERT_EQ(changes.size(), ofPieces + std::size_t(worn - 1));
    if (worn > 1) EXPECT_EQ(changes.back(), &set.statModifierModels[std::size_t(worn - 2)]);
  }
}

TEST_F(Gear, ShowsWhatItDoes) {
  start();
  setLanguage("English");
  auto kai = hero();
  float before = heroNumbers(*kai).damage;
  // This weapon is the only piece gained, so equipBest has nothing else to wear and the whole
  // change in damage comes from it.
  gain("Weapon_1_1");
  equipBest(*kai);
  EXPECT_FLOAT_EQ(heroNumbers(*kai).damage, before * 1.088f);
  auto lines = gearWords("Weapon_1_1", true);
  ASSERT_EQ(lines.size(), 1u);
  EXPECT_NE(lines[0].find("+8.8% Damage"), std::string::npos) << lines[0];
  // With false, the words tell the loss of the same amount, hence the minus.
  EXPECT_NE(gearWords("Weapon_1_1", false)[0].find("-8.8% Damage"), std::string::npos);
}

// Thousands of random moves and some restarts: owned + worn = gained.
TEST_F(Gear, IsNeverLostNorDoubled) {
  start();
  // A fixed seed gives the same moves on each run, so a failure can be repeated.
  Random dice(5);
  auto rows = tables().DB_Items->DB_Values();
  std::map<std::string, int> expected;
  // The levels are 20, 45, 70 and 95, so that heroes differ in what they may wear.
  for (int i = 0; i < 4; i++) hero(i % 2 ? "Kai" : "Fara", 20 + 25 * i);
  for (int step = 0; step < 6000; step++) {
    // The list is looked up anew at each step, because a restart may have come in between.
    auto& heroes = data->HeroBagPrefs->HeroPrefs;
    auto any = [&](auto& list) -> auto& { return list[std::size_t(dice.range(0, int(list.size())))]; };
    auto& id = any(rows)->Id;
    auto who = any(heroes);
    auto& slot = *any(who->Equipments);
    // The draw gives 0 to 11: three in twelve gain, five equip, two take off, one wears the best
    // and one leads to the rare cases.
    switch (dice.range(0, 12)) {
      case 0: case 1: case 2:
        gain(id, 2);
        expected[id] += 2;
        break;
      // Slot and piece are drawn apart and often do not match. A refused move must leave the count
      // as it was.
      case 3: case 4: case 5: case 6: case 7: equip(*who, slot, id); break;
      case 8: case 9: unequip(slot); break;
      case 10: equipBest(*who); break;
      case 11:
        if (dice.range(0, 20) == 0) {
          // The gear has to come off before the hero is removed, or it would leave the bag with
          // him and the count would fall short. A new hero then takes his place.
          takeOffAll(*who);
          data->HeroBagPrefs->Remove(who);
          hero();
        } else if (dice.range(0, 40) == 0) {
          data->Save();
          restart();
        }
    }
  }
  std::map<std::string, int> found;
  for (auto& stack : data->EquipmentsPrefs->Equipments) found[stack->Id] += stack->StackCount;
  for (auto& who : data->HeroBagPrefs->HeroPrefs)
    for (auto& slot : who->Equipments)
      if (!slot->IsEmpty()) found[slot->ItemId]++;
  // Comparing whole maps also catches an item that turns up without ever having been gained.
  EXPECT_EQ(found, expected);
}
