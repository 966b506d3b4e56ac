/*
 * Gives passives their strength and sets them going. begin keeps the hero, has findLevel look up
 * the level and write the modifier's value, then calls start, which by default applies the passive
 * if it is learned. The hero must be stored first, because findLevel and start reach it through
 * hero().
 */
#include "game/heroes/passive.h"
#include "engine/tree/schedule.h"
#include "game/combat/behaviour/attacker.h"
#include "game/save/game_data.h"
#include "game/save/records/hero_talent_prefs.h"
#include "game/tables/dataconnector.h"

namespace Game::Combat {

// A passive that fails leaves its hero and the others alone.
void BasePassive::begin(Hero& hero) {
  // If findLevel throws, levelSkill_ keeps its -1 and isLearned stays false, so later frames do
  // not act on a half-started passive.
  try {
    hero_ = hero;
    levelSkill_ = findLevel();
    start();
  } catch (...) { reportFailure(std::string(findClass(*this) ? findClass(*this)->name : "a passive")); }
}

void BasePassive::addToTeam(Whom whom) {
  after(
      0,
      [this, whom] {
        hero().team().allies.each([&](Actor& ally) {
          if (whom == Whom::All || ally.actorType == EActorType::Hero) addTo(&ally);
        });
      },
      this);
}

int BasePassiveSkill::findLevel() {
  const auto& row = tables().DB_Heroes_Skills->Get(hero()._id, skillId());
  int tier = row.levelAt(hero().Level());
  // Tier 0 is already learned here; below it the value stays as the template has it.
  if (tier >= 0) modifierData.modifier.value = row.Skill_Level_Models.at(std::size_t(tier)).DB_Stats.at(0).Value;
  return tier;
}
int BasePassiveElement::findLevel() {
  if (!GameData::HasInstance() || !player().HeroTalentPrefs) return 0;
  auto name = wordOf(hero().actorElement);
  auto* learned = player().HeroTalentPrefs->GetElementalSkillPrefs(name, skillId());
  int level = learned ? learned->Level : 0;
  if (level <= 0) return 0;
  const auto& talent = tables().DB_Heroes_Elemental->Get(name, skillId());
  // Talents count from 1, and 0 means not learned. A base of 0.1 with 0.05 per level gives 0.2 at
  // level 2.
  modifierData.modifier.value = talent.BaseStat + talent.StatPerLevel * float(level);
  return level;
}
bool shoots(const Actor& actor) { return actor.attacker && actor.attacker->isRanger(); }

// Heroes of no element are stronger from the start.
class PrimitivePassive : public NumberedPassive<1> {
 public:
  PROPS(PrimitivePassive, NumberedPassive<1>)
  PROP(float, primitivePassive) = 0.15f;

 protected:
  // Overrides start rather than Apply, so the tier is not asked. It raises the base itself: 100
  // damage becomes 115 at 0.15.
  void start() override {
    if (!tables().DB_Heroes_Elemental->Get("Primitive")) return;
    hero().stats->setBase(StatKey::DMG, hero().stats->base(StatKey::DMG) * (1 + primitivePassive));
  }
};
REGISTER(PrimitivePassive)

}  // namespace Game::Combat
