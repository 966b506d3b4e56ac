/*
 * Declares the gift pack window, its pages and the packs on them. GiftPackItem holds the whole
 * course of a purchase, and its subclasses say where the pack is counted, what it shows and how a
 * free one is claimed. Two middle classes differ in layout: one fills three fixed cells, the other
 * makes a cell for each reward. The weekly pages and the gem panels follow the same pattern, with
 * a base that draws and subclasses that name the record.
 */
#pragma once
// The gift packs: a page for each family. Its packs can be bought so often a week, and some have one that is free.
#include "game/save/records/gift_pack_prefs.h"
#include "game/tables/db_shop.h"
#include "game/ui/currency_item.h"
#include "game/ui/hero_item.h"
#include "game/ui/routes.h"
#include "game/ui/ui_tab_view.h"

namespace Game {

class GiftPackWindowController : public Window<GiftPackWindowProperties> {
 public:
  PROPS(GiftPackWindowController, ScreenController)
  PROP(std::vector<Ref<Node>>, _maskTabViews);  // darkens each tab that is not chosen
  // Its container is what firstOpenTab searches, so the indexes used in this class are places in
  // that container.
  PROP(Ref<UITabView>, _uiTabView);
  // propertiesSet shows this one while the hero is owned and something is left to buy. The other
  // three depend on what has been won in the adventure.
  PROP(Ref<Node>, _tabPrimitivePack);
  PROP(Ref<Node>, _tabHeroPack);
  PROP(Ref<Node>, _tabCastlePack);
  PROP(Ref<Node>, _tabElementPack);
  ACTION(ButtonBack) { close(); }
  Game::UITabView& UITabView() const { return *_uiTabView; }
  int CurTabIndex() const { return _curTabIndex; }
  void created() override;
  void propertiesSet() override;
  // Both the click handler and code that switches pages call this. It changes the masks and the
  // stored index, but does not move the tab view itself.
  void OnTabChanged(int index);

 private:
  int firstOpenTab() const;
  // Outlives the closing of a page on top, so that a return to the window finds the same tab.
  int _curTabIndex = 0;
};

// ---- One pack: a row of the shop, and a counter in the record of its family.
class GiftPackItem : public Component {
 public:
  PROPS(GiftPackItem, Component)
  PROP(int, _id) = 0;
  // The place of the pack's counter in its family's record, while _id finds its row in the shop
  // table.
  PROP(int, _index) = 0;
  PROP(Ref<Text>, _tmpLimit);
  PROP(Ref<Text>, _tmpPrice);
  ACTION(OnClickBuy);
  void created() override;
  void firstFrame() override { showContents(); }
  void enabled() override { showLimit(); }

 protected:
  // The pointer leads into the player's record, so read it anew for each use instead of keeping
  // it.
  virtual int* bought() const = 0;  // null: there is no such counter
  virtual void showContents() = 0;
  // Called for free packs only, after lock and limit have been checked.
  virtual void claimFree() {}
  // A locked pack ignores the click without a message, so whoever overrides this should also show
  // the lock.
  virtual bool isLocked() const { return false; }
  virtual void showLimit();
  virtual std::string_view limitTerm() const { return "Notification/purchase_limited"; }  // said when no more can be bought
  const DB_Shop_Purchase_Model& row() const;
  // Compares the text of the price, so only exactly "$0" is free; "$0.00" would go to the shop as
  // a paid pack.
  bool isFree() const { return row().Price == "$0"; }
};

class UICurrencyGiftPackItem : public Component {  // one of the things in it
 public:
  PROPS(UICurrencyGiftPackItem, Component)
  PROP(bool, _viewable) = true;
  PROP(Ref<Button>, _button);
  PROP(Ref<Text>, _tmpIcon);
  PROP(Ref<Text>, _tmpQuantity);
  virtual void SetData(const DB_Reward_Model_Base& model);
  virtual void OnClick();
  void firstFrame() override;

 private:
  // What SetData showed last, kept for the click.
  PrefsV1::CurrencyPrefs shown_;
};
class FixedPackItem : public GiftPackItem {
 public:
  PROPS(FixedPackItem, GiftPackItem)
  PROP(Ref<UICurrencyGiftPackItem>, _uiCurrencyGiftPackItem1);
  PROP(Ref<UICurrencyGiftPackItem>, _uiCurrencyGiftPackItem2);
  PROP(Ref<UICurrencyGiftPackItem>, _uiCurrencyGiftPackItem3);

 protected:
  // Fills cells that already exist in the layout, so running it again does no harm, unlike in
  // ListedPackItem.
  void showContents() override;
  std::string_view limitTerm() const override { return "Notification/purchase_quota"; }
};
class ListedPackItem : public GiftPackItem {
 public:
  PROPS(ListedPackItem, GiftPackItem)
  PROP(Ref<Node>, _parent);
  PROP(PrefabOf<UICurrencyItem>, _uiCurrencyItem);

 protected:
  void showContents() override;
  // Fragments are left out of the list unless a family overrides this.
  virtual void addFragment(const DB_Reward_Model_Base&) {}
};

// What follows the base is declared, too.
#define PACK_ITEM(Name, Base, ...) \
  class Name : public Base {       \
   public:                         \
    PROPS(Name, Base)              \
   protected:                      \
    int* bought() const override;  \
    __VA_ARGS__                    \
  };
// These families have no claimFree of their own, so they are meant for priced rows.
PACK_ITEM(UIGoldPackItem, FixedPackItem)
PACK_ITEM(UIBowPackItem, FixedPackItem)
PACK_ITEM(UIWallPackItem, FixedPackItem)
PACK_ITEM(UICastlePackItem, ListedPackItem, void claimFree() override;)
PACK_ITEM(UIElementPackItem, ListedPackItem, void claimFree() override;)
#undef PACK_ITEM

class UIHeroesPackItem : public ListedPackItem {
 public:
  PROPS(UIHeroesPackItem, ListedPackItem)
  PROP(PrefabOf<UIFragmentItem>, _uiFragmentItem);

 protected:
  int* bought() const override;
  void claimFree() override;
  void addFragment(const DB_Reward_Model_Base& line) override;
};
class UIPrimitivePackItem : public ListedPackItem {  // some only for who has the hero, and for 14 days
 public:
  PROPS(UIPrimitivePackItem, ListedPackItem)
  PROP(Ref<Node>, _locked);

 protected:
  int* bought() const override;
  bool isLocked() const override;
  // Adds the lock to the base's display and removes a hidden pack whose time is over.
  void showLimit() override;
};

// ---- The pages. Those of a week tell when it ends.
class WeeklyPacksPanel : public Component {
 public:
  PROPS(WeeklyPacksPanel, Component)
  PROP(Ref<Text>, _tmpRefreshTime);
  void created() override;
  // Fills in the text at once when the page appears, ahead of the regular updates set up in
  // created().
  void enabled() override { OnUpdateTimer(); }

 protected:
  // The last refresh of the family, from which the seven days are counted.
  virtual DateTime start() const = 0;

 private:
  void OnUpdateTimer();
};
// Only declares the class; its registration and start() come from the matching macro in the source
// file, so both lists must name the same families.
#define WEEKLY_PACKS(Name)                                        \
  class Name##GiftPackPanelController : public WeeklyPacksPanel { \
   public:                                                        \
    PROPS(Name##GiftPackPanelController, WeeklyPacksPanel)        \
   protected:                                                     \
    DateTime start() const override;                              \
  };
WEEKLY_PACKS(Gold)
WEEKLY_PACKS(Bow)
WEEKLY_PACKS(Wall)
WEEKLY_PACKS(Castle)
WEEKLY_PACKS(Heroes)
WEEKLY_PACKS(Element)
#undef WEEKLY_PACKS

class PrimitiveGiftPackPanelController : public Component {
 public:
  PROPS(PrimitiveGiftPackPanelController, Component)
  PROP(Ref<GiftPackWindowController>, _controller);
  // The tab's own node, switched off once everything is sold and before the window moves on to tab
  // 1.
  PROP(Ref<Node>, _tabPrimitive);
  PROP(Ref<Text>, _tmpCloseTime);
  PROP(Ref<Node>, _packType0);
  PROP(Ref<Node>, _packType1);
  ACTION(OnGetPrimitiveClicked);
  void created() override;
  void firstFrame() override;
  void enabled() override;

 private:
  void leaveWhenSoldOut();
  void OnUpdateTimer();
};
class UIPrimitiveRovaItem : public Component {  // the hero herself
 public:
  PROPS(UIPrimitiveRovaItem, Component)
  PROP(int, m_Id) = 0;
  PROP(Ref<Text>, m_TmpPrice);
  ACTION(OnWatchVideo);
  ACTION(OnClickBuy);
  void firstFrame() override;
  // Ownership may have changed while the item was hidden, so the price is worked out again each
  // time it is shown.
  void enabled() override { showPrice(); }

 private:
  void showPrice();
};

// ---- Gems day by day.
class GemGiftPackPanelController : public Component {  // chooses between two layouts
 public:
  PROPS(GemGiftPackPanelController, Component)
  PROP(Ref<Node>, _packType0);
  PROP(Ref<Node>, _packType1);
  void firstFrame() override;
};
class GemPackPanel : public Component {
 public:
  PROPS(GemPackPanel, Component)
  PROP(int, _id) = 0;
  PROP(Ref<Text>, _tmpReward1);
  PROP(Ref<Text>, _tmpReward2);
  PROP(Ref<Text>, _tmpReward3);
  PROP(Ref<Text>, _tmpRefreshTime);
  PROP(Ref<Node>, _btnPurchase);
  PROP(Ref<Text>, _tmpPrice);
  ACTION(OnClickGem);
  ACTION(OnClickVip);
  ACTION(OnClickBuy);
  void created() override;
  void firstFrame() override;
  void enabled() override { update(); }

 protected:
  // A snapshot taken anew for each update and each click, so the panel holds no purchase state
  // that could grow stale.
  struct Run {
    bool isPurchased;
    double secondsLeft;
  };
  // Joins the purchase flag and the time left from one record, which is all that sets the two
  // panels below apart.
  virtual Run run() const = 0;

 private:
  const DB_Shop_Purchase_Model& row() const;
  void update();
};
class GemGiftWeeklyPackPanelController : public GemPackPanel {
 public:
  PROPS(GemGiftWeeklyPackPanelController, GemPackPanel)
 protected:
  Run run() const override;
};
class GemGiftMonthlyPackPanelController : public GemPackPanel {
 public:
  PROPS(GemGiftMonthlyPackPanelController, GemPackPanel)
 protected:
  Run run() const override;
};

}  // namespace Game
