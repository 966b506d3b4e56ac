#pragma once
// Object templates: XML files below data/templates, as docs/templates.md tells their grammar. A Prefab is one of them, read and
// checked: a missing child, field, operation, sprite or text was an error with file and line when it was loaded.
//   Prefab::load("skills/Fara_Fire_1").make(parent);
//   PROP(PrefabOf<UICurrencyItem>, cellReward);      a cell of the same template, or the path of another one
//   UICurrencyItem& cell = cellReward.make(*listParent);
#include "engine/node.h"

namespace engine {

struct TemplateData;  // template_data.h: what the loader made of the file

class Prefab {
 public:
  Prefab() = default;
  explicit Prefab(std::shared_ptr<const TemplateData> data) : data_(std::move(data)) {}
  static Prefab load(std::string_view path);       // from memory after the first time; throws with all errors of the file
  static bool exists(std::string_view path);

  explicit operator bool() const { return data_ != nullptr; }
  const std::string& path() const;
  // A copy as the last child of the parent. Fields are set and references bound before any created hook runs.
  Node& make(Node& parent) const;
  Node& make(Node& parent, Vec2 worldPosition) const;
  // The same, but switched off: created hooks run at its first activation.
  Node& makeInactive(Node& parent) const;
  const TemplateData& data() const { return *data_; }
  bool operator==(const Prefab&) const = default;

  static void describeType(Type& type) {
    type.kind = Kind::Prefab;
    type.setPrefab = [](void* field, const Prefab& prefab) { *static_cast<Prefab*>(field) = prefab; };
  }

 private:
  std::shared_ptr<const TemplateData> data_;
};

template <class T> class PrefabOf : public Prefab {  // its root carries a T
 public:
  PrefabOf() = default;
  explicit PrefabOf(Prefab prefab) : Prefab(std::move(prefab)) {}
  static PrefabOf load(std::string_view path) { return PrefabOf(Prefab::load(path)); }
  T& make(Node& parent) const { return Prefab::make(parent).template need<T>(); }

  static void describeType(Type& type) {
    Prefab::describeType(type);
    type.item = &typeOf<T>;
    type.setPrefab = [](void* field, const Prefab& prefab) { *static_cast<PrefabOf*>(field) = PrefabOf(prefab); };
    type.accepts = [](Component& c) { return isA<T>(c); };
  }
};

// Reads every template below data/templates and logs what is wrong. The number of errors.
int checkTemplates(const std::function<void(const std::string& error)>& report);

}  // namespace engine
