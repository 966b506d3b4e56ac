#pragma once
// What paints the pixels of a quad. A graphics card gets one shader for all, and so few calls. Where the processor paints
// (llvmpipe), each pixel counts: no more of a shader than a quad needs.
#include "engine/drawing/frame.h"
#include <GLES3/gl3.h>
#include <array>

namespace engine {

struct Shader {
  GLuint program = 0;
  GLint size = -1, share = -1;  // uniforms
  bool mixes = true;            // with what lies below
};

class Shaders {
 public:
  explicit Shaders(bool isSoftware);
  const Shader& of(const Vertex* quad) const {
    if (!isSoftware_) return full;
    bool isOneTexel = quad[0].u == quad[1].u && quad[0].u == quad[2].u && quad[0].v == quad[2].v;  // a white one
    const Look& look = quad->look;
    if (isOneTexel && (look.grey | look.white) == 0) return mixed;
    if (!isEven(quad)) return full;
    if (look.r != look.g || look.g != look.b || look.b != look.a) return plain;
    if (look.a != 255) return faded;
    return quad->isSolid ? solid : bare;
  }
  std::array<Shader, 6> all() const { return {bare, solid, faded, plain, mixed, full}; }
  void setSize(Vec2 size, bool isTurned) const;  // of what is painted into, as corners count it

  // `bare` adds nothing to the picture: llvmpipe has a faster way for it, as long as the quads are upright, none reaches
  // beyond the edge, there is no depth buffer, and the shader puts the place together itself (Mesa 25): hence `yx`.
  // `solid` is the same for what hides all that lies below: that is not even read.
  // `faded` has the same way: one share of all colours, told with the call. The colour of `plain` stays flat, because that
  // way would mix it up (Mesa 22.3). `mixed`: colours alone, without a picture.
  Shader bare, solid, faded, plain, mixed, full;

 private:
  bool isSoftware_;
};

}  // namespace engine
