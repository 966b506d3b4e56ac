#pragma once
// A scene with every widget, figure and effect, to look at while making them: ./play --scene gallery
#include "engine/ui/screens.h"
#include "game/prelude.h"
#include "game/ui/ui_tab_view.h"

namespace Game {

class GalleryScene : public Component {
 public:
  PROPS(GalleryScene, Component)
  void created() override;
};

class GalleryController : public Window<> {
 public:
  PROPS(GalleryController, ScreenController)
  PROP(Ref<UITabView>, tabs);
  PROP(Ref<TileList>, List);
  PROP(Ref<Figure>, figure);
  PROP(Ref<Text>, figureName);
  PROP(Ref<Text>, skinName);
  PROP(Ref<Text>, animationName);
  PROP(Ref<Effect>, effect);
  PROP(Ref<Text>, effectName);
  ACTION(popup);
  ACTION(figureBy, int step);
  ACTION(skinBy, int step);
  ACTION(animationBy, int step);
  ACTION(effectBy, int step);
  void propertiesSet() override;
};

class GalleryPopupController : public Window<> {
 public:
  PROPS(GalleryPopupController, ScreenController)
};

}  // namespace Game
