/*
 * Reads the tables in the texts folder once and answers keys with texts in the chosen language.
 * TextStore maps a key to a row of texts in which a language has the same place in every row;
 * ChosenLanguage holds only that place, so a change of language swaps one number and no texts.
 * Lookups fall back to place 0, except findText with a named language. setLanguage moves the place
 * before it tells components and listeners, so what they then ask for comes in the new language.
 */
#include "engine/text/translate.h"
#include "engine/basics/ordered_map.h"
#include "engine/basics/tab_file.h"
#include "engine/platform/preferences.h"
#include "engine/tree/runtime.h"
#include <algorithm>
#include <cstdlib>
#include <filesystem>

namespace engine {

namespace {

struct TextStore {  // the files; they do not change while the program runs
  std::vector<std::string> languages;
  OrderedMap<std::string, std::vector<std::string>> texts;  // one for each language, empty where it is missing
  std::unordered_map<std::string, std::string> unknown;     // keys shown as they are

  TextStore() {
    std::vector<std::filesystem::path> files;
    std::error_code none;
    for (auto& entry : std::filesystem::directory_iterator(dataPath("texts"), none))
      if (entry.path().extension() == ".tsv") files.push_back(entry.path());
    // A directory is listed in no particular order, yet the first header read decides which
    // language gets place 0, the fallback. Sorting makes that the same on every machine.
    std::sort(files.begin(), files.end());
    for (auto& path : files) read(path);
    // Place 0 must exist: language() and the warning in translate() index it unchecked.
    if (languages.empty()) {
      logError("no texts in " + dataPath("texts"));
      languages.push_back("English");
    }
  }
  void read(const std::filesystem::path& path) {
    std::string text, category = path.stem().string();
    if (!readFile(path.string(), text)) return logError("cannot read " + path.string());
    TabFile file(std::move(text));
    if (file.rows.empty()) return;
    // Where each column of this file belongs in a row. With English and Spanish known, a header of
    // key, Spanish, German gives places 1 and 2, and German is appended. The place is taken before
    // the append, which may invalidate the iterator.
    std::vector<std::size_t> places;
    for (std::size_t i = 1; i < file.rows[0].size(); i++) {
      auto at = std::find(languages.begin(), languages.end(), file.rows[0][i]);
      places.push_back(std::size_t(at - languages.begin()));
      if (at == languages.end()) languages.emplace_back(file.rows[0][i]);
    }
    for (std::size_t row = 1; row < file.rows.size(); row++) {
      auto& cells = file.rows[row];
      if (cells[0].empty()) continue;
      // A row is as long as the list of languages known by now. A later file can add more, so
      // lookups compare the place with the row's size first.
      std::vector<std::string> all(languages.size());
      for (std::size_t i = 1; i < cells.size() && i <= places.size(); i++) all[places[i - 1]] = cells[i];
      std::string key = category + "/" + std::string(cells[0]);
      if (!texts.add(key, std::move(all))) logWarning("text " + key + " stands twice");
    }
  }
};
TextStore& textStore() {
  static TextStore store;
  return store;
}

struct ChosenLanguage {
  std::size_t place = 0;

  ChosenLanguage() {
    // A stored language wins. Headless runs without a usable one stay at place 0, whatever the
    // machine's locale.
    if (choose(preferences().text("Language")) || Runtime::current().options.headless) return;
    // That of the machine: the first two letters of its locale.
    static constexpr std::pair<std::string_view, std::string_view> codes[] = {
        {"en", "English"}, {"es", "Spanish"},    {"de", "German"}, {"ar", "Arabic"},
        {"fr", "French"},  {"pt", "Portuguese"}, {"ru", "Russian"}};
    // The first variable that is set and not empty decides alone: with LC_ALL at "C" and LANG at
    // "de_DE" the place stays 0.
    for (auto* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
      const char* locale = std::getenv(variable);
      if (!locale || !*locale) continue;
      for (auto& [code, name] : codes)
        if (std::string_view(locale).starts_with(code)) choose(name);
      return;
    }
  }
  // An unknown name leaves the place as it was, which setLanguage and the constructor rely on.
  bool choose(std::string_view name) {
    auto& all = textStore().languages;
    auto at = std::find(all.begin(), all.end(), name);
    if (at == all.end()) return false;
    place = std::size_t(at - all.begin());
    return true;
  }
};
ChosenLanguage& chosen() { return Runtime::current().state<ChosenLanguage>(); }
std::size_t languagePlace() { return Runtime::exists() ? chosen().place : 0; }

// An empty cell counts as missing, both at the wanted place and at place 0; null means that
// neither has a text.
const std::string* firstOf(const std::vector<std::string>& all, std::size_t place) {
  if (place < all.size() && !all[place].empty()) return &all[place];
  return all.empty() || all[0].empty() ? nullptr : &all[0];
}

}  // namespace

const std::string* findText(std::string_view key) {
  auto* all = textStore().texts.find(key);
  return all ? firstOf(*all, languagePlace()) : nullptr;
}

const std::string* findText(std::string_view key, std::string_view inLanguage) {
  auto& store = textStore();
  auto* all = store.texts.find(key);
  // An unknown language gives the place past the last one, which no row reaches, so the size check
  // below answers null.
  auto place = std::size_t(std::find(store.languages.begin(), store.languages.end(), inLanguage) - store.languages.begin());
  return all && place < all->size() && !(*all)[place].empty() ? &(*all)[place] : nullptr;
}

const std::string& translate(std::string_view key) {
  auto& store = textStore();
  std::size_t place = languagePlace();
  auto* all = store.texts.find(key);
  auto* text = all ? firstOf(*all, place) : nullptr;
  // firstOf doesn't say whether it fell back; comparing addresses does. Only a text from the
  // wanted place returns without a warning.
  if (text && (place < all->size() && text == &(*all)[place])) return *text;
  logOnce(LogLevel::Warning, "no text " + std::string(key) + " in " + store.languages[text ? place : 0]);
  // The caller gets a reference, so an unknown key needs a string that lives on. Those in an
  // unordered_map stay where they are as it grows.
  return text ? *text : store.unknown.try_emplace(std::string(key), key).first->second;
}

std::string fillText(std::string text, const TextParams& params) {
  std::string out;
  std::size_t from = 0;
  for (std::size_t open; (open = text.find('{', from)) != text.npos;) {  // one pass: values may hold braces themselves
    // A name runs from the first opening brace to the next closing one. "{A} of {B}" with only A
    // given as 7 becomes "7 of {B}"; an opening brace without an end stops the pass, and the rest
    // is copied.
    std::size_t close = text.find('}', open);
    if (close == text.npos) break;
    std::string_view name = std::string_view(text).substr(open + 1, close - open - 1);
    auto param = std::find_if(params.begin(), params.end(), [&](auto& p) { return p.first == name; });
    out.append(text, from, open - from);
    if (param != params.end()) out += param->second;
    else out.append(text, open, close - open + 1);
    from = close + 1;
  }
  // A zero here means that no marker was closed, so nothing has gone into out yet.
  return from ? out.append(text, from) : text;
}
std::string translate(std::string_view key, const TextParams& params) { return fillText(translate(key), params); }

std::vector<std::string> textKeys() {
  std::vector<std::string> keys;
  for (auto& entry : textStore().texts) keys.push_back(entry.first);
  return keys;
}

const std::vector<std::string>& languages() { return textStore().languages; }
const std::string& language() { return textStore().languages[languagePlace()]; }

bool setLanguage(std::string_view name) {
  auto& now = chosen();
  std::size_t before = now.place;
  if (!now.choose(name)) return false;
  // Stored even when the place stays the same, so a language taken from the locale becomes a fixed
  // choice once it is set by name.
  preferences().set("Language", name);
  if (now.place == before) return true;
  auto tell = [](auto&& self, Node& node) -> void {
    // Goes by index and asks for the size anew each time, because languageChanged may alter the
    // list of components.
    for (std::size_t i = 0; i < node.components().size(); i++)
      contained("languageChanged", [&] { node.components()[i]->languageChanged(); });
    node.eachChild([&](Node& child) { self(self, child); });
  };
  tell(tell, Runtime::current().scene());
  tell(tell, Runtime::current().lasting());
  signal<LanguageSignal>().dispatch();
  return true;
}

}  // namespace engine
