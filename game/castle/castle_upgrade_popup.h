#pragma once
// Raises the bow or the wall, step by step: a level for gold, or an awakening for materials when the tier has no level left.
//   signal<CastleUpgradePopupSignal>().dispatch({&*player().BowPrefs, nullptr});
#include "game/castle/castle_part.h"
#include "game/ui/currency_item.h"
#include "game/ui/reveal.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct CastleUpgradePopupProperties {
  PrefsV1::BowPrefs* BowPrefs;  // one of the two: the live record
  PrefsV1::WallPrefs* WallPrefs;
};
struct CastleUpgradePopupSignal : Signal<CastleUpgradePopupProperties> {};

class UICastleUpgrade : public Component {  // one of the two states, now and after the step
 public:
  PROPS(UICastleUpgrade, Component)
  PROP(Ref<Node>, _topContent);
  PROP(Ref<Node>, _bodyContent);
  PROP(Ref<Node>, _botContent);
  PROP(Ref<Image>, _imgIcon);
  PROP(Ref<Text>, _tmpName);
  PROP(Ref<Text>, _tmpLevel);
  PROP(Ref<LocalizedText>, _tmpProperty1);
  PROP(Ref<LocalizedText>, _tmpProperty2);
  PROP(Ref<LocalizedText>, _tmpProperty3);
  PROP(Ref<LocalizedText>, _tmpProperty4);
  PROP(Ref<LocalizedText>, _tmpProperty5);
  void SetData(const CastlePart& current, int nextTier, int nextLevel);  // numbers that grow are green
  void celebrate(const CastlePart& raised);                              // the level that it has just reached

 private:
  std::array<LocalizedText*, 5> properties() const {
    return {_tmpProperty1, _tmpProperty2, _tmpProperty3, _tmpProperty4, _tmpProperty5};
  }
};

class CastleUpgradePopupController : public Popup<CastleUpgradePopupProperties> {
 public:
  PROPS(CastleUpgradePopupController, ScreenController)
  PROP(Ref<Node>, _rootBotPanel);
  PROP(Ref<Node>, atMaximum);
  PROP(Ref<LocalizedText>, _tmpHeader);
  PROP(Ref<LocalizedText>, _tmpButtonLabel);
  PROP(Ref<UICastleUpgrade>, _uiCurrent);
  PROP(Ref<UICastleUpgrade>, _uiNext);
  PROP(Ref<Node>, _materialGroup);
  PROP(PrefabOf<UICurrencyItem>, _materialObjTemplate);
  PROP(Ref<Effect>, _fxLevelUp);
  PROP(Ref<Effect>, _fxAwaken);
  PROP(Ref<Reveal>, reveal);  // of what has awakened
  PROP(Ref<Node>, _upgradeButton);
  PROP(Ref<Node>, _closeButton);
  ACTION(ButtonUpgrade);
  void propertiesSet() override;
  void created() override;

 private:
  CastlePart part() const;
  void awaken(CastlePart part);
  void levelUp(CastlePart part);
  void raise(CastlePart part);
  void tellShortage(const CastlePart& part, EnumCurrency lacking) const;
};

}  // namespace Game
