#pragma once
// Caps that follow from the player's state. Those that are the same for everybody stand in core/global.h.

namespace Game::Global {

int MaxEngergy();  // the energy up to which it recovers
int MaxHeroInventorySlot();
int MaxGoldDungeonCounter();  // turns a day
int MaxMaterialDungeonCounter();
int MaxFragmentDungeonCounter();
int GetTypeDailyQuest();            // the column of goals, 0 to 4: maps without a locked stage
double SuperSalecCountdownTimer();  // hours

}  // namespace Game::Global
