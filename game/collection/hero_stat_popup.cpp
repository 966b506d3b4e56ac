#include "game/collection/hero_stat_popup.h"
#include "game/collection/equipping.h"
#include "game/collection/hero_talent_prefs.h"
#include "game/collection/hero_view.h"
#include "game/core/global.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/ui/colours.h"

namespace Game {
REGISTER(HeroesStatPopupController)
OPENS(HeroesStatPopupSignal, ScreenIds::HEROES_STAT_POPUP, inHome)

static std::string colourOf(std::string_view element) {
  static constexpr std::pair<std::string_view, ColorName> colours[] = {
      {"Fire", ColorName::Red}, {"Metal", ColorName::Silver}, {"Wood", ColorName::Green}, {"Earth", ColorName::Amber}, {"Water", ColorName::Aqua}};
  for (auto& [name, colour] : colours)
    if (name == element) return Colours::HEX(colour);
  return {};
}
std::string HeroesStatPopupController::CalculateStat(std::string_view tag, float origin, std::string_view element) {
  std::string text = ": " + numberText(origin);
  auto* row = tables().DB_Heroes_Elemental->Get(element);
  auto* talent = row ? findBy(row->Talent_Models, &DB_Hero_Talent_Model::StatTag, tag) : nullptr;
  if (!talent) return text;
  if (tag == "CRIT_CHANCE" || tag == "CRIT_MUL") text += "%";
  auto* learned = player().HeroTalentPrefs->GetElementalSkillPrefs(element, talent->Id);
  if (!learned) return text;
  float bonus = learned->Level > 0 ? (talent->BaseStat + talent->StatPerLevel * float(learned->Level)) * origin : 0;
  text += " ";
  if (auto colour = colourOf(element); !colour.empty())
    text += coloured(colour, "(" + numberText(std::nearbyint(double(bonus) * 100) / 100) + ")");
  return text;
}
void HeroesStatPopupController::propertiesSet() {
  auto& hero = *properties().HeroPrefs;
  showHeroFigure(*heroFigure, hero);
  HeroNumbers n = heroNumbers(hero, false);
  auto show = [&](LocalizedText& line, std::string_view parameter, std::string_view tag, float value) {
    line.setParam(parameter, CalculateStat(tag, float(std::nearbyint(double(value) * 10) / 10), hero.Elemental));
  };
  show(*_tmpDamage, "DAMAGE", "DMG", n.damage);
  show(*_tmpAttackSpeed, "ATK_SPEED", "ATK_SP", n.attackSpeed);
  show(*_tmpCritChance, "CRIT_CHANCE", "CRIT_CHANCE", n.critChance);
  show(*_tmpCritDamage, "CRIT_DAMAGE_MUL", "CRIT_MUL", n.critDamage);
}

}  // namespace Game
