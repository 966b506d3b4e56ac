/*
 * Cuts tab-separated text into rows of views into text_, so a cell is copied only when it holds a
 * backslash. Such a cell is rebuilt in unescaped_, a deque, whose strings stay in place as more
 * are added.
 */
#include "engine/basics/tab_file.h"

namespace engine {

TabFile::TabFile(std::string text) : text_(std::move(text)) {
  std::string_view rest = text_;
  if (rest.starts_with("\xef\xbb\xbf")) rest.remove_prefix(3);
  while (!rest.empty()) {
    std::size_t end = std::min(rest.find('\n'), rest.size());
    std::string_view line = rest.substr(0, end);
    rest.remove_prefix(std::min(end + 1, rest.size()));
    if (line.ends_with('\r')) line.remove_suffix(1);
    rows.push_back(split(line, '\t'));
    if (line.find('\\') == line.npos) continue;
    for (auto& cell : rows.back()) {
      if (cell.find('\\') == cell.npos) continue;
      std::string& plain = unescaped_.emplace_back();
      for (std::size_t i = 0; i < cell.size(); i++) {
        char c = cell[i];
        if (c == '\\' && i + 1 < cell.size()) {
          c = cell[++i];
          // Any other escaped character stands for itself; a lone backslash at the end of a cell
          // stays.
          c = c == 't' ? '\t' : c == 'n' ? '\n' : c;
        }
        plain += c;
      }
      cell = plain;
    }
  }
}

}  // namespace engine
