// The way into the dark rift: the choice of the team as before any battle, but its first place is for primitive heroes only.
#include "engine/text/translate.h"
#include "game/battle/level_select_window.h"
#include "game/battle/realm/realm_mode.h"
#include "game/collection/equipping.h"
#include "game/collection/hero_bag.h"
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
    return slot.IsUnlock && fitsInRealm(slot, elemental);
  }
  std::string_view refusal() const override {
    auto& first = player().SelectHeroPrefs->SlotHeroPrefs.front();
    return mayStand(first, first.HeroElemental) ? "Notification/team_full" : "Notification/primitive_first";
  }
  void propertiesSet() override {
    LevelSelectWindowController::propertiesSet();
    if (!isReturn()) barred_.Clear();
    auto& team = player().SelectHeroPrefs->SlotHeroPrefs;
    auto& first = team.front();
    if (mayStand(first, first.HeroElemental)) return;
    for (auto& slot : team) {  // a primitive hero of the team changes places with whoever may not stand there
      if (!slot.IsUnlock || !mayStand(first, slot.HeroElemental)) continue;
      first.ChangePlaces(slot);
      return UpdateSlots();
    }
    if (goToFreePlace(first)) UpdateSlots();
    if (!isReturn()) barred_ = first;
    toast(refusal());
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
    auto& team = *player().SelectHeroPrefs;
    team.Whole = team.SlotHeroPrefs;
    auto& first = team.Whole.value.front();
    auto barred = ownHero(barred_), called = ownHero(first);
    bool isWeaker = barred && (!called || strength(*called) < strength(*barred));
    if (isWeaker && !team.Contains(barred->Name)) first = barred_;  // only down there somebody else had to stand first
    for (auto& slot : team.SlotHeroPrefs)
      if (slot.IsUnlock && !mayStand(slot, slot.HeroElemental)) slot.Clear();
    UpdateSlots();
    team.LetIn = team.SlotHeroPrefs;
    leave([] {
      auto& data = player();  // down there nothing goes by itself until the player wants it again
      data.IsAutoEnable = data.IsAutoNextEnable = data.IsAutoRepeatEnable = data.IsAutoSpeedX2 = false;
      return "valan_realm";
    });
  }

 private:
  PrefsV1::SlotHeroPrefs barred_;  // who stood first as the window opened, and may not
};
REGISTER(DarkRiftSelectWindowController)

}  // namespace Game
