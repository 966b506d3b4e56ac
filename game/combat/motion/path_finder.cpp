/*
 * Lays a grid of cells over the field and finds ways across it with an A* search. The grid is
 * built at the first question and then kept; findPath picks a start and an end cell, search()
 * leaves a chain of parents in the cells, and the chain is read backwards into points.
 * Pathfinding2D holds one entity's way and the count of points it has passed, and asks the grid
 * that is enabled at the moment.
 */
#include "game/combat/motion/path_finder.h"
#include "engine/globals/random.h"
#include "engine/tree/runtime.h"
#include <algorithm>

namespace Game::Combat {
REGISTER(Pathfinder2D)
REGISTER(Pathfinding2D)

namespace {
struct CurrentPathfinder {
  Ref<Pathfinder2D> grid;
};
}  // namespace
Pathfinder2D* pathfinder() { return Runtime::current().state<CurrentPathfinder>().grid; }
void Pathfinder2D::enabled() { Runtime::current().state<CurrentPathfinder>().grid = this; }
void Pathfinder2D::disabled() {
  // Another grid may have been enabled in the meantime; that one must stay.
  auto& current = Runtime::current().state<CurrentPathfinder>().grid;
  if (current == this) current = nullptr;
}

static bool readSpan(std::string_view text, int& from, int& to) {
  auto ends = split(text, '-');
  // A single number has the same piece in front and at the back, so "3" gives 3 to 3.
  return ends.size() <= 2 && readNumber(ends.front(), from) && readNumber(ends.back(), to) && from <= to;
}
bool CellBlock::read(std::string_view text, CellBlock& out) {
  auto parts = split(text, ',');
  CellBlock block;
  if (parts.size() != 2 || !readSpan(parts[0], block.left, block.right) || !readSpan(parts[1], block.low, block.high))
    return false;
  // Written only when both spans could be read; a bad text leaves out as it was.
  out = block;
  return true;
}

void Pathfinder2D::build() {
  // Width is -1 until the grid is built. Later changes to the corners, the tile size or the blocks
  // have no effect.
  if (width_ >= 0) return;
  if (Tilesize <= 0) Tilesize = 1;
  start_ = _startTransform->worldPosition();
  Vec2 end = _endTransform->worldPosition() + Vec2{MapOffsetPosition.x, 0};
  constexpr float slack = 1e-3f;  // 4.8 / 0.6 is 8 columns, whatever the last digit says
  width_ = std::max(int((end.x - start_.x) / Tilesize + slack), 0);
  height_ = std::max(int((end.y - start_.y) / Tilesize + slack), 0);
  cells_.assign(std::size_t(width_) * std::size_t(height_), {});
  // A cell is in the heap at most once in a search, so this room is enough.
  heap_.reserve(cells_.size());
  for (auto& block : blocked)
    for (int y = block.low; y <= block.high; y++)
      for (int x = block.left; x <= block.right; x++)
        if (int cell = cellOf(x, y); cell >= 0) cells_[std::size_t(cell)].isWalkable = false;
}
Vec2 Pathfinder2D::middleOf(int cell) const {
  // In a grid 20 wide, cell 23 is column 3 of row 1, and its middle lies 3.5 and 1.5 tiles from
  // the corner.
  return start_ + Vec2{float(cell % width_) + 0.5f, float(cell / width_) + 0.5f} * Tilesize;
}
std::optional<Vec2> Pathfinder2D::findNode(int x, int y) {
  build();
  int cell = cellOf(x, y);
  return isWalkable(cell) ? std::optional(middleOf(cell)) : std::nullopt;
}
std::optional<Vec2> Pathfinder2D::findNodeRandom(int minX, int minY) {
  build();
  // Keeps the ranges below from being empty: with a width of 20, minX may be 15 at most.
  if (minX >= width_ - 4 || minY >= height_ - 1) return {};
  int x = random().range(minX, width_ - 4), y = random().range(minY, height_ - 1);
  return findNode(x, y);
}
std::optional<Vec2> Pathfinder2D::findNodeFixStuck() {
  build();
  return findNode(width_ / 2, height_ / 2);
}
bool Pathfinder2D::inBounds(Vec2 point) {
  build();
  return isWalkable(cellOf(columnOf(point), rowOf(point)));
}
void Pathfinder2D::setWalkable(Vec2 point, bool on) {
  build();
  // A point off the grid is ignored. Ways already handed out do not change.
  if (int cell = cellOf(columnOf(point), rowOf(point)); cell >= 0) cells_[std::size_t(cell)].isWalkable = on;
}

// ---- Ways.
int Pathfinder2D::guess(int x, int y, int toX, int toY) const {
  // Counted in the same units as the costs, 10 for a straight step. A diagonal neighbour is
  // guessed at 20 though it costs 14, so the search hurries to the goal and its way need not be
  // the shortest. A higher HeuristicAggression strengthens this.
  return 10 * (1 + std::max(HeuristicAggression, 0)) * (std::abs(x - toX) + std::abs(y - toY));
}
int Pathfinder2D::near(Vec2 point) const {  // its own cell, else the first one around it
  int column = columnOf(point), row = rowOf(point), own = cellOf(column, row);
  // A point off the grid gets -1 at once, without a look at its neighbours.
  if (own < 0 || isWalkable(own)) return own;
  for (int y = row - 1; y <= row + 1; y++)
    for (int x = column - 1; x <= column + 1; x++)
      if (int cell = cellOf(x, y); isWalkable(cell)) return cell;
  return -1;
}
int Pathfinder2D::substitute(Vec2 point) const {  // in wider and wider rings around it, up to 10 units away
  int column = columnOf(point), row = rowOf(point), best = -1;
  // Stops after the first ring that has a walkable cell. With tiles of 1 unit it tries rings 1 to
  // 10.
  for (int ring = 1; best < 0 && float(ring - 1) < 10 / Tilesize; ring++)
    for (int y = row - ring; y <= row + ring; y++)
      for (int x = column - ring; x <= column + ring; x++) {
        // Only the rim of the square; the cells inside belonged to smaller rings.
        if (std::max(std::abs(x - column), std::abs(y - row)) != ring) continue;
        int cell = cellOf(x, y);
        if (isWalkable(cell) && (best < 0 || guess(x, y, column, row) < guess(best % width_, best / width_, column, row)))
          best = cell;
      }
  return best;
}

// The open cells lie in a heap, the most promising one first.
void Pathfinder2D::push(int cell) {
  // Each cell knows its place in the heap, so rise() can start from it without searching. Whoever
  // moves a cell must keep that number right.
  cells_[std::size_t(cell)].place = int(heap_.size());
  heap_.push_back(cell);
  rise(cell);
}
// Moves a cell up while the one above has a larger f; place 4 has place 1 above it. Equal ones
// stay.
void Pathfinder2D::rise(int cell) {
  Cell& own = cells_[std::size_t(cell)];
  while (own.place > 0) {
    int above = heap_[std::size_t((own.place - 1) / 2)];
    Cell& other = cells_[std::size_t(above)];
    if (other.f <= own.f) break;
    std::swap(heap_[std::size_t(own.place)], heap_[std::size_t(other.place)]);
    std::swap(own.place, other.place);
  }
}
// Takes the first cell and lets the gap sink along the smaller child until the last cell fits into
// it. The heap must not be empty.
int Pathfinder2D::pop() {
  int first = heap_.front(), last = heap_.back();
  heap_.pop_back();
  if (heap_.empty()) return first;
  auto f = [this](std::size_t place) { return cells_[std::size_t(heap_[place])].f; };
  std::size_t at = 0;
  int own = cells_[std::size_t(last)].f;
  for (std::size_t below; (below = 2 * at + 1) < heap_.size(); at = below) {
    if (below + 1 < heap_.size() && f(below + 1) < f(below)) ++below;
    if (f(below) >= own) break;
    heap_[at] = heap_[below];
    cells_[std::size_t(heap_[at])].place = int(at);
  }
  heap_[at] = last;
  cells_[std::size_t(last)].place = int(at);
  return first;
}

bool Pathfinder2D::search(int from, int to) {
  // A new number makes the marks of earlier searches void, so the cells need not be cleared.
  ++search_;
  heap_.clear();
  int toX = to % width_, toY = to / width_;
  Cell& start = cells_[std::size_t(from)];
  start.openIn = search_;
  start.parent = -1;
  start.f = start.g = start.h = 0;
  push(from);
  while (!heap_.empty()) {
    int current = pop();
    Cell& now = cells_[std::size_t(current)];
    now.closedIn = search_;
    // Tested when the cell is taken out, not when it is first seen, so a cheaper way to the goal
    // can still replace its parent.
    if (current == to) return true;
    int column = current % width_, row = current / width_;
    for (int y = row - 1; y <= row + 1; y++)
      for (int x = column - 1; x <= column + 1; x++) {
        bool isDiagonal = x != column && y != row;
        int cell = cellOf(x, y);
        if (cell == current || !isWalkable(cell) || (isDiagonal && !MoveDiagonal)) continue;
        Cell& next = cells_[std::size_t(cell)];
        if (next.closedIn == search_) continue;
        int cost = now.g + (isDiagonal ? 14 : 10);
        bool isOpen = next.openIn == search_;
        // An open cell changes its parent only for a lower cost: reached for 24 before, it takes
        // 20 but not 24.
        if (isOpen && cost >= next.g) continue;
        // Depends on the cell and the goal alone, so once in a search is enough.
        if (!isOpen) next.h = guess(x, y, toX, toY);
        next.openIn = search_;
        next.parent = current;
        next.g = cost;
        next.f = cost + next.h;
        // A cell already open has only become cheaper, so it can only move up.
        isOpen ? rise(cell) : push(cell);
      }
  }
  return false;
}

void Pathfinder2D::findPath(Vec2 from, Vec2 to, std::vector<Vec2>& way) {
  build();
  way.clear();
  int start = near(from), end = near(to);
  // True when the goal's cell or a direct neighbour can be walked on: then the way ends on the
  // exact point. With a substitute it ends in the middle of that cell.
  bool isDirect = end >= 0;
  if (start >= 0 && !isDirect) end = substitute(to);
  if (start < 0 || end < 0) return;
  if (!search(start, end)) return logOnce(LogLevel::Error, "Empty Openlist, closedList");
  // Runs from the end back to the start and leaves out the start cell, whose place the exact point
  // takes. If both are the same cell, the way is just from and to.
  for (int cell = end; cell != start; cell = cells_[std::size_t(cell)].parent) way.push_back(middleOf(cell));
  way.push_back(from);
  std::reverse(way.begin(), way.end());
  if (!isDirect) return;
  way.push_back(to);
  std::size_t n = way.size();  // no step back at the end
  // With points at 1.5 and 2.5 and the goal at 2.1, the goal is nearer to 1.5 than the last middle
  // is, so 2.5 is dropped.
  if (n >= 3 && distance(to, way[n - 3]) < distance(way[n - 3], way[n - 2])) way.erase(way.end() - 2);
}

// ---- Of one entity.
void Pathfinding2D::findPath(Vec2 from, Vec2 to) {
  // Cleared first, so without a grid the way is empty and nextPoint() gives none.
  forgetWay();
  if (auto* grid = pathfinder()) grid->findPath(from, to, path_);
}
void Pathfinding2D::forgetWay() {
  path_.clear();
  passed_ = 0;
}
std::optional<Vec2> Pathfinding2D::nextPoint() {
  return passed_ < path_.size() ? std::optional(path_[passed_]) : std::nullopt;
}
void Pathfinding2D::chooseWay(Actor& actor) {
  forgetWay();
  auto* grid = pathfinder();
  auto* roamer = dynamic_cast<Roamer*>(&actor);
  if (!grid || !roamer) return;
  std::optional<Vec2> end = roamer->randomPlace(), middle = grid->findNodeFixStuck(), start = actor.position();
  // Whoever stands where nobody can walk begins from the middle of the field. If that is blocked
  // too, no way is chosen.
  if (!grid->inBounds(*start)) start = middle;
  if (!end) end = middle;
  if (start && end) findPath(*start, *end);
}

}  // namespace Game::Combat
