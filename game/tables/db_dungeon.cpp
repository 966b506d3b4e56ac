/*
 * Fills the level maps of the three daily dungeons from their sheets. The gold dungeon has a row
 * layout of its own with a single reward; the material and fragment dungeons share readDungeon and
 * differ in the reward forms they hand to it. The rows end up in the levels map of the common
 * base, which its getters search by Id.
 */
#include "game/tables/db_dungeon.h"

namespace Game {
TABLE(DB_Dungeon_Gold_Mode)
TABLE(DB_Dungeon_Material_Mode)
TABLE(DB_Dungeon_Fragment_Mode)

void DB_Dungeon_Gold_Mode::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Dungeon_Gold_Mode");
  sheet.each([&](const Row& row) {
    DB_Dungeon_Gold_Mode_Model m;
    row("Id", m.Id)("FeatureId", m.FeatureId)("Name", m.Name)("StageUnlock", m.StageUnlock);
    row["FeatureId"].names("feature");
    m.Reward_Model = readReward(row["Reward"], ';', Plain);
    row.add(levels, m.Id, m);
  });
  expectRows(sheet, levels, 0, 4);
}

namespace {
void readDungeon(const Sheet& sheet, DB_Dungeon<DB_Dungeon_Level_Model>::Levels& levels, Forms forms) {
  sheet.each([&](const Row& row) {
    DB_Dungeon_Level_Model m;
    row("Id", m.Id)("FeatureId", m.FeatureId)("Name", m.Name)("MonsterLevel", m.MonsterLevel);
    row("StageUnlock", m.StageUnlock)("GameTime", m.GameTime);
    row["FeatureId"].names("feature");
    auto monsters = row["MonsterIds"].split('|');
    // monsterOf takes the weekday modulo the length of this list, so six monsters would give
    // Saturday (6) the one of Sunday: 6 % 6 = 0.
    if (monsters.size() != 7) row["MonsterIds"].fail("not one monster for each of the seven weekdays");
    for (auto& monster : monsters) m.MonsterIds.push_back(monster.names("monster").as<std::string>());
    // The comma parts one reward from the next, the semicolon the fields within one.
    m.Reward_Models = readRewards(row["Reward"], ',', ';', forms, Empty::Keep);
    row.add(levels, m.Id, m);
  });
}
}  // namespace

void DB_Dungeon_Material_Mode::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Dungeon_Material_Mode");
  readDungeon(sheet, levels, Plain);
  expectRows(sheet, levels, 0, 4);
}
void DB_Dungeon_Fragment_Mode::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Dungeon_Fragment_Mode");
  readDungeon(sheet, levels, FragmentForm);
  expectRows(sheet, levels, 0, 4);
}

}  // namespace Game
