#pragma once
// Objects of one template that come and go: drops, the touch effect, the screen warning. Make the pool once, take one, place
// it and switch it on; it goes back by itself (PoolRecycle). The fighters use the engine's pool directly
// (engine/templates/pool.h).
//   drops = PoolController::CreatePool("drops/Gold", root);
//   if (auto* coin = drops->Get<CoinDrop>()) coin->node().setWorldPosition(at), coin->node().setActive(true);
#include "engine/templates/pool.h"
#include "game/combat/field/base_behaviour.h"

namespace Game {

class PoolController;

class PoolObject : public BaseBehaviour {
 public:
  PROPS(PoolObject, BaseBehaviour)
  virtual void PoolRecycle();  // back to where it came from; twice does no harm
  PoolController* pool() const { return pool_; }

 private:
  friend class PoolController;
  Ref<PoolController> pool_;
};

class PoolController : public Component {
 public:
  PROPS(PoolController, Component)
  // Null without a path. It ends with the scene, like its objects.
  static PoolController* CreatePool(std::string_view path, Node* itemsRoot = nullptr);

  // Switched off. The one that came back last, or a new one. Null, and told, when the template is missing.
  PoolObject* Get(bool* isNew = nullptr);
  template <class T> T* Get() { return dynamic_cast<T*>(Get()); }
  void Recycle(PoolObject* object);

 private:
  std::string path_;
  Prefab prefab_;
  Ref<Node> itemsRoot_;
};

// On a template: takes its object back after a while, in game time or in real time.
class RecycleAfterTime : public Component {
 public:
  PROPS(RecycleAfterTime, Component)
  PROP(bool, _isSpawnFromPool) = true;  // else it is destroyed
  PROP(float, _timeout) = 1;
  void enabled() override { end_ = now() + _timeout; }
  void lateFrame() override;

 protected:
  virtual double now() const;

 private:
  double end_ = 0;
};
class RecycleAfterUnscaledTime : public RecycleAfterTime {
 public:
  PROPS(RecycleAfterUnscaledTime, RecycleAfterTime)

 protected:
  double now() const override;
};

}  // namespace Game
