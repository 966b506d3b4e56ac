/*
 * Prepares one of three views and hands it to begin(), which switches the whole node off and on
 * around the change, so that the movements start with the new content in place.
 */
#include "game/ui/reveal.h"

namespace Game {
REGISTER(Reveal)

void Reveal::begin(Component& shown, std::string_view name, std::string_view rarity) {
  node().setActive(false);  // its movements start again
  title->set(name);
  beam->sprite = Sprite::find("light/beam_" + std::string(rarity));
  // Compares addresses: `shown` has to be one of these three, or all of them end up switched off.
  for (Component* one : std::initializer_list<Component*>{figure, weapon, picture}) one->node().setActive(one == &shown);
  node().setActive(true);
}
void Reveal::hero(std::string_view name, std::string_view skin, std::string_view rarity) {
  figure->setFigure(std::string(name));
  figure->setSkin(std::string(skin));
  figure->play("idle", true);
  begin(*figure, name, rarity);
}
void Reveal::bow(std::string_view skin, std::string_view name) {
  weapon->setSkin(std::string(skin));
  begin(*weapon, name);
}
void Reveal::thing(std::string_view sprite, std::string_view name) {
  picture->sprite = Sprite::find(sprite);
  begin(*picture, name);
}

}  // namespace Game
