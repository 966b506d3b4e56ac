/*
 * Reports the player's realm level and time to the server and shows the ranking that comes back.
 * Requests about the player are built by ofPlayer, and answers pass through readAnswer and then
 * tame, so the window gets parsed values within bounds. The window asks for the player's own rank
 * first and for the whole list only once that has worked. If either cannot be read, it shows a
 * toast and closes.
 */
#include "game/battle/realm/realm_ranking.h"
#include "engine/text/text.h"
#include "engine/tree/schedule.h"
#include "engine/ui/screens.h"
#include "game/battle/realm/realm_mode.h"
#include "game/save/game_data.h"
#include "game/save/records/valan_realm_prefs.h"
#include "game/services/sign_in.h"
#include "game/ui/loading_tournament.h"
#include "game/ui/toast_panel.h"
#include <charconv>

namespace Game {
REGISTER(ValanRealmRequestServer)

// ---- Answers.
static void tame(UserRankValan& user) {
  constexpr int most = 1'000'000'000;
  // Cut to 200 bytes before escaping; the other way round, the cut could split an escape sequence.
  user.userName = escapeRichText(user.userName.substr(0, 200));
  for (int* number : {&user.stage, &user.rank}) *number = std::clamp(*number, 0, most);
  // NaN fails both comparisons and so becomes 0, like negative and huge times. The rows show 0 as
  // a blank.
  user.time = user.time > 0 && user.time < float(most) ? user.time : 0;
}
std::optional<ListUserRankValan> readValanRanking(const std::string& body) {
  auto read = readAnswer<ListUserRankValan>(body);
  if (read)
    for (auto& user : read->listUserRankValan) tame(user);
  return read;
}
std::optional<UserRankValan> readValanRank(const std::string& body) {
  auto read = readAnswer<UserRankValan>(body);
  if (read) tame(*read);
  return read;
}

// ---- Questions.
static ServerRequest ofPlayer(std::string path) {
  auto& realm = *player().ValanRealmPrefs;
  char time[32];
  // to_chars writes no terminating zero, so the string is built from begin and end. The shortest
  // form of a float or double fits in 32 characters.
  auto end = std::to_chars(time, time + sizeof time, realm.time).ptr;  // with a point, whatever the country
  return {.path = std::move(path),
          .query = {{"userID", userId()}},
          .form = {{"userName", userName()}, {"stage", std::to_string(realm.level)}, {"time", std::string(time, end)}}};
}
void ValanRealmRequestServer::SendRankToServer() {
  // The reply is ignored and nothing is sent again: after a failure the server keeps the old
  // standing until a later send.
  if (isSignedIn()) askServer(ofPlayer("Korvanth/Valan/SendRankValan.php"), [](const HttpReply&) {});
}
void ValanRealmRequestServer::ask(ServerRequest request, Answer answer) {
  if (!isSignedIn())
    return void(afterReal(0, [answer] { answer(false, {}); }, this));  // the server knows nobody without an id
  ServerQuestions::ask(std::move(request), [answer = std::move(answer)](const HttpReply& reply) {
    // The body of a failed reply is dropped, so the text of an error page never reaches the
    // readers.
    answer(reply.ok(), reply.ok() ? reply.body : std::string());
  });
}
void ValanRealmRequestServer::GetRankAllPlayerFromServer(Answer answer) {
  ask({.path = "Korvanth/Valan/GetRankValan.php"}, std::move(answer));
}
void ValanRealmRequestServer::GetMyRankFromServer(Answer answer) {
  ask(ofPlayer("Korvanth/Valan/GetMyRankValan.php"), std::move(answer));
}

// ---- The window.
class UserRankValanItem : public Component {
 public:
  PROPS(UserRankValanItem, Component)
  PROP(Ref<Text>, _tmpRank);
  PROP(Ref<Text>, _tmpName);
  PROP(Ref<Text>, _tmpStage);
  PROP(Ref<Text>, _tmpTime);
  PROP(Ref<Image>, objRankImage);
  PROP(Ref<Node>, objRankText);
  void show(const UserRankValan& user, bool isMyRank) {
    // Ranks 1 to 3 in the list get a picture, rank 2 for example "sign/medal_2". The player's own
    // row shows the number even then.
    bool hasMedal = !isMyRank && user.rank >= 1 && user.rank <= 3;
    objRankImage->node().setActive(hasMedal);
    objRankText->setActive(!hasMedal);
    if (hasMedal) objRankImage->sprite = Sprite::find("sign/medal_" + std::to_string(user.rank));
    _tmpRank->set(user.rank > 0 ? std::to_string(user.rank) : "-");
    _tmpName->set(user.userName);
    _tmpStage->set(std::to_string(user.stage));
    _tmpTime->set(user.time > 0 ? realmTime(user.time) : "");
  }
};
REGISTER(UserRankValanItem)

class PopupValanRealmRanking : public Popup<> {
 public:
  PROPS(PopupValanRealmRanking, ScreenController)
  PROP(Ref<Node>, _rankParent);
  PROP(Ref<Node>, objBG);
  PROP(Ref<Node>, content);
  PROP(Ref<Node>, nobody);
  PROP(std::vector<Ref<UserRankValanItem>>, rankItems);
  PROP(Ref<UserRankValanItem>, _myRankItem);
  PROP(Ref<ValanRealmRequestServer>, ValanRealmRequestServer);
  PROP(Ref<LoadingTournament>, loadingTournament);
  void shown() override {
    loadingTournament->Show();
    // Hidden until show has filled the rows, so that those of an earlier opening are not seen
    // meanwhile.
    objBG->setActive(false);
    _rankParent->need<ScrollView>().scrollTo({});
    ValanRealmRequestServer->GetMyRankFromServer([this](bool isAnswered, const std::string& body) {
      auto mine = readValanRank(body);
      // An answer of "null" is no failure: the player gets a row with the current level, and the
      // untouched defaults make the rank "-" and the time blank.
      if (isAnswered && body == "null")
        mine = UserRankValan{userId(), escapeRichText(userName()), player().ValanRealmPrefs->level};
      if (!mine) return connectFailed();
      _myRankItem->show(*mine, true);
      ValanRealmRequestServer->GetRankAllPlayerFromServer([this](bool, const std::string& all) {
        if (auto ranking = readValanRanking(all)) show(ranking->listUserRankValan);
        else connectFailed();
      });
    });
  }

 private:
  void show(const std::vector<UserRankValan>& users) {
    nobody->setActive(users.empty());
    // The number of rows is fixed by the window: with 10 rows and 3 users the last 7 are hidden,
    // and users beyond the last row are left out.
    for (std::size_t i = 0; i < rankItems.size(); i++) {
      rankItems[i]->node().setActive(i < users.size());
      if (i < users.size()) rankItems[i]->show(users[i], false);
    }
    loadingTournament->Hide();
    objBG->setActive(true);
  }
  void connectFailed() {
    toast("Toast/connect_fail");
    loadingTournament->Hide();
    close();
  }
};
REGISTER(PopupValanRealmRanking)

}  // namespace Game
