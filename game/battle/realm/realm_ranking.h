#pragma once
// Who is deepest in the realm. The server knows it; here nothing of it is kept.
#include "game/services/server_questions.h"

namespace Game {

struct UserRankValan {
  std::string userID, userName;
  int stage = 0;   // the level that waits for him
  float time = 0;  // seconds of the battle before
  int rank = 0;
};
struct ListUserRankValan {
  std::vector<UserRankValan> listUserRankValan;  // the best first
};
// What an answer holds, made harmless; none when it is garbled.
std::optional<ListUserRankValan> readValanRanking(const std::string& body);
std::optional<UserRankValan> readValanRank(const std::string& body);

class ValanRealmRequestServer : public ServerQuestions {
 public:
  PROPS(ValanRealmRequestServer, ServerQuestions)
  using Answer = std::function<void(bool isAnswered, const std::string& body)>;
  static void SendRankToServer();  // of who is signed in
  void GetRankAllPlayerFromServer(Answer answer);
  void GetMyRankFromServer(Answer answer);

 private:
  void ask(ServerRequest request, Answer answer);
};

}  // namespace Game
