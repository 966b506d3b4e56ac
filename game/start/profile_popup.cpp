/*
 * Shows the local wallet beside the server's and moves the save in either direction. Setting the
 * properties clears both columns and fills them, the server's from the copy that ApiMgr already
 * holds. Save and load both require a sign-in and a confirmation; saving then uploads and closes
 * the popup, while loading fetches the copy anew, takes it over and changes the scene.
 */
#include "game/start/profile_popup.h"
#include "engine/platform/platform.h"
#include "engine/text/translate.h"
#include "game/save/game_data.h"
#include "game/save/records/save_version_prefs.h"
#include "game/services/api_mgr.h"
#include "game/services/firebase_handler.h"
#include "game/services/sign_in.h"
#include "game/start/menu.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/ui/confirm_popup.h"
#include "game/ui/scene_loader.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(UICurrencyProfileItem)
REGISTER(UICurrencyProfile)
REGISTER(ProfilePopupController)
OPENS(ProfilePopupSignal, ScreenIds::PROFILE_POPUP, inMenu | inHome)

void UICurrencyProfile::SetData(const std::vector<PrefsV1::CurrencyPrefs>& wallet) {
  for (auto& entry : wallet) {
    // The continue goes on with the next entry of the loop, so these four kinds get no row; the
    // break only leaves the switch.
    switch (entry.Tag) {
      case EnumCurrency::Energy:
      case EnumCurrency::Hero:
      case EnumCurrency::Fragment:
      case EnumCurrency::Prophecy_Card: continue;
      default: break;
    }
    // A tag that the currency table does not know is left out. Rows are added to those already
    // there, so callers clear first.
    if (tables().DB_Currency->Contains(entry.Tag)) row.make(*parent).SetData(entry);
  }
}

static std::vector<PrefsV1::CurrencyPrefs> walletOf(const std::string& document) {
  std::vector<PrefsV1::CurrencyPrefs> wallet;
  contained("The server's copy", [&] {
    auto head = fromJson<UserDataV1>(document);
    wallet = head.CurrenciesPrefs.CurrencyPrefs;
    // A copy of version -1 is read a second time in the other layout, and its currencies are
    // appended to those found in the first reading. Any other version is read once.
    if (head.SaveVersionPrefs.Version == -1)
      for (auto& entry : fromJson<UserData>(document).CurrencyPrefs) wallet.push_back({entry.Tag, entry.Value});
  });
  return wallet;
}

void ProfilePopupController::propertiesSet() {
  _tmpUserId->set(isSignedIn() ? "ID: " + userId() : translate("Toast/not_logged_in"));
  _localProfile->Clear();
  _serverProfile->Clear();
  _localProfile->SetData(player().CurrenciesPrefs->CurrencyPrefs);
  // Without a fetched copy the server's column stays empty, having just been cleared.
  if (auto& copy = App::Api->User.userData; !copy.empty()) _serverProfile->SetData(walletOf(copy));
}
void ProfilePopupController::copy() {
  if (!isSignedIn()) return toast("Toast/not_logged_in");
  platform().copyText(userId());
  toast("Notification/copied_id");
}

void ProfilePopupController::save() {
  if (!isSignedIn()) return toast("Toast/not_logged_in");
  // The confirmation holds a reference to the popup rather than a bare this, and the upload starts
  // only from its callback.
  signal<ConfirmPopupSignal>().dispatch(
      {translate("Notification/save_data"), [self = Ref<ProfilePopupController>(this)] { self->upload(); }});
}
void ProfilePopupController::upload() {
  // Stamped before SaveGame is called, so that the save on its way out carries the time.
  player().VersionPrefs->SyncGameDateTime = localNow().write();
  App::Api->SaveGame(behindLoading([self = Ref<ProfilePopupController>(this)](eApiStatus status) {
    // Waiting is not an outcome, so the popup stays open. Any other status closes it, but only
    // success is reported to the player. The popup may be gone by then, hence the test of self.
    if (status == eApiStatus::Waiting) return;
    if (status == eApiStatus::Successfully) {
      FirebaseHandler::Instance()->SaveData();
      toast("Notification/data_saved");
    }
    if (self) self->close();
  }));
}

void ProfilePopupController::load() {
  if (!isSignedIn()) return toast("Toast/not_logged_in");
  // Counts the press of the button, even if the player then declines.
  FirebaseHandler::Instance()->LoadData();
  signal<ConfirmPopupSignal>().dispatch({translate("Notification/load_data"), takeCopy});
}
void ProfilePopupController::takeCopy() {
  App::Api->FetchUserData(behindLoading([](eApiStatus status) {
    // The running game changes only if both the fetch and LoadUser succeed. The scene is chosen
    // last, because firstScene reads the progress that LoadUser has just brought in. Nothing here
    // touches the popup, so the method can be static.
    if (status != eApiStatus::Successfully || !App::Api->LoadUser()) return;
    App::Api->Follow();
    signal<ScreenLoader_WindowSignal>().dispatch({std::string(firstScene())});
  }));
}

}  // namespace Game
