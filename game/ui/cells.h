/*
 * Draws currencies, tickets, materials, prophecy cards, heroes, fragments and equipment, with a
 * class for each kind of cell. ItemCell brings the tap: its firstFrame ties the button to OnClick,
 * which the currency, prophecy card and fragment cells override. Reward and card cells derive from
 * UICurrencyItem and build on its SetData, whose longer overloads go through the one with a single
 * argument. UIHeroItem and UIMaterialObject are plain components without a tap of their own.
 */
#pragma once
// Cells that show one thing which the player has, gets or pays. SetData fills a cell; where _viewable is set, a tap tells more.
//   UICurrencyItem& cell = cellReward.make(*list);   cell.SetData({EnumCurrency::Gold, 100});
#include "engine/ui.h"
#include "game/collection/hero_prefs.h"
#include "game/collection/prophecy_prefs.h"
#include "game/liveops/event_summon_prefs.h"
#include "game/save/currencies_prefs.h"

namespace Game {

// Declared only, since the cells here hold no more than a pointer to it; reading a field needs the
// table's header.
struct DB_Item_Model;

class ItemCell : public Component {
 public:
  PROPS(ItemCell, Component)
  PROP(bool, _viewable) = false;
  // Overrides must keep setting _viewable, because firstFrame and the OnClick overrides test it.
  virtual void SetViewable(bool isViewable) { _viewable = isViewable; }  // only a cell that began viewable hears taps
  virtual void OnClick() {}
  // Subclasses that override this must call it, or their button stays without a handler.
  void firstFrame() override;
};

// ---- Money and materials.
class UICurrencyItem : public ItemCell {
 public:
  PROPS(UICurrencyItem, ItemCell)
  PROP(Ref<Image>, _imgBg);
  PROP(Ref<Text>, _tmpIcon);
  PROP(Ref<Text>, _tmpQuantity);
  const PrefsV1::CurrencyPrefs& Prefs() const { return _prefs; }
  void SetViewable(bool isViewable) override;
  virtual void SetData(const PrefsV1::CurrencyPrefs& prefs);
  // The colour is put into a rich text tag as it stands, so it must be something that the tag
  // understands.
  virtual void SetData(const PrefsV1::CurrencyPrefs& prefs, std::string_view hexColor);
  // A pointer because the requirement is optional: null shows the owned amount alone.
  virtual void SetData(const PrefsV1::CurrencyPrefs& owned, const PrefsV1::CurrencyPrefs* required);  // "12/30"
  void OnClick() override;

 private:
  PrefsV1::CurrencyPrefs _prefs;
};
class UIRewardItem : public UICurrencyItem {  // with a light behind the modest ones
 public:
  PROPS(UIRewardItem, UICurrencyItem)
  PROP(Maybe<Ref<Figure>>, _lightGraphic);
  using UICurrencyItem::SetData;
  // Overrides only this form, yet the other two reach it as well through their virtual call. The
  // using line above keeps them visible, as a SetData declared here hides the inherited ones.
  void SetData(const PrefsV1::CurrencyPrefs& prefs) override;
};
// SetData fills just the inherited parts and leaves _imgIcon and _tmpName alone.
class UIRewardHero : public UIRewardItem {
 public:
  PROPS(UIRewardHero, UIRewardItem)
  PROP(Ref<Image>, _imgIcon);
  PROP(Ref<Text>, _tmpName);
};
// Does not override OnClick, so a tap on it does nothing, even when viewable.
class UISpecialTicketItem : public ItemCell {
 public:
  PROPS(UISpecialTicketItem, ItemCell)
  PROP(Ref<Text>, _tmpIcon);
  PROP(Ref<Text>, _tmpQuantity);
  virtual void SetData(const PrefsV1::EventSummonTicketPrefs& prefs);
  virtual void SetData(const PrefsV1::EventSummonTicketPrefs& prefs, std::string_view hexColor);
};
class UIMaterialObject : public Component {  // a price, red where it cannot be paid
 public:
  PROPS(UIMaterialObject, Component)
  PROP(Ref<Text>, _tmpIcon);
  PROP(Ref<Text>, _tmpLabel);
  void SetData(EnumCurrency tag, int curValue, int requireValue);
};

// ---- Prophecy cards.
class UIProphecyCardItem : public UICurrencyItem {
 public:
  PROPS(UIProphecyCardItem, UICurrencyItem)
  int ProphecyId = 0;
  using UICurrencyItem::SetData;
  void SetData(int prophecyId, const PrefsV1::CurrencyPrefs& prefs);
  // Calling an inherited overload without an id instead leaves ProphecyId as it was and shows the
  // currency's icon.
  void SetData(int prophecyId, const PrefsV1::CurrencyPrefs& owned, const PrefsV1::CurrencyPrefs* required);
  void OnClick() override;
};
// Inherits the OnClick of UICurrencyItem, so a tap tells of the currency record and not of the
// card.
class UIProphecyCardRewardItem : public UIRewardItem {
 public:
  PROPS(UIProphecyCardRewardItem, UIRewardItem)
  int ProphecyId = 0;
  using UIRewardItem::SetData;
  void SetData(int prophecyId, const PrefsV1::CurrencyPrefs& prefs);
};

// ---- Heroes, their fragments and their gear.
class UIHeroItem : public Component {
 public:
  PROPS(UIHeroItem, Component)
  PROP(Ref<Image>, background);
  PROP(Ref<Image>, portrait);
  PROP(Ref<Image>, frame);
  PROP(Ref<Image>, element);
  PROP(Ref<Text>, level);
  virtual void SetData(const std::shared_ptr<PrefsV1::HeroPrefs>& hero);
  // Null until SetData has run.
  const std::shared_ptr<PrefsV1::HeroPrefs>& HeroPrefs() const { return hero_; }

 private:
  // Shared with the caller, not copied: the record may change while the cell goes on showing the
  // old level.
  std::shared_ptr<PrefsV1::HeroPrefs> hero_;
};
class UIFragmentItem : public ItemCell {
 public:
  PROPS(UIFragmentItem, ItemCell)
  PROP(Ref<Image>, _imgFrame);
  PROP(Ref<Image>, _imgBg);
  PROP(Ref<Image>, _imgArt);
  PROP(Maybe<Ref<Image>>, _imgIco);
  PROP(Ref<Text>, _tmpQuantity);
  virtual void SetData(const std::shared_ptr<PrefsV1::HeroFragmentPrefs>& prefs);
  const std::shared_ptr<PrefsV1::HeroFragmentPrefs>& Prefs() const { return _prefs; }
  void OnClick() override;
  // Static, so the key can be had without a cell.
  static std::string ArtKey(const PrefsV1::HeroFragmentPrefs& prefs);  // of its picture in the atlas "hero_art"

 private:
  std::shared_ptr<PrefsV1::HeroFragmentPrefs> _prefs;
};
class UIEquipmentItem : public ItemCell {
 public:
  PROPS(UIEquipmentItem, ItemCell)
  using Marks = std::vector<Ref<Node>>;
  PROP(Ref<Image>, _imgFrame);
  PROP(Ref<Image>, _imgIcon);
  PROP(Ref<Text>, _tmpStack);
  PROP(Marks, _stars);
  virtual void SetData(const std::shared_ptr<PrefsV1::EquipmentPrefs>& prefs);
  // Draws again from the stored record and row, which suffices after a change of StackCount. A
  // changed Id needs SetData, as only that looks up the row.
  virtual void UpdateUI();
  // Counts above the number of marks light all of them.
  virtual void SetStar(int star);
  const std::shared_ptr<PrefsV1::EquipmentPrefs>& EquipmentPrefs() const { return _equipmentPrefs; }
  const DB_Item_Model* Database() const { return _database; }  // null when the table has no such piece

 protected:
  // Leaves the stack text alone, which UpdateUI writes.
  void showFace();                                             // frame, icon and stars

 private:
  std::shared_ptr<PrefsV1::EquipmentPrefs> _equipmentPrefs;
  // Points into the item table and is not owned here; SetData replaces it together with
  // _equipmentPrefs, and the two must stay in step.
  const DB_Item_Model* _database = nullptr;
};

}  // namespace Game
