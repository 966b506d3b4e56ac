/*
 * Draws prizes from a rate table, credits them, and only then turns the wheel to the slot already
 * drawn. A spin pays in tickets, stores the call that shows the prizes in showPrizes_ and starts
 * turn(), which makes that call at its end. A filled showPrizes_ is what counts as spinning: it
 * bars a second spin, the close button and a reset of the highlight. If the popup is hidden
 * halfway, hiding() makes the same call itself, so the prizes are shown either way.
 */
#include "game/liveops/lucky_wheel.h"
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/core/global.h"
#include "game/core/random_utils.h"
#include "game/core/string_extensions.h"
#include "game/progression/battle_pass_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/login_prefs.h"
#include "game/services/ads.h"
#include "game/services/firebase_controller.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_items.h"
#include "game/ui/colours.h"
#include "game/ui/countdown.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/price.h"
#include "game/wallet/reward_cells.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(UILuckWheelItem)
REGISTER(LuckyWheelPopupController)

RewardLine wheelPrize(const DB_Lucky_Wheel_Model& slot) {
  if (slot.Reward_Model->CurrencyTag != EnumCurrency::Equipment) return slot.Reward_Model;
  // The weights add up to the 84 passed below, so place 0 has 40 chances in 84 and place 4 has
  // one. If a weight changes, the total must change with it.
  static constexpr std::array weights{40, 30, 10, 3, 1};
  auto kind = EquipmentType(random().range(0, 4));
  int place = RandomUtils::RandomWithProbability(weights, 84);
  // && leaves place alone for items of another kind, so place 2 means the third match in table
  // order. When there are too few matches the loop runs out and the slot's own reward is returned.
  for (auto* item : tables().DB_Items->GetAllItemBySetId("3"))
    if (item->EquipmentType == kind && place-- == 0) return gearReward(item->Id, slot.Reward_Model->Amount);
  return slot.Reward_Model;
}

void UILuckWheelItem::SetData(const DB_Lucky_Wheel_Model& row) {
  icon->set(inlineIcon(iconOf(row.Reward_Model->CurrencyTag)));
  quantity->set(ToCurrencyString(row.Reward_Model->Amount));
}

void LuckyWheelPopupController::created() {
  signal<CurrencySignal>().add(this, [this](EnumCurrency tag) {
    if (tag == EnumCurrency::Lucky_Wheel_Ticket) showTickets();
  });
  whileShown(*this, [this] { OnUpdateTimer(); });
  for (std::size_t i = 0; i < slots.size(); i++) {
    // The position of a slot in the list is its row id in the table, so the two must keep the same
    // order.
    auto* row = tables().DB_Lucky_Wheel->Get(int(i));
    if (!row) continue;
    auto& line = *row->Reward_Model;
    Node& holder = slots[i]->node();
    if (auto* gear = line.CurrencyTag == EnumCurrency::Equipment ? line.ToEquipment() : nullptr)
      chestTemplate.make(holder).SetData(pieceOf(gear->ItemId, line.Amount));
    else {
      struct {
        LuckyWheelPopupController& wheel;
        Node& holder;
        UIFragmentItem& fragment() { return wheel.fragmentTemplate.make(holder); }
        UICurrencyItem& currency() { return wheel.currencyTemplate.make(holder); }
      } cells{*this, holder};
      fillCell(line, cells);
    }
  }
}
void LuckyWheelPopupController::showTickets() {
  ticketText->set(ToCurrencyString(player().GetCurrencyValue(EnumCurrency::Lucky_Wheel_Ticket)));
}
void LuckyWheelPopupController::propertiesSet() {
  showTickets();
  if (isSpinning()) return;
  variantAB->setActive(FirebaseController::Instance()->RemoteSettings.ab_lucky_wheel_ad == 0);
  choose(-1);
  spinX1Text->set(translate("Lucky_Wheel_Window/spin") + " x1");
  spinX10Text->set(translate("Lucky_Wheel_Window/spin") + " x10");
  OnUpdateTimer();
}
void LuckyWheelPopupController::OnUpdateTimer() {
  auto& record = *player().LuckyWheelPrefs;
  if (record.Counter < Global::MaxLuckyWheelCounter) return countdown->node().setActive(false);
  double left = secondsToMidnightAfter(record.GetLastSummonDateTime());
  // Once the midnight after the recorded time has passed the counter starts again, and from the
  // next tick the branch above keeps the countdown hidden.
  if (left <= 0) record.Counter = 0;
  countdown->node().setActive(left > 0);
  countdown->set(translate("Lucky_Wheel_Window/timer") + " " + Game::countdown(left, HoursPadded));
}

void LuckyWheelPopupController::spin(int times) {
  if (isSpinning() || !canPay(EnumCurrency::Lucky_Wheel_Ticket, times)) return;
  auto& table = *tables().DB_Lucky_Wheel;
  int first = table.RandomSlotIndexByRate();
  // The row is checked before the spending, so a draw without a row costs no tickets.
  if (!table.Get(first) || !player().TrySpend(EnumCurrency::Lucky_Wheel_Ticket, times)) return;
  slot_ = first;
  curtain_.emplace();
  std::vector<RewardLine> prizes{wheelPrize(*table.Get(first))};
  for (int i = 1; i < times; i++)
    if (auto* row = table.Get(table.RandomSlotIndexByRate())) prizes.push_back(wheelPrize(*row));
  // credited() runs while the capture is built, so the prizes belong to the player before the
  // wheel moves; calling the lambda later merely shows them.
  if (times == 1)
    showPrizes_ = [one = credited(RewardX1PopupProperties(prizes[0]))] { signal<RewardX1PopupSignal>().dispatch(one); };
  else showPrizes_ = [all = credited(RewardPopupProperties(prizes))] { signal<RewardPopupSignal>().dispatch(all); };
  BattlePassController::Instance().LuckyWheel(int(prizes.size()));
  choose(-1);
  // Slot 3 with 6 turns and an offset of 10 gives 2160 + 135 - 10 = 2285 degrees. An offset of up
  // to 16 stays inside the slot, whose edge is 22.5 from its middle.
  turning_ = start(turn(angleOf(slot_, speedMultiplier, generalRandom().range(-16, 16))));
}
Routine LuckyWheelPopupController::turn(float target) {
  // A wheel that rests at 2285 starts again from 125, which looks the same, so the full turns
  // still lie ahead of it.
  float from = std::fmod(-wheel->rotation, 360.f);
  int passed = 0;
  double ticked = -1;
  for (float t = 0; t < duration; t += dt()) {
    // Cubic slowing down: at half the time 1 - 0.125 = 87.5% of the way is done.
    float share = t / duration, left = 1 - share, angle = from + (target - from) * (1 - left * left * left);
    wheel->rotation = -angle;
    int peg = int(std::floor((angle + 22.5f) / 45));  // between two slots
    // The exchange notes the new peg even when the tick is held back, so pegs passed within 0.06 s
    // of the last tick are dropped, not sounded late.
    if (std::exchange(passed, peg) != peg && t - ticked >= 0.06) {
      ticked = t;
      sound().play("wheel_tick", 0.8f);
      killTweens(*pointer);
      pointer->rotation = 14;
      rotateTo(*pointer, 0, {.seconds = 0.16f});
    }
    co_await NextFrame();
  }
  // The last frame of the loop falls short of the target, so the angle is set exactly here.
  wheel->rotation = -target;
  sound().play("wheel_stop");
  choose(slot_);
  Node& won = slots[std::size_t(slot_)]->node();
  killTweens(won, true);
  scaleTo(won, won.scale * 1.25f, {.seconds = 0.16f, .loops = 6, .yoyo = true});
  co_await Seconds(1);
  // Emptied before the call, so the wheel no longer counts as spinning and hiding() cannot show
  // the same prizes again.
  std::exchange(showPrizes_, {})();
  curtain_.reset();  // the popup has drawn one of its own
}
void LuckyWheelPopupController::choose(int slot) {
  for (int i = 0; i < int(slots.size()); i++) slots[std::size_t(i)]->chosen->setActive(i == slot);
}
void LuckyWheelPopupController::OnClickClose() {
  if (!isSpinning()) close();
}
void LuckyWheelPopupController::hiding() {  // also in the middle of a turn
  // The routine is stopped first, or it would go on to turn the wheel and highlight the slot after
  // the reset below.
  turning_.stop();
  killTweens(slots[std::size_t(slot_)]->node(), true);
  choose(-1);
  wheel->rotation = 0;
  curtain_.reset();
  if (auto show = std::exchange(showPrizes_, {})) show();
}
void LuckyWheelPopupController::ButtonWatchAds() {
  App::IronSource->ShowRewardedAd(Placement::SPIN_FREE, [](bool earned) {
    if (earned) player().SetCurrency(EnumCurrency::Lucky_Wheel_Ticket, 1);
    toast(earned ? "Notification/show_reward_ad_successful" : "Notification/show_reward_ad_failed");
  });
}

}  // namespace Game
