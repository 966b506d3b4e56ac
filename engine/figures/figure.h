#pragma once
// Living figures: bones, skins and animations, the same in the world and on screens. Events are delivered exactly once,
// in order and before the completion, also when a long frame spans several. A looping animation completes at each loop end;
// one that is replaced or cleared never completes. An unknown name is logged once and completes on the next frame.
#include "engine/drawing/painter.h"
#include "engine/globals/signal.h"
#include "engine/motion/track.h"

namespace engine {

struct FigureData;  // figure_data.h
struct FigureSkin;

enum class Ink : std::uint8_t { normal, elite, aimed, frozen, ghost };

class Figure : public Animated {
 public:
  PROPS(Figure, Component)
  PROP(std::string, figure);  // "Kai"
  PROP(std::string, skin) = "default";
  PROP(std::string, animation) = "idle";  // plays when the node is switched on; "" = stands still
  PROP(bool, loop) = true;
  PROP(float, speed) = 1;
  PROP(float, scale) = 0;  // 0: 0.78 on the field, 1 on screens
  PROP(bool, flip) = false;
  PROP(Ink, ink) = Ink::normal;
  PROP(float, x) = 0;  // pixels from the object's point; on screens the middle of its lower edge
  PROP(float, y) = 0;

  // ---- Playing. There is one track. What was asked for before the node is switched on takes the place of `animation`.
  void play(std::string_view name, bool loops);     // nothing happens when it is the current one, even if it has ended
  void restart(std::string_view name, bool loops);  // always from the beginning
  void queue(std::string_view name, bool loops);    // after the current one completes
  void clear();                                     // no animation: the pose stays
  struct Entry : Track {
    std::string name;
  };
  const Entry* track() const override { return current(); }
  const Entry* current() const { return playing_ ? &entry_ : nullptr; }
  bool isPlaying(std::string_view name) const { return playing_ && entry_.name == name; }
  bool isComplete() const { return !playing_ || entry_.hasCompleted; }  // true without an animation, too
  float length(std::string_view name) const;                            // 0 when there is none
  bool hasAnimation(std::string_view name) const;
  bool hasEvent(std::string_view name, std::string_view event = {}) const;
  std::vector<std::string> animations() const;

  // Listeners may play, clear, remove themselves and destroy the figure.
  Signal<Figure&, const Entry&> onStart, onComplete;
  Signal<Figure&, const Entry&, const std::string&> onEvent;

  // ---- Looks.
  void setFigure(std::string_view id);  // "" shows nothing; an unknown one is logged and changes nothing
  bool setSkin(std::string_view name);  // false, and unchanged, when there is none
  std::vector<std::string> skins() const;
  bool flipY = false;
  float grown = 1;            // larger or smaller by a little, as often as you like: unlike `scale` it needs no new pictures
  float grey = 0, white = 0;  // as in Paint
  Color tint;
  std::optional<Vec2> bonePlace(std::string_view bone, Vec2 at = {}) const;  // of a point on it, in own pixels

  void created() override;
  void enabled() override;
  void disabled() override;
  void draw(Painter& painter) override;
  std::optional<Rect> bounds() const override;
  void check(const Report& report) const override;
  void advance(float seconds) override;

 private:
  const FigureData* data() const;  // that of `figure`, also when the field was set by hand
  const FigureSkin* look() const;
  void startOver();
  void begin(std::string_view name, bool loops);
  Mat place() const;
  // What the fields stood for when they were last looked up.
  mutable const FigureData* data_ = nullptr;
  mutable const FigureSkin* look_ = nullptr;
  mutable std::string shownFigure_, shownSkin_;
  mutable bool isNew_ = false;  // another figure, which has not begun to play
  mutable int pose_ = -1;       // the animation that is seen, also after a clear; -1: at rest
  mutable float poseTime_ = 0;
  float shownWide_ = 0;  // how large it was last drawn
  Vec2 shownAt_;         // and where

  Entry entry_;
  int animation_ = -1;  // of the entry; -1: there is none of that name
  bool playing_ = false;
  std::uint32_t turn_ = 0;     // changes with each new entry, so that an old one is told no further
  std::uint64_t beganIn_ = 0;  // the frame
  std::vector<std::pair<std::string, bool>> next_;
};

}  // namespace engine
