// How each day's maze is drawn: its places, the monsters of its fights, and the heroes of its temples.
#include "engine/globals/random.h"
#include "game/save/game_data.h"
#include "game/save/records/tournament_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/tables/db_tournament.h"

namespace Game {

namespace {

constexpr std::array fiveElements{ElementalType::Metal, ElementalType::Earth, ElementalType::Water, ElementalType::Fire,
                                  ElementalType::Wood};
// Gives a place from 0 to count - 1.
int draw(std::size_t count) { return random().range(0, int(count)); }
template <class T> T takeOut(std::vector<T>& list, int place) {
  T taken = std::move(list[std::size_t(place)]);
  list.erase(list.begin() + place);
  return taken;
}
const DB_NodeDefault& shape() { return *tables().DB_NodeDefault; }

TournamentFloor floorSkeleton() {
  TournamentFloor floor;
  for (auto& level : shape().tournamentMatrix) {
    auto& node = floor.lstTournamentNode.emplace_back();
    // Each level gets three places, whatever the table lists: a level with one node becomes that
    // node and two of type -2.
    for (std::size_t i = 0; i < 3; i++)
      node.nodeEnemies[i].nodeType = i < level.nodeEnemies.size() ? level.nodeEnemies[i].nodeType : -2;
  }
  return floor;
}
TournamentInfo startOfMaze() {
  auto& start = shape().tournamentInfoDefault;
  // The false marks the maze as not drawn yet; DrawMaze sets it to true when it is done.
  return {start.floor, start.level, false, localNow().write()};
}
std::vector<int> candidateLevels(const TournamentFloor& floor, int floorID) {  // for temples and fountains
  std::vector<int> levels;
  // The last two levels are left out, and the first as well, on floor 0 the first two. With 12
  // levels that is 2 to 9 on floor 0 and 1 to 9 elsewhere.
  for (int i = floorID == 0 ? 2 : 1; i <= int(floor.lstTournamentNode.size()) - 3; i++) levels.push_back(i);
  return levels;
}
void putIntoFight(TournamentNode& level, TournamentNodeType type) {  // in place of one of its fights
  std::vector<NodeEnemy*> fights;
  // Only fights are replaced, so a fountain never takes the place of a temple on the same level. A
  // level without fights stays as it is.
  for (auto& node : level.nodeEnemies)
    if (node.isFight()) fights.push_back(&node);
  int place = draw(fights.size());
  if (!fights.empty()) fights[std::size_t(place)]->nodeType = int(type);
}

// One element twice, then three of the other four, which may repeat.
std::vector<ElementalType> enemyElements() {
  std::vector<ElementalType> pool(fiveElements.begin(), fiveElements.end());
  // Taken out of the pool, so the main element cannot come a third time: Fire, Fire, then perhaps
  // Water, Water, Metal.
  auto main = takeOut(pool, draw(pool.size()));
  std::vector<ElementalType> elements{main, main};
  for (int i = 0; i < 3; i++) elements.push_back(pool[std::size_t(draw(pool.size()))]);
  return elements;
}
void drawEnemies(NodeEnemy& node, int floorID) {
  auto type = TournamentNodeType(node.nodeType);
  bool isDark = type == TournamentNodeType::darkside, isBoss = type == TournamentNodeType::boss;
  // Monsters once drawn stay, which lets AddMonster run again over a maze that is partly filled.
  if (!node.lstMonster.empty() || (!node.isFight() && !isBoss)) return;
  auto& table = isDark   ? *tables().DB_Monster_DarkSide
                : isBoss ? *tables().DB_Monster_Boss
                         : *tables().DB_Monster_Battlefield;
  std::map<ElementalType, std::vector<ScriptableDefault::Monster>> pool;
  // The lists are made anew for each fight, so taking a monster out keeps it from coming twice in
  // this fight only.
  for (auto element : fiveElements) pool[element] = table.monstersOf(element);
  auto elements = enemyElements();
  for (auto element : elements) {
    auto& monsters = pool[element];
    // Four monsters of the dark side leave places 0 to 2 to draw from. With none free, place <
    // free fails and the fight gets one monster fewer; std::max is for an empty dark list, where
    // free is -1.
    int free = int(monsters.size()) - (isDark ? 1 : 0);  // the last one of the dark side only leads
    if (int place = draw(std::size_t(std::max(free, 0))); place < free) node.lstMonster.push_back(takeOut(monsters, place));
  }
  if (isDark) {
    // The leader is still at the back, since the loop above never takes the last one. The cast
    // relies on the five elements having the values 0 to 4; another value would find an empty list
    // and add no leader.
    auto& monsters = pool[ElementalType(draw(5))];
    if (!monsters.empty()) node.lstMonster.push_back(monsters.back());
  }
  auto& bosses = tables().DB_TournamentBoss->lstBoss;
  // The floor's own boss comes last, after its escort; a floor beyond the list gets the escort
  // alone.
  if (isBoss && floorID < int(bosses.size())) {
    auto& boss = bosses[std::size_t(floorID)];
    node.lstMonster.push_back({boss.bossID, boss.elementalType});
  }
}

}  // namespace

// ---- The whole maze.
PrefsV1::TournamentPrefs PrefsV1::TournamentPrefs::fresh() {
  TournamentPrefs maze;
  maze.rankRewardInfo = shape().rankRewardInfo;
  maze.ResetFloor();
  return maze;
}
void PrefsV1::TournamentPrefs::DrawMaze() {
  // Also puts the player at the start and sets isInitNode to false, so it has to come before the
  // line that sets it to true. rovaSelected and numberDailyReset are not touched.
  ResetFloor();
  for (int floor = 0; floor < int(lstTournamentFloor.size()); floor++)
    floor == 0 ? InitFloor_1(floor) : InitFloor_2345(floor);
  tournamentInfo.isInitNode = true;
}
void PrefsV1::TournamentPrefs::ResetFloor() {
  lstTournamentFloor.assign(std::size_t(shape().tournamentMaxFloor), floorSkeleton());
  tournamentInfo = startOfMaze();
}

// ---- One floor.
void PrefsV1::TournamentPrefs::InitFloor_1(int floorID) {
  auto& levels = lstTournamentFloor.at(std::size_t(floorID)).lstTournamentNode;
  for (std::size_t i = 0; i < levels.size(); i++) {
    int first = 0;  // the second level offers one fight of each kind
    for (auto& node : levels[i].nodeEnemies) {
      if (node.nodeType != int(TournamentNodeType::none)) continue;
      // range(1, 3) gives 1 or 2, and 3 - first turns one into the other: after a 1 the next open
      // place gets a 2.
      node.nodeType = i == 1 && first ? 3 - first : random().range(1, 3);
      first = node.nodeType;
    }
  }
  // Temples and fountains replace fights, so the fights have to be drawn first. The event's
  // temples come last and overwrite whatever stands in their places.
  AddHeroTempToNode(floorID);
  AddImmortalFountain(floorID);
  AddHeroTempToNode_EventRova();
}
void PrefsV1::TournamentPrefs::InitFloor_2345(int floorID) {
  for (auto& level : lstTournamentFloor.at(std::size_t(floorID)).lstTournamentNode)
    for (auto& node : level.nodeEnemies)
      if (node.nodeType == int(TournamentNodeType::none)) node.nodeType = random().range(1, 3);
  AddHeroTempToNode(floorID);
  AddImmortalFountain(floorID);
  // Monsters wait for the last floor, when the kinds of all fights are settled. AddMonster then
  // goes through the whole maze.
  if (int(lstTournamentFloor.size()) == floorID + 1) AddMonster();
}

void PrefsV1::TournamentPrefs::AddHeroTempToNode(int floorID) {
  auto& floor = lstTournamentFloor.at(std::size_t(floorID));
  auto candidates = candidateLevels(floor, floorID);
  std::vector<int> levels;
  while (levels.size() < 3 && !candidates.empty()) levels.push_back(takeOut(candidates, draw(candidates.size())));
  for (int level : levels) putIntoFight(floor.lstTournamentNode[std::size_t(level)], TournamentNodeType::hero_temple);
}
void PrefsV1::TournamentPrefs::AddImmortalFountain(int floorID) {  // the highest level, and two more, never side by side
  auto& floor = lstTournamentFloor.at(std::size_t(floorID));
  auto candidates = candidateLevels(floor, floorID);
  std::vector<int> levels;
  while (levels.size() < 3 && !candidates.empty()) {
    // The first pick is the last candidate, the others are random. Each pick leaves the list even
    // if it is turned down, so the loop ends: after 9, a drawn 8 is dropped and a 5 is kept, which
    // then rules out 4 and 6.
    int level = takeOut(candidates, levels.empty() ? int(candidates.size()) - 1 : draw(candidates.size()));
    if (std::none_of(levels.begin(), levels.end(), [&](int other) { return std::abs(other - level) <= 1; }))
      levels.push_back(level);
  }
  for (int level : levels) putIntoFight(floor.lstTournamentNode[std::size_t(level)], TournamentNodeType::immortal_foutain);
}
void PrefsV1::TournamentPrefs::AddHeroTempToNode_EventRova() {
  if (rovaSelected) return;
  // Places 0 and 1 of level 9 on the first floor; FindNode gives null if the floor has no such
  // level.
  for (int place : {0, 1})
    if (auto* node = FindNode(0, 9, place)) node->nodeType = int(TournamentNodeType::hero_temple);
}
void PrefsV1::TournamentPrefs::AddMonster() {
  for (std::size_t floor = 0; floor < lstTournamentFloor.size(); floor++)
    for (auto& level : lstTournamentFloor[floor].lstTournamentNode)
      for (auto& node : level.nodeEnemies) drawEnemies(node, int(floor));
}

// ---- Heroes for a day.
bool NodeEnemy::InitListHeroTemple(int floor, bool force) {
  // An offer already drawn stays unless forced, so coming back to the temple shows the same
  // heroes.
  if (!force && !lstRandomHeroTemple.empty()) return true;
  auto& data = player();
  auto& temples = *tables().DB_TournamentHeroTemple;
  auto names = temples.lstHeroName;
  bool isEvent = floor <= 0 && !data.tournamentPrefs->rovaSelected;  // one of the three is then Rova
  // Level and rarity follow the floor the player stands on, not the floor passed in, which only
  // decides about the event.
  int rovaPick = isEvent ? draw(3) : -1, at = data.tournamentPrefs->tournamentInfo.floor;
  lstRandomHeroTemple.clear();
  for (int pick = 0; pick < 3 && !names.empty(); pick++) {
    std::string name = names[std::size_t(draw(names.size()))];
    // If Rova was drawn by chance before, the reserved pick keeps its own name, so that she is not
    // offered twice.
    if (pick == rovaPick && !findBy(lstRandomHeroTemple, &HeroTemple::heroName, "Rova")) name = "Rova";
    // Erases the name that is really offered: one that gave way to Rova stays in the list and can
    // still be drawn.
    std::erase(names, name);
    auto* row = tables().DB_Heroes->Get(name);
    // A name without a row uses up its pick, so the offer can be shorter than three.
    if (!row) continue;
    lstRandomHeroTemple.push_back(
        {data.freshHeroId(), row->HeroName, temples.GetLevelHero(at), temples.GetRarityHero(at), row->HeroElemental});
  }
  return true;
}

}  // namespace Game
