/*
 * Works out what the unlocked prophecy cards change and puts it on the bow and the wall when a
 * battle starts. partOf() decides whom each half of a card helps, cardChanges() gathers the
 * matching changes from the save and the tables, and the two passives add them as stat modifiers,
 * one for levels and one for stars. Arrows, gold and the rift chance don't go through that list
 * but have functions of their own. The text functions read the same rows to tell the player the
 * numbers.
 */
#include "game/castle/prophecy_cards.h"
#include "engine/text/translate.h"
#include "game/castle/bow.h"
#include "game/castle/wall.h"
#include "game/combat/stats/stat_component.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_prophecy.h"
#include "game/tables/db_stats.h"
#include "game/tables/keys/stat_key.h"
#include "game/ui/colours.h"
#include "game/ui/scene_screens.h"

namespace Game {

// ---- Whom a card helps: the bow, the wall, or nobody.
enum class Part : std::uint8_t { Nobody, Bow, Wall };
static constexpr int RiftCard = 16, QuiverCard = 19, MiserCard = 20;
// The special cards are tested before the ranges, since 16 and 19 would otherwise count for the
// wall. Cards 3 to 7 help the bow by level and the wall by stars, 8 to 12 the other way round.
// What is left, such as 1 or 17, helps the wall with both halves.
static Part partOf(int card, CardHalf half, bool inRealm) {
  bool isLevel = half == CardHalf::Level;
  if (card == RiftCard) return inRealm ? Part::Bow : Part::Nobody;
  if (card == QuiverCard) return isLevel ? Part::Nobody : Part::Bow;
  if (card < 0 || card >= MiserCard) return Part::Nobody;
  if (card == 0 || (card >= 13 && card <= 15)) return Part::Bow;
  if (card >= 3 && card <= 7) return isLevel ? Part::Bow : Part::Wall;  // arrows against an element, shields from one
  if (card >= 8 && card <= 12) return isLevel ? Part::Wall : Part::Bow;
  return Part::Wall;
}

std::vector<CardChange> cardChanges(CardHalf half, bool ofBow, bool inRealm) {
  std::vector<CardChange> changes;
  auto add = [&](const DB_StatModifier_Model& what, float value) {
    auto* stat = tables().DB_Stats->Get(what.Tag);
    // A change whose stat is unknown, or whose type is neither "mul" nor "flat", is left out.
    if (stat && (what.Type == "mul" || what.Type == "flat")) changes.push_back({stat->Name, value, what.Type == "mul"});
  };
  for (auto& card : player().ProphecyPrefs->CardsPrefs) {
    // Nobody equals neither side, so such cards drop out for the bow and the wall alike.
    if (!card->Unlocked || partOf(card->Id, half, inRealm) != (ofBow ? Part::Bow : Part::Wall)) continue;
    // A card without stars adds nothing in the star half, even when the table has a row for it.
    if (half == CardHalf::Level) {
      if (auto* row = tables().DB_Prophecy->Get(card->Id)) add(row->BaseStatModifier, row->valueAt(card->Level));
    } else if (auto* row = card->BonusLevel > 0 ? tables().DB_Prophecy_Bonus->Get(card->Id) : nullptr)
      add(row->BonusStatModifier, row->GetValue(card->BonusLevel));
  }
  return changes;
}

static std::shared_ptr<PrefsV1::ProphecyCardPrefs> unlocked(int id) {
  auto card = player().ProphecyPrefs->GetCard(id);
  return card && card->Unlocked ? card : nullptr;
}
int cardArrows() {
  auto card = unlocked(QuiverCard);
  auto* row = card ? tables().DB_Prophecy->Get(QuiverCard) : nullptr;
  // The base is rounded but the growth is cut off: 0.25 per level at level 7 is 1.75 and brings 1
  // arrow, not 2.
  return row ? int(std::nearbyint(row->BaseStatModifier.Value)) + int(row->BaseStatPerLevel * float(card->Level)) : 0;
}
int cardGold() {
  auto card = unlocked(MiserCard);
  auto* row = card ? tables().DB_Prophecy->Get(MiserCard) : nullptr;
  // Here both parts are rounded, each by itself, so 0.25 per level at level 7 adds 2.
  return row ? int(std::nearbyint(row->BaseStatModifier.Value)) +
                   int(std::nearbyint(row->BaseStatPerLevel * float(card->Level)))
             : 0;
}
float cardRiftChance() {
  auto card = unlocked(MiserCard);
  // The chance comes from the card's stars alone; its level counts only for the gold.
  auto* row = card && card->BonusLevel > 0 ? tables().DB_Prophecy_Bonus->Get(MiserCard) : nullptr;
  return row ? row->GetValue(card->BonusLevel) : 0;
}

// ---- In words. Shares are told in hundredths, also those that are added flat.
static std::string cardText(const std::string& key, const DB_StatModifier_Model& what, float value) {
  bool isShare = what.Type == "mul" || what.Sign == "%";
  std::string number = what.Type == "mul" || what.Type == "flat"
                           ? what.Prefix + changeNumber(value, isShare ? "mul" : "flat", 1) + what.Sign
                           : "";
  return translate(key, {{"0", coloured(Colours::HEX(ColorName::Lime), number)}});
}
std::string cardLevelText(int card, int level) {
  auto* row = tables().DB_Prophecy->Get(card);
  // A locked card has no level yet, and promises what it gives once it is unlocked.
  return row ? cardText(row->I2Key, row->BaseStatModifier, row->valueAt(std::max(level, 1))) : "";
}
std::string cardStarsText(int card, int stars) {
  auto* row = tables().DB_Prophecy_Bonus->Get(card);
  // The list is indexed by the star count itself, with the entry for no stars at 0. The empty text
  // past its end also tells the panel that there is no further star.
  if (!row || stars < 0 || stars >= int(row->BonusStatValue.size())) return "";
  return cardText(row->I2Key, row->BonusStatModifier, row->BonusStatValue[std::size_t(stars)]);
}

// ---- In battle.
namespace Combat {
REGISTER(ProhecyCardPassive_Base)
REGISTER(ProhecyCardPassive_Bonus)

static void apply(Component& passive, CardHalf half) {
  auto& actor = passive.node().need<Actor>();
  // The qualified name is needed, because the new variable already hides the other inRealm in its
  // own initializer.
  bool inRealm = currentScene() == Game::inRealm;
  for (auto& change : cardChanges(half, actor.actorType == EActorType::Bow, inRealm))
    if (auto key = statOf(change.stat))
      actor.stats->addModifier(*key, {change.value, change.isShare ? StatModType::PercentMul : StatModType::Flat}, nullptr);
}
void ProhecyCardPassive_Base::firstFrame() {
  auto& actor = node().need<Actor>();
  if (auto* bow = dynamic_cast<Bow*>(&actor)) {
    if (currentScene() == inRealm) actor.stats->addStat(StatKey::DMG_3_BOSS, 1, -Stat::largest);
    // Only the bow takes the arrows, and only the other part listens for deaths. Both carry this
    // passive, so without the split each kill would pay twice.
    if (int more = cardArrows(); more > 0) bow->IncreaseArrow(more);
  } else if (int gold = cardGold(); gold > 0)
    signal<ActorDiedSignal>().add(this, [gold](Actor& died) {
      bool isPrey =
          died.actorType == EActorType::Enemy || died.actorType == EActorType::Elite || died.actorType == EActorType::Boss;
      // A death can be reported when no battle is running, and then there is nowhere to put the
      // coins.
      if (auto* battle = runningBattle(); isPrey && battle) battle->collectCoin(gold);
    });
  apply(*this, CardHalf::Level);
}
void ProhecyCardPassive_Bonus::firstFrame() { apply(*this, CardHalf::Stars); }

void addCards(Actor& part) {
  part.node().add<ProhecyCardPassive_Base>();
  part.node().add<ProhecyCardPassive_Bonus>();
}
}  // namespace Combat

}  // namespace Game
