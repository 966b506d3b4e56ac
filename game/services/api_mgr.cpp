/*
 * Sends the player's save to the server and fetches it back into `User`, where it waits until
 * LoadUser puts it into play. The lambdas that take the replies to a fetch or a save run their
 * checks inside settle, which turns a returned status or an exception into the callback's answer.
 * Sending takes two steps, a question about the allowed version and then upload, and the call
 * stays at Waiting between them. One preference holds the id of the user whose copy may be
 * replaced unasked.
 */
#include "game/services/api_mgr.h"
#include "engine/platform/platform.h"
#include "engine/platform/preferences.h"
#include "engine/text/translate.h"
#include "game/save/game_data.h"
#include "game/save/records/save_version_prefs.h"
#include "game/save/records/tournament_every_day.h"
#include "game/save/save_load_manager.h"
#include "game/save/user_data.h"
#include "game/services/local_keeper.h"
#include "game/services/rate.h"
#include "game/services/sign_in.h"
#include "game/ui/confirm_popup.h"
#include "game/ui/loading_window.h"
#include "game/ui/notice_popup.h"
#include "game/ui/tester.h"
#include "game/ui/toast_panel.h"

namespace Game {

static constexpr std::string_view olderCopyKey = "Backup";

// `then` must be callable: the lambda around it is never empty, so the check in tell cannot notice
// an empty one. The window hears of the end before `then` does, which may open something of its
// own.
ApiCallback behindLoading(ApiCallback then) {
  return [then](eApiStatus status) {
    signal<LoadingWindowSignal>().dispatch({status == eApiStatus::Waiting ? 0 : 1});
    then(status);
  };
}

static void tell(const ApiCallback& callback, eApiStatus status) {
  if (callback) contained("Who asked the server", [&] { callback(status); });
}

struct Refusal : Error {  // in the player's words
  using Error::Error;
};
// Looks at an answer. Whatever fails there ends the call: the log says why, and whoever asked reads it in plain words.
// Waiting: the call goes on.
static void settle(const ApiCallback& callback, const std::function<eApiStatus()>& look) {
  // Failed stands until `look` returns, so an exception leaves it in place. The callback hears the
  // status before the notice is dispatched; without a callback there is no notice.
  eApiStatus status = eApiStatus::Failed;
  std::string trouble;
  try {
    status = look();
  } catch (const Refusal& refusal) { trouble = refusal.what(); } catch (const std::exception& error) {
    logWarning("The copy on the server: " + std::string(error.what()));
    trouble = translate("Notification/error");
  }
  if (status != eApiStatus::Waiting) tell(callback, status);
  if (!trouble.empty() && callback) signal<NoticePopupSignal>().dispatch({trouble});
}
static void needReply(const HttpReply& reply) {
  if (reply.ok()) return;
  // A status other than 0 means that the server did answer, with an error: the log gets the
  // details and the player the general text.
  if (reply.status) fail(reply.error);
  logWarning("The server cannot be reached: " + reply.error);
  throw Refusal(translate("Notification/internet_err"));
}
[[noreturn]] static void refuse() {
  throw Refusal(translate("Notification/contact_support", {{"0", serverSettings().supportMail}}));
}

static bool canCall() {
  if (isSignedIn()) return true;
  signal<NoticePopupSignal>().dispatch({translate("Notification/user_id_null")});
  return false;
}

// "1.2.10" is newer than "1.2.9".
static std::vector<int> versionParts(std::string_view text) {
  // Each part is appended as 0 and then read into, so back() is the one just read. A list that
  // ends early is the lesser when compared: "1.2" counts as older than "1.2.0".
  std::vector<int> parts;
  for (auto part : split(text, '.'))
    if (!readNumber(part, parts.emplace_back()) || parts.back() < 0) fail("\"" + std::string(text) + "\" is no version");
  return parts;
}

// ---- Fetching.
static ServerRequest questionForCopy() {
  return {.path = std::string(ApiMgr::endpoint), .query = {{"GetUserData", "1"}, {"userID", userId()}}};
}
void ApiMgr::FetchUserData(ApiCallback callback) {
  if (!canCall()) return;
  tell(callback, eApiStatus::Waiting);
  auto take = [this, callback](const HttpReply& reply) {
    settle(callback, [&] {
      needReply(reply);
      logInfo("The server has sent " + std::to_string(reply.body.size()) + " bytes");  // never what they say: it is the save
      if (reply.body == "0") return eApiStatus::Register;
      if (reply.body == "-1") refuse();
      auto fetched = fromJson<Game::User>(reply.body);
      // The save inside is tested before `User` is overwritten, so an unreadable one leaves the
      // copy fetched earlier as it was.
      if (!player().SaveLoadManager().VersionOf(fetched.userData)) fail("The server's copy cannot be read");
      User = std::move(fetched);
      return eApiStatus::Successfully;
    });
  };
  askServer(questionForCopy(), take, this);
}
void ApiMgr::FetchUserDataByID(const std::string& userId, ApiCallback callback) {
  // An empty id keeps the current user. Any other is stored before the request is built, and stays
  // stored even if the fetch then fails.
  if (!userId.empty()) {
    preferences().set("UserId", userId);
    player().userDataPrefs = UserDataPrefs{userId, ""};
  }
  FetchUserData(std::move(callback));
}
bool ApiMgr::LoadUser() {
  if (!player().SaveLoadManager().Restore(User.userData)) {
    toast("Notification/error");
    return false;
  }
  static_cast<BetweenScenes&>(player()) = {};  // the bow may not shoot by itself there, and nobody could switch it off
  signal<MazeDrawnSignal>().dispatch();        // nor was a fight won there that the flag has yet to follow
  return true;
}

// ---- Sending.
void ApiMgr::SaveUserData(const std::string& userId, const std::string& userName, const std::string& userData,
                          const std::string& version, ApiCallback callback) {
  if (!canCall()) return;
  tell(callback, eApiStatus::Waiting);
  ServerRequest request{.path = std::string(endpoint),
                        .form = {{"RegisterNewUser", "1"},
                                 {"userID", userId},
                                 {"userName", userName},
                                 {"userData", userData},
                                 {"version", version}},
                        .fresh = false};
  auto checkVersion = [=, this](const HttpReply& reply) {
    settle(callback, [&] {
      // An error, an empty body or "null" does not stop the sending; a version above the program's
      // own does. With the program at "1.0.0", an answer of "1.0.1" stops it and "1.0.0" does not.
      if (!reply.ok()) logWarning("The server does not tell which versions may send: " + reply.error);
      else if (!reply.body.empty() && reply.body != "null" &&
               versionParts(fromJson<UserVersion>(reply.body).AndroidVersion) > versionParts(platform().version)) {
        // Failed is told by hand and Waiting returned below, so that settle does not answer a
        // second time. The player gets a question that leads to the store instead of settle's
        // notice.
        tell(callback, eApiStatus::Failed);
        if (callback)
          signal<ConfirmPopupSignal>().dispatch(
              {translate("Notification/game_update_required"), [] { App::Rate->OpenStore(); }});
        return eApiStatus::Waiting;
      }
      // The call goes on: upload has a settle of its own, which gives the final answer.
      upload(userId, request, callback);
      return eApiStatus::Waiting;
    });
  };
  askServer({.path = std::string(endpoint), .query = {{"GetVersionData", ""}}, .fresh = false, .timeout = 5}, checkVersion,
            this);
}
void ApiMgr::upload(const std::string& userId, const ServerRequest& request, const ApiCallback& callback) {
  auto take = [=](const HttpReply& reply) {
    settle(callback, [&] {
      needReply(reply);
      if (reply.body != "1") refuse();
      // Marked only once the server has said "1", and for the user whose save was sent, who may no
      // longer be the current one when the reply comes.
      preferences().set(followedKey, userId);
      preferences().flush();
      return eApiStatus::Successfully;
    });
  };
  askServer(request, take, this);
}
void ApiMgr::SaveGame(ApiCallback callback) {
  auto& data = player();
  // The local save comes first, because what is sent is its text, read back from the preferences:
  // with version 3 that is "Save-3". If it fails, nothing is sent.
  if (!data.Save()) {
    if (callback) toast("Notification/error");
    return tell(callback, eApiStatus::Failed);
  }
  SaveUserData(userId(), userName(), preferences().text("Save-" + std::to_string(data.VersionPrefs->Version)),
               platform().version, std::move(callback));
}

// An id is kept rather than a yes or no, so after a change of user this is false until the new
// one's copy is followed.
bool ApiMgr::IsFollowed() const { return isSignedIn() && preferences().text(followedKey) == userId(); }
void ApiMgr::Follow() { preferences().set(followedKey, userId()); }

// The copy of earlier versions lies beside the save.
void ApiMgr::firstFrame() {
  signal<SaveOnlineSignal>().add(this, [this] {
    if (!isSignedIn() || Tester::HasInstance()) return;  // what testers own is no progress
    auto send = [this] {
      // Set before SaveGame, so that the time is in place when Save runs.
      player().VersionPrefs->SyncGameDateTime = localNow().write();
      SaveGame();
    };
    if (IsFollowed()) return send();
    auto look = [this, send](const HttpReply& reply) {
      // Only "0", no such player, leads on. An existing copy or a failed request ends it without a
      // word, and the next signal asks again.
      if (!reply.ok() || reply.body != "0") return;
      Follow();  // the first one replaces none, and is the player's own also when nobody hears that it has arrived
      send();
    };
    askServer(questionForCopy(), look, this);
  });
  if (!isSignedIn() || !preferences().has(olderCopyKey) || !serverSettings().address.empty()) return;
  ServerRequest request{
      .path = std::string(endpoint),
      .form = {{"userID", userId()}, {"userName", userName()}, {"userData", preferences().text(olderCopyKey)}}};
  // The old copy is removed only after a good answer; until then it stays for a later start.
  if (!answerLocally(request).ok()) return;
  preferences().remove(olderCopyKey);
  Follow();
}

}  // namespace Game
