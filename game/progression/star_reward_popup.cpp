/*
 * Shows the star treasures in groups of three and lets the player claim those that the total of
 * stars has reached. propertiesSet fills the full list, then UpdateProgress sets the bar, the
 * three tiles and the claim button from the saved tiers. The number of claimed tiers decides which
 * group is shown, so the popup moves on after every third claim. A claim, from a tile or from the
 * button, goes through GetReward, which marks the tier and sends the reward popup.
 */
#include "game/progression/star_reward_popup.h"
#include "engine/text/translate.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/ui/colours.h"
#include "game/ui/notification_badge.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(UIStarRewardItem)
REGISTER(UIListViewStarRewardItem)
REGISTER(UIListViewStarReward)
REGISTER(StarRewardPopupController)

static auto& starTiers() { return player().TreasureRewardPrefs->TreasureBonusPrefs; }

// ---- One treasure.
void UIStarRewardItem::SetData(PrefsV1::TreasureBonusPrefs& tier, int stars) {
  // The tile keeps a pointer into the player's records, and GetReward writes through it, so the
  // tier must stay in place while the tile is in use.
  tier_ = &tier;
  row_ = tables().DB_Star_Reward->Get(tier.RequireStarNumber);
  if (!row_) fail("no treasure asks for " + std::to_string(tier.RequireStarNumber) + " stars");
  isReceive_ = stars >= tier.RequireStarNumber && !tier.IsRewarded;
  auto* currency = tables().DB_Currency->Get(row_->RewardTag);
  starRequire->set(std::to_string(row_->StarRequire));
  rewardIcon->set(currency ? inlineIcon(currency->Icon) : "");
  rewardAmount->set(ToCurrencyString(row_->Quantity));
  // Index 0 is the lit picture, so the flag is turned round; at() throws if the scene gives fewer
  // than two.
  starMark->sprite = starSprites.at(!isReceive_);
  background->piece = backPieces.at(!isReceive_);
  chest->play(tier.IsRewarded ? "idle_Open" : "idle_Close", true);
  tick->setActive(tier.IsRewarded);
  glow->setActive(isReceive_);
}
void UIStarRewardItem::GetReward() {
  // Marked before the reward is sent, so a second tap or a call from the button cannot pay twice.
  // A tile that has never been filled does nothing.
  if (!tier_ || std::exchange(tier_->IsRewarded, true)) return;
  auto& row = *row_;
  signal<RewardPopupSignal>().dispatch({{reward(row.RewardTag, row.Quantity)}});
  signal<NotificationBadgeSignal>().dispatch("badge_star_reward");
  FirebaseHandler::Instance()->RewardSource(LocationKey::Star_Reward, "Star " + std::to_string(row.StarRequire),
                                            row.RewardTag, row.Quantity);
}
void UIStarRewardItem::ButtonReward() {
  if (!tier_) return;
  if (tier_->IsRewarded) toast("Notification/reward_received");
  else if (!isReceive_) toast("Notification/star_not_enough", {{"0", std::to_string(tier_->RequireStarNumber)}});
  else GetReward();
}

void UIListViewStarRewardItem::SetData(const DB_Star_Reward_Model& row) {
  starRequire->set(std::to_string(row.StarRequire));
  currencyItem->SetData({row.RewardTag, row.Quantity});
  // The table can hold a row that has no record yet; it shows as not claimed.
  auto* tier = player().TreasureRewardPrefs->GetTreasureBonusPrefs(row.StarRequire);
  checkMark->setActive(tier && tier->IsRewarded);
}

// ---- The popup.
float starProgress(int stars, const std::vector<int>& required, int claimed) {
  // Whole division gives the start of the current group: 4 claimed gives 3, so the tiers at 3, 4
  // and 5 are on show.
  std::size_t count = required.size(), first = std::size_t(claimed) / 3 * 3;
  if (count < 3) return 0;
  // The first group has no tier before it, so the way is measured from zero stars.
  if (first == 0) return float(stars) / float(required[2]);
  bool isOver = first + 3 > count;
  // With tiers at 10, 20, 30 up to 90, 4 claimed and 45 stars, the span is 60 - 30 = 30, before is
  // 30 and last is 60, which gives 15 / 30 = 0.5.
  int span = isOver ? required[count - 1] - required[count - 3] : required[first + 2] - required[first - 1];
  int before = int(first / 3) * span, last = isOver ? required[count - 1] : required[first + 2];
  // An empty stretch counts as full, which also avoids a division by zero.
  return last > before ? float(stars - before) / float(last - before) : 1;
}
void StarRewardPopupController::propertiesSet() {
  auto rows = tables().DB_Star_Reward->GetAll();
  listView->setCount(rows.size(),
                     [rows](Node& row, std::size_t entry) { row.need<UIListViewStarRewardItem>().SetData(*rows[entry]); });
  UpdateProgress();
}
void StarRewardPopupController::UpdateProgress() {
  auto& all = starTiers();
  int stars = player().AdventurePrefs->SumStars();
  int claimed = int(std::count_if(all.begin(), all.end(), [](auto& tier) { return tier.IsRewarded; }));
  starsOwned->set(
      translate("Star_Reward_Window/stars_owned", {{"0", coloured(Colours::GREEN.write(), std::to_string(stars))}}));

  std::vector<int> required;
  for (auto& tier : all) required.push_back(tier.RequireStarNumber);
  // Needed because the raw value can pass 1 when the player has more stars than the group asks
  // for.
  progress->value = std::clamp(starProgress(stars, required, claimed), 0.f, 1.f);

  // Held back so that a full group stays on show: with 9 tiers all claimed, 9 becomes 6. With
  // fewer than three tiers it is 0, and the subtraction cannot wrap around.
  std::size_t first = std::min(std::size_t(claimed) / 3 * 3, all.size() - std::min<std::size_t>(all.size(), 3));
  bool canClaim = false;
  // Stops at the shorter of tiles and tiers; tiles beyond the tiers are left as they were.
  for (std::size_t i = 0; i < tiers.size() && first + i < all.size(); i++) {
    tiers[i]->SetData(all[first + i], stars);
    canClaim |= tiers[i]->IsReceive();
  }
  claimImage->piece = claimPieces.at(!canClaim);
  listView->scrollToEntry(first, 0);  // which shows the same three first
}
// Claims the first ready treasure from the left and stops, so one tap gives one reward.
void StarRewardPopupController::ButtonClaim() {
  for (auto& tier : tiers)
    if (tier->IsReceive()) {
      tier->GetReward();
      signal<NotificationBadgeSignal>().dispatch("badge_star_reward");
      return;
    }
}

}  // namespace Game
