/*
 * Holds the rules for progress through the maze and settles what happens at the selected place. A
 * won fight, a hired guest or a used fountain marks that place as passed, moves the player a level
 * on and counts it for the battle pass. The settling functions read the place from the selection,
 * so they must run before a new maze is drawn, which empties it. Rewards come from one table for
 * each kind of fight, and the player's heroes and guests are merged into one list from which a
 * team is chosen.
 */
#include "game/tournament/controller.h"
#include "engine/globals/random.h"
#include "game/progression/battle_pass_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/hero_prefs.h"
#include "game/save/records/tournament_every_day.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_tournament.h"

namespace Game {
REGISTER(Controller)

void Controller::Init() {
  // In a new maze the old floor, level and place numbers would point to something else, so they go
  // together with their enemies.
  signal<MazeDrawnSignal>().add(this, [this] {
    tournamentNodeSelected = {};
    lstTournamentEnemySelected.clear();
  });
}

void Controller::SetTournamentNodeHasPassed() {
  auto& prefs = *player().tournamentPrefs;
  auto& at = prefs.tournamentInfo;
  // At the highest level both the number and its time stay as they are, while the place below is
  // still marked. With a maximum of 10, level 9 becomes 10 and 10 stays.
  if (at.level < tables().DB_NodeDefault->tournamentMaxLevel) {
    ++at.level;
    at.timeLevelComplete = localNow().write();
  }
  auto& passed = tournamentNodeSelected;
  if (auto* node = prefs.FindNode(passed.floorID, passed.levelID, passed.nodeID))
    node->nodeEnemyState = NodeEnemyState::isPassed;
  player().SaveSoon();
}
void Controller::SetTournamentNextFloor() {
  auto& at = player().tournamentPrefs->tournamentInfo;
  // Floors count from 0: with a maximum of 3 the last one is 2. The player stays on it, but starts
  // again at level 1.
  if (at.floor < tables().DB_NodeDefault->tournamentMaxFloor - 1) ++at.floor;
  at.level = 1;
  player().SaveSoon();
}

std::shared_ptr<PrefsV1::HeroPrefs> guest(const HeroTemple& hired) {
  return std::make_shared<PrefsV1::HeroPrefs>(hired.id, hired.heroName, hired.elemental, hired.level, hired.rarityType);
}
std::vector<std::shared_ptr<PrefsV1::HeroPrefs>> heroesOfToday() {
  // A copy of the list, so that the guests do not end up in the player's own bag.
  auto heroes = player().HeroBagPrefs->HeroPrefs;
  for (auto& hired : player().tournamentTournamentEveryDay->lstHeroTempleInBagHeroTemple) heroes.push_back(guest(hired));
  auto rank = [](auto& hero) { return std::pair(hero->Level, hero->RarityType); };
  // Level decides, then rarity. Equals keep their order, so the player's own heroes stand before
  // guests, who were appended after them.
  std::stable_sort(heroes.begin(), heroes.end(), [&](auto& a, auto& b) { return rank(a) > rank(b); });
  std::vector<std::shared_ptr<PrefsV1::HeroPrefs>> best;
  // The first of a name fixes its position, and bestTwin picks who stands there. A at 7, B at 6
  // and A at 5 give two entries, A before B.
  for (auto& hero : heroes)
    if (!findBy(best, &PrefsV1::HeroPrefs::Name, hero->Name))
      best.push_back(player().SelectHeroPrefs->bestTwin(heroes, *hero));
  return best;
}

const TournamentReward* rewardOf(TournamentNodeType type, int floorID, int levelID) {
  auto& all = tables();
  const TournamentNodeData* table = type == TournamentNodeType::battlefield ? &*all.DB_Reward_Battlefield
                                    : type == TournamentNodeType::darkside  ? &*all.DB_Reward_Darkside
                                    : type == TournamentNodeType::boss      ? &*all.DB_Reward_Boss
                                                                            : nullptr;
  // The floor is an index and is checked at both ends. The level is looked up by its id, so it may
  // be missing too, which also gives null.
  if (!table || floorID < 0 || floorID >= int(table->lstTournamentFloorReward.size())) return nullptr;
  return findBy(table->lstTournamentFloorReward[std::size_t(floorID)].lstTournamentReward, &TournamentReward::id, levelID);
}

// ---- The end of a fight.
static void report(void (FirebaseHandler::*event)(int, int, std::string_view, std::string_view)) {
  // Passing a place does not clear the selection, so it can still be read here after the settling.
  auto& at = maze().tournamentNodeSelected;
  (*FirebaseHandler::Instance().*event)(at.floorID, at.levelID, std::to_string(at.nodeID),
                                        player().SelectHeroPrefs->Names());
}
void settleVictory(int seconds) {
  auto& data = player();
  auto& won = maze().tournamentNodeSelected;
  won.isFirstOpenAftifact = true;
  data.tournamentPrefs->timeCompleteLevel = seconds;
  maze().SetTournamentNodeHasPassed();
  // Without a row nothing is paid, but the win still counts and is reported.
  if (auto* pay = rewardOf(won.nodeSelected, won.floorID, won.levelID)) {
    data.SetCurrency(EnumCurrency::Gold, pay->gold);
    data.SetCurrency(EnumCurrency::Ancient_Coin, pay->ancientCoin);
    data.SetCurrency(EnumCurrency::Gem, pay->gem);
  }
  BattlePassController::Instance().CompletePrimitiveMaze(1);
  report(&FirebaseHandler::TournamentWin);
}
// The place is not marked and the level does not move.
void settleDefeat() {
  player().tournamentTournamentEveryDay->tournamentGameInfo.SetCurHealth(0);
  player().SaveSoon();
  report(&FirebaseHandler::TournamentLose);
}

// ---- Other places.
static NodeEnemy* chosenPlace(TournamentNodeType type) {  // null when it is passed already, or went with its day
  // Once a place has been used it is passed, so a second press gets null and cannot hire or drink
  // twice.
  auto& at = maze().tournamentNodeSelected;
  auto* node = player().tournamentPrefs->FindNode(at.floorID, at.levelID, at.nodeID);
  return node && node->nodeType == int(type) && node->nodeEnemyState != NodeEnemyState::isPassed ? node : nullptr;
}
// With place 1 of three selected, 0 and 2 are dismissed if their type is above 0 and they are
// still untouched; a passed one stays passed. The walk ends at the first missing place, so it
// relies on numbers without gaps.
void closeOtherPlaces() {
  auto& at = maze().tournamentNodeSelected;
  for (int place = 0; place < 3; place++) {
    auto* node = player().tournamentPrefs->FindNode(at.floorID, at.levelID, place);
    if (!node) return;
    if (place == at.nodeID) node->nodeEnemyState = NodeEnemyState::none;
    else if (node->nodeType > 0 && node->nodeEnemyState == NodeEnemyState::none)
      node->nodeEnemyState = NodeEnemyState::dismiss;
  }
  player().SaveSoon();
}
static void passInPeace(NodeEnemy& place) {
  // This has to come before the passing: it sets the chosen place back to none and would otherwise
  // undo isPassed.
  closeOtherPlaces();
  place.isReceiveArtifact = true;
  maze().SetTournamentNodeHasPassed();
  player().tournamentPrefs->timeCompleteLevel = random().range(180, 220);  // the ranking wants a time
  BattlePassController::Instance().CompletePrimitiveMaze(1);
}
void hireGuest(int pick) {
  auto* temple = chosenPlace(TournamentNodeType::hero_temple);
  // Checked before anything changes, so a wrong pick leaves the temple open.
  if (!temple || pick < 0 || pick >= int(temple->lstRandomHeroTemple.size())) return;
  player().tournamentTournamentEveryDay->AddHeroTempleToBag(temple->lstRandomHeroTemple[std::size_t(pick)]);
  passInPeace(*temple);
}
void useFountain(bool drinks) {
  auto* fountain = chosenPlace(TournamentNodeType::immortal_foutain);
  if (!fountain) return;
  // Declining spends the fountain as well; only the healing is left out.
  if (drinks) player().tournamentTournamentEveryDay->BuffHP_ImmortalFountain();
  passInPeace(*fountain);
}
// The place is handed in, so this does not depend on what is selected by then.
void takeArtifact(const Artifact& artifact, int floorID, int levelID, int nodeID) {
  player().tournamentTournamentEveryDay->AddArtifact(artifact);
  player().tournamentPrefs->SetReceivedReward(true, floorID, levelID, nodeID);
  player().SaveSoon();
}

}  // namespace Game
