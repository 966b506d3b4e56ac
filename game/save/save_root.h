#pragma once
// The save document: one member for each record. Only the chains, tools and tests need all of them at once.
#include "game/battle/dungeon_prefs.h"
#include "game/battle/valan_realm_prefs.h"
#include "game/castle/castle_prefs.h"
#include "game/collection/equipment_prefs.h"
#include "game/collection/hero_prefs.h"
#include "game/collection/hero_talent_prefs.h"
#include "game/castle/prophecy_prefs.h"
#include "game/collection/summon_prefs.h"
#include "game/liveops/achievement_prefs.h"
#include "game/liveops/battle_pass_prefs.h"
#include "game/liveops/daily_quest_prefs.h"
#include "game/liveops/event_summon_prefs.h"
#include "game/liveops/login_prefs.h"
#include "game/liveops/rova_preorder_prefs.h"
#include "game/progression/adventure_prefs.h"
#include "game/progression/energy_prefs.h"
#include "game/progression/feature_unlock_prefs.h"
#include "game/progression/treasure_reward_prefs.h"
#include "game/progression/tutorial_prefs.h"
#include "game/save/currencies_prefs.h"
#include "game/save/records.h"
#include "game/save/save_version_prefs.h"
#include "game/services/service_prefs.h"
#include "game/shop/gift_pack_prefs.h"
#include "game/shop/market_prefs.h"
#include "game/shop/offer_prefs.h"
#include "game/shop/shop_prefs.h"
#include "game/shop/vip_prefs.h"
#include "game/tournament/tournament_every_day.h"
#include "game/tournament/tournament_prefs.h"
#include "game/tournament/tournament_shop_data.h"

namespace Game {

struct SaveRootVer0 {
  PrefsV1::SaveVersionPrefs SaveVersionPrefs;
#define X(Type, name) PrefsV1::Type name;
  PLAYER_RECORDS(X)
#undef X
};

}  // namespace Game

namespace engine {
extern template const Type& typeOf<Game::SaveRootVer0>();
}
