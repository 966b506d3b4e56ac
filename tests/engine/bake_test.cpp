// The program that draws the art at build time: only what has changed is drawn anew, and a broken file stops nothing.
#include "engine/basics/base.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

namespace {
namespace fs = std::filesystem;

// Each test works in its own tree below the temporary folder, named by the process id so that test
// programs running side by side do not meet. The program reads from art and writes to out, and
// what it says goes to a file beside them.
struct BakeTest : testing::Test {
  fs::path folder = fs::path(testing::TempDir()) / ("korvanth_bake_" + std::to_string(getpid())), art = folder / "art",
           out = folder / "out";
  void SetUp() override {
    // A process that died before its own clearing may have left a folder with the same id, so it
    // goes first.
    TearDown();
    write("sprites/index.json", R"({"a": {"aliases": {"other": "one"}}, "b": {}})");
    write("ui/ui.json", "{}");
    write("effects/effects.json", "{}");
    write("fields/castle/castle.json", "{}");
    fs::create_directories(art / "figures");
    write("sprites/a/one.svg", square("red"));
    write("sprites/b/two.svg", square("blue"));
  }
  void TearDown() override { fs::remove_all(folder); }
  void write(const std::string& file, const std::string& text) {
    fs::create_directories((art / file).parent_path());
    std::ofstream(art / file) << text;
  }
  static std::string square(const std::string& colour) {
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"9\" height=\"9\"><rect width=\"5\" height=\"5\" fill=\"" +
           colour + "\"/></svg>";
  }
  // Runs the real program and gives back what it wrote to its error stream, so an empty string
  // means no complaints. The exit status is only told apart as zero or not: bake(1) accepts every
  // kind of failure.
  std::string bake(int expected = 0) {
    // The program is looked for beside the test's own executable, whatever the working folder is.
    auto program = fs::read_symlink("/proc/self/exe").parent_path() / "bake";
    int status = std::system(
        ("'" + program.string() + "' '" + art.string() + "' '" + out.string() + "' 2>'" + (folder / "said").string() + "'")
            .c_str());
    EXPECT_EQ(status != 0, expected != 0);
    std::string said;
    EXPECT_TRUE(engine::readFile((folder / "said").string(), said));
    return said;
  }
  // The result of the reading is not looked at here, so callers who need the file to be there
  // check that the bytes are not empty.
  std::string content(const std::string& file) {
    std::string bytes;
    engine::readFile((out / file).string(), bytes);
    return bytes;
  }
};

TEST_F(BakeTest, OnlyWhatChangedIsDrawnAnew) {
  EXPECT_EQ(bake(), "");
  auto index = content("index"), one = content("sprites/a"), two = content("sprites/b");
  EXPECT_FALSE(one.empty() || two.empty());
  // Both results are dated back to the start of the file clock. Writing one anew would give it the
  // present time, so an unchanged date proves that it was left alone, which equal bytes could not.
  fs::last_write_time(out / "sprites/a", {});
  fs::last_write_time(out / "sprites/b", {});
  auto longAgo = fs::last_write_time(out / "sprites/a");  // by a clock that may be a test's own
  EXPECT_EQ(bake(), "");
  EXPECT_EQ(content("index"), index);
  EXPECT_EQ(fs::last_write_time(out / "sprites/a"), longAgo);
  // Only b has a new source, so a must keep its old date while b gets another date and other
  // bytes.
  write("sprites/b/two.svg", square("green"));
  EXPECT_EQ(bake(), "");
  EXPECT_EQ(fs::last_write_time(out / "sprites/a"), longAgo);
  EXPECT_NE(fs::last_write_time(out / "sprites/b"), longAgo);
  EXPECT_NE(content("sprites/b"), two);
}

TEST_F(BakeTest, ABrokenPictureIsToldAndReplaced) {
  // The picture breaks off within its first tag. The run still ends with zero, complains in
  // exactly one line, and sprites/b gets some content all the same.
  write("sprites/b/two.svg", "<svg width=");
  std::string said = bake();
  EXPECT_NE(said.find("two.svg: "), said.npos);
  EXPECT_EQ(std::count(said.begin(), said.end(), '\n'), 1);
  EXPECT_FALSE(content("sprites/b").empty());
  // An alias for a picture that does not exist is graver than a broken picture: here the run
  // itself must fail.
  write("sprites/index.json", R"({"a": {"aliases": {"other": "none"}}})");
  EXPECT_NE(bake(1).find("a/other stands for none"), said.npos);
}
}  // namespace
