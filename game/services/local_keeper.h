#pragma once
// Stands in for the server where there is none: keeps each player's copy in backup.json of the profile's folder, knows the
// calendar of events, and answers the requests for both in the server's own words.
#include "game/services/web_server.h"

namespace Game {

HttpReply answerLocally(const ServerRequest& request);

}  // namespace Game
