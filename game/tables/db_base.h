#pragma once
// What all tables share. To add one (db_currency.h is a short example, db_bow.h one with two sheets):
//   1. db_thing.h: a plain record for the row, and the table with its dictionaries and lookups:
//        struct DB_Thing_Model { int Id = 0; std::string Name; };
//        class DB_Thing : public DB_Base {
//         public:
//          const DB_Thing_Model* Get(int id) const { return _db_thing.find(id); }
//          bool CheckDatabase() const override { return !_db_thing.empty(); }
//          void PullDatabase(Books& books) override;
//          using Things = OrderedMap<int, DB_Thing_Model>;
//          PROPS(DB_Thing, DB_Base)
//          PROP(Things, _db_thing);
//        };
//   2. db_thing.cpp: TABLE(DB_Thing) and PullDatabase, the one place that says how its sheet is read.
//      Say which cells name something: row["Hero"].names("hero"); the data check then finds unknown ones.
//   3. Read it with loadTable<DB_Thing>("DB_Thing").Get(1). What many ask for is also in the list of dataconnector.h.
// Tables of one feature share a file, which has the name that they begin with: DB_Heroes_Gallery is in db_heroes.h.
// A failed import is told once with book, sheet and cell, and leaves the table as it was.
#include "game/tables/sheet.h"
#include <type_traits>

namespace Game {

// Names of rows, as constants for the code: game/tables/keys/, written by `./play data keys`.
struct KeyFile {
  std::string type;                                       // "HeroKey"; empty: the table has none
  std::vector<std::pair<std::string, std::string>> keys;  // name and text; "Group::name" makes a group
  bool isEnum = false;  // numbered by position. Saves hold these numbers: they never change, new ones come last

  // Once, however many rows have it.
  void add(const std::string& text, const std::string& group = {}) {
    auto name = group.empty() ? text : group + "::" + text;
    for (auto& key : keys)
      if (key.first == name) return;
    keys.push_back({name, text});
  }
};

class DB_Base {
 public:
  virtual ~DB_Base() = default;
  virtual void PullDatabase(Books&) {}                  // fills an empty table from its sheets; throws at the first error
  virtual bool CheckDatabase() const { return false; }  // whether the import left a usable table
  virtual KeyFile GenerateId() const { return {}; }
  const std::string& name() const { return name_; }            // of the asset, without its folder
  const std::string& sheetName() const { return sheetName_; }  // for classes that serve several assets

 protected:
  // Lookups. Quiet ones are map.find(key): the row, or nothing.
  // Logging: nothing, and a line in the log. Required: an absent key ends the caller's callback.
  template <class Map, class Key>
  static const typename Map::mapped_type* logging(const Map& map, const Key& key, std::string_view message) {
    auto* row = map.find(key);
    if (!row) logInfo(message);
    return row;
  }
  template <class Map, class Key> const typename Map::mapped_type& required(const Map& map, const Key& key) const {
    if (auto* row = map.find(key)) return *row;
    fail(name_ + " has no row \"" + writeText(typeOf<Key>(), &key) + "\"");
  }
  // Exactly one row, of a dictionary or a list, must match.
  template <class Rows, class Test> const auto& single(const Rows& rows, Test test) const {
    auto row = [](auto& entry) -> const auto& {
      if constexpr (requires { typename Rows::mapped_type; }) return entry.second;
      else return entry;
    };
    decltype(&row(*rows.begin())) found = nullptr;
    for (auto& entry : rows) {
      if (!test(row(entry))) continue;
      if (found) fail(name_ + " has several rows that match");
      found = &row(entry);
    }
    if (!found) fail(name_ + " has no row that matches");
    return *found;
  }
  template <class Map> static std::vector<const typename Map::mapped_type*> rows(const Map& map) {
    std::vector<const typename Map::mapped_type*> all;
    for (auto& entry : map) all.push_back(&entry.second);
    return all;
  }
  template <class Map> static std::vector<typename Map::key_type> keys(const Map& map) {
    std::vector<typename Map::key_type> all;
    for (auto& entry : map) all.push_back(entry.first);
    return all;
  }

  // The rows that the code counts on: `from` to `to`, one after the other, and no others.
  template <class Map> static void expectRows(const Sheet& sheet, const Map& map, int from, int to) {
    bool asExpected = int(map.size()) == to - from + 1;
    for (int i = 0; asExpected && i < int(map.size()); i++) asExpected = map.at(std::size_t(i)).first == from + i;
    if (!asExpected)
      sheet.warn("its rows must be " + std::to_string(from) + " to " + std::to_string(to) + ", in this order");
  }

 private:
  friend struct TableAsset;
  std::string name_, sheetName_;
};

// One stored table: the class that reads it, and the object once it was asked for.
struct TableAsset {
  std::string path, name;  // "hero/summon/DB_Heroes_Summon", "DB_Heroes_Summon"
  std::string sheetName;   // the name, unless the path says "path=sheet"
  const Type& (*type)() = nullptr;
  std::unique_ptr<DB_Base> (*make)() = nullptr;
  void (*take)(DB_Base& to, DB_Base& from) = nullptr;
  std::unique_ptr<DB_Base> table;

  static OrderedMap<std::string, TableAsset>& all();  // by path
  static void add(std::string_view path, const Type& (*type)(), std::unique_ptr<DB_Base> (*make)(),
                  void (*take)(DB_Base&, DB_Base&));
  // When it is not there yet: an empty table, and an error in the log, when its sheets are broken.
  DB_Base& load(Books& books);
  void import(Books& books);  // reads it anew; throws, and leaves the old rows, when anything is wrong
};

template <class T> bool addTable(std::initializer_list<std::string_view> paths) {
  for (auto path : paths)
    TableAsset::add(
        path, &typeOf<T>, [] { return std::unique_ptr<DB_Base>(new T); },
        [](DB_Base& to, DB_Base& from) { static_cast<T&>(to) = std::move(static_cast<T&>(from)); });
  return true;
}
// TABLE(DB_Currency); or with the paths of its assets, where they differ from the class, and their sheets, where these do:
// ASSETS(DB_Daily_Login, "DB_Daily_Login", "DB_Daily_Login_2=DB_Daily_Login")
#define TABLE(Class) ASSETS(Class, #Class)
#define ASSETS(Class, ...) [[maybe_unused]] static const bool isAdded_##Class = addTable<Class>({__VA_ARGS__});

// A table by the path of its asset, loaded at the first call; the same object each time.
DB_Base& loadTable(std::string_view path, const Type& type);
template <class T> const T& loadTable(std::string_view path) { return static_cast<const T&>(loadTable(path, typeOf<T>())); }

}  // namespace Game
