/*
 * Fills the top of the home scene and answers its taps. Handlers registered in created() and the
 * first frame bring the VIP display and the buttons in line with the saved records. A tap then
 * opens another screen through a signal, hands out a gift, or switches between map and realm.
 * showClaims() decides from the records which gift buttons are visible, so each claim changes its
 * record first and calls it afterwards.
 */
#include "game/home/top_panel.h"
#include "engine/platform/platform.h"
#include "engine/text/translate.h"
#include "game/core/global.h"
#include "game/core/string_extensions.h"
#include "game/liveops/free_rewards.h"
#include "game/save/game_data.h"
#include "game/save/new_day.h"
#include "game/save/records/gift_pack_prefs.h"
#include "game/save/records/login_prefs.h"
#include "game/save/records/offer_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/save/records/vip_prefs.h"
#include "game/save/vip_controller.h"
#include "game/services/firebase_handler.h"
#include "game/services/sign_in.h"
#include "game/services/web_server.h"
#include "game/shop/iap_controller.h"
#include "game/shop/offers.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_shop.h"
#include "game/tables/db_vip.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/confirm_popup.h"
#include "game/ui/notification_badge.h"
#include "game/ui/routes.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(TopPanelController)

void TopPanelController::created() {
  // The handler reads the saved flag instead of taking the signal as proof, so the button stays
  // visible as long as the record does not say bought. firstFrame() applies the same test.
  signal<StarterPackagePurchaseSuccessSignal>().add(
      this, [this] { _starterPackage->setActive(!player().StarterPackPrefs->IsBuyed); });
  signal<FirstPurchaseSuccessSignal>().add(
      this, [this] { _firstPurchasePackage->setActive(!player().FirstPurchasePrefs->IsReceived); });
  signal<CurrencySignal>().add(this, [this](EnumCurrency tag) {
    // VIP points are held as a currency, so a change of that balance moves the progress bar.
    // Changes of other currencies, apart from the wheel tickets below, are ignored here.
    if (tag == EnumCurrency::Vip_Point) SetupVipBase();
    if (tag == EnumCurrency::Lucky_Wheel_Ticket) signal<NotificationBadgeSignal>().dispatch("badge_lucky_wheel");
  });
  // Whether a gift is due depends on the date, so the buttons have to be checked again when the
  // day changes while the panel is open.
  signal<NewDaySignal>().add(this, [this] { showClaims(); });
  signal<CommunityCompleteSignal>().add(this, [this] { showClaims(); });
  signal<VipUpgradeSuccessSignal>().add(this, [this] {
    SetupVipBase();
    showClaims();  // from today on: the first daily gift comes tomorrow
  });
  signal<LoginResultSignal>().add(this, [this](LoginResultProperties result) {
    // A login changes the id shown at the top. After a failed one the texts stay as they are.
    if (result.Status == LoginStatus::SUCCESSFULLY) SetupVipBase();
  });
}
void TopPanelController::propertiesSet() { SetupVipBase(); }
void TopPanelController::firstFrame() {
  auto& data = player();
  _firstPurchasePackage->setActive(!data.FirstPurchasePrefs->IsReceived);
  _starterPackage->setActive(!data.StarterPackPrefs->IsBuyed);
  showClaims();
  expand(false);
  // Without a request to return to the realm the scene starts on the map and the method ends here.
  if (data.LoseNavigation != LoseNavigation::ValanRealm) return ShowAdventureMode(true);
  // The request counts once. It is cleared before the realm opens, otherwise the next start of
  // this panel would lead there again.
  data.LoseNavigation = LoseNavigation::None;
  ShowAdventureMode(true);
  OnButtonValanRealmMode();
}
void TopPanelController::expand(bool on) {
  // The loop goes over pointers to the fields, so the properties themselves are used and not
  // copies. These three nodes are visible only when expanded, and the arrow down only when
  // collapsed.
  for (auto* node : {&_btnLuckyWheel, &_btnDailyLogin, &_btnExpandUp}) (*node)->setActive(on);
  _btnExpandDown->setActive(!on);
  // Both badge keys are sent in either direction, after the buttons under them have been switched.
  for (auto* key : {"badge_lucky_wheel", "badge_daily_login"}) signal<NotificationBadgeSignal>().dispatch(key);
}

// ---- The player.
void TopPanelController::SetupVipBase() {
  // An id of 20 characters is cut to its first 18 and gets an ellipsis, while one of exactly 18
  // stays whole.
  constexpr std::size_t shown = 18;  // there is room for so many letters; a tap copies all
  std::string id = userId();
  if (id.size() > shown) id = id.substr(0, shown) + "…";
  _tmpUserId->set(isSignedIn() ? translate("Common/user_id", {{"0", id}}) : translate("Common/user_id_none"));
  int level = player().VipPrefs->Level, points = player().GetCurrencyValue(EnumCurrency::Vip_Point);
  _tmpVipLevel->set("VIP " + std::to_string(level));
  VipIcon->node().setActive(level > 0);
  VipIcon->sprite = AtlasManager::Instance().GetVipIcon(vipTier(level));
  // Rows count from 0, so the index of the current level is the row of the next one: at level 3,
  // index 3 is the row for level 4. At the top the index stops at MaxVip - 1, and the last row
  // goes on being shown. The claim of the daily gift uses Level - 1 to get the row of the level
  // already reached.
  auto* row = tables().DB_Vip->GetVip(std::min(level, Global::MaxVip - 1));
  if (!row) return;
  _tmpVipPoint->set("<size=32><sprite name=ico_vip_point></size> <size=24>" + ToCurrencyString(points) + " / " +
                    ToCurrencyString(row->Point) + "</size>");
  // The cast to float keeps the fraction: 150 of 200 points give 0.75. Points above the goal are
  // held at 1, and a row that asks for no points shows a full bar instead of dividing by zero.
  _vipProgress->value = row->Point > 0 ? std::clamp(float(points) / float(row->Point), 0.f, 1.f) : 1;
}
void TopPanelController::OnButtonCopyId() {
  if (isSignedIn()) platform().copyText(userId());
  toast(isSignedIn() ? "Notification/copied_id" : "Toast/not_logged_in");
}
void TopPanelController::ButtonVip() {
  FirebaseHandler::Instance()->VipClick();
  signal<VipWindowSignal>().dispatch();
}

// ---- Gifts of the day. Each is marked as taken before it is given.
static void reportGems(std::string_view place, const DB_Reward_Model_Base& line) {
  // The amount is reported as gems without a look at the currency of the line, so a caller with
  // mixed rewards has to filter first, as OnButtonGiftVIP() does.
  FirebaseHandler::Instance()->GemSource(place, "Gem", line.Amount);
}
// Needs a VIP level of at least 1 and a last refresh at least one day back. The button and the
// claim share this test, so a tap on a button that is out of date gives nothing.
static bool isVipGiftDue() {
  auto& vip = *player().VipPrefs;
  return vip.Level > 0 && daysSince(vip.LastRefreshDateTime, vip.LastRefreshTimeBinary) >= 1;
}
void TopPanelController::showClaims() {
  _btnGiftVIP->setActive(isVipGiftDue());
  _btnGiftPackGem->setActive(player().GemGiftPackPrefs->isDue());
  _btnGiftPackGemWeekly->setActive(player().GemGiftWeeklyPackPrefs->isDue());
  auto& visits = *player().CommunityPrefs;
  // One visit is not enough: the button goes only when both the page and the group have been
  // joined.
  _btnGiftSocial->setActive(!visits.FanpageJoined || !visits.GroupJoined);
}
void TopPanelController::OnButtonGiftVIP() {
  auto& vip = *player().VipPrefs;
  // A gift that is due implies a level above 0, so Level - 1 cannot become negative. A missing row
  // ends the claim before the record is touched.
  auto* row = isVipGiftDue() ? tables().DB_Vip->GetVip(vip.Level - 1) : nullptr;
  if (!row) return;
  vip.SetLastRefreshTime();
  showClaims();
  signal<RewardPopupSignal>().dispatch(row->DailyRewards);
  for (auto& line : row->DailyRewards)
    if (line && line->CurrencyTag == EnumCurrency::Gem) reportGems(LocationKey::Daily_Vip_Pack, *line);
}
// Works for any pack record with isDue(), DayRewarded and SetLastRefreshTime(). The gift is the
// second reward line of the shop item, at index 1, hence the check for at least two lines. If the
// pack is not due or the item is missing or too short, the record stays unchanged and nothing is
// shown.
template <class Pack> static void takeDay(Pack& pack, int shopItem) {
  auto* item = pack.isDue() ? tables().DB_Shop->GetPurchaseItem(shopItem) : nullptr;
  if (!item || item->DB_Reward_Models.size() < 2) return;
  auto& line = *item->DB_Reward_Models[1];
  pack.DayRewarded++;
  pack.SetLastRefreshTime();
  signal<RewardX1PopupSignal>().dispatch(reward(line.CurrencyTag, line.Amount));
  reportGems(LocationKey::Daily_Gift_Gem_Pack, line);
}
void TopPanelController::OnButtonGiftPackGem() {
  takeDay(*player().GemGiftPackPrefs, 42);
  // This runs even if takeDay() gave nothing, so a button that is no longer valid disappears as
  // well.
  showClaims();
}
void TopPanelController::OnButtonGiftPackGemWeekly() {
  takeDay(*player().GemGiftWeeklyPackPrefs, 41);
  showClaims();
}

// ---- Adventure or realm.
void TopPanelController::ShowAdventureMode(bool value) {
  // On the map the sun takes face 0 and the moon face 1, in the realm the other way round. The
  // size checks keep both indices valid, and with fewer than two faces the picture stays as it is.
  if (sprSuns.size() > 1) imgButtonSun->sprite = sprSuns[value ? 0 : 1];
  if (sprMoons.size() > 1) imgButtonMoon->sprite = sprMoons[value ? 1 : 0];
  Region->setActive(value);
  // The signal is true for the realm while value is true for the map, hence the negation.
  signal<OnValanRealm>().dispatch(!value);
}
void TopPanelController::OnButtonValanRealmMode() {
  auto& screens = *screenFrame();
  // A second tap while the realm is open ends here, so it neither opens the panel again nor counts
  // as another click. OnButtonAdventureMode() has the opposite guard.
  if (screens.isPanelOpen(ScreenIds::VALAN_REALM_PANEL)) return;
  screens.showPanel(ScreenIds::VALAN_REALM_PANEL);
  ShowAdventureMode(false);
  FirebaseHandler::Instance()->RealmClick("Valan");
}
void TopPanelController::OnButtonAdventureMode() {
  auto& screens = *screenFrame();
  if (!screens.isPanelOpen(ScreenIds::VALAN_REALM_PANEL)) return;
  screens.hidePanel(ScreenIds::VALAN_REALM_PANEL);
  ShowAdventureMode(true);
  FirebaseHandler::Instance()->RealmClick("Vodiradu");
}

// ---- Shortcuts.
// It has the videos of the day, too.
void TopPanelController::OnButtonGiftAds() { signal<FreeRewardPopupSignal>().dispatch(); }
void TopPanelController::OnButtonGiftSocial() { signal<CommunityRewardPopupSignal>().dispatch(); }
void TopPanelController::OnButtonGiftFree() { signal<FreeRewardPopupSignal>().dispatch(); }
void TopPanelController::OnButtonFiftcode() {
  // The address is read from the server settings when the player confirms, not when the popup
  // opens.
  signal<ConfirmPopupSignal>().dispatch({translate("Common/gift_code_noti"), [] { openPage(serverSettings().fanPage); }});
}
void TopPanelController::ButtonBounty() {
  FirebaseHandler::Instance()->StarRewardClick();
  signal<StarRewardPopupSignal>().dispatch();
}
void TopPanelController::ButtonLuckyWheel() { signal<LuckyWheelPopupSignal>().dispatch(); }
void TopPanelController::ButtonDailyLogin() { signal<DailyLoginPopupSignal>().dispatch(); }
void TopPanelController::ButtonSetting() { signal<BotPanelSignal>().dispatch(ScreenIds::SETTING_POPUP); }
void TopPanelController::ButtonFirstPurchase() {
  // The counter is raised before the comparison, so the extra event goes out on the second tap
  // alone. A third tap makes it 3 and sends just the ordinary click event.
  if (++player().FirebasePrefs->ClickFirstPurchaseCount == 2) FirebaseHandler::Instance()->FirstPurchaseClick2Times();
  FirebaseHandler::Instance()->FirstPurchaseClick();
  signal<FirstPurchasePopupSignal>().dispatch();
}
void TopPanelController::ButtonStarterPack() {
  FirebaseHandler::Instance()->StarterPackClick();
  signal<StarterPackagePopupSignal>().dispatch(StarterPackagePopupProperties("starter_pack_popup"));
}
void TopPanelController::ButtonGiftPack() { signal<GiftPackWindowSignal>().dispatch({-1}); }
void TopPanelController::ButtonPrimitiveHero() { signal<PrimitiveHeroPopupSignal>().dispatch(); }
void TopPanelController::OnButtonNoviceGift() { signal<NoviceGiftWindowSignal>().dispatch(); }

}  // namespace Game
