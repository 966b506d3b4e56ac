/*
 * Asks the server about the maze's ranking and season, and turns its replies into values the
 * screens can use. A question goes out through ask, or directly through askServer when its answer
 * must outlive the screen; tell then reduces the reply to a yes or no with a body. The caller
 * hands that body to one of the read functions, which return nothing when it cannot be read and
 * otherwise bring names and numbers within bounds. Sending the player's own result is separate:
 * its reply is ignored.
 */
#include "game/tournament/request_server.h"
#include "engine/text/text.h"
#include "game/save/game_data.h"
#include "game/save/user_data.h"

namespace Game {
REGISTER(RequestServer)

// ---- Answers.
static void tame(UserTournament& user) {
  constexpr int most = 1'000'000'000;
  // Cut first and escaped afterwards, so the cut cannot split an escape. Escaping keeps markup in
  // a player's name from acting in the text fields.
  user.UserName = escapeRichText(user.UserName.substr(0, 200));
  // The upper bound leaves room for sums such as Floor + 1 without overflow, and the lower one
  // keeps times and ranks from being negative.
  for (int* number : {&user.Rank, &user.Floor, &user.Level, &user.time}) *number = std::clamp(*number, 0, most);
}
std::optional<TournamentRanking_FromServer> readRanking(const std::string& body) {
  auto read = readAnswer<TournamentRanking_FromServer>(body);
  if (!read) return {};
  if (read->lstUserTournament.size() > 100) read->lstUserTournament.resize(100);
  for (auto& user : read->lstUserTournament) tame(user);
  return read;
}
std::optional<UserTournament> readRank(const std::string& body) {
  auto read = readAnswer<UserTournament>(body);
  if (read) tame(*read);
  return read;
}
std::optional<int> readSeasonEnd(const std::string& body) {
  auto parts = split(body, '|');
  DateTime end, now;
  if (parts.size() != 2 || !DateTime::read(parts[0], end) || !DateTime::read(parts[1], now)) return {};
  // Clamped while still a floating-point number, since converting one too large for an int is
  // undefined. An end 90 seconds ahead gives 90, one already past gives 0.
  return int(std::clamp(now.secondsUntil(end), 0., 1e9));
}

// ---- Questions.
void RequestServer::SendRankToServer(int seconds) {
  auto& who = player().userDataPrefs;
  if (!isEnabled() || !who) return;
  askServer({.path = "Korvanth/V2/SendRankTournamentV2.php",
             .form = {{"UserID", who->userID},
                      {"UserName", who->userName},
                      {"TournamentInfo", toJson(player().tournamentPrefs->tournamentInfo)},
                      {"time", std::to_string(seconds)}}},
            [](const HttpReply&) {});
}
static void tell(const RequestServer::Answer& answer, const HttpReply& reply) {
  // A refusal arrives as a successful reply, so it is told apart by its body. It is passed on as
  // not answered but with the body kept, while a failed connection gives an empty body; callers
  // tell the two apart by that.
  bool isRefused = reply.ok() && reply.body == RequestServer::refusal;
  answer(reply.ok() && !isRefused, reply.ok() ? reply.body : std::string());
}
void RequestServer::ask(ServerRequest request, Answer answer) {
  ServerQuestions::ask(std::move(request), [answer = std::move(answer)](const HttpReply& reply) { tell(answer, reply); });
}
static ServerRequest::Fields whoAsks(bool withName) {
  // Without loaded player data the fields are sent with their default values.
  UserDataPrefs who;
  if (player().userDataPrefs) who = *player().userDataPrefs;
  if (!withName) return {{"UserID", who.userID}};
  return {{"UserID", who.userID}, {"UserName", who.userName}};
}
void RequestServer::GetRankAllPlayerFromServer(Answer answer) {
  ask({.path = "Korvanth/V2/GetRankTournamentV2.php"}, std::move(answer));
}
void RequestServer::GetMyRankFromServer(Answer answer) {
  ask({.path = "Korvanth/V2/GetMyRankTournamentV2.php", .form = whoAsks(true)}, std::move(answer));
}
void RequestServer::GetTimeEndSeasonFromServer(Answer answer) {
  ask({.path = "Korvanth/GetReward.php", .query = {{"GetTimeEndSeason", ""}}}, std::move(answer));
}
void RequestServer::ReceiveRewardFromServer(Answer answer) {
  auto who = whoAsks(false);
  askServer({.path = "Korvanth/GetReward.php", .query = {{"ReceiveReward", who[0].second}}, .form = who},
            [answer = std::move(answer)](const HttpReply& reply) { tell(answer, reply); });
}

}  // namespace Game
