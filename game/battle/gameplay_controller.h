#pragma once
// The bookkeeper of a battle: its two sides, what the player has collected in it, how many monsters are gone, and the making
// of map and heroes.
#include "engine/globals/time.h"
#include "engine/templates/template.h"
#include "engine/tree/camera.h"
#include "game/combat/entity/actor.h"
#include "game/combat/field/base_behaviour.h"
#include "game/save/records/currencies_prefs.h"
#include "game/save/records/hero_prefs.h"
#include "game/ui/screen_anchors.h"

namespace Game {

bool isMonster(Combat::EActorType type);

struct CurrencyInGameSignal : Signal<EnumCurrency> {};  // the battle's own amount has changed

class GameplayController : public BaseBehaviour {
 public:
  PROPS(GameplayController, BaseBehaviour)
  PROP(Maybe<Ref<Camera>>, _mainCamera);
  PROP(Ref<AnchorMultiResolution>, _anchorCenterLeft);
  PROP(Ref<AnchorMultiResolution>, _anchorCenterRight);
  PROP(Ref<Node>, _worldTranform);
  PROP(Prefab, _fxAppearPrefab);

  int CountMonsterDied = 0;  // and were cleared away
  DateTime BattleDateTime;   // when it started
  int BattleSeconds() const { return int(BattleDateTime.secondsUntil(utcNow())); }
  static constexpr float TimeUpdate = 0.2f;

  // ---- What the player has collected: ten currencies, and gear.
  std::vector<PrefsV1::CurrencyPrefs>& CurrencyInGames() { return _currencyInGames; }
  PrefsV1::EquipmentsPrefs& EquipmentInGames() { return _equipmentInGames; }
  PrefsV1::CurrencyPrefs* GetCurrency(EnumCurrency tag) {
    return findBy(_currencyInGames, &PrefsV1::CurrencyPrefs::Tag, tag);
  }
  int GetCurrencyInGame(EnumCurrency tag);
  void SetCurrencyInGame(EnumCurrency tag, int value, bool force);  // force: becomes `value`, else it is added
  void Earn(EnumCurrency tag, int value);                           // here and in the wallet
  void PayVipGold();  // what the VIP level adds to the gold that has come in; again when more has

  virtual void CreateMap();
  virtual void CreateMap_Valan();
  virtual void CreateHeroes();  // the team; they appear a second later
  using Hero = std::shared_ptr<PrefsV1::HeroPrefs>;
  void CreateTutorialHeroes(const std::vector<Hero>& heroes);
  static Prefab heroTemplate(const PrefsV1::HeroPrefs& hero, int look);  // 1 to 3; empty when there is none
  virtual Node& placeHero(const Prefab& prefab, const Hero& hero);       // on a free stand, still hidden

  void created() override;
  void firstFrame() override { frame(); }  // the window may have changed while the field was made
  void frame() override;

 protected:
  void makeMap(std::string_view name);
  void appear(const Hero& hero);
  virtual Routine HeroesAppearRoutine(Prefab prefab, Hero prefs);

 private:
  Routine reportHeroes();
  float shownWide_ = 0;  // of the screen
  std::vector<PrefsV1::CurrencyPrefs> _currencyInGames;
  PrefsV1::EquipmentsPrefs _equipmentInGames;
  int vipGold_ = 0;  // paid so far
};

}  // namespace Game
