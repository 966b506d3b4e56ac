/*
 * Brings the player's data into a new day by calling the renewal of each part in a fixed order,
 * then asks for one save.
 */
#include "game/liveops/new_day.h"
#include "game/battle/dungeon_prefs.h"
#include "game/collection/summon_prefs.h"
#include "game/liveops/battle_pass_prefs.h"
#include "game/liveops/daily_quest_prefs.h"
#include "game/liveops/login_prefs.h"
#include "game/save/game_data.h"
#include "game/shop/gift_pack_prefs.h"
#include "game/shop/market_prefs.h"
#include "game/shop/shop_prefs.h"
#include "game/tournament/tournament_every_day.h"

namespace Game {

void renewDay(GameData& data) {
  noteDay();
  renewDailyQuests(data);
  renewBattlePass(data);
  // Must follow renewBattlePass, so that it works on the season as the renewal leaves it.
  data.UnlockRewardBattlePass();  // the first level of a season is reached at once
  data.DailyLoginPrefs->UnlockNewDay();
  renewDailyGifts(data);
  renewDungeonTurns(data);
  renewFreeSummons(data);
  renewShopVideos(data);
  renewGiftPacks(data);
  renewMarkets(data);
  renewMaze(data);
  // Comes last, so that one save covers the changes above.
  data.SaveSoon();
}

}  // namespace Game
