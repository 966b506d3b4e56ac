#pragma once
// Bars of health and mana: small ones above the monsters, and those of the wall on the battle's panel. They glide in real
// time.
#include "engine/tree/schedule.h"
#include "engine/ui/ui.h"
#include "game/combat/vitals/health.h"

namespace Game::Combat {

std::string shareText(float current, float max);                         // "120/300"
void glideBar(Component& owner, float& value, float to, float seconds);  // one at a time for each owner

class HealthBar : public Component {  // seen for a while after each wound
 public:
  PROPS(HealthBar, Component)
  PROP(Ref<Node>, _canvas);
  PROP(Ref<Image>, _healthBar0);  // follows slowly
  PROP(Ref<Image>, _healthBar);
  void ShowHP();
  void HideHP();
  void created() override;

 private:
  void OnValueChanged(BaseHealth& health);
  JobHandle checkShowHealth_;
  Vec2 place_;  // above the head
};

class HealthBarUI : public Component {
 public:
  PROPS(HealthBarUI, Component)
  PROP(Ref<ProgressBar>, _healthBar);
  PROP(Ref<Text>, _tmpHealth);
  void OnInitComponent(Actor& actor);  // shows that entity from now on

 protected:
  virtual void OnValueChanged(BaseHealth& health);
  void glide(float to, float seconds);
};

class ManaBarUI : public Component {
 public:
  PROPS(ManaBarUI, Component)
  PROP(Ref<ProgressBar>, _manaBar);
  PROP(Ref<Text>, _tmpMana);
  void OnInitComponent(Actor& actor);

 protected:
  virtual void OnValueChanged(ManaComponent& mana);
};

}  // namespace Game::Combat
