/*
 * Runs a summon event with a guest hero named by the server. The icon asks for the event at its
 * start, on a new day and when a known start or close goes by, and a click asks once more before
 * the window opens. An accepted answer goes into EventSummonOnline, from which icon, window and
 * pages read guest and time, while progress lives in EventSummonPrefs. Quests pay tickets or
 * fragments, the machine turns gems or tickets into heroes, and the number of heroes drawn unlocks
 * bonuses. Claims and draws ask isOver first.
 */
#include "game/liveops/summon_event.h"
#include "engine/platform/http.h"
#include "engine/platform/platform.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "engine/tree/schedule.h"
#include "game/collection/hero_bag.h"
#include "game/collection/summon_reward_popup.h"
#include "game/core/random_utils.h"
#include "game/core/string_extensions.h"
#include "game/progression/event_summon_controller.h"
#include "game/save/game_data.h"
#include "game/save/new_day.h"
#include "game/save/records/save_version_prefs.h"
#include "game/save/records/summon_prefs.h"
#include "game/services/firebase_controller.h"
#include "game/services/firebase_handler.h"
#include "game/services/web_server.h"
#include "game/shop/iap_controller.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/cell_list.h"
#include "game/ui/colours.h"
#include "game/ui/countdown.h"
#include "game/ui/item_detail_panel.h"
#include "game/ui/loading_window.h"
#include "game/ui/notification_badge.h"
#include "game/ui/rule_popup.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/price.h"
#include "game/wallet/reward_popups.h"
#include <numeric>

namespace Game {
REGISTER(UISummonEventIcon)
REGISTER(EventSummonOverviewPanelController)
REGISTER(UIEventSummonQuestItem)
REGISTER(EventSummonQuestPanelController)
REGISTER(UIEventSummonBonusItem)
REGISTER(EventSummonMachinePanelController)
REGISTER(EventSummonWinowController)
REGISTER(EventSummonPurchasePopupController)

static PrefsV1::EventSummonPrefs& event() { return *player().EventSummonPrefs; }
// She is shown to the end, even when the event closes while its window is open.
static const std::string& guestName() { return player().EventSummonOnline->heroName; }
// Shows the toast itself, so callers just return. Call it when the player tries something, not
// from a timer.
static bool isOver() {
  if (player().EventSummonOnline->isRunning()) return false;
  toast("Notification/event_ended");
  return true;
}
static std::string green(std::string_view text) { return coloured("#80FF00", text); }

// ---- What the server says.
enum class EventNews : std::uint8_t { Told, NoneForUs, NoAnswer };
// Sorts the answer into three kinds and hands the kind to then. A body of "0" means there is no
// event for this version; a failed request or an answer that does not pass the checks counts as
// NoAnswer.
static void askForEvent(Component& owner, std::function<void(EventNews)> then) {
  ServerRequest request{
      .path = "Korvanth/EventSummon.php",
      .form = {{"GetEventSummonByVersion", "1"}, {"version", platform().version}, {"typeDevice", "Android"}},
      .timeout = 5};
  askServer(
      std::move(request),
      [then = std::move(then)](const HttpReply& reply) {
        EventNews news = EventNews::NoAnswer;
        if (reply.ok() && reply.body == "0") news = EventNews::NoneForUs;
        else if (reply.ok()) try {
            auto told = fromJson<EventSummonOnline>(reply.body);
            DateTime now, closes;
            if (!DateTime::read(told.timeNow, now) || !DateTime::read(told.closeTime, closes))
              fail("its times cannot be read");
            // A guest without a row in DB_Heroes is refused here, before the answer is stored, so
            // the event known until now stays as it was.
            if (!tables().DB_Heroes->Get(told.heroName)) fail("nobody knows its guest");
            told.TimeNow = now;
            // Our own clock at the moment of the answer, kept beside the server's time.
            told.Received = utcNow();
            player().EventSummonOnline = told;
            news = EventNews::Told;
          } catch (const std::exception& error) { logWarning("The summon event: " + std::string(error.what())); }
        then(news);
      },
      &owner);
}
static std::string withoutTags(std::string_view text) {  // of a stranger
  std::string plain;
  // The cut at 300 comes before the tags are dropped, so tags count towards it. "<b>Soon</b>"
  // becomes "Soon"; a '<' that is never closed swallows the rest.
  for (bool isTag = false; char c : text.substr(0, 300)) {
    if (c == '<') isTag = true;
    else if (c == '>') isTag = false;
    else if (!isTag) plain += c;
  }
  return plain;
}

void UISummonEventIcon::firstFrame() {
  label->set("");
  lookForEvent();
  // A new day may bring another event, so the icon asks again without being built anew.
  signal<NewDaySignal>().add(this, [this] { lookForEvent(); });
  every(1, [this] { OnUpdateTimer(); }, this);
}
void UISummonEventIcon::lookForEvent() {
  askForEvent(*this, [this](EventNews news) {
    isKnown_ = news == EventNews::Told;
    auto& online = *player().EventSummonOnline;
    // What is done from now on counts for her, also before she is looked at.
    if (isKnown_ && online.isRunning()) {
      leaveSummonEvent(online.heroName);
      event().LastStart = online.startTime;
    }
    // Without a known event the timer leaves the label alone, so its text is set here: the
    // connection text when no answer came, nothing when there is no event for us.
    if (!isKnown_) label->set(news == EventNews::NoAnswer ? green(translate("Common/internet_connection")) : "");
    OnUpdateTimer();
  });
}
void UISummonEventIcon::OnUpdateTimer() {
  if (!isKnown_) return;
  auto& online = *player().EventSummonOnline;
  DateTime closes = online.closes();
  // Moves just this local copy, so the stored closing time stays as the server told it.
  if (player().VersionPrefs->IsAdmin) closes = closes.plusDays(999);
  double left = online.now().secondsUntil(closes);
  if (left <= 0) player().HeroSummonsPrefs->UnlockHeroSummonFromEvent(online.heroName);  // also unconfirmed
  DateTime starts;
  DateTime::read(online.startTime, starts);
  for (DateTime turn : {starts, closes})  // she has come by now, or may stay longer than was told before
    if (DateTime(online.TimeNow) < turn && turn <= online.now()) {
      isKnown_ = false;
      return lookForEvent();
    }
  // With a close that went by since the last answer the loop above has already returned, so this
  // point is reached after the end only when the server itself answered after it.
  if (left <= 0 && isPast(closes)) endSummonEvent(online.heroName);
  label->set(left > 0 && online.isOpen == "1" ? countdown(left, Days) : green(translate("Common/ended")));
}
void UISummonEventIcon::OnClickEvent() {
  FirebaseHandler::Instance()->SummonEventClick();
  signal<LoadingWindowSignal>().dispatch({0});
  // The click does not rely on the stored answer: the event may have closed or changed since.
  askForEvent(*this, [this](EventNews news) {
    // Sent before the checks, so the loading window gets its second signal on each way out.
    signal<LoadingWindowSignal>().dispatch({1});
    if (news == EventNews::NoAnswer) return toast("Notification/internet_err");
    if (news == EventNews::NoneForUs) return toast("Notification/game_update_required");
    // Sets the timer of the icon going again if an earlier answer had failed.
    isKnown_ = true;
    auto& online = *player().EventSummonOnline;
    if (online.now() >= online.closes())
      return toast(online.haveUpdate == 1 ? "Notification/game_update_required" : "Notification/event_ended");
    if (online.isOpen != "1") {
      // The server's reason is shown as plain text; if nothing is left of it without the tags, the
      // usual message takes its place.
      std::string why = withoutTags(online.reason);
      return signal<ToastPanelSignal>().dispatch({why.empty() ? translate("Notification/coming_soon") : why});
    }
    // Has to come before the window opens, since its pages draw from the event's saved progress.
    beginSummonEvent(online.heroName);
    player().SaveSoon();
    signal<EventSummonWinowSignal>().dispatch();
  });
}

// ---- The window.
void EventSummonWinowController::created() {
  tabView->RegisterClickEvent([this](int index) { OnTabChanged(index); });
  every(
      1,
      [this] {  // the next guest has a window of her own
        // While another window is in front the check waits, and the closing happens on the first
        // tick after this one is back.
        if (ScreenFrame::current()->currentWindow() != this || guestName() == guest_) return;
        toast("Notification/event_ended");
        close();
      },
      this);
}
void EventSummonWinowController::propertiesSet() {
  // Coming back from another screen keeps the open tab. A fresh opening notes the guest, which the
  // timer compares, and starts at the first tab.
  if (isReturn()) return OnTabChanged(tab_);
  guest_ = guestName();
  tabView->SetIndex(0);
}
void EventSummonWinowController::OnTabChanged(int index) {
  tab_ = index;
  // The order is that of the tabs: 0 overview, 1 quests, 2 machine. An index outside them changes
  // no page.
  ScreenController* pages[] = {overviewPanel, questPanel, machinePanel};
  if (index < 0 || index >= int(std::size(pages))) return;
  for (int i = 0; i < int(std::size(pages)); i++)
    if (i != index) pages[i]->hide(false);
  pages[index]->show();
}
void EventSummonWinowController::OnBtnRule() { signal<RulePopupSignal>().dispatch({translate("Rule/summon_event")}); }

// ---- The overview.
static const DB_Shop_Purchase_Model& shopRow(int id) { return tables().DB_Shop->Pack(id); }
static const DB_Shop_Purchase_Model& guestPack() {
  int choice = FirebaseController::Instance()->RemoteSettings.event_summon_pack;
  // A setting other than 1 or 2 falls back to pack 26, so 0 and 7 both end there.
  return shopRow(choice == 2 ? 30 : choice == 1 ? 29 : 26);
}
// One counter serves whichever pack is chosen, so a change of the setting does not refill the
// limit: with a limit of 3 and one bought, 2 are left. A pack with a lower limit can bring this
// below zero, hence the tests for more than zero.
static int packsLeft() { return guestPack().LimitValue - player().SummonSpecialPackPrefs->Counter; }
static std::string shortDate(DateTime day) {
  return translate("Common/date", {{"DAY", std::to_string(day.dayOfMonth())},
                                   {"MONTH", std::to_string(day.month())},
                                   {"YEAR", std::to_string(day.year())}});
}
void EventSummonOverviewPanelController::created() {
  signal<IapPurchaseSuccess>().add(this, [this](const DB_Shop_Purchase_Model&) {
    // A hidden page needs nothing here, because propertiesSet shows the limit anew.
    if (isVisible()) showLimit();
  });
  whileShown(*this, [this] { OnUpdateTimer(); });
}
void EventSummonOverviewPanelController::propertiesSet() {
  auto& pack = guestPack();
  auto& online = *player().EventSummonOnline;
  guest->sprite = AtlasManager::Instance().GetBattlePassTheme(guestName());
  // The round art stands in when there is no battle pass picture of this guest.
  if (!guest->sprite) guest->sprite = AtlasManager::Instance().GetThemeCircleArt(guestName());
  priceText->set(App::Iap->PriceText(pack.Name));
  DateTime starts, closes;
  if (DateTime::read(online.startTime, starts) && DateTime::read(online.closeTime, closes)) {
    // A close on 8 May at 00:00 is shown as 7 May.
    DateTime last = closes.plusSeconds(-1);  // who closes at midnight is not there on the day that begins then
    dates->set(translate("Event_Summon_Window/overview_time", {{"0", shortDate(starts)}, {"1", shortDate(last)}}));
  }
  // The order of the pack's rewards matters: the first is the guest's tickets, the next two are
  // currencies. A pack with fewer than three lines throws from at().
  ticketReward->SetData({guestName(), pack.DB_Reward_Models.at(0)->Amount});
  for (auto [cell, place] : {std::pair{&*reward1, 1}, {&*reward2, 2}}) {
    auto& line = *pack.DB_Reward_Models.at(std::size_t(place));
    cell->SetData({line.CurrencyTag, line.Amount});
  }
  showLimit();
  OnUpdateTimer();
}
void EventSummonOverviewPanelController::showLimit() {
  rewardGroup->setActive(packsLeft() > 0);
  buyButton->setActive(packsLeft() > 0);
  limitText->set(translate("Common/purchase_limit") + ": " + std::to_string(packsLeft()));
}
void EventSummonOverviewPanelController::OnUpdateTimer() {
  auto& online = *player().EventSummonOnline;
  double left = online.now().secondsUntil(online.closes());
  countdown->set(left > 0 ? Game::countdown(left, Days) : green(translate("Common/ended")));
}
void EventSummonOverviewPanelController::OnBtnBuy() {
  // Asked again at the press, since the button may have been drawn before the last purchase.
  if (packsLeft() > 0) App::Iap->Purchase(guestPack().Name);
  else toast("Notification/purchase_limited");
}

// ---- Quests. The last one counts the others.
static constexpr std::string_view lastQuestTag = "Complete_All_Quest";
// Null when the save holds no quest with this id.
static PrefsV1::EventSummonQuestPrefs* questState(int id) {
  return findBy(event().QuestPrefses, &PrefsV1::EventSummonQuestPrefs::Id, id);
}
static std::string questText(const DB_Event_Summon_Quest_Model& row) {
  return translate("Event_Summon_Window/" + row.I2Key, {{"0", ToCurrencyString(row.GoalValue)}});
}
static std::string questProgress(const PrefsV1::EventSummonQuestPrefs& state, const DB_Event_Summon_Quest_Model& row) {
  return ToCurrencyString(state.Value) + " / " + ToCurrencyString(row.GoalValue);
}
// Pays, once.
static void claimQuest(PrefsV1::EventSummonQuestPrefs& state, const DB_Event_Summon_Quest_Model& row, RewardLine reward) {
  // Set before the reward goes out, so a second press no longer finds the quest Claimable.
  state.Status = Claimed;
  // The last quest is left out, or it would count itself.
  if (row.Tag != lastQuestTag) EventSummonController::Instance().AllQuestCompleted(1);
  signal<RewardX1PopupSignal>().dispatch(std::move(reward));
  FirebaseHandler::Instance()->SummonEventQuestComplete(row.Tag);
}

void UIEventSummonQuestItem::SetData(int questId) {
  quest_ = questId;
  auto* row = tables().DB_Event_Summon_Quest->GetModel(questId);
  auto* state = questState(questId);
  if (!row || !state) return;
  desc->set(questText(*row));
  progress->value = state->Progress();
  progressText->set(questProgress(*state, *row));
  reward->SetData({guestName(), row->Reward->Amount});
  ClaimButton{*claim, *done, *claimFace, *claimLabel}.show(state->Status);
}
void UIEventSummonQuestItem::OnButtonClaim() {
  auto* row = tables().DB_Event_Summon_Quest->GetModel(quest_);
  auto* state = questState(quest_);
  // isOver stands first, so after the end a press brings its toast whatever the state of the
  // quest, and unclaimed rewards are no longer paid.
  if (isOver() || !row || !state || state->Status != Claimable) return;
  claimQuest(*state, *row, ticketReward(guestName(), row->Reward->Amount));
  sound().play("quest_done");
  SetData(quest_);
}
void EventSummonQuestPanelController::propertiesSet() {
  banner->sprite = AtlasManager::Instance().GetThemeBannerArt(guestName());
  std::vector<PrefsV1::EventSummonQuestPrefs*> quests;
  // Collects pointers into the save, so QuestPrefses must not grow while they are in use. Quests
  // without a table row are left out, and the last one has a place of its own below the list.
  for (auto& state : event().QuestPrefses)
    if (auto* row = tables().DB_Event_Summon_Quest->GetModel(state.Id); row && row->Tag != lastQuestTag)
      quests.push_back(&state);
  std::stable_sort(quests.begin(), quests.end(), [](auto* a, auto* b) {
    // Sorted by claimOrder of the status, and by Id among equals, so the list keeps a fixed order
    // between showings.
    return std::pair(claimOrder(a->Status), a->Id) < std::pair(claimOrder(b->Status), b->Id);
  });
  showCells(*questParent, questTemplate, quests, [](UIEventSummonQuestItem& cell, auto* state) { cell.SetData(state->Id); });
  showLast();
}
static std::pair<PrefsV1::EventSummonQuestPrefs*, const DB_Event_Summon_Quest_Model*> lastQuest() {
  auto* row = tables().DB_Event_Summon_Quest->GetModel(lastQuestTag);
  // A state is looked up only through a row, so a state that is not null means a row that is not
  // null. Callers therefore check just the state.
  return {row ? questState(row->Id) : nullptr, row};
}
void EventSummonQuestPanelController::showLast() {
  auto [state, row] = lastQuest();
  if (!state) return;
  lastDesc->set(questText(*row));
  lastProgress->value = state->Progress();
  lastProgressText->set(questProgress(*state, *row));
  if (auto* gift = row->Reward->ToFragment())
    lastReward->SetData(std::make_shared<PrefsV1::HeroFragmentPrefs>(gift->Name, gift->RarityType, gift->Amount));
  ClaimButton{*lastClaim, *lastDone, *lastClaimFace, *lastClaimLabel}.show(state->Status);
}
void EventSummonQuestPanelController::OnBtnLastQuest() {
  auto [state, row] = lastQuest();
  if (isOver() || !state || state->Status != Claimable) return;
  // Pays the reward as the table has it, while the other quests turn their amount into tickets of
  // the guest.
  claimQuest(*state, *row, row->Reward);
  showLast();
}

// ---- The machine. Its pool: the usual ones, and the guest.
void UIEventSummonBonusItem::firstFrame() {
  // A cell that is not _viewable, or has no button, does not listen for clicks.
  if (auto* button = _viewable ? get<Button>() : nullptr) button->clicked.add(this, [this] { OnClick(); });
}
void UIEventSummonBonusItem::SetData(PrefsV1::EventSummonBonusPrefs& bonus,
                                     std::shared_ptr<PrefsV1::HeroFragmentPrefs> fragments) {
  // Points into the save and is changed in place by OnClick, so BonusPrefses must not be rebuilt
  // while the cell is shown.
  bonus_ = &bonus;
  fragments_ = std::move(fragments);
  _tmpQuantity->set("x" + ToCurrencyString(fragments_->Quantity));
  showFragment(*fragments_, *_imgFrame, *_imgBg, *_imgArt);
  claim->setActive(bonus.IsUnlock && !bonus.IsRewarded);
  completed->setActive(bonus.IsRewarded);
}
void UIEventSummonBonusItem::OnClick() {
  // The end of the event is asked about only when there is something to claim; looking at the
  // details of a bonus still works afterwards.
  if (!bonus_ || (claim->activeSelf() && isOver())) return;
  if (!bonus_->IsUnlock || bonus_->IsRewarded) return signal<ItemDetailPanelSignal>().dispatch(fragments_);
  // Marked before the reward goes out. SetData then draws the cell again, and a further click
  // opens the details instead.
  bonus_->IsRewarded = true;
  signal<RewardX1PopupSignal>().dispatch(fragmentReward(fragments_->Name, fragments_->RarityType, fragments_->Quantity));
  FirebaseHandler::Instance()->SummonEventReward(tables().DB_Event_Summon_Bonus->Get(index).Amount);
  SetData(*bonus_, fragments_);
}

void EventSummonMachinePanelController::propertiesSet() {
  auto& costs = *tables().DB_Event_Summon_Cost;
  Text* labels[][2] = {{gemCost1, ticketCost1}, {gemCost10, ticketCost10}};
  // Row 0 of the costs belongs to the single draw and row 1 to the draw of ten.
  for (int i = 0; i < 2; i++) {
    labels[i][0]->set("<size=56>" + inlineIcon("ico_gem") + "</size> " + ToCurrencyString(costs.Get(i).CostGem));
    labels[i][1]->set("<size=56>" + inlineIcon(guestName()) + "</size>  " + ToCurrencyString(costs.Get(i).CostTicket));
  }
  note->set(translate("Event_Summon_Window/overview_note", {{"0", guestName()}}));
  eventArt->sprite = AtlasManager::Instance().GetThemeCircleArt(guestName());

  auto& bonuses = *tables().DB_Event_Summon_Bonus;
  // The last index that has both a cell and a saved bonus: 5 cells and 4 saved give 3, and an
  // empty side gives -1, which skips the loop and the bar.
  int last = int(std::min(bonusItems.size(), event().BonusPrefses.size())) - 1;
  for (int i = 0; i <= last; i++) {
    auto& bonus = event().BonusPrefses[std::size_t(i)];
    auto& row = bonuses.Get(i);
    // Once unlocked a bonus stays so in the save. With an Amount of 30, a count of 30 is enough.
    if (event().SummonCount >= row.Amount && !bonus.IsRewarded) bonus.IsUnlock = true;
    auto* gift = row.Reward->ToFragment();
    if (!gift) continue;
    // The final bonus is the guest's own fragments: the name in its row is replaced, its rarity
    // and amount are kept.
    bonusItems[std::size_t(i)]->SetData(bonus, std::make_shared<PrefsV1::HeroFragmentPrefs>(
                                                   i == last ? guestName() : gift->Name, gift->RarityType, gift->Amount));
  }
  if (last < 0) return;
  int goal = bonuses.Get(last).Amount;
  // Stops at full when more was drawn than the last bonus asks: 25 of 100 gives 0.25, 130 of 100
  // gives 1. The max keeps a goal of 0 from dividing by zero.
  progressBar->value = std::min(1.f, float(event().SummonCount) / float(std::max(1, goal)));
  countText->set(std::to_string(event().SummonCount) + "/" + std::to_string(goal));
}

// Each hero takes two weighted draws, first who it is and then the rarity. Heroes are put back, so
// one draw of ten can hold the same hero twice.
static HeroList drawHeroes(int count) {
  std::vector<const DB_Heroes_Summon_Model*> pool;
  std::vector<int> weights;
  auto add = [&](const DB_Heroes_Summon_Model& row) {
    pool.push_back(&row);
    weights.push_back(row.SummonChance);
  };
  for (auto& [name, row] : tables().DB_Event_Summon->DB_Normal()) add(row);
  // A guest without a row of her own is left out, and the pool is then just the usual heroes.
  if (auto* guest = tables().DB_Event_Summon->GetSpecial(guestName())) add(*guest);
  // The total has to match the weights: with 60, 30 and 10 it is 100, and the third hero comes
  // once in ten draws.
  int total = std::accumulate(weights.begin(), weights.end(), 0);
  HeroList heroes;
  for (int i = 0; i < count; i++) {
    auto& row = *pool[std::size_t(RandomUtils::RandomWithProbability(weights, total))];
    // Here the hero's own SummonChance serves as the total, so the entries of RarityChance have to
    // add up to it.
    auto rarity = RarityType(RandomUtils::RandomWithProbability(row.RarityChance, row.SummonChance));
    heroes.push_back(player().GenerateHeroPrefs(row.Name, 1, rarity));
  }
  return heroes;
}
// Checks come before payment and payment before the draw, so nothing is spent when the event is
// over or the bag has no room, and no hero is drawn unpaid.
void EventSummonMachinePanelController::summon(int costId, bool forGems) {
  auto& cost = tables().DB_Event_Summon_Cost->Get(costId);
  if (isOver()) return;
  if (!hasBeds(cost.Amount)) return toast("Notification/bag_full");
  auto& events = *FirebaseHandler::Instance();
  if (forGems) {
    if (!canPay(EnumCurrency::Gem, cost.CostGem) || !player().TrySpend(EnumCurrency::Gem, cost.CostGem)) return;
  } else {
    // A reference into the save, so the subtraction below is the payment itself. Tickets do not go
    // through TrySpend, and the signal is sent by hand to have the shown amount follow.
    auto& tickets = event().TicketPrefs.Value;
    if (tickets < cost.CostTicket)
      return toast("Notification/currency_not_enough", {{"0", nameOf(EnumCurrency::Special_Ticket)}});
    tickets -= cost.CostTicket;
    signal<CurrencySignal>().dispatch(EnumCurrency::Special_Ticket);
  }
  auto heroes = drawHeroes(cost.Amount);
  for (auto& hero : heroes) player().HeroBagPrefs->Add(hero);
  // Counts heroes, not presses, so a draw of ten moves the bonus bar by ten.
  event().SummonCount += cost.Amount;
  if (forGems) {
    events.SummonEventGem();
    events.GemConsume(LocationKey::Summon_Event, "Hero", cost.CostGem);
  } else events.SummonEventTicket();
  // Saved once payment, heroes and count are all in place, so the save does not hold one without
  // the others.
  player().SaveOnline();
  // Draws the page again, which also unlocks the bonuses that the new count has reached.
  propertiesSet();
  sound().play("ui_summon_hero_normal");
  signal<SummonRewardPopupSignal>().dispatch({false, heroes});
  signal<NotificationBadgeSignal>().dispatch("badge_summon");
}

// ---- Tickets.
static constexpr int oneTicket = 24, tenTickets = 25;
void EventSummonPurchasePopupController::propertiesSet() {
  // Label, cell and price come from the same shop row, so the amount shown is the amount in the
  // pack.
  auto show = [](int id, Text& label, UISpecialTicketItem& cell, Text& price) {
    auto& row = shopRow(id);
    int amount = row.DB_Reward_Models.at(0)->Amount;
    label.set(translate("Event_Summon_Window/special_ticket", {{"0", ToCurrencyString(amount)}}));
    cell.SetData({guestName(), amount});
    price.set(App::Iap->PriceText(row.Name));
  };
  show(oneTicket, *label1, *ticket1, *price1);
  show(tenTickets, *label10, *ticket10, *price10);
}
// Just starts the purchase; no tickets are added here.
void EventSummonPurchasePopupController::OnBtnBuy1() { App::Iap->Purchase(shopRow(oneTicket).Name); }
void EventSummonPurchasePopupController::OnBtnBuy10() { App::Iap->Purchase(shopRow(tenTickets).Name); }

}  // namespace Game
