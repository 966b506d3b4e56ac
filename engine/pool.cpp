/*
 * Reuses nodes built from templates in place of building and destroying them each time. Taking one
 * hands out the free node that has waited longest or, when none can be had, builds a copy that
 * carries a Pooled. Releasing switches the node off and queues it at once, but its move below the
 * inactive store node waits for a scheduled call. The pools belong to the current Runtime, and
 * each Pooled shares ownership of its Pool, so the counts stay valid after forgetPools.
 */
#include "engine/pool.h"
#include "engine/loop.h"
#include "engine/runtime.h"
#include "engine/schedule.h"
#include "engine/template_data.h"
#include "engine/time.h"
#include <algorithm>
#include <unordered_map>

namespace engine {

namespace {
class Pooled;
class Queue {  // as a std::deque, but it keeps its memory
 public:
  bool empty() const { return first_ == all_.size(); }
  Pooled* front() const { return all_[first_]; }
  void pop_front() { ++first_; }
  void push_back(Pooled* pooled) {
    // Popped entries are erased only when they fill over half of the vector, which keeps the
    // shifting rare: with 70 entries and first_ at 36, the last 34 move down and first_ starts
    // again at 0.
    if (first_ > 32 && first_ > all_.size() / 2) {
      all_.erase(all_.begin(), all_.begin() + std::ptrdiff_t(first_));
      first_ = 0;
    }
    all_.push_back(pooled);
  }
  void remove(const Pooled* pooled) { all_.erase(std::remove(all_.begin() + std::ptrdiff_t(first_), all_.end(), pooled), all_.end()); }

 private:
  std::vector<Pooled*> all_;
  std::size_t first_ = 0;
};
struct Pool {
  Queue free;  // the one that has waited longest first
  std::size_t made = 0, inUse = 0;
  bool isForgotten = false;  // its scene has ended
};

class Pooled final : public Component {  // on each node that a pool made
 public:
  explicit Pooled(std::shared_ptr<Pool> pool) : pool(std::move(pool)) { ++this->pool->made; }
  ~Pooled() override {
    // A node may be destroyed while free or while in use. A free one must leave the queue here, or
    // the queue would keep a dangling pointer.
    --pool->made;
    if (isFree) pool->free.remove(this);
    else --pool->inUse;
  }
  std::shared_ptr<Pool> pool;
  bool isFree = false;
  std::uint64_t since = 0;   // the frame of its release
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
  // Empty when forgetPools has cleared the list after the call was scheduled.
  if (all.leaving.empty()) return;
  if (!all.store) {
    all.store = Runtime::current().scene().addChild("Pool");
    all.store->setActive(false);
  }
  // A release during setParent then goes to the emptied leaving and schedules a call of its own,
  // and the list being walked does not change. Nodes taken again in the meantime are no longer
  // free and stay where they are.
  all.moving.swap(all.leaving);
  for (auto& node : all.moving)
    if (node && !node->isDying() && node->need<Pooled>().isFree) node->setParent(*all.store);
  all.moving.clear();
}

void forgetAllRefs(Node& node) {
  node.forgetRefs();
  for (auto& component : node.components()) component->forgetRefs();
  // A pooled child still in use goes back to its own pool instead of staying inside this node;
  // release then walks its subtree.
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
  // Counts new and reused nodes alike; the constructor of Pooled raises only made.
  ++pool->inUse;
  while (!pool->free.empty() && pool->free.front()->isDying()) pool->free.pop_front();  // its parent was destroyed
  // The queue is in order of release, so when its front was released in this frame, those behind
  // it were too, and a new copy is built.
  if (pool->free.empty() || pool->free.front()->since == clock().frame) {
    auto made = TemplateBuilder::copy(data);
    TemplateBuilder::add(*made, std::make_unique<Pooled>(pool));
    return TemplateBuilder::place(std::move(made), under, worldPosition, worldPosition != nullptr);
  }
  Pooled& pooled = *pool->free.front();
  pool->free.pop_front();
  pooled.isFree = false;
  Node& node = pooled.node();
  node.setParent(under);
  // Just these values of the root are put back here; what a user changed on children or components
  // is not.
  node.rotation = data.objects[0].rotation;
  node.scale = data.objects[0].scale;
  node.alpha = 1;
  if (worldPosition) {
    // Placed before it is switched on, so that whatever runs on activation finds it at its new
    // position.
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
  // A second release would queue the node twice and lower inUse twice.
  if (pooled->isFree || node.isDying()) return;
  pooled->isFree = true;
  pooled->since = clock().frame;
  --pooled->pool->inUse;
  pooled->pool->free.push_back(pooled);
  node.setActive(false);
  forgetAllRefs(node);
  auto& all = pools();
  // One scheduled call serves the releases that gather until it runs.
  if (all.leaving.empty()) schedule({.realTime = true}, storeReleased);
  all.leaving.push_back(Ref<Node>::lasting(&node));
}

void releaseLater(Node& node, float seconds) {
  after(seconds, [held = Ref<Node>(node)] { if (held) release(*held); });
}

PoolCount poolCount(const Prefab& prefab) {
  auto it = pools().all.find(&prefab.data());
  return it == pools().all.end() ? PoolCount{} : PoolCount{it->second->made, it->second->inUse};
}

void forgetPools() {
  // Nodes that outlive this still hold their pool; the mark makes their release destroy them.
  for (auto& [data, pool] : pools().all) pool->isForgotten = true;
  pools().all.clear();
  pools().leaving.clear();
}

}  // namespace engine
