#pragma once
// Preferences: small values by key, in one file of the profile, replaced as a whole (temporary file, flush, rename).
#include "engine/basics/base.h"

namespace engine {

class Preferences {
 public:
  bool has(std::string_view key) const;
  std::string text(std::string_view key, std::string_view otherwise = {}) const;
  std::string textBefore(std::string_view key) const;  // what the file held before its last write
  int integer(std::string_view key, int otherwise = 0) const;
  float number(std::string_view key, float otherwise = 0) const;
  void set(std::string_view key, std::string_view text);
  void set(std::string_view key, const char* text) { set(key, std::string_view(text)); }
  void set(std::string_view key, int value);
  void set(std::string_view key, float value);
  void remove(std::string_view key);
  // What the file was at the start of this run. Whoever plays on must hear of Older (the file before its last write has
  // taken its place) and Lost (what could be read is here); behind Closed lies a file that may be whole, so nothing is moved
  // or written.
  enum class Found { Whole, Older, Lost, Closed };
  Found found() const;
  const std::string& kept() const;  // where the damaged file lies now; empty when there is none
  // Writes what has changed, as the end of the program does. False when that failed: the file on disk is then the old one,
  // whole. Who does not wait leaves it to another thread, so that a slow disk holds up no picture, and hears how the write
  // before went, if that has ended.
  bool flush(bool waits = true);
  enum class LastWrite { Good, Failed, GoesOn };
  LastWrite lastWrite() const;
  struct Data;
  Preferences();
  ~Preferences();

 private:
  std::unique_ptr<Data> data_;
};
Preferences& preferences();

}  // namespace engine
