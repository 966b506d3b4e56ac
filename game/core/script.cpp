/*
 * Reads steps from a file or the terminal and runs them in order, a frame at a time. Each
 * ScriptStep puts its function into one shared table under its name, and advance() looks up the
 * first word of the current line there. A function that returns true lets the next step run in the
 * same frame; one that returns false is called again at the next advance(). A file is read whole
 * at construction, typed lines only when no step is left.
 */
#include "game/core/script.h"
#include "engine/globals/time.h"
#include "engine/tree/runtime.h"
#include <fstream>
#include <iostream>
#include <map>
#include <poll.h>
#include <unistd.h>

namespace Game {

namespace {
struct KnownStep {
  std::function<bool(ScriptLine&)> run;
  bool testersOnly;
};
std::map<std::string, KnownStep, std::less<>>& knownSteps() {
  // Steps are static objects in several files, built in no fixed order between them. A static
  // inside the function exists as soon as the first one asks.
  static std::map<std::string, KnownStep, std::less<>> all;
  return all;
}
Script* runningScript = nullptr;

std::vector<std::string> scriptWords(std::string_view line) {
  std::vector<std::string> found;
  for (std::size_t i = 0; i < line.size();) {
    if (line[i] == ' ' || line[i] == '\t') {
      ++i;
      continue;
    }
    std::string word;
    if (line[i] == '"') {
      auto end = line.find('"', i + 1);
      // A quote that is never closed takes the rest of the line.
      word = line.substr(i + 1, end == line.npos ? end : end - i - 1);
      i = end == line.npos ? line.size() : end + 1;
    } else {
      auto end = std::min(line.find_first_of(" \t", i), line.size());
      word = line.substr(i, end - i);
      i = end;
    }
    found.push_back(std::move(word));
  }
  return found;
}
}  // namespace

ScriptStep::ScriptStep(std::string_view name, std::function<bool(ScriptLine&)> run, bool testersOnly) {
  knownSteps()[std::string(name)] = {std::move(run), testersOnly};
}

const std::string& ScriptLine::word(std::size_t place) const {
  // Place 0 is the step itself and is there in each stored line, because addLine drops lines
  // without words.
  if (place >= words.size())
    fail("\"" + words[0] + "\" needs " + std::to_string(place) + (place == 1 ? " word" : " words") + " more");
  return words[place];
}
double ScriptLine::number(std::size_t place) const {
  double value;
  if (!readNumber(word(place), value)) fail("\"" + words[place] + "\" is no number");
  return value;
}
int ScriptLine::whole(std::size_t place) const {
  int value;
  if (!readNumber(word(place), value)) fail("\"" + words[place] + "\" is no whole number, or too large");
  return value;
}

Script* Script::current() { return runningScript; }

Script::Script(const std::filesystem::path& file, std::filesystem::path shots, bool isTester)
    : file_(file), shots_(std::move(shots)), isTester_(isTester) {
  runningScript = this;
  if ((isTyped_ = file == "-")) return;
  std::ifstream in(file);
  if (!in) fail("the script " + file.string() + " cannot be read");
  for (std::string text; std::getline(in, text);) addLine(text);
}
void Script::addLine(std::string text) {
  // Blank lines and comments count too, so that messages name the line as the file has it.
  ++number_;
  // A # inside a word starts no comment: "cell#3" must stay whole.
  if (auto comment = text.find('#'); comment == 0 || (comment != text.npos && text[comment - 1] == ' '))
    text.resize(comment);
  ScriptLine line;
  line.words = scriptWords(text);
  if (!line.words.empty()) lines_.push_back({number_, text, std::move(line)});
}
bool Script::hasTyped() {
  // A blank line or a comment adds no step, so the loop goes on to the next typed line.
  while (isTyped_ && at_ == lines_.size()) {
    if (auto end = typed_.find('\n'); end != typed_.npos) {
      addLine(typed_.substr(0, end));
      typed_.erase(0, end + 1);
      continue;
    }
    if (hasEnded_) return false;
    pollfd terminal{.fd = STDIN_FILENO, .events = POLLIN, .revents = 0};
    if (poll(&terminal, 1, Runtime::current().options.headless ? -1 : 0) <= 0) return false;  // nothing yet, or a signal
    char part[4096];
    auto got = read(STDIN_FILENO, part, sizeof part);
    // At the end of the input a last line without a line break gets one, and is still taken in the
    // next round.
    if (got > 0) typed_.append(part, std::size_t(got));
    else hasEnded_ = true, typed_ += '\n';
  }
  return at_ < lines_.size();
}

bool Script::advance() {
  auto& time = clock();  // while the game stands still, its seconds are those of the player
  gameNow_ += time.now > lastGame_ ? time.now - lastGame_ : time.unscaledNow - lastUnscaled_;
  lastGame_ = time.now;
  lastUnscaled_ = time.unscaledNow;
  while (!Runtime::current().isQuitting() && (at_ < lines_.size() || hasTyped())) {
    auto& line = lines_[at_];
    try {
      auto step = knownSteps().find(line.parsed.words[0]);
      if (step == knownSteps().end()) fail("there is no such step");
      if (step->second.testersOnly && !isTester_) fail("this step needs --tester");
      // Below zero means that the step has not begun. It is set back after each step that is done,
      // so both of its times start from 0.
      if (startedGame_ < 0) {
        startedGame_ = gameNow_;
        startedReal_ = realNow();
      }
      line.parsed.gameSeconds = gameNow_ - startedGame_;
      line.parsed.realSeconds = realNow() - startedReal_;
      bool done = step->second.run(line.parsed);
      ++line.parsed.passes;
      if (!done) return true;
      if (isTyped_) std::cout << "ok" << std::endl;
    } catch (const std::exception& error) {
      // A typed step that fails is answered and passed over; in a file it ends the script.
      if (isTyped_) {
        std::cout << "no: " << error.what() << std::endl;
        startedGame_ = -1;
        ++at_;
        continue;
      }
      std::cerr << file_.string() << ":" << line.number << ": " << line.text << ": " << error.what() << "\n";
      failed_ = true;
      return false;
    }
    startedGame_ = -1;
    ++at_;
  }
  // A file is over here. The terminal stays open until its input has ended.
  return isTyped_ && !hasEnded_;
}

}  // namespace Game
