#include "engine/frames/batch.h"
#include <GLES3/gl3.h>
#include <GLES2/gl2ext.h>
#include <algorithm>
#include <array>
#include <atomic>
#include <cstddef>
#include <cstring>
#include <thread>

namespace engine {

// A graphics card gets few draw calls: one shader for all, and textures that know their smaller levels. Where the processor
// paints (llvmpipe), each pixel counts: plain textures, one for each level, and no more of a shader than a quad needs.
struct Painter::Batch::Graphics {
  struct Shader {
    GLuint program = 0;
    GLint size = 0;
  };
  // `bare` adds nothing to the picture: llvmpipe has a faster way for it, as long as the quads are upright, none reaches
  // beyond the edge, and there is no depth buffer. `faded` has the same way: one share of all colours, told with the call.
  // The colour of `plain` stays flat, because that way would mix it up (Mesa 22.3).
  Shader bare, faded, plain, full;
  Shader mixed;                                  // colours alone, without a picture
  GLint share = 0;                               // of `faded`
  static constexpr std::size_t fastQuads = 100;  // in one call; of many more llvmpipe forgets that they are quads
  GLuint array = 0, corners = 0, order = 0;
  bool bySoftware;
  std::vector<std::array<GLuint, baked::levels>> textures;  // of each layer; a graphics card has all levels in the first
  std::size_t ordered = 0;
  struct Page {  // that is painted into
    GLuint texture = 0, frame = 0;
    int width = 0, height = 0;
  };
  Page aside;                                      // groups
  Page base;                                       // what has not changed, from the first quad on
  std::array<Page, KeptPictures::mostPages> kept;  // the pictures that stay
  std::vector<GLuint> spare;                       // as large as a layer or page: making one takes longer than a frame may

  Shader link(const char* vertex, const char* fragment) const {
    Shader shader{glCreateProgram(), 0};
    for (auto [kind, text] : {std::pair{GL_VERTEX_SHADER, vertex}, std::pair{GL_FRAGMENT_SHADER, fragment}}) {
      GLuint part = glCreateShader(kind);
      const char* lines[] = {"#version 300 es\nprecision highp float;\n",
                             bySoftware ? "#define SHARPER\n" : "#define SHARPER , -0.25\n", text};
      glShaderSource(part, 3, lines, nullptr);
      glCompileShader(part);
      GLint good = 0;
      glGetShaderiv(part, GL_COMPILE_STATUS, &good);
      if (!good) {
        char message[1000] = "";
        glGetShaderInfoLog(part, sizeof message, nullptr, message);
        fail(std::string("the graphics driver refuses a shader: ") + message);
      }
      glAttachShader(shader.program, part);
      glDeleteShader(part);
    }
    glLinkProgram(shader.program);
    shader.size = glGetUniformLocation(shader.program, "size");
    return shader;
  }
  explicit Graphics(bool software) : bySoftware(software) {
    const char* textured = R"(
layout(location=0) in vec2 at;
layout(location=1) in vec2 texel;
uniform vec3 size;                                    // and -1: upside down
out vec2 place;
void main() {
  place = texel / 65536.0;
  gl_Position = vec4((at / size.xy * vec2(2, -2) + vec2(-1, 1)) * vec2(1, size.z), 0, 1);
})";
    bare = link(textured, R"(
uniform highp sampler2D picture;
in vec2 place;
out vec4 pixel;
void main() { pixel = texture(picture, place); })");
    faded = link(textured, R"(
uniform highp sampler2D picture;
uniform highp vec4 share;
in vec2 place;
out vec4 pixel;
void main() { pixel = texture(picture, place) * share; })");
    share = glGetUniformLocation(faded.program, "share");
    plain = link(R"(
layout(location=0) in vec2 at;
layout(location=1) in vec2 texel;
layout(location=2) in vec4 tint;
uniform vec3 size;                                    // and -1: upside down
out vec2 place;
flat out vec4 colour;
void main() {
  place = texel / 65536.0;
  colour = tint;
  gl_Position = vec4((at / size.xy * vec2(2, -2) + vec2(-1, 1)) * vec2(1, size.z), 0, 1);
})",
                 R"(
uniform highp sampler2D picture;
in vec2 place;
flat in vec4 colour;
out vec4 pixel;
void main() { pixel = texture(picture, place) * colour; })");
    mixed = link(R"(
layout(location=0) in vec2 at;
layout(location=2) in vec4 tint;
uniform vec3 size;                                    // and -1: upside down
out vec4 colour;
void main() {
  colour = tint;
  gl_Position = vec4((at / size.xy * vec2(2, -2) + vec2(-1, 1)) * vec2(1, size.z), 0, 1);
})",
                 R"(
in vec4 colour;
out vec4 pixel;
void main() { pixel = colour; })");
    full = link(R"(
layout(location=0) in vec2 at;
layout(location=1) in vec2 texel;
layout(location=2) in vec4 tint;
layout(location=3) in vec2 more;                      // grey, white
uniform vec3 size;                                    // and -1: upside down
out vec2 place;
out vec4 colour;
flat out vec3 effect;                         // what is left of the colours, grey, white
void main() {
  place = texel / 65536.0;
  colour = tint;
  effect = vec3((1.0 - more.x) * (1.0 - more.y), more.x * (1.0 - more.y), more.y);
  gl_Position = vec4((at / size.xy * vec2(2, -2) + vec2(-1, 1)) * vec2(1, size.z), 0, 1);
})",
                R"(
uniform highp sampler2D picture;
in vec2 place;
in vec4 colour;
flat in vec3 effect;
out vec4 pixel;
void main() {
  vec4 c = texture(picture, place SHARPER);                                // premultiplied
  c.rgb = c.rgb * effect.x + (dot(c.rgb, vec3(0.3, 0.59, 0.11)) * effect.y + c.a * effect.z);
  pixel = c * colour;
})");
    glReleaseShaderCompiler();  // it holds on to some megabytes
    glGenVertexArrays(1, &array);
    glGenBuffers(1, &corners);
    glGenBuffers(1, &order);
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    struct {
      int count;
      GLenum type;
      bool isShare;
      std::size_t offset;
    } fields[] = {{2, GL_FLOAT, false, offsetof(Vertex, x)},
                  {2, GL_UNSIGNED_SHORT, false, offsetof(Vertex, u)},
                  {4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, look.r)},
                  {2, GL_UNSIGNED_BYTE, true, offsetof(Vertex, look.grey)}};
    for (GLuint i = 0; i < 4; i++) {
      glEnableVertexAttribArray(i);
      glVertexAttribPointer(i, fields[i].count, fields[i].type, fields[i].isShare, sizeof(Vertex),
                            reinterpret_cast<void*>(fields[i].offset));
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order);
  }

  GLuint makeTexture(int width, int height, int levels = 1) const {
    GLuint texture = 0;
    GLenum format = bySoftware ? GL_BGRA_EXT : GL_RGBA;  // not every card knows the first
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    for (int i = 0; i < levels; i++)
      glTexImage2D(GL_TEXTURE_2D, i, GLint(format), width >> i, height >> i, 0, format, GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, levels - 1);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return texture;
  }
  GLuint takeLarge() {
    if (spare.empty()) return makeTexture(textureSide, textureSide);
    GLuint texture = spare.back();
    spare.pop_back();
    return texture;
  }
  std::size_t countLarge() const {
    return spare.size() + textures.size() +
           std::size_t(std::ranges::count_if(kept, [](auto& page) { return page.texture; }));
  }
  void makeRoom(std::size_t layers) {
    for (; textures.size() > layers; textures.pop_back()) {
      auto& layer = textures.back();
      if (bySoftware) spare.push_back(std::exchange(layer[0], 0));
      glDeleteTextures(baked::levels, layer.data());
    }
    while (textures.size() < layers) {
      auto& layer = textures.emplace_back();
      if (bySoftware) {
        layer[0] = takeLarge();
        for (int i = 1; i < baked::levels; i++) layer[std::size_t(i)] = makeTexture(textureSide >> i, textureSide >> i);
      } else {
        layer[0] = makeTexture(textureSide, textureSide, baked::levels);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R, GL_BLUE);  // the art begins with blue
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, GL_RED);
      }
    }
  }
  // llvmpipe holds on to the textures of a picture until it paints as many pictures at once again: one at a time, then, or
  // what was freed long ago still takes memory.
  void finish() const {
    if (bySoftware) glFinish();
  }
  void begin(Page& page, int width, int height, GLint filter) {
    if (width != page.width || height != page.height) {
      drop(page);
      page = {makeTexture(width, height), 0, width, height};
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    }
    open(page);
    glDisable(GL_SCISSOR_TEST);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  static void open(Page& page) {
    bool isNew = !page.frame;
    if (isNew) glGenFramebuffers(1, &page.frame);
    glBindFramebuffer(GL_FRAMEBUFFER, page.frame);
    if (isNew) glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, page.texture, 0);
  }
  static void drop(Page& page) {
    glDeleteFramebuffers(1, &page.frame);
    glDeleteTextures(1, &page.texture);  // 0 is nothing to both
    page = {};
  }
  void paintBase(std::size_t quad) const {
    glUseProgram(bare.program);
    glBindTexture(GL_TEXTURE_2D, base.texture);
    glDrawElements(GL_TRIANGLES, 6, GL_UNSIGNED_INT, reinterpret_cast<void*>(quad * 6 * 4));
  }
  void beginKept(Page& page) {
    if (!page.texture) page.texture = takeLarge();
    open(page);
  }
  void releaseKept(const KeptPictures& used) {
    for (std::size_t i = 0; i < kept.size(); i++) {
      if (!kept[i].texture || used.isUsed(i)) continue;
      glDeleteFramebuffers(1, &kept[i].frame);
      spare.push_back(kept[i].texture);
      kept[i] = {};
    }
  }
  // Some are made before they are needed: at first, and later while nothing else is new.
  void keepReady(bool isCalm) {
    constexpr std::size_t atFirst = 5, most = 7;
    for (; countLarge() > most && !spare.empty(); spare.pop_back()) glDeleteTextures(1, &spare.back());
    while (countLarge() < atFirst || (isCalm && spare.empty() && countLarge() < most))
      spare.push_back(makeTexture(textureSide, textureSide));
  }
  void setSize(float width, float height, bool isTurned = false) {
    for (const Shader& shader : {bare, faded, plain, mixed, full}) {
      glUseProgram(shader.program);
      glUniform3f(shader.size, width, height, isTurned ? -1 : 1);
    }
  }
  void upload(const Patch& block, const char* level) {
    for (int i = 0; i < baked::levels; i++) {
      int wide = block.width >> i, high = block.height >> i;
      glBindTexture(GL_TEXTURE_2D, textures[block.layer][std::size_t(bySoftware ? i : 0)]);
      glTexSubImage2D(GL_TEXTURE_2D, bySoftware ? 0 : i, block.x >> i, block.y >> i, wide, high,
                      bySoftware ? GL_BGRA_EXT : GL_RGBA, GL_UNSIGNED_BYTE, level);
      level += wide * high * 4;
    }
  }

  const Shader& shaderFor(const Vertex* v) const {
    if (!bySoftware) return full;
    bool isOneTexel = v[0].u == v[1].u && v[0].u == v[2].u && v[0].v == v[2].v;  // a white one
    if (isOneTexel && (v->look.grey | v->look.white) == 0) return mixed;
    if (!isEven(v)) return full;
    if (v->look.r != v->look.g || v->look.g != v->look.b || v->look.b != v->look.a) return plain;
    return v->look.a == 255 ? bare : faded;
  }
  // A driver without a card compiles a shader when it is first used: better now than when a window opens.
  void useAll() const {
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, 0, 0);
    glBindTexture(GL_TEXTURE_2D, textures[0][0]);
    for (const Shader& shader : {bare, faded, plain, mixed, full}) {
      glUseProgram(shader.program);
      glDrawElements(GL_TRIANGLES, 6, GL_UNSIGNED_INT, nullptr);
    }
  }
  GLuint textureFor(const Vertex& v, Stretch::Kind kind) const {
    if (kind == Stretch::Merged) return aside.texture;
    if (v.layer > KeptPictures::firstLayer - KeptPictures::mostPages)
      return kept[KeptPictures::firstLayer - v.layer].texture;
    return textures[v.layer][bySoftware ? v.level : 0];
  }
  void orderCorners(std::size_t quads) {
    if (quads <= ordered) return;
    ordered = quads * 3 / 2 + 1024;
    std::vector<std::uint32_t> numbers;
    numbers.reserve(ordered * 6);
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
    int left = int(std::lround(to.x * scale)), right = int(std::lround((to.x + to.w) * scale));
    int top = int(std::lround(to.y * scale)), bottom = int(std::lround((to.y + to.h) * scale));
    glEnable(GL_SCISSOR_TEST);
    glScissor(x + left, y + (isTurned ? top : height - bottom), std::max(right - left, 0), std::max(bottom - top, 0));
  }
};

void Painter::Batch::paint(std::size_t stretch, const Canvas& to, const Rect& clip, std::size_t from, std::size_t until) {
  Graphics& g = *graphics_;
  auto kind = now_.stretches[stretch].kind;
  std::size_t first = std::max(now_.stretches[stretch].first, from), end = std::min(now_.endOf(stretch), until);
  if (end <= first) return;
  if (kind == Stretch::Kept || clip.x > 0 || clip.y > 0 || clip.w < now_.width || clip.h < Screen::height) to.cut(clip);
  else glDisable(GL_SCISSOR_TEST);
  if (kind == Stretch::Kept) glClear(GL_COLOR_BUFFER_BIT);
  while (first < end) {
    const Vertex* v = now_.quad(first);
    if (Rect seen = placeOf(v, clip); seen.w <= 0 || seen.h <= 0) {
      ++first;
      continue;
    }
    const auto& shader = g.shaderFor(v);
    GLuint texture = g.textureFor(*v, kind);
    std::size_t next = first + 1;
    std::size_t most = g.bySoftware ? std::min(end, first + Graphics::fastQuads) : end;
    for (const Vertex* w = v + 4; next < most && g.textureFor(*w, kind) == texture && &g.shaderFor(w) == &shader &&
                                  (&shader != &g.faded || w->look.a == v->look.a);
         w += 4)
      ++next;
    glUseProgram(shader.program);
    if (&shader == &g.faded)
      glUniform4f(g.share, v->look.a / 255.f, v->look.a / 255.f, v->look.a / 255.f, v->look.a / 255.f);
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
  float left = std::max(std::ceil(cover.x * to.scale) / to.scale, part.x),
        top = std::max(std::ceil(cover.y * to.scale) / to.scale, part.y);
  float right = std::min(std::floor((cover.x + cover.w) * to.scale) / to.scale, part.x + part.w);
  float bottom = std::min(std::floor((cover.y + cover.h) * to.scale) / to.scale, part.y + part.h);
  constexpr float worthIt = 20000;
  bool isCovered = now_.cover.quad > from && now_.cover.quad < until && right > left && bottom > top &&
                   (right - left) * (bottom - top) > worthIt;
  if (!isCovered) return paintPart(to, part, from, until);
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
  g.releaseKept(kept);
  g.makeRoom(std::size_t(pictures.layers()));
  if (keeps) g.keepReady(!pictures.hasNew());
  glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
  pictures.bring([&](const Patch& block, const char* pixels) { g.upload(block, pixels); });

  finish();
  bool hasBase = keeps && still && chooseBase(to, *still);
  if (hasBase) addBase(to.isTurned);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glBindVertexArray(g.array);
  glBindBuffer(GL_ARRAY_BUFFER, g.corners);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(now_.quads * 4 * sizeof(Vertex)), now_.vertices.data(), GL_STREAM_DRAW);
  g.orderCorners(now_.quads);
  if (hasBase) --now_.quads;
  if (isNew && keeps && now_.quads > 0) g.useAll();
  auto has = [&](Stretch::Kind kind) {
    return std::any_of(now_.stretches.begin(), now_.stretches.end(), [&](auto& s) { return s.kind == kind; });
  };
  GLint before = 0;
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
  kept.painted();
  calls_ = 0;
  if (has(Stretch::Kept)) {
    glClearColor(0, 0, 0, 0);
    g.setSize(textureSide, textureSide);
    glViewport(0, 0, textureSide, textureSide);
    std::uint8_t page = 0;
    for (std::size_t i = 0; i < now_.stretches.size(); i++)
      if (now_.stretches[i].kind == Stretch::Kept) {
        if (std::exchange(page, now_.stretches[i].page) != page) g.finish();
        g.beginKept(g.kept[now_.stretches[i].page]);
        paint(i, {0, 0, textureSide}, now_.stretches[i].clip);
      }
    g.finish();
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
  }
  g.setSize(now_.width, Screen::height);
  float scale = float(to.height) / Screen::height;
  if (has(Stretch::Aside)) {
    glClearColor(0, 0, 0, 0);
    g.begin(g.aside, to.width, to.height, GL_LINEAR);
    glViewport(0, 0, to.width, to.height);
    for (std::size_t i = 0; i < now_.stretches.size(); i++)
      if (now_.stretches[i].kind == Stretch::Aside) paint(i, {0, 0, to.height, scale}, now_.stretches[i].clip);
    g.finish();
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
  }
  if (to.isTurned) g.setSize(now_.width, Screen::height, true);
  glClearColor(0, 0, 0, 1);
  if (hasBase && !std::exchange(base_.isPainted, true)) {
    g.begin(g.base, to.width, to.height, GL_NEAREST);
    glViewport(0, 0, to.width, to.height);
    paintAroundCover({0, 0, to.height, scale, to.isTurned}, {0, 0, now_.width, Screen::height}, 0, base_.quads);
    g.finish();
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
  }
  glViewport(to.x, to.y, to.width, to.height);
  Canvas canvas{to.x, to.y, to.height, scale, to.isTurned};
  for (const Rect& part : parts) {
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
  if (++base_.frames < enough) return base_.quads > 0;
  base_.frames = 0;
  std::size_t still = std::exchange(base_.still, SIZE_MAX);
  if (still <= base_.quads) return base_.quads > 0;
  float covered = 0;
  for (std::size_t i = 0; i < now_.stretches.size() && now_.stretches[i].first < still; i++)
    for (std::size_t quad = std::max(now_.stretches[i].first, base_.quads); quad < std::min(now_.endOf(i), still); quad++) {
      Rect place = placeOf(now_.quad(quad), now_.stretches[i].clip);
      covered += place.w * place.h;
    }
  if (covered > worthIt * now_.width * Screen::height) base_.quads = still, base_.isPainted = false;
  else if (base_.quads == 0) graphics_->drop(graphics_->base);
  return base_.quads > 0;
}
void Painter::Batch::addBase(bool isTurned) {  // as the last quad, which no stretch paints
  Vertex* corner = add();
  for (auto [right, down] : {std::pair{0, 0}, {1, 0}, {1, 1}, {0, 1}})
    *corner++ = {.x = right * now_.width,
                 .y = down * Screen::height,
                 .u = std::uint16_t(right * 65535),
                 .v = std::uint16_t((isTurned ? down : 1 - down) * 65535)};
}

}  // namespace engine
