/*
 * Offers two separate palettes, the ColorName table and the float constants in Colours, with
 * helpers for rich text and blending. RGB32 reads the table, RGB scales its bytes to 0..1, and HEX
 * writes that as text for coloured().
 */
#pragma once
// The game's colours by name.
//   text->set(coloured(Colours::HEX(ColorName::Red), "7") + "/10");
#include "game/prelude.h"
#include <array>

namespace Game {

// The values are indexes into the table in colours.cpp: a new name needs its row at the same place
// there.
enum class ColorName : std::uint8_t {
  White,
  Silver,
  Gray,
  Black,
  Red,
  Maroon,
  Yellow,
  Amber,
  Olive,
  Lime,
  Green,
  Aqua,
  Teal,
  Blue,
  Navy,
  Fuchsia,
  Purple,
  Brown
};
struct Color32 {
  std::uint8_t r = 0, g = 0, b = 0, a = 255;
  bool operator==(const Color32&) const = default;
};

// Constants and names that sound alike can differ: TEAL is {0, 0.682, 1}, but ColorName::Teal is
// 0, 128, 128.
struct Colours {
  static constexpr Color BLACK{0, 0, 0}, WHITE{1, 1, 1}, OFF_BLACK{0.02f, 0.02f, 0.02f}, OFF_WHITE{0.98f, 0.98f, 0.98f},
      DARKEST_GREY{0.0625f, 0.0625f, 0.0625f}, DARKER_GREY{0.125f, 0.125f, 0.125f}, DARK_GREY{0.1875f, 0.1875f, 0.1875f},
      DARKIST_GREY{0.25f, 0.25f, 0.25f}, MID_DARKEST_GREY{0.3125f, 0.3125f, 0.3125f},
      MID_DARKER_GREY{0.375f, 0.375f, 0.375f}, MID_DARK_GREY{0.4375f, 0.4375f, 0.4375f}, MID_GREY{0.5f, 0.5f, 0.5f},
      BLUE{0.149f, 0.47f, 0.949f}, LIGHT_BLUE{0.439f, 0.662f, 1}, TEAL{0, 0.682f, 1}, TUQUOISE{0, 1, 1},
      GREEN{0.02f, 0.921f, 0.192f}, PINK{1, 0, 0.376f}, RED_ERROR{0.69f, 0, 0.125f}, BLUE_STRONG{0.113f, 0.443f, 0.984f},
      BLUE_DULL{0.129f, 0.352f, 0.717f}, NORMAL{0.46f, 0.47f, 0.62f}, MAGIC{0.21f, 0.62f, 0.33f}, EPIC{0.075f, 0.6f, 0.95f},
      RARE{0.5f, 0.21f, 0.87f}, LEGENDARY{0.95f, 0.7f, 0.24f};
  // Already text, so they can go straight into coloured().
  static constexpr std::string_view FIRE = "#f44336", METAL = "#9E9E9E", WOOD = "#4CAF50", EARTH = "#795548",
                                    WATER = "#2196F3";

  static Color32 RGB32(ColorName name);
  static Color RGB(ColorName name);
  static std::string HEX(ColorName name);  // "#FF0000FF"
};

// For rich text.
std::string coloured(std::string_view colour, std::string_view text);
std::string inlineIcon(std::string_view name);

// Lerp clamps t to 0..1 and gives a default Color for an empty list.
struct ColorExtensions {
  static std::array<float, 4> ToVector4(const Color& c) { return {c.r, c.g, c.b, c.a}; }
  static Color Lerp(const std::vector<Color>& colors, float t);  // along the list
};

}  // namespace Game
