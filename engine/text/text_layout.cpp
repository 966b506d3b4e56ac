/*
 * Lays out rich text with Pango and shrinks it until it fits its room or reaches the smallest
 * size. layOut builds a TextLayouter, whose constructor reads the tags, settles the direction,
 * numbers the letters and sets up a PangoLayout shared by successive calls. run() then has
 * shrinkToFit call tryScale with falling sizes; each try sets attributes, turns Pango's lines into
 * glyphs and icons through addLine and aligns them in place(). Byte offsets tie parts, letter
 * numbers and Pango's clusters together, so the plain text must not change once the numbers are
 * counted.
 */
#include "engine/text/text_layout.h"
#include "engine/text/fonts.h"
#include "engine/text/rich_text.h"
#include <algorithm>
#include <pango/pangocairo.h>

namespace engine {
namespace {

// Shares of the letters' size. Fonts tell heights of their own that would set lines unevenly; these make rows alike.
constexpr float kLine = 1.14f, kArabicLine = 1.3f;
constexpr float kArabicBlank = 0.12f;  // what a Latin blank lacks among Arabic words
constexpr float kIconWidth = 1.15f, kIconSize = 1.1f;
constexpr float kCapital = 0.72f;  // a single line fits when its capitals do

bool isRightToLeft(char32_t letter) { return letter >= 0x590 && (letter < 0x900 || (letter >= 0xFB1D && letter < 0xFEFF)); }

// A word counts once, by its first letter that tells a direction; digits and ASCII signs are
// passed over. One foreign name before one Arabic word makes 1 to 1 and reads from the right, two
// before one do not.
bool readsRightToLeft(const std::string& text) {
  int left = 0, right = 0;  // words: an address or a name is one, however long
  bool isNew = true, beginsRight = false;
  for (std::size_t at = 0; at < text.size();) {
    char32_t letter = nextLetter(text, at);
    bool isRight = isRightToLeft(letter);
    if (letter <= ' ') isNew = true;
    else if (isNew && (isRight || letter > 0xBF || (letter | 32) - 'a' < 26u)) {
      if (left + right == 0) beginsRight = isRight;
      (isRight ? right : left)++;
      isNew = false;
    }
  }
  return beginsRight || (right > 0 && right >= left);  // sentences may begin with a foreign name, or list many
}

constexpr std::string_view kLeftMark = "\u200E", kRightMark = "\u200F";  // invisible letters of either direction

bool isDigit(char c) { return c >= '0' && c <= '9'; }

bool isLatin(char c) { return unsigned((c | 32) - 'a') < 26u; }

// Where the number or the word with digits that begins here ends: "-15%", "+1.5", "$4.99", "12 480", "01:30", "12 / 30",
// "5s", "2d:05h:12m", "2030-01-31", "ab12-9f"; the same place when there is none.
std::size_t endOfNumber(std::string_view text, std::size_t at) {
  std::size_t begin = at;
  auto digits = [&](std::size_t i) {
    std::size_t n = 0;
    while (i + n < text.size() && isDigit(text[i + n])) n++;
    return n;
  };
  auto letters = [&](std::size_t i) {
    std::size_t n = 0;
    while (i + n < text.size() && (isDigit(text[i + n]) || isLatin(text[i + n]))) n++;
    return n;
  };
  if (at < text.size() && std::string_view("+-$").find(text[at]) != text.npos && digits(at + 1)) at++;
  if (!letters(at)) return begin;
  for (at += letters(at); at < text.size();) {
    std::string_view rest = text.substr(at);
    std::size_t blank = rest[0] == ' ' ? 1 : rest.starts_with("\u00A0") ? 2 : rest.starts_with("\u2009") ? 3 : 0;
    // A separator joins when a letter or digit follows, so a full stop at the end stays outside. A
    // blank joins just a group of exactly three digits: "12 480" is one number, "12 4800" and "12
    // 480a" are not.
    if (std::string_view(".,:-_@").find(rest[0]) != rest.npos && letters(at + 1)) at += 1 + letters(at + 1);
    else if (blank && isDigit(text[at - 1]) && letters(at + blank) == 3 && digits(at + blank) == 3) at += blank + 3;
    else break;
  }
  if (std::none_of(text.begin() + std::ptrdiff_t(begin), text.begin() + std::ptrdiff_t(at), isDigit)) return begin;
  if (at < text.size() && text[at] == '%') at++;
  std::size_t next = at;
  while (next < text.size() && text[next] == ' ') next++;
  // A slash is taken in when another number follows, which the function finds by calling itself;
  // otherwise the number ends before the blanks.
  if (next < text.size() && text[next] == '/') {
    next++;
    while (next < text.size() && text[next] == ' ') next++;
    std::size_t end = endOfNumber(text, next);
    if (end > next) return end;
  }
  return at;
}

// Among right-to-left letters a number would lose its sign, its percent and its groups to the other side.
void holdNumbersTogether(RichText& rich) {
  std::string out;
  std::size_t part = 0;
  std::vector<std::size_t> begins;
  // Marks push the bytes behind them on, so the parts have to move along. With a number at byte 3
  // and its mark in bytes 3 to 5 of the new text, a part that begins at byte 4, inside the number,
  // now begins at 4 - 3 + 6 = 7.
  auto copy = [&](std::size_t from, std::size_t to) {
    for (; part < rich.parts.size() && rich.parts[part].begin < to; part++)
      begins.push_back(rich.parts[part].begin - from + out.size());
    out.append(rich.plain, from, to - from);
  };
  for (std::size_t at = 0; at < rich.plain.size();) {
    std::size_t end = endOfNumber(rich.plain, at);
    // The mark belongs to the number, not to an icon before it.
    for (; part < rich.parts.size() && rich.parts[part].begin <= at; part++) begins.push_back(out.size());
    if (end > at) out += kLeftMark;
    copy(at, std::max(end, at + 1));
    if (end > at) out += kRightMark;
    at = std::max(end, at + 1);
  }
  for (; part < rich.parts.size(); part++) begins.push_back(out.size());
  for (std::size_t i = 0; i < begins.size(); i++) rich.parts[i].begin = i ? begins[i] : 0;
  rich.plain = std::move(out);
}

struct TextLayouter {
  const TextSpec& spec;
  RichText rich;
  std::vector<int> numbers;  // of the letter that each byte belongs to
  int letters = 0;
  bool rightToLeft = false, wrap;
  float baseSize, middle;  // middle: from the middle of a line down to its baseline, as a share of the size
  PangoLayout* pango;

  explicit TextLayouter(const TextSpec& s) : spec(s), rich(readRichText(s.text)), wrap(s.wrap && s.width > 0) {
    // One layout serves successive texts, so font, attributes, direction, width and wrapping are
    // set afresh for each. Two layouters at work at once would overwrite each other's text.
    static PangoLayout* shared = pango_layout_new(Fonts::all().context());
    pango = shared;
    baseSize = spec.size > 0 ? spec.size : spec.style->size;
    middle = spec.style->font.starts_with("League") ? 0.36f : 0.345f;

    rightToLeft = readsRightToLeft(rich.plain);
    if (rightToLeft) holdNumbersTogether(rich);
    numbers.reserve(rich.plain.size() + 1);
    for (std::size_t at = 0; at < rich.plain.size();) {
      std::size_t begin = at;
      char32_t letter = nextLetter(rich.plain, at);
      // These share the number of the letter before them. "e", U+0301, "x" gives 0, 0, 0, 1 for
      // its four bytes, then 2 for the end; a mark that opens the text takes 0.
      bool joins = (letter >= 0x300 && letter < 0x370) || letter == 0x200E || letter == 0x200F;  // accents and marks
      if (!joins) letters++;
      numbers.insert(numbers.end(), at - begin, std::max(0, letters - 1));
    }
    numbers.push_back(letters);

    PangoFontDescription* font =
        pango_font_description_from_string(Fonts::all().fontFor(spec.style->font, rich.plain).c_str());
    pango_font_description_set_absolute_size(font, baseSize * PANGO_SCALE);
    pango_layout_set_attributes(pango, nullptr);
    pango_layout_set_font_description(pango, font);
    pango_font_description_free(font);
    pango_layout_set_auto_dir(pango, false);
    PangoDirection direction = rightToLeft ? PANGO_DIRECTION_RTL : PANGO_DIRECTION_LTR;
    // The context is shared as well. Pango has to be told when it changes, or the layout could
    // keep results for the old direction.
    if (pango_context_get_base_dir(Fonts::all().context()) != direction) {
      pango_context_set_base_dir(Fonts::all().context(), direction);
      pango_layout_context_changed(pango);
    }
    pango_layout_set_text(pango, rich.plain.data(), int(rich.plain.size()));
  }

  float sizeOf(const RichText::Part& part, float scale) const {
    float size = part.size == 0 ? baseSize : part.size < 0 ? baseSize * -part.size : part.size;
    return scale == 1 ? size : std::max(1.f, std::round(size * scale));  // whole sizes share their pictures
  }
  const RichText::Part& partAt(std::size_t byte) const {
    // Finds the first part that begins after the byte; there is one before it, as the first part
    // begins at 0.
    auto after = std::upper_bound(rich.parts.begin(), rich.parts.end(), byte,
                                  [](std::size_t b, const RichText::Part& part) { return b < part.begin; });
    return after[-1];
  }

  std::shared_ptr<TextBlock::Layout> tryScale(float scale, bool breakWords) {
    PangoAttrList* attributes = pango_attr_list_new();
    for (std::size_t i = 0; i < rich.parts.size(); i++) {
      const RichText::Part& part = rich.parts[i];
      float size = sizeOf(part, scale);
      auto add = [&](PangoAttribute* attribute) {
        attribute->start_index = guint(part.begin);
        attribute->end_index = guint(i + 1 < rich.parts.size() ? rich.parts[i + 1].begin : rich.plain.size());
        pango_attr_list_insert(attributes, attribute);
      };
      if (size != baseSize) add(pango_attr_size_new_absolute(int(size * PANGO_SCALE)));
      if (part.isIcon) {
        // Pango keeps this box free instead of drawing U+FFFC: at size 20 it is 23 wide and
        // reaches 20 up from the baseline.
        PangoRectangle box{0, int(-size * PANGO_SCALE), int(size * kIconWidth * PANGO_SCALE), int(size * PANGO_SCALE)};
        add(pango_attr_shape_new(&box, &box));
      }
    }
    // A blank behind a stop or a number comes from the Latin font, where it is half as wide.
    char32_t before = 0;
    for (std::size_t at = 0; rightToLeft && at < rich.plain.size();) {
      std::size_t begin = at;
      char32_t letter = nextLetter(rich.plain, at);
      // The closing mark that holdNumbersTogether sets is outside the ranges of isRightToLeft, so
      // the blank behind a number is widened too, by 2.4 at size 20.
      if (letter == ' ' && !isRightToLeft(before)) {
        PangoAttribute* wider =
            pango_attr_letter_spacing_new(int(sizeOf(partAt(begin), scale) * kArabicBlank * PANGO_SCALE));
        wider->start_index = guint(begin);
        wider->end_index = guint(at);
        pango_attr_list_insert(attributes, wider);
      }
      before = letter;
    }
    pango_layout_set_attributes(pango, attributes);
    pango_attr_list_unref(attributes);
    pango_layout_set_width(pango, wrap ? int((spec.width + 1) * PANGO_SCALE) : -1);
    pango_layout_set_wrap(pango, breakWords ? PANGO_WRAP_WORD_CHAR : PANGO_WRAP_WORD);

    auto out = std::make_shared<TextBlock::Layout>();
    out->style = spec.style;
    out->color = spec.color;
    out->letters = letters;
    for (GSList* item = pango_layout_get_lines_readonly(pango); item; item = item->next) {
      addLine(*static_cast<PangoLayoutLine*>(item->data), scale, *out);
      const TextBlock::Layout::Line& line = out->lines.back();
      out->size = {std::max(out->size.x, line.width), line.top + line.height};
    }
    place(*out);
    return out;
  }

  void addLine(const PangoLayoutLine& line, float scale, TextBlock::Layout& out) {  // below those that are there
    int number = int(out.lines.size());
    float top = out.size.y, x = 0, largest = 0;
    bool arabic = false;
    // Runs come in the order they are seen, from left to right, whatever the script, so x just
    // adds up.
    for (GSList* item = line.runs; item; item = item->next) {
      const auto& run = *static_cast<PangoGlyphItem*>(item->data);
      std::size_t begin = run.item->offset;
      const RichText::Part& part = partAt(begin);
      float size = sizeOf(part, scale);
      largest = std::max(largest, size);
      if (part.isIcon) {
        // At size 20 the icon is 22 wide in a space of 23, with 0.5 on either side. Its y waits
        // for place(), when the line's height is known.
        Rect box{x + (kIconWidth - kIconSize) / 2 * size, 0, size * kIconSize, size * kIconSize};
        out.icons.push_back({part.icon, box, number, numbers[begin]});
        x += size * kIconWidth;
        continue;
      }
      Fonts::Used font = Fonts::all().used(run.item->analysis.font);
      for (int i = 0; i < run.glyphs->num_glyphs; i++) {
        const PangoGlyphInfo& glyph = run.glyphs->glyphs[i];
        // Clusters count bytes from the start of the run's item; adding its offset gives the byte
        // in the text, and with it number and colour.
        std::size_t byte = begin + run.glyphs->log_clusters[i];
        if (glyph.glyph != PANGO_GLYPH_EMPTY) {
          bool isUnknown = glyph.glyph & PANGO_GLYPH_UNKNOWN_FLAG;
          std::uint32_t index = isUnknown ? Fonts::all().files()[font.file].glyph('?') : glyph.glyph;
          out.glyphs.push_back({font.file, index, font.size, x + float(glyph.geometry.x_offset) / PANGO_SCALE,
                                float(glyph.geometry.y_offset) / PANGO_SCALE, number, numbers[byte], partAt(byte).color});
        }
        x += float(glyph.geometry.width) / PANGO_SCALE;
      }
      arabic |= run.item->analysis.level % 2 == 1;
    }
    // A blank line has no runs; it takes the size that holds at its first byte, or it would have
    // no height.
    if (largest == 0) largest = sizeOf(partAt(std::min<std::size_t>(line.start_index, rich.plain.size())), scale);
    float height = largest * (arabic ? kArabicLine : kLine);
    // With a middle of 0.345, a Latin line of size 20 is 22.8 high and its baseline lies 11.4 +
    // 6.9 = 18.3 below the top.
    out.lines.push_back({top + height / 2 + largest * middle, top, height, x});
  }

  // Moves the lines to where the alignment wants them.
  void place(TextBlock::Layout& out) const {
    out.rightToLeft = rightToLeft;
    Align align = spec.align;
    bool isLeft = align == Align::Left || align == Align::TopLeft || align == Align::BottomLeft;
    bool isRight = align == Align::Right || align == Align::TopRight || align == Align::BottomRight;
    bool isTop = align == Align::Top || align == Align::TopLeft || align == Align::TopRight;
    bool isBottom = align == Align::Bottom || align == Align::BottomLeft || align == Align::BottomRight;
    // Paragraphs begin where their script begins, also short ones; labels stay beside what they belong to.
    if (rightToLeft && wrap && (spec.wrap || out.lines.size() > 1)) std::swap(isLeft, isRight);
    float room = spec.width > 0 ? spec.width : out.size.x;
    // Below zero when the text is too tall: centred, it then sticks out equally above and below.
    float free = spec.height > 0 ? spec.height - out.size.y : 0;
    float down = isTop ? 0 : isBottom ? free : free / 2;
    float reach = 0;
    for (auto& line : out.lines) reach = std::max(reach, line.height);
    auto left = [&](float width) { return isLeft ? 0 : isRight ? room - width : (room - width) / 2; };
    // Painter::text skips a text whose ink is out of sight, so the box gets a margin of the
    // tallest line's height for outlines and overhanging letters.
    out.ink = {left(out.size.x) - reach, down - reach, out.size.x + 2 * reach, out.size.y + 2 * reach};
    for (auto& glyph : out.glyphs) glyph.x += left(out.lines[glyph.line].width);
    // Icons read the line's top before it is moved, hence the added `down`; this loop has to stay
    // ahead of the next one.
    for (auto& icon : out.icons) {
      auto& line = out.lines[icon.line];
      icon.to.x += left(line.width);
      icon.to.y = line.top + (line.height - icon.to.h) / 2 + down;
    }
    for (auto& line : out.lines) {
      line.baseline += down;
      line.top += down;
    }
  }

  bool fits(const TextBlock::Layout& layout, float size) const {
    if (spec.width > 0 && layout.size.x > spec.width + 1) return false;
    if (spec.height <= 0 || layout.size.y <= spec.height + 2) return true;
    // One line may be taller than the room: at a height of 16, size 22 passes with capitals of
    // 15.84.
    return layout.lines.size() == 1 && size * kCapital <= spec.height;
  }

  std::shared_ptr<TextBlock::Layout> shrinkToFit(bool& isFitting) {
    // A base size below the smallest is left as it is: text is shrunk, not enlarged.
    float least = std::min(spec.smallest, baseSize), size = baseSize;
    auto layout = tryScale(1, false);
    while (!(isFitting = fits(*layout, size)) && size > least) {
      float next = size * 0.96f;
      // The width of a single line follows its size, so one step can go straight to the goal: 300
      // wide at size 20 in a room of 200 leads to 13.4, floored to 13, and the default smallest of
      // 16 stops it at 16.
      if (!wrap && spec.width > 0) next = std::min(next, size * (spec.width + 1) / layout->size.x);
      size = std::max(least, std::min(std::floor(next), std::ceil(size) - 1));
      layout = tryScale(size / baseSize, false);
    }
    // Last resort for a word still wider than the room at the smallest size. The second attempt in
    // run() does without it, as spec.wrap is false there.
    if (spec.wrap && wrap && layout->size.x > spec.width + 1) layout = tryScale(size / baseSize, true);
    return layout;
  }

  std::shared_ptr<const TextBlock::Layout> run() {
    bool isFitting;
    auto layout = shrinkToFit(isFitting);
    if (isFitting || wrap || spec.width <= 0 || spec.height <= 0) return layout;
    wrap = true;  // better on two lines than over its neighbours
    // Starts again from the full size. The result is taken when it keeps to the height and is
    // narrower, else the first layout stays.
    auto wrapped = shrinkToFit(isFitting);
    return wrapped->size.y <= spec.height + 2 && wrapped->size.x < layout->size.x ? wrapped : layout;
  }
};

}  // namespace

std::shared_ptr<const TextBlock::Layout> layOut(const TextSpec& spec) { return TextLayouter(spec).run(); }

}  // namespace engine
