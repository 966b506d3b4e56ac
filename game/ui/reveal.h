#pragma once
// Shows something new in full light: a hero, an awakened bow or wall. Lies switched off in a screen; whoever switches it on
// has it begin anew, and it stops nobody (data/templates/common/reveal.xml).
//   reveal->hero("Fara", "set 1", "magic");
#include "engine/figures/figure.h"
#include "engine/ui/ui.h"
#include "game/prelude.h"

namespace Game {

class Reveal : public Component {
 public:
  PROPS(Reveal, Component)
  PROP(Ref<Figure>, figure);  // stands
  PROP(Ref<Figure>, weapon);  // floats
  PROP(Ref<Image>, picture);
  PROP(Ref<Image>, beam);
  PROP(Ref<Text>, title);
  void hero(std::string_view name, std::string_view skin, std::string_view rarity);
  void bow(std::string_view skin, std::string_view name);
  void thing(std::string_view sprite, std::string_view name);
  ACTION(hide) { node().setActive(false); }

 private:
  void begin(Component& shown, std::string_view name, std::string_view rarity = "legendary");
};

}  // namespace Game
