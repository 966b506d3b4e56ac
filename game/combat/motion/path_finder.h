#pragma once
// The grid over the field: which cells can be walked on, and ways between them. One stands in each battle scene; ask
// pathfinder() for it, which is null where there is none. Cells are counted from the lower left.
//   while (tries-- > 0 && !pathfinder()->inBounds(point)) point = ...;
//   if (auto place = pathfinder()->findNode(15, 4)) node().setWorldPosition(*place);
#include "game/combat/motion/move_component.h"

namespace Game::Combat {

struct CellBlock {  // "0-20,3" = columns 0 to 20 of row 3
  int left = 0, right = 0, low = 0, high = 0;
  static bool read(std::string_view text, CellBlock& out);
};

class Pathfinder2D : public Component {
 public:
  PROPS(Pathfinder2D, Component)
  PROP(Ref<Node>, _startTransform);  // the lower left corner
  PROP(Ref<Node>, _endTransform);    // the upper right one
  PROP(float, Tilesize) = 1;
  PROP(int, HeuristicAggression) = 0;
  PROP(Vec2, MapOffsetPosition);
  PROP(bool, MoveDiagonal) = true;
  PROP(std::vector<CellBlock>, blocked);

  // The middle of a cell, if it can be walked on.
  std::optional<Vec2> findNode(int x, int y);
  std::optional<Vec2> findNodeRandom(int minX, int minY);  // one try; the four last columns and the last row are left out
  std::optional<Vec2> findNodeFixStuck();                  // in the middle of the field
  bool inBounds(Vec2 point);                               // does it lie on a cell that can be walked on?
  void setWalkable(Vec2 point, bool on);
  // From point to point over the cells between; empty when there is no way.
  void findPath(Vec2 from, Vec2 to, std::vector<Vec2>& way);
  int width() { return build(), width_; }
  int height() { return build(), height_; }

  void enabled() override;
  void disabled() override;

 private:
  struct Cell {
    bool isWalkable = true;
    std::uint32_t openIn = 0, closedIn = 0;  // the search in which it was
    int parent = -1, f = 0, h = 0, g = 0, place = -1;
  };
  void build();  // when first asked
  int cellOf(int x, int y) const { return x >= 0 && y >= 0 && x < width_ && y < height_ ? y * width_ + x : -1; }
  bool isWalkable(int cell) const { return cell >= 0 && cells_[std::size_t(cell)].isWalkable; }
  Vec2 middleOf(int cell) const;
  int columnOf(Vec2 point) const { return int(std::floor((point.x - start_.x) / Tilesize)); }
  int rowOf(Vec2 point) const { return int(std::floor((point.y - start_.y) / Tilesize)); }
  int near(Vec2 point) const;
  int substitute(Vec2 point) const;
  int guess(int x, int y, int toX, int toY) const;
  bool search(int from, int to);
  void push(int cell);
  void rise(int cell);
  int pop();
  std::vector<Cell> cells_;
  std::vector<int> heap_;
  int width_ = -1, height_ = 0;
  std::uint32_t search_ = 0;
  Vec2 start_;
};
Pathfinder2D* pathfinder();

// An entity that roams says where: another place each time, none when it has drawn only such as cannot be walked on.
struct Roamer {
  virtual ~Roamer() = default;
  virtual std::optional<Vec2> randomPlace() = 0;
};

class Pathfinding2D : public Component, public Roaming {  // the way of one entity
 public:
  PROPS(Pathfinding2D, Component)
  void findPath(Vec2 from, Vec2 to);
  void chooseWay(Actor& actor) override;
  std::optional<Vec2> nextPoint() override;
  void passPoint() override { ++passed_; }
  void forgetWay() override;

 private:
  std::vector<Vec2> path_;
  std::size_t passed_ = 0;
};

}  // namespace Game::Combat
