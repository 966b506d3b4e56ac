/*
 * Loads sheet files and hands out blocks of them as light views. Books keeps each file and each
 * Sheet; Rows and Cells only point into them, which lets an error name its place. Books::sheet
 * resolves the name, loads the file on first use, fits the range to the filled rows and checks the
 * headers. With findings set, warnings and the errors of single rows are collected there;
 * otherwise warnings are logged and errors thrown. findCutOff knows only the ranges asked for so
 * far, so it belongs after all reading.
 */
#include "game/tables/sheet.h"
#include "engine/basics/tab_file.h"
#include "game/core/string_extensions.h"
#include <algorithm>
#include <set>

namespace Game {

struct Sheet::File {
  std::string name;
  TabFile cells;
  File(std::string n, std::string text) : name(std::move(n)), cells(std::move(text)) {}
  std::string_view at(int row, int column) const { return cells.at(row, column); }
  // What a merged cell leaves below itself. A "^" that is meant as text is written "\\^".
  bool isCovered(int row, int column) const {
    auto cell = at(row, column);
    return cell == "^" && !cells.isEscaped(cell);
  }
};

namespace {
// "AB12" -> column 27, row 11.
bool readPlace(std::string_view text, int& row, int& column) {
  std::size_t letters = 0;
  column = 0;
  // Letters are digits from 1 to 26: AB gives 1, then 1 * 26 + 2 = 28, and the decrement below
  // makes that 27, counted from zero.
  while (letters < text.size() && text[letters] >= 'A' && text[letters] <= 'Z')
    column = column * 26 + text[letters++] - 'A' + 1;
  --column;
  if (!letters || !readNumber(text.substr(letters), row)) return false;
  --row;
  return true;
}
// The inverse of readPlace's letters. Taking 1 off before each division is what makes Z one
// letter: 27 becomes 28, yields B, then 1, which yields A in front.
std::string columnName(int column) {
  std::string name;
  for (++column; column > 0; column = (column - 1) / 26) name.insert(name.begin(), char('A' + (column - 1) % 26));
  return name;
}
}  // namespace

// ---- Cells.
std::string Cell::place() const {
  if (!sheet_) return "text";
  auto header = sheet_->file_->at(sheet_->top_, column_);
  return sheet_->file_->name + "!" + columnName(column_) + std::to_string(row_ + 1) + " \"" + std::string(header) + "\"";
}
void Cell::fail(const std::string& what) const { throw SheetError(place() + ": \"" + std::string(text) + "\" is " + what); }
// A cell of no sheet has no Books to collect its findings, so its warnings go to the log even
// during a data check.
void Cell::warn(const std::string& what) const {
  auto message = place() + ": \"" + std::string(text) + "\" is " + what;
  if (sheet_ && sheet_->books_->findings) sheet_->books_->findings->errors.push_back(message);
  else logWarning(message);
}
const Cell& Cell::among(std::initializer_list<std::string_view> words) const {
  if (std::find(words.begin(), words.end(), text) != words.end()) return *this;
  std::string all;
  for (auto word : words) all += (all.empty() ? "" : ", ") + std::string(word);
  warn("none of " + all);
  return *this;
}
void Cell::refuse(const Type& type) const {
  // The cases need no break, because fail does not return.
  switch (type.kind) {
    case Kind::Int:
    case Kind::Unsigned: fail("no whole number");
    case Kind::Float:
    case Kind::Double: fail("no number");
    default: fail("no " + std::string(type.name));
  }
}
float Cell::percent() const { return FromPercentageString(text); }
// Strips wrapping characters and blanks from both ends in any mix and number, so [ [Gem;50] ] also
// becomes Gem;50. The copy keeps its place in the sheet.
Cell Cell::bare(std::string_view wrapping) const {
  Cell cell = *this;
  auto goes = [&](char c) { return wrapping.find(c) != wrapping.npos || c == ' ' || c == '\t' || c == '\n'; };
  while (!cell.text.empty() && goes(cell.text.front())) cell.text.remove_prefix(1);
  while (!cell.text.empty() && goes(cell.text.back())) cell.text.remove_suffix(1);
  return cell;
}
Cell Cell::trimmed() const { return bare({}); }
Pieces Cell::split(char separator) const {
  Pieces pieces(*this);
  for (auto piece : engine::split(text, separator)) pieces.push_back(Cell(sheet_, row_, column_, piece));
  return pieces;
}
// Lets readers index parts without checking the count: asking for parts[3] of Hero;1 fails with
// the whole cell's text and "part 4 is missing".
const Cell& Pieces::operator[](std::size_t place) const {
  if (place >= size()) whole_.fail("too short: part " + std::to_string(place + 1) + " is missing");
  return std::vector<Cell>::operator[](place);
}
const Cell& Cell::names(std::string_view kind, std::string_view key) const {
  // Mentions are noted only during a data check; in the game this does nothing but return the cell
  // for chaining.
  if (auto* findings = sheet_ ? sheet_->books_->findings : nullptr) {
    findings->named.push_back({std::string(kind), std::string(key), place()});
    if (kind.starts_with("text with ")) findings->named.push_back({"text", std::string(key), place()});
  }
  return *this;
}
const Cell& Cell::defines(std::string_view kind, std::string_view key) const {
  if (auto* findings = sheet_ ? sheet_->books_->findings : nullptr)
    findings->defined.push_back({std::string(kind), std::string(key), place()});
  return *this;
}

// ---- Rows and sheets.
Cell Row::key() const { return sheet_->cell(row_, sheet_->left_); }
bool Row::isFirst() const { return row_ == sheet_->top_ + 1; }
Cell Row::operator[](std::string_view header) const { return sheet_->cell(row_, sheet_->column(header)); }
std::vector<Cell> Row::headers() const { return sheet_->headers(); }
std::vector<Cell> Row::merged(std::string_view header) const {
  int column = sheet_->column(header);
  std::vector<Cell> cells;
  for (int i = 0; i < rows_; i++) cells.push_back(sheet_->cell(row_ + i, column));
  return cells;
}
std::vector<Row> Row::lines() const {
  std::vector<Row> lines;
  for (int i = 0; i < rows_; i++) lines.push_back(Row(sheet_, row_ + i, 1));
  return lines;
}

// A covered cell reads as empty whether or not the sheet was opened as merged, so callers do not
// meet the "^" itself.
Cell Sheet::cell(int row, int column) const {
  return Cell(this, row, column, file_->isCovered(row, column) ? std::string_view() : file_->at(row, column));
}
int Sheet::column(std::string_view header) const {
  for (int column = left_; column <= right_; column++)
    if (file_->at(top_, column) == header) return column;
  throw SheetError(file_->name + ": there is no column \"" + std::string(header) + "\"");
}
bool Sheet::has(std::string_view header) const {
  for (int column = left_; column <= right_; column++)
    if (file_->at(top_, column) == header) return true;
  return false;
}
std::vector<Cell> Sheet::headers() const {
  std::vector<Cell> found;
  for (int column = left_; column <= right_; column++)
    if (auto one = cell(top_, column); !one.empty()) found.push_back(one);
  return found;
}
Row Sheet::row(std::string_view key) const {
  for (int row = top_ + 1; row <= bottom_; row++)
    if (cell(row, left_).text == key) return Row(this, row, height(row));
  throw SheetError(file_->name + ": there is no row \"" + std::string(key) + "\"");
}
// Counts the key's own row plus the covered rows right below it. It is 1 without Merged::Yes, and
// covered rows then come up as rows of their own with an empty key.
int Sheet::height(int row) const {
  int many = 1;
  while (merged_ && row + many <= bottom_ && file_->isCovered(row + many, left_)) ++many;
  return many;
}
void Sheet::warn(const std::string& what) const {
  if (books_->findings) books_->findings->errors.push_back(file_->name + ": " + what);
  else logWarning(file_->name + ": " + what);
}
// Called from the catch in Sheet::each: rethrowing ends the reading, while noting the error lets
// the loop go on to the next row.
void Sheet::report(const SheetError& error) const {
  if (!books_->findings) throw error;
  books_->findings->errors.push_back(error.what());
}

// ---- Books.
Books::Books() = default;
// Defined here because destroying files_ needs the full Sheet::File, which the header only
// declares.
Books::~Books() = default;

// Takes the full name, such as game/DB_Heroes, as sheet() resolves it. Call it before that sheet
// is opened: an earlier Sheet would still point to the File destroyed here.
void Books::put(const std::string& name, std::string text) {
  files_[name] = std::make_unique<Sheet::File>(name, std::move(text));
}
const Sheet::File& Books::file(const std::string& name) {
  if (!files_.contains(name)) {
    std::string text;
    if (!readFile(dataPath("books/" + name + ".tsv"), text)) throw SheetError(name + ": there is no such sheet");
    put(name, std::move(text));
  }
  return **files_.find(name);
}
const Sheet& Books::sheet(std::string_view name, std::string_view range, Merged merged) {
  auto& file = this->file(name.find('/') == name.npos ? "game/" + std::string(name) : std::string(name));
  Sheet sheet;
  sheet.books_ = this;
  sheet.file_ = &file;
  sheet.merged_ = merged == Merged::Yes;
  // Without a colon this lands on the last character, leaving the second place empty and so
  // refused. With npos, colon + 1 would wrap to 0 and A1 would pass as a range.
  auto colon = std::min(range.find(':'), range.size() - 1);
  if (!readPlace(range.substr(0, colon), sheet.top_, sheet.left_) ||
      !readPlace(range.substr(colon + 1), sheet.bottom_, sheet.right_))
    fail("\"" + std::string(range) + "\" is no range of cells");
  // Looks at the raw text, so a row holding only "^" is not blank and the last merged block keeps
  // its full height.
  auto isBlank = [&](int row) {
    for (int column = sheet.left_; column <= sheet.right_; column++)
      if (!file.at(row, column).empty()) return false;
    return true;
  };
  // Kept before trimming for findCutOff: A1:Z1000 on a file of 40 filled rows has bottom_ 39 but
  // end_ 999.
  sheet.end_ = sheet.bottom_;
  sheet.bottom_ = std::min(sheet.bottom_, int(file.cells.rows.size()) - 1);
  while (sheet.bottom_ > sheet.top_ && isBlank(sheet.bottom_)) --sheet.bottom_;
  auto headers = sheet.headers();
  for (std::size_t i = 0; i < headers.size(); i++)
    for (std::size_t j = 0; j < i; j++)
      if (headers[i].text == headers[j].text) headers[i].fail("a header twice");
  // A deque does not move its elements when it grows at the end, so the Sheet pointers in rows and
  // cells stay valid.
  return sheets_.emplace_back(sheet);
}
void Books::findCutOff() {
  std::set<std::string> told;
  for (auto& sheet : sheets_)
    for (int row = sheet.end_ + 1; row < int(sheet.file_->cells.rows.size()); row++) {
      auto key = sheet.cell(row, sheet.left_);
      // Another block of the same file may cover the row: with A1:F20 and A21:F40 opened, rows 21
      // to 40 are no finding for the first.
      bool isRead = std::any_of(sheets_.begin(), sheets_.end(), [&](const Sheet& other) {
        return other.file_ == sheet.file_ && row >= other.top_ && row <= other.end_ && sheet.left_ >= other.left_ &&
               sheet.left_ <= other.right_;
      });
      if (!key.empty() && !isRead && told.insert(key.place()).second)
        key.warn("below the range that PullDatabase reads of this sheet, and never seen: widen it there");
    }
}
std::string Books::byHand(std::string_view asset) {
  std::string text, name = "hand/" + std::string(asset);
  if (!readFile(dataPath("books/" + name + ".json"), text)) throw SheetError(name + ": there is no such file");
  return text;
}

}  // namespace Game
