/*
 * Looks up a bought talent by element and then by skill, and puts the saved levels in order at
 * load. The lookup changes nothing and adds no entry.
 */
#include "game/save/records/hero_talent_prefs.h"
#include "game/core/global.h"
#include "game/save/steps.h"

namespace Game::PrefsV1 {

HeroElementalSkillPrefs* HeroTalentPrefs::GetElementalSkillPrefs(std::string_view elementalName, int skillId) {
  auto* element = GetElementalPrefs(elementalName);
  return element ? findBy(element->ElementalSkillPrefs, &HeroElementalSkillPrefs::Id, skillId) : nullptr;
}

}  // namespace Game::PrefsV1

namespace Game {

void HeroTalentPrefsLoaderV1(const Loading& load) {
  auto& elements = load.gameData.HeroTalentPrefs->ElementalPrefs;
  // Clamped before the defaults are merged, so this pass works on what the save held: a level of
  // -3 becomes 0, one above the maximum becomes the maximum.
  for (auto& element : elements)
    for (auto& talent : element.ElementalSkillPrefs)
      talent.Level = std::clamp(talent.Level, 0, Global::MaxLevelHeroElementSkill);
  completeList(elements, GameDataDefault::of<PrefsV1::HeroTalentPrefs>().ElementalPrefs,
               [](auto& a, auto& b) { return a.ElementalName == b.ElementalName; });
}

}  // namespace Game
