#include "game/tools/test_requests.h"
#include "engine/input.h"
#include "engine/services.h"

namespace Game {
REGISTER(TestServerRequest)
REGISTER(TestCompression)

void TestServerRequest::frame() {
  if (!input().keyDown(Key::Space)) return;
  std::string user = std::to_string(random().range(0, 100)), info = "Info" + std::to_string(random().range(0, 1000));
  sendHttp(
      {.url = address + "SendRankTournamentV2.php", .form = {{"UserID", user}, {"TournamentInfo", info}}},
      [](const HttpReply& reply) { logInfo(reply.ok() ? "Send Success" : "Send Error"); }, this);
}
void TestServerRequest::fetch(const std::string& url) {
  sendHttp(
      {.url = url},
      [this](const HttpReply& reply) {
        if (!reply.ok()) return logInfo("Error");
        logInfo(reply.body);
        get = reply.body;
      },
      this);
}

}  // namespace Game
