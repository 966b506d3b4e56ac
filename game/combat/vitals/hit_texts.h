#pragma once
// What floats up from an entity that is hit: the damage, or a word. They are taken from the pool and go back by themselves.
#include "engine/ui/ui.h"
#include "game/combat/entity/actor.h"

namespace Game::Combat {

class FloatingText : public Component {
 public:
  PROPS(FloatingText, Component)
  PROP(Ref<Text>, _tmp);
  PROP(std::string, _red) = "damage";  // text styles: of monsters, and of the wall
  PROP(std::string, _grey) = "miss";
  PROP(std::string, _dark) = "damage_dark";  // for the colours that a dark outline would swallow
  void SetData(const Actor& actor, int hp);
  void SetData(const Actor& actor, int hp, Element element);  // in its colour
  void enabled() override;
};

class HitWord : public Component {
 public:
  PROPS(HitWord, Component)
  PROP(Ref<Text>, _renderer);
  void enabled() override;

 protected:
  virtual float largest() const { return 1.25f; }
};
class CriticalText : public HitWord {
 public:
  PROPS(CriticalText, HitWord)
  float largest() const override { return 1.5f; }
};
class MissText : public HitWord {
 public:
  PROPS(MissText, HitWord)
};
class BlockText : public HitWord {
 public:
  PROPS(BlockText, HitWord)
};
class ImmuneText : public HitWord {
 public:
  PROPS(ImmuneText, HitWord)
};

}  // namespace Game::Combat
