/*
 * Copies single cards and brings the saved deck up to date at load. The deck is cleared of nulls,
 * matched with the defaults and only then given the levels of the old orbs, since that last step
 * looks its cards up by Id.
 */
#include "game/save/records/prophecy_prefs.h"
#include "game/save/steps.h"

namespace Game::PrefsV1 {

std::shared_ptr<ProphecyCardPrefs> ProphecyCardPrefs::DeepCopy() const {
  auto copy = std::make_shared<ProphecyCardPrefs>(*this);
  // The selection belongs to the original; all the other fields go along.
  copy->IsSelected = false;
  return copy;
}

}  // namespace Game::PrefsV1

namespace Game {

// The levels of the castle's orbs become levels of cards, once.
static void orbsToCards(PrefsV1::ProphecyPrefs& cards, const std::vector<PrefsV1::ElementalPrefs>& orbs, int firstCard) {
  // The position in this list is the offset of the card: Water is at 3, so it becomes card 6 for
  // the bow and 11 for the wall.
  static constexpr std::array<std::string_view, 5> order{"Metal", "Wood", "Earth", "Water", "Fire"};
  for (auto& orb : orbs) {
    auto place = std::find(order.begin(), order.end(), orb.Name);
    auto card = place == order.end() || orb.Level < 1 ? nullptr : cards.GetCard(firstCard + int(place - order.begin()));
    if (!card) continue;
    card->Unlocked = true;
    card->Level = orb.Level;
  }
}
void ProphecyPrefsLoaderV1(const Loading& load) {
  auto& live = *load.gameData.ProphecyPrefs;
  // The comparison below reads Id through the pointers and would crash on a null.
  std::erase(live.CardsPrefs, nullptr);
  completeList(live.CardsPrefs, GameDataDefault::of<PrefsV1::ProphecyPrefs>().CardsPrefs,
               [](auto& a, auto& b) { return a->Id == b->Id; });
  // Without this check each load would put the orb levels over those the cards have gained since.
  if (live.Version == 0) {
    orbsToCards(live, load.gameData.BowPrefs->ElementalPrefs, 3);
    orbsToCards(live, load.gameData.WallPrefs->ElementalPrefs, 8);
  }
  live.Version = 1;
}

}  // namespace Game
