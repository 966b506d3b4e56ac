/*
 * Declares the structure between stored JSON and the player's records: loaders fill it from a
 * document, and savers fill it again before it is written. Its members come from the
 * PLAYER_RECORDS list, so a new entry there also needs its header included here.
 */
#pragma once
// The save document: one member for each record. Only the chains, tools and tests need all of them at once.
#include "game/save/records.h"
#include "game/save/records/achievement_prefs.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/save/records/castle_prefs.h"
#include "game/save/records/currencies_prefs.h"
#include "game/save/records/daily_quest_prefs.h"
#include "game/save/records/dungeon_prefs.h"
#include "game/save/records/energy_prefs.h"
#include "game/save/records/equipment_prefs.h"
#include "game/save/records/event_summon_prefs.h"
#include "game/save/records/feature_unlock_prefs.h"
#include "game/save/records/gift_pack_prefs.h"
#include "game/save/records/hero_prefs.h"
#include "game/save/records/hero_talent_prefs.h"
#include "game/save/records/login_prefs.h"
#include "game/save/records/market_prefs.h"
#include "game/save/records/offer_prefs.h"
#include "game/save/records/prophecy_prefs.h"
#include "game/save/records/rova_preorder_prefs.h"
#include "game/save/records/save_version_prefs.h"
#include "game/save/records/service_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/save/records/summon_prefs.h"
#include "game/save/records/tournament_every_day.h"
#include "game/save/records/tournament_prefs.h"
#include "game/save/records/tournament_shop_data.h"
#include "game/save/records/treasure_reward_prefs.h"
#include "game/save/records/tutorial_prefs.h"
#include "game/save/records/valan_realm_prefs.h"
#include "game/save/records/vip_prefs.h"

namespace Game {

// The loaders and savers of version 1 use this same structure. A load makes a fresh one, while a
// saver keeps its own from save to save.
struct SaveRootVer0 {
  // Stands outside the list; Load() compares its version with the loader's own.
  PrefsV1::SaveVersionPrefs SaveVersionPrefs;
#define X(Type, name) PrefsV1::Type name;
  PLAYER_RECORDS(X)
#undef X
};

}  // namespace Game

namespace engine {
// Keeps each including file from building the type description again; one source file must
// instantiate it.
extern template const Type& typeOf<Game::SaveRootVer0>();
}
