/*
 * Builds and sends the game's web requests. The address comes from the settings of this run, and
 * askServer checks it before each request. Without an address the request is answered on this
 * machine, and an address that fails the check gets an error as its reply. Otherwise query, form
 * and headers are put together and handed to sendHttp.
 */
#include "game/services/web_server.h"
#include "engine/platform/http.h"
#include "engine/platform/platform.h"
#include "engine/tree/runtime.h"
#include "engine/tree/schedule.h"
#include "game/services/local_keeper.h"
#include "game/services/sign_in.h"
#include "game/ui/toast_panel.h"
#include <cstdlib>

namespace Game {

namespace {
struct CurrentServer : ServerSettings {
  // The environment is read last, so it wins over the file. A file that cannot be parsed is
  // contained and does not stop the start.
  CurrentServer() {
    std::string text;
    if (readFile(dataPath("server.json"), text))
      contained("server.json", [&] { fromJson(text, static_cast<ServerSettings&>(*this)); });
    if (const char* named = std::getenv("KORVANTH_SERVER")) address = named;
  }
};

// The player's id and secret go along, so they must not be read on the way.
bool isSafeAddress(std::string_view address) {
  if (address.starts_with("https://")) return true;
  for (std::string_view own : {"http://127.0.0.1", "http://localhost", "http://[::1]"})
    if (address.starts_with(own) &&
        (address.size() == own.size() || address[own.size()] == ':' || address[own.size()] == '/'))
      return address.find('@') == address.npos;
  return false;
}
}  // namespace

ServerSettings& serverSettings() { return Runtime::current().state<CurrentServer>(); }

void openPage(const std::string& address) {
  if (address.empty()) toast("Notification/coming_soon");
  else platform().openAddress(address);
}

void askServer(ServerRequest request, std::function<void(const HttpReply&)> done, Component* owner) {
  std::string url = serverSettings().address;
  if (!isSafeAddress(url)) {
    // Scheduled rather than called at once, so that done does not run inside askServer.
    schedule(
        {.realTime = true},
        [=] {
          done(url.empty() ? answerLocally(request)
                           : HttpReply{.error = "The address of the server must begin with https://"});
        },
        owner);
    return;
  }
  if (!url.ends_with('/')) url += '/';
  url += request.path;
  char joint = '?';
  for (auto& [name, value] : request.query) {
    // The first field is joined with '?', each later one with '&'.
    url += std::exchange(joint, '&') + urlEncode(name);
    if (!value.empty()) url += "=" + urlEncode(value);
  }
  HttpRequest sent{.url = url, .form = std::move(request.form), .timeout = request.timeout, .isAwaited = request.isAwaited};
  if (request.fresh) sent.headers = {"Cache-Control: max-age=0, no-cache, no-store", "Pragma: no-cache"};
  if (isSignedIn()) sent.headers.push_back("Authorization: Bearer " + userSecret());  // never goes on to another host
  sendHttp(
      std::move(sent),
      [done](HttpReply reply) {
        reply.body = trim(reply.body);
        if (!reply.ok() && reply.error.empty()) reply.error = "The server has answered " + std::to_string(reply.status);
        done(reply);
      },
      owner);
}

}  // namespace Game
