#pragma once
// Extraction: heroes who have had enough become spirit dust, up to twenty at once. A page of the heroes' window.
#include "game/collection/hero_bag.h"
#include "game/collection/hero_cards.h"
#include "game/collection/heroes_window.h"

namespace Game {

int spiritDustOf(const HeroList& heroes);

class UIHeroCardExtract : public UIInventoryCardTemplate {  // a tap lets the hero stay
 public:
  PROPS(UIHeroCardExtract, UIInventoryCardTemplate)
  ACTION(OnClick);
};

class HeroesExtractPanelController : public Panel<>, public HeroMaterials {
 public:
  PROPS(HeroesExtractPanelController, ScreenController)
  PROP(PrefabOf<UIHeroCardExtract>, _prefabExtractItem);
  PROP(Ref<Text>, _tmpResult);
  PROP(std::vector<Ref<Node>>, _lstCardTransforms);
  ACTION(ButtonExtract);
  void propertiesSet() override { UpdateUI(); }
  void hiding() override { chosen_.clear(); }
  bool AddCardMaterial(std::shared_ptr<PrefsV1::HeroPrefs> hero) override;
  bool RemoveCardMaterial(const std::shared_ptr<PrefsV1::HeroPrefs>& hero) override;

 private:
  void UpdateUI();
  HeroList chosen_;
  std::vector<Ref<UIHeroCardExtract>> cards_;  // one for each place, made when it is first needed
};

}  // namespace Game
