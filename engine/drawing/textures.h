#pragma once
// All textures: layers of pictures, pages of those that stay, and what frames are painted into on their way.
#include "engine/drawing/kept_pictures.h"
#include <GLES3/gl3.h>
#include <array>

namespace engine {

class Textures {
 public:
  struct Page {  // that is painted into
    GLuint texture = 0, frame = 0;
    int width = 0, height = 0;
  };
  explicit Textures(bool isSoftware) : isSoftware_(isSoftware) {}
  void prepare(const Pictures& pictures, const KeptPictures& kept);  // as many as they need, before anything is brought
  void bring(const Patch& block, const char* levels);
  GLuint of(const Vertex& v, Stretch::Kind kind) const {
    if (kind == Stretch::Merged) return aside.texture;
    if (v.layer > KeptPictures::firstLayer - KeptPictures::mostPages)
      return kept_[KeptPictures::firstLayer - v.layer].texture;
    return layers_[v.layer][isSoftware_ ? v.level : 0];
  }
  // What follows is painted into that page.
  void openKept(std::size_t page);
  void open(Page& page, int width, int height, GLint filter);  // and it is empty
  static void drop(Page& page);
  Page aside;  // groups
  Page base;   // what has not changed, from the first quad on

 private:
  GLuint make(int width, int height, int levels = 1) const;
  GLuint takeLarge();
  std::size_t countLarge() const;
  void keepReady(bool isCalm);
  bool isSoftware_;
  // Where the processor paints, plain textures are the fastest: one for each level. A graphics card has all in the first.
  std::vector<std::array<GLuint, baked::levels>> layers_;
  std::array<Page, KeptPictures::mostPages> kept_;
  std::vector<GLuint> spare_;  // as large as a layer or page: making one takes longer than a frame may
};

}  // namespace engine
