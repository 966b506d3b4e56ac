#pragma once
// An amount of a currency: its icon on a frame by rarity, and the number. A tap tells more, where _viewable is set.
//   UICurrencyItem& cell = cellReward.make(*list);   cell.SetData({EnumCurrency::Gold, 100});
// Heroes, fragments and gear have theirs in game/collection.
#include "engine/ui/ui.h"
#include "game/save/records/currencies_prefs.h"
#include "game/save/records/event_summon_prefs.h"

namespace Game {

struct DB_Material_Model;

class ItemCell : public Component {
 public:
  PROPS(ItemCell, Component)
  PROP(bool, _viewable) = true;
  virtual void SetViewable(bool isViewable) { _viewable = isViewable; }  // only a cell that began viewable hears taps
  virtual void OnClick() {}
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
  virtual void SetData(const PrefsV1::CurrencyPrefs& prefs, std::string_view hexColor);
  // "12/30", the first in red or green.
  virtual void SetData(const PrefsV1::CurrencyPrefs& owned, const PrefsV1::CurrencyPrefs* required);
  void SetPrice(const DB_Material_Model& price);  // the same; of gold and gems the price alone
  void showShare(float share);                    // of its amount, while that is counted up
  void OnClick() override;

 private:
  PrefsV1::CurrencyPrefs _prefs;
};
class UIRewardItem : public UICurrencyItem {  // with a light behind the modest ones
 public:
  PROPS(UIRewardItem, UICurrencyItem)
  PROP(Maybe<Ref<Figure>>, _lightGraphic);
  using UICurrencyItem::SetData;
  void SetData(const PrefsV1::CurrencyPrefs& prefs) override;
};
class UIPrizeItem : public UIRewardItem {  // with its name
 public:
  PROPS(UIPrizeItem, UIRewardItem)
  PROP(Ref<LocalizedText>, prizeName);
  using UIRewardItem::SetData;
  void SetData(const PrefsV1::CurrencyPrefs& prefs) override;
};
class UIRewardHero : public UIRewardItem {
 public:
  PROPS(UIRewardHero, UIRewardItem)
  PROP(Ref<Image>, _imgIcon);
  PROP(Ref<Text>, _tmpName);
};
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
  void SetData(int prophecyId, const PrefsV1::CurrencyPrefs& owned, const PrefsV1::CurrencyPrefs* required);
  void OnClick() override;
};
class UIProphecyCardRewardItem : public UIRewardItem {
 public:
  PROPS(UIProphecyCardRewardItem, UIRewardItem)
  int ProphecyId = 0;
  using UIRewardItem::SetData;
  void SetData(int prophecyId, const PrefsV1::CurrencyPrefs& prefs);
  void OnClick() override;
};

}  // namespace Game
