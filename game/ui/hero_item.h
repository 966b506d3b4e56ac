#pragma once
// Small cards: a hero, and a stack of hero fragments.
#include "engine/ui/ui.h"
#include "game/save/records/hero_prefs.h"

namespace Game {

class UIHeroItem : public Component {
 public:
  PROPS(UIHeroItem, Component)
  PROP(Ref<Image>, background);
  PROP(Ref<Image>, portrait);
  PROP(Ref<Image>, frame);
  PROP(Ref<Image>, element);
  PROP(Ref<Text>, level);
  virtual void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero);
  const std::shared_ptr<PrefsV1::HeroPrefs>& HeroPrefs() const { return _heroPrefs; }

 private:
  std::shared_ptr<PrefsV1::HeroPrefs> _heroPrefs;
};

std::string ownerOf(const PrefsV1::HeroFragmentPrefs& prefs);  // the hero, or the kind where any hero may come
std::string fragmentName(const PrefsV1::HeroFragmentPrefs& prefs);
void showFragment(const PrefsV1::HeroFragmentPrefs& prefs, Image& frame, Image& background, Image& art);

class UIFragmentItem : public Component {
 public:
  PROPS(UIFragmentItem, Component)
  PROP(bool, _viewable) = true;
  PROP(Ref<Image>, _imgFrame);
  PROP(Ref<Image>, _imgBg);
  PROP(Ref<Image>, _imgArt);
  PROP(Ref<Image>, _imgIco);
  PROP(Ref<Text>, _tmpQuantity);
  virtual void SetViewable(bool isViewable) { _viewable = isViewable; }
  virtual void SetData(std::shared_ptr<PrefsV1::HeroFragmentPrefs> prefs);
  virtual void OnClick();  // tells what fragments are for
  const std::shared_ptr<PrefsV1::HeroFragmentPrefs>& Prefs() const { return _prefs; }
  void firstFrame() override;

 private:
  std::shared_ptr<PrefsV1::HeroFragmentPrefs> _prefs;
};

class UIPrizeFragment : public UIFragmentItem {  // with the name of its hero
 public:
  PROPS(UIPrizeFragment, UIFragmentItem)
  PROP(Ref<Text>, prizeName);
  void SetData(std::shared_ptr<PrefsV1::HeroFragmentPrefs> prefs) override;
};

}  // namespace Game
