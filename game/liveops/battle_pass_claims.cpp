/*
 * Settles quest claims, level rewards and the purchase of levels against the saved battle pass.
 * Each operation finds its table row and checks the saved state first, and returns false without a
 * change if something does not fit. Where experience grows, UnlockRewardBattlePass() has to follow
 * before the badges are lit, so that they take the newly reached levels into account.
 */
#include "game/liveops/battle_pass_claims.h"
#include "game/core/global.h"
#include "game/progression/battle_pass_controller.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/ui/claim_button.h"
#include "game/wallet/reward_popups.h"

namespace Game {

static PrefsV1::BattlePassPrefs& pass() { return *player().BattlePassPrefs; }

// ---- Quests.
template <class F> static auto withPassQuests(PassQuests which, F&& use) {
  // Pairs each saved list with its own table, so an id is not looked up in the wrong one. The
  // callable takes the list as auto& because it is compiled for both, and it must return the same
  // type for each.
  return which == PassQuests::Daily ? use(pass().DailyQuestPrefses, *tables().DB_Battle_Pass_Daily_Quest)
                                    : use(pass().WeeklyQuestPrefses, *tables().DB_Battle_Pass_Weekly_Quest);
}
// Locked quests still appear in the list, but claimPassQuest() refuses them until Purchased is 1.
static bool isLockedQuest(const DB_Battle_Pass_Quest_Model& row) { return row.IsLocked && pass().Purchased != 1; }

// Value and status are copied, so the result has to be fetched again after a claim. A saved quest
// without a table row is left out.
std::vector<PassQuest> passQuests(PassQuests which) {
  std::vector<PassQuest> quests;
  withPassQuests(which, [&](auto& list, const BattlePassQuests& rows) {
    for (auto& quest : list)
      if (auto* row = rows.GetModel(quest.Id)) quests.push_back({row, quest.Value, quest.Status, isLockedQuest(*row)});
  });
  // Quests with the same claim order are sorted by the id of their row.
  std::stable_sort(quests.begin(), quests.end(), [](auto& a, auto& b) {
    return std::pair(claimOrder(a.status), a.row->Id) < std::pair(claimOrder(b.status), b.row->Id);
  });
  return quests;
}
bool claimPassQuest(PassQuests which, int id) {
  bool isClaimed = withPassQuests(which, [&](auto& list, const BattlePassQuests& rows) {
    auto* row = rows.GetModel(id);
    // The element type is derived from the list, since daily and weekly quests need not share one.
    auto* quest = findBy(list, &std::remove_cvref_t<decltype(list[0])>::Id, id);
    if (!row || !quest || quest->Status != Claimable || isLockedQuest(*row)) return false;
    quest->Status = Claimed;
    pass().Exp += row->ExpReward;
    return true;
  });
  if (!isClaimed) return false;
  player().UnlockRewardBattlePass();
  player().SaveSoon();
  lightPassBadges();
  return true;
}

// ---- Rewards.
static auto* rewardOf(int level) { return findBy(pass().RewardPrefses, &PrefsV1::BattlePassRewardPrefs::Id, level); }

// Empty when the level has no saved entry. The lock concerns the premium track only.
std::optional<PassRewardState> passRewardState(PassTrack track, int level) {
  auto* entry = rewardOf(level);
  if (!entry) return {};
  if (track == PassTrack::Normal) return PassRewardState{false, entry->NormalStatus};
  return PassRewardState{pass().Locked != 0, entry->PremiumStatus};
}
bool claimPassReward(PassTrack track, int level) {
  auto state = passRewardState(track, level);
  auto* row = tables().DB_Battle_Pass->GetModel(level);
  if (!row || !state || state->isLocked || state->status != Claimable) return false;
  // A state exists only if rewardOf() found an entry, so its result can be used here without
  // another check.
  bool isNormal = track == PassTrack::Normal;
  (isNormal ? rewardOf(level)->NormalStatus : rewardOf(level)->PremiumStatus) = Claimed;
  auto& lines = isNormal ? row->NormalRewards : row->PremiumRewards;
  // A single normal reward gets the small popup. Premium rewards use the list, even for one line.
  if (isNormal && lines.size() == 1) signal<RewardX1PopupSignal>().dispatch(lines[0]);
  else signal<RewardPopupSignal>().dispatch(lines);
  lightPassBadges();
  std::string product = (isNormal ? "Normal " : "Premium ") + std::to_string(level);
  FirebaseHandler::Instance()->RewardSource(LocationKey::Battle_Pass, product, lines);
  return true;
}

// ---- Levels for gems.
bool buyPassLevels(int levels, int price) {
  auto* now = BattlePassController::Instance().GetBattlePassModel();
  // The last level itself can still be bought: with a maximum of 50, a player at 48 may take 2
  // levels but not 3.
  if (!now || levels < 1 || now->Level + levels > Global::MaxLevelBattlePass) return false;
  auto* before = tables().DB_Battle_Pass->GetModel(now->Id + levels - 1);  // its experience completes it
  // Spending comes last among the checks, so no gems are gone when the levels or the row are
  // refused.
  if (!before || !player().TrySpend(EnumCurrency::Gem, price)) return false;
  // Experience never drops: a player with 900 who buys up to a row that requires 800 keeps 900.
  pass().Exp = std::max(pass().Exp, before->ExpRequire);
  player().UnlockRewardBattlePass();
  lightPassBadges();
  FirebaseHandler::Instance()->GemConsume(LocationKey::Battle_Pass_Buy_Level, LocationKey::Battle_Pass_Buy_Level, price);
  return true;
}

}  // namespace Game
