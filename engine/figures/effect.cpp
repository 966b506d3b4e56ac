/*
 * Plays flipbooks: restart() reads the settings into a track and a list of events, advance() moves
 * that track and tells listeners, and draw() turns the track's time into the number of a picture.
 * Effects of the same name share one entry of the table, and with it the pictures that the first
 * draw() looks up. data() must find that entry before data_ is used, which isShown() does for
 * drawing and bounds. turn_ goes up with each restart() and stop(), so that a running advance()
 * notices when a listener has called one of them.
 */
#include "engine/figures/effect.h"
#include "engine/tree/box.h"
#include "engine/tree/runtime.h"
#include <algorithm>

namespace engine {

REGISTER(Effect)

struct EffectData {
  int frames = 1;
  float frame_time = 0.05f;
  bool loop = false, hold = false;  // hold: the last frame stays; others are gone after it
  // In pixels before `scale`. The anchor is measured from the picture's left upper corner and
  // lands on the node's point.
  std::array<float, 2> size{}, anchor{};
  struct Pictures {
    std::vector<Sprite> all;
  };
  Unsaved<std::shared_ptr<Pictures>> pictures;  // looked up when first painted
};

namespace {
// Filled only here, so the entries that data() points to stay where they are.
struct EffectTable {
  OrderedMap<std::string, EffectData> all;
  EffectTable() {
    contained("the effects", [&] {
      std::string text;
      if (!readFile(dataPath("art/effects/effects.json"), text)) fail("effects.json is missing");
      fromJson(text, all);
    });
  }
};
EffectTable& effectTable() { return Runtime::current().state<EffectTable>(); }
}  // namespace

bool Effect::exists(std::string_view name) { return effectTable().all.contains(name); }

std::vector<std::string> Effect::names() {
  std::vector<std::string> all;
  for (auto& [name, effect] : effectTable().all) all.push_back(name);
  return all;
}

// Looks a name up only when `effect` differs from the last one asked for. Null for an empty or
// unknown name, and the unknown one is not sought again until the field changes.
EffectData* Effect::data() const {
  if (shown_ != effect) {
    shown_ = effect;
    data_ = effectTable().all.find(effect);
    if (!data_ && !effect.empty()) logOnce(LogLevel::Error, "there is no effect \"" + effect + "\"");
  }
  return data_;
}
// 8 frames of 0.05 seconds last 0.4 seconds; without data it is 0.
float Effect::length() const { return data() ? float(data_->frames) * data_->frame_time : 0; }

void Effect::enabled() {
  Animated::enabled();
  if (play) restart();
}
void Effect::disabled() {
  Animated::disabled();
  stop();
}
void Effect::restart() {
  ++turn_;
  playing_ = true;
  track_ = {};
  track_.length = length();
  track_.loops = data() && data_->loop;
  told_.clear();
  for (auto word : words(events)) {
    // "0.3:1" has its colon at 3: the time is 0.3 and the name "1". Without a colon the whole word
    // is the time and the name stays empty; both min calls keep substr within the word.
    std::size_t colon = std::min(word.find(':'), word.size());
    TrackEvent event{0, std::string(word.substr(std::min(colon + 1, word.size())))};
    if (!readNumber(word.substr(0, colon), event.time))
      logOnce(LogLevel::Error, node().name + ": \"" + events + "\" are no events");
    else told_.push_back(std::move(event));
  }
  // With a length of 0.4, an event at 0.9 moves to 0.4, so that it is still reached.
  for (auto& event : told_) event.time = std::clamp(event.time, 0.f, track_.length);
  // The track goes through them by time; those of the same time keep the order in which they were
  // written.
  std::stable_sort(told_.begin(), told_.end(), [](auto& a, auto& b) { return a.time < b.time; });
}
void Effect::stop() {
  ++turn_;
  playing_ = false;
  track_ = {};
}

void Effect::advance(float seconds) {
  if (!playing_) return;
  // A negative speed counts as 0: the track never runs backwards.
  float left = seconds * std::max(speed, 0.f);
  // One call can bring several events and loop ends. It stops as soon as a listener has restarted
  // or stopped the effect, because the rest of the time belonged to the old run.
  for (std::uint32_t turn = turn_; turn == turn_ && !isDying();) {
    switch (track_.next(left, told_)) {
      case Track::Nothing: return;
      // The name is copied, since a listener may call restart(), which empties told_.
      case Track::Event: onEvent.dispatch(*this, std::string(told_[track_.lastEvent()].name)); break;
      case Track::End: onComplete.dispatch(*this); break;
    }
  }
}

// playing_ stays true after the end, so a finished effect is still shown when it holds its last
// frame.
bool Effect::isShown() const { return playing_ && data() && (isPlaying() || data_->hold); }
// Needs data_, so ask isShown() first. With a width of 100 and an anchor of 30 the picture reaches
// from -30 to 70 around the point, and flipped from -70 to 30.
Rect Effect::place() const {
  Vec2 point = node().box() ? node().box()->size * 0.5f : Vec2{};
  auto& d = *data_;
  float left = flip ? d.size[0] - d.anchor[0] : d.anchor[0];
  return {point.x - left * scale, point.y - d.anchor[1] * scale, d.size[0] * scale, d.size[1] * scale};
}
std::optional<Rect> Effect::bounds() const {
  if (!isShown()) return {};
  return place();
}
void Effect::draw(Painter& painter) {
  if (!isShown()) return;
  auto& pictures = data_->pictures.value;
  if (!pictures) {
    pictures = std::make_shared<EffectData::Pictures>();
    for (int i = 0; i < data_->frames; i++)
      pictures->all.push_back(Sprite::find("effects/" + effect + "/" + std::to_string(i)));
  }
  // At 0.12 seconds and 0.05 a frame this is picture 2. At the very end the division may give the
  // number of frames itself, which the clamp turns into the last picture.
  int frame = std::clamp(int(track_.time / data_->frame_time), 0, data_->frames - 1);
  Rect to = place();
  // A negative width, begun at the right edge, mirrors the picture within the same rectangle.
  if (flip) to = {to.x + to.w, to.y, -to.w, to.h};
  painter.sprite(pictures->all[std::size_t(frame)], to, {.color = tint});
}

// Stricter than restart(): a word without a colon is reported here although it would play, and so
// is a late one, which would be moved to the end.
void Effect::check(const Report& report) const {
  if (!effect.empty() && !exists(effect)) report("effect", "there is no effect \"" + effect + "\"");
  for (auto word : words(events)) {
    float time = 0;
    auto colon = word.find(':');
    if (colon == word.npos || !readNumber(word.substr(0, colon), time))
      report("events", "\"" + std::string(word) + "\" is no time:name");
    else if (exists(effect) && time > length())
      report("events", "\"" + std::string(word) + "\" comes after the effect has ended");
  }
}

}  // namespace engine
