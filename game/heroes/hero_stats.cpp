// The numbers of a hero: its row and level, then what gear, the team's elements and talents add. All of it lasts for the
// battle.
#include "game/collection/equipping.h"
#include "game/combat/stats/stat_component.h"
#include "game/heroes/element_controller.h"
#include "game/heroes/hero.h"
#include "game/save/game_data.h"
#include "game/save/records/hero_talent_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_resonance.h"
#include "game/tables/db_stats.h"

namespace Game::Combat {

// A tag that names no stat is passed over. The null source means that no passive's removeFrom,
// which goes by source, takes the modifier off.
static void add(StatComponent& stats, std::string_view tag, float value, StatModType type) {
  if (auto key = statOf(Global::GetStatKey(tag))) stats.addModifier(*key, {value, type}, nullptr);
}
// The sign is kept apart from the number: Prefix "-" with Value 5 adds -5. An entry whose Type is
// neither "mul" nor "flat" adds nothing.
static void add(StatComponent& stats, const DB_StatModifier_Model& entry) {
  float value = entry.Prefix == "-" ? -entry.Value : entry.Value;
  if (entry.Type == "mul") add(stats, entry.Tag, value, StatModType::PercentMul);
  else if (entry.Type == "flat") add(stats, entry.Tag, value, StatModType::Flat);
}

void Hero::InitStat() {
  auto* row = tables().DB_Heroes->Get(_id);
  if (!row) fail(_id + " has no row");
  const auto& active = tables().DB_Heroes_Skills->Get(_id, 0);
  // levelAt can answer below zero, which passives take as not learned. The active skill is raised
  // to tier 0 instead, since ofTier uses it as an index.
  levelSkillAct_ = std::max(active.levelAt(Level()), 0);

  // Damage grows by a fixed amount per level, the others by a share of their base: 20 damage with
  // a growth of 3 gives 50 at level 10, while speed 1 with 0.02 gives 1.2. Without a record or a
  // growth for its rarity, damage stays at its base.
  float level = float(Level());
  auto* growth = Prefs ? row->UpDamage.find(Prefs->RarityType) : nullptr;
  auto set = [this](StatKey key, float value) { stats->addStat(key, value, -Stat::largest); };
  set(StatKey::DMG, row->BaseDamage + (growth ? *growth * level : 0));
  set(StatKey::ATK_SP, row->BaseAttackSpeed * (1 + row->UpAttackSpeed * level));
  set(StatKey::CD_SKILL, float(active.Cooldown));
  set(StatKey::CRIT_CHANCE, row->BaseCritChance * (1 + row->UpCritChance * level));
  set(StatKey::CRIT_MUL, row->BaseCritMultiplier * (1 + row->UpCritMultiplier * level));
  set(StatKey::ATK_RANGE, row->BaseAttackRange);
  set(StatKey::ANIM_SP, 1);
  set(StatKey::BLEEDING_CHANCE, 0);
  set(StatKey::MP_SKILL, float(active.ManaCost));
  // The key is found by offset from Fire, so the five elements and their stat keys must stand in
  // the same order in both enums.
  if (isOneOfFive(actorElement))
    if (auto* element = tables().DB_Heroes_Elemental->Get(wordOf(actorElement)))
      set(StatKey(int(StatKey::ID_ELEMENTAL_FIRE) + int(actorElement) - int(Element::Fire)), element->BaseDamage);
  AddEquipmentBonus();
  AddElementalBonus();
}

void Hero::AddEquipmentBonus() {
  if (!Prefs) return;
  for (auto* change : gearChanges(*Prefs)) add(*stats, *change);
}

void Hero::AddElementalBonus() {
  if (!GameData::HasInstance() || !player().SelectHeroPrefs) return;  // no player, no team
  for (auto* row : tables().DB_Resonance->DB_Resonances())
    if (ElementController::Instance()->CheckResonanceElement(row->Id))
      add(*stats, row->StatTag, row->statModifierModel.Value, StatModType::PercentMul);
  auto* element = tables().DB_Heroes_Elemental->Get(wordOf(actorElement));
  if (!element) return;
  // Talents not yet learned are skipped, so BaseStat counts from level 1 on: a base of 5 with 2
  // per level gives 11 at level 3.
  for (auto& talent : element->Talent_Models) {
    auto* learned = player().HeroTalentPrefs->GetElementalSkillPrefs(element->Elemental, talent.Id);
    if (learned && learned->Level > 0)
      add(*stats, talent.StatTag, talent.BaseStat + talent.StatPerLevel * float(learned->Level),
          StatModType(talent.StatModType));
  }
}

}  // namespace Game::Combat
