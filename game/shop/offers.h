#pragma once
// Offers that are there once: the gift for the first purchase, the starter pack and the super sale, as popups, as pages of
// the gift packs, and as icons that count down.
#include "game/tables/db_shop.h"
#include "game/ui/currency_item.h"
#include "game/ui/hero_item.h"
#include "game/ui/routes.h"

namespace Game {

// ---- The first purchase. Before it the button leads to the shop, after it the gift is there once.
struct FirstPurchaseSuccessSignal : Signal<> {};  // the gift was taken
struct FirstPurchaseOffer {
  static void show(Node& button, Text& label);
  static void claim();
  static std::vector<RewardLine> gifts();
};
class FirstPurchasePopupController : public Popup<> {
 public:
  PROPS(FirstPurchasePopupController, ScreenController)
  PROP(Ref<Node>, claimButton);
  PROP(Ref<Text>, claimLabel);
  ACTION(OnGoldClick);
  ACTION(OnSpiritDustClick);
  ACTION(OnEnergyClick);
  ACTION(ButtonClaim);
  void propertiesSet() override;
  void hiding() override;

 private:
  double shownAt_ = 0;
};
class FirstPurchasePackPanelController : public Component {
 public:
  PROPS(FirstPurchasePackPanelController, Component)
  PROP(Ref<Node>, _btnClaim);
  PROP(Ref<Text>, _tmpButton);
  ACTION(OnGoldClick);
  ACTION(OnSpiritDustClick);
  ACTION(OnEnergyClick);
  ACTION(ButtonClaim);
  void enabled() override;
};

// ---- The starter pack. Its 24 hours are a wish, not an end.
class StarterPackagePopupController : public Popup<StarterPackagePopupProperties> {
 public:
  PROPS(StarterPackagePopupController, ScreenController)
  PROP(Ref<Text>, time);
  PROP(Ref<Node>, buyButton);
  PROP(Ref<Text>, price);
  ACTION(OnNormalScrollClick);
  ACTION(OnPremiumScrollClick);
  ACTION(OnVipClick);
  ACTION(ButtonBuy);
  void created() override;
  void propertiesSet() override;
  void hiding() override;

 private:
  void OnUpdateTimer();
  double shownAt_ = 0;
};
class StarterPackPanelController : public Component {
 public:
  PROPS(StarterPackPanelController, Component)
  PROP(Ref<Text>, _tmpTime);
  PROP(Ref<Text>, _tmpPrice);
  ACTION(OnNormalScrollClick);
  ACTION(OnPremiumScrollClick);
  ACTION(OnVipClick);
  ACTION(ButtonBuy);
  void created() override;
  void enabled() override { UpdateUI(); }

 private:
  void UpdateUI();
};
class UIStarterPackIcon : public Component {
 public:
  PROPS(UIStarterPackIcon, Component)
  PROP(Ref<Text>, label);
  void firstFrame() override;
};

// ---- The super sale: a few hours on the fourth day.
class SuperSalePopupController : public Popup<SuperSalePopupProperties> {
 public:
  PROPS(SuperSalePopupController, ScreenController)
  PROP(Ref<Node>, rewardList);
  PROP(PrefabOf<UIHeroItem>, heroItem);
  PROP(PrefabOf<UICurrencyItem>, currencyItem);
  PROP(Ref<Text>, endTime);
  PROP(Ref<Node>, Thanks);  // for who has bought it
  PROP(Ref<Node>, buyButton);
  PROP(Ref<Text>, price);
  ACTION(buy);
  void firstFrame() override;
  void propertiesSet() override { OnUpdateTimer(); }
  void hiding() override;

 private:
  void OnUpdateTimer();
};
class UISuperSaleIcon : public Component {
 public:
  PROPS(UISuperSaleIcon, Component)
  PROP(Ref<Text>, label);
  ACTION(open);
  void created() override;

 private:
  void update();
};

}  // namespace Game
