// Places on narrow, usual and wide screens; and what a rect in a template means.
#include "engine/tree/runtime.h"
#include "engine/ui/ui.h"
#include "engine/window/window.h"
#include <gtest/gtest.h>

namespace {
using namespace engine;

// Reads the rect through the same text form that templates use, and sets the box before the node
// joins its parent.
Node& add(Node& parent, const char* name, const char* rect = "fill") {
  auto node = std::make_unique<Node>(name);
  auto box = std::make_unique<Box>();
  EXPECT_TRUE(Box::read(rect, *box)) << rect;
  node->setBox(std::move(box));
  return parent.addChild(std::move(node));
}
template <class T> T& arrange(Node& node, float gap, const char* pad = "0", Anchor align = {}) {
  T& made = node.add<T>();
  made.gap = {gap, gap};
  EXPECT_TRUE(Edges::read(pad, made.pad));
  made.align = align;
  return made;
}

// One rect as x, y, width and height for each screen width, 960, 1280 and 1600, at a height of
// 720. They are in the root's coordinates, with y growing downwards.
struct Expected {
  const char* name;
  Rect at[3];
};
const Expected expected[] = {
    {"Full", {{12, 8, 936, 704}, {12, 8, 1256, 704}, {12, 8, 1576, 704}}},
    {"Inset", {{12, 40, 928, 650}, {12, 40, 1248, 650}, {12, 40, 1568, 650}}},
    {"Corner", {{728, 624, 220, 60}, {1048, 624, 220, 60}, {1368, 624, 220, 60}}},
    {"Row", {{24, 10, 912, 80}, {24, 10, 1232, 80}, {24, 10, 1552, 80}}},
    {"Share", {{0, 180, 432, 360}, {0, 180, 576, 360}, {0, 180, 720, 360}}},
    {"Safe", {{0, 0, 960, 720}, {0, 0, 1280, 720}, {44, 0, 1512, 720}}},
    {"Edge", {{0, 335, 50, 50}, {0, 335, 50, 50}, {44, 335, 50, 50}}},
    {"Window", {{28, 126.42, 904, 503.17}, {110, 83, 1060, 590}, {270, 83, 1060, 590}}},
    {"InWindow", {{903, 111.06, 44.35, 44.35}, {1136, 65, 52, 52}, {1296, 65, 52, 52}}},
    {"H", {{40, 100, 880, 60}, {40, 100, 1200, 60}, {40, 100, 1520, 60}}},
    {"H1", {{539.4, 109, 100, 40}, {795.4, 109, 100, 40}, {1051.4, 109, 100, 40}}},
    {"H2", {{649.4, 119, 80, 30}, {905.4, 119, 80, 30}, {1161.4, 119, 80, 30}}},
    {"H3", {{739.4, 106, 173.6, 46}, {995.4, 106, 237.6, 46}, {1251.4, 106, 301.6, 46}}},
    {"S", {{40, 200, 880, 60}, {40, 200, 1200, 60}, {40, 200, 1520, 60}}},
    {"S1", {{40, 200, 100, 60}, {40, 200, 100, 60}, {40, 200, 100, 60}}},
    {"S2", {{146, 200, 384, 60}, {146, 200, 544, 60}, {146, 200, 704, 60}}},
    {"S3", {{536, 220, 384, 20}, {696, 220, 544, 20}, {856, 220, 704, 20}}},
    {"V", {{330, 307, 300, 106}, {490, 307, 300, 106}, {650, 307, 300, 106}}},
    {"V1", {{332, 309, 296, 30}, {492, 309, 296, 30}, {652, 309, 296, 30}}},
    {"V2", {{335, 343, 50, 20}, {495, 343, 50, 20}, {655, 343, 50, 20}}},
    {"V3", {{442.5, 367, 75, 44}, {602.5, 367, 75, 44}, {762.5, 367, 75, 44}}},
    {"V31", {{447.5, 367, 70, 44}, {607.5, 367, 70, 44}, {767.5, 367, 70, 44}}},
    {"G", {{265, 480, 430, 220}, {425, 480, 430, 220}, {585, 480, 430, 220}}},
    {"G1", {{276, 484, 96, 100}, {436, 484, 96, 100}, {596, 484, 96, 100}}},
    {"G2", {{408, 514, 40, 40}, {568, 514, 40, 40}, {728, 514, 40, 40}}},
    {"G3", {{569, 572, 10, 10}, {729, 572, 10, 10}, {889, 572, 10, 10}}},
    {"G4", {{588, 484, 96, 100}, {748, 484, 96, 100}, {908, 484, 96, 100}}},
    {"G5", {{276, 596, 96, 100}, {436, 596, 96, 100}, {596, 596, 96, 100}}},
    {"Scroll", {{760, 285, 200, 150}, {1080, 285, 200, 150}, {1400, 285, 200, 150}}},
    {"Long", {{760, 285, 200, 200}, {1080, 285, 200, 200}, {1400, 285, 200, 200}}},
    {"L1", {{760, 285, 200, 100}, {1080, 285, 200, 100}, {1400, 285, 200, 100}}},
    {"L2", {{760, 385, 200, 100}, {1080, 385, 200, 100}, {1400, 385, 200, 100}}},
};

TEST(Layout, PlacesEverythingOnEveryScreen) {
  Runtime run;
  Node& root = run.scene().addChild("T");
  addCanvas(root, 0);
  add(root, "Full", "fill 12,8");
  // Four margins are left, top, right and bottom: 960 - 12 - 20 = 928 wide and 720 - 40 - 30 = 650
  // high.
  add(root, "Inset", "fill 12,40,20,30");
  add(root, "Corner", "bottom-right 220x60 -12,-36");
  // Where the width is a star, the first offset is a margin on both sides: 960 - 2 * 24 = 912.
  add(root, "Row", "top *x80 24,10");
  add(root, "Share", "left 45%x50%");
  Node& safe = add(root, "Safe");
  safe.box()->safe = true;
  add(safe, "Edge", "left 50x50");
  Node& window = add(root, "Window", "center 1060x590 0,18");
  // On the narrow screen 960 - 28 - 28 leaves 904 for a width of 1060, so the whole window is
  // scaled by 0.853 about its centre, and InWindow with it: 52 becomes 44.35. The wider screens
  // have room and leave it alone.
  window.box()->shrink = Edges{28, 36, 28, 12};
  add(window, "InWindow", "top-right 52x52 18,-18");
  Node& h = add(root, "H", "top *x60 40,100");
  // Aligned right, so the row is laid from 920 - 7 = 913 leftwards. The 20% of H3 is taken from
  // the room inside the padding: 868 * 0.2 = 173.6.
  arrange<HorizontalStack>(h, 10, "5,6,7,8", Align::Right);
  add(h, "H1", "100x40");
  // An inactive child takes neither width nor gap: H1 and H2 are just 10 apart.
  add(h, "Off", "100x40").setActive(false);
  add(h, "H2", "center 80x30 0,5");
  add(h, "H3", "top 20%x*");
  Node& s = add(root, "S", "top *x60 40,200");
  arrange<HorizontalStack>(s, 6);
  add(s, "S1", "100x*");
  // S2 and S3 share what is left after S1 and two gaps: (880 - 100 - 12) / 2 = 384.
  add(s, "S2");
  add(s, "S3", "*x20");
  // A tilde takes the size from the content: 30 + 20 + 44, two gaps of 4 and a padding of 2 at
  // both ends give 106.
  Node& v = add(root, "V", "center 300x~");
  arrange<VerticalStack>(v, 4, "2");
  add(v, "V1", "*x30");
  add(v, "V2", "left 50x20 3,0");
  // The child's offset counts as content: 70 + 5 makes V3 75 wide.
  add(add(v, "V3", "center ~x~"), "V31", "left 70x44 5,0");
  Node& g = add(root, "G", "bottom 430x220 0,-20");
  auto& grid = arrange<Grid>(g, 8, "4");
  grid.gap = {8, 12};
  // Four cells of 96 with gaps of 8 take 408 of the 422 inside the padding. The row is centred, 7
  // from either side, and G5 wraps to the next row.
  grid.cell = {96, 100};
  add(g, "G1");
  add(g, "G2", "center 40x40");
  // A child with a rect of its own is placed within its cell: G3 ends 1 short of the cell's right
  // edge and 2 above its bottom.
  add(g, "G3", "bottom-right 10x10 -1,-2");
  add(g, "G4");
  add(g, "G5");
  Node& scroll = add(root, "Scroll", "right 200x150");
  scroll.add<ScrollView>();
  // The content is 200 high in a view of 150 and begins at the top of the view.
  Node& list = add(scroll, "Long", "*x~");
  arrange<VerticalStack>(list, 0);
  add(list, "L1", "*x100");
  add(list, "L2", "*x100");

  for (int size = 0; size < 3; size++) {
    setScreenSize(std::vector{960, 1280, 1600}[std::size_t(size)], 720);
    // Only Safe and what lies in it move in to 44; nodes outside it go on using the full width.
    if (size == 2) const_cast<Screen&>(screen()).safe = {44, 0, 1512, 720};  // a notch, as long phones have
    run.frame();
    for (auto& e : expected) {
      Node& node = root.need(e.name);
      // The box's rect goes through the node's matrix, so the scale of a shrunken window is part
      // of what is compared.
      Rect is = node.matrix().bounds(node.box()->rect()), should = e.at[size];
      for (auto [a, b] : {std::pair{is.x, should.x}, {is.y, should.y}, {is.w, should.w}, {is.h, should.h}})
        EXPECT_NEAR(a, b, 0.02) << e.name << " at size " << size;
    }
  }
  // Back to the middle size for the tests that follow; the next one counts on a height of 720.
  setScreenSize(1280, 720);
}

TEST(Layout, AHeightFollowsFromTheOwnWidth) {  // not from that of the room around it
  Runtime run;
  Node& root = run.scene().addChild("Root");
  addCanvas(root, 0);
  Node& column = add(root, "Column", "center 250x~");
  arrange<VerticalStack>(column, 0);
  Node& list = add(column, "List", "*x~");
  // In the column's 250 two cells of 100 fit side by side, so four cells need two rows, 100 high.
  // Measured against the screen's width they would fit in one row of 50.
  arrange<Grid>(list, 0).cell = {100, 50};
  for (int i = 0; i < 4; i++) add(list, "Cell", "fill");
  run.frame();
  EXPECT_EQ(column.box()->size.y, 100);
  EXPECT_EQ(column.box()->at.y, (720 - 100) / 2);
}

TEST(Layout, RefusesWhatItCannotRead) {
  Box box;
  // An unknown anchor, a missing height, a third number after the offset, three margins, letters
  // for numbers and a negative size are refused, not read in part.
  for (auto* bad : {"middle 10x10", "center 10x", "10x10 1,2 3", "fill 1,2,3", "center axb", "center -5x5", "fill x"})
    EXPECT_FALSE(Box::read(bad, box)) << bad;
}

}  // namespace
