/*
 * Loads what the game knows of its heroes: growth, level and awakening prices, skills, elements
 * with their talents, fragments, gallery cards, and the yields and prices of extraction and reset.
 * The hero's name ties the tables together: one loader defines it and others check that their rows
 * name it. Skills and talents are stored in lists by place, so the loaders compare each id with
 * the place it is about to take. Later steps, such as levelAt and the random draw, work on these
 * loaded lists alone.
 */
#include "game/tables/db_heroes.h"
#include "game/core/random_utils.h"

namespace Game {
TABLE(DB_Heroes)
ASSETS(DB_Heroes_Skills, "hero/skill/DB_Heroes_Skills")
TABLE(DB_Heroes_Elemental)
TABLE(DB_Heroes_Fragment)
TABLE(DB_Heroes_Gallery)
ASSETS(DB_Heroes_Extract, "hero/extract/DB_Heroes_Extract")
ASSETS(DB_Heroes_Reset, "hero/reset/DB_Heroes_Reset")

// ---- Heroes.
void DB_Heroes::PullDatabase(Books& books) {
  books.sheet("DB_Heroes").each([&](const Row& row) {
    DB_Hero_Model m;
    row("Heroes", m.HeroName)("Rarity", m.HeroRarity)("Elemental", m.HeroElemental)("Damage", m.BaseDamage);
    row("Attack speed", m.BaseAttackSpeed)("Attack Range", m.BaseAttackRange);
    // Percentages are kept as fractions, 25 % as 0.25.
    m.BaseCritChance = row["%Critcal hit chance"].percent();
    m.BaseCritMultiplier = row["Critical hit damage"].percent();
    // Each hero gets a growth for all five rarities, because the player's hero can have another
    // rarity than HeroRarity.
    for (auto rarity : {RarityType::Normal, RarityType::Magic, RarityType::Epic, RarityType::Rare, RarityType::Legendary})
      row("LevelUp_Damage_" + std::string(wordOf(rarity)), m.UpDamage[rarity]);
    m.UpAttackSpeed = row["x% increased attack speed"].percent();
    m.UpCritChance = row["x% increased critical hit chance"].percent();
    m.UpCritMultiplier = row["+x% to critical hit damage"].percent();
    // One name serves as hero and as fragment. It must also have a list of skills, which
    // HeroSkillTable::pull defines; that loader in turn checks that its key names a hero.
    row.key().defines("hero").defines("fragment").names("list of skills");
    row["Elemental"].names("element");
    if (m.BaseAttackRange < 13.5f) row["Attack Range"].warn("too short for the Labyrinth Tree, which never comes nearer");
    for (auto picture : {"hero_art/small_", "hero_art/big_", "inline/"}) row.key().names("picture", picture + m.HeroName);
    row.key().names("picture", "skill_bare/" + lower(m.HeroName));
    for (auto look : {"_lv1", "_lv2", "_lv3"}) row.key().names("template", "heroes/" + m.HeroName + look);
    row.add(db_heroes, m.HeroName, m);
  });
  auto& awakenings = books.sheet("DB_Heroes_Awaken_Cost");
  awakenings.each([&](const Row& row) {
    auto costs = readCosts(row["Materials"]);
    int level = row.key().as<int>();
    // The map's size tells how many awakenings came before: 11 is expected while it is empty, 31
    // after two. The check has to stand before row.add, which changes the size.
    if (level != 11 + 10 * int(db_awaken_cost.size())) row.key().warn("not the first level after the next ten");
    // The size is tested first, since costs[1] does not exist in a list of one.
    if (costs.size() < 2 || costs[1].Tag != EnumCurrency::Spirit_Dust)
      row["Materials"].warn("no price with spirit dust in the second place: a reset gives that back");
    row.add(db_awaken_cost, level, costs);
  });
  // Nine prices cover the steps to 11, 21 and so on up to 91.
  if (db_awaken_cost.size() != 9) awakenings.warn("not one price for each of the nine awakenings");
  auto& costs = books.sheet("DB_Heroes_Up_Cost");
  costs.each([&](const Row& row) {
    DB_Hero_Cost_Model m;
    row("Level", m.Level)("Cost", m.Cost);
    row.add(db_hero_cost, m.Level, m);
  });
  // Level is the one that a step reaches, so the first is 2: nothing is paid for level 1.
  expectRows(costs, db_hero_cost, 2, 100);
}

KeyFile DB_Heroes::GenerateId() const {
  KeyFile file{"HeroKey", {}};
  file.add("Empty");  // fragments of no single hero
  file.add("Special");
  for (auto& name : keys(db_heroes)) file.add(name);
  return file;
}

std::string DB_Heroes::GetRandomHeroName(std::string_view ignoreName) const {
  // Pointers spare a copy of every name; they hold because the map does not change during the
  // draw. Only the chosen name is copied.
  std::vector<const std::string*> names;
  for (auto& [name, hero] : db_heroes)
    if (name != ignoreName) names.push_back(&name);
  // Also reached when the only hero is the ignored one.
  if (names.empty()) fail(name() + " has no hero to draw");
  return *RandomUtils::AnyOf(names);
}

// ---- Skills.
int DB_Hero_Skill_Model::levelAt(int heroLevel) const {
  // Starts at the last level that has both an unlock and stats, and goes down to the first one
  // open, so the highest open level wins. With unlocks 1, 20, 40 and three stat levels, a hero of
  // level 25 fails at 40, passes at 20 and gets 1. If either list is empty the start is already
  // -1, and the loop ends before it indexes anything.
  int level = int(std::min(LevelUnlocks.size(), Skill_Level_Models.size())) - 1;
  while (level >= 0 && heroLevel < LevelUnlocks[std::size_t(level)]) --level;
  return level;
}

const DB_Hero_Skill_Model& HeroSkillTable::Get(std::string_view heroName, int skillId) const {
  auto& skills = GetAll(heroName);
  // skillId is used as a place in the list and not compared with SkillId; the two agree only if
  // the sheet is in order, which pull checks.
  if (skillId < 0 || skillId >= int(skills.size())) fail(std::string(heroName) + " has no skill " + std::to_string(skillId));
  return skills[std::size_t(skillId)];
}

// Reads all that does not depend on how the stats are written; readLevel turns one stat cell into
// a level. It is a plain function pointer, so a lambda given here cannot capture anything.
void HeroSkillTable::pull(Books& books, DB_Hero_Skill_Level_Model (*readLevel)(const Cell&)) {
  books.sheet("DB_Heroes_Skill", wholeSheet, Merged::Yes).each([&](const Row& hero) {
    // A hero spans several lines of the sheet, and hero.lines() below gathers them; a row without
    // a key starts no hero.
    if (hero.key().empty()) return;
    std::vector<DB_Hero_Skill_Model> skills;
    for (auto& row : hero.lines()) {
      DB_Hero_Skill_Model m;
      row("SkillId", m.SkillId)("Type", m.SkillType)("Icon", m.IconKey)("Name", m.NameKey)("Cooldown", m.Cooldown)(
          "Mana", m.ManaCost);
      // The skill is not in the list yet, so the size is the place it will take.
      if (m.SkillId != int(skills.size()))
        row["SkillId"].warn("not the place of the skill: the great one is 0, then 1 and 2");
      row["Name"].names("text", "Hero_Skill/" + m.NameKey);
      row["Icon"].names("picture", "hero_icon_skill/" + m.IconKey);
      // Texts, unlock levels and stats are parallel lists: entry n of each belongs to level n of
      // the skill, counted from 0.
      for (auto& key : row["Desc"].bare().split(';')) {
        m.DescKeys.push_back(key.as<std::string>());
        key.names("text", "Hero_Skill/" + m.DescKeys.back());
      }
      for (auto& level : row["LevelUnlock"].bare().split(';')) m.LevelUnlocks.push_back(level.as<int>());
      // More unlock levels than texts are accepted. With fewer, the last texts would never show,
      // since levelAt does not go past the end of the unlocks.
      if (m.LevelUnlocks.size() < m.DescKeys.size()) row["LevelUnlock"].warn("no list with a hero's level for each text");
      for (auto column : {"StatLevel1", "StatLevel2", "StatLevel3"}) m.Skill_Level_Models.push_back(readLevel(row[column]));
      // There are three columns of stats, so a fourth text has none to check. Places count from 0
      // and columns from 1: level 1 is checked against StatLevel2. Each tag has to occur in the
      // text of its own level, where the value takes its place.
      for (std::size_t level = 0; level < m.DescKeys.size() && level < 3; level++)
        for (auto& stat : m.Skill_Level_Models[level].DB_Stats)
          if (!stat.Tag.empty())
            row["StatLevel" + std::to_string(level + 1)].names("text with " + stat.Tag, "Hero_Skill/" + m.DescKeys[level]);
      skills.push_back(std::move(m));
    }
    // The count has to be taken before the list is moved into the map below.
    if (skills.size() != 3) hero.key().warn("a hero without exactly three skills");
    hero.key().names("hero").defines("list of skills");
    hero.add(db_skills, hero.key().as<std::string>(), std::move(skills));
  });
}

void DB_Heroes_Skills::PullDatabase(Books& books) {
  pull(books, [](const Cell& cell) -> DB_Hero_Skill_Level_Model {
    // This makes a list with one blank stat, not an empty list, so that code reading the first
    // entry of a level always finds one.
    if (cell.text == "null") return {{{}}};
    DB_Hero_Skill_Level_Model level;
    for (auto& piece : cell.split('|')) {
      auto parts = piece.trimmed().split(';');
      // The reference points into the vector, and a further emplace_back could move its elements;
      // each stat is therefore filled before the next piece adds another.
      auto& stat = level.DB_Stats.emplace_back();
      parts[0].unlessNull(stat.Tag);
      parts[1].unlessNull(stat.Prefix);
      // "null" is among the allowed words because it stands for no type and leaves the field
      // blank.
      parts[2].among({"mul", "flat", "null"}).unlessNull(stat.Type);
      parts[3].unlessNull(stat.Value);
      parts[4].unlessNull(stat.Sign);
    }
    return level;
  });
}

// ---- Elements.
const DB_Hero_Talent_Model& DB_Heroes_Elemental::Get(std::string_view elemental, int id) const {
  auto& talents = required(db_heroes_elemental, std::string(elemental)).Talent_Models;
  // Searches by Id, so the result does not depend on the order of the talents.
  return single(talents, [&](auto& talent) { return talent.Id == id; });
}

void DB_Heroes_Elemental::PullDatabase(Books& books) {
  books.sheet("DB_Heroes_Talent", wholeSheet, Merged::Yes).each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Heroes_Elemental_Model m;
    row("Elemental", m.Elemental)("Defeat_Element", m.ElementalDefeat)("Base_Dmg", m.BaseDamage)("I2_Key", m.I2_Key);
    row.key().defines("element");
    row["I2_Key"].names("text");
    if (!m.ElementalDefeat.empty()) row["Defeat_Element"].names("element");
    auto orbs = row["Cost_Orb"].split(';');
    // The first part of the cell names the kind of orb, the others are prices.
    m.TagOrb = orbs[0].as<EnumCurrency>();
    for (auto& price : orbs) {
      int amount = 0;
      // The name of the orb is no number and becomes 0, which keeps the places right: a name
      // followed by 5 and 10 gives 0, 5, 10, so the step up from level 20 costs PriceOrbs[2] = 10.
      // Any other part that cannot be read as a number becomes 0 too.
      m.PriceOrbs.push_back(readNumber(trim(price.text), amount) ? amount : 0);
    }
    for (auto& line : row.lines()) {
      DB_Hero_Talent_Model t;
      line("Id", t.Id)("Icon_Talent", t.Icon)("I2_Name_Talent", t.I2_Name)("I2_Key_Talent", t.I2_Key)("Base_Gold",
                                                                                                      t.BaseCost);
      line("Base_Stat", t.BaseStat)("Stat_Per_Level", t.StatPerLevel)("Stat_Key_Talent", t.StatTag);
      // FLAT needs no branch, as it is the default of the model.
      if (line["Stat_Type"].among({"MUL", "FLAT"}).text == "MUL") t.StatModType = Stat::StatModType::PercentMul;
      if (t.Id != int(m.Talent_Models.size())) line["Id"].warn("not the place of the talent in its element");
      line["I2_Name_Talent"].names("text");
      line["Icon_Talent"].names("picture", "hero_icon_talent/" + t.Icon);
      line["I2_Key_Talent"].names("text with {1}");
      // A talent may have no stat; only a tag that is given gets checked.
      if (!t.StatTag.empty()) line["Stat_Key_Talent"].names("stat");
      m.Talent_Models.push_back(std::move(t));
    }
    if (m.Talent_Models.size() != 8) row.key().warn("an element without exactly eight talents");
    row.add(db_heroes_elemental, m.Elemental, m);
  });
}

// ---- Fragments, gallery, extraction, reset.
void DB_Heroes_Fragment::PullDatabase(Books& books) {
  // Two tables share this sheet: the kinds of fragments on the left, the weights for "Special"
  // ones on the right. The ranges are fixed, so blank rows inside them are passed over.
  books.sheet("DB_Hero_Fragment", "A1:B20").each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Heroes_Fragment_Model m;
    row("Id", m.Id)("Name", m.Name);
    // These two kinds are defined here because no row of DB_Heroes does it; every other name must
    // be that of a hero.
    if (m.Name == "Empty" || m.Name == "Special") row["Name"].defines("fragment");  // of no single hero
    else row["Name"].names("hero");
    row.add(db_hero_fragment, m.Id, m);
  });
  books.sheet("DB_Hero_Fragment", "G1:I7").each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Heroes_Special_Chance m;
    row("Id", m.Id)("Name", m.Name)("Rate", m.Chance);
    row["Name"].names("hero");
    row.add(db_hero_special_chance, m.Id, m);
  });
}

void DB_Heroes_Gallery::PullDatabase(Books& books) {
  books.sheet("DB_Heroes_Gallery", "A1:E23").each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Heroes_Gallery_Model m;
    row("Id", m.Id)("Category", m.Category)("Priority", m.Priority)("Name", m.Name)("Rarity", m.Rarity);
    row["Name"].names("hero");
    row.add(db_hero_gallery, m.Id, m);
  });
}

void DB_Heroes_Extract::PullDatabase(Books& books) {
  // There is no sheet behind this table: the object is filled from JSON by way of its type
  // description.
  readJson(typeOf<DB_Heroes_Extract>(), this, books.byHand("hero/extract/DB_Heroes_Extract"));
}

void DB_Heroes_Reset::PullDatabase(Books& books) {
  books.sheet("DB_Heroes_Reset_Cost").each([&](const Row& row) {
    DB_Hero_Reset_Model m;
    row("Rarity", m.RarityType);
    // The cell holds a currency and an amount: "Gold;100" gives the tag Gold and the value 100.
    auto cost = row["Cost"].bare().split(';');
    m.CurrencyTag = cost[0].as<EnumCurrency>();
    m.CurrencyValue = cost[1].as<int>();
    row.add(db_reset, m.RarityType, m);
  });
}

}  // namespace Game
