#pragma once
// The wheel of fortune. What it will stop at is drawn and given when it starts; the turning only shows it.
#include "game/tables/db_gifts.h"
#include "game/ui/currency_item.h"
#include "game/ui/equipment_item.h"
#include "game/ui/hero_item.h"
#include "game/ui/routes.h"
#include "game/wallet/wallet_counters.h"

namespace Game {

RewardLine wheelPrize(const DB_Lucky_Wheel_Model& slot);  // gear: one of a set, by luck

class UILuckWheelItem : public Component {
 public:
  PROPS(UILuckWheelItem, Component)
  PROP(Ref<Text>, icon);
  PROP(Ref<Text>, quantity);
  PROP(Ref<Node>, chosen);
  void SetData(const DB_Lucky_Wheel_Model& row);
};

class LuckyWheelPopupController : public Popup<> {
 public:
  PROPS(LuckyWheelPopupController, ScreenController)
  PROP(int, speedMultiplier) = 6;  // full turns
  PROP(float, duration) = 4;
  PROP(std::vector<Ref<UILuckWheelItem>>, slots);
  PROP(Ref<Node>, wheel);
  PROP(Ref<Node>, pointer);
  PROP(Ref<Text>, ticketText);
  PROP(Ref<Text>, spinX10Text);
  PROP(Ref<Text>, spinX1Text);
  PROP(Ref<Node>, variantAB);
  PROP(Ref<Text>, countdown);
  PROP(PrefabOf<UICurrencyItem>, currencyTemplate);
  PROP(PrefabOf<UIFragmentItem>, fragmentTemplate);
  PROP(PrefabOf<UIEquipmentChestItem>, chestTemplate);
  ACTION(OnClickClose);
  ACTION(ButtonSpin) { spin(1); }
  ACTION(ButtonSpinX10) { spin(10); }
  ACTION(ButtonWatchAds);
  bool isSpinning() const { return bool(showPrizes_); }
  int slot() const { return slot_; }
  void created() override;
  void propertiesSet() override;
  void hiding() override;
  static float angleOf(int slot, int turns, int offset) { return float(turns * 360 + slot * 45 - offset); }

 private:
  void spin(int times);
  Routine turn(float target);
  void OnUpdateTimer();
  void showTickets();
  int slot_ = 0;
  RoutineHandle turning_;
  void choose(int slot);              // -1: none
  std::function<void()> showPrizes_;  // the player's already
  std::optional<WalletCurtain> curtain_;
};

}  // namespace Game
