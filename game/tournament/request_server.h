#pragma once
// The ranking of the maze. Screens that ask the server hold one of these:
//   requestServer->GetMyRankFromServer([this](bool isAnswered, const std::string& body) { ... });
// One question at a time: a later one takes the place of the one before, and a screen that has closed hears nothing more.
// Whatever an answer holds, `readAnswer` makes it harmless, or says that it is none.
#include "game/save/records/tournament_prefs.h"
#include "game/services/server_questions.h"

namespace Game {

struct SeasonReward {
  int rewardID = 0;  // 1: it waits to be claimed
  int rankID = 0;    // the place in the season that ended
};
struct UserTournament {
  std::string UserID, UserName;
  TournamentInfo tournamentInfo;
  int Rank = 0;
  SeasonReward Reward;
  int Floor = 0, Level = 0;
  int time = 0;  // seconds of the last fight
};
struct TournamentRanking_FromServer {
  std::vector<UserTournament> lstUserTournament;  // the best first
};
std::optional<TournamentRanking_FromServer> readRanking(const std::string& body);
std::optional<UserTournament> readRank(const std::string& body);
std::optional<int> readSeasonEnd(const std::string& body);  // "end|now": seconds between them, at least 0

class RequestServer : public ServerQuestions {
 public:
  PROPS(RequestServer, ServerQuestions)
  static constexpr std::string_view refusal = "-1";  // an answer that is none: the server does not know the player
  using Answer = std::function<void(bool isAnswered, const std::string& body)>;
  void SendRankToServer(int seconds);
  void GetRankAllPlayerFromServer(Answer answer);
  void GetMyRankFromServer(Answer answer);
  void GetTimeEndSeasonFromServer(Answer answer);
  // Marks the season's reward as taken. It is owed from then on: the answer comes even when the screen has closed.
  static void ReceiveRewardFromServer(Answer answer);

 private:
  void ask(ServerRequest request, Answer answer);
};

}  // namespace Game
