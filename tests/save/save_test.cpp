// The player's state: what is owned, how it changes, and that it survives whatever happens to its file.
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "engine/platform/preferences.h"
#include "game/core/script.h"
#include "game/progression/energy_timer.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"
#include "game/save/prefs.h"
#include "game/save/remote_settings.h"
#include "game/save/rewards.h"
#include "game/save/save_load_manager.h"
#include "game/save/save_root.h"
#include "game/save/steps.h"
#include "game/tables/db_summon.h"
#include "tests/save/save_fixture.h"
#include <csignal>
#include <fstream>
#include <map>
#include <set>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
using namespace Game;
using PrefsV1::CurrencyPrefs;

// Counted from the default document, so the tests of completed wallets still hold when a currency
// is added there.
std::size_t newPlayersCurrencies() { return GameDataDefault::of<PrefsV1::CurrenciesPrefs>().CurrencyPrefs.size(); }

// ---- Beginning, and going on.
// False without a file of that name.
template <class Record> bool isReadWhole(const std::string& name) {
  std::string text;
  if (!readFile(dataPath("defaults/" + name + "Default.json"), text)) return false;
  // The text goes into the record and out again. A field that is dropped, added or moved on the
  // way makes the two texts differ.
  std::string read = toJson(fromJson<Record>(text));
  // Spaces and line breaks go from both texts, so the file may be indented freely; those inside
  // strings go as well and are not compared.
  for (auto* json : {&text, &read}) std::erase_if(*json, [](char c) { return c == ' ' || c == '\n'; });
  EXPECT_EQ(read, text) << name << ": records() in tools/books/defaults.py says what stands there";
  // True means that the file was there, even when its content differed, because the caller counts
  // files with it.
  return true;
}
TEST(Defaults, HaveTheFieldsOfTheirRecords) {
  std::ptrdiff_t files = isReadWhole<PrefsV1::SaveVersionPrefs>("SaveVersionPrefs") +
                         isReadWhole<PrefsV1::EquipmentSlotsPrefs>("EquipmentSlotsPrefs") +
                         isReadWhole<RemoteSettings>("RemoteSettings");
// The record's name serves twice: as the type to read and, made a string, as the name of its file.
// A record without a file adds 0.
#define X(Record, name) files += isReadWhole<PrefsV1::Record>(#Record);
  PLAYER_RECORDS(X)
#undef X
  std::filesystem::directory_iterator folder(dataPath("defaults"));
  // Each file found above counted one, so a file left behind by a removed record makes the folder
  // the larger of the two.
  EXPECT_EQ(files, std::distance(begin(folder), end(folder))) << "one belongs to no record";
}

// A name that is gone takes with it what players have stored under it.
void addNames(const Type& type, std::set<std::string>& names) {
  // A list has no names of its own; what counts is the type of its entries.
  if (type.item) return addNames(type.item(), names);
  // The walk goes down only where the name is new to the set. That also ends it for a type that
  // contains itself.
  for (auto& field : type.fields)
    if (field.saved && names.insert(std::string(type.name) + "." + std::string(field.name)).second)
      addNames(field.type(), names);
}
TEST(SavedNames, AreAsPlayersHaveThem) {
  std::set<std::string> now, known;
  addNames(typeOf<SaveRootVer0>(), now);
  // The path is relative, so the tests must run from the project's root. Without the file, each
  // name of today would be reported as changed.
  std::ifstream file("tests/save/saved_names.txt");
  for (std::string name; file >> name;) known.insert(name);
  std::vector<std::string> changed;
  // This needs both sides sorted, which a std::set is. It finds names in one set but not in the
  // other, so a new field must be listed just as a lost one is noticed.
  std::ranges::set_symmetric_difference(now, known, std::back_inserter(changed));
  EXPECT_EQ(changed, std::vector<std::string>()) << "docs/records.md tells how a field changes; then change it here, too";
}

TEST_F(Save, ANewPlayerStartsWithTheDefaults) {
  start();
  EXPECT_TRUE(wasLogged("Load game version 1"));
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Energy), 20);
  EXPECT_EQ(data->CurrenciesPrefs->CurrencyPrefs.size(), newPlayersCurrencies());
  ASSERT_EQ(data->HeroBagPrefs->Count(), 1);
  auto& kai = *data->HeroBagPrefs->HeroPrefs[0];
  EXPECT_EQ(kai.Name, "Kai");
  EXPECT_EQ(kai.Equipments.size(), 4u);
  EXPECT_EQ(data->SelectHeroPrefs->SlotHeroPrefs[0].HeroId, kai.Id);
  EXPECT_EQ(data->AdventurePrefs->MaxStage(), "");
  EXPECT_EQ(data->BowPrefs->ElementalPrefs.size(), 5u);
  EXPECT_EQ(data->tournamentPrefs->lstTournamentFloor.size(), 7u);
  EXPECT_FALSE(preferences().has("Save-1")) << "the first save writes it";
  // The message is evaluated only when the check fails, so the first warning is not asked of an
  // empty list.
  EXPECT_TRUE(recentLog(LogLevel::Warning).empty()) << recentLog(LogLevel::Warning)[0];
}

TEST_F(Save, APlayedStateComesBackUnchanged) {
  start();
  data->SetCurrency(EnumCurrency::Gem, 77);
  data->BowPrefs->Level = 12;
  data->BowPrefs->Tier = 2;
  data->BowPrefs->GetElemental("Wood")->Level = 3;
  data->SetFragment("Kai", RarityType::Epic, 5);
  auto fara = data->GenerateHeroPrefs("Fara", 7, RarityType::Rare);
  // Fara takes the highest of 20,000 fresh ids, which makes a large but honest id for the load to
  // accept.
  for (int i = 0; i < 20'000; i++) fara->Id = std::max(fara->Id, data->freshHeroId());
  int highestId = fara->Id;
  fara->Get(EquipmentType::Ring)->ItemId = "3";
  fara->IsSelected = true;
  data->HeroBagPrefs->Add(fara);
  // Adding the same hero again must not make a second entry: after the restart there are two, Kai
  // and Fara.
  data->HeroBagPrefs->Add(fara);
  data->AdventurePrefs->GetStage(0, 0) = {0, StageWon, 3};
  // The maze, the shop and the pull put drawn content into the document, so the comparison below
  // covers more than plain numbers.
  data->tournamentPrefs->DrawMaze();
  data->tournamentShopData->InitListItem(false);
  auto pull = data->HeroSummonsPrefs->GetHeroIDSummon(true);
  EXPECT_TRUE(pull.row);
  ASSERT_TRUE(data->Save());

  restart();
  EXPECT_EQ(data->HeroBagPrefs->Count(), 2);
  ASSERT_TRUE(data->HeroBagPrefs->GetHeroPrefs(highestId)) << "no id is taken for damage";
  EXPECT_EQ(data->HeroBagPrefs->GetHeroPrefs(highestId)->Get(EquipmentType::Ring)->ItemId, "3");
  EXPECT_FALSE(data->HeroBagPrefs->HeroPrefs[1]->IsSelected) << "marks are not stored";
  EXPECT_EQ(data->BowPrefs->GetElemental("Wood")->Level, 3);
  data->FeatureUnlockPrefs->Version = 7;  // it rises by one with each load, up to 7
  ASSERT_TRUE(data->Save());
  // The comparison starts with a document that has already been through one load, so whatever
  // loading completes is in it. One more load and save must then change nothing.
  std::string before = document();
  restart();
  ASSERT_TRUE(data->Save());
  std::string after = document();
  // Finds the first character that differs; if there is none, the place is the length of the
  // earlier text.
  auto place = std::size_t(std::mismatch(before.begin(), before.end(), after.begin(), after.end()).first - before.begin());
  // Shows 120 characters around the difference. The maximum keeps the unsigned subtraction from
  // wrapping: place 500 starts at 440, place 20 starts at 0.
  EXPECT_EQ(place, before.size()) << before.substr(std::max(place, std::size_t(60)) - 60, 120) << "\n"
                                  << after.substr(std::max(place, std::size_t(60)) - 60, 120);
  EXPECT_TRUE(recentLog(LogLevel::Warning).empty());
}

// ---- Faults.
TEST_F(Save, ABrokenDocumentGivesWayToTheOneBeforeAndIsKept) {
  start();
  // Two saves with different amounts tell the documents apart: the current one says 6, the one
  // before it 5. A return to 5 proves that the older one was used.
  data->SetCurrency(EnumCurrency::Gem, 5, true);
  ASSERT_TRUE(data->Save());
  data->SetCurrency(EnumCurrency::Gem, 6, true);
  ASSERT_TRUE(data->Save());
  // Four kinds of damage: a text cut off, no JSON at all, a record of the wrong type, and a wrong
  // type deep within a list.
  for (std::string broken : {document().substr(0, 3000), std::string("no document"), std::string("{\"CurrenciesPrefs\":7}"),
                             std::string(R"({"HeroBagPrefs":{"HeroPrefs":[{"Id":"?"}]}})")}) {
    restart(broken);
    EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gem), 5) << broken.substr(0, 20);
    EXPECT_TRUE(preferences().has("Save-1-broken"));
    EXPECT_NE(document(), broken) << "a crash after the next flush would leave no whole one";
    // Two saves again, so that the next round finds a whole older document, and one with 5 gems in
    // it.
    data->SetCurrency(EnumCurrency::Gem, 5, true);
    data->Save();
    data->SetCurrency(EnumCurrency::Gold, 1);
    data->Save();
  }
  // The first broken text is kept without a number and the second gets 2, so this is the second of
  // the list above.
  EXPECT_EQ(preferences().text("Save-1-broken-2"), "no document");
}
TEST_F(Save, WithoutAnOlderOneWhatCanBeReadIsTaken) {
  // Three cases in one document: a record that is whole, one of the wrong type, which falls back
  // to its default, and a name that no record has, which does no harm.
  start(R"({"BowPrefs":{"Level":30,"Tier":3,"Version":1},"WallPrefs":"?","Future":1})");
  EXPECT_EQ(data->BowPrefs->Level, 30);
  EXPECT_EQ(data->WallPrefs->Level, 1);
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Energy), 20) << "missing records are completed";
  // The game must end before its folder goes, and start() would otherwise keep the running one.
  run.reset();
  std::filesystem::remove_all(folder);
  start("[");
  EXPECT_TRUE(wasLogged("Failed to load from save version 1"));
  EXPECT_EQ(data->HeroBagPrefs->Count(), 1) << "a new game";
  EXPECT_EQ(preferences().text("Save-1-broken"), "[");
}
TEST_F(Save, OneWrongValueCostsOneEntryAndWildNumbersAreTamed) {
  start(
      R"({"HeroBagPrefs":{"TotalSlots":50,"HeroPrefs":[{"Id":1,"Name":"Kai","Level":9},{"Id":[],"Name":"Fara"},{"Id":3,"Name":"Rova"}]},
    "CurrenciesPrefs":{"CurrencyPrefs":[{"Tag":0,"Value":-70},{"Tag":1,"Value":"many"},{"Tag":2,"Value":7}]},
    "AdventurePrefs":{"MapPrefs":[{"Difficulty":0,"StagePrefs":[{"Id":0,"Status":9,"StarNumber":2000000000}]}]},
    "DungeonGoldPrefs":{"Counter":-2147483648},
    "HeroTalentPrefs":{"ElementalPrefs":[{"ElementalName":"Fire","ElementalSkillPrefs":[{"Id":1,"Level":-2147483648}]}]}})");
  // Fara's Id is a list, which costs her entry and no other: Kai and Rova remain.
  ASSERT_EQ(data->HeroBagPrefs->Count(), 2);
  EXPECT_EQ(data->HeroBagPrefs->HeroPrefs[0]->Level, 9);
  EXPECT_EQ(data->HeroBagPrefs->HeroPrefs[1]->Name, "Rova");
  // A debt of 70 becomes 0, and so does an amount that is no number, while the 7 beside them is
  // kept.
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gold), 0);
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gem), 0);
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Energy), 7);
  // Two billion stars on one stage count as 3.
  EXPECT_EQ(data->AdventurePrefs->SumStars(), 3);
  EXPECT_GT(data->DungeonGoldPrefs->Counter, std::numeric_limits<int>::min() + 1000) << "sums of it do not overflow";
  EXPECT_EQ(data->HeroTalentPrefs->GetElementalSkillPrefs("Fire", 1)->Level, 0);
  // The only hero has an Id that cannot be read. Dropping the entry alone would leave the bag
  // empty.
  restart(R"({"HeroBagPrefs":{"HeroPrefs":[{"Id":"?"}]}})");
  EXPECT_EQ(data->HeroBagPrefs->Count(), 1) << "nobody is left without a hero";
}
TEST_F(Save, AFailingStepLosesNothing) {
  start();
  data->SetCurrency(EnumCurrency::Gem, 9, true);
  // Both steps throw in their own function but still name the record they are for, so the wallet
  // can be taken and stored without it. Being static, they outlive the loader and saver they are
  // added to.
  static const LoadStep badLoad{"Unlucky", [](const Loading&) { fail("no luck"); },
                                takeRecord<&SaveRootVer0::CurrenciesPrefs, &GameData::CurrenciesPrefs>};
  static const SaveStep badSave{"Unlucky", [](const Saving&) { fail("no luck"); },
                                storeRecord<&SaveRootVer0::CurrenciesPrefs, &GameData::CurrenciesPrefs>};
  data->SaveLoadManager().GetLoader(1)->AddLoadStrategy(badLoad);
  // The second time is refused and logged.
  data->SaveLoadManager().GetLoader(1)->AddLoadStrategy(badLoad);
  EXPECT_TRUE(wasLogged("Load strategy has already been added Unlucky"));
  data->SaveLoadManager().GetSaver(1)->AddSaveStrategy(badSave);
  EXPECT_TRUE(data->Save());
  // Sets the amount in memory to 0 without saving. The 9 after Load() can therefore only come from
  // the document, which shows that the failing step did not keep the wallet out of it.
  data->SetCurrency(EnumCurrency::Gem, 0, true);
  data->Load();
  EXPECT_TRUE(wasLogged("Load strategy Unlucky failed"));
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gem), 9);
}
TEST_F(Save, ADocumentOfTheFutureIsNotLost) {
  // Version 5 is above the 1 this game writes. What can be read is used, and the document itself
  // is put aside before a save could replace it.
  start(R"({"SaveVersionPrefs":{"Version":5},"BowPrefs":{"Level":30,"Tier":3,"Version":1}})");
  EXPECT_EQ(data->BowPrefs->Level, 30);
  EXPECT_TRUE(preferences().has("Save-1-newer"));
}

TEST_F(Save, AFullDiskKeepsTheOldState) {
  start();
  data->SetCurrency(EnumCurrency::Gem, 5, true);
  ASSERT_TRUE(data->Save());
  rlimit before;
  getrlimit(RLIMIT_FSIZE, &before);
  // Writing past the limit raises SIGXFSZ, which ends the process by default. Ignored, it lets the
  // write fail with an error, as on a full disk.
  auto ignored = std::signal(SIGXFSZ, SIG_IGN);
  // Only the soft limit is lowered. An ordinary process could not raise the hard one again, and
  // the rest of the tests would keep the limit.
  rlimit full{4096, before.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  data->SetCurrency(EnumCurrency::Gem, 6, true);
  EXPECT_FALSE(data->Save());
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gem), 6) << "the game goes on";
  // The game ends while the limit still holds, so no late save on the way out can bring the 6 to
  // the disk.
  run.reset();
  setrlimit(RLIMIT_FSIZE, &before);
  std::signal(SIGXFSZ, ignored);
  start();
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gem), 5);
  EXPECT_TRUE(recentLog(LogLevel::Warning).empty());
}
TEST_F(Save, AKilledGameLosesNoFinishedSave) {
  start();
  for (int round = 0; round < 15; round++) {
    // No game may run across the fork: the child starts its own on the same folder, and the parent
    // starts one after the child is dead.
    run.reset();
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    pid_t child = fork();
    if (child == 0) {
      setLogEnabled(false);
      start();
      // The child saves rising amounts and reports each one only after its save has succeeded. The
      // last number in the pipe is therefore a finished save.
      for (int saved = data->GetCurrencyValue(EnumCurrency::Gem) + 1;; saved++) {
        data->SetCurrency(EnumCurrency::Gem, saved, true);
        // _exit() leaves without destructors; the fixture's would delete the folder that the
        // parent is about to read.
        if (!data->Save() || write(ends[1], &saved, sizeof saved) != sizeof saved) _exit(1);
      }
    }
    // While the parent held this end open, the reading loop below would never see the end of the
    // pipe.
    close(ends[1]);
    int saved = 0;
    // Waits for the first finished save, so that the kill falls into saving and not into the
    // start.
    ASSERT_EQ(read(ends[0], &saved, sizeof saved), ssize_t(sizeof saved));
    // The delay grows from 1 ms in the first round to 24.8 ms in the last, to hit different
    // moments of a save.
    usleep(useconds_t(1000 + round * 1700));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    // Empties the pipe; what stays in the variable is the last amount reported.
    while (read(ends[0], &saved, sizeof saved) == ssize_t(sizeof saved)) {}
    close(ends[0]);
    start();
    EXPECT_TRUE(recentLog(LogLevel::Warning).empty());
    int found = data->GetCurrencyValue(EnumCurrency::Gem);
    // One more than reported is right, too: the child may die after a save is finished and before
    // its number is written.
    EXPECT_TRUE(found == saved || found == saved + 1) << found << ", saved " << saved;
  }
}

TEST_F(Save, ADocumentFromElsewhereReplacesThePlayersAndIsNoTrap) {
  start();
  data->SetCurrency(EnumCurrency::Gem, 5, true);
  data->Save();
  std::string mine = document(),
              other = R"({"SaveVersionPrefs":{"Version":0},"BowPrefs":{"Level":30,"Tier":3,"Version":1}})";
  auto& manager = data->SaveLoadManager();
  // Refused are a text that is no JSON, a document without any record, and one from a later
  // version. None of them may touch the running state, so the 5 gems stay.
  for (auto none : {"<html>", "{}", R"({"SaveVersionPrefs":{"Version":9}})"}) EXPECT_FALSE(manager.Restore(none)) << none;
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gem), 5);
  EXPECT_TRUE(manager.Restore(other));
  EXPECT_EQ(data->BowPrefs->Level, 30);
  // The wallet is not in the other document, and the player's old one does not shine through: the
  // state is replaced, not mixed.
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gem), 0);
  EXPECT_EQ(preferences().text("Save-1-replaced"), mine);
  // A Save-0 left behind would win over Save-1 at the next start.
  EXPECT_FALSE(preferences().has("Save-0"));
  // With the one above this makes ten replacements. The copies stop at number 4, and the earliest
  // has given its place to a later one.
  for (int gem = 0; gem < 9; gem++) {
    data->SetCurrency(EnumCurrency::Gem, gem, true);
    data->Save();
    EXPECT_TRUE(manager.Restore(other));
  }
  EXPECT_TRUE(preferences().has("Save-1-replaced-4"));
  EXPECT_FALSE(preferences().has("Save-1-replaced-5")) << "they do not pile up";
  EXPECT_NE(preferences().text("Save-1-replaced"), mine);
}
TEST_F(Save, ACopyOfTheOldestTimeIsCarriedOn) {
  start();
  data->SetCurrency(EnumCurrency::Gem, 5, true);
  data->ProphecyPrefs->GetCard(2)->Number = 3;
  // The copy brings a UserId of its own, which must not take the place of this one.
  preferences().set("UserId", "me");
  EXPECT_TRUE(data->SaveLoadManager().Restore(R"({"TutorialPrefs":[1,1],"UserId":"other","BowPrefs":{"Level":30,"Tier":3},
    "VariablePrefs":{"MaxHeroInventorySlots":80}, "DailyQuestPrefs":[{"Index":0,"Tag":1,"Point":20},{"Index":1,"Tag":2,"Point":20}],
    "DailyQuestBonusPrefs":[{"RequirePoint":40},{"RequirePoint":60}],
    "AchievementPrefs":[{"Tag":"Bow_Up","Nodes":[{"Tag":"Bow_Up","Id":"1","Status":1}]}], "CurrencyPrefs":[{"Tag":0,"Value":150}, {"Tag":1,"Value":20}],
    "HeroPrefs":[{"Id":5,"Name":"Kai","Level":9,"RarityType":2}],"SlotHeroPrefs":[{"Index":0,"Status":1,"Model":{"Id":5,"Name":"Kai"}}]})"));
  // Only after a restart is it certain that the result was stored and not merely held in memory.
  restart();
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gem), 20);
  EXPECT_EQ(data->BowPrefs->Level, 30);
  EXPECT_EQ(data->HeroBagPrefs->TotalSlots, 80);
  EXPECT_EQ(data->SelectHeroPrefs->SlotHeroPrefs[0].HeroId, 5);
  EXPECT_EQ(data->TutorialPrefs->GetTutorialStepPrefs(20)->Status, 1);
  // Two quests of 20 points make 40: enough for the first bonus, which asks for 40, but not for
  // the second, which asks for 60.
  EXPECT_TRUE(data->DailyQuestBonusPrefs->QuestBonusPrefs[0].IsUnlock);
  EXPECT_FALSE(data->DailyQuestBonusPrefs->QuestBonusPrefs[1].IsUnlock);
  EXPECT_EQ(data->AchievementPrefs->Get("Bow_Up")->AchievementNodePrefs[0].Value, 1)
      << "an awakening is a step of its own now";
  EXPECT_EQ(data->ProphecyPrefs->GetCard(2)->Number, 3) << "what that time did not know stays";
  // The names of the old layout must not come back as keys of their own beside the save.
  EXPECT_FALSE(preferences().has("HeroPrefs"));
  EXPECT_EQ(preferences().text("UserId"), "me");
}

// ---- Older documents.
TEST_F(Save, AnOlderDocumentIsCarriedForward) {
  start(R"({"BowPrefs":{"Level":120,"Tier":4},"WallPrefs":{"Level":250,"Tier":5}})", "Save-0");
  EXPECT_TRUE(wasLogged("Convert save from 0 to 1"));
  EXPECT_FALSE(preferences().has("Save-0"));
  EXPECT_TRUE(preferences().has("Save-1"));
  // Tier 4 becomes 6, and the level rises with it from 120 to 141. The wall at tier 5 and level
  // 250 stays as it is.
  EXPECT_EQ(data->BowPrefs->Tier, 6);
  EXPECT_EQ(data->BowPrefs->Level, 141);
  EXPECT_EQ(data->WallPrefs->Tier, 5);
  EXPECT_EQ(data->WallPrefs->Level, 250);
  run.reset();
  // Now both keys hold a document. Save-0 is the one carried on, and the Save-1 of the run before
  // is kept as replaced.
  start("{\"BowPrefs\":{\"Level\":9,\"Version\":1}}", "Save-0");
  EXPECT_EQ(data->BowPrefs->Level, 9) << "the oldest one counts";
  EXPECT_TRUE(preferences().has("Save-1-replaced"));
}
TEST_F(Save, TiersOfOlderCastles) {
  struct Case {
    int tier, level, newTier, newLevel;
  };
  // A level may rise with its tier but does not fall: 180 becomes 221 on the way from tier 5 to 7,
  // while 150 stays on the way from 4 to 6. Level 0 begins anew at tier 1, level 1; the other two
  // cases stay untouched.
  for (auto& c : {Case{4, 150, 6, 150}, {5, 180, 7, 221}, {2, 15, 2, 15}, {3, 0, 1, 1}, {9, 500, 9, 500}}) {
    restart("{\"WallPrefs\":{\"Level\":" + std::to_string(c.level) + ",\"Tier\":" + std::to_string(c.tier) + "}}");
    EXPECT_EQ(data->WallPrefs->Tier, c.newTier) << c.tier << " " << c.level;
    EXPECT_EQ(data->WallPrefs->Level, c.newLevel) << c.tier << " " << c.level;
  }
}
TEST_F(Save, OlderRecordsAreCompleted) {
  std::string stages;
  // Thirty stages, all won, with ids from 0 to 29; a comma goes before each but the first.
  for (int i = 0; i < 30; i++)
    stages += std::string(i ? "," : "") + "{\"Id\":" + std::to_string(i) + ",\"Status\":1,\"StarNumber\":2}";
  start(R"({"AdventurePrefs":{"MapPrefs":[{"Difficulty":0,"StagePrefs":[)" + stages + R"(]}]},
    "HeroBagPrefs":{"TotalSlots":40,"HeroPrefs":[{"Id":7,"Name":"Kai","Level":3,"RarityType":1,"Equipments":[{"Id":0,"SlotType":0,"ItemId":"1"}]},null,{"Id":7,"Name":"Fara"}]},
    "SelectHeroPrefs":{"SlotHeroPrefs":[{"Id":3,"IsUnlock":true,"HeroId":7,"HeroName":"Kai"},{"Id":1}]},
    "TutorialPrefs":{"Steps":[4]}, "EquipmentsPrefs":{"Equipments":[null]},
    "BowPrefs":{"Level":5,"Tier":1,"Version":1,"ElementalPrefs":[{"Name":"Fire","Level":12}]},
    "FeatureUnlockPrefs":{"FeaturePrefses":[],"Version":5}})");
  EXPECT_EQ(data->AdventurePrefs->MapPrefs.size(), 5u);
  // Ids count from 0 and FindStage() from 1, so the won ones are stages 1 to 30. The next one
  // opens, and the one after it stays locked.
  EXPECT_EQ(data->AdventurePrefs->FindStage(31)->Status, int(StageOpen));
  EXPECT_EQ(data->AdventurePrefs->FindStage(32)->Status, int(StageLocked));
  EXPECT_TRUE(data->AdventurePrefs->SpeedX2Unlocked());
  // The null entry falls away; the two heroes with the same id both stay.
  ASSERT_EQ(data->HeroBagPrefs->Count(), 2);
  auto kai = data->HeroBagPrefs->HeroPrefs[0];
  EXPECT_EQ(kai->Equipments.size(), 4u);
  EXPECT_EQ(kai->Get(EquipmentType::Weapon)->ItemId, "1") << "what is worn stays";
  EXPECT_FALSE(kai->Elemental.empty());
  // The second of the two gets a new id. Kai keeps the 7, because the slot of the team refers to
  // him by it.
  EXPECT_NE(data->HeroBagPrefs->HeroPrefs[1]->Id, 7);
  EXPECT_EQ(data->SelectHeroPrefs->SlotHeroPrefs.size(), 4u);
  // The stored 3 gives way to the slot's place in the list, and the two missing slots are added.
  EXPECT_EQ(data->SelectHeroPrefs->SlotHeroPrefs[0].Id, 0);
  EXPECT_EQ(data->TutorialPrefs->GetTutorialStepPrefs(20)->Status, 1);
  // The level of the bow's Fire element lives on in a prophecy card: 12 there, 12 here.
  EXPECT_TRUE(data->ProphecyPrefs->GetCard(7)->Unlocked);
  EXPECT_EQ(data->ProphecyPrefs->GetCard(7)->Level, 12);
  // Stored as 5, raised by one in this load.
  EXPECT_EQ(data->FeatureUnlockPrefs->Version, 6);
  EXPECT_TRUE(data->EquipmentsPrefs->IsEmpty());
  EXPECT_TRUE(data->FeatureUnlockPrefs->IsUnlocked("gold_dungeon_i"));
  EXPECT_FALSE(data->FeatureUnlockPrefs->IsUnlocked("tournament"));
}
TEST_F(Save, TheOldestKeysAreImportedOnce) {
  // The runtime is made here, before start(), so that the old keys lie there before the game's
  // data is first asked for. start() then keeps this runtime.
  run.emplace(RuntimeOptions{.profile = folder.string()});
  // In this layout a list is a row of objects with a bar after each, the last included.
  preferences().set("CurrencyPrefs", R"({"Tag":0,"Value":150}|{"Tag":1,"Value":20}|)");
  preferences().set("VariablePrefs", R"({"MaxHeroInventorySlots":80,"TotalCardSummonPremium":99})");
  preferences().set("HeroPrefs", R"({"Id":5,"Name":"Kai","Level":9,"RarityType":2}|)");
  preferences().set("SummonBonusPrefs", R"({"RequireCardNumber":50,"IsRewarded":true}|{"RequireCardNumber":100}|)");
  preferences().set("BowPrefs", R"({"Level":30,"Tier":3})");
  preferences().set("WallPrefs", "broken");
  Prefs::IntArray().Set("Tutorials", {});
  start();
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gold), 150);
  // Only two currencies were stored; the others of a new player are added.
  EXPECT_EQ(data->CurrenciesPrefs->CurrencyPrefs.size(), newPlayersCurrencies());
  EXPECT_EQ(data->HeroBagPrefs->TotalSlots, 80);
  EXPECT_EQ(data->HeroBagPrefs->GetHeroPrefs(5)->Level, 9);
  // The 99 cards pass the 50 of the first bonus but miss the 100 of the second.
  EXPECT_TRUE(data->SummonRewardPrefs->SummonBonusPrefs[0].IsUnlock);
  EXPECT_FALSE(data->SummonRewardPrefs->SummonBonusPrefs[1].IsUnlock);
  EXPECT_EQ(data->BowPrefs->Level, 30);
  EXPECT_EQ(data->WallPrefs->Level, 1);
  // An imported key is removed, or the next start would find it again and import it over newer
  // progress.
  for (auto key : {"CurrencyPrefs", "HeroPrefs", "SummonBonusPrefs", "BowPrefs", "Tutorials"})
    EXPECT_FALSE(preferences().has(key)) << key;
  EXPECT_TRUE(preferences().has("WallPrefs")) << "what cannot be read stays";
}

// ---- Days.
TEST_F(Save, WhatComesBackDailyComesOnceADay) {
  // Both counters are used up at the same given moment, so each case shows how the two differ in
  // coming back.
  auto playedAt = [](DateTime when) {
    return R"({"DungeonGoldPrefs":{"Counter":2,"LastPlayTimeBinary":")" + when.binaryText() +
           R"("},"SummonPremiumPrefs":{"Counter":1,"LastSummonTimeBinary":")" + when.binaryText() + "\"}}";
  };
  struct Case {
    double hoursAgo;
    int turns, pulls;
  };
  // Seen from noon, 11 hours ago is the same day, and nothing returns. 13 hours ago is 23:00 the
  // day before: the dungeon returns, the premium summon does not. 37 hours ago is 23:00 two days
  // back, and both return. Minus 500 lies ahead, and nothing returns.
  for (auto& c : {Case{11, 2, 1}, {13, 0, 1}, {37, 0, 0}, {-500, 2, 1}}) {
    restart(playedAt(noon.plusSeconds(-c.hoursAgo * 3600)));
    EXPECT_EQ(data->DungeonGoldPrefs->Counter, c.turns) << c.hoursAgo;
    EXPECT_EQ(data->SummonPremiumPrefs->Counter, c.pulls) << c.hoursAgo;
  }
  // The last case stored a time about three weeks ahead. Unless it is drawn back to today, the
  // days until then would all count as played.
  EXPECT_EQ(data->DungeonGoldPrefs->GetLastTime().date(), noon.date()) << "a wrong date does not stop the days to come";
}
TEST_F(Save, AClockSetForthAndBackBringsNoDayTwice) {
  int renewed = 0;
  for (int day : {0, 3, 0, 3, 0, 3, 0, 4}) {
    today = noon.plusDays(day);
    restart();
    // A counter of 0 means that the turns came back. The 2 stored below makes sure that it cannot
    // be 0 for any other reason.
    renewed += data->DungeonGoldPrefs->Counter == 0;
    data->DungeonGoldPrefs->Counter = 2;
    data->DungeonGoldPrefs->SetLastPlayTime();
    data->Save();
  }
  // Days 0, 3 and 4 count when they come for the first time. The returns to 0 and 3 find their
  // turns already given, although the clock has moved.
  EXPECT_EQ(renewed, 3) << "the first, the third, the fourth";
}
TEST_F(Save, EnergyComesBackWhileTheGameIsAway) {
  struct Case {
    int energy;
    double minutes;
    int after;
  };
  // One energy comes back in ten minutes: 95 minutes bring 9, so 3 becomes 12, and 9 minutes bring
  // none. 180 minutes would bring 18 but stop at the cap of 20. 25 is cut to that cap at once, and
  // a clock set back takes nothing.
  for (auto& c : {Case{3, 95, 12}, {3, 9, 3}, {19, 180, 20}, {25, 0, 20}, {3, -600, 3}}) {
    restart();
    data->SetCurrency(EnumCurrency::Energy, c.energy, true);
    run->setPaused(true);
    setUtcNow(utcNow().plusSeconds(c.minutes * 60));
    run->setPaused(false);
    EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Energy), c.after) << c.energy << " after " << c.minutes;
  }
  // Saves a state with 3 energy, lets the given break pass, and reads data afterwards, because the
  // break may have restarted the game.
  auto after = [&](const std::function<void()>& longBreak) {
    restart();
    data->SetCurrency(EnumCurrency::Energy, 3, true);
    data->Save();
    longBreak();
    return data->GetCurrencyValue(EnumCurrency::Energy);
  };
  EXPECT_EQ(after([&] {
              // The time passes before the pause, so the game has to notice the gap itself. today
              // moves along because start() sets the clock from it.
              setUtcNow(today = today.plusSeconds(95 * 60));
              run->setPaused(true);
              run->setPaused(false);
            }),
            12)
      << "the machine slept, and the game rests until the player moves";
  EXPECT_EQ(after([&] {
              // Here the game ends while it is paused, and the time away is counted at the next
              // start.
              run->setPaused(true);
              setUtcNow(today = today.plusSeconds(95 * 60));
              restart();
            }),
            12)
      << "closed while another program was in front";
  // Beside another window it comes back as well, but nothing is cut; unless it was minimised meanwhile.
  for (auto& c : {Case{3, 95, 12}, {19, 180, 20}, {45, 0, 45}, {45, 300, 45}}) {
    // No restart between these cases: they follow each other in the same game.
    data->SetCurrency(EnumCurrency::Energy, c.energy, true);
    run->setPaused(true, false);
    setUtcNow(utcNow().plusSeconds(c.minutes * 60));
    run->setPaused(false);
    run->frame();
    EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Energy), c.after) << c.energy << " after " << c.minutes;
  }
  run->setPaused(true, false);
  // Minimised while already paused: the 45 left over from the last case is now cut to the cap of
  // 20.
  run->setPaused(true, true);
  run->setPaused(false);
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Energy), 20);
}

// ---- The wallet and rewards.
TEST_F(Save, MoneyIsSpentOnceOrNotAtAll) {
  start();
  std::vector<EnumCurrency> told;
  signal<CurrencySignal>().add(nullptr, [&](EnumCurrency tag) { told.push_back(tag); });
  data->SetCurrency(EnumCurrency::Gold, 100, true);
  EXPECT_TRUE(data->TrySpend(EnumCurrency::Gold, 60));
  EXPECT_FALSE(data->TrySpend(EnumCurrency::Gold, 60));
  // Spending a negative amount would be a gain, so it is refused.
  EXPECT_FALSE(data->TrySpend(EnumCurrency::Gold, -60));
  // Each 30 would fit into the 40 that are left, but together they are 60. Prices in the same
  // currency must be added up before anything is taken.
  EXPECT_FALSE(data->TrySpend({{EnumCurrency::Gold, 30}, {EnumCurrency::Gold, 30}}));
  // The gold would suffice and the gem is missing; the gold must not go alone.
  EXPECT_FALSE(data->TrySpend({{EnumCurrency::Gold, 30}, {EnumCurrency::Gem, 1}}));
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gold), 40);
  // Once for setting the 100 and once for the spending that succeeded. Refusals tell nobody.
  EXPECT_EQ(told, (std::vector{EnumCurrency::Gold, EnumCurrency::Gold}));
  // A currency without an entry reads as 0, and the next change creates it.
  data->CurrenciesPrefs->CurrencyPrefs.clear();
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gem), 0);
  data->SetCurrency(EnumCurrency::Gem, 2'000'000'000);
  // Without the third argument the amount is added. Four billion do not fit into an int, so the
  // sum stops at the largest one.
  data->SetCurrency(EnumCurrency::Gem, 2'000'000'000);
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Gem), 2'147'483'647);
}
TEST_F(Save, EveryKindOfRewardIsCredited) {
  start();
  for (auto text : {"[Gold;100]", "[Hero;3;Fara;Rare]", "[Fragment;5;Fara;Rare]", "[Equipment;2;Weapon_1_1]",
                    "[Prophecy_Card;4;3]", "[Equipment;1;nothing]"}) {
    RewardLine line;
    ASSERT_TRUE(RewardLine::read(text, line)) << text;
    bool isHero = line->CurrencyTag == EnumCurrency::Hero;
    // Only a hero's line gives something back. The last line can be read although no such
    // equipment exists; crediting it must neither fail nor add a piece.
    EXPECT_EQ(CreditReward(*line) != nullptr, isHero) << text;
  }
  EXPECT_EQ(data->HeroBagPrefs->Count(), 2) << "one hero a line";
  EXPECT_EQ(data->GetFragmentValue("Fara", RarityType::Rare), 5);
  ASSERT_EQ(data->EquipmentsPrefs->Count(), 1);
  EXPECT_EQ(data->EquipmentsPrefs->Get("Weapon_1_1")->StackCount, 2);
  EXPECT_EQ(data->ProphecyPrefs->GetCard(3)->Number, 4);
  auto piece = data->EquipmentsPrefs->Get("Weapon_1_1");
  // Three of two is refused as a whole. After both are gone the handle still points to the piece,
  // but the bag no longer holds it.
  EXPECT_FALSE(data->EquipmentsPrefs->Remove(piece, 3));
  EXPECT_TRUE(data->EquipmentsPrefs->Remove(piece, 2));
  EXPECT_FALSE(data->EquipmentsPrefs->Remove(piece, 1)) << "a stale handle buys nothing";
}
TEST_F(Save, ScriptsCanSetAndAskForWhatIsOwned) {
  start();
  auto file = folder / "script";
  std::filesystem::create_directories(folder);
  // The unnamed stream is closed at the end of the statement, so the whole text is in the file
  // before the script opens it. Stage 31 means 30 won stages of 3 stars each, hence 90.
  std::ofstream(file)
      << "set Gold 5000\nexpect value Gold >= 5000\ngive Hero:Kai:Epic\ngive Fragment:Fara:Epic:12\ngive "
         "Equipment:Weapon_1_1:2\n"
         "give Gem:12\nset Stage 31\nexpect value Gem = 12\nexpect value Heroes = 2\nexpect value Stars = 90\nsave\n";
  Script script(file, {}, true);
  while (script.advance()) run->frame();
  EXPECT_FALSE(script.failed());
  EXPECT_EQ(data->AdventurePrefs->MaxStage(), "029");
  std::ofstream(file) << "wait 1\n";
  Script held(file, {}, true);
  // Stops the game's time, so only a wait that goes by real time can end. The limit of five
  // seconds turns a wait without end into a failure.
  timeScale().stop(TimeScale::Tutorial, true);
  double before = realNow();
  while (held.advance() && realNow() < before + 5) run->frame();
  EXPECT_NEAR(realNow() - before, 1, 0.1) << "it waits for the player's clock while the game's stands still";
  std::string team = toJson(*data->SelectHeroPrefs), wallet = toJson(*data->CurrenciesPrefs);
  // The lines fail for different reasons: unknown equipment, a number beyond an int, a reward in
  // the wrong form, an unknown hero, and more heroes than the team has slots.
  for (auto* line : {"give Equipment:Sword", "set Gold 5e9", "reward Gold:1", "team Kai Nobody",
                     "team Kai Kai Kai Kai Kai Kai Kai Kai Kai"}) {
    std::ofstream(file) << line << "\n";
    Script wrong(file, {}, true);
    while (wrong.advance()) run->frame();
    EXPECT_TRUE(wrong.failed()) << line;
  }
  EXPECT_EQ(toJson(*data->SelectHeroPrefs) + toJson(*data->CurrenciesPrefs), team + wallet) << "what fails changes nothing";
}
TEST_F(Save, WhoTypesQuitIsNotAskedForMore) {
  start();
  // Keeps the real standard input, to be put back at the end for the tests that follow.
  int ends[2], terminal = dup(STDIN_FILENO);
  ASSERT_EQ(pipe(ends), 0);
  dup2(ends[0], STDIN_FILENO);
  // The comment line takes 4091 characters with its line break and "quit" another 5, which makes
  // exactly 4096.
  std::string steps = "#" + std::string(4090 - 1, ' ') + "\nquit\n";  // one read takes them, and "dump" waits for the next
  steps += "dump\n";
  EXPECT_EQ(write(ends[1], steps.data(), steps.size()), ssize_t(steps.size()));
  // With the writing end closed, a read too many would find the end of the input instead of
  // hanging.
  close(ends[1]);
  Script typed("-", {}, true);
  typed.advance();
  EXPECT_TRUE(run->isQuitting());
  char rest[9] = {};
  // The 5 characters are "dump" and its line break. They are still in the pipe, so nothing was
  // read after "quit".
  EXPECT_EQ(read(ends[0], rest, 8), 5) << "a terminal would have been waited for";
  dup2(terminal, STDIN_FILENO);
  close(ends[0]);
  close(terminal);
}
TEST_F(Save, ChancesAreSharesOfWhoCanBeSummoned) {
  start();
  auto& summons = *data->HeroSummonsPrefs;
  // Leaves two heroes to draw from, so that the chances must be shares of these two and not of the
  // whole table.
  for (auto& entry : summons.Summons) entry.Status = entry.HeroName == "Kai" || entry.HeroName == "Fara";
  auto rows = summons.summonable(false);
  ASSERT_EQ(rows.size(), 2u);
  std::map<std::string, int> seen;
  for (int i = 0; i < 4000; i++) seen[summons.GetHeroIDSummon(false).row->Name]++;
  for (auto* row : rows)
    EXPECT_NEAR(seen[row->Name] / 4000.0, double(row->SummonChance) / summons.totalChance(false), 0.03) << row->Name;
}
TEST_F(Save, TheNextPullsAreSettled) {
  start();
  auto pulls = [&](int count) {
    std::string all;
    for (int i = 0; i < count; i++) {
      auto pull = data->HeroSummonsPrefs->GetHeroIDSummon(false);
      all += pull.row->Name + std::to_string(int(pull.rarity)) + " ";
    }
    return all;
  };
  pulls(1);
  // Copies the state of a queue already in use; put back later, it must bring the same 50 pulls
  // again.
  auto queue = data->HeroSummonsPrefs->summonRandomState_Normal;
  std::string next = pulls(50);
  data->HeroSummonsPrefs->summonRandomState_Normal = queue;
  // Another seed for the engine's own random numbers shows that the pulls depend on the stored
  // state alone.
  engine::random().seed(12345);
  EXPECT_EQ(pulls(50), next);
  std::set<std::string> different;
  for (int i = 0; i < 200; i++) different.insert(pulls(1));
  EXPECT_GT(different.size(), 15u) << "they do not go round in circles";
}
TEST_F(Save, CapsFollowTheMaps) {
  start();
  EXPECT_EQ(Global::MaxEngergy(), 20);
  EXPECT_EQ(Global::GetTypeDailyQuest(), 0);
  data->AdventurePrefs->GetStage(1, 0).Status = StageOpen;
  EXPECT_EQ(Global::MaxEngergy(), 30);
  // The cap follows the furthest map, 10 for each: map 1 gave 30, and map 3 gives 50 although map
  // 2 was left out.
  data->AdventurePrefs->GetStage(3, 0).Status = StageWon;
  EXPECT_EQ(Global::MaxEngergy(), 50);
  for (int map : {0, 1})
    for (auto& stage : data->AdventurePrefs->GetStages(map)) stage.Status = StageWon;
  EXPECT_EQ(Global::GetTypeDailyQuest(), 2);
  EXPECT_EQ(Global::MaxHeroInventorySlot(), 40);
  data->VipPrefs->Level = 10;
  EXPECT_GT(Global::MaxEngergy(), 50);
  // Starts well below the cap, so that the timer has room to give something back.
  data->SetCurrency(EnumCurrency::Energy, 1, true);
  EnergyTimer::Instance()->Initialize();
  while (engine::clock().now < 1210) run->frame(1);
  int recovered = data->GetCurrencyValue(EnumCurrency::Energy);
  // Frames of one second run the clock to 1210. That holds two whole periods of 600 seconds, so 1
  // becomes 3.
  EXPECT_EQ(recovered, 1 + int(engine::clock().now / 600));
}

}  // namespace
