/*
 * Gives the free rewards: gift codes, ads, the first sign-in and a first visit to the two
 * community pages. Fixed gifts come from DB_Free_Rewards through giftsOf, while a code's rewards
 * arrive as text from the server and are read by readCodeRewards. The popup has one button for
 * codes and sign-in, and isSignedIn decides which of them a tap means. FreeRewardPopupController
 * and CommunityRewardPopupController share the saved visit flags, so a page pays once whichever
 * popup it is opened from.
 */
#include "game/liveops/free_rewards.h"
#include "engine/text/translate.h"
#include "engine/tree/schedule.h"
#include "game/core/global.h"
#include "game/core/string_extensions.h"
#include "game/progression/daily_quest_controller.h"
#include "game/save/game_data.h"
#include "game/save/new_day.h"
#include "game/save/records/login_prefs.h"
#include "game/services/ads.h"
#include "game/services/firebase_handler.h"
#include "game/services/sign_in.h"
#include "game/services/web_server.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_gifts.h"
#include "game/tables/db_heroes.h"
#include "game/tables/db_items.h"
#include "game/ui/colours.h"
#include "game/ui/loading_window.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/price.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(FreeRewardPopupController)
REGISTER(CommunityRewardPopupController)

static const std::vector<RewardLine>& giftsOf(int id) {
  // Static because a reference to it is returned when the table has no such row; callers then see
  // an empty list.
  static const std::vector<RewardLine> none;
  auto* row = tables().DB_Free_Rewards->Get(id);
  return row ? row->RewardModels : none;
}
// Keys of DB_Free_Rewards. The list of breaks is a sequence, one entry per ad watched; the page
// gifts use just their first entry.
static constexpr int signIn = 0, breaks = 1, fanPage = 2, group = 3;

// ---- Codes.
std::vector<RewardLine> readCodeRewards(std::string_view text) {
  // Entries are parted by commas and their fields by semicolons: tag, amount, name, rarity.
  // "Gem;100,Hero;1;" followed by a hero's name and ";Epic" gives two lines. Any bad entry throws,
  // so the caller gets the whole list or none of it.
  std::vector<RewardLine> lines;
  std::string bare(text);  // the list, its lines, or neither stands in brackets
  // Brackets become blanks, which trim then removes from the fields: "[Gem;100]" is read as Gem
  // and 100.
  std::replace_if(bare.begin(), bare.end(), [](char c) { return c == '[' || c == ']'; }, ' ');
  for (auto cell : split(bare, ',')) {
    auto fields = split(cell, ';');
    for (auto& field : fields) field = trim(field);
    auto tag = enumOf<EnumCurrency>(fields[0]);
    int amount = 0;
    // The number of fields is tested before the amount is read. Zero and negative amounts are
    // refused like unreadable ones.
    if (!tag || fields.size() < 2 || !readNumber(fields[1], amount) || amount < 1) fail("no reward: " + std::string(cell));
    if (*tag == EnumCurrency::Hero || *tag == EnumCurrency::Fragment) {
      auto rarity = fields.size() > 3 ? enumOf<RarityType>(fields[3]) : std::nullopt;
      // The name must be in the hero table; fragments may also use two names that are accepted
      // without a row there.
      bool isKnown =
          fields.size() > 2 && (tables().DB_Heroes->Get(fields[2]) ||
                                (*tag == EnumCurrency::Fragment && (fields[2] == "Special" || fields[2] == "Empty")));
      if (!rarity || !isKnown) fail("no such hero: " + std::string(cell));
      lines.push_back((*tag == EnumCurrency::Hero ? heroReward : fragmentReward)(fields[2], *rarity, amount));
    } else if (*tag == EnumCurrency::Equipment) {
      // Gear needs a name but no rarity. In the branches after it, a special ticket is tied to the
      // running event's hero, and a prophecy card is refused because the entry's fields are not
      // read for which card it is.
      if (fields.size() < 3 || !tables().DB_Items->Get(fields[2])) fail("no such gear: " + std::string(cell));
      lines.push_back(gearReward(fields[2], amount));
    } else if (*tag == EnumCurrency::Special_Ticket) lines.push_back(ticketReward(player().EventSummonPrefs->Week, amount));
    else if (*tag == EnumCurrency::Prophecy_Card) fail("which card? " + std::string(cell));
    else lines.push_back(reward(*tag, amount));
  }
  return lines;
}
void FreeRewardPopupController::EnterGiftCode(const std::string& code) {
  // Goes out with 0 here and with 1 as the first act of the reply, ahead of all its returns, so
  // that each outcome ends the loading state.
  signal<LoadingWindowSignal>().dispatch({0});
  ServerRequest request{.path = "Korvanth/GiftCode.php",
                        .form = {{"CheckGiftCode", "0"}, {"Code", code}, {"UserID", userId()}},
                        .isAwaited = true};
  // The handler captures nothing of this popup and is tied to the player instead, which lets it
  // run after the window has closed.
  askServer(
      std::move(request),
      [](const HttpReply& reply) {  // a code that was taken pays, even if the window has gone
        signal<LoadingWindowSignal>().dispatch({1});
        // Compared with the whole body. Anything else is taken for a reward list, so a bare "1"
        // fails there for want of an amount and ends in the catch below.
        static constexpr std::pair<std::string_view, std::string_view> refusals[] = {{"0", "Notification/system_err"},
                                                                                     {"2", "Notification/unavailable_code"},
                                                                                     {"3", "Notification/used_code"},
                                                                                     {"4", "Notification/expired_code"},
                                                                                     {"5", "Notification/you_used_code"}};
        // Must come before the comparison, since a failed request has no answer worth reading.
        if (!reply.ok()) return toast("Notification/internet_err");
        for (auto& [answer, words] : refusals)
          if (reply.body == answer) return toast(words);
        try {
          // The text is read completely before the signal goes out, so a bad entry at the end
          // keeps the earlier ones from being paid too.
          signal<RewardPopupSignal>().dispatch(readCodeRewards(reply.body));
        } catch (const std::exception& error) {
          logWarning("The gift code's answer: " + std::string(error.what()));
          toast("Notification/internet_err");
        }
      },
      &player());
}

// ---- The four gifts.
void FreeRewardPopupController::created() {
  // The day's ads start afresh, so their section is the one part that needs redrawing.
  signal<NewDaySignal>().add(this, [this] { showAds(); });
}
// Draws everything from the saved state, so it also serves as the refresh after a sign-in. Text
// typed earlier is cleared.
void FreeRewardPopupController::propertiesSet() {
  bool isIn = isSignedIn();
  codeSection->setActive(isIn);
  codeInput->text.clear();
  connectSection->setActive(!isIn);
  connectText->set(translate(isIn ? "Common/redemption_code" : "Common/connect_us"));
  connectButtonText->set(translate(isIn ? "Button/btn_collect_code" : "Button/btn_connect"));
  showAds();
  auto& visits = *player().CommunityPrefs;
  fanpageText->set(translate(visits.FanpageJoined ? "Common/gift_code_noti" : "Community_Popup/fanpage"));
  fanpageReward->setActive(!visits.FanpageJoined);
  fanpageButtonText->set(translate("Community_Popup/btn_like_fanpage"));
  groupReward->setActive(!visits.GroupJoined);
}
void FreeRewardPopupController::showAds() {
  // The count of ads watched is also the index of the next gift. With a limit of 5 and 2 watched,
  // 3 are left: gifts[2] is shown and the button reads (3/5).
  int done = player().AdsGiftPrefs->Counter, left = std::max(0, Global::MaxAdsGiftCounter - done);
  auto& gifts = giftsOf(breaks);
  adsReward->setActive(left > 0);
  if (left > 0 && std::size_t(done) < gifts.size()) {
    auto& line = *gifts[std::size_t(done)];
    adsRewardText->set("<size=60>" + inlineIcon(iconOf(line.CurrencyTag)) + "</size> x" + ToCurrencyString(line.Amount));
  }
  adsButton->interactable = left > 0;
  adsButtonText->set(translate("Watch_Ad_Reward_Window/btn_watch") + " (" + std::to_string(left) + "/" +
                     std::to_string(Global::MaxAdsGiftCounter) + ")");
}
void FreeRewardPopupController::OnButtonAds() {
  int place = player().AdsGiftPrefs->Counter;
  auto& gifts = giftsOf(breaks);
  // Both limits matter: the allowed number of ads and the length of the gift list, which may be
  // shorter or empty.
  if (place >= std::min(Global::MaxAdsGiftCounter, int(gifts.size()))) return;
  // The gift is copied now, so it is the one that was on show when the button was tapped. It is
  // paid even if the popup closes during the break.
  forBreak("", [self = Ref<FreeRewardPopupController>(this), gift = gifts[std::size_t(place)]] {
    player().AdsGiftPrefs->SetLastWatchTime();
    DailyQuestController::Instance().WatchAds();
    signal<RewardX1PopupSignal>().dispatch(gift);
    // Comes last so that the section is drawn from the counter as it stands after the watch was
    // saved.
    if (self) self->showAds();
  });
}
// One button with two tasks: signed in, it sends the code, trimmed and not empty; otherwise it
// opens the sign-in.
void FreeRewardPopupController::OnButtonConnect() {
  if (isSignedIn()) {
    std::string code(trim(codeInput->text));
    return code.empty() ? toast("Notification/not_enter_code") : EnterGiftCode(code);
  }
  signal<LoginPopupSignal>().dispatch({LoginCallback([self = Ref<FreeRewardPopupController>(this)](LoginStatus status) {
    // The popup may have been closed or hidden during the sign-in, so both are tested before it is
    // redrawn.
    if (status == LoginStatus::SUCCESSFULLY && self && self->isVisible()) self->propertiesSet();
  })});
}
// The first sign-in pays, wherever it happens. Its popup comes on top of whatever the player signed in for.
HANDLES(LoginResultSignal, inMenu | inHome, [](ScreenFrame& screens, LoginResultProperties result) {
  if (!result.IsFirst) return;
  auto& lines = giftsOf(signIn);
  // credited runs at once and only the popup waits a quarter of a second; the delayed signal
  // carries the result, so nothing is worked out again later.
  auto gift = credited(RewardPopupProperties(lines, true, Placement::LOGIN_REWARD));
  after(0.25f, [gift] { signal<RewardPopupSignal>().dispatch(gift); }, &screens);
  for (auto& line : lines)
    FirebaseHandler::Instance()->RewardSource(LocationKey::Community, wordOf(line->CurrencyTag), line->CurrencyTag,
                                              line->Amount);
})

// ---- The makers' pages. A first visit pays once, wherever it begins.
static bool visit(bool& joined, const std::string& page, const RewardX1PopupProperties& gift) {
  // Sets the saved flag and learns its old value in one step. As this happens before the signals,
  // whatever they set off already sees the visit as made.
  bool isFirst = !std::exchange(joined, true);
  if (isFirst) {
    signal<RewardX1PopupSignal>().dispatch(gift);
    signal<CommunityCompleteSignal>().dispatch();
  }
  // Opens on later visits too; only the gift is limited to the first.
  openPage(page);
  return isFirst;
}
static void visitFor(bool& joined, const std::string& page, int gift, std::string_view placement) {
  auto& lines = giftsOf(gift);
  // Without a gift the page opens but the flag stays unset, so the player can still be paid once
  // the table has one.
  if (lines.empty()) return openPage(page);
  // Logged just for the visit that paid, with the same first line that was given.
  if (visit(joined, page, RewardX1PopupProperties(lines[0], true, placement)))
    FirebaseHandler::Instance()->GemSource(LocationKey::Community, "Gem", lines[0]->Amount);
}
void FreeRewardPopupController::OnBtnFanpage() {
  visitFor(player().CommunityPrefs->FanpageJoined, serverSettings().fanPage, fanPage, Placement::FANPAGE_REWARD);
  // Hidden in every case, as the mark is of no use once the page has been opened from here.
  fanpageReward->setActive(false);
}
void FreeRewardPopupController::OnBtnGroup() {
  visitFor(player().CommunityPrefs->GroupJoined, serverSettings().groupPage, group, Placement::GROUP_REWARD);
  groupReward->setActive(false);
}
void CommunityRewardPopupController::propertiesSet() {
  // A visited page loses its button here, whereas the other popup keeps its button and hides the
  // reward.
  fanpageButton->setActive(!player().CommunityPrefs->FanpageJoined);
  groupButton->setActive(!player().CommunityPrefs->GroupJoined);
}
void CommunityRewardPopupController::OnBtnFanpage() {
  // Stops before visit(), so a second tap does not even open the page.
  if (player().CommunityPrefs->FanpageJoined) return;
  // Pays a fixed 100 gems instead of a table row, and therefore works when the table has no gift.
  // Redrawing afterwards removes the button.
  visit(player().CommunityPrefs->FanpageJoined, serverSettings().fanPage, reward(EnumCurrency::Gem, 100));
  propertiesSet();
}
void CommunityRewardPopupController::OnBtnGroup() {
  // Follows the same rule as the fan page but with a flag of its own, so each page pays
  // separately.
  if (player().CommunityPrefs->GroupJoined) return;
  visit(player().CommunityPrefs->GroupJoined, serverSettings().groupPage, reward(EnumCurrency::Gem, 100));
  propertiesSet();
}

}  // namespace Game
