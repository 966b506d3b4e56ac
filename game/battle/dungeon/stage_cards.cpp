/*
 * Fills the card of a dungeon level and leads from its button to the choice of the team. SetData()
 * must come first, since the frame and the button work with the dungeon and level it stores. No
 * turn is taken here; the card only checks that one is left.
 */
#include "game/battle/dungeon/stage_cards.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/save/game_data.h"
#include "game/save/records/feature_unlock_prefs.h"
#include "game/ui/colours.h"
#include "game/ui/routes.h"
#include "game/ui/toast_panel.h"

namespace Game {

void DungeonStageCard::SetData(Dungeon dungeon, int id) {
  dungeon_ = dungeon;
  id_ = id;
  auto level = levelOf(dungeon, id);
  bool isOpen = isStageWon(level.opensAt);
  _tmpName->set(level.title());
  _tmpRequire->setParam("STAGE", std::to_string(level.opensAt));
  _btnStartOn->setActive(isOpen);
  _btnStartOff->setActive(!isOpen);
  // Last, so that a subclass finds the common parts already set.
  show(level, isOpen);
}
void DungeonStageCard::frame() { _btnStartOn->need<Button>().isSpent = turnsOf(dungeon_).left <= 0; }
void DungeonStageCard::ButtonStart() {
  sound().play("button_click");
  auto level = levelOf(dungeon_, id_);
  // Checked anew on the click, the lock before the turns, since things may have changed since
  // SetData().
  if (!player().FeatureUnlockPrefs->IsUnlocked(level.feature))
    return toast("Notification/unlock_require", {{"0", std::to_string(level.opensAt)}});
  if (turnsOf(dungeon_).left <= 0) return toast("Notification/turns_used_up");
  LevelSelectWindowProperties team{kindOf(dungeon_).mode, id_};
  // Optional; it runs before the signal, so that its owner can act before the team window is asked
  // for.
  if (leaving) leaving();
  signal<LevelSelectWindowSignal>().dispatch(team);
}

std::string turnsText(const DungeonTurns& turns) {
  return translate("Common/available") + ": " +
         coloured("#80FF00", std::to_string(turns.left) + "/" + std::to_string(turns.most));
}

}  // namespace Game
