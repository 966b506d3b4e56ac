/*
 * Prints game tables as JSON and writes headers of C++ constants from their rows and from the text
 * keys. dataCommand picks the job by the first word and the number of words, and falls through to
 * the usage text when nothing fits. For the constants, dataKeys builds a header wholly in memory,
 * then compares it with the file on disk, so an unchanged list is not written again. Lists that
 * become enums first pass a check that the numbers already in the file stay where they are.
 */
#include "game/tools/data_tools.h"
#include "engine/text/translate.h"
#include "game/tables/db_base.h"
#include "game/tools/command.h"
#include <cstdio>
#include <fstream>

namespace Game {

int dataShow(std::string_view name, std::string_view key) {
  // The search goes on after a match, so of two tables that answer to the name the later one is
  // shown.
  TableAsset* asset = nullptr;
  for (auto& [path, one] : TableAsset::all())
    if (path == name || one.name == name) asset = &one;
  if (!asset) {
    std::fprintf(stderr, "There is no table \"%.*s\". These are there:\n", int(name.size()), name.data());
    for (auto& entry : TableAsset::all()) std::fprintf(stderr, "  %s\n", entry.second.name.c_str());
    return 1;
  }
  Books books;
  const DB_Base& table = asset->load(books);
  const Type& type = asset->type();
  // The fields lie in the class itself, whose address may differ from that of its base.
  auto* object = static_cast<const char*>(dynamic_cast<const void*>(&table));
  if (key.empty()) {
    std::printf("%s\n", writeJson(type, object, JsonForm::Words).c_str());
    return 0;
  }
  // The callback below captures nothing and gets a bare pointer, so what it needs and what it
  // finds travel in this struct.
  struct Search {
    std::string_view key;
    const Type* item;
    bool found = false;
  } search{key, nullptr};
  // Fields that are no maps have no keyed rows and are passed over. The walk does not stop at a
  // hit: a key that stands in two maps of the table prints both rows.
  for (auto& field : type.fields) {
    if (field.type().kind != Kind::Map) continue;
    search.item = &field.type().item();
    field.type().each(object + field.offset, &search, [](void* context, std::string_view itemKey, const void* row) {
      auto& s = *static_cast<Search*>(context);
      if (itemKey != s.key) return;
      s.found = true;
      std::printf("%s\n", writeJson(*s.item, row, JsonForm::Words).c_str());
    });
  }
  if (!search.found) std::fprintf(stderr, "%s has no row \"%.*s\"\n", asset->name.c_str(), int(key.size()), key.data());
  return search.found ? 0 : 1;
}

// ---- Constants.
namespace {
// "HeroKey" becomes "hero_key": a capital gets an underscore before it unless it is the first
// letter. Capitals in a row are parted too, so "DB" gives "d_b".
std::string snakeCase(std::string_view type) {
  std::string name;
  for (char c : type) {
    if (c >= 'A' && c <= 'Z') {
      if (!name.empty()) name += '_';
      c = char(c - 'A' + 'a');
    }
    name += c;
  }
  return name;
}
// A row named like one of these C++ keywords could not be a constant's name, so "new" becomes
// "new_". The text that the constant holds stays "new".
std::string identifier(std::string name) {
  for (std::string_view taken :
       {"auto",   "break", "case",   "class",  "continue", "default", "delete", "do",   "double",  "else",
        "false",  "float", "for",    "friend", "if",       "int",     "new",    "or",   "private", "public",
        "return", "short", "switch", "this",   "true",     "union",   "void",   "while"})
    if (name == taken) return name + "_";
  return name;
}
std::string textLiteral(std::string_view text) {
  // Backslashes come first. The other way round, the ones just put before the quotes would be
  // doubled and the quotes would end the literal.
  return "\"" + replaceAll(replaceAll(std::string(text), "\\", "\\\\"), "\"", "\\\"") + "\"";
}

// A saved number must keep its meaning: what the old file names may not change its place.
void checkNumbers(const KeyFile& keys, std::string_view old) {
  // Looks in the old text for "  Gem = " and compares what follows with the row's present place. A
  // name that the old text lacks is new and free to take any place. A row taken out of the middle
  // shows up through those after it, as they move up by one.
  for (std::size_t i = 0; i < keys.keys.size(); i++) {
    std::string name = "  " + keys.keys[i].first + " = ";
    auto at = old.find(name);
    // The comma belongs to the comparison: without it, place 1 would also accept an old 12.
    if (at != old.npos && !old.substr(at + name.size()).starts_with(std::to_string(i) + ","))
      fail(keys.type + "::" + keys.keys[i].first + " would change its number, which saves hold. New rows come last");
  }
}
std::string keyHeader(const KeyFile& keys, std::string_view table) {
  std::string out = "#pragma once\n// Written by `./play data keys` from " + std::string(table) + ".";
  if (keys.isEnum) out += " Saves hold these numbers: they never change, and new ones come last.\n#include <cstdint>";
  out += "\n\nnamespace Game {\n" + std::string(keys.isEnum ? "enum class " : "struct ") + keys.type +
         (keys.isEnum ? " : std::int32_t {\n" : " {\n");
  std::string group;
  for (std::size_t i = 0; i < keys.keys.size(); i++) {
    auto [name, text] = keys.keys[i];
    // A key "Kai::Epic" is written as Epic inside a nested struct Kai. The struct is closed and
    // the next one opened when the part before the colons changes from one row to the next, so the
    // rows of a group must stand together; otherwise the same struct would be declared twice.
    if (auto colon = name.find("::"); colon != name.npos || !group.empty()) {
      auto next = name.substr(0, std::min(colon, name.size()));
      if (next != group) out += (group.empty() ? "" : "  };\n") + ("  struct " + next) + " {\n";
      group = next;
      name = name.substr(colon + 2);
      out += "  ";
    }
    out += keys.isEnum ? "  " + name + " = " + std::to_string(i) + ",\n"
                       : "  static constexpr char " + identifier(name) + "[] = " + textLiteral(text) + ";\n";
  }
  return out + (group.empty() ? "" : "  };\n") + "};\n}\n";
}
std::string termHeader() {
  std::string out =
      "#pragma once\n// Written by `./play data keys` from data/texts: every text by its name.\n"
      "//   ScriptLocalization::Button::btn_cancel()    in the player's language\n"
      "//   ScriptTerms::Button::btn_cancel             the key itself\n#include \"engine/text/translate.h\"\n\nnamespace "
      "Game::ScriptLocalization {\n";
  std::string category;
  for (auto& key : textKeys()) {
    // "Button/btn_cancel" becomes the constant btn_cancel in namespace Button. The namespace is
    // closed and opened where the category changes; C++ lets a namespace be opened again, so
    // scattered categories still compile.
    auto slash = key.find('/');
    if (key.substr(0, slash) != category) {
      if (!category.empty()) out += "}\n";
      category = key.substr(0, slash);
      out += "namespace " + category + " {\n";
    }
    out += "inline constexpr engine::TextKey " + identifier(key.substr(slash + 1)) + "{\"" + key + "\"};\n";
  }
  return out + (category.empty() ? "" : "}\n") + "}\nnamespace Game {\nnamespace ScriptTerms = ScriptLocalization;\n}\n";
}
}  // namespace

int dataKeys(const std::string& folder, bool onlyCheck, std::string_view wanted) {
  int status = 0;
  // With no name asked for there is nothing to miss. Otherwise put sets this once a list of that
  // name comes by, whether or not its file has to change.
  bool isKnown = wanted.empty();
  auto put = [&](std::string_view type, const std::string& text, const KeyFile* keys) {
    std::string file = folder + "/" + snakeCase(type) + ".h", old;
    isKnown = isKnown || type == wanted;
    if (!readFile(file, old) && type != wanted) return;  // no code asked for this list
    // Comes before the write, so a file whose numbers would move is left as it was. It runs for
    // onlyCheck too.
    if (keys && keys->isEnum) checkNumbers(*keys, old);
    // Leaving an equal file alone also keeps its time stamp, so a build does not compile again
    // what includes it.
    if (old == text) return;
    if (onlyCheck) {
      std::printf("%s is out of date: run `./play data keys`\n", file.c_str());
      // The status is kept and the remaining lists still get their turn, so one run names each
      // file that is out of date.
      status = 1;
    } else if (!(std::ofstream(file, std::ios::binary) << text << std::flush)) {
      std::printf("%s cannot be written\n", file.c_str());
      status = 1;
    }
  };
  try {
    Books books;
    for (auto& [path, asset] : TableAsset::all()) {
      KeyFile keys = asset.load(books).GenerateId();
      if (!keys.type.empty() && !keys.keys.empty()) put(keys.type, keyHeader(keys, asset.name), &keys);
    }
    // Texts have no numbers to keep, hence no KeyFile for the check.
    put("ScriptTerms", termHeader(), nullptr);
  } catch (const Error& error) {
    std::printf("%s\n", error.what());
    return 1;
  }
  if (!isKnown) std::printf("There are no keys named \"%.*s\"\n", int(wanted.size()), wanted.data());
  return isKnown ? status : 1;
}

int dataCommand(const std::vector<std::string>& words) {
  std::string_view what = words.empty() ? std::string_view() : words[0];
  if (what == "check" && words.size() == 1) return dataCheck();
  if (what == "show" && (words.size() == 2 || words.size() == 3))
    return dataShow(words[1], words.size() > 2 ? words[2] : std::string_view());
  if (what == "keys" && words.size() <= 2)
    return dataKeys(dataPath("../game/tables/keys"), false, words.size() > 1 ? words[1] : std::string_view());
  std::fprintf(
      stderr,
      "data check             reads everything and tells what is wrong\n"
      "data show TABLE [KEY]  a table, or one of its rows\n"
      "data keys [NAME]       writes the constants in game/tables/keys anew, or begins a list: HeroKey, ScriptTerms...\n");
  // Wrong use answers 2, apart from the 1 of a job that failed.
  return 2;
}

static const Command dataEntry{"data", "check | show TABLE [KEY] | keys [NAME]",
                               "Checks and shows what the designers wrote.", dataCommand};

}  // namespace Game
