#pragma once
// Tab-separated text, as the sheets and texts of data/ are kept: line n is row n, trailing empty cells may be left out,
// and \t, \n and \\ stand for a tab, a line end and a backslash inside a cell.
#include "engine/basics/base.h"
#include <deque>

namespace engine {

class TabFile {
 public:
  TabFile() = default;
  explicit TabFile(std::string text);
  TabFile(const TabFile&) = delete;  // cells point into it
  TabFile& operator=(const TabFile&) = delete;

  std::vector<std::vector<std::string_view>> rows;
  std::string_view at(int row, int column) const {  // empty beyond the end
    if (std::size_t(row) >= rows.size() || std::size_t(column) >= rows[std::size_t(row)].size()) return {};
    return rows[std::size_t(row)][std::size_t(column)];
  }
  bool isEscaped(std::string_view cell) const {
    return std::less<>()(cell.data(), text_.data()) || cell.data() > text_.data() + text_.size();
  }

 private:
  std::string text_;
  std::deque<std::string> unescaped_;
};

}  // namespace engine
