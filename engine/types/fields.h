#pragma once
// Fields, declared once. Two ways, both with ONE declaration a field:
//
//   struct HeroPrefs { int Level = 1; std::string Name; };      a plain record: nothing to add. toJson(hero) works.
//                                                               No base, no constructor, at most 100 fields.
//   class Mover : public Component {                            anything with a base, virtuals or private state
//    public:
//     PROPS(Mover, Component)
//     PROP(float, speed) = 2;                                   set by templates: <Mover speed="3"/>
//     PROP(Ref<Text>, _tmpLevel);                               bound to the object "_tmpLevel" below it
//     ACTION(confirm) { ... }                                   named by templates: onClick="confirm"
//     ACTION(OnClick, int index) { ... }                        onClick="OnClick(2)"
//   };
//
// A type with a comma needs an alias: using Costs = std::map<std::string, int>; PROP(Costs, costs);
// PROP and ACTION are found by their order, so nothing but PROPS may use __COUNTER__ between them.
// Enums: words are the names in the code, for values from -8 to 247. One with other values names them itself:
//   inline std::vector<engine::Word> wordsFor(Wide) { return {{"Far", 1000}}; }
#include "engine/basics/ordered_map.h"
#include "engine/types/type.h"
#include <array>
#include <map>
#include <optional>
#include <tuple>
#include <type_traits>

namespace engine {

// A field that lives in memory only.
template <class T> struct Unsaved {
  T value{};
  operator T&() { return value; }
  operator const T&() const { return value; }
  Unsaved& operator=(T other) {
    value = std::move(other);
    return *this;
  }
};

template <std::size_t N> using n_ = std::integral_constant<std::size_t, N>;

// What is told of a PROP or ACTION. There are thousands: a std::pair would cost the compiler half a minute.
template <class M> struct Prop {
  std::string_view name;
  M member;
};

#define PROPS(Self, ...)                             \
  using Self_ = Self;                                \
  using Base_ = std::tuple<__VA_ARGS__>;             \
  static void prop_(); /* hides those of the base */ \
  static constexpr int firstProp_ = __COUNTER__ + 1;
#define PROP(type, name)                                                                                \
  static auto prop_(engine::n_<__COUNTER__ - firstProp_>) { return engine::Prop{#name, &Self_::name}; } \
  type name
#define ACTION(name, ...)                                                                               \
  static auto prop_(engine::n_<__COUNTER__ - firstProp_>) { return engine::Prop{#name, &Self_::name}; } \
  void name(__VA_ARGS__)

namespace fields {
#define RUNS_ONCE [[clang::optnone]]  // for each type: not worth the compiler's time

// ---- Plain records: count the members, bind them, take their names from the compiler.
struct Any {
  template <class T> operator T() const;
};

template <class T, std::size_t... I> constexpr bool takes(std::index_sequence<I...>) {
  return requires { T{(void(I), Any{})...}; };
}
template <class T, std::size_t N = 0> consteval std::size_t count() {
  if constexpr (takes<T>(std::make_index_sequence<N + 1>{})) return count<T, N + 1>();
  else return N;
}
#include "engine/types/spread.inc"
// Calls use(member...) with all members of a record.
template <class T> constexpr auto all(T& object, auto use) {
  return spread(object, n_<count<std::remove_const_t<T>>()>{}, use);
}

template <class T> struct Box {
  T value;
};
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wundefined-internal"
template <class T> extern const Box<T> ghost;  // never defined: only addresses inside it are named
template <std::size_t N> struct Places {
  const void* of[N];
};
template <Places P> consteval const char* placesSignature() { return __PRETTY_FUNCTION__; }  // names all members at once
std::vector<std::string_view> memberNames(const char* signature);                            // type.cpp
template <class T> consteval const char* membersSignature() {
  return placesSignature<all(ghost<T>.value, [](auto&... member) { return Places<sizeof...(member)>{{&member...}}; })>();
}
#pragma clang diagnostic pop

template <class T> consteval std::string_view typeName() {  // "... [T = Game::HeroPrefs]"
  std::string_view s = __PRETTY_FUNCTION__;
  s = s.substr(s.find("T = ") + 4);
  s.remove_suffix(1);
  std::size_t plain = std::min(s.find('<'), s.size()), colon = s.substr(0, plain).rfind("::");
  return colon == s.npos ? s : s.substr(colon + 2);
}

// ---- Enums: one signature names 256 values at once.
template <class E, E... V> consteval const char* enumSignature() { return __PRETTY_FUNCTION__; }
std::vector<Word> enumWords(const char* signature, std::int64_t first);  // type.cpp
template <class E> std::vector<Word> wordsOf() {
  if constexpr (requires { wordsFor(E{}); }) return wordsFor(E{});
  else {
    constexpr std::int64_t first = std::is_signed_v<std::underlying_type_t<E>> ? -8 : 0;
    constexpr std::size_t many = sizeof(std::underlying_type_t<E>) == 1 && first < 0 ? 136 : 248;
    return []<std::size_t... I>(std::index_sequence<I...>) {
      return enumWords(enumSignature<E, static_cast<E>(first + std::int64_t(I))...>(), first);
    }(std::make_index_sequence<many>{});
  }
}

// ---- Classes with PROPS.
// Storage that is never constructed: gives the offsets of members of types with bases and defaults.
template <class T> T& shadow() {
  alignas(T) static std::byte raw[sizeof(T)];
  return reinterpret_cast<T&>(raw);
}
template <class T> std::size_t offsetIn(const void* member) {
  return std::size_t(static_cast<const char*>(member) - reinterpret_cast<const char*>(&shadow<T>()));
}

template <class T> struct Plain {
  using type = T;
  static constexpr bool saved = true;
};
template <class T> struct Plain<Unsaved<T>> {
  using type = T;
  static constexpr bool saved = false;
};

template <class T> const Type* typePointer() { return &typeOf<T>(); }
template <class T, std::size_t N, class... A> RUNS_ONCE Operation operationOf(std::string_view name, void (T::*)(A...)) {
  static_assert(sizeof...(A) <= 1, "an ACTION takes at most one argument");
  if constexpr (sizeof...(A) == 0)
    return {name, nullptr, [](void* self, const void*) { (static_cast<T*>(self)->*T::prop_(n_<N>{}).member)(); }};
  else {
    using Argument = std::remove_cvref_t<std::tuple_element_t<0, std::tuple<A...>>>;
    return {name, &typePointer<Argument>, [](void* self, const void* argument) {
              (static_cast<T*>(self)->*T::prop_(n_<N>{}).member)(*static_cast<const Argument*>(argument));
            }};
  }
}

template <class T> constexpr auto assigner() -> void (*)(void*, const void*) {
  if constexpr (std::is_copy_assignable_v<T>)
    return [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
  else return nullptr;
}
template <class T, std::size_t N = 0> RUNS_ONCE void addProps(Type& out) {
  if constexpr (requires { T::prop_(n_<N>{}); }) {
    auto [name, member] = T::prop_(n_<N>{});
    if constexpr (std::is_member_function_pointer_v<decltype(member)>) {
      out.put(operationOf<T, N>(name, member));
    } else {
      using Member = std::remove_reference_t<decltype(shadow<T>().*member)>;
      out.put(Field{name, &typeOf<typename Plain<Member>::type>, offsetIn<T>(&(shadow<T>().*member)), Plain<Member>::saved,
                    assigner<Member>()});
    }
    addProps<T, N + 1>(out);
  }
}

template <class T, class Base> RUNS_ONCE void inherit(Type& out) {
  out.inherit(typeOf<Base>(), offsetIn<T>(static_cast<Base*>(&shadow<T>())));
}

template <class T> RUNS_ONCE void addFields(Type& out) {
  if constexpr (requires { typename T::Self_; }) {
    using Self = typename T::Self_;
    if constexpr (!std::is_same_v<T, Self>) inherit<T, Self>(out);  // without PROPS of its own it has the fields of its base
    else {
      if constexpr (std::tuple_size_v<typename T::Base_> == 1) {
        using Base = std::tuple_element_t<0, typename T::Base_>;
        if constexpr (requires { typename Base::Self_; }) inherit<T, typename Base::Self_>(out);
      }
      addProps<T>(out);
    }
  } else if constexpr (!std::is_empty_v<T>) {
    static_assert(std::is_aggregate_v<T>, "give this class PROPS, or make it a plain record");
    auto names = memberNames(membersSignature<T>());
    auto name = names.begin();
    all(shadow<T>(), [&]<class... Member>(Member&... member) {
      (out.put(Field{*name++, &typeOf<typename Plain<Member>::type>, offsetIn<T>(&member), Plain<Member>::saved}), ...);
    });
  }
}

// ---- Containers.
template <class T> constexpr bool isVector = false;
template <class T> constexpr bool isVector<std::vector<T>> = true;
template <class T> constexpr bool isArray = false;
template <class T, std::size_t N> constexpr bool isArray<std::array<T, N>> = true;
template <class T> constexpr bool isOptional = false;
template <class T> constexpr bool isOptional<std::optional<T>> = true;
template <class T> constexpr bool isOptional<std::shared_ptr<T>> = true;
template <class T> constexpr bool isMap = false;
template <class K, class T> constexpr bool isMap<std::map<K, T>> = true;
template <class K, class T> constexpr bool isMap<OrderedMap<K, T>> = true;
template <class T>
concept HasTextForm = requires(T& t, std::string_view s) {
  { T::read(s, t) } -> std::same_as<bool>;
};

template <class T> RUNS_ONCE void describeContainer(Type& t) {
  t.clear = [](void* o) { *static_cast<T*>(o) = T{}; };
  if constexpr (isMap<T>) {
    using Key = typename T::key_type;
    t.kind = Kind::Map;
    t.item = &typeOf<typename T::mapped_type>;
    t.size = [](const void* o) { return static_cast<const T*>(o)->size(); };
    t.add = [](void* o, std::string_view key) -> void* {
      if constexpr (std::is_same_v<Key, std::string>) return &(*static_cast<T*>(o))[Key(key)];
      else {
        Key value{};
        if (!readText(typeOf<Key>(), &value, key)) return nullptr;
        return &(*static_cast<T*>(o))[value];
      }
    };
    t.each = [](const void* o, void* context, auto visit) {
      for (auto& [key, item] : *static_cast<const T*>(o)) {
        if constexpr (std::is_same_v<Key, std::string>) visit(context, key, &item);
        else visit(context, writeText(typeOf<Key>(), &key), &item);
      }
    };
  } else if constexpr (isOptional<T>) {
    using Item = std::remove_reference_t<decltype(*std::declval<T&>())>;
    t.kind = Kind::Optional;
    t.item = &typeOf<Item>;
    t.size = [](const void* o) -> std::size_t { return *static_cast<const T*>(o) ? 1 : 0; };
    t.add = [](void* o, std::string_view) -> void* {
      if constexpr (requires(T& x) { x.emplace(); }) return &static_cast<T*>(o)->emplace();
      else return (*static_cast<T*>(o) = std::make_shared<Item>()).get();
    };
    t.each = [](const void* o, void* context, auto visit) {
      if (auto& value = *static_cast<const T*>(o)) visit(context, {}, &*value);
    };
  } else {
    t.kind = isVector<T> ? Kind::List : Kind::Fixed;
    t.item = &typeOf<typename T::value_type>;
    t.size = [](const void* o) { return static_cast<const T*>(o)->size(); };
    t.at = [](void* o, std::size_t i) -> void* { return &(*static_cast<T*>(o))[i]; };
    if constexpr (isVector<T>) {
      static_assert(!std::is_same_v<typename T::value_type, bool>, "std::vector<bool> has no addresses: use int");
      t.add = [](void* o, std::string_view) -> void* { return &static_cast<T*>(o)->emplace_back(); };
      t.dropLast = [](void* o) { static_cast<T*>(o)->pop_back(); };
    } else t.fixedSize = std::tuple_size_v<T>;
    t.each = [](const void* o, void* context, auto visit) {
      for (auto& item : *static_cast<const T*>(o)) visit(context, {}, &item);
    };
  }
}

template <class T> RUNS_ONCE void describe(Type& t) {
  t.name = typeName<T>();
  if constexpr (requires { T::describeType(t); }) T::describeType(t);  // Ref, Prefab and other engine types
  else if constexpr (std::is_same_v<T, bool>) t.kind = Kind::Bool;
  else if constexpr (std::is_enum_v<T>) {
    t.kind = Kind::Enum;
    t.bytes = sizeof(T);
    t.words = wordsOf<T>();
  } else if constexpr (std::is_integral_v<T>) {
    t.kind = std::is_signed_v<T> ? Kind::Int : Kind::Unsigned;
    t.bytes = sizeof(T);
  } else if constexpr (std::is_same_v<T, float>) t.kind = Kind::Float;
  else if constexpr (std::is_same_v<T, double>) t.kind = Kind::Double;
  else if constexpr (std::is_same_v<T, std::string>) t.kind = Kind::Text;
  else if constexpr (std::is_same_v<T, Raw>) t.kind = Kind::Raw;
  else if constexpr (isVector<T> || isArray<T> || isMap<T> || isOptional<T>) describeContainer<T>(t);
  else if constexpr (HasTextForm<T>) {
    t.kind = Kind::Value;
    t.readText = [](void* o, std::string_view text) { return T::read(text, *static_cast<T*>(o)); };
    if constexpr (requires(const T& v) { v.write(); })
      t.writeText = [](const void* o) { return static_cast<const T*>(o)->write(); };
  } else addFields<T>(t);
}

}  // namespace fields

template <class T> const Type& typeOf() {
  static const Type type(&fields::describe<T>);
  return type;
}

// The name of an enum value, as the code writes it; "" for a number without a name.
template <class E> std::string_view wordOf(E value) {
  auto* word = typeOf<E>().word(std::int64_t(value));
  return word ? word->name : std::string_view();
}
template <class E> std::optional<E> enumOf(std::string_view name) {
  auto* word = typeOf<E>().word(name);
  return word ? std::optional<E>(static_cast<E>(word->value)) : std::nullopt;
}

}  // namespace engine
