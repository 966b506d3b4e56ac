/*
 * Shows the running wallet beside the one in the kept copy, and lets a signed-in player make that
 * copy or return to it. The copy is the text of a save, held in the preferences under its own key.
 * Saving and loading first ask for confirmation, and the free functions do the work, so they also
 * serve callers without the popup.
 */
#include "game/services/profile_popup.h"
#include "engine/services.h"
#include "engine/texts.h"
#include "game/save/game_data.h"
#include "game/save/save_load_manager.h"
#include "game/save/user_data.h"
#include "game/services/firebase_handler.h"
#include "game/services/sign_in.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/ui/confirm_popup.h"
#include "game/ui/menu.h"
#include "game/ui/scene_loader.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(UICurrencyProfileItem)
REGISTER(UICurrencyProfile)
REGISTER(ProfilePopupController)
OPENS(ProfilePopupSignal, ScreenIds::PROFILE_POPUP, inMenu | inHome)

static constexpr std::string_view copyKey = "Backup";

// Adds rows without removing old ones, so Clear has to come first. Four kinds are skipped
// outright, and so is a currency that the table doesn't know.
void UICurrencyProfile::SetData(const std::vector<PrefsV1::CurrencyPrefs>& wallet) {
  for (auto& entry : wallet) {
    switch (entry.Tag) {
      case EnumCurrency::Energy:
      case EnumCurrency::Hero:
      case EnumCurrency::Fragment:
      case EnumCurrency::Prophecy_Card: continue;
      default: break;
    }
    if (Dataconnector::Instance().DB_Currency->Contains(wordOf(entry.Tag))) row.make(*parent).SetData(entry);
  }
}

void ProfilePopupController::propertiesSet() {
  _tmpUserId->set(isSignedIn() ? userName() + "  ID: " + userId() : translate("Toast/not_logged_in"));
  _localProfile->Clear();
  _serverProfile->Clear();
  _localProfile->SetData(GameData::Instance()->CurrenciesPrefs->CurrencyPrefs);
  // Stays at its defaults unless the copy parses; without a readable copy the server side remains
  // empty.
  UserDataV1 kept;
  if (preferences().has(copyKey) && contained("The kept copy", [&] { fromJson(preferences().text(copyKey), kept); }))
    _serverProfile->SetData(kept.CurrenciesPrefs.CurrencyPrefs);
}
void ProfilePopupController::copy() {
  if (!isSignedIn()) return toast("Toast/not_logged_in");
  platform().copyText(userId());
  toast("Notification/copied_id");
}
void ProfilePopupController::save() {
  if (!isSignedIn()) return toast("Toast/not_logged_in");
  signal<ConfirmPopupSignal>().dispatch(
      {translate("Notification/save_data"), [self = Ref<ProfilePopupController>(this)] { self->storeCopy(); }});
}
void ProfilePopupController::load() {
  if (!isSignedIn()) return toast("Toast/not_logged_in");
  FirebaseHandler::Instance()->LoadData();
  signal<ConfirmPopupSignal>().dispatch({translate("Notification/load_data"), takeKeptProfile});
}

bool isProfileKept() { return preferences().has(copyKey); }
// The date goes in before Save, so that the copy carries it. Save then writes the text that is
// duplicated here: with Version 3 it is read from "Save-3". If Save fails, the earlier copy stays
// as it was.
bool keepProfile() {
  auto& data = *GameData::Instance();
  data.VersionPrefs->SyncGameDateTime = localNow().write();
  if (!data.Save()) return false;
  preferences().set(copyKey, preferences().text("Save-" + std::to_string(data.VersionPrefs->Version)));
  return preferences().flush();
}
void ProfilePopupController::storeCopy() {
  if (!keepProfile()) return toast("Notification/error");
  FirebaseHandler::Instance()->SaveData();
  toast("Notification/data_saved");
  close();
}
void takeKeptProfile() {
  std::string text = preferences().text(copyKey);
  // No copy and an empty one are the same case. The scene changes only after Restore has
  // succeeded, so on failure the player stays where he is.
  if (text.empty() || !GameData::Instance()->SaveLoadManager().Restore(text)) return toast("Notification/error");
  signal<ScreenLoader_WindowSignal>().dispatch({firstScene()});
}

}  // namespace Game
