#pragma once
// Touches, the mouse (its left button is touch 0) and keys. Places are pixels of the 720-line screen, y down.
// Events come from the window or from a script; both go through here, so a script plays exactly as a hand does.
#include "engine/basics/base.h"

namespace engine {

// From Left to All they edit a text, and repeat while they are held.
enum class Key : std::uint8_t { Back, Space, Enter, F10, F11, Left, Right, Home, End, Backspace, Delete, All, Other };

struct Touch {
  enum Phase : std::uint8_t { Began, Moved, Still, Ended };
  int id = 0;
  Phase phase = Still;
  Vec2 at, start;
  bool overUi = false;  // something on a screen takes it: the field must not
  bool isLost = false;  // it ended because another program is in front now: nobody let go
};

class InputHub {
 public:
  // ---- What happened, for this frame.
  const std::vector<Touch>& touches() const { return touches_; }
  const Touch* primary() const { return touches_.empty() ? nullptr : &touches_.front(); }
  bool isHeld() const {  // by any finger
    return std::ranges::any_of(touches_, [](auto& touch) { return touch.phase != Touch::Ended; });
  }
  bool wentDown() const { return primary() && primary()->phase == Touch::Began; }
  bool wentUp() const { return primary() && primary()->phase == Touch::Ended; }
  Vec2 pointer() const { return pointer_; }  // where the primary one is or was last
  bool keyDown(Key key) const;               // went down in this frame
  bool keyUp(Key key) const;
  bool keyHeld(Key key) const;
  Vec2 wheel() const { return wheel_; }  // turned since the last frame, in pixels of a list: down and right are positive
  const std::string& typed() const { return typed_; }  // for input fields; never together with a key that edits

  // ---- What comes in; each counts from the next frame on. A press and release in one frame are seen in two.
  void press(int id, Vec2 at);
  void move(int id, Vec2 at);
  void release(int id, Vec2 at);
  void lose(int id);
  void key(Key key, bool down);
  void type(std::string_view text);
  void turnWheel(Vec2 by) { turning_ += by; }
  // The loop calls it. Frames that come between two pictures share what waits, as it was spread over their time.
  void beginFrame(int untilPicture = 1);
  void markOverUi(int id, bool on = true);  // the screens say which touches are theirs, and which no longer

 private:
  struct Event {
    enum Kind : std::uint8_t { Press, Move, Release, Lose, KeyDown, KeyUp, Text } kind;
    int id;
    Vec2 at = {};
    Key key = {};
    std::string text = {};
    bool edits() const {  // or hands the text in
      return kind == Text || (kind == KeyDown && (key == Key::Enter || (key >= Key::Left && key <= Key::All)));
    }
    bool follows(const Event& other) const;  // and has to wait while that one does
  };
  bool take(const Event& event);
  Touch* find(int id);
  std::vector<Event> waiting_;
  std::vector<Touch> touches_;
  std::string typed_;
  bool hasEdited_ = false;
  Vec2 pointer_, wheel_, turning_;
  struct {
    bool held, down, up;
  } keys_[16] = {};
};
InputHub& input();

}  // namespace engine
