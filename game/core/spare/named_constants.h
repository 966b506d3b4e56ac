/*
 * Gives shared names and numbers as compile-time constants, and three helpers for masks in which
 * bit n stands for layer n. The names are views of string literals, so they stay valid for the
 * whole run. AddLayer and RemoveLayer return a new mask and leave the caller's as it was.
 */
#pragma once
// Names of tags and layers, sides, and the energy of each difficulty, as constants.
#include "engine/tree/node.h"
#include "game/prelude.h"

namespace Game {

namespace Constants {
inline constexpr int ENERGY_MAX_NORMAL = 20, ENERGY_MAX_HARD = 30, ENERGY_MAX_EXPERT = 40, ENERGY_MAX_MASTER = 50,
                     ENERGY_MAX_HELL = 60;

inline constexpr std::string_view PLAYER_TAG = "Player", CASTLE_TAG = "Castle", HERO_TAG = "Hero", MONSTER_TAG = "Monster",
                                  MONSTER_BOX_TAG = "Monster_Box", BULLET_TAG = "Bullet", OBSTACLE_TAG = "Obstacle";
inline constexpr std::string_view CARD_FRAME_NAME = "frame_card_", CARD_HERO_ART_NAME = "Card_";
}  // namespace Constants

namespace Teams {
inline constexpr int Player = 0, Enemy = 1;
}

namespace Layers {  // as the enum engine::Layer numbers them
inline constexpr std::string_view Default = "Default", TransparentFX = "TransparentFX", IgnoreRaycast = "Ignore Raycast",
                                  Water = "Water", UI = "UI", Player = "Player", Wall = "Wall", Hero = "Hero",
                                  Enemy = "Enemy", Bullet = "Bullet", Item = "Item", Obstacle = "Obstacle", Trap = "Trap";
}

namespace LayerMaskExtension {
// Mask 0b0001 with layer 2 gives 0b0101. The layer must lie in 0 to 31, as a wider shift is
// undefined.
constexpr std::uint32_t AddLayer(std::uint32_t mask, int layer) { return mask | 1u << layer; }
// Clears one bit: 0b0101 without layer 2 gives 0b0001.
constexpr std::uint32_t RemoveLayer(std::uint32_t mask, int layer) { return mask & ~(1u << layer); }
inline bool Contains(std::uint32_t mask, const Node& object) { return mask >> int(object.layer) & 1; }
}  // namespace LayerMaskExtension

}  // namespace Game
