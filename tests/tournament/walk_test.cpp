// One team that goes everywhere, in any order: whatever is chosen for the maze, its bosses or the rift, the player finds his
// own heroes again.
#include "game/battle/level_select_window.h"
#include "game/collection/equipping.h"
#include "game/tournament/fight_popups.h"
#include "maze.h"
#include <random>

// Makes random choices that can be repeated: they come from `dice`, which the test seeds anew for
// every walk. `way` records the team after each step and is printed with a failure, together with
// the seed.
struct Wanderer : Maze {
  using Team = std::vector<PrefsV1::SlotHeroPrefs>;
  std::mt19937 dice;
  std::string way;
  // Gives 0 to sides - 1. There must be at least one side, so the lists that are chosen from may
  // not be empty.
  int roll(int sides) { return int(dice() % unsigned(sides)); }
  const Team& team() { return data().SelectHeroPrefs->SlotHeroPrefs; }
  const char* anybody() {
    static constexpr const char* names[] = {"Rova", "Kana", "Fara", "Oro", "Kai", "Tina", "Kado", "Luci", "Gluto", "Tunka"};
    return names[roll(int(std::size(names)))];
  }
  // Heroes are looked up in the player's own bag, so a guest who is not there adds nothing.
  float worth(const Team& team) {
    float all = 0;
    for (auto& slot : team)
      if (auto hero = data().HeroBagPrefs->GetHeroPrefs(slot.HeroId)) all += strength(*hero);
    return all;
  }
  void tell(std::string_view what) {
    way += std::string(what) + ": ";
    for (auto& slot : team()) way += slot.IsEmpty() ? "- " : slot.HeroName + " ";
    way += "\n";
  }
  void chooseForMaze(PopupTournamentSelectHero& popup) {
    auto& heroes = maze().copyHeroPrefs;
    // The place is drawn from all four, so it may also be a locked or an empty one.
    if (roll(2)) popup.OnRemoveHeroFromSlot_BySlotID(roll(4));
    else popup.OnAddHeroToSlot(*heroes[std::size_t(roll(int(heroes.size())))]);
  }
  void choose(LevelSelectWindowController& window) {
    std::vector<UIHeroCardSelectLevel*> cards;
    window.heroList->eachInChildren<UIHeroCardSelectLevel>([&](auto& card) { cards.push_back(&card); });
    if (roll(2)) window.slots[std::size_t(roll(4))]->ButtonOpen();
    else cards[std::size_t(roll(int(cards.size())))]->ButtonClicked();
  }
};
TEST_F(Wanderer, FindsHisOwnHeroesAgain) {
  openMaze();
  auto& bag = data().HeroBagPrefs->HeroPrefs;
  for (unsigned seed = 0; seed < 40 && !HasFatalFailure(); seed++) {
    dice.seed(seed);
    way = "seed " + std::to_string(seed) + "\n";
    // The fixture lives through all seeds, so the guests of the last walk must leave before the
    // next begins.
    today().lstHeroTempleInBagHeroTemple.clear();
    bag.clear();
    for (int i = 3 + roll(8); i > 0; i--)
      bag.push_back(data().GenerateHeroPrefs(anybody(), 1 + roll(60), RarityType(roll(5))));
    int open = 1 + roll(4);
    for (auto& slot : data().SelectHeroPrefs->SlotHeroPrefs) {
      slot.Clear();
      slot.IsUnlock = slot.Id < open;
      // The places up to `open` each take the first hero whose name is not in the team yet. Names
      // may repeat in the bag, so some places can stay empty.
      for (auto& hero : bag)
        if (slot.IsUnlock && slot.IsEmpty() && !data().SelectHeroPrefs->Contains(hero->Name)) slot.Take(*hero);
    }
    for (int step = 0; step < 12; step++) {
      // A copy, because team() refers to the live places, which the windows change.
      Team before = team();
      enum Place { Guest, Maze, Boss, Rift, Stages } where = Place(roll(5));
      if (where == Guest) {
        // A guest only joins the day's list; no window opens, and the next step goes on with him.
        // step + 1 keeps the ids apart within one walk.
        today().AddHeroTempleToBag({step + 1, anybody(), 20 + roll(60), RarityType(roll(5)), "Wood", ""});
        continue;
      }
      today().floorElementHeroBlock.at(0).lstElementHeroBlocked = {ElementalType(roll(5)), ElementalType(roll(5))};
      if (where == Rift) signal<DarkRiftSelectWindowSignal>().dispatch();
      else if (where == Stages) signal<LevelSelectWindowSignal>().dispatch({GameModeType::Adventure, 0});
      else
        signal<PopupTournamentSelectHero_Signal>().dispatch(
            {where == Boss ? TournamentNodeType::boss : TournamentNodeType::battlefield, 0, 1});
      wait(0.6f);
      tell(std::array{"", "maze", "boss", "rift", "stages"}[std::size_t(where)]);
      // True when merely opening the window has changed the names in the team, with no guests
      // about. It has to be worked out before the choices below, which change the team as well.
      bool isRuled =
          where >= Boss && today().lstHeroTempleInBagHeroTemple.empty() &&
          !std::ranges::equal(team(), before, {}, &PrefsV1::SlotHeroPrefs::HeroName, &PrefsV1::SlotHeroPrefs::HeroName);
      for (int choices = roll(6); choices > 0; choices--) {
        if (where <= Boss) chooseForMaze(Home::screen<PopupTournamentSelectHero>("PopupTournamentSelectHero"));
        else choose(dynamic_cast<LevelSelectWindowController&>(*screens().currentWindow()));
      }
      tell("  chosen");
      screens().closeCurrentWindow();
      wait(0.5f);
      tell("  then");
      std::set<std::string> names;
      for (auto& slot : team()) {
        if (slot.IsEmpty()) continue;
        // The set refuses a name that is already in it, so this catches a hero who stands in two
        // places.
        ASSERT_TRUE(names.insert(slot.HeroName).second) << way;
        ASSERT_TRUE(data().HeroBagPrefs->GetHeroPrefs(slot.HeroId)) << way;
      }
      // The team that was put together at the opening must not leave the player weaker than
      // before. The factor forgives 0.1 percent, which covers rounding in the sums.
      if (isRuled) ASSERT_GE(worth(team()) * 1.001f, worth(before)) << way;
    }
  }
}
