#pragma once
// Scripted play: a file with one step a line, as README.md lists them. A script taps and waits as a player does;
// a failed step prints its line and the reason, and the program ends with status 1.
// The file "-" is the terminal: each step is read when the one before is done, and answered with "ok" or the reason why not.
// Features add words of their own where they live:
//   static ScriptStep give{"give", [](ScriptLine& line) { ...; return true; }};        false: asked again next frame
//   static ScriptValue gold{"Gold", [] { return double(player()...); }};               expect value Gold >= 100
#include "game/prelude.h"
#include <filesystem>

namespace engine {
class Node;
}

namespace Game {

struct ScriptLine {
  std::vector<std::string> words;  // the first one is the step; "quoted words" are one
  int passes = 0;                  // frames since it began
  double gameSeconds = 0, realSeconds = 0;
  const std::string& word(std::size_t place) const;  // fails with a readable message when it is missing
  double number(std::size_t place) const;
  int whole(std::size_t place) const;
};

struct ScriptStep {
  ScriptStep(std::string_view name, std::function<bool(ScriptLine&)> run, bool testersOnly = false);
};
struct ScriptValue {
  ScriptValue(std::string_view name, std::function<double()> read);
};
struct ScriptDump {  // adds lines to what `dump` prints
  explicit ScriptDump(std::function<std::string()> text);
};
double scriptValue(std::string_view name);

class Script {
 public:
  Script(const std::filesystem::path& file, std::filesystem::path shots, bool isTester);
  // Before each frame. False when the script has ended; `failed` tells how.
  bool advance();
  bool failed() const { return failed_; }
  int framesAtOnce() const { return framesAtOnce_; }
  void setFramesAtOnce(int frames) { framesAtOnce_ = frames; }
  const std::filesystem::path& shots() const { return shots_; }
  static Script* current();

 private:
  struct Line {
    int number;
    std::string text;
    ScriptLine parsed;
  };
  void addLine(std::string text);
  bool hasTyped();  // one more line, once there is one. Without a window the game waits for it
  std::vector<Line> lines_;
  std::size_t at_ = 0;
  std::filesystem::path file_, shots_;
  double startedGame_ = -1, startedReal_ = 0, gameNow_ = 0, lastGame_ = 0, lastUnscaled_ = 0;
  bool isTester_, failed_ = false, isTyped_ = false, hasEnded_ = false;
  int framesAtOnce_ = 1, number_ = 0;
  std::string typed_;
};

// The node that a script means: "startButton", or "Level_Select_Window/startButton" below that one. Only visible ones.
engine::Node& scriptNode(std::string_view path);

}  // namespace Game
