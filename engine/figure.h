#pragma once
// Living figures: bones, skins and animations, the same in the world and on screens. Events are delivered exactly once,
// in order and before the completion, also when a long frame spans several. A looping animation completes at each loop end;
// one that is replaced or cleared never completes. An unknown name is logged once and completes on the next frame.
#include "engine/draw.h"
#include "engine/node.h"
#include "engine/signal.h"

namespace engine {

struct FigureData;                                 // figure_data.h

enum class Ink : std::uint8_t { normal, elite, aimed, frozen, ghost };

class Figure : public Component {
 public:
  PROPS(Figure, Component)
  PROP(std::string, figure);                       // "Kai"
  PROP(std::string, skin) = "default";
  PROP(std::string, animation) = "idle";           // plays when the node is switched on; "" = stands still
  PROP(bool, loop) = true;
  PROP(float, speed) = 1;
  PROP(float, scale) = 0;                          // 0: 0.78 on the field, 1 on screens
  PROP(bool, flip) = false;
  PROP(Ink, ink) = Ink::normal;
  PROP(float, x) = 0;                              // pixels from the object's point
  PROP(float, y) = 0;

  // ---- Playing. There is one track.
  void play(std::string_view name, bool loops);    // nothing happens when it is the current one, even if it has ended
  void restart(std::string_view name, bool loops); // always from the beginning
  void queue(std::string_view name, bool loops);   // after the current one completes
  void clear();                                    // no animation: the pose stays
  struct Entry { std::string name; float time = 0, length = 0; bool loops = false, hasCompleted = false; };
  const Entry* current() const;                    // null when cleared
  bool isComplete() const;                         // true without an animation, too
  float length(std::string_view name) const;       // 0 when there is none
  bool hasAnimation(std::string_view name) const;
  bool hasEvent(std::string_view name, std::string_view event = {}) const;
  std::vector<std::string> animations() const;

  // Listeners may play, clear, remove themselves and destroy the figure.
  Signal<Figure&, const Entry&> onStart, onComplete;
  Signal<Figure&, const Entry&, const std::string&> onEvent;

  // ---- Looks.
  void setFigure(std::string_view id);             // "" shows nothing
  bool setSkin(std::string_view name);             // false, and unchanged, when there is none
  std::vector<std::string> skins() const;
  float grey = 0, white = 0;                       // as in Paint
  Color tint;
  std::optional<Vec2> bonePlace(std::string_view bone) const;  // in own pixels

  void created() override;
  void enabled() override;
  void draw(Painter& painter) override;
  std::optional<Rect> bounds() const override;
  void advance(float seconds);                     // the loop calls it; tests may

 private:
  std::shared_ptr<const FigureData> data_;
  struct State;
  std::shared_ptr<State> state_;
};

// A flipbook of data/art/effects.
class Effect : public Component {
 public:
  PROPS(Effect, Component)
  PROP(std::string, effect);
  PROP(float, scale) = 1;
  PROP(bool, flip) = false;
  PROP(bool, play) = true;                         // false: waits for restart()
  PROP(std::string, events);                       // "0.3:1 0.42:2" = time:name, told as a figure's
  void restart();
  void stop();
  bool isPlaying() const { return playing_; }
  bool isComplete() const { return completed_; }
  Signal<Effect&> onComplete;
  Signal<Effect&, const std::string&> onEvent;

  void enabled() override;
  void disabled() override;
  void draw(Painter& painter) override;
  std::optional<Rect> bounds() const override;
  void advance(float seconds);
 private:
  float time_ = 0;
  bool playing_ = false, completed_ = false;
};

}  // namespace engine
