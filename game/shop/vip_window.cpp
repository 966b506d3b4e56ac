/*
 * Fills the VIP window and the popup that pays a day's gems. When the window's properties are set,
 * it picks a page from the player's level, draws the progress towards the next level and then the
 * page. The arrow buttons come back to the same page drawing with the index moved by one. Pages go
 * by row index, the level less one, and showPage clamps it, so callers may pass an index that is
 * out of range.
 */
#include "game/shop/vip_window.h"
#include "engine/text/translate.h"
#include "game/core/global.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/save/records/gift_pack_prefs.h"
#include "game/save/records/vip_prefs.h"
#include "game/save/vip_controller.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_shop.h"
#include "game/tables/db_vip.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/cell_list.h"
#include "game/ui/colours.h"
#include "game/wallet/reward_cells.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(UIVipBenefitItem)
REGISTER(VipWindowController)
REGISTER(GiftGemDailyPopupController)
OPENS(GiftGemDailyPopupSignal, ScreenIds::GIFT_GEM_DAILY_POPUP, inHome)

void UIVipBenefitItem::SetData(const DB_Vip_Stat_Model& line) {
  newMark->setActive(line.IsNew == 1);
  std::string text = translate("Vip/" + line.I2Key);
  std::string value = coloured(Colours::HEX(ColorName::Lime), changeText(line.Prefix, line.Value, line.Type, line.Sign));
  // The search goes on behind the inserted value, so a tag that occurs inside the value is not
  // replaced again. An empty tag is ruled out first, because find would match it at each position
  // and the loop would not end.
  for (std::size_t at = 0; !line.Tag.empty() && (at = text.find(line.Tag, at)) != text.npos; at += value.size())
    text.replace(at, line.Tag.size(), value);
  benefitText->set(text);
}

void VipWindowController::propertiesSet() {
  int reached = player().VipPrefs->Level;
  // A changed level or a fresh opening turns to the player's own page; a return at the same level
  // keeps the page last shown. Level 0 gives -1 here, which showPage clamps to 0.
  if (std::exchange(reached_, reached) != reached || !isReturn()) vipIndex_ = reached - 1;
  showHeader();
  showPage(vipIndex_);
}

void VipWindowController::showHeader() {
  int reached = player().VipPrefs->Level, points = player().GetCurrencyValue(EnumCurrency::Vip_Point);
  level->set(std::to_string(reached));
  vipIcon->sprite = AtlasManager::Instance().GetVipIcon(vipTier(reached));
  bool isLast = reached >= Global::MaxVip;
  // The index is the level less one, so the row at the reached level is the next one: at level 3,
  // GetVip(3) is level 4. At the top there is no next row, and the last one is used.
  auto* next = tables().DB_Vip->GetVip(isLast ? Global::MaxVip - 1 : reached);
  if (!next) return;
  description->node().setActive(!isLast);
  description->set(translate("Vip/i2_vip_desc", {{"0", ToCurrencyString(next->Point)}, {"1", std::to_string(next->Level)}}));
  // At the top the last threshold counts as reached, whatever the balance, so both numbers are
  // equal and the bar is full.
  if (isLast) points = next->Point;
  progressText->set(ToCurrencyString(points) + "/" + ToCurrencyString(next->Point));
  // A threshold of 0 gives a full bar instead of a division by zero. 30 of 120 points give 0.25,
  // and 150 of 120 stop at 1.
  progressBar->value = next->Point > 0 ? std::min(1.f, float(points) / float(next->Point)) : 1;
}
void VipWindowController::showPage(int index) {
  vipIndex_ = std::clamp(index, 0, Global::MaxVip - 1);
  previousButton->setActive(vipIndex_ > 0);
  nextButton->setActive(vipIndex_ < Global::MaxVip - 1);
  auto* row = tables().DB_Vip->GetVip(vipIndex_);
  if (!row) return;
  privileges->set(translate("Vip/i2_vip_privileges", {{"0", std::to_string(row->Level)}}));
  std::vector<const DB_Vip_Stat_Model*> lines;
  for (auto& [key, line] : row->Stats) lines.push_back(&line);
  // New benefits come first; the stable sort keeps the order of Stats within both groups.
  std::stable_sort(lines.begin(), lines.end(), [](auto* a, auto* b) { return a->IsNew > b->IsNew; });
  showCells(*benefitList, benefitItem, lines, [](UIVipBenefitItem& cell, auto* line) { cell.SetData(*line); });

  // The instant rewards are added one by one below, so the cells of the page before have to go
  // first.
  instantList->destroyChildren();
  struct {
    VipWindowController& window;
    UICurrencyItem& currency() { return window.instantCurrency.make(*window.instantList); }
    UIFragmentItem& fragment() { return window.instantFragment.make(*window.instantList); }
    UIEquipmentItem& equipment() { return window.instantEquipment.make(*window.instantList); }
  } instant{*this};
  for (auto& line : row->InstantRewards)
    if (line) fillCell(*line, instant);
  showCells(*dailyList, dailyCurrency, row->DailyRewards,
            [](UICurrencyItem& cell, auto& line) { cell.SetData({line->CurrencyTag, line->Amount}); });
}
void VipWindowController::shop() {
  FirebaseHandler::Instance()->ShopClick("vip");
  signal<ShopWindowSignal>().dispatch({0});
}

// ---- The gems of a day.
static RewardLine gemsOfTheDay() {
  // The gems are the second reward of the pack. A missing pack, or one with fewer than two
  // rewards, gives an empty line, which both callers test.
  auto* pack = tables().DB_Shop->GetPurchaseItem(21);
  return pack && pack->DB_Reward_Models.size() > 1 ? pack->DB_Reward_Models[1] : RewardLine();
}
void GiftGemDailyPopupController::propertiesSet() {
  if (auto line = gemsOfTheDay()) currencyItem->SetData({line->CurrencyTag, line->Amount});
}
void GiftGemDailyPopupController::confirm() {
  close();
  auto& pack = *player().GemGiftPackPrefs;
  auto line = gemsOfTheDay();
  // The popup shows its gems without asking whether they are due, so this is where it is decided.
  // The day is counted and stamped before the reward is announced.
  if (!line || !pack.isDue()) return;
  pack.DayRewarded++;
  pack.SetLastRefreshTime();
  signal<RewardX1PopupSignal>().dispatch(reward(line->CurrencyTag, line->Amount));
}

}  // namespace Game
