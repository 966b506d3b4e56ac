#pragma once
// Fusion: several heroes become one of the next rarity.
//   if (fusionFits(main, hero)) ...      auto raised = fuse(main, materials);
// The page lies in the heroes' window; the popup shows what it would bring, and asks.
#include "engine/figures/effect.h"
#include "game/collection/hero_bag.h"
#include "game/collection/hero_cards.h"
#include "game/collection/heroes_window.h"

namespace Game {

// ---- The rules.
int fusionPlaces(const PrefsV1::HeroPrefs& main);
bool fusionFits(const PrefsV1::HeroPrefs& main, const PrefsV1::HeroPrefs& material);
RarityType nextRarity(RarityType rarity);  // the highest stays
// All of it at once: gear back, materials and the old hero gone, the new one in the bag. None when the old one is gone
// already.
std::shared_ptr<PrefsV1::HeroPrefs> fuse(const std::shared_ptr<PrefsV1::HeroPrefs>& main, HeroList materials);

// ---- Places for the materials.
class UIFusionOpacityItem : public UIHeroItem {  // what is wanted, when no name matters
 public:
  PROPS(UIFusionOpacityItem, UIHeroItem)
  void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) override;
};
class UIFusionActiveItem : public UIHeroItem {  // a hero: faint as long as he is only wanted
 public:
  PROPS(UIFusionActiveItem, UIHeroItem)
  void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) override;
};
class UIFusionWaitItem : public Component {
 public:
  PROPS(UIFusionWaitItem, Component)
  PROP(Ref<UIFusionOpacityItem>, fadedObject);
  PROP(Ref<UIFusionActiveItem>, heroObject);
  ACTION(OnClick);
  void SetData(const PrefsV1::HeroPrefs& main);
  void AddMaterial(std::shared_ptr<PrefsV1::HeroPrefs> hero);
  void RemoveMaterial();
  const std::shared_ptr<PrefsV1::HeroPrefs>& material() const { return material_; }

 private:
  std::shared_ptr<PrefsV1::HeroPrefs> wanted_, material_;
};
class UIFusionCardItem : public UIInventoryCardTemplate {  // who is raised; a tap lets him go
 public:
  PROPS(UIFusionCardItem, UIInventoryCardTemplate)
  ACTION(OnClick);
};

class HeroesFusionPanelController : public Panel<>, public HeroMaterials {
 public:
  PROPS(HeroesFusionPanelController, ScreenController)
  PROP(Ref<UIFusionCardItem>, _uiFusionCardItem);
  PROP(PrefabOf<UIFusionWaitItem>, _waitItemTemplate);
  PROP(Ref<Node>, _parentWait);
  PROP(Ref<Node>, _btnFusion);
  PROP(Ref<Node>, _btnMax);
  ACTION(ButtonFusion);
  void propertiesSet() override;
  void hiding() override;
  bool AddCardMaterial(std::shared_ptr<PrefsV1::HeroPrefs> hero) override;
  bool RemoveCardMaterial(const std::shared_ptr<PrefsV1::HeroPrefs>& hero) override;
  bool IsFull() const;
  std::shared_ptr<PrefsV1::HeroPrefs> UseFusion();  // the new hero

 private:
  HeroList materials() const;
  std::shared_ptr<PrefsV1::HeroPrefs> main_;
  std::vector<Ref<UIFusionWaitItem>> places_;
};

// ---- Before it happens.
struct HeroesFusionDetailPopupProperties {
  Ref<HeroesFusionPanelController> Controller;
  std::shared_ptr<PrefsV1::HeroPrefs> CurrentPrefs, NextPrefs;
};
struct HeroesFusionDetailPopupSignal : Signal<HeroesFusionDetailPopupProperties> {};

class HeroesFusionDetailPopupController : public Popup<HeroesFusionDetailPopupProperties> {
 public:
  PROPS(HeroesFusionDetailPopupController, ScreenController)
  PROP(Ref<UIHeroCardTemplate>, currentHero);
  PROP(Ref<UIHeroCardTemplate>, nextHero);
  PROP(Ref<Text>, currentDamage);
  PROP(Ref<Text>, currentAttackSpeed);
  PROP(Ref<Text>, currentCritChance);
  PROP(Ref<Text>, currentCritDamage);
  PROP(Ref<Text>, nextDamage);
  PROP(Ref<Text>, nextAttackSpeed);
  PROP(Ref<Text>, nextCritChance);
  PROP(Ref<Text>, nextCritDamage);
  PROP(Ref<Node>, stats);
  PROP(Ref<Node>, flash);
  PROP(Ref<Node>, fuseButton);
  ACTION(ButtonFusion);
  void propertiesSet() override;
  void hiding() override;

 private:
  std::shared_ptr<PrefsV1::HeroPrefs> raised_;  // already in the bag, and not shown yet
};

}  // namespace Game
