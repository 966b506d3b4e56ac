/*
 * Lends out objects made from one prefab and takes them back, on request or when a timer has run
 * out. Get writes the pool into the PoolObject it hands out, and PoolRecycle follows that
 * reference back.
 */
#include "game/combat/field/pool_controller.h"
#include "engine/globals/time.h"

namespace Game {
REGISTER(PoolObject)
REGISTER(RecycleAfterTime)
REGISTER(RecycleAfterUnscaledTime)

void PoolObject::PoolRecycle() {
  if (pool_) pool_->Recycle(this);
}

PoolController* PoolController::CreatePool(std::string_view path, Node* itemsRoot) {
  if (path.empty()) return nullptr;
  auto& pool = Runtime::current().scene().addChild("Pool of " + std::string(path)).add<PoolController>();
  pool.path_ = path;
  // Without a root of their own, the items hang under the pool's node.
  pool.itemsRoot_ = Ref<Node>::lasting(itemsRoot ? itemsRoot : &pool.node());
  return &pool;
}
PoolObject* PoolController::Get(bool* isNew) {
  if (isNew) *isNew = true;
  // Loaded at the first Get and kept; a missing asset gives null, with isNew left true.
  if (!prefab_) {
    if (!Prefab::exists(path_)) {
      logOnce(LogLevel::Warning, "Cant load asset " + path_);
      return nullptr;
    }
    prefab_ = Prefab::load(path_);
  }
  // If the count of made objects grows during the take, the object is new, otherwise it was
  // reused.
  std::size_t before = poolCount(prefab_).made;
  Node& node = takeInactive(prefab_, itemsRoot_);
  if (isNew) *isNew = poolCount(prefab_).made > before;
  auto* object = node.get<PoolObject>();
  if (!object) object = &node.add<PoolObject>();
  object->pool_ = Ref<PoolController>::lasting(this);
  return object;
}
void PoolController::Recycle(PoolObject* object) {
  if (object) release(object->node());
}

void RecycleAfterTime::lateFrame() {
  if (now() < end_) return;
  // Objects not from a pool are destroyed. The others go back through their PoolObject, or are
  // released directly when they have none.
  if (!_isSpawnFromPool) node().destroy();
  else if (auto* object = get<PoolObject>()) object->PoolRecycle();
  else release(node());
}
double RecycleAfterTime::now() const { return clock().now; }
double RecycleAfterUnscaledTime::now() const { return clock().unscaledNow; }

}  // namespace Game
