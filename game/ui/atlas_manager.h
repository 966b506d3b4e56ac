#pragma once
// The pictures that belong to rows and records, by what the tables call them. Without a fitting one: an empty sprite,
// quietly.
//   icon->sprite = AtlasManager::Instance().GetHeroIconSmall(hero.Name, hero.RarityType);
#include "engine/drawing/painter.h"
#include "game/prelude.h"
#include "game/tables/rarity_type.h"

namespace Game {

std::string heroSkin(RarityType rarity);  // "set 2": heroes change their outfits as they rise

class AtlasManager {
 public:
  static AtlasManager& Instance();
  bool HasAtlasLoader(std::string_view atlasTag) const;
  Sprite GetIcon(std::string_view iconName, std::string_view atlasKey) const;

#define ICON(Getter, argument, prefix, atlas) \
  Sprite Getter(argument name) const { return GetIcon(prefix + text(name), atlas); }
  using Text = std::string_view;
  ICON(GetBaseItemIcon, Text, "base_item_", "base_item")  // of a rarity
  ICON(GetBaseButtonIcon, Text, "btn_", "common")
  ICON(GetElementIconCircle, Text, "icon_", "common")
  ICON(GetElementIcon, Text, "small_", "common")
  ICON(GetBowIcon, int, "icon_bow_lv", "bow_icon")  // of a tier
  ICON(GetWallIcon, int, "icon_wall_lv", "wall_icon")
  ICON(GetQuestIcon, Text, "", "quest_icon")
  ICON(GetCardBgIconSmall, Text, "bg_small_card_", "card")  // of a rarity
  ICON(GetCardBgIconBig, Text, "bg_big_card_", "card")
  ICON(GetCardFrameIconSmall, Text, "frame_small_card_", "card")
  ICON(GetCardFrameIconBig, Text, "frame_big_card_", "card")
  ICON(GetHeroIconSmall, Text, "small_", "hero_art")  // in the first outfit
  ICON(GetHeroIconBig, Text, "big_", "hero_art")
  Sprite GetHeroIconSmall(Text name, RarityType rarity) const;  // in that rarity's
  Sprite GetHeroIconBig(Text name, RarityType rarity) const;
  ICON(GetHeroSkillIcon, Text, "", "hero_icon_skill")
  ICON(GetHeroTalentIcon, Text, "", "hero_icon_talent")
  ICON(GetVipIcon, int, "icon_vip_", "vip_icon")
  ICON(GetMonsterHead, Text, "", "monster_head")
  ICON(GetBattlePassHeroIcon, Text, "", "battle_pass_hero_art")
  ICON(GetLevelSelectBg, int, "m_", "level_select_bg")  // of a map
  ICON(GetBattlePassTheme, Text, "", "battle_pass_theme_art")
  ICON(GetResonanceIcon, Text, "", "resonance_icon")  // of a stat
  ICON(GetHeroEquipmentIcon, Text, "", "hero_icon_equipment")
  ICON(GetThemeBannerArt, Text, "img_banner_art_", "theme_banner_art")
  ICON(GetThemeCircleArt, Text, "img_circle_art_", "theme_circle_art")
  ICON(GetNoviceIcon, Text, "", "novice_icon")
  ICON(GetTournamentNodeIcon, Text, "", "tournament_node_icon")
  ICON(GetFeatureIcon, Text, "", "feature_unlock_icon")
  ICON(GetProphecyIcon, Text, "", "prophecy_icon")
#undef ICON
  Sprite GetHeroBgElement(std::string_view element) const;  // "Fire"; what is none of the five gets the neutral one

 private:
  static std::string text(Text name) { return std::string(name); }
  static std::string text(int number) { return std::to_string(number); }
};

// "SpriteAtlas/<name>" without the icons' rules.
namespace SpriteAtlasHelper {
Sprite LoadSpriteFromAtlas(std::string_view atlasName, std::string_view spriteName);
}

}  // namespace Game
