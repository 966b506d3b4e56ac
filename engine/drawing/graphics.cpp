/*
 * Uploads the pictures a frame needs and paints its quads, all from one corner buffer that is
 * filled once a paint. Kept pages, groups aside and the base are painted into textures first, in
 * this order, because quads of the later passes may show them; only then comes the target. There
 * each changed place is split around the cover, then by stretch, then into runs that share shader
 * and texture, while the quads keep their order. The steps build on GL state that earlier ones
 * leave behind, such as the bound array and the viewport.
 */
#include "engine/drawing/graphics.h"
#include <algorithm>
#include <cmath>
#include <cstddef>

namespace engine {

// Six indices of four bytes each make a quad, so quad 10 starts at byte 240. It needs the vertex
// array bound, which loadCorners does.
static void drawQuads(std::size_t first, std::size_t count) {
  glDrawElements(GL_TRIANGLES, GLsizei(count * 6), GL_UNSIGNED_INT, reinterpret_cast<void*>(first * 6 * 4));
}

static void use(const Shader& shader) {
  glUseProgram(shader.program);
  (shader.mixes ? glEnable : glDisable)(GL_BLEND);
}

// What a frame is painted into, and where it lies there.
struct Graphics::Canvas {
  const Frame& frame;
  Viewport to;
  Vec2 size{frame.width, Screen::height};  // as corners count it
  // Must stay below size, from which it is computed: members are initialised in the order of their
  // declaration.
  float scale = float(to.height) / size.y;

  void cut(const Rect& part) const {
    // Both edges are rounded, not the size, so that neighbours which share an edge meet without
    // gap or overlap.
    int left = int(std::lround(part.x * scale)), right = int(std::lround((part.x + part.w) * scale));
    int top = int(std::lround(part.y * scale)), bottom = int(std::lround((part.y + part.h) * scale));
    glEnable(GL_SCISSOR_TEST);
    // GL counts rows from the bottom: in an upright view 720 high at scale 1, a part from 10 to 30
    // starts at 690.
    glScissor(to.x + left, to.y + (to.isTurned ? top : to.height - bottom), std::max(right - left, 0),
              std::max(bottom - top, 0));
  }
};

Graphics::Graphics(bool isSoftware) : isSoftware_(isSoftware), shaders_(isSoftware), textures_(isSoftware) {
  glGenVertexArrays(1, &array_);
  glGenBuffers(1, &corners_);
  glGenBuffers(1, &order_);
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, corners_);
  // Locations count up from 0 in the order of these calls, so the order has to match the shaders'
  // inputs.
  auto field = [at = GLuint(0)](int count, GLenum type, bool isShare, std::size_t offset) mutable {
    glEnableVertexAttribArray(at);
    glVertexAttribPointer(at++, count, type, isShare, sizeof(Vertex), reinterpret_cast<void*>(offset));
  };
  field(2, GL_FLOAT, false, offsetof(Vertex, x));
  field(2, GL_UNSIGNED_SHORT, false, offsetof(Vertex, u));
  field(4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, look.r));
  field(2, GL_UNSIGNED_BYTE, true, offsetof(Vertex, look.grey));
  // The bound vertex array remembers this binding, so loadCorners can fill the index buffer
  // without binding it again.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order_);
}

// llvmpipe holds on to the textures of a picture until it paints as many pictures at once again: one at a time, then, or
// what was freed long ago still takes memory.
void Graphics::finish() const {
  if (isSoftware_) glFinish();
}
void Graphics::bring(const Frame& frame, Pictures& pictures, const KeptPictures& kept) {
  finish();
  textures_.prepare(pictures, kept);
  pictures.bring(frame, [&](const Patch& block, const char* levels) { textures_.bring(block, levels); });
}

void Graphics::paint(const Frame& frame, const Viewport& to, const Changes* changes) {
  bool hasBase = isSoftware_ && changes && chooseBase(frame, to, changes->still);
  loadCorners(frame, to.isTurned);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  if (std::exchange(isNew_, false) && isSoftware_ && frame.quads > 0) useAll();
  // The passes below bind framebuffers of their own, so the caller's is noted here and bound again
  // afterwards.
  GLint target = 0;
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &target);
  auto has = [&](Stretch::Kind kind) {
    return std::ranges::any_of(frame.stretches, [&](auto& s) { return s.kind == kind; });
  };
  Viewport all{0, 0, to.width, to.height};
  // The clear colour for pages and groups is transparent, since they are mixed over other things
  // later; for base and screen it is opaque black.
  glClearColor(0, 0, 0, 0);
  if (has(Stretch::Kept)) paintKept(frame);
  if (has(Stretch::Aside)) paintAside({frame, all});
  glClearColor(0, 0, 0, 1);
  all.isTurned = to.isTurned;
  if (hasBase && !std::exchange(base_.isPainted, true)) paintBase({frame, all});
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(target));

  Canvas canvas{frame, to};
  begin(canvas);
  // No changes given means the whole screen; an empty list paints nothing, and the target keeps
  // what it shows.
  for (const Rect& place : changes ? changes->places : std::vector{frame.screen()}) {
    canvas.cut(place);
    if (hasBase) {
      use(shaders_.solid);
      glBindTexture(GL_TEXTURE_2D, textures_.base.texture);
      // The quad behind the frame's own shows the base; it stands in for the clear and for the
      // first base_.quads quads.
      drawQuads(frame.quads, 1);
    } else {
      glClear(GL_COLOR_BUFFER_BIT);
    }
    paintAroundCover(canvas, place, hasBase ? base_.quads : 0, frame.quads);
  }
  glDisable(GL_SCISSOR_TEST);
}
void Graphics::begin(const Canvas& canvas) const {
  glViewport(canvas.to.x, canvas.to.y, canvas.to.width, canvas.to.height);
  shaders_.setSize(canvas.size, canvas.to.isTurned);
}

// All quads, and one more behind them that shows the base.
void Graphics::loadCorners(const Frame& frame, bool isTurned) {
  std::array<Vertex, 4> base;
  auto* corner = base.data();
  for (auto [right, down] : {std::pair{0, 0}, {1, 0}, {1, 1}, {0, 1}})
    *corner++ = {right * frame.width, down * Screen::height, std::uint16_t(right * 65535),
                 std::uint16_t((isTurned ? down : 1 - down) * 65535)};
  auto bytes = GLsizeiptr(frame.quads * sizeof base);
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, corners_);
  // New storage without data lets the driver keep the old one for draws still under way, instead
  // of waiting for them.
  glBufferData(GL_ARRAY_BUFFER, bytes + GLsizeiptr(sizeof base), nullptr, GL_STREAM_DRAW);
  glBufferSubData(GL_ARRAY_BUFFER, 0, bytes, frame.vertices.data());
  glBufferSubData(GL_ARRAY_BUFFER, bytes, sizeof base, base.data());
  // Strictly less, as the base's quad needs indices too. A frame of 1000 quads makes room for
  // 2524, enough for frames of up to 2523.
  if (frame.quads < ordered_) return;
  ordered_ = frame.quads * 3 / 2 + 1024;
  std::vector<std::uint32_t> numbers;
  numbers.reserve(ordered_ * 6);
  for (std::uint32_t first = 0; first < ordered_ * 4; first += 4)
    for (std::uint32_t number : {0, 1, 2, 0, 2, 3}) numbers.push_back(first + number);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(numbers.size() * 4), numbers.data(), GL_STATIC_DRAW);
}
// A driver without a card compiles a shader when it is first used: better now than when a window opens.
void Graphics::useAll() const {
  glEnable(GL_SCISSOR_TEST);
  // An empty scissor lets the draws run without touching a pixel.
  glScissor(0, 0, 0, 0);
  glBindTexture(GL_TEXTURE_2D, textures_.of({}, Stretch::Plain));
  for (const Shader& shader : shaders_.all()) {
    use(shader);
    drawQuads(0, 1);
  }
}

void Graphics::paintKept(const Frame& frame) {
  Canvas canvas{frame, {0, 0, textureSide, textureSide}, {textureSide, textureSide}};
  begin(canvas);
  std::uint8_t page = 0;
  for (std::size_t i = 0; i < frame.stretches.size(); i++) {
    const Stretch& stretch = frame.stretches[i];
    if (stretch.kind != Stretch::Kept) continue;
    if (std::exchange(page, stretch.page) != page) finish();
    textures_.openKept(page);
    // With a texel more all around: between pixels the picture is mixed with what lies beside it.
    const Rect& clip = stretch.clip;
    canvas.cut({clip.x - 1, clip.y - 1, clip.w + 2, clip.h + 2});
    // The clear keeps to the scissor, so other pictures on the page stay.
    glClear(GL_COLOR_BUFFER_BIT);
    paintStretch(canvas, i, clip);
  }
  finish();
}
void Graphics::paintAside(const Canvas& canvas) {
  textures_.open(textures_.aside, canvas.to.width, canvas.to.height, GL_LINEAR);
  begin(canvas);
  for (std::size_t i = 0; i < canvas.frame.stretches.size(); i++)
    if (canvas.frame.stretches[i].kind == Stretch::Aside) paintStretch(canvas, i, canvas.frame.stretches[i].clip);
  finish();
}
void Graphics::paintBase(const Canvas& canvas) {
  textures_.open(textures_.base, canvas.to.width, canvas.to.height, GL_NEAREST);
  begin(canvas);
  paintAroundCover(canvas, canvas.frame.screen(), 0, base_.quads);
  finish();
}

// What is below the cover is painted around it alone. Whole pixels of the window: none twice, and none left out.
void Graphics::paintAroundCover(const Canvas& canvas, const Rect& place, std::size_t from, std::size_t until) {
  const auto& [cover, quad] = canvas.frame.cover;
  float k = canvas.scale, placeRight = place.x + place.w, placeBottom = place.y + place.h;
  // The cover is rounded inwards: at scale 1.5 a left edge at 5 is pixel 7.5 and becomes 8, so the
  // half covered pixel still gets what lies below.
  float left = std::max(std::ceil(cover.x * k) / k, place.x),
        right = std::min(std::floor((cover.x + cover.w) * k) / k, placeRight);
  float top = std::max(std::ceil(cover.y * k) / k, place.y),
        bottom = std::min(std::floor((cover.y + cover.h) * k) / k, placeBottom);
  constexpr float worthIt = 20000;
  bool isCovered = quad > from && quad < until && right > left && bottom > top && (right - left) * (bottom - top) > worthIt;
  if (!isCovered) return paintPlace(canvas, place, from, until);
  // Above, left, right and below the cover come the quads under it, then the cover and the rest
  // everywhere; strips without size drop out in paintPlace.
  paintPlace(canvas, {place.x, place.y, place.w, top - place.y}, from, quad);
  paintPlace(canvas, {place.x, top, left - place.x, bottom - top}, from, quad);
  paintPlace(canvas, {right, top, placeRight - right, bottom - top}, from, quad);
  paintPlace(canvas, {place.x, bottom, place.w, placeBottom - bottom}, from, quad);
  paintPlace(canvas, place, quad, until);
}
void Graphics::paintPlace(const Canvas& canvas, const Rect& place, std::size_t from, std::size_t until) {
  for (std::size_t i = 0; i < canvas.frame.stretches.size(); i++) {
    const Stretch& stretch = canvas.frame.stretches[i];
    if (stretch.kind != Stretch::Plain && stretch.kind != Stretch::Merged) continue;
    Rect clip = stretch.clip.within(place);
    if (clip.w > 0 && clip.h > 0) paintStretch(canvas, i, clip, from, until);
  }
}
void Graphics::paintStretch(const Canvas& canvas, std::size_t stretch, const Rect& clip, std::size_t from,
                            std::size_t until) {
  constexpr std::size_t fastQuads = 100;  // in one call; of many more llvmpipe forgets that they are quads
  const Frame& frame = canvas.frame;
  auto kind = frame.stretches[stretch].kind;
  std::size_t first = std::max(frame.stretches[stretch].first, from), end = std::min(frame.endOf(stretch), until);
  if (end <= first) return;
  if (clip.x > 0 || clip.y > 0 || clip.w < canvas.size.x || clip.h < canvas.size.y) canvas.cut(clip);
  else glDisable(GL_SCISSOR_TEST);
  while (first < end) {
    const Vertex* v = frame.quad(first);
    // Only a run's first quad is tested; unseen ones further in are drawn and cut off by the
    // scissor.
    if (Rect seen = placeOf(v, clip); seen.w <= 0 || seen.h <= 0) {
      ++first;
      continue;
    }
    const Shader& shader = shaders_.of(v);
    GLuint texture = textures_.of(*v, kind);
    std::size_t next = first + 1, most = isSoftware_ ? std::min(end, first + fastQuads) : end;
    // A run takes in only direct neighbours, so the order stays. The faded shader gets its alpha
    // as one uniform, so there a new alpha starts a new run too.
    for (const Vertex* w = v + 4; next < most && textures_.of(*w, kind) == texture && &shaders_.of(w) == &shader &&
                                  (&shader != &shaders_.faded || w->look.a == v->look.a);
         w += 4)
      ++next;
    use(shader);
    float share = v->look.a / 255.f;
    if (&shader == &shaders_.faded) glUniform4f(shader.share, share, share, share, share);
    glBindTexture(GL_TEXTURE_2D, texture);
    drawQuads(first, next - first);
    first = next;
  }
}

bool Graphics::chooseBase(const Frame& frame, const Viewport& to, std::size_t still) {
  constexpr int enough = 3;        // frames
  constexpr float worthIt = 2.5f;  // screens
  // A base has the size and direction of its target, so another viewport throws it away.
  if (base_.to != to) base_ = {.to = to};
  // The least of the last three counts is what held through all of them.
  base_.still = std::min(base_.still, still);
  if (++base_.frames < enough) return base_.quads > 0;
  base_.frames = 0;
  still = std::exchange(base_.still, SIZE_MAX);
  // A base never shrinks here: when fewer quads are the same, endBase has to have dropped it
  // before.
  if (still <= base_.quads) return base_.quads > 0;
  float covered = 0;
  for (std::size_t i = 0; i < frame.stretches.size() && frame.stretches[i].first < still; i++)
    for (std::size_t quad = std::max(frame.stretches[i].first, base_.quads); quad < std::min(frame.endOf(i), still);
         quad++) {
      // Only quads beyond the present base count, overlaps included: many layers over one place
      // are what makes a base pay.
      Rect place = placeOf(frame.quad(quad), frame.stretches[i].clip);
      covered += place.w * place.h;
    }
  if (covered > worthIt * frame.width * Screen::height) base_.quads = still, base_.isPainted = false;
  else if (base_.quads == 0) textures_.drop(textures_.base);
  return base_.quads > 0;
}

}  // namespace engine
