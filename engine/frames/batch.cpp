/*
 * Collects the quads of a frame and hands out the places in texture layers where their pictures
 * lie. begin() opens the frame, quads gather in stretches that share a clip and a kind, and
 * changes() trims them through finish() before it compares frames. A picture gets its block at
 * once from a skyline search, while its texels wait in uploads_. Pictures that stay use the same
 * search on pages of their own: kept() looks one up, keep() turns painting towards a page, and
 * endKeeping() must follow. A new generation_ makes loaded pictures stale; places_ counts changes
 * of places.
 */
#include "engine/frames/batch.h"
#include <algorithm>
#include <array>
#include <cstring>

namespace engine {

static std::uint8_t toByte(float share) { return std::uint8_t(std::clamp(share, 0.f, 1.f) * 255 + 0.5f); }

// The colour is multiplied by its cover here. With glow 1, white at alpha 0.5 becomes r = g = b =
// 128 and a = 0, so it only adds light.
Look::Look(const Paint& paint, float alpha) : grey(toByte(paint.grey)), white(toByte(paint.white)) {
  float covers = std::clamp(paint.color.a * alpha, 0.f, 1.f);
  r = toByte(paint.color.r * covers), g = toByte(paint.color.g * covers), b = toByte(paint.color.b * covers);
  a = toByte(covers * (1 - paint.glow));  // what covers nothing is added to what lies below
}

Painter::Batch& screenBatch() {
  static auto* batch = new Painter::Batch;  // graphics drivers do not like to be called at the very end
  return *batch;
}

void Painter::Batch::begin(float screenWidth, float pixels) {
  // Only a remembered frame moves to before_. Without remember(), the older one stays there for
  // comparison.
  if (std::exchange(isRemembered_, false)) std::swap(now_, before_);
  isCropped_ = false;
  now_.width = screenWidth;
  now_.pixels = pixels;
  now_.quads = 0;
  // There is at least one stretch from here on, which clip() and each back() rely on.
  now_.stretches.assign(1, {0, now_.screen()});
  now_.cover = {};
  shelf_ = {};
  ++frame_;
  // keep() clears areKeptPainted_. If it is still clear now, pages have places whose texels were
  // never painted, so all of them are forgotten.
  if (!areKeptPainted_) {  // the last frame was never shown
    kept_.clear();
    pages_.clear();
    ++places_;
  }
  areKeptPainted_ = true;
  constexpr unsigned unseen = 60;  // frames after which a page makes room: its figures are gone
  for (std::size_t i = 0; i < pages_.size(); i++)
    if (pages_[i].begun && frame_ - pages_[i].shown > unseen) empty(i);
  while (!pages_.empty() && !pages_.back().begun) pages_.pop_back();
  // When all is full, the oldest page begins anew; not often, or more would be painted into pages than from them.
  constexpr unsigned atLeast = 120;
  // keep() sets isKeptFull_ when it finds no room. The request is used up here even if nothing is
  // emptied; the next failure sets it again.
  if (!std::exchange(isKeptFull_, false) || pages_.size() < keptPages) return;
  auto oldest = std::min_element(pages_.begin(), pages_.end(), [](auto& a, auto& b) { return a.begun < b.begun; });
  auto newest = std::max_element(pages_.begin(), pages_.end(), [](auto& a, auto& b) { return a.begun < b.begun; });
  if (frame_ - newest->begun < atLeast) return;
  empty(std::size_t(oldest - pages_.begin()));
}
// The page keeps its index, because a layer number is keptLayer minus that index. With begun back
// at 0 it counts as unused, and keep() may fill it again.
void Painter::Batch::empty(std::size_t page) {
  std::erase_if(kept_, [&](auto& one) { return one.second.patch.layer == keptLayer - page; });
  pages_[page] = {};
  ++places_;
}
void Painter::Batch::begin(const Rect& clip, Stretch::Kind kind) {
  // An empty stretch gives way to the next one, but for those aside: they clear their place, whether anything is painted
  // there or not.
  Stretch& last = now_.stretches.back();
  if (last.first < now_.quads || last.kind == Stretch::Aside) now_.stretches.push_back({now_.quads, clip, kind});
  else last = {now_.quads, clip, kind};
}
void Painter::Batch::setClip(const Rect& to) {
  if (to != clip()) begin(to, now_.stretches.back().kind);
}

void Painter::Batch::dropHidden() {
  std::array<Vertex, 4> v;
  std::copy_n(now_.quad(now_.quads - 1), 4, v.begin());
  Stretch last = now_.stretches.back();
  // Corners 0 and 2 stand for the upper and the lower colour, so both must be fully opaque.
  if (last.kind != Stretch::Plain || v[0].a != 255 || v[2].a != 255 || !isUpright(v.data())) return;
  Rect place = placeOf(v.data(), last.clip);
  if (place != now_.screen()) {
    constexpr float muchAs = 0.8f;  // the upper one hides more
    const Rect& other = now_.cover.place;
    // A later cover wins even if it is somewhat smaller: against an old one of 1000 by 500 it
    // needs more than 400000 pixels.
    if (keeps && place.w * place.h > other.w * other.h * muchAs) now_.cover = {place, now_.quads - 1};
    return;
  }
  // The cover names a quad by its index, which is void once quads are dropped and moved.
  now_.cover = {};
  std::size_t quads = 0, stretches = 0;  // pictures that stay are needed later, too
  for (std::size_t i = 0; i < now_.stretches.size(); i++) {
    Stretch kept = now_.stretches[i];
    if (kept.kind != Stretch::Kept) continue;
    std::size_t many = now_.endOf(i) - kept.first;
    // Kept quads only move towards the front and in order, so none is overwritten before its turn.
    // The same holds for the stretches below, whose write index never passes i.
    std::copy_n(now_.quad(kept.first), many * 4, now_.quad(quads));
    kept.first = std::exchange(quads, quads + many);
    now_.stretches[stretches++] = kept;
  }
  now_.stretches.resize(stretches);
  now_.stretches.push_back({quads, last.clip});
  now_.quads = quads;
  std::copy(v.begin(), v.end(), add());
}

// What reaches beyond the screen is cut off: quads within it are painted faster (batch_graphics.cpp).
void Painter::Batch::finish() {
  now_.places = places_;
  // Cropping happens once a frame, however often this is called; begin() allows it again.
  if (!keeps || std::exchange(isCropped_, true)) return;
  // Cuts one axis of a quad and moves its texels in proportion; b may be less than a in a mirrored
  // picture. With limit 100, an edge pair of -10 and 30 over texels 0 to 1280 becomes 0 and 30
  // over 320 to 1280.
  auto cut = [](float& a, float& b, std::uint16_t& from, std::uint16_t& to, float limit) {
    float length = b - a, texels = float(to) - float(from), whole = float(from);
    if (length == 0 || (std::min(a, b) >= 0 && std::max(a, b) <= limit)) return;
    float first = a, start = std::clamp(a, 0.f, limit), end = std::clamp(b, 0.f, limit);
    auto texelAt = [&](float place) {  // one that lies outside as a whole keeps none
      return std::uint16_t(whole + texels * std::clamp((place - first) / length, 0.f, 1.f) + 0.5f);
    };
    from = texelAt(start);
    to = texelAt(end);
    a = start, b = end;
  };
  for (std::size_t i = 0; i < now_.stretches.size(); i++) {
    // Other stretches are left alone: those of kept pictures, for one, have places on a page and
    // not on the screen.
    if (now_.stretches[i].kind != Stretch::Plain) continue;
    for (std::size_t quad = now_.stretches[i].first; quad < now_.endOf(i); quad++) {
      Vertex* v = now_.quad(quad);
      if (!isEven(v) || !isUpright(v)) continue;
      cut(v[0].x, v[1].x, v[0].u, v[1].u, now_.width);
      cut(v[0].y, v[3].y, v[0].v, v[3].v, Screen::height);
      // cut() changed corners 0 and 1 across, 0 and 3 down. The others must follow, or the quad
      // would no longer be a rectangle.
      v[3].x = v[0].x, v[3].u = v[0].u, v[2].x = v[1].x, v[2].u = v[1].u;
      v[1].y = v[0].y, v[1].v = v[0].v, v[2].y = v[3].y, v[2].v = v[3].v;
    }
  }
}

const Changes& Painter::Batch::changes() {
  finish();
  changes_ = changesBetween(before_, now_);
  // A base that shows more quads than stayed the same is out of date.
  if (changes_.still < base_.quads) base_ = {};
  return changes_;
}

// Fills rows from the left. On a screen 1280 wide, with 1000 used in a row 200 high, a group 400
// wide starts a new row 200 further down. After a failure the shelf may already have moved on to
// that row.
std::optional<Vec2> Painter::Batch::placeAside(Vec2 size) {
  if (shelf_.x + size.x > now_.width) shelf_ = {0, shelf_.y + shelf_.h, 0, 0};
  if (shelf_.x + size.x > now_.width || shelf_.y + size.y > Screen::height) return {};
  Vec2 place{shelf_.x, shelf_.y};
  shelf_.x += size.x;
  shelf_.h = std::max(shelf_.h, size.y);
  return place;
}
void Painter::Batch::paintAside(const Rect& place) { begin(place, Stretch::Aside); }
void Painter::Batch::merge(const Rect& place, Vec2 to, float alpha, const Rect& clip) {
  begin(clip, Stretch::Merged);
  Vertex* corner = add();
  Look look({.color = {1, 1, 1, alpha}});
  for (Vec2 at : {Vec2{0, 0}, Vec2{place.w, 0}, Vec2{place.w, place.h}, Vec2{0, place.h}}) {
    // Texels are given here as shares of the whole picture, 0 to 65535, not in 1/32 texel as
    // elsewhere; up is flipped because y goes up in the texture.
    float across = (place.x + at.x) / now_.width, up = 1 - (place.y + at.y) / Screen::height;
    *corner++ = {to.x + at.x,
                 to.y + at.y,
                 std::uint16_t(across * 65535 + 0.5f),
                 std::uint16_t(up * 65535 + 0.5f),
                 look.r,
                 look.g,
                 look.b,
                 look.a,
                 0,
                 0,
                 0,
                 0};
  }
  begin(clip, Stretch::Plain);
}

// ---- Places in the layers. Each is filled from above; the new block goes where it lies highest.
int Painter::Batch::place(std::vector<Step>& steps, int width, int height, int& x) {
  int bestY = side - height;  // the far edges stay free: a corner there would be texel 2048, which a vertex cannot say
  std::size_t best = steps.size();
  for (std::size_t i = 0; i < steps.size() && steps[i].x + width < side; i++) {
    int y = 0;
    // The block rests on the deepest step below its whole width.
    for (std::size_t j = i; j < steps.size() && steps[j].x < steps[i].x + width; j++) y = std::max(y, steps[j].y);
    if (y < bestY) bestY = y, best = i;
  }
  if (best == steps.size()) return -1;
  x = steps[best].x;
  int end = x + width;
  auto after = best;
  while (after < steps.size() && steps[after].x + steps[after].width <= end) ++after;
  if (after < steps.size() && steps[after].x < end) {
    steps[after].width -= end - steps[after].x;
    steps[after].x = end;
  }
  steps.erase(steps.begin() + std::ptrdiff_t(best), steps.begin() + std::ptrdiff_t(after));
  steps.insert(steps.begin() + std::ptrdiff_t(best), Step{x, bestY + height, width});
  return bestY;
}
Patch Painter::Batch::reserve(int width, int height) {
  if (width >= side || height >= side)
    fail("a picture of " + std::to_string(width) + " by " + std::to_string(height) + " pixels is too large");
  // This ends at the latest with a fresh layer, which holds any block that passed the check above.
  for (std::size_t layer = 0;; layer++) {
    if (layer == skylines_.size()) skylines_.push_back({{0, 0, side}});
    int x = 0, y = place(skylines_[layer], width, height, x);
    if (y >= 0)
      return {std::uint16_t(x), std::uint16_t(y), std::uint16_t(width), std::uint16_t(height), std::uint8_t(layer)};
  }
}

// True when more than 1.3 layers' worth of filled space is not shown by this frame. With 3 layers
// filled, that means less than 1.7 shown, counted in cells of 64 texels.
bool Painter::Batch::isLittered() const {
  constexpr float many = 2.5f, litter = 1.3f;  // layers
  if (!uploads_.empty()) return false;
  float filled = 0;
  for (auto& steps : skylines_)
    for (const Step& step : steps) filled += float(step.y * step.width) / (side * side);
  if (filled < many) return false;
  constexpr int cell = 64, across = side / cell;  // texels
  std::vector<bool> isShown(skylines_.size() * across * across);
  for (std::size_t i = 0; i < now_.stretches.size(); i++)
    for (std::size_t quad = now_.stretches[i].first; quad < now_.endOf(i) && now_.stretches[i].kind != Stretch::Merged;
         quad++) {
      const Vertex* v = now_.quad(quad);
      if (v->layer >= skylines_.size()) continue;  // a picture that stays
      auto [leftmost, rightmost] = std::minmax({v[0].u, v[1].u, v[2].u, v[3].u});
      auto [upper, lower] = std::minmax({v[0].v, v[1].v, v[2].v, v[3].v});
      for (int y = upper / 32 / cell; y <= lower / 32 / cell; y++)
        for (int x = leftmost / 32 / cell; x <= rightmost / 32 / cell; x++)
          isShown[std::size_t((v->layer * across + y) * across + x)] = true;
    }
  return float(std::ranges::count(isShown, true)) / (across * across) < filled - litter;
}

// ---- Pictures that stay.
const Painter::Batch::KeptPicture* Painter::Batch::kept(std::uint64_t key) {
  auto it = kept_.find(key);
  if (it == kept_.end()) return nullptr;
  // Marks the page as in use; begin() empties pages that go unseen for more than 60 frames.
  pages_[std::size_t(keptLayer - it->second.patch.layer)].shown = frame_;
  return &it->second;
}
// Reserves a place and directs the following quads there; the caller paints with the matrix and
// then calls endKeeping(). Only one earlier state is saved, so calls cannot be nested.
const Painter::Batch::KeptPicture* Painter::Batch::keep(std::uint64_t key, const Rect& box, Mat& matrix) {
  // Rounded outwards with a pixel to spare: x 2.3 and width 5 give 1 to 9.
  int left = int(std::floor(box.x)) - 1, right = int(std::ceil(box.x + box.w)) + 1;
  int top = int(std::floor(box.y)) - 1, bottom = int(std::ceil(box.y + box.h)) + 1;
  if (right - left > side / 2 || bottom - top > side / 2) return nullptr;  // few would fit
  int x = 0, y = -1;
  std::size_t page = 0;
  for (; y < 0; ++page) {
    if (page == keptPages) {
      isKeptFull_ = true;
      return nullptr;
    }
    if (page == pages_.size()) pages_.emplace_back();
    if (!pages_[page].begun) pages_[page].begun = frame_;
    y = place(pages_[page].steps, right - left, bottom - top, x);
  }
  // The loop counts once more after success, so the index steps back.
  pages_[--page].shown = frame_;
  auto u = [](int n) { return std::uint16_t(n); };
  KeptPicture& made = kept_[key] = {{u(x), u(y), u(right - left), u(bottom - top), std::uint8_t(keptLayer - page)},
                                    {float(-left), float(-top)}};
  beforeKept_ = {clip(), now_.stretches.back().kind, now_.pixels};
  now_.pixels = 1;
  areKeptPainted_ = false;
  // What is painted lies upside down: upright in the texture.
  matrix = Mat::translate(float(x - left), float(side - y + top)) * Mat::scale(1, -1);
  begin({float(x), float(side - y - (bottom - top)), float(right - left), float(bottom - top)}, Stretch::Kept);
  now_.stretches.back().page = std::uint8_t(page);
  return &made;
}
void Painter::Batch::endKeeping() {
  now_.pixels = beforeKept_.pixels;
  begin(beforeKept_.clip, beforeKept_.kind);
}

static Patch inside(const Patch& block, int border, int width, int height) {
  return {std::uint16_t(block.x + border), std::uint16_t(block.y + border), std::uint16_t(width), std::uint16_t(height),
          block.layer};
}

void Painter::Batch::load(const Sprite::Cell& cell, bool large) {
  cell.isLarge = large;
  cell.loaded = generation_;
  cell.patch = {};
  if (cell.baked.boxWidth == 0) return;
  Block size = blockOf(cell, large);
  Patch block = reserve(size.width, size.height);
  // Multiplied before dividing, to stay exact in integers: at scale 4, a border twice
  // baked::border gives 2, and the patch is half the box.
  int smaller = int(cell.baked.scale) * baked::border / size.border;
  cell.patch = inside(block, size.border, cell.baked.boxWidth / smaller, cell.baked.boxHeight / smaller);
  // The upload holds a pointer to the cell, which must outlive it or dropPictures().
  uploads_.push_back({block, &cell, large, {}});
}

// All levels of its block.
static void drawShape(const Patch& block, int width, int height, const Painter::Batch::Shape& shape, const Look& look,
                      char* out) {
  int bytesARow = (width + 3) / 4 * 4;
  std::vector<std::uint8_t> covered(std::size_t(bytesARow * height));
  shape(covered.data(), bytesARow);
  auto* level = reinterpret_cast<std::uint8_t*>(out);
  for (int y = 0; y < block.height; y++) {
    // Clamping repeats the outermost texels into the border, so that smoothing at the edge does
    // not pick up a neighbour.
    const std::uint8_t* row = &covered[std::size_t(std::clamp(y - baked::border, 0, height - 1) * bytesARow)];
    for (int x = 0; x < block.width; x++)
      std::memset(level + (y * block.width + x) * 4, row[std::clamp(x - baked::border, 0, width - 1)], 4);
  }
  for (int wide = block.width, high = block.height, i = 1; i < baked::levels; i++) {
    auto* next = level + wide * high * 4;
    for (int y = 0; y < high / 2; y++)
      for (int x = 0; x < wide / 2; x++) {
        auto* from = level + (2 * y * wide + 2 * x) * 4;
        // Averages two by two texels, rounded. One channel is enough, as all four are equal until
        // the colour is applied at the end.
        std::memset(next + (y * (wide / 2) + x) * 4, (from[0] + from[4] + from[wide * 4] + from[wide * 4 + 4] + 2) / 4, 4);
      }
    level = next, wide /= 2, high /= 2;
  }
  const std::uint8_t parts[] = {look.b, look.g, look.r, look.a};
  if ((look.r & look.g & look.b & look.a) != 255)
    for (std::size_t i = 0; i < bytesOf(block); i++) out[i] = char((std::uint8_t(out[i]) * parts[i % 4] + 127) / 255);
}
Patch Painter::Batch::addShape(int width, int height, Shape shape, const Look& look) {
  if (width <= 0 || height <= 0) return {};
  Patch block = reserve(baked::blockSide(width), baked::blockSide(height));
  // The shape is drawn later, when the upload runs, so whatever it refers to must still exist
  // then.
  uploads_.push_back({block, nullptr, false,
                      [=, shape = std::move(shape)](char* out) { drawShape(block, width, height, shape, look, out); }});
  return inside(block, baked::border, width, height);
}

const Patch& Painter::Batch::plain(const Look& colour) {
  // Patches of an older generation point into layers that have been given up.
  if (std::exchange(plainLoaded_, generation_) != generation_) plain_.clear();
  auto [found, isNew] = plain_.try_emplace(std::uint32_t(colour.r << 16 | colour.g << 8 | colour.b));
  if (isNew) found->second = addShape(4, 4, [](std::uint8_t* covered, int) { std::memset(covered, 255, 16); }, colour);
  return found->second;
}

const Patch& Painter::Batch::disc() {
  if (discLoaded_ != generation_) {
    constexpr int wide = 128;
    disc_ = addShape(wide, wide, [](std::uint8_t* covered, int bytesARow) {
      for (int y = 0; y < wide; y++)
        for (int x = 0; x < wide; x++) {
          float away = std::hypot(float(x) + 0.5f - wide / 2, float(y) + 0.5f - wide / 2);
          // The rim lies at radius 63 and is one pixel soft: 62.5 away gives 255, 63 gives 128,
          // 63.5 gives 0.
          covered[y * bytesARow + x] = toByte(float(wide / 2 - 1) - away + 0.5f);
        }
    });
    discLoaded_ = generation_;
  }
  return disc_;
}

// Empties the layers, so pictures need to be loaded again. Pages already shown in this frame stay,
// because its quads refer to them.
void Painter::Batch::dropPictures() {
  ++generation_;
  for (std::size_t i = 0; i < pages_.size(); i++)
    if (pages_[i].begun && pages_[i].shown != frame_) empty(i);
  ++places_;
  skylines_.clear();
  uploads_.clear();
}

}  // namespace engine
