#pragma once
// The tree of the game. A Node has a name, a place and children; what it looks like and does are its Components.
//
//   class Blinker : public Component {
//    public:
//     PROPS(Blinker, Component)
//     PROP(float, period) = 0.5f;               // templates set it: <Blinker period="1"/>
//     void frame() override { ... }              // override what you need; nothing else costs time
//   };
//   REGISTER(Blinker)                            // in the .cpp: templates know it by this name
//
// Order of the hooks: created (once, parents before children, before instantiate returns; for an inactive object at its
// first activation) -> enabled (each activation) -> firstFrame (once, before its first frame, by startPriority, then in
// order of creation) -> frame ... lateFrame (after all had their frame) -> disabled -> destroyed (end of the frame).
#include "engine/types/fields.h"
#include "engine/types/ref.h"
#include <typeindex>

namespace engine {

class Component;
class Collider;
struct Box;  // box.h: place and size on a screen
class Painter;
class Routine;  // routine.h
class RoutineHandle;

// Layers order drawing and contacts of the world. The numbers are those of the game's layer names.
enum class Layer : std::uint8_t {
  Default,
  TransparentFX,
  IgnoreRaycast,
  Water,
  UI,
  Player,
  Wall,
  Hero,
  Enemy,
  Bullet,
  Item,
  Obstacle,
  Trap
};
constexpr std::uint32_t mask(Layer layer) { return 1u << int(layer); }
template <class... L> constexpr std::uint32_t mask(Layer first, L... more) { return mask(first) | mask(more...); }

class Node final : public Object {
 public:
  explicit Node(std::string name = {});
  ~Node() override;

  static void describeType(Type&) {}  // no record of fields: templates refer to it

  std::string name;
  std::string tag;
  Layer layer = Layer::Default;

  // The place in the parent. In the world: units of 72 pixels, y up, degrees counter-clockwise.
  // On a screen (a node with a box): pixels of a 720-line screen, y down, degrees clockwise, added to where the box lies.
  Vec2 position;
  float rotation = 0;
  Vec2 scale{1, 1};
  std::optional<float> depth;  // larger = further back; without: its own world y when sortsByY, else that of its parent
  bool sortsByY = false;       // set for whatever is placed on the field
  float alpha = 1;             // of everything below, too

  bool onScreen() const { return box_ != nullptr; }
  Box* box() const { return box_.get(); }
  void setBox(std::unique_ptr<Box> box);

  // ---- Places. Nothing is cached: what you set counts at once.
  static constexpr float unit = 72;  // pixels a world unit
  Mat matrix() const;                // from own pixels (y down) to those of the scene's root
  Mat localMatrix() const;           // to those of the parent
  Vec2 worldPosition() const;        // in units, y up
  void setWorldPosition(Vec2 at);
  Vec2 toWorld(Vec2 localUnits) const;
  float sortDepth() const;  // what the world is sorted by

  // ---- The tree. Destroyed nodes stay until the end of the frame, but nothing finds, lays out or draws them.
  Node* parent() const { return parent_; }
  std::size_t childCount() const;
  template <class F> void eachChild(F&& f) const {  // children may be added and removed meanwhile
    for (std::size_t i = 0; i < children_.size(); i++)
      if (Node* child = children_[i].get(); child && !child->isDying()) f(*child);
  }
  Node* child(std::size_t place) const;          // null when there are fewer
  Node* find(std::string_view childName) const;  // anywhere below, nearest first; null when missing
  Node& need(std::string_view childName) const;  // the same, throws when missing
  Node& addChild(std::string childName = {});
  Node& addChild(std::unique_ptr<Node> child);
  void setParent(Node& parent, bool keepWorldPlace = false);
  std::size_t siblingIndex() const;
  void setSiblingIndex(std::size_t place);
  void destroy();
  void destroyChildren();
  bool isInside(const Node& ancestor) const;  // also true for the node itself

  // ---- Being there. active() asks the parents, too; inactive nodes have no frames, no input, no drawing.
  void setActive(bool on);
  void createNow();  // runs created hooks that wait for the first activation, and leaves it switched off
  bool activeSelf() const { return active_; }
  bool active() const;

  // ---- Components: asked by class, base or interface; the first that fits.
  template <class T> T* get() const {
    for (auto& c : components_)
      if (auto* found = dynamic_cast<T*>(c.get())) return found;
    return nullptr;
  }
  template <class T> T& need() const {
    if (T* found = get<T>()) return *found;
    fail("\"" + name + "\" has no " + std::string(fields::typeName<T>()));
  }
  template <class T> T* getInChildren() const {  // on this node or below, nearest first, also inactive ones
    if (T* found = get<T>()) return found;
    for (auto& child : children_)
      if (child && !child->isDying())
        if (T* found = child->getInChildren<T>()) return found;
    return nullptr;
  }
  template <class T> T* getInParents() const {
    for (const Node* n = this; n; n = n->parent_)
      if (T* found = n->get<T>()) return found;
    return nullptr;
  }
  template <class T, class F> void eachInChildren(F&& f) const {
    for (auto& c : components_)
      if (auto* found = dynamic_cast<T*>(c.get())) f(*found);
    eachChild([&](Node& child) { child.eachInChildren<T>(f); });
  }
  template <class T> T& add() {  // runs its created hook before it returns
    auto made = std::make_unique<T>();
    T& component = *made;
    adopt(std::move(made));
    return component;
  }
  Component& adopt(std::unique_ptr<Component> component);
  const std::vector<std::unique_ptr<Component>>& components() const { return components_; }

 private:
  friend class Runtime;
  friend class Component;
  friend class TemplateBuilder;
  void attached();  // the parent has changed
  void awaken();    // created hooks that wait, then enabled ones
  void sleep();
  void release();  // destroyed hooks, then the memory
  void createAll();
  void enableAll();
  void markDying();
  Node* parent_ = nullptr;
  std::vector<std::unique_ptr<Node>> children_;
  std::vector<std::unique_ptr<Component>> components_;
  std::unique_ptr<Box> box_;
  bool active_ = true;
  bool building_ = false;  // a template is still being put together: no hooks yet
  bool awake_ = false;     // the enabled hooks have run
};

class Component : public Object {
 public:
  PROPS(Component)
  Component() = default;

  // ---- Hooks. A class that leaves out frame, lateFrame or draw is asked once and never again.
  virtual void created() {}
  virtual void enabled() {}
  virtual void firstFrame() {}
  virtual void frame() { unused_[Frame] = true; }
  virtual void lateFrame() { unused_[Late] = true; }
  virtual void disabled() {}
  virtual void destroyed() {}
  virtual void appPaused(bool) {}  // another program came in front, or this one is back
  virtual void appQuit() {}
  virtual void contactBegan(Collider& /*own*/, Collider& /*other*/) {}
  virtual void contactStays(Collider& /*own*/, Collider& /*other*/) {}
  virtual void contactEnded(Collider& /*own*/, Collider& /*other*/) {}
  virtual void draw(Painter&) {}  // the painter stands at the node's own place; never called without a picture
  virtual std::optional<Rect> bounds() const { return {}; }  // in own pixels; decides what is visible
  virtual int startPriority() const { return 0; }            // lower first frames come first
  virtual void languageChanged() {}

  // What a template may not say: report("figure", "there is no figure \"Kay\""). Asked once for each template that has the
  // component, on a model whose fields are set and bound; nothing else has run.
  using Report = std::function<void(std::string_view field, const std::string& problem)>;
  virtual void check(const Report&) const {}

  Node& node() const { return *node_; }
  template <class T> T* get() const { return node_->get<T>(); }
  template <class T> T& need() const { return node_->need<T>(); }
  bool isEnabled() const { return running_; }
  void setEnabled(bool on);  // this component alone

  // ---- Work that ends with this component (routine.h, schedule.h, motion/tween.h have the rest).
  RoutineHandle start(Routine routine);  // ends silently when the node is switched off or destroyed
  void stopRoutines();

 private:
  friend class Node;
  friend class Runtime;
  friend class TemplateBuilder;
  enum Hook { Frame, Late, HookCount };
  void switchOn();
  void switchOff();
  Node* node_ = nullptr;
  bool on_ = true, created_ = false, running_ = false, started_ = false;
  bool unused_[HookCount] = {};
  std::int32_t places_[HookCount] = {-1, -1};  // in the lists of those that have frames
  std::uint64_t serial_ = 0;                   // order of creation
};

// ---- Classes that templates know by name.
struct ClassInfo {
  std::string_view name;
  const Type& (*type)();
  std::unique_ptr<Component> (*make)();
  void* (*self)(Component&);  // the address that the fields of type() count from
  std::type_index id;
  bool (*accepts)(Component&);  // is it of this class, or of one that derives from it?
};
void registerClass(const ClassInfo& info);
const ClassInfo* findClass(std::string_view name);
const ClassInfo* findClass(const Component& component);

template <class T> struct Registrar {
  explicit Registrar(std::string_view name) {
    registerClass({name, &typeOf<T>, [] { return std::unique_ptr<Component>(new T); },
                   [](Component& c) -> void* { return static_cast<T*>(&c); }, typeid(T), &isA<T, Component>});
  }
};
#define REGISTER(Class) static const engine::Registrar<Class> registrar##Class##_{#Class};

}  // namespace engine
