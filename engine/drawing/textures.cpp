/*
 * Keeps the GL textures in step with the layers of Pictures and opens pages to paint into.
 * prepare() has to run before bring(), which writes into a layer that must already exist. Where
 * the processor paints, each level is a texture of its own, and the full-size ones pass through
 * spare_ to be used again; otherwise a layer is one texture with all its levels.
 */
#include "engine/drawing/textures.h"
#include <GLES2/gl2ext.h>
#include <algorithm>

namespace engine {

// Leaves the new texture bound; prepare() and open() rely on that when they set more parameters.
GLuint Textures::make(int width, int height, int levels) const {
  GLuint texture = 0;
  GLenum format = isSoftware_ ? GL_BGRA_EXT : GL_RGBA;  // not every card knows the first
  glGenTextures(1, &texture);
  glBindTexture(GL_TEXTURE_2D, texture);
  for (int i = 0; i < levels; i++)
    glTexImage2D(GL_TEXTURE_2D, i, GLint(format), width >> i, height >> i, 0, format, GL_UNSIGNED_BYTE, nullptr);
  // Without this GL would expect levels down to a single texel and treat the texture as
  // incomplete.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, levels - 1);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  return texture;
}
// A spare one still holds its old pixels and a new one undefined ones, so the taker must not
// expect it to be empty.
GLuint Textures::takeLarge() {
  if (spare_.empty()) return make(textureSide, textureSide);
  GLuint texture = spare_.back();
  spare_.pop_back();
  return texture;
}
std::size_t Textures::countLarge() const {
  return spare_.size() + layers_.size() + std::size_t(std::ranges::count_if(kept_, [](auto& page) { return page.texture; }));
}
// Some are made before they are needed, one a frame: at first, and later while nothing else is new.
void Textures::keepReady(bool isCalm) {
  constexpr std::size_t atFirst = 5, most = 7;
  // Each takes 16 MiB. Only spare ones can go, so the count may stay above the limit while layers
  // and kept pages need them.
  for (; countLarge() > most && !spare_.empty(); spare_.pop_back()) glDeleteTextures(1, &spare_.back());
  if (countLarge() < atFirst || (isCalm && spare_.empty() && countLarge() < most))
    spare_.push_back(make(textureSide, textureSide));
}

void Textures::prepare(const Pictures& pictures, const KeptPictures& kept) {
  // Comes before the layers, so that a texture freed here can serve a new layer below.
  for (std::size_t i = 0; i < kept_.size(); i++) {
    if (!kept_[i].texture || kept.isUsed(i)) continue;
    glDeleteFramebuffers(1, &kept_[i].frame);
    spare_.push_back(kept_[i].texture);
    kept_[i] = {};
  }
  auto layers = std::size_t(pictures.layers());
  for (; layers_.size() > layers; layers_.pop_back()) {
    auto& layer = layers_.back();
    // The 0 left behind is skipped by glDeleteTextures, so the spare texture survives while the
    // smaller levels go.
    if (isSoftware_) spare_.push_back(std::exchange(layer[0], 0));
    glDeleteTextures(baked::levels, layer.data());
  }
  while (layers_.size() < layers) {
    auto& layer = layers_.emplace_back();
    if (isSoftware_) {
      layer[0] = takeLarge();
      for (int i = 1; i < baked::levels; i++) layer[std::size_t(i)] = make(textureSide >> i, textureSide >> i);
    } else {
      layer[0] = make(textureSide, textureSide, baked::levels);
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R, GL_BLUE);  // the art begins with blue
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, GL_RED);
    }
  }
  if (isSoftware_) keepReady(!pictures.hasNew());
}
// The levels lie one after the other in memory, each half as wide and high: a block 64 wide at x
// 128 has its next level 32 wide at x 64.
void Textures::bring(const Patch& block, const char* levels) {
  for (int i = 0; i < baked::levels; i++) {
    int wide = block.width >> i, high = block.height >> i;
    glBindTexture(GL_TEXTURE_2D, layers_[block.layer][std::size_t(isSoftware_ ? i : 0)]);
    glTexSubImage2D(GL_TEXTURE_2D, isSoftware_ ? 0 : i, block.x >> i, block.y >> i, wide, high,
                    isSoftware_ ? GL_BGRA_EXT : GL_RGBA, GL_UNSIGNED_BYTE, levels);
    levels += wide * high * 4;
  }
}

static void bindFrame(Textures::Page& page) {
  bool isNew = !page.frame;
  if (isNew) glGenFramebuffers(1, &page.frame);
  glBindFramebuffer(GL_FRAMEBUFFER, page.frame);
  // The texture is attached just once, so a page's texture must not change while its framebuffer
  // lives.
  if (isNew) glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, page.texture, 0);
}
// Unlike open(), this clears nothing: what was painted on the page before is still there.
void Textures::openKept(std::size_t page) {
  if (!kept_[page].texture) kept_[page].texture = takeLarge();
  bindFrame(kept_[page]);
}
void Textures::open(Page& page, int width, int height, GLint filter) {
  if (width != page.width || height != page.height) {
    drop(page);
    page = {make(width, height), 0, width, height};
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
  }
  bindFrame(page);
  // A scissor would limit the clearing to its rectangle. It stays off afterwards.
  glDisable(GL_SCISSOR_TEST);
  glClear(GL_COLOR_BUFFER_BIT);
}
void Textures::drop(Page& page) {
  glDeleteFramebuffers(1, &page.frame);
  glDeleteTextures(1, &page.texture);  // 0 is nothing to both
  page = {};
}

}  // namespace engine
