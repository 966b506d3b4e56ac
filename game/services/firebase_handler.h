/*
 * Gives each thing worth logging a method of its own, so that callers need not put events together
 * themselves. A call goes through a private helper or straight to the controller and ends in its
 * Logger, which drops it before OnInitialize. The class has no fields; what must be told only once
 * is remembered as flags in the player's FirebasePrefs. Other events are sent again with each
 * call, so callers decide when one is due.
 */
#pragma once
// What the player does, told to the event log: one operation for each event.
//   FirebaseHandler::Instance()->GoldConsume(LocationKey::Castle_Bow, ActionKey::Upgrade, cost);
#include "engine/globals/time.h"
#include "game/save/records/service_prefs.h"
#include "game/services/firebase_controller.h"
#include "game/tables/reward.h"

namespace Game {

class FirebaseHandler : public Singleton<FirebaseHandler> {
  using Text = std::string_view;
  using Event = FirebaseKey::Event;
  using Parameter = FirebaseKey::Parameter;
  using Prefs = PrefsV1::FirebasePrefs;

 public:
  // clang-format off
  // ---- Money. Where, what for, how much.
  void GoldSource(Text location_id, Text product_id, int quantity) { money(Event::Gold_Source, location_id, product_id, quantity); }
  void GemSource(Text location_id, Text product_id, int quantity) { money(Event::Gem_Source, location_id, product_id, quantity); }
  // The quantity is passed on as it is given; the event name alone tells spending from income.
  void GoldConsume(Text location_id, Text product_id, int quantity) { money(Event::Gold_Consume, location_id, product_id, quantity); }
  void GemConsume(Text location_id, Text product_id, int quantity) { money(Event::Gem_Consume, location_id, product_id, quantity); }
  void RewardSource(Text location_id, Text product_id, EnumCurrency tag, int quantity) {  // other currencies are not counted
    if (tag == EnumCurrency::Gold) GoldSource(location_id, product_id, quantity);
    if (tag == EnumCurrency::Gem) GemSource(location_id, product_id, quantity);
  }
  // One event for each line of gold or gems, without adding up: lines of 100 gold, 50 gold and 5
  // gems send three events. An empty list sends none. Each entry is dereferenced, so none may be
  // null.
  void RewardSource(Text location_id, Text product_id, const std::vector<RewardLine>& lines) {
    for (auto& line : lines) RewardSource(location_id, product_id, line->CurrencyTag, line->Amount);
  }
  void AdRewardClaim(Text location_id, Text product_id, int quantity) { money(Event::Ad_Reward_Claim, location_id, product_id, quantity); }
  void AncientCoinSpend(Text product_id) { text(Event::Ancient_Coin_Spend, Parameter::Product_Id, product_id); }
  // The keys are written out here and the quantity stays an int, where money would turn it into
  // text.
  void ValanCoinSpend(Text location_id, Text product_id, int quantity) {
    to().Logger("valan_coin_spend", {{"location_id", location_id}, {"product_id", product_id}, {"quantity", quantity}});
  }
  // Earning names the place only, with no product.
  void ValanCoinEarn(Text location_id, int quantity) {
    to().Logger("valan_coin_earn", {{"location_id", location_id}, {"quantity", quantity}});
  }

  // ---- Purchases and the shop.
  void PurchaseClick(Text product_id) { text(Event::Purchase_Click, Parameter::Product_Id, product_id); }
  // This and the counted clicks below keep no tally: the caller must know that it is the first
  // purchase, the fifth click or the second.
  void FirstBuy(Text product_id) { text(Event::First_Buy, Parameter::Product_Id, product_id); }
  void ShopClick(Text click_id) { text(Event::Shop_Click, Parameter::Click_Id, click_id); }
  void ShopClick5Times() { plain(Event::Shop_Click_5_Times); }
  void GiftPackClick() { plain(Event::Gift_Pack_Click); }
  void FirstPurchaseClick() { plain(Event::First_Purchase_Click); }
  void FirstPurchaseClick2Times() { plain(Event::First_Purchase_Click_2_Times); }
  void StarterPackClick() { plain(Event::Starter_Pack_Click); }
  void WatchAd1Time() { plain(Event::Watch_Ad_1_Time); }

  // ---- Battles. A stage is its difficulty and number, "107"; times are whole seconds.
  void Win(Text stage_id, int stage_duration, bool auto_click, int star, Text hero_used, double hp_finished, int bow_level, int wall_level) {
    to().WinAdventureLogger(stage_id, stage_duration, auto_click, star, hero_used, hp_finished, bow_level, wall_level);
  }
  void Lose(Text stage_id, int stage_duration, bool auto_click, int monster_count, int bow_level, int wall_level) {
    to().LoseAdventureLogger(stage_id, stage_duration, auto_click, monster_count, bow_level, wall_level);
  }
  void ChallengeComplete(Text mode_id, Text stage_id, Text reward_id, int quantity, int turn_number) {
    to().ChallengeCompleteLogger(mode_id, stage_id, reward_id, quantity, turn_number);
  }
  // Goes straight to Logger, with the stage as an int; Win takes it as text.
  void ValanWin(int stage_id, int bow_level, int wall_level, double percent_hp_finished, int stage_duration) {
    to().Logger("valan_win", {{"stage_id", stage_id}, {"bow_level", bow_level}, {"wall_level", wall_level},
                              {"hp_finished", percent_hp_finished}, {"stage_duration", stage_duration}});
  }
  void ValanLose(int stage_id, int bow_level, int wall_level, int stage_duration) {
    to().Logger("valan_lose", {{"stage_id", stage_id}, {"bow_level", bow_level}, {"wall_level", wall_level}, {"stage_duration", stage_duration}});
  }
  // Both ends of a tournament battle share one set of parameters, so a new parameter for them
  // belongs in maze.
  void TournamentWin(int floor_id, int row_id, Text node_id, Text hero_used) { maze(Event::Tournament_Win, floor_id, row_id, node_id, hero_used); }
  void TournamentLose(int floor_id, int row_id, Text node_id, Text hero_used) { maze(Event::Tournament_Lose, floor_id, row_id, node_id, hero_used); }
  // The level is taken as text, because ArrayLogger pairs texts only.
  void HeroUsage(Text hero_id, Text hero_level) {
    to().ArrayLogger(Event::Hero_Usage, {Parameter::Hero_Id, Parameter::Hero_Level}, {hero_id, hero_level});
  }
  void X2Click(int status_id) { number(Event::X2_Click, Parameter::Status_Id, status_id); }  // 1 on, -1 off
  void HomeClick() { plain(Event::Home_Click); }
  // Told once a player: the first battle of the stage that ends, won or lost.
  void FinishStage5() { once(&Prefs::FinishedStage5, Event::Finish_Stage_5); }
  // Each stage has its own flag: telling stage 10 neither needs nor marks stage 5. The caller
  // picks the method by the stage that was fought.
  void FinishStage10() { once(&Prefs::FinishedStage10, Event::Finish_Stage_10); }
  void FinishStage15() { once(&Prefs::FinishedStage15, Event::Finish_Stage_15); }
  void FinishStage16() { once(&Prefs::FinishedStage16, Event::Finish_Stage_16); }
  void FinishStage20() { once(&Prefs::FinishedStage20, Event::Finish_Stage_20); }
  void FinishStage25() { once(&Prefs::FinishedStage25, Event::Finish_Stage_25); }
  void FinishStage30() { once(&Prefs::FinishedStage30, Event::Finish_Stage_30); }
  void FinishStage40() { once(&Prefs::FinishedStage40, Event::Finish_Stage_40); }

  // ---- The home scene.
  void CastleClick() { plain(Event::Castle_Click); }
  void SummonClick() { plain(Event::Summon_Click); }
  void DailyQuestClick() { plain(Event::Daily_Quest_Click); }
  void AchievementClick() { plain(Event::Achievement_Click); }
  void VipClick() { plain(Event::Vip_Click); }
  void StarRewardClick() { plain(Event::Star_Reward_Click); }
  void DifficultyClick(Text difficulty_id) { text(Event::Difficulty_Click, Parameter::Difficulty_Id, difficulty_id); }
  // This event and its key are given as plain text, not through FirebaseKey.
  void RealmClick(Text realm_id) { text("realm_click", "realm_id", realm_id); }
  void GoToNavigationClick(Text location_id) { text(Event::Go_To_Navigation_Click, Parameter::Location_Id, location_id); }
  void PopupExit(Text popup_id, int seen_time) { to().PopupExit(popup_id, seen_time); }  // milliseconds
  // `shownAt` must be an earlier reading of clock().unscaledNow, in seconds. The difference is
  // rounded to the nearest millisecond: shown at 12.0 and closed at 14.3456 gives 2346. As an int
  // it can hold a little under 25 days.
  void PopupClosed(Text popup_id, double shownAt) { PopupExit(popup_id, int(std::nearbyint((clock().unscaledNow - shownAt) * 1000))); }

  // ---- Castle and heroes.
  void BowUpgrade(int level_id) { number(Event::Bow_Upgrade, Parameter::Level_Id, level_id); }
  void WallUpgrade(int level_id) { number(Event::Wall_Upgrade, Parameter::Level_Id, level_id); }
  void HeroGalleryClick(Text hero_id) { text(Event::Hero_Gallery_Click, Parameter::Hero_Id, hero_id); }
  void HeroSummonCollect(Text hero_id, Text rarity, Text summon_type) {
    // Names and values are matched by position, so both lists must change together and keep one
    // order.
    to().ArrayLogger(Event::Hero_Summon_Collect, {Parameter::Hero_Id, Parameter::Rarity, Parameter::Summon_Type}, {hero_id, rarity, summon_type});
  }
  void SummonByNormalScroll(Text product_id) { text(Event::Summon_By_Normal_Scroll, Parameter::Product_Id, product_id); }  // "1" or "10"
  void SummonByPremiumScroll(Text product_id) { text(Event::Summon_By_Premium_Scroll, Parameter::Product_Id, product_id); }
  void FragmentCollectTier(int tier_id) { number(Event::Fragment_Collect_Tier, Parameter::Tier_Id, tier_id); }
  void ArtifactClollect(Text artifact_id) { text(Event::Artifact_Clollect, Parameter::Artifact_Id, artifact_id); }

  // ---- What is claimed day by day.
  void DailyQuestComplete(Text quest_id) { text(Event::Daily_Quest_Complete, Parameter::Quest_Id, quest_id); }
  void AchievementComplete(Text achievement_id, Text level_id) {
    to().ArrayLogger(Event::Achievement_Complete, {Parameter::Achievement_Id, Parameter::Level_Id}, {achievement_id, level_id});
  }
  void DailyRewardComplete(Text reward_id) { text(Event::Daily_Reward_Complete, Parameter::Reward_Id, reward_id); }

  // ---- The summon event and the pre-order.
  void SummonEventClick() { plain(Event::Summon_Event_Click); }
  void SummonEventGem() { plain(Event::Summon_Event_Gem); }
  void SummonEventTicket() { plain(Event::Summon_Event_Ticket); }
  // The tier is logged as Quest_Tier here, not as Tier_Id as in FragmentCollectTier.
  void SummonEventReward(int tier_id) { number(Event::Summon_Event_Reward, Parameter::Quest_Tier, tier_id); }
  void SummonEventQuestComplete(Text quest_id) { text(Event::Summon_Event_Quest_Complete, Parameter::Quest_Id, quest_id); }
  void RovaNewEventClick() { plain(Event::Rova_New_Event_Click); }
  void RovaShowInfoClick() { plain(Event::Rova_Show_Info_Click); }
  void RovaWatchVideoClick() { plain(Event::Rova_Watch_Video_Click); }
  void RovaShowPopupArt() { plain(Event::Rova_Show_Event_Popup_Art); }
  void RovaPopupArtClick() { plain(Event::Rova_Event_Popup_Art_Click); }

  // ---- The player and the program.
  void TutorialComplete(int step_id) { number(Event::Tutorial_Complete, Parameter::Step_Id, step_id); }
  void TutorialSkip() { plain(Event::Tutorial_Skip); }
  // FirebaseController calls this when the session count is 3; nothing here counts.
  void Open3Times() { plain(Event::Open_3_Times); }
  // The three days are the caller's to check; the flag only keeps the event from being sent twice.
  void StartGameD3() { once(&Prefs::StartGameD3, Event::Start_Game_After_3_Days); }  // once a player, too
  void SaveData() { plain(Event::Save_Data); }
  void LoadData() { plain(Event::Load_Data); }
  // The controller gathers the values itself, and sends the same event when the program is paused.
  void PlayerSnapshot() { to().PlayerSnapshot(); }
  // clang-format on

 private:
  // Fetched anew for each event and dereferenced at once, so the controller must exist by then;
  // the handler keeps no reference of its own.
  static FirebaseController& to() { return *FirebaseController::Instance(); }
  // For events that say enough by their name: Logger gets its empty default values.
  static void plain(Text event) { to().Logger(event); }
  // One text under one key; number does the same with an int.
  static void text(Text event, Text name, Text value) { to().StringLogger(event, name, value); }
  static void number(Text event, Text name, int value) { to().IntLogger(event, name, value); }
  // Income, spending and claimed ad rewards have the same three parameters and meet here.
  static void money(Text event, Text location_id, Text product_id, int quantity);
  static void maze(Text event, int floor_id, int row_id, Text node_id, Text hero_used);
  // `told` picks the flag by member pointer. A new event of this kind needs a bool of its own in
  // FirebasePrefs; sharing one would let the first event silence the other.
  static void once(bool Prefs::* told, Text event);
};

}  // namespace Game
