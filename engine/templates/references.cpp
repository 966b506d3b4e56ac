/*
 * Finds what the references, prefabs and operations in a template's fields point at. Fields with a
 * text go through refer, pattern or action; bindRest then goes over those the file leaves out and
 * searches by field name or by type. A reference or operation found within the template is set in
 * the model and also noted in out_.links, from which TemplateBuilder::copy binds the same field in
 * every copy. Mistakes go to the problems, while things that a template built upon this one may
 * still supply go to missing_.
 */
#include "engine/templates/action.h"
#include "engine/templates/binder.h"
#include <algorithm>

namespace engine {

// Gives the index of a fitting component, -1 when the object has none, and -2 when the type asks
// for no component, so that the object itself will do. Callers therefore test for -1 and not for a
// negative number.
int Binder::partOn(int object, const Type& kind, int except) const {
  if (!kind.accepts) return -2;
  for (int part : partsOf_[std::size_t(object)])
    if (part != except && kind.accepts(*components_[std::size_t(part)])) return part;
  return -1;
}
void Binder::link(const Type& type, void* at, const Site& site, int object, int part) {
  Object& target = part >= 0 ? static_cast<Object&>(*components_[std::size_t(part)]) : *nodes_[std::size_t(object)];
  type.bind(at, target);
  // A part of -2 is stored as -1, which copy reads as the object itself.
  out_.links.push_back({site.part, site.path, &type, object, std::max(part, -1)});
}
Binder::Found Binder::named(int from, std::string_view name, const Type& kind) const {
  auto fits = [&](int i) { return drafts_[std::size_t(i)]->name == name && partOn(i, kind) != -1; };
  Found found = nearest(from, false, fits);
  return found.object >= 0 ? found : nearest(0, true, fits);
}
std::string Binder::kindOf(const Type& type) { return std::string(type.name); }

void Binder::refer(const Type& type, void* at, std::string_view text, const Site& site) {
  int own = out_.parts[std::size_t(site.part)].object;
  if (text == ".") {
    int part = partOn(own, type);
    return part == -1 ? say(site, text, "this object has no " + kindOf(type)) : link(type, at, site, own, part);
  }
  // A class name wins over an object of the same name, as this comes before the search by name.
  for (int part : partsOf_[std::size_t(own)])  // a class on the same object
    if (records_[std::size_t(part)]->name == text && type.accepts && type.accepts(*components_[std::size_t(part)]))
      return link(type, at, site, own, part);
  Found found = named(own, text, type);
  if (found.isAmbiguous) return say(site, text, "two objects of that name are equally near");
  if (found.object >= 0) return link(type, at, site, found.object, partOn(found.object, type));
  // Searches once more without asking for the type, to tell an object that lacks the component,
  // which is a mistake here, from one that is not there at all, which goes to missing_.
  bool isThere = nearest(0, true, [&](int i) { return drafts_[std::size_t(i)]->name == text; }).object >= 0;
  if (isThere) {
    lack(type, site);
    return say(site, text, "that object has no " + kindOf(type));
  }
  if (findCell(own, text).data) return say(site, text, "is a cell: the field must be a PrefabOf");
  lack(type, site);
  missing_.add(site.place, site.label + "=\"" + std::string(text) + "\": there is no such object");
}
// Object -1 makes copy mark the reference as lacking in each copy. Fields that may stay empty get
// no such link.
void Binder::lack(const Type& type, const Site& site) {
  if (!type.canLack) out_.links.push_back({site.part, site.path, &type, -1, -1});
}

// Looks below the own object, then in the whole template, then in the template around this cell.
// Within a scope the cell with the fewest steps up to it wins. With cells at 2, 2 and 1 steps the
// second sets isAmbiguous and the third clears it again; a tie that remains is returned and no
// wider scope is asked.
Binder::FoundCell Binder::findCell(int from, std::string_view name) const {
  for (int scope : {from, 0}) {
    int best = 1 << 20;
    FoundCell found;
    for (auto& cell : cells_) {
      if (cell.draft->name != name) continue;
      int steps = 0, up = cell.parent;
      while (up >= 0 && up != scope) {
        up = out_.objects[std::size_t(up)].parent;
        ++steps;
      }
      if (up < 0 || steps > best) continue;
      found = {cell.data, steps == best};
      best = steps;
    }
    if (found.data) return found;
  }
  return outer_ ? outer_->findCell(outerObject_, name) : FoundCell{};
}
void Binder::pattern(const Type& type, void* at, std::string_view text, const Site& site) {
  FoundCell cell = findCell(out_.parts[std::size_t(site.part)].object, text);
  if (cell.isAmbiguous) return say(site, text, "two cells of that name are equally near");
  Prefab found(cell.data);
  if (!found) {
    try {
      found = Prefab::load(text);
    } catch (const Error& error) { return say(site, text, error.what()); }
  }
  // Templates may refer to each other in a circle, so the one found may still be in the making and
  // have no model. Its type is not checked then.
  const Node* model = found.data().model.get();
  if (type.accepts && model &&
      std::none_of(model->components().begin(), model->components().end(), [&](auto& c) { return type.accepts(*c); }))
    return say(site, text, "that template has no " + kindOf(type));
  type.setPrefab(at, found);
}

void Binder::action(const Type& type, void* at, std::string_view text, const Site& site) {
  auto& value = *static_cast<Action*>(at);
  if (!type.readText(at, text)) return say(site, text, "is no operation");
  if (!value) return;
  Component* own = components_[std::size_t(site.part)];
  auto target = value.find(own->node(), own);
  bool isInside = target.component != nullptr;
  // A cell has a tree of its own, so the search goes on from the object that holds it, one
  // template further out each time.
  for (const Binder* b = this; !target.component && b->outer_; b = b->outer_)
    target = value.find(*b->outer_->nodes_[std::size_t(b->outerObject_)]);
  if (!target.component) {
    if (!hasUnknownAbove(out_.parts[std::size_t(site.part)].object))
      missing_.add(site.place, site.label + "=\"" + std::string(text) + "\": nothing above has such an operation");
    return;
  }
  if (auto wrong = value.problem(*target.operation, type.item ? &type.item() : nullptr); !wrong.empty())
    return say(site, text, wrong);
  if (!isInside) return;  // the copies of a cell find it where they stand
  int part = int(std::find(components_.begin(), components_.end(), target.component) - components_.begin());
  value.bind(*target.component);
  out_.links.push_back({site.part, site.path, &type, out_.parts[std::size_t(part)].object, part});
}
// True when an object on the way up has fewer parts than the file gave it components, say two of
// three. The one left out might have had the operation, so action does not report it as missing.
bool Binder::hasUnknownAbove(int object) const {
  for (int i = object; i >= 0; i = out_.objects[std::size_t(i)].parent)
    if (partsOf_[std::size_t(i)].size() != drafts_[std::size_t(i)]->components.size()) return true;
  return outer_ && outer_->hasUnknownAbove(outerObject_);
}

// `record` is null for an inner record that the file does not mention; its references are still
// searched for. Fields that the file does set are skipped, so nothing found here replaces them.
void Binder::bindRest(const Type& type, const RecordDraft* record, const Site& site) {
  void* self = site.path.from(out_.parts[std::size_t(site.part)].model);
  int own = out_.parts[std::size_t(site.part)].object;
  for (auto& field : type.fields) {
    const Type& wanted = field.type();
    void* at = static_cast<char*>(self) + field.offset;
    Site there{site.part, site.path.plus(field.offset), site.place, site.label + "." + std::string(field.name)};
    if (record && findGiven(record->fields, field.name)) continue;
    const RecordDraft* inner = nullptr;
    if (record)
      for (auto& r : record->records)
        if (r.name == field.name) inner = &r;
    if (wanted.kind == Kind::Record && hasReferences(wanted)) bindRest(wanted, inner, there);
    else if (inner) continue;
    else if (wanted.kind == Kind::Ref) bindByItself(wanted, at, field.name, there);
    else if (wanted.kind == Kind::Prefab) {
      FoundCell cell = findCell(own, field.name);
      if (cell.isAmbiguous) problems_.add(site.place, there.label + ": two cells of that name are equally near");
      else if (cell.data) pattern(wanted, at, field.name, there);
      else if (drafts_[std::size_t(own)]->onScreen && !wanted.canLack)
        missing_.add(site.place, there.label + ": there is no cell of that name");
    } else if (wanted.kind == Kind::List && wanted.item().kind == Kind::Ref && wanted.item().accepts) {
      // A list of component references that the file leaves out takes all fitting components of
      // the same object but the one that owns the list.
      wanted.clear(at);
      for (int part : partsOf_[std::size_t(own)])
        if (part != site.part && wanted.item().accepts(*components_[std::size_t(part)])) {
          // The path must be made before wanted.add: the size at that moment is the index of the
          // new item, 0 for the first.
          Site item = there;
          item.path = there.path.into(wanted, wanted.size(at));
          link(wanted.item(), wanted.add(at, {}), item, own, part);
        }
    }
  }
}
// Tries an object named like the field, then the only other fitting component on the same object,
// then, in the world but not on a screen, the nearest object with one. Two or more on the same
// object are no answer: the reference counts as lacking unless it may be empty.
void Binder::bindByItself(const Type& type, void* at, std::string_view name, const Site& site) {
  int own = out_.parts[std::size_t(site.part)].object;
  Found found = named(own, name, type);
  if (found.isAmbiguous) return problems_.add(site.place, site.label + ": two objects of that name are equally near");
  if (found.object >= 0) return link(type, at, site, found.object, partOn(found.object, type));
  if (type.accepts) {
    int part = partOn(own, type, site.part), many = 0;
    for (int p : partsOf_[std::size_t(own)]) many += p != site.part && type.accepts(*components_[std::size_t(p)]);
    if (many == 1) return link(type, at, site, own, part);
    if (many == 0 && !drafts_[std::size_t(own)]->onScreen) {
      found = nearest(own, false, [&](int i) { return partOn(i, type) != -1; });
      if (found.object >= 0 && !found.isAmbiguous) return link(type, at, site, found.object, partOn(found.object, type));
    }
  }
  if (type.canLack) return;
  lack(type, site);
  bool isThere = nearest(0, true, [&](int i) { return drafts_[std::size_t(i)]->name == name; }).object >= 0;
  missing_.add(site.place, site.label + (isThere ? ": the object of that name has no " + kindOf(type)
                                                 : ": there is no object of that name"));
}

}  // namespace engine
