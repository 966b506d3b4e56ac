#pragma once
// Ref<T>: the only way to keep hold of a node or component beyond the current call. It is empty once the object was
// destroyed, or went back to its pool and may be somebody else by now. Using an empty one throws, and the loop
// contains that: the callback ends, the game goes on.
//   Ref<Actor> target = enemy;   if (target) target->hit();   target->hit();  // fails, named, when it is gone
// References that a template binds inside itself (fields of components) stay valid through the pool.
#include "engine/types/fields.h"

namespace engine {

class Object {
 public:
  Object() = default;
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  // Makes every Ref to this object empty that was not bound by its template.
  void forgetRefs() {
    if (life_) ++life_->issue;
  }
  bool isDying() const { return dying_; }  // destroyed, but the frame has not ended

 protected:
  bool dying_ = false;

 private:
  friend class AnyRef;
  struct Life {
    bool alive = true;
    std::uint32_t issue = 1, holders = 1;  // the object itself is one holder
  };
  Life* life() { return life_ ? life_ : life_ = new Life; }
  Life* life_ = nullptr;
};

class AnyRef {
 public:
  AnyRef() = default;
  AnyRef(const AnyRef& o) : life_(o.life_), issue_(o.issue_) {
    if (life_) ++life_->holders;
  }
  AnyRef(AnyRef&& o) noexcept : life_(std::exchange(o.life_, nullptr)), issue_(o.issue_) {}
  AnyRef& operator=(AnyRef o) noexcept {
    std::swap(life_, o.life_);
    issue_ = o.issue_;
    return *this;
  }
  ~AnyRef() { drop(life_); }

 protected:
  explicit AnyRef(Object* object, bool bound = false) {
    if (!object) return;
    life_ = object->life();
    ++life_->holders;
    issue_ = bound ? 0 : life_->issue;
  }
  bool alive() const { return life_ && life_->alive && (issue_ == 0 || issue_ == life_->issue); }
  // The template should have given it and did not: an error to use, also as a plain pointer.
  bool isLacking() const { return !life_ && issue_ == lacking; }
  [[noreturn]] static void failEmpty(std::string_view type);

 private:
  friend class Object;
  friend class TemplateBuilder;
  static constexpr std::uint32_t lacking = ~0u;
  static void drop(Object::Life* life) {
    if (life && --life->holders == 0) delete life;
  }
  Object::Life* life_ = nullptr;
  std::uint32_t issue_ = 0;
};

class Node;
template <class T, class C> bool isA(C& component) { return dynamic_cast<T*>(&component) != nullptr; }

template <class T> class Ref : public AnyRef {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : AnyRef(object), object_(object) {}
  Ref(T& object) : Ref(&object) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Ref<U>& other) : AnyRef(other), object_(other.unchecked()) {}

  static Ref lasting(T* object) { return {object, true}; }  // stays valid through the pool, until it is destroyed

  T* get() const { return alive() ? object_ : nullptr; }
  T* unchecked() const { return object_; }
  T& operator*() const { return *checked(); }
  T* operator->() const { return checked(); }
  explicit operator bool() const { return alive(); }
  operator T*() const { return isLacking() ? checked() : get(); }
  template <class U> bool operator==(const Ref<U>& o) const { return get() == o.get(); }
  template <class U>
    requires std::is_convertible_v<U*, const Object*>
  bool operator==(U* o) const {
    return get() == o;
  }
  bool operator==(std::nullptr_t) const { return !alive(); }

  // For templates.
  static void describeType(Type& type) {
    type.kind = Kind::Ref;
    type.name = fields::typeName<T>();
    type.bind = [](void* ref, Object& target) {
      T* found = dynamic_cast<T*>(&target);
      if (found) *static_cast<Ref*>(ref) = lasting(found);
      return found != nullptr;
    };
    if constexpr (!std::is_same_v<T, Node>) type.accepts = [](Component& c) { return isA<T>(c); };
  }

 private:
  Ref(T* object, bool bound) : AnyRef(object, bound), object_(object) {}
  T* checked() const {
    if (!alive()) failEmpty(fields::typeName<T>());
    return object_;
  }
  T* object_ = nullptr;
};

// A field that a template may leave empty: PROP(Maybe<Ref<Text>>, _tmpPrice). Without it a missing object is an error.
// It is used like what it holds.
template <class T> class Maybe : public T {
 public:
  using T::T;
  Maybe() = default;
  Maybe(T value) : T(std::move(value)) {}
  static void describeType(Type& type) {
    T::describeType(type);
    type.canLack = true;
  }
};

}  // namespace engine
