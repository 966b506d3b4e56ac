/*
 * Paints moving scenery as a function of the time passed in, so no movement is stored between
 * frames. Wind works in two stages: planting turns the trees into rows of joints once, and
 * painting redraws the field in pieces, stretching those whose two ends shift differently. The
 * free functions lay sprites over a field; drifting things, glints and cloud shadows take their
 * scatter from a hash, so the same moment looks the same whenever it is painted.
 */
#include "game/ui/scenery.h"
#include <algorithm>

namespace Game {

// ---- Wind. A tree is cut into rows, each moved as a whole, so that all pieces stay upright: those cost next to nothing.
// Where the movement ends the picture is stretched by a pixel or two, and no seam is seen.
static constexpr float rowHeight = 20;

// Has to come before paint(), which divides by the size kept here. Planting again replaces the
// former rows and grass.
void Wind::plant(const std::vector<Tree>& trees, const std::vector<Spot>& grass, Vec2 size) {
  size_ = size;
  grass_ = grass;
  rows_.clear();
  // Only whole rows are made: a height of 50 gives rows at 0 and 20, and paint() draws the last 10
  // pixels unmoved.
  for (float y = 0; y + rowHeight <= size.y; y += rowHeight) {
    struct Part {
      float left, right, soft, reach;
    };
    std::vector<Part> parts;
    for (auto [x, foot, half] : trees) {
      // With half 50 and foot 400 the tree is 170 high. The row at 220 has its middle at 230, so
      // `up` is 1 and the reach 4 pixels; a row just above the top gets half the full reach.
      float high = half * 3.4f, up = (foot - y - rowHeight / 2) / high;  // 1 at its top
      if (up <= 0 || up > 1 + rowHeight / high) continue;
      parts.push_back({x - half * 1.3f, x + half * 1.3f, 5 + half * 0.3f, half * 0.08f * (up > 1 ? 0.5f : up)});
    }
    Row row{y, {}};
    // Full reach between left and right, fading evenly to nothing across `soft`. Where trees
    // overlap the larger reach counts, not the sum.
    auto reachAt = [&](float x) {
      float most = 0;
      for (auto& p : parts) {
        float outside = std::max({p.left - x, x - p.right, 0.f});
        most = std::max(most, p.reach * std::max(0.f, 1 - outside / p.soft));
      }
      return most;
    };
    std::vector<float> places;
    for (auto& p : parts) places.insert(places.end(), {p.left - p.soft, p.left, p.right, p.right + p.soft});
    std::sort(places.begin(), places.end());
    for (float x : places) {
      x = std::clamp(x, 0.f, size.x);
      float reach = x > 0 && x < size.x ? reachAt(x) : 0;
      if (reach < 0.01f) reach = 0;
      // A joint less than 36 pixels after the last one is dropped if both move or both rest; a
      // change between the two is kept however near it is.
      bool isNear = !row.joints.empty() && x - row.joints.back().x < 36;
      if (isNear && (reach > 0) == (row.joints.back().reach > 0)) continue;
      // Clamping can make places coincide. Joints have to increase strictly, because paint()
      // divides by the distance between neighbours.
      if (!row.joints.empty() && x <= row.joints.back().x) continue;
      row.joints.push_back({x, reach});
    }
    if (row.joints.empty()) continue;
    // paint() depends on this too: the first joint never shifts, so its look back at joint i - 1
    // starts at i = 1.
    row.joints.front().reach = row.joints.back().reach = 0;  // beyond them nothing moves
    rows_.push_back(std::move(row));
  }
}

void Wind::paint(Painter& painter, const Sprite& picture, const Rect& to, float time, bool isGusty) const {
  if (!picture) return;
  float wide = to.w / size_.x, high = to.h / size_.y;
  auto blow = [&](float x, float y) {  // -1 to 1; gusts cross the land, and between them it rests
    float gust = std::sin(time * 0.5f - x * 0.004f + y * 0.002f);
    // Gusts blow only while the sine is above 0.7 / 1.7, about 0.41; otherwise the strength swings
    // between 0.3 and 1 and never rests.
    gust = isGusty ? std::max(0.f, gust * 1.7f - 0.7f) : 0.65f + 0.35f * gust;
    return gust * std::sin(time * 2.1f - x * 0.009f - y * 0.004f);
  };
  // Takes the piece from its resting place in the picture and draws it moved by `shift` and
  // widened by `grown`, all in picture pixels.
  auto piece = [&](float x, float y, float w, float h, float shift, float grown) {
    constexpr float over = 0.5f;  // into the next one, so that nothing shines through
    float part = std::min(w + over, size_.x - x), deep = std::min(h + over, size_.y - y);
    painter.sprite(picture, {to.x + (x + shift) * wide, to.y + y * high, part * (w + grown) / w * wide, deep * high},
                   {x / size_.x, y / size_.y, part / size_.x, deep / size_.y}, {});
  };
  float done = 0;  // down to here
  for (auto& row : rows_) {
    float still = 0, last = 0;  // from here on, what does not move
    for (std::size_t i = 0; i < row.joints.size(); i++) {
      const Joint& b = row.joints[i];
      float shift = b.reach > 0 ? b.reach * blow(b.x, row.y) : 0;
      // Tiny shifts count as none, which leaves more of the picture to the large unmoved pieces.
      if (std::abs(shift) < (isGusty ? 0.3f : 0.2f)) shift = 0;
      float before = std::exchange(last, shift);
      if (before == 0 && shift == 0) continue;
      const Joint& a = row.joints[i - 1];
      // Resting rows gather until one moves, then are painted together at full width.
      if (done < row.y) piece(0, done, size_.x, row.y - done, 0, 0);
      done = row.y + rowHeight;
      if (still < a.x) piece(still, row.y, a.x - still, rowHeight, 0, 0);
      // The left end moves by `before`, the right by `shift`: with 1 and 3, a piece 40 wide starts
      // 1 pixel further right and becomes 42 wide, meeting its neighbours at both ends.
      piece(a.x, row.y, b.x - a.x, rowHeight, before, shift - before);
      still = b.x;
    }
    // `done` lies beyond row.y only if this row had a moving piece; otherwise the row waits for
    // the next block.
    if (done > row.y && still < size_.x) piece(still, row.y, size_.x - still, rowHeight, 0, 0);
  }
  if (done < size_.y) piece(0, done, size_.x, size_.y - done, 0, 0);

  constexpr float slice = 6, half = 16;  // of the grass: its tips lean most
  for (auto [x, foot] : grass_) {
    float lean = blow(x * 1.7f, foot);
    if (std::abs(lean) < 0.15f) continue;
    // Three slices cover the stretch from 23 to 5 pixels above the foot; with a lean of 1 they
    // move by 1, 2 and 3 pixels.
    for (int i = 1; i <= 3; i++) {
      float y = foot - 5 - slice * float(i);
      painter.sprite(picture, {to.x + (x - half + lean * float(i)) * wide, to.y + y * high, 2 * half * wide, slice * high},
                     {(x - half) / size_.x, y / size_.y, 2 * half / size_.x, slice / size_.y}, {});
    }
  }
}

// ---- The air. Each of them lives for a while, then another one begins elsewhere.
namespace {
struct Flying {
  std::string_view region, picture;
  int count;              // on a picture
  float life;             // seconds
  Vec2 way;               // in a life
  float wander, flutter;  // pixels aside; turns about itself in a second
  float highest, lowest;  // where they begin, in shares of the height
  bool settles = false;   // comes and goes flat, as mist does; the others grow and shrink
};
// A region may have several rows, and all are painted; one without a row gets nothing. A negative
// second number in `way` rises.
constexpr Flying kinds[] = {
    // what glows keeps out of the way of the fighters
    {"forest", "leaf", 9, 9, {260, 130}, 16, 0.45f, 0.12f, 0.7f},
    {"tomb", "mist", 3, 26, {210, 0}, 0, 0, 0.215f, 0.3f, true},
    {"tomb", "firefly", 5, 8, {30, -20}, 22, 0, 0.24f, 0.36f},
    {"tomb", "firefly", 7, 8, {30, -26}, 26, 0, 0.78f, 0.97f},
    {"lava", "ember", 7, 6, {40, -110}, 12, 0, 0.26f, 0.38f},
    {"lava", "ember", 9, 5, {30, -90}, 12, 0, 0.8f, 1},
    {"labyrinth", "petal", 9, 10, {-240, 140}, 18, 0.35f, 0.08f, 0.65f},
    {"gold", "glitter", 6, 4, {0, -24}, 4, 0, 0.24f, 0.37f},
    {"gold", "glitter", 8, 4, {0, -24}, 4, 0, 0.75f, 0.96f},
    {"material", "frost", 6, 9, {-40, 50}, 20, 0, 0.05f, 0.3f},
    {"material", "frost", 7, 9, {-40, 30}, 20, 0, 0.72f, 0.92f},
    {"fragment", "wisp", 5, 8, {30, -20}, 22, 0, 0.24f, 0.36f},
    {"fragment", "wisp", 7, 8, {30, -26}, 26, 0, 0.78f, 0.97f},
    {"realm", "mist", 3, 26, {210, 0}, 0, 0, 0.215f, 0.3f, true},
    {"realm", "wisp", 5, 7, {20, -60}, 14, 0, 0.27f, 0.38f},
    {"realm", "wisp", 7, 7, {20, -60}, 14, 0, 0.8f, 0.98f},
    {"tournament", "dust", 10, 7, {420, 20}, 14, 0.3f, 0.2f, 0.72f},
};
// `what` keeps the draws of one thing apart: place, size and phase each use another number.
float chance(int one, int turn, int what) {  // 0 to 1, always the same
  auto n = std::uint32_t(one * 7919 + turn * 104729 + what * 1299709);
  n = (n ^ n >> 15) * 0x2c1b3c6du;
  n = (n ^ n >> 12) * 0x297a2d39u;
  // 24 bits remain, which a float holds exactly, so the result stays below 1.
  return float((n ^ n >> 15) >> 8) / float(1 << 24);
}
}  // namespace

void paintAir(Painter& painter, std::string_view region, const Rect& over, float scale, float time) {
  constexpr float round = 6.2832f;
  for (auto& kind : kinds) {
    if (kind.region != region) continue;
    Sprite picture = Sprite::find("fields/air/" + std::string(kind.picture));
    for (int i = 0; i < kind.count; i++) {
      // The whole part numbers the life and the fraction is its age. Dividing i by the count
      // spreads the births across one life.
      float lives = time / kind.life + float(i) / float(kind.count) + chance(i, 0, 0);
      int turn = int(lives);
      float age = lives - float(turn), own = round * chance(i, turn, 1);
      // Half size at age 0.125, full from 0.25 to 0.75, nothing at either end, so the jump to a
      // new place is not seen.
      float near = std::min(1.f, 4 * std::min(age, 1 - age)), size = scale * (0.75f + 0.4f * chance(i, turn, 2));
      Vec2 at{over.x + over.w * chance(i, turn, 3), over.y + over.h * lerp(kind.highest, kind.lowest, chance(i, turn, 4))};
      at = at + kind.way * (scale * age);
      at.x += kind.wander * scale * std::sin(own + age * kind.life * 0.9f);
      at.y += kind.wander * scale * 0.5f * std::sin(own * 2 + age * kind.life * 1.3f);
      Vec2 half = picture.size() * (size / 2) * near;
      // Takes the growth back out of the width, so only the height opens and closes; the floor
      // prevents a division by zero at birth.
      if (kind.settles) half.x /= std::max(near, 0.01f);
      // Squeezing the height looks like turning. The absolute cosine repeats twice per round,
      // hence the half.
      if (kind.flutter > 0) half.y *= 0.35f + 0.65f * std::abs(std::cos(own + round * kind.flutter * age * kind.life / 2));
      painter.sprite(picture, {at.x - half.x, at.y - half.y, 2 * half.x, 2 * half.y});
    }
  }
}

void paintGlints(Painter& painter, const std::vector<Spot>& water, const Rect& to, float time) {
  static const Sprite glint = Sprite::find("fields/air/glint");
  constexpr float every = 5, lasts = 0.45f;  // seconds; the share of them that it is seen
  for (std::size_t i = 0; i < water.size(); i++) {
    // Each spot has its own offset in the 5 seconds; age reaches 1 after 2.25 of them, and the
    // rest is dark.
    float age = std::fmod(time / every + chance(int(i), 0, 6), 1.f) / lasts;
    if (age >= 1) continue;
    Vec2 half = glint.size() * (0.5f * std::sin(age * 3.1416f));
    painter.sprite(glint, {to.x + water[i][0] + 6 * age - half.x, to.y + water[i][1] - half.y, 2 * half.x, 2 * half.y});
  }
}

void paintStream(Painter& painter, const std::vector<Spot>& course, Vec2 corner, float time) {
  if (course.size() < 2) return;
  static const std::array<Sprite, 5> ripples = [] {  // leaning ever more to the right
    std::array<Sprite, 5> found;
    for (std::size_t i = 0; i < found.size(); i++) found[i] = Sprite::find("fields/air/ripple_" + std::to_string(i));
    return found;
  }();
  constexpr float apart = 3.4f, speed = 1.1f;  // in steps from one point to the next
  float length = float(course.size() - 1);
  // After 3.4 steps the row of ripples looks as it did, so fmod restarts it unnoticed. Staying
  // below `length` keeps point i + 1 inside the course.
  for (float at = std::fmod(time * speed, apart); at < length; at += apart) {
    auto i = std::size_t(at);
    Vec2 a{course[i][0], course[i][1]}, b{course[i + 1][0], course[i + 1][1]}, way = b - a;
    // One picture per 0.27 of slope: a way of {5, 10} gives 1.85, rounded to 2, the last picture.
    float lean = std::clamp(way.x / std::max(way.y, 1.f) / 0.27f, -2.f, 2.f);
    const Sprite& ripple = ripples[std::size_t(std::lround(lean) + 2)];
    Vec2 half = ripple.size() * (0.5f * std::min({1.f, at, length - at})), place = corner + a + way * (at - float(i));
    painter.sprite(ripple, {place.x - half.x, place.y - half.y, 2 * half.x, 2 * half.y});
  }
}

void paintSmoke(Painter& painter, Vec2 crater, float time) {
  static const Sprite puff = Sprite::find("fields/air/smoke");
  constexpr int puffs = 4;
  constexpr float life = 6, rise = 105;
  for (int i = 0; i < puffs; i++) {
    // A quarter of a life apart, so a new puff leaves the crater every 1.5 seconds.
    float age = std::fmod(time / life + float(i) / puffs, 1.f);
    // The power moves the peak of the sine from age 0.5 to about 0.37: puffs swell fast and fade
    // slowly.
    Vec2 half = puff.size() * (0.5f * std::sin(3.1416f * std::pow(age, 0.7f)) * (0.6f + 0.4f * age));
    Vec2 at = crater + Vec2{10 * std::sin(age * 5 + float(i) * 2) + 16 * age, -rise * age};
    painter.sprite(puff, {at.x - half.x, at.y - half.y, 2 * half.x, 2 * half.y});
  }
}

void paintHedge(Painter& painter, const Sprite& picture, const Rect& to, float time) {
  constexpr int pieces = 12;
  float wide = to.w / pieces, begin = 0;
  for (int i = 1; i <= pieces; i++) {  // each as long as its neighbours leave room for
    // Inner borders sway by up to 3, and each is shared by two pieces, so no gap opens; the outer
    // ends stay fixed.
    float end = i < pieces ? 3 * std::sin(time * 1.2f - float(i) * 0.8f) : 0;
    painter.sprite(picture, {to.x + wide * float(i - 1) + begin, to.y, wide + end - begin, to.h},
                   {float(i - 1) / pieces, 0, 1.f / pieces, 1}, {});
    begin = end;
  }
}

void paintCloudShadows(Painter& painter, const Rect& over, float time) {
  static const Sprite shade = Sprite::find("fields/air/shade");
  constexpr float apart = 1200, speed = 16;
  Vec2 size = shade.size();
  float begin = std::fmod(time * speed, apart) - apart;
  // Each time `begin` jumps back by 1200 this falls by one, so a shadow now counted as i + 1 keeps
  // its number, and with it its height.
  int first = -int(time * speed / apart);
  for (int i = 0; over.x + begin + apart * float(i) < over.x + over.w; i++) {
    float y = over.y + (over.h - size.y) * chance(first + i, 0, 5);
    painter.sprite(shade, {over.x + begin + apart * float(i), y, size.x, size.y});
  }
}

}  // namespace Game
