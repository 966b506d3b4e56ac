// Heroes who leave the bag: fused, extracted or reset. Their gear comes back, and nobody is lost or doubled.
#include "game/collection/fusion.h"
#include "game/collection/equipping.h"
#include "game/collection/extraction.h"
#include "game/collection/hero_reset.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/ui/routes.h"
#include "tests/home/home.h"

using namespace Game;
using HeroRecord = std::shared_ptr<PrefsV1::HeroPrefs>;

// Checks who may be used up in a fusion, then plays fusion, extraction and reset through the pages
// of the heroes window. The later tests add heroes to the bag, dress them and put them in the
// team, then open a tab and touch cards as a player would. Afterwards they count the bag, the
// stored weapons and the currencies, and look whether the team slot was freed. Buttons that spend
// something are pressed twice in a row, since the second press must not act again.
TEST(Fusion, TakesWhoFits) {
  struct Case {
    const char *name, *element;
    RarityType rarity;
    int level;
    bool fits;
  };
  auto hero = [](int id, const Case& c) {
    PrefsV1::HeroPrefs made{id, c.name, c.element, c.level, c.rarity};
    return made;
  };
  using enum RarityType;
  struct Table {
    Case main;
    int places;
    std::vector<Case> others;
  };
  // Among the Fire heroes, Normal and Epic ask for the same name, while Magic and Rare also take
  // another hero of the same element. Luci, who is Primitive, takes a Metal hero at Epic from
  // level 60 and at Rare from level 80, so 59 and 79 are refused. A Legendary hero has no places
  // and takes nobody.
  for (auto& table : std::vector<Table>{
           {{"Fara", "Fire", Normal, 1},
            3,
            {{"Fara", "Fire", Normal, 1, true}, {"Frank", "Fire", Normal, 1, false}, {"Fara", "Fire", Magic, 1, false}}},
           {{"Fara", "Fire", Magic, 1}, 3, {{"Frank", "Fire", Magic, 1, true}, {"Kado", "Metal", Magic, 1, false}}},
           {{"Fara", "Fire", Epic, 1}, 2, {{"Fara", "Fire", Epic, 1, true}, {"Frank", "Fire", Epic, 1, false}}},
           {{"Fara", "Fire", Rare, 1}, 2, {{"Frank", "Fire", Rare, 1, true}, {"Kado", "Metal", Rare, 1, false}}},
           {{"Kai", "Primitive", Normal, 1},
            3,
            {{"Kai", "Primitive", Normal, 1, true}, {"Luci", "Primitive", Normal, 1, false}}},
           {{"Luci", "Primitive", Epic, 1},
            2,
            {{"Kado", "Metal", Epic, 59, false}, {"Kado", "Metal", Epic, 60, true}, {"Kado", "Metal", Magic, 90, false}}},
           {{"Luci", "Primitive", Rare, 1}, 2, {{"Kado", "Metal", Rare, 79, false}, {"Kado", "Metal", Rare, 80, true}}},
           {{"Fara", "Fire", Legendary, 1}, 0, {{"Fara", "Fire", Legendary, 1, false}}}}) {
    // The main hero has id 1 and the others id 2, so a twin of the same name, rarity and level is
    // still someone else.
    auto main = hero(1, table.main);
    EXPECT_EQ(fusionPlaces(main), table.places);
    for (auto& other : table.others)
      EXPECT_EQ(fusionFits(main, hero(2, other)), other.fits) << table.main.name << " " << other.name << " " << other.level;
    // Nobody can be used up in his own fusion.
    EXPECT_FALSE(fusionFits(main, main));
  }
}

struct Leaving : Home {
  // Set by open, which has to run before touch or any use of a page.
  HeroesWindowController* shown = nullptr;
  HeroRecord add(std::string_view name, RarityType rarity, int level = 1) {
    auto hero = data().GenerateHeroPrefs(name, level, rarity);
    data().HeroBagPrefs->Add(hero);
    return hero;
  }
  // Writes the weapon into the slot without taking it from storage. Each dressed hero therefore
  // adds one stored weapon when he leaves, which is what weapons() counts.
  void wear(PrefsV1::HeroPrefs& hero) {
    auto slot = hero.Get(EquipmentType::Weapon);
    slot->IsLocked = false;
    slot->ItemId = "Weapon_1_1";
  }
  void join(const PrefsV1::HeroPrefs& hero) {
    // The first slot of the team is the one that isTeamFree looks at.
    auto& slot = data().SelectHeroPrefs->SlotHeroPrefs.at(0);
    slot.HeroId = hero.Id;
    slot.HeroName = hero.Name;
  }
  int weapons() {
    auto stack = data().EquipmentsPrefs->Get("Weapon_1_1");
    return stack ? stack->StackCount : 0;
  }
  bool isTeamFree() { return data().SelectHeroPrefs->SlotHeroPrefs.at(0).IsEmpty(); }
  void open(int tab) {
    signal<BotPanelSignal>().dispatch(ScreenIds::HERO_WINDOW);
    shown = &opened<HeroesWindowController>();
    shown->SetCurrentTab(tab, false);
    wait(0.1f);
  }
  void touch(const HeroRecord& hero) {  // its card in the list
    UIHeroCardItem* found = nullptr;
    // Only rows that are visible at the moment are searched, so a hero further down the list would
    // not be found.
    shown->_inventoryPanel->ownedPanel->_listViewInventory->eachVisible([&](Node& row, std::size_t) {
      if (auto& card = row.need<UIHeroCardItem>(); card.HeroPrefs() == hero) found = &card;
    });
    ASSERT_TRUE(found) << hero->Name;
    found->OnClick();
    wait(0.1f);
  }
  int bag() { return data().HeroBagPrefs->Count(); }
};

TEST_F(Leaving, FusionBringsOneWithItsGearInStorage) {
  auto main = add("Fara", RarityType::Normal, 7);
  HeroList others{add("Fara", RarityType::Normal), add("Fara", RarityType::Normal), add("Fara", RarityType::Normal)};
  auto stranger = add("Oro", RarityType::Normal);
  wear(*main);
  wear(*others[1]);
  join(*main);
  int before = bag();
  open(Global::TabHeroFusionIndex);
  auto& page = *shown->pageOf(Global::TabHeroFusionIndex)->get<HeroesFusionPanelController>();
  touch(main);
  touch(stranger);  // locked
  touch(others[0]);
  touch(others[1]);
  // Two of the three places are filled, so the page asks for more heroes and opens no popup.
  page.ButtonFusion();
  EXPECT_EQ(toast(), translate("Notification/add_fusion_heroes"));
  // A second touch takes a chosen hero out again, and a third puts him back.
  touch(others[0]);  // out and in again
  EXPECT_FALSE(others[0]->IsSelected);
  touch(others[0]);
  touch(others[2]);
  page.ButtonFusion();
  auto& popup = opened<HeroesFusionDetailPopupController>();
  EXPECT_EQ(bag(), before) << "nothing happens before the answer";
  popup.ButtonFusion();
  popup.ButtonFusion();
  // Four heroes go and one comes.
  EXPECT_EQ(bag(), before - 3);
  auto raised = data().HeroBagPrefs->HeroPrefs.back();
  EXPECT_EQ(raised->Name, "Fara");
  EXPECT_EQ(raised->RarityType, RarityType::Magic);
  // The raised hero keeps the level of the main one, not the level 1 of the others.
  EXPECT_EQ(raised->Level, 7);
  // Both worn weapons return, the main hero's as well as that of the one used up.
  EXPECT_EQ(weapons(), 2);
  EXPECT_TRUE(isTeamFree());
  back();  // in the middle of it
  wait(0.5f);
  EXPECT_EQ(window(), "Summon_Reward_Popup") << "the new hero is shown all the same";
  // The records still exist because this test holds them, but they are no longer in the bag, and
  // fuse has to notice that.
  EXPECT_FALSE(fuse(main, others)) << "they are gone";
}

TEST_F(Leaving, PrimitiveHeroesFindTheirCompanyWhicheverTabIsOpen) {
  // Oro has level 60, the lowest at which an Epic Primitive hero accepts company other than his
  // own name.
  auto main = add("Luci", RarityType::Epic), other = add("Oro", RarityType::Epic, 60);
  open(Global::TabHeroFusionIndex);
  shown->_inventoryPanel->ownedPanel->_uiTabView->SetIndex(6);  // of Primitive heroes
  wait(0.1f);
  touch(main);
  touch(other);
  EXPECT_TRUE(other->IsSelected);
}

TEST_F(Leaving, ExtractionTakesTwentyEvenTheLast) {
  while (bag() < 22) wear(*add("Oro", RarityType::Normal));
  // The second hero is in the team and is among the twenty below, so the extraction has to free
  // his slot.
  join(*data().HeroBagPrefs->HeroPrefs[1]);
  int dust = owned(EnumCurrency::Spirit_Dust), each = tables().DB_Heroes_Extract->Get(RarityType::Normal);
  open(Global::TabHeroExtractIndex);
  auto& page = *shown->pageOf(Global::TabHeroExtractIndex)->get<HeroesExtractPanelController>();
  // This is a copy of the list, as the bag's own shrinks with the extraction while the test still
  // goes through the heroes.
  auto heroes = data().HeroBagPrefs->HeroPrefs;
  for (std::size_t i = 1; i <= 20; i++) EXPECT_TRUE(page.AddCardMaterial(heroes[i]));
  // Twenty is the limit of one extraction, so the next hero is refused although he is still in the
  // bag.
  EXPECT_FALSE(page.AddCardMaterial(heroes[21]));
  page.ButtonExtract();
  page.ButtonExtract();
  EXPECT_EQ(bag(), 2);
  // The dust is counted for exactly twenty heroes: a second press that paid again would show here.
  EXPECT_EQ(owned(EnumCurrency::Spirit_Dust), dust + 20 * each);
  EXPECT_EQ(weapons(), 20);
  EXPECT_TRUE(isTeamFree());
  wait(0.5f);
  screens().closeWindow("Reward_Popup", false);
  // Of the 22 heroes in the copy, only the two that are still in the bag are added.
  for (auto& hero : heroes)
    if (data().HeroBagPrefs->GetHeroPrefs(hero->Id)) page.AddCardMaterial(hero);
  page.ButtonExtract();
  EXPECT_EQ(bag(), 0);
  screens().closeAllWindows(false);
  // With an empty bag there is no team at all, and the level selection must open nevertheless.
  signal<LevelSelectWindowSignal>().dispatch({GameModeType::Adventure, 0});
  wait(0.5f);
  EXPECT_EQ(window(), "Level_Select_Window") << "the bow is enough to go on";
}

TEST_F(Leaving, ResetGivesBackWhatWasSpent) {
  // Adds up the dust among the costs of the awakening at this level, leaving out other currencies.
  auto dustAt = [](int level) {
    int dust = 0;
    for (auto& line : *tables().DB_Heroes->GetAwakenCost(level))
      if (line.Tag == EnumCurrency::Spirit_Dust) dust += line.Amount;
    return dust;
  };
  EXPECT_EQ(goldRefund(1), 0);
  EXPECT_EQ(goldRefund(2), 168);
  EXPECT_EQ(spiritDustRefund(10), 0);
  EXPECT_EQ(spiritDustRefund(11), dustAt(11));
  // A hero of level 25 has passed the awakenings at 11 and 21, so both come back. At level 10 none
  // has been paid yet.
  EXPECT_EQ(spiritDustRefund(25), dustAt(11) + dustAt(21));

  auto hero = add("Fara", RarityType::Magic, 25);
  wear(*hero);
  join(*hero);
  int before = bag(), gold = owned(EnumCurrency::Gold);
  auto* price = tables().DB_Heroes_Reset->Get(RarityType::Magic);
  // One gem short of the price, the reset must leave the hero in the bag.
  own(EnumCurrency::Gem, price->CurrencyValue - 1);
  open(Global::TabHeroResetIndex);
  auto& page = *shown->pageOf(Global::TabHeroResetIndex)->get<HeroesResetPanelController>();
  touch(hero);
  page.ButtonReset();
  EXPECT_EQ(data().HeroBagPrefs->GetHeroPrefs(hero->Id), hero) << "too few gems";
  wait(0.5f);
  EXPECT_EQ(window(), "Not_Enough_Popup");
  back();
  own(EnumCurrency::Gem, price->CurrencyValue);
  page.ButtonReset();
  page.ButtonReset();
  EXPECT_EQ(owned(EnumCurrency::Gem), 0);
  // The hero is replaced and not changed: the bag has the same size, but the old id is gone and a
  // new record of level 1 stands at its end.
  EXPECT_EQ(bag(), before);
  EXPECT_FALSE(data().HeroBagPrefs->GetHeroPrefs(hero->Id));
  auto again = data().HeroBagPrefs->HeroPrefs.back();
  EXPECT_EQ(again->Name + std::to_string(again->Level) + std::string(wordOf(again->RarityType)), "Fara1Magic");
  EXPECT_EQ(owned(EnumCurrency::Gold), gold + goldRefund(25));
  EXPECT_EQ(weapons(), 1);
  EXPECT_TRUE(isTeamFree());
}
