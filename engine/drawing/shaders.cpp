/*
 * Builds the GLSL programs among which Shaders::of() picks for a quad. All are linked from one
 * corner shader and a common head for the pixels, and differ in the line or two that compute the
 * pixel. Uniforms belong to a program, so setSize() has to reach each of them whenever the target
 * changes its size or is turned.
 */
#include "engine/drawing/shaders.h"

namespace engine {

// With a size of 1280 by 720 the corner 0, 0 becomes -1, 1 and 1280, 720 becomes 1, -1. White wins
// over grey: with both at 1, effect is 0, 0, 1.
static constexpr const char* cornerCode = R"(
layout(location=0) in vec2 at;
layout(location=1) in vec2 texel;
layout(location=2) in vec4 tint;
layout(location=3) in vec2 more;  // grey, white
uniform vec3 size;                // and -1: upside down
out vec2 place;
SHADE out vec4 colour;
flat out vec3 effect;             // what is left of the colours, grey, white
void main() {
  place = texel.yx / 65536.0;
  colour = tint;
  effect = vec3((1.0 - more.x) * (1.0 - more.y), more.x * (1.0 - more.y), more.y);
  gl_Position = vec4((at / size.xy * vec2(2, -2) + vec2(-1, 1)) * vec2(1, size.z), 0, 1);
})";
static constexpr const char* pixelCode = R"(
uniform highp sampler2D picture;
uniform highp vec4 share;
in vec2 place;
SHADE in vec4 colour;
flat in vec3 effect;
out vec4 pixel;
)";

static Shader link(const std::string& paint, const char* shade = "") {
  Shader shader{glCreateProgram()};
  // SHADE is written into both halves, because their qualifiers have to agree.
  std::string head = std::string("#version 300 es\nprecision highp float;\n#define SHADE ") + shade;
  for (auto [kind, text] : {std::pair{GL_VERTEX_SHADER, head + cornerCode},
                            std::pair{GL_FRAGMENT_SHADER, head + pixelCode + "void main() { " + paint + " }"}}) {
    GLuint part = glCreateShader(GLenum(kind));
    const char* code = text.c_str();
    glShaderSource(part, 1, &code, nullptr);
    glCompileShader(part);
    GLint good = 0;
    glGetShaderiv(part, GL_COMPILE_STATUS, &good);
    if (!good) {
      char message[1000] = "";
      glGetShaderInfoLog(part, sizeof message, nullptr, message);
      fail(std::string("the graphics driver refuses a shader: ") + message);
    }
    glAttachShader(shader.program, part);
    // Only marks it: GL keeps an attached shader as long as the program needs it.
    glDeleteShader(part);
  }
  glLinkProgram(shader.program);
  // A uniform that the program does not use gets -1, which glUniform calls ignore.
  shader.size = glGetUniformLocation(shader.program, "size");
  shader.share = glGetUniformLocation(shader.program, "share");
  return shader;
}

Shaders::Shaders(bool isSoftware) : isSoftware_(isSoftware) {
  bare = link("pixel = texture(picture, place.yx);");
  solid = bare;
  solid.mixes = false;
  faded = link("pixel = texture(picture, place.yx) * share;");
  plain = link("pixel = texture(picture, place.yx) * colour;", "flat");
  mixed = link("pixel = colour;");
  std::string sharper = isSoftware ? "" : ", -0.25";
  // As the colours are premultiplied, white is c.a in each channel; alpha itself stays.
  full = link("vec4 c = texture(picture, place.yx" + sharper + R"();  // premultiplied
  c.rgb = c.rgb * effect.x + (dot(c.rgb, vec3(0.3, 0.59, 0.11)) * effect.y + c.a * effect.z);
  pixel = c * colour;)");
  glReleaseShaderCompiler();  // it holds on to some megabytes
}

void Shaders::setSize(Vec2 size, bool isTurned) const {
  for (const Shader& shader : all()) {
    // glUniform3f acts on the program in use; afterwards the last of all() stays in use.
    glUseProgram(shader.program);
    glUniform3f(shader.size, size.x, size.y, isTurned ? -1 : 1);
  }
}

}  // namespace engine
