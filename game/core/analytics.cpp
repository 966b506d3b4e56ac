/*
 * Turns game events into lines of JSON and holds them in three places: the last 100 as short texts
 * in memory, the lines still waiting, and the log on the disk. add() fills the first two, and
 * flush() appends what waits to the file and empties it. Without a profile folder the file name
 * stays empty, and then only the short texts are kept.
 */
#include "game/core/analytics.h"
#include "engine/globals/time.h"
#include "engine/tree/runtime.h"
#include "game/core/script.h"
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <unistd.h>

namespace Game {

namespace {
constexpr std::size_t writtenAtOnce = 32 << 10, longestLog = 1 << 20;
struct LogLine {
  std::string time, user, event;
  OrderedMap<std::string, Raw> values;
};
std::string jsonOf(const EventValue& value) {
  if (auto* text = std::get_if<std::string_view>(&value)) return toJson(std::string(*text));
  if (auto* whole = std::get_if<std::int64_t>(&value)) return std::to_string(*whole);
  double number = std::get<double>(value);
  // JSON knows neither infinity nor NaN, so both are written as null.
  return std::isfinite(number) ? numberText(number) : "null";
}
}  // namespace

AnalyticsLog::AnalyticsLog() {
  auto& folder = Runtime::current().options.profile;
  if (!folder.empty()) file_ = folder + "/events.jsonl";
}
void AnalyticsLog::add(std::string_view event, const EventValues& values) {
  LogLine line{utcNow().write(), userId, std::string(event)};
  for (auto& [name, value] : values) line.values.add(std::string(name), {jsonOf(value)});
  if (recent_.size() == 100) recent_.pop_front();
  recent_.push_back(line.event + " " + toJson(line.values));
  // The short text is stored before this return, so recent() works without a profile too.
  if (file_.empty()) return;
  (waiting_ += toJson(line)) += "\n";
  if (waiting_.size() >= writtenAtOnce) flush();
}
void AnalyticsLog::flush() {
  if (waiting_.empty()) return;
  std::error_code none;
  std::filesystem::path file = file_;
  std::filesystem::create_directories(file.parent_path(), none);
  // A log that does not exist yet sets the error code and is not moved. The waiting text counts:
  // 1,040,000 bytes and 32,768 more pass the 1,048,576 allowed, so the log is moved first.
  if (auto size = std::filesystem::file_size(file, none); !none && size + waiting_.size() > longestLog)
    std::filesystem::rename(file, file.parent_path() / "events.old.jsonl", none);
  int out = ::open(file_.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
  if (out < 0 || ::write(out, waiting_.data(), waiting_.size()) != ssize_t(waiting_.size()))
    logOnce(LogLevel::Warning, "Events could not be written to " + file_ + ": " + std::strerror(errno));
  if (out >= 0) ::close(out);
  // Emptied after a failed write as well, so that a full disk costs these lines but the text does
  // not grow on.
  waiting_.clear();
}

AnalyticsLog& analyticsLog() { return Runtime::current().state<AnalyticsLog>(); }

static const ScriptDump lastEvents{[] {
  auto& recent = analyticsLog().recent();
  std::string text = "last events";
  // The smaller of the two counts keeps the start from falling below zero: 3 events start at 0,
  // 100 start at 95.
  for (std::size_t i = recent.size() - std::min<std::size_t>(recent.size(), 5); i < recent.size(); i++)
    text += "\n  " + recent[i];
  return text;
}};

}  // namespace Game
