#pragma once
// The run-time description of types. JSON, templates, table sheets and the save document all walk it;
// fields.h makes it from the declarations themselves. Code of the game only needs the last ten lines.
#include "engine/basics/base.h"

namespace engine {

struct Type;
class Object;
class Component;
class Prefab;

enum class Kind : std::uint8_t {
  Bool,
  Int,
  Unsigned,
  Float,
  Double,
  Text,
  Enum,      // a number with words: JSON holds the number, templates and sheets the word
  Value,     // a small type with a text form of its own: points, colours, curves, sprites
  List,      // std::vector
  Fixed,     // std::array
  Map,       // std::map<std::string, T>, OrderedMap<std::string or int, T>
  Optional,  // std::optional and std::shared_ptr: null when empty
  Raw,       // any JSON, kept as text and read later
  Record,    // a struct, or a class with PROPS
  Ref,       // a reference to a node or component of the same template
  Prefab,    // another template, or a cell of the same one
  Action,    // an operation of a component above; else like Value
};

struct Field {
  std::string_view name;
  const Type& (*type)();  // a function, so that a type may contain a list of itself
  std::size_t offset;
  bool saved = true;  // false for Unsaved<T>: JSON leaves it out, templates may still set it
  void (*assign)(void* to, const void* from) = nullptr;  // of classes with PROPS, for copies of a template
};

// A member function that a template can name: onClick="confirm", onClick="OnClick(2)".
struct Operation {
  std::string_view name;
  const Type* (*argument)();                       // nullptr when it takes none
  void (*call)(void* self, const void* argument);  // argument: a value of that type
};

struct Word {
  std::string_view name;
  std::int64_t value;
};

struct Type {
  // For fields.h. None of this is inline: it would be compiled anew for each type.
  explicit Type(void (*describe)(Type&));
  Type(const Type&) = delete;
  ~Type();
  void put(Field field);
  void put(Operation operation);
  void inherit(const Type& base, std::size_t offset);  // offset: where the base lies in this type; must be 0

  Kind kind = Kind::Record;
  std::string_view name;      // as the code writes it, without its namespace; of Ref and Prefab: the class that is asked for
  std::uint8_t bytes = 0;     // of Int, Unsigned, Enum
  std::vector<Field> fields;  // Record: those of its bases first, then in order of declaration
  std::vector<Operation> operations;  // Record
  std::vector<Word> words;            // Enum, in order of their values
  const Type& (*item)() = nullptr;    // List, Fixed, Map, Optional; of Action: what comes with the event, or null
  std::size_t fixedSize = 0;          // Fixed

  std::size_t (*size)(const void*) = nullptr;           // List, Fixed, Map, Optional
  void (*clear)(void*) = nullptr;                       // back to the value of a fresh one
  void* (*add)(void*, std::string_view key) = nullptr;  // a new item; Map: under that key, null when unreadable
  void* (*at)(void*, std::size_t place) = nullptr;      // Fixed, List
  void (*dropLast)(void*) = nullptr;                    // List
  void (*each)(const void*, void* context, void (*visit)(void* context, std::string_view key, const void* item)) = nullptr;

  bool (*readText)(void*, std::string_view) = nullptr;  // Value
  std::string (*writeText)(const void*) = nullptr;      // Value; null when it can only be read

  // Ref: to this very node or component; false when it is not of the kind.
  bool (*bind)(void* ref, Object& target) = nullptr;
  void (*setPrefab)(void*, const Prefab&) = nullptr;  // Prefab
  bool canLack = false;                               // Ref, Prefab: Maybe<...>
  bool (*accepts)(Component&) = nullptr;              // Ref, Prefab: is it of the class that is asked for? null = any node

  const Field* field(std::string_view fieldName) const;
  const Operation* operation(std::string_view operationName) const;
  const Word* word(std::string_view wordName) const;
  const Word* word(std::int64_t value) const;
};

template <class T> const Type& typeOf();

// A member of any shape, kept as its own JSON text.
struct Raw {
  std::string text = "null";
};

struct ReadError : Error {
  using Error::Error;
};

// Sets any field from one word or short text, as attributes of templates and cells of sheets write it.
// Lists: blanks between the items. False when the text does not fit the type.
bool readText(const Type& type, void* value, std::string_view text);
std::string writeText(const Type& type, const void* value);

// ---- JSON. Members in order of declaration; missing members and nulls keep their values, unknown ones are skipped.
// A wrong type throws ReadError with its path: "HeroBagPrefs.Heroes[3].Level: expected integer, found text".
enum class JsonForm : std::uint8_t { Short, Pretty, Words };  // Words: pretty, and enums by name, for people to read
std::string writeJson(const Type& type, const void* value, JsonForm form = JsonForm::Short);
// With `dropped`, an item of a list that cannot be read is left out alone, and told there.
void readJson(const Type& type, void* value, std::string_view text, std::vector<std::string>* dropped = nullptr);

template <class T> std::string toJson(const T& value, bool pretty = false) {
  return writeJson(typeOf<T>(), &value, pretty ? JsonForm::Pretty : JsonForm::Short);
}
// The value is replaced only when the whole text was read; a failure leaves it as it was.
template <class T> void fromJson(std::string_view text, T& value) {
  T fresh = value;
  readJson(typeOf<T>(), &fresh, text);
  value = std::move(fresh);
}
template <class T> T fromJson(std::string_view text) {
  T fresh{};
  readJson(typeOf<T>(), &fresh, text);
  return fresh;
}

}  // namespace engine
