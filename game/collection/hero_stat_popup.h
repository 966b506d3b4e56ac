#pragma once
// A hero's numbers, with what the talents of his element add told apart.
#include "engine/figures/figure.h"
#include "game/save/records/hero_prefs.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct HeroesStatPopupProperties {
  std::shared_ptr<PrefsV1::HeroPrefs> HeroPrefs;
};
struct HeroesStatPopupSignal : Signal<HeroesStatPopupProperties> {};

class HeroesStatPopupController : public Popup<HeroesStatPopupProperties> {
 public:
  PROPS(HeroesStatPopupController, ScreenController)
  PROP(Ref<LocalizedText>, _tmpDamage);
  PROP(Ref<LocalizedText>, _tmpAttackSpeed);
  PROP(Ref<LocalizedText>, _tmpCritChance);
  PROP(Ref<LocalizedText>, _tmpCritDamage);
  PROP(Ref<Figure>, heroFigure);
  ACTION(OnBtnClose) { close(); }
  void propertiesSet() override;
  // ": 120.5 (24.1)", the talent's share in the colour of the element
  static std::string CalculateStat(std::string_view statTag, float originStat, float bonus, std::string_view actorElement);
};

}  // namespace Game
