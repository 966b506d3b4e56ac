/*
 * Paints the batch's quads with OpenGL. flush uploads the quads of the picture into one vertex
 * buffer, then draws them in passes: kept pages, the picture aside, the base, and last the parts
 * of the window. The passes go through paint, which walks one stretch and joins neighbouring quads
 * of the same shader and texture into one draw call. A canvas turns screen units into pixels of
 * the target. The vertex array must be bound before anything is drawn.
 */
#include "engine/frames/batch.h"
#include "engine/frames/shaders.h"
#include "engine/frames/textures.h"
#include <algorithm>
#include <cstddef>

namespace engine {

struct Painter::Batch::Graphics {
  static constexpr std::size_t fastQuads = 100;  // in one call; of many more llvmpipe forgets that they are quads
  bool bySoftware;
  Shaders shaders;
  Textures textures;
  GLuint array = 0, corners = 0, order = 0;
  std::size_t ordered = 0;

  explicit Graphics(bool software) : bySoftware(software), shaders(software), textures(software) {
    glGenVertexArrays(1, &array);
    glGenBuffers(1, &corners);
    glGenBuffers(1, &order);
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    // The attribute number goes up with each call, so the order of the four calls below fixes
    // locations 0 to 3 for the shaders.
    auto field = [at = GLuint(0)](int count, GLenum type, bool isShare, std::size_t offset) mutable {
      glEnableVertexAttribArray(at);
      glVertexAttribPointer(at++, count, type, isShare, sizeof(Vertex), reinterpret_cast<void*>(offset));
    };
    field(2, GL_FLOAT, false, offsetof(Vertex, x));
    field(2, GL_UNSIGNED_SHORT, false, offsetof(Vertex, u));
    field(4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, look.r));
    field(2, GL_UNSIGNED_BYTE, true, offsetof(Vertex, look.grey));
    // The vertex array remembers this binding, so binding the array in flush brings the corner
    // order back too.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order);
  }
  // llvmpipe holds on to the textures of a picture until it paints as many pictures at once again: one at a time, then, or
  // what was freed long ago still takes memory.
  void finish() const {
    if (bySoftware) glFinish();
  }
  void paintBase(std::size_t quad) const {
    glUseProgram(shaders.bare.program);
    glBindTexture(GL_TEXTURE_2D, textures.base.texture);
    glDrawElements(GL_TRIANGLES, 6, GL_UNSIGNED_INT, reinterpret_cast<void*>(quad * 6 * 4));
  }
  // A driver without a card compiles a shader when it is first used: better now than when a window opens.
  void useAll() const {
    glEnable(GL_SCISSOR_TEST);
    // With an empty scissor the draws below reach the driver but change no pixel.
    glScissor(0, 0, 0, 0);
    glBindTexture(GL_TEXTURE_2D, textures.of({}, Stretch::Plain));
    for (const Shader& shader : shaders.all()) {
      glUseProgram(shader.program);
      // Draws the first quad of the buffers, so flush calls this after the upload and only if
      // there is a quad.
      glDrawElements(GL_TRIANGLES, 6, GL_UNSIGNED_INT, nullptr);
    }
  }
  void orderCorners(std::size_t quads) {
    if (quads <= ordered) return;
    // Room to spare, so that a slowly growing picture seldom uploads again: 1000 quads make room
    // for 2524.
    ordered = quads * 3 / 2 + 1024;
    std::vector<std::uint32_t> numbers;
    numbers.reserve(ordered * 6);
    // Quad 2 owns corners 8 to 11 and becomes the triangles 8 9 10 and 8 10 11.
    for (std::uint32_t first = 0; first < ordered * 4; first += 4)
      for (std::uint32_t corner : {0, 1, 2, 0, 2, 3}) numbers.push_back(first + corner);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(numbers.size() * 4), numbers.data(), GL_STATIC_DRAW);
  }
};

Painter::Batch::Batch() = default;
Painter::Batch::~Batch() = default;
void Painter::Batch::forgetGraphics() {
  graphics_.reset();
  kept.clear();
  base_ = {};
  dropPictures();
}

// ---- Painting.
struct Painter::Batch::Canvas {
  int x, y, height;  // where it lies in what is painted into; pixels
  float scale = 1;   // pixels for one of the screen
  bool isTurned = false;

  void cut(const Rect& to) const {
    // The edges are rounded, not the sizes, so rectangles that share an edge neither overlap nor
    // leave a gap.
    int left = int(std::lround(to.x * scale)), right = int(std::lround((to.x + to.w) * scale));
    int top = int(std::lround(to.y * scale)), bottom = int(std::lround((to.y + to.h) * scale));
    glEnable(GL_SCISSOR_TEST);
    // OpenGL counts rows from below: at scale 1.5 and height 1080, y 10 to 30 is pixel 15 to 45
    // from the top and starts at row 1035. A turned picture has its top at row 0. A negative size
    // would be an error, hence the zeros.
    glScissor(x + left, y + (isTurned ? top : height - bottom), std::max(right - left, 0), std::max(bottom - top, 0));
  }
};

void Painter::Batch::paint(std::size_t stretch, const Canvas& to, const Rect& clip, std::size_t from, std::size_t until) {
  Graphics& g = *graphics_;
  auto kind = now_.stretches[stretch].kind;
  std::size_t first = std::max(now_.stretches[stretch].first, from), end = std::min(now_.endOf(stretch), until);
  if (end <= first) return;
  // A kept stretch is cut in any case, because the clear below obeys the scissor and would
  // otherwise wipe the whole page.
  if (kind == Stretch::Kept || clip.x > 0 || clip.y > 0 || clip.w < now_.width || clip.h < Screen::height) to.cut(clip);
  else glDisable(GL_SCISSOR_TEST);
  if (kind == Stretch::Kept) glClear(GL_COLOR_BUFFER_BIT);
  while (first < end) {
    const Vertex* v = now_.quad(first);
    // Quads out of sight are skipped only here, at the start of a run; inside one they are drawn
    // along.
    if (Rect seen = placeOf(v, clip); seen.w <= 0 || seen.h <= 0) {
      ++first;
      continue;
    }
    const auto& shader = g.shaders.of(v);
    GLuint texture = g.textures.of(*v, kind);
    std::size_t next = first + 1;
    std::size_t most = g.bySoftware ? std::min(end, first + Graphics::fastQuads) : end;
    // The faded shader takes its share as one uniform for the whole call, so there a different
    // alpha ends the run as well. In software 250 equal quads become calls of 100, 100 and 50.
    for (const Vertex* w = v + 4; next < most && g.textures.of(*w, kind) == texture && &g.shaders.of(w) == &shader &&
                                  (&shader != &g.shaders.faded || w->look.a == v->look.a);
         w += 4)
      ++next;
    glUseProgram(shader.program);
    if (&shader == &g.shaders.faded)
      glUniform4f(shader.share, v->look.a / 255.f, v->look.a / 255.f, v->look.a / 255.f, v->look.a / 255.f);
    glBindTexture(GL_TEXTURE_2D, texture);
    glDrawElements(GL_TRIANGLES, GLsizei((next - first) * 6), GL_UNSIGNED_INT, reinterpret_cast<void*>(first * 6 * 4));
    ++calls_;
    first = next;
  }
}
void Painter::Batch::paintPart(const Canvas& to, const Rect& part, std::size_t from, std::size_t until) {
  for (std::size_t i = 0; i < now_.stretches.size(); i++) {
    if (now_.stretches[i].kind != Stretch::Plain && now_.stretches[i].kind != Stretch::Merged) continue;
    Rect clip = now_.stretches[i].clip.within(part);
    if (clip.w > 0 && clip.h > 0) paint(i, to, clip, from, until);
  }
}
// What is below the cover is painted around it alone. Whole pixels of the window: none twice, and none left out.
void Painter::Batch::paintAroundCover(const Canvas& to, const Rect& part, std::size_t from, std::size_t until) {
  const Rect& cover = now_.cover.place;
  // The cover is rounded inwards to whole pixels: at scale 1.5 a left edge at 11 is pixel 16.5,
  // becomes 17 and so 11.33. A pixel it covers only in part thus still gets what lies below.
  float left = std::max(std::ceil(cover.x * to.scale) / to.scale, part.x),
        top = std::max(std::ceil(cover.y * to.scale) / to.scale, part.y);
  float right = std::min(std::floor((cover.x + cover.w) * to.scale) / to.scale, part.x + part.w);
  float bottom = std::min(std::floor((cover.y + cover.h) * to.scale) / to.scale, part.y + part.h);
  constexpr float worthIt = 20000;
  bool isCovered = now_.cover.quad > from && now_.cover.quad < until && right > left && bottom > top &&
                   (right - left) * (bottom - top) > worthIt;
  if (!isCovered) return paintPart(to, part, from, until);
  // Four strips get the quads below the cover: above and under it at full width, left and right of
  // it in between. The last call then paints the cover's quad and those after it over the whole
  // part.
  paintPart(to, {part.x, part.y, part.w, top - part.y}, from, now_.cover.quad);
  paintPart(to, {part.x, top, left - part.x, bottom - top}, from, now_.cover.quad);
  paintPart(to, {right, top, part.x + part.w - right, bottom - top}, from, now_.cover.quad);
  paintPart(to, {part.x, bottom, part.w, part.y + part.h - bottom}, from, now_.cover.quad);
  paintPart(to, part, now_.cover.quad, until);
}

void Painter::Batch::flush(const Viewport& to) { flush(to, {now_.screen()}, nullptr); }
void Painter::Batch::flush(const Viewport& to, const Changes& changes) { flush(to, changes.places, &changes.still); }
void Painter::Batch::flush(const Viewport& to, const std::vector<Rect>& parts, const std::size_t* still) {
  bool isNew = !graphics_;
  if (isNew) graphics_ = std::make_unique<Graphics>(keeps);
  Graphics& g = *graphics_;
  g.finish();
  g.textures.prepare(pictures, kept);
  pictures.bring([&](const Patch& block, const char* pixels) { g.textures.bring(block, pixels); });

  finish();
  bool hasBase = keeps && still && chooseBase(to, *still);
  // Has to come before the upload, which must contain the extra quad.
  if (hasBase) addBase(to.isTurned);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glBindVertexArray(g.array);
  glBindBuffer(GL_ARRAY_BUFFER, g.corners);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(now_.quads * 4 * sizeof(Vertex)), now_.vertices.data(), GL_STREAM_DRAW);
  g.orderCorners(now_.quads);
  // The base's quad is uploaded but no longer counted: with 300 others it is quad 300, the number
  // paintBase gets.
  if (hasBase) --now_.quads;
  if (isNew && keeps && now_.quads > 0) g.useAll();
  auto has = [&](Stretch::Kind kind) {
    return std::any_of(now_.stretches.begin(), now_.stretches.end(), [&](auto& s) { return s.kind == kind; });
  };
  GLint before = 0;
  // The caller may have bound a framebuffer of its own, so the passes into textures put it back.
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
  kept.painted();
  calls_ = 0;
  if (has(Stretch::Kept)) {
    glClearColor(0, 0, 0, 0);
    g.shaders.setSize({textureSide, textureSide}, false);
    glViewport(0, 0, textureSide, textureSide);
    std::uint8_t page = 0;
    for (std::size_t i = 0; i < now_.stretches.size(); i++)
      if (now_.stretches[i].kind == Stretch::Kept) {
        if (std::exchange(page, now_.stretches[i].page) != page) g.finish();
        g.textures.openKept(page);
        paint(i, {0, 0, textureSide}, now_.stretches[i].clip);
      }
    g.finish();
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
  }
  g.shaders.setSize({now_.width, Screen::height}, false);
  float scale = float(to.height) / Screen::height;
  if (has(Stretch::Aside)) {
    glClearColor(0, 0, 0, 0);
    g.textures.open(g.textures.aside, to.width, to.height, GL_LINEAR);
    glViewport(0, 0, to.width, to.height);
    for (std::size_t i = 0; i < now_.stretches.size(); i++)
      if (now_.stretches[i].kind == Stretch::Aside) paint(i, {0, 0, to.height, scale}, now_.stretches[i].clip);
    g.finish();
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
  }
  if (to.isTurned) g.shaders.setSize({now_.width, Screen::height}, true);
  glClearColor(0, 0, 0, 1);
  if (hasBase && !std::exchange(base_.isPainted, true)) {
    g.textures.open(g.textures.base, to.width, to.height, GL_NEAREST);
    glViewport(0, 0, to.width, to.height);
    paintAroundCover({0, 0, to.height, scale, to.isTurned}, {0, 0, now_.width, Screen::height}, 0, base_.quads);
    g.finish();
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
  }
  glViewport(to.x, to.y, to.width, to.height);
  Canvas canvas{to.x, to.y, to.height, scale, to.isTurned};
  for (const Rect& part : parts) {
    // The cut also bounds the clear or the copy of the base, so the rest of the window keeps its
    // pixels. With a base, painting goes on at the first quad it lacks.
    canvas.cut(part);
    if (hasBase) g.paintBase(now_.quads);
    else glClear(GL_COLOR_BUFFER_BIT);
    paintAroundCover(canvas, part, hasBase ? base_.quads : 0, now_.quads);
  }
  glDisable(GL_SCISSOR_TEST);
}

// What has been the same for some frames, from the first quad on, is painted once into a picture of its own, if that takes
// long: a map below a window, say.
bool Painter::Batch::chooseBase(const Viewport& to, std::size_t stillNow) {
  constexpr int enough = 3;        // frames
  constexpr float worthIt = 2.5f;  // screens
  if (base_.to != to) base_ = {.to = to};
  base_.still = std::min(base_.still, stillNow);
  // Two frames of three only gather the smallest count of still quads; the third decides with it.
  if (++base_.frames < enough) return base_.quads > 0;
  base_.frames = 0;
  std::size_t still = std::exchange(base_.still, SIZE_MAX);
  if (still <= base_.quads) return base_.quads > 0;
  // Overlapping quads count each time, as each costs painting; those already in the base are left
  // out.
  float covered = 0;
  for (std::size_t i = 0; i < now_.stretches.size() && now_.stretches[i].first < still; i++)
    for (std::size_t quad = std::max(now_.stretches[i].first, base_.quads); quad < std::min(now_.endOf(i), still); quad++) {
      Rect place = placeOf(now_.quad(quad), now_.stretches[i].clip);
      covered += place.w * place.h;
    }
  if (covered > worthIt * now_.width * Screen::height) base_.quads = still, base_.isPainted = false;
  else if (base_.quads == 0) graphics_->textures.drop(graphics_->textures.base);
  return base_.quads > 0;
}
void Painter::Batch::addBase(bool isTurned) {  // as the last quad, which no stretch paints
  Vertex* corner = add();
  // The corners go round from the top left, as orderCorners expects. Row 0 of a texture is its
  // lowest, so the top takes v 65535, or 0 if the base was painted turned.
  for (auto [right, down] : {std::pair{0, 0}, {1, 0}, {1, 1}, {0, 1}})
    *corner++ = {.x = right * now_.width,
                 .y = down * Screen::height,
                 .u = std::uint16_t(right * 65535),
                 .v = std::uint16_t((isTurned ? down : 1 - down) * 65535)};
}

}  // namespace engine
