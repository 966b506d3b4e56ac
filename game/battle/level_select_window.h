#pragma once
// Between the map and a battle: who lives on the stage and what they drop, the player's team, and the start.
//   signal<LevelSelectWindowSignal>().dispatch({GameModeType::Adventure, 6});
#include "game/collection/hero_cards.h"
#include "game/tables/db_map.h"
#include "game/ui/currency_item.h"
#include "game/ui/routes.h"
#include "game/ui/ui_button.h"

namespace Game {

class LevelSelectWindowController;

class UISlotObject : public Component {  // a place in the team
 public:
  PROPS(UISlotObject, Component)
  PROP(Ref<Node>, open);
  PROP(Ref<Node>, closed);
  PROP(Ref<Figure>, graphic);
  ACTION(ButtonOpen);  // sends the hero away
  void SetData(LevelSelectWindowController& controller, PrefsV1::SlotHeroPrefs& slot);

 private:
  void SetSlotGraphic();
  Ref<LevelSelectWindowController> controller_;
  PrefsV1::SlotHeroPrefs* slot_ = nullptr;
};
void SlotUnlock(PrefsV1::SlotHeroPrefs& slot);  // opens it when the stage that does so is won

class UIHeroCardSelectLevel : public UIInventoryCardTemplate {  // a hero to choose
 public:
  PROPS(UIHeroCardSelectLevel, UIInventoryCardTemplate)
  PROP(Ref<Node>, selected);
  ACTION(ButtonClicked);
  void SetController(LevelSelectWindowController& controller) { controller_ = controller; }
  void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) override;
  void CheckSelected();
  void ResetToDefault() { selected->setActive(false); }

 private:
  Ref<LevelSelectWindowController> controller_;
};

class UIMonsterItem : public Component {  // who waits there
 public:
  PROPS(UIMonsterItem, Component)
  PROP(Ref<Image>, head);
  void SetData(std::string_view monsterId);
};

class LevelSelectWindowController : public Window<LevelSelectWindowProperties> {
 public:
  PROPS(LevelSelectWindowController, ScreenController)
  PROP(Ref<Text>, mapName);
  PROP(Ref<LocalizedText>, stageText);
  PROP(Ref<Image>, background);
  PROP(Ref<Node>, heroList);
  PROP(PrefabOf<UIHeroCardSelectLevel>, heroCard);
  PROP(std::vector<Ref<UISlotObject>>, slots);
  PROP(std::vector<Ref<Image>>, slotElements);
  PROP(std::vector<Sprite>, elementSprites);  // Fire, Metal, Wood, Earth, Water, Primitive
  PROP(Ref<Node>, emptyNote);                 // nobody is in the team
  PROP(Ref<Effect>, resonanceEffect);
  PROP(Ref<Node>, startButton);
  PROP(Ref<Figure>, startGraphic);
  PROP(Ref<Node>, lighting);
  PROP(Ref<Node>, Cost);
  PROP(Ref<Text>, Price);
  PROP(Prefab, subEnergy);
  PROP(Ref<Node>, energyAnchor);
  PROP(Ref<Node>, lootList);
  PROP(Prefab, lootCurrency);
  PROP(Prefab, lootEquipment);
  PROP(PrefabOf<UIFragmentItem>, lootFragment);
  PROP(Ref<Node>, monsterList);
  PROP(PrefabOf<UIMonsterItem>, monsterTemplate);
  PROP(Ref<Node>, Options);
  PROP(Ref<SwapSprite>, speedX2);
  PROP(Ref<SwapSprite>, autoRepeat);
  PROP(Ref<SwapSprite>, autoNext);
  ACTION(ButtonElement);
  ACTION(ButtonStart);
  ACTION(OnButtonSpeedX2);
  ACTION(OnButtonAutoRepeat);
  ACTION(OnButtonAutoNext);
  void propertiesSet() override;
  void firstFrame() override;
  void appQuit() override;

  void UpdateSlots();
  void UpdateHeroCards(int heroId);                                              // that one is in the team no more
  virtual std::string_view refusal() const { return "Notification/team_full"; }  // why a hero finds no place
  virtual bool mayStand(const PrefsV1::SlotHeroPrefs& slot, const std::string& /*elemental*/) const { return slot.IsUnlock; }

 protected:
  virtual void ShowPlace();  // its name and picture, who waits there, and what they drop
  virtual void StartBattle();
  virtual int energyPrice() const;
  bool pay();  // false, and a toast, when the energy is not enough
  void AddLoot(EnumCurrency tag);
  void AddMonster(std::string_view id);
  void leave(std::function<std::string_view()> prepare);  // to the battle, once the button has struck

 private:
  const DB_Map_Model* GetDataMap() const;
  void ClearHeroes();
  void CreateHeroCards();
  void callFirstHero();
  void CreateLootItems();
  void CreateMonsterItems();
  void ShowDungeon();
  void SetButtonSpeedX2();
  void SetButtonAutoRepeat();
  void SetButtonAutoNext();
  void SetAutoRepeat(bool on);
  void SetAutoNext(bool on);
  void StartAdventure();
  void StartDungeon();
  void giveBack();  // what was paid: the battle does not come
  std::vector<Ref<UIHeroCardSelectLevel>> cards_;
  bool isStarted_ = false;
  int unfought_ = 0;  // energy that was paid for a battle which has not begun
};

}  // namespace Game
