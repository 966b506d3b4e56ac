/*
 * Feeds the table checker the game's own sheets, then the same sheets with one fault put in, and
 * compares the messages word for word. A fresh Books object stands for the data as it is on disk;
 * put() lays a changed text over one sheet, so nothing has to be altered in the data folder.
 * Faults come back as strings that name the sheet and, where there is one, the cell and its
 * column. The key lists are tried out in a temporary folder, where both the returned count and the
 * files left behind matter.
 */
#include "engine/text/translate.h"
#include "game/tools/data_tools.h"
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <regex>

using namespace Game;

namespace {

// An unreadable sheet fails the test without ending it, so the caller goes on with whatever text
// holds. The name includes the subfolder, as in "game/DB_Bow".
std::string bookText(const std::string& name) {
  std::string text;
  EXPECT_TRUE(engine::readFile(engine::dataPath("books/" + name + ".tsv"), text));
  return text;
}
// What the check says when one text of a sheet is another; "#" is any number, for those may change.
std::vector<std::string> faultsWith(const std::string& sheet, const std::string& from, const std::string& to) {
  Books books;
  // Escapes whatever is no letter, digit, underscore, space or "#", so that brackets and bars of a
  // cell are taken literally. "(M1;#)" becomes "\(M1;#\)" here and "\(M1;\d+\)" below, which finds
  // "(M1;3)" as well as "(M1;12)". The "#" has to be spared in this step: with a backslash before
  // it, the later replacement would look for a real backslash.
  std::string text = bookText(sheet), pattern = std::regex_replace(from, std::regex(R"([^\w\s#])"), R"(\$&)");
  std::smatch found;
  EXPECT_TRUE(std::regex_search(text, found, std::regex(engine::replaceAll(pattern, "#", "\\d+")))) << from;
  // Changes the first match and leaves later ones as they are, so a pattern must be narrow enough
  // to hit the intended cell first. The new text goes in literally. Without a match the sheet
  // stays whole, and the expectation above has already reported the pattern.
  if (!found.empty()) text.replace(std::size_t(found.position()), std::size_t(found.length()), to);
  books.put(sheet, text);
  return dataFaults(books);
}

TEST(DataCheck, TheGamesOwnDataIsSound) {
  Books books;
  EXPECT_THAT(dataFaults(books), testing::IsEmpty());
}

// The path is relative, so this depends on the folder in which the tests are started.
TEST(DataCheck, KeysAreUpToDate) { EXPECT_EQ(dataKeys("game/tables/keys", true), 0); }

TEST(DataCheck, KeysThatTheCodeHolds) {
  // The process id keeps two test runs on one machine out of each other's folder.
  std::string folder = testing::TempDir() + "korvanth_keys_" + std::to_string(getpid()), file = folder + "/enum_currency.h",
              old = "  Gem = 0,\n  Gold = 1,\n", text;
  // The folder has to be there first, because an ofstream creates no directories. The stream below
  // is a temporary: it closes at the end of its statement, so the text is on disk before dataKeys
  // looks.
  std::filesystem::create_directories(folder);
  std::ofstream(file) << old;
  // One list is counted, and the comparison after it shows that the file itself was left as it was
  // written.
  EXPECT_EQ(dataKeys(folder), 1);
  EXPECT_TRUE(engine::readFile(file, text));
  EXPECT_EQ(text, old);
  // Only lists that are there are kept; one that the code wants is begun by its name.
  std::filesystem::remove(file);
  EXPECT_EQ(dataKeys(folder), 0);
  EXPECT_TRUE(std::filesystem::is_empty(folder));
  // The third argument names a list to begin: ScriptTerms ends up in script_terms.h although the
  // folder was empty.
  EXPECT_EQ(dataKeys(folder, false, "ScriptTerms"), 0);
  EXPECT_TRUE(engine::readFile(folder + "/script_terms.h", text));
  EXPECT_THAT(text, testing::HasSubstr("namespace Button {\n"));
  EXPECT_THAT(text, testing::HasSubstr("inline constexpr engine::TextKey btn_cancel{\"Button/btn_cancel\"};\n"));
  // A name that merely resembles the real one counts as one instead of passing silently.
  EXPECT_EQ(dataKeys(folder, false, "ScriptTurns"), 1);
  std::filesystem::remove_all(folder);
}

// The faults come as one string, so a failure prints them in full.
TEST(DataCheck, DesignersRules) { EXPECT_EQ(designersFaults(), ""); }

TEST(DataCheck, FindsEachKindOfFault) {
  // The pattern in "from" follows the rules of faultsWith, and "fault" has to equal one whole
  // message, not a part of it. Tabs and line breaks in a pattern pin it to a cell: "\n2\t" is the
  // row whose first cell is 2, and turning it into 1 repeats the key of the row before. The
  // heading is row 1, so that shows up as A3.
  struct {
    const char *sheet, *from, *to, *fault;
  } cases[] = {
      {"game/DB_Map_Normal", "(M1;#)", "(M99;3)", "game/DB_Map_Normal!L2 \"2\": there is no monster \"M99\""},
      {"game/DB_Map_Normal", "(M1;file)", "(M1;square)", "game/DB_Map_Normal!P2 \"22\": there is no formation \"square\""},
      {"game/DB_Star_Reward", "[Gem;#]", "[Gems;30]", "game/DB_Star_Reward!B2 \"Reward\": \"Gems\" is no EnumCurrency"},
      {"game/DB_Star_Reward", "[Gem;#]", "[Gem]",
       "game/DB_Star_Reward!B2 \"Reward\": \"Gem\" is too short: part 2 is missing"},
      {"game/DB_Dungeon_Gold_Mode", "[Gold;#]", "[Fragment;5;Kai;Epic]",
       "game/DB_Dungeon_Gold_Mode!E2 \"Reward\": \"[Fragment;5;Kai;Epic]\" is more than this table reads: its details are "
       "lost"},
      {"game/DB_Map_Reward", "Fara", "Farah", "game/DB_Map_Reward!B2 \"Reward\": there is no hero \"Farah\""},
      {"game/DB_Map_Reward", "Weapon_1_1", "Weapon_0", "game/DB_Map_Reward!B3 \"Reward\": there is no item \"Weapon_0\""},
      {"game/DB_Currency", "i2_gold", "i2_golden", "game/DB_Currency!F2 \"Desc\": there is no text \"Currency/i2_golden\""},
      {"game/DB_Monsters", "\tDamage\t", "\tDammage\t", "game/DB_Monsters: there is no column \"Damage\""},
      {"game/DB_Bow_Cost", "\n2\t", "\n1\t", "game/DB_Bow_Cost!A3 \"Level\": \"1\" is there already"},
      {"game/DB_Bow", "\t12\t", "\t1,2\t", "game/DB_Bow!D2 \"Damage\": \"1,2\" is no number"},
      {"game/DB_Bow", "[Platinum_Crystal_Shard;#]", "", "game/DB_Bow!L4 \"Material_Awaken\": \"\" is no price"},
      {"game/DB_Shop", "\t$#.#\t", "\t\t", "game/DB_Shop!D2 \"Price\": \"\" is no price in dollars"},
      {"game/DB_Monster_Group", "\t4\n", "\t4\t5\n",
       "game/DB_Monster_Group!G1 \"5\": \"5\" is too far out: a formation is at most 5 wide"},
      {"game/DB_Dungeon_Material_Mode", "DM5|DM2|", "DM5|",
       "game/DB_Dungeon_Material_Mode!D2 \"MonsterIds\": \"DM5|DM1|DM3|DM4|DM2|DM1\" is not one monster for each of the "
       "seven weekdays"},
      {"game/DB_Language", "German\t", "Elvish\t", "game/DB_Language!A4 \"Id\": there is no language \"Elvish\""},
      {"game/DB_Shop", "[Gold;#]", "[Equipment;1;Weapon_0]", "game/DB_Shop!E2 \"Items\": there is no item \"Weapon_0\""},
      {"game/DB_Daily_Login", "[Gem;#]", "[Equipment;1;Ring_1_1]",
       "game/DB_Daily_Login!C4 \"Reward\": \"[Equipment;1;Ring_1_1]\" is more than this table reads: its details are lost"},
      {"game/DB_Lucky_Wheel", "\n7\t", "\n8\t", "game/DB_Lucky_Wheel: its rows must be 0 to 7, in this order"},
      {"game/DB_VIP", "bonus_energy;VALUE", "bonus_energy;NUMBER",
       "game/DB_VIP!D2 \"BonusEnergy\": the text Vip/bonus_energy lacks NUMBER in English"},
      {"tournament/DB_TournamentBoss", "B1\tForest Shaman\tWood", "B1\tForest Shaman\twood",
       "tournament/DB_TournamentBoss!D2 \"Elemental\": \"wood\" is no ElementalType"},
      {"tournament/DB_Map_DarkSide_01", "(M;1)", "(N;1)",
       "tournament/DB_Map_DarkSide_01!L2 \"2\": there is no monster \"N\""},
      {"game/DB_Heroes", "\nFara\t", "\nMcBram\t",
       "game/DB_Heroes!A2 \"Heroes\": there is no picture \"hero_art/small_McBram\""},
      {"game/DB_Heroes", "\nFara\t", "\nMcBram\t",
       "game/DB_Heroes!A2 \"Heroes\": there is no template \"heroes/McBram_lv1\""},
      {"game/DB_Map_Normal", "\tWood\t", "\tWod\t", "game/DB_Map_Normal!B2 \"Elemental\": there is no element \"Wod\""},
      {"game/DB_Set_Item", ";mul;", ";mull;", "game/DB_Set_Item!C2 \"StatModifiers\": \"mull\" is none of mul, flat, null"},
      {"game/DB_Prophecy", "\t30\t", "\t31\t",
       "game/DB_Prophecy!G2 \"MaxLevel\": there is no card level of a group \"1 to 31\""},
      {"game/DB_Map_Normal", "(M1;#)", "(M1;7)",
       "game/DB_Map_Normal!L2 \"2\": \"7\" is not 1 to 6 of a kind at once: there are six lanes"},
      {"game/DB_Items", "Weapon_1_1\t1\t", "Weapon_1_1\t2\t",
       "game/DB_Items: set 1 has 4 of Weapon, not one for each of the five stars"},
      {"game/DB_Heroes_Awaken_Cost", "Spirit_Dust", "Gem",
       "game/DB_Heroes_Awaken_Cost!B2 \"Materials\": \"[Gold;11]|[Gem;5]\" is no price with spirit dust in the second "
       "place: "
       "a reset gives that back"},
  };
  // Each case starts from untouched data again, and expectations rather than assertions let the
  // remaining cases run after one has failed.
  for (auto& one : cases) {
    auto faults = faultsWith(one.sheet, one.from, one.to);
    EXPECT_THAT(faults, testing::Contains(one.fault));
    // One change may rightly cause several messages, but a bad heading, for example, should not
    // bring one for each row beneath it.
    EXPECT_LE(faults.size(), 20u) << "the cause drowns in what follows from it";
  }
}

TEST(DataCheck, FindsARowBelowTheRangeThatIsRead) {
  std::string gallery = bookText("game/DB_Heroes_Gallery");
  // Counts line ends to get the row number of what is appended: a text with 8 of them has 8 full
  // rows, so the new one is row 9. This holds as long as the sheet ends with a line break;
  // otherwise the addition would run on in its last row.
  auto last = std::to_string(std::ranges::count(gallery, '\n') + 1);
  Books books;
  books.put("game/DB_Heroes_Gallery", gallery + "99\tMost rare\t3\tKai\tRare\n");
  EXPECT_THAT(dataFaults(books), testing::Contains("game/DB_Heroes_Gallery!A" + last +
                                                   " \"Id\": \"99\" is below the range that PullDatabase reads of this "
                                                   "sheet, and never seen: widen it there"));
}

TEST(Texts, ByName) {
  // Being constexpr, the key is made without any text loaded. Calling it gives the translation,
  // here the English one, while the conversion to string_view gives back the key itself.
  constexpr engine::TextKey cancel{"Button/btn_cancel"};
  EXPECT_EQ(cancel(), "Cancel");
  EXPECT_EQ(std::string_view(cancel), "Button/btn_cancel");
}

}  // namespace
