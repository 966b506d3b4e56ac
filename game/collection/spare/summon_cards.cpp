// Older cards and a draw of summons, and an empty widget. No screen uses them; UIHeroCardSummon is the living card, and
// HeroSummonsPrefs draws.
#include "engine/figures/figure.h"
#include "game/collection/hero_cards.h"
#include "game/core/random_utils.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"

namespace Game {

class UIFragmenItem : public Component {
 public:
  PROPS(UIFragmenItem, Component)
};
REGISTER(UIFragmenItem)

class RandomSumonHero : public Component {
 public:
  PROPS(RandomSumonHero, Component)
  static int RandomWithProbability(std::span<const int> chances, int total) {
    return RandomUtils::RandomWithProbability(chances, total);
  }
};
REGISTER(RandomSumonHero)

// A place of a fusion with two faces: a hero, or waiting for one.
class UIFusionCard : public Component {
 public:
  PROPS(UIFusionCard, Component)
  PROP(Ref<UIHeroCardTemplate>, hero);
  PROP(Ref<Node>, waiting);
  // The waiting node is the card's only memory of its state: no flag is kept, so switching that
  // node elsewhere changes the answer.
  bool IsEmpty() const { return waiting->activeSelf(); }
  void SetFusionCard(std::shared_ptr<PrefsV1::HeroPrefs> prefs) {
    hero->SetData(std::move(prefs));
    show(!IsEmpty());
  }
  // Turns the face only; the hero card keeps its last data.
  void ResetToDefault() { show(true); }

 private:
  void show(bool isWaiting) {
    waiting->setActive(isWaiting);
    hero->node().setActive(!isWaiting);
  }
};
REGISTER(UIFusionCard)

// The frame is a figure: "atk1" to "atk5" by rarity, then "idle1" to "idle5". Art and words come with its events.
class RarityCard : public Component {
 public:
  PROPS(RarityCard, Component)
  PROP(Ref<Figure>, _skelFrame);
  void created() override {
    _skelFrame->onEvent.add(this, [this](Figure&, const Figure::Entry&, const std::string& event) {
      if (event == "attack") showArt(true);
      if (event == "attack_text") showWords();
    });
    // The end of "atk" leads to "idle". For rarities other than Normal that is played once, and
    // its end comes here again and restarts it. The hero is read here, so SetData has to come
    // first.
    _skelFrame->onComplete.add(
        this, [this](Figure&, const Figure::Entry&) { play("idle", model_->RarityType == RarityType::Normal); });
  }
  // The hero is stored first, since play takes the rarity from it; the art is hidden before the
  // frame starts, or the last hero would show until "attack".
  virtual void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) {
    model_ = std::move(hero);
    showArt(false);
    play("atk", false);
  }

 protected:
  // Called with false for each new hero, so an override clears its words there, too.
  virtual void showArt(bool on) = 0;
  virtual void showWords() = 0;
  std::shared_ptr<PrefsV1::HeroPrefs> model_;

 private:
  void play(const char* animation, bool loops) {
    // The number in the name is one above the rarity's: 2 plays "atk3" and then "idle3". With no
    // hero, or one below Normal, nothing is started.
    if (model_ && model_->RarityType >= RarityType::Normal)
      _skelFrame->restart(animation + std::to_string(int(model_->RarityType) + 1), loops);
  }
};

class UISummonCardItem : public RarityCard {
 public:
  PROPS(UISummonCardItem, RarityCard)
  PROP(Ref<Image>, background);
  PROP(Ref<Image>, portrait);
  PROP(Ref<Text>, name);
  PROP(Ref<Text>, level);

 protected:
  void showArt(bool on) override {
    for (auto& image : {background, portrait}) image->node().setActive(on);
    if (on) return;
    name->set("");
    level->set("");
  }
  void showWords() override {
    name->set(model_->Name);
    level->set(levelOfMaximum(*model_));
  }
};
REGISTER(UISummonCardItem)

class UICardObject : public RarityCard {
 public:
  PROPS(UICardObject, RarityCard)
  PROP(Ref<Image>, _imgHeroArt);
  PROP(Ref<Text>, _tmpHeroName);
  PROP(Ref<Text>, _tmpAttack);
  PROP(Ref<Text>, _tmpAttackSpeed);

 protected:
  void showArt(bool on) override {
    _imgHeroArt->node().setActive(on);
    if (!on)
      for (auto& text : {_tmpHeroName, _tmpAttack, _tmpAttackSpeed}) text->set("");
  }
  void showWords() override {
    // Without a row the words stay empty, as showArt(false) left them.
    auto* row = tables().DB_Heroes->Get(model_->Name);
    if (!row) return;
    // Damage grows with the level at a rate set by rarity, and not at all when the rarity has no
    // entry: base 20, rate 3 and level 5 make 35. Attack speed has one rate for all rarities.
    auto* growth = row->UpDamage.find(model_->RarityType);
    auto words = [](const char* title, float value) {
      return "<color=red><size=16>" + std::string(title) + "</size></color>\n" + numberText(value);
    };
    _tmpHeroName->set(model_->Name);
    _tmpAttack->set(words("ATK", row->BaseDamage + (growth ? *growth : 0) * float(model_->Level)));
    _tmpAttackSpeed->set(words("AS", row->BaseAttackSpeed + row->UpAttackSpeed * float(model_->Level)));
  }
};
REGISTER(UICardObject)

}  // namespace Game
