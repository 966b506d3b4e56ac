/*
 * Builds text blocks from small specs and checks what the layout makes of them: how many letters
 * count, where they stand, in which size, font and colour, and finally which quads are painted.
 * Most checks go through textBlock, which sets a spec on a fresh block, and then read the glyphs
 * and lines of layout(). A glyph's number is its place in the written text while x is its place on
 * the line, so comparing the two shows the reading direction. Widths and heights are mostly
 * measured from an unboxed block first, so that the expectations do not depend on the font's exact
 * metrics.
 */
#include "engine/drawing/batch.h"
#include "engine/text/text_layout.h"
#include <algorithm>
#include <gtest/gtest.h>

using namespace engine;

namespace {

// Width and height of 0 mean no box: the text then keeps its natural size, which the tests use as
// their yardstick.
TextBlock textBlock(std::string text, float width = 0, float height = 0, Align align = Align::Left, bool wrap = false) {
  TextSpec spec;
  spec.text = std::move(text);
  spec.width = width;
  spec.height = height;
  spec.align = align;
  spec.wrap = wrap;
  TextBlock block;
  block.set(spec);
  return block;
}

// Which letters stand where, from left to right. Icons are not among them.
std::vector<int> textOrder(const TextBlock& block) {
  // A copy, since sorting must not disturb the glyphs inside the block. The stable sort keeps
  // glyphs with equal x in layout order.
  auto glyphs = block.layout()->glyphs;
  std::stable_sort(glyphs.begin(), glyphs.end(), [](auto& a, auto& b) { return a.x < b.x; });
  std::vector<int> order;
  for (auto& glyph : glyphs) order.push_back(glyph.number);
  return order;
}

// Gives 0 for a block without glyphs.
float largestLetter(const TextBlock& block) {
  float size = 0;
  for (auto& glyph : block.layout()->glyphs) size = std::max(size, glyph.size);
  return size;
}

}  // namespace

TEST(Text, TagsSetColoursAndSizesAndEverythingElseIsShown) {
  struct Case {
    const char* text;
    int letters;
    std::vector<std::pair<int, const char*>> colors;  // of some letters; "" = that of the style
  };
  // Letters are counted after tags are taken out. In "1 < 2 & <b>3</b> > 2" the two b tags vanish
  // and 8 + 1 + 4 = 13 remain, while a tag with an unknown name or value counts in full:
  // "<size=x>" is 8 letters. A line break is one letter, whether real or written as backslash and
  // n, so "a\\nb\nc" has 5.
  for (const Case& c : std::vector<Case>{
           {"a<color=#ff0000>b</color>c", 3, {{0, ""}, {1, "#FF0000FF"}, {2, ""}}},
           {"<color=#ff000080>a<color=#00FF00>b</color>c", 3, {{0, "#FF000080"}, {1, "#00FF00FF"}, {2, "#FF000080"}}},
           {"a</color></size>b", 2, {{1, ""}}},           // closing what is not open
           {"a<color=#0000ff>b", 2, {{1, "#0000FFFF"}}},  // open to the end
           {"1 < 2 & <b>3</b> > 2", 13, {}},
           {"<colour=red>", 12, {}},
           {"<color=nonsense>", 16, {}},
           {"<size=x>", 8, {}},
           {"<<color=#ff0000>a", 2, {{0, ""}, {1, "#FF0000FF"}}},
           {"a\\nb\nc", 5, {}},
           {"", 0, {}},
       }) {
    TextBlock block = textBlock(c.text);
    EXPECT_EQ(block.letters(), c.letters) << c.text;
    // A glyph without a colour of its own compares as "", which stands for the style's colour.
    for (auto& glyph : block.layout()->glyphs)
      for (auto& [number, color] : c.colors)
        if (number == glyph.number)
          EXPECT_EQ(glyph.color ? glyph.color->write() : "", color) << c.text << " letter " << number;
  }
  EXPECT_EQ(largestLetter(textBlock("a<size=40>b</size>c")), 40);
  EXPECT_GT(textBlock("a\\nb").size().y, 1.9f * textBlock("a").size().y);
}

TEST(Text, ForeignNamesCannotBringTags) {
  for (const char* name : {"<color=#ff0000>Ann", "a<size=99>b</size>", "x\\ny", "<<b>", "Zoë & Søn"}) {
    TextBlock block = textBlock("<color=#00ff00>" + escapeRichText(name) + "</color>!");
    std::string_view text = name;
    // Counts characters and not bytes by skipping UTF-8 continuation bytes (10xxxxxx): "Zoë & Søn"
    // has 11 bytes but 9 letters. The 1 added is the "!" behind the name.
    EXPECT_EQ(block.letters(), std::count_if(text.begin(), text.end(), [](char c) { return (c & 0xC0) != 0x80; }) + 1)
        << name;
    // "x\\ny" would make two lines if its backslash were still read as a line break.
    EXPECT_EQ(block.layout()->lines.size(), 1u) << name;
    // The size tag in one of the names would give 99 if it took effect.
    EXPECT_LT(largestLetter(block), 30) << name;
  }
}

TEST(Text, StaysInItsRoom) {
  float natural = textBlock("Beschwörungsrollen").size().x, size = largestLetter(textBlock("a"));
  // A box with 87% of the natural width forces smaller letters, as wrapping is off.
  TextBlock narrow = textBlock("Beschwörungsrollen", natural * 0.87f, 40);
  EXPECT_LE(narrow.size().x, natural * 0.87f + 1);
  EXPECT_LT(largestLetter(narrow), size);
  EXPECT_GE(largestLetter(textBlock("Beschwörungsrollen", 20, 20)), 16);  // no smaller than that, whatever happens

  const char* paragraph = "Ist kein Feind an der Mauer, machen alle Feuer-Helden deutlich mehr Schaden als sonst.";
  TextBlock wrapped = textBlock(paragraph, 240, 200, Align::TopLeft, true);
  EXPECT_GT(wrapped.layout()->lines.size(), 2u);
  EXPECT_LE(wrapped.size().x, 241);
  // The same width with far less height: here wrapping alone is not enough, and the lines must fit
  // the 75 as well, give or take 2.
  TextBlock low = textBlock(paragraph, 240, 75, Align::TopLeft, true);
  EXPECT_LE(low.size().y, 77);
  // A single word without a space to break at must still keep to the width.
  EXPECT_LE(textBlock("Donaudampfschifffahrtsgesellschaft", 100, 200, Align::Left, true).size().x, 101);
}

TEST(Text, AlignsInItsBox) {
  float width = textBlock("abc").size().x, height = textBlock("abc").size().y;
  // Gives the x of the first glyph and the top of the first line. The x values are later compared
  // with each other, so a gap between box edge and glyph cancels out. Were "abc" 40 wide, the
  // centred one would start 130 further right than the left one, and the right one 260.
  auto first = [](Align align) {
    TextBlock block = textBlock("abc", 300, 100, align);
    return Vec2{block.layout()->glyphs[0].x, block.layout()->lines[0].top};
  };
  Vec2 upperLeft = first(Align::TopLeft), middle = first(Align::Center), lowerRight = first(Align::BottomRight);
  EXPECT_NEAR(upperLeft.y, 0, 0.01f);
  EXPECT_NEAR(middle.x - upperLeft.x, (300 - width) / 2, 0.1f);
  EXPECT_NEAR(middle.y, (100 - height) / 2, 0.1f);
  EXPECT_NEAR(lowerRight.x - upperLeft.x, 300 - width, 0.1f);
  EXPECT_NEAR(lowerRight.y, 100 - height, 0.1f);
}

TEST(Text, ArabicRunsRightToLeftAndItsNumbersDoNot) {
  // Letters 0 to 4 are Arabic, the number follows them and stands to their left, in its own order.
  for (const char* number :
       {"12", "+250%", "-1.5", "$19.99", "12 480", "7 / 30", "01:30", "5s", "2d:05h:12m", "2030-01-31", "ab12-9f"}) {
    TextBlock block = textBlock(std::string("قلعة ") + number);
    // For "12" the order from left to right is 5, 6, 4, 3, 2, 1, 0: the number leads at the left
    // in rising order, and the first Arabic letter ends the line at the right.
    std::vector<int> order = textOrder(block), digits;
    for (int letter : order)
      if (letter >= 5) digits.push_back(letter);
    EXPECT_TRUE(std::is_sorted(digits.begin(), digits.end())) << number;
    EXPECT_EQ(order.front(), 5) << number;
    EXPECT_EQ(order.back(), 0) << number;
    // size() counts bytes, which is right here because the numbers are plain ASCII.
    EXPECT_EQ(block.letters(), 5 + int(std::string_view(number).size())) << number;
  }
  // One long address among few words does not turn the sentence round, nor do many names that follow.
  EXPECT_EQ(textOrder(textBlock("راسل فريقنا: help@korvanth.example")).front(), 13);
  // Ten Latin letters against five Arabic ones, and still the first Arabic letter stands at the
  // far right.
  EXPECT_EQ(textOrder(textBlock("أبطال Kai Fara Oro")).back(), 0);
  std::vector<int> english = textOrder(textBlock("Beat أحمد 3 times"));
  EXPECT_EQ(english.front(), 0);
  EXPECT_EQ(english.back(), 16);
  // Coloured numbers keep their colour although marks were set around them.
  TextBlock colored = textBlock("قلعة 12 <color=#ff0000>30</color> قلعة");
  // The word and its space are 0 to 4, "12" and its space 5 to 7, so "30" is 8 and 9. The tag
  // takes no numbers.
  for (auto& glyph : colored.layout()->glyphs)
    EXPECT_EQ(glyph.color.has_value(), glyph.number == 8 || glyph.number == 9) << glyph.number;
  EXPECT_EQ(textBlock("قلعة <sprite name=ico_gem>20").layout()->icons.size(), 1u);
}

TEST(Text, CursorFollowsWordsThatRunAgainstTheLine) {
  // cursor(n) is the place before letter n, and n equal to the letter count is the end. In the
  // first text "Wren" is 4 to 7 and the end 8; in the second the Arabic word is 7 to 9 and the end
  // 10. Inside a word the cursor follows that word's direction, but at the end it stands where the
  // whole line would go on.
  TextBlock arabic = textBlock("سلم Wren"), latin = textBlock("A wren سلم");
  EXPECT_LT(arabic.cursor(8), arabic.cursor(5));  // the text goes on at the left
  EXPECT_LT(arabic.cursor(5), arabic.cursor(6));
  EXPECT_LT(arabic.cursor(6), arabic.cursor(7));
  EXPECT_GT(latin.cursor(8), latin.cursor(9));
  EXPECT_GT(latin.cursor(10), latin.cursor(8));
}

TEST(Text, WordsComeInOneFont) {
  for (const char* text : {"Chiến đấu bảo vệ", "Nguye\u0302\u0303n", "Łódź Größe Año", "12 480"}) {
    TextBlock block = textBlock(text);
    for (auto& glyph : block.layout()->glyphs) {
      // If one accented letter came from another font, the word would look patched together.
      EXPECT_EQ(glyph.font, block.layout()->glyphs[0].font) << text;
      // Glyph 0 is what a font shows for a character it lacks.
      EXPECT_NE(glyph.glyph, 0u) << text;
    }
  }
}

TEST(Text, RevealNeedsNoNewLayout) {
  TextSpec spec;
  spec.text = "Hello";
  TextBlock block;
  block.set(spec);
  // The same address after the second set() shows that the old layout was kept, as only reveal has
  // changed.
  auto* before = block.layout();
  spec.reveal = 2;
  block.set(spec);
  EXPECT_EQ(block.layout(), before);
  EXPECT_EQ(block.revealed(), 2);
  spec.text = "World";
  block.set(spec);
  EXPECT_NE(textOrder(block).size(), 0u);
}

TEST(Text, IsPaintedInItsPlaceAndColours) {
  // A copy, so the gradient stays within this test. The spec holds a pointer to it, so it must
  // outlive the block's use.
  TextStyle style = textStyle("label");
  style.gradient = {Color::hex(0xff0000), Color::hex(0x0000ff)};
  TextSpec spec;
  spec.text = "H<color=#00ff00>H";
  spec.style = &style;
  TextBlock block;
  block.set(spec);
  Painter::Batch batch;
  batch.begin(1280);
  Painter painter(batch);
  // Gives the number of quads that this one call added, as the batch goes on filling.
  auto paint = [&](Vec2 at) {
    std::size_t before = batch.frame().quads;
    painter.text(block, at);
    return batch.frame().quads - before;
  };
  // The x of 100.3 is off the pixel grid on purpose: the check for whole pixels below would prove
  // little otherwise.
  std::size_t all = paint({100.3f, 50});
  EXPECT_GE(all, 5u);  // two outlines, one plain letter, and one that is cut where its gradient begins or ends
  EXPECT_LE(all, 6u);
  EXPECT_EQ(paint({100, 900}), 0u);  // off the screen
  // Quads 0 and 1 are the outlines, which are painted before the letters, so 2 is the first piece
  // of the first H.
  auto* corner = batch.frame().quad(2);
  EXPECT_GT(corner[0].look.r, 200);  // the first letter from above: red, then blue
  EXPECT_LT(corner[0].look.b, 60);
  // The second H has its own colour, which takes the place of the gradient: pure green.
  auto* last = batch.frame().quad(all - 1);
  EXPECT_EQ(last[0].look.g, 255);
  EXPECT_EQ(last[0].look.r, 0);
  EXPECT_EQ(last[0].x, std::round(last[0].x));  // crisp: on whole pixels
  spec.reveal = 1;
  block.set(spec);
  // With one letter revealed, the second one's outline and face fall away.
  EXPECT_EQ(paint({100, 50}), all - 2);
}

TEST(Text, BrokenBytesDoNoHarm) {
  // Among them are bytes that UTF-8 never uses, characters cut off in the middle, unfinished tags
  // and absurd sizes. The box of 100x30 makes the fitting run on them too. Each has to leave at
  // least one letter.
  for (const char* text : {"\xff\xfe", "a\xc3", "\xe2\x81", "\xf0\x9f\x98\x80 ok", "<sprite name=", "<", "\\", "<size=0>x",
                           "<size=-5>x", "<size=9999999>x"})
    EXPECT_GE(textBlock(text, 100, 30).letters(), 1) << text;
}
