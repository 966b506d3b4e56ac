#pragma once
// What every file may use: errors that end one callback, the log, the game's own files, places, colours, text helpers.
#include <algorithm>
#include <cmath>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// ---- Errors. Missing data, an empty Ref, a failed step throw this. The loop catches it around each hook, job,
// listener and routine step, logs it once for each place, and the game goes on. Nothing is ever left undefined.
struct Error : std::runtime_error {
  using std::runtime_error::runtime_error;
};
[[noreturn]] void fail(const std::string& message);

// ---- Log. Lines go to stderr and to a ring that tests and the tester's overlay read.
enum class LogLevel : std::uint8_t { Info, Warning, Error };
void log(LogLevel level, std::string_view message);
inline void logInfo(std::string_view message) { log(LogLevel::Info, message); }
inline void logWarning(std::string_view message) { log(LogLevel::Warning, message); }
inline void logError(std::string_view message) { log(LogLevel::Error, message); }
// Says it the first time only; later ones of the same text are counted and told at the end.
void logOnce(LogLevel level, const std::string& message);
void setLogEnabled(bool on);                                            // the game's own switch; errors are always written
std::vector<std::string> recentLog(LogLevel atLeast = LogLevel::Info);  // the last 500 lines, oldest first
void clearRecentLog();

// Runs a step whose failure must not end its caller. `where` names the place in the log. False when it failed.
bool contained(std::string_view where, const std::function<void()>& step);
void reportFailure(std::string_view where) noexcept;  // inside a catch block: logs what is being handled

// The game's own files: dataPath("art/ui/ui.json"). They lie in data/ beside the program or above it; KORVANTH_DATA names
// another folder.
std::string dataPath(std::string_view file);
bool readFile(const std::string& path, std::string& out);  // false when it cannot be read

// ---- Numbers in the plane.
struct Vec2 {
  float x = 0, y = 0;
  Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  Vec2 operator*(float k) const { return {x * k, y * k}; }
  Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  bool operator==(const Vec2&) const = default;
  float length() const { return std::hypot(x, y); }
  Vec2 normalized() const {
    float l = length();
    return l > 0 ? *this * (1 / l) : Vec2{};
  }
  static bool read(std::string_view text, Vec2& out);  // "3,-1.5"
  std::string write() const;
};
inline float dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
inline float distance(Vec2 a, Vec2 b) { return (a - b).length(); }
inline float lerp(float a, float b, float t) { return a + (b - a) * t; }
inline Vec2 lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }

struct Rect {  // x, y is the upper left corner on screens, the lower left one in the world
  float x = 0, y = 0, w = 0, h = 0;
  bool contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x <= x + w && p.y <= y + h; }
  bool overlaps(const Rect& o) const { return x <= o.x + o.w && o.x <= x + w && y <= o.y + o.h && o.y <= y + h; }
  Rect within(const Rect& o) const {  // what they share; a side of 0: nothing
    float left = std::max(x, o.x), right = std::min(x + w, o.x + o.w);
    float top = std::max(y, o.y), bottom = std::min(y + h, o.y + o.h);
    return {left, top, std::max(right - left, 0.f), std::max(bottom - top, 0.f)};
  }
  Vec2 center() const { return {x + w / 2, y + h / 2}; }
  bool operator==(const Rect&) const = default;
};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  bool operator==(const Color&) const = default;
  Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
  static Color hex(std::uint32_t rgb, float alpha = 1) {
    return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
  }
  static bool read(std::string_view text, Color& out);  // "#rrggbb", "#rrggbbaa"
  std::string write() const;                            // "#RRGGBBAA"
};

// An affine map: x' = a x + c y + tx, y' = b x + d y + ty.
struct Mat {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
  Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  Mat operator*(const Mat& m) const {
    return {a * m.a + c * m.b, b * m.a + d * m.b,        a * m.c + c * m.d,
            b * m.c + d * m.d, a * m.tx + c * m.ty + tx, b * m.tx + d * m.ty + ty};
  }
  Mat inverse() const;
  static Mat translate(float x, float y) { return {1, 0, 0, 1, x, y}; }
  static Mat scale(float x, float y) { return {x, 0, 0, y, 0, 0}; }
  static Mat rotate(float degrees);
  Rect bounds(const Rect& r) const;  // of the turned rectangle
};

// ---- Text helpers. Numbers are read and written without regard to any locale.
std::vector<std::string_view> split(std::string_view text, char separator);  // keeps empty pieces
std::vector<std::string_view> words(std::string_view text);                  // by blanks, none empty
std::string_view trim(std::string_view text);
std::string lower(std::string_view text);  // ASCII letters only
std::string replaceAll(std::string text, std::string_view from, std::string_view to);
bool readNumber(std::string_view text, int& out);  // the whole text must be the number
bool readNumber(std::string_view text, std::int64_t& out);
bool readNumber(std::string_view text, float& out);
bool readNumber(std::string_view text, double& out);
std::string numberText(float value);  // the shortest that reads back the same
std::string numberText(double value);

struct TextHash {  // lets maps with text keys be asked with a string_view
  using is_transparent = void;
  std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

}  // namespace engine
