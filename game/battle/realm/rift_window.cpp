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

namespace Game {

class DarkRiftSelectWindowController : public LevelSelectWindowController {
 public:
  PROPS(DarkRiftSelectWindowController, LevelSelectWindowController)
  bool mayStand(const PrefsV1::SlotHeroPrefs& slot, const std::string& elemental) const override {
    // The slot must be open as well as fitting; fitsInRealm() decides by the slot and the element
    // given.
    return slot.IsUnlock && fitsInRealm(slot, elemental);
  }
  // If the first place is already properly filled, the refusal can only be put down to a full
  // team; otherwise the first place is what the player must mend.
  std::string_view refusal() const override {
    auto& first = player().SelectHeroPrefs->SlotHeroPrefs.front();
    return mayStand(first, first.HeroElemental) ? "Notification/team_full" : "Notification/primitive_first";
  }
  void propertiesSet() override {
    LevelSelectWindowController::propertiesSet();
    auto& first = player().SelectHeroPrefs->SlotHeroPrefs.front();
    if (!mayStand(first, first.HeroElemental)) toast(refusal());  // and goes when the battle begins
  }

 protected:
  int energyPrice() const override { return Data::energyValanRealm; }
  void ShowPlace() override {
    mapName->set(translate("Valan_Realm/dark_rift_state", {{"0", std::to_string(player().ValanRealmPrefs->level)}}));
    AddLoot(EnumCurrency::Valan_Coin);
    AddLoot(EnumCurrency::Gold);
    // The list shows every monster of the realm's table, not just those of the next fight.
    for (auto& [id, monster] : loadTable<DB_Monster_ValanRealm>("DB_Monster_ValanRealm").db_Monster) AddMonster(monster.id);
  }
  void StartBattle() override {
    // Payment comes before any change to the team, so a refused one leaves the slots as they were.
    if (!pay()) return;
    // Open slots with a hero who may not stand here are emptied rather than blocking the start.
    // Locked slots fail mayStand() too, hence the separate test that leaves them alone.
    for (auto& slot : player().SelectHeroPrefs->SlotHeroPrefs)
      if (slot.IsUnlock && !mayStand(slot, slot.HeroElemental)) slot.Clear();
    UpdateSlots();
    leave([] { return "valan_realm"; });
  }
};
REGISTER(DarkRiftSelectWindowController)

}  // namespace Game
