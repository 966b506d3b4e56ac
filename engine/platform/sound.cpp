/*
 * Plays short clips and one streamed piece of music through SDL_mixer, on a device that is opened
 * at the first use. Opening and closing run on threads of their own, so play() and music() may
 * find no device yet: a clip is then dropped, while the wanted music is remembered and begun by
 * update(). Once the device is open, a loader thread reads the clips ahead and hands them over
 * through a locked list. update() has to run steadily, since it finishes opening, replaces a lost
 * device, changes the music, follows the pause and saves changed settings.
 */
#include "engine/platform/sound.h"
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "engine/platform/preferences.h"
#include "engine/tree/runtime.h"
#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <atomic>
#include <cmath>
#include <deque>
#include <filesystem>
#include <future>
#include <mutex>
#include <thread>
#include <unordered_map>

namespace engine {

namespace {
constexpr float mixLevel = 0.55f;  // a dozen clips at once still fit
// Together with mixLevel this is 0.55 * 1.8 = 0.99, so a single clip at full volume leaves nearly
// as loud as it was recorded.
constexpr float outLevel = 1.8f;   // so much louder it leaves, see amplify()
constexpr int channels = 32;
constexpr std::size_t sameAtOnce = 3;                     // of one clip; then the oldest gives way
constexpr double sameApart = 0.04;                        // seconds between two of them
constexpr double openAgain = 5;                           // seconds between two tries, when the device is gone
constexpr int giveWay = 60, fadeOut = 500, fadeIn = 700;  // milliseconds

std::string soundFile(std::string_view name) { return dataPath("sounds/" + std::string(name) + ".ogg"); }

// What is soft grows, and the few peaks that would not fit are bent instead of cut.
void amplify(void*, Uint8* bytes, int size) {
  auto* samples = reinterpret_cast<Sint16*>(bytes);
  for (int i = 0; i < size / int(sizeof *samples); i++) {
    // Up to 0.7 a sample only grows; above that tanh bends it towards 0.99, which it cannot pass,
    // so the result fits 16 bits. A sample of 16384 becomes 0.5 * 1.8 = 0.9, is 0.2 above the bend
    // and leaves as about 0.87.
    float x = float(samples[i]) / 32768 * outLevel, above = std::abs(x) - 0.7f;
    if (above > 0) x = std::copysign(0.7f + 0.29f * std::tanh(above / 0.29f), x);
    samples[i] = Sint16(x * 32767);
  }
}

std::string openDevice() {  // tells why it failed
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return SDL_GetError();
  Mix_Init(MIX_INIT_OGG);  // now, since two threads will need it at once
  if (Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0) return {};
  // Copied before the subsystem is shut down again, as later calls may change the library's error
  // text.
  std::string why = Mix_GetError();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  return why;
}
std::string closeDevice() {
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  return {};
}
// A sound server that is stuck answers after a minute, or never: nobody waits that long.
std::future<std::string> aside(std::string (*work)()) {
  // The lock keeps an opening and a closing from running at once. Destroying the future of a
  // packaged task does not wait for its thread, so a caller may drop it, as close() does.
  std::packaged_task<std::string()> task([work] {
    static std::mutex oneAfterTheOther;
    std::lock_guard lock(oneAfterTheOther);
    std::string why = work();
    SDL_TLSCleanup();  // what the library keeps for this thread
    return why;
  });
  auto done = task.get_future();
  std::thread(std::move(task)).detach();
  done.wait_for(std::chrono::milliseconds(300));
  return done;
}

// The sound server ends, or the card is pulled out: the mixer would go on for nobody.
int watchDevice(void* isGone, SDL_Event* e) {
  // This may be called on another thread, so it only raises the flag; update() does the work.
  if (e->type == SDL_AUDIODEVICEREMOVED && !e->adevice.iscapture && e->adevice.which != 0)
    *static_cast<std::atomic<bool>*>(isGone) = true;
  return 0;
}

using Takes = std::vector<Mix_Chunk*>;
// The row ends at the first gap: with X, X_1 and X_3 on disk, X_3 is not loaded. A broken file is
// logged and passed over. The caller owns the chunks.
Takes load(const std::string& name) {  // name.ogg, name_1.ogg, ...
  Takes takes;
  std::error_code none;
  for (int take = 0; take < 10; take++) {
    std::string file = soundFile(take == 0 ? name : name + "_" + std::to_string(take));
    if (!std::filesystem::exists(file, none)) break;
    if (auto* loaded = Mix_LoadWAV(file.c_str())) takes.push_back(loaded);
    else logError("The sound " + file + " is broken: " + Mix_GetError());
  }
  return takes;
}

std::vector<std::string> clipNames() {
  std::vector<std::string> names;
  std::error_code none;
  for (auto& entry : std::filesystem::directory_iterator(dataPath("sounds"), none)) {
    std::string name = entry.path().stem().string();
    if (entry.path().extension() != ".ogg" || name.starts_with("bgm_")) continue;
    auto base = name.find_last_of('_');  // "Fara_1" comes with "Fara"
    int take;
    // A numbered file is a take only if its base exists; without "Fara.ogg", "Fara_1" is a clip by
    // itself.
    if (base == name.npos || !readNumber(name.substr(base + 1), take) ||
        !std::filesystem::exists(soundFile(name.substr(0, base)), none))
      names.push_back(std::move(name));
  }
  return names;
}

// isLoaded with no takes means that loading was tried and gave nothing, so play() does not go to
// the disk again. The channels are only a memory: the mixer may have given them to other clips
// since.
struct Recording {
  bool isLoaded = false;
  Takes takes;
  std::vector<int> channels;  // where it sounds, the oldest first
  std::size_t last = 0;
  double lastPlayed = -1;
};
}  // namespace

struct Sound::State {
  bool musicMuted = false, soundMuted = false, isChanged = false;
  float musicVolume = 1, soundVolume = 1;
  double changedAt = 0;

  bool isTried = false, isOpen = false, isPaused = false;
  std::future<std::string> opening;
  std::atomic<bool> isGone{false};  // the device
  // So far back that the first loss of a device is answered at once.
  double triedAt = -openAgain;
  std::unordered_map<std::string, Recording, TextHash, std::equal_to<>> clips;
  // Guards `ready` alone; the loader never touches `clips`.
  std::mutex handingOver;
  std::vector<std::pair<std::string, Takes>> ready;
  std::jthread loader;  // so that the first use of a clip does not hold up the game
  std::deque<std::string> played;
  Random takes{1};  // of its own: sounds must not change what the game draws

  std::string wanted, sounding;  // music
  float wantedVolume = 1;
  Mix_Music* stream = nullptr;

  ~State() {
    if (opening.valid()) opening.wait_for(std::chrono::seconds(1));  // its thread needs what the program's end takes away
    // Takes over a device that has opened just now; close() would otherwise pass it by, as isOpen
    // is still false.
    hasOpened();
    close();
  }
  // The order matters: the loader must have ended before its last clips are collected, and all
  // chunks and the music are freed while the mixer is still open. `wanted` stays, so that the same
  // music begins again on the next device.
  void close() {
    if (!std::exchange(isOpen, false)) return;
    SDL_DelEventWatch(watchDevice, &isGone);
    loader = {};  // waits for it
    takeReady();
    Mix_HaltChannel(-1);
    Mix_HaltMusic();
    if (stream) Mix_FreeMusic(std::exchange(stream, nullptr));
    for (auto& [name, clip] : clips)
      for (auto* take : clip.takes) Mix_FreeChunk(take);
    clips.clear();
    sounding.clear();
    aside(closeDevice);
  }
  // isGone stays set until an opening succeeds, so update() comes back here and a failed try is
  // repeated after five seconds.
  void openOther() {
    if (opening.valid() || realNow() < triedAt + openAgain) return;
    triedAt = realNow();
    close();
    isTried = isPaused = false;
    open();
  }
  // Starts one try only, until openOther() clears isTried. In a headless run none starts and this
  // stays false.
  bool open() {
    if (!std::exchange(isTried, true) && !Runtime::current().options.headless) opening = aside(openDevice);
    return hasOpened();
  }
  bool hasOpened() {
    if (!opening.valid() || opening.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return isOpen;
    // get() empties the future, so what follows runs once for each opening.
    if (std::string why = opening.get(); !why.empty()) {
      logOnce(LogLevel::Warning, "There is no sound: " + why);
      return false;
    }
    Mix_AllocateChannels(channels);
    Mix_SetPostMix(amplify, nullptr);
    SDL_AddEventWatch(watchDevice, &isGone);
    isOpen = true;
    isGone = false;
    loader = std::jthread([this](const std::stop_token& stop) {
      for (auto& name : clipNames()) {
        if (stop.stop_requested()) return;
        auto takes = load(name);
        // Locked only for the handing over, not while the files are read, so takeReady() does not
        // wait for the disk.
        std::lock_guard lock(handingOver);
        ready.emplace_back(std::move(name), std::move(takes));
      }
    });
    return true;
  }
  Recording& clip(std::string_view name) {
    if (auto it = clips.find(name); it != clips.end()) return it->second;
    std::error_code none;
    if (!std::filesystem::exists(soundFile(name), none))
      logOnce(LogLevel::Warning, "There is no sound \"" + std::string(name) + "\"");
    // A missing clip gets an entry too, which spares the next look at the disk. References to
    // entries survive later additions, but not the clear() in close().
    return clips[std::string(name)];
  }
  void takeReady() {
    std::lock_guard lock(handingOver);
    for (auto& [name, takes] : std::exchange(ready, {})) {
      Recording& known = clip(name);
      if (!std::exchange(known.isLoaded, true)) known.takes = std::move(takes);
      else std::ranges::for_each(takes, Mix_FreeChunk);  // it was needed before
    }
  }
  void applyMusicVolume() {
    // At full volume 128 * 0.55 + 0.5 gives 70. Muted music runs on at 0, so it is heard from
    // where it has got to when it is unmuted.
    if (isOpen) Mix_VolumeMusic(musicMuted ? 0 : int(MIX_MAX_VOLUME * mixLevel * musicVolume * wantedVolume + 0.5f));
  }
  // Works in steps over several calls: the first starts the fade and returns, and a later one,
  // finding the music ended, loads the next. Music that is wanted but has stopped is started
  // again.
  void changeMusic() {  // the old one fades away, then the new one comes
    if (wanted == sounding && (sounding.empty() || Mix_PlayingMusic())) return;
    if (Mix_PlayingMusic()) {
      if (Mix_FadingMusic() != MIX_FADING_OUT) Mix_FadeOutMusic(fadeOut);
      if (Mix_PlayingMusic()) return;
    }
    if (stream) Mix_FreeMusic(std::exchange(stream, nullptr));
    sounding = wanted;
    if (wanted.empty()) return;
    stream = Mix_LoadMUS(soundFile(wanted).c_str());
    applyMusicVolume();
    if (!stream || Mix_FadeInMusic(stream, -1, fadeIn) != 0) {
      logError("The music \"" + wanted + "\" cannot be played: " + Mix_GetError());
      // Forgotten, or each update() would try the broken file again.
      wanted.clear();
      sounding.clear();
    }
  }
  void keep(const char* key, auto value) {
    preferences().set(key, value);
    isChanged = true;
    changedAt = realNow();
  }
};

Sound& sound() { return Runtime::current().state<Sound>(); }
Sound::Sound() : state_(std::make_unique<State>()) {
  auto& p = preferences();
  state_->musicMuted = p.integer("SM_MusicMute") == 1;
  state_->soundMuted = p.integer("SM_SoundMute") == 1;
  state_->musicVolume = std::clamp(p.number("SM_MusicVolume", 1), 0.f, 1.f);
  state_->soundVolume = std::clamp(p.number("SM_SoundVolume", 1), 0.f, 1.f);
}
Sound::~Sound() = default;

void Sound::play(std::string_view name, float volume) {
  auto& s = *state_;
  if (s.soundMuted || name.empty()) return;
  Recording& clip = s.clip(name);
  double now = realNow();
  // A dropped call leaves lastPlayed alone, so a steady stream of calls still sounds every 0.04
  // seconds or so.
  if (clip.lastPlayed >= 0 && now - clip.lastPlayed < sameApart) return;
  // After 0.05 seconds the factor is 0.65; from a sixth of a second on it is 1.
  volume *= std::min(1.f, 0.5f + 3 * float(now - clip.lastPlayed));  // what comes in crowds must not drown the rest
  clip.lastPlayed = now;
  // Noted before the device is asked for, so a run without sound lists its clips too.
  s.played.emplace_back(name);
  if (s.played.size() > 100) s.played.pop_front();
  if (!s.open()) return;
  if (!std::exchange(clip.isLoaded, true)) clip.takes = load(std::string(name));
  if (clip.takes.empty()) return;
  // Forgets channels that have ended or now play another clip.
  std::erase_if(clip.channels, [&](int c) {
    return !Mix_Playing(c) || std::find(clip.takes.begin(), clip.takes.end(), Mix_GetChunk(c)) == clip.takes.end();
  });
  if (clip.channels.size() >= sameAtOnce) {
    Mix_FadeOutChannel(clip.channels.front(), giveWay);
    clip.channels.erase(clip.channels.begin());
  }
  volume /= std::sqrt(1 + float(clip.channels.size()));  // a level a moment, while the button is held: as loud as one
  std::size_t count = clip.takes.size();                 // any take but the last one
  // A step smaller than count cannot come back to the same take: with three takes and last at 1, a
  // step of 1 gives 2 and a step of 2 gives 0.
  if (count > 1) clip.last = (clip.last + std::size_t(s.takes.range(1, int(count)))) % count;
  int channel = Mix_GroupAvailable(-1);
  if (channel < 0) Mix_HaltChannel(channel = Mix_GroupOldest(-1));
  if (channel < 0) return;
  Mix_Volume(channel, int(MIX_MAX_VOLUME * mixLevel * s.soundVolume * std::clamp(volume, 0.f, 1.f) + 0.5f));
  Mix_PlayChannel(channel, clip.takes[clip.last], 0);
  // The channel taken from the oldest sound may have been this clip's own; it must not be listed
  // twice.
  std::erase(clip.channels, channel);
  clip.channels.push_back(channel);
}

void Sound::music(std::string_view name, float volume) {
  auto& s = *state_;
  std::error_code none;
  if (!name.empty() && !std::filesystem::exists(soundFile(name), none)) {
    logOnce(LogLevel::Warning, "There is no music \"" + std::string(name) + "\"");
    name = {};
  }
  bool isSame = s.wanted == name;
  s.wanted = name;
  s.wantedVolume = std::clamp(volume, 0.f, 1.f);
  if (!s.open()) return;
  // Only for the same music: a new piece gets its volume when it starts, so the old one does not
  // jump before it fades.
  if (isSame) s.applyMusicVolume();
  s.changeMusic();
}
void Sound::stopMusic() {
  state_->wanted.clear();
  if (state_->isOpen) state_->changeMusic();
}
void Sound::update() {
  auto& s = *state_;
  if (s.isChanged && realNow() - s.changedAt > 0.5) {  // not at each step of a slider
    s.isChanged = false;
    preferences().flush(false);
  }
  if (s.isGone) s.openOther();
  if (!s.hasOpened()) return;
  // The mixer is told only when the pause begins or ends. During it no music changes, and loaded
  // clips wait in `ready`.
  if (bool paused = Runtime::current().isPaused(); std::exchange(s.isPaused, paused) != paused) {
    paused ? Mix_PauseMusic() : Mix_ResumeMusic();
    paused ? Mix_Pause(-1) : Mix_Resume(-1);
  }
  if (s.isPaused) return;
  s.changeMusic();
  s.takeReady();
}

bool Sound::musicMuted() const { return state_->musicMuted; }
bool Sound::soundMuted() const { return state_->soundMuted; }
float Sound::musicVolume() const { return state_->musicVolume; }
float Sound::soundVolume() const { return state_->soundVolume; }
void Sound::setMusicMuted(bool muted) {
  state_->musicMuted = muted;
  state_->keep("SM_MusicMute", int(muted));
  state_->applyMusicVolume();
}
void Sound::setSoundMuted(bool muted) {
  state_->soundMuted = muted;
  state_->keep("SM_SoundMute", int(muted));
}
void Sound::setMusicVolume(float volume) {
  state_->musicVolume = std::clamp(volume, 0.f, 1.f);
  state_->keep("SM_MusicVolume", state_->musicVolume);
  state_->applyMusicVolume();
}
// Clips that already sound keep their level; play() uses the new one from the next clip on.
void Sound::setSoundVolume(float volume) {
  state_->soundVolume = std::clamp(volume, 0.f, 1.f);
  state_->keep("SM_SoundVolume", state_->soundVolume);
}
// During a change this is already the new piece, though the old one is still fading.
const std::string& Sound::currentMusic() const { return state_->wanted; }
std::vector<std::string> Sound::played() const { return {state_->played.begin(), state_->played.end()}; }

}  // namespace engine
