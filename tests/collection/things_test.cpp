// Gear moves between storage and heroes: no piece is ever lost or doubled.
#include "engine/globals/random.h"
#include "engine/text/translate.h"
#include "game/collection/equipping.h"
#include "game/collection/hero_bag.h"
#include "game/collection/smithy.h"
#include "game/collection/storage.h"
#include "game/save/player_limits.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/hero_talent_prefs.h"
#include "game/save/rewards.h"
#include "game/tables/dataconnector.h"
#include "tests/save/save_fixture.h"

using namespace Game;
using PrefsV1::HeroPrefs;

// Checks the rules of storage, smithy and fragments directly on the save, without windows. Pieces
// enter as rewards, move between stacks and hero slots through equip, unequip, equipBest, sellGear
// and forge, and are counted again afterwards. The tests need start() first, because the helpers
// work on the save it sets up. Heroes are made at a high level with open slots, so that a refusal
// in a test comes from what that test has changed.
struct Gear : Save {
  std::shared_ptr<HeroPrefs> hero(std::string_view name = "Kai", int level = 100) {
    auto made = data->GenerateHeroPrefs(name, level, RarityType::Legendary);
    data->HeroBagPrefs->Add(made);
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
  // No stack and an empty one both count as zero.
  int stored(std::string_view id) {
    auto stack = data->EquipmentsPrefs->Get(id);
    return stack ? stack->StackCount : 0;
  }
  static PrefsV1::EquipmentSlotPrefs& slotOf(HeroPrefs& hero, EquipmentType type) { return *hero.Get(type); }
};

// Goes through the refusals one by one: level too low, wrong kind of slot, no piece left, slot
// empty, slot closed. Between them, a change puts the worn piece back as it takes the new one.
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
  EXPECT_TRUE(equip(*kai, weapon, "Weapon_1_2"));
  EXPECT_FALSE(equip(*kai, weapon, "Weapon_1_2")) << "a second tap: the last piece is worn";
  EXPECT_EQ(weapon.ItemId, "Weapon_1_2");
  // Both are in storage again: one was worn and came back when the better weapon took its place.
  EXPECT_EQ(stored("Weapon_1_1"), 2);
  EXPECT_TRUE(unequip(weapon));
  EXPECT_FALSE(unequip(weapon));
  EXPECT_EQ(stored("Weapon_1_2"), 1);
  weapon.IsLocked = true;
  EXPECT_FALSE(equip(*kai, weapon, "Weapon_1_1"));
  EXPECT_EQ(equipBest(*kai).size(), 1u) << "the ring alone: nothing goes into a closed slot";
}

TEST_F(Gear, IsSavedByItself) {
  start();
  gain("Weapon_1_1");
  // Nobody calls Save here. Within these frames the game has to write the document itself.
  for (int i = 0; i < 90; i++) run->frame();
  EXPECT_NE(document().find("Weapon_1_1"), std::string::npos);
}
TEST_F(Gear, AndAllElseIsSavedAMomentLater) {
  start();
  auto kai = hero();
  auto& weapon = slotOf(*kai, EquipmentType::Weapon);
  // The order matters: the weapon must be gained before it is put on and worn before it is taken
  // off, and the hero goes last because earlier entries use his slot.
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"a reward", [&] { gain("Weapon_1_1"); }},
      {"gear put on", [&] { equip(*kai, weapon, "Weapon_1_1"); }},
      {"gear taken off", [&] { unequip(weapon); }},
      {"money", [&] { data->SetCurrency(EnumCurrency::Gold, 5); }},
      {"fragments", [&] { data->SetFragment("Fara", RarityType::Rare, 5); }},
      {"a hero gone", [&] { dismiss({kai}); }},
  };
  for (auto& [what, change] : changes) {
    // Lets the save of the change before finish, so that a difference later belongs to this
    // change.
    for (int i = 0; i < 90; i++) run->frame();
    std::string before = document();
    change();
    for (int i = 0; i < 90; i++) run->frame();
    EXPECT_NE(document(), before) << what;
  }
}

// A slot opens when its stage is won; a stage that is merely open does not do. Once opened it
// stays so, even if the stage is locked again.
TEST_F(Gear, SlotsOpenWithTheirStage) {
  start();
  auto kai = hero();
  auto& weapon = slotOf(*kai, EquipmentType::Weapon);
  weapon.IsLocked = true;
  auto& rule = *tables().DB_Equipment->Get(EquipmentType::Weapon);
  auto& stage = data->AdventurePrefs->GetStage(rule.DifficultyRequire, rule.StageRequire);
  stage.Status = StageOpen;
  EXPECT_FALSE(openSlot(weapon));
  stage.Status = StageWon;
  EXPECT_TRUE(openSlot(weapon));
  stage.Status = StageLocked;
  EXPECT_TRUE(openSlot(weapon)) << "for good";
}

TEST_F(Gear, SetsCountFromTwoPiecesOn) {
  start();
  auto kai = hero();
  // Four pieces for four different slots, all of set "1".
  const char* pieces[] = {"Weapon_1_1", "Armor_1_1", "Gloves_1_3", "Ring_1_1"};
  auto& set = *tables().DB_Set_Item->Get("1");
  std::size_t ofPieces = 0;
  for (int worn = 1; worn <= 4; worn++) {
    auto& row = *tables().DB_Items->Get(pieces[worn - 1]);
    // Written straight into the slot, past storage and level, since only the counting matters
    // here.
    slotOf(*kai, row.EquipmentType).ItemId = row.Id;
    ofPieces += row.StatModifierModels.size();
    auto changes = gearChanges(*kai);
    EXPECT_EQ(wornOfSet(*kai, "1"), worn);
    // The pieces' own changes come first, then one for each step of the set from the second piece
    // on. Three worn pieces add two, and the last is entry 1 of the set's list.
    ASSERT_EQ(changes.size(), ofPieces + std::size_t(worn - 1));
    if (worn > 1) EXPECT_EQ(changes.back(), &set.statModifierModels[std::size_t(worn - 2)]);
  }
}

// The order of gaining is part of the test: Weapon_2_3 comes before the piece that equals it and
// must win. A second call has to leave an equal piece where it is, or each tap would swap the two.
TEST_F(Gear, BestIsWhatAsksForTheHighestLevel) {
  start();
  auto kai = hero("Kai", 30);
  auto& weapon = slotOf(*kai, EquipmentType::Weapon);
  gain("Weapon_1_1");
  equip(*kai, weapon, "Weapon_1_1");
  for (auto* piece : {"Weapon_4_1", "Weapon_2_3", "Weapon_1_3", "Weapon_1_2", "Weapon_1_4"}) gain(piece);
  EXPECT_EQ(equipBest(*kai).size(), 1u);
  EXPECT_EQ(weapon.ItemId, "Weapon_2_3") << "the first of two equal ones; the best is for level 50";
  EXPECT_TRUE(equipBest(*kai).empty()) << "an equal one is no better";
}

TEST_F(Gear, ShowsWhatItDoes) {
  start();
  // The words are compared with English text.
  setLanguage("English");
  auto kai = hero();
  float before = heroNumbers(*kai).damage;
  gain("Weapon_1_1");
  equipBest(*kai);
  EXPECT_FLOAT_EQ(heroNumbers(*kai).damage, before * 1.088f);
  auto lines = gearWords("Weapon_1_1", true);
  ASSERT_EQ(lines.size(), 1u);
  EXPECT_NE(lines[0].find("+8.8% Damage"), std::string::npos) << lines[0];
  // The same piece told as a loss, as when it is taken off: the sign turns, the number stays.
  EXPECT_NE(gearWords("Weapon_1_1", false)[0].find("-8.8% Damage"), std::string::npos);

  before = heroNumbers(*kai).damage;
  player().HeroTalentPrefs->GetElementalSkillPrefs("Primitive", 0)->Level = 10;
  // The talent multiplies what the weapon has already raised: 1.088 * 1.12 = 1.21856 times the
  // bare hero, not 1.208 as the sum of both would give.
  EXPECT_FLOAT_EQ(heroNumbers(*kai).damage, before * 1.12f) << "on top of the weapon";
}

// Thousands of random moves and some restarts: owned + worn = gained - sold - used.
TEST_F(Gear, IsNeverLostNorDoubled) {
  start();
  // Its own dice with a fixed seed, so a failure comes back at the same step.
  Random dice(5);
  auto rows = tables().DB_Items->DB_Values();
  auto recipes = tables().DB_Smithy->DB_Values();
  // The ledger: what should exist of each piece, worn or stored. Putting on and taking off do not
  // touch it, as they merely move pieces.
  std::map<std::string, int> expected;
  std::int64_t forged = 0, sold = 0;
  for (int i = 0; i < 4; i++) hero(i % 2 ? "Kai" : "Fara", 20 + 25 * i);
  for (int step = 0; step < 8000; step++) {
    // Fetched anew at each step because a restart may have come between.
    auto& heroes = data->HeroBagPrefs->HeroPrefs;
    auto any = [&](auto& list) -> auto& { return list[std::size_t(dice.range(0, int(list.size())))]; };
    auto& id = any(rows)->Id;
    // A copy of the shared pointer, which keeps the hero alive when he is removed from the bag
    // below.
    auto who = any(heroes);
    auto& slot = *any(who->Equipments);
    int amount = dice.range(0, 4);
    // The cases are weights as well: three of fourteen gain, four put on, and number thirteen does
    // something rare.
    switch (dice.range(0, 14)) {
      case 0:
      case 1:
      case 2:
        gain(id, 2);
        expected[id] += 2;
        break;
      case 3:
      case 4:
      case 5:
      // Most of these are refused for level, kind or lack of pieces. The ledger must hold for
      // refusals too.
      case 6: equip(*who, slot, id); break;
      case 7:
      case 8: unequip(slot); break;
      case 9: equipBest(*who); break;
      case 10:
        if (sellGear(id, amount)) expected[id] -= amount, sold += amount;
        break;
      case 11:
      case 12: {
        auto& recipe = *any(recipes);
        // Gold is supplied before each try, to let the pieces decide more often than the purse.
        data->SetCurrency(EnumCurrency::Gold, 5000);
        if (!forge(recipe, amount)) break;
        forged += amount;
        expected[recipe.ItemId] += amount;
        // A recipe asks for gold as well; that line has no piece and stays out of the ledger.
        for (auto& line : recipe.Materials)
          if (line->CurrencyTag == EnumCurrency::Equipment) expected[line->ToEquipment()->ItemId] -= line->Amount * amount;
        break;
      }
      case 13:
        if (dice.range(0, 20) == 0) {
          // The gear goes back to storage before the hero leaves, otherwise it would vanish with
          // him. A new hero then keeps their number at four.
          takeOffAll(*who);
          data->HeroBagPrefs->Remove(who);
          hero();
        } else if (dice.range(0, 40) == 0) {
          // Saved first, so that the restart brings back the state the ledger describes.
          data->Save();
          restart();
        }
    }
  }
  // Counts both places where a piece can be: the stacks in storage and the slots of the heroes.
  std::map<std::string, int> found;
  for (auto& stack : data->EquipmentsPrefs->Equipments) found[stack->Id] += stack->StackCount;
  for (auto& who : data->HeroBagPrefs->HeroPrefs)
    for (auto& slot : who->Equipments)
      if (!slot->IsEmpty()) found[slot->ItemId]++;
  // Pieces that are all gone stand in the ledger as zero but are not found at all, so the zeros go
  // before the maps are compared. An empty stack left in storage would show up here as a
  // difference.
  std::erase_if(expected, [](auto& entry) { return entry.second == 0; });
  EXPECT_EQ(found, expected);
  // Guards the test itself: a sum that is right because nothing was forged or sold would prove
  // little.
  EXPECT_GT(forged, 20);
  EXPECT_GT(sold, 100);
}

TEST_F(Gear, IsForgedForWhatTheRecipeAsks) {  // 3 axes and 600 gold
  start();
  auto& recipe = *tables().DB_Smithy->Get("Weapon_1_2");
  gain("Weapon_1_1", 7);
  data->SetCurrency(EnumCurrency::Gold, 1500, true);
  // Three would take 9 axes and 1800 gold, and both are short. The answer names the pieces first.
  EXPECT_EQ(lackingFor(recipe, 3), Lacking::Pieces);
  EXPECT_FALSE(forge(recipe, 3));
  EXPECT_FALSE(forge(recipe, 0));
  ASSERT_TRUE(forge(recipe, 2));
  // Two forged: 7 - 6 = 1 axe and 1500 - 1200 = 300 gold.
  EXPECT_EQ(stored("Weapon_1_1"), 1);
  EXPECT_EQ(stored("Weapon_1_2"), 2);
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gold), 300);
  gain("Weapon_1_1", 2);
  // Now there are three axes, enough for one, but 300 gold is half the price.
  EXPECT_EQ(lackingFor(recipe, 1), Lacking::Money);
}

// ---- The rest of the storage.
TEST_F(Gear, BoxesHoldWhatTheyPromise) {
  start();
  // The least and the most that a single box may hold.
  struct {
    EnumCurrency box;
    int least, most;
  } all[] = {{EnumCurrency::Normal_Elemental_Box, 1, 5},
             {EnumCurrency::Rare_Elemental_Box, 10, 20},
             {EnumCurrency::Legendary_Elemental_Box, 50, 100},
             {EnumCurrency::Prophecy_Box, 1, 3}};
  for (auto& [box, least, most] : all) {
    // 61 boxes are opened as 1 + 20 + 20 + 20. Asking for 62 must fail and take none, or the last
    // handful would come up short.
    data->SetCurrency(box, 61, true);
    EXPECT_FALSE(openBoxes(box, 62));
    for (int count : {1, 20, 20, 20}) {
      int things = 0;
      auto found = openBoxes(box, count);
      ASSERT_TRUE(found);
      for (auto& line : found->Rewards) things += line->Amount;
      EXPECT_GE(things, count * least);
      EXPECT_LE(things, count * most);
      // Boxes opened together hold equal amounts, so the sum divides by their count: 20 boxes of 3
      // make 60. Prophecy boxes differ among themselves.
      if (box != EnumCurrency::Prophecy_Box) EXPECT_EQ(things % count, 0) << "each holds as much as the others";
    }
    EXPECT_EQ(data->GetCurrencyValue(box), 0);
  }
  // Gold is no box, and asking for it gives nothing.
  EXPECT_FALSE(openBoxes(EnumCurrency::Gold, 1));
}
// One hundred shards make a crystal: 199 give one and leave 99, one too few for another.
TEST_F(Gear, ShardsBecomeCrystals) {
  start();
  data->SetCurrency(EnumCurrency::Platinum_Crystal_Shard, 199, true);
  EXPECT_TRUE(combineShards(EnumCurrency::Platinum_Crystal_Shard));
  EXPECT_FALSE(combineShards(EnumCurrency::Platinum_Crystal_Shard));
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Platinum_Crystal_Shard), 99);
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Platinum_Crystal), 1);
}
TEST_F(Gear, FiftyFragmentsBecomeAHero) {
  start();
  // "becomes" is the rarity of the hero who comes. It matches the fragments in two rows, but a
  // Legendary Special stack brings an Epic one.
  struct {
    const char* stack;
    RarityType rarity, becomes;
  } all[] = {{"Fara", RarityType::Magic, RarityType::Magic},
             {"Empty", RarityType::Legendary, RarityType::Legendary},
             {"Special", RarityType::Legendary, RarityType::Epic}};
  for (auto& [name, rarity, becomes] : all) {
    data->SetFragment(name, rarity, 49, true);
    auto stack = data->GetFragment(name, rarity);
    EXPECT_FALSE(summonFromFragments(*stack));
    // From 49 to 50, the border between refusal and hero.
    stack->Quantity = 50;
    auto hero = summonFromFragments(*stack);
    ASSERT_TRUE(hero) << name;
    EXPECT_EQ(hero->RarityType, becomes);
    // The hero handed back is the very one in the bag, not a copy.
    EXPECT_EQ(data->HeroBagPrefs->GetHeroPrefs(hero->Id), hero);
    EXPECT_EQ(stack->Quantity, 0);
  }
  auto stack = data->GetFragment("Fara", RarityType::Magic);
  // Enough fragments again, so a full bag is the one reason left to refuse, and the refusal must
  // not use them up.
  stack->Quantity = 50;
  while (data->HeroBagPrefs->Count() < Global::MaxHeroInventorySlot()) hero();
  EXPECT_FALSE(summonFromFragments(*stack)) << "no bed is free";
  EXPECT_EQ(stack->Quantity, 50);
}
