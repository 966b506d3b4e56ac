/*
 * Moves the bars when health or mana reports a change. Each bar subscribes to the signal of its
 * entity; health glides to its new share through glideBar(), while mana jumps. A monster's bar
 * shows itself on a wound and hides by a timer, and the wall's bar has a slower second value
 * behind the first.
 */
#include "game/combat/vitals/bars.h"
#include "game/core/string_extensions.h"

namespace Game::Combat {
REGISTER(HealthBar)
REGISTER(HealthBarUI)
REGISTER(ManaBarUI)

std::string shareText(float current, float max) { return ToCurrencyString(int(current)) + "/" + ToCurrencyString(int(max)); }
void glideBar(Component& bar, float& value, float to, float seconds) {
  killTweens(bar);
  if (value == to) return;
  if (!bar.node().active() || seconds <= 0) {
    value = to;
    return;
  }
  // Writes through the reference until it is over, so the value must live as long as its bar. At
  // the end the goal is set exactly, without rounding from lerp.
  tween(bar, {.seconds = seconds, .ease = Ease::Linear, .unscaled = true, .step = [&value, from = value, to](float t) {
                value = t < 1 ? lerp(from, to, t) : to;
              }});
}

// ---- Above a monster.
static constexpr float highest = 3.7f;  // the tallest wear it on the chest, below the panel of the battle

void HealthBar::created() {
  place_ = node().position;
  auto* actor = node().getInParents<Actor>();
  if (actor && actor->health) actor->health->changed.add(this, &HealthBar::OnValueChanged);
}
void HealthBar::ShowHP() {
  // Another wound starts the 1.5 seconds again.
  checkShowHealth_.cancel();
  checkShowHealth_ = after(1.5f, [this] { HideHP(); }, this);
  // Put back first, or the lowering would add up with each wound. A place at height 4.5 goes down
  // by 0.8, one at 3 stays.
  node().position = place_;
  node().position.y -= std::max(0.f, node().worldPosition().y - highest);
  _canvas->setActive(true);
}
void HealthBar::HideHP() {
  _canvas->setActive(false);
  checkShowHealth_.cancel();
}
void HealthBar::OnValueChanged(BaseHealth& health) {
  if (health.actor().isDie) return;
  if (health.current() < health.max()) ShowHP();
  if (health.current() <= 0) return HideHP();
  glideBar(*_healthBar0, _healthBar0->fill, health.percentage(), 0.5f);
  glideBar(*_healthBar, _healthBar->fill, health.percentage(), 0.1f);
}

// ---- Of the wall.
void HealthBarUI::OnInitComponent(Actor& actor) {
  actor.health->changed.add(this, [this](BaseHealth& health) { OnValueChanged(health); });
}
void HealthBarUI::OnValueChanged(BaseHealth& health) {
  if (health.actor().isDie) glide(0, 0);
  else glide(std::max(0.f, health.percentage()), health.current() > 0 ? 0.5f : 0);
  _tmpHealth->set(shareText(health.current(), health.max()));
}
void HealthBarUI::glide(float to, float seconds) {
  glideBar(*_healthBar, _healthBar->value, to, seconds);
  // Owned by this component and not by the bar, because glideBar() would otherwise kill the glide
  // just begun.
  glideBar(*this, _healthBar->ghost, to, seconds * 2);  // what was just lost
}

void ManaBarUI::OnInitComponent(Actor& actor) {
  actor.mana->changed.add(this, [this](ManaComponent& mana) { OnValueChanged(mana); });
  // Shows the present value at once, as no change may come for a while.
  OnValueChanged(*actor.mana);
}
void ManaBarUI::OnValueChanged(ManaComponent& mana) {
  _manaBar->value = mana.percentage();
  _tmpMana->set(shareText(mana.current(), mana.max()));
}

}  // namespace Game::Combat
