#pragma once
// The game's web server: the one place that knows its address and sends its requests.
//   askServer({.path = "Korvanth/GiftCode.php", .form = {{"CheckGiftCode", "0"}, {"Code", code}, {"UserID", userId()}}},
//             [this](const HttpReply& reply) { if (reply.ok()) take(reply.body); }, this);
// The address is a setting: data/server.json, or KORVANTH_SERVER in the environment. Without one the
// requests for the player's kept progress and for events are answered on this machine (local_keeper.h), and all others fail.
#include "engine/platform/http.h"
#include "game/prelude.h"

namespace engine {
class Component;
}

namespace Game {

struct ServerSettings {
  std::string address;      // "https://..."; plain http only for this machine
  std::string supportMail;  // where players find help
  std::string storePage, moreGamesPage, privacyPage, fanPage, groupPage;
};
ServerSettings& serverSettings();           // of this run
void openPage(const std::string& address);  // in the player's browser; says so when there is no address yet

struct ServerRequest {
  using Fields = std::vector<std::pair<std::string, std::string>>;
  std::string path;   // below the address
  Fields query;       // a name without a value stands alone
  Fields form;        // not empty: a POST
  bool fresh = true;  // no answer from a cache on the way
  float timeout = 10;
  bool isAwaited = false;  // also on the way out of the game
};
// Answers once, on a later frame; not when the owner is gone by then. The text of the reply comes without blanks around it,
// and an error status is an error, too.
void askServer(ServerRequest request, std::function<void(const HttpReply&)> done, Component* owner = nullptr);

}  // namespace Game
