/*
 * Parses comma-separated text into a rectangular grid and builds level and experience lists from
 * it. Both readers go through SplitCsvGrid and rely on its padding, then look entries up by
 * scanning their lists. Empty cells keep the entry's default value; unreadable numbers fail.
 */
#include "game/tables/spare/csv_reader.h"
#include <algorithm>

namespace Game {

namespace {
std::vector<std::string> csvFields(std::string_view line) {
  std::vector<std::string> fields;
  std::size_t at = 0;
  do {
    std::string field;
    if (at < line.size() && line[at] == '"') {
      for (++at; at < line.size(); at++) {
        if (line[at] != '"') field += line[at];
        else if (at + 1 < line.size() && line[at + 1] == '"') field += line[at++];
        else break;
      }
      // Anything between the closing quote and the next comma is dropped. The loop condition then
      // steps over the comma, so a trailing comma yields one more empty field.
      at = std::min(line.find(',', at), line.size());
    } else {
      std::size_t end = std::min(line.find(',', at), line.size());
      field = replaceAll(std::string(line.substr(at, end - at)), "\"\"", "\"");
      at = end;
    }
    fields.push_back(std::move(field));
  } while (at++ < line.size());
  return fields;
}
// An empty cell leaves the value alone; one that does not parse fails.
template <class T> void readCsv(const std::string& cell, T& out) {
  if (!cell.empty() && !readNumber(trim(cell), out)) fail("\"" + cell + "\" is no number");
}
}  // namespace

std::vector<std::vector<std::string>> CSVReader::SplitCsvGrid(const std::string& data, bool isFilePath) {
  std::string text = data;
  if (isFilePath && !readFile(dataPath("books/hand/" + data + ".csv"), text)) fail("there is no file " + data);
  std::vector<std::vector<std::string>> grid;
  std::size_t width = 0;
  for (auto line : split(text, '\n')) {
    if (line.ends_with('\r')) line.remove_suffix(1);
    width = std::max(width, grid.emplace_back(csvFields(line)).size());
  }
  // Adds one empty row, and below one empty column, to the grid; the readers stop at y + 1 <
  // grid.size() to leave that row out.
  grid.emplace_back();
  for (auto& line : grid) line.resize(width + 1);
  return grid;
}

void LevelDataReader::ParseData() {
  auto grid = CSVReader::SplitCsvGrid(dataPath, true);
  // Row 0 holds headers and is skipped. Entries are appended, so a second call would double
  // LevelList.
  for (std::size_t y = 1; y + 1 < grid.size(); y++) {
    auto& line = grid[y];
    line.resize(std::max<std::size_t>(line.size(), 7));
    LevelData entry;
    readCsv(line[0], entry.Uid);
    readCsv(line[1], entry.Id);
    readCsv(line[4], entry.Time);
    readCsv(line[5], entry.Line);
    readCsv(line[6], entry.Distance);
    LevelList.push_back(entry);
  }
}
// An entry with Id 1 starts a level, which runs up to the next start. With starts at Uid 1, 9 and
// 15, level 2 holds Uids 9 to 14, and the last start only closes level 2.
std::vector<LevelData> LevelDataReader::GetLevel(int levelId) const {
  std::vector<int> starts;
  for (auto& entry : LevelList)
    if (entry.Id == 1) starts.push_back(entry.Uid);
  if (levelId < 1 || std::size_t(levelId) >= starts.size()) fail("there is no level " + std::to_string(levelId));
  std::vector<LevelData> level;
  for (auto& entry : LevelList)
    if (entry.Uid >= starts[std::size_t(levelId) - 1] && entry.Uid < starts[std::size_t(levelId)]) level.push_back(entry);
  return level;
}

ExpDataReader::ExpDataReader(const std::string& path) {
  auto grid = CSVReader::SplitCsvGrid(path, true);
  // Unlike the level data, the first row is already an entry here.
  for (std::size_t y = 0; y + 1 < grid.size(); y++) {
    ExpData entry;
    readCsv(grid[y][0], entry.Level);
    readCsv(grid[y][1], entry.Exp);
    ExpList.push_back(entry);
  }
}
// The pointer leads into ExpList and holds only while that list is unchanged; null means no such
// level.
const ExpData* ExpDataReader::GetExp(int levelId) const {
  for (auto& entry : ExpList)
    if (entry.Level == levelId) return &entry;
  return nullptr;
}

}  // namespace Game
