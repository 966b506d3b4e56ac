#include "engine/batch.h"
#include <GLES3/gl3.h>
#include <algorithm>

namespace engine {

struct Painter::Batch::Graphics {
  GLuint program = 0, texture = 0, array = 0, corners = 0, order = 0;
  GLint size = 0;
  int layers = 0;
  unsigned held = 0;  // the generation of its pictures
  std::size_t ordered = 0;
  GLuint aside = 0, asideFrame = 0;  // the picture that groups are painted into
  int asideWidth = 0, asideHeight = 0;

  void attach(GLenum kind, const char* text) {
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
    glDeleteShader(shader);
  }
  Graphics() {
    program = glCreateProgram();
    attach(GL_VERTEX_SHADER, R"(#version 300 es
layout(location=0) in vec2 at;
layout(location=1) in vec2 texel;
layout(location=2) in vec4 tint;
layout(location=3) in vec4 more;                      // layer, grey, white
uniform vec2 size;
out highp vec2 place;
out mediump vec4 colour;
flat out mediump vec3 effect;                         // what is left of the colours, grey, white
flat out highp float layer;
void main() {
  place = texel / 65536.0;
  layer = floor(more.x * 255.0 + 0.5);
  colour = tint;
  effect = vec3((1.0 - more.y) * (1.0 - more.z), more.y * (1.0 - more.z), more.z);
  gl_Position = vec4(at / size * vec2(2, -2) + vec2(-1, 1), 0, 1);
})");
    attach(GL_FRAGMENT_SHADER, R"(#version 300 es
precision mediump float;
uniform mediump sampler2DArray pictures;
in highp vec2 place;
in vec4 colour;
flat in vec3 effect;
flat in highp float layer;
out vec4 pixel;
void main() {
  vec4 c = texture(pictures, vec3(place, layer), -0.25);                  // premultiplied
  c.rgb = c.rgb * effect.x + (dot(c.rgb, vec3(0.3, 0.59, 0.11)) * effect.y + c.a * effect.z);
  pixel = c * colour;
})");
    glLinkProgram(program);
    size = glGetUniformLocation(program, "size");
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
    } fields[] = {{2, GL_FLOAT, false, 0},
                  {2, GL_UNSIGNED_SHORT, false, 8},
                  {4, GL_UNSIGNED_BYTE, true, 12},
                  {4, GL_UNSIGNED_BYTE, true, 16}};
    for (GLuint i = 0; i < 4; i++) {
      glEnableVertexAttribArray(i);
      glVertexAttribPointer(i, fields[i].count, fields[i].type, fields[i].isShare, sizeof(Vertex),
                            reinterpret_cast<void*>(fields[i].offset));
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order);
  }

  // The number of layers is fixed when a texture is made: a larger one takes over what the old one held. That takes its
  // time, so there are enough for most scenes from the beginning; memory is taken when a layer is first filled.
  void makeRoom(int wanted, unsigned generation) {
    wanted = std::max(6, wanted + wanted % 2);
    if (std::exchange(held, generation) != generation && layers > wanted) {  // nothing in it counts any more
      glDeleteTextures(1, &texture);
      texture = 0;
      layers = 0;
    }
    if (wanted <= layers) return;
    GLuint old = texture;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, baked::levels, GL_RGBA8, side, side, wanted);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    if (old) {
      GLint before = 0;
      glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &before);
      GLuint reader = 0;
      glGenFramebuffers(1, &reader);
      glBindFramebuffer(GL_READ_FRAMEBUFFER, reader);
      for (int layer = 0; layer < layers; layer++)
        for (int level = 0; level < baked::levels; level++) {
          glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, old, level, layer);
          glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, 0, 0, side >> level, side >> level);
        }
      glBindFramebuffer(GL_READ_FRAMEBUFFER, GLuint(before));
      glDeleteFramebuffers(1, &reader);
      glDeleteTextures(1, &old);
    }
    layers = wanted;
  }
  void beginAside(int width, int height) {
    if (width != asideWidth || height != asideHeight) {
      if (aside) glDeleteTextures(1, &aside);
      if (!asideFrame) glGenFramebuffers(1, &asideFrame);
      glGenTextures(1, &aside);
      glBindTexture(GL_TEXTURE_2D_ARRAY, aside);
      glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, GL_RGBA8, asideWidth = width, asideHeight = height, 1);
      glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
      glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
      glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
      glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
      glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, asideFrame);
    glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, aside, 0, 0);
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  void upload(const Patch& block, const std::string& pixels) {
    const char* level = pixels.data();
    for (int i = 0; i < baked::levels; i++) {
      int wide = block.width >> i, high = block.height >> i;
      glTexSubImage3D(GL_TEXTURE_2D_ARRAY, i, block.x >> i, block.y >> i, block.layer, wide, high, 1, GL_RGBA,
                      GL_UNSIGNED_BYTE, level);
      level += wide * high * 4;
    }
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

void Painter::Batch::flush(const Viewport& to) {
  if (!graphics_) graphics_ = std::make_unique<Graphics>();
  Graphics& g = *graphics_;
  g.makeRoom(layers(), generation_);
  glBindTexture(GL_TEXTURE_2D_ARRAY, g.texture);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
  std::string pixels;
  for (auto& upload : uploads_) {
    if (upload.cell) readPixels(*upload.cell, upload.isLarge, pixels);
    g.upload(upload.block, upload.cell ? pixels : upload.pixels);
  }
  uploads_.clear();

  glUseProgram(g.program);
  glUniform2f(g.size, width_, Screen::height);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glBindVertexArray(g.array);
  glBindBuffer(GL_ARRAY_BUFFER, g.corners);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(count_ * sizeof(Vertex)), vertices_.data(), GL_STREAM_DRAW);
  g.orderCorners(quads());
  float scale = float(to.height) / Screen::height;
  auto paint = [&](std::size_t i, int x, int y) {
    std::size_t first = stretches_[i].first, end = i + 1 < stretches_.size() ? stretches_[i + 1].first : quads();
    if (end == first) return;
    const Rect& clip = stretches_[i].clip;
    bool isCut = clip.x > 0 || clip.y > 0 || clip.w < width_ || clip.h < Screen::height;
    if (isCut) {
      int left = int(std::lround(clip.x * scale)), right = int(std::lround((clip.x + clip.w) * scale));
      int top = int(std::lround(clip.y * scale)), bottom = int(std::lround((clip.y + clip.h) * scale));
      glEnable(GL_SCISSOR_TEST);
      glScissor(x + left, y + to.height - bottom, std::max(right - left, 0), std::max(bottom - top, 0));
    } else {
      glDisable(GL_SCISSOR_TEST);
    }
    glDrawElements(GL_TRIANGLES, GLsizei((end - first) * 6), GL_UNSIGNED_INT, reinterpret_cast<void*>(first * 6 * 4));
  };
  if (std::any_of(stretches_.begin(), stretches_.end(), [](auto& s) { return s.kind == Stretch::Aside; })) {
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    g.beginAside(to.width, to.height);
    glViewport(0, 0, to.width, to.height);
    for (std::size_t i = 0; i < stretches_.size(); i++)
      if (stretches_[i].kind == Stretch::Aside) paint(i, 0, 0);
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
  }
  glViewport(to.x, to.y, to.width, to.height);
  for (std::size_t i = 0; i < stretches_.size(); i++) {
    auto kind = stretches_[i].kind;
    if (kind == Stretch::Aside) continue;
    if (kind == Stretch::Merged) glBindTexture(GL_TEXTURE_2D_ARRAY, g.aside);
    paint(i, to.x, to.y);
    if (kind == Stretch::Merged) glBindTexture(GL_TEXTURE_2D_ARRAY, g.texture);
  }
  glDisable(GL_SCISSOR_TEST);
}

}  // namespace engine
