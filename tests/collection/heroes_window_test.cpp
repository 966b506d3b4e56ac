// The heroes' window, by touches on its real templates.
#include "game/collection/heroes_window.h"
#include "game/collection/equipping.h"
#include "game/collection/hero_talents_window.h"
#include "game/save/player_limits.h"
#include "game/save/rewards.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_items.h"
#include "game/ui/routes.h"
#include "tests/home/home.h"

namespace {

// Drives the hero list, its side panels and the talent page of a running game through signals,
// button methods and taps on the screen, then compares records, purse and labels. A test puts
// heroes into the bag, opens the window by its signal, chooses a card and presses. The heroes are
// shared pointers, so the outcome can be read from the pointer that was put into the bag. Purse,
// bag and open windows stay as the last step left them, which is why the tests set or clear what
// they count on.
struct HeroesWindow : Home {
  std::shared_ptr<PrefsV1::HeroPrefs> hero(std::string_view name, int level = 1, RarityType rarity = RarityType::Normal) {
    auto made = data().GenerateHeroPrefs(name, level, rarity);
    data().HeroBagPrefs->Add(made);
    return made;
  }
  // The window is reached by its route name, as from the bottom panel, so the route is tested
  // along with it.
  HeroesWindowController& openHeroes() {
    signal<BotPanelSignal>().dispatch("Hero_Window");
    return opened<HeroesWindowController>();
  }
  static HeroesOwnedPanelController& list(HeroesWindowController& window) { return *window._inventoryPanel->ownedPanel; }
  // Picks by Id, since many heroes may share one name. A card must be in view to be found: a hero
  // further down the list has none, and the choice fails.
  void choose(HeroesWindowController& window, const PrefsV1::HeroPrefs& wanted) {
    UIHeroCardItem* found = nullptr;
    list(window)._listViewInventory->eachVisible([&](Node& row, std::size_t) {
      if (auto* card = row.get<UIHeroCardItem>(); card->HeroPrefs()->Id == wanted.Id) found = card;
    });
    // A failed ASSERT leaves this helper but not the test that called it. It stands before the
    // click so that a missing card is reported instead of a null pointer being used.
    ASSERT_TRUE(found) << wanted.Name << " is not in view";
    found->OnClick();
  }
};

TEST_F(HeroesWindow, ListsTheStrongestFirstAndFiltersByElement) {
  // A new game already has heroes of its own, and the lists below are compared word for word.
  data().HeroBagPrefs->HeroPrefs.clear();
  hero("Fara", 50, RarityType::Epic);
  hero("Kai", 10, RarityType::Rare);
  hero("Tifani", 10, RarityType::Rare);
  hero("Helena", 12, RarityType::Rare);
  auto& window = openHeroes();
  // Reads the list anew at each call and puts a space after each name, hence the space at the end
  // of the expected texts.
  auto names = [&] {
    std::string all;
    for (auto& one : list(window).entries()) all += one->Name + " ";
    return all;
  };
  EXPECT_EQ(names(), "Helena Tifani Kai Fara ");
  EXPECT_EQ(window._tmpTip->text, translate("Hero_Window/select_hero"));
  // Tab 1 keeps two of the four heroes. The footer then counts those two, not the whole bag,
  // against the limit of the bag.
  list(window)._uiTabView->SetIndex(1);
  EXPECT_EQ(names(), "Tifani Fara ");
  EXPECT_EQ(list(window)._tmpFooterQuantity->text, "2/" + std::to_string(Global::MaxHeroInventorySlot()));
  // None of the four belongs to tab 4, so the note for an empty list has to appear. This tab stays
  // chosen when the window closes, which makes the next visit a real test of the reset.
  list(window)._uiTabView->SetIndex(4);
  EXPECT_TRUE(list(window).emptyNote->active());
  screens().closeCurrentWindow(false);
  openHeroes();
  EXPECT_EQ(names(), "Helena Tifani Kai Fara ") << "each visit begins with all";
}

// A hero who joins the bag while something lies over the window must be in the list once that is
// closed, whether the window was hidden or merely covered.
TEST_F(HeroesWindow, WhoeverIsBoughtMeanwhileIsThere) {
  auto& window = openHeroes();
  for (auto* above : {"Shop_Window", "Super_Sale_Popup"}) {  // the one hides the heroes, the other lies over them
    signal<BotPanelSignal>().dispatch(above);
    wait(1);
    auto bought = hero("Tifani", 1, RarityType::Epic);
    screens().closeCurrentWindow();
    wait(1);
    // The local variable hides the fixture's method of the same name, so the method needs "this".
    ASSERT_EQ(this->window(), "Hero_Window");
    // Compares pointers, so the Tifani of the first turn does not count in the second. Exactly one
    // rules out both a list that was not refreshed and one that took the hero twice.
    EXPECT_EQ(std::ranges::count(list(window).entries(), bought), 1) << above;
  }
}

// Cards are reused while the list scrolls. That keeps their number small, but whatever a card
// shows, the mark of the choice included, must be set again for the hero it now stands for.
TEST_F(HeroesWindow, ThreeHundredHeroesNeedOnlyTheCardsInView) {
  for (int i = 0; i < 300; i++) hero("Kai", 1 + i % 20);
  auto& window = openHeroes();
  auto& tiles = *list(window)._listViewInventory;
  // Taken before any scrolling, as the measure for later: scrolling to the far end may not create
  // more cards than the first view had.
  std::size_t cards = tiles.itemList->childCount();
  EXPECT_LT(cards, 45u);
  auto chosen = list(window).entries().front();
  choose(window, *chosen);
  tiles.scrollToEntry(299, 0);
  wait(0.1f);
  EXPECT_LE(tiles.itemList->childCount(), cards);
  // The chosen hero is at the top and out of view here. A mark still visible would have travelled
  // along with a reused card.
  tiles.eachVisible([](Node& row, std::size_t) { EXPECT_FALSE(row.need<UIHeroCardItem>()._focus->activeSelf()); });
  tiles.scrollToStart();
  wait(0.1f);
  EXPECT_TRUE(list(window).firstCard()->_focus->activeSelf()) << "the mark is the hero's, not the card's";
}

// Follows one hero from level 8 through two plain steps, an awakening and the highest level, and
// checks after each what was paid.
TEST_F(HeroesWindow, EachTapPaysForTheLevelThatItBrings) {
  auto kai = hero("Kai", 8);
  auto& window = openHeroes();
  choose(window, *kai);
  // The price is looked up by the level that is reached, not by the one the hero leaves: going
  // from 8 to 9 costs gold(9).
  auto gold = [](int level) { return tables().DB_Heroes->GetUpCost(level)->Cost; };
  // Enough for levels 9 and 10 with exactly 100000 left over. Paying by the wrong row of the
  // table, or paying twice, would show in the remainder.
  own(EnumCurrency::Gold, gold(9) + gold(10) + 100000);
  own(EnumCurrency::Spirit_Dust, 1000);
  auto& up = *window._upgradePanel;
  // Five taps, 0.15 seconds apart: two bring levels 9 and 10, the other three meet the awakening
  // and must change neither level nor gold.
  for (int taps = 0; taps < 5; taps++, wait(0.15f))
    tap(screenPlace(up.node().need("_upgradeHeroButton")));  // the next is an awakening
  EXPECT_EQ(kai->Level, 10);
  EXPECT_EQ(owned(EnumCurrency::Gold), 100000);
  // Card and side panel have to follow the record without the hero being chosen again.
  EXPECT_EQ(list(window).firstCard()->level->text, "10");
  EXPECT_EQ(window._viewPanel->_tmpDamage->text, heroNumberText(heroNumbers(*kai).damage));

  // After this pause the awakening may be pressed; the quick taps before it did not count.
  wait(0.5f);
  auto cost = heroLevelCost(11);
  EXPECT_GE(cost.at(0).Amount, gold(10)) << "an awakening is no bargain";
  // Plenty of one thing and nothing of the other: the price has several lines, and a payment that
  // took them one by one would have taken the gold before it missed the dust.
  own(EnumCurrency::Gold, 1000000);
  own(EnumCurrency::Spirit_Dust, 0);
  up.ButtonUpgrade();
  wait(0.5f);
  EXPECT_EQ(window.screenId(), "Hero_Window");
  EXPECT_EQ(this->window(), "Not_Enough_Popup") << "no dust";
  EXPECT_EQ(owned(EnumCurrency::Gold), 1000000) << "all or nothing";
  screens().closeCurrentWindow(false);
  // Sets the purse to exactly the price, so that zero in each line afterwards means paid in full
  // and paid once.
  for (auto& line : cost) own(line.Tag, line.Amount);
  up.ButtonUpgrade();
  EXPECT_EQ(kai->Level, 11);
  for (auto& line : cost) EXPECT_EQ(owned(line.Tag), 0);

  // The level is written straight into the record, so the hero is chosen again for the panels to
  // take it up. At 20 this Normal hero can go no further, and the press brings a message instead
  // of a level.
  kai->Level = 20;
  choose(window, *kai);
  up.ButtonUpgrade();
  EXPECT_EQ(kai->Level, 20);
  EXPECT_EQ(toast(), translate("Notification/level_maximum"));
}

// One press of the back key must close the whole window, whether a level-up, a skill or another
// tab was just begun. Each turn opens it again, so something left over from one turn would disturb
// the next.
TEST_F(HeroesWindow, TheBackKeyLeavesInTheMiddleOfAnything) {
  auto kai = hero("Kai", 4);
  own(EnumCurrency::Gold, 100000);
  for (int after = 0; after < 3; after++) {
    auto& window = openHeroes();
    choose(window, *kai);
    if (after == 0) window._upgradePanel->ButtonUpgrade();
    if (after == 1) window._viewPanel->OnClickSkill();
    if (after == 2) window._inventoryPanel->tabView->SetIndex(1);
    back();
    wait(0.5f);
    EXPECT_EQ(this->window(), "");
  }
  // A new visit starts from the beginning: the upgrade tab, no hero chosen and the list in view,
  // although the last visit ended on another tab.
  auto& window = openHeroes();
  EXPECT_EQ(window.CurrentTabIndex(), Global::TabHeroUpgradeIndex);
  EXPECT_FALSE(window._viewPanel->isVisible());
  EXPECT_TRUE(list(window).isVisible());
  // One level from the first turn, 4 to 5. Leaving right after the press neither loses it nor adds
  // another.
  EXPECT_EQ(kai->Level, 5);
}

// Level 15 is just enough for Weapon_1_2, the better of the two pieces in storage.
TEST_F(HeroesWindow, TheBestGearIsOneTapAway) {
  auto kai = hero("Kai", 15);
  for (auto& slot : kai->Equipments) slot->IsLocked = false;
  // The count of stacks below is only right if nothing else lies in storage.
  data().EquipmentsPrefs->Equipments.clear();
  for (auto* id : {"Weapon_1_2", "Weapon_1_1"}) CreditReward(*gearReward(id));
  auto& window = openHeroes();
  choose(window, *kai);
  // A copy of the text, because the label itself changes with the weapon.
  std::string before = window._viewPanel->_tmpDamage->text;
  // A reference into the slot: it shows what is worn at the moment of each check.
  auto& worn = kai->Get(EquipmentType::Weapon)->ItemId;
  // The first tap puts on the better weapon and leaves one stack. The second finds nothing better
  // and must not swap the two.
  for (int taps = 0; taps < 2; taps++) {
    window._viewPanel->OnClickQuickEquipment();
    EXPECT_EQ(worn, "Weapon_1_2");
    EXPECT_EQ(data().EquipmentsPrefs->Count(), 1);
  }
  EXPECT_NE(window._viewPanel->_tmpDamage->text, before);
  // A tap on what is worn leads to taking it off.
  window._viewPanel->_viewEquipmentPanel->GetSlotItem(EquipmentType::Weapon)->OnClick();
  wait(0.5f);
  screen<EquipmentItemDetailPopupController>("Equipment_Item_Detail_Panel").OnClickUnequip();
  EXPECT_EQ(worn, "");
  // Back to the very same text: nothing of the weapon's bonus stays behind once it is off.
  EXPECT_EQ(window._viewPanel->_tmpDamage->text, before);
}

// Once a main hero is laid down for fusion, the list locks those who cannot be joined with him.
TEST_F(HeroesWindow, FusionLocksWhoDoesNotFit) {
  // The first three fields describe the main hero, the next three the candidate, and "fits" tells
  // whether the candidate stays open. The same pair is repeated with one thing changed to find the
  // border: Epic Luci takes an Epic Tifani of level 60 but not one of level 59, and Fara with
  // Tifani passes as Magic and Rare but not as Epic at level 1.
  struct {
    const char* name;
    int level;
    RarityType rarity;
    const char* other;
    int otherLevel;
    RarityType otherRarity;
    bool fits;
  } cases[] = {
      {"Kai", 1, RarityType::Normal, "Kai", 5, RarityType::Normal, true},
      {"Kai", 1, RarityType::Normal, "Helena", 1, RarityType::Normal, false},
      {"Kai", 1, RarityType::Magic, "Helena", 1, RarityType::Magic, false},
      {"Fara", 1, RarityType::Magic, "Tifani", 1, RarityType::Magic, true},
      {"Fara", 1, RarityType::Epic, "Tifani", 1, RarityType::Epic, false},
      {"Fara", 1, RarityType::Rare, "Tifani", 1, RarityType::Rare, true},
      {"Luci", 1, RarityType::Epic, "Tifani", 60, RarityType::Epic, true},
      {"Luci", 1, RarityType::Epic, "Tifani", 59, RarityType::Epic, false},
      {"Luci", 1, RarityType::Rare, "Luci", 79, RarityType::Rare, false},
  };
  auto& window = openHeroes();
  for (auto& c : cases) {
    SCOPED_TRACE(std::string(c.name) + " and " + c.other);
    // Leaves just the two heroes of this case in the bag.
    data().HeroBagPrefs->HeroPrefs.clear();
    auto main = hero(c.name, c.level, c.rarity), other = hero(c.other, c.otherLevel, c.otherRarity);
    // The list has to be on the fusion tab before the filter runs. The filter writes its verdict
    // into the heroes' own IsLocked, which is read below.
    list(window).SetBase(Global::TabHeroFusionIndex);
    list(window).FusionFilterByHeroes(main);
    EXPECT_EQ(other->IsLocked, !c.fits);
    EXPECT_FALSE(main->IsLocked);
  }
}

// First the price by itself, then the window that charges it, then what happens when something is
// short.
TEST_F(HeroesWindow, TalentsCostGoldAndAtEachTenthLevelOrbs) {
  auto& fire = *tables().DB_Heroes_Elemental->Get("Fire");
  auto& talent = fire.Talent_Models.front();
  // The last argument is the level already reached. Level 0 costs gold alone, and nine levels add
  // 1800 to the base price, which is 200 a level on average.
  EXPECT_EQ(talentCost(fire, talent, 0).size(), 1u);
  EXPECT_EQ(talentCost(fire, talent, 0)[0].Amount, talent.BaseCost);
  EXPECT_EQ(talentCost(fire, talent, 9)[0].Amount, talent.BaseCost + 1800);
  // At level 10 a second line asks for orbs. Its amount stands at the level divided by ten: entry
  // 1 for level 10, entry 9 for level 90.
  EXPECT_EQ(talentCost(fire, talent, 10)[1].Amount, fire.PriceOrbs[1]);
  EXPECT_EQ(talentCost(fire, talent, 90)[1].Amount, fire.PriceOrbs[9]);

  signal<BotPanelSignal>().dispatch("Hero_Talent_Window");
  auto& window = opened<HeroesTalentWindowController>();
  // Each element in the save needs its orb in the window, or its talents could not be reached.
  for (auto& element : data().HeroTalentPrefs->ElementalPrefs) {
    auto isIts = [&](auto& orb) { return orb->_elementalName == element.ElementalName; };
    EXPECT_TRUE(std::any_of(window.UIElementalOrbs.begin(), window.UIElementalOrbs.end(), isIts)) << element.ElementalName;
  }
  auto& learned = *data().HeroTalentPrefs->GetElementalSkillPrefs("Fire", 0);
  // Gold for exactly one level. The second click finds the purse empty, so the level stays 1 and
  // the gold does not fall below zero.
  own(EnumCurrency::Gold, talent.BaseCost);
  window.BtnUpgradeSkillClicked();
  window.BtnUpgradeSkillClicked();
  EXPECT_EQ(learned.Level, 1);
  EXPECT_EQ(owned(EnumCurrency::Gold), 0);
  EXPECT_EQ(window.UIElementalSkills[0]->_tmpLevel->text, "1/100");

  own(EnumCurrency::Gold, 1'000'000);
  own(EnumCurrency::Fire_Orb, 1000);
  // Two levels short of the first price in orbs, so that a row of quick taps runs into it.
  learned.Level = 8;
  wait(0.5f);
  screens().closeCurrentWindow(false);  // which tells that gold is short
  wait(0.5f);
  // Eight taps, 0.12 seconds apart: two bring levels 9 and 10, the other six must not spend orbs.
  for (int i = 0; i < 8; i++, wait(0.12f)) tap(screenPlace(window.upgradeButton->node()));  // a quick thumb
  EXPECT_EQ(learned.Level, 10);
  EXPECT_EQ(owned(EnumCurrency::Fire_Orb), 1000) << "their price was not seen yet";
  wait(0.5f);
  // After a pause the same click pays, and it takes the orbs for level 10.
  window.BtnUpgradeSkillClicked();
  EXPECT_EQ(owned(EnumCurrency::Fire_Orb), 1000 - fire.PriceOrbs[1]);
  own(EnumCurrency::Fire_Orb, 0);

  for (auto* element : {"Primitive", "Fire"}) {  // only the orbs are short; no pack holds those of the first
    wait(0.5f);
    // Closes what the click of the turn before may have opened, since the next click is meant for
    // the talent window.
    if (this->window() != "Hero_Talent_Window") screens().closeCurrentWindow(false);
    window.UpdateUI(element);
    data().HeroTalentPrefs->GetElementalSkillPrefs(element, 0)->Level = 10;
    window.BtnUpgradeSkillClicked();
    wait(0.5f);
    // Made a std::string because two plain C strings would be compared by address. Missing Fire
    // orbs open the popup, while for Primitive a message names the orb and the window stays.
    EXPECT_EQ(this->window(), element == std::string("Fire") ? "Not_Enough_Popup" : "Hero_Talent_Window");
    if (element == std::string("Primitive")) EXPECT_NE(toast().find("Chaos Orb"), std::string::npos) << toast();
  }
}

// Works on the tables alone, without a window. With the hero exactly at the unlocking level the
// text has its numbers filled in and no note; one level below, the note names the level that is
// needed.
TEST_F(HeroesWindow, SkillsTellWhatIsOpenAndWhatComes) {
  auto& skill = tables().DB_Heroes_Skills->Get("Fara", 0);
  int second = skill.LevelUnlocks[1];
  EXPECT_NE(skillLevelText(skill, 1, second).find("65%"), std::string::npos);
  EXPECT_EQ(skillLevelText(skill, 1, second).find("SKILL_DMG"), std::string::npos);
  EXPECT_EQ(skillLevelText(skill, 1, second).find("Level unlock"), std::string::npos);
  EXPECT_NE(skillLevelText(skill, 1, second - 1).find("(Level unlock: " + std::to_string(second) + ")"), std::string::npos);
}

}  // namespace
