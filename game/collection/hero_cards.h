#pragma once
// Cards of heroes for the screens that list them: big ones with a name, small ones (UIHeroItem has the smallest use), and
// those that turn over when a hero is summoned. Each draws one HeroPrefs; lists derive theirs from these.
#include "engine/figures/figure.h"
#include "game/save/records/summon_prefs.h"
#include "game/ui/hero_item.h"

namespace Game {

std::string levelOfMaximum(const PrefsV1::HeroPrefs& hero);  // "Lv.37/100", the limit of its rarity in a warning colour

class UIHeroCardTemplate : public Component {
 public:
  PROPS(UIHeroCardTemplate, Component)
  PROP(Ref<Image>, background);
  PROP(Ref<Image>, portrait);
  PROP(Ref<Image>, frame);
  PROP(Ref<Image>, element);
  PROP(Ref<Text>, name);
  PROP(Ref<Text>, level);
  virtual void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero);
  const std::shared_ptr<PrefsV1::HeroPrefs>& HeroPrefs() const { return _heroPrefs; }

 private:
  std::shared_ptr<PrefsV1::HeroPrefs> _heroPrefs;
};

class UIInventoryCardTemplate : public UIHeroItem {  // small cards of lists
 public:
  PROPS(UIInventoryCardTemplate, UIHeroItem)
};

class UIHeroSummonChance : public UIHeroItem {
 public:
  PROPS(UIHeroSummonChance, UIHeroItem)
  PROP(Ref<Text>, percentage);
  using UIHeroItem::SetData;
  void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero, float percent);
};

// ---- Summoned heroes show their face when the card has turned.
class UIHeroCardSummon : public UIHeroCardTemplate {
 public:
  PROPS(UIHeroCardSummon, UIHeroCardTemplate)
  PROP(Ref<Figure>, cardSkeleton);
  PROP(Ref<Figure>, effectSkeleton);
  PROP(Ref<Node>, nameBackdrop);
  PROP(Ref<Node>, specialEffect);
  PROP(Ref<Image>, rarityLight);  // climbs through the beams up to the hero's, before the card has turned
  PROP(std::vector<Sprite>, beams);
  void created() override;
  void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) override;
  virtual void finish();  // shows itself at once
  void stepForward();     // the best of those that came
  bool IsFlipComplete() const { return _isFlipComplete; }

 protected:
  void cover(std::shared_ptr<PrefsV1::HeroPrefs> hero);  // the new hero, face down
  void flip();
  virtual void completed(const std::string& animation);

 private:
  void turned();
  void showFace(bool on);
  void showName(bool on);
  void light();
  void beam(int place, float flare);
  bool isSpecial() const { return HeroPrefs()->RarityType >= RarityType::Epic; }
  bool _isFlipComplete = false;
  float width_ = 1;
};
class UIHeroCardSummonPremium : public UIHeroCardSummon {  // arrives face down and waits for StartFlip
 public:
  PROPS(UIHeroCardSummonPremium, UIHeroCardSummon)
  void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) override;
  void StartFlip() { flip(); }
  void finish() override;
  bool IsBornComplete() const { return _isBornComplete; }

 protected:
  void completed(const std::string& animation) override;

 private:
  bool _isBornComplete = false;
};

// ---- The fragments that so many premium summons bring on top.
class SummonBonusPanel {  // who hands them out
 public:
  virtual ~SummonBonusPanel() = default;
  virtual void ClaimBonus(std::shared_ptr<PrefsV1::HeroFragmentPrefs> fragments, int index) = 0;
};
class UIFragmentPremiumSummon : public UIFragmentItem {
 public:
  PROPS(UIFragmentPremiumSummon, UIFragmentItem)
  PROP(int, index) = 0;
  PROP(Ref<Node>, claim);
  PROP(Ref<Node>, completed);
  using UIFragmentItem::SetData;
  void SetData(SummonBonusPanel& panel, PrefsV1::SummonBonusPrefs& step,
               std::shared_ptr<PrefsV1::HeroFragmentPrefs> fragments);
  void OnClick() override;
  void OnClaim();

 private:
  SummonBonusPanel* panel_ = nullptr;  // it holds this widget
  PrefsV1::SummonBonusPrefs* step_ = nullptr;
};

}  // namespace Game
