/*
 * Shows gold, gems and energy, and lets rewards count up only when their icons arrive. awaited_
 * holds the part of each balance that is kept out of sight: RewardShownSignal raises it, and
 * RewardTakenSignal lowers it by way of fly, count and release. OnUpdateCurrency writes the
 * balance less that part. A timer looks after the recovery of energy each second, while frame
 * hides buttons and time when popups or windows need the room.
 */
#include "game/home/common_panel.h"
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "engine/tree/schedule.h"
#include "game/core/random_utils.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"
#include "game/save/records/energy_prefs.h"
#include "game/services/firebase_handler.h"
#include "game/ui/routes.h"
#include "game/ui/tester.h"
#include "game/wallet/reward_popups.h"
#include "game/wallet/wallet_counters.h"
#include <algorithm>
#include <cmath>

namespace Game {
REGISTER(CommonPanelController)
HANDLES(CommonPanelController_Signal, inHome, [](ScreenFrame& screens) { screens.showPanel(ScreenIds::COMMON_PANEL); })
HANDLES(CommonPanelControllerClose_Signal, inHome, [](ScreenFrame& screens) { screens.hidePanel(ScreenIds::COMMON_PANEL); })

static bool lacksEnergy() { return player().GetCurrencyValue(EnumCurrency::Energy) < Global::MaxEngergy(); }

void CommonPanelController::created() {
  signal<CurrencySignal>().add(this, [this](EnumCurrency tag) { OnUpdateCurrency(tag); });
  signal<RewardShownSignal>().add(this, [this](EnumCurrency tag, int amount) { release(tag, -amount); });
  signal<RewardTakenSignal>().add(this, [this](EnumCurrency tag, int amount) { fly(tag, amount); });
  every(1, [this] { OnUpdateRecoverTimer(); }, this);
}
void CommonPanelController::release(EnumCurrency tag, int amount) {
  // A negative amount holds back, a positive one lets go. After release(tag, -50) a balance of 150
  // shows as 100, and release(tag, 50) brings back 150. The floor of 0 keeps the counter from
  // showing more than the wallet has.
  awaited_[tag] = std::max(0, addAmounts(awaited_[tag], -amount));
  OnUpdateCurrency(tag);
}
void CommonPanelController::count(EnumCurrency tag, int amount) {
  sound().play("ui_count", 0.8f);
  tween(*this, {.seconds = 0.4f, .unscaled = true, .step = [this, tag, amount, counted = 0](float t) mutable {
                  // Each step rounds the running total and releases only the difference, so
                  // rounding errors do not add up. For 5, halfway gives 3 and the end gives 5: 3
                  // and then 2 are released.
                  int now = int(std::lround(double(amount) * double(t)));
                  release(tag, now - std::exchange(counted, now));
                }});
}
void CommonPanelController::fly(EnumCurrency tag, int amount) {
  Node* counter = tag == EnumCurrency::Gold     ? goldAnchor.get()
                  : tag == EnumCurrency::Gem    ? gemAnchor.get()
                  : tag == EnumCurrency::Energy ? energyAnchor.get()
                                                : nullptr;
  // With no counter to fly to, or the panel hidden, the amount is released at once; otherwise it
  // would stay held back.
  if (!counter || !isVisible()) return release(tag, amount);
  for (int i = 0; i < 6; i++) {
    Image& icon = flying.make(node());
    icon.sprite = counter->need<Image>().sprite;
    // The new icon needs its layout before its place on the screen is read on the next line.
    layoutNow(node());
    Vec2 start = RandomUtils::InCircle(generalRandom(), 60), way = screenPlace(*counter) - screenPlace(icon.node());
    icon.node().position = start;
    moveTo(icon.node(), way,
           {.seconds = 0.5f,
            .ease = Ease::InQuad,
            .delay = 0.05f * float(i),
            .unscaled = true,
            .done = [this, counter, tag, amount, isFirst = i == 0, icon = Ref<Image>(&icon)] {
              icon->node().destroy();
              // Six icons stand for one reward, so only the first to land releases it; otherwise
              // the amount would be let go six times.
              if (isFirst) count(tag, amount);
              // Icons land 0.05 seconds apart but a pulse takes 2 * 0.06 = 0.12, so the last pulse
              // is still running. Without the reset the next would start from an enlarged counter.
              killTweens(*counter);
              counter->scale = {1, 1};
              scaleTo(*counter, {1.25f, 1.25f}, {.seconds = 0.06f, .loops = 2, .yoyo = true, .unscaled = true});
            }});
  }
}
void CommonPanelController::propertiesSet() {
  // Running counts must stop before the held amounts are cleared, or they would go on to release
  // parts of a later reward.
  killTweens(*this);
  awaited_.clear();
  for (auto tag : {EnumCurrency::Gold, EnumCurrency::Gem, EnumCurrency::Energy}) OnUpdateCurrency(tag);
}
void CommonPanelController::OnUpdateCurrency(EnumCurrency tag) {
  // While a curtain is up the texts stay as they are, and isRecovering_ below is not renewed
  // either.
  if (WalletCurtain::count() > 0) return;
  int value = std::max(0, addAmounts(player().GetCurrencyValue(tag), -awaited_[tag]));
  if (tag == EnumCurrency::Gold) _goldText->set(ToCurrencyString(value));
  if (tag == EnumCurrency::Gem) _diamondText->set(ToCurrencyString(value));
  if (tag != EnumCurrency::Energy) return;
  _energyText->set(ToCurrencyString(value) + "/" + ToCurrencyString(Global::MaxEngergy()));
  // Compares the real balance and not the shown one, so energy whose icons are still flying
  // already counts towards the cap.
  isRecovering_ = lacksEnergy();
}

void CommonPanelController::OnUpdateRecoverTimer() {
  constexpr double period = PrefsV1::EnergyPrefs::RecoverSeconds;
  OnUpdateCurrency(EnumCurrency::Energy);  // the cap may have grown
  if (!isRecovering_) return;
  auto& energy = *player().EnergyPrefs;
  // The period less the seconds since the last recovery. It is a lambda because the value is
  // needed again after the reset below, when the text must show the new countdown.
  auto left = [&] { return period - energy.GetLastRecoverCountdown().secondsUntil(utcNow()); };
  if (left() <= 0) {
    player().SetCurrency(EnumCurrency::Energy, 1);
    energy.SetLastRecoverCountdown();
    energyAdded.make(*energyAnchor);
  }
  _energyTimeText->set(translate("Common/time", {{"0", ClockText(left())}}));
}

void CommonPanelController::frame() {
  bool leads = !screenFrame()->isPopupInFront();  // who is asked something answers first
  _btnAddGold->setActive(leads);
  _btnAddGem->setActive(leads);
  _btnAddEnergy->setActive(leads && isRecovering_);
  bool hasRoom = !screenFrame()->currentWindow();  // else the ribbon of the window needs it
  _energyTimeText->node().setActive(isRecovering_ && hasRoom);
}

void CommonPanelController::ButtonAddGold() {
  FirebaseHandler::Instance()->ShopClick("add_more_gold");
  signal<ShopWindowSignal>().dispatch({0});
  if (Tester::HasInstance()) player().SetCurrency(EnumCurrency::Gold, 999999);
}
void CommonPanelController::ButtonAddDiamond() {
  FirebaseHandler::Instance()->ShopClick("add_more_gem");
  signal<ShopWindowSignal>().dispatch({1});
  if (Tester::HasInstance()) player().SetCurrency(EnumCurrency::Gem, 999999);
}
void CommonPanelController::ButtonAddEnergy() {
  if (lacksEnergy()) signal<ExchangeEnergyPopupSignal>().dispatch();
  if (Tester::HasInstance()) player().SetCurrency(EnumCurrency::Energy, Global::MaxEngergy(), true);
}

}  // namespace Game
