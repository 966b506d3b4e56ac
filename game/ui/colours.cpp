/*
 * Turns colour names into bytes, floats or hex text, builds rich text tags and blends along a list
 * of colours.
 */
#include "game/ui/colours.h"
#include <algorithm>

namespace Game {

// Indexed by ColorName, so the order must match the enum; alpha is left at its default of 255.
static constexpr Color32 namedColours[] = {{255, 255, 255}, {192, 192, 192}, {128, 128, 128}, {0, 0, 0},     {255, 0, 0},
                                           {128, 0, 0},     {255, 255, 0},   {255, 192, 7},   {128, 128, 0}, {0, 255, 0},
                                           {0, 128, 0},     {0, 255, 255},   {0, 128, 128},   {0, 0, 255},   {0, 0, 128},
                                           {255, 0, 255},   {128, 0, 128},   {120, 85, 72}};

Color32 Colours::RGB32(ColorName name) { return namedColours[std::size_t(name)]; }
Color Colours::RGB(ColorName name) {
  Color32 c = RGB32(name);
  return {float(c.r) / 255, float(c.g) / 255, float(c.b) / 255, float(c.a) / 255};
}
std::string Colours::HEX(ColorName name) { return RGB(name).write(); }

std::string coloured(std::string_view colour, std::string_view text) {
  return "<color=" + std::string(colour) + ">" + std::string(text) + "</color>";
}
std::string inlineIcon(std::string_view name) { return "<sprite name=" + std::string(name) + ">"; }

Color ColorExtensions::Lerp(const std::vector<Color>& colors, float t) {
  // An empty list would make size() - 1 wrap round below.
  if (colors.empty()) return {};
  float s = std::clamp(t, 0.f, 1.f) * float(colors.size() - 1);
  // Three colours and t = 0.75 give s = 1.5, so halfway from the second to the third. At t = 1, j
  // is held at the last index.
  auto i = std::size_t(s), j = std::min(i + 1, colors.size() - 1);
  const Color &a = colors[i], &b = colors[j];
  float k = s - float(i);
  return {lerp(a.r, b.r, k), lerp(a.g, b.g, k), lerp(a.b, b.b, k), lerp(a.a, b.a, k)};
}

}  // namespace Game
