/*
 * Sends invented or given records to a server by HTTP and logs what comes back. Replies arrive
 * later, in callbacks, so a caller sees no result when the call returns.
 */
#include "game/tools/test_requests.h"
#include "engine/globals/random.h"
#include "engine/platform/http.h"
#include "engine/platform/input.h"

namespace Game {
REGISTER(TestServerRequest)
REGISTER(NewBehaviourScript)
REGISTER(TestCompression)

void TestServerRequest::frame() {
  if (!input().keyDown(Key::Space)) return;
  std::string user = std::to_string(random().range(0, 100)), info = "Info" + std::to_string(random().range(0, 1000));
  sendHttp(
      {.url = address + "SendRankTournamentV2.php", .form = {{"UserID", user}, {"TournamentInfo", info}}},
      [](const HttpReply& reply) { logInfo(reply.ok() ? "Send Success" : "Send Error"); }, this);
}
// Keeps the ranking only if the reply succeeded and its body could be read. Otherwise get still
// holds the one before.
void TestServerRequest::fetch(const std::string& url) {
  sendHttp(
      {.url = url},
      [this](const HttpReply& reply) {
        if (!reply.ok()) return logInfo("Error");
        logInfo(reply.body);
        if (auto ranking = readRanking(reply.body)) get = std::move(*ranking);
      },
      this);
}

// Posts the record as a form, with the fields under the names given here. The reply is logged
// whole, and a successful one that is no number gets a second line; the number itself isn't used.
void NewBehaviourScript::send(const Record& r) {
  sendHttp(
      {.url = address + "PVPMode.php",
       .form = {{"InsertNewUserMode1", ""},
                {"userID", r.userID},
                {"userName", r.userName},
                {"country", r.country},
                {"timeZone", r.timeZone},
                {"itemData", r.itemData},
                {"runeData", r.runeData},
                {"skillData", r.skillData},
                {"pvpData", r.pvpData},
                {"flag", r.flag}}},
      [](const HttpReply& reply) {
        int answer = 0;
        logInfo(reply.ok() ? reply.body : reply.error);
        if (reply.ok() && !readNumber(reply.body, answer)) logInfo("It is no number.");
      },
      this);
}

}  // namespace Game
