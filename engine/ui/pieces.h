#pragma once
// The pictures that widgets are made of, from data/art/ui/ui.json.
#include "engine/ui/ui.h"

namespace engine {

struct Piece {
  Sprite sprite;
  Vec2 size;
  bool stretches = true;  // false: the whole picture is stretched, without keeping its edges
  float margin[4] = {};   // left, top, right, bottom
  Edges outset;           // how far ink and shadow reach beyond the widget's rectangle
  Vec2 plainSize() const { return {size.x - outset.left - outset.right, size.y - outset.top - outset.bottom}; }
};
bool pieceExists(std::string_view name);
// "button_green" finds "button_green_down" with that suffix, if there is one; "ribbon_red" the one of the nearest width.
const Piece& findPiece(std::string_view name, std::string_view suffix = {}, float width = 0);
void drawPiece(Painter& painter, const Piece& piece, const Rect& widget, const Paint& paint = {});
Color dimmerColor();

}  // namespace engine
