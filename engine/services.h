#pragma once
// What the machine offers: stored preferences, sound, the web, and the desktop.
#include "engine/time.h"

namespace engine {

// ---- Preferences: small values by key, in one file of the profile, replaced as a whole (temporary file, flush, rename).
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
  // taken its place) and Lost; behind Closed lies a file that may be whole, so nothing is read, moved or written.
  enum class Found { Whole, Older, Lost, Closed };
  Found found() const;
  const std::string& kept() const;  // where the damaged file lies now; empty when there is none
  // Writes what has changed, as the end of the program does. False when that failed: the file on disk is then the old one,
  // whole.
  bool flush();
  struct Data;
  Preferences();
  ~Preferences();

 private:
  std::unique_ptr<Data> data_;
};
Preferences& preferences();

// ---- Sound: clips and music by name. Without a sound card everything works, silently.
class Sound {
 public:
  void play(std::string_view clip, float volume = 1);   // at most a few of one clip at a time
  void music(std::string_view name, float volume = 1);  // loops; the one that plays already goes on
  void stopMusic();
  bool musicMuted() const;
  bool soundMuted() const;
  float musicVolume() const;
  float soundVolume() const;
  void setMusicMuted(bool muted);  // each is kept in the preferences at once
  void setSoundMuted(bool muted);
  void setMusicVolume(float volume);
  void setSoundVolume(float volume);
  const std::string& currentMusic() const;
  std::vector<std::string> played() const;  // the last 100 clips, for tests
  void update();                            // the loop calls it
  struct State;
  Sound();
  ~Sound();

 private:
  std::unique_ptr<State> state_;
};
Sound& sound();

// ---- The web. Requests answer inside the frame loop; an owner that is gone gets no answer. Only http and https are spoken;
// certificates are checked, and a redirection never leaves https.
struct HttpReply {
  long status = 0;
  std::string body, error;  // error: the connection failed or took too long
  bool ok() const { return error.empty() && status >= 200 && status < 400; }
};
struct HttpRequest {
  std::string url;
  std::vector<std::pair<std::string, std::string>> form;  // not empty: a POST, fields in this order, encoded here
  std::vector<std::string> headers;
  float timeout = 10;
};
void sendHttp(HttpRequest request, std::function<void(const HttpReply&)> done, class Object* owner = nullptr);
std::string urlEncode(std::string_view text);
void pollHttp();  // the loop calls it

// ---- The desktop. A headless run only tells the log what it would have done; tests may put in their own.
struct Platform {
  Platform();
  std::string version;  // of the program; the game says it
  std::string identifier;
  std::string name;  // as the player reads it
  int memoryMB = 0;
  std::function<void(const std::string& address)> openAddress;
  std::function<void(const std::string& text)> copyText;
  std::function<void(const std::string& title, const std::string& message)> alert;
  std::function<void(const std::string& title, const std::string& message)> notify;  // among the news of the desktop
};
Platform& platform();

// ---- News for later, told by `platform().notify` also while the program waits in the background. They end with the
// program.
struct Notice {
  std::string title, message;
  DateTime at;        // on the clock of the wall
  double repeat = 0;  // seconds to the next one; 0: once
};
std::vector<Notice>& pendingNotices();
void tellNotices();  // the loop calls it

}  // namespace engine
