/*
 * Declares the cells and screens of two shops. The cells of the first take their ware from an id
 * property and sell on the tap itself; those of the second are filled from a prefab by their popup
 * and sell after a question.
 */
#pragma once
// The black market, whose goods are there once a day, and the night vendor of the realm, whose are there a few times a week.
#include "game/tables/db_shop.h"
#include "game/ui/currency_item.h"
#include "game/ui/equipment_item.h"
#include "game/ui/routes.h"

namespace Game {

class UIBlackMarketMaterialItem : public Component {
 public:
  PROPS(UIBlackMarketMaterialItem, Component)
  PROP(int, id) = 0;
  PROP(Ref<UICurrencyItem>, currencyItem);
  PROP(Ref<UIProphecyCardItem>, cardItem);
  PROP(Ref<Text>, price);
  PROP(Ref<Node>, soldOut);
  ACTION(buy);
  void firstFrame() override;
  // Also called from outside, by the window's timer, so it has to work for a cell without a row.
  void UpdateUI();
};
class BlackMarketWindowController : public Window<> {
 public:
  PROPS(BlackMarketWindowController, ScreenController)
  PROP(Ref<Text>, refreshTime);
  void created() override;
  void propertiesSet() override { OnUpdateTimer(); }

 private:
  void OnUpdateTimer();
};

class UINightVendorItem : public Component {
 public:
  PROPS(UINightVendorItem, Component)
  PROP(Ref<Text>, itemName);
  PROP(Ref<UICurrencyItem>, currencyItem);
  PROP(Ref<UIEquipmentItem>, equipmentItem);
  PROP(Ref<Text>, times);
  PROP(Ref<Node>, buyButton);
  PROP(Ref<Text>, price);
  PROP(Ref<Node>, soldOut);
  ACTION(OnClickBuy);
  void SetData(int id);
  void UpdateUI();

 private:
  // Reached through OnClickBuy once the player has agreed.
  void buy();
  // Points into the table and is set by SetData; null until then.
  const DB_Night_Vendor_Model* row_ = nullptr;
};
class NightVendorPopupController : public Popup<> {
 public:
  PROPS(NightVendorPopupController, ScreenController)
  PROP(Ref<Figure>, vendor);
  PROP(Ref<Node>, vendorEffect);
  PROP(Ref<Text>, refreshTime);
  PROP(Ref<Node>, itemList);
  PROP(PrefabOf<UINightVendorItem>, vendorItem);
  PROP(Ref<Button>, Refresh);  // rests while all is there
  ACTION(refresh);
  void created() override;
  void propertiesSet() override;
  // Starts the chain of animations that the completion handler carries on.
  void shown() override { vendor->restart("atk", false); }
  // Switched off so that the next opening begins without the effect.
  void hiding() override { vendorEffect->setActive(false); }

 private:
  void OnUpdateTimer();
  void showGoods();
};

}  // namespace Game
