#pragma once
// What the services of a battle have in common: they find each other through the scene's locator, which the mode's
// controller implements. Each service puts itself into its slot when it is created.
//   GameComponent().CameraEffect->Shake(20, 0.25f, 0.05f, 0.05f);
#include "engine/motion/tween.h"
#include "engine/tree/runtime.h"
#include "game/prelude.h"

namespace Game {

class TouchController;
class KeyboardController;
class CameraEffect;
class MessageController;
class GameplayController;
class GameStateController;
class Game_SpawnController;
class GameModeController;
class MapController;
class ButtonSkillHero;
namespace Combat {
class Wall;
class Bow;
class Actor;
}  // namespace Combat

struct IGameComponent {
  virtual ~IGameComponent() = default;
  Ref<TouchController> Touch;
  Ref<GameplayController> Gameplay;
  Ref<GameStateController> GameState;
  Ref<Game_SpawnController> Spawner;
  Ref<GameModeController> GameMode;
  Ref<KeyboardController> Keyboard;
  Ref<MapController> Map;
  Ref<Game::CameraEffect> CameraEffect;
  Ref<MessageController> Messager;
  Ref<Combat::Wall> Wall;
  Ref<Combat::Bow> Bow;
  TweenHandle TweenSlowMotion;

  // ---- What those who fight ask of the mode.
  virtual int castleTier(int own) const { return own; }  // the look and strength of bow and wall
  virtual void showBars(Combat::Actor& /*wall*/) {}
  virtual ButtonSkillHero* makeButton(Combat::Actor& /*hero*/) { return nullptr; }
  virtual void collectCoin(int /*value*/) {}
  virtual bool isTrial() const { return false; }  // skills cost nothing
};

namespace InterfaceHelper {
// The first component of the running scene that is a T, or offers the interface T; null when there is none.
template <class T> T* FindObject() {
  auto& run = Runtime::current();
  T* found = run.scene().getInChildren<T>();
  return found ? found : run.lasting().getInChildren<T>();
}
}  // namespace InterfaceHelper

IGameComponent* runningBattle();  // null outside battles

class BaseBehaviour : public Component {
 public:
  PROPS(BaseBehaviour, Component)
  IGameComponent& GameComponent() const;  // the running battle; fails outside one
  virtual bool LocateComponentsInChildren() const { return false; }
  template <class T> T* LocateComponent() const {
    if (T* own = get<T>()) return own;
    return LocateComponentsInChildren() ? node().getInChildren<T>() : nullptr;
  }
};

}  // namespace Game
