/*
 * Answers server requests from the profile's own folder. The calendar is asked first, then the
 * path must be the API's endpoint, and the first query key names the question. The players' copies
 * stay in memory for the run, and each store writes them all to the file.
 */
#include "game/services/local_keeper.h"
#include "engine/basics/files.h"
#include "engine/platform/platform.h"
#include "engine/tree/runtime.h"
#include "game/services/api_mgr.h"
#include "game/services/event_calendar.h"
#include <cstdio>

namespace Game {

namespace {

struct LocalKeeper {
  OrderedMap<std::string, User> users;  // by their ids
  std::string file;                     // empty: nothing outlives the run

  LocalKeeper() {
    if (auto& profile = Runtime::current().options.profile; !profile.empty()) file = profile + "/backup.json";
    if (file.empty() || read(file)) return;
    // Moved aside first, or the next store would replace the unreadable file. A missing file comes
    // here too; the rename then just fails.
    std::rename(file.c_str(), (file + ".broken").c_str());  // for repair
    read(file + ".old");
  }
  // Parses into a map of its own, so a garbled file leaves users untouched.
  bool read(const std::string& from) {
    std::string text;
    decltype(users) found;
    if (!readFile(from, text) || !contained(from, [&] { fromJson(text, found); })) return false;
    users = std::move(found);
    return true;
  }
  // "0" is the answer for an unknown player.
  std::string fetch(const std::string& id) const {
    auto* user = users.find(id);
    return user ? toJson(*user) : "0";
  }
  bool store(User user) {
    // Works on a copy: if the write fails, memory still agrees with the file.
    auto all = users;
    user.id = "1";
    all[user.userID] = user;
    if (!file.empty() && !replaceFile(file, toJson(all))) return false;
    users = std::move(all);
    return true;
  }
};

std::string valueOf(const ServerRequest::Fields& fields, std::string_view name) {
  for (auto& [key, value] : fields)
    if (key == name) return value;
  // A missing field and an empty one look alike to the caller.
  return {};
}

}  // namespace

HttpReply answerLocally(const ServerRequest& request) {
  if (auto event = answerByCalendar(request.path); !event.empty()) return {.status = 200, .body = event};
  if (request.path != ApiMgr::endpoint) return {.error = "There is no connection to the server"};
  auto& keeper = Runtime::current().state<LocalKeeper>();
  std::string asked = request.query.empty() ? "" : request.query[0].first;
  if (asked == "GetUserData") return {.status = 200, .body = keeper.fetch(valueOf(request.query, "userID"))};
  if (asked == "GetVersionData")
    return {.status = 200, .body = toJson(UserVersion{.AndroidVersion = platform().version, .isOpen = true})};
  // Whatever is neither question above counts as a request to store.
  bool isStored = keeper.store({.userID = valueOf(request.form, "userID"),
                                .userName = valueOf(request.form, "userName"),
                                .userData = valueOf(request.form, "userData"),
                                .version = valueOf(request.form, "version")});
  if (!isStored) return {.status = 500, .error = "The copy could not be written to " + keeper.file};
  return {.status = 200, .body = "1"};
}

}  // namespace Game
