#include "engine/platform/preferences.h"
#include "engine/basics/files.h"
#include "engine/tree/runtime.h"
#include <bit>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <future>
#include <map>
#include <variant>

namespace engine {

// The file has a line for each value, the type first; after that of a text comes the text itself, as long as the line says.
//   integer 1 SM_MusicMute
//   text 14 Save-1
//   {"Level":"12"}
//   integer 1437226410
//   end
// The last but one, without a name, is the sum of what stands above it. What lacks "end" or has another sum is broken.
struct Preferences::Data {
  using Value = std::variant<std::string, int, float>;
  using Values = std::map<std::string, Value, std::less<>>;
  Values values;
  std::string file;  // empty: nothing is kept
  std::string kept;
  Found found = Found::Whole;
  bool isChanged = false;
  int whyNot = 0;            // the error for which nothing may be written
  int trouble = 0;           // the error of the last write
  std::future<int> writing;  // what that will be; its thread has all that it needs to itself

  Data() {
    const std::string& folder = Runtime::current().options.profile;
    if (folder.empty()) return;
    file = folder + "/preferences";
    Values older;
    auto state = read(file, values), old = state == File::Whole ? File::Missing : read(file + ".old", older);
    if (state == File::Whole || (state == File::Missing && old == File::Missing)) return;  // a new player
    // A bad place on a good disk.
    if (whyNot == EIO && old == File::Whole) {
      state = File::Damaged;
      whyNot = 0;
    }
    if (whyNot) {
      found = Found::Closed;
      logError("The preferences cannot be opened: " + std::string(std::strerror(whyNot)));
      return;
    }
    // The file before the last write is nearly as good. It takes the place at once: the next crash must not find less.
    found = old == File::Whole ? Found::Older : Found::Lost;
    if (old == File::Whole || values.empty()) values = std::move(older);
    std::error_code none;
    if (state == File::Damaged) {  // kept for repair, and out of the way of the next write
      for (int n = 1; std::filesystem::exists(kept = file + ".broken-" + std::to_string(n), none);) n++;
      if (std::rename(file.c_str(), kept.c_str()) != 0) {
        whyNot = errno;
        kept = file;
      }
    }
    logError((state == File::Damaged ? "The preferences could not be read; they are kept as " + kept
                                     : std::string("The preferences are missing")) +
             (found == Found::Older ? ". The game goes on with those before." : ". The game goes on with what is left."));
    isChanged = true;
    write(true);
  }
  enum class File { Whole, Missing, Damaged, Closed };
  File read(const std::string& from, Values& out) {
    std::string all;
    errno = 0;
    if (readFile(from, all)) return parse(all, out) ? File::Whole : File::Damaged;
    if (errno == ENOENT) return File::Missing;
    whyNot = errno ? errno : EIO;
    return File::Closed;
  }
  static std::string sumLine(std::string_view text) {
    std::uint64_t sum = 0, part = 0;
    for (std::size_t at = 0; at < text.size(); at += sizeof part) {  // eight characters at once: some saves are long
      std::memcpy(&part, text.data() + at, std::min(sizeof part, text.size() - at));
      sum = std::rotl(sum ^ part, 29) * 0x9e3779b97f4a7c15;
    }
    return "integer " + std::to_string(int(sum >> 32)) + " ";
  }
  // Takes what can be read. False when that is not all.
  static bool parse(std::string_view all, Values& out) {
    for (std::string_view rest = all; rest != "end\n";) {
      auto above = all.substr(0, all.size() - rest.size()), line = rest.substr(0, rest.find('\n'));
      auto type = line.substr(0, line.find(' '));
      if (type.size() + 1 >= line.size()) return false;
      auto value = line.substr(type.size() + 1);
      value = value.substr(0, value.find(' '));
      if (type.size() + value.size() + 2 > line.size()) return false;
      std::string key(line.substr(type.size() + value.size() + 2));
      rest.remove_prefix(std::min(line.size() + 1, rest.size()));
      int whole;
      float part;
      if (key.empty()) {  // a game from before there was a sum takes it for a value, and writes it first, whatever follows
        if (rest == "end\n" && line != sumLine(above)) return false;
      } else if (type == "integer" && readNumber(value, whole)) out[key] = whole;
      else if (type == "number" && readNumber(value, part)) out[key] = part;
      else if (type == "text" && readNumber(value, whole) && whole >= 0 && std::size_t(whole) < rest.size()) {
        out[key] = std::string(rest.substr(0, std::size_t(whole)));
        rest.remove_prefix(std::size_t(whole) + 1);
      } else return false;
    }
    return true;
  }
  std::string written() const {
    std::string out;
    for (auto& [key, value] : values) {
      if (auto* i = std::get_if<int>(&value)) out += "integer " + std::to_string(*i) + " " + key + "\n";
      else if (auto* f = std::get_if<float>(&value)) out += "number " + numberText(*f) + " " + key + "\n";
      else {
        auto& text = std::get<std::string>(value);
        out += "text " + std::to_string(text.size()) + " " + key + "\n";
        (out += text) += "\n";
      }
    }
    return out;
  }
  LastWrite last(bool waits) {
    if (writing.valid() && (waits || writing.wait_for(std::chrono::seconds(0)) == std::future_status::ready)) {
      trouble = writing.get();
      if (trouble)
        logOnce(LogLevel::Error, "The preferences could not be written to " + file + ": " + std::strerror(trouble));
    }
    return writing.valid() ? LastWrite::GoesOn : trouble ? LastWrite::Failed : LastWrite::Good;
  }
  bool write(bool waits) {
    bool wasGood = last(waits) != LastWrite::Failed;
    if ((!isChanged && wasGood) || file.empty()) return true;
    writing = std::async(waits ? std::launch::deferred : std::launch::async,
                         [before = std::move(writing), file = file, whyNot = whyNot, text = written()]() mutable {
                           if (before.valid()) before.wait();
                           text += sumLine(text) + "\nend\n";
                           return whyNot ? whyNot : replaceFile(file, text) ? 0 : errno;
                         });
    isChanged = false;
    return waits ? last(true) == LastWrite::Good : wasGood;
  }
  void set(std::string_view key, Value value) {
    if (key.find('\n') != key.npos) fail("a key of the preferences is one line");
    auto it = values.find(key);
    if (it == values.end()) values.emplace(key, std::move(value));
    else if (it->second == value) return;
    else it->second = std::move(value);
    isChanged = true;
  }
  template <class T> const T* get(std::string_view key) const {
    auto it = values.find(key);
    return it == values.end() ? nullptr : std::get_if<T>(&it->second);
  }
};

Preferences& preferences() { return Runtime::current().state<Preferences>(); }
Preferences::Preferences() : data_(std::make_unique<Data>()) {}
Preferences::~Preferences() { flush(); }

bool Preferences::has(std::string_view key) const { return data_->values.find(key) != data_->values.end(); }
std::string Preferences::text(std::string_view key, std::string_view otherwise) const {
  auto* found = data_->get<std::string>(key);
  return found ? *found : std::string(otherwise);
}
std::string Preferences::textBefore(std::string_view key) const {
  Data::Values before;
  std::string all;
  if (!data_->file.empty() && readFile(data_->file + ".old", all)) Data::parse(all, before);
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
Preferences::Found Preferences::found() const { return data_->found; }
const std::string& Preferences::kept() const { return data_->kept; }
bool Preferences::flush(bool waits) { return data_->write(waits); }
Preferences::LastWrite Preferences::lastWrite() const { return data_->last(false); }

}  // namespace engine
