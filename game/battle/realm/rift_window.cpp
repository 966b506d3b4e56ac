// The way into the dark rift: the choice of the team as before any battle, but its first place is for primitive heroes only.
#include "engine/text/translate.h"
#include "game/battle/level_select_window.h"
#include "game/battle/realm/realm_mode.h"
#include "game/save/game_data.h"
#include "game/save/records/valan_realm_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_valan_realm.h"
#include "game/tables/keys/strs.h"
#include "game/ui/toast_panel.h"
#include <algorithm>

namespace Game {

class DarkRiftSelectWindowController : public LevelSelectWindowController {
 public:
  PROPS(DarkRiftSelectWindowController, LevelSelectWindowController)
  bool mayStand(const PrefsV1::SlotHeroPrefs& slot, const std::string& elemental) const override {
    return slot.IsUnlock && fitsInRealm(slot, elemental);
  }
  std::string_view refusal() const override {
    auto& first = player().SelectHeroPrefs->SlotHeroPrefs.front();
    return mayStand(first, first.HeroElemental) ? "Notification/team_full" : "Notification/primitive_first";
  }
  void propertiesSet() override {
    LevelSelectWindowController::propertiesSet();
    auto& team = player().SelectHeroPrefs->SlotHeroPrefs;
    auto& first = team.front();
    if (mayStand(first, first.HeroElemental)) return;
    // A primitive hero of the team changes places with whoever may not stand there.
    auto leader =
        std::ranges::find_if(team, [&](auto& slot) { return slot.IsUnlock && mayStand(first, slot.HeroElemental); });
    if (leader == team.end()) return toast(refusal());
    first.ChangePlaces(*leader);
    UpdateSlots();
  }

 protected:
  int energyPrice() const override { return Data::energyValanRealm; }
  void ShowPlace() override {
    mapName->set(translate("Valan_Realm/dark_rift_state", {{"0", std::to_string(player().ValanRealmPrefs->level)}}));
    AddLoot(EnumCurrency::Valan_Coin);
    AddLoot(EnumCurrency::Gold);
    for (auto& [id, monster] : loadTable<DB_Monster_ValanRealm>("DB_Monster_ValanRealm").db_Monster) AddMonster(monster.id);
  }
  void StartBattle() override {
    if (!pay()) return;
    for (auto& slot : player().SelectHeroPrefs->SlotHeroPrefs)
      if (slot.IsUnlock && !mayStand(slot, slot.HeroElemental)) slot.Clear();
    UpdateSlots();
    leave([] { return "valan_realm"; });
  }
};
REGISTER(DarkRiftSelectWindowController)

}  // namespace Game
