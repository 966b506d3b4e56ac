#pragma once
// All heroes that there are, each fully grown; those whom the player does not have are grey.
#include "engine/ui/ui.h"
#include "game/collection/hero_cards.h"
#include "game/ui/scene_screens.h"
#include "game/ui/ui_tab_view.h"

namespace Game {

class UIHeroCardGallery : public UIHeroCardTemplate {
 public:
  PROPS(UIHeroCardGallery, UIHeroCardTemplate)
  PROP(Ref<Image>, _uiBackground);
  PROP(Ref<Image>, _uiBorder);
  PROP(Ref<Image>, _uiAvatar);
  PROP(Ref<Image>, _uiElement);
  ACTION(OnClick);
  void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) override;
};
class UIListViewHeroesGallery : public TileList {
 public:
  PROPS(UIListViewHeroesGallery, TileList)
};

class HeroesGalleryPanelController : public Panel<> {
 public:
  PROPS(HeroesGalleryPanelController, ScreenController)
  PROP(Ref<UITabView>, _tabView);
  PROP(Ref<UIListViewHeroesGallery>, _listView);
  PROP(Ref<Node>, galleryHint);  // until a hero is looked at
  void created() override;
  void shown() override;
  void OnTabChanged(int index);  // 0 all, 1 to 4 by how rare they are

 private:
  std::vector<std::shared_ptr<PrefsV1::HeroPrefs>> _heroes;
};

}  // namespace Game
