/*
 * Hands out copies of a template again instead of building new ones each time. Pools are kept by
 * TemplateData, and a Pooled component ties a node to its pool, keeping the counts right even when
 * the node is destroyed. A released node joins the free list at once but leaves its parent only in
 * a scheduled job, storeReleased, so takeFrom passes over what came back in the same frame.
 */
#include "engine/templates/pool.h"
#include "engine/globals/time.h"
#include "engine/templates/template_data.h"
#include "engine/tree/runtime.h"
#include "engine/tree/schedule.h"
#include <algorithm>
#include <unordered_map>

namespace engine {

namespace {
class Pooled;
struct Pool {
  std::vector<Pooled*> free;  // the one that came back last is the first to go
  std::size_t made = 0, inUse = 0;
  bool isForgotten = false;  // its scene has ended
};

class Pooled final : public Component {  // on each node that a pool made
 public:
  explicit Pooled(std::shared_ptr<Pool> pool) : pool(std::move(pool)) { ++this->pool->made; }
  // A node may die while it waits or while it is out. Each case undoes its own entry, so `free`
  // keeps no dead pointer and `inUse` counts no lost node.
  ~Pooled() override {
    --pool->made;
    if (isFree) std::erase(pool->free, this);
    else --pool->inUse;
  }
  std::shared_ptr<Pool> pool;
  bool isFree = false;
  std::uint64_t since = 0;  // the frame of its release
};

struct Pools {
  std::unordered_map<const TemplateData*, std::shared_ptr<Pool>> all;
  std::vector<Ref<Node>> leaving;  // released, but still among the children of whoever had them
  std::vector<Ref<Node>> moving;   // those that are put away now
  Ref<Node> store;                 // where free nodes wait
};
Pools& pools() { return Runtime::current().state<Pools>(); }

// Not at once: a node may be released while the children of its parent are being visited.
void storeReleased() {
  auto& all = pools();
  if (all.leaving.empty()) return;
  if (!all.store) {
    all.store = Runtime::current().scene().addChild("Pool");
    all.store->setActive(false);
  }
  // Swapped first, so a release set off by setParent fills `leaving` and not the list being
  // walked. A node taken again since its release has isFree false and stays where it is.
  all.moving.swap(all.leaving);
  for (auto& node : all.moving)
    if (node && !node->isDying() && node->need<Pooled>().isFree) node->setParent(*all.store);
  all.moving.clear();
}

void forgetAllRefs(Node& node) {
  node.forgetRefs();
  for (auto& component : node.components()) component->forgetRefs();
  node.eachChild([](Node& child) {
    if (auto* own = child.get<Pooled>(); own && !own->isFree) release(child);
    else forgetAllRefs(child);
  });
}
}  // namespace

static Node& takeFrom(const Prefab& prefab, const Vec2* worldPosition, Node* parent) {
  const TemplateData& data = prefab.data();
  Node& under = parent ? *parent : Runtime::current().scene();
  auto& pool = pools().all[&data];
  if (!pool) pool = std::make_shared<Pool>();
  ++pool->inUse;
  auto& free = pool->free;
  // Releases are appended, so `since` never falls along the list and those of this frame stand at
  // its end. With releases in frames 8, 9 and 10, and now 10, `end` points at the third and the
  // one of frame 9 is taken.
  auto end =
      std::partition_point(free.begin(), free.end(), [now = clock().frame](Pooled* one) { return one->since != now; });
  while (end != free.begin() && end[-1]->isDying()) end = free.erase(end - 1);  // its parent was destroyed
  if (end == free.begin()) {
    auto made = TemplateBuilder::copy(data);
    TemplateBuilder::add(*made, std::make_unique<Pooled>(pool));
    return TemplateBuilder::place(std::move(made), under, worldPosition, worldPosition != nullptr);
  }
  Pooled& pooled = **--end;
  free.erase(end);
  pooled.isFree = false;
  Node& node = pooled.node();
  node.setParent(under);
  node.rotation = data.objects[0].rotation;
  node.scale = data.objects[0].scale;
  node.alpha = 1;
  if (worldPosition) {
    node.setWorldPosition(*worldPosition);
    node.setActive(true);
  } else node.position = data.objects[0].position;
  return node;
}
Node& take(const Prefab& prefab, Vec2 worldPosition, Node* parent) { return takeFrom(prefab, &worldPosition, parent); }
Node& takeInactive(const Prefab& prefab, Node* parent) { return takeFrom(prefab, nullptr, parent); }

void release(Node& node) {
  auto* pooled = node.get<Pooled>();
  if (!pooled || pooled->pool->isForgotten) return node.destroy();
  if (pooled->isFree || node.isDying()) return;
  // Set before the node is switched off: if a disabled hook releases it again, the check above
  // returns and it is not listed twice.
  pooled->isFree = true;
  pooled->since = clock().frame;
  --pooled->pool->inUse;
  pooled->pool->free.push_back(pooled);
  node.setActive(false);
  forgetAllRefs(node);
  auto& all = pools();
  if (all.leaving.empty()) schedule({.realTime = true}, storeReleased);
  all.leaving.push_back(Ref<Node>::lasting(&node));
}

void releaseLater(Node& node, float seconds) {
  // An earlier release empties this Ref, so a node that was handed out again in the meantime is
  // not taken from its new owner.
  after(seconds, [held = Ref<Node>(node)] {
    if (held) release(*held);
  });
}

PoolCount poolCount(const Prefab& prefab) {
  auto it = pools().all.find(&prefab.data());
  return it == pools().all.end() ? PoolCount{} : PoolCount{it->second->made, it->second->inUse};
}

void forgetPools() {
  for (auto& [data, pool] : pools().all) pool->isForgotten = true;
  pools().all.clear();
  pools().leaving.clear();
}

}  // namespace engine
