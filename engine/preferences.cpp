/*
 * Holds the preferences in a sorted map in memory, filled once from the profile's file when the
 * object is made. Setters and remove change only the map and mark it as changed; flush, which the
 * destructor calls too, writes the whole text anew. When the file is missing or broken, the
 * constructor falls back on the ".old" file beside it. Without a profile folder the values work as
 * usual but last only as long as the object.
 */
#include "engine/files.h"
#include "engine/runtime.h"
#include "engine/services.h"
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <map>
#include <variant>

namespace engine {

// The file has a line for each value, the type first; after that of a text comes the text itself, as long as the line says.
//   integer 1 SM_MusicMute
//   text 14 Save-1
//   {"Level":"12"}
// Its last line is "end": what lacks that is broken.
struct Preferences::Data {
  using Value = std::variant<std::string, int, float>;
  using Values = std::map<std::string, Value, std::less<>>;
  Values values;
  std::string file;  // empty: nothing is kept
  // mayWrite turns false when a broken file could not be moved aside; write then refuses, so that
  // file is not overwritten.
  bool isChanged = false, mayWrite = true;

  Data() {
    const std::string& folder = Runtime::current().options.profile;
    if (folder.empty()) return;
    file = folder + "/preferences";
    std::error_code none;
    bool isThere = std::filesystem::exists(file, none);
    if (isThere && read(file, values)) return;
    // The file before the last write is nearly as good. It takes the place at once: the next crash must not find less.
    bool hasOld = read(file + ".old", values);
    if (!isThere && !hasOld) return;  // a new player
    std::string aside;
    if (isThere) {  // kept for repair, and out of the way of the next write
      // Looks for the first free name: with .broken-1 and .broken-2 there, the file becomes
      // .broken-3, and earlier ones are kept.
      for (int n = 1; std::filesystem::exists(aside = file + ".broken-" + std::to_string(n), none);) n++;
      mayWrite = std::rename(file.c_str(), aside.c_str()) == 0;
    }
    logError((isThere ? "The preferences could not be read; they are kept as " + (mayWrite ? aside : file)
                      : std::string("The preferences are missing")) +
             (hasOld ? ". The game goes on with those before." : ". The game goes on without them."));
    // Only values from the older file need writing. Without them isChanged stays false and the
    // write below does nothing.
    isChanged = hasOld;
    write();
  }
  // All or nothing: the values gather in found and reach out only after the end line, so a failed
  // read leaves out as it was and the older file can be tried with the same map.
  static bool read(const std::string& from, Values& out) {
    std::string all;
    if (!readFile(from, all)) return false;
    Values found;
    // A file cut short never comes down to exactly the end line; its remainder, even an empty one,
    // fails a check below and ends the loop.
    for (std::string_view rest = all; rest != "end\n";) {
      auto line = rest.substr(0, rest.find('\n'));
      auto type = line.substr(0, line.find(' '));
      if (type.size() + 1 >= line.size()) return false;
      auto value = line.substr(type.size() + 1);
      value = value.substr(0, value.find(' '));
      // The key is all that follows the second space, so it may hold spaces itself. In "text 14
      // Save-1" the type has 4 characters and the length 2, and the key starts at 4 + 2 + 2 = 8.
      if (type.size() + value.size() + 2 > line.size()) return false;
      auto& entry = found[std::string(line.substr(type.size() + value.size() + 2))];
      // The key has been copied by now. The last line may lack its line break, hence the limit.
      rest.remove_prefix(std::min(line.size() + 1, rest.size()));
      int whole;
      float part;
      if (type == "integer" && readNumber(value, whole)) entry = whole;
      else if (type == "number" && readNumber(value, part)) entry = part;
      else if (type == "text" && readNumber(value, whole) && whole >= 0 && std::size_t(whole) < rest.size()) {
        entry = std::string(rest.substr(0, std::size_t(whole)));
        // Skips the text and the line break after it, 15 characters for a text of 14. The check
        // above wants the length to be less than what is left, so that one more character is
        // there.
        rest.remove_prefix(std::size_t(whole) + 1);
      } else return false;
    }
    out = std::move(found);
    return true;
  }
  std::string written() const {
    std::string out;
    for (auto& [key, value] : values) {
      if (auto* i = std::get_if<int>(&value)) out += "integer " + std::to_string(*i) + " " + key + "\n";
      else if (auto* f = std::get_if<float>(&value)) out += "number " + numberText(*f) + " " + key + "\n";
      else {
        auto& text = std::get<std::string>(value);
        // The length counts bytes, and with it a text may hold line breaks or even a line "end"
        // without confusing read.
        out += "text " + std::to_string(text.size()) + " " + key + "\n";
        (out += text) += "\n";
      }
    }
    return out + "end\n";
  }
  bool write() {
    // Nothing to do counts as success, also when there is no profile.
    if (!isChanged || file.empty()) return true;
    errno = 0;
    if (!mayWrite || !replaceFile(file, written())) {
      logOnce(LogLevel::Error, "The preferences could not be written to " + file + ": " + std::strerror(errno));
      return false;
    }
    // Cleared only after success, so a failed write is tried again by the next flush.
    isChanged = false;
    return true;
  }
  void set(std::string_view key, Value value) {
    // A line break in a key would split its line in the file and make the whole file unreadable.
    if (key.find('\n') != key.npos) fail("a key of the preferences is one line");
    // An equal value leaves isChanged alone and so costs no write. Values of different types are
    // never equal: the integer 1 replaces the number 1.
    auto it = values.find(key);
    if (it == values.end()) values.emplace(key, std::move(value));
    else if (it->second == value) return;
    else it->second = std::move(value);
    isChanged = true;
  }
  // Null both for a missing key and for a value of another type; nothing is converted, so the
  // callers fall back on their default in either case.
  template <class T> const T* get(std::string_view key) const {
    auto it = values.find(key);
    return it == values.end() ? nullptr : std::get_if<T>(&it->second);
  }
};

Preferences::Preferences() : data_(std::make_unique<Data>()) {}
Preferences::~Preferences() { flush(); }

// True for a value of any type, even where the getter for another type would give its default.
bool Preferences::has(std::string_view key) const { return data_->values.find(key) != data_->values.end(); }
std::string Preferences::text(std::string_view key, std::string_view otherwise) const {
  auto* found = data_->get<std::string>(key);
  return found ? *found : std::string(otherwise);
}
// Reads the older file anew at each call and leaves the current values alone. A missing or broken
// file, a missing key and a value that is no text all give an empty string.
std::string Preferences::textBefore(std::string_view key) const {
  Data::Values before;
  if (data_->file.empty() || !Data::read(data_->file + ".old", before)) return {};
  auto it = before.find(key);
  auto* text = it == before.end() ? nullptr : std::get_if<std::string>(&it->second);
  return text ? *text : std::string();
}
int Preferences::integer(std::string_view key, int otherwise) const {
  auto* found = data_->get<int>(key);
  return found ? *found : otherwise;
}
float Preferences::number(std::string_view key, float otherwise) const {
  auto* found = data_->get<float>(key);
  return found ? *found : otherwise;
}
void Preferences::set(std::string_view key, std::string_view text) { data_->set(key, std::string(text)); }
void Preferences::set(std::string_view key, int value) { data_->set(key, value); }
void Preferences::set(std::string_view key, float value) { data_->set(key, value); }
void Preferences::remove(std::string_view key) {
  auto it = data_->values.find(key);
  if (it == data_->values.end()) return;
  data_->values.erase(it);
  data_->isChanged = true;
}
bool Preferences::flush() { return data_->write(); }

}  // namespace engine
