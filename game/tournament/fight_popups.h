#pragma once
// Before a fight in the maze: who waits there and what a win pays; then who goes.
#include "game/collection/hero_cards.h"
#include "game/tournament/controller.h"
#include "game/tournament/popups.h"
#include "game/ui/currency_item.h"
#include "game/ui/ui_button.h"

namespace Game {

class PopupTournamentSelectHero;

class ItemEnemy : public Component {
 public:
  PROPS(ItemEnemy, Component)
  PROP(Ref<Image>, icon);
  PROP(Ref<Image>, element);
  PROP(Ref<Image>, frame);
  void Init(const std::string& enemyID, ElementalType elemental);
};

class PopupTournamentFighting : public Popup<PopupTournamentFighting_Param> {
 public:
  PROPS(PopupTournamentFighting, ScreenController)
  PROP(Ref<Text>, nodeName);
  PROP(Ref<Text>, nodeText);
  PROP(Ref<Image>, nodeIcon);
  PROP(Ref<Node>, buttonAdvance);
  PROP(Ref<Node>, buttonNextLevel);  // of testers: passes it by
  PROP(Ref<Node>, enemyContent);
  PROP(PrefabOf<ItemEnemy>, lstItemEnemy);
  PROP(Ref<UICurrencyItem>, rewardGold);
  PROP(Ref<UICurrencyItem>, rewardAncientCoin);
  PROP(Ref<UICurrencyItem>, rewardGem);
  PROP(Ref<UICurrencyItem>, rewardArtifact);
  ACTION(ButtonAdvance) { answer(false); }
  ACTION(ButtonNextLevel) { answer(true); }
  void propertiesSet() override;

 private:
  void answer(bool skips);
};

// ---- The team.
class Tournament_Card : public UIHeroItem {  // somebody who may go
 public:
  PROPS(Tournament_Card, UIHeroItem)
  PROP(Ref<Node>, objButtonAddHero);
  PROP(Ref<Node>, objButtonRemoveHero);
  PROP(Ref<Node>, objBlockHero);
  ACTION(ButtonAddHero);
  ACTION(ButtonRemoveHero);
  void Init(PopupTournamentSelectHero& popup, std::shared_ptr<PrefsV1::HeroPrefs> hero);
  void UpdateUI();

 private:
  Ref<PopupTournamentSelectHero> popup_;
};

class TournamentSelectHero : public Component {  // a place in the team
 public:
  PROPS(TournamentSelectHero, Component)
  PROP(bool, primitiveSlot) = false;
  PROP(Ref<Figure>, heroView);
  PROP(Ref<Node>, primitiveMark);
  ACTION(ButtonRemoveSlot);
  void Init(PopupTournamentSelectHero& popup, int id, const PrefsV1::HeroPrefs* hero);

 private:
  Ref<PopupTournamentSelectHero> popup_;
  int id_ = 0;
};

class TourmentElemental : public Component {  // the elements of the team, and whether they resound
 public:
  PROPS(TourmentElemental, Component)
  PROP(std::vector<Ref<Image>>, imgElemental);
  PROP(Ref<Effect>, _fxResonance);
  ACTION(ButtonInfoElemental);
  void Init();
};

class PopupTournamentSelectHero : public Popup<PopupTournamentSelectHero_Param> {
 public:
  PROPS(PopupTournamentSelectHero, ScreenController)
  PROP(Ref<Text>, nodeTitle);
  PROP(Ref<Node>, heroList);
  PROP(PrefabOf<Tournament_Card>, lstHeroCard);
  PROP(std::vector<Ref<TournamentSelectHero>>, tournamentSelectHero_Bases);
  PROP(std::vector<Ref<ItemEnemy>>, itemEnemies);
  PROP(Ref<UICurrencyItem>, rewardGold);
  PROP(Ref<UICurrencyItem>, rewardAncientCoin);
  PROP(Ref<UICurrencyItem>, rewardGem);
  PROP(Ref<TourmentElemental>, tourmentElemental);
  PROP(Ref<SwapSprite>, speedX2);
  PROP(Ref<Figure>, startGraphic);
  PROP(Ref<Node>, buttonTestStart);
  ACTION(ButtonTheLaw);
  ACTION(ButtonStart);
  ACTION(ButtonTestStart);
  ACTION(OnButtonSpeedX2);
  void propertiesSet() override;
  void hiding() override;
  void appQuit() override { hiding(); }  // the team is saved afterwards

  bool isBoss() const { return properties().tournamentNodeType == TournamentNodeType::boss; }
  bool isBarred(std::string_view elemental) const;  // by the boss of this floor
  void OnAddHeroToSlot(const PrefsV1::HeroPrefs& hero);
  void OnRemoveHeroFromSlot(const PrefsV1::HeroPrefs& hero);
  void OnRemoveHeroFromSlot_BySlotID(int slotID);

 private:
  void RefreshSlot();  // whom the boss does not let in goes, for as long as the player only looks
  void UpdateUIBase();
  void leave();
  std::vector<Ref<Tournament_Card>> cards_;
  std::vector<PrefsV1::SlotHeroPrefs> whole_, letIn_;  // the team before that, and after
  bool isStart = false;
};

class PopupTournamentSelectHeroInfo : public Popup<PopupTournamentSelectHeroInfo_Param> {
 public:
  PROPS(PopupTournamentSelectHeroInfo, ScreenController)
  PROP(Ref<Text>, nodeTitle);
  void propertiesSet() override;
};

}  // namespace Game
