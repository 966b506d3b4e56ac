#include "engine/platform/input.h"
#include "engine/tree/runtime.h"
#include <algorithm>

namespace engine {

Touch* InputHub::find(int id) {
  for (auto& t : touches_)
    if (t.id == id) return &t;
  return nullptr;
}
void InputHub::markOverUi(int id, bool on) {
  if (Touch* t = find(id)) t->overUi = on;
}

void InputHub::press(int id, Vec2 at) { waiting_.push_back({Event::Press, id, at}); }
void InputHub::move(int id, Vec2 at) { waiting_.push_back({Event::Move, id, at}); }
void InputHub::release(int id, Vec2 at) { waiting_.push_back({Event::Release, id, at}); }
void InputHub::lose(int id) { waiting_.push_back({Event::Lose, id}); }
void InputHub::key(Key key, bool down) { waiting_.push_back({down ? Event::KeyDown : Event::KeyUp, -1, {}, key}); }
void InputHub::type(std::string_view text) { waiting_.push_back({Event::Text, -1, {}, Key::Other, std::string(text)}); }

bool InputHub::Event::follows(const Event& other) const {
  return id == other.id && (id >= 0 || key == other.key || (edits() && other.edits()));
}

// False when the event has to wait: going down and going up are each seen for a whole frame, and so is each change of a
// text.
bool InputHub::take(const Event& e) {
  if (e.edits() && hasEdited_) return false;
  if (e.kind == Event::Text) {
    typed_ = e.text;
    return hasEdited_ = true;
  }
  if (e.kind >= Event::KeyDown) {
    auto& key = keys_[std::size_t(e.key)];
    if (key.down || key.up) return false;
    hasEdited_ |= e.edits();
    if (e.kind == Event::KeyUp) {
      key.up = std::exchange(key.held, false);
    } else {
      key.down = !key.held || (e.key >= Key::Left && e.key <= Key::All);
      key.held = true;
    }
    return true;
  }
  Touch* touch = find(e.id);
  if (touch && (touch->phase == Touch::Began || touch->phase == Touch::Ended)) return false;
  switch (e.kind) {
    case Event::Press:
      if (touch) {  // its release was lost
        touch->phase = Touch::Ended;
        return false;
      }
      touches_.push_back({.id = e.id, .phase = Touch::Began, .at = e.at, .start = e.at});
      break;
    case Event::Move:
      if (!touch) {
        if (touches_.empty()) pointer_ = e.at;  // a mouse without its button
        break;
      }
      if (touch->at != e.at) touch->phase = Touch::Moved;
      touch->at = e.at;
      break;
    default:
      if (!touch) break;
      touch->phase = Touch::Ended;
      touch->isLost = e.kind == Event::Lose;
      if (!touch->isLost) touch->at = e.at;
  }
  return true;
}

void InputHub::beginFrame(int untilPicture) {
  std::erase_if(touches_, [](const Touch& t) { return t.phase == Touch::Ended; });
  for (auto& t : touches_) t.phase = Touch::Still;
  for (auto& key : keys_) key.down = key.up = false;
  typed_.clear();
  hasEdited_ = false;
  wheel_ = std::exchange(turning_, {});
  // What waits is spread over the frames until the next picture, or over half of them when a finger came or went meanwhile:
  // a flick is as fast as it was, and who went down and up is heard before that picture.
  bool isMoveOnly = std::ranges::all_of(waiting_, [](const Event& e) { return e.kind == Event::Move; });
  auto left = std::size_t(untilPicture), spread = isMoveOnly ? left : (left + 1) / 2;
  auto share = (waiting_.size() + spread - 1) / spread;
  std::vector<Event> later;
  for (std::size_t i = 0; i < waiting_.size(); i++) {
    Event& e = waiting_[i];
    if (i >= share || std::ranges::any_of(later, [&](auto& o) { return e.follows(o); }) || !take(e))
      later.push_back(std::move(e));
  }
  waiting_.clear();  // and keeps its room
  std::ranges::move(later, std::back_inserter(waiting_));
  if (auto* first = primary()) pointer_ = first->at;
}

bool InputHub::keyDown(Key key) const { return keys_[std::size_t(key)].down; }
bool InputHub::keyUp(Key key) const { return keys_[std::size_t(key)].up; }
bool InputHub::keyHeld(Key key) const { return keys_[std::size_t(key)].held; }

InputHub& input() { return Runtime::current().state<InputHub>(); }

}  // namespace engine
