#pragma once
// New heroes come up, card by card. They are in the bag already:
//   signal<SummonRewardPopupSignal>().dispatch({isPremium, heroes});
// A tap hurries them on; once all have shown themselves it closes.
#include "engine/templates/template.h"
#include "engine/tree/schedule.h"
#include "game/collection/hero_cards.h"
#include "game/collection/summon.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct SummonRewardPopupProperties : WindowProperties {
  SummonRewardPopupProperties(bool isPremium, HeroList heroes) : IsPremium(isPremium), SummonRewardList(std::move(heroes)) {
    waits = true;
  }
  bool IsPremium;  // their cards arrive first and turn together
  HeroList SummonRewardList;
};
struct SummonRewardPopupSignal : Signal<SummonRewardPopupProperties> {};  // counts them, too

class SummonRevealPanel : public Panel<HeroList> {
 public:
  PROPS(SummonRevealPanel, ScreenController)
  PROP(Ref<Node>, singleParent);
  PROP(Ref<Node>, closeButton);
  PROP(Ref<Node>, celebration);
  ACTION(ButtonClose);
  void propertiesSet() override;
  void frame() override;
  void hiding() override;

 protected:
  virtual float arrival(std::size_t place) = 0;  // seconds from the beginning
  virtual UIHeroCardSummon& make(std::size_t place) = 0;
  virtual void arrived() {}  // all of them lie there; each frame
  virtual void hurry();
  bool areArrived() const { return cards_.size() == properties().size() && waiting_ == 0; }
  void playBest(int rarity);

  std::vector<Ref<UIHeroCardSummon>> cards_;

 private:
  void deal(std::size_t place);
  void bringToFront(Node& card);
  RarityType bestRarity();
  std::vector<float> arrivals_;
  std::size_t waiting_ = 0;
  float time_ = 0;
  JobHandle letClose_;
  bool isOver_ = false, isBestHeard_ = false;
};
class SummonRewardNormalPanelController : public SummonRevealPanel {  // one after the other, each turns as it comes
 public:
  PROPS(SummonRewardNormalPanelController, SummonRevealPanel)
  PROP(PrefabOf<UIHeroCardSummon>, cardTemplate);
  PROP(Ref<Node>, cardParent);
  PROP(Prefab, place);  // for each card, so that none moves when another one comes
  void propertiesSet() override;

 private:
  std::vector<Ref<Node>> places_;
  float arrival(std::size_t place) override { return 0.25f * float(place + 1); }
  UIHeroCardSummon& make(std::size_t place) override;
};
class SummonRewardPremiumPanelController : public SummonRevealPanel {  // they come from all sides, wait, and turn together
 public:
  PROPS(SummonRewardPremiumPanelController, SummonRevealPanel)
  PROP(PrefabOf<UIHeroCardSummonPremium>, cardTemplate);
  PROP(std::vector<Ref<Node>>, _parents);
  void propertiesSet() override;

 private:
  float arrival(std::size_t place) override;
  UIHeroCardSummon& make(std::size_t place) override;
  void arrived() override;
  void hurry() override;
  void flip();
  float delay_ = 0;
  bool isFlipped_ = false;
};

class SummonRewardPopupController : public Popup<SummonRewardPopupProperties> {
 public:
  PROPS(SummonRewardPopupController, ScreenController)
  PROP(Ref<SummonRewardNormalPanelController>, normalPanel);
  PROP(Ref<SummonRewardPremiumPanelController>, premiumPanel);
  void transitionFinished() override;
  void disabled() override;
  void back() override;

 private:
  SummonRevealPanel& panel() {
    return properties().IsPremium ? static_cast<SummonRevealPanel&>(*premiumPanel) : *normalPanel;
  }
};

}  // namespace Game
