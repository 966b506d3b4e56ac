#pragma once
// Sound: clips and music by name. Without a sound card everything works, silently.
#include "engine/basics/base.h"

namespace engine {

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

}  // namespace engine
