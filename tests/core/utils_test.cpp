// Chance, dates, amounts, paths and rules that have no home of their own.
#include "engine/globals/random.h"
#include "engine/text/translate.h"
#include "engine/tree/runtime.h"
#include "game/core/global.h"
#include "game/core/random_utils.h"
#include "game/core/spare/asset_path.h"
#include "game/core/spare/collection_utils.h"
#include "game/core/spare/named_constants.h"
#include "game/core/string_extensions.h"
#include "game/tables/db_stats.h"
#include <gtest/gtest.h>
#include <set>

namespace {
using namespace Game;

struct Utils : testing::Test {
  Runtime run{{.seed = 1}};
};

// The total may exceed the sum of the weights, and the last index takes what is left. With 5 and 5
// out of 20, index 0 gets 5/20 = 0.25 and index 1 gets its own quarter plus the unclaimed half,
// 0.75. With a total of 0, the last index is picked each time.
TEST_F(Utils, WeightedPicksFollowTheirWeights) {
  struct Case {
    std::vector<int> weights;
    int total;
    std::vector<double> shares;
  };
  for (auto& c : {Case{{10, 0, 30}, 40, {0.25, 0, 0.75}}, Case{{5, 5}, 20, {0.25, 0.75}}, Case{{0, 0}, 0, {0, 1}}}) {
    // Each pick adds 1/20000, so the entries end as shares that sum to 1. At 20000 draws a share
    // strays by about 0.0035 at most in one deviation, which leaves the 0.02 tolerance ample room.
    std::vector<double> seen(c.weights.size());
    for (int i = 0; i < 20'000; i++)
      seen[std::size_t(RandomUtils::RandomWithProbability(c.weights, c.total))] += 1 / 20'000.0;
    for (std::size_t i = 0; i < seen.size(); i++) EXPECT_NEAR(seen[i], c.shares[i], 0.02);
  }
  // No entry means no last index to fall back on, hence -1.
  EXPECT_EQ(RandomUtils::RandomWithProbability(std::vector<int>{}, 0), -1);
  engine::random().state = {0, 0, 0, 0x7ffff0};  // the highest draw that there is
  // At the top of the range the answer is index 2 although its weight is 0: the fallback to the
  // last entry does not look at its weight.
  EXPECT_EQ(RandomUtils::RandomWithProbability(std::vector<int>{10, 30, 0}, 40), 2);
  EXPECT_TRUE(MathUtils::RandomBoolean(1));
  EXPECT_FALSE(MathUtils::RandomBoolean(-0.1f));
}
TEST_F(Utils, DifferentNumbersInRandomOrder) {
  // Copied here and compared after the 200 calls, so a shuffle that drew even once from the shared
  // generator would fail the test.
  auto before = engine::random().state;
  std::set<std::vector<int>> orders;
  for (int i = 0; i < 200; i++) {
    auto lanes = RandomUtils::RandomNotRepeat(0, 4, 4);
    ASSERT_TRUE(lanes);
    // The upper bound is exclusive: four numbers from 0 to 4 are 0, 1, 2 and 3. Putting them in a
    // set removes the order, which is judged separately through the number of distinct orders, out
    // of 24 possible.
    EXPECT_EQ(std::set<int>(lanes->begin(), lanes->end()), (std::set<int>{0, 1, 2, 3}));
    orders.insert(*lanes);
  }
  EXPECT_GT(orders.size(), 20u) << "also within one frame";
  EXPECT_EQ(engine::random().state, before) << "the rewards' source is left alone";
  // No result and an empty result differ. Six different numbers do not exist among five, and the
  // range from 3 to 3 holds none, so both give nothing even though the second asks for 0. Asking
  // for 0 out of a valid range gives an empty list.
  EXPECT_FALSE(RandomUtils::RandomNotRepeat(0, 5, 6));
  EXPECT_FALSE(RandomUtils::RandomNotRepeat(3, 3, 0));
  EXPECT_TRUE(RandomUtils::RandomNotRepeat(0, 5, 0)->empty());
}
TEST_F(Utils, StoredDatesComeBackToTheTick) {
  DateTime moment = DateTime::of(2030, 1, 2, 10, 20, 30);
  // An uneven tick count, so that a conversion which rounds to seconds would not compare equal.
  moment.ticks += 1234567;
  EXPECT_EQ(ToBinaryUniversalDateTime(moment.binaryText()), moment);
  // 2 shifted by 62 sets the highest of the 64 bits, so the text is a negative number. That bit is
  // not part of the time and must be stripped for the same moment to come back. The shift is done
  // unsigned because the value does not fit a signed integer.
  EXPECT_EQ(ToBinaryUniversalDateTime(std::to_string(std::int64_t(std::uint64_t(moment.ticks) | std::uint64_t(2) << 62))),
            moment);
  // Text that gives no date falls back to the current time, within a second. The twenty nines
  // overflow 64 bits, while the last entry, 2^62 - 1, parses as a number but lies beyond the last
  // valid date.
  for (const char* unreadable : {"", "abc", "12.5", "99999999999999999999", "4611686018427387903"})
    EXPECT_NEAR(ToBinaryUniversalDateTime(unreadable).secondsUntil(utcNow()), 0, 1) << unreadable;
}
TEST_F(Utils, AmountsAreGroupedByBlanks) {
  struct Case {
    std::int64_t value;
    const char* text;
  };
  // The minus sign is not counted as a digit: -999 stays whole, and -123456 is split only before
  // its last three digits. The separator is a no-break space, swapped for a plain one to compare.
  for (Case c : {Case{0, "0"}, Case{999, "999"}, Case{1000, "1 000"}, Case{300000, "300 000"}, Case{1234567, "1 234 567"},
                 Case{-999, "-999"}, Case{-123456, "-123 456"}})
    EXPECT_EQ(replaceAll(ToCurrencyString(c.value), noBreakSpace, " "), c.text);
}
TEST_F(Utils, NumbersAreWrittenAsTheLanguageDoes) {
  EXPECT_EQ(ShownNumber(13.5), "13.5");
  // 0.3f widened to double is about 0.3000000119, and that tail must not reach the player.
  EXPECT_EQ(ShownNumber(double(0.3f)), "0.3");
  // The language is global state, so it is set back to English at the end. The check between uses
  // EXPECT, which goes on after a failure and so still reaches the reset.
  setLanguage("German");
  EXPECT_EQ(replaceAll(ShownNumber(-12345.678, 1), noBreakSpace, " "), "-12 345,7");
  setLanguage("English");
}
TEST_F(Utils, OldPathsLeadToTheTemplates) {
  // The old folder selects the new one and only the last part of the path survives as the name.
  // Heroes also get a capital letter, an atlas loses its "-hd", a path already in the new form
  // passes unchanged, and an empty name leaves just the folder.
  for (auto [path, place] : {std::pair{"Prefabs/drop/Gold", "drops/Gold"},
                             {"Prefabs/combat/hero/Fire/kai/kai_lv2", "heroes/Kai_lv2"},
                             {"Prefabs/combat/enemy/M1", "enemies/M1"},
                             {"Prefabs/combat/bow/arrow_lv_1", "shots/arrow_lv_1"},
                             {"Prefabs/combat/bow/effect/effect_bow_1", "effects/effect_bow_1"},
                             {"Prefabs/gui_touch_hit", "effects/gui_touch_hit"},
                             {"Prefabs/map/map_valan", "maps/map_valan"},
                             {"Spines/Kai", "Kai"},
                             {"SpriteAtlas/card/card-hd", "card"},
                             {"drops/Gold", "drops/Gold"},
                             {"Prefabs/drop/", "drops/"}})
    EXPECT_EQ(assetPath(path), place);
}
TEST_F(Utils, RulesOfElementsStatsAndLists) {
  EXPECT_EQ(Global::GetDefeatElemental("Fire"), "Metal");
  EXPECT_EQ(Global::GetDefeatElemental("Water"), "Fire");
  EXPECT_EQ(Global::GetDefeatElemental("Primitive"), "Primitive");
  EXPECT_TRUE(Global::ElementalCompare("Wood") && !Global::ElementalCompare("wood"));
  EXPECT_EQ(Global::GetStatKey("no such tag"), "");
  EXPECT_FALSE(Global::GetStatKey("ARMOR").empty());
  std::vector<std::string> words{"apple", "bread", "anise", "corn"};
  // The first word of each key stays and the order is kept: "anise" goes because "apple" already
  // took the letter a.
  EXPECT_EQ(DistinctBy(words, [](auto& w) { return w[0]; }), (std::vector<std::string>{"apple", "bread", "corn"}));
  // The tolerance is measured against the squared distance: 0.005 squared is 0.000025, under
  // 0.0001, while 0.02 squared is 0.0004, over it.
  EXPECT_TRUE(Compare({1, 1}, {1.005f, 1}, 0.0001f) && !Compare({1, 1}, {1.02f, 1}, 0.0001f));
  Node object;
  object.layer = Layer::Enemy;
  EXPECT_TRUE(LayerMaskExtension::Contains(mask(Layer::Enemy), object) &&
              !LayerMaskExtension::Contains(~mask(Layer::Enemy), object));
}
}  // namespace
