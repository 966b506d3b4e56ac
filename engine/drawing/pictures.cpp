/*
 * Gives pictures a place in shared layers of 2048 by 2048 texels and makes their pixels later. A
 * request reserves a block through Skyline at once and queues it in new_, so its Patch can be
 * painted with before any pixel exists. bring() then makes the queued pixels on several cores and
 * hands them to the upload callback one after the other. Shown marks the squares of the layers
 * that a frame uses, which tells bring() what can wait and isLittered() how much lies idle. drop()
 * voids all Patches handed out before.
 */
#include "engine/drawing/pictures.h"
#include "engine/basics/cores.h"
#include <cmath>

namespace engine {

// Tries the left end of each step and takes the smallest y, the leftmost on a tie. In an empty
// layer 100 by 50 goes to 0, 0 and leaves the steps {0, 50, 100} and {100, 0, 1948}, so the next
// one of that size goes to 100, 0.
std::optional<Patch> Skyline::add(int width, int height) {
  // The far edges stay free: a corner there would be texel 2048, which a vertex cannot say.
  int bestY = textureSide - height;
  std::size_t best = steps_.size();
  // The steps are sorted by x and cover the whole width without gaps, so after the first one too
  // far right no other can fit.
  for (std::size_t i = 0; i < steps_.size() && steps_[i].x + width < textureSide; i++) {
    int y = 0;
    for (std::size_t j = i; j < steps_.size() && steps_[j].x < steps_[i].x + width; j++) y = std::max(y, steps_[j].y);
    // Strictly less, so bestY's starting value is itself out of reach: a height of 48 allows y up
    // to 1999.
    if (y < bestY) bestY = y, best = i;
  }
  if (best == steps_.size()) return {};
  int x = steps_[best].x, end = x + width;
  auto after = best;
  while (after < steps_.size() && steps_[after].x + steps_[after].width <= end) ++after;
  // Steps wholly under the new rectangle go; one that reaches beyond it loses only its left part,
  // which keeps the row free of gaps.
  if (after < steps_.size() && steps_[after].x < end) {
    steps_[after].width -= end - steps_[after].x;
    steps_[after].x = end;
  }
  steps_.erase(steps_.begin() + std::ptrdiff_t(best), steps_.begin() + std::ptrdiff_t(after));
  steps_.insert(steps_.begin() + std::ptrdiff_t(best), Step{x, bestY + height, width});
  return Patch{std::uint16_t(x), std::uint16_t(bestY), std::uint16_t(width), std::uint16_t(height)};
}

// Gaps buried under a step count as filled, because add() can never use them again.
float Skyline::filled() const {
  float sum = 0;
  for (const Step& step : steps_) sum += float(step.y * step.width) / (textureSide * textureSide);
  return sum;
}

Patch Pictures::reserve(int width, int height) {
  // This also makes the loop below end: a fresh layer has room for whatever passes.
  if (width >= textureSide || height >= textureSide)
    fail("a picture of " + std::to_string(width) + " by " + std::to_string(height) + " pixels is too large");
  for (std::size_t layer = 0;; layer++) {
    if (layer == layers_.size()) layers_.emplace_back();
    if (auto patch = layers_[layer].add(width, height)) {
      patch->layer = std::uint8_t(layer);
      return *patch;
    }
  }
}

static Patch inside(const Patch& block, int border, int width, int height) {
  return {std::uint16_t(block.x + border), std::uint16_t(block.y + border), std::uint16_t(width), std::uint16_t(height),
          block.layer};
}

void Pictures::load(const Sprite::Cell& cell, bool large) {
  cell.isLarge = large;
  // Noted before the early return, so that an empty cell is not loaded again at each call.
  cell.loaded = generation_;
  cell.patch = {};
  if (cell.baked.boxWidth == 0) return;
  Block size = blockOf(cell, large);
  Patch block = reserve(size.width, size.height);
  int smaller = large ? 1 : 2;
  cell.patch = inside(block, size.border, cell.baked.boxWidth / smaller, cell.baked.boxHeight / smaller);
  cell.patch.isSolid = cell.solid == cell.box;
  // The queue holds a pointer, so the cell has to live until bring() or drop() has removed the
  // entry.
  new_.push_back({block, &cell, large, {}});
}

// All levels of its block.
static void drawShape(const Patch& block, int width, int height, const Pictures::Shape& shape, const Look& look, char* out) {
  // Rows are rounded up to four bytes: a width of 5 takes 8.
  int bytesARow = (width + 3) / 4 * 4;
  std::vector<std::uint8_t> covered(std::size_t(bytesARow * height));
  shape(covered.data(), bytesARow);
  auto* level = reinterpret_cast<std::uint8_t*>(out);
  for (int y = 0; y < block.height; y++) {
    // Outside the shape its nearest edge pixel is repeated, which fills the border of the block.
    const std::uint8_t* row = &covered[std::size_t(std::clamp(y - baked::border, 0, height - 1) * bytesARow)];
    for (int x = 0; x < block.width; x++)
      std::memset(level + (y * block.width + x) * 4, row[std::clamp(x - baked::border, 0, width - 1)], 4);
  }
  for (int wide = block.width, high = block.height, i = 1; i < baked::levels; i++) {
    auto* next = level + wide * high * 4;
    for (int y = 0; y < high / 2; y++)
      for (int x = 0; x < wide / 2; x++) {
        auto* from = level + (2 * y * wide + 2 * x) * 4;
        // Rounded average of four pixels: 255, 255, 0 and 0 give 128. One byte stands for all four
        // channels, which holds only while the shape is white; so the colour comes after the last
        // level.
        std::memset(next + (y * (wide / 2) + x) * 4, (from[0] + from[4] + from[wide * 4] + from[wide * 4 + 4] + 2) / 4, 4);
      }
    level = next, wide /= 2, high /= 2;
  }
  const std::uint8_t parts[] = {look.b, look.g, look.r, look.a};
  if ((look.r & look.g & look.b & look.a) != 255)
    for (std::size_t i = 0; i < bytesOf(block); i++) out[i] = char((std::uint8_t(out[i]) * parts[i % 4] + 127) / 255);
}
Patch Pictures::addShape(int width, int height, Shape shape, const Look& look) {
  if (width <= 0 || height <= 0) return {};
  Patch block = reserve(baked::blockSide(width), baked::blockSide(height));
  // Everything is captured by value, since the drawing happens long after this call has returned.
  new_.push_back({block, nullptr, false,
                  [=, shape = std::move(shape)](char* out) { drawShape(block, width, height, shape, look, out); }});
  return inside(block, baked::border, width, height);
}

const Patch& Pictures::plain(const Look& colour) {
  // Later insertions do not move the entries of an unordered_map, so the returned reference holds
  // until drop().
  auto [found, isNew] = plain_.try_emplace(std::uint32_t(colour.r << 16 | colour.g << 8 | colour.b));
  if (isNew) found->second = addShape(4, 4, [](std::uint8_t* covered, int) { std::memset(covered, 255, 16); }, colour);
  return found->second;
}

const Patch& Pictures::disc() {
  constexpr int wide = 128;
  if (disc_.width == 0)
    disc_ = addShape(wide, wide, [](std::uint8_t* covered, int bytesARow) {
      for (int y = 0; y < wide; y++)
        for (int x = 0; x < wide; x++) {
          // Measured from the pixel's centre: the value falls from 1 to 0 between 62.5 and 63.5
          // pixels from the middle, and the outermost rows and columns get nothing.
          float away = std::hypot(float(x) + 0.5f - wide / 2, float(y) + 0.5f - wide / 2);
          covered[y * bytesARow + x] = toByte(float(wide / 2 - 1) - away + 0.5f);
        }
    });
  return disc_;
}

// Cells are not visited: their noted generation no longer matches, so patch() loads each again
// when it is next painted. The queue must go too, as its blocks lie in layers that are gone.
void Pictures::drop() {
  ++generation_;
  layers_.clear();
  new_.clear();
  plain_.clear();
  disc_ = {};
}

// Which parts of the layers a frame shows, in squares.
class Pictures::Shown {
 public:
  Shown(const Frame& frame, std::size_t layers) : squares_(layers * across * across) {
    for (std::size_t i = 0; i < frame.stretches.size(); i++)
      for (std::size_t quad = frame.stretches[i].first; quad < frame.endOf(i) && frame.stretches[i].kind != Stretch::Merged;
           quad++) {
        const Vertex* v = frame.quad(quad);
        if (v->layer >= layers) continue;  // a picture that stays
        auto [leftmost, rightmost] = std::minmax({v[0].u, v[1].u, v[2].u, v[3].u});
        auto [upper, lower] = std::minmax({v[0].v, v[1].v, v[2].v, v[3].v});
        // Corners count 32 to a texel: a u of 6400 is texel 200, in square 3. The callback returns
        // false so that the walk marks every square touched.
        within(v->layer, leftmost / 32, upper / 32, rightmost / 32, lower / 32, [&](auto&& square) {
          square = true;
          return false;
        });
      }
  }
  float layers() const { return float(std::ranges::count(squares_, true)) / (across * across); }
  bool has(const Patch& block) {
    return within(block.layer, block.x, block.y, block.x + block.width - 1, block.y + block.height - 1,
                  [](bool square) { return square; });
  }

 private:
  static constexpr int side = 64, across = textureSide / side;  // texels
  bool within(int layer, int left, int top, int right, int bottom, auto&& isEnough) {
    for (int y = top / side; y <= bottom / side; y++)
      for (int x = left / side; x <= right / side; x++)
        if (isEnough(squares_[std::size_t((layer * across + y) * across + x)])) return true;
    return false;
  }
  std::vector<bool> squares_;
};

bool Pictures::isLittered(const Frame& frame) const {
  constexpr float many = 2.5f, litter = 1.3f;  // layers
  if (hasNew()) return false;
  float filled = 0;
  for (auto& layer : layers_) filled += layer.filled();
  // Example: with 3 layers filled and 1.5 shown, 1.5 is less than 1.7, so it is littered. The
  // costly Shown is built only once enough is filled.
  return filled >= many && Shown(frame, layers_.size()).layers() < filled - litter;
}

void Pictures::bring(const Frame& frame, const std::function<void(const Patch& block, const char* pixels)>& upload) {
  if (new_.empty()) return;
  constexpr std::size_t hiddenAtOnce = 3 << 20;  // bytes, unless one picture has more
  Shown shown(frame, layers_.size());
  std::vector<New> now, later;
  std::size_t hidden = 0;
  for (auto& one : new_) {
    bool isShown = shown.has(one.block);
    // What is shown never waits. The sum is tested before the picture is added, so one always gets
    // through whatever its size: of hidden ones with 2 MiB each, two come now and the third waits.
    auto& when = isShown || hidden < hiddenAtOnce ? now : later;
    if (!isShown) hidden += one.bytes();
    when.push_back(std::move(one));
  }
  new_ = std::move(later);

  constexpr std::size_t atOnce = 8 << 20;  // bytes, unless one picture has more
  std::size_t room = 0;
  std::unique_ptr<char[]> pixels;
  std::vector<std::size_t> places;
  // Not vector<bool>: its elements share bytes, and the threads below write neighbouring ones at
  // the same time.
  std::vector<char> isRead;
  for (std::size_t first = 0; first < now.size(); first += places.size()) {
    places.clear();
    std::size_t used = 0;
    for (std::size_t i = first; i < now.size(); i++) {
      auto& one = now[i];
      // The first of a round is taken whatever its size, or the outer loop would never move on.
      if (used > 0 && used + one.bytes() > atOnce) break;
      places.push_back(used);
      used += one.bytes();
    }
    if (used > room) {
      pixels.reset();  // never two of them
      pixels = std::make_unique_for_overwrite<char[]>(room = used);
    }
    isRead.assign(places.size(), true);
    // Each picture has its own stretch of the buffer, so the threads need no lock. The uploads
    // follow in the loop below, on the calling thread.
    onAllCores(places.size(), used, [&](std::size_t i) {
      auto& one = now[first + i];
      if (one.cell) isRead[i] = readPixels(*one.cell, one.isLarge, pixels.get() + places[i]);
      else one.draw(pixels.get() + places[i]);
    });
    for (std::size_t i = 0; i < places.size(); i++) {
      auto& one = now[first + i];
      upload(one.block, pixels.get() + places[i]);
      // Only entries with a cell can be marked as unread, so the pointer is not null here.
      if (!isRead[i]) logOnce(LogLevel::Error, "the baked picture \"" + std::string(one.cell->name) + "\" cannot be read");
    }
  }
}

}  // namespace engine
