/*
 * Checks that a change of language reaches components on inactive nodes, that missing keys and
 * placeholders stay visible, and that a tab-separated file is split and unescaped correctly.
 */
#include "engine/basics/tab_file.h"
#include "engine/text/translate.h"
#include "engine/tree/runtime.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {
struct Listener : Component {
  std::string shown = translate("Button/btn_cancel");
  void languageChanged() override { shown = translate("Button/btn_cancel"); }
};

TEST(Texts, EveryWidgetFollowsTheLanguage) {
  Runtime run;
  auto& closed = run.scene().addChild("closed").add<Listener>();
  closed.node().setActive(false);
  EXPECT_EQ(language(), "English");
  EXPECT_EQ(closed.shown, "Cancel");
  std::string heard;
  // The signal comes after languageChanged(), so its listeners already read the new words.
  signal<LanguageSignal>().add(&closed, [&] { heard = closed.shown; });
  EXPECT_FALSE(setLanguage("Elvish"));
  EXPECT_TRUE(setLanguage("German"));
  EXPECT_EQ(heard, "Abbrechen");
}

TEST(Texts, MissingOnesShowAsTheirKey) {
  Runtime run;
  clearRecentLog();
  EXPECT_EQ(translate("Button/no_such"), "Button/no_such");
  translate("Button/no_such");
  // Two lookups of one missing key, but a single warning.
  EXPECT_EQ(recentLog(LogLevel::Warning).size(), 1u);
  // Values put in are not searched again, so the "{B}" that replaces {A} stays.
  EXPECT_EQ(fillText("{A} of {B}, {C}", {{"A", "{B}"}, {"B", "2"}}), "{B} of 2, {C}");
}

TEST(Texts, TabFileKeepsWhatACellHolds) {
  // The empty line counts as row 1; the last line break starts no fourth row.
  TabFile file("a\\tb\tc\r\n\n\\\\n\t\n");
  ASSERT_EQ(file.rows.size(), 3u);
  EXPECT_EQ(file.at(0, 0), "a\tb");
  EXPECT_EQ(file.at(0, 1), "c");
  EXPECT_EQ(file.at(2, 0), "\\n");
  EXPECT_EQ(file.at(9, 9), "");
}
}  // namespace
