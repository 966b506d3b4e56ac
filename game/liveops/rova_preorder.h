/*
 * Declares the views of a hero's pre-order: an icon and a clock, the tiers with their popup, the
 * choice of gear and the picture popups. The main popup holds references to its tiers and to the
 * chosen gear and tells them when to redraw, while each tier reads its own state from the save.
 * The gear popup does not store the choice; it returns it through the callback in its properties,
 * which whoever opens it provides.
 */
#pragma once
// The way to the hero Rova: five gifts, one after the other, and a piece of gear to choose. The server only tells when she
// comes.
#include "engine/tree/schedule.h"
#include "game/collection/equipment_popups.h"
#include "game/save/records/rova_preorder_prefs.h"
#include "game/tables/db_rova_preorder.h"
#include "game/ui/currency_item.h"
#include "game/ui/hero_item.h"
#include "game/ui/routes.h"

namespace Game {

class UIRovaEventIcon : public Component {
 public:
  PROPS(UIRovaEventIcon, Component)
  PROP(Ref<Text>, label);
  ACTION(OnClickEvent);
  void firstFrame() override;

 private:
  // Redraws the label once a second, from the moment the server's reply is in.
  void OnUpdateTimer();
};

// A clock of its own, counting down to a fixed moment by the server's time. Three looks: it runs, there is no server, it is
// over.
class CoolDownTime_Rova : public Component {
 public:
  PROPS(CoolDownTime_Rova, Component)
  PROP(Ref<Text>, label);
  PROP(Maybe<Ref<Node>>, countdownObject);
  PROP(Maybe<Ref<Node>>, noConnection);
  PROP(Maybe<Ref<Node>>, ended);
  // Compared directly with the time the server sends, so it has to be given in the same time zone.
  PROP(DateTime, end);
  void enabled() override;

 private:
  void show(const Maybe<Ref<Node>>& look);
  void OnUpdateTimer();
  DateTime stops_;  // on our clock
  // Cancelled at each enabling and when the count reaches zero.
  JobHandle ticking_;
};

// ---- The gifts.
class UICurrencyRovaPreorderItem : public UICurrencyItem {
 public:
  // Adds nothing to its base but a type of its own, which the prefab of the tiers and the gem of
  // the video popup ask for.
  PROPS(UICurrencyRovaPreorderItem, UICurrencyItem)
};
class UIFragmentRovaPreorderItem : public UIFragmentItem {
 public:
  PROPS(UIFragmentRovaPreorderItem, UIFragmentItem)
};
// One step of the pre-order. tierId counts from 0 and has to match a row of DB_Rova_Preorder as
// well as a tier in the save: a missing row ends in fail, and with a missing saved tier a press on
// the button does nothing.
class UIRovaPackTierItem : public Component {
 public:
  PROPS(UIRovaPackTierItem, Component)
  PROP(int, tierId) = 0;
  PROP(Ref<Text>, tierText);
  PROP(Ref<Node>, rewardParent);
  PROP(PrefabOf<UICurrencyRovaPreorderItem>, currencyTemplate);
  PROP(PrefabOf<UIFragmentRovaPreorderItem>, fragmentTemplate);
  PROP(Ref<Node>, overlay);  // the gift before it was not taken yet
  PROP(Ref<Node>, buyButton);
  PROP(Ref<Image>, buyImage);
  PROP(Ref<Text>, priceText);
  PROP(Ref<Node>, claimed);
  ACTION(OnBtnBuy);
  void firstFrame() override;
  // Draws from the save on demand. Taking one tier opens the next, so the popup calls this on all
  // its tiers together.
  void UpdateUI();

 private:
  bool isOpen() const;
};

class UIRovaPreorderEquipmentSelected : public UIEquipmentItem {
 public:
  PROPS(UIRovaPreorderEquipmentSelected, UIEquipmentItem)
  void OnClick() override;  // chooses anew
};
class RovaPreorderPopupController : public Popup<> {
 public:
  PROPS(RovaPreorderPopupController, ScreenController)
  PROP(std::vector<Ref<UIRovaPackTierItem>>, tiers);
  PROP(Ref<Text>, countdown);
  PROP(Ref<Node>, selectButton);
  // Hidden until gear is chosen; selectButton shows in its place.
  PROP(Ref<UIRovaPreorderEquipmentSelected>, equipmentSelected);
  PROP(Ref<Node>, notice);
  PROP(Ref<Node>, claimButton);
  PROP(Ref<Node>, claimedMark);
  ACTION(OnBtnInfo);
  ACTION(OnBtnWatchVideo);
  ACTION(OnBtnSelectEquipment);
  ACTION(OnBtnClaim);
  void created() override;
  void propertiesSet() override;

 private:
  void OnUpdateTimer();
};

// ---- The gear that comes with her.
struct RovaPreorderEquipmentPopupProperties {
  // Called on confirm but not on cancel, and cleared when the popup hides. It may be empty.
  std::function<void(const PrefsV1::EquipmentPrefs&)> OnEquipmentSelected;
};
struct RovaPreorderEquipmentPopupSignal : Signal<RovaPreorderEquipmentPopupProperties> {};
class UIRovaPreorderEquipmentItem : public UIEquipmentItem {
 public:
  PROPS(UIRovaPreorderEquipmentItem, UIEquipmentItem)
  PROP(Ref<Node>, selected);
  // Has to be set before the cell is tapped, since calling an empty std::function throws.
  std::function<void()> chosen;
  void OnClick() override { chosen(); }
};
class RovaPreorderEquipmentPopupController : public Popup<RovaPreorderEquipmentPopupProperties> {
 public:
  PROPS(RovaPreorderEquipmentPopupController, ScreenController)
  PROP(Ref<Node>, equipmentParent);
  PROP(PrefabOf<UIRovaPreorderEquipmentItem>, equipmentTemplate);
  PROP(Ref<UIEquipmentItem>, bigEquipment);
  PROP(Ref<Text>, itemName);
  PROP(Ref<Text>, itemType);
  PROP(Ref<Text>, requirement);
  PROP(Ref<EquipmentItemDetailAttributes>, attributesPanel);
  PROP(Ref<EquipmentItemDetailSetElements>, setElementsPanel);
  PROP(Ref<EquipmentItemDetailSetEffects>, setEffectsPanel);
  ACTION(OnBtnCancel) { close(); }
  ACTION(OnBtnConfirm);
  void propertiesSet() override;
  void hiding() override;

 private:
  void select(std::string_view itemId);
  // The id of the item marked now. It reaches the save when the player confirms; a cancel leaves
  // the earlier choice as it was.
  std::string chosen_;
};

// ---- Pictures of her.
class PopupVideoRova : public Popup<> {  // and a few gems, once
 public:
  PROPS(PopupVideoRova, ScreenController)
  PROP(int, giftAmount) = 20;
  PROP(Ref<UICurrencyRovaPreorderItem>, gem);
  PROP(Ref<Node>, takeButton);
  PROP(Ref<Node>, takenMark);
  ACTION(ButtonClose);
  ACTION(ButtonReceiveGem);
  void enabled() override;
  void propertiesSet() override;

 private:
  // Taken at each enabling and handed to the report when the popup closes.
  double shownAt_ = 0;
};
class PopupRovaInfo : public Popup<> {
 public:
  PROPS(PopupRovaInfo, ScreenController)
};
struct PopupRovaPreOderEvent_Signal : Signal<> {};
class PopupRovaPreOderEvent : public Popup<> {
 public:
  PROPS(PopupRovaPreOderEvent, ScreenController)
  ACTION(ButtonGo);
  ACTION(ButtonClose);
  void enabled() override;
  void propertiesSet() override;

 private:
  double shownAt_ = 0;
};

// Shows one of four pictures, as the remote settings say.
enum class ERovaABTestType : std::int32_t {
  ab_rova_preorder_free_reward,
  ab_rova_preorder_watch_video,
  ab_rova_preorder_buy_tier2
};
// Chooses once, in created, so a later change of the settings does not reach a component that
// already exists.
class RovaABTesting_SetActive : public Component {
 public:
  PROPS(RovaABTesting_SetActive, Component)
  PROP(ERovaABTestType, type) = ERovaABTestType::ab_rova_preorder_free_reward;
  PROP(Maybe<Ref<Node>>, object0);
  PROP(Maybe<Ref<Node>>, object1);
  PROP(Maybe<Ref<Node>>, object2);
  PROP(Maybe<Ref<Node>>, object3);
  void created() override;
};

}  // namespace Game
