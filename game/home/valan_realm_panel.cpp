/*
 * Shows how deep the player is in the dark rift and leads to the rift, the ranking and the vendor.
 * isOpen() decides both which of the two looks is visible and what a tap on the rift does, so the
 * two agree.
 */
#include "engine/text/translate.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/valan_realm_prefs.h"
#include "game/save/user_data.h"
#include "game/services/sign_in.h"
#include "game/ui/routes.h"
#include "game/ui/toast_panel.h"

namespace Game {

// The other side of the home scene: the dark rift, who got deepest, and the vendor of the night.
class ValanRealmPanelController : public Panel<> {
 public:
  PROPS(ValanRealmPanelController, ScreenController)
  PROP(Ref<Text>, txtDarkRiftName);
  PROP(Ref<Node>, open);
  PROP(Ref<Node>, closed);
  ACTION(OnBtnDarkRift) {
    if (isOpen()) return signal<DarkRiftSelectWindowSignal>().dispatch();
    toast("Notification/unlock_require", {{"0", std::to_string(PrefsV1::ValanRealmPrefs::OpensAt)}});
  }
  ACTION(ButtonValanRanking) {
    if (isSignedIn()) return showRanking();
    // The ranking needs a signed-in player. The callback goes on to it only after a successful
    // login, so the player need not tap again.
    signal<PopupLogin_Signal>().dispatch({LoginCallback([](LoginStatus status) {
      if (status == LoginStatus::SUCCESSFULLY) showRanking();
    })});
  }
  ACTION(ButtonNightVendor) { signal<NightVendorPopupSignal>().dispatch(); }
  void propertiesSet() override {
    int level = player().ValanRealmPrefs->level;
    txtDarkRiftName->set(translate("Valan_Realm/dark_rift_state", {{"0", std::to_string(level)}}));
    open->setActive(isOpen());
    closed->setActive(!isOpen());
  }
  void languageChanged() override { propertiesSet(); }

 private:
  // OpensAt counts stages from 1, as the toast shows it, and IsWon() is asked with an index from
  // 0. If OpensAt were 10, the stage at index 9 would have to be won.
  static bool isOpen() { return player().AdventurePrefs->IsWon(0, PrefsV1::ValanRealmPrefs::OpensAt - 1); }
  static void showRanking() {
    player().userDataPrefs = UserDataPrefs{userId(), userName()};
    signal<PopupValanRealmRanking_Signal>().dispatch();
  }
};
REGISTER(ValanRealmPanelController)

}  // namespace Game
