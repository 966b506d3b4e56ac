#pragma once
// An operation that a template names: onClick="confirm", onClick="OnClick(2)". It belongs to the nearest component above
// that has it (ACTION in fields.h); the loader finds and checks it.
//   PROP(Action, onClick);             onClick(*this);
//   PROP(ActionOf<float>, onChange);   onChange(*this, value);     the operation takes the value, or nothing
#include "engine/tree/node.h"

namespace engine {

class Action {
 public:
  // Runs it; nothing happens when the template named none. `from` is the component that holds this field.
  void operator()(Component& from) const { run(from, nullptr, nullptr); }
  explicit operator bool() const { return !name_.empty(); }
  const std::string& name() const { return name_; }

  static bool read(std::string_view text, Action& out);
  std::string write() const { return argument_.empty() ? name_ : name_ + "(" + argument_ + ")"; }

  // For the loader. `given`: the type of the value that comes with the event, or null.
  struct Target {
    Component* component = nullptr;
    const Operation* operation = nullptr;
    void* self = nullptr;
  };
  Target find(const Node& from, const Component* except = nullptr) const;
  std::string problem(const Operation& operation, const Type* given) const;  // "" when it fits
  void bind(Component& component);

  static void describeType(Type& type) { describe<Action>(type); }

 protected:
  void run(Component& from, const Type* given, const void* value) const;
  template <class Self> static void describe(Type& type) {
    type.kind = Kind::Action;
    type.readText = [](void* field, std::string_view text) { return read(text, *static_cast<Self*>(field)); };
    type.writeText = [](const void* field) { return static_cast<const Self*>(field)->write(); };
  }

 private:
  std::string name_, argument_;
  Ref<Component> bound_;  // empty when the operation lies outside its template: then it is looked for at each run
};

template <class T> class ActionOf : public Action {
 public:
  void operator()(Component& from, const T& value) const { run(from, &typeOf<T>(), &value); }
  static void describeType(Type& type) {
    describe<ActionOf>(type);
    type.item = &typeOf<T>;
  }
};

}  // namespace engine
