#pragma once
// What the unlocked prophecy cards do: each changes a stat of the bow or of the wall by its level, and another one by its
// stars. Three have ways of their own: 19 brings arrows, 20 gold for each kill and rifts, and 16 acts in the realm only.
#include "game/combat/entity/actor.h"
#include "game/save/records/prophecy_prefs.h"

namespace Game {

struct CardChange {
  std::string_view stat;  // its name on the actor
  float value;
  bool isShare;  // of the stat's value
};
// All that count now, or only one half: those of the levels, or of the stars.
enum class CardHalf : std::uint8_t { Level, Stars };
std::vector<CardChange> cardChanges(CardHalf half, bool ofBow, bool inRealm);
int cardArrows();        // more in each shot
int cardGold();          // for each kill
float cardRiftChance();  // added to that of the realm's special event

// What a card promises at a level, at some stars: "Bow damage +4%", the number in green.
std::string cardLevelText(int card, int level);
std::string cardStarsText(int card, int stars);  // empty where the books have none

// Battles: both hang themselves on the bow and on the wall.
namespace Combat {
class ProhecyCardPassive_Base : public Component {
 public:
  PROPS(ProhecyCardPassive_Base, Component)
  void firstFrame() override;
};
class ProhecyCardPassive_Bonus : public Component {
 public:
  PROPS(ProhecyCardPassive_Bonus, Component)
  void firstFrame() override;
};
void addCards(Actor& part);
}  // namespace Combat

}  // namespace Game
