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
    if (!isReturn()) before_.clear();
    auto& team = player().SelectHeroPrefs->SlotHeroPrefs;
    auto& first = team.front();
    if (mayStand(first, first.HeroElemental)) return;
    for (auto& slot : team) {  // a primitive hero of the team changes places with whoever may not stand there
      if (!slot.IsUnlock || !mayStand(first, slot.HeroElemental)) continue;
      first.ChangePlaces(slot);
      return UpdateSlots();
    }
    if (goToFreePlace(first)) UpdateSlots();
    if (!isReturn() && !first.IsEmpty()) before_ = team;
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
    auto called = ownHero(first);
    auto gone = std::ranges::find_if(before_, [&](auto& slot) {
      auto hero = slot.IsUnlock ? ownHero(slot) : nullptr;
      return hero && !team.Contains(hero->Name) && (!called || strength(*called) < strength(*hero));
    });
    if (gone != before_.end() && (!called || mayStand(first, called->Elemental)))
      first.ChangePlaces(*gone);  // only down there somebody else had to stand first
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
  std::vector<PrefsV1::SlotHeroPrefs> before_;  // the full team as the window opened, when who stood first may not
};
REGISTER(DarkRiftSelectWindowController)

}  // namespace Game
