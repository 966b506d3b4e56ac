/*
 * Declares the shop's tiles, its window and the popup that confirms a price. Tiles are bound to
 * table rows in firstFrame, and members that read a row or a gift set need that to have run.
 * Material tiles and the window's lasting offers share one path: they dispatch
 * ShopBuyConfirmPopupSignal, and the popup charges and rewards. The window handles the daily gems
 * itself, while the smaller gifts live in their own tiles.
 */
#pragma once
// The shop: packs for money, materials, chests, small gifts for breaks, and the ways to the gift packs. Each tile names its
// row in the layout.
#include "engine/templates/template.h"
#include "engine/tree/schedule.h"
#include "game/collection/equipment_chest.h"
#include "game/tables/db_shop.h"
#include "game/ui/currency_item.h"
#include "game/ui/equipment_item.h"
#include "game/ui/my_button.h"
#include "game/ui/routes.h"
#include "game/ui/ui_tab_view.h"

namespace Game {

// A tile for one pack. Its badge is looked up again after every purchase signal, so it goes out
// without reopening the shop.
class UIShopPurchaseItem : public Component {  // for money
 public:
  PROPS(UIShopPurchaseItem, Component)
  PROP(int, id) = 0;
  PROP(Ref<Text>, amount);
  PROP(Ref<Text>, price);
  PROP(Ref<Text>, vip);
  PROP(Ref<Node>, firstBadge);  // the first one counts double
  ACTION(OnClickBuy);
  // Reads row_ unchecked, so it may be called only after firstFrame.
  const std::string& Package() const { return row_->Package; }
  void firstFrame() override;

 private:
  void showBadge();
  const DB_Shop_Purchase_Model* row_ = nullptr;
};

// The id chooses the row with the price, while gachaType chooses what is opened, so the layout has
// to keep the two in step.
class UIShopGachaItem : public Component {  // chests of gear
 public:
  PROPS(UIShopGachaItem, Component)
  PROP(int, id) = 0;
  PROP(GachaType, gachaType) = GachaType::Silver_1;
  PROP(Ref<Text>, price);
  ACTION(OnClick);
  void firstFrame() override;

 private:
  // Null until firstFrame, which fails if the id has no row.
  const DB_Shop_Gacha_Model* row_ = nullptr;
};

// Keeps no row: it looks the id up when first drawn and again on a click.
class UIShopMaterialItem : public Component {
 public:
  PROPS(UIShopMaterialItem, Component)
  PROP(int, id) = 0;
  PROP(Ref<UICurrencyItem>, currencyItem);
  PROP(Ref<Text>, price);
  ACTION(OnClickBuy);
  void firstFrame() override;
};

// One of six gifts for a break, each with a rest of its own. They grow with the player's stages.
class UIShopAdsItem : public Component {
 public:
  PROPS(UIShopAdsItem, Component)
  PROP(int, index) = 0;
  PROP(Ref<Image>, Icon);
  PROP(Ref<Image>, Back);
  PROP(Ref<Text>, nameText);
  PROP(Ref<Text>, amountText);
  PROP(Ref<NineSlice>, buttonBackground);
  PROP(Ref<Text>, buttonText);
  PROP(Ref<Node>, dot);
  PROP(Ref<Node>, rewardParent);
  PROP(PrefabOf<UICurrencyItem>, currencyItem);
  PROP(PrefabOf<UIEquipmentChestItem>, chestItem);
  ACTION(OnClickWatch);
  void firstFrame() override;
  // Needs set_ and a valid index, so it may run only after firstFrame has found a gift.
  void OnUpdateTimer();
  // Other faces for the tile.
  void CreateRewardItem(const DB_Reward_Model_Base& reward);
  void CreateRewardChestEquipment(const DB_Reward_Model_Base& reward);

 private:
  double secondsLeft() const;
  // Runs after the break and starts the cooldown before it hands out the reward.
  void OnWatch();
  // Stays null while no stage of any set is open; the tile is then hidden and starts no timer.
  const DB_Shop_Admob_Model* set_ = nullptr;
  // Written by the timer and read by the click, so a press follows what the button shows.
  bool isWatch_ = false;
};
const DB_Shop_Admob_Model* currentVideoGifts();  // the last set whose stage is open; none before the first
// Zero or less means ready. The index is not checked: it needs a cooldown, a placement and a saved
// item.
double secondsToVideoGift(const DB_Shop_Admob_Model& set, std::size_t index);

// This and UIHotDealItem add no fields or behaviour to Component.
class UIListViewHotDeal : public Component {
 public:
  PROPS(UIListViewHotDeal, Component)
};
class UIHotDealItem : public Component {
 public:
  PROPS(UIHotDealItem, Component)
};

// The daily gems are drawn in two parts: SetItemAdsUI sets the amount and the button when
// something changes, and OnUpdateTimer keeps the counter and the waiting time current while the
// window is shown.
class ShopWindowController : public Window<ShopWindowProperties> {
 public:
  PROPS(ShopWindowController, ScreenController)
  PROP(Ref<UITabView>, tabView);
  PROP(Ref<Node>, primitiveDeal);
  PROP(Ref<Node>, adsItem);
  PROP(Ref<Text>, adsAmount);
  PROP(Ref<Text>, adsPrice);
  PROP(Ref<NineSlice>, adsButton);
  PROP(Ref<Node>, adsTaken);
  void OpenTabByIndex(int index) { tabView->SetIndex(index); }
  ACTION(ButtonBack) { close(); }
  ACTION(ButtonGoldOfferWall);
  ACTION(ButtonGemOfferWall);
  // Tabs count from 0, so the first button opens tab 0.
  ACTION(ButtonHotDeal1) { openPacks(0); }
  ACTION(ButtonHotDeal2) { openPacks(1); }
  ACTION(ButtonHotDeal3) { openPacks(2); }
  ACTION(ButtonHotDeal4) { openPacks(3); }
  // The lasting offers, by their rows.
  ACTION(ButtonPackTitaniumShard) { offer(0); }
  ACTION(ButtonPackTitanium) { offer(1); }
  ACTION(ButtonPackPlatinumShard) { offer(2); }
  ACTION(ButtonPackPlatinum) { offer(3); }
  ACTION(ButtonPackNormalScrollx1) { offer(4); }
  ACTION(ButtonPackNormalScrollx10) { offer(5); }
  ACTION(ButtonPackPremiumScrollx1) { offer(6); }
  ACTION(ButtonPackPremiumScrollx10) { offer(7); }
  ACTION(ButtonPackAds);
  // For development only.
  ACTION(ButtonPackGold2) { giveTester(EnumCurrency::Gold, 8800); }
  ACTION(ButtonPackGold3) { giveTester(EnumCurrency::Gold, 18400); }
  ACTION(ButtonPackGold4) { giveTester(EnumCurrency::Gold, 52000); }
  ACTION(ButtonPackGold5) { giveTester(EnumCurrency::Gold, 112000); }
  ACTION(ButtonPackGem1) { giveTester(EnumCurrency::Gem, 99999); }
  ACTION(ButtonPackGem2) { giveTester(EnumCurrency::Gem, 99999); }
  ACTION(ButtonPackGem3) { giveTester(EnumCurrency::Gem, 99999); }
  ACTION(ButtonPackGem4) { giveTester(EnumCurrency::Gem, 99999); }
  ACTION(ButtonPackGem5) { giveTester(EnumCurrency::Gem, 99999); }
  void created() override;
  void propertiesSet() override;
  void SetItemAdsUI();
  void OnUpdateTimer();

 private:
  static void openPacks(int tab);
  // Takes the id for GetMaterialItem. The buttons pass 0 to 7, so renumbering those rows changes
  // what they sell.
  static void offer(int id);
  static void giveTester(EnumCurrency tag, int amount);
};

// ---- "Do you want to buy this?"
struct ShopBuyConfirmPopupProperties {
  // askToBuy fills these four by position, goods first and cost second. Swapping the two pairs
  // would still compile but charge the goods and give the cost.
  EnumCurrency CurrencyTag = EnumCurrency::Gold;
  int Quantity = 0;
  EnumCurrency CostTag = EnumCurrency::Gem;
  int CostNumber = 0;
};
struct ShopBuyConfirmPopupSignal : Signal<ShopBuyConfirmPopupProperties> {};
// Does the spending itself, so whoever dispatches the signal must not charge first.
class ShopBuyConfirmPopupController : public Popup<ShopBuyConfirmPopupProperties> {
 public:
  PROPS(ShopBuyConfirmPopupController, ScreenController)
  PROP(Ref<UICurrencyItem>, currencyItem);
  PROP(Ref<Text>, itemName);
  PROP(Ref<Text>, description);
  PROP(Ref<Text>, ownedText);
  PROP(Ref<Text>, cost);
  ACTION(ButtonBuyConfirm);
  void propertiesSet() override;
};

}  // namespace Game
