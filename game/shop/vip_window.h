#pragma once
// What the VIP levels bring, one page each, and how far the player is.
#include "game/ui/currency_item.h"
#include "game/ui/equipment_item.h"
#include "game/ui/hero_item.h"
#include "game/ui/routes.h"

namespace Game {

struct DB_Vip_Stat_Model;

class UIVipBenefitItem : public Component {
 public:
  PROPS(UIVipBenefitItem, Component)
  PROP(Ref<Text>, benefitText);
  PROP(Ref<Node>, newMark);
  void SetData(const DB_Vip_Stat_Model& line);
};

class VipWindowController : public Window<> {
 public:
  PROPS(VipWindowController, ScreenController)
  PROP(Ref<Text>, level);
  PROP(Ref<Image>, vipIcon);
  PROP(Ref<ProgressBar>, progressBar);
  PROP(Ref<Text>, progressText);
  PROP(Ref<Text>, description);
  PROP(Ref<Node>, previousButton);
  PROP(Ref<Text>, privileges);
  PROP(Ref<Node>, nextButton);
  PROP(Ref<Node>, benefitList);
  PROP(PrefabOf<UIVipBenefitItem>, benefitItem);
  PROP(Ref<Node>, instantList);
  PROP(PrefabOf<UICurrencyItem>, instantCurrency);
  PROP(PrefabOf<UIFragmentItem>, instantFragment);
  PROP(PrefabOf<UIEquipmentItem>, instantEquipment);
  PROP(Ref<Node>, dailyList);
  PROP(PrefabOf<UICurrencyItem>, dailyCurrency);
  ACTION(shop);
  ACTION(previous) { showPage(vipIndex_ - 1); }
  ACTION(next) { showPage(vipIndex_ + 1); }
  void propertiesSet() override;

 private:
  void showHeader();
  void showPage(int index);
  int vipIndex_ = 0;  // of the row on display: its level less one
  int reached_ = 0;   // the player's own level when he last looked: a new one is shown at once
};

// A day's gems of the pack that pays them day by day.
struct GiftGemDailyPopupSignal : Signal<> {};
class GiftGemDailyPopupController : public Popup<> {
 public:
  PROPS(GiftGemDailyPopupController, ScreenController)
  PROP(Ref<UICurrencyItem>, currencyItem);
  ACTION(confirm);
  void propertiesSet() override;
};

}  // namespace Game
