/*
 * Holds the log, the containment of failures, the reading of files, and the conversion of small
 * values to and from text. The log is one state behind one mutex: contained() passes what it
 * catches to reportFailure, which goes through logOnce to log. The readers of values fill a local
 * first and touch `out` only on success, so a caller can keep a default there.
 */
#include "engine/basics/base.h"
#include <algorithm>
#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <deque>
#include <filesystem>
#include <mutex>
#include <unordered_map>

namespace engine {

// ---- Log. The only state that is not in a Runtime: failures before and after one must be seen, too.
namespace {
struct LogState {
  std::mutex mutex;  // libraries answer on threads of their own
  std::deque<std::pair<LogLevel, std::string>> lines;
  std::unordered_map<std::string, int> repeated;
  bool enabled = true;
  // Runs when the program ends normally. One is taken off because the first time went through
  // log().
  ~LogState() {
    for (auto& [text, times] : repeated)
      if (times > 1) std::fprintf(stderr, "[%d more times] %s\n", times - 1, text.c_str());
  }
};
// Built on first use, so that code running before main can log, too.
LogState& logState() {
  static LogState state;
  return state;
}
}  // namespace

void log(LogLevel level, std::string_view message) {
  auto& state = logState();
  std::lock_guard lock(state.mutex);
  // While the log is off, infos and warnings are dropped altogether: they reach neither stderr nor
  // the kept lines.
  if (!state.enabled && level != LogLevel::Error) return;
  // Indexed by the level, so the order must be that of LogLevel.
  static const char* const names[] = {"", "warning: ", "error: "};
  std::fprintf(stderr, "%s%.*s\n", names[int(level)], int(message.size()), message.data());
  state.lines.emplace_back(level, message);
  if (state.lines.size() > 500) state.lines.pop_front();
}

void logOnce(LogLevel level, const std::string& message) {
  {
    // The block ends before log() is called, since log() takes the same mutex and would wait for
    // itself forever. Only the text is counted, not the level, and a message dropped while the log
    // is off counts as said.
    auto& state = logState();
    std::lock_guard lock(state.mutex);
    if (++state.repeated[message] > 1) return;
  }
  log(level, message);
}

void setLogEnabled(bool on) {
  auto& state = logState();
  std::lock_guard lock(state.mutex);
  state.enabled = on;
}

std::vector<std::string> recentLog(LogLevel atLeast) {
  auto& state = logState();
  std::lock_guard lock(state.mutex);
  std::vector<std::string> found;
  for (auto& [level, text] : state.lines)
    if (level >= atLeast) found.push_back(text);
  return found;
}

void clearRecentLog() {
  auto& state = logState();
  std::lock_guard lock(state.mutex);
  state.lines.clear();
  // Forgetting the counts lets logOnce write the same texts again; repeats counted so far are not
  // told at the end.
  state.repeated.clear();
}

void fail(const std::string& message) { throw Error(message); }

void reportFailure(std::string_view where) noexcept {
  try {
    try {
      // Throws the exception being handled once more, so that its type can be told here; outside a
      // catch block this ends the program. The outer try is needed because nothing may leave a
      // noexcept function.
      throw;
    } catch (const std::exception& error) {
      logOnce(LogLevel::Error, std::string(where) + ": " + error.what());
    } catch (...) { logOnce(LogLevel::Error, std::string(where) + ": unknown failure"); }
  } catch (...) {  // no memory for a message: nothing more can be done
  }
}

// Stops the exception only: what the step changed before it failed stays changed.
bool contained(std::string_view where, const std::function<void()>& step) {
  try {
    step();
    return true;
  } catch (...) {
    reportFailure(where);
    return false;
  }
}

// ---- Files.
std::string dataPath(std::string_view file) {
  // Worked out once, so a later change of the environment has no effect.
  static const std::string folder = [] {
    if (const char* named = std::getenv("KORVANTH_DATA")) return std::string(named);
    std::error_code failed;
    auto beside = std::filesystem::read_symlink("/proc/self/exe", failed).parent_path();
    // Tries three folders: for /x/build/bin/game these are /x/build/bin/data, /x/build/data and
    // /x/data. After that, "data" in the working directory is taken.
    for (int up = 0; up < 3 && !beside.empty(); up++, beside = beside.parent_path())
      if (std::filesystem::is_directory(beside / "data", failed)) return (beside / "data").string();
    return std::string("data");
  }();
  return folder + "/" + std::string(file);
}
bool readFile(const std::string& path, std::string& out) {
  std::FILE* file = std::fopen(path.c_str(), "rb");
  if (!file) return false;
  // A file that does not open leaves `out` as it was; one that fails midway leaves what was read
  // until then.
  out.clear();
  for (std::size_t got = 1; got > 0;) {
    std::size_t before = out.size();
    // The room doubles from 32768, so long files take few rounds. It is cut back to what really
    // came, and the loop ends when nothing more does.
    out.resize(std::max<std::size_t>(before * 2, 32768));
    got = std::fread(out.data() + before, 1, out.size() - before, file);
    out.resize(before + got);
  }
  bool good = !std::ferror(file);  // a folder opens, but cannot be read
  std::fclose(file);
  return good;
}

// ---- Small values.
bool Vec2::read(std::string_view text, Vec2& out) {
  auto parts = split(text, ',');
  Vec2 v;
  if (parts.size() != 2 || !readNumber(trim(parts[0]), v.x) || !readNumber(trim(parts[1]), v.y)) return false;
  out = v;
  return true;
}
std::string Vec2::write() const { return numberText(x) + "," + numberText(y); }

bool Color::read(std::string_view text, Color& out) {
  if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
  std::uint32_t value = 0;
  auto end = text.data() + text.size();
  // The number stops at the first character that is no hex digit, so "#12xx34" does not reach the
  // end and is refused.
  if (std::from_chars(text.data() + 1, end, value, 16).ptr != end) return false;
  // "#11223380" splits into 112233 and 80, which is 128 / 255, an alpha of about 0.5.
  out = text.size() == 7 ? hex(value) : hex(value >> 8, float(value & 255) / 255);
  return true;
}
std::string Color::write() const {
  // Clamped first, so each channel stays two digits; fmax also turns a NaN into 0. 0.5 becomes
  // 127.5 and is written as 80.
  auto byte = [](float v) { return unsigned(std::lround(std::fmin(std::fmax(v, 0.f), 1.f) * 255)); };
  char text[10];
  std::snprintf(text, sizeof text, "#%02X%02X%02X%02X", byte(r), byte(g), byte(b), byte(a));
  return text;
}

Mat Mat::inverse() const {
  float det = a * d - b * c;
  // A flat map has no inverse. The zero map sends every point to 0, 0 instead of dividing by zero.
  if (det == 0) return {0, 0, 0, 0, 0, 0};
  float k = 1 / det;
  // Scaling x by 2 and adding 10 turns into halving and taking off 5: 3 goes to 16 and back to 3.
  return {d * k, -b * k, -c * k, a * k, (c * ty - d * tx) * k, (b * tx - a * ty) * k};
}
Mat Mat::rotate(float degrees) {
  float angle = degrees * 3.14159265f / 180, s = std::sin(angle), c = std::cos(angle);
  return {c, s, -s, c, 0, 0};
}
// The upright rectangle around the four mapped corners, so a unit square turned by 45 degrees
// gives sides of about 1.41.
Rect Mat::bounds(const Rect& r) const {
  Vec2 p[4] = {*this * Vec2{r.x, r.y}, *this * Vec2{r.x + r.w, r.y}, *this * Vec2{r.x, r.y + r.h},
               *this * Vec2{r.x + r.w, r.y + r.h}};
  Vec2 low = p[0], high = p[0];
  for (auto& q : p) {
    low = {std::fmin(low.x, q.x), std::fmin(low.y, q.y)};
    high = {std::fmax(high.x, q.x), std::fmax(high.y, q.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// ---- Text.
std::vector<std::string_view> split(std::string_view text, char separator) {
  // The pieces are views into `text` and must not outlive it. "a,,b" gives three pieces, and empty
  // text gives one empty piece.
  std::vector<std::string_view> parts;
  for (;;) {
    auto end = text.find(separator);
    parts.push_back(text.substr(0, end));
    if (end == text.npos) return parts;
    text.remove_prefix(end + 1);
  }
}
static constexpr std::string_view blankCharacters = " \t\r\n";
std::vector<std::string_view> words(std::string_view text) {
  std::vector<std::string_view> found;
  for (std::size_t at = 0; (at = text.find_first_not_of(blankCharacters, at)) != text.npos;) {
    // The last word has no blank behind it; npos is then cut to the end of the text.
    auto end = std::min(text.find_first_of(blankCharacters, at), text.size());
    found.push_back(text.substr(at, end - at));
    at = end;
  }
  return found;
}
std::string_view trim(std::string_view text) {
  auto from = text.find_first_not_of(blankCharacters);
  if (from == text.npos) return {};
  return text.substr(from, text.find_last_not_of(blankCharacters) - from + 1);
}
std::string lower(std::string_view text) {
  std::string out(text);
  // Bytes of UTF-8 letters beyond ASCII lie outside A to Z and pass unchanged.
  for (char& c : out)
    if (c >= 'A' && c <= 'Z') c = char(c + 32);
  return out;
}
std::string replaceAll(std::string text, std::string_view from, std::string_view to) {
  // An empty text is found at every place, so the loop below would never end.
  if (from.empty()) return text;
  // Goes on behind what was put in, so replacing "a" with "aa" does not find its own result again.
  for (std::size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
  return text;
}

template <class T> static bool readWhole(std::string_view text, T& out) {
  // from_chars does not accept a leading plus.
  if (!text.empty() && text[0] == '+') text.remove_prefix(1);
  T value{};
  auto end = text.data() + text.size();
  auto result = std::from_chars(text.data(), end, value);
  // Refuses numbers too large for the type as well as rests: "12px" stops before the end.
  if (text.empty() || result.ec != std::errc() || result.ptr != end) return false;
  // from_chars also reads "inf" and "nan", which are kept out here.
  if constexpr (std::is_floating_point_v<T>)
    if (!std::isfinite(value)) return false;
  out = value;
  return true;
}
bool readNumber(std::string_view text, int& out) { return readWhole(text, out); }
bool readNumber(std::string_view text, std::int64_t& out) { return readWhole(text, out); }
bool readNumber(std::string_view text, float& out) { return readWhole(text, out); }
bool readNumber(std::string_view text, double& out) { return readWhole(text, out); }

template <class T> static std::string shortest(T value) {
  // Written as 0, because readNumber would refuse "inf" or "nan" when the text is read back.
  if (!std::isfinite(value)) return "0";
  char buffer[64];
  return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr};
}
std::string numberText(float value) { return shortest(value); }
std::string numberText(double value) { return shortest(value); }

}  // namespace engine
