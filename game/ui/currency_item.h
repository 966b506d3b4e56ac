#pragma once
// An amount of a currency: its icon on a frame by rarity, and the number.
#include "engine/ui.h"
#include "game/save/currencies_prefs.h"

namespace Game {

class UICurrencyItem : public Component {
 public:
  PROPS(UICurrencyItem, Component)
  PROP(bool, _viewable) = true;
  PROP(Ref<Image>, _imgBg);
  PROP(Ref<Text>, _tmpIcon);
  PROP(Ref<Text>, _tmpQuantity);
  virtual void SetData(const PrefsV1::CurrencyPrefs& prefs);
  const PrefsV1::CurrencyPrefs& Prefs() const { return _prefs; }

 private:
  PrefsV1::CurrencyPrefs _prefs;
};

class UIRewardItem : public UICurrencyItem {  // with a light behind it
 public:
  PROPS(UIRewardItem, UICurrencyItem)
  PROP(Maybe<Ref<Figure>>, _lightGraphic);
  void SetData(const PrefsV1::CurrencyPrefs& prefs) override;
};

}  // namespace Game
