/*
 * Opens a window with a long list and lets its buttons step through figures, skins, animations and
 * effects. The steps share one helper that finds the neighbour of the present name; a step of 0
 * keeps the present choice or, if the list lacks it, takes the first. The window uses that to fill
 * itself at the start.
 */
#include "game/tools/gallery.h"
#include "engine/figures/figure_data.h"
#include <algorithm>

namespace Game {

REGISTER(GalleryScene)
REGISTER(GalleryController)
REGISTER(GalleryPopupController)

void GalleryScene::created() { node().add<ScreenFrame>().openWindow("Gallery"); }

// The neighbour in the list, round and round.
static std::string stepped(const std::vector<std::string>& all, std::string_view now, int step) {
  if (all.empty()) return {};
  auto place = std::find(all.begin(), all.end(), now) - all.begin();
  auto count = std::ptrdiff_t(all.size());
  // Adding the count keeps a step back from going below zero: from place 0 of 5, (0 - 1 + 5) % 5 =
  // 4, the last.
  return all[std::size_t(place == count ? 0 : (place + step + count) % count)];
}

void GalleryController::propertiesSet() {
  tabs->SetIndex(0);
  List->setCount(500, [](Node& row, std::size_t entry) { row.need("Number").need<Text>().set(std::to_string(entry + 1)); });
  figureBy(0);
  effectBy(0);
}
void GalleryController::popup() { screenFrame()->openWindow("Gallery_Popup"); }
void GalleryController::figureBy(int step) {
  figure->setFigure(stepped(FigureData::ids(), figure->figure, step));
  figureName->set(figure->figure);
  // Skins and animations belong to the figure, so both are chosen anew after it: a name that the
  // new figure lacks gives way to its first.
  skinBy(0);
  animationBy(0);
}
void GalleryController::skinBy(int step) {
  figure->setSkin(stepped(figure->skins(), figure->skin, step));
  skinName->set(figure->skin);
}
void GalleryController::animationBy(int step) {
  auto* now = figure->current();
  std::string next = stepped(figure->animations(), now ? now->name : "idle", step);
  figure->restart(next, true);
  animationName->set(next);
}
void GalleryController::effectBy(int step) {
  effect->effect = stepped(Effect::names(), effect->effect, step);
  effectName->set(effect->effect);
  effect->restart();
}

}  // namespace Game
