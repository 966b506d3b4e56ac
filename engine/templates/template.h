#pragma once
// Object templates: XML files below data/templates, as docs/templates.md tells their grammar. A Prefab is one of them, read
// and checked when it was loaded: a missing child, field, operation, sprite or text is told with file and line.
//   Prefab::load("skills/Fara_Fire_1").make(parent);
//   PROP(PrefabOf<UICurrencyItem>, cellReward);      a cell of the same template, or the path of another one
//   UICurrencyItem& cell = cellReward.make(*listParent);
#include "engine/tree/node.h"

namespace engine {

struct TemplateData;  // template_data.h: what the loader made of the file

class Prefab {
 public:
  Prefab() = default;
  explicit Prefab(const TemplateData* data) : data_(data) {}
  // From memory after the first time. Throws when there is no such file; any other mistake in it is logged with file and
  // line, and the rest of the template works.
  static Prefab load(std::string_view path);
  static bool exists(std::string_view path);

  explicit operator bool() const { return data_ != nullptr; }
  const std::string& path() const;
  // A copy as the last child of the parent. Fields are set and references bound before any created hook runs.
  Node& make(Node& parent) const;
  Node& make(Node& parent, Vec2 worldPosition) const;  // a parent on a screen must have its size: layoutNow
  // The same, but switched off: created hooks run at its first activation.
  Node& makeInactive(Node& parent) const;
  // To read what the file says without making a copy: a status's duration, a brain. Never part of the game, never changed.
  Node& model() const;
  // Of the root: "order" of a panel, "screens" of a scene; "" without.
  std::string_view attribute(std::string_view name) const;
  const TemplateData& data() const;
  bool operator==(const Prefab&) const = default;

  static void describeType(Type& type) {
    type.kind = Kind::Prefab;
    type.setPrefab = [](void* field, const Prefab& prefab) { *static_cast<Prefab*>(field) = prefab; };
  }

 private:
  const TemplateData* data_ = nullptr;
};

template <class T> class PrefabOf : public Prefab {  // its root carries a T
 public:
  PrefabOf() = default;
  explicit PrefabOf(Prefab prefab) : Prefab(std::move(prefab)) {}
  static PrefabOf load(std::string_view path) { return PrefabOf(Prefab::load(path)); }
  T& make(Node& parent) const { return Prefab::make(parent).template need<T>(); }
  T& make(Node& parent, Vec2 worldPosition) const { return Prefab::make(parent, worldPosition).template need<T>(); }
  T& makeInactive(Node& parent) const { return Prefab::makeInactive(parent).template need<T>(); }
  const T& model() const { return Prefab::model().template need<T>(); }

  static void describeType(Type& type) {
    Prefab::describeType(type);
    type.name = fields::typeName<T>();
    type.setPrefab = [](void* field, const Prefab& prefab) { *static_cast<PrefabOf*>(field) = PrefabOf(prefab); };
    type.accepts = [](Component& c) { return isA<T>(c); };
  }
};

// A template without a file, for tests and tools. Takes the place of one of that path.
void defineTemplate(const std::string& path, const std::string& xml);

// Reads every template below data/templates and tells what is wrong. The number of errors.
int checkTemplates(const std::function<void(const std::string& error)>& report);

}  // namespace engine
