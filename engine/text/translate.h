#pragma once
// What the player reads: data/texts/<Category>.tsv, one column a language. The key of a text is "Category/term".
//   translate("Button/btn_cancel")                          in the player's language
//   translate("Common/stage", {{"STAGE", "7"}})             with its markers {STAGE} filled in
// A text that is missing in a language shows in English, one that is missing altogether as its key; both are logged once.
#include "engine/globals/signal.h"

namespace engine {

using TextParams = std::vector<std::pair<std::string_view, std::string>>;

const std::string& translate(std::string_view key);  // asked anew each time: never keep the answer across a change
std::string translate(std::string_view key, const TextParams& params);
std::string fillText(std::string text, const TextParams& params);  // {NAME} -> its value; unknown markers stay
const std::string* findText(std::string_view key);                 // quietly; null when there is none in any language
const std::string* findText(std::string_view key, std::string_view inLanguage);  // null when it is missing in that one
std::vector<std::string> textKeys();                                             // all, in the order of their files

const std::vector<std::string>& languages();  // "English", "Spanish" ...: the first is the one that is always complete
const std::string& language();                // the player's, else the machine's, else the first
// Kept in the preferences. Every component is told (languageChanged), then LanguageSignal. False when there is none of that
// name.
bool setLanguage(std::string_view name);
struct LanguageSignal : Signal<> {};

// A text that the code asks for by name: called, it answers the text.
struct TextKey {
  const char* key;
  const std::string& operator()() const { return translate(key); }
  std::string operator()(const TextParams& params) const { return translate(key, params); }
  constexpr operator std::string_view() const { return key; }
};

}  // namespace engine
