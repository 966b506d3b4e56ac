/*
 * Credits rewards to the player and shows them in popups, as a list, as a single prize or as VIP
 * gifts. A signal opens the popup: openReward credits the record first, then propertiesSet draws
 * each line through fillCell, and hiding reports the lines as taken and saves. The record carries
 * its own flags for being credited and for the doubling offer, so showing it again pays nothing
 * more. VIP gifts take the shorter way through openInTurn and are not credited here.
 */
#include "game/wallet/reward_popups.h"
#include "engine/globals/random.h"
#include "engine/platform/sound.h"
#include "game/core/random_utils.h"
#include "game/save/game_data.h"
#include "game/save/records/vip_prefs.h"
#include "game/save/rewards.h"
#include "game/services/ads.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/reward_cells.h"

namespace Game {

REGISTER(RewardPopupController)
REGISTER(RewardX1PopupController)
REGISTER(GiftVipRewardPopupController)

// Another one of the kind may be in front.
template <class P> static void openInTurn(ScreenFrame& screens, std::string_view id, P record) {
  // Only a popup with the same id in front makes the new one wait; with no window open the flag
  // stays as it came.
  if (auto* current = screens.currentWindow()) record.waits = current->screenId() == id;
  screens.openWindow(id, std::move(record));
}
// The player owns the rewards from now on, even if their popup has to wait.
template <class P> static void openReward(ScreenFrame& screens, std::string_view id, P record) {
  record.credit();
  openInTurn(screens, id, std::move(record));
}
HANDLES(RewardPopupSignal, inMenu | inHome,
        [](ScreenFrame& screens, RewardPopupProperties p) { openReward(screens, ScreenIds::REWARD_POPUP, std::move(p)); })
HANDLES(RewardX1PopupSignal, inMenu | inHome, [](ScreenFrame& screens, RewardX1PopupProperties p) {
  openReward(screens, ScreenIds::REWARD_x1_POPUP, std::move(p));
})

void RewardRecord::credit() {
  // The flag is set before anything is paid, so the second call, from propertiesSet, returns here.
  if (std::exchange(isCredited, true)) return;
  // An empty line gets a null entry, too, which keeps heroes[i] beside Rewards[i]: three lines
  // with an empty one in the middle give three entries.
  for (auto& line : Rewards) heroes.push_back(line ? CreditReward(*line) : nullptr);
}

// Only what is counted can be doubled.
static bool isCounted(EnumCurrency tag) {
  return tag != EnumCurrency::Hero && tag != EnumCurrency::Fragment && tag != EnumCurrency::Equipment &&
         tag != EnumCurrency::Special_Ticket && tag != EnumCurrency::Prophecy_Card;
}

// Runs again when the popup returns to the front, so each step must bear repeating: credit() pays
// once, clear() removes the old cells, and isShown_ keeps the shown signals from going out twice.
void BaseRewardPopup::propertiesSet() {
  auto& record = properties();
  record.credit();
  sound().play("reward_notice");
  clear();
  bool isTold = std::exchange(isShown_, true);  // another popup lay over it
  for (std::size_t i = 0; i < record.Rewards.size(); i++) {
    if (!record.Rewards[i]) continue;
    if (!isTold) signal<RewardShownSignal>().dispatch(record.Rewards[i]->CurrencyTag, record.Rewards[i]->Amount);
    showLine(*record.Rewards[i], record.heroes[i]);
  }

  btnDouble->setActive(record.IsRewardX2);
  closeLabel->setTerm(record.IsRewardX2 ? "Button/btn_no_thanks" : "Button/btn_tap_to_close");
  auto letClose = [this](bool on) {
    clickArea->setActive(on);
    closeButton().setActive(on);
  };
  // A timer left from an earlier showing would bring the close button back too early for the
  // present offer.
  closeLater_.cancel();
  letClose(!record.IsRewardX2);
  // With an offer to double, the ways to close appear after 1 to 2 seconds; without one they are
  // there at once.
  if (record.IsRewardX2) closeLater_ = after(generalRandom().range(1.f, 2.f), [letClose] { letClose(true); }, this);
}
void BaseRewardPopup::hiding() {
  closeLater_.cancel();
  // The next opening announces its rewards again.
  isShown_ = false;
  for (auto& line : properties().Rewards)
    if (line) signal<RewardTakenSignal>().dispatch(line->CurrencyTag, line->Amount);
  // CheckVip runs once however many lines bring VIP points, hence the break.
  for (auto& line : properties().Rewards)
    if (line && line->CurrencyTag == EnumCurrency::Vip_Point) {
      VipController::Instance().CheckVip();
      break;
    }
  player().Save();
}

// The ad's answer may come when the popup has closed or shows another record. The callback
// therefore holds the record itself and treats the popup as something that may be gone.
void BaseRewardPopup::takeDouble() {
  auto record = record_;
  auto credit = [self = Ref<BaseRewardPopup>(this), record](bool earned) {
    if (!earned) return toast("Notification/show_reward_ad_failed");
    auto& shown = static_cast<RewardRecord&>(*record);
    // Clearing the offer before paying makes a second answer for the same record end here.
    if (!std::exchange(shown.IsRewardX2, false)) return;
    // Closes the popup only if it still shows the record that was doubled.
    if (self && self->isVisible() && self->record_ == record) self->close();
    // credit() has paid the first share, so the plain amount goes out here, not twice the amount.
    // Heroes, fragments, equipment, tickets and cards are passed over.
    for (auto& line : shown.Rewards)
      if (line && isCounted(line->CurrencyTag)) player().SetCurrency(line->CurrencyTag, line->Amount);
    player().Save();
    toast("Notification/show_reward_ad_successful");
  };
  App::IronSource->ShowRewardedAd(properties().PlacementId, credit);
}

// ---- The cell of each kind.
void RewardPopupController::showLine(const DB_Reward_Model_Base& line, const std::shared_ptr<PrefsV1::HeroPrefs>& newHero) {
  // fillCell asks for a cell by kind, and each method makes one in the list at that moment, so no
  // unused cells arise.
  struct {
    RewardPopupController& popup;
    Node& list = *popup.cellParent;
    UICurrencyItem& currency() { return popup.cellReward.make(list); }
    UIHeroItem& hero() { return popup.cellHero.make(list); }
    UIFragmentItem& fragment() { return popup.cellFragment.make(list); }
    UIEquipmentItem& equipment() { return popup.cellEquipment.make(list); }
    UISpecialTicketItem& ticket() { return popup.cellTicket.make(list); }
    UIProphecyCardRewardItem& card() { return popup.cellCard.make(list); }
  } made{*this};
  // fillCell does not say whether it made a cell; comparing the child counts tells.
  std::size_t before = cellParent->childCount();
  fillCell(line, newHero, made);
  std::size_t count = cellParent->childCount();
  if (count == before) return;         // an item that nobody knows
  // Worked out anew for each line, so the last one decides: three cells stand at 1.5, and a fourth
  // brings all back to 1.
  float size = count <= 3 ? 1.5f : 1;  // a few fill the room
  cellParent->scale = {size, size};
  laurel->setActive(count == 1);
  Node& cell = *cellParent->child(count - 1);  // one after the other
  // The size to grow to has to be read before the cell is shrunk to nothing.
  Vec2 rest = cell.scale;
  cell.scale = {0, 0};
  // The delay grows with the cell's place: 0.23 s for the first, 0.39 s for the third, and 1.11 s
  // from the twelfth on, so long lists do not drag. Unscaled time keeps it moving while the game
  // is slowed or stopped.
  scaleTo(cell, rest,
          {.seconds = 0.3f,
           .ease = Ease::OutBack,
           .delay = 0.15f + 0.08f * float(std::min<std::size_t>(count, 12)),
           .unscaled = true});
}

// These cells belong to the screen and are used again, so they are switched off, not destroyed;
// showLine switches on the one it needs.
void RewardX1PopupController::clear() {
  for (Component* cell :
       std::initializer_list<Component*>{currencyCell, heroCell, fragmentCell, equipmentCell, ticketCell, prophecyCell})
    cell->node().setActive(false);
}
void RewardX1PopupController::showLine(const DB_Reward_Model_Base& line,
                                       const std::shared_ptr<PrefsV1::HeroPrefs>& newHero) {
  struct {
    RewardX1PopupController& popup;
    UICurrencyItem& currency() { return switchedOn(popup.currencyCell); }
    UIHeroItem& hero() { return switchedOn(popup.heroCell); }
    UIFragmentItem& fragment() { return switchedOn(popup.fragmentCell); }
    UIEquipmentItem& equipment() { return switchedOn(popup.equipmentCell); }
    UISpecialTicketItem& ticket() { return switchedOn(popup.ticketCell); }
    UIProphecyCardRewardItem& card() { return switchedOn(popup.prophecyCell); }
  } fixed{*this};
  fillCell(line, newHero, fixed);
}

// ---- New VIP levels.
HANDLES(GiftVipRewardPopupSignal, inMenu | inHome, [](ScreenFrame& screens, GiftVipRewardPopupProperties p) {
  // No credit() on this way: the popup only shows the gifts.
  openInTurn(screens, ScreenIds::GIFT_VIP_REWARD_POPUP, std::move(p));
})
void GiftVipRewardPopupController::propertiesSet() {
  int level = player().VipPrefs->Level;
  welcome->setParam("0", std::to_string(level));
  Crest->sprite = AtlasManager::Instance().GetVipIcon(vipTier(level));
  sound().play("reward_notice");
  rewardList->destroyChildren();
  // There are no methods for heroes, tickets or cards, so fillCell leaves such lines out when it
  // is compiled, and a null hero is enough.
  struct {
    GiftVipRewardPopupController& popup;
    Node& list = *popup.rewardList;
    UICurrencyItem& currency() { return popup.cellCurrency.make(list); }
    UIFragmentItem& fragment() { return popup.cellFragment.make(list); }
    UIEquipmentItem& equipment() { return popup.cellEquipment.make(list); }
  } made{*this};
  for (auto& line : properties().Rewards)
    if (line) fillCell(*line, nullptr, made);
  // Six cells keep full size, a seventh shrinks the list to 0.75.
  float size = rewardList->childCount() <= 6 ? 1 : 0.75f;  // who rises by many levels sees two rows
  rewardList->scale = {size, size};
}
void GiftVipRewardPopupController::confirm() {
  // Taken out before close(), so it does not depend on the properties afterwards, and a second
  // confirm finds nothing to run.
  auto then = std::exchange(properties().OnClosePopup, {});
  close();
  if (then) then();
}

}  // namespace Game
