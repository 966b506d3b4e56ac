/*
 * Tells which stage still stands between the player and a quest, by way of the feature the quest
 * depends on. The answer is 0 when nothing is in the way, and also for a quest or feature that is
 * not listed.
 */
#include "game/save/records/quest_progress.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/feature_unlock_prefs.h"
#include "game/save/records/valan_realm_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_feature_unlock.h"

namespace Game {

int stageBefore(std::string_view quest) {
  static const std::map<std::string_view, std::string_view> places{
      {"Dungeon_Gold_Completed", "gold_dungeon_i"},
      {"Dungeon_Material_Completed", "material_dungeon_i"},
      {"Tournament_Joined", "tournament"},
      {"i2_complete_gold_dungeon", "gold_dungeon_i"},
      {"i2_complete_material_dungeon", "material_dungeon_i"},
      {"i2_complete_fragment_dungeon", "fragment_dungeon_i"},
      {"i2_complete_primitive_maze", "tournament"},
      {"i2_complete_dark_rift", "rift"},
      {"i2_buy_night_vendor", "rift"},  // he takes what is found there
      {"i2_buy_item_black_market", "blackmarket"},
  };
  auto place = places.find(quest);
  if (place == places.end()) return 0;
  constexpr int rift = PrefsV1::ValanRealmPrefs::OpensAt;
  // The rift has no look at the unlocked features: it counts as open once the stage before it is
  // won. If OpensAt were 10, stage 9 would decide and 10 would be returned.
  if (place->second == "rift") return player().AdventurePrefs->IsWon(0, rift - 1) ? 0 : rift;
  if (player().FeatureUnlockPrefs->IsUnlocked(place->second)) return 0;
  // Reached only while the feature is locked, so the stage of its row is the one still to come.
  auto* row = tables().DB_Feature_Unlock->Get(place->second);
  return row ? row->StageLevelUnlock : 0;
}

}  // namespace Game
