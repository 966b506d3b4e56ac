/*
 * Runs the popups that sell the premium pass and single levels. The pass is bought through
 * App::Iap, and its success arrives later as a signal, while levels are settled at once by
 * buyPassLevels(). Both popups register closeWithSeason() when they are created, so an offer does
 * not outlive its season.
 */
#include "engine/text/translate.h"
#include "game/core/global.h"
#include "game/core/string_extensions.h"
#include "game/liveops/battle_pass_window.h"
#include "game/save/game_data.h"
#include "game/save/new_day.h"
#include "game/shop/iap_controller.h"
#include "game/tables/db_battle_pass.h"
#include "game/tables/db_shop.h"
#include "game/ui/routes.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(BattlePassPurchasePopupController)
REGISTER(BattlePassPurchaseLevelPopupController)
OPENS(BattlePassPurchaseLevelPopupSignal, ScreenIds::BATTLE_PASS_BUY_LEVEL_POPUP, inHome)

// In the next one the same price would buy other rewards.
static void closeWithSeason(ScreenController& popup) {
  signal<NewDaySignal>().add(&popup, [&popup] {
    // Zero days since the pass was refreshed means that this new day also began a season. On other
    // days the popup stays open. The record must therefore be refreshed before this handler runs.
    bool isNew = daysSince(player().BattlePassPrefs->GetLastRefreshDateTime()) == 0;
    if (!isNew || !popup.isVisible()) return;
    popup.screenFrame()->closeWindow(ScreenIds::PRACTICE_STORE_POPUP);  // it may ask already
    popup.close();
  });
}

// ---- The premium pass, alone and with levels.
static const DB_Shop_Purchase_Model& passProduct(bool isPlus) { return tables().DB_Shop->Pack(isPlus ? 23 : 22); }
void BattlePassPurchasePopupController::created() {
  closeWithSeason(*this);
  // Both buttons go at once, whichever product was bought, but the thanks depend on Purchased. At
  // the next opening propertiesSet() decides about the buttons afresh from the record.
  signal<BattlePassPurchaseSuccessSignal>().add(this, [this] {
    buyButton1->setActive(false);
    buyButton2->setActive(false);
    Thanks2->setActive(player().BattlePassPrefs->Purchased != 0);
  });
}
void BattlePassPurchasePopupController::propertiesSet() {
  priceText1->set(App::Iap->PriceText(passProduct(false).Name));
  priceText2->set(App::Iap->PriceText(passProduct(true).Name));
  buyButton1->setActive(player().BattlePassPrefs->Locked == 1);
  bool hasPlus = player().BattlePassPrefs->Purchased != 0;
  buyButton2->setActive(!hasPlus);
  Plus->setActive(hasPlus || isPassPlusOfUse());  // who has just bought it comes back to his thanks
}
void BattlePassPurchasePopupController::OnButtonBattlePass1() {
  // The state is checked again at the tap, because it may have changed since the popup was filled.
  if (player().BattlePassPrefs->Locked == 1) App::Iap->Purchase(passProduct(false).Name);
}
void BattlePassPurchasePopupController::OnButtonBattlePass2() {
  if (isPassPlusOfUse()) App::Iap->Purchase(passProduct(true).Name);
}

// ---- Levels for gems.
void BattlePassPurchaseLevelPopupController::created() { closeWithSeason(*this); }
void BattlePassPurchaseLevelPopupController::propertiesSet() {
  // The first value is the room left up to the last level, the same limit that buyPassLevels()
  // enforces.
  amount->ask(Global::MaxLevelBattlePass - properties().CurrentLevel, 1, [this](int levels) { UpdateUI(levels); }, 1);
}
// All three kinds of preview cell are made here, so SetViewable(false) applies to each of them.
template <class T> static T& makeShown(const PrefabOf<T>& cell, Node& list) {
  T& made = cell.make(list);
  made.SetViewable(false);
  return made;
}
void BattlePassPurchaseLevelPopupController::UpdateUI(int levels) {
  int now = properties().CurrentLevel, price = levels * pricePerLevel;
  description->set("<size=32>" + translate("Battle_Pass_Window/reach_level", {{"0", std::to_string(now + levels)}}) +
                   "</size>\n" + translate("Battle_Pass_Window/unlock_reward"));
  levelCount->set(translate("Battle_Pass_Window/levels", {{"0", std::to_string(levels)}}));
  priceText->set("<sprite name=ico_gem> <size=34>" + ToCurrencyString(price) + "</size>");
  // Having exactly the price is enough. The colour is set on every update, so it also changes back
  // when a smaller amount is chosen.
  priceText->colour = player().GetCurrencyValue(EnumCurrency::Gem) < price ? "lacking" : "";
  // Gives fillCell() a way to make the kind of cell that a reward line needs. Each call adds a new
  // cell to the list.
  struct {
    BattlePassPurchaseLevelPopupController& popup;
    UICurrencyItem& currency() { return makeShown(popup.currencyTemplate, *popup.rewardParent); }
    UIFragmentItem& fragment() { return makeShown(popup.fragmentTemplate, *popup.rewardParent); }
    UIEquipmentItem& equipment() { return makeShown(popup.equipmentTemplate, *popup.rewardParent); }
  } cells{*this};
  // The list is built anew for every chosen amount, so the old cells have to go first.
  rewardParent->destroyChildren();
  // The rewards belong to the rows being completed, starting with the current one: at level 5,
  // three levels show rows 5, 6 and 7 and lead to level 8. Ids without a row are skipped.
  for (int id = now; id < now + levels; id++) {
    auto* row = tables().DB_Battle_Pass->GetModel(id);
    if (!row) continue;
    for (auto& line : row->NormalRewards) fillCell(*line, cells);
    // Premium rewards are previewed only when that track is unlocked, since the purchase of levels
    // does not open it.
    if (player().BattlePassPrefs->Locked == 0)
      for (auto& line : row->PremiumRewards) fillCell(*line, cells);
  }
}
void BattlePassPurchaseLevelPopupController::ButtonBuy() {
  if (!buyPassLevels(amount->chosen(), amount->chosen() * pricePerLevel)) return toast("Notification/gem_not_enough");
  // The callback is copied before close(), so it does not depend on the properties of a closed
  // popup. It runs last, when the levels are already credited.
  auto then = properties().OnPurchaseSuccess;
  close();
  if (then) then();
}

}  // namespace Game
