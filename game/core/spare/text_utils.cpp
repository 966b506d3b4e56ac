/*
 * Cuts, cleans and formats texts, and writes a node's path in the tree. The functions keep no
 * state; those that change a text return a new one.
 */
#include "game/core/spare/text_utils.h"
#include "engine/platform/platform.h"
#include "game/core/string_extensions.h"

namespace Game {

static bool isLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
static bool isCapital(char c) { return c >= 'A' && c <= 'Z'; }

bool IsNullOrWhitespace(std::string_view s) { return trim(s).empty(); }
std::string RemoveLetter(std::string_view s) {
  std::string rest;
  std::copy_if(s.begin(), s.end(), std::back_inserter(rest), [](char c) { return !isLetter(c); });
  return std::string(trim(rest));
}
// "abcdefgh" with a limit of 6 gives "abc...". A longer text with a limit below 3 becomes just
// "...".
std::string WithEllipsisTrim(std::string_view s, int charLimit) {
  int length = 0;
  std::size_t keep = 0;  // bytes of the first charLimit - 3 characters
  for (std::size_t i = 0; i < s.size(); i++) {
    // In UTF-8 the bytes 10xxxxxx continue a character, so only first bytes are counted and a cut
    // never splits one.
    if ((s[i] & 0xc0) == 0x80) continue;  // goes on with a character
    if (length == std::max(charLimit - 3, 0)) keep = i;
    ++length;
  }
  return charLimit >= length ? std::string(s) : std::string(s.substr(0, keep)) + "...";
}
bool Contains(std::string_view s, std::string_view toCheck, bool ignoreCase) {
  return ignoreCase ? lower(s).find(lower(toCheck)) != std::string::npos : s.find(toCheck) != s.npos;
}
std::string CamelToTitleCase(std::string_view input) {
  std::string text;
  for (char c : input) {
    // Each capital after the start gets its own space: "HTMLText" becomes "H T M L Text".
    if (!text.empty() && isCapital(c)) text += ' ';
    text += text.empty() && c >= 'a' && c <= 'z' ? char(c - 32) : c;
  }
  return text;
}
std::string UnescapeXML(std::string_view s) {
  std::string text(s);
  // &amp; comes last, or "&amp;lt;" would be unescaped twice and end as "<" instead of "&lt;".
  for (auto [from, to] : {std::pair{"&apos;", "'"}, {"&quot;", "\""}, {"&gt;", ">"}, {"&lt;", "<"}, {"&amp;", "&"}})
    text = replaceAll(std::move(text), from, to);
  return text;
}
std::string FormatThousands(float num) {
  if (num >= 100'000) return FormatThousands(num / 1000) + "K";
  // Rounds to hundreds first: 12345 gives 123, then 12.3.
  if (num >= 10'000) return numberText(std::round(double(num) / 100) / 10) + "K";
  return ToCurrencyString(std::llround(num));
}
void CopyToClipboard(const std::string& str) { platform().copyText(str); }
std::string GetSceneHierarchyPath(const Node& node, bool includeBase) {
  std::string path;
  // Climbs to the root and puts each name in front. Without the base a root gives "".
  for (const Node* n = includeBase ? &node : node.parent(); n; n = n->parent())
    path = n->name + (path.empty() ? "" : "/" + path);
  return path;
}

}  // namespace Game
