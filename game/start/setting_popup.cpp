/*
 * Handles the buttons of the settings. The sound buttons flip the state held by the sound service
 * and redraw the marks from it. The backup button goes through sign-in if needed, then fetches the
 * server's copy and opens the profile popup; a player without a copy is saved once and fetched
 * again.
 */
#include "game/start/setting_popup.h"
#include "engine/platform/platform.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/services/api_mgr.h"
#include "game/services/firebase_controller.h"
#include "game/services/rate.h"
#include "game/services/sign_in.h"
#include "game/services/web_server.h"
#include "game/start/language_popup.h"
#include "game/start/profile_popup.h"
#include "game/ui/toast_panel.h"

namespace Game {

REGISTER(SettingPopupController)
OPENS(SettingPopupSignal, ScreenIds::SETTING_POPUP, inMenu)

void SettingPopupController::showMarks() {
  // The marks are read from the sound service each time, so the popup keeps no state of its own
  // that could differ.
  _muteMusic->setActive(sound().musicMuted());
  _muteSound->setActive(sound().soundMuted());
}
void SettingPopupController::ButtonMusic() {
  sound().setMusicMuted(!sound().musicMuted());
  showMarks();
}
void SettingPopupController::ButtonSound() {
  sound().setSoundMuted(!sound().soundMuted());
  showMarks();
}

void SettingPopupController::ButtonRateUs() { App::Rate->RateNow(); }
void SettingPopupController::ButtonFeedback() { platform().openAddress("mailto:" + serverSettings().supportMail); }
void SettingPopupController::ButtonGiftcode() { openPage(serverSettings().privacyPage); }
void SettingPopupController::ButtonMoreGames() { openPage(serverSettings().moreGamesPage); }
void SettingPopupController::ButtonFanpage() { openPage(serverSettings().fanPage); }
void SettingPopupController::ButtonGroup() { openPage(serverSettings().groupPage); }

void SettingPopupController::ButtonInfomation() { toast("Notification/coming_soon"); }
void SettingPopupController::ButtonLanguage() { signal<LanguagePopupSignal>().dispatch(); }

// ---- The copy on the server. Whoever has none yet makes one, and then looks at it.
void SettingPopupController::ButtonBackup() {
  if (isSignedIn()) return GetDataServer();
  // The routine is started only if the login succeeds; any other status leaves the settings as
  // they are.
  signal<LoginPopupSignal>().dispatch({LoginCallback([this](LoginStatus status) {
    if (status == LoginStatus::SUCCESSFULLY) start(lookAtFirstCopy());
  })});
}
Routine SettingPopupController::lookAtFirstCopy() {
  // After the pause it waits, frame by frame, until this popup is the current window again, so the
  // profile does not open over another one.
  co_await Seconds(0.5f);  // the gift for signing in has come by then, and is seen first
  while (screenFrame()->currentWindow() != this) co_await NextFrame();
  GetDataServer();
}
// With mayRegister false, a Register answer ends the attempt. RegisterUser passes false, so one
// press leads at most from fetch to save to a second fetch and cannot go round in circles.
void SettingPopupController::GetDataServer(bool mayRegister) {
  App::Api->FetchUserData(behindLoading([=, self = Ref<SettingPopupController>(this)](eApiStatus status) {
    // Opening the profile does not need this popup, while registering does, so only the second
    // case tests self.
    if (status == eApiStatus::Successfully) signal<ProfilePopupSignal>().dispatch();
    if (status == eApiStatus::Register && mayRegister && self) self->RegisterUser();
  }));
}
void SettingPopupController::RegisterUser() {
  App::Api->SaveGame(behindLoading([self = Ref<SettingPopupController>(this)](eApiStatus status) {
    if (status == eApiStatus::Successfully && self) self->GetDataServer(false);
  }));
}

void SettingPopupController::OnClickLogger() {
  // The order of the two tests matters. Clicks one to six return before the flag is touched, the
  // seventh sets it and goes on, and later ones find it set and return.
  if (++_countClick < 7 || std::exchange(_isEnableLogger, true)) return;
  setLogEnabled(true);
  FirebaseController::Instance()->SetUserId("Tester");
  signal<ToastPanelSignal>().dispatch({"Logger On"});
}

}  // namespace Game
