/*
 * Checks tables, texts and pictures and collects the faults in words. dataFaults() lends one
 * Findings to the books; reading the tables, checking the texts and the added checks fill it with
 * errors, with names that are defined and with names that are used. checkNames() compares the two
 * kinds, so it has to come after all that add names. dataCheck() joins the designers' own Python
 * checks and the look for stale keys, prints everything and returns 0 only if nothing was found.
 */
#include "engine/art/atlas.h"
#include "engine/figures/figure_data.h"
#include "engine/templates/template.h"
#include "engine/text/fonts.h"
#include "engine/text/translate.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_base.h"
#include "game/tools/data_tools.h"
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <set>

namespace Game {

namespace {
// A static inside the function, so that addDataCheck() works even while other static objects are
// still being set up.
std::vector<DataCheck>& dataChecks() {
  static std::vector<DataCheck> checks;
  return checks;
}

void checkTables(Books& books, Books::Findings& findings) {
  // What one table throws becomes a fault in the list, and the tables after it are still read.
  for (auto& [path, asset] : TableAsset::all()) {
    try {
      asset.import(books);
    } catch (const std::exception& error) { findings.errors.push_back(error.what()); }
  }
// The other direction: a path listed in DATACONNECTOR_TABLES must have a class registered for it.
#define X(accessor, Class, path) \
  if (!TableAsset::all().contains(path)) findings.errors.push_back(std::string(path) + ": no class reads this table");
  DATACONNECTOR_TABLES(X)
#undef X
}

// Markers such as {0} and {STAGE}: each language must have those of the first.
std::multiset<std::string_view> markersOf(std::string_view text) {
  // A multiset, so order is free but number counts: "{0} of {0}" does not match a text with one
  // {0}. The views point into the text, which must outlive them.
  std::multiset<std::string_view> found;
  for (std::size_t open = 0; (open = text.find('{', open)) != text.npos; ++open)
    if (auto close = text.find('}', open); close != text.npos) found.insert(text.substr(open, close - open + 1));
  return found;
}
bool hasFont(char32_t letter) {
  // Control characters such as a line break need no picture. For the rest it is enough if one of
  // the fonts has the letter.
  return letter < ' ' || std::ranges::any_of(Fonts::all().files(), [&](auto& font) { return font.glyph(letter) != 0; });
}
void checkTexts(Books::Findings& findings) {
  std::map<std::string, std::vector<std::string>> missing;
  std::set<std::string> unreadable;
  for (auto& key : textKeys()) {
    findings.defined.push_back({"text", key, "texts"});
    auto* first = findText(key, languages()[0]);
    for (auto& name : languages()) {
      auto* text = findText(key, name);
      if (!text) missing[name].push_back(key);
      else if (first && markersOf(*text) != markersOf(*first))
        findings.errors.push_back("texts/" + key + ": the markers in " + name + " differ from those in " + languages()[0] +
                                  ": \"" + *text + "\"");
      // nextLetter() moves `at` behind the letter while `from` keeps its beginning, so the message
      // can show all its bytes. The insert comes last in the condition: only a letter without a
      // font marks the language, and each language is told of once.
      for (std::size_t at = 0, from; text && (from = at) < text->size();)
        if (!hasFont(nextLetter(*text, at)) && unreadable.insert(name).second)
          findings.errors.push_back("texts/" + key + ": no font has \"" + text->substr(from, at - from) + "\", which " +
                                    name + " needs: CMakeLists.txt names the fonts");
    }
  }
  for (auto& [name, keys] : missing) {  // a new language lacks many
    // With 12 missing, five keys are named and one more line gives the total of 12.
    for (std::size_t i = 0; i < std::min<std::size_t>(keys.size(), 5); i++)
      findings.errors.push_back("texts/" + keys[i] + ": missing in " + name);
    if (keys.size() > 5) findings.errors.push_back("texts: " + std::to_string(keys.size()) + " are missing in " + name);
  }
  for (auto& name : languages()) {
    // A language is itself a name that others may use, and it asks in turn for a "language label"
    // of the same name.
    findings.defined.push_back({"language", name, "texts"});
    findings.named.push_back({"language label", name, "texts"});
  }
}

void checkMarker(const std::string& marker, const std::string& key, const std::string& place, Books::Findings& findings) {
  // A language that lacks the whole text is passed over here, since checkTexts() reports that.
  for (auto& name : languages())
    if (auto* text = findText(key, name); text && text->find(marker) == text->npos)
      findings.errors.push_back(place + ": the text " + key + " lacks " + marker + " in " + name);
}
void checkPictures(Books::Findings& findings) {
  for (auto [cell, end] = cellsBelow(""); cell != end; ++cell)
    if (cell->baked.isBroken) {
      std::string file(cell->name);
      // "figures/a/b" becomes "figures/a". Several broken parts then give the same sentence, which
      // dataFaults() keeps only once.
      if (file.starts_with("figures/")) file.resize(file.rfind('/'));  // it holds all parts
      findings.errors.push_back("art: the file of \"" + file + "\" cannot be drawn");
    }
}
void checkNames(Books::Findings& findings, bool areTablesSound) {
  std::map<std::string, std::set<std::string>> known;
  for (auto& [kind, key, place] : findings.defined) known[kind].insert(key);
  // Pictures, figures and templates are looked up where they live. Any other kind must have been
  // defined in the findings; a kind nobody defined has an empty set, so nothing of it is known.
  auto isKnown = [&](const std::string& kind, const std::string& key) {
    if (kind == "picture") return Sprite::exists(key);
    if (kind == "figure") return FigureData::exists(key);
    if (kind == "template") return Prefab::exists(key);
    return known[kind].contains(key);
  };
  std::map<std::string, int> told;  // a row that cannot be read is missed in many places, and many rows in even more
  // The kind "text with {0}" carries a marker: cutting its first ten characters leaves "{0}",
  // which the text must contain.
  for (auto& [kind, key, place] : findings.named)
    if (kind.starts_with("text with ")) checkMarker(kind.substr(10), key, place, findings);
    else if (!isKnown(kind, key)) {
      std::string fault = "there is no " + kind + " \"" + key + "\"";
      // The first five times tell the place, the sixth says "in more places", and later ones are
      // silent. With unsound tables the count runs per kind instead of per name, which keeps the
      // list much shorter.
      if (int times = ++told[areTablesSound ? fault : kind]; times <= 6)
        findings.errors.push_back((times <= 5 ? place : "in more places") + ": " + fault);
    }
}
}  // namespace

// Returns a value so that a static variable can be initialised with the call and so register a
// check.
bool addDataCheck(DataCheck check) {
  dataChecks().push_back(check);
  return true;
}

std::vector<std::string> dataFaults(Books& books) {
  Books::Findings findings;
  // The books write into this local object, so the pointer is taken back before the function
  // returns.
  books.findings = &findings;
  checkTables(books, findings);
  // Taken before the texts are checked: only faults of the tables hold back the added checks.
  bool isSound = findings.errors.empty();
  books.findCutOff();
  checkTexts(findings);
  for (auto check : dataChecks()) {
    if (!isSound) break;  // all that name something of a sheet that cannot be read would be blamed, too
    try {
      check(findings);
    } catch (const std::exception& error) { findings.errors.push_back(error.what()); }
  }
  checkPictures(findings);
  checkNames(findings, isSound);
  books.findings = nullptr;
  std::set<std::string> told;
  // Keeps the first of equal faults and the order of the rest.
  std::erase_if(findings.errors, [&](auto& fault) { return !told.insert(fault).second; });
  return findings.errors;
}

std::string designersFaults(bool isBrief) {
  std::string folder = dataPath("../tools/books"), faults;
  std::vector<std::pair<std::string, FILE*>> checks;  // side by side
  std::error_code none;
  // Starts all scripts before the output of any is read, so they run at the same time. A folder
  // that is not there sets the error code instead of throwing, and no script runs.
  for (auto& file : std::filesystem::directory_iterator(folder, none))
    if (std::string name = file.path().filename(); name.starts_with("check_") && name.ends_with(".py"))
      checks.emplace_back(name, popen(("python3 -B '" + file.path().string() + "' 2>&1").c_str(), "r"));
  for (auto& [name, output] : checks) {
    std::string said;
    char part[4096];
    while (output && std::fgets(part, sizeof part, output)) said += part;
    // Leaves only the last line of a Python traceback, the one with the error itself. The search
    // starts before the final line break, which would otherwise be the one found.
    if (isBrief && said.starts_with("Traceback")) said.erase(0, said.rfind('\n', said.size() - 2) + 1);
    // A script counts as failed if it could not be started or did not exit with 0. What a
    // successful one prints is dropped.
    if (!output || pclose(output) != 0) faults += "tools/books/" + name + ":\n" + said;
  }
  return faults;
}

int dataCheck() {
  Books books;
  auto faults = dataFaults(books);
  // Once the tables have faults of their own, the scripts are asked to be brief.
  if (auto rules = designersFaults(!faults.empty()); !rules.empty()) faults.push_back(rules);
  for (auto& fault : faults) std::printf("%s\n", fault.c_str());
  // Constants of the code that no row stands behind any more; only where the code is at hand.
  std::string keys = dataPath("../game/tables/keys");
  bool isStale = std::filesystem::exists(keys) && dataKeys(keys, true);
  return faults.empty() && !isStale ? 0 : 1;
}

}  // namespace Game
