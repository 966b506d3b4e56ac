/*
 * Declares the tiles, list pages, detail panels and popups of the storage window. StorageListPanel
 * carries the flow that the four pages share: it owns the keys and the choice, while a derived
 * page supplies the records, the tiles and the detail panel through its overrides. A chosen record
 * travels to the detail panel as that panel's properties, wrapped by hold(). From there, selling
 * and opening boxes go on through a signal to a popup with the same property type.
 */
#pragma once
// All that the player has besides heroes: a list for each kind, and beside it what the chosen thing is and can become.
#include "game/collection/equipment_popups.h"
#include "game/collection/storage.h"
#include "game/ui/amount_chooser.h"
#include "game/ui/ui_tab_view.h"

namespace Game {

namespace PrefsV1 {
// A declaration is enough here, as the header only uses the type by reference or in a shared_ptr.
// Code that reads its fields needs the full definition.
struct ProphecyCardPrefs;
}

// ---- Tiles.
class UIStorageItem : public UICurrencyItem {
 public:
  PROPS(UIStorageItem, UICurrencyItem)
  PROP(Sprite, _spriteBg1);
  PROP(Sprite, _spriteBg2);  // of the better ones
  using UICurrencyItem::SetData;
  // Declaring this overload alone would hide the base class's other SetData versions; the using
  // line above keeps them callable.
  void SetData(const PrefsV1::CurrencyPrefs& prefs) override;
};
class UIHeroFragmentItem : public Component {  // on their way to a hero
 public:
  PROPS(UIHeroFragmentItem, Component)
  PROP(Ref<Image>, _imgFrame);
  PROP(Ref<Image>, _imgBg);
  PROP(Ref<Image>, _imgArt);
  // Owned over needed: 12 fragments with a maximum of 50 show as "12/50".
  PROP(Ref<Text>, _tmpQuantity);
  PROP(Ref<ProgressBar>, _progressbar);
  void SetData(const PrefsV1::HeroFragmentPrefs& stack);
};
class UIStorageProphecyItem : public Component {
 public:
  PROPS(UIStorageProphecyItem, Component)
  PROP(Ref<Image>, icon);
  PROP(Ref<Text>, name);
  PROP(Ref<Text>, count);
  void SetData(const PrefsV1::ProphecyCardPrefs& card);
};

// ---- A list. What was chosen stays so until another page is opened, also when things were used up meanwhile.
class StorageListPanel : public Window<> {
 public:
  PROPS(StorageListPanel, ScreenController)
  PROP(Ref<TileList>, listView);
  PROP(Ref<Node>, emptyNote);
  void created() override;
  // Reloads everything, so entries that were used up disappear and new ones appear.
  void propertiesSet() override;
  void hiding() override;
  // Drops only the choice. Marker and detail change when the page is next filled or hidden, which
  // OnTabChanged sees to.
  void forget() { chosen_.clear(); }
  // Speaks of the last load(); also true before the first one.
  bool isEmpty() const { return keys_.empty(); }

 protected:
  // Must refill the page's own records in the same order and number as the keys it returns. A key
  // should belong to one entry and stay the same from load to load: the choice is found again by
  // it, and of two equal keys the first would win while both tiles were marked.
  virtual std::vector<std::string> load() = 0;  // the keys of all entries
  // The entry is an index into the records of the latest load().
  virtual void showTile(Node& tile, std::size_t entry) = 0;
  // Also called while the page is hiding, so it must work with nothing chosen.
  virtual ScreenController& detail() = 0;
  // Asked only for an entry whose key was found in keys_, so the index is in range.
  virtual std::shared_ptr<ScreenProperties> recordOf(std::size_t entry) = 0;  // for the detail

 private:
  void showDetail();
  std::vector<std::string> keys_;
  // May name an entry that keys_ no longer has; then no tile is marked and no detail shown. Empty
  // after forget().
  std::string chosen_;
};

// ---- Money and materials.
class StorageItemDetailPanelController : public Window<EnumCurrency> {
 public:
  PROPS(StorageItemDetailPanelController, ScreenController)
  PROP(Ref<UIStorageItem>, item);
  PROP(Ref<Text>, nameText);
  PROP(Ref<Text>, description);
  // Active only when isBox accepts the tag.
  PROP(Ref<Node>, _btnOpenChest);
  PROP(Ref<Node>, _btnCombineCrystalOn);
  // Shown in place of the On button while a shard's count is below ShardsOfCrystal.
  PROP(Ref<Node>, _btnCombineCrystalOff);
  ACTION(ButtonOpenChest);
  ACTION(OnBtnCombineCrystal);
  void propertiesSet() override;
};
class StorageItemPanelController : public StorageListPanel {
 public:
  PROPS(StorageItemPanelController, StorageListPanel)
  PROP(Ref<StorageItemDetailPanelController>, _itemDetailPanel);

 private:
  std::vector<std::string> load() override;
  void showTile(Node& tile, std::size_t entry) override;
  ScreenController& detail() override { return *_itemDetailPanel; }
  // Passes just the tag, and the detail reads the amount from the player itself. The other three
  // pages pass a shared record.
  std::shared_ptr<ScreenProperties> recordOf(std::size_t entry) override { return hold(tags_[entry]); }
  // One tag for each key, in the same order, so that a tapped entry leads back to its currency
  // without parsing the key.
  std::vector<EnumCurrency> tags_;
};

// ---- Fragments.
class StorageFragmentDetailPanelController : public Window<std::shared_ptr<PrefsV1::HeroFragmentPrefs>> {
 public:
  PROPS(StorageFragmentDetailPanelController, ScreenController)
  PROP(Ref<UIHeroFragmentItem>, fragment);
  PROP(Ref<Text>, nameText);
  PROP(Ref<Text>, description);
  PROP(Ref<Node>, _btnCombineOn);
  // After propertiesSet exactly one of this and _btnCombineOn is active.
  PROP(Ref<Node>, _btnCOmbineOff);
  ACTION(ButtonSummon);
  void propertiesSet() override;
};
class StorageFragmentPanelController : public StorageListPanel {
 public:
  PROPS(StorageFragmentPanelController, StorageListPanel)
  PROP(Ref<StorageFragmentDetailPanelController>, _fragmentDetailPanel);

 private:
  std::vector<std::string> load() override;
  void showTile(Node& tile, std::size_t entry) override;
  ScreenController& detail() override { return *_fragmentDetailPanel; }
  std::shared_ptr<ScreenProperties> recordOf(std::size_t entry) override { return hold(stacks_[entry]); }
  // Stacks with a quantity above zero, index for index with the keys, which are their
  // GroupTitle().
  std::vector<std::shared_ptr<PrefsV1::HeroFragmentPrefs>> stacks_;
};

// ---- Gear.
class StorageEquipmentDetailPanelController : public Window<std::shared_ptr<PrefsV1::EquipmentPrefs>> {
 public:
  PROPS(StorageEquipmentDetailPanelController, ScreenController)
  PROP(Ref<UIEquipmentItem>, equipment);
  PROP(Ref<Text>, nameText);
  PROP(Ref<Text>, typeText);
  PROP(Ref<Text>, requiredLevel);
  PROP(Ref<EquipmentItemDetailAttributes>, attributes);
  PROP(Ref<EquipmentItemDetailSetElements>, setElements);
  PROP(Ref<EquipmentItemDetailSetEffects>, setEffects);
  ACTION(OnClickSell);
  void propertiesSet() override;
};
class StorageEquipmentPanelController : public StorageListPanel {
 public:
  PROPS(StorageEquipmentPanelController, StorageListPanel)
  PROP(Ref<StorageEquipmentDetailPanelController>, _equipmentDetailPanel);

 private:
  std::vector<std::string> load() override;
  void showTile(Node& tile, std::size_t entry) override;
  ScreenController& detail() override { return *_equipmentDetailPanel; }
  std::shared_ptr<ScreenProperties> recordOf(std::size_t entry) override { return hold(stacks_[entry]); }
  // In the order that storedGear() gives, with each stack's Id as its key.
  std::vector<std::shared_ptr<PrefsV1::EquipmentPrefs>> stacks_;
};

// ---- Prophecy cards of which there are copies to spare.
class StorageProphecyDetailPanelController : public Window<std::shared_ptr<PrefsV1::ProphecyCardPrefs>> {
 public:
  PROPS(StorageProphecyDetailPanelController, ScreenController)
  PROP(Ref<UIStorageProphecyItem>, card);
  PROP(Ref<Text>, baseText);
  PROP(Ref<Text>, bonusText);
  ACTION(sell);
  void propertiesSet() override;
};
class StorageProphecyPanelController : public StorageListPanel {
 public:
  PROPS(StorageProphecyPanelController, StorageListPanel)
  PROP(Ref<StorageProphecyDetailPanelController>, _prophecyDetailPanel);

 private:
  std::vector<std::string> load() override;
  void showTile(Node& tile, std::size_t entry) override;
  ScreenController& detail() override { return *_prophecyDetailPanel; }
  std::shared_ptr<ScreenProperties> recordOf(std::size_t entry) override { return hold(cards_[entry]); }
  // Cards with a Number above zero; the key is the card's Id as text.
  std::vector<std::shared_ptr<PrefsV1::ProphecyCardPrefs>> cards_;
};

// Keeps one page visible at a time. Changing the tab clears the choice on every page, while
// reopening the window on the same tab keeps it.
class StorageWindowController : public Window<> {
 public:
  PROPS(StorageWindowController, ScreenController)
  PROP(Ref<UITabView>, _tabView);
  PROP(Ref<StorageItemPanelController>, _itemPanel);
  PROP(Ref<StorageFragmentPanelController>, _fragmentPanel);
  PROP(Ref<StorageEquipmentPanelController>, _equipmentPanel);
  PROP(Ref<StorageProphecyPanelController>, _prophecyPanel);
  PROP(Ref<Node>, Rest);  // asks to tap something
  void created() override;
  void propertiesSet() override;
  void disabled() override;
  // Runs on every tab event, also for the tab already open, and then fills that page anew.
  void OnTabChanged(int index);

 private:
  // The order is that of the tabs: index 2 is the gear page. A further page needs a place here, a
  // larger array and a tab at the same position.
  std::array<StorageListPanel*, 4> pages() const { return {_itemPanel, _fragmentPanel, _equipmentPanel, _prophecyPanel}; }
  // Outlives closing the window, so it opens again on the tab last used.
  int _currentTabIndex = 0;
};

// ---- How many of them?
struct OpenChestPopupSignal : Signal<EnumCurrency> {};  // boxes of that kind
class OpenChestPopupController : public Popup<EnumCurrency> {
 public:
  PROPS(OpenChestPopupController, ScreenController)
  PROP(Ref<Text>, title);
  PROP(Ref<Text>, display);
  PROP(Ref<AmountChooser>, choice);
  PROP(Ref<UIStorageItem>, item);
  // Tappable only while the chosen count is above zero.
  PROP(Ref<Button>, openButton);
  ACTION(ButtonOpen);
  void propertiesSet() override;
};

struct SellEquipmentPopupSignal : Signal<std::shared_ptr<PrefsV1::EquipmentPrefs>> {};
// Offers up to the stack's StackCount and sells by Id. It closes only when sellGear returned gold,
// so a refused sale leaves it open.
class SellEquipmentPopupController : public Popup<std::shared_ptr<PrefsV1::EquipmentPrefs>> {
 public:
  PROPS(SellEquipmentPopupController, ScreenController)
  PROP(Ref<UIEquipmentItem>, equipment);
  PROP(Ref<AmountChooser>, choice);
  PROP(Ref<Text>, amountText);
  PROP(Ref<Text>, goldText);
  ACTION(OnClickSell);
  void propertiesSet() override;
};

struct SellProphecyPopupSignal : Signal<std::shared_ptr<PrefsV1::ProphecyCardPrefs>> {};
class SellProphecyPopupController : public Popup<std::shared_ptr<PrefsV1::ProphecyCardPrefs>> {
 public:
  PROPS(SellProphecyPopupController, ScreenController)
  PROP(Ref<UIProphecyCardItem>, card);
  PROP(Ref<AmountChooser>, choice);
  PROP(Ref<Text>, amountText);
  // Equal to the chosen count, as a copy gives one fragment.
  PROP(Ref<Text>, fragmentText);
  ACTION(sell);
  void propertiesSet() override;
};

}  // namespace Game
