// The way into the dark rift: the choice of the team as before any battle, but its first place is for primitive heroes only.
#include "engine/text/translate.h"
#include "game/battle/level_select_window.h"
#include "game/battle/realm/realm_mode.h"
#include "game/collection/line_up.h"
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
    record().GiveBack();  // when a popup lay over it
    before_ = record().SlotHeroPrefs;
    isRuled_ = false;
    if (areSame(before_, record().OfRift)) record().SlotHeroPrefs = record().InRift;  // as it was left here
    LevelSelectWindowController::propertiesSet();
    auto& team = record().SlotHeroPrefs;
    auto& first = team.front();
    bool isLed = mayStand(first, first.HeroElemental);
    if (!isLed) {
      // A primitive hero of the team changes places with whoever may not stand there.
      auto leader =
          std::ranges::find_if(team, [&](auto& slot) { return slot.IsUnlock && mayStand(first, slot.HeroElemental); });
      if (leader != team.end()) first.ChangePlaces(*leader);
      else {
        goToFreePlace(first);
        toast(refusal());
      }
    }
    isRuled_ = !isLed || !areSame(before_, team);
    UpdateSlots();
  }
  void UpdateSlots() override {
    LevelSelectWindowController::UpdateSlots();
    auto heroOf = [](int id) { return player().HeroBagPrefs->GetHeroPrefs(id).get(); };
    if (isRuled_) record().Afterwards = teamAfter(before_, record().SlotHeroPrefs, false, heroOf);
    record().InRift = record().SlotHeroPrefs;
    record().OfRift = record().Kept();
  }
  void hiding() override { record().GiveBack(); }

 protected:
  int energyPrice() const override { return Data::energyValanRealm; }
  void ShowPlace() override {
    mapName->set(translate("Valan_Realm/dark_rift_state", {{"0", std::to_string(player().ValanRealmPrefs->level)}}));
    AddLoot(EnumCurrency::Valan_Coin);
    AddLoot(EnumCurrency::Gold);
    for (auto& [id, monster] : loadTable<DB_Monster_ValanRealm>("DB_Monster_ValanRealm").db_Monster) AddMonster(monster.id);
  }
  void giveBack() override {
    LevelSelectWindowController::giveBack();
    if (!isVisible()) hiding();  // those who were to fight there would fight elsewhere
  }
  void StartBattle() override {
    if (!pay()) return;
    for (auto& slot : record().SlotHeroPrefs)
      if (slot.IsUnlock && !mayStand(slot, slot.HeroElemental)) slot.Clear();
    UpdateSlots();
    leave([team = record()] {
      record() = team;  // also when the window was closed meanwhile
      return "valan_realm";
    });
  }

 private:
  static PrefsV1::SelectHeroPrefs& record() { return *player().SelectHeroPrefs; }
  LineUp before_;         // the player's team
  bool isRuled_ = false;  // it could not go as it is
};
REGISTER(DarkRiftSelectWindowController)

}  // namespace Game
