/*
 * Loads templates and makes nodes from them. Prefab::load asks the memory first; otherwise `bound`
 * takes the draft of the file and has bindTemplate fill a TemplateData. The make methods let
 * TemplateBuilder::copy build a whole tree apart from the game and `place` hang it below its
 * parent. A FieldPath leads to the same field in any copy, as it holds offsets and item numbers
 * instead of addresses.
 */
#include "engine/templates/template.h"
#include "engine/templates/action.h"
#include "engine/templates/template_data.h"
#include <unordered_map>

namespace engine {

// ---- Paths to fields.
FieldPath FieldPath::plus(std::size_t more) const {
  FieldPath path = *this;
  path.offset += std::uint32_t(more);
  return path;
}
// Closes the way so far with a step and counts the offset anew from the item. A list at offset 16,
// its item 2 and then plus(8) give the step {16, list, 2} and the offset 8.
FieldPath FieldPath::into(const Type& container, std::size_t item) const {
  FieldPath path = *this;
  path.steps.push_back({offset, &container, std::uint32_t(item)});
  path.offset = 0;
  return path;
}
// Containers without direct access are walked. `left` wraps round to a huge number after the hit,
// so no later item replaces it. An item that is not there gives null.
static void* itemOf(const Type& container, void* at, std::size_t item) {
  if (container.at) return container.at(at, item);
  struct Search {
    std::size_t left;
    void* found;
  } search{item, nullptr};
  container.each(at, &search, [](void* context, std::string_view, const void* one) {
    auto& s = *static_cast<Search*>(context);
    if (s.left-- == 0) s.found = const_cast<void*>(one);
  });
  return search.found;
}
void* FieldPath::from(void* component) const {
  char* at = static_cast<char*>(component);
  for (auto& step : steps) at = static_cast<char*>(itemOf(*step.container, at + step.offset, step.item));
  return at + offset;
}

// ---- Building.
std::unique_ptr<Node> TemplateBuilder::node(const TemplateData::Object& like) {
  auto made = std::make_unique<Node>(like.name);
  made->building_ = true;
  made->tag = like.tag;
  made->layer = like.layer;
  made->position = like.position;
  made->rotation = like.rotation;
  made->scale = like.scale;
  made->depth = like.depth;
  made->sortsByY = like.sortsByY;
  made->active_ = like.active;
  if (like.onScreen) made->box_ = std::make_unique<Box>(like.box);
  return made;
}
Node& TemplateBuilder::add(Node& parent, std::unique_ptr<Node> child) {
  child->parent_ = &parent;
  parent.children_.push_back(std::move(child));
  return *parent.children_.back();
}
Component& TemplateBuilder::add(Node& node, std::unique_ptr<Component> component, bool on) {
  auto& made = node.components_.emplace_back(std::move(component));
  made->node_ = &node;
  made->on_ = on;
  return *made;
}

std::unique_ptr<Node> TemplateBuilder::copy(const TemplateData& data) {
  static thread_local std::vector<Node*> nodes;  // no code of the game runs before they are let go
  static thread_local std::vector<Component*> components;
  static thread_local std::vector<void*> selves;
  nodes.clear();
  components.clear();
  selves.clear();
  std::unique_ptr<Node> root;
  for (auto& object : data.objects) {
    auto made = node(object);
    nodes.push_back(made.get());
    if (object.parent < 0) root = std::move(made);
    else add(*nodes[std::size_t(object.parent)], std::move(made));
  }
  // Fields come before links: the path of a link may lead into a list item, and the copy has that
  // item only after its list was assigned. The links then point the references at the nodes and
  // components of this copy.
  for (auto& part : data.parts) {
    Component& made = add(*nodes[std::size_t(part.object)], part.info->make(), part.on);
    void* self = part.info->self(made);
    for (auto& field : part.fields)
      field.assign(static_cast<char*>(self) + field.offset, static_cast<const char*>(part.model) + field.offset);
    components.push_back(&made);
    selves.push_back(self);
  }
  for (auto& link : data.links) {
    void* at = link.path.from(selves[std::size_t(link.part)]);
    if (link.object < 0) lack(at);
    else if (link.type->kind == Kind::Action) static_cast<Action*>(at)->bind(*components[std::size_t(link.target)]);
    else if (link.target >= 0) link.type->bind(at, *components[std::size_t(link.target)]);
    else link.type->bind(at, *nodes[std::size_t(link.object)]);
  }
  for (auto* made : nodes) made->building_ = false;
  return root;
}
// `active` can only switch off; with true the root keeps what the file says. The parent is entered
// before setWorldPosition, which needs it to work out the local place, and addChild comes last, so
// the node joins the tree with its place and switch settled.
Node& TemplateBuilder::place(std::unique_ptr<Node> made, Node& parent, const Vec2* worldPosition, bool active) {
  if (!active) made->active_ = false;
  if (worldPosition) {
    made->parent_ = &parent;
    made->setWorldPosition(*worldPosition);
  }
  return parent.addChild(std::move(made));
}

// ---- What is loaded. Templates never change and never go while the program runs.
namespace {
struct LoadedTemplates {
  std::unordered_map<std::string, std::unique_ptr<TemplateData>, TextHash, std::equal_to<>> all;
  std::vector<std::unique_ptr<TemplateData>> old;  // replaced by defineTemplate; objects may still know them
};
LoadedTemplates& loadedTemplates() {
  static auto& loaded = *new LoadedTemplates;
  return loaded;
}
// References among templates may go round in circles: then the one that is being bound is handed out as it is.
TemplateData& bound(std::string_view path) {
  auto& all = loadedTemplates().all;
  if (auto it = all.find(path); it != all.end()) return *it->second;
  const TemplateDraft& draft = draftOf(std::string(path));
  // Entered before bindTemplate runs, or a circle of references would load without end. draftOf
  // stands above this, so a file that cannot be read leaves no entry behind. The data lies on the
  // heap and stays put while templates bound on the way are added to the map.
  auto& data = *(all[std::string(path)] = std::make_unique<TemplateData>());
  data.path = path;
  bindTemplate(draft, data);
  return data;
}
}  // namespace

Prefab Prefab::load(std::string_view path) {
  auto& all = loadedTemplates().all;
  if (auto it = all.find(path); it != all.end()) return Prefab(it->second.get());
  TemplateData& data = bound(path);
  // Only the first load logs. `bound` stays silent, as checkTemplates gathers the same problems
  // itself.
  for (auto* list : {&data.problems, &data.missing})
    for (auto& problem : list->all()) logOnce(LogLevel::Error, problem);
  return Prefab(&data);
}
bool Prefab::exists(std::string_view path) { return draftExists(std::string(path)); }
void defineTemplate(const std::string& path, const std::string& xml) {
  auto& loaded = loadedTemplates();
  // All templates are put away, not just the one of this path, since others may have been built
  // from it. Prefabs already held keep pointing at the old data; the next load binds anew.
  for (auto& [name, data] : loaded.all) loaded.old.push_back(std::move(data));
  loaded.all.clear();
  defineDraft(path, xml);
}

const std::string& Prefab::path() const { return data().path; }
const TemplateData& Prefab::data() const {
  if (!data_) fail("there is no template here");
  return *data_;
}
Node& Prefab::make(Node& parent) const {
  return TemplateBuilder::place(TemplateBuilder::copy(data()), parent, nullptr, true);
}
Node& Prefab::make(Node& parent, Vec2 worldPosition) const {
  return TemplateBuilder::place(TemplateBuilder::copy(data()), parent, &worldPosition, true);
}
Node& Prefab::makeInactive(Node& parent) const {
  return TemplateBuilder::place(TemplateBuilder::copy(data()), parent, nullptr, false);
}
Node& Prefab::model() const { return *data().model; }
std::string_view Prefab::attribute(std::string_view name) const {
  const Given* given = findGiven(data().attributes, name);
  return given ? std::string_view(given->value) : std::string_view();
}

// Problems keeps each message once, so a mistake in a file that many others use counts as one. A
// template that throws adds its message and the rest are still checked.
int checkTemplates(const std::function<void(const std::string& error)>& report) {
  Problems all;
  for (auto& path : templatePaths()) {
    try {
      TemplateData& data = bound(path);
      all.add(data.problems);
      // What others build upon may leave objects and operations to them.
      std::string_view name = std::string_view(path).substr(path.rfind('/') + 1);
      bool isBasis = path.starts_with("base/") || (data.objects[0].onScreen && name[0] >= 'a' && name[0] <= 'z');
      if (!isBasis) all.add(data.missing);
    } catch (const Error& error) { all.add({}, error.what()); }
  }
  for (auto& problem : all.all()) report(problem);
  return int(all.all().size());
}

}  // namespace engine
