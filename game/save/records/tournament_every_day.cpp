/*
 * Keeps what a day in the maze brings: the heroes and artifacts taken, the castle's health and the
 * elements barred from each boss. renewMaze ends a day that is over through beginMaze, which draws
 * a new maze and puts an empty day in its place. InitListRandomArtifact fills the offer after a
 * fight, and AddArtifact adds to lstArtifact and empties that offer; later fountains and offers
 * depend on what lstArtifact holds. On loading, TournamentEveryDayLoader writes to the tournament
 * prefs as well, so they have to be loaded before it.
 */
#include "game/save/records/tournament_every_day.h"
#include "engine/globals/random.h"
#include "game/core/random_utils.h"
#include "game/save/steps.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_tournament.h"

namespace Game {

ArtifactRarity Calculator::GetRarityArtifact(TournamentNodeType tournamentNodeType, int floorID, int numberArtifactRare) {
  switch (tournamentNodeType) {
    case TournamentNodeType::boss: return ArtifactRarity::Rare;
    case TournamentNodeType::darkside:
      // The cap grows with the floor: floorID 0 allows a Rare while fewer than 2 are held, floorID
      // 1 while fewer than 4. At the cap it is Epic without a roll.
      return numberArtifactRare < floorID * 2 + 2 && random().value() < 0.1f ? ArtifactRarity::Rare : ArtifactRarity::Epic;
    case TournamentNodeType::battlefield: return random().value() < 0.1f ? ArtifactRarity::Epic : ArtifactRarity::Magic;
    default: return ArtifactRarity::Magic;
  }
}

namespace PrefsV1 {

namespace {
// Callers test for null, so an artifact without a row adds nothing.
const DB_Artifact_Model* rowOf(const Artifact& artifact) { return tables().DB_Artifact->GetArtifactModel(artifact.id); }
std::size_t floorsOfMaze() { return std::size_t(tables().DB_NodeDefault->tournamentMaxFloor); }
}  // namespace

TournamentEveryDay TournamentEveryDay::fresh() {
  TournamentEveryDay day;
  day.floorElementHeroBlock.resize(floorsOfMaze());
  day.time = utcNow().binary();
  return day;
}

bool TournamentEveryDay::isOver() const { return daysSince(DateTime::fromBinary(time)) >= 1; }

void TournamentEveryDay::AddHeroTempleToBag(const HeroTemple& heroTemple) {
  lstHeroTempleInBagHeroTemple.push_back(heroTemple);
  // DrawMaze leaves this flag alone, so later mazes get no event temples either.
  if (heroTemple.heroName == "Rova") player().tournamentPrefs->rovaSelected = true;
}

// ---- The fountain.
static float healedByFountain(const std::vector<Artifact>& artifacts) {  // of the whole wall
  // Each orb counts, doubles too: two with a value of 0.1 make 0.7, shown as 70 percent.
  float part = 0.5f;
  for (auto& artifact : artifacts)
    if (auto* row = rowOf(artifact); row && row->artifactType == ArtifactType::MoltenOrb) part += row->value;
  return part;
}
int TournamentEveryDay::GetPercent_ImmortalFountain() const { return int(std::lround(healedByFountain(lstArtifact) * 100)); }
void TournamentEveryDay::BuffHP_ImmortalFountain() {
  auto& castle = tournamentGameInfo;
  // The share is of maxHP, not of what is left: 700 of 1000 with a share of 0.5 would be 1200 and
  // is cut to 1000.
  castle.curHP = std::min(castle.curHP + healedByFountain(lstArtifact) * castle.maxHP, castle.maxHP);
}

// ---- The boss.
const FloorElementHeroBlock& TournamentEveryDay::GetElementalBlockedInBoss(int floorID) {
  std::size_t floor = std::size_t(std::max(floorID, 0));
  // Growing the list can move it, so a reference returned earlier must not be kept over a call for
  // a higher floor.
  if (floor >= floorElementHeroBlock.size()) floorElementHeroBlock.resize(floor + 1);
  auto& barred = floorElementHeroBlock[floor].lstElementHeroBlocked;
  std::vector pool{ElementalType::Metal, ElementalType::Earth, ElementalType::Water, ElementalType::Fire,
                   ElementalType::Wood};
  // The count is fixed before the first push; testing barred.empty() in each round would stop
  // after one element.
  for (int i = 0, missing = barred.empty() ? 2 : 0; i < missing; i++) {
    barred.push_back(RandomUtils::AnyOf(pool));
    std::erase(pool, barred.back());
  }
  return floorElementHeroBlock[floor];
}

// ---- Artifacts.
void TournamentEveryDay::AddArtifact(const Artifact& artifact) {
  lstArtifact.push_back(artifact);
  // Taking one gives up the rest, and lets the next won fight roll again.
  lstCurRandomArtifact.clear();
  SortArtifact();
}
void TournamentEveryDay::SortArtifact() {
  std::stable_sort(lstArtifact.begin(), lstArtifact.end(), [](auto& a, auto& b) { return a.id > b.id; });
}
int TournamentEveryDay::GetNumberArtifactRare() const {
  return int(std::count_if(lstArtifact.begin(), lstArtifact.end(), [](auto& artifact) {
    auto* row = rowOf(artifact);
    return row && row->artifactRarity == ArtifactRarity::Rare;
  }));
}
bool TournamentEveryDay::InitListRandomArtifact(TournamentNodeType type, int floorID) {
  // A full offer stays as it is, so asking again does not reroll it.
  if (lstCurRandomArtifact.size() >= 3) return true;
  using Rarity = ArtifactRarity;
  // What such a fight can bring, the likeliest stand-in for each other first.
  Rarity low = Rarity::Epic, high = Rarity::Rare;
  if (type == TournamentNodeType::battlefield) {
    low = Rarity::Magic;
    high = Rarity::Epic;
  } else if (type != TournamentNodeType::darkside && type != TournamentNodeType::boss) return false;
  std::map<Rarity, std::vector<int>> candidates;
  for (auto* row : tables().DB_Artifact->CloneListArtifactModel()) {
    auto owned =
        std::count_if(lstArtifact.begin(), lstArtifact.end(), [&](auto& artifact) { return artifact.id == row->id; });
    bool isOffered = row->artifactRarity == low || row->artifactRarity == high;
    // A Rare may be held once, the others twice: an Epic held once can still come, one held twice
    // cannot.
    if (isOffered && owned <= (row->artifactRarity == Rarity::Rare ? 0 : 1))
      candidates[row->artifactRarity].push_back(row->id);
  }
  lstCurRandomArtifact.clear();
  for (int i = 0; i < 3; i++) {
    Rarity rarity = Calculator::GetRarityArtifact(type, floorID, GetNumberArtifactRare());
    auto* list = &candidates[rarity];
    // With no Rare left, a boss offers Epic instead. If both lists are empty the offer stays
    // shorter than three.
    if (list->empty()) list = &candidates[rarity == low ? high : low];
    if (list->empty()) continue;
    auto place = list->begin() + random().range(0, int(list->size()));
    lstCurRandomArtifact.push_back({*place});
    list->erase(place);
  }
  return !lstCurRandomArtifact.empty();
}

}  // namespace PrefsV1

// ---- The day.
void beginMaze() {
  auto& data = player();
  data.tournamentPrefs->DrawMaze();
  data.tournamentTournamentEveryDay = PrefsV1::TournamentEveryDay::fresh();
  // Sent only now, so that listeners find the new maze together with the empty day.
  signal<MazeDrawnSignal>().dispatch();
  data.SaveSoon();
}
void renewMaze(GameData& data) {
  if (!data.tournamentTournamentEveryDay->isOver()) return;
  beginMaze();
  // beginMaze does not touch this count; only a new day sets it back to 1.
  data.tournamentPrefs->numberDailyReset = 1;
}

// ---- Steps.
void TournamentEveryDayLoader(const Loading& load) {
  auto& stored = load.saveRoot.tournamentTournamentEveryDay;
  if (!load.firstLoad && !stored.isOver()) {
    load.gameData.tournamentTournamentEveryDay = stored;
    return;
  }
  load.gameData.tournamentTournamentEveryDay = PrefsV1::TournamentEveryDay::fresh();
  load.gameData.tournamentPrefs->SetInitFloor(false);  // a new day, a new maze
  load.gameData.tournamentPrefs->numberDailyReset = 1;
}
void TournamentEveryDayLoader_V1(const Loading& load) {
  auto& blocks = load.gameData.tournamentTournamentEveryDay->floorElementHeroBlock;
  // Only ever grows the list, so elements already barred are kept.
  blocks.resize(std::max(blocks.size(), PrefsV1::floorsOfMaze()));
}

}  // namespace Game
