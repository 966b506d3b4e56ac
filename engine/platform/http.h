#pragma once
// The web. Requests answer inside the frame loop; an owner that is gone gets no answer. Only http and https are spoken;
// certificates are checked, and a redirection never leaves https.
#include "engine/basics/base.h"

namespace engine {

struct HttpReply {
  long status = 0;
  std::string body, error;  // error: the connection failed or took too long
  bool ok() const { return error.empty() && status >= 200 && status < 400; }
};
struct HttpRequest {
  std::string url;
  std::vector<std::pair<std::string, std::string>> form;  // not empty: a POST, fields in this order, encoded here
  std::vector<std::string> headers;
  float timeout = 10;
  bool isAwaited = false;  // also on the way out: what it asks for is done there already, and must not be lost
};
void sendHttp(HttpRequest request, std::function<void(const HttpReply&)> done, class Object* owner = nullptr);
std::string urlEncode(std::string_view text);
void pollHttp();                  // the loop calls it
void carryHttp();                 // and this one while the game is paused: what arrives then is told when the player is back
void finishHttp(double seconds);  // on the way out, for so long at most

}  // namespace engine
