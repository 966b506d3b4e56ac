/*
 * Calls the renewal of the records that go by days or weeks, in a fixed order, and then asks for
 * one save.
 */
#include "game/save/new_day.h"
#include "game/save/game_data.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/save/records/daily_quest_prefs.h"
#include "game/save/records/dungeon_prefs.h"
#include "game/save/records/gift_pack_prefs.h"
#include "game/save/records/login_prefs.h"
#include "game/save/records/market_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/save/records/summon_prefs.h"
#include "game/save/records/tournament_every_day.h"

namespace Game {

// No date is tested here: the steps run at each call, so a step must itself leave alone what is
// not yet due.
void renewDay(GameData& data) {
  noteDay();
  renewDailyQuests(data);
  renewBattlePass(data);
  data.UnlockRewardBattlePass();  // the first level of a season is reached at once
  data.DailyLoginPrefs->UnlockNewDay();
  renewDailyGifts(data);
  renewDungeonTurns(data);
  renewFreeSummons(data);
  renewShopVideos(data);
  renewGiftPacks(data);
  renewMarkets(data);
  renewMaze(data);
  data.SaveSoon();
}

}  // namespace Game
