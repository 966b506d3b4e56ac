#pragma once
// Talents: levels bought for an element, for all of its heroes.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct HeroElementalSkillPrefs {
  int Id = 0;
  int Level = 0;  // up to Global::MaxLevelHeroElementSkill
};
struct HeroElementalPrefs {
  std::string ElementalName;
  std::vector<HeroElementalSkillPrefs> ElementalSkillPrefs;
};
struct HeroTalentPrefs {
  std::vector<HeroElementalPrefs> ElementalPrefs;

  HeroElementalPrefs* GetElementalPrefs(std::string_view elementalName) {
    return findBy(ElementalPrefs, &HeroElementalPrefs::ElementalName, elementalName);
  }
  HeroElementalSkillPrefs* GetElementalSkillPrefs(std::string_view elementalName, int skillId);  // null counts as level 0
};

}  // namespace Game::PrefsV1

namespace Game {
void HeroTalentPrefsLoaderV1(const Loading& load);
}  // namespace Game
