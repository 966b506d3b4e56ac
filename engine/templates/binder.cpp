/*
 * Builds the model of a template from its draft: nodes, components on them, and fields read from
 * text. The Binder constructor does it all in passes, over flat vectors where one index stands for
 * the same object or part throughout. Objects come first, then components, cells and values, and
 * last the places and checks that depend on values. fillPart hands text through fillRecord to
 * fill, which calls itself for whatever consists of smaller values. Bad input is noted as a
 * problem and the pass goes on.
 */
#include "engine/templates/binder.h"
#include "engine/physics/physics.h"
#include <algorithm>

namespace engine {

// The end of a message about unreadable text. An enum with the words slow and fast gives "is none
// of slow fast".
static std::string wantedBy(const Type& type) {
  switch (type.kind) {
    case Kind::Bool: return "is neither true nor false";
    case Kind::Int:
    case Kind::Unsigned: return "is no whole number that fits";
    case Kind::Float:
    case Kind::Double: return "is no number";
    case Kind::Enum: {
      std::string all = "is none of";
      for (auto& word : type.words) all += " " + std::string(word.name);
      return all;
    }
    default: return "is no " + std::string(type.name);
  }
}

Binder::Binder(const ObjectDraft& root, TemplateData& out, Problems& problems, Problems& missing, const Binder* outer,
               int outerObject)
    : out_(out), problems_(problems), missing_(missing), outer_(outer), outerObject_(outerObject) {
  // The order of the passes matters. All objects have an index and a node before a component is
  // made, and all components exist before the first value is filled, so a reference can name
  // something further down.
  addObject(root, -1, nullptr);
  out_.attributes = root.attributes;
  for (std::size_t i = 0; i < drafts_.size(); i++) addParts(int(i));
  // A cell gets a whole binder of its own. It adds to the same two lists of problems and can look
  // outwards through `this`, whose components exist by now but are not filled yet.
  for (auto& cell : cells_) Binder(*cell.draft, *cell.data, problems_, missing_, this, cell.parent);
  for (std::size_t i = 0; i < out_.parts.size(); i++) fillPart(int(i));
  for (std::size_t i = 0; i < drafts_.size(); i++) {
    placeObject(int(i));
    checkContent(int(i));
  }
  for (std::size_t i = 0; i < out_.parts.size(); i++) checkPart(int(i));
}

// ---- The tree.
void Binder::addObject(const ObjectDraft& draft, int parent, Node* parentNode) {
  // The root is 0, and a parent has a lower index than its children. drafts_, children_, partsOf_,
  // nodes_ and out_.objects grow together, one entry an object. drafts_ holds bare pointers, so
  // the draft must outlive the binder.
  int index = int(drafts_.size());
  drafts_.push_back(&draft);
  children_.emplace_back();
  partsOf_.emplace_back();
  if (parent >= 0) children_[std::size_t(parent)].push_back(index);
  auto& object = out_.objects.emplace_back();
  object.parent = parent;
  object.name = draft.name;
  object.onScreen = draft.onScreen;
  readAttributes(draft, index);
  auto made = TemplateBuilder::node(object);
  Node* node = made.get();
  if (parentNode) TemplateBuilder::add(*parentNode, std::move(made));
  else out_.model = std::move(made);
  nodes_.push_back(node);
  for (auto& child : draft.children) {
    if (!child.isCell()) {
      addObject(child, index, node);
      continue;
    }
    // A cell gets neither a node nor an index here. In shop/list a cell named Row has the path
    // shop/list:Row. The unique_ptr keeps cell.get() valid while the vector grows.
    auto& cell = out_.cells.emplace_back(std::make_unique<TemplateData>());
    cell->path = out_.path + ":" + child.name;
    cells_.push_back({&child, cell.get(), index});
  }
}
void Binder::wrong(const Given& given, const std::string& what) {
  problems_.add(given.place, given.name + "=\"" + given.value + "\": " + what);
}
void Binder::readAttributes(const ObjectDraft& draft, int index) {
  auto& object = out_.objects[std::size_t(index)];
  // The parent's attributes are read already, so its layer is final. One given here overwrites it.
  if (object.parent >= 0) object.layer = out_.objects[std::size_t(object.parent)].layer;
  for (auto& given : draft.attributes) {
    const std::string& value = given.value;
    if (given.name == "active") read(given, object.active, "is neither true nor false");
    else if (given.name == "tag") object.tag = value;
    else if (given.name == "layer") read(given, object.layer, wantedBy(typeOf<Layer>()).c_str());
    else if (given.name == "turn") read(given, object.rotation, "is no number");
    else if (given.name == "scale") {
      // One number counts for both axes: "2" gives 2 and 2. Otherwise the text must be a pair.
      if (readNumber(value, object.scale.x)) object.scale.y = object.scale.x;
      else read(given, object.scale, "is neither a number nor two");
    } else if (given.name == "depth") {
      float depth = 0;
      if (value == "y") object.sortsByY = true;
      else if (readNumber(value, depth)) object.depth = depth;
      else wrong(given, "is neither a number nor y");
    } else if (given.name == "rect") {
      if (!draft.onScreen) wrong(given, "objects of the world have \"at\" instead");
      else if (!Box::read(value, object.box)) wrong(given, "cannot be read");
    } else if (given.name == "safe") read(given, object.box.safe, "is neither true nor false");
    else if (given.name == "shrink") read(given, object.box.shrink, "is not 1, 2 or 4 distances");
    else if (given.name == "order") read(given, object.box.order, "is no whole number");
  }
  // The root of a world template that got no depth is sorted by y. This holds for the root of a
  // cell too, which is 0 in its own binder.
  if (index == 0 && !draft.onScreen && !object.depth) object.sortsByY = true;
}
void Binder::checkContent(int index) {
  const ObjectDraft& draft = *drafts_[std::size_t(index)];
  const Given* rect = findGiven(draft.attributes, "rect");
  Node& node = *nodes_[std::size_t(index)];
  bool hasOther =
      node.get<Sized>() || std::any_of(draft.children.begin(), draft.children.end(), [](auto& c) { return c.isCell(); });
  if (!rect || !draft.onScreen || hasOther || children_[std::size_t(index)].empty()) return;
  // Each axis is judged by itself. If the width is ~ and all children are Fill or Share in x, none
  // of them brings a length; a single child of another mode is enough to pass. Returning at the
  // first bad axis keeps it to one message.
  for (auto axis : {&Box::x, &Box::y}) {
    if ((out_.objects[std::size_t(index)].box.*axis).mode != Box::Axis::Content) continue;
    bool depends = std::all_of(children_[std::size_t(index)].begin(), children_[std::size_t(index)].end(), [&](int child) {
      auto mode = (out_.objects[std::size_t(child)].box.*axis).mode;
      return mode == Box::Axis::Fill || mode == Box::Axis::Share;
    });
    if (depends) return wrong(*rect, "~ needs something in it with a length of its own");
  }
}
void Binder::placeObject(int index) {
  const Given* given = findGiven(drafts_[std::size_t(index)]->attributes, "at");
  if (!given) return;
  int parent = out_.objects[std::size_t(index)].parent;
  if (parent >= 0 && out_.objects[std::size_t(parent)].onScreen)
    return wrong(*given, "objects of screens have \"rect\" instead");
  std::string_view value = given->value;
  // The share of the entity's height that is added to y. With a height of 1.5, "head 0,0.2" gives
  // y = 1.7 and "center 0,0.2" gives 0.95, while plain "0,0.2" stays at 0.2.
  float share = value.starts_with("head ") ? 1.f : value.starts_with("center ") ? 0.5f : 0.f;
  if (share > 0) value.remove_prefix(value.find(' ') + 1);
  Vec2 at;
  if (!Vec2::read(trim(value), at)) return wrong(*given, "is no place such as 0.5,1 or head 0,0.2");
  if (share > 0) {
    const HasExtent* entity = nullptr;
    // The search starts at the parent, so an extent on the object itself does not count.
    for (Node* node = nodes_[std::size_t(index)]->parent(); node && !entity; node = node->parent())
      entity = node->get<HasExtent>();
    if (entity) at.y += entity->extent().y * share;
    else missing_.add(given->place, "at=\"" + given->value + "\": there is no entity above that has a height");
  }
  out_.objects[std::size_t(index)].position = nodes_[std::size_t(index)]->position = at;
}

// ---- Components.
void Binder::addParts(int index) {
  for (auto& record : drafts_[std::size_t(index)]->components) {
    const ClassInfo* info = findClass(record.name);
    if (!info) {
      problems_.add(record.place, "there is no component " + record.name);
      continue;
    }
    Component& made = TemplateBuilder::add(*nodes_[std::size_t(index)], info->make());
    // The size before push_back is the index of the new part. out_.parts, components_ and records_
    // are filled together, so that one part index serves all three.
    partsOf_[std::size_t(index)].push_back(int(out_.parts.size()));
    out_.parts.push_back({index, info, true, info->self(made), {}});
    components_.push_back(&made);
    records_.push_back(&record);
  }
}
void Binder::fillPart(int index) {
  auto& part = out_.parts[std::size_t(index)];
  const RecordDraft& record = *records_[std::size_t(index)];
  const Type& type = part.info->type();
  RecordDraft rest = record;
  // A class with its own field "enabled" gets it like other fields. For the rest the word switches
  // the bool isOn if there is one, else part.on.
  if (!type.field("enabled"))
    if (auto* enabled = findGiven(rest.fields, "enabled")) {
      const Field* isOn = type.field("isOn");  // colliders
      bool value = true;
      if (!readText(typeOf<bool>(), &value, enabled->value)) wrong(*enabled, "is neither true nor false");
      else if (isOn && isOn->type().kind == Kind::Bool) {
        *reinterpret_cast<bool*>(static_cast<char*>(part.model) + isOn->offset) = value;
        part.fields.push_back({std::uint32_t(isOn->offset), isOn->assign});
      } else part.on = value;
      // Taken out even if it was unreadable, or fillRecord would complain about an unknown field
      // as well.
      std::erase_if(rest.fields, [](Given& g) { return g.name == "enabled"; });
    }
  Site site{index, {}, record.place, record.name};
  fillRecord(type, part.model, rest, site);
  bindRest(type, &rest, site);
  for (auto& field : type.fields) {
    bool isSet = findGiven(rest.fields, field.name) ||
                 std::any_of(rest.records.begin(), rest.records.end(), [&](auto& r) { return r.name == field.name; });
    bool isPattern = field.type().kind == Kind::Prefab;  // a cell may have been bound by its name
    bool isList = field.type().kind == Kind::List || field.type().kind == Kind::Record;  // references of the same object
    // Plain fields are listed only if the file set them. Patterns, and lists or records that can
    // hold references, are listed even if the file is silent, since binding may have filled them.
    // A Ref field is not entered here.
    if (((isSet && field.type().kind != Kind::Ref) || isPattern || (isList && hasReferences(field.type()))) && field.assign)
      part.fields.push_back({std::uint32_t(field.offset), field.assign});
  }
}
bool Binder::hasReferences(const Type& type, int deep) {
  // Keeps a type that contains itself from recursing without end. Depths 0 to 4 are looked into;
  // anything deeper counts as free of references.
  if (deep > 4) return false;
  switch (type.kind) {
    case Kind::Ref:
    case Kind::Prefab:
    case Kind::Action: return true;
    case Kind::List:
    case Kind::Fixed: return hasReferences(type.item(), deep + 1);
    case Kind::Record:
      return std::any_of(type.fields.begin(), type.fields.end(),
                         [&](const Field& f) { return hasReferences(f.type(), deep + 1); });
    default: return false;
  }
}

// ---- Values.
void Binder::fillRecord(const Type& type, void* at, const RecordDraft& record, const Site& site) {
  for (auto& given : record.fields) {
    const Field* field = type.field(given.name);
    if (!field) {
      problems_.add(given.place, site.label + " has no field \"" + given.name + "\"");
      continue;
    }
    fill(field->type(), static_cast<char*>(at) + field->offset, given.value,
         {site.part, site.path.plus(field->offset), given.place, site.label + "." + given.name});
  }
  std::vector<std::string_view> begun;
  for (auto& inner : record.records) {
    const Field* field = type.field(inner.name);
    const Type* wanted = field ? &field->type() : nullptr;
    bool isFirst = std::find(begun.begin(), begun.end(), inner.name) == begun.end();
    begun.push_back(inner.name);
    Site there{site.part, field ? site.path.plus(field->offset) : site.path, inner.place, site.label + "." + inner.name};
    void* value = field ? static_cast<char*>(at) + field->offset : nullptr;
    if (wanted && wanted->kind == Kind::List && wanted->item().kind == Kind::Record) {
      // The first record of a name empties the list, defaults included; later ones are appended.
      if (isFirst) wanted->clear(value);
      // Taken before add, so the size is the index of the new item: 2 if two are there.
      there.path = there.path.into(*wanted, wanted->size(value));
      value = wanted->add(value, {});
      wanted = &wanted->item();
    } else if (wanted && !isFirst) {
      problems_.add(inner.place, there.label + " is one record, not a list");
      continue;
    } else if (wanted && wanted->kind == Kind::Optional && wanted->item().kind == Kind::Record) {
      there.path = there.path.into(*wanted, 0);
      value = wanted->add(value, {});
      wanted = &wanted->item();
    }
    if (!wanted || wanted->kind != Kind::Record) {
      problems_.add(inner.place, site.label + " has no record \"" + inner.name + "\"");
      continue;
    }
    fillRecord(*wanted, value, inner, there);
    if (there.path.steps.size() > site.path.steps.size()) bindRest(*wanted, &inner, there);
  }
}
void Binder::fill(const Type& type, void* at, std::string_view text, const Site& site) {
  switch (type.kind) {
    case Kind::Ref: return refer(type, at, text, site);
    case Kind::Prefab: return pattern(type, at, text, site);
    case Kind::Action: return action(type, at, text, site);
    case Kind::List:
    case Kind::Fixed: {
      // A list in the file replaces the default as a whole. A fixed array is not cleared: with
      // fewer words, its later entries keep their values.
      if (type.kind == Kind::List) type.clear(at);
      std::size_t count = 0;
      for (auto word : words(text)) {
        if (type.kind == Kind::Fixed && count == type.fixedSize) return say(site, text, "has too many entries");
        void* item = type.kind == Kind::List ? type.add(at, {}) : type.at(at, count);
        Site there = site;
        there.path = site.path.into(type, count++);
        // The recursion combines the forms. For a list of records, "1:2 3:4" is split at the space
        // into two items, and each of these at its colon into two fields.
        fill(type.item(), item, word, there);
      }
      return;
    }
    case Kind::Map: {
      type.clear(at);
      for (auto word : words(text)) {
        auto colon = word.find(':');
        // Only the first colon splits, so a value may contain more of them. A word without a colon
        // and a key that add refuses get the same message.
        void* item = colon == word.npos ? nullptr : type.add(at, word.substr(0, colon));
        if (!item) return say(site, word, "is no \"key:value\"");
        Site there = site;
        there.path = site.path.into(type, type.size(at) - 1);
        fill(type.item(), item, word.substr(colon + 1), there);
      }
      return;
    }
    case Kind::Record: {  // in short: its fields in their order, with colons between
      auto parts = split(text, ':');
      // Too many parts refuse the text before anything is written. Fewer are fine: "1:2" for three
      // fields sets two and leaves the third as it was.
      if (parts.size() > type.fields.size()) return say(site, text, "has too many parts for " + std::string(type.name));
      for (std::size_t i = 0; i < parts.size(); i++) {
        Site there = site;
        there.path = site.path.plus(type.fields[i].offset);
        fill(type.fields[i].type(), static_cast<char*>(at) + type.fields[i].offset, parts[i], there);
      }
      return;
    }
    case Kind::Optional: {
      void* item = type.add(at, {});
      Site there = site;
      there.path = site.path.into(type, 0);
      return fill(type.item(), item, text, there);
    }
    default:
      if (!readText(type, at, text)) say(site, text, wantedBy(type));
  }
}
void Binder::say(const Site& site, std::string_view text, const std::string& what) {
  problems_.add(site.place, site.label + "=\"" + std::string(text) + "\": " + what);
}
void Binder::checkPart(int index) {
  const RecordDraft& record = *records_[std::size_t(index)];
  auto report = [&](std::string_view field, const std::string& what) {
    const Given* given = findGiven(record.fields, field);
    auto& list = given || field.empty() ? problems_ : missing_;  // a template that builds on this one may still set it
    list.add(given ? given->place : record.place,
             record.name + (field.empty() ? "" : ".") + std::string(field) + ": " + what);
  };
  // check is the component's own code and may throw. Its message then goes out without a field
  // name, which puts it among problems_, and the other parts are still checked.
  try {
    components_[std::size_t(index)]->check(report);
  } catch (const std::exception& error) { report({}, error.what()); }
}

void bindTemplate(const TemplateDraft& draft, TemplateData& out) {
  // The draft's problems come first. The binder is a temporary: its constructor does everything,
  // and the result stays in `out`.
  out.problems.add(draft.problems);
  Binder(draft.root, out, out.problems, out.missing);
}

}  // namespace engine
