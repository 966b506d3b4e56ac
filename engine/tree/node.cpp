/*
 * Turns a node's place into matrices, keeps the tree and runs component hooks as nodes come and
 * go. Parents own their children, while parent_ only points back. addChild, setParent and
 * setActive lead to attached(), which compares a node with its parent and wakes it or puts it to
 * sleep. destroy() only marks and queues; Runtime::buryTheDead runs the last hooks and takes the
 * node out of the tree. Components enter and leave the frame lists of the Runtime through switchOn
 * and switchOff.
 */
#include "engine/tree/node.h"
#include "engine/tree/box.h"
#include "engine/tree/camera.h"
#include "engine/tree/runtime.h"
#include <algorithm>
#include <unordered_map>

namespace engine {

Node::Node(std::string nodeName) : name(std::move(nodeName)) {}
Node::~Node() = default;

void Node::setBox(std::unique_ptr<Box> box) { box_ = std::move(box); }

// ---- Places.
Mat Node::localMatrix() const {
  if (!box_) {
    // Units with y up become pixels with y down: position {1, 2} gives a shift of (72, -144). The
    // turn is negated for the same reason, as flipping y reverses its sense.
    Mat m = Mat::translate(position.x * unit, -position.y * unit);
    if (rotation != 0) m = m * Mat::rotate(-rotation);
    return scale == Vec2{1, 1} ? m : m * Mat::scale(scale.x, scale.y);
  }
  if (box_->canvas) return {};
  Vec2 half = box_->size * 0.5f;
  // A screen's part turns about its middle; below an object of the world that middle lies on the object's point.
  Vec2 middle = parent_ && parent_->box_ ? box_->at + position + half : Vec2{position.x * unit, -position.y * unit};
  Mat m = Mat::translate(middle.x, middle.y);
  if (rotation != 0) m = m * Mat::rotate(rotation);
  // Applied from right to left: the middle goes to the origin, is scaled and turned there, then
  // lands at its place. With size 100 x 40, middle (60, 40), no turn and a total scale of 2, the
  // corner (0, 0) ends at (-40, 0).
  return m * Mat::scale(scale.x * box_->fit, scale.y * box_->fit) * Mat::translate(-half.x, -half.y);
}
Mat Node::matrix() const {
  Mat m = localMatrix();
  for (const Node* n = parent_; n; n = n->parent_) m = n->localMatrix() * m;
  return m;
}
// Stops at the first ancestor without a box, so a box below an object of the world counts as part
// of the world.
static bool liesOnCanvas(const Node* node) {
  for (; node && node->onScreen(); node = node->parent())
    if (node->box()->canvas) return true;
  return false;
}
Vec2 Node::worldPosition() const {
  Mat m = matrix();
  if (!box_) return {m.tx / unit, -m.ty / unit};
  Vec2 middle = m * (box_->size * 0.5f);
  return liesOnCanvas(this) ? screenToWorld(middle) : Vec2{middle.x / unit, -middle.y / unit};
}
void Node::setWorldPosition(Vec2 at) {
  if (box_) {
    Vec2 wanted = liesOnCanvas(this) ? worldToScreen(at) : Vec2{at.x * unit, -at.y * unit};
    Mat up = parent_ ? parent_->matrix() : Mat{};
    // Moves by the difference between the wanted and the present middle, both in the parent's
    // pixels, so whatever localMatrix adds besides position cancels out.
    Vec2 move = up.inverse() * wanted - up.inverse() * (matrix() * (box_->size * 0.5f));
    position += parent_ && parent_->box_ ? move : Vec2{move.x / unit, -move.y / unit};
    return;
  }
  Vec2 local = (parent_ ? parent_->matrix() : Mat{}).inverse() * Vec2{at.x * unit, -at.y * unit};
  position = {local.x / unit, -local.y / unit};
}
Vec2 Node::toWorld(Vec2 localUnits) const {
  Vec2 p = matrix() * Vec2{localUnits.x * unit, -localUnits.y * unit};
  return {p.x / unit, -p.y / unit};
}
float Node::sortDepth() const {
  for (const Node* n = this; n; n = n->parent_) {
    if (n->depth) return *n->depth;
    if (n->sortsByY) return n->worldPosition().y;
  }
  return 0;
}

// ---- The tree.
std::size_t Node::childCount() const {
  return std::size_t(std::count_if(children_.begin(), children_.end(), [](auto& c) { return !c->isDying(); }));
}
Node* Node::child(std::size_t place) const {
  // The order of the tests keeps dying children out of the count: with a dying one, A and B in the
  // list, child(1) passes A and returns B.
  for (auto& c : children_)
    if (!c->isDying() && place-- == 0) return c.get();
  return nullptr;
}
Node* Node::find(std::string_view childName) const {
  std::vector<const Node*> level{this}, next;
  while (!level.empty()) {
    for (auto* parent : level)
      for (auto& c : parent->children_) {
        if (c->isDying()) continue;
        if (c->name == childName) return c.get();
        next.push_back(c.get());
      }
    level.swap(next);
    next.clear();
  }
  return nullptr;
}
Node& Node::need(std::string_view childName) const {
  if (Node* found = find(childName)) return *found;
  fail("\"" + name + "\" has no part \"" + std::string(childName) + "\"");
}
Node& Node::addChild(std::string childName) { return addChild(std::make_unique<Node>(std::move(childName))); }
Node& Node::addChild(std::unique_ptr<Node> child) {
  Node& added = *child;
  added.parent_ = this;
  children_.push_back(std::move(child));
  if (!building_) added.attached();
  return added;
}
void Node::attached() {
  bool shouldBeAwake = active_ && parent_ && parent_->awake_;
  if (shouldBeAwake && !awake_) awaken();
  else if (!shouldBeAwake && awake_) sleep();
  else if (!awake_ && parent_ && active()) {  // added while those above are still being created: they enable it later
    // A created hook may add a node while its ancestors are not awake yet. If the topmost one is
    // awake, the branch hangs in a running tree and the new node gets its created hooks now;
    // enableAll of the ancestors reaches it later. In a loose tree nothing runs.
    const Node* root = parent_;
    while (root->parent_) root = root->parent_;
    if (root->awake_) createAll();
  }
}
void Node::setParent(Node& parent, bool keepWorldPlace) {
  if (parent_ == &parent || parent.isInside(*this)) return;
  Vec2 place = keepWorldPlace ? worldPosition() : Vec2{};
  auto& siblings = parent_->children_;
  auto mine = std::find_if(siblings.begin(), siblings.end(), [this](auto& c) { return c.get() == this; });
  // Takes ownership out of the list first; erase would otherwise delete this very node.
  auto self = std::move(*mine);
  siblings.erase(mine);
  parent_ = &parent;
  parent.children_.push_back(std::move(self));
  // Set before attached(), so that the hooks it runs find the final place. Between two awake
  // parents no hook runs at all.
  if (keepWorldPlace) setWorldPosition(place);
  attached();
}
std::size_t Node::siblingIndex() const {
  std::size_t place = 0;
  if (parent_)
    for (auto& c : parent_->children_) {
      if (c.get() == this) break;
      if (!c->isDying()) ++place;
    }
  return place;
}
void Node::setSiblingIndex(std::size_t place) {
  if (!parent_) return;
  auto& siblings = parent_->children_;
  auto mine = std::find_if(siblings.begin(), siblings.end(), [this](auto& c) { return c.get() == this; });
  auto self = std::move(*mine);
  siblings.erase(mine);
  auto at = siblings.begin();
  // place counts living siblings without this node. Moving A to 1 in A, B, C leaves B, C; the loop
  // passes B and stops at C, which gives B, A, C. A place past the end appends.
  for (; at != siblings.end() && (place > 0 || (*at)->isDying()); ++at)
    if (!(*at)->isDying()) --place;
  siblings.insert(at, std::move(self));
}
bool Node::isInside(const Node& ancestor) const {
  for (const Node* n = this; n; n = n->parent_)
    if (n == &ancestor) return true;
  return false;
}
void Node::markDying() {
  dying_ = true;
  for (auto& c : components_) c->dying_ = true;
  for (auto& c : children_) c->markDying();
}
void Node::destroy() {
  if (dying_) return;
  markDying();
  Runtime::current().dying_.push_back(Ref<Node>::lasting(this));
}
void Node::destroyChildren() {
  eachChild([](Node& child) { child.destroy(); });
}

// ---- Being there.
bool Node::active() const {
  for (const Node* n = this; n; n = n->parent_)
    if (!n->active_) return false;
  return true;
}
void Node::setActive(bool on) {
  if (active_ == on) return;
  active_ = on;
  if (!building_) attached();
}
void Node::createNow() {
  // createAll does nothing on a node whose own flag is off, so the flag is lent for the call.
  // Children that are switched off themselves still wait.
  bool was = std::exchange(active_, true);
  createAll();
  active_ = was;
}
void Node::awaken() {
  createAll();
  if (active_) enableAll();
}
void Node::createAll() {
  for (std::size_t i = 0; i < components_.size() && active_; i++) {
    Component& c = *components_[i];
    // Set before the hook runs, so a hook that throws or leads back here is not called twice.
    if (std::exchange(c.created_, true)) continue;
    c.serial_ = ++Runtime::current().lastSerial_;
    try {
      c.created();
    } catch (...) { reportFailure(name); }
  }
  for (std::size_t i = 0; i < children_.size() && active_; i++)
    if (children_[i]->active_ && !children_[i]->awake_ && !children_[i]->dying_) children_[i]->createAll();
}
void Node::enableAll() {
  if (awake_) return;
  // Set before the hooks, so that what they add or switch on counts at once. A hook that switches
  // the node off clears it again, which ends both loops.
  awake_ = true;
  for (std::size_t i = 0; i < components_.size() && awake_; i++)
    if (components_[i]->on_) components_[i]->switchOn();
  for (std::size_t i = 0; i < children_.size() && awake_; i++)
    if (children_[i]->active_ && !children_[i]->dying_) children_[i]->enableAll();
}
void Node::sleep() {
  if (!awake_) return;
  awake_ = false;
  for (std::size_t i = 0; i < components_.size(); i++) components_[i]->switchOff();
  for (std::size_t i = 0; i < children_.size(); i++) children_[i]->sleep();
}
void Node::release() {  // first all hooks, while everything is still there
  for (std::size_t i = 0; i < components_.size(); i++)
    if (components_[i]->created_) {
      try {
        components_[i]->destroyed();
      } catch (...) { reportFailure(name); }
    }
  for (std::size_t i = 0; i < children_.size(); i++) children_[i]->release();
}

// ---- Components.
Component& Node::adopt(std::unique_ptr<Component> component) {
  Component& added = *component;
  added.node_ = this;
  components_.push_back(std::move(component));
  // The hooks wait for createAll when the node is inactive or still being built. On an active node
  // that is not awake yet, created runs below and enabled is left to enableAll.
  if (building_ || !active()) return added;
  if (!std::exchange(added.created_, true)) {
    added.serial_ = ++Runtime::current().lastSerial_;
    try {
      added.created();
    } catch (...) { reportFailure(name); }
  }
  if (awake_ && added.on_) added.switchOn();
  return added;
}
void Component::setEnabled(bool on) {
  on_ = on;
  if (on && node_ && node_->awake_) switchOn();
  else if (!on) switchOff();
}
void Component::switchOn() {
  if (std::exchange(running_, true)) return;
  auto& runtime = Runtime::current();
  for (int hook = 0; hook < HookCount; hook++)
    if (!unused_[hook] && places_[hook] < 0) {
      places_[hook] = std::int32_t(runtime.hooked_[hook].size());
      runtime.hooked_[hook].push_back(this);
    }
  if (!started_) runtime.starting_.push_back(this);
  try {
    enabled();
  } catch (...) { reportFailure(node_->name); }
}
void Component::switchOff() {
  if (!std::exchange(running_, false)) return;
  auto& runtime = Runtime::current();
  // Slots are emptied, not erased: runHook may be walking this list, and the places_ of the others
  // must stay right. Switching B off turns A, B, C into A, null, C; the next runHook closes the
  // gap.
  for (int hook = 0; hook < HookCount; hook++)
    if (places_[hook] >= 0) runtime.hooked_[hook][std::size_t(std::exchange(places_[hook], -1))] = nullptr;
  if (!started_) std::replace(runtime.starting_.begin(), runtime.starting_.end(), this, static_cast<Component*>(nullptr));
  stopRoutines();
  try {
    disabled();
  } catch (...) { reportFailure(node_->name); }
}

// ---- Classes by name.
namespace {
struct ClassTable {
  std::unordered_map<std::string_view, ClassInfo> byName;
  std::unordered_map<std::type_index, const ClassInfo*> byType;
};
ClassTable& classTable() {
  static ClassTable table;
  return table;
}
}  // namespace
void registerClass(const ClassInfo& info) {
  auto& table = classTable();
  auto [it, isNew] = table.byName.emplace(info.name, info);
  // byType may point into byName, since an unordered_map does not move its elements when it grows.
  // The first class of a name stays; a second one enters neither map.
  if (isNew) table.byType.emplace(info.id, &it->second);
  else logError("two classes are called " + std::string(info.name));
}
const ClassInfo* findClass(std::string_view name) {
  auto it = classTable().byName.find(name);
  return it == classTable().byName.end() ? nullptr : &it->second;
}
const ClassInfo* findClass(const Component& component) {
  // typeid gives the most derived class, so a class that is not registered yields null even if its
  // base is.
  auto it = classTable().byType.find(typeid(component));
  return it == classTable().byType.end() ? nullptr : it->second;
}

}  // namespace engine
