/*
 * Splits marked-up text into plain UTF-8 and a list of parts with size, colour or icon.
 * readRichText walks the bytes and offers what stands between '<' and '>' to RichTextReader::tag,
 * which changes the stacks of sizes and colours and lets begin() open a part at the present end of
 * the plain text. escapeRichText prepares foreign text for this: its invisible guard keeps a tag
 * or a line break from matching, and readRichText drops it again.
 */
#include "engine/text/rich_text.h"
#include "engine/text/fonts.h"
#include "engine/text/text.h"

namespace engine {
namespace {

constexpr std::string_view kGuard = "\xE2\x81\xA0";  // U+2060, invisible: after '<' or '\' it keeps both from being read
constexpr std::string_view kIcon = "\xEF\xBF\xBC";   // U+FFFC

std::string_view unquoted(std::string_view value) {
  value = trim(value);
  if (value.size() > 1 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
  return value;
}

struct RichTextReader {
  RichText out;
  // The bottom entries stand for the whole text's own size and colour; closing tags leave them in
  // place, so back() is valid.
  std::vector<float> sizes{0};
  std::vector<std::optional<Color>> colors{std::nullopt};

  void begin(bool isIcon = false, Sprite icon = {}) {
    RichText::Part part{out.plain.size(), sizes.back(), colors.back(), icon, isIcon};
    // Tags in a row, as in <size=30><color=red>, begin at the same byte: the later part replaces
    // the earlier, so no two parts begin together.
    if (!out.parts.empty() && out.parts.back().begin == part.begin) out.parts.back() = part;
    else out.parts.push_back(part);
  }

  // True when it is one of ours; all others are shown as they stand.
  bool tag(std::string_view body) {
    if (body == "/color") {
      if (colors.size() > 1) colors.pop_back();
    } else if (body == "/size") {
      if (sizes.size() > 1) sizes.pop_back();
    } else if (body.starts_with("color=")) {
      auto color = readColor(unquoted(body.substr(6)));
      if (!color) return false;
      colors.push_back(color);
    } else if (body.starts_with("size=")) {
      std::string_view value = unquoted(body.substr(5));
      bool share = value.ends_with('%');
      float size = 0;
      if (!readNumber(share ? value.substr(0, value.size() - 1) : value, size) || !(size > 0 && size <= 1000)) return false;
      // <size=50%> is kept as -0.5, a share of the text's base size and not of an enclosing tag.
      // Zero is refused above, since it stands for the base size.
      sizes.push_back(share ? -size / 100 : size);
    } else if (body.starts_with("sprite name=")) {
      std::string_view name = unquoted(body.substr(12));
      std::string inlineName = "inline/" + std::string(name);
      begin(true, Sprite::find(Sprite::exists(inlineName) ? std::string_view(inlineName) : name));
      out.plain += kIcon;
    } else {
      return body == "b" || body == "/b" || body == "/sprite";  // all our letters are bold
    }
    begin();
    return true;
  }
};

}  // namespace

RichText readRichText(std::string_view text) {
  RichTextReader reader;
  reader.begin();
  std::string& plain = reader.out.plain;
  plain.reserve(text.size());
  for (std::size_t i = 0; i < text.size();) {
    std::string_view rest = text.substr(i);
    if (rest[0] == '<') {
      // In "a < b <color=red>" the first '<' meets another '<' before a '>' and stays a plain
      // letter.
      std::size_t end = rest.find_first_of("<>", 1);
      if (end != rest.npos && rest[end] == '>' && reader.tag(rest.substr(1, end - 1))) {
        i += end + 1;
        continue;
      }
    }
    if (rest[0] == '\\' && rest.size() > 1 && rest[1] == 'n') {
      plain += '\n';
      i += 2;
    } else if (rest.starts_with(kGuard)) {
      i += kGuard.size();
    } else if (rest.starts_with("\u202F")) {  // the narrow blank within numbers: our fonts lack it
      plain += "\u00A0";
      i += 3;
    } else {
      if (rest[0] != '\r' && rest[0] != '\0') plain += rest[0];
      i++;
    }
  }
  for (std::size_t i = 0; i < plain.size();) {
    std::size_t begin = i;
    // One byte for one, so the parts' begins stay right; a real U+FFFD takes three bytes and is
    // left alone.
    if (nextLetter(plain, i) == 0xFFFD && i == begin + 1) plain[begin] = '?';  // a broken byte
  }
  return std::move(reader.out);
}

std::string escapeRichText(std::string_view foreign) {
  std::string out;
  out.reserve(foreign.size());
  for (char c : foreign) {
    out += c;
    if (c == '<' || c == '\\') out += kGuard;
  }
  return out;
}

}  // namespace engine
