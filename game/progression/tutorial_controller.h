#pragma once
// The steps that lead a new player. A screen says once which steps are its own, and where:
//
//   TutorialController::Instance().asks(*this, {{Tag::GoSummonX1, _summon1}, {Tag::GoBackSummon, backButton}});
//
// A step shows when its turn has come and its screen is in front, whichever way the player came there. What he has left
// before its end is shown to him again: the home scene's buttons know which steps lie behind them.
#include "engine/globals/signal.h"
#include "engine/tree/node.h"
#include "game/core/singleton.h"
#include "game/tables/db_tutorial.h"
#include "game/tables/keys/script_tutorial.h"

namespace Game {

struct TutorialSignal : Signal<> {};  // a step is done

// An object, or a function that finds it; while that answers null, the step is not shown.
struct TutorialTarget {
  std::function<Node*()> find;
  TutorialTarget() = default;
  TutorialTarget(const Ref<Node>& node) : find([node] { return node.get(); }) {}
  template <class F>
    requires std::is_invocable_r_v<Node*, F>
  TutorialTarget(F f) : find(std::move(f)) {}
};
struct TutorialAsk {
  std::string_view step;
  TutorialTarget target{};       // none: the step only says something
  std::string_view last{};       // the steps up to this one happen behind the target
  std::function<void()> then{};  // after the step
  Ref<Node> place{};             // of a bubble's tip, when it is not the target
};

class TutorialController : public Singleton<TutorialController> {
 public:
  PROPS(TutorialController, Singleton)
  static TutorialController& Instance() { return *Singleton::Instance(); }

  // What screens ask for lasts as long as they do; `owner` may also be a part of the scene, which is in front without
  // windows.
  void asks(Component& owner, std::vector<TutorialAsk> steps);
  // At once, when its turn has come: false when it has not.
  bool Show(std::string_view tag, Node* target = nullptr, std::function<void()> then = {});

  bool IsComplete(std::string_view tag) const;  // also when there is no such step
  bool IsCompleteAll() const;
  bool IsNext(std::string_view tag) const;                             // it is shown in a moment, wherever it is asked for
  bool IsVisible() const { return isVisible_; }                        // the player is shown something
  bool IsVisible(std::initializer_list<std::string_view> tags) const;  // one of these steps
  void SetComplete(std::string_view tag);
  void Complete(std::initializer_list<std::string_view> tags);  // those that are open
  void CompleteAll();

  // The first battle is over, however it went. The gold that it brings, at the first time; else 0.
  int endFirstBattle();
  // The player stands on the map: what would have led him there is done.
  void arriveHome();

  void finish();  // the player has done what was shown
  void frame() override;

 private:
  struct Asked : TutorialAsk {
    Ref<Component> owner;
  };
  const DB_Tutorial_Model* next() const;
  const Asked* askFor(const DB_Tutorial_Model& step) const;
  void show(const DB_Tutorial_Model* step, const TutorialAsk& ask, Component* owner);
  void hide();
  std::vector<Asked> asked_;
  // What is shown. Without a step it is only the way to one.
  bool isVisible_ = false;
  std::string step_;
  std::function<void()> then_;
  Ref<Component> owner_;
  TutorialTarget wanted_;
  Ref<Node> target_;  // what it found
  bool hasOwner_ = false;
  // What waits to be shown, and since when.
  int waiting_ = -1;
  Ref<Node> waitingFor_;
  double since_ = 0;
};

}  // namespace Game
