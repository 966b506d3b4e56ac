/*
 * Lets skill objects hit in step with their animation, or all over the field. TimedStrike::created
 * ties the animation to the object: its events go to heard, which opens and closes the hit box,
 * and its completion releases the node. FieldStrike deals its damage within fire itself, while
 * arrowRain merely schedules bullets that are taken and fired later.
 */
#include "game/heroes/roster/skill_objects.h"
#include "engine/globals/random.h"
#include "engine/tree/schedule.h"
#include "game/combat/motion/animation_component.h"

namespace Game::Combat {

void TimedStrike::created() {
  Bullet::created();
  if (!animation()) return;
  animation()->onEvent.add(this, [this](Actor&, const Figure::Entry&, const std::string& event) { heard(event); });
  animation()->onComplete.add(this, [this](Actor&, const Figure::Entry&) { release(node()); });
}
void TimedStrike::setBox(bool on) {
  if (_collider2D) _collider2D->setOn(on);
}
void TimedStrike::fire(Actor& owner) {
  // Closed before the base class fires, so a box still open from earlier does not hit ahead of
  // event "1".
  setBox(false);
  Bullet::fire(owner);
}
void TimedStrike::heard(const std::string& event) {
  if (event == "1") setBox(true);
  else if (event == "2") setBox(false);
}

void FieldStrike::fire(Actor& owner) {
  Bullet::fire(owner);
  eachEnemyInView(owner, [&](Actor& monster) {
    _damageDealer._source.setValue(owner.stat(StatKey::DMG) * _dmgMultiplier);
    _damageDealer.deal(owner, monster);
  });
}

void arrowRain(Actor& shooter, const PrefabOf<Bullet>& arrow) {
  // The landing place is drawn now, in the capture; the arrow itself is taken after its delay,
  // nine units above that place.
  for (int i = 0; i < 61; i++)
    schedule(
        {.seconds = random().range(0.f, 2.f), .whileActive = true},
        [&shooter, arrow, at = Hero::randomPlace()] {
          Bullet& shot = take(arrow, at + Vec2{0, 9});
          shot.setTargetPosition(at);
          shot.fire(shooter);
          Hero::shake();
        },
        &shooter);
}

}  // namespace Game::Combat
