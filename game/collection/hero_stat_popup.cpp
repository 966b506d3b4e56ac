/*
 * Shows four numbers of a hero, each followed by what talents add to it. The numbers are worked
 * out twice, and the difference is handed to CalculateStat(), which decides from the element's
 * table row and the player's learned talents whether it is shown.
 */
#include "game/collection/hero_stat_popup.h"
#include "game/collection/equipping.h"
#include "game/collection/hero_view.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/save/records/hero_talent_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/ui/colours.h"

namespace Game {
REGISTER(HeroesStatPopupController)
OPENS(HeroesStatPopupSignal, ScreenIds::HEROES_STAT_POPUP, inHome)

static std::string colourOf(std::string_view element) {
  static constexpr std::pair<std::string_view, ColorName> colours[] = {{"Fire", ColorName::Red},
                                                                       {"Metal", ColorName::Silver},
                                                                       {"Wood", ColorName::Green},
                                                                       {"Earth", ColorName::Amber},
                                                                       {"Water", ColorName::Aqua}};
  for (auto& [name, colour] : colours)
    if (name == element) return Colours::HEX(colour);
  // An unknown element gives an empty text, which makes CalculateStat() leave out the bonus.
  return {};
}
std::string HeroesStatPopupController::CalculateStat(std::string_view tag, float origin, float bonus,
                                                     std::string_view element) {
  std::string text = ": " + ShownNumber(double(origin), 1);
  auto* row = tables().DB_Heroes_Elemental->Get(element);
  auto* talent = row ? findBy(row->Talent_Models, &DB_Hero_Talent_Model::StatTag, tag) : nullptr;
  // If the element has no talent for this stat, the plain number stands alone.
  if (!talent) return text;
  // The sign belongs to the first number only: 15 with a bonus of 5 reads ": 15% (5)".
  if (tag == "CRIT_CHANCE" || tag == "CRIT_MUL") text += "%";
  // A talent that the element has but the player has no record of adds nothing to the text.
  if (!player().HeroTalentPrefs->GetElementalSkillPrefs(element, talent->Id)) return text;
  text += " ";
  if (auto colour = colourOf(element); !colour.empty()) text += coloured(colour, "(" + ShownNumber(double(bonus), 2) + ")");
  return text;
}
void HeroesStatPopupController::propertiesSet() {
  auto& hero = *properties().HeroPrefs;
  showHeroFigure(*heroFigure, hero);
  HeroNumbers bare = heroNumbers(hero, false), all = heroNumbers(hero);
  // The pointer to a member reads the same field from both sets: bare damage 100 and full damage
  // 124 give a bonus of 24. The parameter names the place in the translated line, the tag finds
  // the talent, and the two may differ.
  auto show = [&](LocalizedText& line, std::string_view parameter, std::string_view tag, float HeroNumbers::* number) {
    line.setParam(parameter, CalculateStat(tag, bare.*number, all.*number - bare.*number, hero.Elemental));
  };
  show(*_tmpDamage, "DAMAGE", "DMG", &HeroNumbers::damage);
  show(*_tmpAttackSpeed, "ATK_SPEED", "ATK_SP", &HeroNumbers::attackSpeed);
  show(*_tmpCritChance, "CRIT_CHANCE", "CRIT_CHANCE", &HeroNumbers::critChance);
  show(*_tmpCritDamage, "CRIT_DAMAGE_MUL", "CRIT_MUL", &HeroNumbers::critDamage);
}

}  // namespace Game
