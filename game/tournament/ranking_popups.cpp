// Who has climbed highest, and what the season pays for it. Nothing of it is kept here: each opening asks the server.
#include "engine/platform/preferences.h"
#include "engine/text/translate.h"
#include "game/save/game_data.h"
#include "game/save/rewards.h"
#include "game/save/user_data.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_tournament_shop.h"
#include "game/tournament/controller.h"
#include "game/tournament/countdown.h"
#include "game/ui/loading_tournament.h"
#include "game/ui/routes.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/reward_popups.h"

namespace Game {

REGISTER(LoadingTournament)

class RankingScreen : public Popup<> {
 public:
  PROPS(RankingScreen, ScreenController)
  PROP(Ref<RequestServer>, requestServer);
  PROP(Ref<Node>, objBG);
  PROP(Ref<LoadingTournament>, loading);

 protected:
  // Every question on these screens goes through the same steps: wait hides the content behind the
  // loading sign, then either arrived uncovers it or failed closes the screen. A path that calls
  // neither would leave the loading sign up.
  void wait() {
    loading->Show();
    objBG->setActive(false);
  }
  void arrived() {
    loading->Hide();
    objBG->setActive(true);
  }
  void failed(const std::string& body) {
    // The body is the refusal text only when the server has turned the player down. A lost
    // connection comes with an empty body, and an answer that could not be read falls under the
    // connection message as well.
    toast(body == RequestServer::refusal ? "Tournament/no_rank" : "Toast/connect_fail");
    loading->Hide();
    close();
  }
};

// ---- The ranking.
enum class TournamentRankType : std::int32_t { topRank, normal, myRank };
class ItemTournamentRank : public Component {
 public:
  PROPS(ItemTournamentRank, Component)
  PROP(TournamentRankType, tournamentRankType) = TournamentRankType::normal;
  PROP(Maybe<Ref<Text>>, txtRank);
  PROP(Ref<Text>, txtName);
  PROP(Ref<Text>, txtFloor);
  PROP(Ref<Text>, txtTime);
  void Init(const UserTournament& user) {
    // Rows for the top places print no number, and txtRank may be left unset in the layout, so it
    // is tested before use.
    if (tournamentRankType != TournamentRankType::topRank && txtRank) txtRank->set(std::to_string(user.Rank));
    txtName->set(user.UserName);
    // Floor counts from 0 but Level is shown as it comes: Floor 2, Level 5 reads "3 - 5" after the
    // floor's word.
    txtFloor->set(translate("Tournament/floor_name") + " " + std::to_string(user.Floor + 1) + " - " +
                  std::to_string(user.Level));
    char time[32];
    // Each part stays between 0 and 59, because readRanking and readRank have already kept the
    // time from being negative. 125 seconds give "02m:05s".
    std::snprintf(time, sizeof time, "%02dm:%02ds", user.time / 60 % 60, user.time % 60);
    txtTime->set(time);
  }
};
REGISTER(ItemTournamentRank)

class PopupTournamentRanking : public RankingScreen {
 public:
  PROPS(PopupTournamentRanking, RankingScreen)
  PROP(std::vector<Ref<ItemTournamentRank>>, itemTournamentRanks_Top);
  PROP(Ref<ItemTournamentRank>, itemTournamentRank_MyRank);
  PROP(Ref<Node>, nobody);
  void shown() override {
    wait();
    // The second question is asked from inside the answer to the first, because the server object
    // holds one question at a time and a second one sent alongside would replace it. Nothing is
    // uncovered until both answers can be read.
    requestServer->GetRankAllPlayerFromServer([this](bool isAnswered, const std::string& body) {
      auto all = isAnswered ? readRanking(body) : std::nullopt;
      if (!all) return failed(body);
      requestServer->GetMyRankFromServer([this, all](bool isKnown, const std::string& own) {
        auto mine = isKnown ? readRank(own) : std::nullopt;
        if (!mine) return failed(own);
        arrived();
        nobody->setActive(all->lstUserTournament.empty());
        itemTournamentRank_MyRank->Init(*mine);
        // The rows are fixed in the layout. With 3 players and 10 rows, rows 0 to 2 are filled and
        // the other 7 hidden; players beyond the last row are not shown.
        for (std::size_t i = 0; i < itemTournamentRanks_Top.size(); i++) {
          auto& row = *itemTournamentRanks_Top[i];
          row.node().setActive(i < all->lstUserTournament.size());
          if (i < all->lstUserTournament.size()) row.Init(all->lstUserTournament[i]);
        }
      });
    });
  }
};
REGISTER(PopupTournamentRanking)

// ---- The season's rewards.
static void showRewards(const UserReward_Model& group, const std::vector<Ref<UICurrencyItem>>& cells) {
  // Cells come from the layout and rewards from the table, so their counts may differ: 2 rewards
  // in 4 cells fill the first two and hide the rest. Rewards beyond the last cell would not be
  // shown.
  for (std::size_t i = 0; i < cells.size(); i++) {
    cells[i]->node().setActive(i < group.rankRewards.size());
    if (i < group.rankRewards.size()) cells[i]->SetData({group.rankRewards[i].rewardID, group.rankRewards[i].rewardNumber});
  }
}
class ItemTournamentReward : public Component {  // of a group of ranks
 public:
  PROPS(ItemTournamentReward, Component)
  PROP(int, rankID) = 0;
  PROP(Ref<Image>, rankImage);
  PROP(Ref<Text>, rankText);
  PROP(Ref<Node>, highlight);
  PROP(std::vector<Ref<UICurrencyItem>>, lstItemReward);
  // The argument is the id of the player's group, not the player's rank; it is compared with
  // rankID to light up one row.
  void Init(int mine) {
    auto& group = tables().DB_RankReward->GetModel(rankID);
    auto& cups = maze().sprRankTournaments;
    // The first groups have a cup picture, as many as there are sprites. Later groups show their
    // translated name in its place, so a row has either picture or text.
    bool hasCup = rankID < int(cups.size());
    highlight->setActive(rankID == mine);
    rankImage->node().setActive(hasCup);
    if (hasCup) rankImage->sprite = cups[std::size_t(rankID)];
    rankText->set(hasCup ? "" : translate(group.rankName));
    showRewards(group, lstItemReward);
  }
};
REGISTER(ItemTournamentReward)

class PopupTournamentReward : public RankingScreen {
 public:
  PROPS(PopupTournamentReward, RankingScreen)
  PROP(std::vector<Ref<UICurrencyItem>>, lstMyReward);
  PROP(std::vector<Ref<ItemTournamentReward>>, itemTournamentRewards);
  PROP(Ref<Text>, placeText);
  PROP(Ref<Text>, groupText);
  PROP(Ref<Text>, seasonNote);
  PROP(Ref<Image>, cup);
  PROP(Ref<TournamentCoolDownTime>, tournamentCoolDownTime);
  // Claims the last season's reward. A note with the rank is stored before the server is asked and
  // goes away only when the outcome is known, so a lost answer can still be settled by
  // settleUnheardClaim the next time the screen asks.
  ACTION(claim) {
    // With nothing waiting, or with an earlier claim still unsettled, a press only asks the server
    // again. Claiming over an old note would overwrite the rank it holds.
    if (myRank_.Reward.rewardID != 1 || preferences().has(unheardClaim())) return askAgain();
    int rank = myRank_.Reward.rankID;
    // Cleared before the question goes out, so a second press ends in askAgain and sends no second
    // claim.
    myRank_.Reward.rewardID = 0;  // once
    preferences().set(unheardClaim(), rank);
    player().Save();
    // Tells settleUnheardClaim that the note belongs to a claim still under way. Without it,
    // reopening the screen meanwhile could pay the same reward twice.
    maze().isClaimingReward = true;
    loading->Show();
    // The answer may come after the screen has closed, so rank and key are captured by value and
    // pay is static. Only the part after the test of self touches the screen.
    RequestServer::ReceiveRewardFromServer(
        [self = Ref<PopupTournamentReward>(this), rank, key = unheardClaim()](bool isPaid, const std::string& body) {
          maze().isClaimingReward = false;
          // Three outcomes: paid hands out the prizes and drops the note, a refusal drops the note
          // without paying, and a failed connection keeps the note because the server may have
          // marked the reward as taken.
          if (isPaid) pay(rank, key);
          else if (body == RequestServer::refusal) preferences().remove(key);
          if (!self || !self->isVisible()) return;
          self->loading->Hide();
          // After a failed connection the note still exists, so the next press leads to askAgain,
          // which settles it first. After a refusal the note is gone and the next press sends a
          // new claim.
          self->myRank_.Reward.rewardID = isPaid ? 0 : 1;  // the button is there to try again
          if (isPaid) self->showMine();
        });
  }
  void shown() override { askAgain(); }

 private:
  void showMine() {  // what waits from the last season, else what this one will bring
    bool waits = myRank_.Reward.rewardID == 1;
    // rankID is the place in the season that ended, Rank the place in the running one. The reward
    // cells follow whichever was chosen here.
    int rank = waits ? myRank_.Reward.rankID : myRank_.Rank;
    tournamentCoolDownTime->Init(myRank_.Reward);
    seasonNote->set(waits ? translate("Tournament/season_last", {{"0", std::to_string(rank)}})
                          : translate("Tournament/season_note"));
    showRewards(groupOf(rank), lstMyReward);
  }
  static const UserReward_Model& groupOf(int rank) { return tables().DB_RankReward->groupOfRank(rank); }
  // Holds the rank of a claim from its question to its answer. The server pays once: when the answer gets lost, only this
  // tells that the reward is owed.
  static std::string unheardClaim() { return "SeasonClaim-" + player().userDataPrefs->userID; }
  // Compares the stored note with what the server says now. If the note holds 7 and the server
  // still offers a reward for place 7, the claim did not get through: the note goes and the button
  // can be used again. Otherwise the server has already marked it as taken, and place 7 is paid
  // here.
  static void settleUnheardClaim(const SeasonReward& now) {
    if (maze().isClaimingReward || !preferences().has(unheardClaim())) return;
    int rank = preferences().integer(unheardClaim());
    if (now.rewardID == 1 && now.rankID == rank) preferences().remove(unheardClaim());  // the claim has never arrived
    else pay(rank, unheardClaim());
  }
  // Works without the screen, from the rank and the note's key alone, since both a late answer and
  // settleUnheardClaim call it.
  static void pay(int rank, const std::string& claim) {
    std::vector<RewardLine> prizes;
    for (auto& prize : groupOf(rank).rankRewards) {
      prizes.push_back(reward(prize.rewardID, prize.rewardNumber));
      if (prize.rewardID == EnumCurrency::Gem)
        FirebaseHandler::Instance()->GemSource(LocationKey::Primitive_Maze, "Reward", prize.rewardNumber);
    }
    preferences().remove(claim);
    // The reward popup is used only in the home scene; in other scenes the prizes are credited
    // directly, without a window.
    if (currentScene() == inHome) signal<RewardPopupSignal>().dispatch({prizes});
    else CreditRewards(prizes);  // the player is in a fight by now
    player().Save();
  }
  void askAgain() {
    tournamentCoolDownTime->Hide();
    wait();
    requestServer->GetMyRankFromServer([this](bool isAnswered, const std::string& body) {
      auto mine = isAnswered ? readRank(body) : std::nullopt;
      if (!mine) return failed(body);
      myRank_ = *mine;
      arrived();
      // Settled only once a readable answer is there, because the decision rests on what the
      // server says about the reward now.
      settleUnheardClaim(myRank_.Reward);
      showMine();
      // The cup, the place and the highlighted row follow the current rank, even while showMine
      // tells of the last season's reward.
      auto& group = groupOf(myRank_.Rank);
      auto& cups = maze().sprRankTournaments;
      cup->sprite = group.id < int(cups.size()) ? cups[std::size_t(group.id)] : Sprite::find("sign/trophy");
      placeText->set(std::to_string(myRank_.Rank));
      groupText->set(translate(group.rankName));
      for (auto& row : itemTournamentRewards) row->Init(group.id);
    });
  }
  UserTournament myRank_;
};
REGISTER(PopupTournamentReward)

}  // namespace Game
