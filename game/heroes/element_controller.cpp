/*
 * Counts the elements in the player's team anew at each question and checks resonance against the
 * counts. CheckResonanceElement() turns an id into one of the two CheckSameElement() tests. The
 * icon part only sets a sprite and leaves it hidden.
 */
#include "game/heroes/element_controller.h"
#include "game/core/global.h"
#include "game/save/game_data.h"
#include "game/save/records/hero_prefs.h"
#include "game/ui/atlas_manager.h"

namespace Game {
REGISTER(ElementController)
REGISTER(SpriteElemental)

// How often each element stands in the open places of the team.
static OrderedMap<std::string, int> countElements(bool alsoLocked) {
  OrderedMap<std::string, int> found;
  auto& data = player();
  for (auto& slot : data.SelectHeroPrefs->SlotHeroPrefs) {
    if (slot.IsEmpty() || !(slot.IsUnlock || alsoLocked)) continue;
    std::string element = slot.HeroElemental;
    if (element.empty())  // it is not saved
      if (auto hero = data.HeroBagPrefs->GetHeroPrefs(slot.HeroId)) element = hero->Elemental;
    ++found[element];
  }
  return found;
}

bool ElementController::CheckSameElement(int same) const {
  // The count must match exactly: three of one element do not meet a demand for two.
  for (auto& [element, count] : countElements(areAllPlacesOpen))
    if (count == same) return true;
  return false;
}
bool ElementController::CheckSameElement(std::string_view element, int same) const {
  auto all = countElements(areAllPlacesOpen);
  auto* count = all.find(element);
  return count && *count >= same;
}
bool ElementController::CheckResonanceElement(int id) const {
  static constexpr std::string_view elements[] = {"Metal", "Wood", "Water", "Fire", "Earth"};
  // Ids 0, 1 and 2 ask for exactly 2, 3 or 4 of one element.
  if (id >= 0 && id <= 2) return CheckSameElement(id + 2);
  // Ids 3 to 7 name the element: 5 gives elements[2], Water, at least twice. Other ids are never
  // met.
  return id >= 3 && id <= 7 && CheckSameElement(elements[id - 3], 2);
}

void SpriteElemental::SetIconElemental(std::string_view element) {
  if (Global::ElementalCompare(element))
    _imgIconElement->sprite = AtlasManager::Instance().GetIcon(lower(element), "element_icon_ingame");
  _imgIconElement->node().setActive(false);
}

}  // namespace Game
