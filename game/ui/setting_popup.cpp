/*
 * Answers the buttons of the settings popup: it flips the mute switches, opens outside addresses
 * and sends signals that open other popups. Whether something is muted is known to the sound
 * service alone; showMarks() reads it back after each change, so the marks can't drift from it.
 */
#include "game/ui/setting_popup.h"
#include "engine/services.h"
#include "engine/texts.h"
#include "engine/time.h"
#include "game/services/firebase_controller.h"
#include "game/services/profile_popup.h"
#include "game/services/sign_in.h"
#include "game/ui/language_popup.h"
#include "game/ui/toast_panel.h"

namespace Game {

REGISTER(SettingPopupController)
OPENS(SettingPopupSignal, ScreenIds::SETTING_POPUP, inMenu)

void SettingPopupController::showMarks() {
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

void SettingPopupController::ButtonRateUs() { platform().openAddress("market://details?id=" + platform().identifier); }
void SettingPopupController::ButtonFeedback() { platform().openAddress("mailto:" + supportMail); }
void SettingPopupController::ButtonGiftcode() { platform().openAddress(privacyPage); }
void SettingPopupController::ButtonMoreGames() { platform().openAddress(storeSearch); }

// The network's app takes the player away at once; when we are still here, its web page does.
static void openPage(const std::string& appLink, const std::string& address) {
  // The time spent in openAddress() tells whether the app took over: after 0.2 seconds the web
  // address follows, after 3 seconds it does not. The clock must therefore be read before the
  // first call.
  double before = realNow();
  platform().openAddress(appLink);
  if (realNow() - before <= 1) platform().openAddress(address);
}
void SettingPopupController::ButtonFanpage() { openPage("fb://page/" + pageId, pageAddress); }
void SettingPopupController::ButtonGroup() { openPage("fb://group/" + groupId, groupAddress); }

void SettingPopupController::ButtonInfomation() { toast("Notification/coming_soon"); }
void SettingPopupController::ButtonLanguage() { signal<LanguagePopupSignal>().dispatch(); }
void SettingPopupController::ButtonBackup() {
  // A signed-in player goes straight to the profile. Otherwise the login popup gets a callback
  // that opens the profile on success and does nothing on another status. It captures nothing, so
  // it doesn't depend on this popup still being there.
  if (isSignedIn()) return signal<ProfilePopupSignal>().dispatch();
  signal<LoginPopupSignal>().dispatch(LoginCallback([](LoginStatus status) {
    if (status == LoginStatus::SUCCESSFULLY) signal<ProfilePopupSignal>().dispatch();
  }));
}

void SettingPopupController::OnClickLogger() {
  // The count is tested first, so the flag stays untouched below seven taps. After that exchange()
  // sets it and lets through only the tap that found it false.
  if (++_countClick < 7 || std::exchange(_isEnableLogger, true)) return;
  setLogEnabled(true);
  FirebaseController::Instance()->SetUserId("Tester");
  signal<ToastPanelSignal>().dispatch({"Logger On"});
}

}  // namespace Game
