// The windows of the gold and of the material dungeon: what the player owns of their prizes, the turns of the day, the
// levels. Nothing opens them today; the way to the dungeons is challenge_hub.cpp.
#include "engine/text/translate.h"
#include "engine/tree/schedule.h"
#include "engine/ui/screens.h"
#include "game/battle/dungeon/stage_cards.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/ui/countdown.h"
#include "game/ui/scene_screens.h"

namespace Game {

// ---- Turns.
class DungeonTurnsPanel : public Component {
 public:
  PROPS(DungeonTurnsPanel, Component)
  PROP(Ref<Text>, _tmpAvailable);
  PROP(Ref<Text>, _tmpResetTime);
  // Refreshes by the second because the countdown moves, and so that the turns of a new day appear
  // while the panel stays open.
  void enabled() override {
    schedule({.period = 1, .whileActive = true}, [this] { refresh(); }, this);
  }

 protected:
  // The one thing a subclass has to tell; text and timing are the same for each dungeon.
  virtual Dungeon dungeon() const = 0;

 private:
  // The countdown runs to midnight in UTC, not to that of the player's own time zone.
  void refresh() {
    auto turns = turnsOf(dungeon());
    _tmpAvailable->set(translate("Common/available") + ": " + std::to_string(turns.left));
    _tmpResetTime->set(translate("Common/reset_in", {{"0", countdown(secondsToMidnightAfter(utcNow()), Hours)}}));
  }
};
class DungeonGoldPanelController : public DungeonTurnsPanel {
 public:
  PROPS(DungeonGoldPanelController, DungeonTurnsPanel)
  Dungeon dungeon() const override { return Dungeon::Gold; }
};
class DungeonMaterialPanelController : public DungeonTurnsPanel {
 public:
  PROPS(DungeonMaterialPanelController, DungeonTurnsPanel)
  Dungeon dungeon() const override { return Dungeon::Material; }
};
REGISTER(DungeonGoldPanelController)
REGISTER(DungeonMaterialPanelController)

// ---- Levels.
class DungeonEntryCard : public DungeonStageCard {
 public:
  PROPS(DungeonEntryCard, DungeonStageCard)
  PROP(int, _id) = 0;
  PROP(Ref<UICurrencyItem>, _uiCurrencyItem);
  PROP(Ref<Node>, _lock);
  PROP(Ref<Node>, _unlock);
  // Fills the card anew each time it is switched on, so a stage won in the meantime opens it. The
  // level is the _id set in the scene, and must exist.
  void enabled() override { SetData(dungeon(), _id); }

 protected:
  virtual Dungeon dungeon() const = 0;
  // The index of the prize to show, the first unless a subclass chooses otherwise.
  virtual std::size_t prizeOf(const DungeonLevel&) const { return 0; }
  // Called by SetData() at its end. Exactly one of the two nodes is on.
  void show(const DungeonLevel& level, bool isOpen) override {
    _lock->setActive(!isOpen);
    _unlock->setActive(isOpen);
    // at() throws for an index outside the list, so a level without prizes cannot be shown here.
    auto& prize = level.prizes.at(prizeOf(level));
    _uiCurrencyItem->SetData({prize->CurrencyTag, prize->Amount});
  }
};
class UIDungeonGoldIitem : public DungeonEntryCard {
 public:
  PROPS(UIDungeonGoldIitem, DungeonEntryCard)
  Dungeon dungeon() const override { return Dungeon::Gold; }
};
class UIDungeonMaterialItem : public DungeonEntryCard {  // shows another of its prizes each day
 public:
  PROPS(UIDungeonMaterialItem, DungeonEntryCard)
  Dungeon dungeon() const override { return Dungeon::Material; }
  // Walks through the prizes with the local weekday: weekday 3 with two prizes gives index 1,
  // weekday 4 gives 0. The list must not be empty, as the remainder by zero is undefined.
  std::size_t prizeOf(const DungeonLevel& level) const override {
    return std::size_t(localNow().weekday()) % level.prizes.size();
  }
};
REGISTER(UIDungeonGoldIitem)
REGISTER(UIDungeonMaterialItem)

// ---- The windows.
class DungeonGoldWindowController : public Window<> {
 public:
  PROPS(DungeonGoldWindowController, ScreenController)
  PROP(Ref<Text>, _tmpGold);
  PROP(Ref<Text>, _tmpPlayTime);
  // The tag is ignored: whatever currency changes, the texts are simply written again.
  void created() override {
    signal<CurrencySignal>().add(this, [this](EnumCurrency) { refresh(); });
  }
  // Fills the texts on opening, without waiting for a currency to change.
  void propertiesSet() override { refresh(); }
  // The turns can change with the day while no currency does, so the signal alone would leave them
  // stale.
  void enabled() override {
    schedule({.period = 1, .whileActive = true}, [this] { refresh(); }, this);
  }

 private:
  // Writes the turns as left over most, such as "1/2"; both numbers come from one call and so
  // belong together.
  void refresh() {
    auto turns = turnsOf(Dungeon::Gold);
    _tmpGold->set(ToCurrencyString(player().GetCurrencyValue(EnumCurrency::Gold)));
    _tmpPlayTime->set(std::to_string(turns.left) + "/" + std::to_string(turns.most));
  }
};
// Shows two balances and no turns, so unlike the gold window it needs no refresh by the second.
class DungeonMaterialWindowController : public Window<> {
 public:
  PROPS(DungeonMaterialWindowController, ScreenController)
  PROP(Ref<Text>, _tmpPlatinum);
  PROP(Ref<Text>, _tmpTitanium);
  void created() override {
    signal<CurrencySignal>().add(this, [this](EnumCurrency) { refresh(); });
  }
  void propertiesSet() override { refresh(); }

 private:
  // Both balances are read from the player each time; the window keeps no copy that could go
  // stale.
  void refresh() {
    _tmpPlatinum->set(ToCurrencyString(player().GetCurrencyValue(EnumCurrency::Platinum_Crystal_Shard)));
    _tmpTitanium->set(ToCurrencyString(player().GetCurrencyValue(EnumCurrency::Titanium_Crystal_Shard)));
  }
};
REGISTER(DungeonGoldWindowController)
REGISTER(DungeonMaterialWindowController)

}  // namespace Game
