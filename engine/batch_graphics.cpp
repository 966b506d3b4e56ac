/*
 * Brings the quads that a batch has gathered to OpenGL ES 3. flush first fills the textures with
 * new pictures and one buffer with all corners, then walks the stretches in three rounds: pictures
 * that stay, groups painted aside, and at last the target itself, where the results of the earlier
 * rounds serve as textures. Graphics holds the driver's objects and is made at the first flush, so
 * a context must be current by then.
 */
#include "engine/batch.h"
#include <GLES3/gl3.h>
#include <GLES2/gl2ext.h>
#include <algorithm>
#include <array>
#include <cstddef>
#include <cstring>

namespace engine {

struct Painter::Batch::Graphics {
  // Software GL works for each pixel: `plain` asks for no more than a texture without mipmaps and one colour. Its colour must
  // stay flat: without that llvmpipe takes another way for upright quads, which mixes up their colours (Mesa 22.3).
  GLuint plain = 0, full = 0, array = 0, corners = 0, order = 0;
  GLint plainSize = 0, fullSize = 0;
  // Each level is a texture of its own instead of a mipmap: a vertex names its level, and paint
  // binds just that one.
  std::vector<std::array<GLuint, baked::levels>> textures;  // of each layer
  // The number of quads that the index buffer covers so far; it only grows.
  std::size_t ordered = 0;
  GLuint aside = 0, asideFrame = 0;  // the picture that groups are painted into
  int asideWidth = 0, asideHeight = 0;
  GLuint kept = 0, keptFrame = 0;    // the pictures that stay

  static GLuint link(const char* vertex, const char* fragment) {
    GLuint program = glCreateProgram();
    for (auto [kind, text] : {std::pair{GL_VERTEX_SHADER, vertex}, std::pair{GL_FRAGMENT_SHADER, fragment}}) {
      GLuint shader = glCreateShader(kind);
      glShaderSource(shader, 1, &text, nullptr);
      glCompileShader(shader);
      GLint good = 0;
      glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
      if (!good) {
        char message[1000] = "";
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        fail(std::string("the graphics driver refuses a shader: ") + message);
      }
      glAttachShader(program, shader);
      // The driver keeps an attached shader until its program lets go of it, so this only gives up
      // our name for it.
      glDeleteShader(shader);
    }
    glLinkProgram(program);
    return program;
  }
  Graphics() {
    // Texels arrive as whole 16-bit numbers, so 32768 becomes 0.5, the middle of the texture.
    // Positions count from the upper left corner downwards: (0, 0) becomes (-1, 1) for GL, and
    // size becomes (1, -1).
    plain = link(R"(#version 300 es
layout(location=0) in vec2 at;
layout(location=1) in vec2 texel;
layout(location=2) in vec4 tint;
uniform vec2 size;
out vec2 place;
flat out vec4 colour;
void main() {
  place = texel / 65536.0;
  colour = tint;
  gl_Position = vec4(at / size * vec2(2, -2) + vec2(-1, 1), 0, 1);
})", R"(#version 300 es
precision highp float;
uniform highp sampler2D picture;
in vec2 place;
flat in vec4 colour;
out vec4 pixel;
void main() { pixel = texture(picture, place) * colour; })");
    // The three shares of effect add up to 1: grey 0.5 and white 0.5 give 0.25 of the colours,
    // 0.25 grey and 0.5 white. White is c.a rather than 1 because the colours are premultiplied;
    // otherwise transparent pixels would light up.
    full = link(R"(#version 300 es
layout(location=0) in vec2 at;
layout(location=1) in vec2 texel;
layout(location=2) in vec4 tint;
layout(location=3) in vec2 more;                      // grey, white
uniform vec2 size;
out vec2 place;
out vec4 colour;
flat out vec3 effect;                         // what is left of the colours, grey, white
void main() {
  place = texel / 65536.0;
  colour = tint;
  effect = vec3((1.0 - more.x) * (1.0 - more.y), more.x * (1.0 - more.y), more.y);
  gl_Position = vec4(at / size * vec2(2, -2) + vec2(-1, 1), 0, 1);
})", R"(#version 300 es
precision highp float;
uniform highp sampler2D picture;
in vec2 place;
in vec4 colour;
flat in vec3 effect;
out vec4 pixel;
void main() {
  vec4 c = texture(picture, place);                                        // premultiplied
  c.rgb = c.rgb * effect.x + (dot(c.rgb, vec3(0.3, 0.59, 0.11)) * effect.y + c.a * effect.z);
  pixel = c * colour;
})");
    plainSize = glGetUniformLocation(plain, "size");
    fullSize = glGetUniformLocation(full, "size");
    glGenVertexArrays(1, &array);
    glGenBuffers(1, &corners);
    glGenBuffers(1, &order);
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    // The place in this list is the layout location in both shaders. isShare turns bytes into 0 to
    // 1, so 255 arrives as 1.0, while texels stay whole numbers for the shader to divide.
    struct {
      int count;
      GLenum type;
      bool isShare;
      std::size_t offset;
    } fields[] = {{2, GL_FLOAT, false, offsetof(Vertex, x)},
                  {2, GL_UNSIGNED_SHORT, false, offsetof(Vertex, u)},
                  {4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, r)},
                  {2, GL_UNSIGNED_BYTE, true, offsetof(Vertex, grey)}};
    for (GLuint i = 0; i < 4; i++) {
      glEnableVertexAttribArray(i);
      glVertexAttribPointer(i, fields[i].count, fields[i].type, fields[i].isShare, sizeof(Vertex),
                            reinterpret_cast<void*>(fields[i].offset));
    }
    // The vertex array remembers this binding, so binding the array in flush brings the index
    // buffer back, too; orderCorners relies on that.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order);
  }

  static GLuint makeTexture(int width, int height) {
    GLuint texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, width, height, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return texture;
  }
  // Makes the textures match the number of layers. Level i has its sides halved i times, as upload
  // expects; new textures have storage but no defined content yet.
  void makeRoom(std::size_t layers) {
    for (; textures.size() > layers; textures.pop_back()) glDeleteTextures(baked::levels, textures.back().data());
    while (textures.size() < layers) {
      auto& layer = textures.emplace_back();
      for (int i = 0; i < baked::levels; i++) layer[std::size_t(i)] = makeTexture(side >> i, side >> i);
    }
  }
  void beginAside(int width, int height) {
    if (width != asideWidth || height != asideHeight) {
      if (aside) glDeleteTextures(1, &aside);
      if (!asideFrame) glGenFramebuffers(1, &asideFrame);
      aside = makeTexture(asideWidth = width, asideHeight = height);
    }
    // Attached anew each time, since a change of size replaces the texture while the framebuffer
    // stays.
    glBindFramebuffer(GL_FRAMEBUFFER, asideFrame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, aside, 0);
    // glClear obeys the scissor, so a rectangle left over from before would leave old groups
    // standing outside of it.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  void beginKept() {
    if (!kept) {
      glGenFramebuffers(1, &keptFrame);
      kept = makeTexture(side, side);
      glBindFramebuffer(GL_FRAMEBUFFER, keptFrame);
      glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, kept, 0);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, keptFrame);
    // Only sets the colour. Clearing everything here would wipe pictures of earlier frames; paint
    // clears the rectangle of each stretch instead.
    glClearColor(0, 0, 0, 0);
  }
  // Uniforms belong to their program, so both need the new size whenever the target changes.
  void setSize(float width, float height) {
    glUseProgram(plain);
    glUniform2f(plainSize, width, height);
    glUseProgram(full);
    glUniform2f(fullSize, width, height);
  }
  void upload(const Patch& block, const std::string& pixels) {
    // The levels follow one another without gaps, four bytes a pixel: a block of 64x32 takes 8192
    // bytes, then its 32x16 level 2048.
    const char* level = pixels.data();
    for (int i = 0; i < baked::levels; i++) {
      int wide = block.width >> i, high = block.height >> i;
      glBindTexture(GL_TEXTURE_2D, textures[block.layer][std::size_t(i)]);
      glTexSubImage2D(GL_TEXTURE_2D, 0, block.x >> i, block.y >> i, wide, high, GL_BGRA_EXT, GL_UNSIGNED_BYTE, level);
      level += wide * high * 4;
    }
  }
  void orderCorners(std::size_t quads) {
    if (quads <= ordered) return;
    // Some room to spare, so that a slowly growing frame does not refill the buffer each time:
    // 1000 quads make it 2524.
    ordered = quads * 3 / 2 + 1024;
    std::vector<std::uint32_t> numbers;
    numbers.reserve(ordered * 6);
    // Two triangles share the diagonal from corner 0 to corner 2: the first quad gives 0 1 2 0 2
    // 3, the second 4 5 6 4 6 7.
    for (std::uint32_t first = 0; first < ordered * 4; first += 4)
      for (std::uint32_t corner : {0, 1, 2, 0, 2, 3}) numbers.push_back(first + corner);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(numbers.size() * 4), numbers.data(), GL_STATIC_DRAW);
  }
};

// Both stand here because destroying graphics_ needs the complete Graphics.
Painter::Batch::Batch() = default;
Painter::Batch::~Batch() = default;

void Painter::Batch::flush(const Viewport& to) {
  if (!graphics_) graphics_ = std::make_unique<Graphics>();
  Graphics& g = *graphics_;
  // Before the uploads, which index the textures by layer.
  g.makeRoom(skylines_.size());
  glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
  std::string pixels;
  for (auto& upload : uploads_) {
    // An upload with a cell has its pixels read only now, into a string that is reused; the others
    // bring their own.
    if (upload.cell) readPixels(*upload.cell, upload.isLarge, pixels);
    g.upload(upload.block, upload.cell ? pixels : upload.pixels);
  }
  uploads_.clear();

  glEnable(GL_BLEND);
  // For premultiplied colours: the source is added as it is, and what lies below keeps the share
  // that alpha leaves.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glBindVertexArray(g.array);
  glBindBuffer(GL_ARRAY_BUFFER, g.corners);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(count_ * sizeof(Vertex)), vertices_.data(), GL_STREAM_DRAW);
  // Needs g.array bound, as the index buffer is reached through it.
  g.orderCorners(quads());
  // paint sees these two by reference. They hold for the kept pictures first, painted at 1:1 in a
  // square texture, and are set anew for the window below.
  float scale = 1;
  int wholeHeight = side;
  auto paint = [&](std::size_t i, int x, int y) {
    // A stretch stores only its first quad; it ends where the next one begins, the last one with
    // the frame.
    std::size_t first = stretches_[i].first, end = i + 1 < stretches_.size() ? stretches_[i + 1].first : quads();
    if (end == first) return;
    const Rect& clip = stretches_[i].clip;
    // A kept stretch is cut even when it seems to cover everything, since its clear must not leave
    // its rectangle.
    bool isCut = stretches_[i].kind == Stretch::Kept || clip.x > 0 || clip.y > 0 || clip.w < width_ || clip.h < Screen::height;
    if (isCut) {
      // The edges are rounded, not the width, so that neighbours meet without gap or overlap: at
      // scale 1, 10.4 with width 10.4 ends at 21, just where a neighbour at 20.8 begins.
      int left = int(std::lround(clip.x * scale)), right = int(std::lround((clip.x + clip.w) * scale));
      int top = int(std::lround(clip.y * scale)), bottom = int(std::lround((clip.y + clip.h) * scale));
      glEnable(GL_SCISSOR_TEST);
      // GL counts from the bottom: in a height of 1080, a clip from 100 to 300 starts at 780.
      // Negative sizes would be a GL error, hence the max.
      glScissor(x + left, y + wholeHeight - bottom, std::max(right - left, 0), std::max(bottom - top, 0));
    } else {
      glDisable(GL_SCISSOR_TEST);
    }
    if (stretches_[i].kind == Stretch::Kept) glClear(GL_COLOR_BUFFER_BIT);
    // Corners 0 and 2 lie opposite each other, so comparing their colours finds a quad whose upper
    // and lower colours differ. The plain program would paint it in one flat colour.
    auto isFull = [](const Vertex* v) { return (v->grey | v->white) != 0 || std::memcmp(&v[0].r, &v[2].r, 4) != 0; };
    while (first < end) {
      const Vertex* v = &vertices_[first * 4];
      bool full = isFull(v);
      std::size_t to = first + 1;
      // Joins only neighbours that share texture and program into one draw call. Quads are never
      // reordered, as later ones must cover earlier ones.
      for (const Vertex* w = v + 4; to < end && w->layer == v->layer && w->level == v->level && isFull(w) == full; w += 4) ++to;
      glUseProgram(full ? g.full : g.plain);
      glBindTexture(GL_TEXTURE_2D, stretches_[i].kind == Stretch::Merged ? g.aside : v->layer == keptLayer ? g.kept : g.textures[v->layer][v->level]);
      // The last argument is an offset in bytes, with six indices of four bytes a quad: quad 10
      // starts at 240.
      glDrawElements(GL_TRIANGLES, GLsizei((to - first) * 6), GL_UNSIGNED_INT, reinterpret_cast<void*>(first * 6 * 4));
      first = to;
    }
  };
  auto has = [&](Stretch::Kind kind) { return std::any_of(stretches_.begin(), stretches_.end(), [&](auto& s) { return s.kind == kind; }); };
  GLint before = 0;
  // The caller's framebuffer need not be 0, so it is asked for and bound again after each round
  // that paints elsewhere.
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
  areKeptPainted_ = true;
  // This round comes first because quads of the later ones may show kept pictures painted in this
  // very frame.
  if (has(Stretch::Kept)) {
    g.beginKept();
    g.setSize(side, side);
    glViewport(0, 0, side, side);
    for (std::size_t i = 0; i < stretches_.size(); i++)
      if (stretches_[i].kind == Stretch::Kept) paint(i, 0, 0);
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
  }
  g.setSize(width_, Screen::height);
  // From units of the screen to pixels of the window: a viewport twice as high as Screen::height
  // gives 2.
  scale = float(to.height) / Screen::height;
  wholeHeight = to.height;
  if (has(Stretch::Aside)) {
    // Cleared once for all groups, which is why it happens before the loop and not for each
    // stretch.
    g.beginAside(to.width, to.height);
    glViewport(0, 0, to.width, to.height);
    for (std::size_t i = 0; i < stretches_.size(); i++)
      if (stretches_[i].kind == Stretch::Aside) paint(i, 0, 0);
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
  }
  // The scissor does not follow the viewport, so paint gets the same offset for it.
  glViewport(to.x, to.y, to.width, to.height);
  for (std::size_t i = 0; i < stretches_.size(); i++) {
    if (stretches_[i].kind == Stretch::Plain || stretches_[i].kind == Stretch::Merged) paint(i, to.x, to.y);
  }
  glDisable(GL_SCISSOR_TEST);
}

}  // namespace engine
