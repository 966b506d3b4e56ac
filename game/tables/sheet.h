#pragma once
// The designers' spreadsheets (data/books, one .tsv a sheet), as tables read them. Every cell knows its place, so
// that whatever is wrong with it says: game/DB_Heroes!F7 "Damage": "12,5" is no number.
#include "engine/types/fields.h"
#include <deque>

namespace Game {
using namespace engine;

class Books;
class Sheet;

struct SheetError : Error {
  using Error::Error;
};

// A cell, or a piece of one. Cells live as long as their Books.
class Cell {
 public:
  std::string_view text;
  explicit Cell(std::string_view t) : text(t) {}  // of no sheet: what a server answers in the same grammar

  bool empty() const { return text.empty(); }
  // Texts as they stand; numbers and words of enums with blanks around them; anything else with a text form.
  template <class T> T as() const {
    T value{};
    if constexpr (std::is_same_v<T, std::string>) value = text;
    else if (!readText(typeOf<T>(), &value, text)) refuse(typeOf<T>());
    else if constexpr (std::is_floating_point_v<T>) {
      if (!std::isfinite(value)) refuse(typeOf<T>());
    }
    return value;
  }
  // "null" leaves it as it is
  template <class T> void unlessNull(T& out) const {
    if (text != "null") out = as<T>();
  }
  float percent() const;                              // "25%" and "25" are 0.25
  Cell bare(std::string_view wrapping = "[]") const;  // [Gem;50] -> Gem;50
  Cell trimmed() const;
  class Pieces split(char separator) const;               // keeps empty pieces
  [[noreturn]] void fail(const std::string& what) const;  // "... is <what>"
  // The same for what can be lived with: the data check finds it, the game goes on.
  void warn(const std::string& what) const;
  // A word of an enum; a warning and `other` when it is none.
  template <class E> E orElse(E other) const {
    E value = other;
    if (!readText(typeOf<E>(), &value, text)) warn("no " + std::string(typeOf<E>().name));
    return value;
  }
  const Cell& among(std::initializer_list<std::string_view> words) const;  // a warning when it is none of them
  std::string place() const;                                               // game/DB_Heroes!F7 "Damage"

  // For the data check: this cell is the name of a "hero", "monster", "item", "text" ... that something defines.
  // "text with {0}", key: the text is there, and holds that marker. "picture", "figure" and "template" are files.
  const Cell& names(std::string_view kind) const { return names(kind, text); }
  const Cell& names(std::string_view kind, std::string_view key) const;
  const Cell& defines(std::string_view kind) const { return defines(kind, text); }
  const Cell& defines(std::string_view kind, std::string_view key) const;

 private:
  friend class Sheet;
  friend class Row;
  Cell(const Sheet* sheet, int row, int column, std::string_view t) : text(t), sheet_(sheet), row_(row), column_(column) {}
  [[noreturn]] void refuse(const Type& type) const;
  const Sheet* sheet_ = nullptr;
  int row_ = 0, column_ = 0;
};

class Pieces : public std::vector<Cell> {
 public:
  explicit Pieces(const Cell& whole) : whole_(whole) {}
  const Cell& operator[](std::size_t place) const;  // a missing piece is an error of its cell
 private:
  Cell whole_;
};

class Row {
 public:
  Cell key() const;      // the cell of the first column
  bool isFirst() const;  // below the headers
  Cell operator[](std::string_view header) const;
  std::vector<Cell> headers() const;
  std::vector<Cell> merged(std::string_view header) const;  // of every row that the key cell covers
  std::vector<Row> lines() const;                           // the rows that the key cell covers, one by one
  template <class T> const Row& operator()(std::string_view header, T& out) const {  // row("Id", m.Id)("Tag", m.Tag);
    out = (*this)[header].template as<T>();
    return *this;
  }
  // Into a table's dictionary; a key that is there already is an error.
  template <class Map, class Key, class Model> void add(Map& map, const Key& key, Model&& model) const {
    if (!map.add(key, std::forward<Model>(model))) this->key().fail("there already");
  }

 private:
  friend class Sheet;
  Row(const Sheet* sheet, int row, int rows) : sheet_(sheet), row_(row), rows_(rows) {}
  const Sheet* sheet_;
  int row_, rows_;
};

constexpr std::string_view wholeSheet = "A1:Z1000";
enum class Merged : std::uint8_t { No, Yes };  // Yes: a key cell covers the rows below it that hold "^"

// A block of a sheet: its first row holds the headers, its first column the keys.
class Sheet {
 public:
  // Rows in order, without the empty ones at the end. Rows with an empty key are there: skip them if they may occur.
  template <class Read> void each(Read read) const {
    for (int row = top_ + 1, many; row <= bottom_; row += many) {
      many = height(row);
      try {
        read(Row(this, row, many));
      } catch (const SheetError& error) { report(error); }
    }
  }
  Row row(std::string_view key) const;  // the one with that key; must be there
  std::vector<Cell> headers() const;    // those that are not empty, from the left
  bool has(std::string_view header) const;
  void warn(const std::string& what) const;  // of the sheet as a whole

 private:
  friend class Books;
  friend class Cell;
  friend class Row;
  struct File;
  int column(std::string_view header) const;
  Cell cell(int row, int column) const;
  int height(int row) const;
  void report(const SheetError& error) const;
  Books* books_ = nullptr;
  const File* file_ = nullptr;
  int top_ = 0, bottom_ = 0, left_ = 0, right_ = 0;
  int end_ = 0;  // of the range, however few rows are filled
  bool merged_ = false;
};

// All books. `sheet("DB_Heroes")` is one of the game's table book, others are named "tournament/DB_Artifact".
class Books {
 public:
  Books();
  ~Books();
  const Sheet& sheet(std::string_view name, std::string_view range = wholeSheet, Merged merged = Merged::No);
  std::string byHand(std::string_view asset);  // JSON of an asset that has no sheet: data/books/hand/<asset>.json
  // Instead of the file of that name: for tests.
  void put(const std::string& name, std::string text);

  // The data check notes every error and goes on with the next row, and learns which names occur where.
  struct Mention {
    std::string kind, key, place;
  };
  struct Findings {
    std::vector<std::string> errors;
    std::vector<Mention> named, defined;
  };
  Findings* findings = nullptr;
  void findCutOff();  // rows that are filled, but lie below the range that is read

 private:
  const Sheet::File& file(const std::string& name);
  OrderedMap<std::string, std::unique_ptr<Sheet::File>> files_;
  std::deque<Sheet> sheets_;
};

}  // namespace Game
