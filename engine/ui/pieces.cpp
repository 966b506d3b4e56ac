/*
 * Loads the table of pieces once, at its first use, finds pieces in it by name and draws them
 * around a widget's rectangle. lookUp does the search for both pieceExists and findPiece; the
 * latter answers with an empty piece if there is none, so callers always get one that they can
 * hand to drawPiece.
 */
#include "engine/ui/pieces.h"
#include <algorithm>
#include <unordered_map>

namespace engine {

namespace {
struct PieceEntry {
  std::array<float, 2> size{};
  std::vector<float> margin;
  std::array<float, 4> outset{};
};
struct DimmerEntry {
  std::string colour = "#000000";
  float opacity = 0.6f;
};
struct UiFile {
  std::map<std::string, PieceEntry> pieces;
  DimmerEntry dimmer;
};
struct Pieces {
  std::unordered_map<std::string, Piece, TextHash, std::equal_to<>> byName;
  Color dimmer;
  Piece none;
};
const Pieces& allPieces() {
  static const Pieces pieces = [] {
    std::string text;
    if (!readFile(dataPath("art/ui/ui.json"), text)) fail("art/ui/ui.json is missing");
    auto file = fromJson<UiFile>(text);
    Pieces made;
    for (auto& [name, entry] : file.pieces) {
      Piece& piece = made.byName[name];
      piece.sprite = Sprite::find("ui/" + name);
      piece.size = {entry.size[0], entry.size[1]};
      // Exactly four margins make a piece that keeps its edges; with any other number the whole
      // picture is stretched.
      piece.stretches = entry.margin.size() == 4;
      if (piece.stretches) std::copy(entry.margin.begin(), entry.margin.end(), piece.margin);
      piece.outset = {entry.outset[0], entry.outset[1], entry.outset[2], entry.outset[3]};
    }
    Color::read(file.dimmer.colour, made.dimmer);
    made.dimmer.a = file.dimmer.opacity;
    return made;
  }();
  return pieces;
}
const Piece* lookUp(std::string_view name, std::string_view suffix, float width) {
  auto& all = allPieces().byName;
  auto it = all.find(name);
  // The plain name wins even when a suffix was asked for.
  if (it != all.end()) return &it->second;
  static std::string full;  // no allocation for each button in each frame
  full = name;
  // Without a suffix "_up" is tried, so "button_green" alone can find "button_green_up".
  full += suffix.empty() ? std::string_view("_up") : suffix;
  if (it = all.find(full); it != all.end()) return &it->second;
  const Piece* best = nullptr;
  float bestError = 0;
  for (auto& [key, piece] : all) {
    int made = 0;
    // What remains are keys made of the name, an underscore and a number, which is taken as a
    // width. For "ribbon_red" at 320, "ribbon_red_400" is off by 80 and wins against
    // "ribbon_red_200", which is off by 120.
    if (key.size() <= name.size() + 1 || key.compare(0, name.size(), name) != 0 || key[name.size()] != '_') continue;
    if (!readNumber(std::string_view(key).substr(name.size() + 1), made)) continue;
    float error = std::abs(float(made) - width);
    if (!best || error < bestError) best = &piece, bestError = error;
  }
  return best;
}
}  // namespace

bool pieceExists(std::string_view name) { return lookUp(name, {}, 0) != nullptr; }
const Piece& findPiece(std::string_view name, std::string_view suffix, float width) {
  if (const Piece* found = lookUp(name, suffix, width)) return *found;
  // Widgets ask in each frame, so the message is written only once. An empty name is no error.
  if (!name.empty()) logOnce(LogLevel::Error, "no piece \"" + std::string(name) + "\" in art/ui/ui.json");
  return allPieces().none;
}
Color dimmerColor() { return allPieces().dimmer; }

void drawPiece(Painter& painter, const Piece& piece, const Rect& widget, const Paint& paint) {
  if (!piece.sprite) return;
  const Edges& o = piece.outset;
  // The widget's rectangle grows by the outset: 100 wide with 5 at the left and 8 at the right is
  // drawn 113 wide, beginning 5 further left. plainSize() takes the same amounts off.
  Rect to{widget.x - o.left, widget.y - o.top, widget.w + o.left + o.right, widget.h + o.top + o.bottom};
  if (to.w <= 0 || to.h <= 0) return;
  if (piece.stretches) painter.nineSlice(piece.sprite, to, piece.margin, paint);
  else painter.sprite(piece.sprite, to, paint);
}

}  // namespace engine
