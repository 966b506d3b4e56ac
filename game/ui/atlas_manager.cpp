/*
 * Turns names from the tables into sprites, by joining atlas and picture to one path. All getters
 * end in LoadSpriteFromAtlas(), whose empty sprite lets the hero icons fall back.
 */
#include "game/ui/atlas_manager.h"
#include "engine/art/atlas.h"
#include "game/core/global.h"

namespace Game {

AtlasManager& AtlasManager::Instance() {
  static AtlasManager manager;  // it keeps nothing: the engine knows all atlases
  return manager;
}
bool AtlasManager::HasAtlasLoader(std::string_view atlasTag) const {
  // The slash keeps "hero_bg" from matching the cells of "hero_bg_fire".
  auto [first, last] = cellsBelow(std::string(atlasTag) + "/");
  return first != last;
}
Sprite AtlasManager::GetIcon(std::string_view iconName, std::string_view atlasKey) const {
  return SpriteAtlasHelper::LoadSpriteFromAtlas(atlasKey, iconName);
}
// Two rarities share an outfit: 0 and 1 wear the first, 2 and 3 the second, 4 and above the third.
static int outfitOf(RarityType rarity) { return std::clamp(int(rarity), 0, 4) / 2 + 1; }
std::string heroSkin(RarityType rarity) { return "set " + std::to_string(outfitOf(rarity)); }
static std::string dressed(std::string_view hero, RarityType rarity) {
  return std::string(hero) + "_" + std::to_string(outfitOf(rarity));
}
Sprite AtlasManager::GetHeroIconSmall(Text name, RarityType rarity) const {
  // Heroes without a picture for this outfit show their plain one.
  Sprite own = GetHeroIconSmall(dressed(name, rarity));
  return own ? own : GetHeroIconSmall(name);
}
Sprite AtlasManager::GetHeroIconBig(Text name, RarityType rarity) const {
  Sprite own = GetHeroIconBig(dressed(name, rarity));
  return own ? own : GetHeroIconBig(name);
}
Sprite AtlasManager::GetHeroBgElement(std::string_view element) const {
  // "Fire" gives bg_hero_fire in hero_bg_fire; an unknown element gives bg_hero_none in
  // hero_bg_none.
  std::string name = Global::ElementalCompare(element) ? lower(element) : "none";
  return GetIcon("bg_hero_" + name, "hero_bg_" + name);
}
Sprite SpriteAtlasHelper::LoadSpriteFromAtlas(std::string_view atlasName, std::string_view spriteName) {
  std::string name = std::string(atlasName) + "/" + std::string(spriteName);
  // Asks before it looks, so a missing picture never reaches find().
  return Sprite::exists(name) ? Sprite::find(name) : Sprite();
}

}  // namespace Game
