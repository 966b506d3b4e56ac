/*
 * Finds a saved talent by its element's name and then its id; callers have to expect null for
 * either missing.
 */
#include "game/collection/hero_talent_prefs.h"

namespace Game::PrefsV1 {

HeroElementalSkillPrefs* HeroTalentPrefs::GetElementalSkillPrefs(std::string_view elementalName, int skillId) {
  auto* element = GetElementalPrefs(elementalName);
  return element ? findBy(element->ElementalSkillPrefs, &HeroElementalSkillPrefs::Id, skillId) : nullptr;
}

}  // namespace Game::PrefsV1
