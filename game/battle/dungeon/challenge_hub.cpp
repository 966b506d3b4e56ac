// The way into the daily dungeons: one card for each, and the levels of the one that was tapped.
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "engine/tree/schedule.h"
#include "engine/ui/screens.h"
#include "game/battle/dungeon/prize_list.h"
#include "game/battle/dungeon/stage_cards.h"
#include "game/save/records/dungeon_prefs.h"
#include "game/ui/cheat_button.h"
#include "game/ui/countdown.h"
#include "game/ui/routes.h"

namespace Game {

// Travels with the signal from the tapped card to the popup. The mode must be one of the three
// dungeon modes, because dungeonOf turns it into a Dungeon by subtraction alone.
struct ChallengeStagePopupProperties {
  GameModeType ModeType;
};
// Card and popup do not know each other: the card dispatches this, and the line below ties it to
// the screen.
struct ChallengeStagePopupSignal : Signal<ChallengeStagePopupProperties> {};
OPENS(ChallengeStagePopupSignal, ScreenIds::CHALLENGE_STAGE_POPUP, inHome)

// ---- The hub.
class ChallengeCategory : public Component {
 public:
  PROPS(ChallengeCategory, Component)
  PROP(Ref<Text>, _tmpRemaining);
  ACTION(OnClickShowStage) {
    sound().play("button_click");
    // The derived card supplies the mode, and the popup draws everything else from it.
    signal<ChallengeStagePopupSignal>().dispatch({mode()});
  }
  ACTION(OnClickShowRule) {}
  void enabled() override {
    // Asked again each second while the card is active, so a turn used or given back shows without
    // opening the hub anew.
    schedule({.period = 1, .whileActive = true}, [this] { refresh(); }, this);
  }

 protected:
  // The one thing in which the cards differ; both the popup and the count of turns follow from it.
  virtual GameModeType mode() const = 0;

 private:
  void refresh() { _tmpRemaining->set(turnsText(turnsOf(dungeonOf(mode())))); }
};
// Makes and registers a type for each dungeon, since the window below refers to its cards by type.
// A further card needs a line here and a mode that dungeonOf can turn into a Dungeon.
#define CATEGORY(Name, modeType)                                          \
  class Name : public ChallengeCategory {                                 \
   public:                                                                \
    PROPS(Name, ChallengeCategory)                                        \
    GameModeType mode() const override { return GameModeType::modeType; } \
  };                                                                      \
  REGISTER(Name)
CATEGORY(UIChallengeGoldCategory, Gold_Dungeon)
CATEGORY(UIChallengeMaterialCategory, Material_Dungeon)
CATEGORY(UIChallengeFragmentCategory, Fragment_Dungeon)

class ChallengeWindowController : public Window<> {
 public:
  PROPS(ChallengeWindowController, ScreenController)
  PROP(Ref<UIChallengeGoldCategory>, _goldDungeonCategory);
  PROP(Ref<UIChallengeMaterialCategory>, _materialDungeonCategory);
  PROP(Ref<UIChallengeFragmentCategory>, _fragmentDungeonCategory);
};
REGISTER(ChallengeWindowController)

// ---- The levels of one.
class UIChallengeGoldStageItem : public DungeonStageCard {
 public:
  PROPS(UIChallengeGoldStageItem, DungeonStageCard)
  PROP(Ref<UICurrencyItem>, _uiCurrencyItem);
  PROP(Ref<Image>, vault);

 protected:
  void show(const DungeonLevel& level, bool) override {
    // The pictures count from 1 and the id is raised to match: id 0 shows "gold_pack_1".
    vault->sprite = Sprite::find("shop/gold_pack_" + std::to_string(id() + 1));
    // Shows the first prize alone. The level must have one, as at(0) throws on an empty list.
    _uiCurrencyItem->SetData({EnumCurrency::Gold, level.prizes.at(0)->Amount});
  }
};
class UIChallengeMaterialStageItem : public DungeonStageCard {
 public:
  PROPS(UIChallengeMaterialStageItem, DungeonStageCard)
  PROP(Ref<Node>, _parent);
  PROP(PrefabOf<UICurrencyItem>, _currencyTemplate);

 protected:
  void show(const DungeonLevel& level, bool) override { addPrizes(*_parent, level.prizes, _currencyTemplate); }
};
// Takes the list node and the currency template from the material card and adds a template for
// fragments, so that one row can hold both kinds of prize.
class UIChallengeFragmentStageItem : public UIChallengeMaterialStageItem {
 public:
  PROPS(UIChallengeFragmentStageItem, UIChallengeMaterialStageItem)
  PROP(PrefabOf<UIFragmentItem>, _fragmentTemplate);

 protected:
  void show(const DungeonLevel& level, bool) override {
    addPrizes(*_parent, level.prizes, _currencyTemplate, _fragmentTemplate);
  }
};
REGISTER(UIChallengeGoldStageItem)
REGISTER(UIChallengeMaterialStageItem)
REGISTER(UIChallengeFragmentStageItem)

class ChallengeStagePopupController : public Popup<ChallengeStagePopupProperties> {
 public:
  PROPS(ChallengeStagePopupController, ScreenController)
  PROP(Ref<Node>, _parentContent);
  PROP(PrefabOf<DungeonStageCard>, _goldItemDefault);
  PROP(PrefabOf<DungeonStageCard>, _materialItemDefault);
  PROP(PrefabOf<DungeonStageCard>, _fragmentItemDefault);
  PROP(Ref<Text>, _tmpTurn);
  PROP(Ref<Text>, _tmpTimer);
  PROP(Ref<NineSlice>, Ribbon);
  PROP(Ref<LocalizedText>, Title);
  ACTION(OnClose) {
    sound().play("button_click");
    close();
  }
  void propertiesSet() override {
    // Clears what an earlier opening left: without it the cards of two dungeons would stand
    // together, and the old tick would not be cancelled before the new one takes its handle.
    hiding();
    auto& kind = kindOf(dungeon());
    Ribbon->piece = kind.ribbon;
    Title->setTerm("Common/" + std::string(kind.name) + "_dungeon");
    // Indexed by the Dungeon value, so the order must stay gold, material, fragment, as in the
    // table of kinds.
    const PrefabOf<DungeonStageCard>* cards[] = {&_goldItemDefault, &_materialItemDefault, &_fragmentItemDefault};
    for (int id : levelsOf(dungeon())) {
      auto& card = cards[int(dungeon())]->make(*_parentContent);
      // A card that leads away closes the popup by the same path as the close button, click sound
      // included.
      card.leaving = [this] { OnClose(); };
      card.SetData(dungeon(), id);
    }
    tick_ = every(1, [this] { refresh(); }, this);
    // Fills the texts now instead of leaving them until the first tick.
    refresh();
  }
  void hiding() override {
    // Stopped along with the cards, so nothing refreshes a popup that is hidden.
    tick_.cancel();
    _parentContent->destroyChildren();
  }

 private:
  // Worked out from the properties at each call, so there is no second copy to keep in step when
  // the popup opens for another dungeon.
  Dungeon dungeon() const { return dungeonOf(properties().ModeType); }
  void refresh() {
    auto turns = turnsOf(dungeon());
    _tmpTurn->set(turnsText(turns));
    // Runs to the midnight that follows utcNow(), so the player's time zone does not shift it.
    _tmpTimer->set(translate("Common/refresh_in") + ": " + countdown(secondsToMidnightAfter(utcNow()), Hours));
  }
  JobHandle tick_;
};
REGISTER(ChallengeStagePopupController)

CHEAT(Button_Cheat_Challenge) {
  // The button must lie below the popup in the tree, since the mode is read from there.
  switch (node().getInParents<ChallengeStagePopupController>()->properties().ModeType) {
    // turnsOf subtracts the counter from the most, so 0 gives all turns back; the popup's next
    // tick shows it.
    case GameModeType::Gold_Dungeon: player().DungeonGoldPrefs->Counter = 0; break;
    case GameModeType::Material_Dungeon: player().DungeonMaterialPrefs->Counter = 0; break;
    case GameModeType::Fragment_Dungeon: player().DungeonFragmentPrefs->Counter = 0; break;
    // Leaves before the message, so that it is told only when a counter was really reset.
    default: return;
  }
  tell("Cheat challenge");
}

// ---- The same on three pages. Nothing opens it.
class UIButtonSelectMode : public Component {
 public:
  PROPS(UIButtonSelectMode, Component)
  PROP(int, _index) = 0;
  PROP(Ref<Text>, _tmpLabel);
  PROP(Ref<Node>, _selectOn);
  PROP(Ref<Node>, _selectOff);
  // One of the two nodes is on and the other off, so a button cannot look both chosen and not.
  void OnClicked(bool isFocus) {
    _selectOn->setActive(isFocus);
    _selectOff->setActive(!isFocus);
  }
};
class ChallengePopupController : public Popup<> {
 public:
  PROPS(ChallengePopupController, ScreenController)
  PROP(std::vector<Ref<UIButtonSelectMode>>, _uIButtonSelectModes);
  PROP(std::vector<Ref<Node>>, _uiModes);
  ACTION(OnBtnSelectMode, int index) {
    sound().play("button_click");
    select(index);
  }
  // Calls select and not the action, so the first page opens without the click sound.
  void propertiesSet() override { select(0); }

 private:
  void select(int index) {
    // Buttons and pages are walked separately, so the lists may differ in length. An index that
    // fits neither turns everything off.
    for (std::size_t i = 0; i < _uIButtonSelectModes.size(); i++) _uIButtonSelectModes[i]->OnClicked(int(i) == index);
    for (std::size_t i = 0; i < _uiModes.size(); i++) _uiModes[i]->setActive(int(i) == index);
  }
};
REGISTER(UIButtonSelectMode)
REGISTER(ChallengePopupController)

}  // namespace Game
