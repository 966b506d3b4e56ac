// When each red mark shows.
#include "engine/tree/routine.h"
#include "game/battle/dungeon/dungeon.h"
#include "game/collection/smithy.h"
#include "game/collection/summon.h"
#include "game/core/global.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"
#include "game/save/records/achievement_prefs.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/save/records/daily_quest_prefs.h"
#include "game/save/records/feature_unlock_prefs.h"
#include "game/save/records/gift_pack_prefs.h"
#include "game/save/records/login_prefs.h"
#include "game/save/records/rova_preorder_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/save/records/treasure_reward_prefs.h"
#include "game/services/ads.h"
#include "game/services/firebase_controller.h"
#include "game/shop/shop_window.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_battle_pass.h"
#include "game/tables/db_shop.h"
#include "game/ui/notification_badge.h"
#include <algorithm>

namespace Game {

// ---- What may wait.
namespace {
template <class List, class F> bool anyOf(List&& list, F&& test) { return std::any_of(list.begin(), list.end(), test); }

bool hasFreeSummon() { return normalSummons.isFree(); }
bool hasPremiumSummon() { return premiumSummons.isFree(); }
// One of two budgets decides, by the remote setting: with it on, a single wheel ticket is enough;
// with it off, the counter must still be below its maximum.
bool canSpin() {
  if (FirebaseController::Instance()->RemoteSettings.ab_lucky_wheel_ad)
    return player().GetCurrencyValue(EnumCurrency::Lucky_Wheel_Ticket) >= 1;
  return player().LuckyWheelPrefs->Counter < Global::MaxLuckyWheelCounter;
}
bool hasLoginDay() { return player().DailyLoginPrefs->HasReward(); }
bool hasQuestBonus() {
  return anyOf(player().DailyQuestBonusPrefs->QuestBonusPrefs,
               [](auto& bonus) { return bonus.IsUnlock && !bonus.IsRewarded; });
}
bool hasClaimableQuest() {
  return anyOf(player().DailyQuestPrefs->QuestPrefs, [](auto& quest) { return quest.Status == Claimable; });
}
// Looks at quests still InProgress that IsActive accepts for the current type. Claimable ones are
// left to hasClaimableQuest, so a caller that wants both has to ask both.
bool hasFinishedQuest() {
  return anyOf(player().DailyQuestPrefs->QuestPrefs,
               [](auto& quest) { return quest.Status == InProgress && quest.IsActive(Global::GetTypeDailyQuest()); });
}
bool hasAchievement() {
  return anyOf(player().AchievementPrefs->AchievementElementPrefs, [](auto& element) {
    auto* step = element.Get();  // those behind it are not shown yet
    // Get may give null, and a step may have no row in the table. Neither raises the mark, even if
    // the status says Claimable.
    return step && step->Status == Claimable && step->row();
  });
}

// A level has a normal and a premium side, and either one is enough. A side counts only when it is
// Claimable and its row really lists rewards, so a claimable level with an empty list stays dark.
// The premium side also needs PremiumLocked() to be 0.
bool hasPassReward() {
  auto& pass = *player().BattlePassPrefs;
  return anyOf(pass.RewardPrefses, [&](auto& level) {
    auto* row = tables().DB_Battle_Pass->GetModel(level.Id);
    if (!row) return false;
    return (level.NormalStatus == Claimable && !row->NormalRewards.empty()) ||
           (pass.PremiumLocked() == 0 && level.PremiumStatus == Claimable && !row->PremiumRewards.empty());
  });
}
// Shared by the daily and weekly lists, each with its own table. A quest whose Id has no row is
// skipped, and one with a locked row counts only after the pass was purchased.
template <class Quests> bool hasPassQuest(const Quests& quests, const BattlePassQuests& rows) {
  return anyOf(quests, [&](auto& quest) {
    auto* row = rows.GetModel(quest.Id);
    return row && quest.Status == Claimable && (!row->IsLocked || player().BattlePassPrefs->Purchased == 1);
  });
}
bool hasDailyPassQuest() {
  return hasPassQuest(player().BattlePassPrefs->DailyQuestPrefses, *tables().DB_Battle_Pass_Daily_Quest);
}
bool hasWeeklyPassQuest() {
  return hasPassQuest(player().BattlePassPrefs->WeeklyQuestPrefses, *tables().DB_Battle_Pass_Weekly_Quest);
}

// Without a kind, value_or gives back the recipe's own type, so the comparison holds for each
// recipe and the whole table is searched. The recipe must be affordable once, and nothing counts
// before the smithy is unlocked.
bool canForge(std::optional<EquipmentType> kind = {}) {
  return player().FeatureUnlockPrefs->IsUnlocked("smithy") && anyOf(tables().DB_Smithy->DB_Values(), [&](auto* recipe) {
           return recipe->EquipmentType == kind.value_or(recipe->EquipmentType) &&
                  lackingFor(*recipe, 1) == Lacking::Nothing;
         });
}
bool hasStarReward() {  // of the three that come next
  auto& bonuses = player().TreasureRewardPrefs->TreasureBonusPrefs;
  auto done = std::size_t(std::count_if(bonuses.begin(), bonuses.end(), [](auto& bonus) { return bonus.IsRewarded; }));
  // Works in whole groups of three. With 12 bonuses and 7 rewarded, 7 / 3 = 2 is below 4, so first
  // is index 6 and bonuses 6 to 8 are checked. The comparison also keeps first + 3 inside the
  // list: with 10 bonuses and 9 rewarded, 3 >= 3 returns early and the single one left over is not
  // looked at. The count stands in for a position, so the groups must be taken in order.
  if (done / 3 >= bonuses.size() / 3) return false;
  int stars = player().AdventurePrefs->SumStars();
  auto first = bonuses.begin() + std::ptrdiff_t(done / 3 * 3);
  return std::any_of(first, first + 3, [&](auto& bonus) { return stars >= bonus.RequireStarNumber && !bonus.IsRewarded; });
}
// Only the first tier of each dungeon is asked about, as the sign that this kind is open; then at
// least one turn must be left.
bool hasDungeonTurn() {
  auto waits = [](const char* feature, Dungeon dungeon) {
    return player().FeatureUnlockPrefs->IsUnlocked(feature) && turnsOf(dungeon).left > 0;
  };
  return waits("gold_dungeon_i", Dungeon::Gold) || waits("material_dungeon_i", Dungeon::Material) ||
         waits("fragment_dungeon_i", Dungeon::Fragment);
}

bool isFirstTierFree() {
  auto& tiers = player().RovaPreorderPrefs->TierPrefses;
  return !tiers.empty() && tiers[0].Purchased == 0;
}
// Waits at two moments: while the first tier is not taken, and again when no tier is left to take
// but the event itself is unclaimed. With the first tier taken and the second not, there is no
// mark.
bool hasPreorder() {
  auto& event = *player().RovaPreorderPrefs;
  return !event.IsClaimed &&
         (isFirstTierFree() || !anyOf(event.TierPrefses, [](auto& tier) { return tier.Purchased == 0; }));
}

// A null count means there is no such pack to offer, so it gives false and not a free pack.
bool isUntaken(const int* bought) { return bought && *bought <= 0; }
bool hasCastlePack() { return isUntaken(player().CastleGiftPackPrefs->bought(3)); }  // the free one of each family
bool hasHeroesPack() { return isUntaken(player().HeroesGiftPackPrefs->bought(2)); }
bool hasElementPack() { return isUntaken(player().ElementGiftPackPrefs->bought(2)); }
// Here a family counts only after its stage was won. The badges of the single families further
// down use the same pack checks without that condition.
bool hasGiftPack() {
  auto& adventure = *player().AdventurePrefs;
  return (adventure.IsWon(0, 39) && hasCastlePack()) || (adventure.IsWon(0, 9) && hasHeroesPack()) ||
         (adventure.IsWon(1, 49) && hasElementPack());
}
}  // namespace

// ---- A badge for each, by the key that it answers.
#define BADGE(Name, key, condition)                                  \
  class Name : public NotificationBadge {                            \
   public:                                                           \
    PROPS(Name, NotificationBadge)                                   \
    std::optional<bool> waits(std::string_view eventName) override { \
      if (eventName != key) return {};                               \
      return condition;                                              \
    }                                                                \
  };                                                                 \
  REGISTER(Name)
// One key may reach several badges: badge_summon is answered by three, each with its own
// condition. The condition is worked out only after the key has matched; for other keys the badge
// returns no value, which differs from false.
BADGE(SummonBadge, "badge_summon", hasFreeSummon() || hasPremiumSummon())
BADGE(FreeSummonBadge, "badge_summon", hasFreeSummon())
BADGE(PremiumSummonBadge, "badge_summon", hasPremiumSummon())
BADGE(LuckyWheelBadge, "badge_lucky_wheel", canSpin())
BADGE(DailyLoginBadge, "badge_daily_login", hasLoginDay())
BADGE(DailyQuestBadge, "badge_daily_quest", hasClaimableQuest() || hasFinishedQuest() || hasQuestBonus())
BADGE(AchievementBadge, "badge_achievement", hasAchievement())
BADGE(BattlePassBadge, "badge_battle_pass", hasPassReward() || hasDailyPassQuest() || hasWeeklyPassQuest())
BADGE(BattlePassRewardBadge, "badge_battle_pass_reward", hasPassReward())
BADGE(BattlePassDailyBadge, "badge_battle_pass_daily", hasDailyPassQuest())
BADGE(BattlePassWeeklyBadge, "badge_battle_pass_weekly", hasWeeklyPassQuest())
BADGE(ChallengeBadge, "badge_challenge", hasDungeonTurn())
BADGE(SmithyBadge, "badge_smithy", canForge())
BADGE(StarRewardBadge, "badge_star_reward", hasStarReward())
BADGE(NoviceGiftBadge, "badge_novice_gift",
      anyOf(player().NoviceGiftPrefs->NoviceDayPrefses, [](auto& day) { return day.Status == Claimable; }))
BADGE(RovaPreorderBadge, "badge_rova_preorder", hasPreorder())
BADGE(RovaTierFreeBadge, "BADGE_ROVA_TIER_PREE", isFirstTierFree())
BADGE(RovaVideoBagde, "BADGE_ROVA_VIDEO", !player().RovaPreorderPrefs->IsClaimGemAfterWatchedVideo)
BADGE(GiftPackBadge, "gift_pack", hasGiftPack())
BADGE(CastleGiftPackBadge, "castle_gift_pack", hasCastlePack())
BADGE(HeroesGiftPackBadge, "heroes_gift_pack", hasHeroesPack())
BADGE(ElementalGiftPackBadge, "elemental_gift_pack", hasElementPack())
BADGE(RovaEventBadge, "", std::nullopt)
#undef BADGE

class GroupRewardBadge : public NotificationBadge {  // on the arrow that hides both
 public:
  PROPS(GroupRewardBadge, NotificationBadge)
  std::optional<bool> waits(std::string_view key) override {
    // Either key leads to both conditions. When the login reward is taken but a spin is left, the
    // event for the login day must not put the mark out.
    if (key != "badge_lucky_wheel" && key != "badge_daily_login") return {};
    return canSpin() || hasLoginDay();
  }
};
// Listens to the same key as SmithyBadge but counts only recipes of its own kind, so one event can
// light the smithy and leave some of its tabs dark.
class SmithyTabBadge : public NotificationBadge {
 public:
  PROPS(SmithyTabBadge, NotificationBadge)
  PROP(EquipmentType, kind) = EquipmentType::Weapon;
  std::optional<bool> waits(std::string_view key) override {
    if (key != "badge_smithy") return {};
    return canForge(kind);
  }
};
class MissionBadge : public NotificationBadge {
 public:
  PROPS(MissionBadge, NotificationBadge)
  std::optional<bool> waits(std::string_view key) override {
    if (key != "badge_daily_quest" && key != "badge_achievement") return {};
    // hasFinishedQuest is not asked here, so a quest that is still InProgress can light the daily
    // quest badge without lighting this one.
    return hasClaimableQuest() || hasQuestBonus() || hasAchievement();
  }
};
REGISTER(GroupRewardBadge)
REGISTER(MissionBadge)
REGISTER(SmithyTabBadge)

// ---- The shop. A video may be ready later: asked every five seconds.
class ShopBadge : public NotificationBadge {
 public:
  PROPS(ShopBadge, NotificationBadge)
  void OnNotificationBadge(std::string_view eventName) override;

 private:
  Routine waitForVideo();
  // Holds the one running wait, so that a new event can stop it before it starts another.
  RoutineHandle waiting_;
};
// Behaves just like ShopBadge; it exists as a type of its own so that it can be registered under
// its own name.
class ShopAdBadge : public ShopBadge {
 public:
  PROPS(ShopAdBadge, ShopBadge)
};
REGISTER(ShopBadge)
REGISTER(ShopAdBadge)

static bool hasVideoItem() {
  auto* set = currentVideoGifts();
  if (!set) return false;
  // The shorter list sets the limit: with 4 cooldowns and 3 rewards only 0 to 2 are checked. An
  // index without a saved item is passed over, and a gift is ready once its remaining seconds are
  // 0 or less.
  for (std::size_t i = 0; i < std::min(set->Cooldowns.size(), set->Rewards.size()); i++)
    if (player().ShopAdPrefs->GetItem(int(i)) && secondsToVideoGift(*set, i) <= 0) return true;
  return false;
}
void ShopBadge::OnNotificationBadge(std::string_view eventName) {
  if (eventName != "badge_shop") return;
  // Without the stop, two events in a row would leave two waits that both write the dot. The dot
  // goes dark until the new wait has its answer, and an inactive node starts none.
  waiting_.stop();
  DisableDot();
  if (node().active()) waiting_ = start(waitForVideo());
}
Routine ShopBadge::waitForVideo() {
  while (!App::IronSource->IsRewardedAdReady()) co_await Seconds(5);
  // The gifts are looked at only after the video is ready, so cooldowns that ran out during the
  // wait count. The routine ends here: a later change shows only with the next badge_shop event.
  _badgeDot->setActive(hasVideoItem());
}

}  // namespace Game
